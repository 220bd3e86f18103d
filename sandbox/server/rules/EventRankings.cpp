#include "sandbox/server/rules/EventRankings.h"

#include "api/SavedEvent.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;
using EventPvpCup::SSvEventPvpCupRankPrize;

constexpr int kHead = 100;   // the ranks that the top of a ranking shows
constexpr int kAround = 10;  // how many ranks are shown above the user's own, and how many below it

ClubRanking rivalPoints(uint64_t seed, int64_t best) {
    constexpr uint64_t kSeedOfOrder = 0;  // always the same, as the order of the clubs has to be
    constexpr int kGrade = 1;             // all clubs get the same one, as a ranking only goes by points
    Luck luck(seed);
    return drawRivals(kSeedOfOrder, kRivals, kGrade, kGrade).map([&](int club) {
        // How eagerly he plays counts twice, so that few come near the best score.
        constexpr int kWhole = 1000;
        int64_t zeal = luck.between(kWhole / 8, kWhole);
        return RankedClub{club, std::max<int64_t>(best * zeal * zeal / (kWhole * kWhole), 1)};
    });
}

ClubRanking ranked(const ClubRanking& rivals, int64_t ownPoint) {
    auto all = rivals.copy();
    if (ownPoint > 0) all.insert(0, {kOwnClub, ownPoint});  // in front, so that the user is the first among equals
    all = all.sorted([](auto& a, auto& b) { return a.point > b.point; });
    for (int i = 0; i < all.size(); ++i) all[i].rank = i + 1;
    return all;
}

int ownRank(const ClubRanking& ranking) {
    auto* own = ranking.find([](auto& one) { return one.club == kOwnClub; });
    return own ? own->rank : 0;
}

ClubRanking headOf(const ClubRanking& ranking) {
    return ranking.where([](auto& one) { return one.rank <= kHead; });
}

ClubRanking aroundOwn(const ClubRanking& ranking) {
    int own = ownRank(ranking);
    int middle = own ? own : ranking.size();
    auto near = ranking.where([middle](auto& one) { return std::abs(one.rank - middle) <= kAround; });
    if (!own) near.add({kOwnClub, 0});
    return near;
}

Ref<SSvEventResTabRanking> rankingTab(World& world, const ClubRanking& ranking) {
    auto rowOf = [&](const RankedClub& one) {
        auto row = New<SSvEventUserRank>();
        auto user = profileOf(world, one.club);
        row->user_id = one.club;
        row->user_name = user->team_name;
        row->emblem_country_id = user->emblem_id;
        row->rank = one.rank;
        row->point = Format::text("{0}", one.point);
        return row;
    };

    auto tab = New<SSvEventResTabRanking>();
    int own = ownRank(ranking);

    tab->own_rank_info = rowOf(own ? ranking[own - 1] : RankedClub{kOwnClub, 0});
    tab->rank_info_list_top = headOf(ranking).map(rowOf);
    tab->rank_info_list_near_own = aroundOwn(ranking).map(rowOf);
    return tab;
}

// ---- Prizes

static Ref<SSvPrize> prizeIn(const EventPrize& row) { return prizeOf(row.type, row.id, row.num); }

static Ref<SSvEventPvpCupRankPrize> shownRow(const EventPrize& row, int from) {
    auto shown = New<SSvEventPvpCupRankPrize>();
    shown->from = from;
    shown->to = row.limit;
    shown->prize_list = dialogCells({prizeIn(row)});
    // Unique id, wear id, level and bonus id. Only a wear that somebody owns has more than the second.
    if (row.type == GameDef::PRIZE_TYPE_WEAR) shown->wear_list = {{0, row.id, 0, 0}};
    return shown;
}

