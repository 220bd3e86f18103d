#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvMission;
struct SSvMissionHomeProgress;
}  // namespace Palvo::HttpRequest

// Missions: deeds of the main career advance them, and the daily ones begin anew each day.
namespace sandbox {

class World;
struct Mission;

Array<Ref<Mission>>& missionsOf(World& world);
Array<Ref<Palvo::HttpRequest::SSvMission>> missionsOf(World& world, int category);
Array<Ref<Palvo::HttpRequest::SSvMission>> goalsOf(World& world);          // the main ones that are left
Ref<Palvo::HttpRequest::SSvMissionHomeProgress> progressOf(World& world);  // of the main ones

}  // namespace sandbox
