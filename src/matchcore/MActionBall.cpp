#include "matchcore/MActionBall.h"

#include "matchcore/GoalNet.h"
#include "matchcore/Kick.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

void CWKBall::restart(float frame, Vec3 place) {
    *this = {};
    frameCount = frame;
    position = place;
    pastPosition.fill(place);
}

void CWKBall::setPosition(Vec3 place) {
    position = place;
    velocity = accel = {};
    updatePositionRecord();
}

void CWKBall::updatePositionRecord() {
    std::copy_backward(pastPosition.begin(), pastPosition.end() - 1, pastPosition.end());
    pastPosition[0] = position;
}

void MActionBall::calc(CWKBall& ball, MTC_ACTOR_CTRLMODE_ID mode, float frame) {
    if (mode != ball.actorCtrlMode) {
        ball.actorCtrlMode = mode;
        ball.timeAfterKick = 0;
        if (mode == MTC_ACTOR_CTRLMODE_STREAM) {
            ball.velocity = ball.accel = {};
            mCore.OnBallIntoScene();
        }
    }

    for (const MTC_BallRequest& request : ball.request) {
        if (request.isImmediate()) ball.frameCount = request.frameCount;  // it is put elsewhere, and needn't fly until then
        advance(ball, request.frameCount);
        apply(ball, request);
    }
    ball.request.clear();

    advance(ball, frame);
}

void MActionBall::apply(CWKBall& ball, const MTC_BallRequest& request) {
    if (request.reqID == MTC_BALLREQ_KICK) return applyKick(ball, request.kick);
    // At a post, the ball stands there already: the request before this one has put it there.
    if (request.reqID != MTC_BALLREQ_WALL_COLLISION) ball.setPosition(request.position);
    if (request.reqID == MTC_BALLREQ_MOVE_IMM) return;

    ball.velocity = request.velocity;
    ball.accel = request.accel;
    if (request.reqID == MTC_BALLREQ_GOAL_COLLISION) mCore.OnBallNet();
    else mCore.OnBallPost();
}

void MActionBall::advance(CWKBall& ball, float frame) {
    if (ball.actorCtrlMode == MTC_ACTOR_CTRLMODE_AI) calc_Free(ball, frame - ball.frameCount);
    ball.frameCount = frame;
}

void MActionBall::calc_Free(CWKBall& ball, float frames) {
    float stepLength = mCore.GetTimeScale();
    float end = frames - stepLength / 2;  // half a step earlier, so that rounding doesn't add a step
    for (float done = 0; done < end; done += stepLength) fly(ball, stepLength);
}

void MActionBall::fly(CWKBall& ball, float stepLength) {
    Vec3 from = ball.position;
    Vec3 to = from + ball.velocity * stepLength;
    Vec3 velocity = ball.velocity + ball.accel * stepLength;
    Vec3 accel = ball.accel;
    constexpr float kAboveNet = 2.5f;  // metres; higher up, the ball flies over the goal
    bool liesOnNet = Pitch::IsPosGoalArea_XZ(from) && from.y >= Pitch::PALVO_GOAL_MOUTH_Y && from.y < kAboveNet;
    if (liesOnNet) to.y = from.y;

    if (to.y < Pitch::kBallRadius) {
        to.y = Pitch::kBallRadius;
        land(velocity, accel.y, stepLength);
    } else {
        velocity.y += Pitch::kGravity * stepLength;
    }

    if (auto hit = calcGoalNetCollision(from, to)) {
        velocity = velocity * hit->rebound;
        to = hit->position;
        accel = {};
        mCore.OnBallNet();
    }
    bool isNearBoards = !Pitch::isInsideStadium(from + ball.velocity);  // where it gets in a whole frame
    if (isNearBoards) hitBoards(to, velocity, accel);

    ball.position = to;
    ball.velocity = velocity;
    ball.accel = accel;
    ++ball.timeAfterKick;
    if (ball.timeAfterKick % 2 == 0) ball.updatePositionRecord();
}

void MActionBall::land(Vec3& velocity, float accelY, float stepLength) {
    constexpr float kBounceRate = -0.6f;  // a bounce multiplies the ball's vertical speed by this
    constexpr float kRollRate = 0.99f;    // what is left of its speed after an engine step on the grass
    float up = kBounceRate * velocity.y;
    if (Pitch::kGravity + up + accelY <= 0) {  // too slow to leave the ground again
        velocity = {velocity.x * kRollRate, 0, velocity.z * kRollRate};
    } else {
        velocity.y = up + Pitch::kGravity * stepLength;
        mCore.OnBallBounce();
    }
}

// Advertising boards stand behind the lines; a ball above them flies on, but not for ever.
void MActionBall::hitBoards(Vec3 place, Vec3& velocity, Vec3& accel) {
    float x = std::abs(place.x);
    float z = std::abs(place.z);

    constexpr float kBoardHeight = 0.7f;
    if (place.y >= kBoardHeight) {
        constexpr float kFarX = 40, kFarZ = 74;  // somewhere among the spectators, where the ball drops
        if (x > kFarX || z > kFarZ) {
            velocity.x = velocity.z = 0;
            accel = {};
        }
        return;
    }

    // The boards count as one and a half metres deep, so that no fast ball gets past them within a step. Those at the ends have
    // a gap behind the goal. A ball that comes back from behind them passes.
    constexpr float kHalfGap = 1.7f;
    constexpr float kEndFront = 28.4f, kEndBack = 29.9f;
    constexpr float kSideFront = 18.1f, kSideBack = 19.6f;
    bool isInEnd = z > kEndFront && z < kEndBack && x > kHalfGap && x < Pitch::PALVO_PITCH_X;
    bool isInSide = x > kSideFront && x < kSideBack && z < Pitch::PALVO_PITCH_Z;
    bool hitsEnd = isInEnd && place.z * velocity.z > 0;
    bool hitsSide = isInSide && place.x * velocity.x > 0;
    if (!hitsEnd && !hitsSide) return;

    // The ball goes back the way it came, with a third of its speed.
    velocity = velocity * (hitsEnd ? Vec3(0.3f, 0.3f, -0.3f) : Vec3(-0.3f, 0.3f, 0.3f));
    accel = {};
    mCore.OnBallSignboard();
}

void MActionBall::applyKick(CWKBall& ball, const MTC_KickRequest& request) {
    float distance = MTC_DistanceVector3DXZ(ball.position, request.targetPos);
    KickCourse course = calcKickCourse(request, ball.position, limitDistBoundRate(request, distance));
    ball.velocity = course.velocity;
    ball.accel = course.accel;
    ball.timeAfterKick = 0;
    ball.updatePositionRecord();
    mCore.OnRequestKick(request.kickType);
}

float MActionBall::limitDistBoundRate(const MTC_KickRequest& request, float distance) const {
    auto kicker = mCore.GetPlayerData_Ridx(request.teamSide, request.kicker_mpidx.ridx);
    constexpr float kLongestKick = 40;  // metres
    float limit = kLongestKick * (kicker ? kicker->getKickLimitDistRate(request.kickType) : 1);
    if (distance > limit) return std::min(limit / distance, 0.5f);  // half of the way at the most
    auto type = HistoryDataLoader::KickTypeDB(request.kickType);
    return type ? type->bound_rate / 100.f : 0;
}
