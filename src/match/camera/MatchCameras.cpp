#include "match/camera/MatchCameras.h"

#include "engine/space/PostEffects.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/DynamicChoice.h"
#include "match/camera/FollowCameras.h"
#include "match/director/MatchManager.h"
#include "match/stadium/StadiumController.h"

using enum CAMERA_TYPE;
using Palvo::se_match;

namespace {

constexpr int m_CAM_REMAIN_BEFORE_OUTOFPLAY = 5;    // steps before play stops in which no other camera is chosen
constexpr float kNearPlane = .3f, kFarPlane = 400;  // metres
constexpr float kVignette = .4f;                    // how dark the corners of the picture get, from 0 to 1

// The round of the camera button. The last row is for all other cameras.
struct Choice {
    CAMERA_TYPE from, to;
    MatchCameras::MatchCameraSystemMode mode;
    se_match sound;
    MatchUICameraChangeAnim::CAMERA_SPRITE sprite;
};
constexpr Choice kChoices[] = {
    {CONSTANT_LONG, CONSTANT_MID, MatchCameras::ConstantCamera, se_match::CTRL_CAMERA_MODE2, MatchUICameraChangeAnim::MIDDLE},
    {CONSTANT_MID, CENTER_L, MatchCameras::DynamicCamera, se_match::CTRL_CAMERA_MODE3, MatchUICameraChangeAnim::DYNAMIC},
    {CONSTANT_SPIDER, CONSTANT_LONG, MatchCameras::ConstantCamera, se_match::CTRL_CAMERA_MODE1, MatchUICameraChangeAnim::NORMAL},
    {INVALID, CONSTANT_SPIDER, MatchCameras::ConstantCamera, se_match::CTRL_CAMERA_MODE1, MatchUICameraChangeAnim::SPIDER},
};

bool isSetPiece(CAMERA_TYPE type) {
    return type == KICK_OFF || type == GK || type == CK || type == FK || type == PK_INPLAY || type == THROW_IN;
}

bool isOutOfPlay(int step) {
    auto* history = HistoryDataLoader::GetCachedHistory(step);
    return history && history->isOutOfPlay();
}

}  // namespace

void MatchCameras::Init(MatchManager& match, MatchUIController& hud) {
    mMatch = &match;
    mHud = &hud;
    for (int type = 0; type < int(MAX); ++type) m_cam_list.push_back(MakeMatchCamera(CAMERA_TYPE(type), node()));
    for (auto* camera : node().GetComponentsInChildren<MatchCameraBase>(Node::kWithInactive)) m_cam_founded.push_back(camera);
    for (auto* tracker : node().GetComponentsInChildren<ObjectActorTracker>(Node::kWithInactive))
        m_pl_cam_list.push_back(tracker);
    m_lookat_tgt_of_replay_camera = Node::Create("ReplayLookAt", &node());
    ExecCameraChange(m_default_camera_type);
}

void MatchCameras::OnFrame() {
    if (mMatch) MatchCameraBase::s_pace = float(mMatch->GetCurrentMatchSpeedRate_Ext());
}

void MatchCameras::OnDestroy() { MatchCameraBase::s_pace = 1; }

// ---- Which is live

MatchCameraBase* MatchCameras::cameraOf(CAMERA_TYPE type) const {
    return size_t(type) < m_cam_list.size() ? m_cam_list[size_t(type)].get() : nullptr;
}

Camera* MatchCameras::camera() const {
    if (m_event_scene_cam) return m_event_scene_cam.get();
    return m_current_normal_cam ? m_current_normal_cam->m_cam.get() : nullptr;
}

void MatchCameras::goLive() {
    Camera* live = camera();
    if (!live) return;

    live->stage = mMatch->m_3d_parent;
    live->nearPlane = kNearPlane;
    live->farPlane = kFarPlane;
    live->background = {0, 0, 0, 1};
    live->SetEnabled(true);

    auto* post = live->node().GetOrAddComponent<PostEffects>();
    post->SetEnabled(mPostProcess || mVignette);
    post->grades = mPostProcess;
    post->vignette = mVignette ? kVignette : 0;

    if (m_grass) live->node().GetOrAddComponent<StadiumCameraInfo>()->SyncGrass(*m_grass);
    MatchLodCtrl::ChangeCamera(live);
    mHud->SetPlayer2dUICamera(live);
    onCameraChange(live);
}

