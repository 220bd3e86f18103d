/*
 * Plays a club through its seasons in both careers by sending requests to a sandbox world and
 * reading the replies, the saved career and the last match. The fixture holds one world and the
 * mode whose career is meant. Its step() asks the home for the action that is due and sends what
 * fits it, and playYear() repeats this until the year changes. What no request can do, such as
 * making a club stronger or skipping weeks, goes through a transaction on the world. Home requests
 * also decide which club the calls shared by both careers serve, so their order matters. Two tests
 * outside the fixture check the first rivals and the knockout rounds.
 */
#include "api/Common.h"
#include "api/Event.h"
#include "api/FwInAppPurchase.h"
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpLoser.h"
#include "api/MatchSpNational.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/NpcArena.h"
#include "api/Replay.h"
#include "api/SavedChampionship.h"
#include "api/SavedNpcArena.h"
#include "api/SavedSecondCareer.h"
#include "api/SavedTown.h"
#include "api/Scout.h"
#include "api/SecondMode.h"
#include "api/Shop.h"
#include "api/Skit.h"
#include "api/Team.h"
#include "api/TeamInfo.h"
#include "api/Town.h"
#include "api/User.h"
#include "api/ZIzavCommon.h"
#include "api/ZIzavHome.h"
#include "api/ZIzavHumanRsrc.h"
#include "api/ZIzavMatch.h"
#include "api/ZIzavTeam.h"
#include "api/ZIzavUser.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "model/ext/ParamTexts.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/CupStage.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Leagues.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Town.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

using namespace Palvo::HttpRequest;
using namespace Match;
using namespace MatchSpClub;
using namespace MatchSpLoser;
using namespace MatchSpNational;
using namespace ZIzavHome;
using namespace ZIzavHumanRsrc;
using namespace ZIzavMatch;
using namespace sandbox;

#define ACTION(name) GameDef::SCHEDULE_ACTION_TYPE_##name
// Builds three request types from one name: PLAY(MatchCup) becomes play() with
// MatchCupMenuRequest, MatchCupMatchExecRequest and MatchCupMatchResultRequest. A competition
// whose requests are named otherwise can't be played this way.
#define PLAY(Name) play<Name##MenuRequest, Name##MatchExecRequest, Name##MatchResultRequest>()

namespace {

// Points for strengthenBy(), far more than rivals can match. Negated, they make a club that loses;
// twice the negated value turns a club that was strengthened before into such a loser.
constexpr int kUnbeatable = 400;

class Careers : public testing::Test {
protected:
    // GoogleTest builds the fixture anew for each test, so every test has a world of its own.
    // League 1 is the lowest, which leaves room to go up and nothing to fall to.
    Careers() {
        world.create();
        change([&] { club().club->league_id = 1; });
    }

    // The arguments fill the request's fields in the order of their declaration, so the bare
    // numbers in the tests mean whatever stands at that place in the request.
    template <class Request, class... Fields>
    auto send(Fields... fields) {
        return ask(world, Request(fields...));
    }
    Career& club() { return world.career(mode); }
    void change(const std::function<void()>& what) { world.transact(mode, what); }
    // Asks the home of the current career what is due and notes it in seen. This is a real request
    // with its effects on the world: afterwards this club is the one whose home was seen last.
    int action() {
        auto info =
            mode == Mode::Main ? send<Common::HomeRequest>()->club_info : send<ZIzavCommon::ZIzavHomeRequest>()->club_info;
        seen.insert(info->sche_action_type);
        return info->sche_action_type;
    }

    // All rounds but the last go by unseen, and leave the club first or last for certain.
    void skipLeague(bool isTop) {
        change([&] {
            while (club().week < roundsOf(club()) - 1) nextWeek(club(), world.master());
            // The club itself is league[0]. A hundred wins more or less can't be made up for in
            // the one round that is left, so the caller may play it with either result.
            club().league[0]->standing->win_num = isTop ? 100 : -100;
        });
    }

    // Goes the way of the game: menu, match, result. The result describes the match in several
    // places, so the names and the goals are compared between them and with what the menu had
    // announced.
    template <class Menu, class Exec, class Result>
    void play() {
        auto menu = send<Menu>();
        Exec exec;
        exec.auto_recovery = 1;
        // Not every kind of match lets the staff replace players, so the field is set just where
        // the request has it. Without this, an injury from an earlier match could make the world
        // refuse the next one.
        if constexpr (requires { exec.auto_order; }) exec.auto_order = 1;
        ask(world, exec);

        auto result = send<Result>();
        EXPECT_EQ(result->team_info_home->name, menu->team_info_h_list[0]->name);
        EXPECT_EQ(result->join_team_list[result->matching_list[0]->team_idx_a]->team_name, result->team_info_away->name);
        EXPECT_EQ(result->matching_list[0]->goal_h, result->team_stats_home->goal);
        // Results of competitions without a final have no such field, and for them the checks of
        // the trophy are left out at compile time.
        if constexpr (requires { result->win_championship; }) {
            if (!result->win_championship) return;
            trophies.push_back(world.played->category);
            // The own side is 0 at home and 1 away. One is added because 0 means that no trophy is
            // shown, so 1 or 2 tells which side lifts it.
            EXPECT_EQ(world.played->replay->header->is_trophy_scene, world.played->own + 1);
            EXPECT_FALSE(world.played->replay->header->trophy_title.empty());
            EXPECT_FALSE(result->match_prize->win_prize_list.empty());
        }
    }

    void step() {
        // Full energy before each step, so that a year never stops for want of it. Tests about the
        // energy set it themselves and send the match request directly.
        change([&] { club().resource->sche_en = club().resource->sche_en_max; });
        switch (action()) {
            case ACTION(NONE):
                if (mode == Mode::Main) send<User::UserStepCurrentMatchIdxRequest>();
                else send<ZIzavUser::ZIzavStepCurrentMatchIdxRequest>();
                return;
            case ACTION(LEAGUE_ENTRY): return void(send<MatchLeagueEntryRequest>(club().club->league_id, 1));
            // A whole league takes a single step: its earlier rounds are skipped and just the last
            // one is played through requests.
            case ACTION(LEAGUE_MATCH): skipLeague(wins); return PLAY(MatchLeague);
            case ACTION(CUP_ENTRY): return void(send<MatchCupEntryRequest>(1));
            case ACTION(CUP_MATCH): return PLAY(MatchCup);
            case ACTION(SPCUP_QUALIFY_ENTRY): return void(send<MatchSpClubQualifyEntryRequest>(1));
            case ACTION(SPCLUB_MATCH_QUALIFY_MENU): return PLAY(MatchSpClubQualify);
            case ACTION(SPCLUB_MATCH_FINAL_LEAGUE_MENU): return PLAY(MatchSpClubFinalLeague);
            case ACTION(SPCLUB_MATCH_FINAL_CUP_MENU): return PLAY(MatchSpClubFinalCup);
            case ACTION(SPLOSER_ENTRY): return void(send<MatchSpLoserCupEntryRequest>(1));
            case ACTION(SPLOSER_MATCH_MENU): return PLAY(MatchSpLoserCup);
            case ACTION(SPNATIONAL_COUNTRY_SELECT): return void(send<MatchSpNationalCountrySetRequest>(1, 1));
            case ACTION(SPNATIONAL_HEADCOACH_SELECT): return void(send<MatchSpNationalHeadcoachSetRequest>(102));
            case ACTION(SPNATIONAL_PLAYER_SELECT): return void(send<MatchSpNationalTeamEditMenuRequest>());
            case ACTION(SPNATIONAL_EDIT_MENU): return void(send<MatchSpNationalQualifyEntryRequest>());
            case ACTION(SPNATIONAL_MATCH_QUALIFY_MENU): return PLAY(MatchSpNationalQualify);
            case ACTION(SPNATIONAL_MATCH_FINAL_LEAGUE_MENU): return PLAY(MatchSpNationalFinalLeague);
            case ACTION(SPNATIONAL_MATCH_FINAL_CUP_MENU): return PLAY(MatchSpNationalFinalCup);
            case ACTION(ZIZAV_LEAGUE_ENTRY): return void(send<ZIzavMatchLeagueEntryRequest>(club().club->league_id, 11));
            case ACTION(ZIZAV_LEAGUE_MATCH): skipLeague(wins); return PLAY(ZIzavMatchLeague);
            case ACTION(ZIZAV_CROWNS_CUP_ENTRY):
            // These cups need no entry request; the first match is played straight from the entry.
            case ACTION(ZIZAV_CROWNS_CUP_MATCH): return PLAY(ZIzavMatchCrownsCup);
            case ACTION(ZIZAV_ZEVAZA_ENTRY):
            case ACTION(ZIZAV_ZEVAZA_QUALIFY_MENU): return PLAY(ZIzavMatchZevazaQualify);
            case ACTION(ZIZAV_ZEVAZA_FINAL_CUP_MENU): return PLAY(ZIzavMatchZevazaFinalCup);
            case ACTION(ZIZAV_YEAR_END_PAY_SALARY): return void(send<ZIzavYearEndPaySalaryExecRequest>());
            // Asking for this club's home right after the review is what leads on to the next
            // league entry. Without the call to action(), the next step would have to do it.
            case ACTION(ZIZAV_YEAR_END_VIEW_RESULT): review = send<ZIzavYearEndResultViewRequest>(); return void(action());
            default: FAIL() << "unknown action";
        }
    }

