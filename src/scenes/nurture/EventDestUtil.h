#pragma once

#include "model/open/Nurture.h"

// Leads into the star challenge at the step where it was left.
namespace Palvo::Scenes::StarChallenge::EventDestUtil {

void Enter(const Skit& intro);  // from the screen that is there; none is not told

Ref<Open::Builder> ScreenOf(int dest, const Skit& skit = nullptr);  // by an EVENT_NURTURE_DEST_TYPE; none for an unknown one

}  // namespace Palvo::Scenes::StarChallenge::EventDestUtil
