// The cup event.
#include "sandbox/server/rules/CupEvent.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rewards.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::EventPvpCup;

namespace sandbox {

constexpr int kNoId = 0;  // CP and coins have none
constexpr int kCupGuide = 511;
constexpr int kTpPrice = 30;                    // CP, to fill the TP up
constexpr int kCupExp = 120, kCupCoins = 2000;  // what each match brings
constexpr int kAutoOpponent = 2;                // the `idx` of the one whom auto-play chooses

// The goals of a first leg are kept until the second one has been played.
static bool isSecondLeg(World& world) { return bool(cupEventOf(world).first_leg); }

// A template because the event's first page and the match result have reply types of their own
// with the same fields. The stored day counts from 0 and the shown one from 1, so day 0 goes out
// as 1.
template <class Reply>
static void showDay(World& world, Reply& reply) {
    reply.day_id = eventTermOf(world).day + 1;
    reply.day_end_tm = double(eventTermOf(world).dayEnd);
    // Mirrors refuseInSecondLeg(): the client hides the choice exactly while the server would
    // refuse it.
    reply.can_select_opponent = !isSecondLeg(world);
}

static void answer(World& world, const EventPvpCupTopRequest&, EventPvpCupTopResponse& reply) {
    SavedCupEvent& cup = cupEventOf(world);
    cup.has_ended = 0;  // that was the term before; on this page, the user enters the new one
    showDay(world, reply);
    reply.end_tm = double(eventTermOf(world).end);
    reply.banner = kCupEvent.shownBanner();
    reply.rank_point = cupStanding(cup);
    // Stays true on each visit until the bonus page has been requested, since only that call sets
    // has_seen_bonus.
    reply.is_first = !cup.has_seen_bonus;  // the client then shows the bonuses by itself
    reply.guide = guideOf(world, kCupGuide, "cup_event");
}

static void answer(World& world, const EventPvpCupBonusInfoRequest&, EventPvpCupBonusInfoResponse& reply) {
    SavedCupEvent& cup = cupEventOf(world);
    cup.has_seen_bonus = 1;
    // Takes the card of a coach or of a player alike, fills in the bonus that this event gives to
    // the person, and hands the card back so that it can be added in the same expression.
    auto withBonus = [&](auto card, const Person& person) {
        card->bonus = bonusesOf(world, GameDef::PRE_SCENE_TYPE_EVENT_PVP_CUP, person);
        return card;
    };
    // Coaches are marked with isCoach, because a bare id would be taken for that of a player, as
    // in the loop below.
    for (int id : bonusHeadcoaches(cup))
        reply.headcoach_list.add(withBonus(headcoachOf(world.master(), id), {.id = id, .isCoach = true}));
    for (int id : bonusPlayers(cup)) reply.player_list.add(withBonus(displayOf(world, id), {.id = id}));
}

static void answer(World& world, const EventPvpCupPrizeInfoRequest&, EventPvpCupPrizeInfoResponse& reply) {
    reply.rank_category_list = cupPrizes();
    reply.rank_point = cupStanding(cupEventOf(world));
}

// ---- TP, the energy of this event

// The fields are named as those of the schedule's energy.
static Ref<SSvEventPvpCupResourceInfo> resourceOf(World& world) {
    const SavedCupEvent& cup = cupEventOf(world);
    auto resource = New<SSvEventPvpCupResourceInfo>();
    resource->cp = world.amount(GameDef::PRIZE_TYPE_CP);
    resource->coin = world.amount(GameDef::PRIZE_TYPE_COIN);
    resource->sche_en = cup.tp;
    resource->sche_en_max = kFullTp;
    resource->cp_add_en = kFullTp;  // what the user gets for CP
    resource->sche_en_recovery_sec = kTpSeconds;
    // Counts from tp_at, and is 0 once the TP are full or above. Part of a second counts as a
    // whole one: if tp_at were 1000, the time now 1010.5 and kTpSeconds 300, 289.5 would be left
    // and 290 shown, so the countdown doesn't end too early.
    resource->sche_en_surplus_sec = cup.tp < kFullTp ? int(std::ceil(cup.tp_at + kTpSeconds - world.now())) : 0;
    resource->need_sche_en = kTpOfMatch;
    resource->item_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, kTpDrink, world.amount(GameDef::PRIZE_TYPE_ITEM, kTpDrink))};
    resource->cp_cost = kTpPrice;
    resource->recovery_tp_max = kTpCeiling;  // how many the user can have, with those that he buys
    return resource;
}

