#pragma once

#include "api/SavedGrowth.h"

// Training abroad: a player goes to another club for some hours, and comes back with experience. Each player who is away takes a
// slot. Slots are numbered from 1. A step that isn't possible now is refused.
namespace sandbox {

class World;

Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvLoandealSlot>> transferSlotsOf(World& world);  // as replies have them
bool hasFreeSlot(World& world);
bool hasNobodyToSpare(World& world);  // whether the club needs everybody who is there for its deck

void unlockSlot(World& world, int slot);
void sendAway(World& world, int slot, int club, int64_t player);

int secondsSavedBy(World& world, int itemId);  // 0 for an item that saves none
// Uses up items that bring the player back sooner. Returns the items that were not needed, which the user keeps.
Array<Ref<Palvo::HttpRequest::SSvPrize>> shortenTraining(World& world, int slot, const Array<int>& itemIds);
void finishAtOnce(World& world, int slot);

bool isBack(World& world, int slot);
// Gives the player the experience that he brings home, at the first call. The slot keeps what else he has learnt.
const TransferSlot& welcomeBack(World& world, int slot);
void cancelTraining(World& world, int slot);  // the player comes back before his time, and has learnt nothing
// Frees the slot, and returns its player. `place` is where his card keeps what he has learnt; 0 stands for its first free place.
Ref<Palvo::HttpRequest::SSvPlayerDetail> collectPlayer(World& world, int slot, int place, bool dropsResult);

}  // namespace sandbox
