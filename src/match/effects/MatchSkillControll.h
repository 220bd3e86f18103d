#pragma once

#include "match/effects/MatchEffect.h"

class MatchManager;
class MatchPlayerIllusion;

// A second camera on the live one: it draws what stays bright while MatchSkillControll darkens the stadium.
class MatchCameraZevori : public Component {
public:
    static constexpr int kLayer = 9;  // has what this camera draws

    void SetZevoriCamera(Camera& match_camera);
    void EndZevoriCamera() { SetActive(false); }
    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<Camera> m_camera, m_sync_camera;
};

// Starts the effects of skills below its node, keeps the HUD's pop-up up while they run, and owns the zevori mode: for a
// moment the stadium goes dark, and the ball draws a trail.
class MatchSkillControll : public Component {
public:
    enum ZEVORI_MODE : uint8_t { NONE, START, PLAY, END };
    static constexpr int FADE_FRAME = 30;     // frames in which the stadium goes dark, or light again
    static constexpr int ILLUSION_COUNT = 5;  // after-images of a player that can be seen at once
    static constexpr float FADE_ALPHA = .8f;  // how dark it gets, from 0 to 1

    void Init(MatchManager& match);

    void SetSkillMainEffect(Node* to_trans, int effect_id, const Callback<>& on_end = {});  // on whoever uses a skill
    void SetSkillBallEffect(Node* ball, int effect_id, float life, bool is_chain);
    void SetSkillCustomEffect(Node* to_trans, int effect_id);                 // on somebody at whom a skill aims
    void SetChainSkillAuraEffect(Node* to_trans, int effect_id, float life);  // on whoever uses a chain of skills
    Routine LoadIllusionModel(String name);

    void SetZevoriCamera(Camera* normal_camera);
    // Lets the stadium go dark within `fade_frames`, and stay so for `motion_frames`. If not `active`, the fade that is on
    // leads back to the light. `kick_pause_frames` has no effect.
    void SetActiveZevoriEffect(bool active, int motion_frames, int kick_pause_frames, int fade_frames);
    void SetZevoriModeStart();  // it is dark: the ball gets its trail
    void SetZevoriModeEnd();    // it is light at once
    void CalcZevoriMode();      // makes the stadium as dark as it is in this frame of the fade
    bool IsZevoriSpeedScale() const { return m_zevori_mode == START || m_zevori_mode == PLAY; }  // whether the mode is on
    void ClearZevoriIllusion();
    void SetBallTrailEffect(bool isOn);
    ZEVORI_MODE mode() const { return m_zevori_mode; }
    float darkness() const { return m_black_material->GetColor("_Color").a; }

    void OnFrame() override;

private:
    bool accepts(const Node* to_trans, int effect_id, const char* caller) const;  // logs what is missing
    void showSkillPopup(bool isShown) const;

    MatchManager* m_match_manager = nullptr;
    Handle<Node> m_black_plane;
    Ref<Material> m_black_material;
    Handle<MatchCameraZevori> m_zevori_camera;
    Handle<Camera> mLiveCamera;
    std::vector<Handle<MatchPlayerIllusion>> m_player_illusion;
    Handle<MatchEffect> m_ball_trail;
    ZEVORI_MODE m_zevori_mode = NONE;
    int m_fade_frame = 0;           // frames until the stadium has gone dark, or light again
    int m_zevori_motion_frame = 0;  // frames for which it then stays dark
    int m_kick_pause_frame = 0;     // kept, but without effect
    int m_illusion_frame = 0;       // frames since it has gone dark; kept, but without effect
    bool mShowsPopup = false;
};
