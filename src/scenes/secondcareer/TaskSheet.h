#pragma once

#include "engine/ui.h"
#include "widgets/Emblem.h"
#include "widgets/Tag.h"

namespace Palvo::HttpRequest {
struct SSvZMMatchMissionInfo;
}

namespace Palvo::Scenes {

// A task, with its medal.
class MissionInfoState : public Component, public OwnLook {
public:
    void Show(const String& name, bool isCleared);
    Routine Clear();  // lets the medal light up
    void Dress() override;

protected:
    ELEMENT(Image, mIcon);
    ELEMENT(Label, mMissionText);
};

// A club of the second career, its tier, and the tasks against it.
class TaskSheet : public Component, public OwnLook {
public:
    ELEMENT(MissionInfoState[3], mMissionView);

    // `holdsNew`: what has just been cleared still looks open.
    void Show(const String& club, int emblem, const HttpRequest::SSvZMMatchMissionInfo& tasks, bool holdsNew = false);
    void Dress() override;

protected:
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mClubNameTxt);
    ELEMENT(Tag, mDivisionTxt);
    ELEMENT(Label, mConditionTxt, text("league_zizav_mission_cond"));
};

}  // namespace Palvo::Scenes
