#pragma once

#include "engine/Array.h"
#include "sandbox/matches/Lineup.h"

struct MatchLogicTables;

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
struct SMpMatchWork;
struct SMpTeamInfo;
struct SSvMatchResultHistory;
struct SSvMatchResultMOMPlayer;
struct SSvMatchResultPlayerScore;
struct SSvMatchResultTeamStats;
}  // namespace Palvo::HttpRequest

namespace sandbox::matches {

// A formation combo or an ability. It is on from the kick-off until its owner leaves; only an `Own` one comes and goes.
struct Effect {
    // Its kind, which is also the number with which a replay tells that it goes on. The next number tells that it goes off. For
    // `Combination` and `Area`, the one after that tells that it stays on while another of its kind goes off.
    enum Code {
        Combo = 0,  // of the formation; all others are abilities
        Captain = 10,
        Support = 12,  // of a player who helps the captain
        Lane = 20,
        AttackKey = 30,  // of the key man
        Bandiera = 40,
        BandieraCount = 42,  // tells several of them as one
        Combination = 50,
        DefenceKey = 60,
        Policy = 70,
        Own = 80,  // any other ability
        Area = 90
    };
    int code;
    int id;               // the combo or the ability. For `Policy` and `BandieraCount`: how many players have one
    int player = -1;      // the one with the ability
    Array<int> weakened;  // for each starter of the other side: who weakens him, each player as the bit 1 << player
    int area = 0;         // for `Area`: the third of the pitch that the ability is about; 1 is the own one
    Array<int> lifted;    // whom the ability makes stronger, if it is one for players of certain tactics
};

struct Side {
    Ref<Palvo::HttpRequest::SMpTeamInfo> info;  // for the header, with up to 20 players; its radar chart may be missing
    std::vector<Strength> players;              // the players of info->player_list, in the same order
    std::vector<GamePlan> plans;
    std::vector<Effect> effects;
    std::array<KeyMan, 2> keyMen = {};  // of the attack and of the defence
    Mindset tactics = {};
    Takers takers = {};
    float comeback = 0;  // how much better everybody is while the team is behind, as a share
    int firstLeg = -1;   // in the second leg of a cup tie: its goals in the first
};

Lineup lineupOf(const Side& side);

struct Goal {
    int team, scorer, assist;  // players by their places in the list, -1 for nobody
};

// An injury or a card.
struct Knock {
    enum Kind { Hurt, Booked, SentOff } kind;
    int team, player;
};

// What the server keeps of a match: its replay, and what the result replies tell of the same match. Stadium, crowd,
// titles and trophy of the header are the usual ones, for the server to change.
struct Match {
    Ref<Palvo::HttpRequest::SMpMatchHeader> header;
    Ref<Palvo::HttpRequest::SMpMatchWork> work;
    int goals[2], shootOut[2];                                                              // home, away
    int winner() const { return goals[1] + shootOut[1] > goals[0] + shootOut[0] ? 1 : 0; }  // the team that wins a cup match
    std::vector<Goal> scorers;
    std::vector<Knock> knocks;
    int lastPhase;  // 1 to 4, or 5 after a shoot-out
    Array<Ref<Palvo::HttpRequest::SSvMatchResultHistory>> history;
    Ref<Palvo::HttpRequest::SSvMatchResultTeamStats> stats[2];
    Array<Ref<Palvo::HttpRequest::SSvMatchResultPlayerScore>> scores[2];
    Ref<Palvo::HttpRequest::SSvMatchResultMOMPlayer> best;
};

// Which goals the 3D match shows as staged scenes.
struct Staging {
    std::vector<int> scenes;  // the scenes that may show a goal
    float share = .4f;        // how many of the goals get a scene, of those that leave time for one
};

// The same seed gives the same match.
Match simulateMatch(const Side& home, const Side& away, Kind kind, uint64_t seed, const Staging& staging = {});

// What the playsets and kicks of these matches look like.
MatchLogicTables logicTables();  // in Tables.cpp

}  // namespace sandbox::matches
