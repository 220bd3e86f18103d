#pragma once

#include "matchcore/MatchWork.h"

class MatchManager_Core;

struct CWKBall {
    MTC_ACTOR_CTRLMODE_ID actorCtrlMode = MTC_ACTOR_CTRLMODE_INVALID;
    Vec3 position, velocity, accel;
    float frameCount = 0;               // the frame up to which it has been moved
    int timeAfterKick = 0;              // in engine steps
    std::array<Vec3, 10> pastPosition;  // where it was at every other step, the newest place first
    BallRequests request;

    void restart(float frame, Vec3 place);
    void setPosition(Vec3 place);  // puts it there, at rest
    void updatePositionRecord();
};

// Moves the ball between scenes: kicks, flight, bounces, the goal's net and the boards around the pitch.
class MActionBall {
public:
    explicit MActionBall(MatchManager_Core& core) : mCore(core) {}

    // Moves the ball up to this frame, and carries out the requests that are due on the way.
    void calc(CWKBall& ball, MTC_ACTOR_CTRLMODE_ID mode, float frame);
    // Moves the ball without looking at requests. The directors also call it while the match waits with the ball out of play.
    void calc_Free(CWKBall& ball, float frames);

private:
    void apply(CWKBall& ball, const MTC_BallRequest& request);
    void advance(CWKBall& ball, float frame);
    void fly(CWKBall& ball, float stepLength);  // the length of an engine step, in frames
    void land(Vec3& velocity, float accelY, float stepLength);
    void hitBoards(Vec3 place, Vec3& velocity, Vec3& accel);
    void applyKick(CWKBall& ball, const MTC_KickRequest& request);
    // After which share of its way a kicked ball first touches the ground: earlier if the kick is too long for its player.
    float limitDistBoundRate(const MTC_KickRequest& request, float distance) const;

    MatchManager_Core& mCore;
};
