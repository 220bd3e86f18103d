#include "matchcore/MActionPlayer.h"

#include "matchcore/MatchManager_Core.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Predicates.h"

namespace {

using Motion = PLAYER_MOTION_ID;
using Category = MTC_PLMOT_CATEGORY_ID;
using Pose = PLAYSET_ACTORPOSE_ID;

// One motion for each direction in which he may set off, seen from where he looks: ahead, right, back, left.
constexpr Motion bodyOriToRunStartTbl[] = {
    Motion::P_RUNSTART_FF, Motion::P_RUNSTART_RF, Motion::P_RUNSTART_BF, Motion::P_RUNSTART_LF};
constexpr Motion bodyOriToRunTbl[] = {Motion::P_RUN_FF, Motion::P_RUN_RF, Motion::P_RUN_BF, Motion::P_RUN_LF};
constexpr Motion bodyOriToRunStopTbl[] = {Motion::P_RUNSTOP_FF, Motion::P_RUNSTOP_RF, Motion::P_RUNSTOP_BF, Motion::P_RUNSTOP_LF};
constexpr Motion bodyOriToWalkTbl[] = {Motion::P_WALK_FF, Motion::P_WALK_RF, Motion::P_WALK_BF, Motion::P_WALK_LF};

constexpr float kMinRunSpeed = 2.f / 30;  // metres a frame, of which a second has 30; whoever is slower walks
constexpr float kNoWay = 0.001f;          // metres a frame; whoever is slower stands
constexpr float kTurnFrames = 8;          // how long it takes to turn on the spot

bool isRunning(Category category) { return category == Category::RUN || category == Category::RUNSTART; }

// He stops in the direction in which he has just set off. Once he runs, he always stops as if he ran ahead.
Motion runStopOf(Motion motion) {
    auto start = std::find(std::begin(bodyOriToRunStartTbl), std::end(bodyOriToRunStartTbl), motion);
    return start == std::end(bodyOriToRunStartTbl) ? Motion::P_RUNSTOP_FF : bodyOriToRunStopTbl[start - bodyOriToRunStartTbl];
}

// Shows the motion so many frames further on, or a new one from its beginning.
void updateActionStatus(CWKPlayerAction& player, float frames, bool isNewCategory) {
    const MTC_PlayerMotionInfo& motion = *GetPlayerMotionInfo(player.motionID);
    // Motions in which a player sets off are only shown from their middle on.
    float first = GetPlayerMotionCategoryInfo(motion.category).isMoveStart ? float(motion.endFrame / 2) : 0;
    if (isNewCategory) player.motframe = first;
    player.motframe += frames;
    if (motion.loop) player.motframe = std::fmod(player.motframe, float(motion.endFrame));
    else player.motframe = std::clamp(player.motframe, first, float(motion.endFrame - 1));
}

}  // namespace

void CWKPlayerAction::restart(float frame, Vec3 place, float orientation) {
    *this = {};
    frameCount = frame;
    position = place;
    orientationY = orientation;
    setTarget(place, orientation, 0);
}

void CWKPlayerAction::setTarget(Vec3 place, float orientation, float time) {
    targetPosition = {place.x, 0, place.z};
    targetOrientationY = orientation;
    targetTime = time;
    targetActTimeNow = 0;
}

void CWKPlayerAction::take(const MTC_PlayerRequest& request) {
    if (request.reqID == MTC_PLAYERREQ_SET_BASEPOSE) {
        basePoseID = request.poseID;
        keepsMotion = request.keepsToEnd;
        if (request.keepsToEnd) motionFlip = request.flip;
        return;
    }
    setTarget(request.position, request.orientationY, request.targetTime);
    if (request.reqID == MTC_PLAYERREQ_MOVE_IMM) {
        position = targetPosition;
        orientationY = targetOrientationY;
    } else {
        moveType = request.moveType;
        keepsMotion = false;
    }
}

void MActionPlayer::calc(CWKPlayerAction& player, const PLAYER_DATA& data, MTC_ACTOR_CTRLMODE_ID mode, float frame) const {
    if (mode != player.actorCtrlMode) {
        player.actorCtrlMode = mode;
        player.actorCtrlModeTime = 0;
        if (mode == MTC_ACTOR_CTRLMODE_AI) player.motionIDTime = 0;  // he comes from a scene, which had motions of its own
    }
    for (const MTC_PlayerRequest& request : player.request) {
        if (request.isImmediate()) player.frameCount = request.frameCount;  // he is put elsewhere, so he isn't moved up to then
        advance(player, data, request.frameCount);
        player.take(request);
    }
    player.request.clear();
    advance(player, data, frame);
}

