#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::Shared {
class MultiIcon2;
}
namespace Palvo::HttpRequest {
struct SSvMission;
}

namespace Palvo::Scenes::HomeTop {

// The secretary speaks of the mission that comes next, and of its reward. A tap tells more.
class Speech : public engine::Visual, public OwnLook {
public:
    void Set(const Ref<HttpRequest::SSvMission>& mission, const Callback<>& onTap);  // without one, nothing changes
    void AnimOut();
    void Dress() override;
    void Draw(engine::DrawList& list) const override;

protected:
    ELEMENT(Label, mRewardTitle, text("home_mission_reward_title"));
    ELEMENT(Shared::MultiIcon2, mMultiIcon);
    ELEMENT(Label, mMission);
    ELEMENT(Label, mMissionTitle);
};

}  // namespace Palvo::Scenes::HomeTop
