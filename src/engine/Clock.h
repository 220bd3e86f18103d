#pragma once

#include <cstdint>

// Four clocks, in seconds: game time, which follows the time scale; unscaled time; real time since the start;
// and the fixed step. Only the frame loop moves them, and tests by hand.
class Clock {
public:
    static double time();  // the time of this frame
    static float deltaTime();
    static double unscaledTime();
    static float unscaledDeltaTime();
    static double realTime();  // the time now, which goes on within a frame
    static constexpr float fixedDeltaTime = 0.02f;
    static int frameCount();

    static float timeScale();
    static void SetTimeScale(float scale);
    static int targetFrameRate();
    static void SetTargetFrameRate(int rate);

    static int64_t wallMilliseconds();  // since 1970; may jump
    static int64_t bootMilliseconds();  // never jumps, and runs on while the device sleeps

    // For tests: from here on, real, wall and boot time move only with the frames.
    static void setByHand(int64_t wallMilliseconds);
};

namespace engine {

void advanceClocks(float dt);
bool takeFixedStep();  // moves the fixed clock one step; false when that would lead it ahead of the game's time
// When the next frame is due, in real time, if the one that was due at `last` ends `now`.
double nextFrameTime(double last, double now);

}  // namespace engine
