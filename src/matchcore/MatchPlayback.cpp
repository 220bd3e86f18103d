// How the core plays the steps that are in its play list: scenes, the players between them, out of play, and the clock.
#include "matchcore/MatchManager_Core.h"

#include <algorithm>

namespace {

constexpr float kMatchTimePerFrame = 15;  // frames by which the match's clock goes on, so that ninety minutes take six
constexpr int kMostScenesAtOnce = 4;
constexpr float kLongestOverlap = 150;  // frames that an actor's part may outlast its step
constexpr float kReplayLeadIn = 3;      // frames of its first step that a replay shows

// When too many scenes run at once, the oldest ones jump to their end.
void endOldestScenes(MatchHistoryManager& history) {
    auto isPlaying = [&](int place) {
        const HistoryPlayInfo& info = history.getHistoryPlayInfo(place);
        return info.playHandle >= 0 && info.state != HistoryPlayInfo::STATE_READY;
    };
    int count = history.getCurrentUsedHistoryPlayInfoNum();
    int playing = 0;
    for (int i = 0; i < count; ++i)
        if (isPlaying(i)) ++playing;

    for (int i = 0; i < count && playing > kMostScenesAtOnce; ++i) {
        if (!isPlaying(i)) continue;
        HistoryPlayInfo& info = history.getHistoryPlayInfo(i);
        info.stuckForceEndAdd = history.stepOf(info).playTime() + kLongestOverlap - info.histTime;
        --playing;
    }
}

}  // namespace

void MatchManager_Core::calcRealtime(float frames) {
    // A replay shows only the end of its first step.
    const HistoryPlayInfo& first = m_hist_manager.getHistoryPlayInfo(0);
    bool isReplay = IsMatchPlayModeReplay();
    float firstHistTime = 0;
    if (isReplay && first.state != HistoryPlayInfo::STATE_EMPTY)
        firstHistTime = std::max(m_hist_manager.stepOf(first).playTime() - kReplayLeadIn, 0.f);

    float& now = isReplay ? m_wkMatch.replayCount : m_wkMatch.frame_count;
    bool hasPlayed = m_hist_manager.advance(frames, firstHistTime);
    if (hasPlayed) {
        now += frames;
        playScenes(now);
        reboundBall(now);
        orderPlayers(now);
        tellStartedSteps();
        if (!isReplay) {
            judgeOutOfPlay();
            updateClock();
        }
    }
    if (!m_is_pause()) OnExecStackList(frames);  // says the commentary that is due by now
    updateGraphic(now);
}

// ---- Scenes

void MatchManager_Core::playScenes(float now) {
    m_actorCtrlMode = {};  // everybody is free again, until a scene takes him
    endOldestScenes(m_hist_manager);

    // The newest first: it takes the actors that two scenes want.
    for (int i = m_hist_manager.getCurrentUsedHistoryPlayInfoNum() - 1; i >= 0; --i) {
        HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (info.playHandle >= 0 && info.state != HistoryPlayInfo::STATE_READY) playScene(info, now);
    }
}

struct MatchManager_Core::SceneMoment {
    const PALVO_MatchHistory& step;
    PlaysetEntry& entry;
    int handle;
    float histTime;  // frames since the step began
    float now;       // frames since the match began
};

void MatchManager_Core::playScene(HistoryPlayInfo& info, float now) {
    const PALVO_MatchHistory& step = m_hist_manager.stepOf(info);
    PlaysetEntry& entry = m_playset_player_core->entry(info.playHandle);

    float histTime = info.histTime + info.stuckForceEndAdd;
    float frame = histTime - step.beforeSceneTime();
    if (frame < 0 || !entry.ready) return;

    if (!entry.playing) {
        m_playset_player_core->play(info.playHandle, getPlaysetMovement(currentRing(), step));
        OnPlaysetPlayStart(step, info);
    }

    m_playset_player_core->updatePlay(info.playHandle, frame);

    bool isOver = true;
    SceneMoment moment{step, entry, info.playHandle, histTime, now};
    for (int role = 0; role < kActorTypes; ++role) {
        if (!entry.ActorAssignFlag[role]) continue;
        bool hasPlayed = playActor(moment, role);
        if (!hasPlayed) isOver = false;
    }

    CalcPlayerIllusion(step);
    if (isOver) {
        m_playset_player_core->skip(info.playHandle);  // frees the entry
        info.playHandle = -1;
    }
}

