/*
 * Plays against other users in the arena, in private rooms and in the weekly championship, and
 * checks limits, prizes and results. Versus supplies the world and shortcuts for the usual chains
 * of requests, and Crown adds those of the championship. Tests move the clock with world.advance,
 * or write saved state directly to reach a case quickly, and then ask again to see what time has
 * brought. Some answers are given only once, so the order of the requests is often part of the
 * test. Forbidden steps are expected to throw a Refusal.
 */
#include "sandbox/server/rules/Pvp.h"

#include "api/Common.h"
#include "api/Dbg.h"
#include "api/Event.h"
#include "api/Follow.h"
#include "api/MasterIds.h"
#include "api/MatchTeam.h"
#include "api/ResCode.h"
#include "api/Skit.h"
#include "api/TeamInfo.h"
#include "api/Tournament.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/CupEvent.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Rooms.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace sandbox;
using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::PvPArena;
using namespace Palvo::HttpRequest::PvPChampionship;
using namespace Palvo::HttpRequest::Tournament;

namespace {

struct Versus : testing::Test {
    Versus() { world.create(); }

    // Sends a request as it is by default, or after fill has set its fields. An empty
    // std::function counts as false, so leaving it out is fine. Callers must name the request
    // type, which also settles the type of a lambda's auto parameter.
    template <class Request>
    auto send(std::function<void(Request&)> fill = {}) {
        Request request;
        if (fill) fill(request);
        return ask(world, request);
    }
    int64_t presented() { return world.career().last_uid; }  // each present takes one

    // The menu offers the opponents, the second request plays against the first of them, and the
    // third fetches the outcome. Each round uses up a battle point, so this throws a Refusal once
    // they are gone.
    Ref<PvPArenaMatchResultResponse> playInArena() {
        ask(world, PvPArenaMatchMenuRequest(0));
        send<PvPArenaMatchExecRequest>([](auto& exec) { exec.idx = 1; });
        return send<PvPArenaMatchResultRequest>();
    }

    // Makes a room of the user's own, and enters it with his first deck.
    int64_t createRoom(int size, bool isForFriends) {
        // The reservation yields the id that the other two requests need. The deck is copied to
        // the room before the room is made.
        int64_t id = send<PrivateTournamentCreateReserveRequest>()->room_id;
        ask(world, PrivateTournamentTeamOrderCopyFromDeckRequest(id, 1));
        send<PrivateTournamentCreateRequest>([&](auto& room) {
            room.room_id = id;
            room.max_num = size;
            room.is_private = isForFriends;
            room.room_name = "Ours";
        });
        return id;
    }

    // Then `world.played` tells of the match.
    void watch(int64_t room, int round, int match) {
        // Rounds are numbered back from the final: among eight teams 3 is the first round and 1
        // the final. Matches count from 1.
        send<PrivateTournamentRoomWatchMenuRequest>([&](auto& request) {
            request.room_id = room;
            request.round = round;
            request.match_idx = match;
        });
    }

    World world{files::dataFolder() + "/worlds"};
};

TEST_F(Versus, arenaMatchesCostBattlePointsAndMoveTheStanding) {
    // Both totals are carried along by hand, so every answer is checked against the sum of all the
    // changes before it.
    int points = arenaOf(world).point;
    int rings = world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA);
    for (int i = 0; i < kMaxBattlePoints; ++i) {
        auto result = playInArena();
        // Points go down exactly when the match is lost, so a draw may not cost any.
        EXPECT_EQ(result->add_arena_point < 0, result->match_result == GameDef::MATCH_RESULT_SINGLE_LOSE);
        points += result->add_arena_point;
        rings += result->add_pvp_ring_num;
        EXPECT_EQ(result->new_arena_point, points);
        EXPECT_EQ(result->opponent_follow_info->team_grade, result->team_info_away->grade);
    }
    EXPECT_EQ(send<PvPTopRequest>()->cur_pvp_ring_num, rings);
    EXPECT_THROW(playInArena(), Refusal);

    // Noted before the refill, which is paid from it. The second refill is refused because the
    // points are full again.
    auto coins = world.resource()->coin;
    auto refill = send<PvPArenaRecoverEnRequest>();
    EXPECT_EQ(refill->arena_en, kMaxBattlePoints);
    EXPECT_EQ(refill->resource->coin, coins - arenaInfo(world)->need_recovery_coin);
    EXPECT_THROW(send<PvPArenaRecoverEnRequest>(), Refusal);
}

