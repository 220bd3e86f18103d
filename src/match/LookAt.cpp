#include "match/LookAt.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

constexpr float kTooNear = .1f;  // metres

// std::remainder gives the short way, from -180 to 180.
float InterpolateAngles(float from, float to, float ratio, float most) {
    if (most >= 180) return to;
    return from + std::clamp(std::remainder(to - from, 360.f) * ratio, -most, most);
}

static float limited(float degrees, float limit) {
    return limit >= 180 ? degrees : std::clamp(std::remainder(degrees, 360.f), -limit, limit);
}

void ObjectLookatTarget::SyncRot(Node& turning) {
    if (!m_lookat_tgt || m_rot_mode == STOP) return;
    Vec3 way = m_lookat_tgt->position() - turning.position();
    Vec3 from = turning.localEulerAngles();
    if (way.length() < kTooNear) return;

    // The node looks at the target for a moment, so that the angles can be read as its parent sees them.
    turning.SetEulerAngles(engine::anglesOf(way));
    Vec3 to = turning.localEulerAngles();
    if (m_rot_mode == LOCAL_Y_ONLY) to = {0, to.y, 0};

    auto turned = [this](float angle, float wanted, float limit) {
        return limited(InterpolateAngles(angle, wanted, m_rot_hokan_ratio, m_max_rot_per_frame), limit);
    };
    turning.SetLocalEulerAngles(
        {turned(from.x, to.x, m_limits.x), turned(from.y, to.y, m_limits.y), turned(from.z, to.z, m_limits.z)});
}

void ObjectLookatTarget::OnLateFrame() {
    if (m_is_update) SyncRot();
}

void ObjectRotationSync::SyncRot() {
    if (m_tgt_trans) node().SetLocalRotation(m_tgt_trans->localRotation());
}

float AngleSmoothly::Wrap180(float angle) { return angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle; }

float AngleSmoothly::CalcSmooth(float current, float target, float rate) {
    current = Wrap180(current);
    target = Wrap180(target);
    // The same direction, but a full turn away: from there the way is the short one.
    if (std::abs(target - current) > 180) current += current >= 0 ? -360 : 360;
    return current + (target - current) * rate;
}

void AutoRotation::OnLateFrame() {
    if (m_rot_spd == Vec3()) return;
    Vec3 turn = m_rot_spd * Clock::deltaTime();
    node().SetRotation(Quat::euler(turn) * node().rotation());
}
