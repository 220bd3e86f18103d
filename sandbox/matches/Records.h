#pragma once

#include "engine/Array.h"
#include "sandbox/matches/Step.h"

namespace Palvo::HttpRequest {
struct SMpMatchHistory;
struct SMpMatchPlayerIndex;
}  // namespace Palvo::HttpRequest

namespace sandbox::matches {

// The steps of a match as records of its replay.
Array<Ref<Palvo::HttpRequest::SMpMatchHistory>> historyOf(const Steps& steps);

Ref<Palvo::HttpRequest::SMpMatchPlayerIndex> playerIndex(const Step& step, Who who);

}  // namespace sandbox::matches
