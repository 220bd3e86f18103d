#pragma once

#include "matchcore/Broadcasting.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/MActionBall.h"
#include "matchcore/MActionPlayer.h"
#include "matchcore/MPlaysetPlayer_Core.h"
#include "matchcore/TeamData.h"

#include <memory>

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}
class MatchBall;
class MatchPlayer;

enum SEQUENCE_ID : int {
    SEQUENCE_ID_MAIN_MATCH_INIT_LOAD = 4,  // a half begins
    SEQUENCE_ID_MAIN_MATCH_PLAY = 6,
    SEQUENCE_ID_MAIN_AFTER_MATCH = 8,
    SEQUENCE_ID_MAIN_HALFTIME = 10,
    SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT = 11,  // waits until somebody asks for the next half
};

enum RESTART_TYPE : int {
    RESTART_TYPE_INITIALIZE,
    RESTART_TYPE_AFTER_HENSEI,  // a half begins
    RESTART_TYPE_IN_MODE,       // play goes on within a half
};

enum MTC_MATCH_PLAY_MODE : int { MTC_MATCH_PLAY_MODE_REALTIME, MTC_MATCH_PLAY_MODE_REPLAY };

struct MTC_PlayerStatus {
    bool isValid = false;  // the slot has a player who is on the pitch
    Vec3 position;
    float orientationY = 0;
    float motframe = 0;  // which frame of his motion is shown
    MTC_ACTOR_CTRLMODE_ID actorCtrlMode = MTC_ACTOR_CTRLMODE_AI;
};

// Where everything is at one moment.
struct CWKMatchStatus {
    Vec3 ballPosition, ballVelocity;
    std::array<std::array<MTC_PlayerStatus, 11>, 2> playerStatus;  // by position side and regular slot
};

// Plays a finished match from its history, step by step, without a picture. The directors derive from it and add one.
// Each match gets a new core. Squads, goals and what most hooks below do by themselves are in MatchBookkeeping.cpp.
class MatchManager_Core {
public:
    using PlaysetEntry = MPlaysetPlayer_Core::PlaysetEntry;

    explicit MatchManager_Core(std::unique_ptr<MPlaysetPlayer_Core> playsetPlayer = std::make_unique<MPlaysetPlayer_Core>());
    virtual ~MatchManager_Core();
    MatchManager_Core(const MatchManager_Core&) = delete;

    virtual void SetupMatchInfo(const Palvo::HttpRequest::SMpMatchHeader& header);
    void MatchInit();
    virtual void MainMatchStart();  // each half begins with it
    void Palvo_ExecUpdate_Once();   // one engine step
    void Palvo_ExecUpdate();        // as many steps as the speed asks for
    void changeSequenceRequest(SEQUENCE_ID next) { NextSequenceRequest = next; }

    CWKMatch& getWorkMatch() { return m_wkMatch; }
    const CWKMatch& getWorkMatch() const { return m_wkMatch; }
    CWKBall& getWorkBall() { return m_wkBall; }
    const CWKBall& getWorkBall() const { return m_wkBall; }
    CWKPlayerAction* getWorkPlayer(MTC_TEAM_SIDE team, int ridx);  // none outside the eleven
    CWKMatchStatus getWorkMatchStatus() const;
    const MatchHistoryManager& getHistManager() const { return m_hist_manager; }
    int lastBegunStep() const;  // the step to which play has come, also when it is over; replays don't count
    MPlaysetPlayer_Core& getPlaysetPlayer() { return *m_playset_player_core; }
    const MPlaysetPlayer_Core& getPlaysetPlayer() const { return *m_playset_player_core; }
    MActionBall& getActionBall() { return m_action_ball; }

    // Time. A frame of the picture has several engine steps when the match runs fast; GetTimeScale() is how long a step is, in
    // frames of 1/30 second.
    virtual void ResetTimescale();  // makes the screen run at the frame rate of the match
    virtual float GetTimeScale() const { return 30.f / float(MATCH_DRAW_FPS); }
    static int GetMatchSpeedRate_Ext(MTC_MATCH_SPEED speed);  // how many engine steps a frame has
    int GetCurrentMatchSpeedRate_Ext() const { return GetMatchSpeedRate_Ext(m_wkMatch.speed); }
    // By this factor, effects and waits are shorter when the match runs fast.
    float GetCurrentMatchTimeFactor_Ext() const { return 1 / float(GetCurrentMatchSpeedRate_Ext()); }
    bool IsPkMatchPhase() const;
    bool isMatchEndEnable() const;                           // the match ends as soon as play stops
    virtual bool IsZevoriPlayMode() const { return false; }  // a highlight is being shown

    bool m_is_pause() const;  // the match waits while any of the m_is_pause_… below is set
    void ForceEndPause();     // ends every pause but that of a substitution, which must be carried out first
    virtual void SetPauseFrame(int frames);
    virtual void ExePauseFrame();

