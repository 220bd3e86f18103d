// Arenas against computer-run teams: one set for each day, and one for each week. Only the weekly one has fevers.

#include "api/NpcArena.h"
#include "api/Common.h"
#include "api/SavedNpcArena.h"
#include "sandbox/master/Economy.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/TermRecord.h"

#include <chrono>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::NpcArena;

namespace sandbox {
namespace {

constexpr TermEvent kDailyEvent = {.type = GameDef::BATTLE_EVENT_TYPE_NONE,
    .banner = "banner_npc_arena_daily",
    .slogan = "毎日変わる相手に挑もう！",
    .page = "daily-arena",
    .days = 1,
    .emblem = "event_emblem_l47000011",
    .refusal = "NPC_ARENA_DAILY_FIN_TO_HOME"};
constexpr TermEvent kWeeklyEvent = {.type = GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA,
    .banner = "banner_npc_arena_event",
    .slogan = "フィーバーでポイントを稼ごう！",
    .page = "legend-arena",
    .emblem = "event_emblem_l47000012",
    .refusal = "NPC_ARENA_EVENT_FIN_TO_HOME"};

struct ArenaSet {
    TermEvent event;
    int category;
    int gaugeMax;     // the points of one lap of the gauge, which pays prizes on its way
    int prizeRarity;  // the first lap brings a player of this rarity
    bool hasFever;
};
constexpr ArenaSet kDaily = {
    .event = kDailyEvent, .category = kDailyArenaCategory, .gaugeMax = 600, .prizeRarity = 3, .hasFever = false};
constexpr ArenaSet kWeekly = {
    .event = kWeeklyEvent, .category = kWeeklyArenaCategory, .gaugeMax = 2000, .prizeRarity = 5, .hasFever = true};

// The ids of the arenas count from 1.
constexpr struct Arena {
    const char* name;
    int harder;  // how many grades its teams stand above the club
    int energy, winPoint;
    int winItem;
} kArenas[] = {
    {"ルーキーアリーナ", -8, 5, 60, kNoteN},
    {"プロアリーナ", -4, 8, 110, kProofBronze},
    {"エリートアリーナ", 0, 10, 160, kNoteR},
    {"マスターアリーナ", 4, 12, 240, kProofSilver},
};
constexpr int kArenaCount = std::size(kArenas);
constexpr Task kTasks[] = {Task::TwoGoals, Task::CleanSheet, Task::SevenShots};
constexpr int kGuide = 471;
constexpr int kExpOfEnergy = 20;                  // what the players learn in a match, for each point of energy that it costs
constexpr int kFeverMax = 100, kFeverOfWin = 35;  // a full gauge of the fever, and what a win adds to it
constexpr int kFeverMatches = 3;                  // so long a fever lasts
constexpr int kSpecialHarder = 2;                 // grades by which the opponent of a special match is better
constexpr int kBonusRarity = 4;                   // the least rarity of players who bring more points
constexpr int kBonusOfPlayer = 10;                // percent that each of them adds

// ---- What is saved

void beginTerm(World& world, ArenaProgress& progress) {
    int term = progress.term;
    copySameFields(ArenaProgress(), progress);  // empties it
    progress.term = term;
    progress.base_grade = world.career().best_grade;
}

void beginTermWithFever(World& world, ArenaProgress& progress) {
    beginTerm(world, progress);
    progress.fever = New<SSvNpcArenaEventFeverInfo>();
    progress.fever->fever_max_val = kFeverMax;
}

constexpr TermRecord<ArenaProgress> kDailyRecord = {"daily arena", &ArenaProgress::term, beginTerm};
constexpr TermRecord<ArenaProgress> kWeeklyRecord = {"legend arena", &ArenaProgress::term, beginTermWithFever};

constexpr bool kRenews = true;  // only the top page begins a new term; other pages of the old one are refused

// How far the user is in these arenas. Refuses the call if its page is from a term that is over.
ArenaProgress& arenaProgress(World& world, const ArenaSet& set, bool renews = false) {
    auto& saved = world.ofAccount<SavedNpcArena>();
    auto& progress = set.hasFever ? saved.event : saved.daily;
    auto& record = set.hasFever ? kWeeklyRecord : kDailyRecord;
    int term = set.event.term(world).number;
    if (!progress) {
        progress = New<ArenaProgress>();
        progress->term = term;
        record.begin(world, *progress);
    }

    if (renews) enterTerm(world, *progress, term, record);
    set.event.checkTerm(world, progress->term);
    return *progress;
}

// ---- Points

int bonusRate(World& world, const SSvTeamDeckData& deck) {
    int rate = 0;
    for (int place = 0; place < deck.player_uid_list.size(); ++place) {
        auto player = memberOf(world.career(), deck.player_uid_list[place]);
        if (!player || player->rarity < kBonusRarity) continue;
        rate += place < kStarters ? kBonusOfPlayer : kBonusOfPlayer * GameDef::NPC_ARENA_BONUS_RATE_BENCH / 100;
    }
    return rate;
}

void addBonuses(World&, int preScene, const Person& person, Bonuses& bonuses) {
    if (preScene != kAnyMatch && preScene != GameDef::PRE_SCENE_TYPE_NPC_ARENA_EVENT) return;
    if (!person.isCoach && person.rarity >= kBonusRarity) bonuses.add(kWeeklyEvent.bonus(kBonusOfPlayer));
}

// How many times the usual points a win brings now: the most in a special match, then in a jackpot, then in any other fever.
int pointFactor(const Ref<SSvNpcArenaEventFeverInfo>& fever) {
    if (!fever) return 1;
    if (fever->is_spmatch) return 4;
    if (fever->fever_match_cnt == 0) return 1;
    return fever->is_fever_jackpot ? 3 : 2;
}

Ref<SSvNpcArenaGaugeInfo> gaugeOf(World& world, const ArenaSet& set, int deck = kActiveDeck) {
    auto gauge = New<SSvNpcArenaGaugeInfo>();
    gauge->old_real_val = arenaProgress(world, set).points;
    gauge->view_gauge_old_val = gauge->old_real_val % set.gaugeMax;
    gauge->view_gauge_max_val = set.gaugeMax;
    if (set.hasFever) gauge->bonus_rate = bonusRate(world, *deckOf(world.career(), deck));
    return gauge;
}

// What the gauge pays, in equal steps, on the lap that these points belong to. Only the first lap of a term pays a player and
// CP. CP buy energy, and a later lap must not bring as much as it costs.
Array<Ref<SSvNpcArenaGaugePrize>> gaugePrizes(World& world, const ArenaSet& set, int points) {
    constexpr int kCoinsOfPoint = 10, kPointsOfCp = 40;
    StagePrizes prizes = {prizeOf(GameDef::PRIZE_TYPE_COIN, 0, set.gaugeMax * kCoinsOfPoint),
        prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::SCHEDULE_EN_1, 1)};

