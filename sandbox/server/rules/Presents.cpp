#include "sandbox/server/rules/Presents.h"

#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

void present(World& world, const Ref<SSvPrize>& prize, const String& name, const String& cause) {
    auto present = New<Home::SSvPresent>();
    present->uniq_id = world.newUid();
    present->msg_prize = name;
    present->msg_cause = cause;
    present->create_ts = world.now();
    present->prize = prize;
    world->presents.add(present);
}

bool isPerson(const SSvPrize& prize) {
    return prize.type == GameDef::PRIZE_TYPE_PLAYER || prize.type == GameDef::PRIZE_TYPE_HEADCOACH;
}

static void addBadges(World& world, Badges& badges) {
    auto waiting = world->presents.where([](auto& present) { return !present->del_flg; });
    int people = waiting.where([](auto& present) { return isPerson(*present->prize); }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT, waiting.size()));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_ITEM, waiting.size() - people));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_PRESENT_PLAYER, people));
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