TEST_F(Versus, opponentsAreAsStrongAsTheBestLineUpThatTheClubHasEverHad) {
    constexpr int kBest = 20, kFirstDivision = 1, kMostBelow = 2;
    world.career().best_grade = kBest;
    arenaOf(world).division = kFirstDivision;
    constexpr int kShort = 1;  // a team may be a grade below the one in its club's number
    // The menu has to be asked for first, since it makes the offer that the next line reads. Here
    // the grade must be at least 20 - 2 - 1 = 17, while the grades in the club numbers must reach
    // 18.
    EXPECT_GE(ask(world, PvPArenaMatchMenuRequest(0))->team_info_a_list[0]->grade, kBest - kMostBelow - kShort);
    for (int club : offeredOpponents(world)) EXPECT_GE(gradeOfRival(club), kBest - kMostBelow);
}

TEST_F(Versus, automaticMatchesOpenAfterAFewOwnOnes) {
    // Past seasons are wiped so that the arena matches alone can open the offer.
    world.career().seasons.clear();
    auto offer = [this] { return send<PvPArenaTopRequest>()->auto_info; };
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(offer()->enable_auto) << i;
        playInArena();
    }
    // Asking marks the news as told, so these calls can't change places. The loop saw the offer
    // closed after 0, 1 and 2 matches, and the third has opened it.
    EXPECT_TRUE(offer()->is_release_dialog);
    EXPECT_FALSE(offer()->is_release_dialog) << "told once";
    EXPECT_TRUE(offer()->enable_auto);
}

TEST_F(Versus, theEndOfATermDecidesTheDivision) {
    // The rows sit on both sides of each limit. In division 2, 260 points lead up and 259 don't,
    // while 180 are enough to stay and 179 lead down. With only 2 matches played division 3 stays
    // as it is at 900 as well as at 0, and divisions 7 and 1 have nowhere further to go.
    constexpr struct {
        int division, points, played, then;
    } kTerms[] = {{2, 260, 3, 3}, {2, 259, 3, 2}, {2, 180, 3, 2}, {2, 179, 3, 1}, {3, 900, 2, 3}, {3, 0, 2, 3}, {7, 900, 3, 7},
        {1, 0, 1, 1}};
    for (auto [division, points, played, then] : kTerms) {
        // Passes over a term that belongs to an event, so that an ordinary one is judged.
        if (arenaEventId(arenaOf(world).term)) world.advance(7 * kDay);

        SavedArena& arena = arenaOf(world);
        arena.division = division;
        arena.point = points;
        arena.played = played;
        world.advance(7 * kDay);

        auto result = send<PvPArenaDivisionResultRequest>()->division_result_info;
        // Stops here when there is no result, as the next line reads from it.
        ASSERT_TRUE(result);
        EXPECT_EQ(result->new_division, then) << division << " with " << points;
        EXPECT_FALSE(send<PvPArenaDivisionResultRequest>()->division_result_info) << "told once";
    }
}

TEST_F(Versus, aRunThatMeetsTheEndOfATermIsToldSo) {
    for (bool isAuto : {false, true}) {
        ask(world, PvPArenaMatchMenuRequest(0));
        // Moves the start of the term back by a week instead of moving the clock, so the opponent
        // just offered belongs to a term that is over.
        arenaOf(world).began -= 7 * kDay;
        PvPArenaMatchExecRequest match;
        match.is_auto = isAuto;
        match.auto_start_timestamp = world.today();
        // Stays 0 if nothing is thrown, and the comparison below then fails.
        int code = 0;
        try {
            ask(world, match);
        } catch (const Refusal& refusal) {
            code = refusal.code;
        }
        EXPECT_EQ(code, isAuto ? ResCode::PVP_ARENA_FIN_TO_HOME : ResCode::PVP_ARENA_OLD_TERM_MATCHING);
    }
}

