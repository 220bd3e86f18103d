#pragma once

#include "api/GameDef.h"

// What the screen of the game plans and its windows know of a plan.
namespace Palvo::Scenes::GamePlan {

using PALVO::Server::Define::GameDef;

constexpr int kChanges = 5;     // how many substitutions a plan has
constexpr int kNoPreScene = 0;  // the pre_scene of changes that don't tell before which match they are made

// The texts of the timings, from GAMEPLAN_TIMING_2ND_HALF_BEGIN on.
inline constexpr const char* kTimings[] = {"gameplan_tim_half_begin", "gameplan_tim_half_10", "gameplan_tim_half_30"};

constexpr bool IsTiming(int timing) {
    return timing > GameDef::GAMEPLAN_TIMING_NONE && timing < GameDef::GAMEPLAN_TIMING_NO_SETTING;
}
constexpr bool IsChange(int type) {
    return type > GameDef::GAMEPLAN_PCHANGE_TYPE_NONE && type < GameDef::GAMEPLAN_PCHANGE_TYPE_NO_SETTING;
}

}  // namespace Palvo::Scenes::GamePlan
