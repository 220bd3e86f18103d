// The group ranking: every match of the main career but friendlies earns points for the user and his group of the week.
#include "api/SavedEvent.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/TermRecord.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;

namespace sandbox {
namespace {

constexpr TermEvent kEvent = {.type = GameDef::BATTLE_EVENT_TYPE_GROUP_RANKING_TOTAL,
    .banner = "banner_group_ranking",
    .slogan = "グループの仲間とポイントを競おう！",
    .page = "groups",
    .destination = GameDef::DESTINATION_TYPE_EVENT_GROUP_RANKING};

constexpr const char* kGroups[] = {
    "チーム・フレイム", "チーム・ウェーブ", "チーム・フォレスト", "チーム・サンダー", "チーム・ムーン"};
constexpr int kGroupCount = std::size(kGroups);
constexpr int kRivalsBestDay = 600;    // points that the best of the other clubs earns in a day
constexpr int kFirstSeed = 1'000'000;  // for the rivals' points; each term adds its number
constexpr std::pair<Deed, int> kPointsFor[] = {{Deed::PlayedMatch, 10}, {Deed::WonMatch, 20}, {Deed::ScoredGoal, 5}};

constexpr int kItem = GameDef::PRIZE_TYPE_ITEM, kCp = GameDef::PRIZE_TYPE_CP, kCoin = GameDef::PRIZE_TYPE_COIN;
constexpr int kSpikes = 13;  // the id of a pair of boots

// Each prize: for how many points or up to which rank, its type, its id, and how many.
constexpr EventPrize kSteps[] = {{100, kCoin, 0, 10000}, {300, kItem, ItemDef::SCHEDULE_EN_1, 3}, {600, kCoin, 0, 30000},
    {1000, kCp, 0, 30}, {2000, GameDef::PRIZE_TYPE_WEAR, kSpikes, 1}};
constexpr EventPrize kRepeating = {500, kCoin, 0, 10000};  // again for every 500 points more
constexpr PointPrizes kPointPrizes = {kSteps, kRepeating};
constexpr EventPrize kGroupPrizes[] = {{1, kCp, 0, 100}, {2, kCp, 0, 50}, {kGroupCount, kCp, 0, 20}};
constexpr EventPrize kInGroupPrizes[] = {{1, kCoin, 0, 200000}, {5, kCoin, 0, 100000}, {40, kCoin, 0, 30000}};
constexpr EventPrize kTotalPrizes[] = {{1, kCp, 0, 200}, {10, kCp, 0, 100}, {50, kCp, 0, 40}, {150, kCp, 0, 10}};

Ref<SSvEventGroupInfo> groupInfo(int id) {
    auto info = New<SSvEventGroupInfo>();
    info->group_id = id;
    info->group_name = kGroups[id - 1];
    info->group_img = Format::text("{0}", id);
    return info;
}

// All rankings as they stand on a day of the term.
struct Rankings {
    int term, day;
    int64_t ownPoint;
    ClubRanking total, inGroup;
    Array<Ref<SSvEventGroupRank>> groups{Array<Ref<SSvEventGroupRank>>(0)};
    int ownGroupRank = 0;

    int groupOf(int club) const { return (club + term) % kGroupCount + 1; }  // another one each week
    int ownGroup() const { return groupOf(kOwnClub); }

