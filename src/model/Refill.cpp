#include "model/Refill.h"

#include "model/Context.h"

namespace Palvo {

void Refill::Reset(int have, int most, int64_t secondsToNext) { mNext = have < most ? Context::serverTm() + secondsToNext : -1; }

bool Refill::Step(int& have, int most, int secondsEach) {
    if (mNext < 0 || mNext > Context::serverTm()) return false;
    // Counts on from when the last point was due, or a long pause would lose all but one.
    while (mNext >= 0 && mNext <= Context::serverTm()) {
        ++have;
        mNext = have < most ? mNext + std::max(secondsEach, 1) : -1;
    }
    return true;
}

int64_t Refill::secondsLeft() const { return Context::GetTimeEstimate(mNext); }

}  // namespace Palvo
