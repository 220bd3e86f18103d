#pragma once

#include "matchcore/Requests.h"

#include <vector>

enum MTC_MATCH_STATE : int {
    MTC_MATCH_STATE_BEFORE_RESTART,
    MTC_MATCH_STATE_INPLAY,
    MTC_MATCH_STATE_AFTER_OUTOFPLAY,
    MTC_MATCH_STATE_MATCHEND,
};

// MatchManager_Core::GetMatchSpeedRate_Ext says how fast each is.
enum MTC_MATCH_SPEED : int {
    MTC_MATCH_SPEED_NORMAL,  // the user chooses among the first three
    MTC_MATCH_SPEED_HIGH,
    MTC_MATCH_SPEED_HIGHEST,
    MTC_MATCH_SPEED_MTC_RESULT,  // the match is over at once; not used here
    MTC_MATCH_SPEED_DIGEST,      // between two highlights
    MTC_MATCH_SPEED_RESULT,      // the match from above
    MTC_MATCH_SPEED_MAX,
};

// Who moves an actor: the core by itself, or a scene.
enum MTC_ACTOR_CTRLMODE_ID : int8_t { MTC_ACTOR_CTRLMODE_AI, MTC_ACTOR_CTRLMODE_STREAM, MTC_ACTOR_CTRLMODE_INVALID = -1 };

struct MTC_ActorCtrlModeList {
    MTC_ACTOR_CTRLMODE_ID ball = MTC_ACTOR_CTRLMODE_AI;
    std::array<std::array<MTC_ACTOR_CTRLMODE_ID, 11>, 2> player{};  // by team side and place among the eleven
};

struct PlayerGoalMemo {
    MTC_TEAM_SIDE TeamSide;
    int Pidx;
};

// The running match: clock, counters and score.
struct CWKMatch {
    MTC_MatchClock clock;
    float frame_count = 0;  // frames of play until now
    float replayCount = 0;  // frames of the replay that is being shown
    MTC_MATCH_SPEED speed = MTC_MATCH_SPEED_NORMAL;
    MTC_MATCH_STATE matchState = MTC_MATCH_STATE_BEFORE_RESTART;
    MTC_OutOfPlayInfo outofplayInfo{MTC_OUTOFPLAY_MATCHSTART};
    MTC_RestartInfo restartInfo;
    bool restartReq = false;                                  // a half begins: everybody has yet to take his place
    MTC_TEAM_SIDE broadPrevGoalTeam = MTC_TEAM_SIDE_INVALID;  // who has scored last, for the commentary
    std::array<int, 2> non_pk_goals{}, pk_goals{};            // by team side
    std::vector<PlayerGoalMemo> player_goal_memo;             // who scored each goal

    void restart(const MTC_RestartInfo& info);
    void setMatchSpeed(MTC_MATCH_SPEED speed);
    int getCurrentPlayerGoalsToday(MTC_TEAM_SIDE team, int pidx) const;

    // Teams change sides after each phase.
    MTC_TEAM_SIDE getCurrentTeamSide(MTC_POSITION_SIDE side) const;
    MTC_POSITION_SIDE getCurrentPositionSide(MTC_TEAM_SIDE team) const;
};

MTC_POSITION_SIDE getPositionSideForPhase(MTC_TEAM_SIDE team, MTC_MATCH_PHASE phase);