    void playYear() {
        // A failed check ends the loop as well, since a step that gets nowhere would otherwise be
        // repeated for ever.
        for (int year = club().club->year; club().club->year == year && !HasFailure();) step();
    }
    // Lets weeks pass until the given one comes round. A week that already lies behind is reached
    // in the next year, so skipTo(0) ends the season. The week must exist in the calendar, or the
    // loop has no end.
    void skipTo(int week) {
        change([&] {
            // Entering a league takes a sponsor, and no entry is sent on this way, so the year's
            // sponsor is marked as settled by hand.
            club().sponsor_year = club().club->year;
            while (club().week != week) nextWeek(club(), world.master());
        });
    }
    void openSecondCareer() {
        // The main career has to come this far before the second one opens. The weeks are skipped
        // while mode is still Main; after the change, skipTo() and club() mean the second club.
        skipTo(10);
        mode = Mode::Second;
        // The first visit to its home makes the second club the one that shared calls serve.
        action();
    }
    void strengthenBy(int points) {
        change([&] { strengthen(club(), world.master(), points); });
    }

    World world{files::dataFolder() + "/worlds"};
    Mode mode = Mode::Main;
    bool wins = true;
    // Actions that a home has named as due, whether or not they were carried out afterwards.
    std::set<int> seen;
    std::vector<int> trophies;
    Ref<ZIzavYearEndResultViewResponse> review;
};

}  // namespace

TEST_F(Careers, aClubWinsItsLeagueTheCupAndTheWorldAndGoesUp) {
    change([&] { club().seasons.clear(); });  // or it would know greater leagues
    int league = club().club->league_id;
    strengthenBy(kUnbeatable);
    playYear();
    EXPECT_EQ(trophies, (std::vector<int>{GameDef::MATCH_CATEGORY_SCHE_LEAGUE, GameDef::MATCH_CATEGORY_SCHE_CUP,
                            GameDef::MATCH_CATEGORY_SP_CLUB_FINAL_CUP}));
    EXPECT_FALSE(seen.contains(ACTION(SPLOSER_ENTRY)));
    EXPECT_EQ(action(), ACTION(LEAGUE_ENTRY));

    auto review = send<TeamInfo::TeamInfoLastYearResultFromDramaRequest>(1);
    ASSERT_EQ(review->cup_result_list.size(), 2);
    EXPECT_EQ(review->cup_result_list[0]->cup_id, 1);
    EXPECT_EQ(review->cup_result_list[1]->cup_id, 0) << "the world's is not among the cups";
    EXPECT_EQ(review->cup_result_list[1]->result, "優勝");
    EXPECT_EQ(review->league_reveal->league_ids[0], league + 1);
    // A new year has begun, but no league is entered yet. The refusals must leave that as it is,
    // because the proper entry below still has to succeed. The next opponent's emblem turns from 0
    // to a country with that entry, which shows when the rivals are settled.
    EXPECT_THROW(send<MatchLeagueMatchExecRequest>(), Refusal) << "not before a league is entered";
    EXPECT_THROW(send<MatchLeagueEntryRequest>(league + 2, 1), Refusal);
    EXPECT_THROW(send<MatchLeagueEntryRequest>(league + 1, 6), Refusal) << "the greatest sponsors want a greater league";
    EXPECT_EQ(weekOf(club(), 1).npc_emblem_country_id, 0) << "nor is an opponent known";

    send<MatchLeagueEntryRequest>(league + 1, 1);
    EXPECT_EQ(action(), ACTION(LEAGUE_MATCH));
    EXPECT_NE(weekOf(club(), 1).npc_emblem_country_id, 0);
}

TEST_F(Careers, theSeasonsEndIsToldAgainUntilItsReviewLeadsHome) {
    constexpr int kHome = GameDef::DRAMA_PLAY_PHASE_HOME;
    skipTo(0);
    for (const char* start : {"first", "after a game that closed during the story"}) {
        SCOPED_TRACE(start);
        // Asking for the story does not use it up: the second pass gets the same answer as the
        // first, as a player would after a restart.
        auto story = send<User::UserDramaPlayRequest>(0, kHome);
        EXPECT_TRUE(story->is_call_lastyear_result);
        EXPECT_FALSE(story->drama_play_phase_list.contains(kHome));
    }
    // The review and then the home are what use up the story. After both, nothing is left to tell
    // and the request is refused.
    send<TeamInfo::TeamInfoLastYearResultFromDramaRequest>(kHome);
    send<Common::HomeRequest>(0);
    EXPECT_THROW(send<User::UserDramaPlayRequest>(0, kHome), Refusal);
}

TEST_F(Careers, aClubAtTheBottomHasTheLosersCup) {
    // The two settings pull in opposite directions on purpose: skipLeague() puts the club last in
    // its league whatever its strength, and the strength then wins it the cup for losers.
    wins = false;
    strengthenBy(kUnbeatable);
    while (action() != ACTION(CUP_ENTRY)) step();
    // Turns down the cup instead of entering it. That is why the list of trophies has a single
    // entry and no cup match was seen.
    send<User::UserEntrySkipStepMatchIdxRequest>();
    playYear();
    EXPECT_EQ(trophies, std::vector<int>{GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE});
    EXPECT_FALSE(send<User::ClubhouseBackgroundRequest>()->clubhouse_background_list.last()->is_lock) << "it has won a cup";
    EXPECT_FALSE(seen.contains(ACTION(CUP_MATCH)) || seen.contains(ACTION(SPCUP_QUALIFY_ENTRY)));
}

TEST_F(Careers, whoFailsToQualifyForTheWorldsCupWasNotInItsGroups) {
    strengthenBy(kUnbeatable);
    while (action() != ACTION(SPCLUB_MATCH_QUALIFY_MENU) && !HasFailure()) step();
    // After the 400 points from above, this leaves the club 400 below its first strength, so it
    // loses in the qualifying round it has just reached.
    strengthenBy(-2 * kUnbeatable);
    playYear();
    auto review = send<TeamInfo::TeamInfoLastYearResultFromDramaRequest>(1);
    // The second row is the world's cup, after the one for the domestic cup. Its text says that
    // the club went out in qualifying, not in the groups.
    EXPECT_EQ(review->cup_result_list.get(1)->result, "予選敗退");
}

TEST_F(Careers, theWayHomeTellsWhetherTheClubGoesOnFromItsGroup) {
    constexpr int kHome = GameDef::DRAMA_PLAY_PHASE_HOME;
    // Plays stories as long as the home has some to tell and collects their titles. It comes to an
    // end because a story that was told leaves the home's list.
    auto told = [&] {
        std::set<std::string> titles;
        while (send<Common::HomeRequest>()->drama_play_phase_list.contains(kHome))
            titles.insert(std::string(send<User::UserDramaPlayRequest>(0, kHome)->play_drama->title));
        return titles;
    };

    strengthenBy(kUnbeatable);
    while (action() != ACTION(SPCLUB_MATCH_QUALIFY_MENU) && !HasFailure()) step();
    // The title means "on to the next stage". It must be missing while the qualifying matches are
    // still due and appear once they are over.
    EXPECT_FALSE(told().contains("次のステージへ"));
    while (action() == ACTION(SPCLUB_MATCH_QUALIFY_MENU) && !HasFailure()) step();
    EXPECT_TRUE(told().contains("次のステージへ"));

    // Now the club is to fail in its group, which has the other title, "out at this point".
    strengthenBy(-2 * kUnbeatable);
    while (action() == ACTION(SPCLUB_MATCH_FINAL_LEAGUE_MENU) && !HasFailure()) step();
    EXPECT_TRUE(told().contains("ここで敗退"));
    EXPECT_TRUE(told().empty()) << "each is told once";
}

