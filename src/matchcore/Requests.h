#pragma once

#include "matchcore/History.h"

// What a history step asks of the ball and the players between its scenes, each at its frame.

enum MTC_BallRequestID : int {
    MTC_BALLREQ_MOVE_IMM,  // the ball is put somewhere at once
    MTC_BALLREQ_KICK,
    MTC_BALLREQ_GOAL_COLLISION,  // the ball hits the net
    MTC_BALLREQ_WALL_COLLISION,  // the ball hits a post or the bar
};

struct MTC_KickRequest {
    MTC_MatchPlayerIndex kicker_mpidx;
    MTC_TEAM_SIDE teamSide = MTC_TEAM_SIDE_INVALID;  // his team
    MTC_KICK_TYPE kickType = MTC_KICK_TYPE::INVALID;
    float time = 0;  // frames in the air
    Vec3 targetPos;
    int randVal = 0;  // decides whether the ball curves; the same each time the kick is shown
};

struct MTC_BallRequest {
    static constexpr const char* kActor = "ball";  // for the log
    MTC_BallRequestID reqID = MTC_BALLREQ_MOVE_IMM;
    float frameCount = 0;  // the frame at which it is due
    Vec3 position;         // MOVE_IMM, GOAL_COLLISION
    MTC_KickRequest kick;  // KICK
    Vec3 velocity, accel;  // after a collision

    // Whether the request puts the ball somewhere, so that the ball needn't fly on up to that frame.
    bool isImmediate() const { return reqID != MTC_BALLREQ_KICK; }
    bool canOverwriteWithNew() const { return reqID == MTC_BALLREQ_MOVE_IMM; }  // a new one replaces those that wait
};

enum MTC_PlayerRequestID : int {
    MTC_PLAYERREQ_MOVE_IMM,      // he is put somewhere at once
    MTC_PLAYERREQ_MOVE_TARGET,   // he goes somewhere
    MTC_PLAYERREQ_SET_BASEPOSE,  // he takes a pose
};

struct MTC_PlayerRequest {
    static constexpr const char* kActor = "player";
    MTC_PlayerRequestID reqID = MTC_PLAYERREQ_MOVE_IMM;
    float frameCount = 0;  // the frame at which it is due
    Vec3 position;         // MOVE_IMM, MOVE_TARGET
    float orientationY = 0;
    MTC_PLAYER_MOVETYPE moveType = MTC_PLAYER_MOVETYPE_INVALID;
    float targetTime = 0;                                         // frames to get there
    PLAYSET_ACTORPOSE_ID poseID = PLAYSET_ACTORPOSE_ID::INVALID;  // SET_BASEPOSE
    bool flip = false;
    bool keepsToEnd = false;  // he stands still until the pose's motion is over

    // Whether he is put somewhere, and needn't go on up to that frame.
    bool isImmediate() const { return reqID == MTC_PLAYERREQ_MOVE_IMM; }
    bool canOverwriteWithNew() const { return reqID == MTC_PLAYERREQ_SET_BASEPOSE; }  // a new one replaces those that wait
};

// Waiting requests in the order of their frames.
template <class Request, int kMax>
class RequestQueue {
public:
    // Adds a request, unless one for a later frame is waiting already, as time can't go back. Some kinds replace the waiting
    // requests of their kind.
    void add(const Request& request);
    const Request* begin() const { return mItems.data(); }
    const Request* end() const { return mItems.data() + mCount; }
    void clear() { mCount = 0; }

private:
    std::array<Request, kMax> mItems;
    int mCount = 0;
};

using BallRequests = RequestQueue<MTC_BallRequest, 4>;
using PlayerRequests = RequestQueue<MTC_PlayerRequest, 5>;
extern template class RequestQueue<MTC_BallRequest, 4>;
extern template class RequestQueue<MTC_PlayerRequest, 5>;
