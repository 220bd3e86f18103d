#pragma once

#include "engine/Callback.h"
#include "engine/Object.h"

// Waits for several things at once: hand each of them one(), then call done(). `all` runs when the last has called back.
class Gathering : public Object {
public:
    explicit Gathering(const Callback<>& all) : mAll(all) {}
    Callback<> one();
    void done();

private:
    Callback<> mAll;
    int mLeft = 1;
};
