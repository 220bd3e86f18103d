/*
 * Matches are played here through requests, as a player would, and what the replies say is
 * compared with the career state behind them. Each test creates its own World, drives it with
 * ask() and sets up special cases by writing to the career, directly or inside transact(). A match
 * goes from menu to exec to replay to result: the exec reply carries the category and log uid that
 * the replay request needs. Later checks cover friends and their codes, shirt colours and the away
 * kit.
 */
#include "api/Match.h"

#include "api/ColorDef.h"
#include "api/Event.h"
#include "api/Follow.h"
#include "api/Replay.h"
#include "api/SavedTown.h"
#include "api/TeamEdit.h"
#include "api/TeamInfo.h"
#include "api/Town.h"
#include "engine/Files.h"
#include "matchcore/Check.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/TeamData.h"
#include "sandbox/matches/Match.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Town.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

// Menu, match, replay and result, week after week.
TEST(League, tableCalendarAndStatisticsFollowFromTheReplays) {
    HistoryDataLoader::SetLogicTables(sandbox::matches::logicTables());
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();

    // Asks for the statistics anew on each call and sums the goals of all players, so a call
    // before and one after the matches can be compared.
    auto goals = [&] {
        int all = 0;
        auto statistics = ask(world, TeamInfo::TeamInfoStatsPlayerRequest());
        for (auto& player : statistics->player_stats_list) all += player->goal_num;
        return all;
    };

    // Goals already in the statistics are the starting value. Each round adds the own side's goals
    // from the replay, and after four rounds the statistics must show the same sum.
    int scored = goals();
    for (int i = 0; i < 4; ++i) {
        SCOPED_TRACE(i);
        // A copy is needed because the match changes the standing itself; a reference would
        // compare the new numbers with themselves.
        auto before = clone(world.career().league[0]->standing);

        // The menu has to be asked before the match is played: it names the year and round of the
        // coming match, and the result is requested with these.
        auto menu = ask(world, MatchLeagueMenuRequest(0));
        auto filed = ask(world, MatchLeagueMatchExecRequest(1 + i, 0, 1));
        auto replay = ask(world, MatchGetAnimRequest(filed->match_category, 1, filed->match_log_uid));
        auto result = ask(world, MatchLeagueMatchResultRequest(menu->league_year, menu->league_sche_idx));

        // A null pointer means that the check has nothing to complain of.
        EXPECT_EQ(CheckReplay(replay->header.get(), replay->work.get(), CheckFor::Making), nullptr);
        EXPECT_TRUE(replay->work->plan.find([](auto& plan) { return plan->style == KEYMAN_OF; }));
        EXPECT_TRUE(replay->work->history.find([](auto& step) { return step->playsetResult->execPSkill > 0; }));

        // The home team is first in the menu's list, and scores are indexed the same way, 0 for
        // home and 1 for away. The viewer's side counts from 1, so a match away gives own = 1 but
        // viewer_side = 2.
        bool isHome = menu->team_info_h_list[0]->is_own;
        int own = isHome ? 0 : 1;
        EXPECT_EQ(replay->viewer_side, isHome ? 1 : 2);
        EXPECT_EQ(result->team_info_home->name, menu->team_info_h_list[0]->name);
        // The last step of the history holds the final score.
        auto score = replay->work->history.last()->matchContext->statsInfo->score;
        EXPECT_EQ(score[0], result->team_stats_home->goal);
        EXPECT_EQ(score[1], result->team_stats_away->goal);
        scored += score[own];

        auto& standing = *world.career().league[0]->standing;
        EXPECT_EQ(standing.match_num, before->match_num + 1);
        EXPECT_EQ(standing.goal_score, before->goal_score + score[own]);
        EXPECT_EQ(standing.lost_score, before->lost_score + score[1 - own]);

        // Rounds count from 1 and the calendar holds them in groups of four. Round 6 gives index
        // 5, which is the second week of the second group.
        int index = menu->league_sche_idx - 1;
        auto& week = *world.career().club->calendar_list[index / 4]->week_list[index % 4];
        EXPECT_EQ(week.compe_match_idx, menu->league_sche_idx) << "the calendar and the match name the same round";
        EXPECT_EQ(week.goal_home, score[0]);
        EXPECT_EQ(week.result, result->match_result);
        // The career's week has moved on by now and equals the number of the round just played.
        EXPECT_EQ(world.career().week, menu->league_sche_idx);
    }
    EXPECT_EQ(goals(), scored);

    auto listed = ask(world, TeamInfo::TeamInfoStatsPlayerRequest())->player_stats_list;
    auto isIdle = [](auto& player) { return player->total_match_num == 0; };
    // Only the border matters: no player without a match may stand before one who has played. The
    // order inside the two groups is left open.
    EXPECT_TRUE(std::ranges::is_partitioned(listed, std::not_fn(isIdle))) << "who has not played comes last";
}

