#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

// The game goes on by itself: it plays match after match until a reason stops it.
namespace Palvo::AutoScheduling {

// What is being played in a run. Runs of different `Kind`s could be on at the same time, but shouldn't.
enum class AutoStatus {
    DISABLE,
    KLD_LEAGUE,
    EVENT_DAILY_MATCH,
    EVENT_MATCH,
    TOWER_PROGRESS,
    TOWER_REPEAT,
    EVENT_CCT,
    EVENT_STAR,
    TRIAL_TOWER_PROGRESS,
    TRIAL_TOWER_REPEAT,
    EVENT_ARENA,
};
enum class Kind { League, EventMatch, Tower, EventCCT, EventStarChallenge, TrialTower, Arena };

// clang-format off
enum class REASON {
    UNKNOWN, RES_ERROR, STAMINA, COIN, PLAYER_UNAVAILABLE, MISSION_BLOCK, CUP_SELECT, LEAGUE_END, CANCEL_CLICK, AUTO_STOP,
    OBJECT_NOT_FOUND, APPLICATION_RESTART, SCOUT_RARITY_MAX, WCC, INTLC, TOWER_PROGRESS_MATCH_LOSE, TOWER_PROGRESS_END,
    TOWER_PROGRESS_FEVER_SELECT, CUP_SELECT_ID, LACK_TP, STAR_END, STAR_DAY, STAR_CARD, INTLC_FINAL,
    TRIAL_TOWER_PROGRESS_MATCH_LOSE, TRIAL_TOWER_PROGRESS_END, LACT_BP_ARENA, DAY_CROSSING, OCCURED_SPECIAL,
    PVP_ARENA_FIN_TO_HOME,
};
// clang-format on

// `feverCount`: how many fever matches, which bring more, are left; -1 in an event without them.
void EnableAutoScheduling(AutoStatus run, int feverCount = -1);
void DisableAutoScheduling(Kind kind, REASON reason);
Kind KindOf(AutoStatus run);
AutoStatus CurrentMode(Kind kind);               // the run of this kind that is on, or DISABLE
void SetCurrentMode(Kind kind, AutoStatus run);  // calls neither onEnabled nor onDisabling
AutoStatus GetAutoStatus();                      // the run that is on, of any kind; DISABLE when there are several

// For the panel that shows the run.
extern Callback<int> onEnabled;       // called when the run is on already; gets `feverCount`
extern Callback<REASON> onDisabling;  // called while the run is still on

// ---- What a run goes by

constexpr float s_DEFAULT_WAIT_TIME = 1;  // how many seconds a step of a run waits
float ServerDelay(AutoStatus run);        // seconds that are added to each wait, as the server asks for
void SetServerDelay(AutoStatus run, float seconds);
extern int s_AUTO_AREA_ID, s_AUTO_STAGE_ID;     // where the run in the tower is
extern int s_AUTO_STAGE_NO;                     // where the run in the trial tower is
int64_t AutoStartTimestamp();                   // when the run in the arena began; 0 without one
void SetAutoStartTimestamp(int64_t timestamp);  // only the first call of a run counts

// ---- The user's options, in the preferences. Each run has its own; lists belong to the star challenge.

// Two are numbers, the others switches: 1 is on, 0 is off.
enum class Option {
    UseDeckSelect,  // the server chooses the deck for each match
    VibrationNotice,
    StopProgress,  // a run up a tower stops after a defeat
    StopWcc,
    StopIntlcFinal,
    StopCupSelect,
    CupID,          // the only cup that the club shall enter; 0 for any
    StopR5Scout,    // the run stops when a player of the highest rarity is found
    StopSpecial,    // the run stops when a fever leads to the special match
    StopDays,       // the day on which the run stops; 0 for none
    SelectCard,     // the run chooses cards by StarAutoSelectCardPriority()
    StopCard,       // the run stops when a card of StarAutoStopCardTarget() is on the board
    RecoveryPoint,  // the run refills the arena's battle points when they run out
};
int Get(AutoStatus run, Option option);  // the deck selection reads as 0 while it is locked
void Set(AutoStatus run, Option option, int value);

Array<int> StarAutoSelectCardPriority();  // 5 types of cards, the most wanted first; 0 for an empty place
void SetStarAutoSelectCardPriority(const Array<int>& types);
Array<int> StarAutoStopCardTarget();  // for each of the 11 types of cards: 1 if it stops the run
void SetStarAutoStopCardTarget(const Array<int>& marks);

}  // namespace Palvo::AutoScheduling
