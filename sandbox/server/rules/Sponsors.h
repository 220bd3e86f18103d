#pragma once

#include "sandbox/server/rules/Rewards.h"

// The sponsor pays when he signs for a season, and again if the league goes as he has asked.
namespace sandbox {

Array<int> sponsorsOf(World& world);          // of this career
void signSponsor(World& world, int sponsor);  // refuses another career's
Prizes settleWithSponsor(World& world);       // after the last round: gives his prize if it is earned, and tells what that was
bool wasSponsorPleased(World& world, int year);

}  // namespace sandbox
