/*
 * Plays the club menu and its pages as a user would: the tests open a screen, tap nodes by name or
 * caption, then compare what is shown, which screen is current and what was sent. answer() fixes
 * the reply to one request and has to come before the tap that sends it; other requests go to the
 * sandbox world, which a test can change first. A number after a node's name picks one of several
 * alike, counted from zero. The waits between taps matter, because a page that is still opening or
 * closing may not take a tap.
 */
#include "model/open/GlobalMenu.h"

#include "api/GameDef.h"
#include "engine/T.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Probe.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Deeds.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

constexpr const char* kProfile =
    R"({"flag_own":1,"team_name":"FC Kitahama","title_id":1,"title_name":"新人監督","friend_id":"9A7F","title_list":[
    {"id":1,"name":"新人監督","is_locked":0},{"id":2,"name":"名将","is_locked":1},{"id":3,"name":"伝説","is_locked":0}]})";

TEST(UserInfo, showsTheTitleThatWasSet) {
    answer("UserProfileView", kProfile);
    open(New<GlobalMenu::UserInfo::Builder>());
    EXPECT_EQ(shown("mValueTxt", 1), "新人監督");
    // The canned profile only feeds the page. Setting the title is answered by the sandbox here,
    // so its world is given title 2 as well.
    server().visit([](sandbox::World& world) { world->title_ids.add(2); });
    // Has to exist before the copy button is tapped, for it records what the app hands to the
    // device.
    Phone phone;
    press("コピー");
    EXPECT_EQ(phone.taken(), "copy=9A7F ");

    press("設定を変更");
    // Toggle 0 is title 1, the one in use, so it can't be chosen again; toggle 1 below is title 2.
    EXPECT_FALSE(usable("mTglPi", 0));
    EXPECT_EQ(flaws(), "");
    press("未獲得");
    EXPECT_EQ(lastSent(), "UserProfileView.do") << "that one is not earned yet";
    press("mTglPi", 1);
    EXPECT_EQ(lastSent(), "UserProfileTitleSet.do title_id=2");
    EXPECT_FALSE(usable("mTglPi", 1));
    press("back");
    EXPECT_EQ(shown("mValueTxt", 1), "名将");
    // Had the profile been asked for again, that request would now be the last one. The new name
    // is therefore taken over without it.
    EXPECT_EQ(lastSent(), "UserProfileTitleSet.do title_id=2") << "it knows";
}

TEST(UserInfo, leadsToTheTitleScreenWhenATitleIsRefused) {
    answer("UserProfileView", kProfile);
    open(New<GlobalMenu::UserInfo::Builder>());
    press("設定を変更");
    // Set only after the page is open, so that the profile loads normally and just the change of
    // title is refused.
    answer("UserProfileTitleSet", R"({"res_code":5,"msg":"No."})");
    press("mTglPi", 1);
    press("OK");
    settle();
    EXPECT_EQ(current(), "Title");
}

TEST(UserInfo, keepsToItselfWhatIsNotOnesOwn) {
    // There is no flag_own in this reply, and the buttons meant for the owner must then stay
    // without text.
    answer("UserProfileView", R"({"team_name":"FC Kitahama","title_list":[]})");
    open(New<GlobalMenu::UserInfo::Builder>());
    EXPECT_EQ(shown("mValueTxt"), "FC Kitahama");
    EXPECT_EQ(shown("mBtn", 1), "");
    EXPECT_EQ(shown("mBtn", 3), "");
}

}  // namespace

static void openMenu() {
    press("メニュー");
    settle(60);
    // A failed ASSERT leaves only this helper, not the test that called it, so the caller's next
    // taps still run.
    ASSERT_EQ(current(), "GlobalMenu");
}

