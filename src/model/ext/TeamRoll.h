#pragma once

#include "engine/Array.h"

namespace Palvo {

// Who has which part in a squad, by unique id; from the "rolls" of a deck.
struct TeamRoll {
    TeamRoll() = default;
    explicit TeamRoll(const Array<int64_t>& rolls)
        : captain(rolls.get(0)),
          fk_kicker(rolls.get(1)),
          ck_kicker(rolls.get(2)),
          pk_kicker(rolls.get(3)),
          exp_up(rolls.get(4)) {}

    int64_t captain = 0, fk_kicker = 0, ck_kicker = 0, pk_kicker = 0;
    int64_t exp_up = 0;  // gains more experience
};

}  // namespace Palvo
