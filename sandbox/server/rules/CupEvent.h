#pragma once

#include "api/SavedCupEvent.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"

// The cup event: tournaments of three two-leg ties and a final, one after the other. Each match earns points; those of a
// tournament are its score.
namespace sandbox {

struct Fixture;
struct Played;

// Matches cost TP. They come back with time up to kFullTp, and the user can buy some up to kTpCeiling.
constexpr int kFullTp = 5, kTpCeiling = 99, kTpOfMatch = 1;
constexpr int kTpSeconds = 30 * 60;                // until one comes back
constexpr int kTpDrink = 10060101;                 // the item that brings some back
constexpr int kOpponentRates[] = {0, 10, 25, 50};  // percent more points against each opponent on offer, the weakest first
extern const TermEvent kCupEvent;

SavedCupEvent& cupEventOf(World& world);  // brought up to the present moment

// ---- Rankings

// By all points of the event, by the best score in it, and by the best score of one day.
enum CupRanking { kCupTotal = 1, kCupBestDay, kCupDaily };
ClubRanking cupRanking(const SavedCupEvent& cup, CupRanking type, int day);  // as it stands on that day
Ref<Palvo::HttpRequest::EventPvpCup::SSvEventPvpCupUserPointInfo> cupStanding(const SavedCupEvent& cup);
Array<Ref<PrizeCategory>> cupPrizes();

// ---- Matches

Array<int> bonusHeadcoaches(const SavedCupEvent& cup);
Array<int> bonusPlayers(const SavedCupEvent& cup);
int cupBonusRate(World& world, const Palvo::HttpRequest::SSvTeamDeckData& deck);  // includes the bonus for the chosen opponent

String cupRoundName(const SavedCupEvent& cup);
const Array<int>& offeredOpponents(World& world);
Fixture cupFixture(World& world);                         // refuses while no opponent is chosen
void settleCupMatch(World& world, const Played& played);  // gives the points and prizes, and begins the next round

}  // namespace sandbox