    bool isFirstLap = points < set.gaugeMax;
    if (isFirstLap)
        prizes.addAll({prizeOf(GameDef::PRIZE_TYPE_CP, 0, set.gaugeMax / kPointsOfCp),
            starPlayer(set.prizeRarity, arenaProgress(world, set).term)});

    Array<Ref<SSvNpcArenaGaugePrize>> all(0);
    for (auto& prize : prizes) {
        all.add(New<SSvNpcArenaGaugePrize>());
        all.last()->need_pt = set.gaugeMax * all.size() / prizes.size();
        all.last()->prize_cell_list = prizeCells(world, {prize});
    }
    return all;
}

void addPoints(World& world, const ArenaSet& set, ArenaOutcome& outcome) {
    int from = outcome.gauge_info->old_real_val;
    int to = from + outcome.gauge_info->add_gauge;
    int firstLapBegin = from - from % set.gaugeMax;
    for (int lapBegin = firstLapBegin; lapBegin < to; lapBegin += set.gaugeMax)
        for (auto& prize : gaugePrizes(world, set, lapBegin)) {
            int needed = lapBegin + prize->need_pt;
            bool isReachedNow = needed > from && needed <= to;
            if (!isReachedNow) continue;
            outcome.gain_gauge_prize_list.add(prize);
            award(world, {prize->prize_cell_list[0]->prize});
        }
    arenaProgress(world, set).points += outcome.gauge_info->add_gauge;
}

// Wins fill the gauge. A full one begins a fever, every second fever is a jackpot, and after each fever comes a special match.
void stepFever(ArenaProgress& progress, bool isWon) {
    auto& fever = *progress.fever;
    fever.before_fever_gauge_val = fever.fever_gauge_val;
    fever.before_fever_match_cnt = fever.fever_match_cnt;
    fever.is_before_fever_jackpot = fever.is_fever_jackpot;

    // After the last match of a fever, the next one is special. That is always news, as no two special matches follow each
    // other.
    bool isNextSpecial = fever.fever_match_cnt == 1;
    fever.is_spmatch = isNextSpecial;
    fever.is_switched_spmatch = isNextSpecial;

    if (fever.fever_match_cnt > 0) {
        --fever.fever_match_cnt;
        if (fever.fever_match_cnt == 0) fever.is_fever_jackpot = 0;
        return;
    }

    if (!isWon) return;
    fever.fever_gauge_val += kFeverOfWin;
    if (fever.fever_gauge_val < kFeverMax) return;
    fever.fever_gauge_val -= kFeverMax;
    fever.fever_match_cnt = kFeverMatches;
    ++progress.fevers;
    fever.is_fever_jackpot = progress.fevers % 2 == 0;
}

// ---- An arena

const Arena& arenaOf(int id) {
    if (id < 1 || id > kArenaCount) refuseUnknown();
    return kArenas[id - 1];
}

Stage stageOf(World& world, const ArenaSet& set, int id) {
    auto& arena = arenaOf(id);
    auto& progress = arenaProgress(world, set);
    bool isSpecial = progress.fever && progress.fever->is_spmatch;
    int grade = progress.base_grade + arena.harder + (isSpecial ? kSpecialHarder : 0);
    int team = progress.term * kArenaCount + id;  // another one in each arena and each term
    return {.category = set.category,
        .teamId = stageTeamId(world, team, grade),
        .title = arena.name,
        .energy = arena.energy,
        .exp = arena.energy * kExpOfEnergy,
        .prizes = {prizeOf(GameDef::PRIZE_TYPE_COIN, 0, arena.energy * kCoinsOfEnergy)},
        .winPrizes = {prizeOf(GameDef::PRIZE_TYPE_ITEM, arena.winItem, 1)}};
}

Ref<SSvNpcArenaInfo> describe(World& world, const ArenaSet& set, int id) {
    Stage stage = stageOf(world, set, id);
    auto rival = stageTeam(world, stage.teamId);
    auto info = New<SSvNpcArenaInfo>();
    info->arena_id = info->arena_grade = id;
    info->arena_name = stage.title;
    info->use_en = stage.energy;
    info->win_point = arenaOf(id).winPoint * pointFactor(arenaProgress(world, set).fever);

    info->npc_team_id = stage.teamId;
    info->npc_team_score = rival->decks[0]->team_grade_score;
    info->npc_team_grade = rival->decks[0]->team_grade;
    info->team_name = rival->club->club_name;
    info->team_description = "アリーナの守護者";
    info->tactics_id = rival->decks[0]->tactics_id;
    info->emblem_country_id = rival->club->emblem_id;

    info->match_prize_list = prizeCells(world, {stage.prizes[0], stage.winPrizes[0]});
    int cpOfFirstWin = id * (set.hasFever ? 10 : 2);
    info->first_prize = prizeCells(world, {prizeOf(GameDef::PRIZE_TYPE_CP, 0, cpOfFirstWin)})[0];
    info->is_first_prize_received = arenaProgress(world, set).won_arenas.contains(id);
    return info;
}

Array<Ref<SSvNpcArenaTask>> tasksOf(int id, const Played* played = nullptr) {
    int points = arenaOf(id).winPoint / 5;  // a task brings a fifth of what a win does
    Array<Ref<SSvNpcArenaTask>> tasks(0);
    for (Task task : kTasks) {
        tasks.add(New<SSvNpcArenaTask>());
        tasks.last()->name = textOf(task);
        tasks.last()->gain_val = points;
        tasks.last()->clear_flg = played && isDone(task, *played);
    }
    return tasks;
}

// ---- The calls of both sets

// These functions fill what the replies of both sets have in common. They return the arenas, for which each reply has a name of its
// own.

template <class Reply>
Array<Ref<SSvNpcArenaInfo>> showTop(World& world, const ArenaSet& set, Reply& reply) {
    arenaProgress(world, set, kRenews);  // first, since it may begin a new term
    reply.end_tm = set.event.term(world).end;
    reply.banner = set.event.shownBanner();
    reply.gauge_info = gaugeOf(world, set);
    reply.gauge_prize_list = gaugePrizes(world, set, reply.gauge_info->old_real_val);

    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
    reply.guide = guideOf(world, kGuide, "guide_npc_arena");

    Array<Ref<SSvNpcArenaInfo>> arenas(0);
    for (int id = 1; id <= kArenaCount; ++id) arenas.add(describe(world, set, id));
    return arenas;
}

template <class Reply>
Ref<SSvNpcArenaInfo> showDetail(World& world, const ArenaSet& set, int id, Reply& reply) {
    reply.gauge_info = gaugeOf(world, set);
    reply.gauge_prize_list = gaugePrizes(world, set, reply.gauge_info->old_real_val);
    reply.task_list = tasksOf(id);
    reply.sche_en_recovery_info = energyOffer(world, arenaOf(id).energy);
    reply.bonus_info_url = "arena-bonus";
    reply.is_lock_auto_event = ownMatchesLeft(world, set.category) > 0;  // which the user must play himself
    return describe(world, set, id);
}

void playIn(World& world, const ArenaSet& set, int id, const DeckChoice& choice, wire::Record& reply) {
    auto arena = describe(world, set, id);  // as it is before the match, which may change its prizes
    Played& played = playStage(world, stageOf(world, set, id), choice, reply);

    bool isWon = isDone(Task::Win, played);
    auto& progress = arenaProgress(world, set);
    progress.last = New<ArenaOutcome>();
    auto outcome = progress.last;
    outcome->task_list = tasksOf(id, &played);
    outcome->gauge_info = gaugeOf(world, set, choice.deck);

    // The win and each task bring points, and good players raise the sum.
    outcome->win_point = isWon ? arena->win_point : 0;
    int points = outcome->win_point;
    for (auto& task : outcome->task_list) points += task->clear_flg * task->gain_val;
    outcome->gauge_info->add_gauge = points * (100 + outcome->gauge_info->bonus_rate) / 100;
    addPoints(world, set, *outcome);

    outcome->is_first_clear = isWon && !arena->is_first_prize_received;
    if (outcome->is_first_clear) {
        progress.won_arenas.add(id);
        award(world, {arena->first_prize->prize});
    }
    if (set.hasFever) stepFever(progress, isWon);
    world.did(Deed::PlayedArenaMatch);
}

template <class Reply>
Ref<SSvNpcArenaInfo> showResult(World& world, const ArenaSet& set, int id, Reply& reply) {
    auto outcome = arenaProgress(world, set).last;
    reportMatch(world, set.category, reply);
    copySameFields(*outcome, reply);
    reply.gauge_prize_list = gaugePrizes(world, set, outcome->gauge_info->old_real_val);
    reply.sche_en_recovery_info = energyOffer(world, arenaOf(id).energy);
    auto arena = describe(world, set, id);
    arena->win_point = outcome->win_point;  // of this match: a fever may have changed what the next win brings
    return arena;
}

Ref<Common::SSvEventMenu> dailyEntry(World& world) {
    using namespace std::chrono;
    sys_days today{days(world.today())};
    auto entry = kDailyEvent.menu(world);
    entry->view_type = GameDef::EVENT_MENU_VIEW_TYPE_NPC_ARENA_DAILY;
    entry->npc_arena_daily_year = int(year_month_day(today).year());
    entry->npc_arena_daily_month = int(unsigned(year_month_day(today).month()));
    entry->npc_arena_daily_type = int(weekday(today).iso_encoding());  // from Monday, which is 1
    return entry;
}

void addEvents(World& world, EventMenus& events) { events.addAll({kWeeklyEvent.menu(world), dailyEntry(world)}); }

}  // namespace

