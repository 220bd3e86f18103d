#include "model/Context.h"
#include "model/open/Home.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

// What waits on the first day, one after the other; then the screen can be used.
TEST(Home, greetsWithAllThatIsDue) {
    open(New<HomeTop::Builder>());
    EXPECT_EQ(current(), "LoginBonus.New");
    EXPECT_FALSE(usable("mCalendarIcon"));
    press("mOkBtnPi");
    EXPECT_EQ(current(), "LoginBonusItemList");
    press("mOkBtnPi");
    settle(60);
    EXPECT_EQ(current(), "ItemGetMulti");
    EXPECT_EQ(shown("mMission"), "");
    press("mCloseBtnPi");
    settle(60);
    EXPECT_EQ(shown("mMission"), "選手のレベルを40に上げる");
    EXPECT_EQ(current(), "EventNoticeDialog");
    press("mCloseBtnPi");
    settle(90);
    EXPECT_EQ(current(), "DramaHome");
    for (int i = 0; i < 12 && current() != "HomeTop"; ++i) {
        press(current() == "DramaHome" ? "btnText" : usable("mBtnClosePi") ? "mBtnClosePi" : "mBtnNextPi");
        settle(60);
    }
    EXPECT_TRUE(usable("mCalendarIcon"));
    EXPECT_TRUE(usable("Scout"));
}
