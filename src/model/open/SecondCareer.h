#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetailDisplay;
struct SSvZMAgentInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::TeamInfo {
struct TeamInfoLastYearResultFromDramaResponse;
}  // namespace Palvo::HttpRequest::TeamInfo

// Screens that only the second career has.
namespace Palvo::Scenes {

// The agent of the second mode has been replaced.
namespace AgentAutoChange {
struct Builder : Overlay<"AgentAutoChange"> {
    Ref<HttpRequest::SSvZMAgentInfo> mOldAgentInfo, mNewAgentInfo;
    Callback<> mCloseStepNext;
};
}  // namespace AgentAutoChange

// The agent, and whom he can find.
namespace ZIzavAgentDetails {
using Lineup = Array<Ref<HttpRequest::SSvPlayerDetailDisplay>>;
struct Builder : Overlay<"ZIzavAgentDetails"> {
    Ref<HttpRequest::SSvZMAgentInfo> mSSvZMAgentInfo;

    // His line-up is left for a player's detail: the screen below keeps these, and opens it again with mBackScene.
    Callback<> mOnClickedCb;
    Callback<int> mContentListTab;
    Callback<const Lineup&> mBackLineup_listSave;
    bool mBackScene = false;
    int mTabDat = -1;
    Lineup mBackLineup_list;
};
}  // namespace ZIzavAgentDetails

namespace ZizavHumanResourceTop {
enum class RedirectScene { None, ScoutList, ManagerList, GachaList };
struct Builder : Page<"ZizavHumanResourceTop"> {
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace ZizavHumanResourceTop

// At the year's end of the second mode: who must go, and which clubs move up and down.
namespace ZIzavYearEndPlayerRelease {
struct Builder : Page<"ZIzavYearEndPlayerRelease"> {};
}  // namespace ZIzavYearEndPlayerRelease

namespace LiftUpDownResult {
struct Builder : Page<"LiftUpDownResult"> {
    Ref<HttpRequest::TeamInfo::TeamInfoLastYearResultFromDramaResponse> mReviewYearModel;
};
}  // namespace LiftUpDownResult

}  // namespace Palvo::Scenes
