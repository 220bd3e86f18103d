#pragma once

#include "model/ext/Abilities.h"

#include <vector>

namespace Palvo::HttpRequest {
inline namespace SSvExt {

enum class Lane { None, Center, Left, Right };  // the lane_type of an ability

// An ability of a starter. It lifts the players in one lane of the pitch whom its tactics suit.
struct LaneEffectContainer {
    AbilityRow mAbilityBase;
    Ref<SSvPlayerDetail> mEffectOwner;
    CardList mAffectors;  // those whom it lifts
    Lane lane() const;
};
// Of the best two abilities in each lane (centre, left, right), those that lift somebody.
std::vector<LaneEffectContainer> ValidLaneEffects(const Ref<SSvTeamDeckData>& deck, const CardList& cards);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
