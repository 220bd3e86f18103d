// The part of MatchManager that is told when scenes begin and end. Effects and cameras answer to it.
#include "match/camera/MatchCameras.h"
#include "match/director/MatchManager.h"
#include "match/effects/MatchPlaysetShow.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/Predicates.h"

bool MatchManager::IsSkillExecable() const { return mShow->IsSkillExecable(); }
void MatchManager::SetSkillMainEffRequest(const PlaysetEntry& entry, int role, HIST_SKILL_SLOT slot) {
    mShow->SetSkillMainEffRequest(entry, role, slot);
}
void MatchManager::SetSkillBallEffRequest(const PlaysetEntry& entry, HIST_SKILL_SLOT slot) {
    mShow->SetSkillBallEffRequest(entry, slot);
}

void MatchManager::OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) {
    MatchManagerBase::OnPlaysetPlayStart(step, info);
    mShow->OnPlaysetPlayStart(step);
}

void MatchManager::OnActorPlaysetEnd(const PlaysetEntry& entry, int role) { mShow->OnActorPlaysetEnd(entry, role); }
void MatchManager::OnBallPlaysetStart(const PlaysetEntry& entry) { mShow->OnBallPlaysetStart(entry); }
void MatchManager::OnRequestKick(MTC_KICK_TYPE kick) { mShow->OnRequestKick(kick); }
void MatchManager::OnBallBounce() { mShow->OnBallBounce(); }
void MatchManager::OnMatchHistoryStepChange(const PALVO_MatchHistory& step) { mShow->OnMatchHistoryStepChange(step); }

void MatchManager::OnActorPlaysetStart(const PlaysetEntry& entry, int role) {
    MatchManagerBase::OnActorPlaysetStart(entry, role);
    mShow->OnActorPlaysetStart(entry, role);
}

void MatchManager::OnMatchModeChange() {
    MatchManagerBase::OnMatchModeChange();
    if (!IsPkMatchPhase()) mCameras->RequestCameraChange_Halftime();  // in a shoot-out, the last kicker stays in sight
}

void MatchManager::PlayCameraSEByState() { mCameras->PlayCameraSEByState(); }

// A camera that was asked for while the ball was out of play comes only once the restart or the replay has begun.
void MatchManager::serveCameraRequests() {
    MatchCameras& cameras = *mCameras;
    MTC_RESTART_ID restart = cameras.m_req_restart_cam_change;
    if (restart != MTC_RESTART_INVALID && !m_startwait) {
        cameras.RequestCameraChange_Restart();
        m_sound_ctrl->SetControlExciteByRestart(restart);
    }
    MTC_OUTOFPLAY_ID replayed = cameras.m_req_replay_cam_change;
    if (replayed != MTC_OUTOFPLAY_INVALID && cameras.m_is_replay_playset_start) {
        cameras.RequestCameraChange_Replay(replayed);

        // Goals are replayed at normal speed. The restart brings back the speed that the user has chosen.
        if (IS_OUTOFPLAY_NONPK_GOAL(replayed)) setMatchSpeed_3D(MTC_MATCH_SPEED_NORMAL);
    }
}
