#include "sandbox/server/rules/Schedule.h"

#include "api/MatchSpClub.h"
#include "api/MatchSpNational.h"
#include "api/Replay.h"
#include "api/TeamInfo.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/CupStage.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Form.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Stories.h"
#include "sandbox/server/rules/Tasks.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

#define CATEGORY(name) GameDef::MATCH_CATEGORY_##name
#define ACTION(name) GameDef::SCHEDULE_ACTION_TYPE_##name

constexpr int kClubCupRank = 8;  // the lowest rank in the league that is invited to the club's special cup
constexpr int kZevazaRank = 4;   // the lowest rank in the second career's league that is invited to the Zevaza cup
constexpr int kOnlyCup = 1;      // the id of a cup that has no others of its kind

CupStage* stageOf(World& world, int category) {
    auto* stage = world.ofCareer<SavedSeason>().stages.find([&](auto& one) { return one->category == category; });
    return stage ? stage->get() : nullptr;
}

// ---- Who is invited. While the league goes on, the club may still reach any rank.

bool mayReach(World& world, int rank) { return !roundOf(world.career()).empty() || world.career().club->league_rank <= rank; }
bool always(World&) { return true; }
// The national tournament and the club's special cup take turns. In a club's first year, nobody offers it a national team.
bool isNationalYear(World& world) { return world.career().club->year % 2 == 1; }
bool isKnownInNationalYear(World& world) { return isNationalYear(world) && world.career().club->year > 1; }
bool inClubYear(World& world) { return !isNationalYear(world) && mayReach(world, kClubCupRank); }
bool nearTheTop(World& world) { return mayReach(world, kZevazaRank); }
bool withoutFinals(World& world) {
    return !stageOf(world, CATEGORY(SP_CLUB_FINAL_CUP)) && !stageOf(world, CATEGORY(SP_NATIONAL_FINAL_CUP));
}

constexpr int kNoEntry = 0;

