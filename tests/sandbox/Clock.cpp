/*
 * Tests that a device clock which is wrong for a while costs the player nothing once it is right
 * again. They move the clock of a World with advance(), send requests as the client does or change
 * saved rows directly, move the clock back and compare what is left. Since much is settled only
 * when somebody asks, the order matters: a visit or a look at a term has to happen while the clock
 * is wrong, otherwise the jump would go unnoticed. Two fixtures share this pattern: one starts
 * from a new account, the other from a prepared week that is run through a list of errors in days.
 */
#include "api/Common.h"
#include "api/Home.h"
#include "api/Match.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/SavedCupEvent.h"
#include "api/SavedMission.h"
#include "api/SavedPvp.h"
#include "api/SavedTown.h"
#include "api/Tournament.h"
#include "api/Town.h"
#include "api/User.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/CupEvent.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/FanServices.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Rooms.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/TransferTraining.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace sandbox;
using namespace Palvo::HttpRequest;

namespace {

constexpr double kWrong = 3650. * kDay, kAWeek = 7 * kDay;
constexpr int kParade = 5;  // a background that is lent for a week

struct WrongClock : testing::Test {
    WrongClock() { world.create(); }
    // Returns how many cards of the login bonus are new.
    int visit() { return ask(world, Home::LoginStampRequest())->stamp_result_list.size(); }
    // What somebody waits for, in seconds from now.
    double eventEnds() { return double(eventTermOf(world).end) - world.now(); }
    // These helpers subtract the current time of the world, so a term that was set under a wrong
    // clock and then kept shows up as far more than a week.
    double arenaEnds() { return arenaInfo(world)->arena_fin_tm - world.now(); }
    double championshipPhaseEnds() { return championshipEvent(world)->term_end_ts - world.now(); }
    // The server sets a term when it is first asked for it.
    void askForAllTerms() {
        eventEnds();
        arenaEnds();
        championshipPhaseEnds();
    }
    SavedTown& town() { return savedTown(world); }

    World world{files::dataFolder() + "/worlds"};
};

// The parameter is by how many days the clock is wrong for a visit. All begins on the first day of a new week.
class WrongVisit : public testing::TestWithParam<double> {
protected:
    // None of these values is zero, so that a counter which has been reset can't be taken for one
    // that was kept.
    static constexpr int kPoints = 5000, kBattles = 20, kMatches = 3, kDivision = 2;

    WrongVisit() {
        world.create();
        // Moves the clock to half a day after the beginning of today, whatever the hour is: 15
        // hours after it, the shift is 12 - 15 = -3 hours. The distance to both edges of the day
        // is thereby the same in each run.
        world.advance(double(beginOfDay(world.today())) + kDay / 2 - world.now());
        visit();
        // After this the clock stands about 13 hours into the eighth day, which decides which of
        // the tested errors leave the day.
        world.advance(7 * kDay + kHour);
        visit();

        // Puts something at stake in each area that a seeming end of the week or day could settle
        // or reset. The daily mission is cleared but its prize is not received, so an early end of
        // the day can be seen by its status.
        world.transact(Mode::Main, [&] {
            world.did(Deed::WonCup);
            cupEventOf(world).total = kPoints;
            arenaOf(world).played = kBattles;
            Championship(world, Championship::kWeekly).saved.division = kDivision;
            mission(GameDef::MISSION_CATEGORY_EVENT).cond_cur_val = kMatches;
            mission(GameDef::MISSION_CATEGORY_DAILY).status = GameDef::MISSION_VIEW_STATUS_CLEAR;
        });

        ask(world, User::ClubhouseBackgroundSetRequest(kParade));
        // The ends are remembered while the clock is right; expectAllGoesOn() compares later ones
        // with them and allows a minute, since time goes on during the test.
        weekEnds = double(eventTermOf(world).end);
        arenaEnds = arenaInfo(world)->arena_fin_tm;
        championshipBegan = Championship(world, Championship::kWeekly).timeOf(0);
    }

    int visit() {
        int cards = ask(world, Home::LoginStampRequest())->stamp_result_list.size();
        ask(world, Common::HomeRequest());
        return cards;
    }

    // Gives the row itself and not a copy, so a caller can write to it, and a reference that is
    // kept shows what later visits have changed.
    Mission& mission(int category) { return rowOf(missionsOf(world), &Mission::category, category); }

