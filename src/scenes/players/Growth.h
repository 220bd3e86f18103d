#pragma once

#include "ui/CellParts2Steps.h"

namespace Palvo::Scenes {

// How much better a player gets: his score, and how well he masters his play style.
struct ResultAbilityLearning : Component {
    struct Values {
        int score = 0, mastery = 0;
    };
    void Set(const Values& before, const Values& after);
    ELEMENT(CellParts2Steps, mScore);
    ELEMENT(CellParts2Steps, mMastery);
};

}  // namespace Palvo::Scenes
