/*
 * Plays a freshly created club against the sandbox's server and checks what it is given, shown and
 * refused, from the tutorial to its second year. Requests go through ask, as from a client, while
 * the tests reach into the world itself for states that would take long to play for. Passing weeks
 * opens menus, and the next answer for the home screen tells of them by notices and guides. Many
 * checks compare two such answers, so the order of requests within a test matters.
 */
#include "api/Club.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/Home.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/SavedMission.h"
#include "api/SavedTown.h"
#include "api/Skit.h"
#include "api/TeamInfo.h"
#include "api/Town.h"
#include "api/Tutorial.h"
#include "engine/Files.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Refusal.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Gacha.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Town.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Tutorial;

namespace {

// Each test gets a world of its own. The variable has to be gone before create(), since a test in
// Nurture.cpp sets it to have another kind of club made.
struct NewClub : testing::Test {
    NewClub() {
        unsetenv("PALVO_NEW_CLUB");
        world.create();
    }
    // Logs in anew at each call, so it tells what the server has kept and not what an earlier
    // answer said. It is 0 once the tutorial is over.
    int place() { return ask(world, Common::LoginAppRequest())->tutorial_seq; }
    sandbox::World world{files::dataFolder() + "/worlds"};
};

// Wherever the game is ended, the next login goes on from there.
TEST_F(NewClub, isLedThroughTheTutorialOnce) {
    auto& club = world.career();
    // Numbers, not references: they are compared at the end, when two players have joined, the
    // chosen one and the drawn one.
    int squad = club.players.size();
    int coins = club.resource->coin;
    EXPECT_EQ(place(), 1);

    TutorialV3ChoiceRecordRequest answers;
    answers.choices = {2, 1};
    auto offered = ask(world, Common::LoginAppRequest())->tutorial_skit_prize_list;
    // Each pair of answers has its own row in the list. The row for 2 and 1 tells who must come
    // when the same answers are sent.
    auto chosen = *offered.find([](auto& prize) { return prize->choice_result_1 == 2 && prize->choice_result_2 == 1; });

    ask(world, answers);
    EXPECT_EQ(world.career().players.last()->d_id, chosen->player->d_id) << "who was shown has come";
    EXPECT_LE(world.career().players.last()->pos_idx, 11) << "and plays";
    EXPECT_GT(world.career().players.last()->pos_idx, 0);
    EXPECT_EQ(place(), 2);

    ask(world, TutorialV3HomeRequest());
    EXPECT_EQ(place(), 3);
    ask(world, TutorialV3GachaExecRequest());
    EXPECT_EQ(place(), 4);
    // Logs in between the draw and the next step, as somebody would who closed the game there. The
    // skit of phase 11 must then name the player who joined last.
    auto skits = ask(world, Common::LoginAppRequest())->tutorial_skit_list;
    auto& afterDraw = *sandbox::rowOf(skits, &SSvTutorialSkit::phase, 11).skit;
    EXPECT_EQ(afterDraw.pickup_player->id, world.career().players.last()->d_id) << "whoever closes the game is told who has come";

    int waiting = world->presents.size();
    auto gift = ask(world, TutorialV3PlayClearRequest())->prize_dialog_list[0]->cell_list;
    EXPECT_EQ(world->presents.size(), waiting + gift.size());
    EXPECT_EQ(place(), 0);

    // Answers and ending are sent a second time and must give nothing more. The cp is read after
    // the first time, so it must stay as it is; coins and squad were read before the tutorial, so
    // they may show its gain just once: 10000 coins and two players.
    int cp = world->cp;
    coins += 10000;
    ask(world, answers);
    ask(world, TutorialV3PlayClearRequest());
    EXPECT_EQ(
        std::tuple(world->cp, world.career().resource->coin, world.career().players.size()), std::tuple(cp, coins, squad + 2));
}

// The first missions ask for it.
TEST_F(NewClub, hasWhatTheFirstTrainingTakes) {
    for (auto& player : world.career().players)
        EXPECT_NE(player->ps_buffs[0]->cur_skill_id(), player->ps_buffs[0]->new_skill_id())
            << "the guide points at the first buff of " << player->name.view();

    // Four places of the first deck are tried in turn. Nothing is topped up in between, so what
    // the club starts with must pay for all four trainings; a refusal would be thrown and fail the
    // test.
    auto playing = world.career().decks[0]->player_uid_list;
    for (int place : {0, 1, 6, 10}) {
        auto first = ask(world, Grow::TeamPlayerGrowMenuRequest({.uniq_id = playing[place]}))->skill_param_list[0];
        Grow::TeamPlayerSkillUnlockRequest training({.uniq_id = playing[place], .idx = first->slot_idx, .type = first->type});
        EXPECT_NO_THROW(ask(world, training)) << place;
    }
}

// Cards show only the family name.
TEST_F(NewClub, isJoinedByNobodyWhoIsCalledLikeOneOfItsPlayers) {
    auto offered = ask(world, Common::LoginAppRequest())->tutorial_skit_prize_list;
    auto scouted = sandbox::lineupOf(world, sandbox::kTutorialGacha);
    // An empty line-up would contain no namesake either and let the test pass for nothing.
    EXPECT_GT(scouted.size(), 10);

    for (auto& player : world.career().players) {
        auto isNamesake = [&](auto& one) { return one->player->s_name == player->s_name; };
        EXPECT_FALSE(offered.find(isNamesake) || scouted.find(isNamesake)) << player->name.view();
    }
}

TEST_F(NewClub, trainsSomebodyBeforeItsSecondMatchIfItCan) {
    auto waits = [&] { return ask(world, Common::HomeRequest())->flag_disable_step_sche == 1; };
    // Swaps the given amount with the club's and returns the old one. With 500 coins, set(0)
    // leaves none and returns 500, which set(500) later puts back.
    auto set = [&](int coins) {
        world.transact(sandbox::Mode::Main, [&] { std::swap(world.career().resource->coin, coins); });
        return coins;
    };
    EXPECT_FALSE(waits());
    world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
    // Closes the mission by hand, so that after the first week only training is left to wait for.
    sandbox::rowOf(sandbox::missionsOf(world), &sandbox::Mission::id, 311).status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    EXPECT_TRUE(waits());
    int coins = set(0);
    EXPECT_FALSE(waits()) << "it would never get any";
    set(coins);
    // One enhancement is enough to lift the flag, even with the coins back.
    ask(world, Grow::TeamPlayerMultiEnhanceExecRequest({.uniq_id = world.career().decks[0]->player_uid_list[0]}));
    EXPECT_FALSE(waits());
}

TEST_F(NewClub, hasNoMissionDoneBeforeItHasDoneAnything) {
    ask(world, Common::HomeRequest());
    auto list = ask(world, Home::MissionListViewRequest());
    for (auto& category : list->category_list)
        for (auto& mission : category->mission_list)
            EXPECT_NE(mission->status, GameDef::MISSION_VIEW_STATUS_CLEAR) << std::string(mission->name);
}

TEST_F(NewClub, hasNoPlaceInTheTableBeforeItsFirstMatch) {
    ask(world, Common::HomeRequest());
    ask(world, Match::MatchLeagueEntryRequest(world.career().club->league_id, 1));
    auto table = [&] { return ask(world, TeamInfo::TeamInfoLeagueTeamRankingRequest())->team_ranking_list; };
    // Asked before the match, because its year and index are needed afterwards to fetch the result
    // of just this match.
    auto menu = ask(world, Match::MatchLeagueMenuRequest(0));
    EXPECT_EQ(menu->team_ranking_list[0]->rank, 0);
    EXPECT_TRUE(table().empty());
    ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 1));
    auto result = ask(world, Match::MatchLeagueMatchResultRequest(menu->league_year, menu->league_sche_idx));
    EXPECT_FALSE(table().empty());
    EXPECT_GT(result->team_info_home->rank, 0);
    // Before its first match the club had no rank, so there is no old one to compare with,
    // although the new one is above 0.
    EXPECT_EQ(result->team_info_home->rank_old, 0) << "it has neither risen nor sunk";
    EXPECT_EQ(result->match_prize->audience_max, sandbox::seats(world));
}