// Returns true once the actor has played his part.
bool MatchManager_Core::playActor(const SceneMoment& at, int role) {
    const auto& [start, end] = at.step.playsetResult.actorPosInfo[role];
    PlaysetEntry& entry = at.entry;
    float endTime = std::min(at.step.playTime() + kLongestOverlap, end.histTime);
    float startTime = std::min(start.histTime, endTime);  // a part that comes too late begins and ends at once
    if (at.histTime < startTime) return false;

    bool begins = !entry.actorPlayStart[role];
    entry.actorPlayStart[role] = true;
    if (begins) m_playset_player_core->startActor(at.handle, role);
    if (entry.actorPlayEnd[role]) return true;

    bool hasEnded = at.histTime >= endTime;
    MTC_ACTOR_CTRLMODE_ID* mode = ctrlModeOf(role, entry.actorAssign[role]);
    bool isFree = mode && *mode == MTC_ACTOR_CTRLMODE_AI;  // no newer scene has taken him
    if (isFree) {
        if (hasEnded) {
            // Where his scene has jumped ahead, his part ended long ago. But he only leaves it in this engine step.
            float engineStep = GetTimeScale();  // how many frames it lasts
            float sinceEnd = std::min(at.histTime - endTime, engineStep);
            leaveScene(at.step, entry, role, at.now - sinceEnd);
        } else {
            *mode = MTC_ACTOR_CTRLMODE_STREAM;
            float progress = (at.histTime - start.histTime) / (end.histTime - start.histTime);
            followScene(entry, role, start.posG + (end.posG - start.posG) * progress);
            m_playset_player_core->driveActor(at.handle, role);
        }
    }

    if (!hasEnded) return false;
    if (role != kBallRole) OnActorPlaysetEnd(entry, role);
    entry.actorPlayEnd[role] = true;
    m_playset_player_core->releasePlayEndActor(at.handle, role);
    return true;
}

MTC_ACTOR_CTRLMODE_ID* MatchManager_Core::ctrlModeOf(int role, const MTC_MatchPlayerIndex& player) {
    if (role == kBallRole) return &m_actorCtrlMode.ball;
    MTC_TEAM_SIDE team = m_wkMatch.getCurrentTeamSide(player.pos_side);
    return player.isValid() && m_teams[team].isInPitch(player.ridx) ? &m_actorCtrlMode.player[team][player.ridx] : nullptr;
}

CWKPlayerAction& MatchManager_Core::playerAt(const MTC_MatchPlayerIndex& player) {
    return m_wkPlayers[m_wkMatch.getCurrentTeamSide(player.pos_side)][player.ridx];
}

void MatchManager_Core::followScene(const PlaysetEntry& entry, int role, Vec3 place) {
    if (role == kBallRole) return m_wkBall.setPosition(place);
    CWKPlayerAction& player = playerAt(entry.actorAssign[role]);
    player.position = place;
    player.orientationY = entry.getCurrentPlace().orientation;  // that of the scene, in which his clip turns him
}

void MatchManager_Core::leaveScene(const PALVO_MatchHistory& step, const PlaysetEntry& entry, int role, float frame) {
    ScenePlace place = getSceneEndPosInfo(currentRing(), step, role);
    if (role != kBallRole) {
        PlayerRequests& requests = playerAt(entry.actorAssign[role]).request;
        requests.add({.reqID = MTC_PLAYERREQ_MOVE_IMM,
            .frameCount = frame,
            .position = place.position,
            .orientationY = place.orientation});
        return;
    }

    m_wkBall.request.add({.reqID = MTC_BALLREQ_MOVE_IMM, .frameCount = frame, .position = place.position});
    if (auto kick = calcKick(currentRing(), step))
        m_wkBall.request.add({.reqID = MTC_BALLREQ_KICK, .frameCount = frame, .kick = *kick});
}

// ---- Between scenes

// Sends the ball back from a post or the bar, in steps that have just lasted their time.
void MatchManager_Core::reboundBall(float now) {
    for (int i = 0; i < m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (info.state != HistoryPlayInfo::STATE_AFTER) continue;
        const PALVO_MatchHistory& step = m_hist_manager.stepOf(info);
        bool wasOverBefore = info.prevHistTime >= step.playTime();
        if (wasOverBefore) continue;

        auto rebound = calcRebound(currentRing(), step);
        if (!rebound) continue;
        rebound->frameCount = now - (info.histTime - step.playTime());  // when the time of the step was over
        // First puts the ball to the post, since a rebound itself only changes where the ball is going.
        m_wkBall.request.add({.reqID = MTC_BALLREQ_MOVE_IMM, .frameCount = rebound->frameCount, .position = rebound->position});
        m_wkBall.request.add(*rebound);
    }
}