TEST_F(Careers, aWeekCostsWhatTheCalendarNames) {
    // Takes the cost that the home names and tries the request with one point less, then with
    // exactly that much. The first must be refused without a week passing, the second must leave
    // 0, so a wrong price shows in either direction.
    auto expectCost = [&]<class Request>(Request request) {
        if constexpr (requires { request.auto_order; }) request.auto_order = 1;  // somebody may be hurt by now
        int named = send<Common::HomeRequest>()->sche_en_recovery_info->need_sche_en;
        int week = club().week;
        change([&] { club().resource->sche_en = named - 1; });
        EXPECT_THROW(ask(world, request), Refusal);
        EXPECT_EQ(club().week, week);
        change([&] { club().resource->sche_en = named; });
        ask(world, request);
        EXPECT_EQ(send<Common::HomeRequest>()->resource->sche_en, 0);
    };

    // The opposite case: the home names a cost of 0, and the request must go through with no
    // energy at all.
    auto expectFree = [&]<class Request>(Request request) {
        EXPECT_EQ(send<Common::HomeRequest>()->sche_en_recovery_info->need_sche_en, 0);
        change([&] { club().resource->sche_en = 0; });
        EXPECT_NO_THROW(ask(world, request));
    };

    expectCost(MatchLeagueMatchExecRequest());
    skipTo(30);
    expectFree(MatchCupEntryRequest(1));
    expectCost(MatchCupMatchExecRequest());
    skipTo(34);
    expectFree(User::UserStepCurrentMatchIdxRequest());
    EXPECT_NE(action(), ACTION(NONE)) << "weeks without plans pass together";
    skipTo(44);
    expectFree(User::UserEntrySkipSpMatchRequest(2));
}

TEST_F(Careers, theResultOfACupMatchTellsTheCrowdThatWasSeen) {
    constexpr int kDome = 10003;  // which no cup fills
    strengthenBy(kUnbeatable);
    skipTo(30);
    change([&] {
        // In a house that is never full, the share of taken seats stays below 100, so a density
        // that is merely set to full would not pass.
        savedTown(world).tiles[0]->cur_tile_id = kDome;
        club().league[0]->standing->rank = 1;  // more come than to other clubs
    });
    send<MatchCupEntryRequest>(1);

    int atHome = 0;
    while (action() == ACTION(CUP_MATCH)) {
        step();
        auto& prize = *world.played->result->match_prize;
        auto& header = *world.played->replay->header;
        // Just the club's own home matches are compared; matches away and those that end with a
        // trophy are passed over.
        if (world.played->own || header.is_trophy_scene) continue;
        ++atHome;
        EXPECT_EQ(prize.audience_num * 100 / prize.audience_max, header.audience_density);
    }
    // The draw decides who plays at home. Without this check, the test would also pass if the
    // comparison above had not run once.
    EXPECT_GT(atHome, 0);
}

TEST_F(Careers, aSubstituteStandsInForWhoIsHurtAndAllOthersKeepTheirPlaces) {
    constexpr int kHurt = 9;
    // A copy, because the list is changed below while the club's own line-up must stay as it is.
    auto members = club().decks[0]->player_uid_list.copy();
    change([&] { world.player(members[kHurt])->inj_week = 2; });
    send<MatchLeagueMatchExecRequest>(1, 0, 1);

    auto team = world.played->result->deck->player_uid_list;
    // Where the new man stood before. He must come from the bench, that is from a place at
    // kStarters or later, and this leaves his own place there free.
    int place = members.indexOf(team[kHurt]);
    ASSERT_GE(place, sandbox::kStarters);
    EXPECT_FALSE(members.contains(team[place])) << "a reserve takes the free place on the bench";
    // With the two changed places carried over, the old list must equal the new one. This proves
    // that nobody else was moved.
    members[kHurt] = team[kHurt];
    members[place] = team[place];
    EXPECT_TRUE(std::ranges::equal(team, members));
}

TEST_F(Careers, whoIsHurtStaysAwayUntilHeHasRecovered) {
    constexpr int kPlace = 9;
    int64_t uid = club().decks[0]->player_uid_list[kPlace];
    auto weeks = [&]() -> int& { return world.player(uid)->inj_week; };
    change([&] { weeks() = 2; });

    auto menu = send<MatchLeagueMenuRequest>();
    EXPECT_TRUE(menu->exists_unavailable_list[0]);
    EXPECT_TRUE(menu->match_auto_deck_info_list[0]->dialog_list[0]->info_msg.contains(world.player(uid)->name));
    // The last field lets the staff replace who can't play. With 0 the match is refused because of
    // the injured player, with 1 the same match goes ahead.
    EXPECT_THROW(send<MatchLeagueMatchExecRequest>(1, 0, 0), Refusal);

    send<MatchLeagueMatchExecRequest>(1, 0, 1);
    // The line-up that played is kept with the match, apart from the club's own, in which the
    // injured player keeps his place.
    int64_t standIn = world.played->result->deck->player_uid_list[kPlace];
    EXPECT_NE(standIn, uid);
    EXPECT_EQ(club().decks[0]->player_uid_list[kPlace], uid) << "his place waits for him";

    // Looks for his name in the reports as it is written in the current language. The loop below
    // changes the language after the match, so a text stored at the time of the match would fail
    // in one of the two.
    auto isReported = [&] {
        auto reports = send<User::UserSecretaryInfoListRequest>()->secretary_info_list;
        String name = translated(world.player(uid)->name, world.language());
        return reports.find([&](auto& one) { return one->msg.contains(name); }) != nullptr;
    };
    for (int language : {kEnglish, kJapanese}) {
        world.setLanguage(language);
        EXPECT_TRUE(isReported()) << "in the language of today, not of the match";
    }
    EXPECT_EQ(weeks(), 1);

    send<MatchLeagueMatchExecRequest>(1, 0, 1);
    EXPECT_EQ(weeks(), 0);
    // Two matches have used up the two weeks, so he is back in his place in the third, and the
    // report about him is gone.
    send<MatchLeagueMatchExecRequest>(1, 0, 1);
    EXPECT_EQ(world.played->result->deck->player_uid_list[kPlace], uid);
    EXPECT_FALSE(isReported());

    change([&] { weeks() = 3; });
    int coins = club().resource->coin;
    // The menu has a note for each combination of the two settings, if there is something to say.
    // No value means that there is no note, 0 that a note is shown but the match may be played,
    // and another value that it may not.
    auto isForbidden = [&] {  // to who has both settings on
        auto notes = send<MatchLeagueMenuRequest>()->match_auto_deck_info_list[0]->dialog_list;
        auto* note = notes.find([](auto& one) { return one->is_auto_injury && one->is_auto_order; });
        return note ? std::optional((*note)->disable_match) : std::nullopt;
    };
    EXPECT_EQ(isForbidden(), std::nullopt) << "nothing speaks against it";
    // Without money he can't be healed, which is worth a note. The match is still allowed, because
    // the other setting has him replaced.
    change([&] { club().resource->coin = 0; });
    EXPECT_EQ(isForbidden(), 0) << "he is told, and may play";
    change([&] { club().resource->coin = coins; });
    // Paid healing ends the whole three weeks at once.
    EXPECT_LT(send<Team::TeamPlayerInjuryRecoveryRequest>(uid, 1)->resource->coin, coins);
    EXPECT_EQ(weeks(), 0);
}

TEST_F(Careers, theSecondCareersListSaysWhoCantBeSold) {
    openSecondCareer();
    auto unsalable = send<ZIzavTeam::ZIzavTeamPlayerListRequest>()->unsalable_u_ids;
    for (auto& deck : club().decks)
        for (int64_t member : deck->player_uid_list) EXPECT_TRUE(unsalable.contains(member));
}

TEST_F(Careers, theBenchStepsInWhenThereAreNoReserves) {
    constexpr int kPlace = 4;
    int64_t uid = club().decks[0]->player_uid_list[kPlace];
    change([&] {
        // A pos_idx of 0 marks players outside the line-up. With all of them and one starter
        // suspended, a replacement can come from nowhere but the bench.
        for (auto& player : club().players) player->sus_match = player->pos_idx == 0 || player->uniq_id == uid;
    });
    send<MatchLeagueMatchExecRequest>(1, 0, 1);
    EXPECT_NE(world.played->result->deck->player_uid_list[kPlace], uid);
}

TEST_F(Careers, theStaffHealsBeforeAMatchOfTheArena) {
    int64_t uid = club().decks[0]->player_uid_list[9];
    change([&] { world.player(uid)->inj_week = 2; });
    NpcArena::NpcArenaEventMatchExecRequest exec;
    exec.arena_id = 1;
    EXPECT_THROW(ask(world, exec), Refusal);
    // Unlike a league match, which puts a substitute in his place for the day, this setting really
    // ends the injury: no week is left after the match.
    exec.auto_recovery = 1;
    ask(world, exec);
    EXPECT_EQ(world.player(uid)->inj_week, 0);
}

