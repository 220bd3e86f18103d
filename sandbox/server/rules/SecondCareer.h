#pragma once

#include "api/Career.h"
#include "api/SavedSecondCareer.h"

namespace Palvo::HttpRequest {
struct SSvTutorialSkit;
}

// The second career: how it opens, its three tiers of clubs, and the end of its year.
namespace sandbox {

class World;

constexpr int kTiers = 3;

SavedSecondCareer& secondCareer(World& world);  // when it is first asked for, the club joins the lowest tier
Array<Ref<Palvo::HttpRequest::SSvTutorialSkit>> secondTutorialSkits(World& world);

// Tiers count from 1, the lowest, as the ids of their leagues do.
int tierOf(World& world, int club);
Array<Ref<LeagueClub>> rivalsOfTier(World& world, int tier);
void beginSeasonOfSecondCareer(World& world);

int yearEndAction(World& world);  // what is due in the year's last week: to pay salaries, then to look back
int totalSalary(World& world);
void releasePlayers(World& world, const Array<int64_t>& players);  // the club gets their price; they also leave the line-up
void coverDeficit(World& world);                                   // for a club that has nobody left to release
void paySalaries(World& world);
bool isGoingDown(World& world);  // whether the club's place in the table relegates it
void reviewYear(World& world);
void endYear(World& world);  // promotes and relegates clubs, as the review of the year has told

}  // namespace sandbox
