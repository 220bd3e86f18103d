// Through the second career, by taps from home.
#include "model/open/SecondCareer.h"
#include "api/ByMode.h"
#include "api/MatchSpNational.h"
#include "api/SavedSecondCareer.h"
#include "api/SecondMode.h"
#include "api/ZIzavHome.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/T.h"
#include "engine/ui/Probe.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/Development.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Home.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/scenes/Season.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using namespace sandbox;
using Samples::fetch;

namespace {

// Holds a card down, lets time pass and releases it, which opens a player's details where a short
// tap would choose him. The card has to exist and nothing may lie over it. The existence is tested
// first, because the second test needs the card.
void longPress(std::string_view what, int row = 0) {
    Node* card = engine::Probe::find(what, row);
    ASSERT_TRUE(card && engine::Probe::obstacle(*card).empty()) << what;
    engine::Probe::press(*card);
    settle(40);
    engine::Probe::release();
    settle(90);
}

}  // namespace

TEST(SecondCareer, isLockedAtFirst) {
    openHome();
    goOnTo("HomeTop");
    // Nothing prepared the second career here, so the button only brings up a message and the main
    // career stays active.
    press("mBtnModeChange");
    EXPECT_EQ(current(), "Dialog");
    EXPECT_TRUE(GameMode::isMainCareer());
}

TEST(SecondCareer, isPointedAtWhenItOpens) {
    openHome([](World& world) {
        passUntil(world, world.career(), 2, 10);
        // The guide's number is 600 plus the type of the menu lock. Taking it out makes the guide
        // unread, so that it is shown when home opens.
        world.career().guides_seen.remove(600 + GameDef::MENU_LOCK_TYPE_ZIZAV);
    });
    // The text before the pointer may have several pages, so it is tapped on until the pointer
    // appears, eight times at most.
    for (int taps = 0; taps < 8 && !exists("tuto_point"); ++taps) {
        press("btnText");
        settle(70);
    }
    picture("second-opens");
    EXPECT_TRUE(exists("tuto_point"));
}

TEST(SecondCareer, beginsWithItsTutorial) {
    homeAt(2, 10);
    press("mBtnModeChange");
    goOnTo("ClubEditTop");
    // More text can open over the screen shortly after it is reached. The wait gives it time to
    // come up, and the second call reads it away.
    settle(90);
    goOnTo("ClubEditTop");
    press("mPositiveBtn");
    goOnTo("HomeTop");
    settle(150);
    goOnTo("HomeTop");

    press("HumanAffair");
    settle(90);
    goOnTo("ZizavHumanResourceTop");
    press("mJScoutBtn");
    settle(90);
    goOnTo("ScoutSelection");

    press("mNameTxt");
    press("mScoutBtn");
    goOnTo("HomeTop");
    // The tutorial goes on at home in several parts with pauses between them, so being at home
    // once doesn't mean that it is over.
    for (int i = 0; i < 3; ++i) {
        settle(120);
        goOnTo("HomeTop");
    }

    // 0 means that the tutorial is finished, the same value that secondHomeAt sets to pass over
    // it.
    server().visit([](World& world) { EXPECT_EQ(secondCareer(world).tutorial_seq, 0); });
    picture("second-home");
    nextGame("LeagueAndCupSelect");
}

TEST(SecondCareer, namesItsOwnLeague) {
    secondHomeAt(1);
    picture("second-home-later");
    EXPECT_TRUE(usable("mBannerGo"));
    EXPECT_EQ(flaws(), "");
    press("mLeagueButton");
    EXPECT_EQ(shown("mLeagueNameTxt"), T("common_zizav_league_name_j3").view());
}

TEST(SecondCareer, saysWhyItDoesNotGoOnByItself) {
    secondHomeAt(1);
    press("mCalendarIcon");
    press("mNextAutoGameBtn");
    picture("second-auto-progress");
    // The message has to name the main club, as the automatic run is offered only there.
    EXPECT_NE(shown("mMessageTxt").find("メインのクラブ"), std::string::npos) << shown("mMessageTxt");
}