TEST_F(Careers, noEventPromisesReservesWhoDontCome) {
    // A suspension, not an injury, so healing would not help in either match and the difference
    // lies in the reserves alone.
    change([&] { world.player(club().decks[0]->player_uid_list[9])->sus_match = 1; });
    auto isForbidden = [](const auto& menu) {  // to who lets the staff replace players, but not heal them
        // The result of find() is used without a check, so both menus must have a note for this
        // combination of settings.
        auto notes = menu->match_auto_deck_info_list[0]->dialog_list;
        return (*notes.find([](auto& one) { return !one->is_auto_injury && one->is_auto_order; }))->disable_match;
    };

    ask(world, Event::EventTrialTowerTopRequest());
    EXPECT_TRUE(isForbidden(ask(world, Event::EventTrialTowerMatchMenuRequest(1, 0))));
    EXPECT_FALSE(isForbidden(send<MatchLeagueMenuRequest>()));
}

TEST_F(Careers, theSecondClubsMoneyIsToldWithItsPlayers) {
    openSecondCareer();
    change([&] { club().resource->coin = 85'000; });
    EXPECT_EQ(send<ZIzavTeam::ZIzavTeamTopRequest>()->zizav_coin, 85'000);
    EXPECT_EQ(send<ZIzavTeam::ZIzavTeamPlayerListRequest>()->zizav_coin, 85'000);
}

TEST_F(Careers, theSponsorPaysForHisMissionAndTheStoryTellsTheRealSeason) {
    for (bool isTop : {true, false}) {
        SCOPED_TRACE(isTop);
        // The second pass starts in the year after the first, which skipTo(0) at the end of the
        // loop has opened.
        skipTo(1);
        skipLeague(isTop);
        send<MatchLeagueMatchExecRequest>(1, 1, 1);  // the staff replaces who can't play
        auto prizes = send<MatchLeagueMatchResultRequest>()->match_prize->win_prize_list;
        // The mission's prize comes last in the list, if it was earned. Both are compared as JSON,
        // by content, and must be equal for the first place and differ for the last.
        EXPECT_EQ(wire::toJson(*prizes.last()) == wire::toJson(*world.master().sponsor(1).mission_prize), isTop);

        // Taken before the year ends, because the new season counts its goals from the start
        // again.
        int mostGoals = 0;
        for (auto& player : club().players) mostGoals = std::max(mostGoals, player->stats->seasons[Goals]);

        skipTo(0);
        auto story = [&] { return send<User::UserDramaPlayRequest>(0, GameDef::DRAMA_PLAY_PHASE_HOME)->play_drama->skit; };
        auto end = story()->league_end;
        if (!end) end = story()->league_end;  // a player's burst of form was told first
        EXPECT_EQ(end->mission_clear_flg, isTop);
        EXPECT_EQ(end->best11_list.size(), 11);
        EXPECT_EQ(end->goal->goal_num, mostGoals);
    }
}

TEST_F(Careers, theLeagueCupIsForClubsOfTheUpperLeagues) {
    constexpr int kLowerLeagues = 2, kLeagueCup = 2;
    auto leagues = leaguesOf(club(), world.master());
    // The teams of the two lowest leagues are looked up by their id, so one of them in the cup
    // would be found whatever its strength.
    for (auto& rival : rivalsIn(world, GameDef::MATCH_CATEGORY_SCHE_CUP, kLeagueCup))
        for (int league = 0; league < kLowerLeagues; ++league)
            EXPECT_FALSE(leagues[league].contains(rival->standing->npc_team_id));
}

TEST_F(Careers, cupsAreDrawnAnewEachYearAndClubsAreAsStrongAsInTheirLeague) {
    constexpr int kOpenCup = 1, kChallengeCup = 1;
    auto draw = [&] {
        return rivalsIn(world, GameDef::MATCH_CATEGORY_SCHE_CUP, kOpenCup).map([](auto& club) {
            return club->standing->npc_team_id;
        });
    };
    // Drawing twice in one year gives the same clubs in the same order. The draw follows from the
    // year, not from how often it is asked for.
    auto first = draw();
    EXPECT_TRUE(std::ranges::equal(first, draw()));
    change([&] { ++club().club->year; });
    EXPECT_FALSE(std::ranges::equal(first, draw()));

    // Of the fifteen rivals, every other one stands in the own half of the bracket.
    auto lowest = leaguesOf(club(), world.master())[0];
    std::set<bool> areFromLowest;
    for (int place = 1; place < 15; place += 2) areFromLowest.insert(lowest.contains(first[place]));
    EXPECT_EQ(areFromLowest.size(), 2) << "clubs of both leagues";

    // The strength of each rival in the own league, by its team id. at() throws for an unknown id,
    // so the test also fails if the losers' cup has a club from elsewhere.
    std::map<int, int> grades;
    for (auto& rival : rivalsInLeague(club(), world.master(), club().club->league_id, currentLeague(world).grade))
        grades[rival->standing->npc_team_id] = rival->grade;
    for (auto& rival : rivalsIn(world, GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, kChallengeCup))
        EXPECT_EQ(rival->grade, grades.at(rival->standing->npc_team_id));
}

TEST_F(Careers, aPhotoPlayerWhoIsSoldStandsInTheSeasonsRecordsOnce) {
    // Somebody who may leave: outside the line-up, not locked and not on loan.
    auto player = *club().players.find([](auto& one) { return !one->pos_idx && !one->f_lock && !one->is_loan; });
    change([&] {
        player->stats->seasons = player->stats->totals = {10, 60, 3, 1};
        // He could enter the records in two ways, when his photo is withdrawn and when he leaves
        // the club. The search below must find him once, not twice.
        photosOf(world).slots[0] = player->uniq_id;
        withdrawPhotoPlayer(world, 0);
        retire(world, {player->uniq_id}, 0);
    });
    auto isHe = [&](auto& one) { return one->uniq_id == player->uniq_id; };
    EXPECT_EQ(everybodyOf(club()).where(isHe).size(), 1);
}

TEST_F(Careers, anArenaPaysItsBestPrizesOnceAndGoesByTheClubsBestLineUp) {
    constexpr int kLap = 2000, kFirstEvent = 100 + GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA;
    send<Common::HomeRequest>();
    int grade = club().best_grade;
    // Weakens today's line-ups after the best grade has been noted. The arena must still go by the
    // best one, so a club can't get easier rivals by lining up a weak team.
    change([&] {
        for (auto& deck : club().decks) deck->team_grade = 1;
    });

    NpcArena::NpcArenaEventTopRequest top;
    top.event_id = kFirstEvent;
    // The list of prizes starts again after each lap of 2000 points. The prize that is a player
    // stands in the first lap alone; at 2000 and 4000 points the list still ends at 2000 but has
    // no player.
    for (int points : {0, kLap, 2 * kLap}) {
        if (points) change([&] { world.ofAccount<SavedNpcArena>().event->points = points; });
        auto prizes = ask(world, top)->gauge_prize_list;
        auto isPlayer = [](auto& prize) { return prize->prize_cell_list[0]->prize->type == GameDef::PRIZE_TYPE_PLAYER; };
        EXPECT_EQ(bool(prizes.find(isPlayer)), points == 0);
        EXPECT_EQ(prizes.last()->need_pt, kLap);
    }
    EXPECT_EQ(world.ofAccount<SavedNpcArena>().event->base_grade, grade);
}

TEST_F(Careers, aCupKeepsWhatItsSpectatorsPay) {
    skipTo(30);
    strengthenBy(kUnbeatable);
    step();
    // Only a match at home could bring in money from spectators, so at least one must have been
    // played for the zeros to mean something.
    int homeMatches = 0;
    while (action() == ACTION(CUP_MATCH)) {
        step();
        auto result = send<MatchCupMatchResultRequest>();
        homeMatches += world.played->own == 0;
        EXPECT_EQ(result->match_prize->audience_price, 0);
    }
    EXPECT_GT(homeMatches, 0);
}

TEST_F(Careers, aCupLeadsHomeWhenTheEnergyForItsNextRoundIsMissing) {
    constexpr int kOfARound = 10;
    skipTo(30);
    strengthenBy(kUnbeatable);
    step();
    for (int rounds : {2, 1}) {
        // A round costs 10. With 20, the first round leaves 10, enough to go straight on. With 10,
        // the next one leaves nothing and the result leads home, although the club is still in the
        // cup.
        change([&] { club().resource->sche_en = rounds * kOfARound; });
        MatchCupMatchExecRequest exec;
        exec.auto_order = 1;  // the first round may have hurt somebody
        ask(world, exec);
        EXPECT_EQ(send<MatchCupMatchResultRequest>()->is_cup_continue, rounds > 1);
    }
    EXPECT_EQ(action(), ACTION(CUP_MATCH));
}

TEST_F(Careers, aLostCupMatchEndsTheCup) {
    skipTo(30);
    strengthenBy(-kUnbeatable);
    // The first step enters the cup, the second loses its first match.
    step();
    step();
    EXPECT_FALSE(send<MatchCupMatchResultRequest>()->is_cup_continue);
    EXPECT_EQ(action(), ACTION(NONE));
    // The cup begins with sixteen clubs, so whoever loses at once is among the last 16. Neither
    // another match nor a new entry is possible then.
    EXPECT_EQ(weekOf(club()).compe_result, GameDef::MATCH_CUP_RESULT_TYPE_TOP16);
    EXPECT_THROW(send<MatchCupMatchExecRequest>(), Refusal);
    EXPECT_THROW(send<MatchCupEntryRequest>(1), Refusal);
}

TEST_F(Careers, theNationalTeamPlaysInTheClubsPlace) {
    strengthenBy(kUnbeatable);
    skipTo(0);
    action();
    skipTo(35);
    // A copy of the line-up and of one player as text. The national team takes the club's place
    // for some weeks, and afterwards both must be exactly as before.
    auto before = wire::toJson(*club().decks[0]) + wire::toJson(*club().players[0]);
    String name = club().club->club_name;
    while (trophies.empty() && club().week < 44 && !HasFailure()) step();
    EXPECT_EQ(trophies, std::vector<int>{GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_CUP});

    // Relies on the constants following one another without a gap, from the choice of the country
    // to the final: each number between them must have been due once.
    for (int due = ACTION(SPNATIONAL_COUNTRY_SELECT); due <= ACTION(SPNATIONAL_MATCH_FINAL_CUP_MENU); ++due)
        EXPECT_TRUE(seen.contains(due)) << due;
    auto result = send<MatchSpNationalFinalCupMatchResultRequest>();
    EXPECT_EQ(result->team_info_home->emblem_country_type, GameDef::TEAM_SYMBOL_TYPE_FLAG);
    EXPECT_GT(result->country->level, 1);
    EXPECT_EQ(result->country->win_count, 1);
    EXPECT_EQ(wire::toJson(*club().decks[0]) + wire::toJson(*club().players[0]), before);
    EXPECT_EQ(club().club->club_name, name);
    EXPECT_THROW(send<MatchSpNationalCountrySetRequest>(1, 16), Refusal);
}

TEST(FirstLeagues, haveWeakerAndStrongerRivals) {
    // Must be set before create(), which founds the club. It holds for the whole process, so it
    // also reaches tests that run later.
    setenv("PALVO_NEW_CLUB", "small", 1);
    World world(files::dataFolder() + "/worlds");
    world.create();
    auto expectBoth = [](const Career& club, const Array<Ref<LeagueClub>>& rivals) {
        int own = club.decks[0]->team_grade;
        EXPECT_TRUE(rivals.find([&](auto& rival) { return rival->grade < own; }));
        EXPECT_TRUE(rivals.find([&](auto& rival) { return rival->grade > own; }));
    };
    expectBoth(world.career(), rivalsIn(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, 1));
    expectBoth(world.career(Mode::Second), rivalsOfTier(world, 1));
}

TEST(Knockouts, haveOneWinnerWhateverTheirSize) {
    // With 30 teams, which is no power of two, some team has to pass a round without a match. This
    // size tests what the other two can't.
    for (int size : {4, 16, 30}) {
        Array<Ref<LeagueClub>> teams(0);
        for (int i = 0; i < size; ++i) teams.add(entrantOf(Common::SSvClubTeamBase(), 10));
        teams.last()->standing->is_npc = 0;
        auto stage = newKnockout(teams);

        std::set<int> losers;
        for (int day = 0; day < daysOf(*stage); ++day) {
            Round round = matchesOf(*stage, day);
            playDay(*stage, round, uint64_t(size));
            for (auto& match : round) {
                // Goals and penalties are added up, so a drawn match must have been decided on
                // penalties.
                EXPECT_NE(match->goal_h + match->goal_pk_h, match->goal_a + match->goal_pk_a);
                // The sum of both places less the winner's is the loser's: 3 + 7 - 7 = 3. insert()
                // reports false for a place already there, so a team that loses twice fails the
                // test.
                EXPECT_TRUE(losers.insert(match->team_idx_h + match->team_idx_a - winnerOf(*match)).second);
            }
        }

        // Everybody but one has lost exactly once, 29 of 30 teams for example, and the last winner
        // in the bracket is the one who is missing.
        EXPECT_EQ(int(losers.size()), size - 1);
        EXPECT_FALSE(losers.contains(stage->bracket.last()->team_idx_win));
    }
}

// ---- The second career

TEST_F(Careers, theSecondWinsBothCupsAndLeavesTheFirstAlone) {
    EXPECT_EQ(send<ZIzavCommon::ZIzavHomeRequest>()->is_return_kld_home, 1);
    openSecondCareer();
    // Taken after the second career has been opened, because opening it lets weeks pass in the
    // main one. From here on, a whole year of the second must not change the first.
    auto main = wire::toJson(world.career(Mode::Main));
    strengthenBy(kUnbeatable);
    playYear();
    EXPECT_EQ(trophies, (std::vector<int>{GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, GameDef::MATCH_CATEGORY_ZIZAV_CROWNS,
                            GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_FINAL}));
    for (int due = ACTION(ZIZAV_LEAGUE_ENTRY); due <= ACTION(ZIZAV_YEAR_END_PAY_SALARY); ++due)
        EXPECT_TRUE(seen.contains(due)) << due;
    EXPECT_EQ(review->cup_result_list.size(), 2);
    EXPECT_EQ(wire::toJson(world.career(Mode::Main)), main);

    auto tasks = send<ZIzavMatchLeagueTaskListRequest>();
    // The id of some club whose first mission is done. After this year with its trophies there
    // must be one, as the result is used without a check.
    int beaten = (*tasks->match_mission_list.find([](auto& one) { return one->mission_list[0]->clear_flg; }))->team_id;
    int coins = club().resource->coin;
    EXPECT_GT(send<ZIzavMatchLeagueTaskReceiveRequest>(beaten, 1)->resource->coin, coins);
    // A reward that was paid out can't be claimed again.
    EXPECT_THROW(send<ZIzavMatchLeagueTaskReceiveRequest>(beaten, 1), Refusal);
    EXPECT_THROW(send<ZIzavUnlockRequest>(11), Refusal);
    send<ZIzavUnlockRequest>(2);
    EXPECT_TRUE(send<ZIzavTeamPlayerSlotFromKldListRequest>()->slot_list[1]->is_unlock);
}

TEST_F(Careers, eachClubHasItsOwnCoaches) {
    openSecondCareer();
    int first = deckOf(world.career(Mode::Main), 0)->hc_id;
    int other = club().headcoaches[1]->id;
    // Both careers use the same call for the coaches, and it serves the club whose home was seen
    // last. The home request before it is therefore what the test is about, not a mere
    // preparation.
    send<ZIzavCommon::ZIzavHomeRequest>();
    send<ZIzavTeam::ZIzavTeamHeadcoachChangeRequest>(other);
    EXPECT_EQ(send<Team::TeamHeadcoachListRequest>(1)->hc_id, other);
    send<Common::HomeRequest>();
    EXPECT_EQ(send<Team::TeamHeadcoachListRequest>(1)->hc_id, first);
    // If both clubs had the same coach by chance, the checks above would prove nothing.
    EXPECT_NE(first, other);
}

TEST_F(Careers, whoHasWonTheCrownRestsInItsFirstWeek) {
    constexpr int kFirstWeek = 19;
    openSecondCareer();
    // Writes the title into the records directly, which spares the test a whole year of play.
    change([&] { honourOf(world, GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, 1).wins = 1; });
    skipTo(kFirstWeek);
    EXPECT_EQ(action(), ACTION(NONE));
    step();
    EXPECT_EQ(club().week, kFirstWeek + 1);
    // The week without a match is kept in the calendar as one that a seeded club skips, and the
    // next one already names an opponent.
    EXPECT_EQ(weekOf(club(), kFirstWeek).cell_type, GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH_SEED);
    EXPECT_EQ(action(), ACTION(ZIZAV_CROWNS_CUP_MATCH));
    EXPECT_FALSE(weekOf(club()).npc_team_name.empty());
    step();
}

TEST_F(Careers, whoWonTheCrownLongAgoHasNoRest) {
    constexpr int kFirstWeek = 19;
    openSecondCareer();
    change([&] {
        Honour& honour = honourOf(world, GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, 1);
        honour.wins = 1;
        // The second career starts in year 1, so this gives -1. That is harmless, as what counts
        // is that the title lies two years back, too far for the rest.
        honour.won_year = club().club->year - 2;
    });
    skipTo(kFirstWeek);
    EXPECT_NE(action(), ACTION(NONE));
}

TEST_F(Careers, theWorldsCupsShowGradesThatHaveNames) {
    // From the highest league the rivals are at their strongest, which is where a grade could run
    // past the last one that has a mark.
    change([&] { club().club->league_id = world.master().c4->MatchLeague.size(); });
    auto cups = send<MatchSpClubQualifyListRequest>()->sp_club_cup_info_list;
    EXPECT_EQ(cups.size(), 2);
    for (auto& cup : cups) {
        EXPECT_FALSE(SSvExt::gradeMark(cup->ave_grade).empty());
        for (auto& rival : cup->join_npc_team_list) EXPECT_FALSE(SSvExt::gradeMark(rival->grade).empty());
    }
}

TEST_F(Careers, theWorldsCupIsNoEasierForAClubThatStepsDown) {
    auto grade = [&] { return send<MatchSpClubQualifyListRequest>()->sp_club_cup_info_list[0]->ave_grade; };
    int highest = world.master().c4->MatchLeague.size();
    // Sets the league of today and that of the last season. Afterwards just today's goes down to
    // 1, and the grade stays the same, because the past still counts.
    change([&] { club().club->league_id = club().seasons.last()->league_result->league_id = highest; });
    int before = grade();
    change([&] { club().club->league_id = 1; });
    EXPECT_EQ(grade(), before);
}

TEST_F(Careers, theSecondClubBeginsAmongItsLikes) {
    openSecondCareer();
    auto& tiers = world.master().c4->ZizavMatchLeague;
    int grade = club().decks[0]->team_grade;
    // The own line-up may differ from the lowest tier's average by one grade at most, while the
    // second tier must be more than one above it.
    EXPECT_NEAR(grade, tiers[0]->ave_grade, 1);
    EXPECT_GT(tiers[1]->ave_grade, grade + 1);
    EXPECT_GT(tiers[2]->ave_grade, tiers[1]->ave_grade);

    auto& first = club().league[opponentIn(*roundOf(club())[0], 0)];
    // The club itself is in this list too, so it is at least as strong as its first opponent.
    for (auto& other : club().league) EXPECT_GE(other->grade, first->grade) << "the first match is against the weakest";
}

TEST_F(Careers, theMissionButtonCountsMedalsAndItsBadgeAllThatCanBeClaimed) {
    constexpr int kClubs = 10;
    openSecondCareer();
    change([&] {
        for (int id = 1; id <= kClubs; ++id) {
            auto tasks = New<ClubTasks>();
            tasks->team_id = id;
            // Three cleared missions for each of ten clubs make 30 to claim. The button shows
            // these 30, while the badge must show more, as it also counts what the medals can
            // open.
            tasks->cleared = {0, 1, 2};
            world.ofAccount<SavedTasks>().clubs.add(tasks);
        }
    });
    auto home = send<ZIzavCommon::ZIzavHomeRequest>();
    auto& badge = rowOf(home->menu_badge_list, &SSvMenuBadge::menu_badge_type, GameDef::MENU_BADGE_TYPE_HOME_MISSION);
    EXPECT_EQ(home->mission_comp_num, 3 * kClubs);
    EXPECT_GT(badge.info->num, 3 * kClubs) << "medals also open something";

    send<ZIzavUnlockRequest>(1);
    home = send<ZIzavCommon::ZIzavHomeRequest>();
    auto& office = rowOf(home->menu_badge_list, &SSvMenuBadge::menu_badge_type, GameDef::MENU_BADGE_TYPE_GLOBAL_HR);
    EXPECT_EQ(office.info->num, 0) << "the larger stadium is nothing that this staff office leads to";
}

TEST_F(Careers, clubsGoUpAndDownThreeTiers) {
    openSecondCareer();
    // Starting in tier 1, two first places lead to 2 and 3. A third one changes nothing, since
    // there is no higher tier, and a last place leads back to 2.
    for (auto [isTop, tier] : {std::pair{true, 2}, {true, 3}, {true, 3}, {false, 2}}) {
        step();
        skipLeague(isTop);
        // Goes to the last week, in which the salaries are due. The money for them is put in by
        // hand, so that playYear() gets to the review whatever the club has earned.
        skipTo(weeksOf(club()) - 1);
        change([&] { club().resource->coin = totalSalary(world); });
        playYear();
        EXPECT_EQ(club().club->league_id, tier);
        EXPECT_EQ(club().league.size(), 10);
        EXPECT_EQ(review->league_result_list[1]->division_up_list.size(), 2);
        EXPECT_EQ(review->league_result_list[1]->division_down_list.size(), 2);
    }
    // The review was already seen in playYear(). Four years from year 1 make year 5, and seeing it
    // once more must not add another.
    send<ZIzavYearEndResultViewRequest>();
    EXPECT_EQ(club().club->year, 5) << "looking back twice ends one year";
}

TEST_F(Careers, theSecondOnesYearEndsWithStories) {
    openSecondCareer();
    step();
    skipTo(weeksOf(club()) - 2);
    EXPECT_TRUE(send<ZIzavCommon::ZIzavHomeRequest>()->zizav_drama_play_phase_list.empty());

    // This step brings the club into its last week, and only then has the home a story to tell.
    step();
    EXPECT_EQ(send<ZIzavCommon::ZIzavHomeRequest>()->zizav_drama_play_phase_list.get(0), GameDef::ZIZAV_DRAMA_PLAY_PHASE_HOME);
    EXPECT_TRUE(send<ZIzavUser::ZIzavUserDramaPlayRequest>(GameDef::ZIZAV_DRAMA_PLAY_PHASE_HOME)->is_call_lastyear_result);
    change([&] { club().resource->coin = totalSalary(world); });
    // Paying the salaries opens the second story. The first one had asked for the look back
    // itself, this one must not.
    int next = send<ZIzavYearEndPaySalaryExecRequest>()->zizav_drama_play_phase_list.get(0);
    EXPECT_EQ(next, GameDef::ZIZAV_DRAMA_PLAY_PHASE_YEAR_END_RESULT);

    auto told = send<ZIzavUser::ZIzavUserDramaPlayRequest>(next);
    EXPECT_FALSE(told->is_call_lastyear_result) << "the look back follows by itself";
    EXPECT_TRUE(told->zizav_drama_play_phase_list.empty());
    // Signing in anew stands for a restart of the game. The review has not been seen yet, so the
    // story before it is offered again.
    change([&] { world.signIn(); });
    EXPECT_EQ(send<ZIzavCommon::ZIzavHomeRequest>()->zizav_drama_play_phase_list.get(0), next) << "the game was closed";

    // The lowest league relegates nobody.
    change([&] { club().league[0]->standing->rank = club().league.size(); });
    auto titleType = [&] { return send<ZIzavUser::ZIzavUserDramaPlayRequest>(next)->play_drama->title_type; };
    EXPECT_EQ(titleType(), GameDef::DRAMA_TITLE_TYPE_POSITIVE);
    change([&] {
        // Puts the club, which is last, into the second tier by exchanging the two lists. The same
        // rank now means going down, and the story changes its title from good to bad.
        std::swap(secondCareer(world).tiers[0], secondCareer(world).tiers[1]);
        world.signIn();
    });
    EXPECT_EQ(titleType(), GameDef::DRAMA_TITLE_TYPE_NEGATIVE);
    send<ZIzavYearEndResultViewRequest>();
    // The home of the main club does not finish the review of the second, which is still due
    // afterwards. Once the second club's own home follows the review, the next action is a league
    // entry.
    send<Common::HomeRequest>();
    EXPECT_EQ(action(), ACTION(ZIZAV_YEAR_END_VIEW_RESULT)) << "a game that was closed shows it again";
    send<ZIzavYearEndResultViewRequest>();
    EXPECT_EQ(action(), ACTION(ZIZAV_LEAGUE_ENTRY));
}

TEST_F(Careers, aClubWithoutMoneyGetsThroughItsYearsEnd) {
    openSecondCareer();
    skipTo(weeksOf(club()) - 1);
    change([&] { club().resource->coin = 0; });
    EXPECT_THROW(send<ZIzavYearEndPaySalaryExecRequest>(), Refusal);
    auto uids = club().players.map([](auto& player) { return player->uniq_id; });
    // A club can't let go of all its players. With two of them the request is accepted, and
    // afterwards the salaries can be met, or playYear() would end with a refusal.
    EXPECT_THROW(send<ZIzavYearEndPlayerRetireRequest>(uids), Refusal);
    uids.resize(2);
    EXPECT_EQ(send<ZIzavYearEndPlayerRetireRequest>(uids)->player_detail_list.size(), 20);
    playYear();
    step();
    // Played directly, since step() would skip to the last round. It shows that the smaller squad
    // can still play a match.
    PLAY(ZIzavMatchLeague);
}

TEST_F(Careers, theExchangeShopServesTheClubWhoseHomeWasSeenLast) {
    constexpr int kSecretsOfAttack = 120, kScoutTicket = 201;
    openSecondCareer();
    auto buy = [&](int market, int64_t good) {
        return ask(world, Shop::MarketBuyExecRequest(
                              {.mode = GameDef::MARKET_VIEW_MODE_NORMAL, .market_id = market, .uniq_id = good, .num = 1}));
    };
    auto main = wire::toJson(world.career(Mode::Main));
    int coins = club().resource->coin;
    EXPECT_EQ(buy(1, kSecretsOfAttack)->resource->coin, coins - 9000);
    EXPECT_THROW(buy(2, kScoutTicket), Refusal) << "this club draws no players";
    EXPECT_EQ(wire::toJson(world.career(Mode::Main)), main);
    // From here on the shop serves the main club, so the ticket that was refused before can be
    // bought. As mode is still Second, club() shows that the second one pays nothing for it.
    send<Common::HomeRequest>();
    buy(2, kScoutTicket);
    EXPECT_EQ(club().resource->coin, coins - 9000);
}

TEST_F(Careers, tenantsAndEquipmentCostRingsInTheMainClubAndMoneyInTheSecond) {
    constexpr int kForMoney = 142, kForRings = 321;  // a good each, for the same machine
    constexpr int kMarket = 1, kMarketOfRings = 3, kMachine = 1, kPrice = 2000;
    openSecondCareer();
    auto buy = [&](int market, int64_t good) {
        return ask(world, Shop::MarketBuyExecRequest(
                              {.mode = GameDef::MARKET_VIEW_MODE_NORMAL, .market_id = market, .uniq_id = good, .num = 1}));
    };

    int coins = club().resource->coin;
    // The same machine has two prices. Each club may use just one of the markets, and the refusals
    // show that it is the club that decides and not what it can afford.
    EXPECT_THROW(buy(kMarketOfRings, kForRings), Refusal);
    EXPECT_EQ(buy(kMarket, kForMoney)->resource->coin, coins - kPrice);
    // Placing the machine works only if the purchase has really put it into this club's stock.
    change([&] { EXPECT_NO_THROW(place(world, GameDef::PRIZE_TYPE_EQUIPMENT, kMachine, false)); });

    send<Common::HomeRequest>();
    // Names the main career outright, because change() would follow mode and give the rings to the
    // second club.
    world.transact(Mode::Main, [&] { world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA) = 100; });
    EXPECT_THROW(buy(kMarket, kForMoney), Refusal);
    EXPECT_NO_THROW(buy(kMarketOfRings, kForRings));
}

TEST_F(Careers, aSetOfTheBuyersLevelsIsSoldToEachClubOnce) {
    constexpr int kMarket = 2, kDrinks = 202;
    auto canBuy = [&] {
        auto pages = ask(world, Shop::ShopCpRequest())->privileges;
        return std::pair(pages[0]->can_buy, pages[1]->can_buy);  // the ticket and the drinks
    };
    auto buyDrinks = [&] {
        ask(world, Shop::MarketBuyExecRequest(
                       {.mode = GameDef::MARKET_VIEW_MODE_NORMAL, .market_id = kMarket, .uniq_id = kDrinks, .num = 1}));
    };

    // Enough purchases for both pages that are looked at. This is kept for the account, while what
    // was already bought is counted for each club: the drinks bought by the second are still there
    // for the main one.
    shopOf(world).bought_cp = kVipLevels[1];
    openSecondCareer();
    EXPECT_EQ(canBuy(), std::pair(0, 1)) << "this club draws no players";
    buyDrinks();
    EXPECT_EQ(canBuy(), std::pair(0, 0));

    send<Common::HomeRequest>();
    EXPECT_EQ(canBuy(), std::pair(1, 1));
    buyDrinks();
    EXPECT_EQ(canBuy(), std::pair(1, 0));
}

TEST_F(Careers, theUsualPriceOfABuyersSetIsThatOfTheShop) {
    constexpr int kProofs = 2, kPriceOfOne = 375000;  // the set of the second level has three gold proofs of awakening
    auto page = ask(world, Shop::ShopCpRequest())->privileges[kProofs];
    // Three proofs at 375000 each make 1125000, the price shown as the usual one.
    EXPECT_EQ(page->original_value, page->items[0]->num * kPriceOfOne);
}

TEST_F(Careers, theShopTellsTheBadgesOfTheClubWhoseHomeWasSeenLast) {
    openSecondCareer();
    auto counts = [](const Array<Ref<SSvMenuBadge>>& badges) {
        std::map<int, int> all;
        for (auto& badge : badges) all[badge->menu_badge_type] = badge->info->num;
        return all;
    };
    auto ofSecond = counts(send<ZIzavCommon::ZIzavHomeRequest>()->menu_badge_list);
    EXPECT_EQ(counts(ask(world, Shop::ShopCpRequest())->menu_badge_list), ofSecond);
    EXPECT_EQ(counts(ask(world, Shop::ShopPremiumPassRequest())->menu_badge_list), ofSecond);

    auto ofMain = counts(send<Common::HomeRequest>()->menu_badge_list);
    // If both clubs had the same badges, the shop could show either and the test would still pass.
    EXPECT_NE(ofMain, ofSecond);
    EXPECT_EQ(counts(ask(world, Shop::ShopCpRequest())->menu_badge_list), ofMain);
}

TEST_F(Careers, aPurchaseIsForTheClubWhoseHomeWasSeenLast) {
    openSecondCareer();
    auto heldBy = [&](Mode which, int item) {
        int held = 0;
        world.transact(which, [&] { held = world.amount(GameDef::PRIZE_TYPE_ITEM, item); });
        return held;
    };
    auto buy = [&](const char* product) {
        RORUR::HttpRequest::InAppPurchase::CompleteIapPurchaseGoogleRequest paid;
        // Both marks are replaced by the product's name, so the receipt also has it as its
        // transaction id. Two different products therefore count as two purchases.
        paid.receipt_data =
            digest::toBase64(std::string(String(R"({"product_id": "$", "transaction_id": "$"})").replace("$", product)));
        ask(world, paid);
    };

    int notesOfMain = heldBy(Mode::Main, kNoteSR);
    int notesOfSecond = heldBy(Mode::Second, kNoteSR);
    buy("palvo.offer.500");
    EXPECT_EQ(heldBy(Mode::Main, kNoteSR), notesOfMain);
    // The offer holds three of these notes, and all three go to the second club.
    EXPECT_EQ(heldBy(Mode::Second, kNoteSR), notesOfSecond + 3);

    int presents = world->presents.size();
    buy("palvo.offer.2000");
    EXPECT_EQ(heldBy(Mode::Second, kGachaTicket), 0) << "this club draws no players";
    // What this club has no use for is not lost: two presents are added, and its own stock of
    // tickets stays at 0.
    EXPECT_EQ(world->presents.size(), presents + 2) << "the tickets wait for the other";
}

TEST_F(Careers, aRentedPlayerIsInOneCareerAtATime) {
    openSecondCareer();
    auto list = send<ZIzavTeamPlayerSlotFromKldListRequest>();
    // Players who may be lent, which leaves out those whom the list itself names as not for rent.
    auto spare = list->need_cost_list.where([&](auto& cost) { return !list->un_rental_u_ids.contains(cost->uid); });
    int64_t uid = spare[0]->uid;
    // Whether he is in the main club and whether he is in the second. Just one of the two may be
    // true at a time, also after a refusal.
    auto whereabouts = [&] { return std::pair(bool(memberOf(world.career(Mode::Main), uid)), bool(memberOf(club(), uid))); };
    EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldSetRequest>(list->un_rental_u_ids[0], 1), Refusal);
    EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldSetRequest>(uid, 2), Refusal) << "a locked slot";
    EXPECT_EQ(send<ZIzavTeamPlayerSlotFromKldSetRequest>(uid, 1)->resource->coin, list->resource->coin - spare[0]->zizav_coin);
    EXPECT_EQ(whereabouts(), std::pair(false, true));
    EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldSetRequest>(spare[1]->uid, 1), Refusal) << "a taken slot";
    EXPECT_THROW(send<HumanRsrc::TeamPlayerSlotFromZIzavSetRequest>(uid, 1), Refusal) << "he can't be lent on";

    constexpr int kAnyPlayer = 1450;
    // A copy of the squad to go back to. The main club is then filled up to its limit, so that
    // there is no place for him to return to, and emptied again afterwards.
    auto atHome = world.career(Mode::Main).players.copy();
    world.transact(Mode::Main, [&] {
        while (world.career().players.size() < kMostPlayers) sign(world, playerOf(world.master(), kAnyPlayer));
    });
    EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid), Refusal) << "his own club is full";
    world.transact(Mode::Main, [&] { world.career().players = atHome; });

    EXPECT_FALSE(send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid)->slot_list[0]->player_detail);
    EXPECT_EQ(whereabouts(), std::pair(true, false));
}

