/*
 * Drives a simulated club through weeks and seasons and checks which stories wait at home and
 * before a match, what they say and what they bring. A test moves the calendar or edits the
 * career, asks home which places have a story, has it told and asks again. Being told does not use
 * a story up: an ordinary visit to home, or the match menu for a match's story, confirms it. The
 * requests thus change the state they report, and their order is part of each test.
 */
#include "sandbox/server/rules/Stories.h"
#include "api/Common.h"
#include "api/Home.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/SavedForm.h"
#include "api/SavedHumanResource.h"
#include "api/Scout.h"
#include "api/Skit.h"
#include "api/TeamInfo.h"
#include "api/User.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <set>

using namespace Palvo::HttpRequest;
using namespace sandbox;

namespace {

// These are both the places listed by a visit to home and the argument with which a story is asked
// for.
constexpr int kHome = GameDef::DRAMA_PLAY_PHASE_HOME, kMatch = GameDef::DRAMA_PLAY_PHASE_MATCH_MENU;

// Each test starts with a newly created world that has already been visited once, so what it finds
// due comes from its own changes.
class Stories : public testing::Test {
protected:
    Stories() {
        world.create();
        due();
    }
    // This is a real visit to home and may settle a story just told, so an extra call changes what
    // the next one returns. With goesOnByItself, the visit is that of a season running without a
    // reader.
    Array<int> due(bool goesOnByItself = false) { return ask(world, Common::HomeRequest(goesOnByItself))->drama_play_phase_list; }
    Ref<SSvDramaInfo> tell(int place) { return ask(world, User::UserDramaPlayRequest(0, place))->play_drama; }
    // Tells the waiting story in passing. That story must have a message with id 1, as the result
    // of the search is used directly.
    String lineOfMonth() {
        return tell(kHome)->skit->message_list.find([](auto& text) { return text->id == 1; })->get()->body;
    }
    void change(const std::function<void(Career&)>& what) {
        world.transact(Mode::Main, [&] { what(world.career()); });
    }
    // Passes the weeks one by one without a visit to home, so stories pile up unread. Nothing
    // happens if the club is already in that week. The calendar wraps, and so goTo(47) followed by
    // goTo(0) crosses the end of a season.
    void goTo(int week) {
        change([&](Career& career) {
            while (career.week != week) nextWeek(career, world.master());
        });

        // Nobody is left on the scout's list: home would tell of a top player.
        ask(world, HumanRsrc::HRPlayerScoutListViewRequest());
        // This follows the request, so that it marks the players who are on the list once it has
        // been answered.
        change([&](Career&) {
            for (auto& found : world.ofCareer<SavedScouting>().lineup) found->status = 1;
        });
    }
    World world{files::dataFolder() + "/worlds"};
};

}  // namespace

TEST_F(Stories, aNewMonthIsToldOnceWithWhatTheCalendarHas) {
    int week = world.career().week;
    EXPECT_TRUE(due().empty());
    // Four weeks make a month here: from week 5 this gives (5 / 4 + 1) * 4 = 8, the first week of
    // the next one.
    goTo((week / 4 + 1) * 4);
    EXPECT_TRUE(due(true).empty()) << "nobody is there to read it";
    EXPECT_TRUE(due().contains(kHome));

    // A visit that goes on by itself does not count as the reader's return, so the story told just
    // before it is still due.
    tell(kHome);
    due(true);
    EXPECT_TRUE(due().contains(kHome)) << "it has just begun to go on by itself, and passed the story";
    auto story = tell(kHome);
    EXPECT_EQ(story->skit->month_begin_month, world.career().club->month);
    EXPECT_EQ(story->skit->month_topic_list.get(0), "リーグ戦：4試合（ホーム2）");
    EXPECT_FALSE(due().contains(kHome));

    // Week 28 begins a month as well (7 * 4). The months between were never read, and the story is
    // about the current one.
    goTo(28);
    auto topics = tell(kHome)->skit->month_topic_list;
    EXPECT_TRUE(topics.contains("リーグ最終節") && topics.contains("カップ戦"));
}

// Two stories want the same place in week 12, the start of a month. The one about a player comes
// first, and the month's must survive being passed over.
TEST_F(Stories, aNewMonthWaitsForTheNextVisitWhenAnotherStoryComesFirst) {
    goTo(12);
    change([&](Career& career) {
        world.ofCareer<SavedForm>().burst = career.players[0]->name;
        career.drama_play_phases = {kHome};
    });
    // Only the month's story has topics, so an empty list shows that the other one was told.
    EXPECT_EQ(tell(kHome)->skit->month_topic_list.size(), 0);
    EXPECT_TRUE(due().contains(kHome));
    EXPECT_GT(tell(kHome)->skit->month_topic_list.size(), 0);
    EXPECT_FALSE(due().contains(kHome));
}

