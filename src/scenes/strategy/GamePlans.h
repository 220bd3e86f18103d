#pragma once

#include "api/GameDef.h"

// What the parts of a game plan are called and how they look.
namespace Palvo::Scenes::GamePlan {

using PALVO::Server::Define::GameDef;

constexpr int kChanges = 5;

// From GAMEPLAN_TIMING_2ND_HALF_BEGIN on.
inline constexpr const char* kTimings[] = {"gameplan_tim_half_begin", "gameplan_tim_half_10", "gameplan_tim_half_30"};

// From GAMEPLAN_PCHANGE_TYPE_USER_SELECT on. Those that aren't offered are shown when the server sends them.
struct ChangeType {
    const char *name, *icon;
    bool isOffered;
    unsigned color = 0;
};
inline constexpr ChangeType kChangeTypes[] = {
    {"gameplan_select_myself", "exchange", true},
    {"gameplan_select_attack", "battery-quarter", false, 0xC90000},
    {"gameplan_select_defense", "line-chart", false, 0x00A39D},
    {"gameplan_select_tired", "battery-quarter", true, 0xC90000},
    {"gameplan_select_training", "line-chart", false, 0x00A39D},
    {"gameplan_select_no_change", "ban", true},
};

constexpr bool IsTiming(int timing) {
    return timing > GameDef::GAMEPLAN_TIMING_NONE && timing < GameDef::GAMEPLAN_TIMING_NO_SETTING;
}
constexpr bool IsChange(int type) {
    return type > GameDef::GAMEPLAN_PCHANGE_TYPE_NONE && type < GameDef::GAMEPLAN_PCHANGE_TYPE_NO_SETTING;
}

}  // namespace Palvo::Scenes::GamePlan
