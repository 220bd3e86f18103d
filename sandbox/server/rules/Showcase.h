#pragma once

#include "api/Match.h"
#include "sandbox/server/World.h"

namespace sandbox {

// Two matches that are picked from many for what happens in them. Neither changes anything.

// A cup final of the account's club that has all there is to see: plans, abilities, goals, a highlight, every card, an
// injury, extra time, a shoot-out and the trophy.
void playShowcase(World& world, int stadium, Palvo::HttpRequest::Match::MatchExecResponseBase& replay);
// The tutorial's: a win, with a skill early on and a highlight after it.
void playFirstMatch(World& world, Palvo::HttpRequest::Match::MatchExecResponseBase& replay);

}  // namespace sandbox