// One stage of a competition. Clubs that are invited enter the first stage, and the last one has a trophy.
struct Plan {
    int category;
    int first;  // the category of the first stage, which stands for the whole competition
    Mode mode;
    int week;  // the week of the season in which it begins
    int days;  // how many match days it has, one a week
    int teams;
    bool isKnockout;            // otherwise it is played in groups
    int match;                  // the action that is due in each of its weeks
    int entry;                  // the action that is due before it; kNoEntry where one gets in through the stage before
    bool (*isInvited)(World&);  // null where there is no entry
    int groupPlacing;           // the placing of a team that is left behind in the groups
    int trophy;                 // for the winner of the last stage; kNoTrophy in those before it
};
// clang-format off
constexpr Plan kPlans[] = {
    // category                          first stage                     mode          week  days  teams  knock-out  match                                       entry                              is invited             left behind  trophy
    {CATEGORY(SCHE_CUP),                 CATEGORY(SCHE_CUP),             Mode::Main,   30,   4,    16,    true,      ACTION(CUP_MATCH),                          ACTION(CUP_ENTRY),                 always,                0,           1},
    {CATEGORY(SP_CLUB_QUALIFY),          CATEGORY(SP_CLUB_QUALIFY),      Mode::Main,   35,   3,    8,     false,     ACTION(SPCLUB_MATCH_QUALIFY_MENU),          ACTION(SPCUP_QUALIFY_ENTRY),       inClubYear,            8,           kNoTrophy},
    {CATEGORY(SP_CLUB_FINAL_LEAGUE),     CATEGORY(SP_CLUB_QUALIFY),      Mode::Main,   38,   3,    16,    false,     ACTION(SPCLUB_MATCH_FINAL_LEAGUE_MENU),     kNoEntry,                          nullptr,               5,           kNoTrophy},
    {CATEGORY(SP_CLUB_FINAL_CUP),        CATEGORY(SP_CLUB_QUALIFY),      Mode::Main,   41,   3,    8,     true,      ACTION(SPCLUB_MATCH_FINAL_CUP_MENU),        kNoEntry,                          nullptr,               0,           2},
    {CATEGORY(SP_NATIONAL_QUALIFY),      CATEGORY(SP_NATIONAL_QUALIFY),  Mode::Main,   35,   3,    8,     false,     ACTION(SPNATIONAL_MATCH_QUALIFY_MENU),      ACTION(SPNATIONAL_COUNTRY_SELECT), isKnownInNationalYear, 8,           kNoTrophy},
    {CATEGORY(SP_NATIONAL_FINAL_LEAGUE), CATEGORY(SP_NATIONAL_QUALIFY),  Mode::Main,   38,   3,    16,    false,     ACTION(SPNATIONAL_MATCH_FINAL_LEAGUE_MENU), kNoEntry,                          nullptr,               5,           kNoTrophy},
    {CATEGORY(SP_NATIONAL_FINAL_CUP),    CATEGORY(SP_NATIONAL_QUALIFY),  Mode::Main,   41,   3,    8,     true,      ACTION(SPNATIONAL_MATCH_FINAL_CUP_MENU),    kNoEntry,                          nullptr,               0,           3},
    {CATEGORY(SP_LOSER_LEAGUE),          CATEGORY(SP_LOSER_LEAGUE),      Mode::Main,   44,   3,    4,     false,     ACTION(SPLOSER_MATCH_MENU),                 ACTION(SPLOSER_ENTRY),             withoutFinals,         0,           1},
    {CATEGORY(ZIZAV_CROWNS),             CATEGORY(ZIZAV_CROWNS),         Mode::Second, 19,   5,    30,    true,      ACTION(ZIZAV_CROWNS_CUP_MATCH),             ACTION(ZIZAV_CROWNS_CUP_ENTRY),    always,                0,           1},
    {CATEGORY(ZIZAV_ZEVAZA_QUALIFY),     CATEGORY(ZIZAV_ZEVAZA_QUALIFY), Mode::Second, 25,   3,    8,     false,     ACTION(ZIZAV_ZEVAZA_QUALIFY_MENU),          ACTION(ZIZAV_ZEVAZA_ENTRY),        nearTheTop,            4,           kNoTrophy},
    {CATEGORY(ZIZAV_ZEVAZA_FINAL),       CATEGORY(ZIZAV_ZEVAZA_QUALIFY), Mode::Second, 28,   2,    4,     true,      ACTION(ZIZAV_ZEVAZA_FINAL_CUP_MENU),        kNoEntry,                          nullptr,               0,           2},
};
// clang-format on

const Plan& planOf(int category) { return *std::ranges::find(kPlans, category, &Plan::category); }
bool isNational(const Plan& plan) { return plan.first == CATEGORY(SP_NATIONAL_QUALIFY); }
// The stages of a competition are neighbours in kPlans.
const Plan& stageBefore(const Plan& plan) { return *(&plan - 1); }
const Plan& stageAfter(const Plan& plan) { return *(&plan + 1); }
bool isLast(const Plan& plan) { return plan.trophy != kNoTrophy; }
// Another one for each stage of each year: its unique id, and the seed of its dice.
uint64_t uniqueNumberOf(World& world, const Plan& plan) { return uint64_t(world.career().club->year * 100 + plan.category); }

// The own team is in it, or may still get there.
bool isInReach(World& world, const Plan& plan) {
    if (stageOf(world, plan.category)) return true;

    bool isFirst = plan.isInvited != nullptr;
    if (isFirst) return world.career().week <= plan.week && plan.isInvited(world);

    CupStage* before = stageOf(world, stageBefore(plan).category);
    if (!before) return isInReach(world, stageBefore(plan));
    return !before->placing;  // with a placing there, the team is out
}

// Whoever has won the crown the year before is a seed, and his first week is free.
bool isSeed(World& world, const Plan& plan) {
    if (plan.category != CATEGORY(ZIZAV_CROWNS)) return false;
    const Honour& honour = honourOf(world, plan.category, kOnlyCup);
    return honour.wins && honour.won_year == world.career().club->year - 1;
}

// Whether the own team rests this week, while others play.
bool hasBye(const CupStage& stage) {
    return isKnockout(stage) && !stage.placing && !ownMatchIn(stage, matchesOf(stage, stage.day));
}