TEST_F(Careers, aRentedPlayerHasWhatTheClubhouseGivesInWhichHeIs) {
    constexpr int kPowerMachine = 1, kCanteen = 6;
    openSecondCareer();
    // Gives a club one piece of the equipment and sets it up, in a transaction of the career that
    // is named and not of the current mode.
    auto equip = [&](Mode where, int equipment) {
        world.transact(where, [&] {
            world.amount(GameDef::PRIZE_TYPE_EQUIPMENT, equipment) = 1;
            place(world, GameDef::PRIZE_TYPE_EQUIPMENT, equipment, false);
        });
    };
    equip(Mode::Main, kCanteen);
    equip(Mode::Second, kPowerMachine);

    auto list = send<ZIzavTeamPlayerSlotFromKldListRequest>();
    int64_t uid = list->need_cost_list.find([&](auto& cost) { return !list->un_rental_u_ids.contains(cost->uid); })->get()->uid;
    // The canteen of the main club adds 50 to mentality, the machine of the second adds 20 to
    // power. While he is lent, he must have the 20 and not the 50, and on his return the other way
    // round.
    auto gains = [&](Mode where) {  // power and mentality
        world.transact(where, [&] { world.catchUp(); });
        auto player = memberOf(world.career(where), uid);
        return std::pair(gainFromClubhouse(*player, GameDef::PLAYER_PARAM_TYPE_POWER),
            gainFromClubhouse(*player, GameDef::PLAYER_PARAM_TYPE_MENTAL));
    };

    EXPECT_EQ(gains(Mode::Main), std::pair(0, 50));
    send<ZIzavTeamPlayerSlotFromKldSetRequest>(uid, 1);
    EXPECT_EQ(gains(Mode::Second), std::pair(20, 0));
    send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid);
    EXPECT_EQ(gains(Mode::Main), std::pair(0, 50));
}