// Adds TP for both ways of recovering. The limit is kTpCeiling and not kFullTp, so the user may go
// above full, but an amount that doesn't fit is refused as a whole, never cut down.
template <class Reply>
static void recover(World& world, int tp, Reply& reply) {
    SavedCupEvent& cup = cupEventOf(world);
    // Written as a subtraction because `tp` can come straight from a request: adding a huge number
    // to cup.tp first could overflow and slip under the limit.
    if (tp > kTpCeiling - cup.tp) refuse("EVENT_PVP_CUP_EN_ADD_OVER", "これ以上TPを回復できません。");
    cup.tp += tp;
    reply.result_add_en = tp;
    reply.event_pvp_cup_resource = resourceOf(world);
}

// Adds the whole of kFullTp to what is left, instead of topping up to it. With 2 TP left the user
// ends at kFullTp + 2, provided that the ceiling allows it.
static void answer(World& world, const UserAddPvpCupEnByCPRequest&, UserAddPvpCupEnByCPResponse& reply) {
    world.pay(GameDef::PRIZE_TYPE_CP, kNoId, kTpPrice);
    recover(world, kFullTp, reply);
}

static void answer(World& world, const UserAddPvpCupEnByItemRequest& request, UserAddPvpCupEnByItemResponse& reply) {
    // A count of zero or less is refused here, since it would otherwise go on to the payment and
    // be added to the TP as it is.
    if (request.id != kTpDrink || request.num < 1) refuse("EVENT_PVP_CUP_CANT_BUY_EN", "このアイテムではTPを回復できません。");
    world.pay(GameDef::PRIZE_TYPE_ITEM, request.id, request.num);
    recover(world, request.num, reply);  // each drink gives one TP
}

// ---- Matches

// EVENT_PVP_CUP_FIN leads the client back to the event's first page, whatever has been refused.
static void refuseInSecondLeg(World& world) {
    if (isSecondLeg(world)) refuse("EVENT_PVP_CUP_FIN", "第2戦の対戦相手は変更できません。");
}

static void answer(World& world, const EventPvpCupMatchOpponentMenuRequest&, EventPvpCupMatchOpponentMenuResponse& reply) {
    // The flag is cleared only when the event's first page is opened, so until then the user can't
    // get past this menu.
    if (cupEventOf(world).has_ended) refuse("EVENT_PVP_CUP_FIN", "このイベントは終了しました。");
    refuseInSecondLeg(world);
    reply.match_name = cupRoundName(cupEventOf(world));

    int bestScore = 0;
    for (int club : offeredOpponents(world)) {
        auto offer = New<SSvEventPvpCupMatchTeam>();
        auto rival = rivalClub(world, club);
        // The number of offers already listed is the place of this one, counted from 0. The first
        // club gets kOpponentRates[0] and the idx 1, so the offer must not join the list before
        // these lines, and the rates must cover as many places as there are clubs.
        int place = reply.team_info_list.size();
        offer->bonus_rate = kOpponentRates[place];
        offer->idx = place + 1;
        offer->team_info = teamOf(*rival, *rival->decks[0], world.master());
        offer->title_name = profileOf(world, club)->award_name;

        // Keeps the highest grade score of the rivals, from which the common scale is chosen after
        // the loop.
        bestScore = std::max(bestScore, offer->team_info->grade_score);
        reply.team_info_list.add(offer);
    }

    // One scale for the radars of all, so that they can be compared.
    reply.graph_flag = New<SSvMatchTeamGraph>();
    reply.graph_flag->flag_graph_change = graphTypeOf(bestScore);
    reply.auto_opponent_idx = kAutoOpponent;
}

