// Which camera suits the steps that are to come.
#pragma once

#include "engine/Geometry.h"
#include "match/camera/CameraSet.h"

#include <vector>

// The parts of the pitch, and what lies around it. Those with a 1 are towards -z, those with a 2 towards +z.
// clang-format off
enum class STAGE_AREA_X : uint8_t { NONE, OUT_L, LEFT, MID, RIGHT, OUT_R };
enum class STAGE_AREA_Z : uint8_t {
    NONE, OUT_1, PENALTY_1, CORNER_1, MIDDLE_1, SIDE_1, CENTER, SIDE_2, MIDDLE_2, CORNER_2, PENALTY_2, OUT_2
};
// clang-format on

struct STAGE_AREA {
    STAGE_AREA_X x = STAGE_AREA_X::NONE;
    STAGE_AREA_Z z = STAGE_AREA_Z::NONE;
};

STAGE_AREA GetStageArea(float x, float z);
CAMERA_TYPE ChooseDynamicCamera(const std::vector<STAGE_AREA>& prediction_stg_area);