TEST_F(Careers, aRentedPlayerComesBackWithHisCardsButNotWithThoseOfABanThatHeHasServed) {
    openSecondCareer();
    auto list = send<ZIzavTeamPlayerSlotFromKldListRequest>();
    int64_t uid = list->need_cost_list.find([&](auto& cost) { return !list->un_rental_u_ids.contains(cost->uid); })->get()->uid;
    // The same record moves between the careers, so this reference stays good while he is lent and
    // can be used to change and to check him.
    SSvPlayerDetail& player = *memberOf(world.career(Mode::Main), uid);

    for (bool isBanned : {false, true}) {
        // Four yellow cards do not ban him yet and must come back with him. With the fifth he is
        // banned.
        world.transact(Mode::Main, [&] {
            player.stats->totals = player.stats->seasons = {5, 60, 0, 0};
            player.y_card = isBanned ? 5 : 4;
            player.sus_match = isBanned;
        });
        send<ZIzavTeamPlayerSlotFromKldSetRequest>(uid, 1);
        if (isBanned) change([&] { player.sus_match = player.y_card = 0; });  // as his next match without him does
        // If the ban was served in the second club, he returns with 0 cards. The old five must not
        // be restored from the main club.
        send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid);
        EXPECT_EQ(player.y_card, isBanned ? 0 : 4);
    }
}

