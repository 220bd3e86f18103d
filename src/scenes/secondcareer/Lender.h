#pragma once

#include "engine/ui.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::ZIzavHumanResource {

// Says from which career the players on a screen come: from the one that isn't played.
class Lender : public Component, public OwnLook {
public:
    void Show();
    void Dress() override;

protected:
    ELEMENT(Shared::ModeSpriteSelect, mTitleIcon);
    ELEMENT(Label, mCareerTxt);
};

}  // namespace Palvo::Scenes::ZIzavHumanResource
