#include "sandbox/server/rules/Competitions.h"

#include "api/SavedHumanResource.h"
#include "api/ZIzavCommon.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Leagues.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Standings.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace Palvo::HttpRequest::ZIzavCommon;

namespace {

constexpr int kCupExp = 150, kNationalCrowd = 48'000;
constexpr int kNationsAboveLeague = 2, kWorldAboveLeague = 6;  // in grades

Prizes prizesIn(const Array<Ref<SSvPrizeDialogCellAll>>& cells) {
    return cells.map([](auto& cell) { return cell->prize->prize; });
}

auto byPlacing(const Array<Ref<SSvLeagueFinPrize>>& bands) {
    return [bands](int rank) {
        auto* band = bands.find([&](auto& one) { return rank >= one->rank_top && rank <= one->rank_bottom; });
        return band ? (*band)->prize_list : Prizes(0);
    };
}

auto byPlacing(const Array<Ref<SSvCupFinPrize>>& results) {
    return [results](int placing) {
        auto* result = results.find([&](auto& one) { return one->cup_result == placing; });
        return result ? (*result)->prize_list : Prizes(0);
    };
}

Competition league(World& world, int id) {
    auto& row = world.master().league(id);
    return {
        .terms = {row.name, row.gain_player_exp, row.ave_supporter_num, row.match_prize_list},
        .grade = row.ave_grade,
        .firstWin = prizesIn(row.first_top_prize_list),
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

// More people come to a cup than to the league, and most to the cups of the world's best.
int cupCrowd(World& world) { return currentLeague(world).terms.supporters * 2; }
int worldCrowd(World& world) { return currentLeague(world).terms.supporters * 3; }

Competition cup(World& world, int id) {
    auto& row = rowOf(world.master().c4->MatchCup, &SSvMatchCupBase::cup_id, id);
    return {
        .terms = {row.name, kCupExp, cupCrowd(world), row.match_prize_list},
        .grade = row.ave_grade,
        .firstWin = prizesIn(row.first_top_prize_list),
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

// The grade of the highest league that the club has come to. Stepping down doesn't make the world's best any weaker.
int highestGrade(World& world) {
    int highest = currentLeague(world).grade;
    for (auto& league : world.master().c4->MatchLeague)
        if (isOpen(world.career(), *league)) highest = std::max(highest, league->ave_grade);
    return highest;
}

// The world's best are above any league that the club has come to, and the second cup above the first.
Competition clubCup(World& world, int id) {
    auto& row = rowOf(world.master().c4->MatchSpClubCup, &SSvMatchSpClubCupBase::sp_club_cup_id, id);
    return {
        .terms = {row.name, row.gain_player_exp, worldCrowd(world)},
        .grade = highestGrade(world) + id * kWorldAboveLeague,
        .firstWin = prizesIn(row.first_top_prize_list),
        .firstPass = row.first_qpass_prize_list,
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

Competition loserCup(World& world, int id) {
    auto& row = rowOf(world.master().c4->MatchSpLoserCup, &SSvMatchSpLoserCupBase::sp_loser_cup_id, id);
    return {
        .terms = {row.name, row.gain_player_exp, cupCrowd(world), row.match_prize_list},
        .grade = currentLeague(world).grade,
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

// The country whose team the user leads; 0 while he leads none, when nationalTeam() would refuse.
int countryLed(World& world) { return world.ofCareer<SavedNationalPost>().country; }

Competition nationalCup(World& world, int id) {
    constexpr int kNoExp = 0;  // those who play belong to other clubs
    auto& row = rowOf(world.master().c4->MatchSpNationalCup, &SSvMatchSpNationalCupBase::sp_national_cup_id, id);
    auto& country = playableIn(world, id, countryLed(world));
    return {
        .terms = {row.name, kNoExp, kNationalCrowd},
        .grade = currentLeague(world).grade + kNationsAboveLeague,
        .firstWin = country.first_fchamp_prize_list,
        .firstPass = country.first_qpass_prize_list,
        .prizeAt = byPlacing(country.fin_prize_info_list),
    };
}

// The leagues of the second career are its tiers.
Competition tier(World& world, int id) {
    auto& row = rowOf(world.master().c4->ZizavMatchLeague, &SSvZizavMatchLeagueBase::league_id, id);
    return {
        .terms = {row.name, row.gain_player_exp, row.ave_supporter_num, row.match_prize_list},
        .grade = row.ave_grade,
        .firstWin = row.first_top_prize_list,
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

// The second career has two cups, Crowns and Zevaza. Their clubs are those of its leagues and keep their strength, so neither
// cup has a grade.
Competition crowns(World& world, int id) {
    auto& row = rowOf(world.master().c4->ZizavMatchCrownsCup, &SSvZizavMatchCrownsCupBase::cup_id, id);
    return {
        .terms = {row.name, kCupExp, cupCrowd(world)},
        .firstWin = row.first_top_prize_list,
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

Competition zevaza(World& world, int id) {
    auto& row = rowOf(world.master().c4->ZizavMatchZevazaCup, &SSvZizavMatchZevazaCupBase::cup_id, id);
    return {
        .terms = {row.name, kCupExp, worldCrowd(world)},
        .firstWin = row.first_top_prize_list,
        .firstPass = row.first_qpass_prize_list,
        .prizeAt = byPlacing(row.fin_prize_info_list),
    };
}

// ---- Who takes part

using Teams = Array<Ref<LeagueClub>>;

Teams clubsOfLeague(World& world, int id, int grade) { return rivalsInLeague(world.career(), world.master(), id, grade); }

// Each year brings other opponents. Until the next one, a list keeps its order.
void shuffleForYear(World& world, int id, auto& list) {
    matches::Dice(uint64_t(world.career().club->year * 100 + id)).shuffle(list);
}

// All clubs of these leagues, each as strong as in its own, in random order. A cup puts every other club of the list into the own
// team's half: if two leagues took turns in it, all rivals before the final would be from one of them.
Teams clubsOfLeagues(World& world, const Array<int>& leagues, int id) {
    Teams clubs(0);
    for (int league : leagues) clubs.addAll(clubsOfLeague(world, league, world.master().league(league).ave_grade));
    shuffleForYear(world, id, clubs);
    return clubs;
}

Teams clubsOfOwnLeague(World& world, int id, int) { return clubsOfLeagues(world, {world.career().club->league_id}, id); }

// The clubs of the whole world, those from abroad first.
Teams clubsOfTheWorld(World& world, int id, int grade) {
    auto rows = world.master().c1->ClubTeam.where([](auto& row) { return row->club_team; });  // row 0 stands for no club
    shuffleForYear(world, id, rows);
    std::stable_partition(rows.begin(), rows.end(), [](auto& row) { return countryOfClub(row->club_team) != kJapan; });

    // Each club is a little above or below the grade, always by the same amount.
    Teams clubs = rows.map([&](auto& row) { return entrantOf(*row, gradeAround(grade, row->club_team)); });
    for (auto& club : clubs) club->standing->is_emblem_outline = 1;  // the world's cups frame all emblems in gold
    return clubs;
}

Teams clubsOfCup(World& world, int id, int grade) {
    constexpr int kOpenCup = 1, kLeagueCup = 2;
    const Array<int> lowerLeagues = {1, 2};
    const Array<int> upperLeagues = {3, 4};
    if (id == kOpenCup) return clubsOfLeagues(world, lowerLeagues, id);
    if (id == kLeagueCup) return clubsOfLeagues(world, upperLeagues, id);
    return clubsOfTheWorld(world, id, grade);
}

Ref<LeagueClub> nationOf(const SSvCountryBase& country, int grade) {
    auto team = New<LeagueClub>();
    team->grade = gradeAround(grade, country.country);
    team->standing = New<SSvLeagueTeamRanking>();
    auto& row = *team->standing;
    row.is_npc = 1;
    row.npc_team_id = row.emblem_country_id = country.country;
    row.emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_FLAG;
    row.team_name = country.name;
    return team;
}

// All nations but the own one and those that have the same players. Neighbours come first, for the qualifying groups.
Teams nations(World& world, int id, int grade) {
    auto& all = world.master().c1->Country;
    auto& own = rowOf(all, &SSvCountryBase::country, countryLed(world));
    auto others = all.where([&](auto& row) { return !haveSamePlayers(row->country, own.country); });
    shuffleForYear(world, id, others);
    std::stable_partition(others.begin(), others.end(), [&](auto& row) { return row->country_area == own.country_area; });
    return others.map([&](auto& row) { return nationOf(*row, grade); });
}

// The highest tier comes first: the teams in front have the byes of a cup.
Teams clubsOfTiers(World& world, int, int) {
    Teams clubs(0);
    for (int tier = kTiers; tier >= 1; --tier) clubs.addAll(rivalsOfTier(world, tier));
    return clubs;
}

// Clubs of every tier take turns in the list, so that each group has some of them. Of each tier come one that is weaker than its
// average, one like it, and a stronger one.
Teams someOfEachTier(World& world, int, int) {
    constexpr int kPlaces[] = {6, 4, 2};  // in the list of a tier, which begins with its strongest club
    Teams clubs(0);
    for (int place : kPlaces)
        for (int tier = 1; tier <= kTiers; ++tier) clubs.add(rivalsOfTier(world, tier)[place]);
    return clubs;
}

constexpr struct Row {
    int category;
    Competition (*describe)(World&, int id);
    Teams (*rivals)(World&, int id, int grade);
} kRows[] = {
    // first stage, what it brings, and who takes part
    {GameDef::MATCH_CATEGORY_SCHE_LEAGUE, league, clubsOfLeague},
    {GameDef::MATCH_CATEGORY_SCHE_CUP, cup, clubsOfCup},
    {GameDef::MATCH_CATEGORY_SP_CLUB_QUALIFY, clubCup, clubsOfTheWorld},
    {GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, loserCup, clubsOfOwnLeague},
    {GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, nationalCup, nations},
    {GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, tier, clubsOfTiers},
    {GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, crowns, clubsOfTiers},
    {GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_QUALIFY, zevaza, someOfEachTier},
};

const Row& rowFor(int category) { return *std::ranges::find(kRows, category, &Row::category); }

}  // namespace

Competition competitionOf(World& world, int category, int id) { return rowFor(category).describe(world, id); }

int leagueCategory(World& world) {
    return world.mode() == Mode::Main ? GameDef::MATCH_CATEGORY_SCHE_LEAGUE : GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE;
}

Competition currentLeague(World& world) { return competitionOf(world, leagueCategory(world), world.career().club->league_id); }

Teams rivalsIn(World& world, int category, int id) {
    return rowFor(category).rivals(world, id, competitionOf(world, category, id).grade);
}

Ref<LeagueClub> ownTeam(World& world, int category) {
    if (category != GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY) return ownEntrant(world.career());

    constexpr int kNotYetKnown = 0;
    auto& country = rowOf(world.master().c1->Country, &SSvCountryBase::country, nationalTeam(world).country);
    auto team = nationOf(country, kNotYetKnown);
    team->standing->is_npc = team->standing->npc_team_id = 0;  // nationOf() makes opponents
    team->grade = nationalClub(world)->decks[0]->team_grade;   // of its only deck
    return team;
}

Honour& honourOf(World& world, int category, int id) {
    auto& honours = world.ofCareer<SavedSeason>().honours;
    auto* found = honours.find([&](auto& one) { return one->category == category && one->id == id; });
    if (found) return **found;

    honours.add(New<Honour>());
    honours.last()->category = category;
    honours.last()->id = id;
    return *honours.last();
}

static void tellDeeds(World& world, int category, int placing) {
    if (category == GameDef::MATCH_CATEGORY_SP_CLUB_QUALIFY) world.did(Deed::PlayedWorldClubCup);
    if (placing != 1) return;
    if (category != leagueCategory(world)) world.did(Deed::WonCup);
    if (category != GameDef::MATCH_CATEGORY_SCHE_LEAGUE) return;
    auto isWon = [&](auto& honour) { return honour->category == category && honour->wins > 0; };
    world.did(Deed::WonDifferentLeagues, world.ofCareer<SavedSeason>().honours.where(isWon).size());
}

Prizes award(World& world, int category, int id, int placing) {
    Competition competition = competitionOf(world, category, id);
    bool isNational = category == GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY;
    Honour& honour = honourOf(world, category, isNational ? nationalTeam(world).country : id);

    Prizes prizes(0);
    prizes.addAll(competition.prizeAt(placing));
    if (placing == 1) {
        if (honour.wins == 0) prizes.addAll(competition.firstWin);
        ++honour.wins;
        honour.won_year = world.career().club->year;
    }
    if (!honour.best || placing < honour.best) honour.best = placing;
    tellDeeds(world, category, placing);
    world.give(prizes);
    return prizes;
}

}  // namespace sandbox
