/*
 * Plays the mission lists, their detail window and the panel sheets against the sandbox server.
 * Progress is made by recording deeds in the World, either while home is being opened or later
 * through server().visit, and is then claimed by pressing buttons. What was paid is judged by the
 * server's own balances, read before and after, so a window that merely shows a prize doesn't
 * pass.
 */
#include "model/open/Mission.h"

#include "api/SavedEvent.h"
#include "api/SavedMission.h"
#include "model/open/Details.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using sandbox::Deed;
using sandbox::World;

namespace {

// Reads the balance the server holds, not the one the client shows. The visit's callback passes
// the amount out through the captured local.
int owned(int type) {
    int amount = 0;
    server().visit([&](World& world) { amount = world.amount(type); });
    return amount;
}

// Records twenty of each listed deed, whichever sheet is current. The test that uncovers all the
// sheets calls it again for each one.
void clearSheet(World& world) {
    for (Deed deed : {Deed::PlayedLeagueMatch, Deed::WonMatch, Deed::ScoredGoal, Deed::EnhancedPlayer, Deed::Exchanged,
             Deed::PlayedFriendMatch, Deed::SignedPlayer, Deed::ChangedFormation, Deed::LoggedIn})
        world.did(deed, 20);
}

TEST(Mission, paysOneOrAllOfATab) {
    openHome([](World& world) {
        world.did(Deed::PlayedLeagueMatch);
        world.did(Deed::SignedPlayer, 10);
    });
    // Read once home is open, so anything paid on the way there doesn't disturb the differences
    // below.
    int coins = owned(GameDef::PRIZE_TYPE_COIN);
    int cp = owned(GameDef::PRIZE_TYPE_CP);

    press("mBtnMission");
    EXPECT_FALSE(usable("mReceiptAllBtnPi"));
    press("mBtns", 1);

    // The first claim is refused with this reply and its message closed with OK. The second press
    // must still find the prize there, and the balance may grow by 5000 only once.
    answer("MissionGetPrize", R"({"res_code":5,"msg":"No."})");
    press("mReceiptButton", 0);
    press("OK");
    press("mReceiptButton", 0);

    EXPECT_EQ(current(), "ItemGetMulti");
    press("mCloseBtnPi");
    EXPECT_EQ(owned(GameDef::PRIZE_TYPE_COIN), coins + 5000);
    EXPECT_FALSE(usable("mReceiptButton", 0));
    picture("mission-daily");

    press("mBtns", 2);
    press("mReceiptAllBtnPi");
    press("mOkBtnPi");
    EXPECT_EQ(owned(GameDef::PRIZE_TYPE_CP), cp + 100);
    EXPECT_FALSE(usable("mReceiptAllBtnPi"));
    press("mButton", 0);
    press("mNextSceneBtnPi");
    EXPECT_TRUE(isHome());
}

TEST(Mission, showsTheNextStepOfAnAchievementOnceTheFirstIsPaid) {
    // Counts the career's players on the server, to show whether a prize was a player.
    auto players = [] {
        int count = 0;
        server().visit([&](World& world) { count = world.career().players.size(); });
        return count;
    };
    // Fifty wins fulfil the steps for 10 and for 50 at once, but the list may show the second only
    // after the first has been paid.
    openHome([](World& world) { world.did(Deed::WonMatch, 50); });
    int before = players();
    press("mBtnMission");
    press("mBtns", 2);
    EXPECT_EQ(shown("mAchievementCondition", 0), "通算10勝する");
    EXPECT_NE(shown("mAchievementCondition", 1), "通算50勝する");

    press("mReceiptButton", 0);
    press("mCloseBtnPi");
    EXPECT_EQ(shown("mAchievementCondition", 0), "通算50勝する");
    press("mReceiptButton", 0);
    press("mCloseBtnPi");
    // Two prizes were claimed, and just one of them adds a player.
    EXPECT_EQ(players(), before + 1);
}

TEST(Mission, opensItsWindowAgainAfterALookAtAManager) {
    openHome();
    press("mBtnMission");
    press("mButton", 1);
    // Opened over the mission's window, which must be there again on the way back.
    Palvo::Open::Detail(New<Palvo::ClManagerData>(101, nullptr));
    settle();
    press("back");
    settle();
    EXPECT_EQ(current(), "MissionDetail");
    press("back");
    // By now the window has been closed with back, so the same detour has to end at the list and
    // not bring the window back.
    Palvo::Open::Detail(New<Palvo::ClManagerData>(101, nullptr));
    settle();
    press("back");
    settle();
    EXPECT_EQ(current(), "Mission");
}

TEST(Mission, closesItsWindowOnceItIsDone) {
    openHome();
    press("mBtnMission");
    press("mBtns", 1);  // the daily ones
    press("mButton", 0);
    Palvo::Open::Detail(New<Palvo::ClManagerData>(101, nullptr));
    settle();
    // The mission is completed on the server while the manager is on view. On return its window
    // has no reason to open again, so the list is on top.
    server().visit(clearSheet);
    press("back");
    settle();
    EXPECT_EQ(current(), "Mission");
}

TEST(PanelMission, keepsItsPlaceAndLocksLaterSheets) {
    openHome([](World& world) { world.did(Deed::WonMatch); });
    press("mBtnBeginnerMission");
    // Leaves time for the panel of the won match to be uncovered before its prize window is
    // expected.
    settle(90);
    EXPECT_EQ(current(), "ItemGetMultiAll");
    press("mOkBtnPi");
    picture("panel-one");
    EXPECT_EQ(flaws(), "");

    press("交換1回");
    press("mNextSceneBtnPi");
    EXPECT_EQ(current(), "Shop");
    press("back");
    settle();
    EXPECT_EQ(current(), "MissionDetail");
    // The last request is still the shop's, so coming back to the window asked the server for
    // nothing.
    EXPECT_EQ(lastSent(), "MarketList.do mode=1");

    press("back");
    // Turns to a later sheet: its missions can be looked at, but the button that leads to their
    // scene stays unusable.
    press("mBtnNextPi");
    picture("panel-locked");
    press("交換3回");
    EXPECT_FALSE(usable("mNextSceneBtnPi"));
}

TEST(PanelMission, canBeUncoveredToItsEndAndPaysOnce) {
    openHome();
    int cp = owned(GameDef::PRIZE_TYPE_CP);
    // The sheet shown after each one is completed. The third has no successor, so its label stays
    // at 3/3.
    for (const char* next : {"シート 2/3", "シート 3/3", "シート 3/3"}) {
        server().visit(clearSheet);
        press("mBtnBeginnerMission");
        settle(90);
        press("mOkBtnPi");
        picture("panel-complete");
        settle(120);
        picture("panel-prizes");
        press("mOkBtnPi");
        EXPECT_EQ(shown("mCurrentSheetTxt"), next);
        press("mBtnCancelPi");
        settle(60);
    }

    // With all sheets paid, the panel must open directly, without a prize window in front, and the
    // total must be 60 + 350 = 410 above the start.
    press("mBtnBeginnerMission");
    settle(90);
    EXPECT_EQ(current(), "PanelMission");
    EXPECT_EQ(owned(GameDef::PRIZE_TYPE_CP), cp + 60 + 350);
}

TEST(PanelMission, sendsWhatWasNeverLookedAtToThePresentBox) {
    openHome([](World& world) {
        // Counted before and after within the same visit, so nothing the client does can change
        // the number. After 28 days the unclaimed prize of the win must be the one present added.
        int before = sandbox::waitingPresents(world).size();
        world.did(Deed::WonMatch);
        world.ofAccount<sandbox::SavedGroupRanking>().point = 0;  // or its ranks pay as well
        world.advance(28 * sandbox::kDay);
        world.catchUp();
        world->notices = {};
        EXPECT_EQ(sandbox::waitingPresents(world).size(), before + 1);
        world->has_stamped = 1;
    });

    press("mCloseBtnPi");  // the news of an event
    settle(60);
    press("mBtnPanelMission");
    settle(90);
    // No prize window comes first, as the prize already lies in the present box.
    EXPECT_EQ(current(), "PanelMission");
}

}  // namespace
