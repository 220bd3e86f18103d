#pragma once

#include "engine/Geometry.h"

#include <optional>

struct GoalNetHit {
    Vec3 position;
    Vec3 rebound;  // by what the ball's x, y and z speed are multiplied; what is negative turns round
};

// Where a ball that flies from inside a goal meets its net, if it does.
std::optional<GoalNetHit> calcGoalNetCollision(Vec3 from, Vec3 to);
