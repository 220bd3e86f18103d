// What a single step has to tell: skills and whom they reach, the pass before a shot, the shot, and who won the ball.
#include "api/GameDef.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Predicates.h"
#include "model/ext/Players.h"

using enum BROAD_CATEGORY_ID;
using namespace MatchHistoryExtensions;
using Aim = MTC_PLAY_AIM_CATEGORY_ID;
using Role = PLAYSET_ACTORTYPE_ID;

namespace {

constexpr int kStepsToShot = 3;  // a pass is told of when it leads to a shot within so many steps

// START is the moment when the ball is kicked, END the one when the kick is over.
enum BROAD_KICK_TIMING { START, END };
float GetBallKickTime(const PALVO_MatchHistory& step, BROAD_KICK_TIMING timing) {
    const PlaysetSceneMotInfo* scene = HistoryDataLoader::PsMotInfo(step.result_data_id);
    if (!scene) return step.beforeSceneTime();
    return step.beforeSceneTime() + float(timing == START ? scene->ballMotInfo.startFrame : scene->ballMotInfo.endFrame);
}

bool isPass(const PALVO_MatchHistory& step) {
    return step.playAimCategoryId == Aim::SHORT_PASS || step.playAimCategoryId == Aim::LONG_PASS;
}

// If another pass follows before the shot, it is that one which leads to it.
bool leadsToShot(const PALVO_MatchHistory& pass) {
    for (int later = 1; later <= kStepsToShot; ++later) {
        const PALVO_MatchHistory* step = HistoryDataLoader::GetCachedHistory(pass.step() + later);
        if (!step || step->matchContext.clock.phase != pass.matchContext.clock.phase || isPass(*step)) return false;
        if (isShotInHistory(*step)) return step->matchContext.offensePosSide == pass.matchContext.offensePosSide;
    }
    return false;
}

// Whom a skill strengthens, or weakens: a team as a whole, one of its lines, or its goalkeeper alone.
struct Effect {
    int target;
    BROAD_CATEGORY_ID category;
    bool isKeeper = false;
};
constexpr Effect kBuffs[] = {
    {GameDef::PLAYER_SKILL_TARGET_OWN_TEAM_GK, SKILL_BUFF, true},
    {GameDef::PLAYER_SKILL_TARGET_OWN_TEAM_ALL, SKILL_BUFF_ALL},
    {GameDef::PLAYER_SKILL_TARGET_OWN_TEAM_DF, SKILL_BUFF_DF},
    {GameDef::PLAYER_SKILL_TARGET_OWN_TEAM_MF, SKILL_BUFF_MF},
    {GameDef::PLAYER_SKILL_TARGET_OWN_TEAM_FW, SKILL_BUFF_FW},
};
constexpr Effect kDebuffs[] = {
    {GameDef::PLAYER_SKILL_TARGET_ENEMY_TEAM_GK, SKILL_DEBUFF, true},
    {GameDef::PLAYER_SKILL_TARGET_ENEMY_TEAM_ALL, SKILL_DEBUFF_ALL},
    {GameDef::PLAYER_SKILL_TARGET_ENEMY_TEAM_DF, SKILL_DEBUFF_DF},
    {GameDef::PLAYER_SKILL_TARGET_ENEMY_TEAM_MF, SKILL_DEBUFF_MF},
    {GameDef::PLAYER_SKILL_TARGET_ENEMY_TEAM_FW, SKILL_DEBUFF_FW},
};

// What is said of the player who has stopped a shot, a pass or a dribble, and when.
struct Stopped {
    BROAD_CATEGORY_ID byKeeper, byPlayer;
    BROAD_KICK_TIMING timing;
};
constexpr Stopped stopOf(Aim aim) {
    switch (aim) {
        case Aim::SHORT_PASS:
        case Aim::LONG_PASS: return {GK_SAVE_SERIAI_PASS, NONE, START};
        case Aim::SHOOT: return {GK_SAVE_SERIAI_SHOOT, SHOOT_CUT, START};
        default: return {GK_SAVE_SERIAI_DRIBBLE, NONE, END};
    }
}

}  // namespace

void Broadcasting::setBroadcastingHistPlayInfoJustStarted(
    const MTC_MatchClock& clock, const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    if (source == HISTORY_BUFFER_SOURCE_ID_REPLAY || IS_PKMATCH_MATCH_PHASE(clock.phase)) return;
    BroadcastingData line{.hist_step = step.step(), .clock = clock};

    // The order of these calls matters: lines that are due in the same frame are read in it. The second skill is told first.
    tellShotAssist(line, step);
    tellSkill(line, step, HIST_SKILL_SLOT::SECOND);
    tellSkill(line, step, HIST_SKILL_SLOT::FIRST);
    if (isShotInHistory(step)) {
        BroadcastingData shot = about(SHOOT, step.playsetResult.lastTouchInfo.lastShooter, clock);
        shot.hist_step = step.step();
        registerNewBroadcastingDelay(GetBallKickTime(step, END), shot);
    }
    tellPlay(line, step);
}

void Broadcasting::tellShotAssist(const BroadcastingData& line, const PALVO_MatchHistory& step) {
    const MTC_ActorInfo* passer = getMainActorInHistory(step);
    if (!passer || !isPass(step) || !leadsToShot(step)) return;
    BroadcastingData pass =
        about(step.playAimCategoryId == Aim::SHORT_PASS ? SHOOT_SHORT_PASS : SHOOT_LONG_PASS, passer->mpIdx, line.clock);
    pass.hist_step = line.hist_step;
    registerNewBroadcastingDelay(GetBallKickTime(step, END), pass);
}

