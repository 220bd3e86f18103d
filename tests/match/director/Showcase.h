#pragma once

#include "match/director/MatchManager.h"
#include "match/director/MatchManager2D.h"

#include <functional>

// The local server's match that has everything, on its screen.

void logInForAMatch();                                              // also fetches the files of a match and the master data
MatchManager& watchShowcase(int step = -1, bool isDigest = false);  // returns once the match has been loaded
MatchManager2D& watchShowcase2D();
MatchManagerBase* director();  // nullptr when no match is on

// Frame by frame at 30 a second; false when it doesn't come to that in half an hour.
bool playUntil(const std::function<bool()>& isThere);
std::array<int, 2> serversScore();  // counts the goals of a shoot-out
