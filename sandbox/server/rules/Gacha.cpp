#include "sandbox/server/rules/Gacha.h"

#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/GachaExchange.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

#include <array>

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

constexpr int kFree = GameDef::GACHA_POINT_TYPE_FREE, kTicket = GameDef::GACHA_POINT_TYPE_TICKET,
              kCp = GameDef::GACHA_POINT_TYPE_CP, kCoin = GameDef::GACHA_POINT_TYPE_COIN;
constexpr int kMulti = 10;          // people in a multiple draw
constexpr int kFeatured = 3;        // people whom a gacha presents
constexpr int kFeaturedWeight = 5;  // how many times as likely they are as others of their rarity
constexpr int kWhole = 100'000;     // all chances together, in thousandths of a percent

using Percents = std::array<int, 6>;  // the odds of each rarity, from one star to six
constexpr Percents kPremium = {0, 0, 77, 20, 3}, kPlain = {40, 35, 20, 5}, kManagers = {0, 0, 60, 30, 9, 1},
                   kOnlyBest = {0, 0, 0, 0, 100};

enum Buttons { Single = 1, Multi = 2, Both = Single | Multi };
struct Bonus {
    int item = 0, num = 0;  // none when `num` is 0
};

// A gacha with steps offers each of them once a day, one after the other. The daily gacha has a single one.
struct Gacha {
    int group;
    int step;  // 0 when there are none
    int pointType, pointId, price;
    Buttons buttons;
    Percents odds;
    int guaranteed;           // the least rarity of the last one of a multiple draw
    Bonus bonus;              // with a multiple draw
    const char *name, *band;  // the band is a strip with words on its banner

    int id() const { return group + step; }
    bool isOfManagers() const { return group == kManagerGacha || group == kManagerTicketGacha; }
    bool hasTotalBonus() const { return pointType == kCp && !isOfManagers(); }
};

// clang-format off
constexpr Gacha kGachas[] = {
    // group           step point type  point id        price  buttons   odds  guaranteed  bonus of a multiple draw       name                    band
    {kPremiumGacha,       0, kCp,     0,              30,    Both,   kPremium,  4, {kBoxTicket, 5},  "プレミアムスカウト", "10連で星4以上が1人確定"},
    {kStepUpGacha,        1, kCp,     0,              10,    Multi,  kPremium,  0, {kNoteR, 3},      "ステップアップスカウト", "ステップ1"},
    {kStepUpGacha,        2, kCp,     0,              20,    Multi,  kPremium,  4, {kProofGold, 2},  "ステップアップスカウト", "ステップ2"},
    {kStepUpGacha,        3, kCp,     0,              30,    Multi,  kPremium,  5, {kBoxTicket, 10}, "ステップアップスカウト", "ステップ3"},
    {kDailyGacha,         1, kFree,   0,              0,     Single, kPlain,    0, {},               "デイリースカウト", "1日1回無料"},
    {kCoinGacha,          0, kCoin,   0,              20000, Both,   kPlain,    3, {kBoxTicket, 1},  "資金スカウト", nullptr},
    {kManagerGacha,       0, kCp,     0,              30,    Both,   kManagers, 4, {kManagerExchangeTicket, 10}, "監督スカウト", nullptr},
    {kTicketGacha,        0, kTicket, kGachaTicket,   1,     Both,   kPremium,  4, {},               "チケットスカウト", nullptr},
    {kManagerTicketGacha, 0, kTicket, kManagerTicket, 1,     Single, kManagers, 0, {},               "監督チケットスカウト", nullptr},
    {kTutorialGacha,      0, kFree,   0,              0,     Single, kOnlyBest, 0, {},               "はじめてのスカウト", "星5確定"},
};
// clang-format on

// Every draw for players that costs CP counts; after the last bonus the count begins anew.
constexpr struct {
    int draws;
    Bonus bonus;
} kTotalBonuses[] = {{20, {kGachaTicket, 1}}, {30, {kEvolutionCrystal, 1}}, {50, {kPlayerExchangeTicket, 1}}};
constexpr auto& kLastBonus = kTotalBonuses[std::size(kTotalBonuses) - 1];

// A user's first step ever is free.
int priceOf(World& world, const Gacha& gacha) {
    return gacha.group == kStepUpGacha && !drawsOf(world).has_stepped ? 0 : gacha.price;
}