TEST(League, bringsMoreUnderSomeManagers) {
    // Experience, spectators, and coins for each of them.
    auto gains = [](int manager) {
        // Each manager gets a folder of his own, so that one run does not find the world of
        // another.
        sandbox::World world(files::dataFolder() + "/worlds" + std::to_string(manager));
        world.create();
        std::array<double, 3> all{};
        world.career().club->league_id = 1;
        sandbox::savedTown(world).tiles[0]->cur_level = 9;  // there are seats for all who come

        // The three numbers come from one match, the first with a price above zero. Earlier passes
        // are overwritten.
        while (!all[2]) {  // a match away brings no coins
            // Every deck gets the manager, so it does not matter which one plays. Manager, rank
            // and energy are set again on each pass, because the match before may have changed
            // them.
            for (auto& deck : world.career().decks) deck->hc_id = manager;
            world.career().league[0]->standing->rank = 1;  // spectators follow the table
            world.advance(sandbox::kDay);                  // energy
            ask(world, MatchLeagueMatchExecRequest(1, 0, 1));
            auto& prize = *world.played->result->match_prize;
            auto& trained = *world.played->result->player_exp_list[0];
            // Coins are taken per spectator. Otherwise a manager who draws 5 percent more
            // spectators would seem to raise the coins by 5 percent too.
            all = {double(trained.new_exp - trained.cur_exp), double(prize.audience_num),
                double(prize.audience_price) / prize.audience_num};
        }
        return all;
    };

    constexpr int kOthers = 116;
    // Each row holds a manager and the factors expected for experience, spectators and coins per
    // spectator, in the order in which gains() returns them.
    constexpr std::pair<int, std::array<double, 3>> kManagers[] = {{101, {1.05, 1, 1}}, {106, {1, 1.05, 1}}, {104, {1, 1, 1.05}}};
    auto usual = gains(kOthers);
    for (auto& [manager, more] : kManagers) {
        auto his = gains(manager);
        // The tolerance leaves room for rounding to whole numbers but still tells 1 from 1.05.
        for (size_t i = 0; i < more.size(); ++i) EXPECT_NEAR(his[i] / usual[i], more[i], .01) << manager << " " << i;
    }
}

TEST(FriendMatch, isPlayedAgainstTheFriendOfTheMenuAndCountsNowhere) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    // Both flags are set, so that the two follow each other.
    world.transact(
        sandbox::Mode::Main, [&] { friendsOf(world).users[1]->flag_following = friendsOf(world).users[1]->flag_follower = 1; });
    String code = friendsOf(world).users[1]->friend_code;
    int week = world.career().week;
    auto points = [&] { return ask(world, Event::EventGroupRankingTopRequest())->point; };
    String before = points();

    friendsOf(world).users[1]->team_grade = 21;  // newRival() makes no team of this grade for him
    // The exec and result requests below carry no friend code. The opponent is the one this menu
    // was asked for, so the menu must come first.
    auto menu = ask(world, Follow::FollowMatchMenuRequest(code));
    EXPECT_EQ(menu->team_info_a_list[0]->name, friendsOf(world).users[1]->team_name);
    EXPECT_EQ(menu->team_info_a_list[0]->grade, friendsOf(world).users[1]->team_grade);
    EXPECT_EQ(menu->title_name_away, friendsOf(world).users[1]->award_name);
    EXPECT_FALSE(menu->title_name_home.empty());

    auto filed = ask(world, Follow::FollowMatchExecRequest(1, 0));
    auto result = ask(world, Follow::FollowMatchResultRequest());
    EXPECT_EQ(result->team_info_away->name, friendsOf(world).users[1]->team_name);
    EXPECT_EQ(result->flag_graph_change, menu->graph_flag_list[0]->flag_graph_change);
    EXPECT_EQ(ask(world, MatchGetAnimRequest(filed->match_category, 1, filed->match_log_uid))->header->team_away->team_edit->name,
        friendsOf(world).users[1]->team_name);
    // Neither the week of the career nor the ranking points may move through a friend match.
    EXPECT_EQ(world.career().week, week);
    EXPECT_EQ(points(), before);
}

TEST(Friends, ofAnOldClubAreFoundByDigitsToo) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    // In the code of digits each letter gives way to its place in the alphabet: A1B2C3D4 is found
    // as 11223344.
    world.transact(sandbox::Mode::Main, [&] { friendsOf(world).users[0]->friend_code = "A1B2C3D4"; });

    auto searched = [&](const String& code) { return ask(world, Follow::FollowUserSearchRequest(code))->user; };
    // Stops the test if nobody is found, since the next line reads the user's name.
    ASSERT_TRUE(searched("11223344"));
    EXPECT_EQ(searched("11223344")->team_name, friendsOf(world).users[0]->team_name);
    EXPECT_TRUE(searched(ask(world, Follow::FollowTopRequest())->friend_code)) << "the user himself";
    EXPECT_THROW(searched("A1B2C3D4"), sandbox::Refusal);
}

