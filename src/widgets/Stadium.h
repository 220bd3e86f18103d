#pragma once

#include "engine/Object.h"

namespace Palvo::Scenes::Shared {

// A member of the scenes that come before the game: a full stadium at night lies behind them, and stays from one to the
// next.
struct NightStadium {
    explicit NightStadium(Object& scene);
};

}  // namespace Palvo::Scenes::Shared
