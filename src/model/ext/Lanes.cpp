/*
 * Finds the lane abilities that work for a deck, and the players they work on. Each lane is
 * handled by itself: matching abilities of all starters are collected, cut down to the limit, and
 * then given the starters who stand in that lane and share the deck's tactics. The cut comes
 * first, so an ability that is dropped later for lack of such players isn't replaced by another.
 */
#include "model/ext/Lanes.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "evaluation/Abilities.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"

#include <algorithm>

namespace Palvo::HttpRequest {
inline namespace SSvExt {

static constexpr size_t LIMIT_LANE_ABI_PLAYER_CNT = 2;  // how many abilities count in a lane

Lane LaneEffectContainer::lane() const { return Lane(mAbilityBase->lane_type); }

// Keeps the abilities of the players who were the rarest when they came. Among equals, a card of a certain season goes first,
// then the one with the highest id.
static void ApplyLaneAbilityRestrictionByCount(std::vector<LaneEffectContainer>& candidates) {
    // Up to the limit nothing is sorted, and the abilities stay in the order of the starters.
    if (candidates.size() <= LIMIT_LANE_ABI_PLAYER_CNT) return;
    auto rank = [](const LaneEffectContainer& one) {
        auto& owner = *one.mEffectOwner;
        // Compared from left to right, higher first. At equal rarity, a season card with id 100
        // beats a card without a season with id 900, since true is above false.
        return std::tuple(owner.initial_rarity, !owner.career.empty(), owner.d_id);
    };
    // Two abilities of one card rank the same, and the stable sort keeps their order. Both may
    // stay, as the limit counts abilities and not players.
    std::stable_sort(candidates.begin(), candidates.end(), [&](auto& one, auto& other) { return rank(one) > rank(other); });
    candidates.resize(LIMIT_LANE_ABI_PLAYER_CNT);
}

static std::vector<LaneEffectContainer> candidatesOf(Lane lane, const CardList& starters, int tacticsId) {
    std::vector<LaneEffectContainer> all;
    for (auto& card : starters)
        for (auto& ability : card->abis) {
            auto row = IsUnlocked(ability) ? GetAbilityBase(ability) : nullptr;
            // The lane is that of the ability; its owner may stand in another one.
            bool isOfLane =
                row && row->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_LANE && Lane(row->lane_type) == lane;
            if (isOfLane && row->tgt_tactics == tacticsId) all.push_back({.mAbilityBase = row, .mEffectOwner = card});
        }
    ApplyLaneAbilityRestrictionByCount(all);
    return all;
}

// The deck has to be given, as its tactics and formation are read unchecked. Results come by lane:
// center, left, right.
std::vector<LaneEffectContainer> ValidLaneEffects(const Ref<SSvTeamDeckData>& deck, const CardList& cards) {
    auto starters = cards.where([](auto& card) { return ExtIsField_PosIdx(card); });
    std::vector<LaneEffectContainer> valid;
    for (Lane lane : {Lane::Center, Lane::Left, Lane::Right})
        for (auto& effect : candidatesOf(lane, starters, deck->tactics_id)) {
            effect.mAffectors = starters.where([&](auto& card) {
                // The position depends on the deck's formation, so the same card can belong to
                // another lane in another deck.
                int position = GetPosDetailIdOnFormation(card, deck->formation_id);
                return card->tact_attr == deck->tactics_id && Lane(LaneOf(position)) == lane;
            });
            if (!effect.mAffectors.empty()) valid.push_back(effect);
        }
    return valid;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