// The slots' guide has one number in both careers, and the main career's call confirms it in either.
TEST_F(Careers, aGuideHasBeenSeenInTheCareerThatWasShownIt) {
    openSecondCareer();
    EXPECT_TRUE(send<HumanRsrc::TeamPlayerSlotFromZIzavListRequest>()->guide);
    int guide = send<ZIzavTeamPlayerSlotFromKldListRequest>()->guide->guide_id;

    send<User::UserGuideViewedSetRequest>(guide);
    EXPECT_FALSE(send<ZIzavTeamPlayerSlotFromKldListRequest>()->guide);
    EXPECT_TRUE(send<HumanRsrc::TeamPlayerSlotFromZIzavListRequest>()->guide);
}

TEST_F(Careers, whoIsRegisteredForAFinalOrAsAPhotoPlayerIsNotLent) {
    openSecondCareer();
    auto list = send<ZIzavTeamPlayerSlotFromKldListRequest>();
    auto spare = list->need_cost_list.where([&](auto& cost) { return !list->un_rental_u_ids.contains(cost->uid); });
    world.transact(Mode::Main, [&] {
        constexpr bool isExtended = false;
        auto& registered = world.ofAccount<SavedFinalSquad>();
        // The registration counts for this one championship, whose event id is noted with the
        // squad.
        registered.edited_for = Championship(world, isExtended).eventId();
        registered.squad = squadFromClub(world, 1);
        registered.squad->decks[0]->player_uid_list[0] = spare[0]->uid;
        photosOf(world).slots[0] = spare[1]->uid;
    });
    for (int i : {0, 1}) EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldSetRequest>(spare[i]->uid, 1), Refusal);
    // A week later another championship is on, so the old registration no longer holds him and he
    // can be lent.
    world.advance(Championship::kWeek);
    send<ZIzavTeamPlayerSlotFromKldSetRequest>(spare[0]->uid, 1);
}

