#pragma once

#include "match/director/MatchManager.h"
#include "match/director/MatchManager2D.h"

#include <functional>

// The local server's match that has everything, on its screen.

void logInForAMatch();                                              // with its files and the master data
MatchManager& watchShowcase(int step = -1, bool isDigest = false);  // once it has been loaded
MatchManager2D& watchShowcase2D();
MatchManagerBase* director();  // none when no match is on

// Frame by frame at 30 a second; false when it doesn't come to that in half an hour.
bool playUntil(const std::function<bool()>& isThere);
std::array<int, 2> serversScore();  // with the shoot-out