    // To be called with the clock right or one day on, within the prepared week. It looks at
    // totals as well as at the ends of terms, because a term that was closed and opened again
    // could have a plausible end but would have lost its points.
    void expectAllGoesOn() {
        EXPECT_EQ(cupEventOf(world).total, kPoints);
        EXPECT_NEAR(double(eventTermOf(world).end), weekEnds, kMinute);

        EXPECT_EQ(arenaOf(world).played, kBattles);
        EXPECT_NEAR(arenaInfo(world)->arena_fin_tm, arenaEnds, kMinute);

        Championship championship(world, Championship::kWeekly);
        EXPECT_EQ(championship.saved.division, kDivision);
        EXPECT_FALSE(championship.saved.lost_in);
        EXPECT_TRUE(world.ofAccount<SavedChampionship>().history.empty()) << "it has no result yet";
        EXPECT_NEAR(championship.timeOf(0), championshipBegan, kMinute);

        EXPECT_EQ(mission(GameDef::MISSION_CATEGORY_EVENT).cond_cur_val, kMatches);
        EXPECT_EQ(periodOf(world, 4 * kEventDays), 0) << "what is for newcomers is still there";
        EXPECT_EQ(world.career().club->bg_type_clubhouse, kParade) << "it is lent for a week";
    }

    World world{files::dataFolder() + "/worlds"};
    double weekEnds, arenaEnds, championshipBegan;
};

}  // namespace

TEST_F(WrongClock, aheadForOneVisitCostsNothingAfterwards) {
    EXPECT_GT(visit(), 0);
    world.advance(kWrong);
    EXPECT_GT(visit(), 0);
    // Makes sure that the terms have been looked at ten years ahead; the checks after the way back
    // would otherwise see terms that were first set by the right clock.
    askForAllTerms();
    for (Mode mode : {Mode::Main, Mode::Second})
        world.transact(mode, [&] {
            // Each of these calls starts something that takes time, beginning at the wrong moment.
            // All the energy is spent, so that its refill has to run from there, too.
            build(world, town().tiles[0]->uniq_id, 0);
            beginFanService(world, 1);
            sendAway(world, 1, 1, world.career().players.last()->uniq_id);
            payEnergy(world, world.resource()->sche_en);
        });

    world.advance(-kWrong);
    EXPECT_EQ(visit(), 0) << "today has had its bonus";
    EXPECT_LE(eventEnds(), kAWeek);
    EXPECT_LE(arenaEnds(), kAWeek);
    EXPECT_LE(championshipPhaseEnds(), kAWeek);
    // Two days have to be enough for all that was begun. If a wait still counted from the wrong
    // date, it would last ten more years.
    world.advance(2 * kDay);
    EXPECT_GT(visit(), 0);
    for (Mode mode : {Mode::Main, Mode::Second})
        world.transact(mode, [&] {
            // What has ended is settled for the mode of the transaction, so this comes before the
            // checks and is done in both modes.
            world.catchUp();
            EXPECT_TRUE(town().works.empty());
            EXPECT_LT(town().fan_service->end_tm, world.now());
            EXPECT_TRUE(isBack(world, 1));
            EXPECT_GE(world.resource()->sche_en, world.resource()->sche_en_max);
        });
}

TEST_F(WrongClock, closesNoRoomForFriends) {
    Tournament::PrivateTournamentCreateRequest room;
    room.room_id = ask(world, Tournament::PrivateTournamentCreateReserveRequest())->room_id;
    room.max_num = kRoomSizes[3];  // more than there are friends
    room.is_private = 1;
    room.room_name = "Friends";
    ask(world, Tournament::PrivateTournamentTeamOrderCopyFromDeckRequest(room.room_id, 1));
    ask(world, room);
    world.advance(kMinute);  // a saved moment is rounded

    auto view = [&] { return ask(world, Tournament::PrivateTournamentRoomResultViewRequest(room.room_id)); };
    // Each error is undone before the next one, so the true time hardly moves. Ahead comes twice,
    // the second time after the clock has also been behind.
    for (double wrong : {kAWeek, -kAWeek, kAWeek}) {
        world.advance(wrong);
        // The list is requested while the clock is wrong, which gives the server an occasion to
        // clear rooms away. The room must be there again afterwards with its size unchanged, and
        // the tickets must be at their maximum.
        ask(world, Tournament::PrivateTournamentListRequest());
        if (wrong > 0) EXPECT_THROW(view(), Refusal) << "its day is over";
        world.advance(-wrong);
        EXPECT_EQ(view()->room_info->max_num, room.max_num);
        EXPECT_EQ(roomsOf(world).tickets, kMostRoomTickets);
    }
    // The counterpart of the loop: when a day has really passed, the room is over, so it isn't
    // simply kept for good.
    world.advance(kDay);
    EXPECT_THROW(view(), Refusal);
}

