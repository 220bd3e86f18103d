#include "match/camera/Trackers.h"

#include "engine/space/Vectors.h"
#include "matchcore/Pitch.h"

#include <algorithm>

constexpr float kReplayDepth = 26;  // metres from the half-way line: while its target is further, a replay's camera holds still
constexpr float kMostAside = 45;    // degrees that a replay's camera may turn to each side from the way to the goal
constexpr float kArrived = .001f;   // metres that are not worth a step
constexpr float kTooNear = 1.8f;    // metres within which a camera doesn't turn to a ball that is dribbled
constexpr float kTooNearFlying = .7f;    // metres within which it doesn't turn to a ball that flies
constexpr float kFastestDribble = .33f;  // metres a frame; what is faster flies

float MatchCameraZoomParam::GetDistanceRatio(float distance) const {
    return IsZoomDistValid() ? std::clamp((distance - m_dist_near) / (m_dist_far - m_dist_near), 0.f, 1.f) : 0;
}

float MatchCameraZoomParam::GetFovByRatio(float ratio) const {
    if (m_mid_ratio <= 0 || m_mid_ratio >= 1) return std::lerp(m_fov_near, m_fov_far, ratio);
    if (ratio < m_mid_ratio) return std::lerp(m_fov_near, m_fov_mid, ratio / m_mid_ratio);
    return std::lerp(m_fov_mid, m_fov_far, (ratio - m_mid_ratio) / (1 - m_mid_ratio));
}

void MatchCameraZoomParam::ExecZoomHokan(Camera* camera, Vec3 target) const {
    if (!camera || !IsZoomDistValid() || m_hokan_effect <= 0) return;
    Node& eye = camera->node();
    Vec3 way = target - (eye.parent() ? eye.parent()->position() : Vec3());
    float ratio = GetDistanceRatio(Vec2{way.x, way.z}.length());
    float share = MatchCameraBase::shareOf(m_hokan_effect);
    if (IsZoomFovValid()) camera->fieldOfView = std::lerp(camera->fieldOfView, GetFovByRatio(ratio), share);
    if (IsZoomPosiValid()) eye.SetLocalPosition(eye.localPosition() + (GetLocalPosByRatio(ratio) - eye.localPosition()) * share);
    if (IsZoomRotValid()) eye.SetLocalRotation(Quat::between(eye.localRotation(), Quat::euler(GetLocalRotByRatio(ratio)), share));
}

void ObjectActorTracker::OnCreate() {
    m_obj_ctrl = node().GetOrAddComponent<ObjectLookatTarget>();
    m_obj_ctrl->m_is_update = false;     // SyncRot() below turns it
    m_obj_ctrl->m_limits = {0, 180, 0};  // only sideways, but all the way round
}

void ObjectActorTracker::SetLookatObj(Node* seen) {
    m_tgt_trans_rot = seen;
    if (m_obj_ctrl) m_obj_ctrl->m_lookat_tgt = seen;
}

void ObjectActorTracker::ResetPosition() {
    if (!m_tgt_trans_mov) return;
    Vec3 there = m_tgt_trans_mov->position();
    Vec3 now = node().eulerAngles();
    node().SetPosition({there.x, node().position().y, there.z});
    node().SetEulerAngles({now.x, m_tgt_trans_mov->eulerAngles().y, now.z});
}

void ObjectActorTracker::CatchUp() {
    constexpr float kAtOnce = 1000;  // so many times as fast, it arrives within this frame
    float pace = std::exchange(s_pace, kAtOnce);
    ExecCameraUpdate();
    s_pace = pace;
}

void ObjectActorTracker::ExecCameraUpdate() {
    if (m_is_cam_disable) return;
    SyncTrans();
    SyncRot();
    SyncZoom();
}

void ObjectActorTracker::SyncTrans() {
    if (!m_tgt_trans_mov) return;
    Vec3 own = node().position();
    Vec3 way = m_tgt_trans_mov->position() - own;
    auto step = [&](float far) { return std::abs(far) > kArrived ? far * shareOf(m_hokan_pos_ratio) : 0; };
    node().SetPosition(own + Vec3(step(way.x), 0, step(way.z)));
}