TEST_F(Versus, theResultOfAnArenaEventCanBeSeenForATerm) {
    // The reference is dropped, as the call is only there to set up the arena before the clock
    // moves.
    arenaOf(world);
    // Three terms of seven days, which brings the arena to an event.
    world.advance(21 * kDay);
    playInArena();
    // Copied as a number, because the match played in the next term changes the standing.
    int point = arenaOf(world).point;
    // Gives null while no finished event is listed, which the expectations below read as false.
    auto result = [this]() -> Ref<Common::SSvEventMenu> {
        auto events = ask(world, Common::EventCommonMenuRequest())->battle_event_menu_list;
        auto* found = events.find([](auto& one) { return one->topic_type == GameDef::EVENT_MENU_TOPIC_COLOR_BLUE; });
        return found ? *found : nullptr;
    };
    EXPECT_FALSE(result()) << "it is still on";

    world.advance(7 * kDay);
    ASSERT_TRUE(result());
    // Gives the new term points of its own, so that the ranking would differ if it took the wrong
    // term.
    playInArena();
    auto ranking = ask(world, Event::EventResultViewRequest(result()->event_id))->tab_info[1]->tab_info_ranking;
    EXPECT_EQ(ranking->own_rank_info->point, Format::text("{0}", point)) << "not that of the new term";
    world.advance(7 * kDay);
    EXPECT_FALSE(result());
}

TEST_F(Versus, aLockedRoomWantsItsKeyAndAPlaceBeforeTheEntry) {
    // A room with a key but without a least score, so that nothing except the key can stand in the
    // way.
    auto room = *roomsOf(world).rooms.find([](auto& one) { return one->is_set_pass && !one->min_team_score; });
    int64_t id = room->room_id;
    // Worked out before the entry. If the user takes the last place the room is full, and its
    // label isn't checked.
    bool isLastPlace = room->join_num + 1 == room->max_num;
    ask(world, PrivateTournamentTeamOrderCopyFromDeckRequest(id, 1));
    for (const char* key : {"", "0000"}) EXPECT_THROW(ask(world, PrivateTournamentEntryReserveRequest(id, key)), Refusal);
    // The right key alone is not enough: without a reservation there is no entry.
    EXPECT_THROW(ask(world, PrivateTournamentEntryRequest(id)), Refusal);

    ask(world, PrivateTournamentEntryReserveRequest(id, keyOf(*room)));
    // One ticket is gone after the reservation and the entry together.
    EXPECT_EQ(ask(world, PrivateTournamentEntryRequest(id))->tournament_header_info->ticket, kMostRoomTickets - 1);
    EXPECT_THROW(ask(world, PrivateTournamentEntryReserveRequest(id, keyOf(*room))), Refusal);

    auto label = [&] { return ask(world, PrivateTournamentRoomResultViewRequest(id))->room_info->label_type; };
    if (!isLastPlace) EXPECT_EQ(label(), GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_JOIN);
    world.advance(10 * kMinute);
    EXPECT_EQ(label(), GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_NONE) << "it has been played";
}

TEST_F(Versus, noTwoOpenRoomsHaveTheSameName) {
    auto names = ask(world, PrivateTournamentListRequest())->tournament_list.map([](auto& room) { return room->room_name; });
    EXPECT_EQ(names.size(), 12);
    // indexOf finds the first of equal names, so a repeat at i would give a smaller index.
    for (int i = 0; i < names.size(); ++i) EXPECT_EQ(names.indexOf(names[i]), i) << names[i].view();
}

TEST_F(Versus, onlyFriendsComeIntoARoomForFriends) {
    constexpr bool kForFriends = true;
    int64_t duel = createRoom(2, kForFriends);
    int64_t large = createRoom(16, kForFriends);
    // Long enough for the room of two to be filled and played, while the room for sixteen still
    // lacks friends.
    world.advance(10 * kMinute);
    auto result = ask(world, PrivateTournamentRoomResultViewRequest(duel));
    ASSERT_EQ(result->join_team_list.size(), 2);

    auto waiting = ask(world, PrivateTournamentRoomResultViewRequest(large));
    EXPECT_TRUE(waiting->join_team_list.empty()) << "too few friends";
    for (auto& list : {result->user_list, waiting->user_list})
        for (auto& user : list) EXPECT_EQ(user->flag_following, 1);
    world.advance(kDay);
    EXPECT_THROW(ask(world, PrivateTournamentRoomResultViewRequest(large)), Refusal);
    // Needs no expectation, since a Refusal would fail the test. The room that was played outlives
    // the one that never filled.
    ask(world, PrivateTournamentRoomResultViewRequest(duel));
}