TEST_F(WrongClock, isSetRightDuringAMatch) {
    visit();
    world.advance(kWrong);
    auto filed = ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 0));
    world.advance(-kWrong);
    // The match was filed ten years ahead, yet its result is found by the right clock; the equal
    // uid shows that it is the same match and not a new one.
    EXPECT_EQ(ask(world, Match::MatchLeagueMatchResultRequest())->match_log_uid, filed->match_log_uid);

    arenaOf(world);
    // Both values are zeroed for the whole squad, so that nothing left in them from before can
    // influence the arena matches below.
    world.transact(Mode::Main, [&] {
        for (auto& player : world.career().players) player->inj_week = player->sus_match = 0;
    });
    for (double wrong : {kWrong, -5 * kAWeek}) {
        world.advance(wrong);
        ask(world, PvPArena::PvPArenaMatchMenuRequest(0));
        PvPArena::PvPArenaMatchExecRequest inArena;
        inArena.idx = 1;
        ask(world, inArena);
        world.advance(-wrong);
        // Unlike the league match, one in the arena belongs to a term. When the clock leaves that
        // term in either direction, asking for the result is refused.
        EXPECT_THROW(ask(world, PvPArena::PvPArenaMatchResultRequest()), Refusal) << "its term is gone";
    }
}

TEST_F(WrongClock, aheadGivesTheRunningTermsBack) {
    constexpr int kBest = 10'000'000, kBattles = 20;
    constexpr double kWeeksAhead = 5 * kAWeek;
    visit();
    world.transact(Mode::Main, [&] {
        cupEventOf(world).total = kBest;
        arenaOf(world).played = kBattles;
        world.did(Deed::Exchanged);  // a panel, whose prize has not been looked at
    });
    int term = eventTermOf(world).number;
    // Counts the presents by the text of their cause, so prizes of different origin can be told
    // apart.
    auto paid = [&](const char* cause) {
        return world->presents.where([&](auto& present) { return present->msg_cause == cause; }).size();
    };
    constexpr const char *kCup = "カップイベントの累計ポイント：1位", *kArena = "アリーナの成績による報酬です。",
                         *kPanels = "パネルミッションの報酬です。";

    // However often the clock jumps, each term pays once.
    int arenaPrizes = 0, panelPrizes = 0;
    // Five weeks ahead end the running terms, and the way back has to restore them with their
    // number, points and battles. The jump is repeated because a restored term could be paid again
    // each time it seems to end.
    for (int jump = 0; jump < 3; ++jump) {
        world.advance(kWeeksAhead);
        visit();
        arenaInfo(world);
        EXPECT_NE(eventTermOf(world).number, term);
        if (jump == 0) {
            // Counted at the first jump only. The comparison after the loop then shows whether the
            // second and third jump, or the true end of the week, have paid once more.
            arenaPrizes = paid(kArena);
            panelPrizes = paid(kPanels);
        }

        world.advance(-kWeeksAhead);
        EXPECT_EQ(visit(), 0) << "today has had its bonus";
        EXPECT_EQ(eventTermOf(world).number, term);
        EXPECT_EQ(cupEventOf(world).total, kBest);
        EXPECT_EQ(arenaOf(world).played, kBattles);
    }
    EXPECT_GT(arenaPrizes, 0);
    EXPECT_GT(panelPrizes, 0);

    // Now the term ends by the right clock. The cup prize is counted over the whole test: one,
    // whether it came with a jump or only now.
    world.advance(kAWeek);
    visit();
    arenaInfo(world);
    EXPECT_EQ(paid(kCup), 1);
    EXPECT_EQ(paid(kArena), arenaPrizes);
    EXPECT_EQ(paid(kPanels), panelPrizes);

    // The next term pays again.
    world.transact(Mode::Main, [&] { cupEventOf(world).total = kBest; });
    world.advance(kAWeek);
    visit();
    EXPECT_EQ(paid(kCup), 2);
}