TEST(GlobalMenu, leadsToEachPageOfTheClubAndBack) {
    open(New<Palvo::Scenes::GlobalMenu::UserInfo::Builder>());
    openBundles();
    openMenu();
    picture("menu");
    press("プロフィール");
    EXPECT_EQ(current(), "GlobalMenu.UserInfo") << "it was open already, so the menu only closes";

    openMenu();
    press("クラブ情報");
    const std::pair<const char*, std::string> pages[] = {{"クラブ成績", "ClubInfo"}, {"選手成績", "PlayerScore"},
        {"リーグ順位表", "LeagueInfo"}, {"個人ランキング", "ScoreRanking"}, {"クラブの歴史", "ClubHistory"}};
    // The next caption is on the submenu, so each round also proves that back returns there and
    // not to home.
    for (auto& [button, page] : pages) {
        press(button);
        EXPECT_EQ(current(), "GlobalMenu.SubMenu." + page);
        press("back");
    }
    press("クラブ成績");
    press("スポンサー");
    EXPECT_EQ(flaws(), "");

    picture("menu-sponsor");
    press("back");
    press("クラブの歴史");
    press("mDetailBtnPi");
    // There are four pages and the first is open already: three taps reach the last, the fourth
    // comes round to the first.
    for (int page = 1; page <= 4; ++page) {
        press("mNextBtnPi");
        EXPECT_EQ(flaws(), "") << page;
        picture("menu-history-" + std::to_string(page));
    }
    EXPECT_NE(shown("mRankTtlVAl"), "") << "after the last page comes the first";
}

TEST(ClubHistory, eachTapOnATabBeginsAtItsTop) {
    std::string seasons;
    for (int year = 1; year <= 20; ++year) seasons += R"({"league_id":1,"rank":2,"year":)" + std::to_string(year) + "},";
    // JSON allows no comma after the last season.
    seasons.pop_back();
    answer("TeamInfoHistoryList", R"({"history_list":[)" + seasons + "]}");
    open(New<Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory::Builder>());

    // The pointer is used again after both tabs were tapped, so the test relies on the list
    // staying alive while its content changes.
    auto* list = Node::FindActive("mScrollRect")->GetComponent<ListView>();
    list->ScrollTo(19);
    settle();
    // Without this the check at the end would also pass for a list that had never been scrolled.
    ASSERT_GT(list->normalizedPosition(), .9f);
    press("チャンピオンシップ");
    press("シーズン");
    EXPECT_NEAR(list->normalizedPosition(), 0, 1e-3);
}

TEST(ClubHistory, theKitIsSeenAlsoByWhoOpensItsPageBeforeItIsThere) {
    open(New<Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory::Builder>());
    openBundles();
    // The taps are made by hand, each press with its own release, so that time moves in small
    // steps while the page is still loading.
    engine::Probe::press(*engine::Probe::find("mDetailBtnPi"));

    pass(.01f);
    engine::Probe::release();
    while (!exists("mNextBtnPi")) pass(.002f);

    // pass() doesn't wait for what loads, so both taps come before the doll.
    for (int taps = 0; taps < 2;) {
        pass(.1f);
        Node* next = engine::Probe::find("mNextBtnPi");
        // A button that is missing or covered costs a round but isn't counted, so exactly two taps
        // get through, and they lead to the page of the kit.
        if (!next || !engine::Probe::obstacle(*next).empty()) continue;
        engine::Probe::press(*next);
        pass(.1f);
        engine::Probe::release();
        ++taps;
    }
    // Only now may the loading end. The doll has to appear although its page was opened first, and
    // to go when the page is left.
    settle();
    EXPECT_TRUE(Node::FindActive("Sim3DChara"));
    press("mNextBtnPi");
    EXPECT_FALSE(Node::FindActive("Sim3DChara"));
}

TEST(GlobalMenu, doesNotOpenOverAPageThatIsJustBeingLeft) {
    openHome();
    // The menu is tapped for one frame while the player list opens, then back follows after 12 to
    // 24 frames, so the two meet at a different moment in each round.
    for (int frames = 12; frames < 25; ++frames) {
        press("HumanAffair");
        press("mBtnPlayerList");
        engine::Probe::press(*engine::Probe::find("Menu"));
        settle(1);
        engine::Probe::release();
        settle(frames);
        press("back");
        // Whether the tap on the menu got through depends on the timing. Both outcomes are
        // accepted, as long as Home can be reached afterwards.
        if (current() == "GlobalMenu") press("back");
        press("Home");
        ASSERT_EQ(current(), "HomeTop") << frames;
    }
}

TEST(GlobalMenu, opensOnlyThePagesThatTheServerHasUnlocked) {
    answer("TeamInfoMenu", R"({"unlock_menu_list": [0, 3, 6]})");
    open(New<Palvo::Scenes::GlobalMenu::SubMenu::Builder>());
    EXPECT_EQ(shown("mTitleTxt"), T("global_menu_club_info").view());
    // The server counts pages from one and the buttons count from zero: 3 and 6 unlock buttons 2
    // and 5, while 0 matches none.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(usable("mBtn", i), i == 2 || i == 5) << i;
}

