#include "matchcore/StepRequests.h"

#include "matchcore/Kick.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/PlayerMotions.h"
#include "matchcore/Playset.h"
#include "matchcore/Predicates.h"

namespace {

Vec3 turnedOnGround(Vec3 offset, float angle) {
    Vec3 result = MTC_RotAngleY(offset, angle);
    return {result.x, 0, result.z};
}

// Where an actor stands when his scene ends in this situation.
ScenePlace actorEnd(const MTC_SituationPosInfo& situation, const PlaysetSceneInfo& scene, int role) {
    Vec3 origin = situation.positionG;
    // With a reference actor, positionG is the place where he starts.
    if (isValid(situation.refActor))
        origin = origin - turnedOnGround(scene.actorMotInfo[int(situation.refActor)].startPos, situation.orientationG);
    const PlaysetActorMotInfo& motion = scene.actorMotInfo[role];
    return {origin + MTC_RotAngleY(motion.endPos, situation.orientationG), MTC_SWrap(situation.orientationG + motion.endAngleY)};
}

MTC_PlayerRequest poseRequest(const MTC_PlayerMoveCommand& command, float frame) {
    bool keeps = !IsMotionCancellable(motionOf(command.pose));
    return {.reqID = MTC_PLAYERREQ_SET_BASEPOSE,
        .frameCount = frame,
        .poseID = command.pose,
        .flip = command.isFlip,
        .keepsToEnd = keeps};
}

MTC_PlayerRequest moveRequest(const MTC_PlayerMoveCommand& command, float frame) {
    return {.reqID = MTC_PLAYERREQ_MOVE_TARGET,
        .frameCount = frame,
        .position = {command.posX, 0, command.posZ},
        .orientationY = command.angY,
        .moveType = command.moveType,
        .targetTime = float(command.useFrameI)};
}

MTC_KickRequest kickOf(const PALVO_MatchHistory& step) {
    // `randVal` comes from the clock of the match, so that the kick looks the same whenever it is shown.
    MTC_KickRequest kick{.kickType = step.playsetResult.resultInfo.resultKickType, .randVal = int(step.matchContext.clock.time)};
    // The kicker is the first role that somebody has.
    for (const MTC_MatchPlayerIndex& player : step.playsetResult.actorAssign)
        if (player.isValid()) {
            kick.kicker_mpidx = player;
            kick.teamSide = step.matchContext.teamSide[player.pos_side];
            break;
        }
    return kick;
}

// Nobody has the ball, and it meets the goal's frame.
bool hitsGoalFrame(const PALVO_MatchHistory& step) {
    return !step.hasPlayset() && !step.isOutOfPlay() && Pitch::touchesGoalFrame(step.objectPosInfoSet.ball.end.posG);
}

// The ball flies to the next scene that takes it, to a post, or to where it goes out. False when that is not known yet.
bool aim(const HistoryRing& ring, const PALVO_MatchHistory& step, MTC_KickRequest& kick) {
    for (auto next = ring.next(step); next; next = ring.next(*next)) {
        bool endsHere = (next->isOutOfPlay() && !next->hasPlayset()) || hitsGoalFrame(*next);
        if (!endsHere && !next->isBallInScene()) {
            kick.time += next->playTime();
            continue;
        }

        if (endsHere) {
            kick.targetPos = next->objectPosInfoSet.ball.end.posG;
            kick.time += next->playTime();
        } else {
            const MTC_ObjectPosInfoBase& taken = next->ballScene().startBase;
            kick.targetPos = taken.posG;
            kick.time += taken.histTime;
        }

        // The step to which the ball comes may name another kind of kick.
        MTC_KICK_TYPE type = next->playsetResult.resultInfo.lastKickType;
        if (isValid(type)) kick.kickType = type;
        return true;
    }
    return false;
}

}  // namespace