Array<Ref<SSvPrize>> PointPrizes::between(int64_t before, int64_t after) const {
    Array<Ref<SSvPrize>> prizes(0);
    for (auto& step : steps)
        if (before < step.limit && step.limit <= after) prizes.add(prizeIn(step));

    // How many times somebody with these points has got the prize that repeats.
    auto timesPaid = [&](int64_t point) { return std::max<int64_t>(point - steps.back().limit, 0) / repeating.limit; };
    for (int64_t time = timesPaid(before); time < timesPaid(after); ++time) prizes.add(prizeIn(repeating));
    return prizes;
}

Ref<PrizeCategory> PointPrizes::shown() const {
    auto category = New<PrizeCategory>();
    category->category = GameDef::PVP_CUP_PRIZE_CATEGORY_TOATL_POINT;

    // Points have no range: each row begins where it ends.
    for (auto& step : steps) category->category_list.add(shownRow(step, step.limit));
    category->category_list.add(shownRow(repeating, repeating.limit));
    category->category_list.last()->is_loop = 1;
    return category;
}

String placesText(int last) { return last == 1 ? String("1位") : Format::text("{0}位以内", last); }

Ref<PrizeCategory> shownRankPrizes(int category, EventPrizes bands) {
    auto shown = New<PrizeCategory>();
    shown->category = category;
    int first = 1;
    for (auto& band : bands) {
        shown->category_list.add(shownRow(band, first));
        first = band.limit + 1;
    }
    return shown;
}

Ref<SSvEventResTabPrizeRank> rankPrizeTab(EventPrizes bands, int rank) {
    Array<RankBand> all(0);
    for (auto& band : bands) all.add({band.limit, {prizeIn(band)}});
    return rankPrizeTab(all, rank);
}

Ref<SSvEventResTabPrizeRank> rankPrizeTab(const Array<RankBand>& bands, int rank) {
    auto tab = New<SSvEventResTabPrizeRank>();
    int first = 1;
    for (auto& [last, prizes] : bands) {
        auto band = New<SSvEventPrizeRank>();
        band->rank_min = first;
        band->rank_max = last;
        band->rank_info = placesText(last);
        band->prize_list = prizes;
        tab->all_rank_prize_list.add(band);

        // Of all bands above the user, the last one is the next that he can reach.
        bool isAboveUser = !rank || last < rank;
        if (isAboveUser) tab->own_next_rank_prize = band;
        else if (rank >= first) tab->own_cur_rank_prize = band;
        first = last + 1;
    }
    return tab;
}

void showResultTabs(
    World& world, const ClubRanking& ranking, const Ref<SSvEventResTabPrizeRank>& prizes, EventResultViewResponse& reply) {
    enum { PrizeTab = 1, RankingTab };
    reply.tab_info = {New<SSvEventResTabInfo>(), New<SSvEventResTabInfo>()};
    reply.tab_info[0]->tab_type = PrizeTab;
    reply.tab_info[0]->tab_info_prize_rank = prizes;
    reply.tab_info[1]->tab_type = RankingTab;
    reply.tab_info[1]->tab_info_ranking = rankingTab(world, ranking);
}

void presentForRank(World& world, EventPrizes bands, int rank, const char* line, const String& cause, int term) {
    auto band = std::ranges::find_if(bands, [rank](auto& one) { return rank <= one.limit; });
    if (rank <= 0 || band == bands.end()) return;

    // An event may have several tables of prizes for one cause: limit and number tell those apart.
    String prize = Format::text("{0} {1}: {2}, {3}", cause, term, band->limit, band->num);

    // A term can end twice. Whoever has reached a better band by then gets its prize, too: he has earned it since.
    if (!claimTermPrize(world, prize)) return;
    present(world, prizeIn(*band), nameOf(world, *prizeIn(*band)), Format::text(line, rank));
}

bool claimTermPrize(World& world, const String& prize) {
    constexpr int kMostPaid = 100;  // beyond that, the oldest are forgotten
    auto& paid = world.ofAccount<SavedTermPrizes>().paid;
    if (paid.contains(prize)) return false;
    paid.add(prize);
    if (paid.size() > kMostPaid) paid.removeAt(0);
    return true;
}

}  // namespace sandbox
