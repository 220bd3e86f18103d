#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvSkitDialog;
}  // namespace Palvo::HttpRequest

// The tower and the trial tower.
namespace Palvo::Scenes {

namespace EventTower::Top {
struct Builder : Page<"EventTower.Top"> {};
}  // namespace EventTower::Top

namespace EventTower::ClearResult {
struct Builder : Overlay<"EventTower.ClearResult"> {
    Ref<HttpRequest::SSvSkitDialog> mSkitDialog;
    Callback<> mClosedCb;
};
}  // namespace EventTower::ClearResult

namespace EventTrialTower::Top {
struct Builder : Page<"EventTrialTower.Top"> {};
}  // namespace EventTrialTower::Top

namespace EventTrialTower::MatchEnd::Interval {
struct Builder : Page<"EventTrialTower.MatchEnd.Interval"> {
    int64_t mDramaUniqId = 0;   // a story, if there is one
    Callback<> mChangeSceneCb;  // then
};
}  // namespace EventTrialTower::MatchEnd::Interval

}  // namespace Palvo::Scenes
