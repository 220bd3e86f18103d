#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvMission;
namespace Event {
struct EventMissionPanelViewResponse;
}
}  // namespace Palvo::HttpRequest

// Tasks that bring prizes: the list of missions, and sheets with a panel for each.
namespace Palvo::Scenes {

namespace Mission {
struct Builder : Page<"Mission"> {
    int mTabIndex = 0;
    Ref<Open::Builder> mOpenWindow;  // the window by which the user left, which opens again
};
}  // namespace Mission
namespace MissionDetail {
struct Builder : Overlay<"MissionDetail"> {
    Ref<HttpRequest::SSvMission> mMission;
    bool mIsPanelLocked = false;
    bool mIsWearTapDetail = false;  // a tap on gear that can be won opens its details
    Callback<> mBkCb;               // called when the user closes the window
};
}  // namespace MissionDetail
namespace PanelMission {
// How far the screen is with showing what was earned.
enum class ViewStatus { Start, GetDialog, CompleteAnime, CompleteDialog, StateEnd };
struct Builder : Page<"PanelMission"> {
    int eventId = 0;

    // Coming back goes on from here, without a request.
    Ref<HttpRequest::Event::EventMissionPanelViewResponse> mResp;
    ViewStatus mViewState = ViewStatus::Start;
    int mCurrentPage = 0;
    Ref<Open::Builder> mOpenWindow;
};
}  // namespace PanelMission

}  // namespace Palvo::Scenes
