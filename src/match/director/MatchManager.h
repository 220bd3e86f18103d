#pragma once

#include "match/actors/Sidesteps.h"
#include "match/director/MatchManagerBase.h"

#include <span>

class DigestController;
class MatchCameras;
class MatchCast;
class MatchEventScenes;
class MatchHighlights;
class MatchOffsideLine;
class MatchPlaysetShow;
class MatchStadium;

// Directs a match in 3D: loads stadium and people, has the core play, draws what it says, and stages what happens.
class MatchManager : public MatchManagerBase {
public:
    MatchManager();

    // Set by the screen that hosts the match, before it is loaded.
    bool m_force_digest = false;                    // only the highlights are shown
    bool m_force_on_gui = false;                    // for developers: shows MatchDebugOverlay
    bool m_force_dbg_draw = false;                  // for developers: shows the markers of actors/DebugMarkers.h
    bool m_force_skip_scene = false;                // for developers: leaves out the staged scenes
    bool m_force_pitch_only = false;                // for developers: leaves out the stands
    bool goal_replay = false;                       // the match is shown again, opened from its result
    int skip_step = -1;                             // the match begins after this step; for developers
    Callback<> m_AfterMatchInitCb;                  // called once the HUD is there
    Callback<const PALVO_MatchHistory&> onStep;     // called when play comes to a step
    bool m_block_suspend_resume_autopause = false;  // when the game goes to the background, the match doesn't pause

    Routine InitMatchLoad();  // loads the whole match
    void SetMatchStart();     // to be called when the teams have come in

    bool IsDigestOn() const { return bool(m_digest_controller); }
    bool IsDigestSkipMode() const;                       // whether the digest runs ahead to its next highlight
    void DrawPlayerInfo(const MTC_OutOfPlayInfo& info);  // shows the name of the player who touched the ball last
    void SkipEventPlay();                                // ends the scene, highlight or replay that is on
    // The z of the last defender but one, and never beyond the halfway line. `defenders`: the z of each. `side` is theirs.
    static float OffsideLineOf(std::span<const float> defenders, MTC_POSITION_SIDE side);

    // The components to which the director leaves its subjects. They exist from the moment when the stadium is being loaded.
    MatchCast& cast() const { return *mCast; }
    MatchEventScenes& scenes() const { return *mScenes; }
    MatchHighlights& highlights() const { return *mHighlights; }
    MatchStadium& stadium() const { return *mStadium; }
    MatchCameras& cameras() const { return *mCameras; }
    MatchPlaysetShow& show() const { return *mShow; }
    MatchBall* GetMatchBall() override;
    MatchPlayer* GetMatchPlayer(MTC_TEAM_SIDE team, int ridx) override;
    bool IsRequestingScenePlay() const override;
    void SetPauseFrame(int frames) override;
    void ExePauseFrame() override;

    // The core may play at another speed than the user has chosen, as in a digest or while a goal is replayed.
    bool IsMatchUiSpeed(MTC_MATCH_SPEED speed) const { return speed == m_ui_match_spd; }
    void setMatchSpeed_3D(MTC_MATCH_SPEED speed);
    void restoreCurrentMatchSpeed_3D() { setMatchSpeed_3D(m_ui_match_spd); }

    void PauseMatch() override;
    void ResumeMatchFromPause() override;
    void ExitMatch() override;
    void OnPause(bool paused) override;
    void PlayCameraSEByState() override;

    Handle<Node> m_3d_parent;  // all that stands in the stadium lies below it

private:
    // ---- MatchManager.cpp: loading
    void CreateParts();
    void ConnectScenes();
    void ApplyOptions();
    Routine WaitBackgroundDownload();
    Routine LoadHistoryAssets();
    void SetMatchUICallback();
    void PrepareDigest();
    bool beginsAtOnce() const;  // without the teams coming in
    void OnAfterDownload();
    void release() override;

    // ---- MatchMain.cpp: each frame, the speed, and pauses
    Routine Palvo_MatchMain();
    void playFrame();
    Routine playEnd();
    bool isInterrupted() const;
    bool isBetweenScenes() const;
    bool canBeginScene() const;
    void Palvo_DrawUpdate() override;
    Routine WinningPerformance() override;
    void OnChangeMatchSpeedBtn();
    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) override;
    void PlayStadiumSound();  // lets the stadium sound as from where it is seen

    // ---- DrawModels.cpp: where players, referee and ball are
    void Palvo_DrawModels();
    // The newest scene in which this player has a part now. Sets `role` to his part, unless there is no such scene.
    const PlaysetEntry* sceneOf(MTC_TEAM_SIDE team, int ridx, int& role);
    const PlaysetEntry* sceneOfBall();  // the newest scene that moves the ball now
    void updateSidesteps();
    void drawPlayer(MTC_TEAM_SIDE team, int ridx);
    void drawBall();
    void drawDebugMarkers();
    void Disable3DDraw();

    // ---- Playsets.cpp: what the core tells of its scenes
    void serveCameraRequests();
    bool IsSkillExecable() const override;
    void SetSkillMainEffRequest(const PlaysetEntry& entry, int role, HIST_SKILL_SLOT slot) override;
    void SetSkillBallEffRequest(const PlaysetEntry& entry, HIST_SKILL_SLOT slot) override;
    void OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) override;
    void OnActorPlaysetStart(const PlaysetEntry& entry, int role) override;
    void OnActorPlaysetEnd(const PlaysetEntry& entry, int role) override;
    void OnBallPlaysetStart(const PlaysetEntry& entry) override;
    void OnRequestKick(MTC_KICK_TYPE kick) override;
    void OnBallBounce() override;
    void OnMatchHistoryStepChange(const PALVO_MatchHistory& step) override;
    void OnMatchModeChange() override;

    // ---- OutOfPlay.cpp: between two stretches of play
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    Routine WaitForOutOfPlay(float time);
    void switchMatchPlayMode() override;
    void OnBeforeReplayStart() override;
    void OnReplayEnd() override;
    bool OnUpdateOffsideReplay() override;
    void DisableOffsideLine() override;
    void ReqRestart() override;
    void backToPlay();
    void OnReqRestartJudgement() override;
    void execChangePlayerIfExist(int step, RESTART_TYPE restart_type, const Callback<>& on_finish) override;
    void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) override;
    void HalfTime() override;
    void ExitInterval();

    Handle<MatchCast> mCast;
    Handle<MatchEventScenes> mScenes;
    Handle<MatchHighlights> mHighlights;
    Handle<MatchStadium> mStadium;
    Handle<MatchCameras> mCameras;
    Handle<MatchPlaysetShow> mShow;
    Handle<MatchOffsideLine> m_offside_line;
    Handle<DigestController> m_digest_controller;
    Sidesteps mSidesteps;
    float mDrawnFrame = 0;  // the frame of the core that was drawn last
    MTC_MATCH_SPEED m_ui_match_spd = MTC_MATCH_SPEED_NORMAL;
    bool m_is_playing = false;           // true once the teams have come in
    bool m_last_is_pause = false;        // whether the match was paused when it was drawn last
    bool m_reset_ball_rotation = false;  // the ball has been put somewhere else, and must not spin as if it had rolled there
    bool m_offside_set = false;          // whether the replay has come to the pass that was offside
};
