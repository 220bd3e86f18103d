#include "match/effects/MatchSkillControll.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "match/actors/MatchBall.h"
#include "match/director/MatchManager.h"
#include "match/hud/Players.h"

void MatchCameraZevori::OnCreate() {
    m_camera = node().AddComponent<Camera>();
    m_camera->layers = 1u << kLayer;
    m_camera->clears = false;
}

void MatchCameraZevori::SetZevoriCamera(Camera& match_camera) {
    m_sync_camera = &match_camera;
    node().SetParent(&match_camera.node());
    node().SetLocalPosition({});
    node().SetLocalRotation({});
    SetActive(true);
    m_camera->stage = match_camera.stage;
    m_camera->depth = match_camera.depth + 1;
    m_camera->nearPlane = match_camera.nearPlane;
    m_camera->farPlane = match_camera.farPlane;
    OnFrame();
}

void MatchCameraZevori::OnFrame() {
    if (m_sync_camera) m_camera->fieldOfView = m_sync_camera->fieldOfView;
}

void MatchSkillControll::Init(MatchManager& match) {
    m_match_manager = &match;

    constexpr bool kIsActive = true;
    // Both are only seen in the zevori mode.
    m_zevori_camera = Node::Create("ZevoriCamera", &node(), !kIsActive)->AddComponent<MatchCameraZevori>();
    m_black_plane = Node::Create("BlackPlane", &m_zevori_camera->node(), !kIsActive);
    m_black_material = New<Material>();
    m_black_material->shader = "Palvo/Painted";
    m_black_material->transparent = true;
    m_black_material->SetColor("_Color", {0, 0, 0, 0});
    auto* renderer = m_black_plane->AddComponent<MeshRenderer>();
    renderer->materials = {m_black_material};
    renderer->mesh = New<engine::Mesh>();

    // Half a metre before the camera, and larger than its picture.
    renderer->mesh->addQuad({{-3, -3, .5f}}, {{-3, 3, .5f}}, {{3, 3, .5f}}, {{3, -3, .5f}});
}

// ---- Skills

bool MatchSkillControll::accepts(const Node* to_trans, int effect_id, const char* caller) const {
    if (m_match_manager->IsDigestSkipMode()) return false;
    if (!to_trans) logWarning("MatchSkillControll::", caller, " : to_trans is null!\n");
    else if (effect_id <= 0) logWarning("MatchSkillControll::SetSkillEffect : 3D effect_id[", effect_id, "] is invalid!\n");
    return to_trans && effect_id > 0;
}

void MatchSkillControll::showSkillPopup(bool isShown) const {
    if (m_match_manager->m_ui_ctrl) m_match_manager->m_ui_ctrl->m_skill_2d->SetActive(isShown);
}

void MatchSkillControll::SetSkillMainEffect(Node* to_trans, int effect_id, const Callback<>& on_end) {
    // The HUD has already shown the pop-up, so OnFrame() must take it away, even if no effect follows.
    if (!m_match_manager->IsDigestSkipMode()) mShowsPopup = true;
    if (!accepts(to_trans, effect_id, "SetSkillMainEffect")) return;
    showSkillPopup(false);  // so that it comes in anew
    showSkillPopup(true);
    MatchEffect::SetEffect(
        {.id = effect_id, .category = MatchEffect::MAIN_EFF, .target = to_trans, .parent = &node(), .on_end = on_end});
}

// Many skills have no effect on the ball, or on others: its id is 0.
void MatchSkillControll::SetSkillBallEffect(Node* ball, int effect_id, float life, bool is_chain) {
    auto category = is_chain ? MatchEffect::CHAIN_SKILL_BALL : MatchEffect::BALL_EFF;
    if (effect_id > 0)
        MatchEffect::SetEffect({.id = effect_id, .category = category, .target = ball, .parent = &node(), .life = life});
}

void MatchSkillControll::SetSkillCustomEffect(Node* to_trans, int effect_id) {
    if (effect_id > 0)
        MatchEffect::SetEffect({.id = effect_id, .category = MatchEffect::CUSTOM_EFF, .target = to_trans, .parent = &node()});
}

void MatchSkillControll::SetChainSkillAuraEffect(Node* to_trans, int effect_id, float life) {
    if (!accepts(to_trans, effect_id, "SetChainSkillAuraEffect")) return;
    MatchEffect::SetEffect(
        {.id = effect_id, .category = MatchEffect::CHAIN_SKILL_MAIN, .target = to_trans, .parent = &node(), .life = life});
}

