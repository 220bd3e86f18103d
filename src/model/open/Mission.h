#pragma once

#include "model/open/Page.h"

namespace Palvo::Scenes {

namespace Mission {
struct Builder : Page<"Mission"> {
    int mTabIndex = 0;
};
}  // namespace Mission
namespace ZIzavMissionList {
struct Builder : Page<"ZIzavMissionList"> {};
}  // namespace ZIzavMissionList
namespace PanelMission {
struct Builder : Page<"PanelMission"> {
    int eventId = 0;
};
}  // namespace PanelMission

}  // namespace Palvo::Scenes
