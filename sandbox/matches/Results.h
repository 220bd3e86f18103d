#pragma once

#include "sandbox/matches/Match.h"

namespace Palvo::HttpRequest {
struct SMpMatchIntervalDetail;
}

namespace sandbox::matches {

class Play;
struct Tally;

// One side's numbers, as the break between two halves shows them.
Ref<Palvo::HttpRequest::SMpMatchIntervalDetail> detailOf(const Tally (&tallies)[2], int team);

// Fills in everything of `match` but its replay.
void tellResult(Match& match, const Play& play, const Side* const (&sides)[2]);

}  // namespace sandbox::matches
