#pragma once

#include <cstdint>

namespace Palvo {

// Points that come back one by one until they are full, by the server's clock.
class Refill {
public:
    void Reset(int have, int most, int secondsToNext);
    bool Step(int& have, int most, int secondsEach);  // returns whether any came back
    int64_t secondsLeft() const;                      // until the next point of energy; 0 when it is full

private:
    int64_t mNext = -1;
};

}  // namespace Palvo
