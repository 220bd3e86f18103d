#pragma once

#include "model/open/Page.h"
#include "model/sort/SortSetting.h"

namespace Palvo::HttpRequest {
struct SSvZMAgentInfo;
namespace TeamInfo { struct TeamInfoLastYearResultFromDramaResponse; }
}  // namespace Palvo::HttpRequest

// People who work for the club.
namespace Palvo::Scenes {

// The agent of the second mode has been replaced.
namespace AgentAutoChange {
struct Builder : Overlay<"AgentAutoChange"> {
    Ref<HttpRequest::SSvZMAgentInfo> mOldAgentInfo, mNewAgentInfo;
    Callback<> mCloseStepNext;
};
}  // namespace AgentAutoChange

// Scouting and contracts; they go on to one of their lists.
namespace HumanResourceTop { struct Builder : Page<"HumanResourceTop"> {}; }
namespace GachaHome {
enum class RedirectScene { None, ScoutList, ManagerList };
struct Builder : Page<"GachaHome"> { RedirectScene mRedirectScene = RedirectScene::None; };
}  // namespace GachaHome
namespace ZizavHumanResourceTop {
enum class RedirectScene { None, ScoutList, ManagerList, GachaList };
struct Builder : Page<"ZizavHumanResourceTop"> { RedirectScene mRedirectScene = RedirectScene::None; };
}  // namespace ZizavHumanResourceTop

namespace TransferTraining::Top { struct Builder : Page<"TransferTraining.Top"> {}; }
namespace RorizIrodiTop { struct Builder : Page<"RorizIrodiTop"> {}; }           // players made from photos

// Managers who would come.
namespace ManagerContract {
struct Builder : Page<"ManagerContract"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    SortFilterManager::Mode mSortFilterMode = SortFilterManager::Mode::ManagerContract;
};
}  // namespace ManagerContract

// At the year's end of the second mode: who must go, and which clubs move up and down.
namespace ZIzavYearEndPlayerRelease { struct Builder : Page<"ZIzavYearEndPlayerRelease"> {}; }
namespace LiftUpDownResult {
struct Builder : Page<"LiftUpDownResult"> { Ref<HttpRequest::TeamInfo::TeamInfoLastYearResultFromDramaResponse> mReviewYearModel; };
}

}  // namespace Palvo::Scenes
