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

// The types of cards that the user prefers, the most wanted first: the server chooses each day's card by them. None while that is
// switched off.
inline Array<int> PreferredCards() {
    return AutoOption(AutoScheduling::Option::SelectCard) ? AutoScheduling::StarAutoSelectCardPriority() : Array<int>();
}

}  // namespace Palvo::Scenes::StarChallenge
