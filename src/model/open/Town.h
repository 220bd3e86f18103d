#pragma once

#include "model/open/Page.h"

namespace Palvo::Scenes {

// The town of the club; it goes on to one of its buildings.
namespace TownTop {
enum class RedirectScene { None, Stadium, ClubHouse };
struct Builder : Page<"TownTop"> {
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace TownTop

}  // namespace Palvo::Scenes
