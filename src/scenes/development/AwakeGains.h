#pragma once

#include "widgets/Change.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerAwakeInfo;
}
namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureAwakeInfo;
}

namespace Palvo::Scenes {

// What an awakening brings, a line for each gain.
class AwakeGains : public Component, public OwnLook {
public:
    // `isFirst`: he has not awakened yet. The first awakening opens what later ones raise.
    void Set(const HttpRequest::Grow::SSvPlayerAwakeInfo& info, bool isFirst = false);
    void Set(const HttpRequest::EventNurture::SSvEventNurtureAwakeInfo& info);
    void SetMax();  // for a player who can't awaken any further
    void Dress() override;

private:
    struct Gain {
        String before, after;
    };
    void setAll(const Gain& level, const String& ability, const Gain& loan, const Gain& skill, const Gain& inheritance);

    ELEMENT(Shared::Change, mLvSet);
    ELEMENT(Shared::Change, mCharacteristicSet);  // the ability that is unlocked
    ELEMENT(Shared::Change, mLoanGainSet);        // the slots for what he learns in training abroad
    ELEMENT(Shared::Change, mAbilityLvSet);       // the level of the bonus on his parameters
    ELEMENT(Shared::Change, mSkillGainSet);
    ELEMENT(Shared::Change, mSkillInheritanceSet);
};

}  // namespace Palvo::Scenes
