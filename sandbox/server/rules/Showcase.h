#pragma once

#include "api/Match.h"
#include "sandbox/server/World.h"

namespace sandbox {

// A cup final of the account's club that has all there is to see: plans, abilities, goals, a highlight, every card, an
// injury, extra time, a shoot-out and the trophy. It changes nothing.
void playShowcase(World& world, int stadium, Palvo::HttpRequest::Match::MatchExecResponseBase& replay);

}  // namespace sandbox
