#pragma once

#include "sandbox/server/rules/Rewards.h"

// The sponsor pays when he signs for a season, and again if the league goes as he has asked.
namespace sandbox {

class Master;

// The second career has a sponsor for each tier, who pays in that career's money. His id is this, plus the tier.
constexpr int kSecondCareerSponsors = 10;
constexpr int kFirstOfRivals = 21, kSponsorsOfRivals = 10;  // sponsors of the computer-run clubs

Array<int> sponsorsIn(const Master& master, int league);  // for the main career
void signSponsor(World& world, int sponsor);
Prizes settleWithSponsor(World& world);  // after the last round: gives his prize if it is earned, and tells what that was
bool wasSponsorPleased(World& world, int year);

}  // namespace sandbox
