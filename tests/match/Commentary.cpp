/*
 * Feeds single events to the commentary of a match and reads back what it said, without playing
 * the match. Spoken is a match core itself, so its handlers and its m_broadcasting work on the
 * same teams and score. Some lines are told at once, while others wait for a restart, for later
 * news or for frames counted by execDelayList; much of what is tested is the order that comes of
 * this. The tests read line categories through said and the finished text through live.
 */
#include "match/Commentary.h"

#include "engine/Format.h"
#include "matchcore/MatchManager_Core.h"

#include <gtest/gtest.h>

using enum BROAD_CATEGORY_ID;

namespace {

using Said = std::vector<BROAD_CATEGORY_ID>;

struct Spoken : MatchManager_Core {
    Spoken() {
        for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
            for (int i = 0; i < TEAM_DATA::kPlayers; ++i) {
                PLAYER_DATA& player = GetTeamData(side)->pldata[size_t(i)];
                player.team_side = side;
                // The texts contain player names, so each player gets one that tells side and
                // slot: h1 is slot 1 at home.
                player.name = Format::text("{0}{1}", side ? "a" : "h", i);
            }
    }
    Said said() const {
        Said all;
        for (auto& line : m_broadcasting.lines()) all.push_back(line.cate_id);
        return all;
    }
    std::string live() const {
        std::string all;
        for (auto& line : Commentary::GetDataList(*this)) all += line->time + " " + line->msg + "\n";
        return all;
    }
    // Lets a home player foul number 9 of the other side. The card is not told here: it waits
    // until play goes on or something else has to be told.
    void foul(int slot, MTC_FOUL_DEGREE degree) {
        MTC_OutOfPlayInfo info{.outofplayID = MTC_OUTOFPLAY_FOUL_FK,
            .lastTouchPlayer = {MTC_POSITION_SIDE_RIGHT, 9},
            .foulPlayer = {MTC_POSITION_SIDE_LEFT, slot},
            .foulDegree = degree};
        GetTeamData(MTC_TEAM_SIDE_HOME)->UpdatePlayerInfo_OutOfPlay(info, MTC_POSITION_SIDE_LEFT);
        OnInplayToOutofPlay(info);
        getWorkMatch().outofplayInfo = info;
    }
    void tire(int slot, float minute, int hp) {
        PALVO_MatchHistory step;
        step.matchContext.step = 1;
        // A minute is 1800 units of the clock, so minute 41 is 73800.
        step.matchContext.clock.time = minute * 1800;
        m_broadcasting.setBroadcastingHistPlayInfo(MTC_TEAM_SIDE_HOME, hp, slot, step, true);
        m_broadcasting.setBroadcastingHeal();
        m_broadcasting.setBroadcastingHP();
    }
};

}  // namespace

// The same goal means different things depending on who led before. In ahhh the third goal turns
// 0:1 into 2:1 and is TENSA_GYAKUTEN; in hahh it also makes 2:1, but home was never behind, so it
// is TENSA_KATIKOSHI. In aahh the third goal only shortens the lead to 1:2 and gets no line of its
// own.
TEST(Commentary, knowsWhatAGoalMeans) {
    const std::pair<std::string_view, std::array<BROAD_CATEGORY_ID, 4>> matches[] = {
        {"ahhh", {TENSA_SENSEI, TENSA_DOUTEN, TENSA_GYAKUTEN, TENSA_TSUIKA}},
        {"hahh", {TENSA_SENSEI, TENSA_DOUTEN, TENSA_KATIKOSHI, TENSA_TSUIKA}},
        {"aahh", {TENSA_SENSEI, TENSA_TSUIKA, NONE, TENSA_DOUTEN}},
    };

    for (auto& [scorers, situations] : matches) {
        Spoken match;
        Said expected;
        for (size_t i = 0; i < scorers.size(); ++i) {
            bool isHome = scorers[i] == 'h';
            // The score is raised before the event, which itself tells only which side scored.
            ++match.getWorkMatch().non_pk_goals[isHome ? 0 : 1];
            match.OnInplayToOutofPlay({.outofplayID = isHome ? MTC_OUTOFPLAY_GOAL_HOME : MTC_OUTOFPLAY_GOAL_AWAY});
            expected.insert(expected.end(), {GOAL, ICON_GOAL});
            if (situations[i] != NONE) expected.push_back(situations[i]);
        }
        EXPECT_EQ(match.said(), expected) << scorers;
    }
}

TEST(Commentary, showsCardsWhenPlayGoesOn) {
    Spoken match;
    MTC_RestartInfo freeKick{.restartID = MTC_RESTART_FREEKICK};
    match.foul(4, MTC_FOUL_DEGREE::LIGHT_YELLOW);
    EXPECT_EQ(match.said(), (Said{FOUL_FK, ICON_INJ_LIGHT}));

    match.OnMatchRestartExec(freeKick, 1);
    match.foul(4, MTC_FOUL_DEGREE::NOINJURY_YELLOW);
    match.OnMatchRestartExec(freeKick, 2);
    // The second yellow card for the same player brings a red one with it.
    EXPECT_EQ(match.said(), (Said{FOUL_FK, ICON_INJ_LIGHT, ICON_YELLOW, FREE_KICK, FOUL_FK, ICON_YELLOW, ICON_RED, FREE_KICK}));
    EXPECT_EQ(match.m_broadcasting.lines().back().team_side, MTC_TEAM_SIDE_AWAY);
}