TEST_P(WrongVisit, endsNothing) {
    double wrong = GetParam() * kDay;
    // True for errors between minus seven days and zero, both excluded: -3 and -.1 belong here, -8
    // doesn't. For these the number of cards after the way back isn't checked.
    bool wasSomeDaysBehind = wrong < 0 && wrong > -kAWeek;
    auto& daily = mission(GameDef::MISSION_CATEGORY_DAILY);
    int day = daily.period;
    int expected = GameDef::MISSION_VIEW_STATUS_CLEAR;

    // The second round repeats the error on what the first one left behind, so a repair that works
    // only once would fail.
    for (int time = 0; time < 2; ++time) {
        world.advance(wrong);
        visit();
        // Its prize has been sent when the day seemed to be over.
        if (daily.period != day) expected = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
        world.advance(-wrong);
        int cards = visit();
        if (!wasSomeDaysBehind) EXPECT_EQ(cards, 0) << "today has had its bonus";
        expectAllGoesOn();
        EXPECT_EQ(mission(GameDef::MISSION_CATEGORY_DAILY).status, expected);
    }

    world.advance(wrong);
    visit();
    // Goes from the wrong date straight to the day after the start: with an error of 3 days the
    // steps are +3 and 1 - 3 = -2, with -3 they are -3 and +4, so both end at +1.
    world.advance(kDay - wrong);
    visit();
    expectAllGoesOn();
    EXPECT_EQ(mission(GameDef::MISSION_CATEGORY_DAILY).status, GameDef::MISSION_VIEW_STATUS_PLAYING);
    auto sent = world->presents.where([](auto& one) { return one->msg_cause == "期間が終わったミッションの報酬です。"; });
    // The mission was cleared once, so there is one present, although the day has seemed to end up
    // to three times before it really did.
    EXPECT_EQ(sent.size(), 1);
    world.advance(kDay);
    EXPECT_GT(visit(), 0) << "a new day";
}

INSTANTIATE_TEST_SUITE_P(
    ByDays, WrongVisit, testing::Values(-5000, -900, -100, -20, -8, -3, -1.4, -1, -.6, -.1, .1, .6, 1, 3, 8, 20, 100, 3650));

TEST_F(WrongClock, hoursAheadPutsNobodyOutOfTheChampionship) {
    // Builds a new Championship at each call, so that it is brought up to the clock as it stands
    // then. One object kept over a jump would not show this.
    auto championship = [this] { return Championship(world, Championship::kWeekly); };
    championship().saved.division = 2;
    world.advance(1.5 * kDay);
    // The first round looks at 1.5 + .6 = 2.1 days, where the first qualifying is lost, and the
    // second at 1.5 days, where the defeat, its entry in the history and the news must have been
    // taken back.
    for (double ahead : {.6 * kDay, 0.}) {
        world.advance(ahead);
        EXPECT_EQ(championship().saved.lost_in, ahead ? QualifyPre : 0) << "he has played no match";
        EXPECT_EQ(world.ofAccount<SavedChampionship>().history.size(), ahead ? 1 : 0);
        EXPECT_EQ(bool(championship().saved.news), ahead > 0);
        world.advance(-ahead);
    }
}

TEST_F(WrongClock, aheadTellsNoResultOfTheChampionshipTooEarly) {
    constexpr int kManyWins = 100;
    auto saved = [this]() -> Edition& { return Championship(world, Championship::kWeekly).saved; };
    saved().division = 2;
    // So many wins should carry him through both qualifying rounds, so that there is news of a
    // later phase to be told too early.
    saved().pre->win = saved().last->win = kManyWins;
    saved().vote = 1;  // any club; its fans hear of the champion, too

    world.advance(2.5 * kDay);
    // Stops the test if there is no news, because the next line reads through it.
    ASSERT_TRUE(saved().news);
    String told = saved().news->phase;
    EXPECT_EQ(told, Championship::nameOf(QualifyPre));

    // The clock now shows day 6.5 and with it results that lie ahead. Back at day 2.5 there must
    // be no news at all, neither the early one nor that of the first qualifying again.
    world.advance(4 * kDay);
    EXPECT_NE(saved().news->phase, told);
    EXPECT_TRUE(saved().vote_news);
    world.advance(-4 * kDay);
    EXPECT_FALSE(saved().news);
    EXPECT_FALSE(saved().vote_news) << "the final hasn't begun";
}

