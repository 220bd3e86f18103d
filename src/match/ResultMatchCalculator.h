#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "matchcore/MatchManager_Core.h"

namespace Palvo::HttpRequest {
struct SMpMatchWork;
}

// Plays a whole match without a picture, for what its commentary has to say.
class ResultMatchCalculator : public Object, public MatchManager_Core {
public:
    // A few milliseconds a frame. Then `finished` hears, exactly once, whether the match could be played.
    Routine InitMatchLoad(Ref<Palvo::HttpRequest::SMpMatchHeader> header, Ref<Palvo::HttpRequest::SMpMatchWork> work, Callback<bool> finished);

    void ResetTimescale() override {}                // the screen has nothing to do with it
    void HalfTime() override;

private:
    void playFor(double seconds);
};
