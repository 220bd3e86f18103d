#pragma once

#include "sandbox/matches/Step.h"

namespace sandbox::matches {

// What a scene has to show, and how things stand before it.
struct Wish {
    Move move;
    Result result;
    BallIs ballIs;
    Vec3 ball;                           // where the ball is, or where it was kicked
    Kick kick = Kick::INVALID;           // the kick that brings the ball
    Vec3 meets;                          // where and how high the actor would like to meet the ball
    Vec3 target;                         // where the ball is to go
    float metres = 0;                    // how far the actor wants to run with the ball
    Place actor, rival;                  // where they will be when their last scene or jump lets them go
    float actorBusy = 0, rivalBusy = 0;  // how many frames that takes
    float pace = 0;                      // how fast the actor runs, in metres a frame
    int stepNumber = 0;                  // the step of the match; decides between scenes that fit equally well
};

// A scene laid on the pitch. Its origin drifts a little while the ball is in it, so that it ends where it is needed.
struct Casting {
    const Take* take = nullptr;  // the scene as its playset shows it, perhaps mirrored
    Waypoint from, to;           // its origin, before the drift and after it
    float before = 0;            // how many frames pass until the scene begins
    bool fits = false;

    const Scene& scene() const { return *take->scene; }
    Place originAt(float frame) const;
    Place placeOf(const Movement& movement, float frame) const;
    Vec3 ballAt(float frame) const;

private:
    Waypoint waypointAt(float frame) const;  // the same as originAt(), but turned by degrees and not by radians
};

Casting cast(const Wish& wish);  // the best scene that there is, even when none fits

inline constexpr float kRunPace = .2f;  // metres a frame

Vec3 flat(Vec3 place);                                     // the same place on the ground
Vec3 onPitch(Vec3 place);                                  // the nearest place inside the lines
Vec3 towards(Vec3 from, Vec3 to, float reach);             // goes towards `to` on the ground, but no further than `reach`
float headingOf(Vec3 from, Vec3 to, float otherwise = 0);  // in radians; `otherwise` when one is right above the other

}  // namespace sandbox::matches
