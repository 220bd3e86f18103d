/*
 * Drives the town screens by pressing widgets by name or label, against a test server whose world
 * the tests can alter. A test starts from openHome, often seeding the world there, usually enters
 * through openTown, and then reads back what is shown, sent or owned. Server and client keep
 * separate clocks, so buildings and fan services are brought to their end through advance or wait.
 * The last tests seed the second career through inSecond and switch the client's mode before the
 * town opens.
 */
#include "model/open/Town.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Replay.h"
#include "api/Town.h"
#include "engine/Node.h"
#include "engine/Settings.h"
#include "engine/Sound.h"
#include "engine/T.h"
#include "engine/ui/Probe.h"
#include "framework/sound/SE.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/Venue.h"
#include "shell/scene/Base.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"
#include "ui/LoadAsync.h"
#include "ui/ViewBase.h"

#include <gtest/gtest.h>

using namespace Palvo;
using sandbox::World;
using Scenes::TownTop::RedirectScene;

namespace {

// A redirect leads straight into one building, while None ends on the map itself.
void openTown(RedirectScene to = RedirectScene::None) {
    // The flag lives as long as the process and std::exchange returns its old value, so the first
    // call alone opens the bundles.
    if (static bool isOpen = false; !std::exchange(isOpen, true)) openBundles();
    auto town = New<Scenes::TownTop::Builder>();
    town->mRedirectScene = to;
    open(town);
    settle();
}

// Lets time pass for the server and the client alike.
void advance(int seconds) {
    // Both clocks must move by the same amount, or the client would take a building for finished
    // while the server still holds it under way, or the other way round.
    server().visit([&](World& world) { world.advance(seconds); });
    Context::SetServerTm(Context::serverTm() + seconds);
}

void wait(int seconds) {
    // The screen needs these steps to catch up with the new time before the next press.
    advance(seconds);
    settle(120);
}

// Needs a page with free cells in front. The toggle belongs to the window that mBtnOk confirms, so
// it has to be pressed before that.
void setUp(int cell, bool renews = false) {
    press("mIcon", cell);
    press("設置");
    if (renews) press("mAutoSetToggle");
    press("mBtnOk");
    press("OK");
}

TEST(Town, rebuildsItsStadiumByTheClock) {
    openHome([](World& world) {
        // The stadium is at level 10 when it is rebuilt, and of the 600000 coins 100000 are left
        // below, so rebuilding costs 500000.
        sandbox::savedTown(world).tiles[0]->cur_level = 10;
        world.career().club->club_level = 10;
        world.amount(GameDef::PRIZE_TYPE_COIN) = 600000;
    });
    openTown();
    press("mStadium");
    press("建て替える");
    picture("town-rebuild");
    press("mDecideBtn");
    // The button is looked up again after the press to reach the view that holds it, which must be
    // invisible by the time the next question waits for its OK.
    auto* question = engine::Probe::find("mDecideBtn")->GetComponentInParent<DaskExtensions::ViewBase>();
    EXPECT_EQ(question->alpha(), 0) << "it has been answered";
    press("OK");
    EXPECT_FALSE(usable("mExpansionBtn"));

    picture("town-building");
    press("back");
    settle(120);
    EXPECT_EQ(Context::GetResourceInfo()->coin, 100000);

    picture("town-countdown");
    // Only the clocks move here, without wait, because the loop has to look at the map after each
    // single step; one settle(120) would show just the last of them.
    advance(3600);
    for (int i = 0; i < 120; ++i) {
        settle(1);
        // Everything in the town lies on its map, and is hidden with it.
        ASSERT_FALSE(IsLoading(*Node::FindActive("mMap")->GetComponent<RawImage>())) << i;
    }
    EXPECT_EQ(shown("mTimer"), "完成！");
    picture("town-finished");
    press("mStadium");
    settle(120);
    // Rebuilding starts the levels anew, from 10 back to 1.
    EXPECT_EQ(shown("mLevelTxt"), "シティスタジアム Lv.1");
}

TEST(Town, finishesAConstructionAtOnceForItsPrice) {
    Settings::Set("destination", "JAPAN");
    openHome([](World& world) { world.career().club->club_level = 10; });
    RORUR::Sound::SE::Player::Initialize(Node::KeptRoot());
    openTown(RedirectScene::ClubHouse);
    press("mExpansionBtn");
    press("mDecideBtn");
    press("OK");
    EXPECT_TRUE(isHeard("se_town")) << "they begin to build";

    // Read once building has begun, so the comparison below covers nothing but the price of
    // finishing at once.
    int cp = Context::GetResourceInfo()->cp;
    press("mImmediateBtn");
    picture("town-at-once");
    EXPECT_EQ(shown("mVKQLawText"), "ゲーム内での購入に、実際のお金はかかりません。\n確定したあとの取り消しはできません。");

    press("mDecideBtn");
    press("OK");
    EXPECT_EQ(shown("mLevelTxt"), "プレハブクラブハウス Lv.4");
    EXPECT_LT(Context::GetResourceInfo()->cp, cp);
    press("back");
    EXPECT_TRUE(isHome()) << "the map is skipped";
}

TEST(Town, paysOnceForALostReplyAndLeadsToTheShopAndBack) {
    openHome([](World& world) {
        world.career().club->club_level = 10;
        // One payment of 105000 leaves the 295000 expected below; paying again for the repeated
        // request would leave 190000.
        world.amount(GameDef::PRIZE_TYPE_COIN) = 400000;
        // A single CP is too little to finish at once, which is what leads to the shop.
        world->cp = 1;
    });
    openTown(RedirectScene::Stadium);
    // Has to be arranged before the presses that send the request. The second OK in the row is for
    // what follows the lost reply.
    server().next("TownTileScheduleStartLevelUp.do", "lost");
    for (auto* button : {"mExpansionBtn", "mDecideBtn", "OK", "OK"}) press(button);
    settle(120);
    EXPECT_EQ(Context::GetResourceInfo()->coin, 295000);

    for (auto* button : {"mImmediateBtn", "mDecideBtn", "OK"}) press(button);
    EXPECT_EQ(current(), "CpShop");
    press("back");
    EXPECT_TRUE(usable("mImmediateBtn"));
}

TEST(Town, growsOnlyWithTheClub) {
    openHome([](World& world) {
        // The stadium at level 3 is already ahead of a club at level 1, so the next extension must
        // be refused, and the dialog stays open behind the message.
        world.career().club->club_level = 1;
        sandbox::savedTown(world).tiles[0]->cur_level = 3;  // the first extension was free to everybody
    });
    openTown(RedirectScene::Stadium);
    press("mExpansionBtn");
    press("mDecideBtn");
    EXPECT_TRUE(shown("mMessageTxt").starts_with("クラブレベル")) << shown("mMessageTxt");
    press("OK");
    EXPECT_EQ(current(), "ExpansionDialog");
}

TEST(Town, hasTenantsUpToTheCostLimit) {
    openHome();
    openTown(RedirectScene::Stadium);
    press("mAdditionButton");
    // Only this tenant is set to renew; its details turn that off again further down.
    setUp(0, true);
    setUp(2);
    // Cells 0 and 2 use up the limit, so cell 1 can still be chosen but not filled.
    press("mIcon", 1);
    picture("town-addition");
    EXPECT_FALSE(usable("設置")) << "the limit is reached";
    press("back");  // from the menu, then from the page
    press("back");
    EXPECT_TRUE(usable("mCombo"));

    // The building's own page counts its icons differently: what was set up in cell 0 is icon 1
    // here.
    press("mIcon", 1);
    picture("town-tenants");
    press("詳細");
    press("mAutoSetToggle");
    press("コンボ");
    picture("town-combo-tab");
    press("mBtnCancel");
    EXPECT_NE(lastSent().find("auto_flag=0"), std::string::npos) << lastSent();
    press("mIcon", 2);
    press("撤去");
    press("キャンセル");
    EXPECT_FALSE(usable("mExpansionBtn")) << "the panel of the chosen one covers it";

    // The refusal is arranged before the first attempt. One attempt is three presses: 撤去, OK to
    // confirm, OK to close the refusal.
    answer("TownEquipmentStadiumDelete", R"({"res_code":5,"msg":"今日は撤去できません。"})");
    for (auto* button : {"撤去", "OK", "OK", "撤去", "OK", "OK"}) press(button);  // it is still chosen, each time
    EXPECT_FALSE(usable("mCombo"));
}

TEST(Town, trainsTheSquadForAsLongAsEquipmentStands) {
    // Adds up all final parameters anew at each call, so the comparisons hold whichever parameter
    // the equipment raises.
    auto worth = [] {
        int sum = 0;
        for (auto& parameter : Samples::player()->pms.copy()) sum += parameter->final_m1000();
        return sum;
    };
    openHome();
    int bare = worth();
    openTown(RedirectScene::ClubHouse);
    press("mAdditionButton");
    setUp(0);
    press("back");
    EXPECT_GT(worth(), bare);

    press("mIcon", 1);
    press("撤去");
    press("OK");
    // Equality, not just a smaller sum, shows that no part of the bonus lingers.
    EXPECT_EQ(worth(), bare);
}

TEST(Town, isReachedFromHomeInAnyWeather) {
    openHome();
    openBundles();
    press("HumanAffair");
    // The weather is drawn at random, so it is redrawn until the wanted one comes. Two steps back
    // lead from the club house over the town to home, where the next turn begins.
    for (auto weather : {Context2::TownWeather::Cloudy, Context2::TownWeather::Rainy}) {
        while (Context2::townWeather() != weather) Context2::ChangeRandomTownWeather();
        press("mBtnTown");
        settle();
        picture("town-weather" + std::to_string(int(weather)));
        press("mClubHouse");
        EXPECT_EQ(current(), "ClubHouse");
        press("back");
        press("back");
    }
}

TEST(Town, isExplainedOnce) {
    constexpr int kGuide = 421;
    // With the guide struck from those already seen, the town shows it again. int(kGuide) makes a
    // plain value, which a lambda without captures may pass on even to a reference parameter.
    openHome([](World& world) { world.career().guides_seen.remove(int(kGuide)); });
    openTown();
    settle(90);
    // Stops as soon as the town is in front again; the limit of 8 keeps a guide that does not end
    // from hanging the test.
    for (int taps = 0; taps < 8 && current() != "TownTop"; ++taps) {
        press("btnText");
        settle(140);
    }
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=421");
}

TEST(Town, cannotBeLeftBeforeItsGuideHasBegun) {
    openHome([](World& world) { world.career().guides_seen.remove(421); });
    openBundles();
    // Opened without openTown, whose settle could run past the short time in which the back key is
    // locked.
    New<Scenes::TownTop::Builder>()->ChangeScene();
    // Goes one step at a time to catch the moment the map appears, and gives up after 600 steps.
    for (int i = 0; i < 600 && !exists("mStadium"); ++i) settle(1);
    settle(5);
    EXPECT_FALSE(Palvo::Scene::Base::IsEnableBackKey());
    settle(120);
    EXPECT_TRUE(Palvo::Scene::Base::IsEnableBackKey());
}

TEST(Town, opensABuildingByItsSign) {
    openHome();
    openTown();
    // The first pair is spelled out to give the list its element type, which the braced ones then
    // follow.
    for (auto [sign, screen] :
        {std::pair("スタジアム", "Stadium"), {"クラブハウス", "ClubHouse"}, {"ファンサービス", "FanService"}}) {
        press(sign);
        EXPECT_EQ(current(), screen);
        press("back");
    }
}

TEST(Town, runsAFanServiceUntilItsGiftIsCollected) {
    openHome();
    openTown();
    picture("town-map");
    press("mFanService");
    press("通常");
    press("握手会");
    picture("town-fans");
    press("実施");
    press("OK");
    press("OK");
    EXPECT_EQ(current(), "FanServiceRunning");
    press("mBackBtn");
    EXPECT_EQ(current(), "TownTop");
    EXPECT_NE(shown("mTimer"), "");

    press("mFanService");
    // The time passes on the page of the running service, so the map has to learn on return that
    // the gift is ready.
    wait(30 * 60);
    press("back");
    settle();
    picture("town-gift");
    EXPECT_EQ(flaws(), "");
    press(T("town_top_fan_gift").view());
    press("mRecieveBtn");
    EXPECT_EQ(current(), "ItemGet");
    press("back");
    EXPECT_EQ(shown("mFanServicePtText"), "250");
}

TEST(Town, finishesAFanServiceAtOnceForItsPrice) {
    openHome();
    openTown(RedirectScene::FanService);
    for (auto* button : {"通常", "握手会", "実施", "OK", "OK"}) press(button);
    // Taken after the service has started, so the difference of 20 below is the price of finishing
    // alone.
    int cp = Context::GetResourceInfo()->cp;
    press("mImmidiateBtn");
    EXPECT_EQ(shown("mMessageTxt"), "CP 20個で、すぐに完了しますか？");
    for (auto* button : {"OK", "OK", "mRecieveBtn", "back"}) press(button);
    EXPECT_EQ(current(), "FanService");
    EXPECT_EQ(Context::GetResourceInfo()->cp, cp - 20);
}

TEST(Town, neverGivesHomeMatchesASmallerStadiumForBuilding) {
    openHome([](World& world) {
        sandbox::Fixture atHome;
        atHome.isOwnHome = true;
        HttpRequest::SMpMatchHeader header;
        auto& ground = *sandbox::savedTown(world).tiles[0];

        int grade = 0;
        // Counts the levels through three tiles: 9 gives tile 10001 at level 10, 10 gives tile
        // 10002 at level 1, and 29 gives tile 10003 at level 10.
        for (int built = 1; built < 30; ++built) {
            ground.cur_tile_id = ground.fin_tile_id = 10001 + built / 10;
            ground.cur_level = uint8_t(built % 10 + 1);
            sandbox::setVenue(world, atHome, header);
            // The grade is the id without its last two digits. It may stay the same but not fall,
            // even from 9 to 10, where a rebuild drops the level from 10 to 1.
            EXPECT_GE(header.stadium_id / 100, grade) << built;
            grade = header.stadium_id / 100;
        }

        EXPECT_EQ(grade, 14);
    });
}

// Runs the change as a transaction of the second career, so career() and amount() mean that one
// unless a mode is named.
void inSecond(const std::function<void(World&)>& change) {
    server().visit([&](World& world) { world.transact(sandbox::Mode::Second, [&] { change(world); }); });
}

TEST(Town, isFoundAgainAfterTheMissionsOfTheSecondCareer) {
    openHome();
    inSecond([](World& world) {
        // Without the guides copied from the main career, the town's guide would come up over the
        // buttons pressed below.
        world.career().guides_seen = world.career(sandbox::Mode::Main).guides_seen.copy();
        world.did(sandbox::Deed::AchievedTask, 3);
    });
    // The client is switched separately from the server's data, and before the town opens.
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    openTown();
    for (auto* button : {"mStadium", "mDetailBtn", "mMissionBtn"}) press(button);
    EXPECT_EQ(current(), "ZIzavMissionList");
    press("back");
    settle();
    EXPECT_EQ(current(), "Stadium");
    press("back");
    EXPECT_EQ(current(), "TownTop");
}

TEST(Town, growsByMissionsInTheSecondCareer) {
    openHome();
    inSecond([](World& world) {
        world.career().guides_seen = world.career(sandbox::Mode::Main).guides_seen.copy();
        world.amount(GameDef::PRIZE_TYPE_TOWN_TILE, 10001) = 2;
        world.amount(GameDef::PRIZE_TYPE_TOWN_TILE, 20001) = 3;
        world.did(sandbox::Deed::AchievedTask, 20);
    });
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    openTown();
    picture("town-grown");
    press("mStadium");
    EXPECT_EQ(shown("mLevelTxt"), "シティスタジアム");
    // The 20 tasks recorded above are the number on the left.
    EXPECT_EQ(shown("mMedalNum"), "20 / 21");

    picture("town-missions");
    press("mDetailBtn");
    // With 3 tasks achieved, as in the test before, the same button could be pressed.
    EXPECT_FALSE(usable("mMissionBtn"));
}

}  // namespace
