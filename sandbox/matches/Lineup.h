#pragma once

#include "sandbox/matches/Formation.h"

#include <vector>

namespace sandbox::matches {

// What a player can do, 0 to 100; a keeper's defence is his keeping.
struct Strength {
    float attack = 50, defence = 50, technique = 50, stamina = 50, speed = 50, power = 50, mental = 50;
    bool keeper = false;
    int skill = 0;  // one that he may use in a match
};

struct GamePlan {
    int style = 0;  // id of the plan that the team switches to
    int minute = 0;
};

struct Lineup {
    std::vector<Strength> players;  // the eleven, then the bench
    Formation formation;
    std::vector<GamePlan> plans;  // by rising minute
    float fit(int player, int slot) const;
};

// A cup match goes on until somebody has won. So does the showcase, whose first fouls bring every card and an injury.
enum class Kind { League, Cup, Showcase };

}  // namespace sandbox::matches