void ObjectActorTracker::SyncRot() {
    float share = shareOf(m_rot_hokan_ratio);
    float most = std::min(m_max_rot_per_frame * frames(), 179.f);  // from 180 on, InterpolateAngles() turns at once
    if (m_rot_mode == LOOKAT_TGT && m_obj_ctrl) {
        // Close to a dribbler, the camera would whirl round with each of his touches. It has to follow a pass or a shot at once.
        Vec3 seen = m_obj_ctrl->LookAtPosition();
        float moved = (seen - mLastSeen).length();
        mLastSeen = seen;
        float tooNear = moved > kFastestDribble * frames() ? kTooNearFlying : kTooNear;

        Vec3 way = seen - node().position();
        if (Vec2{way.x, way.z}.length() < tooNear) return TurnWhileNear(share, most);

        m_obj_ctrl->m_rot_hokan_ratio = share;
        m_obj_ctrl->m_max_rot_per_frame = most;
        m_obj_ctrl->SyncRot();
    } else if (m_rot_mode == SYNC_MOV_TGT_ROT && m_tgt_trans_mov) {
        Vec3 now = node().eulerAngles();
        node().SetEulerAngles({now.x, InterpolateAngles(now.y, m_tgt_trans_mov->eulerAngles().y, share, most), now.z});
    }
}

void ObjectActorTracker::SyncZoom() {
    if (m_zoom_param && m_obj_ctrl) m_zoom_param->ExecZoomHokan(m_cam.get(), m_obj_ctrl->LookAtPosition());
}

void MatchReplayCamera::SetTrackingObj(Node* followed) {
    m_tgt_trans_mov_previous = m_tgt_trans_mov;
    m_tgt_trans_mov = followed;
}

void MatchReplayCamera::ResetPosition() {
    ObjectActorTracker::ResetPosition();
    if (m_tgt_trans_rot) {
        Vec3 seen = m_tgt_trans_rot->position();
        Face(node(), {seen.x, node().position().y, seen.z});
        mAhead = seen.z > 0 ? 0 : 180;
    }
    m_tgt_trans_mov_previous = nullptr;
}

void MatchReplayCamera::SyncRot() {
    ObjectActorTracker::SyncRot();

    // If the camera turned right round after a pass back or a keeper's kick, nobody would know any more which way they play.
    Vec3 angles = node().eulerAngles();
    float aside = std::remainder(angles.y - mAhead, 360.f);
    node().SetEulerAngles({angles.x, mAhead + std::clamp(aside, -kMostAside, kMostAside), angles.z});
}

// Somebody may dribble past the goal, close to its line, and shoot back: by then the camera has to face the goal. There is time for
// that, so it turns only half as fast as after a ball.
void MatchReplayCamera::TurnWhileNear(float share, float most) {
    bool isFarFromGoal = std::abs(node().position().z) < Pitch::PALVO_PENALTY_SPOT_Z;
    if (isFarFromGoal) return;  // the goal is in sight anyway

    float goalLine = mAhead == 0 ? Pitch::PALVO_PITCH_Z : -Pitch::PALVO_PITCH_Z;
    Vec3 toGoal = Vec3(0, 0, goalLine) - node().position();
    Vec3 now = node().eulerAngles();
    node().SetEulerAngles({now.x, InterpolateAngles(now.y, engine::anglesOf(toGoal).y, share / 2, most), now.z});
}

void MatchReplayCamera::ExecCameraUpdate() {
    if (m_tgt_trans_rot && std::abs(m_tgt_trans_rot->position().z) < kReplayDepth) ObjectActorTracker::ExecCameraUpdate();
}

void MatchPkCamera::ResetPosition() {
    ObjectActorTracker::ResetPosition();
    Vec3 own = node().position();
    Face(node(), {0, own.y, std::copysign(Pitch::PALVO_PITCH_Z, own.z)});
}

void MatchPkCamera::CatchUp() {
    ObjectActorTracker::CatchUp();
    ResetPosition();  // after a cut, too, it faces the goal first, and not the ball
}

void MatchPkCamera::ExecCameraUpdate() {
    if (m_is_cam_disable) return;
    bool goesWide = m_tgt_trans_rot && std::abs(m_tgt_trans_rot->position().x) > Pitch::PALVO_GOAL_MOUTH_X;
    if (goesWide) SetLookatObj(nullptr);  // from now on, the camera doesn't turn after the ball
    ObjectActorTracker::ExecCameraUpdate();
}