// A substitution or a new plan during the stop must not overtake the waiting card. It brings the
// card out first, and the restart then adds only the free kick.
TEST(Commentary, tellsACardBeforeWhatFollowsIt) {
    const std::pair<void (*)(Broadcasting&), Said> changes[] = {
        {[](Broadcasting& commentary) { commentary.ReqKoutai(1, MTC_TEAM_SIDE_HOME, 12, 4); }, {ICON_KOUTAI_OUT, ICON_KOUTAI_IN}},
        {[](Broadcasting& commentary) { commentary.SetGamePlanBroad(1, MTC_TEAM_SIDE_HOME, 1); }, {GAME_PLAN}},
    };

    for (auto& [change, told] : changes) {
        Spoken match;
        match.foul(4, MTC_FOUL_DEGREE::NOINJURY_YELLOW);
        change(match.m_broadcasting);
        match.OnMatchRestartExec({.restartID = MTC_RESTART_FREEKICK}, 1);

        Said expected = {FOUL_FK, ICON_YELLOW};
        expected.insert(expected.end(), told.begin(), told.end());
        expected.push_back(FREE_KICK);
        EXPECT_EQ(match.said(), expected);
    }
}

TEST(Commentary, namesTheSubstituteForWhatHeDoesAtOnce) {
    Spoken match;
    Broadcasting& commentary = match.m_broadcasting;
    constexpr int kStop = 7;  // the step at which play has stopped
    // Both shots are registered for player 4. The one at the step of the stop stays his, while the
    // one a step later goes to player 12, who has replaced him by then.
    for (int step : {kStop, kStop + 1})
        commentary.registerNewBroadcastingDelay(
            1, {.cate_id = SHOOT, .hist_step = step, .team_side = MTC_TEAM_SIDE_HOME, .pidx = 4});
    commentary.ReqKoutai(kStop, MTC_TEAM_SIDE_HOME, 12, 4);
    commentary.execDelayList(2);

    std::vector<int> players;
    for (auto& line : commentary.lines()) players.push_back(line.pidx);
    EXPECT_EQ(players, (std::vector{4, 12, 4, 12})) << "goes off, comes on, shot before play stopped, shoots now";
}

// Below 3000 a player counts as tired, once. Those who tire shortly after one another share a
// line, which bears the time and name of the first: slots 1 to 3 at minutes 41 to 43 become 41’
// and h1. It is held back until slot 4 tires at 47.5.
TEST(Commentary, tellsOfThoseWhoTireTogether) {
    Spoken match;
    match.tire(1, 40, 3000);
    for (int slot : {1, 2, 3}) match.tire(slot, float(40 + slot), 2999);
    match.tire(1, 44, 2000);      // that is known already
    EXPECT_EQ(match.live(), "");  // there may be more of them

    match.tire(4, 47.5f, 1000);
    EXPECT_EQ(match.live(), "41’ <color=#0dd0e7>h1</color>ら3人に<color=#ff4747>疲れ</color>の色。\n");

    match.tire(5, 48, 500);
    // More strength than before counts as recovery, even at 900.
    match.tire(5, 48, 900);
    match.m_broadcasting.execDelayList(1);
    EXPECT_EQ(match.m_broadcasting.lines().size(), 5u);  // a frame that is not over yet
    match.m_broadcasting.execDelayList(1);
    EXPECT_NE(match.live().find("45’+ 2 <color=#0dd0e7>h4</color>ら2人"), std::string::npos) << match.live();
    EXPECT_NE(match.live().find("45’+ 3 <color=#0dd0e7>h5</color>のスタミナが回復！"), std::string::npos) << match.live();
}

// Lines come out by the frames they wait, and those with equal waits in the order they were
// registered: SHOOT before THROWIN after 2, GOAL before OFFSIDE after 5.
TEST(Commentary, keepsWhatWaitsInOrder) {
    Spoken match;
    Broadcasting& commentary = match.m_broadcasting;
    for (auto& [frames, id] : {std::pair(5.f, GOAL), {2.f, SHOOT}, {5.f, OFFSIDE}, {2.f, THROWIN}, {9.f, SKILL_BUFF_HP}})
        commentary.registerNewBroadcastingDelay(frames, {.cate_id = id});
    commentary.BroadcastingDelayRemove(SKILL_BUFF_HP);
    commentary.execDelayList(3);
    EXPECT_EQ(match.said(), (Said{SHOOT, THROWIN}));
    commentary.execDelayList(20);
    EXPECT_EQ(match.said(), (Said{SHOOT, THROWIN, GOAL, OFFSIDE}));

    for (int i = 0; i < 2000; ++i) commentary.registerNewBroadcasting({.cate_id = THROWIN});
    // The list stops at 999 lines, though 2004 were told.
    EXPECT_EQ(commentary.lines().size(), 999u);
}
