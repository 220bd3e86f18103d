/*
 * Turns a step of a match, as the API's message objects hold it, into the plain structs of the
 * match core. convertStep() is the entry: it walks down the message through overloads of
 * convert(), picked by the argument's type, and then adds the scene's number, which it looks up
 * itself. A null reference to a message gives default values instead of an error, so a partial
 * message still yields a whole step. Enum numbers are cast without a range check, so users of the
 * result must be ready for values outside the enums.
 */
#include "matchcore/ReplayConversion.h"

#include "api/Replay.h"
#include "matchcore/Playset.h"

using namespace Palvo::HttpRequest;

namespace {

Vec3 convert(const Ref<SMpVectorGlobal>& from) { return from ? Vec3(from->x, from->y, from->z) : Vec3(); }
// A missing angle can't be told from a real angle of 0 afterwards.
float convert(const Ref<SMpAngleYGlobal>& from) { return from ? from->ayG : 0; }
// Flags arrive as ints, and 1 alone means set: 0, -1 and 2 are all false.
bool isSet(int flag) { return flag == 1; }

MTC_MatchClock convert(const Ref<SMpMatchClock>& from) {
    if (!from) return {};
    MTC_MatchClock clock{.phase = MTC_MATCH_PHASE(from->phase), .time = from->time};
    if (from->pkRound) clock.pkRound = {from->pkRound->round, MTC_PKMATCH_OMOURA_ID(from->pkRound->omoura)};
    return clock;
}

MTC_RestartInfo convert(const Ref<SMpRestartInfo>& from) {
    if (!from) return {};
    // The values fill the struct by position, so their order must follow its members; the same
    // holds for the other braced returns below.
    return {MTC_RESTART_ID(from->restartID), convert(from->clock), convert(from->ballPos), MTC_POSITION_SIDE(from->offenseSide)};
}

MTC_OutOfPlayInfo convert(const Ref<SMpOutOfPlayInfo>& from) {
    if (!from) return {};
    return {
        MTC_OUTOFPLAY_ID(from->outofplayID),
        convert(from->clock),
        convertPlayer(from->lastTouchPlayer),
        convertPlayer(from->lastAssist),
        convertPlayer(from->foulPlayer),
        MTC_FOUL_DEGREE(from->foulDegree),
        convert(from->foulPos),
    };
}

MTC_SituationPosInfo convert(const Ref<SMpSituationPosInfo>& from) {
    if (!from) return {};
    return {convert(from->positionG), convert(from->orientationG), PLAYSET_ACTORTYPE_ID(from->refActor)};
}

MTC_ActorInfo convert(const Ref<SMpActorInfo>& from) {
    if (!from) return {};
    return {PLAYSET_ACTORTYPE_ID(from->type), convertPlayer(from->mpIdx)};
}

MTC_MainSituationContext convert(const Ref<SMpMainContext>& from) {
    if (!from) return {};
    return {isSet(from->forceRevOfDf), convert(from->posInfo), convert(from->mainActor), convert(from->subActor)};
}

MTC_MatchContext convert(const Ref<SMpMatchContext>& from, int step) {
    // The step comes from the caller, not from the message, so it is kept even when the context is
    // null.
    MTC_MatchContext to{.step = step};
    if (!from) return to;

    to.restartInfo = convert(from->restartInfo);
    to.outofplayInfo = convert(from->outofplayInfo);
    // These nested messages are tested one by one, so a missing one leaves its own field at the
    // default and doesn't affect the rest.
    if (from->pkmatchResultInfo) to.pkmatchResultInfo = {PKMATCH_RESULT_TYPE(from->pkmatchResultInfo->resultType)};
    if (from->lastTouchPlayInfo) to.lastTouchPlayInfo = {convertPlayer(from->lastTouchPlayInfo->lastTouchPlayer)};

    to.clock = convert(from->clock);
    to.offensePosSide = MTC_POSITION_SIDE(from->offensePosSide);
    to.mainContext = convert(from->mainContext);

    constexpr int kPlayers = 20;  // of a team: the starters, and then the bench
    // The side is the outer index throughout: slot 0 or 1 of the message goes to the same slot
    // here.
    for (int side = 0; side < 2; ++side) {
        if (from->statsInfo) to.statsInfo.score[side] = from->statsInfo->score.get(side);
        to.teamSide[side] = MTC_TEAM_SIDE(from->teamSide.get(side));
        Array<int> hp = from->hp.get(side);
        for (int i = 0; i < kPlayers; ++i) to.hp[side][i] = hp.get(i);
    }
    return to;
}

MTC_ObjectPosInfoBase convert(const Ref<SMpObjectPosInfoBase>& from) {
    if (!from) return {};
    return {from->histTime, convert(from->posG), convert(from->oriG), PLAYSET_ACTORPOSE_ID(from->pose), isSet(from->isFlip)};
}

MTC_ObjectPosInfo_Actor convert(const Ref<SMpActorPosInfo>& from) {
    if (!from) return {};
    // If one end is null, the other is still converted and the missing one gets defaults.
    return {convert(from->startBase), convert(from->endBase)};
}

MTC_LastTouchInfo convert(const Ref<SMpLastTouchInfo>& from) {
    if (!from) return {};
    return {
        convertPlayer(from->lastTouchPlayer),
        convertPlayer(from->lastTouchAssist),
        convertPlayer(from->lastShooter),
        convertPlayer(from->lastShootAssist),
        isSet(from->isPassComplete),
        isSet(from->isDribbleComplete),
    };
}

MTC_PlayResultInfo convert(const Ref<SMpPlayResultInfo>& from) {
    if (!from) return {};
    return {PLAYSET_RESULT_ID(from->result), PLAYSET_RESULT_STATUS_ID(from->resultStatus), MTC_KICK_TYPE(from->resultKickType),
        MTC_KICK_TYPE(from->lastKickType)};
}

MTC_PlaysetResultInfo convert(const Ref<SMpPlaysetResult>& from) {
    MTC_PlaysetResultInfo to;
    if (!from) return to;
    if (from->playsetInfo) to.playsetInfo = {from->playsetInfo->playsetID};
    to.resultInfo = convert(from->resultInfo);

    // The role's number is the index in the message and in the result, so entries must stay in the
    // order of PLAYSET_ACTORTYPE_ID.
    for (int role = 0; role < kActorTypes; ++role) {
        to.actorflag[role] = isSet(from->actorflag.get(role));
        if (from->actorAssign) to.actorAssign[role] = convertPlayer(from->actorAssign->player.get(role));
        to.actorPosInfo[role] = convert(from->actorPosInfo.get(role));
    }

    to.ofsStep = from->ofsStep;
    if (from->timeInfo) to.timeInfo = {from->timeInfo->playTime, from->timeInfo->sceneTime, from->timeInfo->beforeSceneTime};
    to.posInfo = convert(from->posInfo);
    to.endPosInfo = convert(from->endPosInfo);
    to.lastEndPosInfo = convert(from->lastEndPosInfo);
    to.lastTouchInfo = convert(from->lastTouchInfo);

    to.execPSkill = from->execPSkill;
    to.execPSkillActor = PLAYSET_ACTORTYPE_ID(from->execPSkillActor);
    to.execPSkill2 = from->execPSkill2;
    to.execPSkillActor2 = PLAYSET_ACTORTYPE_ID(from->execPSkillActor2);
    // isSet() would turn 2 into false and lose a chain on the second skill: GetIs1stChainSkill(2,
    // 2, 0) is true, but with 0 as the flag it is false.
    to.isChainFlag = from->isChain;  // no question, but a number: 0 to 2
    to.chainPSkill = from->chainPSkill;
    return to;
}

MTC_PlayerMoveCommand convert(const Ref<SMpPlayerCmd>& from) {
    if (!from) return {};
    return {
        from->cmdFrameI,
        from->useFrameI,
        from->posX,
        from->posZ,
        from->angY,
        PLAYSET_ACTORPOSE_ID(from->pose),
        isSet(from->isFlip),
        MTC_PLAYER_MOVETYPE(from->moveType),
        isSet(from->isValid),
    };
}

MTC_ObjectPosInfo_Player convert(const Ref<SMpPlayerPosInfoSub>& from) {
    MTC_ObjectPosInfo_Player to;
    if (!from) return to;
    // Start and end wrap the common position in _base, so the wrapper is tested here and _base in
    // convert().
    if (from->start) to.start = convert(from->start->_base);
    if (from->end) to.end = convert(from->end->_base);
    // The target's size sets the count, and null commands become default ones.
    for (int i = 0; i < int(to.cmd.size()); ++i) to.cmd[i] = convert(from->cmd.get(i));
    return to;
}

MTC_ObjectPosInfoSet convert(const Ref<SMpObjectPosInfoSet>& from) {
    MTC_ObjectPosInfoSet to;
    if (!from) return to;
    to.minCmdTime = from->minCmdTime;
    if (from->ball && from->ball->start) to.ball.start = convert(from->ball->start->_base);
    if (from->ball && from->ball->end) to.ball.end = convert(from->ball->end->_base);
    for (int side = 0; side < 2; ++side) {
        // A line without a start keeps its default; of the start, just lineG is taken over.
        if (auto line = from->offsideLine.get(side); line && line->start) to.offsideLine[side] = convert(line->start->lineG);
        // ridx is the index in both arrays, so players keep their places.
        if (auto players = from->players.get(side))
            for (int ridx = 0; ridx < int(to.players[side].size()); ++ridx)
                to.players[side][ridx] = convert(players->player.get(ridx));
    }
    return to;
}

}  // namespace

