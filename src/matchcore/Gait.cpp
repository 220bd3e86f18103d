#include "matchcore/Gait.h"

#include <algorithm>

float Gait::advance(float share, float metres, float seconds) const {
    constexpr int kMostPhases = 32;      // beyond that nobody follows the feet
    float down = std::min(stance, .5f);  // in a walk, a foot only leaves the ground when the other one has landed
    int step = share >= .5f;             // 0 is the right foot's, 1 the left one's
    float inStep = share - .5f * float(step);

    float left = 1;  // the share of the metres and seconds that is still to come
    for (int phase = 0; phase < kMostPhases && left > 0; ++phase) {
        bool isDown = inStep < down;
        float end = isDown ? down : .5f;
        // The share of the cycle that the whole way would take, if all of it were like this phase.
        float rate = isDown ? metres * stance / kFootTravel : seconds * (.5f - down) / kAirSeconds;

        if (inStep + rate * left < end) return .5f * float(step) + inStep + rate * left;
        left -= (end - inStep) / rate;
        bool isStepOver = end == .5f;  // the other foot lands
        inStep = isStepOver ? 0 : end;
        if (isStepOver) step = 1 - step;
    }
    return .5f * float(step) + inStep;
}
