#pragma once

#include <cstdint>

namespace Palvo {

// Points that come back one by one until they are full, by the server's clock.
class Refill {
public:
    void Reset(int have, int most, int secondsToNext);
    bool Step(int& have, int most, int secondsEach);  // true when any came back
    int64_t secondsLeft() const;                      // to the next one; 0 when full

private:
    int64_t mNext = -1;
};

}  // namespace Palvo