TEST(SecondCareer, developsAPlayerWithItsOwnMoney) {
    secondHomeAt(1);
    int mainCoins = 0, coins = 0;
    auto hub = New<Scenes::AthleteDevelopmentTop2pt2::NoDetailAthleteDevBuilder>();

    server().visit([&](World& world) {
        auto& player = *world.career(Mode::Second).players[0];
        player.aw_lv = 2;
        player.syn_p = 1000;
        // The slots follow from the values set just before, so they are worked out again after the
        // change.
        refreshSlots(player, world.master());
        hub->mUniqId = player.uniq_id;
        // Both balances are noted before anything is bought. Afterwards the main career must have
        // exactly as much as before and the second one less.
        mainCoins = world.career(Mode::Main).resource->coin;
        coins = world.career(Mode::Second).resource->coin;
    });

    open(hub);
    picture("second-hub");
    press("mName", 1);
    picture("second-skill");
    press("mBtnConfirm");
    press("m_btnConfirm");
    EXPECT_EQ(current(), "AthleteDevResult");
    press("back");

    server().visit([&](World& world) {
        EXPECT_EQ(world.career(Mode::Main).resource->coin, mainCoins);
        EXPECT_LT(world.career(Mode::Second).resource->coin, coins);
    });

    press("mBtns", 1);
    picture("second-status");
    // Goes through the choice of a nickname from the first button to the last: each press opens or
    // confirms the step that the next one needs.
    for (auto* next : {"mPtBtn", "FW", "mBtn", "mConfirmBtn", "mOkBtn", "mCloseBtn"}) press(next);
    settle(30);
    EXPECT_GT(hub->mPlayerDetail->syn_id, 0) << "nicknames have only the main career's calls";
}

TEST(SecondCareer, sellsAPlayerForWhatItNames) {
    secondHomeAt(1);
    // Read from the client, which secondHomeAt has already switched to the second career.
    int coins = Context::GetResourceInfo()->coin;

    server().visit([](World& world) {
        Career& second = world.career(Mode::Second);
        // All line-ups get the players of the first. Whoever isn't in that one is then in none, so
        // nothing keeps him from being sold.
        for (auto& deck : second.decks) deck->player_uid_list = second.decks[0]->player_uid_list;
        for (auto& player : second.players)
            if (!second.decks[0]->player_uid_list.contains(player->uniq_id)) player->s_name = "Spare";
    });

    press("HumanAffair");
    press("mBtnPlayerList");
    press("Spare");
    press(T("player_list_context_sale_btn").view());
    // The text has to be read before OK, because the window that shows it closes with the sale.
    std::string gain = shown("mCoinSet");
    press("OK");
    if (usable("OK")) press("OK");  // he may be a rare one
    settle(60);
    picture("second-sale");

    int now = 0;
    server().visit([&](World& world) { now = world.career(Mode::Second).resource->coin; });
    EXPECT_GT(now, coins);
    // The window named the balance after the sale, so the server's coins, written with separators,
    // must appear in the text read earlier.
    EXPECT_NE(gain.find(LocalizedNumberFormat(now).view()), std::string::npos) << gain;
}

TEST(SecondCareer, hiresAnAgentAndFindsHisListAgain) {
    secondHomeAt(1);
    press("HumanAffair");
    press("mAgentScoutBtn");
    press(T("gacha_label_contents_list").view());
    press("mBtns", 1);
    // The same list is fetched directly to learn the name of a player with rarity 4, who is then
    // found on screen by that name.
    auto players = fetch(HttpRequest::ZIzavHumanRsrc::ZIzavHRAgentLineupRequest::Create(5))->lineup_list;
    press((*players.find([](auto& player) { return player->rarity == 4; }))->s_name.view());
    settle(60);
    press("back");
    settle(60);
    // One step back from the player leads to the list he was picked from, and the next one to the
    // agent.
    EXPECT_EQ(current(), "ZIzavLineup");

    press("back");
    press("mContract");
    press("mChangeBtn");
    press("OK");
    press("OK");
    settle(60);
    EXPECT_EQ(current(), "ZModAgentContract");
    EXPECT_EQ(Context::GetResourceInfo()->cp, 400);

    press(T("scout_money").view());
    press("mMoney");
    EXPECT_EQ(current(), "ZIzavAgentConfirm") << "an agent for money has no button";
    press("back");
    // The tab for money was chosen before the confirmation opened, and going back must not return
    // to the first tab.
    EXPECT_TRUE(usable("mMoney")) << "his tab is still open";
}

