#pragma once

#include "framework/sound/SE.h"
#include "ui/AbName.h"
#include "ui/Sound.h"

#include <memory>

namespace Palvo::Scenes::Staff {

// Sets the callbacks of a story so that cameras click while it presents somebody new.
inline void AddCameraClicks(Callback<>& start, Callback<>& end) {
    constexpr int kClicksCue = 18;  // the number of the sound in its file
    constexpr int kNoChannel = -1;  // while nothing is heard
    auto channel = std::make_shared<int>(kNoChannel);
    start = unbound([channel] { *channel = Sound::PalvoSound::Play(AbName::SE::Personnel, kClicksCue); });
    end = unbound([channel] {
        if (*channel >= 0) RORUR::Sound::SE::Player::Stop(*channel);
    });
}

}  // namespace Palvo::Scenes::Staff
