#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::StarChallenge {

// Three digits that roll up to the days that have passed.
class DayCounter : public Component, public OwnLook {
public:
    void ToDays(int days);
    void Dress() override;

protected:
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_result_day_passed"));
    ELEMENT(Label[3], mNumTxts);  // first the ones, then tens and hundreds
    ELEMENT(Label, mDayLblTxt, text("event_starchallenge_result_days_lbl"));

private:
    Routine count(int days);
};

}  // namespace Palvo::Scenes::StarChallenge
