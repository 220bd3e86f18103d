#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::Shared {

// Two choices side by side, of which one is in force. A tap on the other one asks the owner, who may change it.
class TwoWaySwitch : public Component, public OwnLook {
public:
    Callback<int> mOnChosen;   // 0 is the left one
    bool mTellsAgain = false;  // whether mOnChosen is called also for the side that is chosen already
    bool mDissolves = true;    // whether the old content fades into that of the new side; false where the owner does this itself
    void SetTexts(const String& left, const String& right);
    void SetOffAndOn(const String& off, const String& on);  // in place of SetTexts: "off" is not golden when it is chosen
    void SetSide(int side);                                 // 0 is left, 1 is right; any other number marks neither
    int side() const { return mSide; }
    void SetEnable(bool enabled);
    void OnCreate() override;
    void Dress() override;

protected:
    ELEMENT(Button[2], mSides);

private:
    int mSide = -1;
    bool mSwitchesOff = false;
};

}  // namespace Palvo::Scenes::Shared
