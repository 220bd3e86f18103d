/*
 * Scales camera movement to the length of a frame and the match's pace, and works out zoom and
 * aim.
 */
#include "match/camera/MatchCameraBase.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

constexpr float kLeastFov = 3.4f, kMostFov = 81;  // degrees

float MatchCameraBase::frames() { return Clock::deltaTime() * 30 * s_pace; }

// What is left of the way shrinks by a power: a factor of .5 covers .75 in two frames.
float MatchCameraBase::shareOf(float factor) { return 1 - std::pow(1 - std::clamp(factor, 0.f, 1.f), frames()); }

void MatchCameraBase::CatchUp() {
    constexpr float kLeap = 20;  // frames that pass in each call of OnFrame() below
    constexpr int kLeaps = 4;
    // All cameras share this pace, so it must be put back after the leaps.
    float pace = std::exchange(s_pace, kLeap);
    for (int i = 0; i < kLeaps; ++i) OnFrame();
    s_pace = pace;
}

float MatchCameraBase::FovFor(float distance, float zoom) {
    float degreesOfAMetre = std::atan2(1.f, distance) * engine::kDegreesPerRadian;
    return std::clamp(degreesOfAMetre * zoom, kLeastFov, kMostFov);
}

void MatchCameraBase::Face(Node& node, Vec3 point) {
    // A point at the node itself gives no direction, so the angles stay.
    if (Vec3 way = point - node.position(); way.length() > 1e-4f) node.SetEulerAngles(engine::anglesOf(way));
}
