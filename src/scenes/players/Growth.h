#pragma once

#include "widgets/Change.h"

namespace Palvo::Scenes {

// How much better a player gets: his score, and how well he masters his play style.
struct ResultAbilityLearning : Component, OwnLook {
    struct Values {
        int score = 0, mastery = 0;
    };
    // Each value has its difference beside it: "+12", or `unchanged` when there is none.
    void Set(const Values& before, const Values& after, const String& unchanged = "0");
    void Dress() override;

    ELEMENT(Shared::Change, mScore);
    ELEMENT(Shared::Change, mMastery);
};

}  // namespace Palvo::Scenes
