/*
 * Plays the cup event and its neighbours on the sandbox server: ties of two legs, the final,
 * automatic play, the recovery of TP, rewards and rankings. openCup() prepares the World and opens
 * the event's top page, chooseOpponent() leads from there to the match page, and playLeg() from
 * the match page to the result; they only work in that order. Rounds, TP and dates are changed in
 * the World between these steps where playing up to them would take too long.
 */
#include "model/open/CupEvent.h"

#include "api/Club.h"
#include "engine/T.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/open/Home.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/CupEvent.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/Stages.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>
#include <set>

using namespace Palvo;
using namespace Palvo::Scenes;
using sandbox::World;

namespace {

// Lets the screen come to rest, takes a picture named after the running test and the screen, and
// then checks both name and flaws. The checks are not fatal, so a test goes on from a wrong screen
// and later failures may only be the result of the first.
void expect(std::string_view screen) {
    settle();
    picture(std::string("cup-") + testing::UnitTest::GetInstance()->current_test_info()->name() + "-" + std::string(screen));
    EXPECT_EQ(current(), screen);
    EXPECT_EQ(flaws(), "") << screen;
}

// Marks the bonuses as seen, so that their dialog does not cover the top page, and counts the TP
// from the present moment. Three drinks are laid in for the recovery test.
void openCup(int tp = sandbox::kFullTp) {
    openHome([tp](World& world) {
        auto& cup = sandbox::cupEventOf(world);
        cup.has_seen_bonus = 1;
        cup.tp = tp;
        cup.tp_at = world.now();
        world.amount(GameDef::PRIZE_TYPE_ITEM, sandbox::kTpDrink) = 3;
    });
    openBundles();
    open(New<EventCCT::Top::Builder>());
}

// Starts on a page with mMatchBtn and no tie under way, takes the third opponent in the list and
// ends on the match page.
void chooseOpponent() {
    press("mMatchBtn");
    expect("EventCCT.OpponentSelect");
    press("mBonusValBtn", 2);
    expect("PvPMatchTop");
}

// Starts on the match page and ends on the result. The match is skipped, and the loop waits up to
// 300 rounds for the end dialog. Items are won only sometimes, so their dialog is closed only if
// it is there.
void playLeg() {
    press("mStartMatchBtn");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() != "EventCCT.MatchResult.MatchEndDialog"; ++i) {
        settle(20);
        if (exists("m_btn") && usable("m_btn")) press("m_btn");  // past the trophy
    }
    expect("EventCCT.MatchResult.MatchEndDialog");
    press("mOkBtnPi");
    if (current() == "ItemGetMultiAll") press("mCloseBtnPi");
    expect("EventCCT.MatchResult");
}