static void answer(World& world, const EventPvpCupMatchOpponentSetRequest& request, EventPvpCupMatchOpponentSetResponse&) {
    refuseInSecondLeg(world);
    SavedCupEvent& cup = cupEventOf(world);
    // The idx counts from 1, as it was sent in the menu. With three clubs offered, 1 to 3 pass.
    // While none has been offered, each idx is refused.
    if (request.idx < 1 || request.idx > cup.offered.size()) refuse("EVENT_PVP_CUP_FIN", "このトーナメントは終了しました。");
    // Kept as it came, counting from 1, so whoever looks the club up in `offered` has to subtract
    // 1.
    cup.chosen = request.idx;
}

static void answer(
    World& world, const EventPvpCupMatchOpponentTeamInfoRequest&, EventPvpCupMatchOpponentTeamInfoResponse& reply) {
    showSquad(world.master(), *cupFixture(world).rival, kFirstDeck, reply);
}

// Prepares the screen before the match. The fixture is built first, because it refuses when no
// opponent has been chosen and the lines below rely on that.
static void answer(World& world, const EventPvpCupMatchMenuRequest& request, EventPvpCupMatchMenuResponse& reply) {
    const SavedCupEvent& cup = cupEventOf(world);
    Fixture fixture = cupFixture(world);
    announce(world, fixture, request, reply);

    reply.event_pvp_cup_resource = resourceOf(world);
    reply.match_name = fixture.title;
    reply.is_own_home = fixture.isOwnHome;

    reply.goal_1st_leg = cup.first_leg;
    reply.title_name_home = world.master().title(world->title_id).name;
    int opponent = cup.offered[cup.chosen - 1];  // while none is chosen, cupFixture() has refused
    reply.title_name_away = profileOf(world, opponent)->award_name;
    // The user's title was put on the home side and the rival's on the away side, so the two
    // change places when the user's club plays away.
    if (!fixture.isOwnHome) std::swap(reply.title_name_home, reply.title_name_away);

    for (auto& deck : world.career().decks) {
        // Each deck gets a rate of its own, as the bonus depends on who is in it. The entry is
        // added empty and then filled through last().
        reply.bonus_rate.add(New<SSvEventPvpCupMatchDeckBonusRate>());
        reply.bonus_rate.last()->deck_idx = deck->deck_idx;
        reply.bonus_rate.last()->rate = cupBonusRate(world, *deck);
    }

    constexpr int kCategory = GameDef::MATCH_CATEGORY_PVP_CUP;
    reply.auto_info = autoPlayInfo<SSvEventPvpCupAutoInfo>(world, kCategory, "TPがなくなるまで自動で対戦します。");
    reply.auto_info->is_release_dialog = tellAutoPlayOnce(world, kCategory);
}

// Plays one leg. The fixture and the TP are checked before anything is spent, then the match is
// played, the players are trained and the coins given. settleCupMatch() comes last and gets the
// match with its prize already attached.
static void answer(World& world, const EventPvpCupMatchExecRequest& request, EventPvpCupMatchExecResponse& reply) {
    SavedCupEvent& cup = cupEventOf(world);
    Fixture fixture = cupFixture(world);

    if (cup.tp < kTpOfMatch) refuse("EVENT_PVP_CUP_LACK_EN", "TPが足りません。");
    // Has to look at the TP before the match is paid for. At full TP nothing was being waited for,
    // so tp_at may be long past, and counting from it would make the next TP come at once. Below
    // full, a wait is already running and is left alone.
    if (cup.tp >= kFullTp) cup.tp_at = std::floor(world.now());  // the wait for the next TP begins only now
    cup.tp -= kTpOfMatch;

    Played& played = play(world, fixture, request, reply);
    trainPlayers(world, played, kCupExp);

    auto prize = New<SSvMatchResultPrize>();
    prize->prize_list = {prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, kCupCoins)};
    // The same prize object is shown in the result and handed to give() below, so the coins on the
    // screen are the ones that the user receives.
    played.result->match_prize = prize;
    world.give(prize->prize_list);
    settleCupMatch(world, played);
}

static void answer(World& world, const EventPvpCupMatchResultRequest&, EventPvpCupMatchResultResponse& reply) {
    reportMatch(world, GameDef::MATCH_CATEGORY_PVP_CUP, reply);
    copySameFields(*cupEventOf(world).gain, reply);  // the points and prizes that the match has brought
    showDay(world, reply);
    reply.event_pvp_cup_resource = resourceOf(world);
}

