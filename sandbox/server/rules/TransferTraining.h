#pragma once

#include "api/SavedGrowth.h"

// Players go to other clubs for some hours. Slots are numbered from 1; every step refuses when it isn't due.
namespace sandbox {

class World;

Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvLoandealSlot>> transferSlotsOf(World& world);  // as replies have them
bool hasOpenSlot(World& world);
bool hasNobodyToSpare(World& world);

void unlockSlot(World& world, int slot);
void sendAway(World& world, int slot, int club, int64_t player);

int secondsSavedBy(World& world, int itemId);  // 0 for an item that saves none
// Returns the items that were not needed; those are not taken.
Array<Ref<Palvo::HttpRequest::SSvPrize>> shorten(World& world, int slot, const Array<int>& itemIds);
void finishAtOnce(World& world, int slot);

bool isBack(World& world, int slot);
// The player comes home with his experience, once however often it is asked. What else he has learnt waits in the slot.
const TransferSlot& welcomeBack(World& world, int slot);
void callBack(World& world, int slot);  // he comes back before his time, and has learnt nothing
// Frees the slot, and gives the player. With place 0, his result takes the first that is free.
Ref<Palvo::HttpRequest::SSvPlayerDetail> settle(World& world, int slot, int place, bool dropsResult);

}  // namespace sandbox
