// Vector arithmetic that cameras, cloth and modelling share.
#pragma once

#include "engine/Matrix.h"

#include <algorithm>
#include <numbers>

namespace engine {

inline constexpr float kDegreesPerRadian = 180 / std::numbers::pi_v<float>;

inline float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline Vec3 unit(Vec3 v) { return v * (1 / std::max(v.length(), 1e-9f)); }

// The Euler angles that turn the z axis into a direction, without roll.
inline Vec3 anglesOf(Vec3 way) {
    return Vec3(-std::atan2(way.y, Vec2{way.x, way.z}.length()), std::atan2(way.x, way.z), 0) * kDegreesPerRadian;
}

}  // namespace engine
