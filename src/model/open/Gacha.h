#pragma once

#include "model/open/Page.h"

// Gacha draws.
namespace Palvo::Scenes {

namespace GachaHome {
enum class RedirectScene { None, ScoutList, ManagerList };
enum class TabIndex { NON = -1, PREMIER, TICKET };
struct Builder : Page<"GachaHome"> {
    TabIndex mInitTabIndex = TabIndex::PREMIER;
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace GachaHome

}  // namespace Palvo::Scenes