TEST_F(NewClub, isFollowedForItsResultsAndItsStadium) {
    // Writes rank and stadium level straight into the world before counting, so each call leaves
    // its state behind. The comparisons change one of the two at a time: first the rank from 1 to
    // 8 to 16, then the level from 2 to 5.
    auto supporters = [&](int rank, int stadium) {
        world.career().league[0]->standing->rank = rank;
        sandbox::savedTown(world).tiles[0]->cur_level = uint8_t(stadium);
        return sandbox::supportersOf(world);
    };
    EXPECT_GT(supporters(1, 2), supporters(8, 2));
    EXPECT_GT(supporters(8, 2), supporters(16, 2));
    EXPECT_GT(supporters(8, 5), supporters(8, 2));
    // Called for what it sets, not for what it returns: the comparison before has left the club in
    // eighth place, and the next line is about a leader with a small stadium.
    supporters(1, 2);
    EXPECT_GT(sandbox::supportersOf(world), sandbox::seats(world)) << "so that an extension pays";
}

TEST_F(NewClub, readsInItsLanguageWhichLevelABuildingNeeds) {
    world.setLanguage(sandbox::kEnglish);
    try {
        sandbox::needClubLevel(world, 3, "TOWN_ERROR");
        // Reached only if nothing was thrown; without it, a missing refusal would go unnoticed.
        FAIL() << "it has level 1";
    } catch (const sandbox::Refusal& refusal) {
        EXPECT_EQ(sandbox::translated(refusal.message, sandbox::kEnglish),
            "This needs club level 3. Yours is 1, and rises every 8 weeks.");
    }
}

