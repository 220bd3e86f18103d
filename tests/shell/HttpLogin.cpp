/*
 * Plays the request for the server's address against scripted replies and checks which dialog or
 * screen each kind of reply leads to. A test queues its replies, starts the request through one
 * helper and presses the dialogs' buttons, while a counter records the callbacks with code 0. The
 * last test checks separately which addresses the device agrees to open.
 */
#include "shell/connection/HttpLogin.h"

#include "api/FwLogin.h"
#include "engine/T.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "shell/login/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace RORUR::Scene;

namespace {

// The tests compare it with totals counted from 0 and do not set it back, so each needs a fresh
// process.
int gFound = 0;

void find(const std::string& answerOfTheServer) {
    answer("common/GetUrl", answerOfTheServer);
    RORUR::Login::Manager::GetUrl([](int code) { gFound += code == 0; });
    settle();
}

TEST(LoginRequest, isTriedUntilItSucceeds) {
    boot();
    // Queued replies are used in order: "cut" fails the first try, "dead" the second, and the
    // third gets the server's ordinary reply.
    answer("common/GetUrl", "cut");
    find("dead");
    EXPECT_FALSE(usable("キャンセル"));
    press("OK");
    EXPECT_EQ(gFound, 0);
    press("OK");
    EXPECT_EQ(gFound, 1);
}

TEST(LoginRequest, aRefusalCanOnlyBeTriedAgain) {
    boot();
    find(R"({"res_code":101,"msg":"No."})");
    EXPECT_EQ(shown("mMessageTxt"), "No.");
    press("もう一度");
    EXPECT_EQ(gFound, 1);
}

TEST(LoginRequest, leadsAnOldClientToTheStoreAndNowhereElse) {
    boot();
    Phone phone;
    find(R"({"res_code":0,"is_need_version_up":1,"store_android_url":"https://store.example/game"})");
    // Neither refusal carries a store address, so the one opened must have been remembered from
    // the reply before.
    for (const char* refusal : {R"({"res_code":-8})", R"({"res_code":101,"msg":"No."})"}) {
        find(refusal);
        for (int i = 0; i < 2; ++i) {
            EXPECT_EQ(shown("mMessageTxt"), T("gamestart_geturl_client_version_up_msg").c_str());
            press("ストアへ");
            EXPECT_EQ(phone.taken(), "open=https://store.example/game ");
        }
    }
    EXPECT_EQ(gFound, 1);
}

TEST(LoginRequest, leadsToMaintenance) {
    boot();
    find("maintenance");
    EXPECT_EQ(current(), "Dialog");
    press("OK");
    EXPECT_EQ(current(), "Maintainance");

    // Leaves the maintenance screen first; otherwise the next check would pass without any change
    // of screen.
    Manager::ChangeScene("TestStart");
    settle();
    find(R"({"res_code":-4})");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(gFound, 0);
}

TEST(Device, opensWebPagesOnly) {
    Phone phone;
    for (const char* address : {"https://a.example/?b=c", "HTTP://a.example"}) EXPECT_TRUE(engine::openUrl(address)) << address;
    phone.taken();
    EXPECT_FALSE(engine::openUrl({})) << "the server has named none";
    for (const char* address : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", " https://a.example"})
        EXPECT_FALSE(engine::openUrl(address)) << address;
    EXPECT_EQ(phone.taken(), "");
}

}  // namespace
