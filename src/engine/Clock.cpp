#include "engine/Clock.h"

#include <algorithm>
#include <ctime>

namespace {

double gTime, gUnscaled, gFixed;
float gDelta, gUnscaledDelta;
float gScale = 1;
int gFrames, gRate = 60;
int64_t gWall = -1;  // milliseconds to which a test has set the wall clock; below 0 the real clocks count
int64_t gBoot;       // milliseconds that the boot clock showed at that moment
double gHandStart;   // unscaled time at that moment

bool isSetByHand() { return gWall >= 0; }

int64_t milliseconds(clockid_t clock) {
    timespec t;
    clock_gettime(clock, &t);
    return int64_t(t.tv_sec) * 1000 + t.tv_nsec / 1'000'000;
}

double now() {
    timespec t;
    clock_gettime(CLOCK_MONOTONIC, &t);
    return double(t.tv_sec) + double(t.tv_nsec) * 1e-9;
}

const double gStart = now();

}  // namespace

double Clock::time() { return gTime; }
float Clock::deltaTime() { return gDelta; }
double Clock::unscaledTime() { return gUnscaled; }
float Clock::unscaledDeltaTime() { return gUnscaledDelta; }
double Clock::realTime() { return isSetByHand() ? gUnscaled : now() - gStart; }
int Clock::frameCount() { return gFrames; }
float Clock::timeScale() { return gScale; }
void Clock::SetTimeScale(float scale) { gScale = std::max(scale, 0.0f); }
int Clock::targetFrameRate() { return gRate; }
void Clock::SetTargetFrameRate(int rate) { gRate = std::max(rate, 1); }

int64_t Clock::wallMilliseconds() {
    return isSetByHand() ? gWall + int64_t((gUnscaled - gHandStart) * 1000) : milliseconds(CLOCK_REALTIME);
}

int64_t Clock::bootMilliseconds() {
    return isSetByHand() ? gBoot + int64_t((gUnscaled - gHandStart) * 1000) : milliseconds(CLOCK_BOOTTIME);
}

void Clock::setByHand(int64_t wallMilliseconds) {
    constexpr int64_t kSomeMinutes = 1'000'000;                 // since the device was switched on
    gBoot = isSetByHand() ? bootMilliseconds() : kSomeMinutes;  // goes on, whatever the wall clock is set to
    gWall = wallMilliseconds;
    gHandStart = gUnscaled;
}

namespace engine {

void advanceClocks(float dt) {
    ++gFrames;
    gUnscaledDelta = dt;
    gDelta = dt * gScale;
    gUnscaled += dt;
    gTime += gDelta;
}

bool takeFixedStep() {
    // After a long stall the steps missed are dropped, not run all at once.
    constexpr double kMostBehind = 0.3;  // seconds
    if (gTime - gFixed > kMostBehind) gFixed = gTime - kMostBehind;
    if (gFixed + Clock::fixedDeltaTime > gTime) return false;
    gFixed += Clock::fixedDeltaTime;
    return true;
}

// Frames keep to a timetable. The display can't give the time: one shows 60 pictures a second and another 144, and not every driver
// waits for it.
double nextFrameTime(double last, double now) {
    constexpr double kMostBehind = .1;  // seconds; a longer stall isn't made up for, or a burst of frames would follow it
    return std::max(last + 1. / gRate, now - kMostBehind);
}

}  // namespace engine
