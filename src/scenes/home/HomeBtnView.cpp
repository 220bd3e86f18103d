#include "scenes/home/HomeBtnView.h"

#include "api/Common.h"
#include "engine/ui.h"
#include "model/Context.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::HomeTop {

void HomeBtnView::OnCreate() {
    mName = text();
    mBadgeObj = Node::Create("mBadgeObj", &node())->AddComponent<BadgeObj>();
}

void HomeBtnView::SetBadge(int badgeKey) { mBadgeObj->SetKey(badgeKey); }

void HomeBtnView::SettingPanel(const Ref<HttpRequest::Common::SSvActionBtnInfo>& info, const Callback<>& click, int badgeKey, int lockId) {
    SetBadge(badgeKey);
    SetText(info && !info->info_text.empty() ? mName + "\n<size=18>" + info->info_text + "</size>" : mName);
    String lock = Context::GetLockMes(lockId);
    lock.empty() ? Open(click) : Lock(lock);
}

}  // namespace Palvo::Scenes::HomeTop