// Three stories wait at home together. Each further request moves on to the next, without a visit
// to home between them.
TEST_F(Stories, thoseThatWaitAtHomeAreToldOneAfterTheOther) {
    goTo(47);
    goTo(0);  // the season's end is due
    change([&](Career& career) {
        world.ofCareer<SavedForm>().burst = career.players[0]->name;
        career.drama_play_phases.add(kHome);
        noteStoryOfGroups(world, "groups_passed");
    });

    EXPECT_EQ(tell(kHome)->title, "止められない男");
    EXPECT_EQ(tell(kHome)->title, "次のステージへ");
    // The season's end is recognised by the flag that makes the game open last year's result, not
    // by a title.
    EXPECT_TRUE(ask(world, User::UserDramaPlayRequest(0, kHome))->is_call_lastyear_result);
}

TEST_F(Stories, whoClosesTheGameDuringOneIsToldAgain) {
    change([&](Career& career) {
        world.ofCareer<SavedForm>().burst = career.players[0]->name;
        career.drama_play_phases = {kHome};
    });
    String title = tell(kHome)->title;
    // Signing in stands for starting the game again. No visit to home has confirmed the story yet,
    // so the login must name its place once more.
    change([&](Career&) { world.signIn(); });
    EXPECT_TRUE(ask(world, Common::LoginAppRequest())->drama_play_phase_list.contains(kHome));
    EXPECT_EQ(tell(kHome)->title, title);
    // This visit confirms the story, which is why the next sign-in no longer brings it back.
    EXPECT_FALSE(due().contains(kHome));
    change([&](Career&) { world.signIn(); });
    EXPECT_FALSE(due().contains(kHome)) << "it has been heard";
}

// Home keeps the places that it knew when a reply names none.
TEST_F(Stories, aMatchOfWhichTheMonthsStoryKnewIsStillToldWhileTheSeasonGoesOnByItself) {
    goTo(14);
    auto month = ask(world, User::UserDramaPlayRequest(0, kHome));
    ASSERT_TRUE(month->drama_play_phase_list.contains(kMatch));
    EXPECT_TRUE(due(true).empty());
    EXPECT_TRUE(tell(kMatch));
}

// A notice is held back for just the one visit that follows a story, and is not lost: the counts
// run 1, 0, 1.
TEST_F(Stories, homeHasNoOtherNewsAfterOne) {
    auto news = [&] {
        auto home = ask(world, Common::HomeRequest(false));
        return home->notice_dialog_list.size() + home->event_notice_dialog_list.size() + home->campaign_notice_dialog_list.size();
    };
    change([&](Career&) { world->notices = {New<SSvNoticeDialog>()}; });
    goTo(12);
    EXPECT_EQ(news(), 1);
    tell(kHome);
    EXPECT_EQ(news(), 0);
    EXPECT_EQ(news(), 1);
}

// Walks through the league up to week 29 and counts the matches that have a story. Each is told
// twice before the menu opens, since only the menu uses it up and hands over its prizes.
TEST_F(Stories, someMatchesHaveOneButNeverTwice) {
    int told = 0;
    change([](Career& career) { career.league[0]->grade = 1000; });

    for (int week = world.career().week; week < 30; ++week) {
        goTo(week);
        bool isLast = week == 29;
        // A lead of three points before the last match can still be made up with one win, so the
        // title is open.
        if (isLast) change([](Career& career) { career.league[0]->standing->point = tableOf(career)[1]->point + 3; });
        if (!due().contains(kMatch)) continue;

        ++told;
        tell(kMatch);
        EXPECT_TRUE(due().contains(kMatch)) << "the game has closed meanwhile";
        auto story = tell(kMatch);

        int presents = world->presents.size();
        ask(world, Match::MatchLeagueMenuRequest());
        EXPECT_EQ(world->presents.size() - presents, story->skit->prize_list.size());
        // A brace left in a text would be a placeholder that nobody has filled in.
        for (auto& text : story->skit->message_list) EXPECT_FALSE(text->body.contains("{"));
        EXPECT_FALSE(due().contains(kMatch));
    }

    EXPECT_EQ(told, 2) << "the neighbours' visit, and the last day";

    // The lead grows from three points to four, more than the last match can bring, so nothing is
    // at stake even in another year.
    change([&](Career& career) {
        ++career.club->year;
        career.league[0]->standing->point += 1;
    });
    EXPECT_FALSE(due().contains(kMatch)) << "the league is decided";
}

