#pragma once

#include "engine/Geometry.h"
#include "matchcore/LogicTables.h"

#include <array>

// One step of a finished match as the server tells it, and the records that it is made of. An empty record is invalid.
//
// A team side is home or away, a position side left or right; the teams change their position sides. Times are frames, and
// angles radians. Places and angles whose names end in G are those of the whole pitch, and not turned to the side of a team.

struct MTC_MatchPlayerIndex {
    MTC_POSITION_SIDE pos_side = MTC_POSITION_SIDE_INVALID;
    int ridx = -1;  // his place among the eleven, 0 to 10

    bool isValid() const { return uint32_t(pos_side) < 2 && uint32_t(ridx) < 11; }
    bool operator==(const MTC_MatchPlayerIndex&) const = default;
};

struct MTC_PKMatchRound {
    int round = -1;
    MTC_PKMATCH_OMOURA_ID omoura = MTC_PKMATCH_OMOURA_ID_INVALID;  // the first or the second kick of the round
};

struct MTC_MatchClock {
    MTC_MATCH_PHASE phase = MTC_MATCH_PHASE_1ST_HALF;
    MTC_PKMatchRound pkRound;
    float time = 0;  // frames of match time since the phase began
};

struct MTC_RestartInfo {
    MTC_RESTART_ID restartID = MTC_RESTART_INVALID;
    MTC_MatchClock clock;
    Vec3 ballPos;
    MTC_POSITION_SIDE offenseSide = MTC_POSITION_SIDE_INVALID;
};

struct MTC_OutOfPlayInfo {
    MTC_OUTOFPLAY_ID outofplayID = MTC_OUTOFPLAY_INVALID;
    MTC_MatchClock clock;
    MTC_MatchPlayerIndex lastTouchPlayer, lastAssist, foulPlayer;
    MTC_FOUL_DEGREE foulDegree = MTC_FOUL_DEGREE::INVALID;
    Vec3 foulPos;
};

struct PKMatchResultInfo {
    PKMATCH_RESULT_TYPE resultType = PKMATCH_RESULT_TYPE_NONE;
};

struct MTC_LastBallTouchPlayInfo {
    MTC_MatchPlayerIndex lastTouchPlayer;
};

struct MTC_StatsInfo {
    std::array<int, 2> score{};  // by team side, without shoot-out goals
};

// Where a scene lies on the pitch.
struct MTC_SituationPosInfo {
    Vec3 positionG;  // the origin of the scene; if there is a refActor, the place where he starts
    float orientationG = 0;
    PLAYSET_ACTORTYPE_ID refActor = PLAYSET_ACTORTYPE_ID::INVALID;  // the role that positionG refers to, if any

    bool operator==(const MTC_SituationPosInfo&) const = default;
};

struct MTC_ActorInfo {
    PLAYSET_ACTORTYPE_ID type = PLAYSET_ACTORTYPE_ID::INVALID;  // a role
    MTC_MatchPlayerIndex mpIdx;                                 // the player who has it
};

struct MTC_MainSituationContext {
    bool forceRevOfDf = false;  // the defence wins the ball
    MTC_SituationPosInfo posInfo;
    MTC_ActorInfo mainActor, subActor;
};

struct MTC_MatchContext {
    int step = -1;
    MTC_RestartInfo restartInfo;      // how play is taken up, if it is in this step
    MTC_OutOfPlayInfo outofplayInfo;  // why play stops, if it does in this step
    PKMatchResultInfo pkmatchResultInfo;
    MTC_LastBallTouchPlayInfo lastTouchPlayInfo;
    MTC_MatchClock clock;
    MTC_StatsInfo statsInfo;
    std::array<MTC_TEAM_SIDE, 2> teamSide{MTC_TEAM_SIDE_INVALID, MTC_TEAM_SIDE_INVALID};  // by position side
    MTC_POSITION_SIDE offensePosSide = MTC_POSITION_SIDE_INVALID;
    MTC_MainSituationContext mainContext;
    std::array<std::array<int, 20>, 2> hp{};  // stamina by team side: the eleven regular slots, then the bench

