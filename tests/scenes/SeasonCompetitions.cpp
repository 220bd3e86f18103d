// The ways into competitions, by taps from home.
#include "api/ByMode.h"
#include "api/MatchSpNational.h"
#include "api/SavedSecondCareer.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/T.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Numbers.h"
#include "model/open/Development.h"
#include "model/open/Home.h"
#include "model/open/Season.h"
#include "model/open/SecondCareer.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Squad.h"
#include "shell/auto/Rewards.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/scenes/Season.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using namespace sandbox;
using Samples::fetch;

TEST(Competitions, aNewSeasonBeginsWithALeagueAndASponsor) {
    homeAt(3, 0);
    nextGame("LeagueAndCupSelect");
    // Leaving without a choice must change nothing: the same selection is offered again below.
    press("mBkBtn");
    goOnTo("HomeTop");

    nextGame("LeagueAndCupSelect");
    // Looks for the first league, counted from row 0, that has a usable cell and no lock over it.
    // At least one has to be open, because the search ends only there.
    int open = 0;
    while (!usable("mCell", open) || usable("mLockCover", open)) ++open;
    press("mNameTxt", open);
    press("back");
    // The list is still the last thing sent, so neither looking at a league nor going back asked
    // the server again.
    EXPECT_EQ(lastSent(), "MatchLeagueList.do") << "asked once";
    press("mNameTxt", open);
    press("mProceedBtnPi");
    press("mMisison");
    press("mBtnOkPi");
    goOnTo("HomeTop");
    // With the league entered and a mission chosen, the first league match is what comes next.
    EXPECT_EQ(dueAction(), GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH);
}

TEST(Competitions, aCupIsEnteredAndShowsItsBracket) {
    homeAt(2, 30);
    nextGame("LeagueAndCupSelect");
    press("mNameTxt");
    press("mProceedBtnPi");
    press("OK");
    settle(60);
    ASSERT_EQ(current(), "MatchTop");
    playMatch();
    press("mMatchInfoBtn");
    // The second tab of the match information holds the bracket.
    press("mBtns", 1);
    picture("cup-bracket");
    EXPECT_EQ(flaws(), "");
}

TEST(Competitions, theHeaderFollowsACupFromRoundToRound) {
    homeAt(2, 30);
    // Makes the club strong enough to win its rounds. A defeat would end the cup before the three
    // weeks below are through.
    server().visit([](World& world) { strengthen(world.career(), world.master(), 400); });
    nextGame("LeagueAndCupSelect");
    press("mNameTxt");
    press("mProceedBtnPi");
    press("OK");
    settle(60);

    // Each round takes a week, and the header has to move with it: from the third to the fourth
    // week of November and on into December.
    for (const char* week : {"2年目\n11月 第3週", "2年目\n11月 第4週", "2年目\n12月 第1週"}) {
        ASSERT_EQ(current(), "MatchTop");
        playMatch();
        press("mNextBtnPi");
        EXPECT_EQ(shown("mCalendarTxt"), week);
        server().visit([](World& world) {
            // Heals injuries and lifts suspensions after each match, as nobody changes the line-up
            // here and a missing player could hold up the next round.
            for (auto& player : world.career().players) player->inj_week = player->sus_match = 0;
        });
        goOnTo("MatchTop");
    }
}

TEST(Competitions, theSecondClubCupIsForThoseWhoHaveComeThroughTheFirst) {
    homeAt(2, 35);
    nextGame("SpMatchSelect");
    // The second cup, in row 1, is still covered. A tap on it must stay on this screen, while a
    // tap on the first one opens its details.
    EXPECT_TRUE(usable("mLockCover", 1));
    press("mNameTxt", 1);
    EXPECT_EQ(current(), "SpMatchSelect");
    picture("club-cups");
    press("mNameTxt");
    EXPECT_EQ(current(), "SpMatchSelectDetail");
}

TEST(Competitions, aGameThatGoesOnByItselfEntersASpecialMatch) {
    homeAt(2, 35);
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    press("OK");
    // Waits until the entry is no longer what is due, for a limited number of rounds. The check
    // below then tells whether the step after it was reached.
    for (int i = 0; i < 60 && dueAction() == GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY; ++i) settle(20);
    EXPECT_EQ(dueAction(), GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_QUALIFY_MENU);
}

