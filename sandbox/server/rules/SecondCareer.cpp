#include "sandbox/server/rules/SecondCareer.h"

#include "api/Common.h"
#include "api/SavedForm.h"
#include "api/TeamInfo.h"
#include "api/ZIzavCommon.h"
#include "api/ZIzavHome.h"
#include "engine/Format.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Leagues.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Standings.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::ZIzavHome;

namespace {

constexpr int kClubsInTier = 10;
constexpr int kWeeks = 32;  // of a season
constexpr int kMoving = 2;  // how many clubs go up from each tier, and how many go down
constexpr int kOwn = 0;     // the id of the own club in the tiers, and its place in its league

const ZIzavCommon::SSvZizavMatchLeagueBase& leagueRow(World& world, int tier) {
    return rowOf(world.master().c4->ZizavMatchLeague, &ZIzavCommon::SSvZizavMatchLeagueBase::league_id, tier);
}

// The first row of ClubTeam stands for the own club: its number is 0, which is kOwn.
void beginRecord(World& world, SavedSecondCareer& saved) {
    saved.tutorial_seq = 1;
    for (int i = 0; i < kTiers * kClubsInTier; ++i) {
        if (i % kClubsInTier == 0) saved.tiers.add(Array<int>(0));
        saved.tiers.last().add(world.master().c1->ClubTeam[i]->club_team);
    }
}

// For this file only. The others take secondCareer(), which also sees to it that there is a season.
SavedSecondCareer& saved(World& world) { return world.ofAccount<SavedSecondCareer>(beginRecord); }

// The club's own tier has been played; in the others the stronger clubs tend to finish higher.
Array<Ref<SSvLeagueTeamRanking>> finalTable(World& world, int tier) {
    if (tier == tierOf(world, kOwn)) return tableOf(world.career());
    matches::Dice dice(uint64_t(world.career().club->year * kTiers + tier));
    auto clubs = rivalsOfTier(world, tier);
    for (auto& club : clubs) club->standing->point = club->grade * 3 + int(dice.between(0, 20));
    rank(clubs);
    return tableOf(clubs);
}

// How many tiers a club goes up with this rank.
int moveOf(int rank, int tier) {
    if (rank <= kMoving) return tier < kTiers ? 1 : 0;
    return rank > kClubsInTier - kMoving && tier > 1 ? -1 : 0;
}

// Works out who changes tier, and tells it. The clubs move when the year ends.
Array<Ref<SSvZMLeagueResult>> planTiers(World& world) {
    Array<Ref<SSvZMLeagueResult>> results(0);
    Array<Array<int>> next = {Array<int>(0), Array<int>(0), Array<int>(0)};

    // From the highest tier down, so that each list in `next` has the strongest clubs first, as afterSummer() expects: those who
    // come down into the tier, then those who stay, then those who come up.
    for (int tier = kTiers; tier >= 1; --tier) {
        auto result = New<SSvZMLeagueResult>();
        result->league_name = leagueRow(world, tier).name;

        for (auto& row : finalTable(world, tier)) {
            int move = moveOf(row->rank, tier);
            next[tier - 1 + move].add(row->npc_team_id);
            if (!move) continue;

            auto team = New<SSvZMLeagueResultTeam>();
            copySameFields(*row, *team);
            team->is_own = !team->is_npc;
            (move > 0 ? result->division_up_list : result->division_down_list).add(team);
        }
        results.insert(0, result);  // the client looks for the lowest tier first
    }

    uint64_t seed = uint64_t(world.career().club->year * 1000);
    for (auto& clubs : next) {
        ++seed;
        clubs = afterSummer(clubs, seed);  // in the order of their strength next year
    }
    saved(world).next_tiers = next;
    return results;
}

// The second career's tutorial begins at the main one's home.
void showAtHome(World& world, Common::HomeResponse& home) {
    if (world.mode() != Mode::Main || !isOpen(world, GameDef::MENU_LOCK_TYPE_ZIZAV)) return;

    // While next_tiers is set, the second career's home ends the year, since the user comes there from the year's review. Whoever
    // comes to the main home instead has closed the game during the review, and shall see it again.
    saved(world).next_tiers = {};

    home.zizav_tutorial_seq = saved(world).tutorial_seq;
    if (home.zizav_tutorial_seq) home.zizav_tutorial_skit_list = secondTutorialSkits(world);
}

}  // namespace