// ---- From stage to stage

// Begins a stage with these teams and as many rivals as it needs. Nobody who was in the competition before comes back.
void begin(World& world, const Plan& plan, int id, Array<Ref<LeagueClub>> teams) {
    CupStage* first = stageOf(world, plan.first);  // none yet when the competition only begins
    for (auto& rival : rivalsIn(world, plan.first, id)) {
        if (teams.size() >= plan.teams) break;
        auto isRival = [&](auto& team) { return team->standing->npc_team_id == rival->standing->npc_team_id; };
        bool wasInFirst = first && first->teams.find(isRival);
        if (!wasInFirst && !teams.find(isRival)) teams.add(rival);
    }

    // When a competition begins with a knock-out, the own team moves from the first place to the middle, among its like. The
    // strongest stay in front: they have the byes, and meet it later.
    if (plan.isKnockout && !first && !isSeed(world, plan))
        std::rotate(teams.begin(), teams.begin() + 1, teams.begin() + teams.size() / 2);

    // Those who have come through the first groups are at the front. Each is put into a group of its own, so that they don't meet
    // again at once.
    if (!plan.isKnockout && first)
        for (int i = 1; i < plan.teams / kGroupSize; ++i) std::swap(teams[i], teams[i * kGroupSize]);

    auto stage = plan.isKnockout ? newKnockout(teams) : newGroups(teams);
    stage->category = plan.category;
    stage->id = id;
    world.ofCareer<SavedSeason>().stages.add(stage);
}

// What has been won in this competition so far: in national tournaments by each country, otherwise in each cup.
Honour& honourIn(World& world, const Plan& plan, const CupStage& stage) {
    int holder = isNational(plan) ? nationalTeam(world).country : stage.id;
    return honourOf(world, plan.first, holder);
}

// Begins the stage after these groups, and returns what the team gets for having come through them.
Prizes passGroups(World& world, const Plan& plan, const CupStage& stage, int rank) {
    Prizes prizes(0);
    begin(world, stageAfter(plan), stage.id, passersOf(stage));
    if (plan.category != plan.first) return prizes;  // only the first groups bring prizes and an honour

    Competition competition = competitionOf(world, plan.first, stage.id);
    if (plan.mode == Mode::Main)  // in the second career, getting through is no placing that pays
        prizes.addAll(competition.prizeAt(GameDef::SPMATCH_CLUB_RESULT_TYPE_QUALIFY_CLEARED_1ST + rank - 1));
    int& passes = honourIn(world, plan, stage).passes;
    if (passes == 0) prizes.addAll(competition.firstPass);
    ++passes;
    world.give(prizes);
    return prizes;
}

// After a match of the own team: gives and returns what it has won by getting on, or by its placing.
Prizes conclude(World& world, const Plan& plan, CupStage& stage, const SSvMatchTeamMatching& match) {
    int own = ownTeamIn(stage);
    int daysLeft = plan.days - stage.day;
    bool isKnockedOut = plan.isKnockout && winnerOf(match) != own;
    if (!isKnockedOut && daysLeft > 0) return Prizes(0);

    int rank = stage.teams[own]->standing->rank;
    if (isKnockedOut) {
        // Whoever loses the final is second, and each round before it is one placing lower.
        stage.placing = GameDef::MATCH_CUP_RESULT_TYPE_2ND_PLACE + daysLeft;
    } else if (plan.isKnockout) {
        stage.placing = GameDef::MATCH_CUP_RESULT_TYPE_CHAMPION;
    } else if (isLast(plan)) {
        stage.placing = rank;
    } else {
        bool isThrough = rank <= kPassing;
        noteStoryOfGroups(world, isThrough ? "groups_passed" : "groups_lost");
        if (isThrough) return passGroups(world, plan, stage, rank);
        stage.placing = plan.groupPlacing;
    }
    return award(world, plan.first, stage.id, stage.placing);
}

// ---- The calendar