TEST_F(WrongClock, aWeekBehindLeavesNoChampionshipWithoutItsResult) {
    auto championship = [this] { return Championship(world, Championship::kWeekly); };
    championship();
    world.advance(kAWeek + kDay);
    championship().saved.division = 2;
    // The clock stands at day 8 and goes to 1 and then to 15. The edition entered on day 8 is thus
    // left backwards and skipped forwards, and must still have exactly one entry in the history.
    for (double days : {-7, 14}) {
        world.advance(days * kDay);
        championship();
    }
    EXPECT_EQ(championship().saved.number, 2);
    EXPECT_EQ(world.ofAccount<SavedChampionship>().history.size(), 1);
}

TEST_F(WrongClock, behindDuringAFinalLeavesTheLineUpThatPlaysIt) {
    auto championship = [this] { return Championship(world, Championship::kWeekly); };
    championship().saved.division = 2;
    // Fills the own record of each qualifying on its day with the full number of matches, all
    // counted as 4 to 0, so that he gets into the final.
    for (Section qualifying : {QualifyPre, QualifyLast}) {
        world.advance(kDay);
        for (int match = 0; match < Championship::kMatches; ++match) count(championship().own(qualifying), 4, 0);
    }

    world.advance(3.5 * kDay);
    // Raises the saved grade by one, so it differs from what the present squad would give. If the
    // step back and forth drew up the line-up again, this one would be lost.
    int grade = championship().saved.final_grade += 1;  // his line-up was better than it is now
    for (double days : {-1, 1}) {
        world.advance(days * kDay);
        championship();
    }
    // One was added above, so a grade of 0, which would mean no place in the final, would be 1
    // here.
    EXPECT_GT(grade, 1) << "he is in the final";
    EXPECT_EQ(championship().saved.final_grade, grade);
}

TEST_F(WrongClock, behindDuringAnExtendedFinalStillShowsTheOwnTeam) {
    constexpr int kOpenClass = 5;
    auto championship = [this] { return Championship(world, Championship::kExtended); };
    championship();
    world.advance(2 * kDay);  // entries for the second one
    championship().saved.division = kOpenClass;
    for (Section qualifying : {QualifyPre, QualifyLast}) {
        world.advance(kDay);
        for (int match = 0; match < Championship::kMatches; ++match) count(championship().own(qualifying), 4, 0);
    }

    world.advance(3 * kDay);
    EXPECT_TRUE(championship().saved.final_grade);
    // Looks first at day 7, in the final, and then at day 3, where the clock is behind. The own
    // team must have a deck at both.
    for (double days : {0, -4}) {
        world.advance(days * kDay);
        PvPChampionship::PvPCSFinalTeamCopyViewRequest view;
        view.user_id = kOwnClub;
        EXPECT_TRUE(ask(world, view)->deck);
    }
}

