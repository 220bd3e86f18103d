#include "matchcore/Broadcasting.h"

#include "engine/Log.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Predicates.h"

#include <algorithm>

using enum BROAD_CATEGORY_ID;

namespace {

constexpr int kFullStamina = 9999;
constexpr int kTired = 2999;  // the stamina at which a player is called tired

constexpr BROAD_CATEGORY_ID after(BROAD_CATEGORY_ID category, int by) { return BROAD_CATEGORY_ID(int(category) + by); }

// Some categories come in fours, the first of which is `single`: a single ability and several ones that begin to count, then a
// single one and several ones that end.
constexpr BROAD_CATEGORY_ID ofFour(BROAD_CATEGORY_ID single, bool isSingle, bool activate) {
    return after(single, (isSingle ? 0 : 1) + (activate ? 0 : 2));
}

// The other team, and nobody in particular.
constexpr MTC_MatchPlayerIndex opponentsOf(const MTC_MatchPlayerIndex& player) {
    return {GET_OPPOSITE_POSITION_SIDE(player.pos_side)};
}

}  // namespace

Broadcasting::Broadcasting(MatchManager_Core& match) : mMatch(match) {
    mLines.reserve(BROADCASTING_INFO_SIZE);
    mDelays.reserve(64);
    mTired.reserve(40);
    mHealed.reserve(40);
    mCards.reserve(4);
    for (auto& team : mOldHp) team.fill(kFullStamina);
}

void Broadcasting::registerNewBroadcasting(const BroadcastingData& line) {
    if (mLines.size() < BROADCASTING_INFO_SIZE - 1 && line.cate_id != NONE) mLines.push_back(line);
}

void Broadcasting::registerNewBroadcastingDelay(float frames, const BroadcastingData& line) {
    auto isLater = [](float frames, const Delay& other) { return frames < other.frames; };
    mDelays.insert(std::upper_bound(mDelays.begin(), mDelays.end(), frames, isLater), {frames, line});
}

void Broadcasting::BroadcastingDelayRemove(BROAD_CATEGORY_ID category) {
    std::erase_if(mDelays, [&](const Delay& delay) { return delay.line.cate_id == category; });
}

void Broadcasting::execDelayList(float frames) {
    for (Delay& delay : mDelays) delay.frames -= frames;
    // At 0 a line still waits: the frame in which it was added has been taken off as well.
    auto isDue = [](const Delay& delay) { return delay.frames < 0; };
    for (const Delay& delay : mDelays)
        if (isDue(delay)) registerNewBroadcasting(delay.line);
    std::erase_if(mDelays, isDue);
}

// A comment about a player; when his slot is not a valid one, it is about his team.
BroadcastingData Broadcasting::about(
    BROAD_CATEGORY_ID category, const MTC_MatchPlayerIndex& player, const MTC_MatchClock& clock) const {
    MTC_TEAM_SIDE team = mMatch.getWorkMatch().getCurrentTeamSide(player.pos_side);
    const TEAM_DATA* data = mMatch.GetTeamData(team);
    return {.cate_id = category, .clock = clock, .team_side = team, .pidx = data ? data->getPidx(player.ridx) : -1};
}

// ---- Play stops

void Broadcasting::setBroadcastingInplay2OutOfPlay(const MTC_OutOfPlayInfo& info) {
    MTC_MATCH_PHASE phase = info.clock.phase;

    switch (info.outofplayID) {
        case MTC_OUTOFPLAY_TIMEUP:
            if (mMatch.isMatchEndEnable()) registerNewBroadcasting({.cate_id = MATCH_END, .clock = info.clock});
            else if (!IS_PKMATCH_MATCH_PHASE(phase))  // each phase has a category of its own, in their order
                registerNewBroadcasting({.cate_id = after(MATCH_END_1ST, phase), .clock = info.clock});
            break;
        case MTC_OUTOFPLAY_GOAL_HOME:
        case MTC_OUTOFPLAY_GOAL_AWAY: tellGoal(info); break;
        case MTC_OUTOFPLAY_FOUL_FK: registerNewBroadcasting(about(FOUL_FK, info.foulPlayer, info.clock)); break;
        case MTC_OUTOFPLAY_FOUL_PK: registerNewBroadcasting(about(FOUL_PK, info.foulPlayer, info.clock)); break;
        case MTC_OUTOFPLAY_OFFSIDE: registerNewBroadcasting(about(OFFSIDE, info.foulPlayer, info.clock)); break;
        default: break;
    }

    keepCards(info);

    bool isBruised = info.foulDegree >= MTC_FOUL_DEGREE::LIGHT_NOCARD && info.foulDegree <= MTC_FOUL_DEGREE::LIGHT_RED;
    const MTC_MatchPlayerIndex& victim = info.lastTouchPlayer;  // he had the ball when he was fouled
    if (isBruised) registerNewBroadcasting(about(ICON_INJ_LIGHT, victim, info.clock));
    if (IS_FOUL_INJURY(info.foulDegree)) registerNewBroadcasting(about(ICON_INJ_HEAVY, victim, info.clock));
}