TEST(Friends, playOnHoweverOldTheClubIs) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    // The first pass looks at a new club without moving the clock, the second at the same club 100
    // days later.
    for (int days : {0, 100}) {
        world.advance(days * sandbox::kDay);
        auto reply = ask(world, Follow::FollowingListRequest());
        int today = 0;
        for (auto& user : reply->user_list) {
            // Nobody may have been there in the future or more than three days ago, and at least
            // one friend must have come within the last day.
            double away = world.now() - user->last_access_ts;
            EXPECT_TRUE(away >= 0 && away <= 3 * sandbox::kDay) << user->team_name.view() << " " << away;
            today += away < sandbox::kDay;
        }
        EXPECT_GT(today, 0);
    }
}

TEST(FriendMatch, isPlayedInShirtsThatCanBeToldApart) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();

    // Plays one friend match and returns the main shirt colours of home and away from its replay.
    // The user is the home side.
    auto shirts = [&] {
        ask(world, Follow::FollowMatchMenuRequest(friendsOf(world).users[1]->friend_code));
        auto filed = ask(world, Follow::FollowMatchExecRequest(1, 0));
        auto header = ask(world, MatchGetAnimRequest(filed->match_category, 1, filed->match_log_uid))->header;
        return std::pair(header->team_home->team_edit->uni_color1, header->team_away->team_edit->uni_color1);
    };

    world.transact(
        sandbox::Mode::Main, [&] { friendsOf(world).users[1]->flag_following = friendsOf(world).users[1]->flag_follower = 1; });
    // The first match only serves to learn the rival's colour. The user then puts on the same one,
    // and in the second match the rival has to change, not the user.
    int theirs = shirts().second;
    world.career().uniform->shirt_color_1 = theirs;
    auto [own, rival] = shirts();
    EXPECT_EQ(own, theirs);
    EXPECT_NE(rival, theirs);
    auto result = ask(world, Follow::FollowMatchResultRequest());
    EXPECT_EQ(std::pair(result->team_info_home->team_color, result->team_info_away->team_color), std::pair(own, rival));

    beginTutorial(world);
    auto shirtsOfFirstMatch = [&] {
        auto header = ask(world, TutorialV3MatchLeagueMatchExecRequest())->header;
        return std::pair(header->team_home->team_edit->uni_color1, header->team_away->team_edit->uni_color1);
    };
    // Forces the same clash in the tutorial's match by playing it once to learn the colour. Here
    // it is only required that the two differ, not who gives way.
    world.career().uniform->shirt_color_1 = shirtsOfFirstMatch().second;
    auto [first, second] = shirtsOfFirstMatch();
    EXPECT_NE(first, second);
}

TEST(AwayKit, staysInTheBagWhenTheHostsWearItsColour) {
    sandbox::World world(files::dataFolder() + "/worlds");
    world.create();
    const sandbox::Career& career = world.career();
    constexpr int kHomeShirt = 7;

    // The kit starts with the home shirt's id. If that id comes back the team has not changed, and
    // any other id means the away kit.
    auto shirtAgainst = [&](int hostsColour) {
        SMpTeamEditInfo hosts;
        hosts.uni_color1 = hostsColour;
        SMpTeamEditInfo kit;
        kit.uni_id = kHomeShirt;
        sandbox::changeIntoAwayKit(career, hosts, kit);
        return kit.uni_id;
    };
    int awayColour = career.edit->uni_away->shirt_color_list[0];
    // Has to differ from the away colour, so blue steps in when the away shirt is gray itself.
    int otherColour = awayColour == ColorDef::UC_Gray1 ? ColorDef::UC_Blue4 : ColorDef::UC_Gray1;
    EXPECT_EQ(shirtAgainst(awayColour), kHomeShirt);
    EXPECT_NE(shirtAgainst(otherColour), kHomeShirt);

    // Starts at a value other than the home shirt's, so the check below fails if the inner call
    // never runs.
    int shirtOfCountry = 0;
    world.transact(sandbox::Mode::Main, [&] {
        sandbox::takeNationalPost(world, 1, 1);
        // Uses the colour against which the club did change above, so staying in the home shirt
        // can only come from acting as the national team.
        sandbox::actAs(world, *sandbox::nationalClub(world), [&] { shirtOfCountry = shirtAgainst(otherColour); });
    });
    EXPECT_EQ(shirtOfCountry, kHomeShirt) << "a national team doesn't wear the second kit of the user's club";
}