TEST_F(WrongClock, atAnyVisitLeavesEachWeekItsPoints) {
    // A visit is right unless marked, so {4, kIsWrong} is a visit on day 4 by a clock that is
    // wrong, and {2} a true one on day 2.
    struct Visit {
        double day;
        bool isRight = true;
    };
    constexpr bool kIsWrong = false;
    constexpr int64_t kBest = 10'000'000;
    const std::vector<Visit> kSeasons[] = {
        {{0}, {4, kIsWrong}, {2}, {5}},
        {{0}, {6.3}, {7.1, kIsWrong}, {6.4}, {7.2}},  // hours ahead at the end of a week
        {{0}, {7.1}, {6.7, kIsWrong}, {7.2}, {8}},    // hours behind at the beginning of one
        {{0}, {15}, {8, kIsWrong}, {22}, {23}},       // the week in between is over when the clock is right again
        {{0}, {9}, {400, kIsWrong}, {-70, kIsWrong}, {10}, {12}},
        {{0}, {7, kIsWrong}, {4}},
        {{0}, {36, kIsWrong}, {1}, {8}, {15}, {22}, {29}, {36}, {37}},
        {{0}, {35}, {34, kIsWrong}, {35.1}},  // a day behind after a long absence
        {{0}, {35}, {36}, {37}, {38}, {17, kIsWrong}, {38.1}, {3, kIsWrong}, {38.2}},
        {{0}, {3, kIsWrong}, {.1}, {4}},  // the days reach what it has shown
        {{0}, {3, kIsWrong}, {.1}, {1}, {2}, {4}},
        // Two wrong dates in a row.
        {{0}, {20, kIsWrong}, {400, kIsWrong}, {1}, {401, kIsWrong}, {21, kIsWrong}, {2}, {402, kIsWrong}, {-28, kIsWrong}, {3},
            {-27, kIsWrong}, {403, kIsWrong}, {4}, {-26, kIsWrong}, {-56, kIsWrong}, {5}},
    };

    for (auto& visits : kSeasons) {
        // Each season gets a new world instead of that of the fixture, since the weeks and prizes
        // of one would disturb the count of the next.
        World club{files::dataFolder() + "/worlds"};
        club.create();
        double noon = double(beginOfDay(club.today())) + kDay / 2;
        std::map<int, int64_t> points;
        for (auto& [day, isRight] : visits) {
            // The days are counted from noon of the first day and not from the visit before, so
            // the order in a season can go back and forth without adding up.
            club.advance(noon + day * kDay - club.now());
            club.transact(Mode::Main, [&] {
                club.catchUp();
                // Points are earned only at right visits. Those at a wrong date just look in, and
                // must neither take points away nor move them to another week.
                if (isRight) cupEventOf(club).total += kBest;
            });
            if (!isRight) continue;
            // Half a day is added because day 0 is noon: 6.4 gives 6.9 / 7, week 0, and 7.1 gives
            // 7.6 / 7, week 1.
            int week = int((day + .5) / 7);
            // Adds to the expected sum while comparing. In the first season days 0, 2 and 5 are
            // all in week 0, so the total has to be 10, 20 and then 30 million.
            EXPECT_EQ(cupEventOf(club).total, points[week] += kBest) << "season " << &visits - kSeasons << ", day " << day;
        }

        // The last week has to be over before the prizes are counted. The season with day 36 wrong
        // at first has right visits in weeks 0 to 5, which makes six prizes.
        club.advance(kAWeek);
        club.transact(Mode::Main, [&] { club.catchUp(); });
        auto prizes =
            club->presents.where([](auto& present) { return present->msg_cause == "カップイベントの累計ポイント：1位"; });
        EXPECT_EQ(prizes.size(), points.size()) << "each week pays once";
    }
}

TEST_F(WrongClock, thatBringsABetterClassCostsNoBattles) {
    constexpr int kBattles = 9, kLead = 30;
    visit();
    arenaOf(world).played = kBattles;
    world.advance(kAWeek);
    arenaOf(world).played = kBattles;
    // In the week ahead he has already played and gained a lead, before the week before it is
    // decided.
    arenaOf(world).point += kLead;

    world.advance(-kAWeek);
    // Reaching the upper border in the earlier week earns the better class, which the later week,
    // already begun, has to take over.
    arenaOf(world).point = upperBorder(arenaOf(world));  // he goes on in the week before, and wins
    int lower = arenaOf(world).division;
    world.advance(kAWeek);
    EXPECT_EQ(arenaOf(world).division, lower + 1);
    EXPECT_EQ(arenaOf(world).played, kBattles);
    // The points are moved to the base of the new class and the lead of 30 is kept on top, so
    // neither the battles nor what they brought are lost.
    EXPECT_EQ(arenaOf(world).point, arenaDivision(lower + 1)->base_arena_point + kLead);
}

TEST_F(WrongClock, aheadTakesNothingFromTheDaysThatItHasShown) {
    constexpr int kDays = 2;
    visit();
    // Shows two days in advance. Each of them must still bring its bonus, its present of the pass
    // and fresh refills when it really comes.
    world.advance(kDays * kDay);
    visit();
    world.advance(-kDays * kDay);
    visit();

    grantPass(world, kPremiumPass);
    for (int day = 0; day < kDays; ++day) {
        world.career().refills = 1;
        auto presents = world->presents.size();
        world.advance(kDay);
        EXPECT_GT(visit(), 0);
        // More than day + 1 means at least two of these presents after the first day and three
        // after the second.
        EXPECT_GT(world->presents.where([](auto& one) { return one->msg_cause == "プレミアムパス"; }).size(), day + 1);
        EXPECT_GT(world->presents.size(), presents);
        EXPECT_EQ(world.career().refills, 0);
    }
}