TEST_F(Careers, aPlayerOnLoanIsCalledUpAndStaysUntilItIsOver) {
    openSecondCareer();
    auto list = send<ZIzavTeamPlayerSlotFromKldListRequest>();
    int64_t uid = list->need_cost_list.find([&](auto& cost) { return !list->un_rental_u_ids.contains(cost->uid); })->get()->uid;
    send<ZIzavTeamPlayerSlotFromKldSetRequest>(uid, 1);
    world.transact(Mode::Main, [&] {
        strengthen(club(), world.master(), 400);
        // Although this transaction is for the main career, club() goes by mode and is the second
        // club. That is where the lent player is, and he needs strength and the right country to
        // be called up.
        memberOf(club(), uid)->country = 1;
        takeNationalPost(world, 1, 1);
    });
    EXPECT_TRUE(send<ZIzavTeamPlayerSlotFromKldListRequest>()->player_uid_list_in_national.contains(uid));
    EXPECT_THROW(send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid), Refusal);
    // Leaving the post releases the player, and the return that was refused before succeeds.
    world.transact(Mode::Main, [&] { leaveNationalPost(world); });
    send<ZIzavTeamPlayerSlotFromKldResetRequest>(uid);
}

TEST_F(Careers, anAgentMakesTheListUntilHeLeaves) {
    constexpr int kOfDefenders = 2;
    openSecondCareer();
    send<ZIzavHRAgentOfferExecRequest>(kOfDefenders);
    auto scouting = send<ZIzavHRPlayerScoutListViewRequest>();
    EXPECT_EQ(scouting->agent_info->agent_id, kOfDefenders);
    EXPECT_FALSE(scouting->scout_list[0]->lineup_list.empty());

    for (auto& found : scouting->scout_list[0]->lineup_list) EXPECT_EQ(found->player_detail->pos_id, GameDef::POS_ID_DF);
    auto told = send<ZIzavHRAgentProvisionPercentageRequest>(kOfDefenders);
    for (auto& odds : told->provision_percentage[0]->rarity_list) {
        int all = 0;
        for (auto& player : odds->player_list) all += player->rate_m1000;
        // Each rate is rounded by itself, so the sum may miss the total by up to one unit for each
        // listed player. Twenty players, for example, allow a difference of 20.
        EXPECT_NEAR(all, odds->rate_total_m1000, odds->player_list.size()) << odds->rarity;
    }
    // By this week the agent has left. The first home request tells which agent it was, and the
    // second must no longer mention the change.
    skipTo(16);
    EXPECT_EQ(send<ZIzavCommon::ZIzavHomeRequest>()->old_agent_info->agent_id, kOfDefenders);
    EXPECT_FALSE(send<ZIzavCommon::ZIzavHomeRequest>()->switch_agent) << "said once";
}
