#pragma once

#include "engine/Geometry.h"

#include <optional>

struct GoalNetHit {
    Vec3 position;
    Vec3 rebound;  // what the net leaves of the velocity: a factor for each of its parts
};

// Where a ball that flies from inside a goal meets its net, if it does.
std::optional<GoalNetHit> calcGoalNetCollision(Vec3 from, Vec3 to);
