#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvMission;
namespace Event {
struct EventMissionPanelViewResponse;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes {

namespace Mission {
struct Builder : Page<"Mission"> {
    int mTabIndex = 0;
    Ref<Open::Builder> mOpenWindow;  // from which the screen was left
};
}  // namespace Mission
namespace MissionDetail {
struct Builder : Overlay<"MissionDetail"> {
    Ref<HttpRequest::SSvMission> mMission;
    bool mIsPanelLocked = false, mIsWearTapDetail = false;
    Callback<> mBkCb;  // the user closes it
};
}  // namespace MissionDetail
namespace PanelMission {
enum class ViewStatus { Start, GetDialog, CompleteAnime, CompleteDialog, StateEnd };  // of showing what was earned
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