int stepsOfToday(World& world, int group) {
    return drawsOf(world).steps.where([&](auto& step) { return step->day == world.today() && step->group == group; }).size();
}

// The steps of earlier days are kept. So a clock that shows another day for a while, and then the right one again, doesn't lead
// back to the first step.
void countStep(World& world, int group) {
    constexpr int kMostKept = 30;
    auto& steps = drawsOf(world).steps;
    auto step = New<DrawnStep>();
    step->day = world.today();
    step->group = group;
    steps.add(step);
    if (steps.size() > kMostKept) steps.removeAt(0);
}

bool isOnOffer(World& world, const Gacha& gacha) {
    int nextPart = world->tutorial_seq;  // of the tutorial; 0 once it is over
    if (gacha.group == kTutorialGacha) return nextPart > 0 && nextPart < kAfterFirstDraw;
    return !gacha.step || gacha.step == stepsOfToday(world, gacha.group) + 1;
}

const Gacha* offeredOrNone(World& world, int group) {
    auto* found = std::ranges::find_if(kGachas, [&](auto& gacha) { return gacha.group == group && isOnOffer(world, gacha); });
    return found == std::end(kGachas) ? nullptr : found;
}

const Gacha& offered(World& world, int group) {
    auto* gacha = offeredOrNone(world, group);
    if (!gacha) refuse("GACHA_FINISH", "このスカウトは終了しました。");
    return *gacha;
}

// ---- Odds

Array<int> peopleOf(World& world, const Gacha& gacha, int rarity) {
    if (!gacha.isOfManagers()) return catalogue(rarity);
    auto coaches = coachesForHire(world.master()).where([&](auto& coach) { return coach->rarity == rarity; });
    return coaches.map([](auto& coach) { return coach->headcoach_id; });
}

// Some of the best players or managers that the gacha can give.
Array<int> featuredOf(World& world, const Gacha& gacha) {
    int best = int(gacha.odds.size());
    while (!gacha.odds[size_t(best - 1)]) --best;
    Array<int> all = peopleOf(world, gacha, best);

    // They are as far apart in the list as can be, and each gacha begins at another place.
    int first = gacha.group / 10;  // the groups are numbered in tens
    int count = std::min(kFeatured, all.size());
    Array<int> some(0);
    for (int i = 0; i < count; ++i) some.add(all[(first + i * all.size() / count) % all.size()]);
    return some;
}

struct Chance {
    int id, rarity;
    int rate;  // in thousandths of a percent
    bool isFeatured;
};

// The chances by which a draw is made, and which the table of rates shows. Those of rarities below `least` go to that one.
std::vector<Chance> chancesOf(World& world, const Gacha& gacha, int least = 0) {
    std::vector<Chance> all;
    Array<int> featured = featuredOf(world, gacha);

    int rate = 0;  // still to be shared out
    for (int rarity = 1; rarity <= int(gacha.odds.size()); ++rarity) {
        rate += gacha.odds[size_t(rarity - 1)] * kWhole / 100;
        if (rarity < least || !rate) continue;

        Array<int> people = peopleOf(world, gacha, rarity);
        auto weightOf = [&](int id) { return featured.contains(id) ? kFeaturedWeight : 1; };
        int weights = 0;
        for (int id : people) weights += weightOf(id);

        for (int id : people) {  // each takes his share of what is left, so that nothing is lost by rounding
            all.push_back({id, rarity, rate * weightOf(id) / weights, featured.contains(id)});
            rate -= all.back().rate;
            weights -= weightOf(id);
        }
    }
    return all;
}

int drawOne(World& world, const std::vector<Chance>& chances) {
    std::vector<int> rates;
    for (auto& chance : chances) rates.push_back(chance.rate);
    return chances[size_t(pickByWeight(world, rates))].id;
}

