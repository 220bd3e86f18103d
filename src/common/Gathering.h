#pragma once

#include "engine/Callback.h"
#include "engine/Object.h"

// Waits for several things at once: give each an expectOne() to call, and then call done(). `all` runs after the last call.
class Gathering : public Object {
public:
    explicit Gathering(const Callback<>& all) : mAll(all) {}
    Callback<> expectOne();
    void done();

private:
    Callback<> mAll;
    int mLeft = 1;  // its owner's own done(): things that are ready at once must not end the wait before he has handed out all
};
