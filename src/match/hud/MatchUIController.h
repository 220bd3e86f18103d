#pragma once

#include "match/hud/Behaviour.h"
#include "model/SceneMode.h"

class Camera;
class MatchManager_Core;
class MatchUICameraChangeAnim;
class MatchUIFormationComboPanel;
class MatchUIFormationInfoPanel;
class MatchUIGamePlan;
class MatchUIInterlude;
class MatchUILoadingMask;
class MatchUIMainPanel;
class MatchUINamePlate;
class MatchUINextButton;
class MatchUIPausePanel;
class MatchUIPhaseInterval;
class MatchUIPKMatch;
class MatchUIPlayerEventScene;
class MatchUIPopupScore;
class MatchUISkillPopup;
class MatchUISubstitutionPanel;
class MatchUITextAnim;
class MatchUITouchPanel;
class MatchUIVersusPanel;
class MatchUIWinners;
class MatchUIWinners3d;
struct MTC_MatchClock;

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}

// All that lies over a match. The directors call its panels directly: `hud->m_pause_ui->Show(true)`; here is what concerns
// several of them. The panels' buttons are elements, too: whoever directs the match says what they do.
class MatchUIController : public Component, public OwnLook {
public:
    // Which of the panels are shown.
    enum MATCH_UI_MODE { DISABLE, MATCH_INPLAY, MATCH_REPLAY, PK_MATCH, TIME_UP, EVENT_SCENE, ZEVORI_PLAY };
    void SetMatchUIMode(MATCH_UI_MODE mode);
    MATCH_UI_MODE mode() const { return mMode; }

    static MatchUIController* Create(Node* parent = nullptr);
    // Tells the panels who plays, and for what. `match` must know its teams already. `difficulty`: that of an arena, or 0.
    void SetMatch(MatchManager_Core& match, const Palvo::HttpRequest::SMpMatchHeader& header,
        Palvo::Scenes::Shared::Match::SceneMode sceneMode, int difficulty = 0);
    const MatchTeamColors& colors() const { return mColors; }
    bool isNational() const { return m_sp_national_match; }  // whether flags stand in the place of emblems

    void SetMatch2D();      // the match is seen from above
    void CenterLoadMark();  // for the match from above, which is loaded before any panel is seen
    void SetActiveLoadMark(bool isActive) { m_loading_mark->SetActive(isActive); }
    void DrawUpdate();                            // called in every frame: takes score, clock and commentary from the core
    void DrawClock(const MTC_MatchClock& clock);  // for the clock of the coming half, which the core hasn't got yet
    void PlayCameraChangeAnim(int cam_spr);       // shows the name of this CAMERA_SPRITE, unless larger words are on the screen
    void SetPlayer2dUICamera(Camera* cam);        // the camera in whose picture names and skills follow their players
    // Shows who has the ball, over his `model`; without a model it hides the name.
    void SetPlayerNamePlate(MTC_TEAM_SIDE team_side, Node* model, int ridx);
    void HidePlayerNamePlate(MTC_TEAM_SIDE team_side);
    void ClearPlayerNamePlate();  // hides both
    // `chain_skill_id`: the skill that this one follows in a chain, or 0. `is1stChain`: whether a chain can begin with this one.
    void SetPlayerSkill2d(MTC_TEAM_SIDE team_side, Node* model, int skill_id, int chain_skill_id = 0, bool is1stChain = false);
    // Shows the player whom an event is about. Afterwards, m_ui_event_2d is to be told what has happened.
    void ShowPlayerEvent(MTC_TEAM_SIDE team_side, int ridx);
    void AddSubstitutionInfo(MTC_TEAM_SIDE team_side, int pidx_out, int pidx_in, bool goesInGoal);
    // Covers the screen for a moment; `on_blacktime` runs while nothing else is seen. A second call waits for the first.
    Routine ExecTransition(Callback<> on_blacktime, MTC_TEAM_SIDE team_side);

    void OnCreate() override { fit(); }
    void OnFrame() override;
    void Dress() override;

    // Each lies over those that come before it.
    ELEMENT(MatchUINamePlate[2], m_player_name_plate);
    ELEMENT(MatchUISkillPopup, m_skill_2d);
    ELEMENT(MatchUIMainPanel, m_main_ui);
    ELEMENT(MatchUIPKMatch, m_pk_2d);
    ELEMENT(MatchUIFormationComboPanel, m_formation_combo);
    ELEMENT(MatchUIPlayerEventScene, m_ui_event_2d);
    ELEMENT(MatchUISubstitutionPanel, m_substitution);
    ELEMENT(MatchUIPopupScore, m_score_ui);
    ELEMENT(MatchUIGamePlan, m_game_plan);
    ELEMENT(MatchUICameraChangeAnim, m_cam_chg_anim);
    ELEMENT(MatchUITextAnim, m_text_anim);
    ELEMENT(Image, m_replay_mark);
    ELEMENT(MatchUITouchPanel, m_ui_touch_2d);
    ELEMENT(MatchUINextButton, m_player_entry_ui);  // ends the scene in which the teams come in
    ELEMENT(MatchUIFormationInfoPanel, m_formation_info_panel_ui);
    ELEMENT(MatchUIVersusPanel, m_versus_ui);
    ELEMENT(MatchUIPhaseInterval, m_interval_ui);
    ELEMENT(MatchUIPausePanel, m_pause_ui);
    ELEMENT(MatchUIWinners, m_winners);
    ELEMENT(MatchUIWinners3d, m_winners_3d);
    ELEMENT(MatchUIInterlude, m_interlude);
    ELEMENT(MatchUILoadingMask, m_ui_loading_mask);
    ELEMENT(Node, m_loading_mark);

private:
    void fit();  // fits all panels into the screen
    int emblemOf(MTC_TEAM_SIDE team) const;

    MatchManager_Core* mMatch = nullptr;
    Handle<Camera> mCamera;
    MatchTeamColors mColors;
    MATCH_UI_MODE mMode = DISABLE;
    Vec2 mScreen;  // the size of the screen into which the panels have been fitted
    bool m_sp_national_match = false;
};
