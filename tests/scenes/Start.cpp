#include "engine/Clock.h"
#include "engine/Settings.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "sandbox/server/World.h"
#include "shell/connection/Busy.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

// Waits for the screen; what the servers take is none of the game's time.
void reach(const std::string& screen) {
    while (current() != screen) Palvo::Connection::isBusy() ? pass(1e-4f) : settle(1);
    settle();
}

int sent(const std::string& call) {
    int count = 0;
    for (auto& one : server().calls()) count += one.starts_with(call);
    return count;
}

void launch() {
    server();
    boot();
    New<GameStart::Builder>()->ChangeSceneNoReturn();
}

// From the logos to the title of a device whose user has agreed to everything.
void launchToTitle() {
    launch();
    reach("Legal");
    press("mAgreeAllTgl");
    press("mPiAgreeButton");
    reach("Optout");
    press("PiOkBtn");
    reach("Title");
}

TEST(Start, LeadsHomeAndAsksAndDownloadsOnlyOnce) {
    launchToTitle();
    press("btnGameStart");
    reach("HomeTop");
    EXPECT_EQ(sent("RegistAccount.do"), 1);
    EXPECT_EQ(sent("GetBaseData.do"), 5);

    New<GameStart::Builder>()->ChangeSceneNoReturn();
    reach("Title");
    press("btnGameStart");
    reach("HomeTop");
    EXPECT_EQ(sent("RegistAccount.do"), 1);
    EXPECT_EQ(sent("GetBaseData.do"), 5);
    EXPECT_EQ(sent("CheckAccountDelete.do"), 1);
    EXPECT_EQ(sent("LoginApp.do"), 2);
}

}  // namespace
