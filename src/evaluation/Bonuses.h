#pragma once

#include "evaluation/Player.h"

#include <map>

// What raises a player's parameters. Each source, such as the assistants or his team-mates, is a PLAYER_PARAM_BONUS_TYPE.
namespace Palvo::HttpRequest {
namespace Common {
struct SSvPlayerAbilityBase;
}
inline namespace SSvExt {

using ParameterGains = std::map<int, int>;  // by type of parameter, in the points that the client shows

// Replaces what that source has given so far. `fit` is the share of the gains that counts at the player's position.
void SetBonus(SSvPlayerDetail& card, int bonusType, const ParameterGains& gains, float fit = 1);
void SetAssistantBonus(SSvPlayerDetail& card, const AcBuffs& buffs, float fit);

// The Bandiera abilities ("flags") of a deck's players, which raise all who share their country or their club.
using Flags = Array<Ref<Common::SSvPlayerAbilityBase>>;
int GainFromFlags(const SSvPlayerDetail& card, const Flags& flags);  // what they add to each parameter
void SetFlagBonus(SSvPlayerDetail& card, const Flags& flags, float fit);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
