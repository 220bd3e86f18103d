/*
 * Plays through the friend screens against the local server: finding a club by its code, inviting,
 * following and dropping, and a friendly match. The tests check the screen and, in places, the
 * request that was sent last. The expected numbers start from three clubs followed and three
 * followers.
 */
#include "model/open/Friends.h"

#include "engine/T.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

// Of the other users of the local server (friends.rows), the club follows three, and three follow it. This one follows it, and
// isn't followed yet.
constexpr const char* kFollower = "ロンドン黒鷲団";

void search(const std::string& code) {
    type("mInputSearch", code);
    press("mBtnSearch");
}

TEST(Friends, areFoundByTheirCodeAndFollowBack) {
    open(New<FriendTop::Builder>());
    // Blanks alone count as no code, so the search stays locked.
    type("mInputSearch", "  ");
    EXPECT_FALSE(usable("mBtnSearch"));
    for (auto* code : {"NOBODY", "11223344"}) {  // the second is followed already
        search(code);
        EXPECT_EQ(current(), "Dialog");
        press("OK");
    }

    // The user's own code does find a club, with its name, but it can't be followed.
    search(shown("mMyCode"));
    EXPECT_FALSE(usable("mBtnPositivePi"));
    EXPECT_NE(shown("mClubName"), "");
    press("mBtnDenialPi");

    // The blanks around the code must be gone in the request.
    search(" 98091122 ");
    press("mBtnPositivePi");
    EXPECT_EQ(lastSent(), "FollowAdd.do code=98091122 follow_type=1");
    press("OK");
    EXPECT_EQ(current(), "FriendTop");

    press("mBtnFollowPi");
    // The club just followed has followed back, so both numbers have gone from three to four.
    EXPECT_EQ(shown("mNum"), "フォロー数 4/50");
    press("mBtns", 1);
    EXPECT_EQ(shown("mNum"), "フォロワー数 4");
    picture("friends-followers");
    EXPECT_EQ(flaws(), "");
}

TEST(Friends, anInvitationOpensOnlyAWebPage) {
    open(New<FriendTop::Builder>());
    Phone phone;
    press("mInvBtn");
    EXPECT_TRUE(phone.taken().starts_with("open=http"));
    answer("norrow/NorrowInvite", R"({"invite_url":"file:///etc/passwd"})");
    press("mInvBtn");
    // Only what has come since the last question is told here, so the empty string means that the
    // second address wasn't passed to the phone. The button must still work after that.
    EXPECT_EQ(phone.taken(), "");
    EXPECT_TRUE(usable("mInvBtn"));
}

TEST(Friends, areFollowedAndDroppedFromTheLists) {
    auto list = New<FriendList::Builder>();
    list->mTabType = FriendList::Follower;
    open(list);
    press(kFollower);
    // A match is offered only for a club that is followed. The same button first follows and later
    // drops, and the state of the match button tells which of the two has happened.
    EXPECT_FALSE(usable("mBtnMatchPi"));
    press("mBtnPositivePi");
    press("OK");
    settle();
    EXPECT_EQ(current(), "FriendList");

    press(kFollower);
    EXPECT_TRUE(usable("mBtnMatchPi"));
    press("mBtnPositivePi");
    press("OK");
    settle();
    EXPECT_EQ(current(), "FriendList");

    // This refusal serves one request; the next press gets the server's own list.
    answer("FollowingList", R"({"res_code":5,"msg":"No."})");
    press("mBtns", 0);
    press("OK");
    EXPECT_EQ(shown("mNum"), "フォロワー数 3") << "the list that was refused doesn't take the place of the other";
    press("mBtns", 0);
    // Following and dropping the same club leaves the three from the beginning.
    EXPECT_EQ(shown("mNum"), "フォロー数 3/50");
}

TEST(Friends, canBePlayedAgainst) {
    openHome();
    openBundles();  // the match needs its files
    open(New<FriendList::Builder>());
    press("mMatchBtnPi", 0);
    EXPECT_EQ(current(), "PvPMatchTop");
    EXPECT_EQ(lastSent(), "FollowMatchMenu.do code=44657687");

    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    // At most 300 rounds of 20 frames, so a match that doesn't end fails the test instead of
    // holding it up.
    for (int i = 0; i < 300 && current() != "PvPMatchResult"; ++i) settle(20);
    settle(60);
    picture("friends-result");
    // The result may take one or two presses to leave; a press too many would land on the list.
    for (int i = 0; i < 2 && current() != "FriendList"; ++i) press("mNextBtnPi");
    ASSERT_EQ(current(), "FriendList");
    press("back");
    EXPECT_TRUE(isHome()) << current();

    press("mBtnBeginnerMission");
    settle(90);
    EXPECT_EQ(current(), "ItemGetMultiAll") << "a match against a friend is one of the beginner's missions";
}

}  // namespace