SavedSecondCareer& secondCareer(World& world) {
    // Every career begins in a league of the main one, which has more clubs than a tier.
    bool isInTier = world.career(Mode::Second).league.size() == kClubsInTier;
    if (!isInTier) beginSeasonOfSecondCareer(world);
    return saved(world);
}

Array<Ref<SSvTutorialSkit>> secondTutorialSkits(World& world) {
    // By the numbers under which the client asks for them.
    constexpr std::pair<int, const char*> kPhases[] = {{1, "second_welcome"}, {2, "club_begin"}, {4, "club_founded"},
        {5, "second_to_staff"}, {6, "second_to_scout"}, {7, "second_scout"}, {8, "second_signed"}, {9, "second_well_begun"}};
    Array<Ref<SSvTutorialSkit>> all(0);
    for (auto& [phase, name] : kPhases) {
        all.add(New<SSvTutorialSkit>());
        all.last()->phase = phase;
        all.last()->skit = skit(world, name);
    }
    return all;
}

int tierOf(World& world, int club) {
    int tier = 1;
    while (tier < kTiers && !saved(world).tiers[tier - 1].contains(club)) ++tier;
    return tier;
}

Array<Ref<LeagueClub>> rivalsOfTier(World& world, int tier) {
    auto clubs = saved(world).tiers[tier - 1].where([](int club) { return club != kOwn; });
    return entrantsOf(world.master(), clubs, leagueRow(world, tier).ave_grade);
}

void beginSeasonOfSecondCareer(World& world) {
    Career& career = world.career(Mode::Second);
    career.club->league_id = tierOf(world, kOwn);
    beginSeason(career, rivalsOfTier(world, career.club->league_id), GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, kWeeks);
}

// ---- The year's end

int yearEndAction(World& world) {
    return saved(world).is_paid ? GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_VIEW_RESULT
                                : GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_PAY_SALARY;
}

int totalSalary(World& world) {
    int total = 0;
    for (auto& player : world.career().players) total += player->salary;
    return total;
}

void releasePlayers(World& world, const Array<int64_t>& players) {
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_PAY_SALARY);
    for (int64_t uid : players) {
        auto player = world.player(uid);
        if (player->f_lock || player->is_loan || rentedPlayers(world).contains(uid))
            refuse("TEAM_PLAYER_ERROR", "この選手は売却できません。");
        takeOut(world.career(), world.master(), uid);
        world.give(retirePrizes(world, *player));
    }
}

void coverDeficit(World& world) {
    int& coins = world.career().resource->coin;
    if (world.career().players.size() <= kStarters + kBench) coins = std::max(coins, totalSalary(world));
}

void paySalaries(World& world) {
    requireAction(world, GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_PAY_SALARY);
    world.pay(GameDef::PRIZE_TYPE_ZIZAV_COIN, 0, totalSalary(world));
    saved(world).is_paid = 1;

    // Stories that haven't been told by now are old news.
    world.ofCareer<SavedForm>().burst = "";
    world.ofCareer<SavedSeason>().group_story = "";

    world.career().drama_play_phases = {GameDef::ZIZAV_DRAMA_PLAY_PHASE_YEAR_END_RESULT};
}

bool isGoingDown(World& world) { return moveOf(world.career().league[kOwn]->standing->rank, tierOf(world, kOwn)) < 0; }

void reviewYear(World& world) {
    Career& career = world.career();
    auto review = saved(world).review = New<ZIzavYearEndResultViewResponse>();
    review->team_name = career.club->club_name;
    review->league_result = leagueResultOf(career);
    review->cup_result_list = cupResultsOf(world);
    review->sponser_id = career.uniform->sponser_id;
    review->player_stats_list = statisticsOf(career);
    review->league_result_list = planTiers(world);
}

void endYear(World& world) {
    saved(world).tiers = std::exchange(saved(world).next_tiers, {});
    saved(world).is_paid = 0;
    world.career().drama_play_phases.clear();
    closeSeason(world.career(), world.master());
    beginSeasonOfSecondCareer(world);
    world.catchUp();  // fills the new year's calendar and finds what is due
}

static void tellOfPayday(World& world, Deed deed, int) {
    if (world.mode() != Mode::Second || deed != Deed::FinishedWeek) return;
    Career& career = world.career();
    bool isLastWeek = career.week == weeksOf(career) - 1;  // the week that begins now; weeks count from 0
    if (isLastWeek) career.drama_play_phases.add(GameDef::ZIZAV_DRAMA_PLAY_PHASE_HOME);
}

FEATURE(.onDeed = tellOfPayday, .showAtHome = showAtHome)

}  // namespace sandbox
