#pragma once

#include "evaluation/Bonuses.h"

namespace Palvo::HttpRequest {
struct SSvClubBuff;
struct SSvTeamDeckData;
namespace Common {
struct SSvPlayerAbilityBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

// What a player's abilities are worth, and what he gets from his manager and his teammates.
namespace sandbox {

class Master;

// An ability for those around a player never counts if it is for other tactics than his own, which never change. One for an area
// never counts in goal.
bool canEverCount(
    const Palvo::HttpRequest::Common::SSvPlayerAbilityBase& ability, const Palvo::HttpRequest::SSvPlayerDetail& player);
// What his abilities add to his score. The client works it out too, when the user moves him, and must come to the same.
int abilityScoreOf(const Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);
// A manager's policy gives an ability to those who share his tactics, and a second one where his combo needs them.
// They are written on `card`, which must be a copy for this deck alone.
void grantPolicy(
    Palvo::HttpRequest::SSvPlayerDetail& card, const Palvo::HttpRequest::SSvTeamDeckData& deck, const Master& master);

// What a manager's other abilities raise, by their `effect_type`. They do so by percents, except for two: Affinity is in
// points, and FalseNine tells by how many rows of the pitch his strikers play deeper.
enum class CoachEffect { Experience = 1, Form = 4, Crowd, Income, Affinity = 9, Health = 12, FalseNine = 17, Comeback = 19 };
int gainFromManager(const Master& master, const Palvo::HttpRequest::SSvTeamDeckData& deck, CoachEffect effect);

// The flags that a deck's players bear, each for a country or a club, and the buff that they bring. The value of the buff is what
// all starters gain together. Without any flag, there is no buff.
Palvo::HttpRequest::Flags flagsOf(const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards, const Master& master);
Ref<Palvo::HttpRequest::SSvClubBuff> clubBuffOf(
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards, const Master& master);

}  // namespace sandbox
