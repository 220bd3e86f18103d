#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvScheEnRecoveryInfo;
}  // namespace Palvo::HttpRequest

// Energy for the schedule: it comes back with time, and can be bought.
namespace sandbox {

class World;

Ref<Palvo::HttpRequest::SSvScheEnRecoveryInfo> energyOffer(World& world);
void payEnergy(World& world, int energy);  // refuses when the user has less
void payForWeek(World& world);             // pays what the button of the calendar names
bool canPayForWeek(World& world);

}  // namespace sandbox
