#include "sandbox/server/rules/Badges.h"

#include "api/SavedBadges.h"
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

Badges badges(World& world) {
    Badges all(0);
    Feature::each(&Feature::addBadges, world, all);
    return all;
}

}  // namespace sandbox