    // Replays of what was just shown. The mode changes only when switchMatchPlayMode() calls setMatchPlayMode().
    void setMatchPlayMode(MTC_MATCH_PLAY_MODE mode);
    bool IsMatchPlayModeReplay() const { return m_matchPlayMode == MTC_MATCH_PLAY_MODE_REPLAY; }
    HISTORY_BUFFER_SOURCE_ID getCurrentHistoryBufferSourceID() const {
        return IsMatchPlayModeReplay() ? HISTORY_BUFFER_SOURCE_ID_REPLAY : HISTORY_BUFFER_SOURCE_ID_CALC;
    }
    int getReplayCountThisOutofplay() const { return m_replayCountThisOop; }
    bool isWaitingForReplayEnd() const;
    void requestForceEndReplay() { m_reqForceEndReplay = true; }

    // Goals.
    const std::array<int, 2>& GetNonPkScores() const { return m_wkMatch.non_pk_goals; }
    const std::array<int, 2>& GetPkScores() const { return m_wkMatch.pk_goals; }
    void SetPkScores(MTC_TEAM_SIDE team, int goals) { m_wkMatch.pk_goals[team] = goals; }
    int GetSumScores(MTC_TEAM_SIDE team) const { return m_wkMatch.non_pk_goals[team] + m_wkMatch.pk_goals[team]; }
    void SetPlayerGoalMemo_Ridx(MTC_TEAM_SIDE team, int ridx);  // notes that he has scored a goal
    int GetCurrentPlayerGoalsToday_Ridx(MTC_TEAM_SIDE team, int ridx) const;

    // Squads. None for a side, slot or index that nobody has.
    TEAM_DATA* GetTeamData(MTC_TEAM_SIDE team) { return uint32_t(team) < 2 ? &m_teams[team] : nullptr; }
    const TEAM_DATA* GetTeamData(MTC_TEAM_SIDE team) const { return uint32_t(team) < 2 ? &m_teams[team] : nullptr; }
    PLAYER_DATA* GetPlayerData_Pidx(MTC_TEAM_SIDE team, int pidx);
    PLAYER_DATA* GetPlayerData_Ridx(MTC_TEAM_SIDE team, int ridx);
    PLAYER_DATA* GetPlayerData_Bidx(MTC_TEAM_SIDE team, int bidx);
    virtual void ExecChangePlayer(MTC_TEAM_SIDE team, int bidx_in, int ridx_out);
    virtual void ExecGKRidxChange(MTC_TEAM_SIDE team, int ridx_new_gk);
    int GetGKRidx(MTC_TEAM_SIDE team) const { return uint32_t(team) < 2 ? m_teams[team].gk_ridx : -1; }
    void SetKeyPlayerRidx(MTC_TEAM_SIDE team, int ridx, int style);  // KEYMAN_OF or KEYMAN_DF
    int GetKeyPlayerRidx(MTC_POSITION_SIDE side, int style) const;

