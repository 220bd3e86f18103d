// When MatchManagerBase has the whistle blown and the crowd react.
#include "api/Replay.h"
#include "match/director/MatchManagerBase.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "model/features/MatchModels.h"

using namespace Pitch;
using enum Palvo::se_match;

namespace {

// An attack makes the crowd rise where it is further than kDangerZ from the half-way line, and no more than kDangerX from the
// middle of the pitch. In metres.
constexpr float kDangerZ = 15, kDangerX = 16;
constexpr float kJustOut = 1.5f;      // metres beyond a line
constexpr float kFoulCheer = 17;      // seconds for which the crowd complains
constexpr float kReaction = 1 / 3.f;  // seconds between what happens and what it brings about
constexpr float kNoLoop = -1;         // a cheer that ends by itself
constexpr int kFramesASecond = 30;    // of the match

bool isJustBeyond(float place, float line) { return std::abs(place) > line && std::abs(place) < line + kJustOut; }

// The cue of the away fans comes right after that of the home fans.
Palvo::se_match cueOf(MTC_TEAM_SIDE side, Palvo::se_match home) { return Palvo::se_match(int(home) + side); }

}  // namespace

Routine MatchManagerBase::InitAndLoadMatchSound(SoundSetup setup) {
    const Palvo::HttpRequest::SMpMatchHeader& header = *m_res_init_param;
    MatchSoundController& sound = *m_sound_ctrl;
    co_await sound.LoadMatchSound(setup.from_3d_match, setup.bgm_volume, header.chant_se_id);
    if (setup.is_tutorial) sound.SetControlCheerTutorial();
    else sound.SetControlCheerByStadium(header.stadium_id, header.audience_density, header.audience_homeaway);
    sound.SetControlSituaion_MatchType(GetSceneMode(), GetGameEvent(), GetMatchTopModel() && GetMatchTopModel()->IsTrovexExtend);
    if (IsTrophyPerformance()) sound.SetSituationChampionHosei();
    sound.SetCategoryAudience();
    sound.FadeBgmToChant();
    sound.InitPlaySE();
}

// ---- Playing

void MatchManagerBase::PlayMatchSE(se_match se) {
    if (!m_HistorySkipMode) m_sound_ctrl->PlaySE(se);
}

// `is_realtime` is false in a replay, which the crowd watches in silence. When the match runs fast, `loop_time` is shorter.
void MatchManagerBase::PlayMatchCheerSE(
    se_match se, bool is_realtime, float loop_time, const String& selector, const String& label) {
    if (!m_HistorySkipMode)
        m_sound_ctrl->PlayMatchCheerSE(se, loop_time * GetCurrentMatchTimeFactor_Ext(), is_realtime, selector, label);
}

void MatchManagerBase::PlayMatchCheerSEOfSide(MTC_TEAM_SIDE side, se_match home, se_match neutral, bool is_realtime) {
    if (m_sound_ctrl->m_is_neutral) PlayMatchCheerSE(neutral, is_realtime);
    else if (uint32_t(side) < 2) PlayMatchCheerSE(cueOf(side, home), is_realtime);
}

Routine MatchManagerBase::PlayMatchCheerSEWait(se_match se, float wait) {
    co_await seconds(wait * GetCurrentMatchTimeFactor_Ext());
    PlayMatchCheerSE(se);
}

void MatchManagerBase::PlayChantGoalSE(MTC_TEAM_SIDE goal_side) {
    if (goal_side == MTC_TEAM_SIDE_HOME) m_sound_ctrl->PlayChantGoalSE();  // the chant of a match is that of the home fans
}

void MatchManagerBase::SetControlSituatoinByScore() {
    m_sound_ctrl->SetControlSituatoin_Score(GetSumScores(MTC_TEAM_SIDE_HOME), GetSumScores(MTC_TEAM_SIDE_AWAY));
}

// The view from above has one camera, and so one cue. The 3D match chooses by the state of its cameras.
void MatchManagerBase::PlayCameraSEByState() { PlayMatchCheerSE(CTRL_CAMERA_MATCH_2D); }

// ---- By where the ball is

