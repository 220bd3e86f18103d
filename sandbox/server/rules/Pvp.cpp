#include "sandbox/server/rules/Pvp.h"

#include "api/Common.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/TermRecord.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::PvPArena;

constexpr int kTerm = 7 * kDay;
constexpr int kTermsToAnEvent = 4;  // every fourth term is an event: it ends with a ranking, and nobody changes his division
constexpr int kFirstEventId = 100;
constexpr int kNoId = 0;                      // money has none
constexpr int kPointRecovery = 30 * kMinute;  // for one battle point
constexpr int kFirstDivision = 2;
constexpr const char* kDivisionNames[kArenaDivisions] = {
    "ビギナークラス", "ブロンズクラス", "シルバークラス", "ゴールドクラス", "プラチナクラス", "ダイヤクラス", "レジェンドクラス"};
constexpr const char* kEventBanner = "banner_arena_02";

// Both as the client numbers them: what a term would end with now, and what it has ended with.
enum Status { Up = 1, Down, Stay };
enum ResultType { Promoted = 1, Relegated, Stayed = 4 };

static Ref<SSvPrize> rings(int count) { return prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA, count); }

Ref<SSvPvpArenaDivision> arenaDivision(int division) {
    auto made = New<SSvPvpArenaDivision>();
    made->division = division;
    made->name = kDivisionNames[division - 1];
    made->base_arena_point = 100 * division;
    made->need_recovery_coin = 5000 * division;
    made->need_rematch_coin = 1000 * division;
    made->prize_list = {rings(100 * division), prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, 20'000 * division),
        prizeOf(GameDef::PRIZE_TYPE_CP, kNoId, 10 * division)};
    return made;
}

int arenaEventId(int term) {
    bool isEvent = (term + 1) % kTermsToAnEvent == 0;  // terms count from 0
    return isEvent ? kFirstEventId + term : 0;
}

// A term begins with the points of the division. Its borders lie so far below and above them.
constexpr int kToGoDown = 20, kToGoUp = 60;
int lowerBorder(const SavedArena& arena) {
    return arena.division == 1 ? 0 : arenaDivision(arena.division)->base_arena_point - kToGoDown;
}
int upperBorder(const SavedArena& arena) { return arenaDivision(arena.division)->base_arena_point + kToGoUp; }

static Status statusOf(const SavedArena& arena) {
    if (arena.point < lowerBorder(arena)) return Down;
    return arena.point >= upperBorder(arena) && arena.division < kArenaDivisions ? Up : Stay;
}

// ---- Events

static Ref<ArenaEvent> eventIn(const SavedArena& arena) {
    auto event = New<ArenaEvent>();
    event->term = arena.term;
    event->point = arena.played ? arena.point : -1;  // -1: he isn't in the ranking
    return event;
}

Ref<ArenaEvent> arenaEvent(World& world) {
    const SavedArena& arena = arenaOf(world);
    return arena.last_event && arena.last_event->term == arena.term - 1 ? arena.last_event : eventIn(arena);
}

Array<ArenaRank> arenaRanking(const ArenaEvent& event) {
    constexpr int kGrade = 1;  // all clubs get the same one, as a ranking only goes by points
    Luck luck(uint64_t(event.term));
    auto ranks = drawRivals(uint64_t(event.term), kRivals, kGrade, kGrade).map([&](int club) {
        return ArenaRank{club, luck.between(5, 600)};
    });
    if (event.point >= 0) ranks.insert(0, {kOwnClub, event.point});  // first, so that he is ahead of others with as many points
    return ranks.sorted([](auto& a, auto& b) { return a.point > b.point; });
}

Array<Ref<SSvPrize>> arenaBandPrizes(int band) {
    int bandsFromEnd = int(std::size(kArenaBands)) - band;  // the best band is the first, and gets most
    return {rings(200 * bandsFromEnd), prizeOf(GameDef::PRIZE_TYPE_CP, kNoId, 30 * bandsFromEnd)};
}

// ---- Terms

static void presentAll(World& world, const SavedArena& arena, const Array<Ref<SSvPrize>>& prizes) {
    // A wrong clock can let a term end twice. Then it pays again only for another result, which brings another number of rings.
    if (!claimTermPrize(world, Format::text("arena {0}: {1}", arena.term, prizes[0]->num))) return;
    for (auto& prize : prizes) present(world, prize, nameOf(world, *prize), "アリーナの成績による報酬です。");
}

static void endEvent(World& world, SavedArena& arena) {
    arena.last_event = eventIn(arena);
    int rank = 1 + arenaRanking(*arena.last_event).map([](auto& row) { return row.club; }).indexOf(kOwnClub);
    auto* band = std::ranges::lower_bound(kArenaBands, rank);
    if (band != std::end(kArenaBands)) presentAll(world, arena, arenaBandPrizes(int(band - kArenaBands)));
}

// When a term begins. That is counted back from now, since `arena.began` lies ahead when the clock has been put back.
static double beginOfTerm(World& world, const SavedArena& arena, int term) {
    double beginOfFirst = world.now() - ageOf(arena.began, world.now());
    return std::round(beginOfFirst + double(term) * kTerm);  // times are sent as whole seconds
}

