#pragma once

#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
}  // namespace Palvo

// Gear that players wear.
namespace Palvo::Scenes {

namespace Wear::List {
struct Builder : Page<"Wear.List"> {};
}  // namespace Wear::List

namespace Wear::Detail {
struct Builder : Overlay<"Wear.Detail"> {
    Ref<ClWearData> mWearData;
};
}  // namespace Wear::Detail

}  // namespace Palvo::Scenes
