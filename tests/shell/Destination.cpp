/*
 * Checks where a destination leads, by taking the callable that GetNextScene builds from a type
 * and its details, running it and looking at the current screen. Banners take another way, through
 * ExecActType, and end in a web page inside the app, a browser address handed to the phone, or
 * nothing. The tests that travel need boot and logIn first; the one about locks just asks for
 * callables and labels.
 */
#include "shell/Destination.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "framework/ConstUrl.h"
#include "framework/Localize.h"
#include "model/Context.h"
#include "shell/Webview.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Scenes::Shared::DestinationUtil;
using PALVO::Server::Define::GameDef;

TEST(Destination, leadsThereAndBack) {
    boot();
    logIn();
    // GetNextScene goes nowhere by itself. It returns a callable, and the second pair of brackets
    // runs it.
    GetNextScene({.type = GameDef::DESTINATION_TYPE_USER_PROFILE})();
    settle();
    EXPECT_EQ(current(), "GlobalMenu.UserInfo");
    press("back");
    EXPECT_EQ(current(), "TestStart");

    Phone phone;
    GetNextScene({.type = GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER, .url = "https://news.example/"})();
    EXPECT_EQ(phone.taken(), "open=https://news.example/ ");
}

TEST(Destination, ofABannerIsAPage) {
    boot();
    logIn();
    Phone phone;
    Base::ConstUrl::s_ENQUETE_URL = "https://ask.example/";

    HttpRequest::SSvBanner banner;
    banner.action_param = "id=7";
    // The parameter is joined to the address with a question mark for the questionnaire, and with
    // nothing between for the notice page.
    for (auto [type, opened] : {std::pair(GameDef::BANNER_ACTION_TYPE_WEBVIEW, ""),
             {GameDef::BANNER_ACTION_TYPE_ENQUETE, "open=https://ask.example/?id=7 "},
             {GameDef::BANNER_ACTION_TYPE_NOT_CHANGE, ""}}) {
        banner.action_type = type;
        ExecActType(banner);
        // Reading also empties the phone's record, which is why the third banner can expect
        // nothing right after the second has opened an address.
        EXPECT_EQ(phone.taken(), opened);
    }

    settle();
    // Checked after the loop, so it also proves that the two later banners left the page of the
    // first one alone.
    EXPECT_EQ(Webview::address(), Base::ConstUrl::s_NOTICE_DETAIL_URL + "id=7");
}

TEST(Destination, isReachedByWayOfItsStory) {
    boot();
    logIn();
    auto story = New<HttpRequest::SSvSkitInfo>();
    // A script of one line is enough to have a story to skip. The destination opens after it, and
    // back then leads to the start rather than into the story again.
    story->body = "MSG 0 0 0 0 1";
    GetNextScene({.type = GameDef::DESTINATION_TYPE_USER_PROFILE, .skit = story})();
    settle();
    EXPECT_EQ(current(), "Drama");
    press("btnSkip");
    settle(60);
    EXPECT_EQ(current(), "GlobalMenu.UserInfo");
    press("back");
    EXPECT_EQ(current(), "TestStart");
}

TEST(Destination, isClosedWhileItsMenuIs) {
    auto lock = New<HttpRequest::SSvMenuLock>();
    lock->menu_id = GameDef::MENU_LOCK_TYPE_PVP;
    Context::SetLockList({lock});
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    // A locked destination gives an empty callable, so callers have to test it before running it.
    // The label stays available, and a type without a lock still gets its callable.
    EXPECT_FALSE(GetNextScene({.type = GameDef::DESTINATION_TYPE_PVP_ARENA_TOP}));
    EXPECT_EQ(GetLabel(GameDef::DESTINATION_TYPE_PVP_ARENA_TOP), "Arena");
    EXPECT_TRUE(GetNextScene({.type = GameDef::DESTINATION_TYPE_TEAM_TOP}));
    // An unknown type is labelled like home instead of failing.
    EXPECT_EQ(GetLabel(999), "Home");
}