Ref<SSvGachaProvisionPercentage> tableOf(World& world, const Gacha& gacha, int least = 0) {
    auto table = New<SSvGachaProvisionPercentage>();
    table->gacha_name = gacha.name;
    table->stepup_idx = gacha.step;

    for (auto& chance : chancesOf(world, gacha, least)) {
        if (table->rarity_list.empty() || table->rarity_list.last()->rarity != chance.rarity)
            table->rarity_list.add(New<SSvGachaPPRarity>());
        auto& rarity = *table->rarity_list.last();

        auto card = displayOf(world, chance.id);
        auto row = New<SSvGachaPPPlayerData>();
        row->prize_type = GameDef::PRIZE_TYPE_PLAYER;
        row->prize_id = chance.id;
        row->prize_num = 1;
        row->name = card->name;
        row->pos = card->pd_id;
        row->rate_m1000 = chance.rate;
        row->pickup = chance.isFeatured;
        row->is_new = isNewPlayer(world, chance.id);

        rarity.rarity = chance.rarity;
        rarity.rate_total_m1000 += chance.rate;
        rarity.player_list.insert(chance.isFeatured ? 0 : rarity.player_list.size(), row);
    }
    return table;
}

// ---- As the screens get it

Array<Ref<SSvPrizeDialogCell>> dialogCells(const Bonus& bonus) {
    return sandbox::dialogCells({prizeOf(GameDef::PRIZE_TYPE_ITEM, bonus.item, bonus.num)});
}

String guaranteeOf(const Gacha& gacha) { return gacha.guaranteed ? Format::text("星{0}以上確定", gacha.guaranteed) : String(); }

void showFeatured(World& world, const Gacha& gacha, SSvGacha& shown) {
    for (int id : featuredOf(world, gacha)) {
        if (gacha.isOfManagers()) {
            shown.disp_headcoach_list.add(New<SSvGachaHeadcoachDetailInfo>());
            shown.disp_headcoach_list.last()->headcoach = headcoachOf(world.master(), id);
            continue;
        }
        auto info = New<SSvGachaDetailInfo>();
        info->player = displayOf(world, id);
        // During the tutorial no event is open that could reward him.
        if (gacha.group != kTutorialGacha) info->player->bonus = bonusesOf(world, kAnyMatch, {id, info->player->rarity});
        info->uniform = world.career().uniform;

        bool isStar = shown.disp_player_list.empty();  // the first one has a move of his own
        if (isStar) info->motion_key = "pl_motion_gachabanner_star";
        if (auto skill = info->player->ps_skls.get(0)) info->view_skill_id = skill->cur_skill_id();
        shown.disp_player_list.add(info);
    }
}

void showSteps(const Gacha& gacha, SSvGacha& shown) {
    shown.gacha_band_type = GameDef::GACHA_BAND_TYPE_STEPUP;

    shown.category_title_text = gacha.band;
    shown.category_text = guaranteeOf(gacha);
    shown.step_bonus_title = "ステップボーナス";
    shown.step_bonus_info = "ステップは毎日はじめに戻ります。";

    for (auto& step : kGachas) {
        if (step.group != gacha.group) continue;

        auto row = New<SSvGachaStepBonus>();
        row->step_idx = step.step;
        row->cur_step_idx = gacha.step;
        row->is_get = step.step < gacha.step;
        row->step_text = step.band;
        if (step.guaranteed) row->bonus_title = "最後の1人";
        row->bonus_percent_text = guaranteeOf(step);
        row->prize_list = dialogCells(step.bonus);
        shown.gacha_step_bonus_list.add(row);
    }
}

void showTotalBonus(World& world, SSvGacha& shown) {
    int done = drawsOf(world).total_draws;

    shown.total_title_text = shown.total_bonus_title = "累計ボーナス";
    shown.total_bonus_info = "引いた回数に応じてもらえます。最後まで進むと、はじめに戻ります。";
    shown.total_last_bonus_list = dialogCells(kLastBonus.bonus);
    shown.last_bonus_item_text = world.master().item(kLastBonus.bonus.item).name;
    shown.remain_last_get_info1 = "獲得まで";
    shown.remain_last_get_info2 = Format::text("あと{0}回", kLastBonus.draws - done);

    for (auto& [draws, bonus] : kTotalBonuses) {
        auto row = New<SSvGachaTotalBonus>();
        row->is_get = done >= draws;
        row->remain_info1 = Format::text("累計{0}回", draws);
        row->remain_info2 = row->is_get ? String("") : Format::text("あと{0}回", draws - done);
        row->prize_list = dialogCells(bonus);
        shown.gacha_total_bonus_list.add(row);
    }
}

Ref<SSvGachaButtonInfo> buttonOf(World& world, const Gacha& gacha, int draws) {
    int price = priceOf(world, gacha);
    return drawButton(gacha.id(), price ? gacha.pointType : kFree, gacha.pointId, price, draws);
}

