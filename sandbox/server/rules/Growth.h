#pragma once

#include "api/Grow.h"
#include "api/Player.h"

// The large steps of a player: limit break and evolution. A step that he can't take, or that the club can't pay, is refused.
namespace sandbox {

class Master;
class World;
using Palvo::HttpRequest::SSvPlayerDetail;

constexpr int kLeastRarityToBreak = 4;  // less gifted players have no limit break
// Older versions gave trainees of the star challenge more stars, but not the limit breaks and levels that go with them. This adds
// what such a player lacks.
void completeStars(SSvPlayerDetail& player);
// Whether a limit break can use up another player, or an item.
bool isMaterialFor(const SSvPlayerDetail& player, const SSvPlayerDetail& material);
bool isMaterialFor(World& world, const SSvPlayerDetail& player, int itemId);
// How many limit breaks another player brings when he is used up: one, and as many as he has had himself.
constexpr int levelsOfMaterial(int itsLimitBreaks) { return itsLimitBreaks + 1; }
// All that he gains when his limit breaks reach this level.
Ref<Palvo::HttpRequest::Grow::SSvPlayerLimitBreakInfo> limitBreakOf(
    const Master& master, const SSvPlayerDetail& player, int level);
void grantLimitBreak(SSvPlayerDetail& player, const Palvo::HttpRequest::Grow::SSvPlayerLimitBreakInfo& gains);  // costs nothing
// Shows the skill that his first limit break would teach him.
void promiseLimitBreak(SSvPlayerDetail& player, const Master& master);
// One of the two materials is 0.
void breakLimit(World& world, SSvPlayerDetail& player, int64_t materialPlayer, int materialItem);

void evolve(World& world, SSvPlayerDetail& player);

// Fills the part of a player's development menu that is about limit breaks, evolution and training abroad.
void showLargeSteps(World& world, SSvPlayerDetail& player, Palvo::HttpRequest::Grow::TeamPlayerGrowMenuResponse& menu);

}  // namespace sandbox