void MActionPlayer::advance(CWKPlayerAction& player, const PLAYER_DATA& data, float frame) const {
    float frames = frame - player.frameCount;
    player.frameCount = frame;
    if (player.actorCtrlMode != MTC_ACTOR_CTRLMODE_AI) return;
    Category before = player.category();
    execAction(player, data, frames);
    updateActionStatus(player, std::max(frames, 0.f), player.category() != before);
}

void MActionPlayer::execAction(CWKPlayerAction& player, const PLAYER_DATA& data, float frames) const {
    Motion pose = motionOf(player.basePoseID);
    if (pose != Motion::NONE) {
        // Some poses only begin together with the mode.
        bool modeBegins = player.actorCtrlModeTime == 0;
        bool mayBeginLater = GetPlayerMotionCategoryInfo(GetPlayerMotionInfo(pose)->category).midAIOK;
        if (modeBegins || mayBeginLater) {
            player.motionID = pose;
            player.motionIDTime = 0;
        }
    }

    if (frames <= 0) return;
    player.actorCtrlModeTime += frames;

    // As long as he has to stand until his motion is over, only the frames after it are left for moving.
    Move move{.frames = frames, .motionTime = player.motionIDTime};
    if (player.keepsMotion) {
        player.motionIDTime += frames;
        move.frames = player.motionIDTime - float(GetPlayerMotionInfo(player.motionID)->endFrame);
        if (move.frames >= 0) {
            player.keepsMotion = false;
            player.motionIDTime = 0;
        }
        player.targetActTimeNow += frames - std::max(move.frames, 0.f);  // the time for his way runs while he stands
        if (move.frames < halfStep()) return;
    }

    go(player, data, move);
    Category before = player.category();
    player.motionID = isAtRest(player, move) ? stand(player, data, move) : walk(player, move);
    if (player.category() != before) player.motionIDTime = move.spare;  // a motion of standing began when he arrived
}

void MActionPlayer::go(CWKPlayerAction& player, const PLAYER_DATA& data, Move& move) const {
    Vec3 from = player.position;
    Vec3 way = player.targetPosition - from;
    float distance = MTC_LengthVector3DXZ(way);
    float left = player.targetTime - player.targetActTimeNow;

    float speedUp = 1;         // how much faster he goes than he must to arrive in time
    if (left <= halfStep()) {  // his time is up
        move.spare = move.frames;
    } else if (distance < move.frames * kNoWay) {         // he is there already
        move.spare = move.frames - mCore.GetTimeScale();  // his arrival takes one engine step
        player.motionIDTime = 0;
        speedUp = player.targetTime / move.frames;  // so all of his time is over after this move
    } else {
        // As fast as he can, but never too slow to be in time, and in no less than a frame.
        if (player.moveType == MTC_PLAYER_MOVETYPE_ASAP) {
            float atMost = data.getMaxMovementPerFrame() * left / distance;
            speedUp = std::min(std::max(atMost, 1.f), left);
        }

        float step = distance * move.frames * speedUp / left;
        float slowest = isRunning(player.category()) ? 0.8f : 1;  // who runs already goes on a little longer before he walks
        move.isRunning = step >= move.frames * kMinRunSpeed * slowest;
        move.arrived = distance - step < move.frames * kNoWay;
        move.spare = move.arrived ? move.frames - left / speedUp : 0;
        player.motionIDTime = move.arrived ? 0 : player.motionIDTime + move.frames;
        player.position = from + way * (step / distance);
    }

    player.targetActTimeNow += speedUp * move.frames;
    if (move.spare > 0) {
        player.position = player.targetPosition;
        player.motionIDTime += move.spare;
    }
    move.step = player.position - from;
    move.aim = directionToBall(player);
}

bool MActionPlayer::isAtRest(const CWKPlayerAction& player, const Move& move) const {
    bool isMoving = GetPlayerMotionCategoryInfo(player.category()).isMoving;
    float noWay = isMoving ? 0 : mCore.GetTimeScale() * kNoWay;  // whoever moves already goes on over the shortest way
    return move.spare >= halfStep() || MTC_LengthVector3DXZ(move.step) <= noWay;
}

