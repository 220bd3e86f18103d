#include "ui/Sound.h"

namespace Palvo::Sound {

static int gLast = -1;

void PlaySystem(int cue) { gLast = cue; }
int lastSystemCue() { return gLast; }

}  // namespace Palvo::Sound