TEST_F(NewClub, earnsFromShopsOnceItHasSome) {
    auto& town = sandbox::savedTown(world);
    // The level is raised first to show that it earns nothing here by itself: the income stays 0
    // until a tenant is placed.
    town.tiles[0]->cur_level = 9;
    EXPECT_EQ(sandbox::incomeOfTenants(world, 10'000), 0);
    town.placed.add(New<sandbox::Placed>());
    town.placed[0]->type = GameDef::PRIZE_TYPE_TENANT;
    town.placed[0]->id = 1;
    EXPECT_GT(sandbox::incomeOfTenants(world, 10'000), 300);
}

// In levels; a star is worth some, too.
int worthOf(const SSvPlayerDetail& player) {
    // Brings stars and levels to one scale. If a star made 10 points and a point 2 levels, three
    // stars at level 20 would be worth 3 * 10 * 2 + 20 = 80.
    return player.rarity * sandbox::kPointsPerStar * sandbox::kLevelsPerPoint + player.lv;
}

TEST_F(NewClub, meetsStrongerCardsInStrongerClubs) {
    int before = 0;
    for (int grade : {4, 8, 12, 16}) {
        int worth = 0;
        auto rival = sandbox::newRival(world.master(), "", 1001, grade);
        for (auto& player : rival->players) worth += worthOf(*player);
        // The exchange hands back the sum of the grade before and stores the new one for the next
        // round. The first grade is compared with 0.
        EXPECT_GT(worth, std::exchange(before, worth)) << grade;
    }
}

TEST_F(NewClub, meetsCardsWhoseStarsAndLevelsTellWhatTheirPlayersCanDo) {
    auto weak = sandbox::newRival(world.master(), "", 1001, 6);
    auto strong = sandbox::newRival(world.master(), "", 1001, 14);
    int withFewerStars = 0;
    // Compares the two clubs place by place, which needs both squads to be in the same order and
    // of the same size.
    for (int i = 0; i < weak->players.size(); ++i) {
        auto& lesser = *weak->players[i];
        auto& better = *strong->players[i];
        if (lesser.lv == 1 || better.lv == better.lv_max) continue;  // no card goes below or above these

        // Turns the difference of the first parameter into whole points. With a scale of 10, a
        // difference of 50000 makes 5 points, and the cards must then lie 5 * kLevelsPerPoint
        // levels apart.
        int points = (better.pms[0]->init_m1000() - lesser.pms[0]->init_m1000()) / (sandbox::kParameterScale * 1000);
        EXPECT_EQ(worthOf(better) - worthOf(lesser), points * sandbox::kLevelsPerPoint);
        withFewerStars += lesser.rarity < better.rarity;
    }
    // Makes sure that some of the difference was shown in stars and not in levels alone.
    EXPECT_GT(withFewerStars, 0);
}

TEST_F(NewClub, learnsOfSomethingMoreAfterEachMatch) {
    auto home = [&] { return ask(world, Common::HomeRequest()); };
    EXPECT_EQ(home()->menu_lock_list.size(), 15);
    EXPECT_FALSE(home()->guide_hr);

    // Confirms the first notice and replaces the caller's answer with a fresh one. The list must
    // not be empty. The loop below ends only because each notice read is gone from the next
    // answer.
    auto read = [&](auto& now) {
        ask(world, Home::UserNoticeDialogReadRequest(now->notice_dialog_list[0]->notice_dialog_id));
        now = home();
    };

    int notices = 0;
    for (int round = 1; round <= 7; ++round) {
        world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
        auto now = home();
        // The first week opens eight of the 15 menus at once and each later one a single menu
        // more: 7 are locked after the first round, 1 after the seventh.
        EXPECT_EQ(now->menu_lock_list.size(), 8 - round);
        for (; !now->notice_dialog_list.empty(); ++notices) {
            EXPECT_FALSE(now->guide_hr) << "one thing a visit";
            read(now);
        }
        EXPECT_TRUE(now->guide_hr && now->guide_hr->skit) << "until it has been seen";
        EXPECT_EQ(bool(now->guide_auto), round >= 2) << "the first match brings enough by itself";
        EXPECT_EQ(bool(now->guide_event), round >= 4);
        EXPECT_EQ(bool(now->guide_gacha), round >= 3) << "while there is a ticket";
    }

    // The guide to the draw depends on the ticket alone here, so taking the tickets away must end
    // it without any visit.
    world.transact(sandbox::Mode::Main, [&] { world.amount(GameDef::PRIZE_TYPE_ITEM, sandbox::kGachaTicket) = 0; });
    EXPECT_FALSE(home()->guide_gacha);
    EXPECT_TRUE(home()->guide_town);
    ask(world, Town::TownHomeRequest());
    EXPECT_FALSE(home()->guide_town) << "he has found it himself";
    EXPECT_TRUE(home()->guide_event);
    ask(world, Common::EventCommonMenuRequest());
    EXPECT_FALSE(home()->guide_event) << "he has found them himself";

    // The guide is asked for before each of the three is closed, so it must stay away until the
    // last one is.
    for (int id : {311, 312, 313}) {
        EXPECT_FALSE(home()->guide_tuto_mission);
        sandbox::rowOf(sandbox::missionsOf(world), &sandbox::Mission::id, id).status =
            GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    }
    EXPECT_TRUE(home()->guide_tuto_mission);
    EXPECT_EQ(notices, 4) << "of what nothing on the screen can be pointed at";

    // These are the eighth and ninth week. They bring two notices, and the first must be read
    // before the last is looked at.
    for (int more = 0; more < 2; ++more) world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
    auto last = home();
    read(last);  // of the club's site
    EXPECT_TRUE(last->notice_dialog_list.last()->banner3d) << "this year's star";
}

TEST_F(NewClub, isNotTaughtWhatItHasUsed) {
    // Two weeks, since this guide doesn't come after the first.
    for (int round = 1; round <= 2; ++round) world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
    EXPECT_TRUE(ask(world, Common::HomeRequest())->guide_auto);
    ask(world, Common::HomeRequest(1));  // while the season goes on by itself
    EXPECT_FALSE(ask(world, Common::HomeRequest())->guide_auto);
}

TEST_F(NewClub, readsOnceWhatHasOpenedWhileTheSeasonWentOnByItself) {
    // Home isn't asked for in between, so what ten weeks have opened piles up and must come as one
    // notice that names it all.
    for (int round = 1; round <= 10; ++round) world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
    auto home = ask(world, Common::HomeRequest());
    auto& news = home->notice_dialog_list;
    ASSERT_EQ(news.size(), 1);
    for (const char* name : {"タウン", "監督のアシスタント", "アリーナ", "選手の留学", "ルーム", "フォト選手", "公式サイト"})
        EXPECT_TRUE(news[0]->text.contains(name)) << name;

    ask(world, Home::UserNoticeDialogReadRequest(news[0]->notice_dialog_id));
    // The star isn't part of the joint notice: it is still there when that one has been read, and
    // is read by its own id.
    ASSERT_EQ(world->notices.size(), 1);
    EXPECT_TRUE(world->notices[0]->banner3d) << "this year's star";
    ask(world, Home::UserNoticeDialogReadRequest(world->notices[0]->notice_dialog_id));
    // From here on news must not be used, as it refers to the list of the answer that is replaced.
    home = ask(world, Common::HomeRequest());
    EXPECT_FALSE(home->guide_hr || home->guide_town || home->guide_pvp);
}

TEST_F(NewClub, isNotToldOfWhatItHasFoundItself) {
    constexpr int kRoundOfLoans = 5;
    for (int round = 1; round <= kRoundOfLoans; ++round) world.transact(sandbox::Mode::Main, [&] { sandbox::passWeek(world); });
    ASSERT_EQ(world->notices.size(), 2) << "of assistants and of loans";
    EXPECT_TRUE(ask(world, HumanRsrc::HRTopRequest())->guide_lmtransfer);
    // Opening the menu is enough: both its guide and its notice go, and only the notice of the
    // assistants is left.
    ask(world, HumanRsrc::TeamLimitedTransferMenuRequest());
    EXPECT_FALSE(ask(world, HumanRsrc::HRTopRequest())->guide_lmtransfer);
    ASSERT_EQ(world->notices.size(), 1);
    EXPECT_EQ(world->notices[0]->dest_type, GameDef::DESTINATION_TYPE_TEAM_TOP);
}

TEST_F(NewClub, hearsOfItsSecondClubBeforeItCanBorrowItsPlayers) {
    // Goes on until year and week are both reached; week 10 of the first year doesn't end it.
    auto& club = world.career();
    while (club.club->year < 2 || club.week < 10) nextWeek(club, world.master());
    auto office = [&] { return ask(world, HumanRsrc::HRTopRequest()); };
    EXPECT_FALSE(office()->guide_zizav);
    // Here the mark brings the guide instead of ending it, unlike with the town or the loans.
    sandbox::markMenuFound(world, GameDef::MENU_LOCK_TYPE_ZIZAV);
    EXPECT_TRUE(office()->guide_zizav);
}

}  // namespace
