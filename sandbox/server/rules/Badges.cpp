#include "sandbox/server/rules/Badges.h"

#include "api/SavedBadges.h"
#include "engine/Map.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

Ref<SSvMenuBadge> badge(int type, int count) {
    auto made = New<SSvMenuBadge>();
    made->menu_badge_type = type;
    made->info = New<SSvBadgeInfo>();
    made->info->num = count;
    return made;
}

Ref<SSvMenuBadge> untilViewed(World& world, int type) {
    auto made = badge(type, 0);
    made->info->is_pickup = !world.ofAccount<SavedBadges>().viewed.contains(type);
    return made;
}

void markBadgeViewed(World& world, int type) {
    auto& viewed = world.ofAccount<SavedBadges>().viewed;
    if (!viewed.contains(type)) viewed.add(type);
}

// A tab of the footer sums up badges of the screens behind it, but only those that ask for a visit, and are gone after it. Some
// of these screens are only there in the main career.
enum Careers { Both, MainOnly };
constexpr struct {
    int tab, part;
    Careers careers;
} kFooter[] = {
    {GameDef::MENU_BADGE_TYPE_GLOBAL_HOME, GameDef::MENU_BADGE_TYPE_HOME_MISSION, Both},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_HR, GameDef::MENU_BADGE_TYPE_HR_LOANDEAL, MainOnly},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_HR, GameDef::MENU_BADGE_TYPE_HR_SECRETARY, MainOnly},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_HR, GameDef::MENU_BADGE_TYPE_GLOBAL_TOWN, MainOnly},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_TEAM, GameDef::MENU_BADGE_TYPE_TEAM_PLAYERLIST, Both},
    {GameDef::MENU_BADGE_TYPE_HOME_SHOP, GameDef::MENU_BADGE_TYPE_SHOP_TAB_PREMIER_PASS, Both},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_MENU, GameDef::MENU_BADGE_TYPE_GLOBALMENU_SECRETARY, Both},
    {GameDef::MENU_BADGE_TYPE_GLOBAL_MENU, GameDef::MENU_BADGE_TYPE_CLUBHOUSE_BACKGROUND, MainOnly},
};

Badges badges(World& world) {
    Badges all(0);
    Feature::each(&Feature::addBadges, world, all);
    Map<int, int> sums;
    for (auto [tab, part, careers] : kFooter) {
        bool isHere = careers == Both || world.mode() == Mode::Main;
        for (auto& one : all) {
            if (one->menu_badge_type != part) continue;
            // A sum of 0 is sent as well, or the client would keep that of the other career.
            sums[tab] += isHere ? one->info->num : 0;
        }
    }
    for (auto& [tab, sum] : sums) all.add(badge(tab, sum));
    return all;
}

}  // namespace sandbox
