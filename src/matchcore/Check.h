#pragma once

#include "engine/String.h"
#include "matchcore/History.h"

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
struct SMpMatchWork;
}  // namespace Palvo::HttpRequest

// Some faults stop the core or leave it waiting for ever: such a replay is refused. Others only look wrong, as players
// who jump; whoever makes replays wants to know of them too.
enum class CheckFor { Playing, Making };

// Why a match can't be played to its end, with the step where it goes wrong; none when it can. CheckFor::Making
// needs the match logic tables.
String CheckReplay(const Palvo::HttpRequest::SMpMatchHeader* header, const Palvo::HttpRequest::SMpMatchWork* work,
    CheckFor what = CheckFor::Playing);
// The last part of CheckReplay: the rules that hold between the steps.
String CheckHistory(const std::vector<PALVO_MatchHistory>& steps, const Palvo::HttpRequest::SMpMatchWork& work, CheckFor what);
