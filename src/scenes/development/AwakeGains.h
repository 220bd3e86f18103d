#pragma once

#include "ui/CellParts2Steps.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerAwakeInfo;
}
namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureAwakeInfo;
}

namespace Palvo::Scenes {

// What an awakening brings, a line for each gain.
class AwakeGains : public Component {
public:
    // `isFirst`: it is still to come, and opens what later ones raise.
    void Set(const HttpRequest::Grow::SSvPlayerAwakeInfo& info, bool isFirst = false);
    void Set(const HttpRequest::EventNurture::SSvEventNurtureAwakeInfo& info);
    void SetMax();

private:
    void setAll(const String& level, const String& ability, const String& loan, const String& skill, const String& inheritance);

    ELEMENT(CellParts2Steps, mLvSet);
    ELEMENT(CellParts2Steps, mCharacteristicSet);
    ELEMENT(CellParts2Steps, mLoanGainSet);
    ELEMENT(CellParts2Steps, mAbilityLvSet);
    ELEMENT(CellParts2Steps, mSkillGainSet);
    ELEMENT(CellParts2Steps, mSkillInheritanceSet);
};

}  // namespace Palvo::Scenes
