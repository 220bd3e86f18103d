#pragma once

#include "engine/Array.h"

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvPrize;
}

// What a run that goes on by itself wins. Result screens hand in all that a match has brought, each prize with the screen that
// shows it. The list at the end of the run has only what the player would have seen by then.
namespace Palvo::AutoScheduling {

// The screens that show a prize, as bits: a rematch comes after both.
enum DisplaySceneType { None = 0, WearDialog = 1, RewardMatch = 2, Rematch = 3, Skip = 2 };

using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
using Wears = Array<Ref<ClWearData>>;

// Ignored while no run is on.
void AddRewardItems(const Prizes& prizes, DisplaySceneType sceneType);
void AddRewardWears(const Wears& wears, DisplaySceneType sceneType);
void AddRewardAudiencePrice(int gold, DisplaySceneType sceneType);
void EnableDisplayPrizes(DisplaySceneType sceneType);  // None stands for all

struct Rewards {
    Prizes prizes;  // one entry for each kind, the most precious first; wears have an entry each
    Wears wears;
};
Rewards TakeRewards();  // those whose screens have come; the next run begins without any

}  // namespace Palvo::AutoScheduling