// The set keeps distinct countries only, so one entry after six seasons, years 2 to 7, means the
// same neighbour each time.
TEST_F(Stories, theNeighboursAreTheSameEachYear) {
    std::set<int> neighbours;
    for (int year = 2; year < 8; ++year)
        change([&](Career& career) {
            career.club->year = year;
            beginSeason(career, world.master());
            neighbours.insert(weekOf(career, kDerbyMatch - 1).npc_emblem_country_id);
        });
    EXPECT_EQ(neighbours.size(), 1);
}

// The present comes with last year's result and not with the story. Asking for the result twice
// must raise the amount by one gift only.
TEST_F(Stories, aPromotionBringsAPresentOnce) {
    goTo(47);
    change([](Career& career) { career.club->league_id = career.club->league_rank = 1; });
    goTo(0);
    auto gift = tell(kHome)->skit->prize_list[0]->prize_list[0]->prize;
    int before = world.amount(gift->type, gift->id);
    ask(world, TeamInfo::TeamInfoLastYearResultFromDramaRequest(kHome));
    ask(world, TeamInfo::TeamInfoLastYearResultFromDramaRequest(kHome));
    EXPECT_EQ(world.amount(gift->type, gift->id), before + gift->num);
}

// Until home is visited, the review can be asked for again: the story before it is not repeated,
// the flag is still set, and the present is not paid a second time.
TEST_F(Stories, theReviewOfASeasonIsShownAgainWhenTheGameClosesInIt) {
    goTo(47);
    change([](Career& career) { career.club->league_id = career.club->league_rank = 1; });
    goTo(0);
    auto story = tell(kHome);
    auto gift = story->skit->prize_list[0]->prize_list[0]->prize;
    ask(world, TeamInfo::TeamInfoLastYearResultFromDramaRequest(kHome));
    int owned = world.amount(gift->type, gift->id);

    auto again = ask(world, User::UserDramaPlayRequest(0, kHome));
    EXPECT_NE(again->play_drama->title, story->title) << "that has been told";
    EXPECT_EQ(again->is_call_lastyear_result, 1);
    ask(world, TeamInfo::TeamInfoLastYearResultFromDramaRequest(kHome));
    EXPECT_EQ(world.amount(gift->type, gift->id), owned);
    EXPECT_FALSE(due().contains(kHome)) << "home has been seen";
}

// The game has closed while the story was open, or it went on by itself.
TEST_F(Stories, theEndOfASeasonIsNotToldInTheNextButBringsItsPresent) {
    goTo(47);
    change([](Career& career) { career.club->league_id = career.club->league_rank = 1; });
    goTo(0);
    auto gift = tell(kHome)->skit->prize_list[0]->prize_list[0]->prize;
    int before = world.amount(gift->type, gift->id);
    EXPECT_TRUE(due().contains(kHome));
    // Entering the new league drops the story that was still due and hands over its present in the
    // same step.
    ask(world, Match::MatchLeagueEntryRequest(1, 1));
    EXPECT_FALSE(due().contains(kHome));
    EXPECT_EQ(world.amount(gift->type, gift->id), before + gift->num);
}

TEST_F(Stories, aCupMakesUpForABadLeague) {
    goTo(47);
    change([](Career& career) { career.league[0]->standing->rank = career.club->league_rank = kLeagueClubs; });
    goTo(0);
    // No visit to home lies between the two calls, so the same story is told again and judged by
    // the results as they then stand.
    auto titleType = [&] { return tell(kHome)->title_type; };
    EXPECT_EQ(titleType(), GameDef::DRAMA_TITLE_TYPE_NEGATIVE);
    change([](Career& career) {
        auto cup = New<SSvTeamInfoCupResult>();
        cup->cup_result = 1;
        career.seasons.last()->cup_result_list = {cup};
    });
    EXPECT_EQ(titleType(), GameDef::DRAMA_TITLE_TYPE_POSITIVE);
}

TEST_F(Stories, onlyAChampionLiftsTheTrophy) {
    for (int rank : {1, 3}) {
        goTo(47);
        change([&](Career& career) { career.league[0]->standing->rank = career.club->league_rank = rank; });
        goTo(0);
        // The scene is built directly, without a request, so whether it is still due plays no
        // part. The variable must be 1 for rank 1 and 0 for rank 3.
        auto variables = skit(world, "promotion")->variable_list;
        EXPECT_EQ(rowOf(variables, &SSvSkitVariable::type, int(GameDef::SKIT_VARIABLE_FLG_CHAMP)).val, rank == 1);
    }
}