// ---- The zevori mode

Routine MatchSkillControll::LoadIllusionModel(String name) {
    auto model = RORUR::Ab::Manager::LoadAsset<engine::Model>(name);
    for (int slot = 0; model && slot < ILLUSION_COUNT; ++slot) {
        Node* made = model->Instantiate(m_match_manager->m_3d_parent.get());
        if (!made) break;
        auto* illusion = made->GetOrAddComponent<MatchPlayerIllusion>();
        illusion->InitModel(made);
        made->SetActive(false);
        made->SetName(Format::text("{0}[{1}]", made->name(), slot));
        made->SetLayer(MatchCameraZevori::kLayer);
        m_player_illusion.push_back(illusion);
        co_await nextFrame();  // one model a frame, so that the picture doesn't stand still
    }
}

void MatchSkillControll::OnFrame() {
    // The pop-up stays while the match pauses for a skill, and as long as an effect of one runs. Effects are looked for rather than
    // counted, since some never begin or are cleared away.
    if (mShowsPopup && m_match_manager->m_pause_frame <= 0 && MatchEffect::instances(MatchEffect::MAIN_EFF).empty()) {
        mShowsPopup = false;
        showSkillPopup(false);
    }

    if (m_fade_frame > 0) {
        --m_fade_frame;
        CalcZevoriMode();
        bool hasFramesLeft = m_fade_frame > 0 || m_zevori_motion_frame > 0;
        if (!hasFramesLeft && m_zevori_mode == END) SetZevoriModeEnd();
        else if (!hasFramesLeft && m_zevori_mode == START) SetZevoriModeStart();  // never yet: it always stays dark for a while
    } else if (m_zevori_motion_frame > 0) {
        --m_zevori_motion_frame;
        if (m_zevori_motion_frame == 0) SetZevoriModeEnd();
    }

    ++m_illusion_frame;
}

void MatchSkillControll::SetZevoriCamera(Camera* normal_camera) {
    mLiveCamera = normal_camera;
    if (m_zevori_mode != NONE && normal_camera && m_zevori_camera) m_zevori_camera->SetZevoriCamera(*normal_camera);
}

void MatchSkillControll::SetActiveZevoriEffect(bool active, int motion_frames, int kick_pause_frames, int fade_frames) {
    if (!active) {
        m_zevori_mode = END;
        return;
    }
    if (motion_frames < 1 || IsZevoriSpeedScale()) return;  // there is no time for the mode, or it is on already

    m_zevori_motion_frame = motion_frames;
    m_kick_pause_frame = kick_pause_frames;
    m_fade_frame = fade_frames;
    m_zevori_mode = START;
    if (m_black_plane) m_black_plane->SetActive(true);
    SetZevoriCamera(mLiveCamera.get());
}

void MatchSkillControll::SetZevoriModeStart() {
    m_zevori_mode = PLAY;
    m_illusion_frame = 0;
    SetBallTrailEffect(true);
}

void MatchSkillControll::SetZevoriModeEnd() {
    if (m_black_plane) m_black_plane->SetActive(false);
    if (m_zevori_camera) m_zevori_camera->EndZevoriCamera();
    m_zevori_mode = NONE;
    SetBallTrailEffect(false);
    ClearZevoriIllusion();
}

void MatchSkillControll::CalcZevoriMode() {
    // How far the fade has gone into the dark: it goes there at the start, and comes back at the end.
    int frames = m_zevori_mode == START ? FADE_FRAME - m_fade_frame : m_zevori_mode == END ? m_fade_frame : 0;
    m_black_material->SetColor("_Color", {0, 0, 0, float(frames) / FADE_FRAME * FADE_ALPHA});
}

void MatchSkillControll::ClearZevoriIllusion() {
    for (auto& illusion : m_player_illusion)
        if (illusion) illusion->SetActive(false);
}

void MatchSkillControll::SetBallTrailEffect(bool isOn) {
    if (m_ball_trail) m_ball_trail->node().Destroy();
    MatchBall* ball = m_match_manager->GetMatchBall();
    if (!isOn || !ball) return;
    m_ball_trail = MatchEffect::SetEffect({.id = MatchEffect::c_ZEVORI_BALL_TRAIL_EFF,
        .category = MatchEffect::GIJI_ZEVORI_BALL,
        .target = ball->m_model_parent.get(),
        .parent = &node()});
    if (m_ball_trail) m_ball_trail->node().SetLayer(MatchCameraZevori::kLayer);
}
