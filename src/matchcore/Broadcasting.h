#pragma once

#include "matchcore/BroadCategory.h"
#include "matchcore/MatchHistoryManager.h"

#include <array>
#include <vector>

class MatchManager_Core;

// A line of the live commentary: what it tells, of whom, and when.
struct BroadcastingData {
    BROAD_CATEGORY_ID cate_id = BROAD_CATEGORY_ID::NONE;
    int hist_step = -1;  // also chooses among the texts of the category
    MTC_MatchClock clock;
    MTC_TEAM_SIDE team_side = MTC_TEAM_SIDE_INVALID;
    int pidx = -1;    // the player; -1 for a line about the team
    int tmp_id = -1;  // what else the line names: a skill, a plan, an ability, or a number

    int textId() const { return headerOf(cate_id).textOf(hist_step); }
    BROAD_ICON_TYPE icon() const { return headerOf(cate_id).icon; }
};

// Listens to a match and keeps what there is to say about it. match/Commentary.h puts it into words.
class Broadcasting {
public:
    static constexpr int BROADCASTING_INFO_SIZE = 1000;
    static constexpr float kNextFrame = 1;  // a delay in frames
    explicit Broadcasting(MatchManager_Core& match);

    const std::vector<BroadcastingData>& lines() const { return mLines; }
    // Adds a line, as long as there are fewer than BROADCASTING_INFO_SIZE - 1.
    void registerNewBroadcasting(const BroadcastingData& line);
    // Adds a line after so many frames of play: a shot is told when the ball is kicked, not when its scene begins.
    void registerNewBroadcastingDelay(float frames, const BroadcastingData& line);
    void BroadcastingDelayRemove(BROAD_CATEGORY_ID category);  // removes the lines of that category that are still waiting
    void execDelayList(float frames);                          // so many frames have passed: adds the lines that are due

    // The core calls these.
    void setBroadcastingInplay2OutOfPlay(const MTC_OutOfPlayInfo& info);
    void setBroadcastingRestart2Inplay(const MTC_RestartInfo& restart, const MTC_MatchClock& clock);
    // A step has begun. When it is shown again as a replay, nothing is told. In BroadcastingSteps.cpp.
    void setBroadcastingHistPlayInfoJustStarted(
        const MTC_MatchClock& clock, const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source);
    // Takes the stamina of a player in a step, and keeps a line if he has become tired or has recovered. `checkHp` is false when
    // he has only recovered because a new phase begins, which isn't told.
    void setBroadcastingHistPlayInfo(MTC_TEAM_SIDE team, int hp, int ridx, const PALVO_MatchHistory& step, bool checkHp);
    void setBroadcastingHeal();  // adds the lines about those who have recovered
    void setBroadcastingHP();    // adds the lines about those who have become tired

    // The directors call these. `isSingle`: `value` is the id of one ability; otherwise it is how many abilities there are.
    // `activate`: they begin to count; otherwise they end.
    void ReqKoutai(int step, MTC_TEAM_SIDE team, int pidx_in, int pidx_out);
    void SetGamePlanBroad(int step, MTC_TEAM_SIDE team, int plan);
    void SetFormationComboBroad(int step, MTC_TEAM_SIDE team, bool activate, int combo);
    // The ability of a captain or a key man, or one that lifts the players in a lane of the pitch.
    void SetCaptainAbilityBroad(int step, MTC_TEAM_SIDE team, bool activate, int ability);
    void SetBandieraBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle);
    void SetPolicyBroad(int step, MTC_TEAM_SIDE team, bool activate, int count);
    void SetCombinationBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle, bool activate);
    void SetAreaBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle, bool activate);

private:
    struct Delay {
        float frames;
        BroadcastingData line;
    };
    BroadcastingData about(BROAD_CATEGORY_ID category, const MTC_MatchPlayerIndex& player, const MTC_MatchClock& clock) const;
    void announce(BROAD_CATEGORY_ID category, int step, MTC_TEAM_SIDE team, int id);
    void tellGoal(const MTC_OutOfPlayInfo& info);
    BROAD_CATEGORY_ID scoreSituation(MTC_TEAM_SIDE scorer) const;
    void keepCards(const MTC_OutOfPlayInfo& info);
    void tellCards();

    // ---- BroadcastingSteps.cpp: what one step of the match gives to tell
    void tellSkill(const BroadcastingData& line, const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot);
    void tellEffects(BroadcastingData line, const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot);
    void tellShotAssist(const BroadcastingData& line, const PALVO_MatchHistory& step);
    void tellPlay(const BroadcastingData& line, const PALVO_MatchHistory& step);

    MatchManager_Core& mMatch;
    std::vector<BroadcastingData> mLines;
    std::vector<Delay> mDelays;                 // those that are due first come first
    std::vector<Delay> mTired, mHealed;         // wait until the lines about the step itself have been added
    std::vector<BroadcastingData> mCards;       // wait until play goes on, or until something else is told before that
    std::array<std::array<int, 20>, 2> mOldHp;  // by team side and player
};