void Broadcasting::tellGoal(const MTC_OutOfPlayInfo& info) {
    MTC_TEAM_SIDE team = info.outofplayID == MTC_OUTOFPLAY_GOAL_HOME ? MTC_TEAM_SIDE_HOME : MTC_TEAM_SIDE_AWAY;
    int scorer = mMatch.GetTeamData(team)->getPidx(info.lastTouchPlayer.ridx);
    auto tell = [&](BROAD_CATEGORY_ID category, int pidx) {
        registerNewBroadcasting({.cate_id = category, .clock = info.clock, .team_side = team, .pidx = pidx});
    };
    tell(mMatch.IsZevoriPlayMode() ? GOAL_ZEVORI : GOAL, scorer);
    tell(ICON_GOAL, scorer);
    constexpr int kNobody = -1;
    tell(scoreSituation(team), kNobody);
    if (mMatch.getWorkMatch().getCurrentPlayerGoalsToday(team, scorer) == 3) tell(HATTRICK, scorer);
    mMatch.getWorkMatch().broadPrevGoalTeam = team;
}

BROAD_CATEGORY_ID Broadcasting::scoreSituation(MTC_TEAM_SIDE scorer) const {
    int mine = mMatch.GetSumScores(scorer);
    int theirs = mMatch.GetSumScores(MTC_TEAM_SIDE(1 - scorer));
    if (mine == theirs) return mine ? TENSA_DOUTEN : NONE;  // they have drawn level, which 0 to 0 isn't
    if (mine < theirs) return NONE;
    if (mine > theirs + 1) return TENSA_TSUIKA;                                    // they lead by more
    if (mMatch.getWorkMatch().broadPrevGoalTeam == scorer) return TENSA_GYAKUTEN;  // two in a row: they were behind, and lead
    return theirs ? TENSA_KATIKOSHI : TENSA_SENSEI;                                // they lead again; the first goal
}

// The second yellow card brings a red one.
void Broadcasting::keepCards(const MTC_OutOfPlayInfo& info) {
    bool isYellow = IS_FOUL_YELLOW_CARD(info.foulDegree);
    bool isRed = IS_FOUL_RED_CARD(info.foulDegree);
    if (!isYellow && !isRed) return;
    BroadcastingData card = about(isYellow ? ICON_YELLOW : ICON_RED, info.foulPlayer, info.clock);
    mCards.push_back(card);
    const PLAYER_DATA* fouler = mMatch.GetPlayerData_Pidx(card.team_side, card.pidx);
    if (!isYellow || !fouler || fouler->card_yellow < 2) return;
    card.cate_id = ICON_RED;
    mCards.push_back(card);
}

// ---- Play goes on

void Broadcasting::tellCards() {
    for (const BroadcastingData& card : mCards) registerNewBroadcasting(card);
    mCards.clear();
}

void Broadcasting::setBroadcastingRestart2Inplay(const MTC_RestartInfo& restart, const MTC_MatchClock& clock) {
    tellCards();

    const MTC_OutOfPlayInfo& stop = mMatch.getWorkMatch().outofplayInfo;
    bool isBeginning = stop.outofplayID == MTC_OUTOFPLAY_MATCHSTART || stop.outofplayID == MTC_OUTOFPLAY_TIMEUP;
    bool isShootOut = IS_PKMATCH_MATCH_PHASE(clock.phase);

    auto tell = [&](BROAD_CATEGORY_ID category, const MTC_MatchPlayerIndex& who) {
        registerNewBroadcasting(about(category, who, clock));
    };

    switch (restart.restartID) {
        case MTC_RESTART_KICKOFF:
            if (isBeginning && !isShootOut)
                tell(after(KICKOFF_1ST, clock.phase), {});  // each phase has a category, in their order
            return;
        case MTC_RESTART_THROWIN: return tell(THROWIN, opponentsOf(stop.lastTouchPlayer));
        case MTC_RESTART_CORNERKICK: return tell(CORNER_KICK, opponentsOf(stop.lastTouchPlayer));
        case MTC_RESTART_FREEKICK: return tell(FREE_KICK, opponentsOf(stop.foulPlayer));
        case MTC_RESTART_PENALTYKICK:
            if (!isShootOut) tell(PENALTY_KICK, opponentsOf(stop.foulPlayer));
            return;
        default: return;
    }
}

