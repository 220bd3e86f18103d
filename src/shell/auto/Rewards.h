#pragma once

#include "engine/Array.h"

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvPrize;
}

// What a run that goes on by itself wins. Result screens hand in everything; the screen that would show it to the player
// then says that he may know of it.
namespace Palvo::AutoScheduling {

// Bits: who shows it.
enum DisplaySceneType { None = 0, WearDialog = 1, RewardMatch = 2, Rematch = 3, Skip = 2 };

using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
using Wears = Array<Ref<ClWearData>>;

// Ignored while no run is on.
void AddRewardItems(const Prizes& prizes, DisplaySceneType sceneType);
void AddRewardWears(const Wears& wears, DisplaySceneType sceneType);
void AddRewardAudiencePrice(int gold, DisplaySceneType sceneType);
void AddTreatment(int gold);                           // what the staff has paid before a match to heal players
void EnableDisplayPrizes(DisplaySceneType sceneType);  // None stands for all

struct Rewards {
    Prizes prizes;  // one entry for each kind, the most precious first; wears have an entry each
    Wears wears;
    int treatment = 0;  // what it has cost
};
Rewards TakeRewards();  // those that the player may know of; the next run begins without any

}  // namespace Palvo::AutoScheduling