MTC_MatchPlayerIndex convertPlayer(const Ref<SMpMatchPlayerIndex>& from) {
    if (!from) return {};
    // Index 0 is a real place in a team, so a missing index needs a value outside the range.
    constexpr int kNobody = -1;
    return {MTC_POSITION_SIDE(from->pos_side), from->ridx ? from->ridx->ridx : kNobody};
}

PALVO_MatchHistory convertStep(const Ref<SMpMatchHistory>& from, int step) {
    PALVO_MatchHistory to;
    // Serves the early return. The conversion below replaces the whole context, which is why it is
    // given the step too.
    to.matchContext.step = step;
    if (!from) return to;
    to.matchContext = convert(from->matchContext, step);
    to.playsetResult = convert(from->playsetResult);
    to.objectPosInfoSet = convert(from->objectPosInfoSet);
    to.playAimCategoryId = MTC_PLAY_AIM_CATEGORY_ID(from->playAimCategoryId);
    const MTC_PlaysetResultInfo& played = to.playsetResult;
    // Must come after playsetResult is filled, since the playset and the result are read from it.
    // A step without a playset keeps the field's default.
    if (to.hasPlayset()) to.result_data_id = MPlayset::getPlaysetDataID(played.playsetInfo.playsetID, played.resultInfo.result);
    return to;
}