void Broadcasting::ReqKoutai(int step, MTC_TEAM_SIDE team, int pidx_in, int pidx_out) {
    tellCards();  // the referee has shown them before the substitution

    // The first step after the restart has begun already. Its lines wait with the name of whoever goes off, but tell of the substitute.
    for (auto& [frames, line] : mDelays)
        if (line.hist_step > step && line.team_side == team && line.pidx == pidx_out) line.pidx = pidx_in;

    const MTC_MatchClock& clock = mMatch.getWorkMatch().clock;
    registerNewBroadcasting({.cate_id = ICON_KOUTAI_OUT, .hist_step = step, .clock = clock, .team_side = team, .pidx = pidx_out});
    registerNewBroadcasting({.cate_id = ICON_KOUTAI_IN, .hist_step = step, .clock = clock, .team_side = team, .pidx = pidx_in});
}

// ---- Stamina

void Broadcasting::setBroadcastingHistPlayInfo(
    MTC_TEAM_SIDE team, int hp, int ridx, const PALVO_MatchHistory& step, bool checkHp) {
    const TEAM_DATA* data = mMatch.GetTeamData(team);
    int pidx = data ? data->getPidx(ridx) : -1;
    if (pidx < 0) return;

    BroadcastingData line{.hist_step = step.step(), .clock = step.matchContext.clock, .team_side = team, .pidx = pidx};
    int before = std::exchange(mOldHp[team][pidx], hp);
    if (hp <= kTired && before > kTired) {
        using namespace MatchHistoryExtensions;
        bool hasSkill = isSkillInHistory(step, HIST_SKILL_SLOT::FIRST) || isSkillInHistory(step, HIST_SKILL_SLOT::SECOND);
        // Comes with the lines about the skill, or else when the scene is over.
        float delay = hasSkill ? kNextFrame : step.playsetResult.timeInfo.sceneTime;
        line.cate_id = FATIGUE;
        mTired.push_back({delay, line});
    }
    if (before < hp && checkHp) {
        line.cate_id = SKILL_BUFF_HP;
        mHealed.push_back({kNextFrame, line});
    }
}

void Broadcasting::setBroadcastingHeal() {
    for (const Delay& healed : mHealed) registerNewBroadcastingDelay(healed.frames, healed.line);
    mHealed.clear();
}

void Broadcasting::setBroadcastingHP() {
    for (const Delay& tired : mTired) {
        if (tired.frames > 0) registerNewBroadcastingDelay(tired.frames, tired.line);
        else registerNewBroadcasting(tired.line);
    }
    mTired.clear();
}

// ---- Plans and abilities

void Broadcasting::announce(BROAD_CATEGORY_ID category, int step, MTC_TEAM_SIDE team, int id) {
    tellCards();  // plans and abilities change after them, just before play goes on
    registerNewBroadcasting(
        {.cate_id = category, .hist_step = step, .clock = mMatch.getWorkMatch().clock, .team_side = team, .tmp_id = id});
}

void Broadcasting::SetGamePlanBroad(int step, MTC_TEAM_SIDE team, int plan) { announce(GAME_PLAN, step, team, plan); }

void Broadcasting::SetFormationComboBroad(int step, MTC_TEAM_SIDE team, bool activate, int combo) {
    announce(activate ? FORMATION_COMBO_ST : FORMATION_COMBO_EN, step, team, combo);
}

void Broadcasting::SetCaptainAbilityBroad(int step, MTC_TEAM_SIDE team, bool activate, int ability) {
    announce(activate ? CAPTAIN_ABILITY_ST : CAPTAIN_ABILITY_EN, step, team, ability);
}

void Broadcasting::SetBandieraBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle) {
    announce(isSingle ? BANDIERA_SINGLE : BANDIERA_MULTI, step, team, value);
}

void Broadcasting::SetPolicyBroad(int step, MTC_TEAM_SIDE team, bool activate, int count) {
    announce(ofFour(POLICY_SINGLE_ST, count <= 1, activate), step, team, count);
}

void Broadcasting::SetCombinationBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle, bool activate) {
    announce(ofFour(COMBINATION_SINGLE, isSingle, activate), step, team, value);
}

void Broadcasting::SetAreaBroad(int step, MTC_TEAM_SIDE team, int value, bool isSingle, bool activate) {
    announce(ofFour(AREA_SINGLE, isSingle, activate), step, team, value);
}
