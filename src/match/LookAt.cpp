#include "match/LookAt.h"

#include "engine/Clock.h"

#include <numbers>

constexpr float kDegrees = 180 / std::numbers::pi_v<float>, kTooNear = .1f;

// The short way, from -180 to 180.
static float shortest(float degrees) { return degrees - 360 * std::round(degrees / 360); }

static float approach(float from, float to, float ratio, float most) {
    if (most >= 180) return to;
    return from + std::clamp(shortest(to - from) * ratio, -most, most);
}

static float limited(float degrees, float limit) { return limit >= 180 ? degrees : std::clamp(shortest(degrees), -limit, limit); }

static Vec3 anglesOf(Vec3 way) {
    return {-std::atan2(way.y, Vec2{way.x, way.z}.length()) * kDegrees, std::atan2(way.x, way.z) * kDegrees, 0};
}

void ObjectLookatTarget::SyncRot(Node& turning) {
    if (!m_lookat_tgt || m_rot_mode == STOP) return;
    Vec3 way = m_lookat_tgt->position() - turning.position(), from = turning.localEulerAngles();
    if (way.length() < kTooNear) return;
    turning.SetEulerAngles(anglesOf(way));
    Vec3 to = turning.localEulerAngles();
    if (m_rot_mode == LOCAL_Y_ONLY) to = {0, to.y, 0};
    auto turned = [&](float Vec3::*axis) {
        return limited(approach(from.*axis, to.*axis, m_rot_hokan_ratio, m_max_rot_per_frame), m_limits.*axis);
    };
    turning.SetLocalEulerAngles({turned(&Vec3::x), turned(&Vec3::y), turned(&Vec3::z)});
}

void ObjectActorTracker::turnTo(float yaw) {
    Vec3 now = node().eulerAngles();
    node().SetEulerAngles({now.x, approach(now.y, yaw, m_rot_hokan_ratio, m_max_rot_per_frame), now.z});
}

void ObjectActorTracker::ResetPosition() {
    if (!mFollowed) return;
    Vec3 there = mFollowed->position(), now = node().eulerAngles();
    node().SetPosition({there.x, node().position().y, there.z});
    node().SetEulerAngles({now.x, mFollowed->eulerAngles().y, now.z});
}

void ObjectActorTracker::OnLateFrame() {
    Vec3 own = node().position();
    if (mFollowed) {
        Vec3 way = mFollowed->position() - own;
        node().SetPosition(own + Vec3(way.x, 0, way.z) * m_hokan_pos_ratio);
    }
    if (m_rot_mode == SYNC_MOV_TGT_ROT && mFollowed) turnTo(mFollowed->eulerAngles().y);
    if (m_rot_mode == LOOKAT_TGT && mSeen) turnTo(anglesOf(mSeen->position() - node().position()).y);
}

void AutoRotation::OnLateFrame() {
    if (m_rot_spd == Vec3()) return;
    Vec3 turn = m_rot_spd * Clock::deltaTime();
    node().SetRotation(Quat::euler(turn) * node().rotation());
}
