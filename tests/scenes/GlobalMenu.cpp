#include "model/open/GlobalMenu.h"

#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

constexpr const char* kProfile =
    R"({"flag_own":1,"team_name":"FC Kitahama","title_id":1,"title_name":"新人監督","friend_id":"9A7F","title_list":[
    {"id":1,"name":"新人監督","is_locked":0},{"id":2,"name":"名将","is_locked":1},{"id":3,"name":"伝説","is_locked":0}]})";

TEST(UserInfo, ShowsTheTitleThatWasSet) {
    answer("UserProfileView", kProfile);
    open(New<GlobalMenu::UserInfo::Builder>());
    EXPECT_EQ(shown("mValueTxt", 1), "新人監督");
    Phone phone;
    press("コピー");
    EXPECT_EQ(phone.taken(), "copy=9A7F ");

    press("設定を変更");
    EXPECT_FALSE(usable("mTglPi", 0));
    EXPECT_EQ(flaws(), "");
    press("mTglPi", 2);
    EXPECT_EQ(lastSent(), "UserProfileView.do") << "that one is not earned yet";
    press("mTglPi", 1);
    EXPECT_EQ(lastSent(), "UserProfileTitleSet.do title_id=2");
    EXPECT_FALSE(usable("mTglPi", 1));
    press("back");
    EXPECT_EQ(shown("mValueTxt", 1), "名将");
    EXPECT_EQ(lastSent(), "UserProfileTitleSet.do title_id=2") << "it knows";
}

TEST(UserInfo, LeadsToTheTitleScreenWhenATitleIsRefused) {
    answer("UserProfileView", kProfile);
    open(New<GlobalMenu::UserInfo::Builder>());
    press("設定を変更");
    answer("UserProfileTitleSet", R"({"res_code":5,"msg":"No."})");
    press("mTglPi", 1);
    press("OK");
    settle();
    EXPECT_EQ(current(), "Title");
}

TEST(UserInfo, KeepsToItselfWhatIsNotOnesOwn) {
    answer("UserProfileView", R"({"team_name":"FC Kitahama","title_list":[]})");
    open(New<GlobalMenu::UserInfo::Builder>());
    EXPECT_EQ(shown("mValueTxt"), "FC Kitahama");
    EXPECT_EQ(shown("mBtn", 1), "");
    EXPECT_EQ(shown("mBtn", 3), "");
}

}  // namespace
