// What the user gets for logging in: a card with a prize for every day, cards for beginners and for those who come back after a
// week, and what passes bring.
#include "api/Home.h"
#include "api/SavedStamps.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Home;

namespace sandbox {

using Card = SSvLoginStampResult;
using Prizes = Array<Ref<SSvPrize>>;
enum State { Coming = 1, Today, Past };

static Ref<Card> cardOf(int type, const String& name) {
    auto card = New<Card>();
    card->type = type;
    card->name = name;
    return card;
}

static Ref<SSvPrize> coins(int number) { return prizeOf(GameDef::PRIZE_TYPE_COIN, 0, number); }
static Ref<SSvPrize> cp(int number) { return prizeOf(GameDef::PRIZE_TYPE_CP, 0, number); }
static Ref<SSvPrize> items(int id, int number) { return prizeOf(GameDef::PRIZE_TYPE_ITEM, id, number); }

static void addDay(Card& card, const Ref<SSvPrize>& prize, const String& date, State state) {
    auto day = New<SSvLoginStampAllItem>();
    day->prize_list = dialogCells({prize});
    day->date = date;
    day->state = state;
    card.all_item_list.add(day);
}

static void addDays(Card& card, const Prizes& prizes, int today) {
    for (int day = 0; day < prizes.size(); ++day) {
        State state = day < today ? Past : day == today ? Today : Coming;
        addDay(card, prizes[day], Format::text("{0}日目", day + 1), state);
    }
}

// Thirty days, then the card begins again. Each week ends well, and the last day is the best.
static Ref<Card> usualCard(World& world) {
    constexpr int kDays = 30, kWeek = 7;
    const Prizes week = {
        coins(3000), items(kDrink, 2), coins(5000), items(kNoteN, 5), coins(8000), cp(30), items(kGachaTicket, 1)};

    Prizes prizes(0);
    for (int day = 0; day < kDays - 1; ++day) prizes.add(week[day % kWeek]);
    prizes.add(items(kPlayerExchangeTicket, 1));

    auto card = cardOf(GameDef::LOGIN_STAMP_TYPE_CONTINUE, "ログインボーナス");
    addDays(*card, prizes, world->stamps % kDays);
    for (int day = kWeek - 1; day < kDays; day += kWeek)
        card->all_item_list[day]->is_pickup = GameDef::LOGIN_STAMP_PICKUP_TYPE_NORMAL;

    card->all_item_list.last()->is_pickup = GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
    card->all_item_list.last()->prize_list.addAll(dialogCells({coins(30000)}));
    return card;
}

// The card for beginners runs for a week from the second day on: the first has greetings enough. It is of the older kind, which
// shows today's prize apart.
static Ref<Card> beginnersCard(World& world) {
    const Prizes prizes = {
        items(kNoteN, 5), coins(5000), items(kDrink, 3), coins(10000), cp(30), items(kGachaTicket, 1), items(kManagerTicket, 1)};

    int day = world->stamps - 1;
    if (day < 0 || day >= prizes.size()) return nullptr;

    auto card = cardOf(GameDef::LOGIN_STAMP_TYPE_BEGINNER, "スタートダッシュ");
    addDays(*card, prizes, day);
    card->dialog_type = GameDef::LOGIN_STAMP_DIALOG_TYPE_OLD;
    card->banner_img = "banner_dash";
    card->info = "新しいオーナーを7日間応援します！";
    card->msg_info = "プレゼントボックスに送りました。";

    card->all_item_list.last()->is_pickup = GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
    card->prize_list = card->all_item_list[day]->prize_list;
    card->pickup_prize_list = card->all_item_list.last()->prize_list;
    card->pickup_remain_date = card->all_item_list.last()->date;
    card->pickup_info = "最終日には、このごほうびが届きます。";

    // A card of the older kind has its days in this list, each with a single prize.
    card->item_list = card->all_item_list.map([](auto& day) {
        auto old = New<SSvLoginStampItem>();
        copySameFields(*day, *old);
        old->prize = day->prize_list[0];
        return old;
    });
    return card;
}

// The card for a user who comes back after a week.
static Ref<Card> comebackCard(World& world) {
    constexpr int kMissed = 7;
    const Prizes prizes = {cp(50), coins(30000), items(kGachaTicket, 2)};

    auto& saved = world.ofAccount<SavedStamps>();
    auto& days = world->days_begun;
    int away = days.size() > 1 ? days.last() - days[days.size() - 2] : 0;
    bool hasHadCards = world->stamps > 0;  // otherwise he only begins, however long ago he founded the club
    if (hasHadCards && away >= kMissed) saved.comeback_days = prizes.size();
    if (!saved.comeback_days) return nullptr;

    auto card = cardOf(GameDef::LOGIN_STAMP_TYPE_COMEBACK, "おかえりボーナス");
    card->term_info = "3日分のログインで受け取れます。";
    int daysTaken = prizes.size() - saved.comeback_days;
    addDays(*card, prizes, daysTaken);
    --saved.comeback_days;
    return card;
}

static void sendTodaysPrize(World& world, const Card& card) {
    auto& today = *card.all_item_list.find([](auto& day) { return day->state == Today; });
    for (auto& cell : today->prize_list) present(world, cell->prize, nameOf(world, *cell->prize), card.name);
}

// Only shows what a pass brings: that has been sent at the beginning of the day.
static Ref<Card> passCard(World& world, const SSvHeaderPremiumPass& pass) {
    auto& kind = passKind(pass.premium_type);
    int cardType = kind.type == kPremiumPass ? GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_LOGIN_SPECIAL_BONUS
                                             : GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_GREAT_BONUS;
    auto card = cardOf(cardType, kind.name);
    const Pass& running = *runningPass(world, kind.type);
    String left = termText(world, running);  // in place of a date
    addDay(*card, prizeOf(kind.daily.type, kind.daily.id, kind.daily.num), left, Today);
    card->extension = canExtend(world, running);
    card->destination_type = GameDef::DESTINATION_TYPE_PREMIUM_PASS_SHOP;
    card->destination_button_msg = "パスを見る";
    return card;
}

static void answer(World& world, const LoginStampRequest&, LoginStampResponse& reply) {
    reply.stamp_result_list = Array<Ref<Card>>(0);
    auto& cards = reply.stamp_result_list;

    if (!world->has_stamped) {
        world->has_stamped = 1;
        cards.add(usualCard(world));
        if (auto card = beginnersCard(world)) cards.add(card);
        if (auto card = comebackCard(world)) {
            bool isFirstDay = card->all_item_list[0]->state == Today;
            if (isFirstDay) reply.skit = skit(world, "comeback");
            cards.add(card);
        }

        ++world->stamps;  // only now: the cards count the days before this one
        for (auto& card : cards) sendTodaysPrize(world, *card);

        // These come last, since their prizes have been sent already.
        for (auto& pass : passesOf(world)) cards.add(passCard(world, *pass));
        world.did(Deed::LoggedIn);
    }

    reply.menu_badge_list = badges(world);
}

static void newDay(World& world) { world->has_stamped = 0; }

FEATURE(.newDay = newDay)
ANSWERS(HomeCalls)

}  // namespace sandbox