void fillWeeks(World& world, const Plan& plan) {
    CupStage* stage = stageOf(world, plan.category);
    CupStage* first = stageOf(world, plan.first);
    int firstDay = stage ? stage->own_days : 0;                            // earlier weeks show how the own team has played
    int days = stage && stage->placing ? stage->own_days + 1 : plan.days;  // the result stands in the week after the last match

    for (int day = firstDay; day < days; ++day) {
        SSvCalendarWeek& week = weekOf(world.career(), plan.week + day);

        week.cell_type = stage ? GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH : GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_INFO;
        week.compe_category = plan.category;
        int idBeforeEntry = plan.mode == Mode::Second ? kOnlyCup : 0;  // in the main career, the entry decides which cup it is
        week.compe_id = first ? first->id : idBeforeEntry;
        week.compe_match_idx = plan.isKnockout ? plan.days - day : day + 1;  // a knock-out counts down to its final
        if (!stage) continue;

        int own = ownTeamIn(*stage);
        if (isNational(plan)) week.own_national_country = stage->teams[own]->standing->emblem_country_id;

        if (stage->placing) {
            week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_RESULT;
            week.compe_match_idx = 1;                                          // the final, whichever match was the team's last
            bool showsPlacing = plan.isKnockout || plan.mode == Mode::Second;  // otherwise the rank in the table of the group
            week.compe_result = showsPlacing ? stage->placing : stage->teams[own]->standing->rank;
        } else if (auto match = ownMatchIn(*stage, matchesOf(*stage, day))) {
            showOpponent(week, *stage->teams[opponentIn(*match, own)]->standing, match->team_idx_h == own);
        } else if (day == stage->day && hasBye(*stage)) {
            week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH_SEED;
        }
    }
}

// Empties the weeks after the league, except those that are over, and writes the competitions into them anew.
void fillCalendar(World& world) {
    Career& career = world.career();
    for (int index = roundsOf(career); index < weeksOf(career); ++index) {
        SSvCalendarWeek& week = weekOf(career, index);
        if (week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT ||
            week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH_SEED)
            continue;
        bool isPayday = world.mode() == Mode::Second && index == weeksOf(career) - 1;
        week.cell_type = isPayday ? GameDef::CALENDAR_CELL_VIEW_TYPE_NONE : GameDef::CALENDAR_CELL_VIEW_TYPE_EMPTY;
        week.npc_team_name = isPayday ? "給料日" : "";  // "payday"; the calendar shows this field also where no team plays
        week.compe_category = week.compe_id = week.npc_emblem_country_id = 0;
    }
    for (const Plan& plan : kPlans)
        if (plan.mode == world.mode() && isInReach(world, plan)) fillWeeks(world, plan);
}

const Plan* duePlan(World& world) {
    int week = world.career().week;
    for (const Plan& plan : kPlans) {
        if (plan.mode != world.mode() || week < plan.week || week >= plan.week + plan.days) continue;
        CupStage* stage = stageOf(world, plan.category);
        bool isStillIn = stage && !stage->placing;
        bool canEnter = !stage && plan.isInvited && isInReach(world, plan);
        if (isStillIn || canEnter) return &plan;
    }
    return nullptr;
}

int dueAction(World& world) {
    Career& career = world.career();
    bool isMain = world.mode() == Mode::Main;

    bool hasEnteredLeague = career.sponsor_year == career.club->year;  // a sponsor is chosen in the same call
    if (career.week == 0 && !hasEnteredLeague) return isMain ? ACTION(LEAGUE_ENTRY) : ACTION(ZIZAV_LEAGUE_ENTRY);
    if (career.week < roundsOf(career)) return isMain ? ACTION(LEAGUE_MATCH) : ACTION(ZIZAV_LEAGUE_MATCH);

    if (!isMain && career.week == weeksOf(career) - 1) return yearEndAction(world);

    const Plan* plan = duePlan(world);
    if (!plan) return ACTION(NONE);
    if (CupStage* stage = stageOf(world, plan->category)) return hasBye(*stage) ? ACTION(NONE) : plan->match;
    return isNational(*plan) ? nationalEntryAction(world) : plan->entry;
}

