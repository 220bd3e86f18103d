// The part of World that gives prizes and takes payments.
#include "api/HumanRsrc.h"
#include "api/TeamEdit.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

// The sum is made in 64 bits and held at the largest int, so a full purse stays full instead of
// turning negative: 2,147,483,000 and 1,000 more give 2,147,483,647.
void addAmount(World& world, const SSvPrize& prize) {
    int& owned = world.amount(prize.type, prize.id);
    owned = int(std::min<int64_t>(int64_t(owned) + prize.num, std::numeric_limits<int>::max()));
}

// Keeps each id once, so getting the same thing again changes nothing.
void unlock(Array<int>& unlocked, int id) {
    if (!unlocked.contains(id)) unlocked.add(id);
}

// Makes a new card for each one, since sign() puts the card itself into the squad and gives it its
// id. The room in the squad is checked anew each time.
void givePlayer(World& world, const SSvPrize& prize) {
    for (int i = 0; i < prize.num; ++i) sign(world, playerOf(world.master(), prize.id));
}

void giveHeadcoach(World& world, const SSvPrize& prize) {
    auto& coaches = world.career().headcoaches;
    // A coach who is already here must not be added again. This way also returns before the deed,
    // which counts only new coaches.
    if (coaches.find([&](auto& coach) { return coach->id == prize.id; })) {
        receiveHeadcoach(world, prize.id);  // a second one raises the first
        return;
    }
    coaches.add(headcoachOf(world.master(), prize.id));
    world.did(Deed::SignedHeadcoach);
}

// Pieces aren't counted like items: each is a record with an id of its own, even when several come
// from the same row.
void giveWear(World& world, const SSvPrize& prize) {
    auto& row = world.master().wear(prize.id);
    for (int i = 0; i < prize.num; ++i) world.career().wears.add(newPiece(world.master(), world.newUid(), row));
}

// Ties a prize type to the function that hands it out. A type without a row in the table below is
// refused by World::give(). Those with addAmount are plain numbers, which World::amount() can
// find.
struct Giver {
    int type;
    void (*give)(World&, const SSvPrize&);
};

// clang-format off
constexpr Giver kGivers[] = {
    {GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND, [](World& w, const SSvPrize& p) { unlock(w->backgrounds, p.id); }},
    {GameDef::PRIZE_TYPE_COIN,                 addAmount},
    {GameDef::PRIZE_TYPE_CP,                   addAmount},
    {GameDef::PRIZE_TYPE_EMBLEM,               [](World& w, const SSvPrize& p) { unlockEmblem(w.career(), w.master(), p.id); }},
    {GameDef::PRIZE_TYPE_EQUIPMENT,            addAmount},
    {GameDef::PRIZE_TYPE_FAN_SERVICE_POINT,    addAmount},
    {GameDef::PRIZE_TYPE_HEADCOACH,            giveHeadcoach},
    {GameDef::PRIZE_TYPE_ITEM,                 addAmount},
    {GameDef::PRIZE_TYPE_PLAYER,               givePlayer},
    {GameDef::PRIZE_TYPE_PLAYER_OFFER,         addAmount},
    {GameDef::PRIZE_TYPE_TENANT,               addAmount},
    {GameDef::PRIZE_TYPE_TOWN_TILE,            addAmount},
    {GameDef::PRIZE_TYPE_UNIFORM,              [](World& w, const SSvPrize& p) { unlock(w.career().edit->unlock_uniform_id_list, p.id); }},
    {GameDef::PRIZE_TYPE_UNIFORM_SET,          [](World& w, const SSvPrize& p) { unlockUniformSet(w.career(), w.master(), p.id); }},
    {GameDef::PRIZE_TYPE_USER_TITLE,           [](World& w, const SSvPrize& p) { unlock(w->title_ids, p.id); }},
    {GameDef::PRIZE_TYPE_WEAR,                 giveWear},
    {GameDef::PRIZE_TYPE_ZIZAV_COIN,           addAmount},
};
// clang-format on

}  // namespace

// Returns the number itself, so that callers can change it in place. PRIZE_TYPE_COIN means the
// money of the current career, while PRIZE_TYPE_ZIZAV_COIN always goes to the second one,
// whichever is being played.
int& World::amount(int type, int id) {
    if (type == GameDef::PRIZE_TYPE_CP) return (*this)->cp;
    if (type == GameDef::PRIZE_TYPE_COIN) return career().resource->coin;
    if (type == GameDef::PRIZE_TYPE_ZIZAV_COIN) return career(Mode::Second).resource->coin;
    if (type == GameDef::PRIZE_TYPE_FAN_SERVICE_POINT) return career().resource->fan_service_pt;
    for (auto& item : career().items)
        if (item->type == type && item->id == id) return item->num;
    // Something not owned yet gets a row with 0, so there is always a number to refer to. Even a
    // mere question about an amount therefore leaves a row in `items`.
    career().items.add(prizeOf(type, id, 0));
    return career().items.last()->num;
}

// A negative number is refused here because addAmount() would otherwise take something away.
void World::give(const Prize& prize) {
    auto* giver = std::ranges::find(kGivers, prize.type, &Giver::type);
    if (giver == std::end(kGivers) || prize.num < 0) refuse("DATA_NOT_EXIST", "この報酬は受け取れません。");
    giver->give(*this, prize);
}

void World::give(const Array<Ref<Prize>>& prizes) {
    for (auto& prize : prizes) give(*prize);
}

// Everything is checked before the subtraction, so a refused payment takes nothing. A negative
// price is refused as well, since subtracting it would add to what is owned.
void World::pay(int type, int id, int num) {
    int& owned = amount(type, id);
    if (type == GameDef::PRIZE_TYPE_CP && owned < num) refuse("CP_LESS", "CPが足りません。「ショップ」で手に入ります。");
    if (num < 0 || owned < num) refuse("ERR_LESS_ITEM_COUNT", "必要なものが足りません。");
    owned -= num;
}

// Each price is checked against what the ones before it have left, so the same item may be listed
// twice: of 10, prices of 6 and 4 leave 0.
void World::pay(const Array<Ref<Prize>>& prices) {
    for (auto& price : prices) pay(price->type, price->id, price->num);
}

}  // namespace sandbox