void MatchCameras::ExecCameraChange(CAMERA_TYPE target) {
    if (m_current_normal_cam) m_current_normal_cam->m_cam->SetEnabled(false);
    m_current_normal_cam = cameraOf(target);
    m_current_camera_type = m_current_normal_cam ? target : INVALID;
    if (!m_event_scene_cam) goLive();
}

void MatchCameras::SetSceneCamera(Camera* sceneCamera) {
    if (Camera* before = camera()) before->SetEnabled(false);
    m_event_scene_cam = sceneCamera;
    goLive();
}

void MatchCameras::SetGrass(const Ref<Material>& grass) {
    m_grass = grass;
    goLive();
}

void MatchCameras::SetPostProcessActive(bool isActive, bool vignette) {
    mVignette = vignette;
    mPostProcess = isActive;
    goLive();
}

void MatchCameras::RequestCameraChange(int priority, CAMERA_TYPE target) {
    if (priority < m_SystemMode) return;
    ExecCameraChange(target);
    CheckCameraModeFromZoom(target);
}

void MatchCameras::ChangeCameraSystemMode(MatchCameraSystemMode mode, CAMERA_TYPE default_type) {
    setSystemMode(mode, default_type);
    RequestCameraChange(mode, default_type);
}

void MatchCameras::setSystemMode(MatchCameraSystemMode mode, CAMERA_TYPE default_type) {
    m_SystemMode = mode;
    m_default_camera_type = default_type;
}

int MatchCameras::GetCurrentPlayingStep() const {
    return mMatch->getHistManager().GetCurrentPlayingStep(HISTORY_BUFFER_SOURCE_ID_CALC, GET_HIST_STEP_TYPE::LAST);
}

void MatchCameras::UpdateCameraLivingTime() {
    m_last_cam_chg_hist_step = GetCurrentPlayingStep();
    m_cam_duration = GetCameraDuration(m_current_camera_type);
}

void MatchCameras::RequestCameraChange_HistoryFirst() {
    if (mMatch->IsDigestOn()) return setSystemMode(UnchangeableCamera, CONSTANT_TOP);  // MatchManager has put it live already
    setSystemMode(ConstantCamera, CONSTANT_LONG);
    RequestCameraChange_History();
}

// In open play, the live camera gives way once its time is over. The kicks of a shoot-out all have the same one.
void MatchCameras::RequestCameraChange_History() {
    if (mMatch->IsMatchPlayModeReplay()) {
        bool isCameraWaiting = m_req_replay_cam_change != MTC_OUTOFPLAY_INVALID;
        if (isCameraWaiting) m_is_replay_playset_start = true;
        return;
    }

    int lived = GetCurrentPlayingStep() - m_last_cam_chg_hist_step;
    bool shootOut = mMatch->IsPkMatchPhase();
    bool isTimeOver = lived >= m_cam_duration;

    if (isTimeOver) {
        if (m_current_camera_type == PK_BATTLE) return;  // a shoot-out's camera stays until another one is asked for
        if (!shootOut && m_SystemMode == DynamicCamera) return ChangeDynamicCamera();
        if (!shootOut) return RequestCameraChange(ConstantCamera, m_default_camera_type);
    } else {
        bool isNew = lived == 0 || lived == 1;  // the live camera was chosen in this step or the one before
        // In a shoot-out, the dynamic mode doesn't wait until the live camera's time is over.
        bool changesEarly = lived > 1 && shootOut && m_SystemMode == DynamicCamera;
        if (!isNew && !changesEarly) return;
    }

    // With a camera that has just been chosen, and in a shoot-out, the trackers begin anew at their player.
    PlayerCameraResetPos();
    if (shootOut) RequestCameraChange(ConstantCamera, PK_BATTLE);
}