TEST_F(Versus, everyWatchedMatchOfARoomEndsAsItsBracketSays) {
    constexpr bool kForFriends = true;
    int64_t id = createRoom(8, !kForFriends);
    EXPECT_THROW(watch(id, 3, 1), Refusal) << "not full yet";

    world.advance(10 * kMinute);
    auto bracket = ask(world, PrivateTournamentRoomResultViewRequest(id));
    // Eight teams need 4 + 2 + 1 matches.
    ASSERT_EQ(bracket->tournament_result_list.size(), 7);
    int own = (*bracket->join_team_list.find([](auto& team) { return team->is_own == 1; }))->team_idx;
    int won = 0, lost = 0;
    for (auto& match : bracket->tournament_result_list) {
        bool isOwn = match->team_idx_left == own || match->team_idx_right == own;
        // Counts only the user's matches, as a win or a loss. Out in the first round gives 1
        // played, 0 won, 1 lost, and the champion has 3, 3, 0.
        if (isOwn) ++(match->team_idx_win == own ? won : lost);
        watch(id, match->round, match->match_idx);
        // The comparison gives 1 when the right team goes through, which is how winner() names the
        // away side. The left team plays at home.
        EXPECT_EQ(world.played->match.winner(), match->team_idx_win == match->team_idx_right);
        EXPECT_EQ(world.played->result->team_info_home->name, bracket->join_team_list[match->team_idx_left]->team_name);
    }
    auto record = send<PrivateTournamentResultListRequest>()->record_list[0];
    EXPECT_EQ(std::tuple(record->total, record->win, record->lose), std::tuple(won + lost, won, lost));

    // The loop ends with the final, so this is round 1, match 1, and watching that again must give
    // the same text.
    std::string first = wire::toJson(*world.played->result);
    watch(id, 1, 1);
    EXPECT_EQ(wire::toJson(*world.played->result), first) << "the same match again";
    EXPECT_THROW(watch(id, 4, 1), Refusal);
}

TEST_F(Versus, aWatchedMatchIsSeenFromTheUsersSideWhateverHisClubIsCalledNow) {
    // The user's place equals the number already in the room. With 3 teams there he gets index 3
    // and meets team 2 from the right side.
    auto room = *roomsOf(world).rooms.find([](auto& one) {
        bool isForAll = !one->is_set_pass && !one->min_team_score && !one->max_team_score;
        return isForAll && one->join_num % 2 == 1;  // so that the user begins away
    });
    int64_t id = room->room_id;
    // Read before the entry, which adds the user to the room.
    int place = room->join_num;
    ask(world, PrivateTournamentTeamOrderCopyFromDeckRequest(id, 1));
    ask(world, PrivateTournamentEntryReserveRequest(id, ""));
    ask(world, PrivateTournamentEntryRequest(id));
    world.advance(10 * kMinute);
    auto bracket = ask(world, PrivateTournamentRoomResultViewRequest(id))->tournament_result_list;
    auto match = *bracket.find([place](auto& one) { return one->team_idx_right == place; });

    // Renamed after the match was played, so his side can't be found by comparing names.
    world.transact(Mode::Main, [&] { world.career().club->club_name = "Renamed"; });
    watch(id, match->round, match->match_idx);
    EXPECT_EQ(world.played->own, 1);
}