// In a new year, the cups of the old one become part of the club's history, and its post with a national team ends.
void turnYear(World& world) {
    Career& career = world.career();
    auto& saved = world.ofCareer<SavedSeason>();
    if (saved.year == career.club->year) return;

    if (!career.seasons.empty() && career.seasons.last()->year == saved.year)
        career.seasons.last()->cup_result_list = cupResultsOf(world);
    if (saved.year && world.mode() == Mode::Main) leaveNationalPost(world);

    saved.year = career.club->year;
    saved.stages = Array<Ref<CupStage>>(0);
}

// A seed is in without an entry, and the others play while he rests.
void passFreeWeek(World& world) {
    const Plan& plan = planOf(CATEGORY(ZIZAV_CROWNS));
    CupStage* stage = stageOf(world, plan.category);
    if (!stage && duePlan(world) == &plan && isSeed(world, plan))
        return begin(world, plan, kOnlyCup, {ownTeam(world, plan.category)});

    bool isWeekOver = stage && world.career().week != plan.week + stage->day;
    if (!isWeekOver || !hasBye(*stage)) return;
    playDay(*stage, matchesOf(*stage, stage->day), uniqueNumberOf(world, plan));
    stage->own_days = stage->day;  // the free week counts as one of the own team's
}

// A club without a best grade was saved by an older version. Its stored players still have the numbers of earlier seasons, which
// would count for this one. To be called before the best grade is set.
void clearOldNumbers(Career& career) {
    if (career.best_grade) return;
    for (auto& storage : career.storages)
        for (auto& player : storage->players) player->stats->seasons = {0, 0, 0, 0};
}

void bringUpToDate(World& world) {
    if (world.mode() == Mode::Second) secondCareer(world);  // begins its first season if there is none yet
    clearOldNumbers(world.career());
    turnYear(world);
    passFreeWeek(world);

    Career& career = world.career();
    career.club->team_grade = deckOf(career, kActiveDeck)->team_grade;
    for (auto& deck : career.decks) career.best_grade = std::max<int>(career.best_grade, deck->team_grade);

    fillCalendar(world);
    int action = dueAction(world);
    career.club->sche_action_type = action;

    // A cup's result stands in the week after it. While that week lasts, it must not look like a match.
    SSvCalendarWeek& week = weekOf(career);
    if (action == ACTION(NONE) && week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_RESULT) {
        week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH;
        week.compe_category = 0;
    }

    if (action != ACTION(LEAGUE_ENTRY) && action != ACTION(ZIZAV_LEAGUE_ENTRY)) return;
    week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_LEAGUE_SELECT;
    career.club->next_league = nullptr;  // no league match is next until a league is entered

    // In the main career, the opponents depend on the league that is chosen, so until then the later weeks show none.
    if (action != ACTION(LEAGUE_ENTRY)) return;
    for (int round = 1; round < roundsOf(career); ++round) {
        SSvCalendarWeek& later = weekOf(career, round);
        showOpponent(later, SSvLeagueTeamRanking(), later.is_own_home);
    }
}

// ---- The match of the week

struct Due {
    const Plan& plan;
    CupStage& stage;
    Round round;
    Fixture fixture;
};

// Refuses when something else is due. A cup of the second career is entered here, as no screen does it.
Due dueMatch(World& world, int category) {
    const Plan& plan = planOf(category);
    if (plan.mode == Mode::Second && plan.entry && dueAction(world) == plan.entry) enterCompetition(world, category, kOnlyCup);

    requireAction(world, plan.match);
    CupStage& stage = *stageOf(world, category);

    Round round = matchesOf(stage, stage.day);
    auto& match = *round[0];  // that of the own team comes first
    int own = ownTeamIn(stage);
    Terms terms = competitionOf(world, plan.first, stage.id).terms;
    auto rival = rivalOf(world.master(), *stage.teams[opponentIn(match, own)]);
    bool isOwnHome = match.team_idx_h == own;
    Fixture fixture = {rival, category, terms.name, isOwnHome};
    fixture.supporters = terms.supporters;

    if (plan.isKnockout) {
        fixture.kind = matches::Kind::Cup;
    } else {
        fixture.ranks[0] = stage.teams[match.team_idx_h]->standing->rank;
        fixture.ranks[1] = stage.teams[match.team_idx_a]->standing->rank;
    }

    if (plan.isKnockout && stage.day == plan.days - 1) fixture.trophy = plan.trophy;
    fixture.hasHosts = fixture.trophy == kNoTrophy;  // finals are on neutral ground
    return {plan, stage, round, fixture};
}