// ---- Rankings

static Array<Ref<SSvEventPvpCupRankInfo>> rowsOf(World& world, const ClubRanking& ranking) {
    // Turns clubs with their ranks into rows for the client. A ranking holds only club, rank and
    // points, so the name, emblem and title are looked up in the club's profile.
    return ranking.map([&](const RankedClub& one) {
        auto row = New<SSvEventPvpCupRankInfo>();
        auto user = profileOf(world, one.club);
        row->rank = one.rank;
        // Down to the bronze rank, the rank itself serves as the number of the medal, so rank 2
        // gets medal 2. Ranks below bronze get 0, which means none.
        row->medal = one.rank <= GameDef::PVP_CUP_RANK_MEDAL_BRONZE ? one.rank : 0;
        row->name = user->team_name;
        row->emblem_id = user->emblem_id;
        row->title_name = user->award_name;
        row->point = one.point;
        row->is_own = one.club == kOwnClub;
        return row;
    });
}

// Days count from 0, so day 0 reads "1日目".
static String dayName(int day) { return Format::text("{0}日目", day + 1); }
static String captionOf(CupRanking type) {
    if (type == kCupTotal) return "累計ポイント";
    return type == kCupBestDay ? "期間中のベストスコア" : "日別のベストスコア";
}

static void answer(World& world, const EventPvpCupRankingTopRequest&, EventPvpCupRankingTopResponse& reply) {
    const SavedCupEvent& cup = cupEventOf(world);

    // Builds a ranking of just the first club, so that rowsOf() can be used for a single row. The
    // ranking must therefore have at least one entry.
    auto leader = [&](CupRanking type, int day) { return rowsOf(world, {cupRanking(cup, type, day)[0]}); };
    // kCupDaily has to stay at the end, because the loop below hangs the days on the last list of
    // the reply.
    for (CupRanking type : {kCupTotal, kCupBestDay, kCupDaily}) {
        auto top = New<SSvEventPvpCupTopRank>();
        top->rank_type = type;
        top->caption = captionOf(type);
        top->rank = leader(type, cup.day);
        reply.rank_list.add(top);
    }

    // The daily ranking, which was added last, also lists the best of each day.
    for (int day = 0; day < kEventDays; ++day) {
        auto daily = New<SSvEventPvpCupTopRankDaily>();
        // Days still to come are listed too, but without a leader. When cup.day is 2, days 0 to 2
        // are active and the rest are only captions.
        daily->is_active = day <= cup.day;
        daily->rank_top_type = GameDef::MATCH_PVP_CUP_RANKING_TOP_TYPE_DAILY_1 + day;
        daily->caption = dayName(day);
        if (daily->is_active) daily->rank = leader(kCupDaily, day);
        reply.rank_list.last()->daily_list.add(daily);
    }
}

static void answer(World& world, const EventPvpCupRankingRequest&, EventPvpCupRankingResponse& reply) {
    const SavedCupEvent& cup = cupEventOf(world);
    // Adds one list with two cuts of the same ranking, its head and the surroundings of the user's
    // club, so that the ranks in both agree.
    auto add = [&](CupRanking type, int day) {
        ClubRanking ranking = cupRanking(cup, type, day);
        auto list = New<SSvEventPvpCupRank>();
        list->rank_type = type;
        // Like `rank_type`, but each day of the daily ranking has a number of its own.
        list->rank_top_type = type == kCupDaily ? GameDef::MATCH_PVP_CUP_RANKING_TOP_TYPE_DAILY_1 + day : type;
        list->caption = type == kCupDaily ? dayName(day) : captionOf(type);
        list->top = rowsOf(world, headOf(ranking));
        list->near = rowsOf(world, aroundOwn(ranking));
        reply.rank_list.add(list);
    };

    add(kCupTotal, cup.day);
    add(kCupBestDay, cup.day);
    // Includes today. On day 2 this adds three daily lists, which makes five with the two above.
    for (int day = 0; day <= cup.day; ++day) add(kCupDaily, day);
}

ANSWERS(EventPvpCupCalls)

}  // namespace sandbox