void MatchCameras::ChangeDynamicCamera() {
    if (m_SystemMode != DynamicCamera) return;
    int step = GetCurrentPlayingStep();
    int duration = m_cam_duration;  // for how many steps the live camera was to stay

    RequestCameraChange(DynamicCamera, m_default_camera_type);  // live until another one is chosen, below or in a later step
    int lived = step - m_last_cam_chg_hist_step;
    bool isCameraTimed = m_last_cam_chg_hist_step >= 0 && m_current_normal_cam;  // there may be none yet
    bool isTooEarly = isCameraTimed && lived < duration;

    // Near its end, the match has too few steps left for another camera.
    bool endsBefore = step + duration >= HistoryDataLoader::GetCachedHistoryLength();
    if (step < 0 || isTooEarly || duration <= 0 || endsBefore) return;

    // The next camera is chosen by where the ball goes in as many steps. If play stops in one of them, the default camera stays.
    std::vector<STAGE_AREA> prediction_stg_area;
    for (int i = 1; i <= duration; ++i) {
        if (isOutOfPlay(step + i)) return;
        if (auto* coming = HistoryDataLoader::GetCachedHistory(step + i)) {
            Vec3 place = coming->playsetResult.posInfo.positionG;
            prediction_stg_area.push_back(GetStageArea(place.x, place.z));
        }
    }

    bool stopsSoon = false;
    for (int i = 0; i < m_CAM_REMAIN_BEFORE_OUTOFPLAY; ++i) stopsSoon |= isOutOfPlay(step + duration + i);

    CAMERA_TYPE target = ChooseDynamicCamera(prediction_stg_area);
    RequestCameraChange(DynamicCamera, target);
    UpdateCameraLivingTime();
    if (stopsSoon) m_cam_duration += m_CAM_REMAIN_BEFORE_OUTOFPLAY;
    else if (m_current_camera_type == m_last_dynamic_cam) m_cam_duration = 1;  // the same one again: the next step chooses anew
    m_last_dynamic_cam = target;
}

CAMERA_TYPE MatchCameras::restartCamera() const {
    switch (m_req_restart_cam_change) {
        case MTC_RESTART_KICKOFF: return KICK_OFF;
        case MTC_RESTART_THROWIN: return THROW_IN;
        case MTC_RESTART_CORNERKICK:
            if (!ball()) return CK;
            return ball()->position().x < 0 ? CK_R : CK_L;  // the one across the pitch from the corner
        case MTC_RESTART_GOALKICK: return GK;
        case MTC_RESTART_FREEKICK: return FK;
        case MTC_RESTART_PENALTYKICK: return PK_INPLAY;
        case MTC_RESTART_MATCHEND: return CONSTANT_LONG;
        default: return m_default_camera_type;
    }
}

// The ball has been put somewhere else, and no camera is to be seen swinging after it.
void MatchCameras::catchUp() {
    for (auto& rig : m_cam_founded) rig->CatchUp();
}

// Until the kicker's scene begins, the cameras would go on tracking somebody else: the one who was fouled, or the last kicker of
// a shoot-out.
void MatchCameras::trackKicker() {
    const HistoryRing& steps = mMatch->getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_CALC);
    // The kick is the first step of the new stretch of play.
    const PALVO_MatchHistory* penalty = steps.findHistoryWithStep(steps.getOldestStep());
    if (!penalty) return;

    MTC_MatchPlayerIndex kicker = penalty->matchContext.mainContext.mainActor.mpIdx;
    if (!kicker.isValid()) return;
    MTC_TEAM_SIDE team = penalty->matchContext.teamSide[kicker.pos_side];
    SetCameraMovePos(mMatch->GetMatchPlayer(team, kicker.ridx)->bip());
}

void MatchCameras::RequestCameraChange_Restart() {
    MTC_RESTART_ID kind = m_req_restart_cam_change;
    if (kind == MTC_RESTART_PENALTYKICK) trackKicker();
    PlayerCameraResetPos();
    catchUp();
    bool playGoesOn = kind >= MTC_RESTART_KICKOFF && kind <= MTC_RESTART_PENALTYKICK;  // all but the end of the match
    if (playGoesOn) CheckChangeCameraZoomInDigest();

    // A kick of a shoot-out gets its camera when its playset begins.
    bool isShootOut = kind == MTC_RESTART_PENALTYKICK && mMatch->IsPkMatchPhase();
    if (!isShootOut) RequestCameraChange(ConstantCamera, restartCamera());

    UpdateCameraLivingTime();
    m_last_dynamic_cam = INVALID;
    m_req_restart_cam_change = MTC_RESTART_INVALID;
}

// Looks from behind the pass towards the goal that was attacked: at the ball, when it is played, and at the one who is offside.
CAMERA_TYPE MatchCameras::aimAtOffside() {
    const MTC_MatchPlayerIndex& offender = mMatch->getWorkMatch().outofplayInfo.foulPlayer;
    CAMERA_TYPE type = offender.pos_side == MTC_POSITION_SIDE_RIGHT ? SPIDER_1 : SPIDER_2;
    const HistoryRing& replayed = mMatch->getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_REPLAY);

    if (const PALVO_MatchHistory* pass = replayed.findHistoryForOffsideKick()) {
        SetCameraLookatPos(m_lookat_tgt_of_replay_camera.get());
        auto& spider = dynamic_cast<MatchCameraSpider2&>(*cameraOf(type));
        spider.ShowBoth(pass->objectPosInfoSet.ball.start.posG, pass->player(offender).start.posG);
    }

    return type;
}

