#pragma once

#include <cstdint>

namespace Palvo {

// Points that come back one by one until they are full, by the server's clock.
class Refill {
public:
    void Reset(int have, int most, int64_t secondsToNext);
    bool Step(int& have, int most, int secondsEach);  // adds the points that are due, and returns whether there were any
    int64_t secondsLeft() const;                      // until the next point; 0 when they are full

private:
    int64_t mNext = -1;  // when the next point is due, by the server's clock; -1 when they are full
};

}  // namespace Palvo
