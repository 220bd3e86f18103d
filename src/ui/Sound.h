#pragma once

namespace Palvo::Sound {

// A cue of the system's sheet "se_sys", on any free channel.
void PlaySystem(int cue);
int lastSystemCue();   // for tests

}  // namespace Palvo::Sound
