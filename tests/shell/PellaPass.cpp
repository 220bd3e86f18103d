/*
 * Follows links of two reward services from their opening until the server has dealt with them.
 * Links wait in a shared list. Initialising the manager after the login sends those that are
 * waiting, and later each return to the game does so; a link that is settled leaves the list. A
 * link of another scheme stays there.
 */
#include "shell/PellaPass.h"

#include "engine/Loop.h"
#include "framework/CustomScheme.h"
#include "model/Context2.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using RORUR::Common::NativePlugin::CustomScheme;

namespace {

std::string left() { return std::string(String::join(" ", CustomScheme::GetURLSchemeList())); }

void resume() {
    engine::Loop::pause(false);
    settle();
}

TEST(PellaPass, claimsEachLinkOnceItIsKnownWhoPlays) {
    boot();
    logIn();
    for (auto* link : {"palvoint.norrow://a;b", "palvo.brelo://c", "other://d", "palvoint.norrow://e"}) CustomScheme::Open(link);
    resume();
    EXPECT_EQ(left(), "palvoint.norrow://a;b palvo.brelo://c other://d palvoint.norrow://e");
    RORUR::PellaPass::Manager::Instance()->StartInitialize();
    settle();
    EXPECT_EQ(left(), "other://d");
    auto calls = server().calls();  // the two services ask side by side
    EXPECT_EQ(
        std::count(calls.begin(), calls.end(), "norrow/NorrowReward.do url_scheme=palvoint.norrow://e platform=2 pella_id="), 1);
    EXPECT_TRUE(Palvo::Context2::m_NorrowInfo.contains("CP"));
    EXPECT_TRUE(Palvo::Context2::m_BreloInfo.contains("CP"));

    // With the manager initialised, a new link needs just the return to the game.
    CustomScheme::Open("palvo.brelo://later");
    resume();
    EXPECT_EQ(left(), "other://d");
}

TEST(PellaPass, keepsALinkUntilTheServerHasDealtWithIt) {
    boot();
    logIn();
    RORUR::PellaPass::Manager::Instance()->StartInitialize();
    // The same code can end differently: 404 drops a norrow link but keeps a brelo one, and 403
    // keeps the norrow link.
    struct {
        const char *link, *call, *reply;
        bool isKept;
    } cases[] = {
        {"palvoint.norrow://full", "norrow/NorrowReward", R"({"res_code":403,"msg":"No."})", true},
        {"palvoint.norrow://wrong", "norrow/NorrowReward", R"({"res_code":404,"msg":"No."})", false},
        {"palvo.brelo://wrong", "brelo/BreloReward", R"({"res_code":404,"msg":"No."})", true},
    };

    for (auto& c : cases) {
        answer(c.call, c.reply);
        CustomScheme::Open(c.link);
        resume();
        press("OK");
        EXPECT_EQ(left(), c.isKept ? c.link : "") << c.link;
        // The refusal has been used up, so a kept link is sent again and now accepted.
        resume();
        EXPECT_EQ(left(), "") << c.link;
    }
}

TEST(PellaPass, givesAPageToInviteAFriendWith) {
    boot();
    logIn();
    std::string page;
    auto ask = [&] {
        // A refused request still calls back, with a null address.
        RORUR::PellaPass::Norrow::Manager::RequestInviteUrl(unbound([&](String url) { page = url ? std::string(url) : "none"; }));
        settle();
    };
    ask();
    EXPECT_TRUE(page.starts_with(server().pages()));
    answer("norrow/NorrowInvite", R"({"res_code":5,"msg":"No."})");
    ask();
    press("OK");
    EXPECT_EQ(page, "none");
}

}  // namespace