TEST_F(Versus, aFriendAndHisPastMatchesStayAsTheyAreWhenTheUserMeetsHimWithAnotherTeam) {
    // The last three digits tell who it is and the thousands how strong his team is, so 21'007 and
    // 17'007 are both user 7.
    constexpr int kWho = 7, kStrong = 21'000 + kWho, kWeak = 17'000 + kWho;  // the same user with two teams
    // Writes the opponent into the saved arena before playing, so that the menu keeps him instead
    // of choosing another.
    auto meet = [this](int club) {
        arenaOf(world).opponent = club;
        return playInArena()->opponent_follow_info;
    };
    auto friends = [this] { return ask(world, Follow::FollowingListRequest())->user_list; };
    // Empties the list, so that the man followed next is the only friend, stands at index 0 and
    // must be the one who joins the room for two.
    for (auto& other : friends()) ask(world, Follow::FollowRemoveRequest(other->friend_code));

    auto met = meet(kStrong);
    ask(world, Follow::FollowAddRequest(met->friend_code, GameDef::FOLLOW_TYPE_PVP_MATCH));
    EXPECT_EQ(friends()[0]->team_grade, met->team_grade) << "he was followed with this team";

    constexpr bool kForFriends = true;
    constexpr int kFinal = 1, kOnlyMatch = 1;
    int64_t room = createRoom(2, kForFriends);
    world.advance(10 * kMinute);
    // The tuple holds copies, so a later watch, which replaces world.played, can't change a result
    // already kept.
    auto matchAgain = [&] {
        watch(room, kFinal, kOnlyMatch);
        auto& goals = world.played->match.goals;
        return std::tuple(goals[0], goals[1], world.played->result->team_info_away->grade_score);
    };
    auto match = matchAgain();

    auto weaker = meet(kWeak);
    EXPECT_LT(weaker->team_grade, met->team_grade);
    EXPECT_TRUE(weaker->flag_following);
    // Meeting him with a weaker team changes neither the team he was followed with nor the match
    // already played.
    EXPECT_EQ(friends()[0]->team_grade, met->team_grade);
    EXPECT_EQ(matchAgain(), match);

    // Somebody whom the user doesn't follow any more has the team with which he was met last.
    ask(world, Follow::FollowRemoveRequest(met->friend_code));
    EXPECT_FALSE(meet(kWeak)->flag_following);
    EXPECT_EQ(matchAgain(), match);
    // Following him anew takes over the team of the last meeting, which is now the weaker one.
    ask(world, Follow::FollowAddRequest(met->friend_code, GameDef::FOLLOW_TYPE_PVP_MATCH));
    EXPECT_EQ(friends()[0]->team_grade, weaker->team_grade);
    EXPECT_EQ(matchAgain(), match);
}

TEST_F(Versus, aTeamOfTheHighestGradeHasOpponentsAndSeesTheResultsOfItsRooms) {
    world.transact(Mode::Main, [this] { strengthen(world.career(), world.master(), 400); });
    arenaOf(world).division = kArenaDivisions;  // where most opponents are better than the user's team, as far as grades go
    for (int i = 0; i < 20; ++i) {
        // Draws new opponents again and again, so that an offer that can't be filled at the top
        // grade has twenty chances to show.
        auto menu = send<PvPArenaMatchOpponentChangeRequest>([](auto& change) { change.idx = 1; });
        ASSERT_EQ(menu->team_info_h_list[0]->grade, GameDef::GRADE_SS9) << "the user's own team";
    }

    auto othersIn = [this](int64_t room) { return ask(world, PrivateTournamentRoomResultViewRequest(room))->user_list.size(); };
    auto open = ask(world, PrivateTournamentListRequest())->tournament_list;
    // The user is in none of these rooms, so the list holds everyone who has joined. In his own
    // room for sixteen it holds the other 15.
    for (auto& room : open) EXPECT_EQ(othersIn(room->room_id), room->join_num);

    constexpr bool kForFriends = true;
    int64_t own = createRoom(16, !kForFriends);
    world.advance(10 * kMinute);
    EXPECT_EQ(othersIn(own), 15);

    auto room = *roomsOf(world).rooms.find([own](auto& one) { return one->room_id == own; });
    // Written straight into the saved room, past whatever limits the game sets when it chooses
    // clubs.
    room->clubs[1] = 34'005;
    EXPECT_EQ(othersIn(own), 15) << "an older version has let in a club above the highest grade";
}

// ---- The championship

struct Crown : Versus {
    // Made anew for each use, as tests move the clock between calls and need the sections of the
    // present day.
    Championship cup() { return {world, false}; }
    Ref<SSvPvPCSInfo> info() { return send<PvPTopRequest>()->cs_info; }
    void enter(int division) { ask(world, PvpCsEntryRequest(cup().eventId(), division)); }
    // Enters wins of 9 to 0 directly, without playing. own() leads to the saved record, so they
    // outlast the temporary that cup() returns.
    void winAll(Section section) {
        for (int i = 0; i < Championship::kMatches; ++i) count(cup().own(section), 9, 0);
    }
    // Ends on the second day after the entry, with the first qualifier won and none of the last
    // one played.
    void reachLastQualifying() {
        enter(1);
        world.advance(kDay);
        winAll(QualifyPre);
        world.advance(kDay);
    }
    void playQualifier() {
        send<PvPCSQualifyPreMatchExecRequest>([this](auto& exec) {
            exec.event_id = cup().eventId();
            exec.idx = 1;
        });
    }
    void vote(int team) {
        send<PvPCSFinalVoteExecRequest>([&](auto& request) {
            request.event_id = cup().eventId();
            request.division = 1;
            request.team_idx = team;
        });
    }
    // The skit is null once the story has been told, so each call may use it up.
    Ref<SSvSkitInfo> story() { return ask(world, PvPCSSectionResultRequest(cup().eventId(), 0))->skit; }
};

