#pragma once

#include "engine/Object.h"
#include "matchcore/History.h"

namespace Palvo::HttpRequest {
struct SMpMatchHistory;
struct SMpMatchPlayerIndex;
}  // namespace Palvo::HttpRequest

// The wire's records as the core uses them. What a record lacks becomes none; what it has too much is left out.
PALVO_MatchHistory convertStep(const Ref<Palvo::HttpRequest::SMpMatchHistory>& from, int step);
MTC_MatchPlayerIndex convertPlayer(const Ref<Palvo::HttpRequest::SMpMatchPlayerIndex>& from);
