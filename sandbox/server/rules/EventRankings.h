#pragma once

#include "api/Event.h"
#include "api/EventPvpCup.h"

#include <span>

// The rankings of events, in which the user stands among computer-run clubs, and what they pay.
namespace sandbox {

class World;

struct RankedClub {
    int club;
    int64_t point;
    int rank = 0;
};
using ClubRanking = Array<RankedClub>;

// All computer-run clubs with their points: most have few, and none more than `best`. The clubs have the same order for any seed,
// so that the points of several days can be added.
ClubRanking rivalPoints(uint64_t seed, int64_t best);
ClubRanking ranked(const ClubRanking& rivals, int64_t ownPoint);  // the best first; without points, the user isn't in it
int ownRank(const ClubRanking& ranking);                          // 0 when the user isn't in it
ClubRanking headOf(const ClubRanking& ranking);                   // the first hundred
ClubRanking aroundOwn(const ClubRanking& ranking);                // when the user isn't in it: the last ranks, and he below them
Ref<Palvo::HttpRequest::Event::SSvEventResTabRanking> rankingTab(World& world, const ClubRanking& ranking);

// ---- Prizes

// A row of a table of prizes, either for points or for ranks.
struct EventPrize {
    // For points: how many the prize takes. For ranks: the last one that gets it; a row begins where the one before has ended.
    int limit;
    int type, id, num;
};
using EventPrizes = std::span<const EventPrize>;
using PrizeCategory = Palvo::HttpRequest::EventPvpCup::SSvEventPvpCupRankPrizeCategory;

struct PointPrizes {
    EventPrizes steps;     // the lowest step first
    EventPrize repeating;  // is paid again for every so many points beyond the last step

    Array<Ref<Palvo::HttpRequest::SSvPrize>> between(int64_t before, int64_t after) const;
    Ref<PrizeCategory> shown() const;  // for the page of an event's prizes
};

String placesText(int last);                                          // "1位", or "10位以内"
Ref<PrizeCategory> shownRankPrizes(int category, EventPrizes bands);  // for the page of an event's prizes

// Ranks that win the same, from the end of the band before to `last`.
struct RankBand {
    int last;
    Array<Ref<Palvo::HttpRequest::SSvPrize>> prizes;
};
// The result of an event has a tab for the prizes, and one for the ranking.
Ref<Palvo::HttpRequest::Event::SSvEventResTabPrizeRank> rankPrizeTab(const Array<RankBand>& bands, int rank);
Ref<Palvo::HttpRequest::Event::SSvEventResTabPrizeRank> rankPrizeTab(EventPrizes bands, int rank);  // one prize a band
void showResultTabs(World& world, const ClubRanking& ranking,
    const Ref<Palvo::HttpRequest::Event::SSvEventResTabPrizeRank>& prizes,
    Palvo::HttpRequest::Event::EventResultViewResponse& reply);

// Gives nothing for rank 0, or for one below all bands. The present says `line`, with the rank as {0}. For the same
// cause and term, each band is paid only once.
void presentForRank(World& world, EventPrizes bands, int rank, const char* line, const String& cause, int term);

// A term can end twice: if the clock was ahead, the term goes on when the clock is put right. Whoever pays at its end asks this
// first, with a name that no other prize of any term has. False: the prize has been paid.
bool claimTermPrize(World& world, const String& prize);

}  // namespace sandbox