// Acts for the team that plays: the national team in its tournament, otherwise the club.
void asOwnTeam(World& world, const Plan& plan, const std::function<void()>& act) {
    if (isNational(plan)) actAs(world, *nationalClub(world), act);
    else act();
}

Ref<StageView> viewOf(World& world, const Due& due, int day) {
    auto view = New<StageView>();
    showStage(due.stage, day, due.round, *view);
    view->join_team_list = joinTeamsOf(isNational(due.plan) ? *nationalClub(world) : world.career(), due.stage.teams);
    view->cup_uniq_id = int64_t(uniqueNumberOf(world, due.plan));
    if (isNational(due.plan)) view->country = clone(Ref(&nationalTeam(world)));
    if (due.plan.first == CATEGORY(SP_CLUB_QUALIFY)) view->sp_club_cup_info = clubCupInfo(world, due.stage.id);
    const Honour& honour = honourIn(world, due.plan, due.stage);
    view->is_gain_first_prize = honour.wins > 0;
    view->best_rank = honour.best;
    return view;
}

// How the competition shows this team. In a knock-out there is no table, and so no rank.
void describe(const Due& due, SSvMatchTeam& team, int place) {
    const LeagueClub& entrant = *due.stage.teams[place];
    team.emblem_country_type = entrant.standing->emblem_country_type;
    team.is_emblem_outline = entrant.standing->is_emblem_outline;
    team.rank = due.plan.isKnockout ? 0 : entrant.standing->rank;
    team.rank_old = due.plan.isKnockout ? 0 : entrant.rank_old;
}

}  // namespace

void requireAction(World& world, int action) {
    if (dueAction(world) != action) refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今週の予定にはありません。");
}

void passWeek(World& world) {
    nextWeek(world.career(), world.master());
    world.did(Deed::FinishedWeek);
}

void passQuietWeeks(World& world) {
    constexpr int kWinter = 8;  // weeks; a break between two competitions, or after one, is shorter
    int weeks = 0;
    do {
        passWeek(world);
        bringUpToDate(world);
        ++weeks;
    } while (world.career().club->sche_action_type == ACTION(NONE));
    if (weeks >= kWinter) rememberWinter(world);  // the story of the next month tells of it
}

void enterCompetition(World& world, int category, int id) {
    const Plan& plan = planOf(category);
    // The entry of a national team has several steps. This is the last one, when its players have been called up.
    requireAction(world, isNational(plan) ? ACTION(SPNATIONAL_EDIT_MENU) : plan.entry);
    begin(world, plan, id, {ownTeam(world, category)});
    fillCalendar(world);
}

Array<Ref<SSvJoinNpcTeam>> entrantsOf(World& world, int category, int id) {
    auto rivals = rivalsIn(world, category, id);
    rivals.resize(planOf(category).teams - 1);
    return joinNpcTeamsOf(rivals);
}

Ref<MatchSpClub::SSvMatchSpClubCupInfo> clubCupInfo(World& world, int id) {
    constexpr int kCategory = CATEGORY(SP_CLUB_QUALIFY);
    const Honour& honour = honourOf(world, kCategory, id);
    auto info = New<MatchSpClub::SSvMatchSpClubCupInfo>();
    info->sp_club_cup_id = id;
    info->best_rank = honour.best;
    info->is_gain_first_prize_qpass = honour.passes > 0;
    info->is_gain_first_prize_fchamp = honour.wins > 0;

    // Each cup but the first opens when the club has got through the groups of the one before.
    info->is_enable_entry = inClubYear(world) && (id == 1 || honourOf(world, kCategory, id - 1).passes > 0);

    info->ave_grade = competitionOf(world, kCategory, id).grade;
    info->join_npc_team_list = entrantsOf(world, kCategory, id);
    return info;
}

