#pragma once

#include "engine/Geometry.h"

#include <optional>

struct GoalNetHit {
    Vec3 position;
    Vec3 rebound;  // what is left of each part of the velocity
};

// A ball that flies from inside a goal into its net.
std::optional<GoalNetHit> calcGoalNetCollision(Vec3 from, Vec3 to);
