#pragma once

#include "engine/Array.h"

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvPrize;
struct SSvPrizeDialogCell;
}  // namespace Palvo::HttpRequest

// What a run that goes on by itself wins. Result screens hand in all that a match has brought, each prize with the screen that
// shows it. The list at the end of the run has only what the player would have seen by then.
namespace Palvo::AutoScheduling {

// The screens that show a prize, as bits.
enum DisplaySceneType {
    None = 0,
    WearDialog = 1,
    RewardMatch = 2,
    Rematch = 3,  // both: whoever plays again has seen them
    Skip = 2,     // whoever skips the results counts as having seen RewardMatch
};

using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
using PrizeCells = Array<Ref<HttpRequest::SSvPrizeDialogCell>>;
using Wears = Array<Ref<ClWearData>>;

// These add prizes, as long as a run is on.
void AddRewardItems(const Prizes& prizes, DisplaySceneType sceneType);
void AddRewardCells(const PrizeCells& cells, DisplaySceneType sceneType);  // prizes among which there may be people
void AddRewardWears(const Wears& wears, DisplaySceneType sceneType);
void AddRewardAudiencePrice(int gold, DisplaySceneType sceneType);  // what the audience has paid

// To be called when a screen shows prizes: TakeRewards() only gives those that were shown. None stands for all screens.
void EnableDisplayPrizes(DisplaySceneType sceneType);

struct Rewards {
    PrizeCells cells;  // one for each kind of prize, the most precious first; wears have one each
    Wears wears;
};
Rewards TakeRewards();  // those whose screens have come; the next run begins without any

}  // namespace Palvo::AutoScheduling