    // Called when something happens in the match. The directors add what is seen and heard of it.
    virtual void HalfTime();
    virtual void OnMatchModeChange() {}    // play has turned into half time, or the end
    virtual void switchMatchPlayMode() {}  // called before a restart: the moment for a replay
    virtual void OnBeforeReplayStart() {}
    virtual void OnReplayEnd() {}
    virtual bool OnUpdateOffsideReplay() { return false; }  // true in the step in which it halts the match
    virtual void DisableOffsideLine() {}
    virtual void ReqRestart();             // notes that play is about to restart
    virtual void OnReqRestartJudgement();  // calls OnMatchRestartExec for a restart that has been noted
    virtual void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step);
    virtual void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info);
    // A step has begun, in the match or in a replay. Not called for a step at which play stops.
    virtual void OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source);
    virtual void OnMatchHistoryStepChange(const PALVO_MatchHistory& step) {}  // a step of the match itself has begun
    virtual void UpdateHpInfo(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source);  // takes over the stamina
    virtual void OnExecStackList(float frames);  // says the commentary that is due by now
    virtual void CalcBallPositionSE() {}

    virtual void OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) {}  // the scene of a step begins
    virtual void CalcPlayerIllusion(const PALVO_MatchHistory& step) {}
    virtual void OnBallPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry& entry) {}
    virtual void OnActorPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role);
    virtual void OnActorPlaysetEnd(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role) {}
    virtual void OnBallIntoScene() {}
    virtual void OnBallBounce() {}
    virtual void OnBallNet() {}
    virtual void OnBallPost() {}
    virtual void OnBallSignboard() {}
    virtual void OnRequestKick(MTC_KICK_TYPE kick) {}

    // Only a match in 3D has models, staged scenes and skill effects.
    virtual MatchBall* GetMatchBall() { return nullptr; }
    virtual MatchPlayer* GetMatchPlayer(MTC_TEAM_SIDE team, int ridx) { return nullptr; }
    virtual bool IsRequestingScenePlay() const { return false; }
    virtual bool IsSkillExecable() const { return true; }
    virtual void SetSkillMainEffRequest(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role, HIST_SKILL_SLOT slot) {}
    virtual void SetSkillBallEffRequest(const MPlaysetPlayer_Core::PlaysetEntry& entry, HIST_SKILL_SLOT slot) {}

    Ref<Palvo::HttpRequest::SMpMatchHeader> m_res_init_param;  // set by the directors
    int m_viewer_side = 0;  // whose side the viewer is on, as the server numbers it: 0 and 1 are home, 2 is away

    int MATCH_DRAW_FPS = 30;  // 30 or 60; at any other rate kicks are lost
    SEQUENCE_ID NextSequenceRequest = SEQUENCE_ID_MAIN_MATCH_PLAY;
    bool m_palvo_match_end = false;
    bool m_startwait = true;                         // the first scene is not ready yet
    int m_req_restart_oopstep = -1;                  // the step after which play restarts; -1 when no restart is due
    int m_last_blh_side = -1, m_last_blh_ridx = -1;  // who had the ball last

    bool m_is_pause_event_scene = false, m_is_pause_text_anim = false, m_is_pause_slow_effect = false;
    bool m_is_pause_offside_line = false, m_is_pause_menu = false, m_is_pause_game_plan = false;
    bool m_is_pause_substitution = false, m_is_pause_formation_combo = false, m_is_pause_digest_change = false;
    bool m_is_pause_debug = false, m_is_pause_tutorial = false;
    float m_is_pause_outofplay_waittime = 0;  // seconds
    int m_pause_frame = 0;                    // how many frames the pause of SetPauseFrame() still lasts

    Broadcasting m_broadcasting{*this};

private:
    HistoryRing& currentRing() { return m_hist_manager.ring(getCurrentHistoryBufferSourceID()); }

    // ---- MatchManager_Core.cpp: the sequence of halves, restarts and replays
    void ExecMainPlay();
    void playOneStep();
    void leaveOutOfPlay();           // goes on once play has stopped: with a replay, a restart, half time or the end
    void endPlay(SEQUENCE_ID next);  // for half time and for the end
    void restartPrecalc();           // drops the steps of the last stretch of play, and fetches the first ones of the next
    void calcHistory();              // fetches more steps when few are waiting
    void queueStep(const PALVO_MatchHistory& step);
    void chargeRuns(const PALVO_MatchHistory& step);
    void restart();  // puts everybody where the next stretch of play begins
    void startReplay();
    int firstReplayStep() const;
    enum PLACES_OF_STEP { AT_BEGINNING, AT_END };
    void placeActors(float frame, const PALVO_MatchHistory& step, PLACES_OF_STEP places, Vec3 ball);

    // ---- MatchPlayback.cpp: play. `now` is the engine frame that a step reaches.
    void calcRealtime(float frames);
    void playScenes(float now);
    void playScene(HistoryPlayInfo& info, float now);
    struct SceneMoment;
    bool playActor(const SceneMoment& at, int role);
    void followScene(const PlaysetEntry& entry, int role, Vec3 place);
    void leaveScene(const PALVO_MatchHistory& step, const PlaysetEntry& entry, int role, float frame);
    MTC_ACTOR_CTRLMODE_ID* ctrlModeOf(int role, const MTC_MatchPlayerIndex& player);
    CWKPlayerAction& playerAt(const MTC_MatchPlayerIndex& player);
    void reboundBall(float now);
    void orderPlayers(float now);
    void tellStartedSteps();
    void judgeOutOfPlay();
    void updateClock();
    void updateGraphic(float now);

    // ---- MatchBookkeeping.cpp
    void UpdateScoreData(const PALVO_MatchHistory& step);

    CWKMatch m_wkMatch;
    CWKBall m_wkBall;
    std::array<std::array<CWKPlayerAction, 11>, 2> m_wkPlayers;  // by team side and regular slot
    std::array<TEAM_DATA, 2> m_teams;
    MatchHistoryManager m_hist_manager;
    std::unique_ptr<MPlaysetPlayer_Core> m_playset_player_core;
    MActionPlayer m_action_player{*this};
    MActionBall m_action_ball{*this};
    MTC_ActorCtrlModeList m_actorCtrlMode;

    MTC_MATCH_PLAY_MODE m_matchPlayMode = MTC_MATCH_PLAY_MODE_REALTIME;
    int m_replayCountThisOop = 0;  // how many replays there have been since play stopped
    bool m_reqForceEndReplay = false;
    MTC_MATCH_PHASE mHpCheckPhaseData = MTC_MATCH_PHASE_INVALID;  // the phase of the last step whose stamina was taken over
};
