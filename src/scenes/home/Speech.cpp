#include "scenes/home/Speech.h"

#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/Draw.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::HomeTop {

void Speech::Set(const Ref<HttpRequest::SSvMission>& mission, const Callback<>& onTap) {
    if (!mission) return;
    mMission->SetText(mission->name);
    mMissionTitle->SetText(mission->info);
    auto reward = mission->prize_list.get(0);
    mMultiIcon->SetActive(bool(reward));
    if (reward) mMultiIcon->UpdateContents(reward->prize);
    mMultiIcon->SetCatchesRays(false);
    EventListener::Get(node()).mOnClick = onTap;
    DaskExtensions::AlphaIn(node());
}

// The bubble points down to her.
void Speech::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    Vec2 foot = {area.center().x, area.y - 26};
    list.quad(nullptr, {foot, {foot.x - 22, area.y + 2}, {foot.x + 22, area.y + 2}, foot}, {}, {{}, {}, {}, {}});
}

}  // namespace Palvo::Scenes::HomeTop