TEST(SecondCareer, borrowsAPlayerAndSendsHimBack) {
    secondHomeAt(1);
    server().visit([](World& world) {
        // Empties the bench out of the line-ups: with all of them alike, every player outside the
        // first is free to be lent.
        for (auto& deck : world.career().decks) deck->player_uid_list = world.career().decks[0]->player_uid_list;
        auto& players = world.career().players;
        auto spare = players.where([&](auto& one) { return !world.career().decks[0]->player_uid_list.contains(one->uniq_id); });
        for (auto& player : spare) player->rarity = 6;  // so that they are listed first
        for (auto& player : spare) player->s_name = "Spare";
    });

    press("HumanAffair");
    press("mKLDScoutBtn");
    press("mEntryBtn");
    press("mSwitchBtn");

    std::string cards = shown("mScrollRect");
    press("mSortBtn");
    // Applies the sorting unchanged. The cards are built again by it, and their text must be the
    // same as before.
    press("mApplyBtn");
    EXPECT_EQ(shown("mScrollRect"), cards) << "sorting keeps what the cards show";

    press("Spare");
    picture("rental-chosen");
    press(T("zizav_player_rental_context_join").view());
    press("mScoutBtn");
    goOnTo("ZIzavTeamPlayerSlot");
    // One of one place is taken. After the player has been sent back the same line has to say 0 of
    // 1.
    EXPECT_EQ(shown("mPosPlayerTxt"), T("human_rsrc_zizav_kld_playerlist", 1, 1).view());

    press("mDetailShield");
    picture("rental-slot");
    press(T("human_rsrc_zizav_kld_transferfinish").view());
    goOnTo("ZIzavTeamPlayerSlot");
    EXPECT_EQ(shown("mPosPlayerTxt"), T("human_rsrc_zizav_kld_playerlist", 0, 1).view());
}

TEST(SecondCareer, sendsABorrowedPlayerBackFromItsOwnList) {
    secondHomeAt(1);
    server().visit([](World& world) {
        auto& decks = world.career(Mode::Main).decks;
        for (auto& deck : decks) deck->player_uid_list = decks[0]->player_uid_list;
        auto& spare =
            **world.career(Mode::Main).players.find([&](auto& one) { return !decks[0]->player_uid_list.contains(one->uniq_id); });
        spare.rarity = 6;  // so that he is listed first
        spare.s_name = "Spare";
        // The loan is made on the server as an action of the second career, so the test can start
        // with the player already in its list.
        world.transact(Mode::Second, [&] { borrow(world, spare.uniq_id, 1); });
        auto& players = world.career(Mode::Second).players;
        // Moves the last player to the front and the others one place back, as [a, b, c] becomes
        // [c, a, b]. The one just borrowed stands at the end.
        std::rotate(players.begin(), players.end() - 1, players.end());  // so that he is listed first
    });

    press("HumanAffair");
    press("mBtnPlayerList");
    EXPECT_FALSE(usable("mBtnMoveStorage")) << "only the main career has storages";

    press("Spare");
    press(T("human_rsrc_zizav_kld_transferfinish").view());
    press("OK");
    press("OK");
    server().visit([](World& world) {
        EXPECT_TRUE(rentedPlayers(world).empty());
        // Client and server must agree on the coins after the return, which shows that the client
        // took over the new balance.
        EXPECT_EQ(Context::GetResourceInfo()->coin, world.career(Mode::Second).resource->coin);
    });
}

TEST(SecondCareer, lendsAPlayerToTheMainClub) {
    openHome([](World& world) {
        passUntil(world, world.career(), 2, 10);
        // The second career only has to be past its tutorial. The test itself stays in the main
        // one, which does the borrowing this time.
        secondCareer(world).tutorial_seq = 0;
        Career& second = world.career(Mode::Second);
        for (auto& deck : second.decks) deck->player_uid_list = second.decks[0]->player_uid_list;
        for (auto& player : second.players)
            if (!second.decks[0]->player_uid_list.contains(player->uniq_id)) {
                player->rarity = 6;  // so that they are listed first
                player->s_name = "Spare";
            }
    });

    goOnTo("HomeTop");
    press("HumanAffair");
    press("mBtnRental");
    press("mEntryBtn");
    press("Spare");
    picture("main-rental");

    // His card above the list shows him as those in the list do. He isn't in the club, so it can't give him gear.
    longPress("mShield");
    ASSERT_EQ(current(), "AthleteDevelopmentTop2pt2");
    press(T("athlete_dev_top_tab_wear").view());
    EXPECT_FALSE(usable("mEmptyBtn"));
    press("back");
    // Selects him anew after the visit to his details, which brings back the menu with the entry
    // for joining.
    press("Spare");

    press(T("zizav_player_rental_context_join").view());
    press("mTopPositiveBtnPi");
    goOnTo("ZIzavTeamPlayerSlot");
    EXPECT_EQ(shown("mPosPlayerTxt"), T("human_rsrc_zizav_kld_playerlist", 1, 1).view());
}

