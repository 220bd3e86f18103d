#pragma once

#include "engine/Object.h"
#include "matchcore/History.h"

namespace Palvo::HttpRequest {
struct SMpMatchHistory;
struct SMpMatchPlayerIndex;
}  // namespace Palvo::HttpRequest

// Turns the records of a reply into those of the core. Missing records become empty ones, and lists that are too long are cut.
PALVO_MatchHistory convertStep(const Ref<Palvo::HttpRequest::SMpMatchHistory>& from, int step);
MTC_MatchPlayerIndex convertPlayer(const Ref<Palvo::HttpRequest::SMpMatchPlayerIndex>& from);
