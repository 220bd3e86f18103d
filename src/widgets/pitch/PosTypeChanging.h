#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::Organization {

// Which of a deck's two sets of places is in use: 1 is A, 2 is B. A tap on the other one asks the owner, who may change it.
class PosTypeChanging : public Component, public OwnLook {
public:
    Callback<int> mOnChosen;
    void SetPosType(int posType);  // 0 hides it
    void OnCreate() override;
    void Dress() override;

protected:
    ELEMENT(Label, mTtlTxt, text("position_edit_pos_ab"));
    ELEMENT(Button, mPosABtn, say("A"));
    ELEMENT(Button, mPosBBtn, say("B"));

private:
    void choose(int posType);
    int mPosType = 0;
};

}  // namespace Palvo::Scenes::Organization
