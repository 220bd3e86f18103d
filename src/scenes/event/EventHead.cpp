/*
 * Shows the banner and its info button together or not at all, and lays out the head of an event
 * screen with the remaining time beside that button.
 */
#include "scenes/event/EventHead.h"

#include "api/Menu.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Shared {

void EventHead::SetBanner(const Ref<HttpRequest::SSvBanner>& banner) {
    mBanner->SetActive(bool(banner));
    mInfoBtn->SetActive(bool(banner));
    if (!banner) return;
    mBanner->Set(banner);
    // The banner is captured by value, since the tap comes long after this call has ended.
    mInfoBtn->onClick = unbound([banner] { DestinationUtil::ExecActType(*banner); });
}

// ---- Looks

void EventHead::Dress() {
    using namespace engine::kit;
    column(plate(node()), {}, 0);
    room(node(), {.width = 0, .growX = 1, .growY = 0});
    room(*mBanner.node(), {.width = 0, .growX = 1});

    Node& line = row(box(node()), {.left = kMargin, .right = 6, .y = 4});
    put(line, mEndTime, mInfoBtn);
    room(line, {.width = 0, .height = 64, .growX = 1});
    say(mEndTime, 26, kWhite, kLeft);
    // The time takes the width that the button leaves over.
    room(*mEndTime.node(), {.width = 0, .growX = 1});
    face(mInfoBtn, "info-circle", 56);
}

}  // namespace Palvo::Scenes::Shared
