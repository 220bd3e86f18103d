#pragma once

#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

// What many replies carry.
namespace sandbox {

Array<Ref<Palvo::HttpRequest::SSvMenuBadge>> badges(World& world);
Ref<Palvo::HttpRequest::SSvScheEnRecoveryInfo> energyOffer(World& world);
Array<Ref<Palvo::HttpRequest::SSvMission>> missionsOf(World& world, int category);
Array<Ref<Palvo::HttpRequest::SSvMission>> goalsOf(World& world);  // what the home screen leads to: the main ones that are left
Ref<Palvo::HttpRequest::SSvMissionHomeProgress> progressOf(World& world);  // of the main ones
void present(
    World& world, const Ref<Palvo::HttpRequest::SSvPrize>& prize, const String& name, const String& cause);  // into the box
bool rewardLink(World& world, const String& link);         // false: it was rewarded before
bool isPerson(const Palvo::HttpRequest::SSvPrize& prize);  // a player or a head coach

}  // namespace sandbox
