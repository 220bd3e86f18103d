#pragma once

#include "engine/Array.h"
#include "matchcore/Codes.h"

#include <array>
#include <vector>

class MatchManager_Core;

namespace Palvo::HttpRequest {
struct SMpMatchGamePlan;
}

// A manager sends his team forward, or back.
struct GamePlanDetail {
    MTC_TEAM_SIDE side = MTC_TEAM_SIDE_INVALID;
    int plan_id = -1;
    bool operator==(const GamePlanDetail&) const = default;
};

struct SubstitutionDetail {
    MTC_TEAM_SIDE side = MTC_TEAM_SIDE_INVALID;
    int bidx_in = -1, ridx_out = -1;
    bool is_special_gk_in = false;  // whether he takes over in goal
    bool operator==(const SubstitutionDetail&) const = default;
};

// The changes of one step, or all that are due at a restart.
struct SubstitutionHistStep {
    int hist_step = -1;
    std::vector<SubstitutionDetail> list;
    std::array<int, 2> gk_ridx_chg{-1, -1};  // for each team: the place whose player becomes the keeper
    bool is_finish = false;                  // whether these changes have been made
};

// What the managers decide during a match: game plans, substitutions and key players. Whoever plays the match carries them
// out at each restart, with the step at which play stopped.
class MatchPlans {
public:
    MatchPlans() = default;
    explicit MatchPlans(const Array<Ref<Palvo::HttpRequest::SMpMatchGamePlan>>& entries);

    // Lets the commentary tell the game plans up to this step, each once, and returns them to be shown.
    std::vector<GamePlanDetail> execGamePlans(int step, MatchManager_Core& match);
    // Makes the substitutions up to this step, each once, and lets the commentary tell them.
    void execChangePlayers(int step, MatchManager_Core& match);
    // Tells the match the key players of this very step.
    void execKeyPlayer(int step, MatchManager_Core& match) const;

    SubstitutionHistStep dueSubstitutions(int step) const;  // what execChangePlayers is about to do

private:
    struct GamePlanHistStep {
        int hist_step = -1;
        std::vector<GamePlanDetail> list;
        bool is_finish = false;  // whether these plans have been told
    };
    struct KeyPlayerDat {
        int hist_step;
        MTC_TEAM_SIDE side;
        int style, key_player_ridx;
    };
    void addGamePlan(const Palvo::HttpRequest::SMpMatchGamePlan& entry);
    void addSubstitution(const Palvo::HttpRequest::SMpMatchGamePlan& entry);
    void markKeepers();

    // Each in the order of the steps.
    std::vector<GamePlanHistStep> m_res_game_plan;
    std::vector<SubstitutionHistStep> m_res_substitution;
    std::vector<KeyPlayerDat> m_res_key_player;
};