static void endOrdinaryTerm(World& world, SavedArena& arena) {
    auto result = arena.result = New<SSvPvPArenaDivisionResult>();
    Status status = arena.played < kNeededMatches ? Stay : statusOf(arena);
    result->result_type = status == Up ? Promoted : status == Down ? Relegated : Stayed;
    if (status == Up) ++arena.division;
    if (status == Down) --arena.division;

    auto division = arenaDivision(arena.division);
    result->new_division = arena.division;
    result->new_division_name = division->name;
    result->term_begin_ts = beginOfTerm(world, arena, arena.term);
    result->term_end_ts = result->term_begin_ts + kTerm;
    result->prize_list = division->prize_list;
    presentAll(world, arena, division->prize_list);
}

// Who hasn't played stays where he is.
static void endTerm(World& world, SavedArena& arena) {
    if (!arena.played) return;
    if (arenaEventId(arena.term)) endEvent(world, arena);
    else endOrdinaryTerm(world, arena);
}

static void beginTerm(World&, SavedArena& arena) {
    arena.point = arenaEventId(arena.term) ? 0 : arenaDivision(arena.division)->base_arena_point;
    arena.played = arena.chain = arena.opponent = 0;
}

static void begin(World& world, SavedArena& arena) {
    arena.began = std::floor(world.now());
    arena.division = kFirstDivision;
    beginTerm(world, arena);
}

// `into` is the next term, in which the user has been already, by a wrong clock. It gets the result of the last event and, if the
// division in `from` is higher, this division. Its points stay as far above the base of the division as they were.
static void takeAlong(const SavedArena& from, SavedArena& into) {
    if (from.last_event && (!into.last_event || from.last_event->term >= into.last_event->term))
        into.last_event = from.last_event;
    if (from.division <= into.division) return;

    if (!arenaEventId(into.term))
        into.point += arenaDivision(from.division)->base_arena_point - arenaDivision(into.division)->base_arena_point;
    into.division = from.division;
    into.result = from.result;
}

SavedArena& arenaOf(World& world) {
    auto& arena = world.ofAccount<SavedArena>(begin);
    constexpr TermRecord<SavedArena> kRecord = {"arena", &SavedArena::term, beginTerm, endTerm, takeAlong};
    enterTerm(world, arena, int(ageOf(arena.began, world.now()) / kTerm), kRecord);

    if (arena.day != world.today()) {
        arena.day = world.today();
        arena.en = kMaxBattlePoints;
        arena.refills = arena.changes = 0;  // of battle points, and of the opponent
    }

    if (arena.en < kMaxBattlePoints) {
        int gained = std::clamp(int(world.since(arena.en_at) / kPointRecovery), 0, kMaxBattlePoints - arena.en);
        arena.en += gained;
        arena.en_at += gained * kPointRecovery;
    }

    return arena;
}

Ref<SSvPvPArenaInfo> arenaInfo(World& world) {
    const SavedArena& arena = arenaOf(world);
    auto division = arenaDivision(arena.division);
    auto info = New<SSvPvPArenaInfo>();

    info->arena_division = arena.division;
    info->arena_name = division->name;
    info->arena_fin_tm = beginOfTerm(world, arena, arena.term + 1);
    info->arena_point = arena.point;
    info->arena_status = statusOf(arena);

    info->arena_en = arena.en;
    info->arena_en_max = kMaxBattlePoints;
    info->arena_en_reflesh_tm = arena.en_at + kPointRecovery;
    info->en_recovery_num = arena.refills;
    info->en_recovery_limit_num = kRefillsADay;

    info->need_recovery_coin = division->need_recovery_coin;
    info->notice_url = "arena";
    info->event_id = arenaEventId(arena.term);
    info->banner_img_name = info->event_id ? kEventBanner : "banner_arena_01";
    return info;
}

Ref<Common::SSvEventMenu> arenaMenu(World& world) {
    auto arena = arenaInfo(world);
    constexpr int kArenaItself = 1;  // the entry is there in every term, with an event or without
    auto menu = New<Common::SSvEventMenu>();
    menu->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    menu->event_type = GameDef::BATTLE_EVENT_TYPE_ARENA_POINT;
    menu->event_id = kArenaItself;
    menu->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    menu->topic_text = "開催中";
    menu->info_text = "アリーナポイントを集めよう！";
    menu->banner_img = arena->banner_img_name;
    menu->term_end_ts = arena->arena_fin_tm;
    return menu;
}

Ref<Common::SSvEventMenu> arenaResult(World& world) {
    int term = arenaEvent(world)->term;
    bool hasEnded = term != arenaOf(world).term;
    if (!hasEnded) return nullptr;

    auto menu = arenaMenu(world);
    menu->event_id = arenaEventId(term);
    menu->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_BLUE;
    menu->topic_text = "結果発表";
    menu->info_text = "アリーナイベントの最終順位";
    menu->banner_img = kEventBanner;
    return menu;
}

static void showAtHome(World& world, Common::HomeResponse& home) { home.division_result_flg = bool(arenaOf(world).result); }

FEATURE(.showAtHome = showAtHome)

}  // namespace sandbox