static String outcomeOf(const Plan& plan, int placing) {
    constexpr const char* kPlaces[] = {"優勝", "準優勝", "3位", "4位"};
    if (placing <= 2 || (isLast(plan) && !plan.isKnockout)) return kPlaces[placing - 1];
    if (plan.isKnockout) return Format::text("ベスト{0}", 1 << (placing - 1));  // placing 3 is the last 4, placing 4 the last 8
    return plan.category == plan.first ? "予選敗退" : "グループステージ敗退";
}

Array<Ref<SSvTeamInfoCupResult>> cupResultsOf(World& world) {
    auto ended = world.ofCareer<SavedSeason>().stages.where([](auto& stage) { return stage->placing > 0; });
    return ended.map([&](auto& stage) {
        const Plan& plan = planOf(stage->category);
        auto result = New<SSvTeamInfoCupResult>();
        result->cup_id = plan.category == CATEGORY(SCHE_CUP) ? stage->id : 0;  // the other cups have no row in MatchCup
        result->cup_result = stage->placing;
        result->name = competitionOf(world, plan.first, stage->id).terms.name;
        result->result = outcomeOf(plan, stage->placing);
        return result;
    });
}

Ref<Career> dueRival(World& world) {
    const Plan* plan = duePlan(world);
    return plan ? dueMatch(world, plan->category).fixture.rival : nullptr;
}

void announceCupStage(World& world, int category, const DeckChoice& choice, wire::Record& menu) {
    Due due = dueMatch(world, category);
    Match::MatchCupMenuResponse teams;
    asOwnTeam(world, due.plan, [&] { announce(world, due.fixture, choice, teams); });
    for (auto& team : teams.team_info_h_list) describe(due, *team, due.round[0]->team_idx_h);
    for (auto& team : teams.team_info_a_list) describe(due, *team, due.round[0]->team_idx_a);
    copySameFields(teams, menu);
    copySameFields(*viewOf(world, due, due.stage.day), menu);
    // The menu of a national team has no list of decks, but the fields of the only one.
    copySameFields(*teams.graph_flag_list[0], menu);
    showTasksAgainst(world, due.fixture, menu);
}

void playCupStage(World& world, int category, const DeckChoice& choice, wire::Record& reply) {
    Due due = dueMatch(world, category);
    payForWeek(world);
    // The players of a national team are copies, who can't be healed.
    DeckChoice allowed = isNational(due.plan) ? choice.withoutHealing() : choice;
    asOwnTeam(world, due.plan, [&] { play(world, due.fixture, allowed, reply); });

    Played& played = *world.played;
    auto& match = *due.round[0];
    settle(match, played.match);
    reward(world, played, competitionOf(world, due.plan.first, due.stage.id).terms);
    countTasks(world, due.fixture, played);
    if (!isNational(due.plan)) changeForm(world, played);

    int day = due.stage.day;  // playDay() goes on to the next one, but the result shows this one
    playDay(due.stage, due.round, uniqueNumberOf(world, due.plan));
    due.stage.own_days = due.stage.day;
    showResult(weekOf(world.career()), match, due.fixture.isOwnHome);
    played.result->match_prize->win_prize_list = conclude(world, due.plan, due.stage, match);
    describe(due, *played.result->team_info_home, match.team_idx_h);
    describe(due, *played.result->team_info_away, match.team_idx_a);

    auto experience = isNational(due.plan) ? gainNationalExp(world, played) : nullptr;
    auto view = viewOf(world, due, day);
    view->national_exp_info = experience;
    view->win_championship = due.stage.placing == 1;
    // Who lacks the energy for the next round goes home, where it is offered.
    view->is_cup_continue = due.plan.isKnockout && !due.stage.placing && canPayForWeek(world);
    played.more.add(view);

    // After a final, play() has awarded the trophy. Where groups come last, there is no final.
    if (view->win_championship && !due.plan.isKnockout) awardTrophy(*played.match.header, played.own, due.plan.trophy);
    passWeek(world);
}

FEATURE(.catchUp = bringUpToDate)

}  // namespace sandbox
