#pragma once

#include "engine/ui.h"
#include "widgets/PrizeCell.h"

namespace Palvo::HttpRequest {
struct SSvMission;
struct SSvMissionHomeProgress;
struct SSvMissionPickupPrize;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::HomeTop {

// What the secretary says. Mostly she speaks of the next mission and its reward, and a tap tells more.
class Speech : public engine::Visual, public OwnLook {
public:
    void Set(const Ref<HttpRequest::SSvMission>& mission, const Callback<>& onTap);  // without a mission, nothing changes
    void Say(const String& comment, const String& more = "", const Callback<>& onTap = {});
    void AnimOut();
    void Dress() override;
    void Draw(engine::DrawList& list) const override;

protected:
    ELEMENT(Label, mRewardTitle, text("home_mission_reward_title"));
    ELEMENT(Shared::MultiIcon2, mMultiIcon);
    ELEMENT(Label, mMission);       // the large words, such as the name of the mission
    ELEMENT(Label, mMissionTitle);  // the small words below them
};

// How far one has come with all missions, and what that brings.
struct SpeechMission_Progress : Component {
    struct Item : Component {
        ELEMENT(Label, mCaption);
        ELEMENT(Shared::PrizeCell, mMultiIcon);
        ELEMENT(Label, mComplete, text("home_mission_progress_complete"));
        void Set(const HttpRequest::SSvMissionPickupPrize& pickup);
    };
    ELEMENT(Label, mProgress);
    ELEMENT(Slider, mProgressBar, gauge);
    ELEMENT(Item[3], mItems, span(.33f));
    void Set(const HttpRequest::SSvMissionHomeProgress& progress);
};

}  // namespace Palvo::Scenes::HomeTop
