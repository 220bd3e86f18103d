#pragma once

namespace PALVO::Server::Define {

// What a team can be told before a match: the ids of the master data's instructions.
struct MatchCoachingDef {
    enum : int { GO_GET_GOAL = 1001, DEFEND_WITH_FULL_POWER, FULL_POWER_FROM_FIRST_HALF, CONDITION_UP, NOT_INSTRUCTION };
};

}  // namespace PALVO::Server::Define

using PALVO::Server::Define::MatchCoachingDef;
