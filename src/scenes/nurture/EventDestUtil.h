#pragma once

#include "model/open/Nurture.h"

// Leads into the star challenge at the step where it was left.
namespace Palvo::Scenes::StarChallenge::EventDestUtil {

void Enter(const Skit& intro);  // tells the intro first, if there is one

// `dest` is an EVENT_NURTURE_DEST_TYPE; none for an unknown one.
Ref<Open::Builder> ScreenOf(int dest, const Skit& skit = nullptr);

}  // namespace Palvo::Scenes::StarChallenge::EventDestUtil
