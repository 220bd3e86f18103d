/*
 * Sends real requests to the test server and checks what the caller hears, what the user sees and
 * when the next request may go out. The answers are prepared per request name before sending; then
 * time is passed, a dialog is pressed, and the text gathered by the callbacks is compared.
 * Failures and refusals reach the caller after the user has closed the dialog, so the tests look
 * both before and after the press.
 */
#include "shell/connection/Http.h"

#include "api/Common.h"
#include "api/Menu.h"
#include "api/User.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Network.h"
#include "engine/Settings.h"
#include "engine/T.h"
#include "model/Context.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Certificate.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Base.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Connection;
using Palvo::HttpRequest::Common::HomeRequest;

namespace {

std::string gHeard;  // by the caller
// Hands over the text and empties it, so each check sees just what came since the one before.
std::string heard() { return std::exchange(gHeard, ""); }

Ref<HomeRequest> send(bool retry = false) {
    auto request = HomeRequest::Create(0);
    Http::Request(
        request,
        [](auto& reply, int code, const String& msg) { gHeard += std::to_string(code) + std::string(msg) + (reply ? "!" : ""); },
        retry);
    // Handed back so that a test can abort the request, count its sends or add a listener.
    return request;
}

void begin() {
    boot();
    logIn();
}

TEST(GameRequest, canBeTriedAgainAfterEveryFailure) {
    begin();
    // Kept because one of the cases replaces it, and the retry needs the right one again.
    String authority = Settings::Get("http.authority");
    const char *failed = "common_connect_clienterror", *late = "common_connect_timeout", *offline = "common_connect_unavailable";

    struct {
        std::string what, text;
    } cases[] = {{"dead", failed}, {"cut", failed}, {"gzip", failed}, {"error", failed}, {"page", failed}, {"stranger", failed},
        {"stall", late}, {"offline", offline}, {"abort", "common_connect_abort"}};
    for (auto& [what, text] : cases) {
        if (what == "stranger")
            Settings::Set("http.authority", sandbox::certificateIn(files::dataFolder() + "/stranger").authority);
        else if (what == "offline") engine::setNetworkReachable(false);
        else if (what != "abort") answer("Home", what);

        // Counted before sending. The stall below waits for this number to rise, which shows that
        // the request has arrived.
        size_t calls = server().calls().size();
        auto request = send();
        EXPECT_TRUE(isBusy()) << what;
        if (what == "abort") request->Abort();
        if (what == "stall") {
            while (server().calls().size() == calls) pass(0);
            // Longer than the client is willing to wait. The time is passed after the request has
            // reached the server, so that it is the reply that is late.
            pass(16);
        }

        settle();
        EXPECT_EQ(shown("mMessageTxt"), T(text).replace("<BR>", "\n").c_str()) << what;
        // The dialog is open, but the caller has heard nothing yet, for the user may still choose
        // to try again.
        EXPECT_EQ(heard(), "") << what;

        // Both are put right before OK is pressed, as OK sends the request again and this time it
        // has to succeed.
        Settings::Set("http.authority", authority);
        engine::setNetworkReachable(true);
        press("OK");
        EXPECT_EQ(heard(), "0!") << what;
        EXPECT_FALSE(isBusy()) << what;
    }
}

TEST(GameRequest, waitsOnlySecondsForWhateverTheServerAsks) {
    begin();
    answer("Home", R"({"client_wait":99999999.0})");
    send();
    settle();
    EXPECT_EQ(heard(), "0!");
    // With game time standing still, the wait has to run on real time, or the second request would
    // never leave. Six steps of a second must be enough, however large the number the server sent.
    Clock::SetTimeScale(0);
    send();
    for (int i = 0; i < 6; ++i) pass(1);
    settle();
    EXPECT_EQ(heard(), "0!");
}

TEST(GameRequest, tellsTheTimeAlsoAfter2038) {
    begin();
    double now = 0;
    server().visit([&](sandbox::World& world) {
        // Twenty years ahead, past the point in 2038 where seconds no longer fit a signed 32-bit
        // number.
        world.advance(20 * 365. * sandbox::kDay);
        now = world.now();
    });
    double heardAt = 0;
    // Reads the time inside the callback, so the clock must be set from the reply before the
    // caller is told.
    auto handler = [&heardAt](auto&, int, const String&) { heardAt = double(Palvo::Context::serverTm()); };
    Http::Request(HomeRequest::Create(0), handler, false);
    settle();
    EXPECT_NEAR(heardAt, now, 60) << "countdowns that begin with a reply go by its time";
    EXPECT_NEAR(double(Palvo::Context::serverTm()), now, 60);
}

TEST(GameRequest, endsWhenTheUserGivesUp) {
    begin();
    int stopped = 0;
    Http::onTrouble = unbound([&stopped](int code) { stopped = code; });
    answer("Home", "dead");
    send();
    settle();
    press("キャンセル");
    // Giving up is what finally tells the caller: code -5 with the text of the failure and no
    // reply. The trouble callback gets the same code.
    EXPECT_EQ(heard(), "-5" + std::string(T("common_connect_clienterror")));
    EXPECT_EQ(stopped, -5);
    EXPECT_FALSE(isBusy());
    // The back key is switched on again along with the end of the busy state, or the user would be
    // stuck.
    EXPECT_TRUE(Palvo::Scene::Base::IsEnableBackKey());
}

TEST(GameRequest, showsARefusalAndSendsAgainIfToldTo) {
    begin();
    answer("Home", R"({"res_code":5,"msg":"No."})");
    send();
    settle();
    EXPECT_EQ(shown("mMessageTxt"), "No.");
    EXPECT_EQ(heard(), "");
    press("OK");
    EXPECT_EQ(heard(), "5No.");

    answer("Home", R"({"res_code":5,"msg":"No."})");
    // With retry set, OK sends again instead of passing the refusal on. The prepared refusal
    // served one request, so the second one gets an ordinary reply.
    auto request = send(true);
    settle();
    press("OK");
    EXPECT_EQ(heard(), "0!");
    EXPECT_EQ(request->Counter(), 1) << "a fresh send";
}

TEST(GameRequest, saysOnceWhatManyAreRefusedFor) {
    begin();
    answer("Home", R"({"res_code":5,"msg":"No."})");
    answer("UserProfileView", R"({"res_code":5,"msg":"No."})");
    send();
    Http::Request(Palvo::HttpRequest::User::UserProfileViewRequest::Create(),
        [](auto&, int code, const String&) { gHeard += "other " + std::to_string(code) + " "; });
    settle();
    // One press has to answer both callers. A second dialog would still be open at the end, and
    // the current screen would not be the start.
    press("OK");
    std::string all = heard();
    // Searched for rather than compared whole, as the order of the two callers is left open.
    EXPECT_NE(all.find("5No."), std::string::npos) << all;
    EXPECT_NE(all.find("other 5 "), std::string::npos) << all;
    EXPECT_EQ(current(), "TestStart");
}

TEST(GameRequest, dropsNullRowsUnlessTheirPositionCounts) {
    begin();
    answer("Home", R"({"mission_list":[null,{"prize_list":[null]}],"btn_info_list":[null,{}]})");
    auto request = send();
    Ref<HomeRequest::Response> home;
    // Added after sending, which is early enough because the reply is dealt with while time passes
    // below.
    request->onSuccess += unbound([&home](Reply reply) { home = reply.as<HomeRequest::Response>(); });
    settle();
    // Stops the test here if the size is wrong, since the next line reads the first row. The null
    // is dropped from the missions and from the prizes inside them, while the button list keeps
    // it, so its second row stays second.
    ASSERT_EQ(home->mission_list.size(), 1);
    EXPECT_EQ(home->mission_list[0]->prize_list.size(), 0);
    EXPECT_EQ(home->btn_info_list.size(), 2);
}

TEST(GameRequest, waitsAsLongAsTheServerAskedFor) {
    begin();
    answer("Home", R"({"client_wait":1.5})");
    send();
    settle();
    // Throws away the first reply's text, so that the silence checked below is that of the second
    // request.
    heard();
    send();
    // Sixty frames are too few for the 1.5 asked for, and sixty more are enough.
    settle(60);
    EXPECT_EQ(heard(), "");
    settle(60);
    EXPECT_EQ(heard(), "0!");
    send();
    settle();
    EXPECT_EQ(heard(), "0!") << "the last reply asked for no wait";
}

}  // namespace
