#pragma once

#include "sandbox/matches/Step.h"

namespace sandbox::matches {

// What a scene has to show, and how things stand before it.
struct Wish {
    Move move;
    Result result;
    BallIs ballIs;
    Vec3 ball;                           // where it is, or was kicked from
    Kick kick = Kick::INVALID;           // the kick that brings the ball
    Vec3 meets;                          // where and how high the actor would like to meet the ball
    Vec3 towards;                        // where the ball is to go
    float metres = 0;                    // that he wants to run with it
    Place actor, rival;                  // where they are when they are free
    float actorBusy = 0, rivalBusy = 0;  // frames until then
    float pace = 0;                      // of the actor, metres a frame
    int turn = 0;                        // of the match: decides between scenes that fit alike
};

// A scene laid on the pitch. Its origin drifts a little while the ball is in it, so that it ends where it is needed.
struct Casting {
    const Take* take = nullptr;
    Waypoint from, to;
    float before = 0;  // frames until it begins
    bool fits = false;

    const Scene& scene() const { return *take->scene; }
    Place originAt(float frame) const;
    Place placeOf(const Movement& movement, float frame) const;
    Vec3 ballAt(float frame) const;

private:
    Waypoint origin(float frame) const;
};

Casting cast(const Wish& wish);  // the best there is, even when none fits

inline constexpr float kRunPace = .2f;  // metres a frame

Vec3 flat(Vec3 place);
Vec3 onPitch(Vec3 place);
Vec3 towards(Vec3 from, Vec3 to, float reach);  // on the ground, but no further than `reach`
float headingOf(Vec3 from, Vec3 to, float otherwise);

}  // namespace sandbox::matches