    bool isRestart() const { return uint32_t(restartInfo.restartID) < MTC_RESTART_NUM; }
    bool isOutOfPlay() const { return uint32_t(outofplayInfo.outofplayID) < MTC_OUTOFPLAY_NUM; }
};

struct MTC_PlaysetInfo {
    int playsetID = -1;
};

struct MTC_PlayResultInfo {
    PLAYSET_RESULT_ID result = PLAYSET_RESULT_ID::INVALID;                      // how well it went
    PLAYSET_RESULT_STATUS_ID resultStatus = PLAYSET_RESULT_STATUS_ID::INVALID;  // what came of it, such as a blocked shot
    MTC_KICK_TYPE resultKickType = MTC_KICK_TYPE::INVALID;                      // the kick that ends the scene
    // The kick that brought the ball to this step. If valid, it counts in place of the resultKickType of the earlier step.
    MTC_KICK_TYPE lastKickType = MTC_KICK_TYPE::INVALID;
};

struct MTC_PlayTimeInfo {
    float playTime = 0;         // how long the step lasts
    float sceneTime = 0;        // how long its scene lasts
    float beforeSceneTime = 0;  // how much of the step is over when its scene begins
};

// Where and how an object is at one moment of a step.
struct MTC_ObjectPosInfoBase {
    float histTime = 0;  // frames since the step began
    Vec3 posG;
    float oriG = 0;
    PLAYSET_ACTORPOSE_ID pose = PLAYSET_ACTORPOSE_ID::INVALID;
    bool isFlip = false;  // whether the pose is mirrored
};

struct MTC_ObjectPosInfo_Actor {
    MTC_ObjectPosInfoBase startBase, endBase;
};

// Tells more than MTC_LastBallTouchPlayInfo does. An assist is whoever passed to that player.
struct MTC_LastTouchInfo {
    MTC_MatchPlayerIndex lastTouchPlayer, lastTouchAssist, lastShooter, lastShootAssist;
    bool isPassComplete = false, isDribbleComplete = false;
};

using PlaysetActorAssign = std::array<MTC_MatchPlayerIndex, kActorTypes>;  // who plays which role

enum class HIST_SKILL_SLOT : int { FIRST, SECOND };

struct MTC_PlaysetResultInfo {
    MTC_PlaysetInfo playsetInfo;
    MTC_PlayResultInfo resultInfo;
    std::array<bool, kActorTypes> actorflag{};  // which roles take part in the scene
    PlaysetActorAssign actorAssign;
    int ofsStep = -1;  // when the step ends in an offside: the one at whose end the forbidden pass was kicked
    MTC_PlayTimeInfo timeInfo;
    MTC_SituationPosInfo posInfo, endPosInfo;  // where the scene lies when it begins and when it ends
    MTC_SituationPosInfo lastEndPosInfo;       // where the scene of the step before has to end, whatever its own endPosInfo says
    std::array<MTC_ObjectPosInfo_Actor, kActorTypes> actorPosInfo;
    MTC_LastTouchInfo lastTouchInfo;
    int execPSkill = 0;  // the player skill (PSkill) that is used in the step; 0 for none
    PLAYSET_ACTORTYPE_ID execPSkillActor = PLAYSET_ACTORTYPE_ID::INVALID;
    int execPSkill2 = 0;
    PLAYSET_ACTORTYPE_ID execPSkillActor2 = PLAYSET_ACTORTYPE_ID::INVALID;
    int isChainFlag = 0;  // which of the two skills belongs to a chain: 1, 2, or 0 for none
    int chainPSkill = 0;  // the chain that the skill of isChainFlag completes; 0 when it only opens one

