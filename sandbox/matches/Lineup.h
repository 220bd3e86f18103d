#pragma once

#include "sandbox/matches/Formation.h"

#include <array>
#include <optional>
#include <vector>

namespace sandbox::matches {

struct Skill {
    int id = 0;
    int param = 0;            // what it raises: a PLAYER_PARAM_TYPE
    bool opensChain = false;  // whether it makes a chain with the next skill of the team
};

// What a player can do, 0 to 100; a keeper's defence is his keeping.
struct Strength {
    float attack = 50, defence = 50, technique = 50, stamina = 50, speed = 50, power = 50, mental = 50;
    bool keeper = false;
    bool isOut = false;                // hurt or suspended: he only watches from the bench
    std::array<float, 11> suits = {};  // how well each place of the eleven suits him; who suits it best comes on there
    std::vector<Skill> skills;         // those that are seen in a match
};

struct GamePlan {
    int style = 0;  // which plan it is: a GAMEPLAN_TYPE
    int minute = 0;
    int leastLead = -99, mostLead = 99;  // the plan waits until the team leads by so many goals
    bool alsoWhenBehind = false;         // whether it is also due when the team trails by so many
    struct Swap {
        int off, on;  // the players, by their places in the list
    };
    std::vector<Swap> swaps;
    int tired = 0;  // how many more players go off, the most tired first
    std::optional<Formation> formation = {};
};

// The players who take the set pieces while they play, by their places in the list. -1 is whoever does them best.
struct Takers {
    int freeKick = -1, corner = -1, penalty = -1;
};

// What a team does more often than others, or less: each point is about a tenth. Its tactics give it such points, and so do key
// men while they play.
struct Mindset {
    float passing = 0, width = 0, runsBehind = 0, crossing = 0, dribbling = 0, shooting = 0, longShots = 0;
    float lineHeight = 0, marking = 0, pressing = 0;
};

struct KeyMan {
    int player = -1;  // by his place in the list
    Mindset mindset = {};
};

struct Lineup {
    std::vector<Strength> players;  // first the eleven, then the bench
    Formation formation;
    std::vector<GamePlan> plans;
    Takers takers = {};
    std::array<KeyMan, 2> keyMen = {};
    Mindset tactics = {};
    float comeback = 0;                     // how much better everybody is while the team is behind, as a share
    float fit(int player, int slot) const;  // in Play.cpp: how much the player is worth at that place of the eleven
};

// A cup match goes on until somebody has won. The showcase is one with every card, injuries, a field player in goal, and a shoot-out.
enum class Kind { League, Cup, Showcase };

}  // namespace sandbox::matches
