#include "scenes/home/HomeBtnView.h"

#include "api/Common.h"
#include "engine/ui.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "model/Context.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::HomeTop {

void HomeBtnView::OnCreate() {
    mName = text();
    mBadgeObj = Node::Create("mBadgeObj", &node())->AddComponent<BadgeObj>();

    // A tile has its icon above its name. The name may need a second line, and would be written smaller without the room.
    if (auto* tile = node().GetComponent<VerticalLayoutGroup>()) {
        tile->SetPadding({.x = 4, .y = 4});
        tile->SetSpacing(2);
    }

    // A picture of the server lies over the icon, and is somewhat larger.
    constexpr float kBeyondIcon = 10;
    Node* icon = node().Find("Icon");
    if (!icon) return;  // a button of words alone has no picture either
    mRawImage = Node::Create("mRawImage", icon)->AddComponent<RawImage>();
    mRawImage->SetCatchesRays(false);
    mRawImage->node().Fill(-kBeyondIcon);
    mRawImage->SetActive(false);
}

void HomeBtnView::SetBadge(int badgeKey) { mBadgeObj->SetKey(badgeKey); }

void HomeBtnView::SettingPanel(
    const Ref<HttpRequest::Common::SSvActionBtnInfo>& info, const Callback<>& click, int badgeKey, int lockId) {
    SetBadge(badgeKey);
    SetText(info && !info->info_text.empty() ? mName + "\n<size=18>" + info->info_text + "</size>" : mName);
    if (info && !info->img_name.empty() && mRawImage)
        LoadAsync(*mRawImage, info->img_name,
            bind(this, [this](const Ref<engine::Texture>& picture) { mRawImage->SetActive(bool(picture)); }));
    String lock = Context::GetLockMes(lockId);
    if (lock.empty()) Open(click);
    else Lock(lock);
}

void HomeBtnView::SetLimit(double endTime, const String& over) {
    if (endTime < 1) return;
    auto* timer = Node::Create("mTimer", &node())->AddComponent<Shared::CountDownTimer>();
    timer->SetStyle({.size = 15, .color = palette::kBad, .align = TextAlign::MiddleCenter, .wrap = false});
    timer->mFormat = TimeSpanExtentions::REMAIN_TIME_ONLY;
    timer->StartTimer(int64_t(endTime), T("bonus_info_limit_home"), over);
}

}  // namespace Palvo::Scenes::HomeTop