// The left side attacks the goal at +z.
MTC_TEAM_SIDE MatchManagerBase::attackerOf(float z) const {
    return getWorkMatch().getCurrentTeamSide(z > 0 ? MTC_POSITION_SIDE_LEFT : MTC_POSITION_SIDE_RIGHT);
}

void MatchManagerBase::CalcBallPositionSE() {
    Vec3 ball = getWorkBall().position;
    bool isInScene = getWorkBall().actorCtrlMode == MTC_ACTOR_CTRLMODE_STREAM;  // and not on its way from one to the next
    if (isInScene) CheckCheerPenaltyAreaSE(ball.x, ball.z);
    CheckLineCheerSE(ball.x, ball.z);
    CheckEnterGoalSE(ball);
}

void MatchManagerBase::CheckCheerPenaltyAreaSE(float x, float z) {
    if (std::abs(z) >= PALVO_PITCH_Z) return;  // behind a goal line nothing changes
    if (std::abs(x) >= PALVO_PITCH_X || std::abs(z) <= kDangerZ) {
        in_penaltyArea_right = in_penaltyArea_left = false;  // so that the crowd cheers the next attack, too
        return;
    }
    bool attacks = m_last_blh_side == (z > 0 ? MTC_POSITION_SIDE_LEFT : MTC_POSITION_SIDE_RIGHT);
    bool& hasCheered = z > 0 ? in_penaltyArea_right : in_penaltyArea_left;
    if (std::abs(x) >= kDangerX || !attacks || hasCheered) return;
    hasCheered = true;

    // In a shoot-out, only a crowd without a favourite cheers.
    MTC_TEAM_SIDE side = IsPkMatchPhase() ? MTC_TEAM_SIDE_INVALID : attackerOf(z);
    PlayMatchCheerSEOfSide(side, SE_MATCH_CHEER_P_AREA, SE_MATCH_CHEER_P_AREA_NEU, !IsMatchPlayModeReplay());
}

void MatchManagerBase::CheckEnterGoalSE(Vec3 ball) {
    constexpr float kReach = .4f;  // metres behind the line, from where a keeper still gets it back
    if (std::abs(ball.z) < PALVO_PITCH_Z + kReach || in_goal) return;
    bool isIn = ball.y >= 0 && ball.y < PALVO_GOAL_MOUTH_Y && IsPosGoalArea_XZ(ball);
    if (!isIn) {
        checked_out_of_goalline = true;  // a ball over the bar may fall to where the net is, and is still no goal
        return CheckCheerGoalFailSE(ball.z);
    }
    if (checked_out_of_goalline) return;
    in_goal = true;
    checked_out_of_goalline = true;
    PlayMatchCheerSEOfSide(attackerOf(ball.z), SE_MATCH_CHEER_GOAL, SE_MATCH_CHEER_GOAL_NEU, !IsMatchPlayModeReplay());
}

void MatchManagerBase::OnBallPost() {
    PlayMatchSE(SE_MATCH_BALL_POST);
    is_shooting = false;
    MTC_TEAM_SIDE side = attackerOf(getWorkBall().position.z);
    PlayMatchCheerSEOfSide(side, SE_MATCH_CHEER_GOAL_FAIL, SE_MATCH_CHEER_GOAL_FAIL_NEU, !IsMatchPlayModeReplay());
}

void MatchManagerBase::CheckCheerGoalFailSE(float z) {
    // The ends differ: only at +z does the crowd wait until the ball is further behind the line.
    bool comesLater = z > 0 && z <= PALVO_PITCH_Z + kJustOut;
    if (!is_shooting || IsMatchPlayModeReplay() || comesLater) return;
    PlayMatchCheerSEOfSide(attackerOf(z), SE_MATCH_CHEER_GOAL_FAIL, SE_MATCH_CHEER_GOAL_FAIL_NEU);
    is_shooting = false;
    checked_out_of_goalline = true;
}

