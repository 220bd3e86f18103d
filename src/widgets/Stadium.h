#pragma once

namespace Palvo::Scenes::Shared {

// A full stadium at night, behind the screens that come before the game. It is there while one of these exists, so it
// stays from one screen to the next.
class NightStadium {
public:
    NightStadium();
    ~NightStadium();
    NightStadium(const NightStadium&) = delete;
};

}  // namespace Palvo::Scenes::Shared
