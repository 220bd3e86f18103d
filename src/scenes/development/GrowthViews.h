#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Players.h"
#include "ui/CellParts2Steps.h"
#include "widgets/ItemIcon.h"
#include "widgets/Marks.h"
#include "widgets/cards/PlayerDetailShield.h"

// What the windows of limit break, evolution and the national team's awakening share.
namespace Palvo::Scenes {

// A player's card before and after a step.
class CardChange : public Component, public OwnLook {
public:
    void Set(const PlayerRef& before, const PlayerRef& after);
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mBeforePlayerPi);
    ELEMENT(Label, mArrow, say("▶"));
    ELEMENT(PlayerDetailShield, mAfterPlayerPi);
};

// The same of a row of stars.
class StarChange : public Component, public OwnLook {
public:
    void Set(int before, int after, int most);
    void Dress() override;

protected:
    ELEMENT(Shared::AwakeStarList, mBefore);
    ELEMENT(Label, mArrow, say("▶"));
    ELEMENT(Shared::AwakeStarList, mAfter);
};

// What a step costs, beside what the user has.
class StepCost : public Component {
public:
    using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
    bool Set(const Prizes& needed, const Prizes& owned, int neededCoin, int ownedCoin);  // whether he has all of it

protected:
    ELEMENT(IconItemSkillLearning[5], mItems, span(.2f));
    ELEMENT(CellParts2Steps, mNeedCoin, span(.5f));
    ELEMENT(CellParts2Steps, mPosCoin, span(.5f));
};

}  // namespace Palvo::Scenes
