#pragma once

#include "model/open/Page.h"

// Gacha draws.
namespace Palvo::Scenes {

namespace GachaHome {
enum class RedirectScene { None, ScoutList, ManagerList };
struct Builder : Page<"GachaHome"> {
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace GachaHome

}  // namespace Palvo::Scenes