TEST_F(Crown, keepsToItsLimitsAndItsCalendar) {
    EXPECT_THROW(enter(4), Refusal) << "the club is too strong";
    // Entering is possible on the first day only, and the qualifying matches open on the next.
    enter(2);
    EXPECT_THROW(playQualifier(), Refusal);

    world.advance(kDay);
    EXPECT_THROW(enter(1), Refusal);
    for (int i = 0; i < Championship::kMatches; ++i) playQualifier();
    EXPECT_EQ(info()->remain_match_num, 0);
    EXPECT_THROW(playQualifier(), Refusal);

    // Kept because cup() will name the next championship once the week is over. The days add up to
    // 1 + 1 + 5 = 7.
    int eventId = cup().eventId();
    world.advance(kDay);
    EXPECT_TRUE(ask(world, PvPCSQualifyPreTopRequest(eventId))->home_flg);
    world.advance(5 * kDay);
    EXPECT_NE(info()->event_id, eventId);
    EXPECT_EQ(info()->flag_entry, 0);
}

TEST_F(Crown, hasAnotherPlayerToWinEachTime) {
    // Looks at the first prize of the best rank in the first of the divisions.
    auto prize = [this] { return prizesByRank(cup(), Final, cup().divisions()[0])[0].prizes[0]->id; };
    int before = prize();
    world.advance(Championship::kWeek);
    EXPECT_NE(prize(), before);
}

TEST_F(Crown, meetsOtherPlayersInEachQualifyingMatch) {
    enter(1);
    world.advance(kDay);
    Array<int> met(0);
    for (int i = 0; i < Championship::kMatches; ++i) {
        auto menu = ask(world, PvPCSQualifyPreMatchMenuRequest(cup().eventId()));
        int emblem = menu->team_info_a_list[0]->emblem_country_id;
        // Different emblems can stand for the same players, so comparing the numbers alone would
        // miss a repeat.
        EXPECT_FALSE(met.find([&](int other) { return haveSamePlayers(other, emblem); })) << "match " << i;
        met.add(emblem);
        playQualifier();

        // The clock stands still, so each club has played one match: that against the user.
        auto match = cup().own(QualifyPre).matches[i];
        auto table = cup().table(QualifyPre, cup().division());
        auto row = *table.find([&](auto& one) { return one->club == match->club; });
        // The table shows the match from the other side: after a 3 to 1 win of the user, his
        // opponent has scored 1 and conceded 3.
        EXPECT_EQ(std::pair(row->goals, row->conceded), std::pair(match->conceded, match->goals));
    }

    // Set by hand so that he reaches the last qualifier however the matches went.
    cup().own(QualifyPre).win = 9;
    world.advance(kDay);
    auto menu = ask(world, PvPCSQualifyLastMatchMenuRequest(cup().eventId()));
    int emblem = menu->team_info_a_list[0]->emblem_country_id;
    EXPECT_FALSE(met.find([&](int other) { return haveSamePlayers(other, emblem); })) << "the first of the last qualifier";
}

TEST_F(Crown, meetsNoClubTwiceThoughFewHaveOtherPlayers) {
    enter(1);
    world.advance(kDay);
    auto clubs = cup().table(QualifyPre, cup().division()).map([](auto& row) { return row->club; });
    clubs.remove(kOwnClub);

    for (int left : clubs) {
        // Pretends that all the clubs but one have been met, which leaves a single right answer.
        // The whole list is replaced each time, so the club sought in the round before now counts
        // as met.
        cup().own(QualifyPre).matches = clubs.where([left](int club) { return club != left; }).map([](int club) {
            auto match = New<QualifyingMatch>();
            match->club = club;
            return match;
        });
        // Asked for its effect: the menu chooses the opponent and saves him, and the next line
        // reads that.
        ask(world, PvPCSQualifyPreMatchMenuRequest(cup().eventId()));
        EXPECT_EQ(world.ofAccount<SavedChampionship>().opponent, left);
    }
}