TEST(Competitions, aGameThatGoesOnByItselfEntersACupAndStopsWithoutEnergyForItsMatch) {
    openHome([](World& world) {
        passUntil(world, world.career(), 2, 30);
        world.career().club->league_rank = 1;
        // Entering the cup costs no energy but playing its match does. With none at all the run
        // therefore gets past the entry and stops with the match still due.
        world.career().resource->sche_en = 0;
    });
    goOnTo("HomeTop");
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    press("OK");
    for (int i = 0; i < 100 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    settle(60);
    EXPECT_EQ(dueAction(), GameDef::SCHEDULE_ACTION_TYPE_CUP_MATCH);
    EXPECT_EQ(shown("mMessageTxt"), T("auto_common_stop_cause_ap", T("auto_common_kld_league")).view());
}

TEST(Competitions, theGuideToTheCupsWaitsUntilTheEndOfAutoProgressIsRead) {
    using namespace AutoScheduling;
    homeAt(2, 30);
    server().visit([](World& world) {
        constexpr int kCupGuide = 532;
        // Marks the guide as unread, since otherwise it would not come up at all.
        world.career().guides_seen.remove(kCupGuide);
    });
    // Builds by hand the state of a run that stops at the choice of a cup, with 1200 of income
    // still to be shown. Opening the selection then has three windows waiting for their turn.
    Set(AutoStatus::KLD_LEAGUE, Option::StopCupSelect, 1);
    EnableAutoScheduling(AutoStatus::KLD_LEAGUE);
    AddRewardAudiencePrice(1200, RewardMatch);
    EnableDisplayPrizes(RewardMatch);
    auto cups = New<LeagueAndCupSelect::Builder>();
    cups->mGameEvent = MatchTop::GameEvent::Cup;
    cups->ChangeScene();

    // The reason for the stop comes first and the prizes second. The guide must hold back until
    // both are closed, and only then does its overlay appear.
    for (const char* window : {"Dialog", "ItemGetMultiAll"}) {
        settle(240);
        EXPECT_EQ(current(), window);
        picture(std::string("cup-guide-waits-") + window);
        press("OK");
    }
    settle(120);
    EXPECT_EQ(current(), "Overlay");
}

TEST(Competitions, aGameThatGoesOnByItselfStopsWhenTheServerRefuses) {
    openHome();
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    press("OK");
    // The energy is taken on the server after the run was started, so the client still believes it
    // has enough and sends its request. The refusal comes from the server, unlike in the test
    // where home opens with no energy.
    server().visit([](World& world) { world.career().resource->sche_en = 0; });
    for (int i = 0; i < 100 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    settle(120);
    EXPECT_EQ(shown("mMessageTxt"), "行動力が足りません。") << "the server's own words";
    picture("auto-refused");
    // Closing the server's message brings up a second one, which says that the automatic run has
    // ended because of an error.
    press("mBtns");
    settle(120);
    EXPECT_EQ(shown("mMessageTxt"), T("auto_common_stop_cause_error", T("auto_common_kld_league")).view());
}

TEST(Competitions, aGameThatGoesOnByItselfStopsWhenTooFewCanPlay) {
    openHome([](World& world) {
        // Every player is suspended for a match, so no line-up can be put together.
        for (auto& player : world.career().players) player->sus_match = 1;
    });
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    press("OK");
    for (int i = 0; i < 100 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    settle(60);
    press("mBtns");  // it says who
    EXPECT_EQ(shown("mMessageTxt"), T("auto_common_stop_cause_player_unavalable", T("auto_common_kld_league")).view());
}

TEST(Competitions, aGameThatGoesOnByItselfStopsWhenTheSeasonIsOver) {
    homeAt(2, 46);
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    press("OK");

    for (int i = 0; i < 100 && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) settle(20);
    // The run crossed from the second year into the third on the server, before the client has
    // shown the review of the old one.
    server().visit([](World& world) { EXPECT_EQ(world.career().club->year, 3); });
    settle(60);
    EXPECT_EQ(shown("mMessageTxt"), T("auto_common_stop_cause_league", T("auto_common_kld_league")).view());
    press("mBtns");

    // The review comes after the message about the stop has been closed, and the new season can be
    // entered only when it is done.
    goOnTo("ReviewYear");
    picture("season-review");
    press("mOkBtn");
    goOnTo("HomeTop");
    nextGame("LeagueAndCupSelect");
}

TEST(Competitions, theLosersCupCanBeSkippedToTheSeasonsEnd) {
    homeAt(2, 44);
    nextGame("SpMatchSelectDetail");
    press("mSkipBtnPi");
    press("OK");
    // Going back from the list of cups skips nothing: that list is still the last call sent, and
    // the button can be pressed again.
    press("back");
    EXPECT_EQ(lastSent(), "MatchSpLoserCupList.do");
    press("mSkipBtnPi");
    press("OK");
    press(T("league_select_skip_league_endseason").view());
    // The second time the season's end is chosen, so the last call no longer concerns this cup and
    // the year on the server has moved on to 3.
    EXPECT_EQ(lastSent().find("MatchSpLoser"), std::string::npos);
    server().visit([](World& world) { EXPECT_EQ(world.career().club->year, 3); });
}

TEST(Competitions, aNationalTeamIsTakenOnAndPlays) {
    homeAt(3, 35);
    nextGame("IntlcTop");
    press("mButton");
    press("mRequestBtn");
    press("OK");
    settle(60);
    ASSERT_EQ(current(), "ManagerContract");

    // The head coach is set by a direct request and not through the contract screen. Home is then
    // opened anew, so that the test goes on from there with the team taken on.
    fetch(HttpRequest::MatchSpNational::MatchSpNationalHeadcoachSetRequest::Create(101));
    open(New<HomeTop::Builder>());
    goOnTo("HomeTop");
    nextGame("OrganizationTop");
    picture("national-line-up");
    press("mEndOrgBtn");
    press("OK");
    // The line-up asks about the shirt numbers before it can be left; here they are kept.
    press(T("organization_top_numbers_keep").view());
    settle(60);
    picture("national-confirm");
    press("mNumChangeButtonPi");
    EXPECT_EQ(flaws(), "");

    press("back");
    press("mDialogPositiveButtonPi");
    goOnTo("HomeTop");
    nextGame("MatchTop");
    picture("national-match");
    playMatch();
    // The experience from the national match is shown before the way leads home, so it is waited
    // for by itself.
    goOnTo("SpMatchNationalExp");
    goOnTo("HomeTop");
}
