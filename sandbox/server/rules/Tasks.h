#pragma once

#include "api/ZIzavHome.h"

// The second career's tasks: three against each club, a medal for each, and rewards for medals.
namespace sandbox {

class World;
struct Fixture;
struct Played;

// For the menu before any match, and for its result. In the main career they do nothing.
void showTasksAgainst(World& world, const Fixture& fixture, wire::Record& menu);
void countTasks(World& world, const Fixture& fixture, Played& played);

int medalsOf(World& world);                  // one for each task that has been done
int medalsForSlot(int slot);                 // how many medals open this slot for rented players; slots count from 1
Array<int> medalsForBuilding(int building);  // how many medals open each of its levels
bool isSlotOpen(World& world, int slot);

void showTasks(World& world, wire::Record& reply);
void receiveTaskReward(World& world, int club, int rewardIdx);
void claimUnlock(World& world, int unlockIdx);

}  // namespace sandbox
