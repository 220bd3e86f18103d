#include "scenes/event/EventHead.h"

#include "api/Menu.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Shared {

void EventHead::Dress() {
    using namespace engine::kit;
    room(column(plate(node()), {}, 0), 0, -1, 1, 0);
    room(*mBanner.node(), 0, -1, 1);
    room(put(row(box(node()), {kMargin, 6, 4, 4}), mEndTime, mInfoBtn), 0, 64, 1);
    say(mEndTime, 26, kWhite, kLeft);
    room(*mEndTime.node(), 0, -1, 1);
    face(mInfoBtn, "info-circle", 56);
}

void EventHead::SetBanner(const Ref<HttpRequest::SSvBanner>& banner) {
    mBanner->SetActive(bool(banner));
    mInfoBtn->SetActive(bool(banner));
    if (!banner) return;
    mBanner->Set(banner);
    mInfoBtn->onClick = unbound([banner] { DestinationUtil::ExecActType(*banner); });
}

}  // namespace Palvo::Scenes::Shared
