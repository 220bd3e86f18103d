#pragma once

#include "engine/ui.h"

namespace Palvo::Common::UI {
class Icon;
}

namespace Palvo::Scenes::Formation {

// A formation's picture over its name, or a sign for a choice that is no formation.
class FormationIcon : public Component, public OwnLook {
public:
    void UpdateContents(int formationType);                         // hides the icon when there is no such formation
    void ShowPositionSet(int posType);                              // 1 is plan A, 2 is plan B, and 0 is no change at all
    void SetFrames(bool isCurrent = false, bool isChosen = false);  // a check mark for the one in use, gold for the one tapped
    void Dress() override;

protected:
    ELEMENT(Palvo::Common::UI::Icon, mRawImg);
    ELEMENT(Image, mSign);
    ELEMENT(Label, mTxt);
    ELEMENT(Image, mBaseIconFrame, decoration);
};

}  // namespace Palvo::Scenes::Formation