static void answer(World& world, const NpcArenaDailyTopRequest& request, NpcArenaDailyTopResponse& reply) {
    if (request.type != dailyEntry(world)->npc_arena_daily_type) kDailyEvent.refuseAsOver();
    reply.daily_arena_list = showTop(world, kDaily, reply);
}

static void answer(World& world, const NpcArenaEventTopRequest& request, NpcArenaEventTopResponse& reply) {
    if (request.event_id != kWeeklyEvent.id(world)) kWeeklyEvent.refuseAsOver();
    reply.event_arena_list = showTop(world, kWeekly, reply);
    reply.fever_info = arenaProgress(world, kWeekly).fever;
}

static void answer(World& world, const NpcArenaDailyDetailRequest& request, NpcArenaDailyDetailResponse& reply) {
    reply.daily_arena = showDetail(world, kDaily, request.arena_id, reply);
}

static void answer(World& world, const NpcArenaEventDetailRequest& request, NpcArenaEventDetailResponse& reply) {
    reply.event_arena = showDetail(world, kWeekly, request.arena_id, reply);
    reply.fever_info = arenaProgress(world, kWeekly).fever;
}

static void answer(World& world, const NpcArenaDailyMatchMenuRequest& request, NpcArenaDailyMatchMenuResponse& reply) {
    announceStage(world, stageOf(world, kDaily, request.arena_id), request, reply);
    reply.daily_arena = describe(world, kDaily, request.arena_id);
    reply.emblem_image = kDailyEvent.emblem;
}

