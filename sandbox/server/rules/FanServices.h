#pragma once

namespace Palvo::HttpRequest::Town {
struct TownHomeResponse;
}

// What the club does for its fans. Each service costs points or money, takes time, and ends with a prize.
namespace sandbox {

class World;

void beginFanService(World& world, int id);
void finishFanService(World& world);  // at once, for money
void endFanService(World& world);     // with what it brings
void showFanServices(World& world, Palvo::HttpRequest::Town::TownHomeResponse& town);

}  // namespace sandbox
