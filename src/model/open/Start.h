#pragma once

#include "model/open/Page.h"

// Screens from launch to the title.
namespace Palvo::Scenes {

namespace Maintainance {
struct Builder : Page<"Maintainance"> {};
}

namespace Title { struct Builder : Page<"Title"> {}; }

}  // namespace Palvo::Scenes