TEST_F(WrongClock, weeksBehindIsNoAbsence) {
    constexpr int kUsualAndBeginners = 2;
    constexpr double kBehind = 90 * kDay;
    visit();
    world.advance(-kBehind);
    visit();
    world.advance(kBehind);
    EXPECT_EQ(visit(), 0) << "today has had its bonus";
    world.advance(kDay);
    // Two cards are expected exactly; a third would mean that the 90 days between the two dates
    // were taken for an absence.
    EXPECT_EQ(visit(), kUsualAndBeginners) << "no card for whom comes back";
}

TEST_F(WrongClock, makesNoCampaignBeToldTwice) {
    // The clock stands at weeks 1, 5, 1, 5 and 1, with a visit at each. The notice must be there
    // once at the end, though its week was visited three times.
    for (double weeks : {1, 4, -4, 4, -4}) {
        world.advance(weeks * kAWeek);
        visit();
    }

    auto told = [this] { return world->notices.where([](auto& notice) { return notice->img_name == "banner_photo"; }).size(); };
    EXPECT_EQ(told(), 1);
    world.advance(4 * kDay);
    visit();
    EXPECT_EQ(told(), 0) << "the campaign is over";
}

TEST_F(WrongClock, thatWasBehindShortensNeitherPassNorParade) {
    constexpr double kBehind = 90 * kDay;
    auto daysLeft = [&] {
        Pass* pass = runningPass(world, kPremiumPass);
        return pass ? (pass->until - world.now()) / kDay : 0;
    };
    visit();
    // Pass and cup are both got 90 days in the past, so that putting the clock right could use up
    // the pass and the week of the parade at one stroke.
    world.advance(-kBehind);
    world.transact(Mode::Main, [&] {
        world.catchUp();
        grantPass(world, kPremiumPass);
        world.did(Deed::WonCup);
    });
    world.advance(kDay);
    visit();
    double bought = daysLeft();

    // The clock goes on by 91 days, of which only one has really passed. The pass may therefore
    // lose about one day, and the slack of .1 covers the time that the test takes.
    world.advance(kBehind + kDay);
    visit();
    EXPECT_GT(daysLeft(), bought - 1.1);
    EXPECT_NO_THROW(ask(world, User::ClubhouseBackgroundSetRequest(kParade))) << "the cup was won two days ago";
    auto presents = waitingPresents(world).size();
    world.advance(kDay);
    visit();
    EXPECT_GT(daysLeft(), bought - 2.1);
    EXPECT_LT(daysLeft(), bought - .9);
    EXPECT_GT(waitingPresents(world).size(), presents) << "it brings one each day";
}

TEST_F(WrongClock, thatWasBehindForWeeksEndsNoPassThatWasExtendedMeanwhile) {
    constexpr double kBehind = 90 * kDay;
    constexpr int kDaysOfPass = 30, kBeforeItsEnd = 3;
    visit();
    world.advance(-kBehind);
    visit();
    grantPass(world, kPremiumPass);
    // Passes 27 of the 30 days with daily visits, so the pass is extended when three days are
    // left: 30 + 3 = 33 must remain after the 90 days of the correction.
    for (int day = kBeforeItsEnd; day < kDaysOfPass; ++day) {
        world.advance(kDay);
        visit();
    }
    grantPass(world, kPremiumPass);

    world.advance(kBehind);
    visit();
    Pass* pass = runningPass(world, kPremiumPass);
    ASSERT_TRUE(pass);
    EXPECT_NEAR((pass->until - world.now()) / kDay, kDaysOfPass + kBeforeItsEnd, 1);
}

TEST_F(WrongClock, thatIsPutRightAfterWeeksLeavesTheMissionsAsTheyStand) {
    auto ofEvent = [&]() -> Mission& { return rowOf(missionsOf(world), &Mission::category, GameDef::MISSION_CATEGORY_EVENT); };
    for (int day = 0; day < 20; ++day) {
        visit();
        world.advance(kDay);
    }
    world.transact(Mode::Main, [&] { ofEvent().status = GameDef::MISSION_VIEW_STATUS_CLEAR; });
    // The status was set after 20 days of visits; going back five days must not bring back an
    // older state of the mission.
    world.advance(-5 * kDay);
    visit();
    EXPECT_EQ(ofEvent().status, GameDef::MISSION_VIEW_STATUS_CLEAR);
}