void Broadcasting::tellSkill(const BroadcastingData& line, const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot) {
    MTC_MatchPlayerIndex actor = GetSkillActorIndexInHistory(step, slot);
    if (!isSkillInHistory(step, slot) || !actor.isValid()) return;

    // One line tells that the player uses a skill, the next one names it.
    const MTC_PlaysetResultInfo& result = step.playsetResult;
    BroadcastingData skill = about(SKILL_PLAY, actor, line.clock);
    skill.hist_step = line.hist_step;
    skill.tmp_id = result.GetPSkill(slot);
    registerNewBroadcastingDelay(kNextFrame, skill);

    int number = int(slot) + 1;  // isChainFlag counts the two skills from 1
    bool isChain = GetIs2ndChainSkill(number, result.isChainFlag, result.chainPSkill);
    skill.cate_id = isChain ? SKILL_NAME_CHAIN : SKILL_NAME;
    registerNewBroadcastingDelay(kNextFrame, skill);
    tellEffects(skill, step, slot);
}

void Broadcasting::tellEffects(BroadcastingData line, const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot) {
    int skill = line.tmp_id;
    auto reaches = [skill](int target) { return Palvo::HttpRequest::GetSkill_Buff_Debuff_Type(skill, target); };
    auto tell = [&](BROAD_CATEGORY_ID category, MTC_TEAM_SIDE team, int pidx) {
        line.cate_id = category;
        line.team_side = team;
        line.pidx = pidx;
        registerNewBroadcastingDelay(kNextFrame, line);
    };

    auto tellAll = [&](const Effect& effect, MTC_TEAM_SIDE team) {
        if (!reaches(effect.target)) return;
        constexpr int kWholeTeam = -1;
        const TEAM_DATA& data = *mMatch.GetTeamData(team);
        tell(effect.category, team, effect.isKeeper ? data.getPidx(data.gk_ridx) : kWholeTeam);
    };

    MTC_TEAM_SIDE mine = line.team_side;
    for (const Effect& effect : kBuffs) tellAll(effect, mine);

    // A skill can also weaken those whom its player meets in the scene.
    bool weakensRivals = reaches(GameDef::PLAYER_SKILL_TARGET_OPPONENT_ENEMYTEAM);
    for (int role = kBallRole + 1; role < kActorTypes; ++role) {
        bool isOwner = Role(role) == step.playsetResult.GetPSkillActor(slot);
        if (!weakensRivals || !step.isActorInScene(Role(role)) || isOwner) continue;
        // about() knows his team, and his number in it.
        BroadcastingData rival = about(SKILL_DEBUFF, step.playsetResult.actorAssign[size_t(role)], line.clock);
        tell(SKILL_DEBUFF, rival.team_side, rival.pidx);
    }

    for (const Effect& effect : kDebuffs) tellAll(effect, MTC_TEAM_SIDE(1 - mine));
}

// Only what ends an attack is worth a word.
void Broadcasting::tellPlay(const BroadcastingData& line, const PALVO_MatchHistory& step) {
    const MTC_ActorInfo* main = getMainActorInHistory(step);
    const MTC_ActorInfo* sub = getSubActorInHistory(step);
    Aim aim = step.playAimCategoryId;
    if (!main || !isValid(aim)) return;

    const MTC_MatchPlayerIndex& last = step.playsetResult.lastTouchInfo.lastTouchPlayer;
    auto tell = [&](BROAD_CATEGORY_ID category, const MTC_MatchPlayerIndex& who, BROAD_KICK_TIMING timing) {
        BroadcastingData play = about(category, who, line.clock);
        play.hist_step = line.hist_step;
        if (category != NONE) registerNewBroadcastingDelay(GetBallKickTime(step, timing), play);
    };

    if (aim == Aim::GK_SAVE) {
        if (isGKSaveSuccessInHistory(step)) tell(GK_SAVE, last, START);
        return;
    }
    if (aim == Aim::DF) {
        if (main->mpIdx == last) tell(DF_CUT, main->mpIdx, END);
        return;
    }

    // Anything else was stopped by the second actor, if at all. Only where the defence wins the ball by force, the first one is
    // the defender. A dribble is never won that way.
    bool isForced = step.matchContext.mainContext.forceRevOfDf && aim != Aim::DRIBBLE;
    const MTC_ActorInfo* stopper = isForced ? main : sub;
    bool isDribble = aim == Aim::DRIBBLE || aim == Aim::TRAP;
    bool isDribbledPast = !isForced && isDribble && step.playsetResult.lastTouchInfo.isDribbleComplete;
    if (!stopper || isDribbledPast) return;

    bool isKeeper = stopper->type == Role::GKP;
    bool hasWon = stopper->mpIdx == last;
    if (isKeeper && !isForced) hasWon = isGKSaveSuccessInHistory(step);  // a keeper's save has a result of its own
    if (!hasWon) return;

    Stopped stop = stopOf(aim);
    BROAD_KICK_TIMING timing = stop.timing;
    if (isKeeper) timing = END;    // a keeper who comes out is told of after what he stops
    if (isForced) timing = START;  // the kick of this scene is his own
    tell(isKeeper ? stop.byKeeper : stop.byPlayer, stopper->mpIdx, timing);
}