    Rankings(const SavedGroupRanking& saved, int day) : term(saved.term), day(day), ownPoint(saved.point) {
        int mostSoFar = kRivalsBestDay * (day + 1);
        ClubRanking rivals = rivalPoints(uint64_t(kFirstSeed + term), mostSoFar);
        total = ranked(rivals, saved.point);
        inGroup = ranked(rivals.where([this](auto& one) { return groupOf(one.club) == ownGroup(); }), saved.point);

        // What the clubs of each group have earned together, by the group's id.
        Array<std::pair<int, int64_t>> sums(0);
        for (int id = 1; id <= kGroupCount; ++id) sums.add({id, 0});
        for (auto& one : total) sums[groupOf(one.club) - 1].second += one.point;

        // The best group comes first.
        for (auto& [id, sum] : sums.sorted([](auto& a, auto& b) { return a.second > b.second; })) {
            auto group = New<SSvEventGroupRank>();
            group->group_info = groupInfo(id);
            group->rank = groups.size() + 1;
            group->point = Format::text("{0}", sum);
            groups.add(group);
            if (id == ownGroup()) ownGroupRank = group->rank;
        }
    }
};

void beginTerm(World&, SavedGroupRanking& saved) { saved.point = 0; }

void endTerm(World& world, SavedGroupRanking& saved) {
    if (!saved.point) return;  // who has no points takes no part, not even in the ranking of the groups
    Rankings last(saved, kEventDays - 1);
    auto pay = [&](EventPrizes prizes, int rank, const char* line) {
        presentForRank(world, prizes, rank, line, "グループランキングの順位報酬", saved.term);
    };
    pay(kGroupPrizes, last.ownGroupRank, "グループランキングのグループ順位：{0}位");
    pay(kInGroupPrizes, ownRank(last.inGroup), "グループランキングのグループ内順位：{0}位");
    pay(kTotalPrizes, ownRank(last.total), "グループランキングの総合順位：{0}位");
}

constexpr TermRecord<SavedGroupRanking> kRecord = {"group ranking", &SavedGroupRanking::term, beginTerm, endTerm};

// Ends the last term and begins a new one first, if that has come due.
SavedGroupRanking& savedOf(World& world) {
    auto& saved = world.ofAccount<SavedGroupRanking>();
    enterTerm(world, saved, eventTermOf(world).number, kRecord);
    return saved;
}

Rankings rankingsOf(World& world) { return {savedOf(world), eventTermOf(world).day}; }

// The rankings for the pages that the event's top page opens. They are about the same term as that page, even if it has ended
// meanwhile.
Rankings shownRankings(World& world) {
    const SavedGroupRanking& now = savedOf(world);
    SavedGroupRanking ended;
    if (now.shown_term != now.term && readTerm(world, kRecord.event, now.shown_term, ended)) return {ended, kEventDays - 1};
    return rankingsOf(world);
}

template <class Reply>
void showHints(const Rankings& rankings, Reply& reply) {
    reply.info_time = Format::text("{0}日目の順位", rankings.day + 1);
    reply.info_msg = "フレンドマッチ以外の試合でポイントを獲得できます。";
}

template <class Reply>
void showOwn(const Rankings& rankings, Reply& reply) {
    reply.total_rank = ownRank(rankings.total);
    reply.group_rank = ownRank(rankings.inGroup);
    reply.flag_participate = rankings.ownPoint > 0;
}

}  // namespace

static void answer(World& world, const EventGroupRankingTopRequest&, EventGroupRankingTopResponse& reply) {
    Rankings rankings = rankingsOf(world);
    savedOf(world).shown_term = rankings.term;
    reply.banner = kEvent.shownBanner();
    reply.fin_ts = eventTermOf(world).end;
    reply.own_group_id = rankings.ownGroup();
    reply.rank_info_list = rankings.groups;
    reply.point = Format::text("{0}", rankings.ownPoint);
    showHints(rankings, reply);
    showOwn(rankings, reply);
}

static void answer(World& world, const EventGroupRankingViewRequest&, EventGroupRankingViewResponse& reply) {
    Rankings rankings = shownRankings(world);
    enum { Groups, InGroup, Total };
    reply.tab_info = {New<SSvEventResTabInfo>(), New<SSvEventResTabInfo>(), New<SSvEventResTabInfo>()};

    auto groups = reply.tab_info[Groups]->tab_info_group_ranking = New<SSvEventResTabGroupRanking>();
    groups->own_group_id = rankings.ownGroup();
    groups->rank_info_list = rankings.groups;

    // Who has no points yet takes no part, and so has no row.
    auto tabOf = [&](const ClubRanking& ranking) {
        auto tab = rankingTab(world, ranking);
        tab->rank_info_list_near_own = tab->rank_info_list_near_own.where([](auto& row) { return row->rank > 0; });
        return tab;
    };
    reply.tab_info[InGroup]->tab_info_ranking = tabOf(rankings.inGroup);
    if (!ownRank(rankings.inGroup))
        reply.tab_info[InGroup]->tab_info_ranking->own_rank_info = nullptr;  // closes this tab; anybody may see the total
    reply.tab_info[Total]->tab_info_ranking = tabOf(rankings.total);

    // The members of each group. The user is one of them, but stands in no ranking while he has no points.
    for (int id = 1; id <= kGroupCount; ++id) {
        reply.user_info.add(New<SSvEventGroupUserInfo>());
        copySameFields(*groupInfo(id), *reply.user_info.last());
    }
    for (auto& one : rankings.total) reply.user_info[rankings.groupOf(one.club) - 1]->user_id_list.add(one.club);
    if (!ownRank(rankings.total)) reply.user_info[rankings.ownGroup() - 1]->user_id_list.add(kOwnClub);

    showHints(rankings, reply);
}

static void answer(World& world, const EventGroupRankingPrizeInfoRequest&, EventGroupRankingPrizeInfoResponse& reply) {
    Rankings rankings = shownRankings(world);
    showOwn(rankings, reply);
    reply.point = rankings.ownPoint;
    reply.own_group_rank = rankings.ownGroupRank;
    reply.rank_category_list = {kPointPrizes.shown(),
        shownRankPrizes(GameDef::EVENT_GROUP_RANKING_PRIZE_CATEGORY_RANKKING_GROUP_SUM, kGroupPrizes),
        shownRankPrizes(GameDef::EVENT_GROUP_RANKING_PRIZE_CATEGORY_RANKKING_TOTAL, kTotalPrizes),
        shownRankPrizes(GameDef::EVENT_GROUP_RANKING_PRIZE_CATEGORY_RANKKING_IN_GROUP, kInGroupPrizes)};
}

// ---- In other calls

static void onDeed(World& world, Deed deed, int count) {
    // A friendly costs no energy: whoever played it again and again would win the event.
    bool isFriendly = world.played && world.played->category == GameDef::MATCH_CATEGORY_FOLLOW;
    if (isFriendly || world.mode() != Mode::Main) return;

    auto* rule = std::ranges::find(kPointsFor, deed, &std::pair<Deed, int>::first);
    if (rule == std::end(kPointsFor)) return;

    int64_t& point = savedOf(world).point;
    int64_t before = point;
    point += rule->second * count;
    for (auto& prize : kPointPrizes.between(before, point))
        present(world, prize, nameOf(world, *prize), "グループランキングのポイント報酬");
}

// Once a term is over, the next call pays for it and enters the new one.
static void catchUp(World& world) { savedOf(world); }
static void addEvents(World& world, EventMenus& events) { events.add(kEvent.menu(world)); }

static void showAtHome(World& world, Common::HomeResponse& home) {
    if (!kEvent.isNews(world)) return;
    auto notice = home.group_ranking_entry_dialog = New<Common::SSvEventGroupRankingNoticeDialog>();
    notice->notice_type = GameDef::EVENT_NOTICE_TYPE_BATTLE_EVENT;
    notice->notice_val = kEvent.id(world);
    notice->img_banner = String(kEvent.banner) + ".png";
    notice->info_text = kEvent.slogan;
    notice->event_end_ts = double(eventTermOf(world).end);
    notice->group_info = groupInfo(rankingsOf(world).ownGroup());
    notice->dest_type = kEvent.destination;
    notice->dest_button_msg = "イベントへ進む";
}

FEATURE(.catchUp = catchUp, .onDeed = onDeed, .addEvents = addEvents, .showAtHome = showAtHome)
ANSWERS(EventCalls)

}  // namespace sandbox
