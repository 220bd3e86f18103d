#include "sandbox/server/rules/Energy.h"

#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kRefillsADay = 5, kEnergyOfRefill = 50;  // a refill is paid with CP
constexpr int kRefillInShop = 42;                      // the shop item that has the price of a refill
constexpr int kHighestEnergy = 999;                    // refills and drinks bring no more than this
constexpr int kEnergyOfWeek = 10;                      // the price of a week with a match

Ref<SSvScheEnRecoveryInfo> energyOffer(World& world) {
    auto offer = New<SSvScheEnRecoveryInfo>();

    offer->need_sche_en = kEnergyOfWeek;
    offer->cp_cost = world.master().shopItem(kRefillInShop).price;
    offer->cp_add_en = kEnergyOfRefill;

    offer->cp_cur_num = world.career().refills;
    offer->cp_max_num = kRefillsADay;
    offer->max_recovery_num = kHighestEnergy;

    for (auto& item : world.master().c1->Item) {
        if (item->category != GameDef::ITEM_CATEGORY_SCHEDULE_EN) continue;

        auto choice = New<SSvScheEnRecoveryItemInfo>();
        choice->item_info =
            prizeOf(GameDef::PRIZE_TYPE_ITEM, item->item_id, world.amount(GameDef::PRIZE_TYPE_ITEM, item->item_id));
        choice->add_en = item->val1;  // the energy that this drink gives
        offer->item_info_list.add(choice);
    }
    return offer;
}

void payEnergy(World& world, int energy) {
    auto& wallet = *world.career().resource;
    if (wallet.sche_en < energy) refuse("STEP_SCHEDULE_LACK_EN", "行動力が足りません。");
    bool wasFull = wallet.sche_en >= wallet.sche_en_max;
    if (wasFull) world.career().energy_at = world.now();  // it comes back from now on
    wallet.sche_en -= energy;
}

void payForWeek(World& world) { payEnergy(world, kEnergyOfWeek); }

bool canPayForWeek(World& world) { return world.career().resource->sche_en >= kEnergyOfWeek; }

Ref<SSvResourceInfo> World::resource() {
    auto shown = clone(career().resource);
    shown->cp = (*this)->cp;

    bool isFull = shown->sche_en >= shown->sche_en_max;
    double nextPoint = career().energy_at + shown->sche_en_recovery_sec;
    shown->sche_en_surplus_sec = isFull ? 0 : std::max(1, int(std::ceil(nextPoint - now())));

    shown->sche_en_item_list = energyOffer(*this)->item_info_list.map([](auto& choice) { return choice->item_info; });
    return shown;
}

// `energy_at` moves in whole steps, so that most calls leave nothing to save. It also follows a clock that was put back.
static void recover(World& world) {
    Career& career = world.career();
    auto& wallet = *career.resource;
    double steps = std::floor((world.now() - career.energy_at) / wallet.sche_en_recovery_sec);
    career.energy_at += steps * wallet.sche_en_recovery_sec;
    wallet.sche_en += int(std::clamp<double>(steps, 0, std::max(0, wallet.sche_en_max - wallet.sche_en)));
}

static void forgetRefills(World& world) {
    for (auto& career : {world->main_career, world->second_career})
        if (career) career->refills = 0;
}

FEATURE(.newDay = forgetRefills, .catchUp = recover)

}  // namespace sandbox