void MatchCameras::RequestCameraChange_Replay(MTC_OUTOFPLAY_ID kind) {
    PlayerCameraResetPos();
    CAMERA_TYPE target = kind == MTC_OUTOFPLAY_OFFSIDE ? aimAtOffside() : REPLAY;
    catchUp();
    RequestCameraChange(ConstantCamera, target);
    UpdateCameraLivingTime();
    m_last_dynamic_cam = INVALID;
    m_req_replay_cam_change = MTC_OUTOFPLAY_INVALID;
    m_is_replay_playset_start = false;
}

void MatchCameras::OnChangeMatchCameraBtn() {
    if (!mMatch->IsDigestOn() && !mMatch->IsMatchPlayModeReplay()) OnCameraChangeFixDyn();
}

void MatchCameras::OnCameraChangeFixDyn() {
    const Choice* choice = kChoices;
    while (choice->from != m_default_camera_type && choice->from != INVALID) ++choice;
    ChangeCameraSystemMode(choice->mode, choice->to);
    mMatch->PlayMatchCheerSE(choice->sound);
    mHud->PlayCameraChangeAnim(choice->sprite);
}

// ---- Sounds

void MatchCameras::PlayDynamicCameraSE() { mMatch->PlayMatchCheerSE(se_match::CTRL_CAMERA_MODE3); }

void MatchCameras::PlayCameraSEByState() {
    if (m_SystemMode == UnchangeableCamera) return;
    for (auto& choice : kChoices) {
        // The dynamic mode has one row, whichever its default camera is.
        bool isInForce = m_SystemMode == DynamicCamera ? choice.mode == DynamicCamera : choice.to == m_default_camera_type;
        if (isInForce) return mMatch->PlayMatchCheerSE(choice.sound);
    }
}

void MatchCameras::CheckChangeCameraZoomInDigest() {
    if (!mMatch->IsDigestSkipMode()) mMatch->PlayMatchCheerSE(se_match::CTRLL_CAMERA_ZOOM);
}

void MatchCameras::CheckCameraModeFromZoom(CAMERA_TYPE target) {
    if (target != m_last_camera_type && isSetPiece(m_last_camera_type)) PlayCameraSEByState();
    m_last_camera_type = target;
}

// ---- Targets

Node* MatchCameras::ball() const {
    MatchBall* model = mMatch->GetMatchBall();
    return model ? model->m_trans_ball_model.get() : nullptr;
}

bool MatchCameras::IsCameraMoveTgtChange_BallKick(CAMERA_TYPE type) {
    return type != PK_INPLAY && type != PK_BATTLE && type != THROW_IN;
}

void MatchCameras::SetCameraLookatPos(Node* target) {
    for (auto& rig : m_cam_founded) rig->m_tgt_pos = target;
    for (auto& tracker : m_pl_cam_list) tracker->SetLookatObj(target);
}

void MatchCameras::SetCameraMovePos(Node* target) {
    for (auto& tracker : m_pl_cam_list) tracker->SetTrackingObj(target);
}

void MatchCameras::PlayerCameraResetPos() {
    for (auto& tracker : m_pl_cam_list) tracker->ResetPosition();
    SetCameraLookatPos(ball());
}

void MatchCameras::SetReplayCameraLookatPos(float x, float z) {
    if (!m_lookat_tgt_of_replay_camera) return;
    m_lookat_tgt_of_replay_camera->SetPosition({x, m_lookat_tgt_of_replay_camera->position().y, z});
    SetReplayCameraLookatTrans(m_lookat_tgt_of_replay_camera.get());
}

void MatchCameras::SetReplayCameraLookatTrans(Node* target) {
    for (auto& tracker : m_pl_cam_list)
        if (dynamic_cast<MatchReplayCamera*>(tracker.get())) tracker->SetLookatObj(target);
}

void MatchCameras::SetSkillCameraFrame(Node* target, int frames) {
    auto* live = dynamic_cast<MatchCameraSimple*>(m_current_normal_cam.get());
    if (!live) return;
    live->SetSkillFrame(frames);
    live->m_skill_tgt_pos = target;
}

void MatchCameras::SetSkillCameraMotionFrame(int frames) {
    if (auto* live = dynamic_cast<MatchCameraSimple*>(m_current_normal_cam.get())) live->SetSkillMotionFrame(frames);
}
