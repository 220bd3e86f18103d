#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "matchcore/Codes.h"

class MatchManager_Core;

namespace Palvo::HttpRequest {
struct SMpMatchGamePlan;
}

// Those of a replay. Whoever shows it makes them before each restart.
class Substitutions {
public:
    using Plans = Array<Ref<Palvo::HttpRequest::SMpMatchGamePlan>>;
    Substitutions() = default;
    explicit Substitutions(const Plans& plans);
    // The commentary hears of each. `before` it the caller does: whose it is, who goes and who comes, as player indices.
    void makeUntil(int step, MatchManager_Core& match, const Callback<MTC_TEAM_SIDE, int, int>& before = {});

private:
    Plans mWaiting{Plans(0)};  // the next one last
};
