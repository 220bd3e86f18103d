/*
 * Opens the league's ranking on a scripted reply and goes through its two tabs, first the prizes
 * and then the table. The language and the reply are set before the screen opens, because it takes
 * its labels and its content from them.
 */
#include "api/Event.h"
#include "framework/Localize.h"
#include "model/open/Match.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;

TEST(EventRanking, showsOwnAndNextPrizesAndSwitchesBetweenTheTopAndOnesOwnPlace) {
    Base::Localize::Manager::SetLanguage(Base::Localize::English);
    answer("EventResultView", R"({"event_name": "League", "tab_info": [
        {"tab_type": 1, "tab_name": "Prizes", "tab_info_prize_rank": {
            "own_cur_rank_prize": {"rank_info": "11-99", "prize_list": [{"type": 3, "num": 5}]},
            "all_rank_prize_list": [{"rank_info": "1-10", "prize_list": [{"type": 3, "num": 50}]}]}},
        {"tab_type": 2, "tab_name": "Table", "tab_info_ranking": {
            "own_rank_info": {"user_id": 7, "user_name": "Mine", "rank": 40, "point": "12"},
            "rank_info_list_top": [{"user_id": 1, "user_name": "Best", "rank": 1, "point": "99"}],
            "rank_info_list_near_own": [{"user_id": 6, "user_name": "Near", "rank": 39, "point": "13"}]}}]})");
    auto builder = New<Scenes::MatchLeagueRankingInfo::Builder>();
    // This object keeps its defaults; the ranks and names checked below come from the scripted
    // reply.
    builder->mData = New<HttpRequest::Event::SSvEventLeagueRanking>();
    open(builder);
    EXPECT_EQ(shown("mRewordTitle", 0), "Your rank  11-99");
    EXPECT_EQ(shown("mRewordTitle", 2), "Reward  1-10");

    picture("event_prizes");
    press("Table");
    // The table opens around the user's own place, 40, so the neighbour at 39 is there. Looking
    // for a text that isn't on the screen gives an empty string, which shows that the first place
    // isn't listed until "Top" is pressed.
    EXPECT_EQ(shown("Near"), "Near");
    EXPECT_EQ(shown("Best"), "");

    press("Top");
    EXPECT_EQ(shown("Best"), "Best");
    EXPECT_EQ(flaws(), "");
    picture("event_ranking");
}