// The scorer comes from outside the line-up, and the captain is a player on loan. Both must have
// their roles, while the best eleven shows nobody as a loan.
TEST_F(Stories, theCaptainAndTheSeasonsBestStandOnTheStageWhereverTheyPlay) {
    String name, captain;
    goTo(47);
    change([&](Career& career) {
        auto& reserve = *career.players.find([](auto& player) { return player->pos_idx == 0; });
        reserve->stats->seasons[Goals] = 99;
        name = reserve->name;
        auto& deck = *career.decks[0];
        deck.rolls[0] = deck.player_uid_list[2];
        captain = memberOf(career, deck.rolls[0])->name;
        memberOf(career, deck.rolls[0])->is_loan = 1;
    });
    goTo(0);
    auto skit = tell(kHome)->skit;
    for (auto& player : skit->league_end->best11_p_detail_list) EXPECT_FALSE(player->is_loan);
    EXPECT_EQ(skit->league_end->goal->player_name, name);

    for (auto& role : skit->roll_list) {
        if (role->roll_id == GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER) EXPECT_EQ(role->name, name);
        if (role->roll_id == GameDef::SKIT_ROLL_CAPTAIN) EXPECT_EQ(role->name, captain);
    }
}

TEST_F(Stories, whoSpeaksForARivalIsItsCaptainInTheMatch) {
    auto rival = rivalOf(world.master(), *world.career().league[1]);
    auto story = skit(world, "tower_final");
    // Casting writes the rival's people into the roles of the finished scene, so it has to come
    // before the roles are read.
    castRival(*story, *rival);

    auto captain = memberOf(*rival, deckOf(*rival, kFirstDeck)->rolls[0]);
    auto& role = rowOf(story->roll_list, &SSvSkitRoll::roll_id, int(GameDef::SKIT_ROLL_TOWER_NPC_CAPTAIN));
    EXPECT_EQ(role.name, captain->name);
}

TEST_F(Stories, thatComeOftenAreWordedAnew) {
    Array<String> told(0);
    for (int match = 0; match < 3; ++match) {
        // The week is raised by hand because the wording is to change with time. Three weeks in a
        // row must give three different lines.
        change([](Career& career) { ++career.week; });
        String line = skit(world, "burst")->message_list[0]->body;
        EXPECT_FALSE(told.contains(line)) << line.view();
        told.add(line);
    }
}

TEST_F(Stories, thatComeOnceAYearAreWordedAnewWhateverElseHasChanged) {
    auto june = [this] { return rowOf(skit(world, "new_month")->message_list, &SSvSkitMessage::id, 6).body; };
    String first = june();
    change([](Career& career) {
        // Both numbers change in opposite directions, so a choice made from their sum would stand
        // still: year 2 with 30 players and year 3 with 29 both give 32.
        ++career.club->year;
        career.players.removeAt(0);  // one year more, and one player fewer
    });
    EXPECT_NE(june(), first);
}

TEST_F(Stories, theMonthAfterAWinterWithoutMatchesSaysThatItHasPassed) {
    goTo(34);
    change([](Career& career) { career.club->league_rank = 1; });  // a champion is invited to cups, and so the month has plans
    tell(kHome);
    // With the club in last place no cup fills the winter, and the quiet weeks are passed in one
    // go up to March.
    change([&](Career& career) {
        career.club->league_rank = kLeagueClubs;  // nobody invites it
        passQuietWeeks(world);
    });
    ASSERT_EQ(world.career().club->month, 3);
    EXPECT_TRUE(lineOfMonth().contains("冬"));
}

TEST_F(Stories, theMonthAfterAWinterWithMatchesDoesNotDenyThem) {
    constexpr int kAfterQualifiers = 38;  // those of the national team or the World Club Cup, in January
    goTo(kAfterQualifiers);
    // Again the weeks are skipped up to March, but from a point after the January matches, so the
    // text must not speak of a winter that has passed without any.
    change([&](Career& career) {
        career.club->league_rank = kLeagueClubs;  // nobody invites it
        passQuietWeeks(world);
    });
    ASSERT_EQ(world.career().club->month, 3);
    EXPECT_FALSE(lineOfMonth().contains("冬"));
}
