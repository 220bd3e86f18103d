#pragma once

#include "sandbox/server/Feature.h"

// The counts on menu buttons, which many replies carry. Each feature adds its own (Feature::addBadges).
namespace sandbox {

class World;

Badges badges(World& world);
Ref<Palvo::HttpRequest::SSvMenuBadge> badge(int type, int count);
// Points at something until the user has looked at it.
Ref<Palvo::HttpRequest::SSvMenuBadge> untilViewed(World& world, int type);
void markBadgeViewed(World& world, int type);

}  // namespace sandbox