PLAYER_MOTION_ID MActionPlayer::stand(CWKPlayerAction& player, const PLAYER_DATA& data, const Move& move) const {
    Category category = player.category();
    if (isRunning(category)) {
        constexpr float kJustBegun = 0;  // frames of the motion in which he stops
        player.orientationY += turnAngle(player, move, kJustBegun);
        return runStopOf(player.motionID);
    }

    if (category == Category::RUNSTOP && !player.isMotionOver()) {
        player.orientationY += turnAngle(player, move, move.motionTime);
        return player.motionID;
    }

    if (!data.isTiredMotionNow() || mCore.IsPkMatchPhase()) return normalStandMotion(player, move);
    player.motionFlip = false;
    if (category == Category::TIREDSTART && !player.isMotionOver()) return player.motionID;
    bool isTired = category == Category::TIRED || category == Category::TIREDSTART;
    return isTired ? Motion::P_IDLEFATIGUE_XF : Motion::P_IDLEFATIGUE_ON;
}

PLAYER_MOTION_ID MActionPlayer::normalStandMotion(CWKPlayerAction& player, const Move& move) const {
    if (isFixed(player.basePoseID)) return motionOf(player.basePoseID);
    player.motionFlip = false;
    float angle = turnAngle(player, move, move.motionTime);
    bool isTurning = !hasTurned(move, move.motionTime) && std::abs(angle) >= MTC_DEG_TO_RAD(10);

    // No motion is made for a turn on the spot, so the steps of another one show it.
    bool isKeeper = player.basePoseID == Pose::GK_STAND;
    bool isReady = player.basePoseID == Pose::STAND;
    Motion turning = isKeeper || isReady ? Motion::P_RUNSTOP_FF : Motion::P_WALK_FF;

    constexpr float kKeeperWaits = 3;  // frames that a keeper stands before he turns
    bool hasStood = player.motionID == Motion::G_IDLE_XF && move.motionTime >= kKeeperWaits;
    if (isKeeper && !hasStood) isTurning = false;

    // In the first step only the motion of turning begins. He himself turns from the next one on.
    bool beginsToTurn = isTurning && player.motionID != turning;
    if (!beginsToTurn) player.orientationY += angle;
    if (isTurning) return turning;
    if (isKeeper) return Motion::G_IDLE_XF;
    return isReady ? Motion::P_IDLEREADY_XF : Motion::P_IDLE_XF;
}

PLAYER_MOTION_ID MActionPlayer::walk(CWKPlayerAction& player, const Move& move) const {
    Category category = player.category();
    if (category == Category::OOPLOOP) return player.motionID;  // he holds this pose while play rests
    float heading = MTC_OrientationVector3DXZ(move.step);
    int quarter = MTC_AngleToOriType4(heading - move.aim);
    player.orientationY = heading - MTC_OriType4ToAngle(quarter);

    // The run backwards is made for turning to one side afterwards. For the other side it is mirrored.
    constexpr int kBack = 2;  // its place in the tables of motions
    player.motionFlip = move.isRunning && quarter == kBack && MTC_SWrap(player.targetOrientationY - heading) < 0;

    if (!move.isRunning) return move.arrived ? Motion::P_IDLE_XF : bodyOriToWalkTbl[quarter];
    bool hasStarted = category == Category::RUNSTART && player.isMotionOver();
    bool runs = hasStarted || category == Category::WALK || category == Category::RUN;
    return runs ? bodyOriToRunTbl[quarter] : bodyOriToRunStartTbl[quarter];
}

bool MActionPlayer::hasTurned(const Move& move, float motionTime) const {
    return kTurnFrames - motionTime < std::max(move.spare, 0.f) + halfStep();
}

float MActionPlayer::turnAngle(const CWKPlayerAction& player, const Move& move, float motionTime) const {
    float angle = MTC_SWrap(move.aim - player.orientationY);
    if (hasTurned(move, motionTime)) return angle;
    float framesLeft = kTurnFrames - motionTime;
    return angle * move.spare / framesLeft;
}

float MActionPlayer::halfStep() const { return mCore.GetTimeScale() / 2; }

float MActionPlayer::directionToBall(const CWKPlayerAction& player) const {
    Vec3 way = mCore.getWorkBall().position - player.position;
    constexpr float kAtHisFeet = 0.1f;  // metres: so near, the ball is in no direction
    return MTC_LengthVector3DXZ(way) > kAtHisFeet ? MTC_OrientationVector3DXZ(way) : player.orientationY;
}
