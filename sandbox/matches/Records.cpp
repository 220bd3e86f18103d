#include "sandbox/matches/Records.h"

#include "api/Replay.h"
#include "matchcore/Pitch.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

using namespace Palvo::HttpRequest;

namespace {

// In these records -1 stands for "none", since 0 is the first value of nearly every enumeration.

constexpr int kPlayers = 11;  // of a team, on the pitch

// The half that a team plays from. The teams change sides with each phase.
int8_t halfOf(int team, int phase) {
    int leftTeam = phase % 2;
    return team == leftTeam ? MTC_POSITION_SIDE_LEFT : MTC_POSITION_SIDE_RIGHT;
}

// The team that plays from this half.
int teamIn(int half, int phase) { return halfOf(0, phase) == half ? 0 : 1; }

Ref<SMpVectorGlobal> point(Vec3 at) {
    auto made = New<SMpVectorGlobal>();
    made->x = at.x;
    made->y = at.y;
    made->z = at.z;
    return made;
}

Ref<SMpAngleYGlobal> angle(float facing) {
    auto made = New<SMpAngleYGlobal>();
    made->ayG = facing;
    return made;
}

Ref<SMpRidx> slot(int index) {
    auto made = New<SMpRidx>();
    made->ridx = index;
    return made;
}

Ref<SMpObjectPosInfoBase> objectAt(float time, const Place& place, Pose pose = Pose::INVALID) {
    auto made = New<SMpObjectPosInfoBase>();
    made->histTime = time;
    made->posG = point(place.at);
    made->oriG = angle(place.facing);
    made->pose = int8_t(pose);
    return made;
}

Ref<SMpSituationPosInfo> situation(const Place& place) {
    auto made = New<SMpSituationPosInfo>();
    made->positionG = point(place.at);
    made->orientationG = angle(place.facing);
    made->refActor = -1;  // the place is that of the scene's origin, and of no player
    return made;
}

Ref<SMpActorInfo> actor(const Step& step, Role role, Who who) {
    auto made = New<SMpActorInfo>();
    made->type = int8_t(who ? role : Role::INVALID);
    made->mpIdx = playerIndex(step, who);
    return made;
}

Ref<SMpMatchClock> clock(const Step& step) {
    auto made = New<SMpMatchClock>();
    made->phase = int8_t(step.phase);
    made->pkRound = New<SMpPKRound>();
    made->pkRound->round = step.kickRound;
    made->pkRound->omoura = int8_t(step.kickOfRound);
    made->time = step.clock;
    return made;
}

enum Moment { Start, End };  // of a step

// Where the step's scene lies at this moment; without a scene, where the ball is.
Place sceneAt(const Step& step, Moment when) {
    if (step.playset >= 0) return step.sceneAt[when];
    return {when == End ? step.ballEnd : step.ballStart, 0};
}

Ref<SMpMatchContext> context(const Step& step, int number) {
    auto made = New<SMpMatchContext>();
    made->step = number;

    auto restart = made->restartInfo = New<SMpRestartInfo>();
    restart->restartID = int8_t(step.restart);
    restart->clock = clock(step);
    restart->ballPos = point({step.ballStart.x, 0, step.ballStart.z});
    restart->offenseSide = halfOf(step.offence, step.phase);

    auto out = made->outofplayInfo = New<SMpOutOfPlayInfo>();
    out->outofplayID = int8_t(step.out);
    out->clock = clock(step);
    out->lastTouchPlayer = playerIndex(step, step.touched);
    out->lastAssist = playerIndex(step, step.assist);
    out->foulPlayer = playerIndex(step, step.fouler);
    out->foulDegree = int8_t(step.degree);
    out->foulPos = point(step.ballEnd);

    made->pkmatchResultInfo = New<SMpPKMatchResultInfo>();
    made->pkmatchResultInfo->resultType = int8_t(step.kickResult);
    made->lastTouchPlayInfo = New<SMpTouchPlayerInfo>();
    made->lastTouchPlayInfo->lastTouchPlayer = playerIndex(step, step.touched);
    made->clock = clock(step);
    made->statsInfo = New<SMpStatsInfo>();
    made->statsInfo->score = {step.score[0], step.score[1]};

    made->teamSide = {teamIn(MTC_POSITION_SIDE_LEFT, step.phase), teamIn(MTC_POSITION_SIDE_RIGHT, step.phase)};
    made->offensePosSide = halfOf(step.offence, step.phase);

    auto main = made->mainContext = New<SMpMainContext>();
    main->forceRevOfDf = step.wonByDefence;
    main->posInfo = situation(sceneAt(step, Start));
    main->mainActor = actor(step, step.actorRole(), step.actor);
    main->subActor = actor(step, step.rivalRole(), step.rival);

    for (const auto& team : step.stamina) {
        constexpr int kWithBench = 20;  // nobody asks for the stamina of the bench: it stays 0
        Array<int> row(kWithBench);
        std::ranges::copy(team, row.begin());
        made->hp.add(row);
    }
    return made;
}

Ref<SMpActorPosInfo> part(const Span& seen) {
    auto made = New<SMpActorPosInfo>();
    made->startBase = objectAt(seen.begins, seen.from);
    made->endBase = objectAt(seen.ends, seen.to);
    return made;
}

Ref<SMpPlaysetResult> playset(const Steps& steps, int number) {
    const Step& step = steps[number];
    auto made = New<SMpPlaysetResult>();
    made->playsetInfo = New<SMpPlaysetInfo>();
    made->playsetInfo->playsetID = int16_t(step.playset);

    auto result = made->resultInfo = New<SMpPlayResultInfo>();
    result->result = int8_t(step.result);
    result->resultStatus = int8_t(step.status());
    result->resultKickType = int8_t(step.kick);
    result->lastKickType = -1;  // it would only correct resultKickType of the step before

    constexpr int kRoles = 8;  // of a playset: the first is the ball's, the others are those of players
    made->actorflag = Array<int>(kRoles);
    made->actorAssign = New<SMpActorAssign>();
    for (int role = 0; role < kRoles; ++role) {
        Who player;
        Span seen;
        if (role == 0) seen = step.ballPart;

        if (step.actor && role == int(step.actorRole())) {
            player = step.actor;
            seen = step.actorPart;
        } else if (step.rival && role == int(step.rivalRole())) {
            player = step.rival;
            seen = step.rivalPart;
        }

        made->actorflag[role] = player || (role == 0 && step.hasBall);
        made->actorAssign->player.add(playerIndex(step, player));
        made->actorPosInfo.add(part(seen));
    }

    // The forbidden pass is kicked when the step before this one ends.
    made->ofsStep = step.out == MTC_OUTOFPLAY_OFFSIDE ? number - 1 : -1;

    made->timeInfo = New<SMpTimeInfo>();
    made->timeInfo->playTime = step.time;
    made->timeInfo->sceneTime = step.scene;
    made->timeInfo->beforeSceneTime = step.before;
    made->timeInfo->actorNeedTime = Array<float>(4);  // nobody reads them, but a replay without them is refused

    bool goesOn = number > 0 && step.restart < 0;
    made->posInfo = situation(sceneAt(step, Start));
    made->endPosInfo = situation(sceneAt(step, End));
    made->lastEndPosInfo = situation(goesOn ? sceneAt(steps[number - 1], End) : sceneAt(step, Start));

    auto touch = made->lastTouchInfo = New<SMpLastTouchInfo>();
    touch->lastTouchPlayer = playerIndex(step, step.touched);
    touch->lastTouchAssist = playerIndex(step, step.assist);
    touch->lastShooter = playerIndex(step, step.shooter);
    touch->lastShootAssist = playerIndex(step, step.shotAssist);
    touch->isPassComplete = step.passArrived;
    touch->isDribbleComplete = step.dribbled;

    // The actor's skill comes first, and then his rival's. The first place is never empty while the second one is taken.
    struct UsedSkill {
        int id = 0;
        Role user = Role::INVALID;
    };
    UsedSkill first, second;
    if (step.skill) first = {step.skill, step.actorRole()};
    UsedSkill& next = step.skill ? second : first;
    if (step.rivalSkill) next = {step.rivalSkill, step.rivalRole()};

    made->execPSkill = first.id;
    made->execPSkillActor = int8_t(first.user);
    made->execPSkill2 = second.id;
    made->execPSkillActor2 = int8_t(second.user);
    made->isChain = step.chained;
    made->chainPSkill = step.chainedFrom;
    return made;
}

Ref<SMpPlayerCmd> command(const Order& order) {
    auto made = New<SMpPlayerCmd>();
    made->cmdFrameI = int16_t(order.begins);
    made->useFrameI = int16_t(order.frames);
    made->posX = order.to.at.x;
    made->posZ = order.to.at.z;
    made->angY = order.to.facing;
    made->pose = int8_t(order.pose);
    made->moveType = order.arrivesEarly ? MTC_PLAYER_MOVETYPE_ASAP : MTC_PLAYER_MOVETYPE_JUSTTIME;
    made->isValid = true;
    return made;
}

Ref<SMpPlayerPosInfoBase> playerAt(float time, const Place& place, Pose pose) {
    auto made = New<SMpPlayerPosInfoBase>();
    made->_base = objectAt(time, place, pose);
    return made;
}

// Where a player is when the step begins and ends, and what he is told to do meanwhile.
Ref<SMpPlayerPosInfoSub> way(const Step& step, Who who) {
    auto made = New<SMpPlayerPosInfoSub>();
    auto& orders = step.orders[who];
    Pose pose = orders[0].pose;  // nobody reads it at either end: a player takes the poses of his orders
    made->start = playerAt(0, step.start[who], pose);
    made->end = playerAt(step.time, step.end[who], pose);
    made->cmd = Array<Ref<SMpPlayerCmd>>(0);
    for (const Order& order : orders)
        if (order.begins >= 0) made->cmd.add(command(order));  // the others tell him nothing
    return made;
}

Ref<SMpObjectPosInfo> ballAt(float time, Vec3 at) {
    auto made = New<SMpObjectPosInfo>();
    made->_base = objectAt(time, {at, 0});
    return made;
}

// The line that a team's last man but one sets.
Ref<SMpOffsideLinePosInfo> offsideLine(const Step& step, int team) {
    int last = 0, second = 1;  // the two nearest to their own goal line, of those looked at so far
    float goalLine = halfOf(team, step.phase) == MTC_POSITION_SIDE_RIGHT ? Pitch::PALVO_PITCH_Z : -Pitch::PALVO_PITCH_Z;
    auto depth = [&](int i) { return std::abs(step.start[team][i].at.z - goalLine); };

    if (depth(second) < depth(last)) std::swap(last, second);

    for (int i = 2; i < kPlayers; ++i) {
        if (depth(i) >= depth(second)) continue;
        second = i;
        if (depth(second) < depth(last)) std::swap(last, second);
    }

    Vec3 at = step.start[team][second].at;
    auto made = New<SMpOffsideLinePosInfo>();
    made->start = New<SMpOffsideLinePosInfoBase>();
    made->start->secondDFRidx = slot(second);
    made->start->secondDFPosG = point(at);
    made->start->lineG = point({0, 0, at.z});
    return made;
}

Ref<SMpObjectPosInfoSet> places(const Step& step) {
    auto made = New<SMpObjectPosInfoSet>();
    made->ball = New<SMpBallPosInfo>();
    made->ball->start = ballAt(0, step.ballStart);
    made->ball->end = ballAt(step.time, step.ballEnd);
    for (int half : {0, 1}) {  // the record has the teams by the half that they play from
        int team = teamIn(half, step.phase);
        auto players = New<SMpPlayerPosInfo>();
        for (int i = 0; i < kPlayers; ++i) players->player.add(way(step, {team, i}));
        made->players.add(players);
        made->offsideLine.add(offsideLine(step, team));
    }
    return made;
}

}  // namespace

Ref<SMpMatchPlayerIndex> playerIndex(const Step& step, Who who) {
    auto made = New<SMpMatchPlayerIndex>();
    made->pos_side = who ? halfOf(who.team, step.phase) : -1;
    made->ridx = slot(who.slot);
    return made;
}

Array<Ref<SMpMatchHistory>> historyOf(const Steps& steps) {
    Array<Ref<SMpMatchHistory>> history(0);
    for (int i = 0; i < int(steps.size()); ++i) {
        auto made = New<SMpMatchHistory>();
        made->matchContext = context(steps[i], i);
        made->playsetResult = playset(steps, i);
        made->objectPosInfoSet = places(steps[i]);
        made->playAimCategoryId = int(steps[i].aim);
        history.add(made);
    }
    return history;
}

}  // namespace sandbox::matches
