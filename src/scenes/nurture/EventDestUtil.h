#pragma once

#include "model/open/Nurture.h"

// Leads into the star challenge at the step where it was left.
namespace Palvo::Scenes::StarChallenge::EventDestUtil {

void Enter(const Skit& intro);  // tells the intro first, if there is one

// The screen of an EVENT_NURTURE_DEST_TYPE, still to be opened; none for an unknown type. `skit`: for screens that tell a story.
Ref<Open::Builder> ScreenOf(int dest, const Skit& skit = nullptr);

}  // namespace Palvo::Scenes::StarChallenge::EventDestUtil
