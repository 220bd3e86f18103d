#pragma once

#include "api/Dbg.h"
#include "api/Match.h"
#include "sandbox/server/World.h"

namespace sandbox {

// The id of the replay of the last match that a developer has asked for. Any other id brings the showcase, in the stadium of
// that number.
constexpr int kDebugLog = -1;

// These matches are picked from many for what happens in them. None changes anything.

// A cup final of the account's club that has all there is to see: plans, abilities, goals, a highlight, every card, an
// injury, extra time, a shoot-out and the trophy.
void playShowcase(World& world, int stadium, Palvo::HttpRequest::Match::MatchExecResponseBase& replay);
// The first match of the tutorial: a win, with a skill early on and a highlight after it.
void playFirstMatch(World& world, Palvo::HttpRequest::Match::MatchExecResponseBase& replay);
// The first match from the wished seed on that has the events which a developer asks for. A team's id is its strength, too.
enum class HomeTeam { Wished, Own };
void playDebugMatch(World& world, const Palvo::HttpRequest::Dbg::DebugMatchExecRequest& wish, HomeTeam home,
    Palvo::HttpRequest::Match::MatchExecResponseBase& replay);

// Whether the match of this seed has all that is wished for, when the account's club plays it.
bool isFullShowcase(World& world, uint64_t seed);
bool isFullFirstMatch(World& world, uint64_t seed);

}  // namespace sandbox
