#pragma once

#include "model/open/Page.h"

namespace Palvo {
class MatchTopModel;
}
namespace Palvo::HttpRequest::EventPvpCup {
struct SSvEventPvpCupResourceInfo;
}

// The two-leg cup event.
namespace Palvo::Scenes {

namespace EventCCT::Top {
struct Builder : Page<"EventCCT.Top"> {};
}  // namespace EventCCT::Top

namespace EventCCT::RecoverySelectDialog {
struct Builder : Overlay<"EventCCT.RecoverySelectDialog"> {
    Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo> mResource;
    Ref<MatchTopModel> mModel;
};
}  // namespace EventCCT::RecoverySelectDialog

namespace EventCCT::OpponentSelect {
struct Builder : Page<"EventCCT.OpponentSelect"> {};
}  // namespace EventCCT::OpponentSelect

}  // namespace Palvo::Scenes