Ref<SSvGacha> describe(World& world, const Gacha& gacha) {
    auto shown = New<SSvGacha>();
    shown->gacha_id = gacha.id();
    shown->group_id = shown->disp_group_id = gacha.group;

    shown->gacha_type = gacha.isOfManagers()         ? GameDef::GACHA_TYPE_HEADCOACH
                        : gacha.pointType == kTicket ? GameDef::GACHA_TYPE_TICKET
                                                     : GameDef::GACHA_TYPE_RARE;
    shown->name = gacha.name;

    shown->term_message = gacha.step ? "毎日更新" : "常時開催";
    shown->is_exist = 1;
    shown->is_hide_rate = gacha.isOfManagers();  // the table of rates is one of players

    shown->banner = gachaBanner(Format::text("gacha_banner_{0}", gacha.group));
    shown->small_banner = gachaBanner(Format::text("gacha_banner_small_{0}", gacha.group));
    shown->gacha_top_banner_name = shown->banner->image + ".png";
    shown->bg_name = "bg_scout_premium";

    shown->gacha_band_type = gacha.band ? GameDef::GACHA_BAND_TYPE_NORMAL : GameDef::GACHA_BAND_TYPE_NONE;
    shown->gacha_band_text = gacha.price && !priceOf(world, gacha) ? "初回無料" : gacha.band;

    if (gacha.buttons & Single) shown->button_list.add(buttonOf(world, gacha, 1));
    if (gacha.buttons & Multi) shown->button_list.add(buttonOf(world, gacha, kMulti));

    if (gacha.bonus.num) {
        shown->title_ext = "10連のおまけ";
        shown->bonus_item_list = dialogCells(gacha.bonus);
        shown->detail_text = world.master().item(gacha.bonus.item).name;
    }

    showFeatured(world, gacha, *shown);
    if (gacha.group == kStepUpGacha) showSteps(gacha, *shown);
    if (gacha.hasTotalBonus()) showTotalBonus(world, *shown);
    return shown;
}

// ---- Drawing

void payFor(World& world, const Gacha& gacha, int draws) {
    if (gacha.pointType == kFree) return;
    int type = gacha.pointType == kCp     ? GameDef::PRIZE_TYPE_CP
               : gacha.pointType == kCoin ? GameDef::PRIZE_TYPE_COIN
                                          : GameDef::PRIZE_TYPE_ITEM;
    world.pay(type, gacha.pointId, priceOf(world, gacha) * draws);
}

void countTowardsTotal(World& world, int draws, SSvGachaResult& result) {
    int& done = drawsOf(world).total_draws;
    for (int i = 0; i < draws; ++i) {
        ++done;
        for (auto& total : kTotalBonuses)
            if (total.draws == done) result.total_bonus_list.addAll(dialogCells(total.bonus));
        if (done < kLastBonus.draws) continue;
        result.exchange_id = kPlayerExchange;  // where the ticket of the last bonus can be used
        done = 0;
    }
}

void addBadges(World& world, Badges& badges) {
    auto isFree = [&](auto& gacha) { return isOnOffer(world, gacha) && !priceOf(world, gacha) && gacha.group != kTutorialGacha; };
    int free = int(std::ranges::count_if(kGachas, isFree));
    for (int type : {GameDef::MENU_BADGE_TYPE_HR_GACHA, GameDef::MENU_BADGE_TYPE_GLOBAL_GACHA_IMG_FREE_GACHA})
        badges.add(badge(type, free));

    int tickets = 0;
    for (auto& item : world.career().items)
        if (item->id == kGachaTicket || item->id == kManagerTicket) tickets += item->num;
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_GACHA_TICKET, tickets));
}

// Only the main club scouts with tickets. The second one is given some for its founding: they become a present for the main one.
void handOverTickets(World& world) {
    if (world.mode() != Mode::Second) return;

    int& held = world.amount(GameDef::PRIZE_TYPE_ITEM, kGachaTicket);
    if (!held) return;

    auto tickets = prizeOf(GameDef::PRIZE_TYPE_ITEM, kGachaTicket, held);
    present(world, tickets, nameOf(world, *tickets), "クラブ設立のお祝い");
    held = 0;
}

}  // namespace

