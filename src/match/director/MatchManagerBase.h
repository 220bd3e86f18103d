#pragma once

#include "match/MatchConnection.h"
#include "match/director/FormationCombos.h"
#include "match/director/MatchPlans.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PopUps.h"
#include "match/sound/se_match.h"
#include "matchcore/MatchManager_Core.h"

class MatchSoundController;

namespace Palvo {
class MatchTopModel;
}
namespace Palvo::Scenes::MatchTop {
struct MatchRepeatPackage;
}

// What the 3D and the 2D director share: they fetch the replay, carry out the managers' decisions at each restart, drive the
// HUD and the crowd, pause, and end. The core plays the match; a director answers its hooks. A line such as "---- HudDrive.cpp"
// names the file of the functions below it; all others are in MatchManagerBase.cpp.
class MatchManagerBase : public Component, public MatchManager_Core {
public:
    using se_match = Palvo::se_match;
    using MATCH_UI_MODE = MatchUIController::MATCH_UI_MODE;
    using TextAnim = MatchUITextAnim::MATCH_UI_TEXT_ANIM_SPRITE;
    enum MATCH_WIN_LOSE_DRAW { LOSE, WIN, DRAW };

    using MatchManager_Core::MatchManager_Core;
    void OnCreate() override;  // makes the HUD and the sound controller
    void OnDestroy() override;

    // Set by the screen that hosts the match, before it is loaded.
    Ref<Palvo::Scenes::MatchTop::MatchRepeatPackage> m_match;
    int match_type = 0;                                   // how the match is watched: a MatchRepeatPackage::Type
    MatchExecMode match_mode = MatchExecMode::WAIT_INIT;  // the kind of match, by which its replay is asked for
    bool use_cache = false;                               // shows the replay that is kept, if there is one
    Callback<> m_OnMatchEnd;                              // called at the end of the match, also when it is left early
    Callback<> m_AutoScheduleCb_TrophyWindow;             // called when the panel of the winners has opened
    Callback<> m_OnBackDisabled;                          // called when the back key does nothing for the moment
    Callback<const String&, const Callback<>&, bool> m_OnShowDialog;  // gets the arguments of ShowDialog

    Palvo::MatchTopModel* GetMatchTopModel() const;  // nullptr in the tutorial
    Palvo::Scenes::MatchTop::GameEvent GetGameEvent() const;
    Palvo::Scenes::Shared::Match::SceneMode GetSceneMode() const;
    int difficulty() const;                           // that of an arena; 0 for any other match
    MTC_TEAM_SIDE GetTeamSideFromViewerSide() const;  // the team that the viewer is for

    // Pausing and leaving.
    bool IsPauseExecable() const;  // whether the user may pause now
    virtual void PauseMatch();
    virtual void ResumeMatchFromPause();
    virtual void ExitMatch();
    void OnAndroidBackKeyPressed();

    // Before each restart, in this order.
    void execGamePlanIfExist(int step, const Callback<>& on_finish);
    virtual void execChangePlayerIfExist(int step, RESTART_TYPE restart_type, const Callback<>& on_finish);
    virtual void execFormationComboIfExist(int step);

    // Highlights, and running ahead unseen.
    Palvo::HttpRequest::SMpMatchZevoriPlay* GetNextZevoriPlay() const;  // the next highlight; nullptr after the last one
    bool IsZevoriPlayMode() const override { return m_ZevoriPlayMode; }
    // Plays unseen until that step is over, which may take several frames. WITHIN_HALF also ends it with the half.
    enum SKIP_RANGE { WITHIN_HALF, ACROSS_HALVES };
    Routine CalcHistorySkip(int end_step, SKIP_RANGE range = ACROSS_HALVES);

    // Opens a dialog on the screen that hosts the match.
    void ShowDialog(const String& message, const Callback<>& on_ok, bool is_cancellable = false);

    // Hides everything while the match is loaded and left.
    void SetActiveBlackMask(bool isActive);
    void RiseFromBlack();  // lets the mask fade
    void SetMsgBlackMask(const String& title);
    void SetProgressBlackMask(int current, int maximum);

    // ---- HudDrive.cpp: the HUD, and how the match has ended
    void SetMatchUIMode(MATCH_UI_MODE mode);
    void PlayTextAnim(TextAnim text, const Callback<>& on_finish = {});  // the match waits until it has gone
    virtual void OutofPlayTextAnim(const MTC_OutOfPlayInfo& info);
    TextAnim goalText() const { return m_ZevoriPlayMode ? MatchUITextAnim::EXCELLENT_GOAL : MatchUITextAnim::GOAL; }
    static int GetClockMinutes(int ticks) { return ticks / 1800; }  // a second has 30 ticks
    bool IsTrophyPerformance() const;                               // whether the match ends with the presentation of a trophy
    // Despite their names, both also count the goals of a shoot-out.
    MATCH_WIN_LOSE_DRAW GetMatchResultOfUserNonPK() const;
    MATCH_WIN_LOSE_DRAW GetMatchResultOfHomeNonPK() const;

