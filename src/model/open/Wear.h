#pragma once

#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
}  // namespace Palvo

// Gear that players wear.
namespace Palvo::Scenes {

namespace Wear::Detail {
struct Builder : Overlay<"Wear.Detail"> {
    Ref<ClWearData> mWearData;
};
}  // namespace Wear::Detail

}  // namespace Palvo::Scenes
