/*
 * Keeps the present box and puts prizes into words. The box belongs to the world and not to one
 * career, so both careers share one list, and waitingPresents() picks out what the current one can
 * use. present() shortens the history of finished presents before it adds a new one. Whether a
 * present is finished is never stored as such: isWaiting() works it out from `del_flg`, `limit_ts`
 * and the clock each time.
 */
#include "sandbox/server/rules/Presents.h"

#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

// A `limit_ts` of 0 means no limit. A present whose limit is exactly now is already over.
static bool isWaiting(World& world, const Home::SSvPresent& present) {
    return !present.del_flg && (!present.limit_ts || present.limit_ts > world.now());
}

// Of the presents that were taken or have expired, keeps only the last ones. Their `limit_ts` tells when that happened.
static void shortenHistory(World& world) {
    // Sorted from the latest to the earliest, so the entry at the box's maximum size less one is
    // the oldest to keep. If there are fewer, nothing is removed. Presents with the same time stay
    // together, even beyond the maximum: with a size of 3 and times 90, 80, 70, 70, 60, only the
    // 60 goes.
    auto isOver = [&](auto& one) { return !isWaiting(world, *one); };
    auto over = world->presents.where(isOver).sorted([](auto& a, auto& b) { return a->limit_ts > b->limit_ts; });
    if (auto lastKept = over.get(GameDef::PRESENT_BOX_MAX_SIZE - 1))
        world->presents = world->presents.where([&](auto& one) { return !isOver(one) || one->limit_ts >= lastKept->limit_ts; });
}

void present(World& world, const Ref<SSvPrize>& prize, const String& name, const String& cause, int days) {
    shortenHistory(world);
    auto present = New<Home::SSvPresent>();
    present->uniq_id = world.newUid();
    present->msg_prize = name;
    present->msg_cause = cause;
    present->create_ts = world.now();
    // Without days the limit stays unset, which isWaiting() takes as never expiring.
    if (days) present->limit_ts = world.now() + days * kDay;
    present->prize = prize;
    world->presents.add(present);
}

// The name of a prize, and what it does or who it is.
static std::pair<String, String> wordsOf(World& world, const SSvPrize& prize) {
    // Each type has its ids in a table of its own, so the type decides where to look. Types
    // without a case are looked up as items.
    auto& master = world.master();
    auto& town = *master.c1;
    auto& edit = *master.c4;

    switch (prize.type) {
        // Only the two kinds of money have their amount in the name; for the others `num` doesn't
        // show.
        case GameDef::PRIZE_TYPE_COIN: return {Format::text("資金{0:N0}", prize.num), ""};
        case GameDef::PRIZE_TYPE_CP: return {Format::text("CP {0}個", prize.num), ""};
        case GameDef::PRIZE_TYPE_PLAYER: {
            auto card = displayOf(world, prize.id);
            return {card->name, card->pl_comment};
        }
        case GameDef::PRIZE_TYPE_HEADCOACH: return {master.headcoach(prize.id).name, master.headcoach(prize.id).comment};
        case GameDef::PRIZE_TYPE_WEAR: return {master.wear(prize.id).name, master.wear(prize.id).main_eff_info};
        case GameDef::PRIZE_TYPE_TENANT: {
            auto& tenant = rowOf(town.StadiumTenant, &Common::SSvStadiumTenantBase::tenant_id, prize.id);
            return {tenant.name, tenant.effect_str};
        }
        case GameDef::PRIZE_TYPE_EQUIPMENT: {
            auto& equipment = rowOf(town.ClubhouseEquipment, &Common::SSvClubhouseEquipmentBase::equipment_id, prize.id);
            return {equipment.name, equipment.effect_str};
        }
        case GameDef::PRIZE_TYPE_EMBLEM: {
            auto& emblem = rowOf(edit.ClubEditEmblem, &Common::SSvClubEditEmblemBase::emblem_id, prize.id);
            return {emblem.name, emblem.info};
        }
        case GameDef::PRIZE_TYPE_UNIFORM_SET: {
            auto& kits = rowOf(edit.ClubEditUniformSet, &Common::SSvClubEditUniformSetBase::uniform_pack_id, prize.id);
            return {kits.name, kits.info};
        }
        default: return {master.item(prize.id).name, master.item(prize.id).info};
    }
}

String nameOf(World& world, const SSvPrize& prize) { return wordsOf(world, prize).first; }
String infoOf(World& world, const SSvPrize& prize) { return wordsOf(world, prize).second; }

// In the second career, money passes, and so do items of the listed categories. The type is tested
// before the category because the id of another kind of prize would mean nothing in the item
// table.
bool isOfUse(World& world, const SSvPrize& prize) {
    constexpr int kSecondCareerItems[] = {GameDef::ITEM_CATEGORY_SCHEDULE_EN, GameDef::ITEM_CATEGORY_PLAYER_EXP,
        GameDef::ITEM_CATEGORY_PLAYER_AWAKE, GameDef::ITEM_CATEGORY_PLAYER_PLAYSTYLE, GameDef::ITEM_CATEGORY_PLAYER_EVOLVE,
        GameDef::ITEM_CATEGORY_PLAYER_BREAKTHROUGH, GameDef::ITEM_CATEGORY_COIN_SP};
    if (world.mode() == Mode::Main || prize.type == GameDef::PRIZE_TYPE_COIN || prize.type == GameDef::PRIZE_TYPE_CP) return true;
    return prize.type == GameDef::PRIZE_TYPE_ITEM &&
           std::ranges::find(kSecondCareerItems, world.master().item(prize.id).category) != std::end(kSecondCareerItems);
}

// What the current career can't use is only left out of the result. It stays in the box and shows
// up again in the main career.
Array<Ref<Home::SSvPresent>> waitingPresents(World& world) {
    return world->presents.where([&](auto& one) { return isWaiting(world, *one) && isOfUse(world, *one->prize); });
}

bool isPerson(const SSvPrize& prize) {
    return prize.type == GameDef::PRIZE_TYPE_PLAYER || prize.type == GameDef::PRIZE_TYPE_HEADCOACH;
}

// All three numbers come from one list, so the two tabs add up to the total: of 7 presents with 2
// people, the badges show 7, 5 and 2.
static void addBadges(World& world, Badges& badges) {
    auto waiting = waitingPresents(world);
    int people = waiting.where([](auto& present) { return isPerson(*present->prize); }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT, waiting.size()));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_ITEM, waiting.size() - people));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_PLAYER, people));
}

// Passes on when each present came and when it runs out. Those already taken are skipped, since
// their `limit_ts` is no longer a deadline, and those without a limit have nothing to prolong.
// Presents that ran out untaken are included.
static void clockWasBehind(World& world, const DaysBehind& behind) {
    for (auto& present : world->presents)
        if (!present->del_flg && present->limit_ts) behind.prolong(present->create_ts, present->limit_ts);
}

FEATURE(.clockWasBehind = clockWasBehind, .addBadges = addBadges)

}  // namespace sandbox
