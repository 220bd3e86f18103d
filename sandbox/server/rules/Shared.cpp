/*
 * Builds parts of replies from the state of the world: menu badges, the offer to refill energy,
 * and the progress of missions. missionsOf() is the base of the badges, of goalsOf() and, through
 * it, of progressOf(). Most of the functions only read; present() and rewardLink() change what is
 * saved.
 */
#include "sandbox/server/rules/Shared.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kRefillsADay = 5, kEnergyOfRefill = 50, kHighestEnergy = 999, kEnergyOfStep = 10;

// A count of 0 makes a badge as well, so the reply names each type even when there is nothing to
// show.
static Ref<SSvMenuBadge> badge(int type, int count) {
    auto made = New<SSvMenuBadge>();
    made->menu_badge_type = type;
    made->info = New<SSvBadgeInfo>();
    made->info->num = count;
    return made;
}

Array<Ref<SSvMenuBadge>> badges(World& world) {
    // Cleared, but with the prize not yet received: once it is, the mission leaves the count.
    auto isDone = [](auto& mission) { return mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR; };
    auto done = [&](int category) { return missionsOf(world, category).where(isDone).size(); };
    // Presents marked as deleted stay in the list, so they have to be left out here.
    auto waiting = world->presents.where([](auto& present) { return !present->del_flg; });
    // The box is split in two: of 7 waiting presents with 2 people among them, the other badge
    // gets 7 - 2 = 5.
    int people = waiting.where([](auto& present) { return isPerson(*present->prize); }).size();
    int main = done(GameDef::MISSION_CATEGORY_MAIN), daily = done(GameDef::MISSION_CATEGORY_DAILY);
    int achieve = done(GameDef::MISSION_CATEGORY_ACHIEVE), event = done(GameDef::MISSION_CATEGORY_EVENT);
    return {
        badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_SECRETARY, world->secretary_infos.size()),
        badge(GameDef::MENU_BADGE_TYPE_HOME_MISSION, main + daily + achieve + event),
        badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT, waiting.size()),
        badge(GameDef::MENU_BADGE_TYPE_MISSION_TAB_MAIN, main),
        badge(GameDef::MENU_BADGE_TYPE_MISSION_TAB_DAILY, daily),
        badge(GameDef::MENU_BADGE_TYPE_MISSION_TAB_ACHIEVE, achieve),
        badge(GameDef::MENU_BADGE_TYPE_MISSION_TAB_EVENT, event),
        badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_ITEM, waiting.size() - people),
        badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_PLAYER, people),
        badge(GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS, !world->is_news_read),
    };
}

Ref<SSvScheEnRecoveryInfo> energyOffer(World& world) {
    auto offer = New<SSvScheEnRecoveryInfo>();
    offer->need_sche_en = kEnergyOfStep;
    offer->cp_cost = (*world.master().c1->Shopitem.find([](auto& item) { return item->shopitem_id == 42; }))->price;
    offer->cp_add_en = kEnergyOfRefill;
    // The stored count belongs to refill_day. After 3 refills on an earlier day this shows 0 of 5,
    // though the stored number is still 3.
    offer->cp_cur_num = world->refill_day == world.today() ? world->refills : 0;
    offer->cp_max_num = kRefillsADay;
    offer->max_recovery_num = kHighestEnergy;
    // Lists the energy items whether or not the user owns any; the amount he has goes into the
    // prize.
    for (auto& item : world.master().c1->Item) {
        if (item->category != GameDef::ITEM_CATEGORY_SCHEDULE_EN) continue;
        auto choice = New<SSvScheEnRecoveryItemInfo>();
        choice->item_info =
            prizeOf(GameDef::PRIZE_TYPE_ITEM, item->item_id, world.amount(GameDef::PRIZE_TYPE_ITEM, item->item_id));
        choice->add_en = item->val1;
        offer->item_info_list.add(choice);
    }
    return offer;
}

// A link is rewarded once, with 10 CP. It is noted as claimed before the gift, and a second call
// with it changes nothing.
bool rewardLink(World& world, const String& link) {
    if (world->claimed.contains(link)) return false;
    world->claimed.add(link);
    world.give(*prizeOf(GameDef::PRIZE_TYPE_CP, 0, 10));
    return true;
}

bool isPerson(const SSvPrize& prize) {
    return prize.type == GameDef::PRIZE_TYPE_PLAYER || prize.type == GameDef::PRIZE_TYPE_HEADCOACH;
}

// Keeps the saved order and returns the saved missions themselves, so a change to one of them is a
// change to the record.
Array<Ref<SSvMission>> missionsOf(World& world, int category) {
    Array<Ref<SSvMission>> found(0);
    for (auto& mission : world->missions)
        if (mission->category == category) found.add(mission);
    return found;
}

// A cleared mission is still a goal until its prize has been received.
Array<Ref<SSvMission>> goalsOf(World& world) {
    return missionsOf(world, GameDef::MISSION_CATEGORY_MAIN).where([](auto& mission) {
        return mission->status != GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    });
}

void present(World& world, const Ref<SSvPrize>& prize, const String& name, const String& cause) {
    auto present = New<Home::SSvPresent>();
    // Takes the next number of the counter in the saved state, which has to rise before each use
    // to keep ids distinct.
    present->uniq_id = ++world->last_uid;
    present->msg_prize = name, present->msg_cause = cause;
    present->create_ts = world.now();
    present->prize = prize;
    world->presents.add(present);
}

// With 12 main missions of which 9 still have their prize to be received, this tells 3 of 12.
Ref<SSvMissionHomeProgress> progressOf(World& world) {
    auto progress = New<SSvMissionHomeProgress>();
    progress->total = missionsOf(world, GameDef::MISSION_CATEGORY_MAIN).size();
    progress->now = progress->total - goalsOf(world).size();
    return progress;
}

}  // namespace sandbox
