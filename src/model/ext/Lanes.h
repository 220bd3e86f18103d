#pragma once

#include "model/ext/Abilities.h"

#include <vector>

namespace Palvo::HttpRequest {
inline namespace SSvExt {

enum class Lane { None, Center, Left, Right };  // the lane_type of an ability

// A starter's ability that lifts those of its tactics in one lane of the pitch.
struct LaneEffectContainer {
    AbilityRow mAbilityBase;
    Ref<SSvPlayerDetail> mEffectOwner;
    CardList mAffectors;
    Lane lane() const;
};
// Those that lift somebody, of the best two in each lane: centre, left, right.
std::vector<LaneEffectContainer> ValidLaneEffects(const Ref<SSvTeamDeckData>& deck, const CardList& cards);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