void MatchManagerBase::CheckLineCheerSE(float x, float z) {
    if (is_outline) {
        is_outline = std::abs(x) >= PALVO_PITCH_X || std::abs(z) >= PALVO_PITCH_Z;
        return;
    }
    bool isTouch = isJustBeyond(x, PALVO_PITCH_X) && std::abs(z) < PALVO_PITCH_Z;
    bool isBehind = isJustBeyond(z, PALVO_PITCH_Z) && std::abs(x) > PALVO_GOAL_MOUTH_X && std::abs(x) < PALVO_PITCH_X;
    if (!isTouch && !isBehind) return;
    is_outline = true;
    if (isTouch || !is_shooting) PlayMatchSE(SE_MATCH_REFEREE_1);  // a shot that goes wide isn't whistled
    PlayMatchCheerSE(SE_MATCH_CHEER_APPLAUSE);
}

// ---- By what has happened

void MatchManagerBase::PlayMatchCheerWinLoseDrawSE() {
    constexpr se_match byResult[] = {SE_MATCH_CHEER_LOSE, SE_MATCH_CHEER_WIN, SE_MATCH_CHEER_DRAW};  // by MATCH_WIN_LOSE_DRAW
    PlayMatchCheerSE(byResult[GetMatchResultOfUserNonPK()]);

    // The chant is that of the home fans, who go on with it only after a victory.
    if (!m_sound_ctrl->m_is_neutral && GetMatchResultOfHomeNonPK() != WIN) m_sound_ctrl->FadeOutChant();
}

void MatchManagerBase::PlayMatchCheerCardSE(MTC_TEAM_SIDE side, int yellow, int red) {
    if (m_sound_ctrl->m_is_neutral) return PlayMatchCheerSE(SE_MATCH_CHEER_CARD_NEU);
    const char* card = yellow == 1 ? "Yellow" : red == 1 ? "Red" : "";  // with the second yellow card, yellow is 2 and red 1
    if (uint32_t(side) < 2) PlayMatchCheerSE(cueOf(side, SE_MATCH_CHEER_CARD), !IsMatchPlayModeReplay(), kNoLoop, "Color", card);
}

void MatchManagerBase::PlayMatchCheerFoulSE(MTC_TEAM_SIDE side, MTC_FOUL_DEGREE degree, int wait_frames) {
    StopRoutine("PlayMatchCheerFoulSE");
    if (!m_HistorySkipMode) StartRoutine("PlayMatchCheerFoulSE", cheerFoul(side, degree, wait_frames));
}

Routine MatchManagerBase::cheerFoul(MTC_TEAM_SIDE side, MTC_FOUL_DEGREE degree, int wait_frames) {
    if (wait_frames > 0) co_await seconds(float(wait_frames) / kFramesASecond * GetCurrentMatchTimeFactor_Ext());
    m_sound_ctrl->SetControlExcite_Foul(side == MTC_TEAM_SIDE_HOME);
    bool isLive = !IsMatchPlayModeReplay();
    const char* card = IS_FOUL_YELLOW_CARD(degree) ? "Yellow" : IS_FOUL_RED_CARD(degree) ? "Red" : "";
    if (m_sound_ctrl->m_is_neutral) PlayMatchCheerSE(SE_MATCH_CHEER_FOUL_NEU, isLive, kFoulCheer);
    else if (uint32_t(side) < 2) PlayMatchCheerSE(cueOf(side, SE_MATCH_CHEER_FOUL), isLive, kFoulCheer, "Color", card);
    if (isLive) co_await PlayMatchCheerSEWait(SE_MATCH_REFEREE_4, kReaction);  // the whistle
}

void MatchManagerBase::PlayMatchCheerBallCatchSE(int wait_frames, MTC_TEAM_SIDE side) {
    StopRoutine("PlayMatchCheerBallCatchSE");
    if (!m_HistorySkipMode) StartRoutine("PlayMatchCheerBallCatchSE", cheerCatch(wait_frames, side));
}

Routine MatchManagerBase::cheerCatch(int wait_frames, MTC_TEAM_SIDE side) {
    if (wait_frames > 0) co_await seconds(float(wait_frames) / kFramesASecond * GetCurrentMatchTimeFactor_Ext());
    PlayMatchCheerSE(SE_MATCH_BALL_CATCH);
    if (IsMatchPlayModeReplay()) co_return;
    co_await seconds(kReaction * GetCurrentMatchTimeFactor_Ext());
    PlayMatchCheerSEOfSide(side, SE_MATCH_CHEER_CENTER, SE_MATCH_CHEER_CENTER_NEU);
}
