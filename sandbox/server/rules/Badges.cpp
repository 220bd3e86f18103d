#include "sandbox/server/rules/Badges.h"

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

Badges badges(World& world) {
    Badges all(0);
    Feature::each(&Feature::addBadges, world, all);
    return all;
}

}  // namespace sandbox