TEST_F(Crown, whoDoesNotPlayIsOut) {
    enter(1);
    // The whole day of the first qualifier goes by without a match.
    world.advance(2 * kDay);
    auto history = send<TeamInfo::TeamInfoHistoryListRequest>()->trovex_history_list;
    ASSERT_EQ(history.size(), 1);
    EXPECT_EQ(history[0]->last_phase, Championship::nameOf(QualifyPre));
    EXPECT_EQ(info()->lose_section_type, QualifyPre);
    EXPECT_EQ(info()->own_state_msg, "一次予選で敗退") << "the next section is on, and he isn't in it";
    EXPECT_TRUE(story());
    EXPECT_FALSE(story()) << "told once";
}

TEST_F(Crown, whoIsOutHasNoTournamentAndWatchesTheFirst) {
    enter(1);
    world.advance(Championship::kFinalEnds);
    int group = info()->entered_group_idx;
    EXPECT_LT(group, 0) << "no tournament is his";

    // A negative group is passed on as it is, and the answer must be the same match as for group
    // 0.
    auto watched = [this](int group) {
        return send<PvPCSFinalTournamentWatchMenuRequest>([&](auto& match) {
            match.event_id = cup().eventId();
            match.group_idx = group;
            match.round = match.match_idx = 1;
        })->match_log_uid;
    };
    EXPECT_EQ(watched(group), watched(0));
}

TEST_F(Crown, whoSkipsThePlayoffHasNoTournamentBeforeTheFinal) {
    reachLastQualifying();
    winAll(QualifyLast);
    world.advance(kDay);
    // The playoff is on and he isn't in it, so he has no group until the final begins a day later.
    EXPECT_LT(info()->entered_group_idx, 0);
    world.advance(kDay);
    EXPECT_EQ(info()->entered_group_idx, 0);
}

TEST_F(Crown, onlyAChangeRegistersADeckForTheFinal) {
    reachLastQualifying();
    auto isRegistered = [this] { return ask(world, PvPCSQualifyLastTopRequest(cup().eventId()))->is_edited_deck; };
    // Opening the team page and the list of managers must not count as a registration; only the
    // change of tactics below does.
    ask(world, PvPCSFinalTeamTopRequest(cup().eventId()));
    EXPECT_FALSE(send<PvPCSFinalTeamHCListRequest>()->hc_list.empty());
    EXPECT_FALSE(isRegistered());
    ask(world, PvPCSFinalTeamTacticsSetRequest(TacticsDef::COUNTER));
    EXPECT_TRUE(isRegistered());
}

TEST_F(Crown, aDeckOverTheLimitsIsMendedInSteps) {
    reachLastQualifying();
    // Moved by hand into a division whose limits the club exceeds, as the entry itself would be
    // refused.
    cup().saved.division = 4;

    auto strong = ask(world, PvPCSFinalTeamTopRequest(cup().eventId()))->deck_data->player_uid_list;
    auto weaker = strong.copy();
    int place = 1;
    // Puts at most two reserves of rarity 1 into places 1 and 2, which makes the deck weaker but
    // still too strong.
    for (auto& player : world.career().players)
        if (player->rarity == 1 && !strong.contains(player->uniq_id) && place < 3) weaker[place++] = player->uniq_id;
    // Accepted although the score is over the limit, because it is a step down. The way back up is
    // refused.
    EXPECT_GT(ask(world, PvPCSFinalTeamOrderSetRequest(weaker, 0))->deck->team_grade_score, cup().division().mostScore);
    EXPECT_THROW(ask(world, PvPCSFinalTeamOrderSetRequest(strong, 0)), Refusal);
}