TEST(CupEvent, aTieIsPlayedOverTwoLegs) {
    openCup();
    chooseOpponent();
    press("mTeamOrgBtn");
    EXPECT_EQ(current(), "OrganizationTop");
    EXPECT_TRUE(exists("mBonusObj")) << lastSent();

    press("back");
    playLeg();
    for (const char* aside : {"mBonusDetailBtn", "mProgressBtn", "mEvaluationBtn"}) {
        press(aside);
        EXPECT_NE(current(), "EventCCT.MatchResult") << aside;
        press("back");
        EXPECT_EQ(current(), "EventCCT.MatchResult") << aside;
    }
    press("mMatchBtn");
    press("back");
    EXPECT_EQ(current(), "EventCCT.Top");

    // The opponent is not asked for again: with one leg played, the top page leads straight to the
    // second match.
    press("mMatchBtn");
    expect("PvPMatchTop");
    playLeg();
    press("mNextBtn");
    for (int i = 0; i < 10 && current() != "EventCCT.Top"; ++i) {
        settle(90);
        press(T("league_result_next").view());
    }
    expect("EventCCT.Top");
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(CupEvent, theFinalIsOneMatchWhoseGoalsCanBeWatched) {
    openCup();
    // Moves the cup to its final before an opponent is chosen, so the tie that follows is made for
    // that round.
    server().visit([](World& world) { sandbox::cupEventOf(world).round = GameDef::MATCH_PVP_CUP_ROUND_TYPE_FINAL; });
    chooseOpponent();
    playLeg();
    press("mReplayBtn");
    EXPECT_FALSE(current().starts_with("EventCCT")) << current();

    // The replay runs in game time, so each round lets a quarter of a second pass. It stops at the
    // first result page, or after 6000 rounds if none comes.
    for (int i = 0; i < 6000 && !current().starts_with("EventCCT.MatchResult"); ++i) {
        pass(.25f);
        settle(1);
        if (exists("m_btn") && usable("m_btn")) press("m_btn");
    }
    while (current() == "EventCCT.MatchResult.MatchEndDialog" || current() == "ItemGetMultiAll") press("back");
    expect("EventCCT.MatchResult");
    // After a final, the button leads to a new choice of opponents; after the first leg of a tie
    // it would lead to the second.
    press("mMatchBtn");
    expect("EventCCT.OpponentSelect");
    press("back");
    EXPECT_EQ(current(), "EventCCT.Top");
}

TEST(Events, eachIsEnteredFromTheMenu) {
    openHome([](World& world) { sandbox::cupEventOf(world).has_seen_bonus = 1; });
    openBundles();
    open(New<Home::EventSelect::Builder>());
    expect("Home.EventSelect");

    std::set<std::string> reached;
    Array<Ref<HttpRequest::Common::SSvEventMenu>> events;
    // The number of rows is taken from the server's own reply, counting only the entries that the
    // battle tab shows.
    server().visit(
        [&](World& world) { events = ask(world, HttpRequest::Common::EventCommonMenuRequest())->battle_event_menu_list; });
    int rows = events.where([](auto& one) { return one->view_type == GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT; }).size();

    for (int row = 0; row < rows; ++row) {
        // Each press leaves the menu, so it is opened again for every row. The screens are
        // gathered in a set because the order of the rows does not matter.
        open(New<Home::EventSelect::Builder>());
        press("mTermText", row);
        reached.insert(current());
    }

    for (const char* screen : {"NpcArena.StageSelect", "EventTower.Top", "EventTrialTower.Top", "EventCCT.Top",
             "EverybodyPlays.Top", "EventRankingLeagueList"})
        EXPECT_TRUE(reached.contains(screen)) << screen;
}

TEST(CupEvent, playsItselfUntilTheTpRunOut) {
    openCup(3);
    server().visit([](World& world) { sandbox::cupEventOf(world).round = GameDef::MATCH_PVP_CUP_ROUND_TYPE_FINAL; });
    chooseOpponent();
    // Strengthens the club so that it does not fall behind its opponent while it plays on its own.
    server().visit([](World& world) { sandbox::strengthen(world.career(), world.master(), 300); });
    press("mStartMatchAutoBtn");
    press("OK");
    // This check is fatal: without automatic play the loop below would have nothing to wait for.
    ASSERT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::EVENT_CCT);

    for (int i = 0; i < 4000 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) {
        pass(.5f);
        settle(1);
    }
    expect("Dialog");  // why it has stopped
    press("back");
    expect("ItemGetMultiAll");  // what it has won
    press("back");
    EXPECT_EQ(current(), "PvPMatchTop");
    server().visit([](World& world) { EXPECT_EQ(sandbox::cupEventOf(world).tp, 0); });
}

TEST(CupEvent, autoPlayTellsOfPlayersWhoCannotPlay) {
    openCup(3);
    // Bars the fifth player of the first deck before the match page is opened, so automatic play
    // must stop and give him as the reason.
    server().visit([](World& world) { world.player(world.career().decks[0]->player_uid_list[4])->sus_match = 1; });
    chooseOpponent();
    press("mStartMatchAutoBtn");
    press("OK");
    EXPECT_EQ(runToEnd(60), AutoScheduling::REASON::PLAYER_UNAVAILABLE) << current();
}

TEST(CupEvent, tpAreRestoredByItemsOrCp) {
    openCup(0);
    chooseOpponent();
    press("mStartMatchBtn");
    expect("EventCCT.RecoverySelectDialog");
    // Three drinks are owned and the choice goes up to all three, which disables the way up. One
    // step down leaves 2, the num in the request, and the count goes from 0 to 2 of 5.
    press("mMaxBtn");
    EXPECT_FALSE(usable("mUpBtn"));
    press("mDnBtn");
    press(T("power_recovery_top_recover_by_item").view());
    expect("EventCCT.RecoverySelectDialog.ConfirmDialog");
    press("OK");
    EXPECT_EQ(lastSent(), "UserAddPvpCupEnByItem.do id=10060101 num=2");
    press("OK");
    expect("PvPMatchTop");
    EXPECT_EQ(shown("mTounamentNumText"), "2/5");

    int cp = Context::GetResourceInfo()->cp;
    press("mRecoverBtn");
    press(T("power_recovery_top_recover_by_gb").view());
    press("OK");
    press("OK");
    // Recovery by CP adds the full five to the two that are there, so the count may exceed its
    // limit: 7 of 5.
    EXPECT_EQ(shown("mTounamentNumText"), T("power_recovery_top_tp_num_over", 7, 5).view());
    EXPECT_LT(Context::GetResourceInfo()->cp, cp);
}

