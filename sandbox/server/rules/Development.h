#pragma once

#include "api/Grow.h"
#include "api/Player.h"
#include "sandbox/master/Master.h"

namespace Palvo::HttpRequest {
struct SSvMatchResultPlayerExp;
}

// How players get better at what they can do.
namespace sandbox {

class World;
using Palvo::HttpRequest::SSvPlayerDetail;

constexpr int kLimitBreakSlot = 3;  // the type of this slot; all others have type 1

// ---- On a card alone

// Says in each slot what can be learnt there next, and opens what his awakenings have earned him.
void refreshSlots(SSvPlayerDetail& player, const Master& master);
void gainExperience(SSvPlayerDetail& player, const Master& master, int exp);  // each level raises his parameters
// Gives the experience of a match, and returns what the result of this match tells about it.
Ref<Palvo::HttpRequest::SSvMatchResultPlayerExp> train(const Master& master, SSvPlayerDetail& player, int exp);
Ref<Palvo::HttpRequest::Grow::SSvPlayerAwakeInfo> awakeningOf(SSvPlayerDetail& player, const Master& master);  // his next one
void awaken(SSvPlayerDetail& player, const Master& master);  // free of charge, and whether he is ready or not
// His own abilities, and those that his nickname, trainings and gear give him.
Array<Ref<Palvo::HttpRequest::SSvAbility>> abilitiesOf(const SSvPlayerDetail& player, const Master& master);
// First his own, then those that he has inherited, then all others.
Array<int> skillIdsOf(const SSvPlayerDetail& player, const Master& master);

// ---- For a price. What he can't do or the club can't pay is refused

// The money that he costs, as a type of prize. A player of the second career costs that of his career, wherever he plays.
int coinOf(const SSvPlayerDetail& player);
void learn(World& world, SSvPlayerDetail& player, int slotIdx, int slotType);  // the next step that this slot offers
// Takes all his skills up to a level, or each of them one step on when the level is 0.
void enhance(World& world, SSvPlayerDetail& player, int level, bool withLimitBreak);
bool canLearn(World& world, SSvPlayerDetail& player);  // whether there is something for him to learn that the club can pay
bool canAwaken(World& world, SSvPlayerDetail& player);
void buyAwakening(World& world, SSvPlayerDetail& player);
void becomeHeadcoach(World& world, SSvPlayerDetail& player);

// To be called after any change of him: works out what he and the decks are worth now.
void updateWorth(World& world, SSvPlayerDetail& player);
// He leaves the squad or storage, the presets and the shirts; refuses when he is needed.
void useUp(World& world, int64_t uniqId);
// Refuses whoever stands in a line-up, if only as a substitute. Names all of these line-ups: he must leave each of them first.
void refuseIfInDecks(World& world, int64_t uniqId, const char* code);
Array<int64_t> playersInDecks(World& world);
Array<int64_t> playersInPresets(World& world);

// For a reply with players who can be used up: adds whom useUp() would refuse, and who would be missed in a preset.
void showWhoIsNeeded(World& world, wire::Record& reply);

// The page of his development: all that is offered to him, and what the club has to pay it with.
Ref<Palvo::HttpRequest::Grow::TeamPlayerGrowMenuResponse> growthMenuOf(World& world, SSvPlayerDetail& player);
inline void showGrowth(World& world, SSvPlayerDetail& player, wire::Record& reply) {
    copySameFields(*growthMenuOf(world, player), reply);
}

}  // namespace sandbox
