#pragma once

#include "model/open/Players.h"
#include "scenes/development/Metamorphosis.h"
#include "widgets/Marks.h"

// What the windows of limit break, evolution and the national team's awakening share.
namespace Palvo::Scenes {

// A player's card before and after a step, each over his score.
struct CardChange : Metamorphosis<PlayerDetailShield> {
    void Set(const PlayerRef& before, const PlayerRef& after);
};

// A row of stars before and after a step.
class StarChange : public Component, public OwnLook {
public:
    void Set(int before, int after, int most);
    void SetCaption(const String& caption) { mTitle->SetText(caption); }
    void Dress() override;

protected:
    ELEMENT(Label, mTitle);
    ELEMENT(Shared::AwakeStarList, mBefore);
    ELEMENT(Image, mArrow);
    ELEMENT(Shared::AwakeStarList, mAfter);
};

}  // namespace Palvo::Scenes
