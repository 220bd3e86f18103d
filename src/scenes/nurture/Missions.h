#pragma once

#include "api/EventNurture.h"
#include "engine/ui.h"
#include "widgets/Marks.h"

// What a match of the star challenge is worth to the trainee: the screens before it and after it show the same.
namespace Palvo::Scenes::StarChallenge {

// Tells in golden letters how many points were won.
struct PointsWon : Component, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mPointsTxt);

    void Show(const String& title, int points);
    void Dress() override;
};

struct MissionLabel : Component, OwnLook {
    ELEMENT(Marks, mIcon);
    ELEMENT(Label, mMissionTxt);
    ELEMENT(Label, mPointTxt);
    void Dress() override;
};

struct MissionLabelsView : Component {
    using Missions = Array<Ref<HttpRequest::SSvMatchTask>>;
    ELEMENT(Label, mMissionTitleTxt);
    ELEMENT(MissionLabel[3], mMissionLabels);

    void Show(const String& title, const Missions& missions);
    int pointsOf(const Missions& missions) const;  // the points of those that are shown and cleared
};

}  // namespace Palvo::Scenes::StarChallenge