static void answer(World& world, const NpcArenaEventMatchMenuRequest& request, NpcArenaEventMatchMenuResponse& reply) {
    announceStage(world, stageOf(world, kWeekly, request.arena_id), request, reply);
    reply.event_arena = describe(world, kWeekly, request.arena_id);
    reply.emblem_image = kWeeklyEvent.emblem;
    reply.fever_info = arenaProgress(world, kWeekly).fever;
    for (auto& deck : world.career().decks) reply.bonus_rate_list.add(bonusRate(world, *deck));
}

static void answer(World& world, const NpcArenaDailyMatchExecRequest& request, NpcArenaDailyMatchExecResponse& reply) {
    playIn(world, kDaily, request.arena_id, request, reply);
    reply.arena_id = request.arena_id;
}

static void answer(World& world, const NpcArenaEventMatchExecRequest& request, NpcArenaEventMatchExecResponse& reply) {
    playIn(world, kWeekly, request.arena_id, request, reply);
    reply.arena_id = request.arena_id;
}

static void answer(World& world, const NpcArenaDailyMatchResultRequest& request, NpcArenaDailyMatchResultResponse& reply) {
    reply.daily_arena = showResult(world, kDaily, request.arena_id, reply);
}

static void answer(World& world, const NpcArenaEventMatchResultRequest& request, NpcArenaEventMatchResultResponse& reply) {
    reply.event_arena = showResult(world, kWeekly, request.arena_id, reply);
    reply.fever_info = arenaProgress(world, kWeekly).fever;
}

FEATURE(.addEvents = addEvents, .addBonuses = addBonuses)
ANSWERS(NpcArenaCalls)

}  // namespace sandbox