ScenePlace getSceneEndPosInfo(const HistoryRing& ring, const PALVO_MatchHistory& step, int role) {
    const MTC_PlaysetResultInfo& result = step.playsetResult;
    auto next = ring.next(step);
    bool endsAsPlanned = !next || next->playsetResult.lastEndPosInfo == result.endPosInfo;
    if (endsAsPlanned) {
        const MTC_ObjectPosInfoBase& end = result.actorPosInfo[role].endBase;
        return {end.posG, end.oriG};
    }

    // The next step wants the scene to end elsewhere.
    PlaysetSceneInfo scene = MPlayset::getPlaysetSceneInfo(result.playsetInfo.playsetID, result.resultInfo.result);
    return actorEnd(next->playsetResult.lastEndPosInfo, scene, role);
}

SceneMovement getPlaysetMovement(const HistoryRing& ring, const PALVO_MatchHistory& step) {
    const MTC_SituationPosInfo& start = step.playsetResult.posInfo;
    auto next = ring.next(step);
    const MTC_SituationPosInfo& end = next ? next->playsetResult.lastEndPosInfo : step.playsetResult.endPosInfo;
    float before = step.beforeSceneTime();
    // A scene that takes the ball waits for it before it moves, since the ball is sent to where the scene begins.
    return {.offset = end.positionG - start.positionG,
        .rotation = MTC_SWrap(end.orientationG - start.orientationG),
        .start = step.isBallInScene() ? step.ballScene().startBase.histTime - before : 0,
        .end = step.playTime() - before};
}

void calcPlayerRequest(const HistoryRing& ring, const PALVO_MatchHistory* step, MTC_MatchPlayerIndex player, StepSpan played,
    PlayerRequests& requests) {
    // Players follow this step until the scene of the next one begins. By then this step may be over, and the first commands of
    // later steps are due as well.
    for (float offset = 0; step && played.to >= offset + step->objectPosInfoSet.minCmdTime; step = ring.next(*step)) {
        for (const MTC_PlayerMoveCommand& command : step->player(player).cmd) {
            float time = offset + float(command.cmdFrameI);
            if (!command.isValid || !played.holds(time)) continue;
            if (isValid(command.pose)) requests.add(poseRequest(command, played.frameOf(time)));
            if (command.useFrameI > 0) requests.add(moveRequest(command, played.frameOf(time)));
        }
        offset += step->playTime();
    }
}

std::optional<MTC_KickRequest> calcKick(const HistoryRing& ring, const PALVO_MatchHistory& step) {
    if (!isValid(step.playsetResult.resultInfo.resultKickType)) return {};
    MTC_KickRequest kick = kickOf(step);
    kick.time = step.playTime() - step.ballScene().endBase.histTime;
    if (!kick.kicker_mpidx.isValid() || !aim(ring, step, kick)) return {};
    return kick;
}

std::optional<MTC_BallRequest> calcRebound(const HistoryRing& ring, const PALVO_MatchHistory& step) {
    MTC_KickRequest flight;  // nobody kicks, but it holds where the ball flies, and how long
    if (!hitsGoalFrame(step) || !aim(ring, step, flight)) return {};
    Vec3 from = step.objectPosInfoSet.ball.end.posG;
    constexpr float kBoundRate = 0;  // if the ball bounces on its way, it does so as early as it can
    KickCourse course = calcKickCourse(flight, from, kBoundRate);
    return MTC_BallRequest{
        .reqID = MTC_BALLREQ_WALL_COLLISION, .position = from, .velocity = course.velocity, .accel = course.accel};
}

std::optional<OffsideLine> getOffsideLinePosition(const HistoryRing& ring, const PALVO_MatchHistory& step) {
    auto last = &step;
    while (last && !last->isOutOfPlay()) last = ring.next(*last);
    if (!last || last->matchContext.outofplayInfo.outofplayID != MTC_OUTOFPLAY_OFFSIDE) return {};
    MTC_POSITION_SIDE caught = last->matchContext.outofplayInfo.foulPlayer.pos_side;
    MTC_POSITION_SIDE side = caught == MTC_POSITION_SIDE_LEFT ? MTC_POSITION_SIDE_RIGHT : MTC_POSITION_SIDE_LEFT;
    return OffsideLine{side, step.objectPosInfoSet.offsideLine[side]};
}