TEST(GlobalMenu, changesTheBackgroundUnlessItIsLocked) {
    answer("ClubhouseBackground", R"({"clubhouse_background_list": [{"id": 1, "is_set": 1}, {"id": 2},
        {"id": 3, "type": 1, "is_lock": 1, "release_condition": "Win the league"}]})");
    open(New<Palvo::Scenes::GlobalMenu::ClubhouseBgChange::Builder>());
    // Id 3 has type 1 and moves to the front, so button 0 is the locked one, button 1 is id 1 and
    // button 2 is id 2.
    press("mBtn", 0);
    EXPECT_EQ(current(), "Dialog") << "special ones come first";
    press("back");
    // The background in use is still the chosen one, so there is nothing to change yet.
    EXPECT_FALSE(usable("mChangeButton"));
    press("mBtn", 2);
    answer("ClubhouseBackgroundSet", "{\"res_code\": 0}");
    press("mChangeButton");
    // Searched among all calls, because home opens after the change and may send requests of its
    // own.
    EXPECT_TRUE(std::ranges::count(server().calls(), "ClubhouseBackgroundSet.do clubhouse_background_id=2"));
    EXPECT_TRUE(isHome());
}

TEST(GlobalMenu, aReportThatWasFollowedIsRead) {
    open(New<Palvo::Scenes::GlobalMenu::SecretarialReport::Builder>());
    std::string before = shown("mSpeech");
    press("mButton");
    // The same page is opened afresh, and what it says must have moved on from the report that was
    // followed.
    open(New<Palvo::Scenes::GlobalMenu::SecretarialReport::Builder>());
    EXPECT_NE(shown("mSpeech"), before);
}

TEST(GlobalMenu, eachEntryLeadsSomewhereAndBack) {
    const std::pair<const char*, const char*> entries[] = {{"global_menu_secretary_report", "GlobalMenu.SecretarialReport"},
        {"global_menu_item_list", "ItemList"}, {"global_menu_accessory_list", "Wear.List"},
        {"global_menu_friend_list", "FriendTop"}, {"global_menu_user_info", "GlobalMenu.UserInfo"},
        {"global_menu_number_edit", "UniformNumberEditTop"}, {"global_menu_clubhouse_bg_change", "GlobalMenu.ClubhouseBgChange"},
        {"global_menu_option", "OptionTop"}, {"global_menu_game_info", "GlobalMenu.SubMenu"}};
    openHome();
    for (auto [key, screen] : entries) {
        openMenu();
        press(T(key).view());
        EXPECT_EQ(current(), screen);
        press("back");
        // An ASSERT, because the next round can open the menu only from home.
        ASSERT_TRUE(isHome()) << screen << " leads back to " << current();
    }
}

TEST(GlobalMenu, titlesAndBackgroundsAreEarnedByMissions) {
    using PALVO::Server::Define::GameDef;
    // Both feats are entered before home opens, so their news and rewards are waiting on arrival.
    openHome([](sandbox::World& world) {
        sandbox::award(world, GameDef::MATCH_CATEGORY_SCHE_CUP, 1, 1);
        world.did(sandbox::Deed::PlayedLeagueMatch, 20);
    });

    press(T("common_cancel").view());  // the cup has brought a background
    openBundles();
    press("mBtnMission");
    press("mBtns", 2);
    press("mReceiptAllBtnPi");
    picture("menu-earned");
    press("mOkBtnPi");

    for (const char* news : {"title", "background"}) {
        press("back");
        settle(60);
        ASSERT_EQ(current(), "Dialog") << "home tells of the new " << news << ", one a visit";
        press("OK");
        settle(60);
        // OK may lead home or to the page where the new thing is chosen. From home the missions
        // are opened again, so that the next round has a page to go back from.
        if (isHome()) press("mBtnMission");
    }

    press("mBtn", 4);
    picture("menu-locked");
    press("back");
    press("mBtn", 3);
    press("mChangeButton");
    settle(60);
    EXPECT_TRUE(isHome()) << "and only once";

    openMenu();
    press("プロフィール");
    press("設定を変更");
    press("mTglPi", 2);
    press("back");
    EXPECT_EQ(shown("mValueTxt", 1), "カップの申し子");
}
