#include "match/camera/Rails.h"

#include "engine/Clock.h"

#include <algorithm>
#include <numbers>

constexpr float kAcceleration = .01f;  // by how many metres a frame it gets faster in each frame
constexpr float kLeastSpeed = .01f;    // metres a frame
constexpr float kRest = .5f;           // seconds before it turns back
constexpr float kStartingWay = .1f;    // metres that the target covers before the camera sets off towards +z

// Goes from -1 to 1 as the rate does, but slows down towards both ends.
static float eased(float rate) { return std::sin(rate * std::numbers::pi_v<float> / 2); }

void MatchRailCamera::OnFrame() {
    if (m_is_cam_disable) return;
    if (m_last_move != STOP) m_interval_counter += Clock::deltaTime();
    if (m_interval_counter > kRest) {
        m_last_move = STOP;
        m_interval_counter = 0;
    }
    if (!m_tgt_pos || !m_cam) return;

    CalcSpeed();
    Vec3 target = m_tgt_pos->position();
    m_cam->fieldOfView = FovFor((target - node().position()).length(), m_zoom);

    // The camera turns to a point between the middle of the picture and the target.
    Vec3 point = m_cam->WorldToViewport(target);
    float share = shareOf(m_follow_factor);
    point.x = .5f + (point.x - .5f) * share;
    point.y = .5f + (point.y - m_target_height) * share;
    Vec3 lookAt = m_cam->ViewportToWorld(point);
    lookAt.z = std::clamp(lookAt.z, -m_Z_POS_MAX, m_Z_POS_MAX);
    Face(m_cam->node(), lookAt);
}

MatchRailCamera::MOVE_MODE MatchRailCamera::startFor(float lead) const {
    if (std::abs(lead) > m_DIST_MAX + m_foward_hosei) return lead < 0 ? MINUS : PLUS;

    // Towards -z it sets off at once, towards +z only when the target has covered some way. These limits were given so, and stay.
    float way = m_tgt_pos_z - m_tgt_pos_last2;
    if (m_tgt_pos_z < m_tgt_pos_last && way < kStartingWay) return MINUS;
    return m_tgt_pos_z > m_tgt_pos_last && way > kStartingWay * frames() ? PLUS : STOP;
}

void MatchRailCamera::CalcSpeed() {
    Vec3 place = node().position();
    m_tgt_pos_last2 = m_tgt_pos_last;
    m_tgt_pos_last = m_tgt_pos_z;
    m_tgt_pos_z = m_tgt_pos->position().z;

    if (m_move_mode == STOP) m_move_mode = startFor(m_tgt_pos_z - place.z);
    bool turnsBack = m_last_move != STOP && m_last_move != m_move_mode;
    if (turnsBack) m_move_mode = STOP;  // not before it has rested
    if (m_move_mode == STOP) return;

    // The lines from here on reckon as if the camera always went towards +z.
    float way = m_move_mode == PLUS ? 1 : -1;
    float speed = m_velocity * way;
    float ahead = (m_tgt_pos_z - place.z) * way + m_foward_hosei;

    if (ahead > 0) {
        if (speed < m_V_MAX) speed += kAcceleration * frames();
    } else {
        float room = ahead + m_DIST_MAX;                     // how far it may still go
        speed = std::min(speed, room) * (1 - shareOf(.5f));  // half as fast with each frame
        if (speed < kLeastSpeed) return StopMove();
    }

    m_velocity = speed * way;
    place.z += m_velocity * frames();
    if (place.z * way > m_Z_POS_MAX) {
        place.z = m_Z_POS_MAX * way;
        StopMove();
    }
    node().SetPosition(place);
}

void MatchRailCamera::StopMove() {
    m_velocity = m_interval_counter = 0;
    m_tgt_pos_last = m_tgt_pos_last2 = m_tgt_pos_z;
    m_last_move = std::exchange(m_move_mode, STOP);
}

void MatchRail::OnFrame() {
    if (!m_is_cam_disable && m_tgt_pos) node().SetPosition(CalcPos(node().position(), m_tgt_pos->position()));
}

Vec3 MatchRailGoalnet::CalcPos(Vec3 own, Vec3 target) const {
    constexpr float kLowest = 29.5f;  // metres: when the ball is so far out, the camera doesn't rise at all
    float x = m_X_POS_MAX * eased(std::clamp(target.x * m_X_POS_MAX_rvs, -1.f, 1.f));
    float rise = eased(std::clamp(m_Z_POS_MAX_rvs * (kLowest - std::abs(target.z)), 0.f, 1.f));
    return {std::lerp(own.x, x, shareOf(m_follow_factor)), m_base_height_y + m_additive_height_y * rise, own.z};
}

Vec3 MatchRailSimple::CalcPos(Vec3 own, Vec3 target) const {
    float z = m_Z_POS_MAX * eased(std::clamp(target.z * m_Z_POS_MAX_rvs, -1.f, 1.f));
    return {own.x, own.y, std::lerp(own.z, z, shareOf(m_follow_factor))};
}

// In each 1/30 second, the rig's place becomes ((1 - m_follow_factor) * place + m_follow_factor * wanted) * m_move_area. That is
// a step towards a place of rest nearer to the centre than the wanted one. It can be made for a frame of any length.
Vec3 MatchSpiderSimple::CalcPos(Vec3 own, Vec3 target) const {
    float step = 1 - (1 - m_follow_factor) * m_move_area;  // the share of the way that it covers
    if (step <= 0) return own;
    float rest = m_follow_factor * m_move_area / step;  // the place of rest, as a share of the wanted one
    float share = shareOf(step);
    float wantedX = m_X_POS_MAX * eased(target.x * m_X_POS_MAX_rvs);
    float wantedZ = m_Z_POS_MAX * eased(target.z * m_Z_POS_MAX_rvs);
    return {std::lerp(own.x, wantedX * rest, share), own.y, std::lerp(own.z, wantedZ * rest, share)};
}
