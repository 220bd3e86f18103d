#pragma once

#include "model/open/Page.h"

// The two-leg cup event.
namespace Palvo::Scenes {

namespace EventCCT::Top {
struct Builder : Page<"EventCCT.Top"> {};
}  // namespace EventCCT::Top

namespace EventCCT::OpponentSelect {
struct Builder : Page<"EventCCT.OpponentSelect"> {};
}  // namespace EventCCT::OpponentSelect

}  // namespace Palvo::Scenes
