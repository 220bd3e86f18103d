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
    constexpr float kTail = 64;
    Rect area = node().rect();
    list.icon("caret-down", {area.x + area.width * .25f - kTail / 2, area.y - kTail * .68f, kTail, kTail}, {});
}

}  // namespace Palvo::Scenes::HomeTop
