#include "match/camera/DynamicChoice.h"

#include "matchcore/Pitch.h"

// In metres from the centre.
constexpr float kMiddleStrip = 10;    // to either side: the strip between both goals
constexpr float kCentreZone = 6;      // along the pitch: the middle of that strip
constexpr float kCornerZone = 13.5f;  // along the pitch: beside the strip, the corners begin here

STAGE_AREA GetStageArea(float x, float z) {
    using X = STAGE_AREA_X;
    using Z = STAGE_AREA_Z;
    STAGE_AREA area;
    float across = std::abs(x);
    float along = std::abs(z);
    if (across <= kMiddleStrip) area.x = X::MID;
    else if (across <= Pitch::PALVO_PITCH_X) area.x = x < 0 ? X::LEFT : X::RIGHT;
    else area.x = x < 0 ? X::OUT_L : X::OUT_R;

    auto byEnd = [z](Z first, Z second) { return z > 0 ? second : first; };
    if (along > Pitch::PALVO_PITCH_Z) area.z = byEnd(Z::OUT_1, Z::OUT_2);
    else if (area.x != X::MID) area.z = along > kCornerZone ? byEnd(Z::CORNER_1, Z::CORNER_2) : byEnd(Z::SIDE_1, Z::SIDE_2);
    else if (along > Pitch::PALVO_PENALTY_AREA_Z) area.z = byEnd(Z::PENALTY_1, Z::PENALTY_2);
    else area.z = along > kCentreZone ? byEnd(Z::MIDDLE_1, Z::MIDDLE_2) : Z::CENTER;
    return area;
}

CAMERA_TYPE ChooseDynamicCamera(const std::vector<STAGE_AREA>& prediction_stg_area) {
    using enum CAMERA_TYPE;
    using X = STAGE_AREA_X;
    using Z = STAGE_AREA_Z;

    // Whether the ball comes into one of these areas, which are all of one axis: x or z.
    auto comesInto = [&](auto STAGE_AREA::*axis, auto... areas) {
        return std::ranges::any_of(prediction_stg_area, [&](STAGE_AREA place) { return ((place.*axis == areas) || ...); });
    };
    bool left = comesInto(&STAGE_AREA::x, X::OUT_L, X::LEFT);
    bool middle = comesInto(&STAGE_AREA::x, X::MID);
    bool right = comesInto(&STAGE_AREA::x, X::RIGHT, X::OUT_R);
    bool end1 = comesInto(&STAGE_AREA::z, Z::OUT_1, Z::PENALTY_1, Z::CORNER_1);
    bool midfield = comesInto(&STAGE_AREA::z, Z::MIDDLE_1, Z::SIDE_1, Z::CENTER, Z::SIDE_2, Z::MIDDLE_2);
    bool end2 = comesInto(&STAGE_AREA::z, Z::CORNER_2, Z::PENALTY_2, Z::OUT_2);

    // The play changes sides. A long ball over the middle, or play at both ends, needs the whole pitch.
    if (left && right) {
        if (!middle || (end1 && end2)) return FULL;
        return end2 ? CRANE_2 : CRANE_1;
    }
    if (right) return SIDE_R;
    if (left || prediction_stg_area.empty()) return SIDE_L;  // also when nobody knows where the ball comes

    // The play stays in the strip between both goals.
    if (end1 && end2) return FULL;
    if (midfield) return end1 ? SPIDER_1 : end2 ? SPIDER_2 : CENTER_R;
    return end2 ? PENALTY_2 : PENALTY_1;
}
