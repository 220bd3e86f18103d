#pragma once

namespace Palvo::HttpRequest::Town {
struct TownHomeResponse;
}

// What the club does for its fans. Each service costs points or money, takes time, and ends with a prize.
namespace sandbox {

class World;

void beginFanService(World& world, int id);
void finishFanService(World& world);      // ends it at once, for money
void claimFanServicePrize(World& world);  // gives the prize of the service
void showFanServices(World& world, Palvo::HttpRequest::Town::TownHomeResponse& town);

}  // namespace sandbox
