#pragma once

#include "engine/Array.h"
#include "widgets/ItemIcon.h"
#include "widgets/Price.h"

namespace Palvo {
class AthleteDevModel;
}

namespace Palvo::Scenes {

// What a step of growth takes, against what the user has. What he lacks is red.
class CostPanel : public Component {
public:
    using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
    static constexpr int kNoPrice = -1;  // in place of coins, where nothing is left to pay for
    // Returns whether he has enough.
    bool Set(const AthleteDevModel& model, int coin, const Prizes& items);
    struct Owned {
        int coin;
        Prizes items;
        bool isZMoney = false;  // whether `coin` is the money of the second career
    };
    bool Set(const Owned& owned, int coin, const Prizes& items);

private:
    ELEMENT(Label, mItemsTxt, text("cost_items_explained"), note);
    ELEMENT(IconItemSkillLearning[8], mItems, span(.2f), tall(112));
    ELEMENT(Shared::Price, mPrice);
};

}  // namespace Palvo::Scenes