TEST(CupEvent, theBonusesFollowTheGuideOnAFirstVisit) {
    // openCup() is not used here, as it would mark the bonuses as seen. Only one guide is marked,
    // so the event's own guide comes up first.
    openHome([](World& world) { world.career().guides_seen = {1}; });
    open(New<EventCCT::Top::Builder>());
    for (int i = 0; i < 20 && current() != "EventCCT.Top.BonusConfirmDialog"; ++i) {
        settle(150);
        if (exists("btnText") && usable("btnText")) press("btnText");
    }
    expect("EventCCT.Top.BonusConfirmDialog");
    press("back");
    expect("EventCCT.Top");
}

TEST(CupEvent, aChoiceAfterTheEndLeadsToTheTop) {
    openCup();
    press("mMatchBtn");
    // The event ends while the list of opponents is open, so the choice comes too late. Whether a
    // dialog says so first is left open; the way must end at the top page.
    server().visit([](World& world) { world.advance(sandbox::kEventDays * sandbox::kDay); });
    press("mBonusValBtn");
    if (current() == "Dialog") press("OK");
    EXPECT_TRUE(current().starts_with("EventCCT.Top")) << current();
}

TEST(CupEvent, rewardsAndRankingsShowWhereTheUserStands) {
    openCup();
    server().visit([](World& world) {
        world.advance(2 * sandbox::kDay);
        auto& cup = sandbox::cupEventOf(world);
        // All points fall on index 2, the third day. The tab 2日目 stands for index 1, where there
        // are none, so the user's own place is hidden there.
        cup.total = cup.days[2] = 1000;
    });
    press("mRewardBtn");
    expect("EventCCT.Reward");
    press(T("event_cct_reward_tab_reward").view());
    press(T("event_cct_reward_rank_list_tab_daily").view());
    EXPECT_EQ(shown("mPeriodTxt"), T("event_cct_reward_rank_list_daily_acquired_label").view());

    picture("cup-rank-rewards");
    press("back");
    press("mRankingBtn");
    press("4日目");
    expect("EventCCT.Ranking.Top");
    press("2日目");
    EXPECT_EQ(shown("mBaseTitle"), "2日目");
    EXPECT_NE(shown(T("event_cct_common_hide").view()), "") << "he didn't play that day";

    press("mRightArrowBtnPi");
    expect("EventCCT.Ranking.Detail");
    EXPECT_FALSE(usable("mRightArrowBtnPi"));
    EXPECT_NE(shown(Context::GetClubInfo()->club_name.view()), "");
}

TEST(GroupRanking, isAnnouncedAtHomeOnceAndLeadsToItsRankings) {
    // Clears away whatever else home would announce: the daily stamp and the entries of the cup
    // and the championship. What remains is the dialog of the group ranking.
    openHome([](World& world) {
        sandbox::eventTermOf(world);
        world.advance(sandbox::kDay);
        world.catchUp();
        world->has_stamped = 1;
        sandbox::markEventRead(world, sandbox::kCupEvent.id(world));
        sandbox::markEventRead(world, sandbox::eventIdOf(0, GameDef::BATTLE_EVENT_TYPE_PVP_CS_ENTRY));
    });

    for (int i = 0; i < 10 && current() != "EverybodyPlays.EntryDialog"; ++i) {
        if (current() != "HomeTop") press("back");
        settle(60);
    }

    press("mNextBtnPi");
    settle(60);
    press("mEventBtnPi");
    expect("EverybodyPlays.Top");
    press("mRankingBtn");
    press(T("event_everybodyplays_common_tab_ranking_total").view());
    expect("EverybodyPlays.Ranking");
    press("back");
    press("mRewardBtn");
    expect("EverybodyPlays.Reward");

    // On a second visit home must stay uncovered, since the announcement has been seen.
    open(New<HomeTop::Builder>());
    settle(120);
    EXPECT_EQ(current(), "HomeTop");
}

TEST(LeagueRanking, leadsToTheRankingOfALeague) {
    openHome();
    open(New<EventRankingLeagueList::Builder>());
    press("全国リーグ2部");
    expect("MatchLeagueRankingInfo");
    EXPECT_EQ(shown("mEventTitle"), "全国リーグ2部");
}

}  // namespace
