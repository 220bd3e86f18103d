#pragma once

#include "matchcore/MatchWork.h"
#include "matchcore/PlayerMotions.h"

class MatchManager_Core;
struct PLAYER_DATA;

// Where a player is and which motion shows him.
struct CWKPlayerAction {
    MTC_ACTOR_CTRLMODE_ID actorCtrlMode = MTC_ACTOR_CTRLMODE_INVALID;
    float actorCtrlModeTime = 0;  // frames since the mode began
    PLAYER_MOTION_ID motionID = PLAYER_MOTION_ID::P_IDLE_XF;
    bool motionFlip = false;   // shown mirrored
    bool keepsMotion = false;  // stands until the motion is over
    float motionIDTime = 0;    // frames since the motion began
    float motframe = 0;        // which frame of the motion is shown
    PLAYSET_ACTORPOSE_ID basePoseID = PLAYSET_ACTORPOSE_ID::IDLE;
    Vec3 position, targetPosition;
    float orientationY = 0, targetOrientationY = 0;
    float targetTime = 0;        // frames that he has for the way to targetPosition
    float targetActTimeNow = 0;  // how many of these frames are over
    MTC_PLAYER_MOVETYPE moveType = MTC_PLAYER_MOVETYPE_INVALID;
    float frameCount = 0;  // the frame up to which he has been moved
    PlayerRequests request;

    void restart(float frame, Vec3 place, float orientation);
    void setTarget(Vec3 place, float orientation, float time);
    void take(const MTC_PlayerRequest& request);
    MTC_PLMOT_CATEGORY_ID category() const { return GetPlayerMotionInfo(motionID)->category; }
    bool isMotionOver() const { return motframe >= float(GetPlayerMotionInfo(motionID)->endFrame - 1); }
};

// Moves players between scenes: to their target in time, with an eye on the ball, in the motion that suits their way.
class MActionPlayer {
public:
    explicit MActionPlayer(const MatchManager_Core& core) : mCore(core) {}

    // Moves the player up to this frame, and carries out the requests that are due on the way.
    void calc(CWKPlayerAction& player, const PLAYER_DATA& data, MTC_ACTOR_CTRLMODE_ID mode, float frame) const;

private:
    // How a player is moved on by some frames.
    struct Move {
        float frames = 0;      // for how many frames he is free to move
        float motionTime = 0;  // how far his motion was before this move
        Vec3 step;
        float aim = 0;    // the heading that he turns to
        float spare = 0;  // frames left after he arrived
        bool isRunning = false, arrived = false;
    };

    void advance(CWKPlayerAction& player, const PLAYER_DATA& data, float frame) const;
    void execAction(CWKPlayerAction& player, const PLAYER_DATA& data, float frames) const;
    void go(CWKPlayerAction& player, const PLAYER_DATA& data, Move& move) const;  // brings him nearer to his target
    bool isAtRest(const CWKPlayerAction& player, const Move& move) const;         // whether he stands still after this move

    // These turn him, and return the motion that shows him from now on.
    PLAYER_MOTION_ID stand(CWKPlayerAction& player, const PLAYER_DATA& data, const Move& move) const;  // he stands, or stops
    PLAYER_MOTION_ID normalStandMotion(CWKPlayerAction& player, const Move& move) const;  // he stands, and isn't tired
    PLAYER_MOTION_ID walk(CWKPlayerAction& player, const Move& move) const;               // he walks or runs

    // Whether a motion that has run so long has had the time to turn him all the way.
    bool hasTurned(const Move& move, float motionTime) const;
    float turnAngle(const CWKPlayerAction& player, const Move& move, float motionTime) const;  // how far he turns towards his aim
    float directionToBall(const CWKPlayerAction& player) const;
    float halfStep() const;  // half an engine step, in frames: what takes less counts as no time

    const MatchManager_Core& mCore;
};
