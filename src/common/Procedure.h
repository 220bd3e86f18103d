#pragma once

#include "engine/Callback.h"

// The current step of a small state machine. Its owner executes it once a frame; a step that sets another hands over
// from the next frame on.
class Procedure {
public:
    const Callback<>& Func() const { return mFunc; }
    void SetFunc(Callback<> step) { mFunc = std::move(step); }
    void Execute() const { mFunc(); }

private:
    Callback<> mFunc;
};
