#pragma once

#include "model/AutoScheduling.h"

// The user's options for a star challenge that goes on by itself.
namespace Palvo::Scenes::StarChallenge {

inline int AutoOption(AutoScheduling::Option option) {
    return AutoScheduling::Get(AutoScheduling::AutoStatus::EVENT_STAR, option);
}
inline void SetAutoOption(AutoScheduling::Option option, int value) {
    AutoScheduling::Set(AutoScheduling::AutoStatus::EVENT_STAR, option, value);
}

// The wishes of the user, for the server, which picks the card; none while he has no wishes.
inline Array<int> WishedCards() {
    return AutoOption(AutoScheduling::Option::SelectCard) ? AutoScheduling::StarAutoSelectCardPriority() : Array<int>();
}

}  // namespace Palvo::Scenes::StarChallenge
