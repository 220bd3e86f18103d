/*
 * Checks what happens at home when the past season is due to be told: a story, the leagues that
 * opened, and the review. The replies are written out in the test and have to be ready before home
 * is opened or the story is skipped, because those steps ask for them. The second test refuses the
 * review and makes sure that the user still gets home.
 */
#include "model/Context.h"
#include "model/open/Home.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

void tap() {
    // The wait comes first, so that a screen still moving in is ready for the tap.
    settle(60);
    press("mTapArea");
}

}  // namespace

TEST(Season, isTalkedOverReviewedAndItsLeaguesAreShown) {
    logIn();
    Context::SetDramaPlayPhase({5, 1});
    answer("UserDramaPlay",
        R"({"play_drama": {"skit": {"body": "MSG 0 0 0 0 1"}}, "drama_play_phase_list": [5], "is_call_lastyear_result": 1})");
    answer("TeamInfoLastYearResultFromDrama", R"({"team_name": "FC", "league_result": {"league_id": 1, "rank": 0, "win_num": 3},
        "player_stats_list": [{"pos_id": 1, "player_name": "Orlev", "total_match_num": 9, "t_score_x10": 12345}],
        "league_reveal": {"new_open_division_lv": 2, "division_level": 3, "league_ids": [2, 3], "division_info_list": [{"level": 2, "name": "Second"}]}})");
    open(New<HomeTop::Builder>());
    press("btnSkip");
    settle(60);
    EXPECT_EQ(lastSent(), "TeamInfoLastYearResultFromDrama.do play_phase=1");
    EXPECT_EQ(current(), "Home.DivisionAndLeagueOpen_v420");
    EXPECT_NE(shown("mDivisionListTxt", 1).find("Second"), std::string::npos) << "below the third";
    EXPECT_EQ(shown("mDivisionListTxt", 0), "");

    press("back");
    tap();
    EXPECT_EQ(shown("mLeagueName"), "<size=44>全国リーグ3部</size>");
    tap();
    EXPECT_EQ(shown("mLeagueName"), "<size=44>全国リーグ2部</size>");

    tap();
    settle(60);
    EXPECT_EQ(current(), "ReviewYear");
    // The reply has rank 0, which is shown as a dash instead of a number.
    EXPECT_EQ(shown("mRankTtlVAl"), "- 順位") << "not placed";

    press("mBtns", 1);
    EXPECT_FALSE(usable("mResultSection"));
    EXPECT_NE(shown("mClubName"), "") << "both pages name the club";
    // The score is sent times ten: 12345 becomes 1234.5 and gets a separator for the thousands.
    EXPECT_EQ(shown("mEvalTxt"), "1,234.5");
    press("back");
    EXPECT_EQ(current(), "LoginBonus.New") << "at home; the story has been told";
}

TEST(Season, leadsHomeAfterALoginAlthoughItsReviewIsRefused) {
    logIn();
    auto comeHome = [] {
        Context::SetDramaPlayPhase({1});  // it stays due until it has been reviewed
        answer("UserDramaPlay",
            R"({"play_drama": {"skit": {"body": "MSG 0 0 0 0 1"}}, "drama_play_phase_list": [], "is_call_lastyear_result": 1})");
        open(New<HomeTop::Builder>());
    };

    comeHome();
    answer("TeamInfoLastYearResultFromDrama", R"({"res_code": 5, "msg": "No."})");
    press("btnSkip");
    press("OK");
    settle(60);
    // The refusal leads to the title, so the user has to come in a second time.
    EXPECT_EQ(current(), "Title");

    // The same story and review are due again, yet this time nothing is pressed and the login
    // bonus has to appear without them.
    comeHome();
    settle(60);
    EXPECT_EQ(current(), "LoginBonus.New");
}