    // ---- CrowdReactions.cpp: sound. Nothing is heard while history is skipped.
    virtual void PlayMatchSE(se_match se);
    // The arguments are those of the function of this name in MatchSoundController.
    void PlayMatchCheerSE(
        se_match se, bool is_realtime = true, float loop_time = -1, const String& selector = {}, const String& label = {});
    // The cheer of that team's supporters, or of a crowd without a favourite. `home` is the cue of the home fans; that of the
    // away fans comes right after it in the list.
    void PlayMatchCheerSEOfSide(MTC_TEAM_SIDE side, se_match home, se_match neutral, bool is_realtime = true);
    void PlayChantGoalSE(MTC_TEAM_SIDE goal_side);
    void PlayMatchCheerCardSE(MTC_TEAM_SIDE side, int yellow, int red);
    // Each of these two replaces a cheer of its own kind that is still waiting.
    void PlayMatchCheerFoulSE(MTC_TEAM_SIDE side, MTC_FOUL_DEGREE degree, int wait_frames);
    void PlayMatchCheerBallCatchSE(int wait_frames, MTC_TEAM_SIDE side);
    void SetControlSituatoinByScore();  // the crowd is as loud as the score lets it be
    virtual void PlayCameraSEByState();

    Handle<MatchUIController> m_ui_ctrl;
    Handle<MatchSoundController> m_sound_ctrl;
    MatchPlans m_plans;
    int m_next_zevori_index = 0;
    bool m_ZevoriPlayMode = false;   // from the first step of a highlight to the next restart
    bool m_HistorySkipMode = false;  // the match runs ahead, unseen and unheard
    bool m_is_finalize = false;      // the match is over, or has been left
    bool m_has_logic = false;        // this match has loaded the logic tables, and so may clear them
    bool GoToMatch2D = false;        // the user has left the 3D view

    // What the crowd has reacted to already, so that it does so only once. The right penalty area is the one at +z.
    bool is_shooting = false, in_penaltyArea_right = false, in_penaltyArea_left = false, in_goal = false;

protected:
    // ---- Loading

    Routine MatchInfoRequest();  // fetches the replay. If m_res_init_param is still none then, the match is being left.
    Routine LoadMatchLogic();    // loads the logic tables and the history
    void LoadMatch2DUI();
    void SetupMatchInfo(const Palvo::HttpRequest::SMpMatchHeader& header) override;

    // ---- Playing

    void MainMatchStart() override;
    void OnReqRestartJudgement() override;
    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) override;

    // ---- The end

    void Palvo_MatchBroadcastingCheck(bool is_result_replay);  // keeps the commentary for the summary, but not again in a replay
    void Palvo_Finalize();                                     // ends the match and leaves it; does nothing the second time
    virtual void release();                                    // gives up all that was loaded

    // ---- HudDrive.cpp

    void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) override;
    void OnMatchModeChange() override;
    void OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) override;
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    virtual void Palvo_DrawUpdate();
    MTC_MatchClock comingClock() const;  // as it will be in the next step of the replay
    virtual void SetPKUIPlayerInfo(MTC_TEAM_SIDE team_side, int ridx);
    Routine TimeUpPerformance();
    virtual Routine WinningPerformance();

    // ---- CrowdReactions.cpp

    struct SoundSetup {
        bool from_3d_match = false;
        float bgm_volume = 0;  // the volume that the music had before the 3D match
        bool is_tutorial = false;
    };
    Routine InitAndLoadMatchSound(SoundSetup setup);
    void CalcBallPositionSE() override;
    void OnBallPost() override;
    void OnBallNet() override { PlayMatchSE(se_match::SE_MATCH_BALL_NET); }
    void OnBallSignboard() override { PlayMatchSE(se_match::SE_MATCH_BALL_SIGNBOARD); }

    float m_seconds_to_black = 0;  // how long the picture takes to go dark at the end; 0 if it is dark already
    std::vector<FormationComboHistStep> m_res_formation_combo;
    bool is_waiting_playset = false;  // from a break or a kick-off until the words about the kick-off have gone

private:
    void OnMatchInfoResponse(int code);
    void SetParamUpdate(int step);
    void ExecRestartPopupIfExist(int step, RESTART_TYPE restart_type);
    Routine execGamePlan(std::vector<GamePlanDetail> plans, Callback<> on_finish);  // shows them, one after the other
    bool IsHistoryEndTillStep(int step, SKIP_RANGE range) const;
    void OnMatchEndExec();

    // ---- HudDrive.cpp
    void KICKOFF_TextAnim();
    Routine WaitPKMatchFailWait();  // holds the match for a moment after a missed kick
    void OnBeforeHalfTimeRequest();
    bool RequestPKDraw(int outofplay_step);  // shows whose turn it is in a shoot-out; false if that isn't what follows
    void UpdatePKPanel();
    bool IsPkGoalFailed_WkBall();  // despite its name, also true for a goal: whether the kick is over

    // ---- CrowdReactions.cpp
    Routine PlayMatchCheerSEWait(se_match se, float wait);
    Routine cheerFoul(MTC_TEAM_SIDE side, MTC_FOUL_DEGREE degree, int wait_frames);
    Routine cheerCatch(int wait_frames, MTC_TEAM_SIDE side);
    MTC_TEAM_SIDE attackerOf(float z) const;  // the team that attacks the goal at that end of the pitch
    void CheckCheerPenaltyAreaSE(float x, float z);
    void CheckLineCheerSE(float x, float z);
    void CheckEnterGoalSE(Vec3 ball);
    void CheckCheerGoalFailSE(float z);
    void PlayMatchCheerWinLoseDrawSE();

    Ref<MatchConnection> m_match_connecter = New<MatchConnection>();
    Array<Ref<Palvo::HttpRequest::SMpMatchZevoriPlay>> m_res_zevori_play;
    Handle<Node> m_black_mask;
    Handle<Label> m_black_mask_title, m_black_mask_progress;
    Vec3 m_tmp_pkball_pos;                 // where the ball of a shoot-out was when it was last looked at
    bool is_outline = false;               // whether the ball is out, and the crowd has reacted to that
    bool checked_out_of_goalline = false;  // whether it has crossed a goal line, in the goal or beside it
};