TEST_F(WrongClock, ofAFlatBatteryCostsNothingAfterwards) {
    constexpr double kYears = 26 * 365. * kDay;
    world.advance(10 * kDay);
    EXPECT_GT(visit(), 0);
    int term = eventTermOf(world).number;
    double end = eventEnds();
    // The clock falls back by 26 years, to long before the account began. The day, the term and
    // the time as a newcomer have to stay what they were, both there and after the return.
    world.advance(-kYears);
    EXPECT_EQ(visit(), 0) << "the day goes on";
    EXPECT_EQ(eventTermOf(world).number, term);
    world.advance(kYears);
    EXPECT_EQ(eventTermOf(world).number, term);
    EXPECT_NEAR(eventEnds(), end, kMinute);
    EXPECT_EQ(periodOf(world, 4 * kEventDays), 0) << "what is for newcomers is still there";
}

TEST_F(WrongClock, ofAFlatBatteryWhenAnAccountBegan) {
    constexpr double kYears = 50 * 365. * kDay;
    world.advance(-kYears);
    // Creates the account once more, now at the wrong date, since the fixture has already made one
    // by the right clock.
    world.create();
    visit();
    grantPass(world, kPremiumPass);
    world.advance(kYears);
    visit();
    EXPECT_EQ(periodOf(world, kEventDays), 0) << "it is new";
    EXPECT_TRUE(runningPass(world, kPremiumPass));
}

TEST_F(WrongClock, thatIsPutRightDuringTheTutorialLeavesTheAccountNew) {
    world->tutorial_seq = 1;
    ask(world, Common::HomeRequest());
    world.advance(5 * kAWeek);
    ask(world, Common::HomeRequest());
    // The tutorial ends only after the jump of five weeks. Those weeks must not count as age, so
    // the first period starts here and the next one a week later.
    world->tutorial_seq = 0;
    EXPECT_EQ(visit(), 1) << "nobody is welcomed back on his first day";
    EXPECT_EQ(periodOf(world, kEventDays), 0);
    world.advance(kAWeek);
    EXPECT_EQ(periodOf(world, kEventDays), 1);
}

TEST_F(WrongClock, someHoursOrDaysAheadWhenAnAccountBegan) {
    constexpr int kPoints = 5, kBattles = 3, kDivision = 2;
    for (double ahead : {9 * kHour, 3 * kDay}) {
        world.advance(ahead);
        world.create();
        visit();
        cupEventOf(world).total = kPoints;
        arenaOf(world).played = kBattles;
        Championship(world, Championship::kWeekly).saved.division = kDivision;

        world.advance(-ahead);
        // Visits at the right time and six hours later, to catch a loss that shows only when the
        // true time moves on towards the date at which the account began.
        for (int hours = 0; hours < 12; hours += 6) {
            visit();
            EXPECT_EQ(cupEventOf(world).total, kPoints);
            EXPECT_EQ(arenaOf(world).played, kBattles);
            EXPECT_EQ(Championship(world, Championship::kWeekly).saved.division, kDivision);
            world.advance(6 * kHour);
        }
    }
}

TEST_F(WrongClock, someWeeksAheadWhenAnAccountBeganCostsNoClassLater) {
    constexpr int kAhead = 20, kGold = 4;
    world.advance(kAhead * kDay);
    world.create();
    // Asking for the arena here, 20 days ahead, leaves a term at that date. The loop then walks up
    // to it day by day, and the class reached meanwhile must survive the meeting.
    arenaOf(world);
    world.advance(-kAhead * kDay);
    arenaOf(world).division = kGold;
    for (int day = 0; day < kAhead; ++day) {
        world.advance(kDay);
        EXPECT_EQ(arenaOf(world).division, kGold) << day;
    }
}

TEST_F(WrongClock, whenAnAccountBegan) {
    world.advance(kWrong);
    world.create();
    visit();
    // Here not only the terms but the account itself dates from ten years ahead, so there is no
    // earlier right state to which they could return.
    askForAllTerms();
    world.advance(-kWrong);
    EXPECT_LE(eventEnds(), kAWeek);
    EXPECT_LE(arenaEnds(), kAWeek);
    EXPECT_LE(championshipPhaseEnds(), kAWeek);
}