TEST(SecondCareer, playsItsCupAndClaimsAMedal) {
    secondHomeAt(19);
    // A strong team is needed, as the medal claimed below depends on how the match went.
    server().visit([](World& world) { strengthen(world.career(Mode::Second), world.master(), 400); });
    nextGame("MatchTop");
    playMatch();

    press("mMatchInfoBtn");
    press("mBtns", 1);
    picture("crowns-bracket");
    press("back");
    goOnTo("ZIzavMissionInfo");

    auto list = New<ZIzavMissionList::Builder>();
    // The list belongs to one club, so its number is taken from the tasks that the server has
    // saved for the account.
    server().visit([&](World& world) { list->mSelectTeamId = world.ofAccount<SavedTasks>().clubs[0]->team_id; });
    open(list);
    settle(60);

    press("mAcceptBtn");
    goOnTo("ZIzavMissionDetail");
    // A medal can be claimed once, so the button must be gone when the details come up.
    EXPECT_FALSE(usable("mAcceptBtn"));
}

TEST(SecondCareer, tellsOfAManagerAmongTheRewardsForTasks) {
    secondHomeAt(1);
    auto tasks = fetch(HttpRequest::ZIzavHome::ZIzavMatchLeagueTaskListRequest::Create());
    auto window = New<ZIzavMissionDetail::Builder>();
    window->mSSvZMMatchMissionInfo = tasks->match_mission_list[0];
    // Puts a manager in place of the task's own reward, as the test can't count on finding one
    // among those the server sends.
    window->mSSvZMMatchMissionInfo->prize_list[0]->prize_list = {prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, 107, 1)};
    open(window);
    press("mIcon", 3);  // after the signs of three tasks
    EXPECT_EQ(current(), "ManagerDetail");
}

TEST(SecondCareer, isLedToItsTownByTheSecretary) {
    secondHomeAt(1);
    auto report = New<GlobalMenu::SecretarialReport::Builder>();
    // The same report is opened twice, so that the way to the town is also tried when the report
    // has been used before.
    for (int visit = 0; visit < 2; ++visit) {
        open(report);
        settle(60);
        press(T("common_dest_type_town_top").view());
        goOnTo("TownTop");
    }
}

TEST(SecondCareer, releasesAPlayerAndEndsItsYear) {
    secondHomeAt(31);
    nextGame("ZIzavYearEndPlayerRelease");
    press("mToReleaseBtn");
    // Opening the sorting and cancelling it must leave the choice as it was, still in progress.
    press("mSortBtn");
    press("mCancelBtn");
    EXPECT_FALSE(usable("mCpPlusBtn")) << "nobody buys CP in the middle of the choice";
    press("mNameTxt", 1);
    press("mShield", 2);

    // Whom he lets go he can look at before, and they stay chosen.
    longPress("mShield", 1);
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
    press("back");
    press("mShield", 2);
    picture("year-end-release");
    press("mPositiveBtn");
    ASSERT_EQ(current(), "ZIzavSellConfirm");
    // The confirmation lists the same players, and a long press has to show their details from
    // here as well. Going back returns to the confirmation, where the button below is pressed.
    longPress("mScrollRect");
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
    press("back");
    press("mPositiveBtn");
    goOnTo("ZIzavYearEndPlayerRelease");
    // The count is taken after the release, so it has to show the 21 players who are left out of
    // room for 100.
    EXPECT_EQ(shown("mCountTxt"), T("zizav_year_end_player_release_player_count", 21, 100).view());

    press("back");
    // The release comes before the payment, which then closes the year and leads into its review.
    press("mPayBtn");
    press("OK");
    goOnTo("ReviewYear");
    press("mOkBtn");
    EXPECT_EQ(current(), "LiftUpDownResult");
    goOnTo("HomeTop");
    // The new year starts with entering a league, so that is the action due once home is reached.
    EXPECT_EQ(dueAction(), GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_ENTRY);
}

TEST(SecondCareer, paysItsPlayersInAWeekThatCostsNoEnergy) {
    constexpr int kPayday = 31;
    secondHomeAt(kPayday);
    goOnTo("HomeTop");
    press("mCalendarIcon");
    picture("second-payday");
    EXPECT_TRUE(usable("給料日"));
    // The space before the 0 matters: without it a cost such as 10 or 20 would pass as well.
    EXPECT_TRUE(shown("mNextGameBtn").ends_with(" 0")) << "what it costs";
}