TEST_F(Crown, leadsTheBestIntoTheFinalAndPaysForTheRightVoteOnce) {
    enter(1);
    for (Section section : {QualifyPre, QualifyLast}) {
        world.advance(kDay);
        winAll(section);
        EXPECT_EQ(info()->cur_rank, 1);
    }
    world.advance(kDay);
    // A day too early: the final starts on the fourth day after the entry, and voting with it.
    EXPECT_THROW(vote(0), Refusal);
    world.advance(kDay);
    auto final = ask(world, PvPCSFinalTopRequest(cup().eventId()));
    EXPECT_TRUE(final->is_tournament_team);
    EXPECT_EQ(final->join_team_list.size(), 64);
    EXPECT_TRUE(final->fin_prize_info_list[0]->prize_list[0]->player) << "the champions sign a player";
    for (auto& match : final->tournament_result_list) EXPECT_EQ(match->team_idx_win, -1);

    // Works out the champion in advance on a separate bracket with all its rounds played. The
    // user's own grade has to be filled in, since he takes part and the winner may depend on it.
    Knockout ahead = cup().final(cup().division());
    ahead.played = ahead.rounds();
    ahead.ownGrade = deckOf(world.career(), 0)->team_grade;
    // The 64 teams are numbered from 0 to 63, so 64 is the first number that doesn't exist.
    EXPECT_THROW(vote(64), Refusal);
    vote(ahead.winnerOf(1, 1));
    EXPECT_THROW(vote(0), Refusal);
    world.advance(2 * kDay);
    EXPECT_TRUE(send<PvPTopRequest>()->flag_view_vote_result);
    // Read before the result is asked for, because that request pays the prize. The count must
    // then grow by exactly one and stay there when the question is repeated.
    int64_t presents = presented();
    EXPECT_EQ(ask(world, PvPCSFinalVoteResultRequest(cup().eventId()))->skit->pvp_cs_vote_result->prize_cell_list.size(), 1);
    EXPECT_FALSE(send<PvPTopRequest>()->flag_view_vote_result);
    EXPECT_EQ(presented(), presents + 1) << "the prize comes with the news";
    EXPECT_FALSE(ask(world, PvPCSFinalVoteResultRequest(cup().eventId()))->skit);
    EXPECT_EQ(presented(), presents + 1);

    EXPECT_TRUE(story());
    EXPECT_GT(presented(), presents + 1) << "and so do those of the final";
}

TEST_F(Crown, paysForAFinalWhoseResultNobodyAskedForOnce) {
    // Asks for the top page first, since a prize that is due gets paid on a request, and then
    // counts the presents whose cause names the final.
    auto prizes = [this] {
        info();
        return world->presents.where([](auto& one) { return one->msg_cause.contains("決勝トーナメント"); }).size();
    };

    reachLastQualifying();
    winAll(QualifyLast);
    // Day 6 after the entry: the final is over, but the week isn't. On day 7 the prizes come
    // unasked, and neither the story nor another week adds to them.
    world.advance(4 * kDay);
    EXPECT_EQ(prizes(), 0) << "they would give the result away";

    world.advance(kDay);
    int paid = prizes();
    EXPECT_GT(paid, 0);
    EXPECT_TRUE(story());
    world.advance(Championship::kWeek);
    EXPECT_EQ(prizes(), paid);
}

TEST_F(Versus, aRivalLeavesHisCrestToTheUserAndKeepsHisPlayers) {
    constexpr int kGrade = 5'000;
    // A reference into the career, so assigning to it changes the user's crest for the next
    // profileOf.
    int& own = world.career().club->emblem_id;
    for (int number = 0; number < kRivals; ++number) {
        // With no crest taken the rival shows the one he would choose. The user then takes just
        // that one, and the rival must move to another with the same players.
        own = 0;
        int crest = profileOf(world, kGrade + number)->emblem_id;
        own = crest;
        int other = profileOf(world, kGrade + number)->emblem_id;
        EXPECT_NE(other, crest);
        ASSERT_TRUE(haveSamePlayers(other, crest)) << "or his past matches would end otherwise";
    }
}

TEST(Bracket, isShownToDevelopersWithoutALogin) {
    // Built without create(), unlike in the fixtures, so there is no user behind the request.
    World world{files::dataFolder() + "/worlds"};
    EXPECT_EQ(ask(world, Dbg::DbgPvPCSFinalTournamentNoLoginRequest(7))->join_team_list.size(), 64);
}

TEST_F(Crown, tellsWhoWonTheVoteInTheNextWeekToo) {
    // Written straight into the saved state, as if the user had voted this week.
    cup().saved.vote = 1;
    world.advance(Championship::kWeek);
    EXPECT_TRUE(info()->is_visible_vote_button);
    // Fetching the result uses it up, so the button has to be checked before this and again after
    // it.
    EXPECT_TRUE(ask(world, PvPCSFinalVoteResultRequest(cup().eventId()))->skit);
    EXPECT_TRUE(ask(world, PvPCSFinalVoteTopRequest(cup().eventId()))->home_flg) << "the new one has nobody to support yet";
    EXPECT_FALSE(info()->is_visible_vote_button);
}

}  // namespace