    int GetPSkill(HIST_SKILL_SLOT slot) const { return slot == HIST_SKILL_SLOT::FIRST ? execPSkill : execPSkill2; }
    PLAYSET_ACTORTYPE_ID GetPSkillActor(HIST_SKILL_SLOT slot) const {
        return slot == HIST_SKILL_SLOT::FIRST ? execPSkillActor : execPSkillActor2;
    }
};

struct MTC_ObjectPosInfo_Ball {
    MTC_ObjectPosInfoBase start, end;
};

struct MTC_PlayerMoveCommand {
    int cmdFrameI = 0;  // he begins so many frames after the step did
    int useFrameI = 0;  // frames to get there; 0 when he stays where he is
    float posX = 0, posZ = 0, angY = 0;
    PLAYSET_ACTORPOSE_ID pose = PLAYSET_ACTORPOSE_ID::INVALID;
    bool isFlip = false;
    MTC_PLAYER_MOVETYPE moveType = MTC_PLAYER_MOVETYPE_INVALID;
    bool isValid = false;
};

struct MTC_ObjectPosInfo_Player {  // of each regular player; MTC_ObjectPosInfo_Actor is for the roles of the scene
    MTC_ObjectPosInfoBase start, end;
    std::array<MTC_PlayerMoveCommand, 4> cmd;
};

struct MTC_ObjectPosInfoSet {
    float minCmdTime = 0;  // nobody begins earlier
    MTC_ObjectPosInfo_Ball ball;
    std::array<std::array<MTC_ObjectPosInfo_Player, 11>, 2> players;  // by position side and regular slot
    std::array<Vec3, 2> offsideLine;                                  // by the position side that defends it
};

struct PALVO_MatchHistory {
    MTC_MatchContext matchContext;
    MTC_PlaysetResultInfo playsetResult;
    MTC_ObjectPosInfoSet objectPosInfoSet;
    // What is tried in the step, such as a long pass.
    MTC_PLAY_AIM_CATEGORY_ID playAimCategoryId = MTC_PLAY_AIM_CATEGORY_ID::INVALID;
    int result_data_id = PLAYSET_SCENE_FILE_ID_NUM;  // the scene file that shows it; at first there is none

    int step() const { return matchContext.step; }
    bool isRestart() const { return matchContext.isRestart(); }
    bool isOutOfPlay() const { return matchContext.isOutOfPlay(); }
    bool hasPlayset() const { return uint32_t(playsetResult.playsetInfo.playsetID) < PLAYSET_ID_NUM; }
    float playTime() const { return playsetResult.timeInfo.playTime; }
    float beforeSceneTime() const { return playsetResult.timeInfo.beforeSceneTime; }
    bool isActorInScene(PLAYSET_ACTORTYPE_ID role) const;
    bool isBallInScene() const { return playsetResult.actorflag[kBallRole]; }
    const MTC_ObjectPosInfo_Actor& ballScene() const { return playsetResult.actorPosInfo[kBallRole]; }
    const MTC_ObjectPosInfo_Player& player(const MTC_MatchPlayerIndex& player) const {
        return objectPosInfoSet.players[player.pos_side][player.ridx];
    }
};
// Steps are copied while the match is played, which is fast as long as they hold plain values: no String and no vector.
static_assert(std::is_trivially_copyable_v<PALVO_MatchHistory>);

// What commentary, directors and tutorials ask of a step.
namespace MatchHistoryExtensions {

bool isSkillInHistory(const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot);
MTC_MatchPlayerIndex GetSkillActorIndexInHistory(const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot);
// The two players whom the step is about; none when there is no such player, or he has no role.
const MTC_ActorInfo* getMainActorInHistory(const PALVO_MatchHistory& step);
const MTC_ActorInfo* getSubActorInHistory(const PALVO_MatchHistory& step);
bool isShotInHistory(const PALVO_MatchHistory& step);
bool isGKSaveSuccessInHistory(const PALVO_MatchHistory& step);

}  // namespace MatchHistoryExtensions
