#include "sandbox/server/rules/Venue.h"

#include "api/Club.h"
#include "api/MasterTown.h"
#include "api/Replay.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Town.h"

namespace sandbox {

namespace {

constexpr int kGrades = 14;  // of stadiums, as the match shows them
constexpr int kChants = 16;
constexpr int kHighestLevel = 30;  // of the user's own stadium

// The levels of the user's stadium are spread over all grades, rounded up.
int gradeOfOwn(World& world) { return 1 + (stadiumLevel(world) * (kGrades - 1) + kHighestLevel - 1) / kHighestLevel; }

bool isFinal(const Fixture& fixture) { return fixture.trophy != kNoTrophy; }

// The higher the league, the better the stadiums. Those of its clubs differ by up to two grades; a final has a better one.
int gradeOf(World& world, const Fixture& fixture, int emblem) {
    int league = world.career().club->league_id;
    if (isFinal(fixture)) return 4 + league * 2;
    return fixture.isOwnHome ? gradeOfOwn(world) : league * 5 / 2 - 1 + emblem % 3;
}

}  // namespace

void setVenue(World& world, const Fixture& fixture, Palvo::HttpRequest::SMpMatchHeader& header) {
    const auto& host = *(fixture.isOwnHome ? world.career() : *fixture.rival).club;
    bool isInFinal = isFinal(fixture);

    bool isNight = isInFinal || header.rand_seed % 3 == 0;  // all finals, and a third of the other matches
    // The id of a stadium is its grade times 100, and 1 more at night.
    header.stadium_id = std::clamp(gradeOf(world, fixture, host.emblem_id), 1, kGrades) * 100 + isNight;

    header.audience_homeaway = isInFinal;  // 1: on neutral ground
    int usualCrowd = fixture.supporters;   // of this competition; 0 when as many come as in the league
    int crowd = usualCrowd ? supportersOf(world, usualCrowd) : supportersOf(world);

    // In percent. A rival's stands are the fuller, the higher he is in his league.
    int fullStands = fixture.isOwnHome ? int(int64_t(crowd) * 100 / seats(world)) : 100 - host.league_rank * 4;
    header.audience_density = isInFinal ? 100 : std::clamp(fullStands, 10, 100);

    // A sponsor presents each final.
    auto& sponsors = world.master().c4->Sponser;
    header.collabo_sponsor = isInFinal ? sponsors[fixture.category % sponsors.size()]->sponser_id : 0;
    header.chant_se_id = host.emblem_id % kChants;
}

}  // namespace sandbox