// Players follow the commands of the newest step whose scene has begun; until then those of the step before it.
void MatchManager_Core::orderPlayers(float now) {
    const HistoryPlayInfo* driving = &m_hist_manager.getHistoryPlayInfo(0);
    for (int i = 1; i < m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        bool hasStarted = info.state != HistoryPlayInfo::STATE_READY;
        if (hasStarted && info.histTime >= m_hist_manager.stepOf(info).beforeSceneTime()) driving = &info;
    }

    const PALVO_MatchHistory& step = m_hist_manager.stepOf(*driving);
    StepSpan played{.from = driving->prevHistTime, .to = driving->histTime, .frame = now};
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            if (m_actorCtrlMode.player[team][ridx] != MTC_ACTOR_CTRLMODE_AI) continue;
            MTC_MatchPlayerIndex player = {m_wkMatch.getCurrentPositionSide(team), ridx};
            calcPlayerRequest(currentRing(), &step, player, played, m_wkPlayers[team][ridx].request);
        }
}

void MatchManager_Core::updateGraphic(float frame) {
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            CWKPlayerAction& player = m_wkPlayers[team][ridx];
            auto data = m_teams[team].GetRegularPlayerData(ridx);
            if (m_teams[team].isInPitch(ridx)) m_action_player.calc(player, *data, m_actorCtrlMode.player[team][ridx], frame);
            player.request.clear();  // calc() does so for those on the pitch only
        }
    m_action_ball.calc(m_wkBall, m_actorCtrlMode.ball, frame);
}

CWKMatchStatus MatchManager_Core::getWorkMatchStatus() const {
    CWKMatchStatus status{.ballPosition = m_wkBall.position, .ballVelocity = m_wkBall.velocity};
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            const CWKPlayerAction& player = m_wkPlayers[team][ridx];
            status.playerStatus[m_wkMatch.getCurrentPositionSide(team)][ridx] = {
                m_teams[team].isInPitch(ridx), player.position, player.orientationY, player.motframe, player.actorCtrlMode};
        }
    return status;
}

// ---- Judges and clock

void MatchManager_Core::tellStartedSteps() {
    for (int i = 0; i < m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (!info.justStarted) continue;
        const PALVO_MatchHistory& step = m_hist_manager.stepOf(info);
        bool isOfReplay = info.histSourceID == HISTORY_BUFFER_SOURCE_ID_REPLAY;
        if (!isOfReplay) {
            // Kept for a replay, which may soon show this step again.
            m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_REPLAY).store(step);
            OnMatchHistoryStepChange(step);
        }
        // Where play stops, judgeOutOfPlay() tells it.
        if (!step.isOutOfPlay()) OnHistoryPlayJustStart(step, info.histSourceID);
    }
}

void MatchManager_Core::judgeOutOfPlay() {
    // Something has just been played, so a restart that was awaited is over.
    if (m_wkMatch.matchState == MTC_MATCH_STATE_BEFORE_RESTART) m_wkMatch.matchState = MTC_MATCH_STATE_INPLAY;
    if (m_wkMatch.matchState != MTC_MATCH_STATE_INPLAY || !m_hist_manager.hasPlayedAll()) return;
    const PALVO_MatchHistory& last = *currentRing().getLatestHistory();
    bool isMatchEnd = isMatchEndEnable();
    if (!last.isOutOfPlay() && !isMatchEnd) return;

    const MTC_OutOfPlayInfo& info = last.matchContext.outofplayInfo;
    UpdateScoreData(last);
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        m_teams[team].UpdatePlayerInfo_OutOfPlay(info, getPositionSideForPhase(team, info.clock.phase));
    OnInplayToOutofPlay(info);
    m_wkMatch.outofplayInfo = info;
    m_wkMatch.matchState = isMatchEnd ? MTC_MATCH_STATE_MATCHEND : MTC_MATCH_STATE_AFTER_OUTOFPLAY;
}

// The match takes its clock from the step each time, so that the two never drift apart.
void MatchManager_Core::updateClock() {
    const HistoryPlayInfo* info = m_hist_manager.getLatestPlayedHistoryPlayInfo();
    const PALVO_MatchHistory& step = m_hist_manager.stepOf(*info);
    m_wkMatch.clock = step.matchContext.clock;
    m_wkMatch.clock.time += kMatchTimePerFrame * std::clamp(info->histTime, 0.f, step.playTime());
}