template <class Test>
static Array<Ref<SSvGacha>> gachasWhere(World& world, Test test) {
    Array<Ref<SSvGacha>> all(0);
    for (auto& gacha : kGachas)
        if (gacha.group != kTutorialGacha && test(gacha) && isOnOffer(world, gacha)) all.add(describe(world, gacha));
    return all;
}

Array<Ref<SSvGacha>> gachasOnOffer(World& world) {
    return gachasWhere(world, [](auto& gacha) { return gacha.pointType != kTicket; });
}
Array<Ref<SSvGacha>> gachasForTickets(World& world) {
    return gachasWhere(world, [](auto& gacha) { return gacha.pointType == kTicket; });
}

Ref<SSvGacha> describeGacha(World& world, int group) { return describe(world, offered(world, group)); }

Array<Ref<SSvGachaLineupPlayer>> lineupOf(World& world, int group) {
    const Gacha& gacha = offered(world, group);
    auto chances = chancesOf(world, gacha);
    std::ranges::stable_sort(chances, std::greater(), [](auto& chance) { return std::pair(chance.rarity, chance.isFeatured); });
    Array<Ref<SSvGachaLineupPlayer>> all(0);
    for (auto& chance : chances) {
        auto entry = New<SSvGachaLineupPlayer>();
        if (gacha.isOfManagers()) entry->headcoach = headcoachOf(world.master(), chance.id);
        else entry->player = displayOf(world, chance.id);
        entry->is_new = gacha.isOfManagers() ? !heldHeadcoach(world, chance.id) : isNewPlayer(world, chance.id);
        all.add(entry);
    }
    return all;
}

Array<Ref<SSvGachaProvisionPercentage>> ratesOf(World& world, int group) {
    const Gacha& gacha = offered(world, group);
    if (gacha.isOfManagers()) refuse("GACHA_INVALID_TYPE", "申し訳ありません。見つかりませんでした。");
    if (!gacha.guaranteed) return {tableOf(world, gacha)};
    return {tableOf(world, gacha, gacha.guaranteed), tableOf(world, gacha)};
}

void drawGacha(World& world, int id, bool isMulti, GachaExecResponse& reply) {
    auto* gacha = std::ranges::find(kGachas, id, &Gacha::id);
    if (gacha == std::end(kGachas) || !isOnOffer(world, *gacha)) refuse("GACHA_FINISH", "このスカウトは終了しました。");
    if (!(gacha->buttons & (isMulti ? Multi : Single))) refuse("GACHA_INVALID_TYPE", "申し訳ありません。見つかりませんでした。");
    int draws = isMulti ? kMulti : 1;
    payFor(world, *gacha, draws);

    reply.result = New<SSvGachaResult>();
    auto& result = *reply.result;
    for (int i = 0; i < draws; ++i) {
        int leastRarity = i == kMulti - 1 ? gacha->guaranteed : 0;  // the last one of a multiple draw is sure to be good
        int person = drawOne(world, chancesOf(world, *gacha, leastRarity));
        if (gacha->isOfManagers()) result.headcoach_list.add(receiveHeadcoach(world, person));
        else result.result_list.add(receiveDrawnPlayer(world, person));
    }

    result.hashtag_list = {"Palvo"};
    if (isMulti) {
        result.sp_frame_idx = kMulti - 1;
        result.sp_frame_text = guaranteeOf(*gacha);  // none without a guarantee: then no card gets the frame
    }
    if (isMulti && gacha->bonus.num) result.bonus_item_list = dialogCells(gacha->bonus);
    if (gacha->hasTotalBonus()) countTowardsTotal(world, draws, result);

    for (auto& cells : {result.bonus_item_list, result.total_bonus_list})
        for (auto& cell : cells) world.give(*cell->prize);

    if (gacha->step) countStep(world, gacha->group);
    if (gacha->group == kStepUpGacha) drawsOf(world).has_stepped = 1;

    auto* next = offeredOrNone(world, gacha->group);
    reply.onemore_button = buttonOf(world, next ? *next : *gacha, draws);
    if (next) reply.next_gacha = describe(world, *next);
    else reply.onemore_button->gacha_id = 0;  // nothing more today; if no button were sent, the client would keep the old one
}

FEATURE(.catchUp = handOverTickets, .addBadges = addBadges)

}  // namespace sandbox
