#pragma once

#include "engine/Object.h"
#include "matchcore/SceneActors.h"

namespace engine {
class Motion;
}

namespace Palvo {

inline constexpr const char* MATCH_FACIAL_MOTION_PACKAGE = "ch_fce_basemodel_mt";

// The faces that players make in a match, for `Figure::faceMotion()`. None until their package is loaded.
Ref<engine::Motion> FacialMotion(FACIAL_MOTION motion);

}  // namespace Palvo
