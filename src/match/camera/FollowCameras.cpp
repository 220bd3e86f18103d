#include "match/camera/FollowCameras.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"
#include "matchcore/Pitch.h"

using namespace engine;

namespace {

constexpr float kQuickFollow = .65f;  // GetFollowFactor() during a skill, whatever the camera's own factors are
constexpr float kPenaltyHold = .5f;   // seconds
constexpr float kNoWay = 1e-4f;       // metres: what is shorter has no direction
constexpr int kFramesASecond = 30;
constexpr float kEndZone = 15;  // metres in which the spider moves its target up the screen

// Goes a share of the way on an arc round the middle of the pitch, whose radius changes evenly.
Vec3 slerp(Vec3 from, Vec3 to, float share) {
    Vec3 axis = cross(from, to);
    float degrees = std::atan2(axis.length(), dot(from, to)) * kDegreesPerRadian;
    if (axis.length() < kNoWay) return from + (to - from) * share;
    return Quat::around(axis, degrees * share) * unit(from) * std::lerp(from.length(), to.length(), share);
}

Quat slerp(const Quat& from, const Quat& to, float share) {
    Quat turn = to * from.inverse();
    // With a negative w, the turn is more than half a circle. Then the other way round is shorter.
    Vec3 axis = Vec3(turn.x, turn.y, turn.z) * (turn.w < 0 ? -1.f : 1.f);
    float degrees = 2 * std::atan2(axis.length(), std::abs(turn.w)) * kDegreesPerRadian;
    return Quat::around(axis, degrees * share) * from;
}

}  // namespace

bool MatchCameraSimple::IsOutOfPitchArea(Vec3 position) { return !Pitch::isInsideStadium(position); }

void MatchCameraSimple::OnFrame() {
    if (m_is_cam_disable) return;
    CalcRot();
    CalcSkillFrame();
    if (m_is_zoom) CalcZoom();
    if (!m_limit_y_rot) return;
    Vec3 angles = node().eulerAngles();
    node().SetEulerAngles({angles.x, std::clamp(angles.y, m_y_rot_min, m_y_rot_max), angles.z});
}

void MatchCameraSimple::ChangeTgt(const Handle<Node>& target) {
    if (!target) return;
    m_tmp_pos = target->position();
    m_tmp_pos.y = 1;
}

void MatchCameraSimple::SetTmpPos() { ChangeTgt(isOnSkill() ? m_skill_tgt_pos : m_tgt_pos); }

float MatchCameraSimple::GetFollowFactor() const { return isOnSkill() ? kQuickFollow : m_follow_factor; }

void MatchCameraSimple::CalcRot() {
    SetTmpPos();
    if (!m_cam || IsOutOfPitchArea(m_tmp_pos)) return;
    float bound = m_Z_POS_MAX + m_z_max_hosei;
    if (std::abs(m_tmp_pos.z) > bound) m_tmp_pos.z = std::copysign(bound, m_tmp_pos.z);
    else m_tmp_last_x_in_pitch = m_tmp_pos.x;

    // The target belongs in the middle of the picture, at m_target_height. The camera makes a share of the turn that this takes.
    Vec3 point = m_cam->WorldToViewport(m_tmp_pos);
    float share = shareOf(GetFollowFactor());
    point.x = .5f + (point.x - .5f) * share;
    point.y = m_is_horizontal ? point.y : .5f + (point.y - m_target_height) * share;
    m_lookat_pos = m_cam->ViewportToWorld(point);
    if (m_is_horizontal) m_lookat_pos.y = m_cam->node().position().y;
    Face(node(), m_lookat_pos);
}

void MatchCameraSimple::CalcZoom() {
    if (!m_cam || IsOutOfPitchArea(m_tmp_pos)) return;
    float wanted = FovFor((m_lookat_pos - node().position()).length(), m_zoom_factor);
    m_cam->fieldOfView = std::lerp(m_cam->fieldOfView, wanted, shareOf(GetFollowFactor()));
}

void MatchCameraSimple::CalcSkillFrame() {
    if (m_skill_frame > 0) --m_skill_frame;
    else if (m_skill_motion_frame > 0) --m_skill_motion_frame;
}

// ---- Spot

void MatchCameraSpot::updatePenaltyArea(Vec3 target) {
    bool atEnd = (m_penality_area1 && target.z > m_penality_spot_z) || (m_penality_area2 && target.z < -m_penality_spot_z);
    bool isIn = atEnd && std::abs(target.x) < m_penality_spot_x;
    if (isIn) {
        m_is_penality_area = true;
        m_counter = 0;
    } else if (m_is_penality_area) {
        // The target has left the area, but still counts as being there for a moment.
        m_counter += Clock::deltaTime();
        m_is_penality_area = m_counter < kPenaltyHold;
    }
}

void MatchCameraSpot::CalcZoom() {
    if (!m_cam || !m_tgt_pos) return;
    Vec3 target = m_tgt_pos->position();
    updatePenaltyArea(target);
    bool inGoal = m_goal_area && Pitch::IsPosGoalArea_XZ(target);
    auto [zoom, follow] = m_skill_frame > 0    ? std::pair{m_zoom_skill, m_follow_skill}
                          : inGoal             ? std::pair{m_zoom_goal, m_follow_goal}
                          : m_is_penality_area ? std::pair{m_zoom_penality, m_follow_penality}
                                               : std::pair{m_zoom_normal, m_follow_normal};
    if (m_zoom_factor != zoom) {
        m_follow_factor = follow;
        m_zoom_factor = std::lerp(m_zoom_factor, zoom, shareOf(follow));
    }
    MatchCameraSimple::CalcZoom();
}

void MatchCameraSpot::ForceFollowTgt() {
    if (!m_cam || !m_tgt_pos) return;
    m_follow_factor = .99f;  // the share of the way that CalcFactor() and CalcZoom() go
    m_zoom_factor = CalcFactor(m_zoom_factor, m_zoom_normal);
    MatchCameraSimple::CalcZoom();
}

// ---- Spider

float MatchCameraSpider2::LinearFunction(float x1, float y1, float x2, float y2, float x) {
    return x1 == x2 ? y1 : y1 + (y2 - y1) * (x - x1) / (x2 - x1);
}

float MatchCameraSpider2::GetFollowFactor() const { return isOnSkill() ? kQuickFollow : m_follow_factor_skill; }

void MatchCameraSpider2::SetSkillFrame(int frames) {
    if (frames < 1) return;  // without a frame, the zoom would never end
    m_state = ZOOM_IN;
    m_skill_frame = frames;
    CHANTG_ZOOM_OUT = int(float(frames) * .2f);  // in the last fifth
    m_follow_factor = FOLLOW_FACTOR_ZOOM;
}

void MatchCameraSpider2::CalcSkillFrame() {
    // The frames of the skill run out first, and then those of its motion, if it has any. The later ones end the zoom.
    bool isMotion = m_skill_frame < 1;
    int& left = isMotion ? m_skill_motion_frame : m_skill_frame;
    if (left < 1) return;
    bool endsZoom = isMotion || m_skill_motion_frame < 1;

    // In a short skill, CHANTG_ZOOM_OUT equals CHANGE_NORMAL. Then NORMAL must win, or the camera would travel no more.
    if (endsZoom && left == CHANGE_NORMAL) {
        m_follow_factor = FOLLOW_FACTOR_NORMAL;
        m_state = NORMAL;
    } else if (endsZoom && left == CHANTG_ZOOM_OUT) {
        m_state = ZOOM_OUT;
    }
    --left;
}

void MatchCameraSpider2::OnFrame() {
    if (!m_cam || !m_tgt_pos) return;
    CalcSkillFrame();
    bool zoomsIn = m_state == ZOOM_IN;  // ends before the skill does, to zoom out again
    ChangeTgt(zoomsIn ? m_skill_tgt_pos : m_tgt_pos);
    ZoomTgt(zoomsIn ? m_follow_skill : m_follow_normal, zoomsIn ? m_zoom_skill : m_zoom_normal);
    LookAtTgt(m_state != NORMAL);
    if (m_state == NORMAL) Move();
}

void MatchCameraSpider2::ZoomTgt(float follow, float zoom) {
    if (m_zoom_factor != zoom) {
        m_follow_factor_skill = follow;
        m_zoom_factor = std::lerp(m_zoom_factor, zoom, shareOf(follow));
    }
    CalcZoom();
}

// The nearer the target is to a touchline, the further from the middle of the picture the camera wants to have it. Close to the
// end of the pitch that lies behind the camera, the target shall also be higher up in the picture.
void MatchCameraSpider2::placeSubject() {
    Vec3 target = m_tgt_pos->position();
    if (std::abs(target.z) >= m_Z_POS_MAX + 1) return;          // a metre beyond the camera's reach, all stays as it was
    float endBehind = target.z > node().position().z ? -1 : 1;  // the end of the pitch behind the camera: 1 at +z, else -1
    float sideways = target.x * endBehind;                      // seen from the other end, left and right change places
    m_subject_pos_x = .5f + (m_subject_pos_x_max - .5f) * sideways / Pitch::PALVO_PITCH_X;
    float zoneBegins = m_Z_POS_MAX - kEndZone;
    float towardsEnd = std::clamp(target.z * endBehind, zoneBegins, m_Z_POS_MAX);
    // From the middle of the picture, where this zone begins, to m_subject_pos_y_max, where it ends.
    m_subject_pos_y = LinearFunction(m_Z_POS_MAX, m_subject_pos_y_max, zoneBegins, .5f, towardsEnd);
}

void MatchCameraSpider2::LookAtTgt(bool lerp) {
    // The camera looks no further out than the place where the target has left its reach.
    if (std::abs(m_tmp_pos.z) > m_Z_POS_MAX)
        m_tmp_pos = {m_tmp_last_x_in_pitch, m_tmp_pos.y, std::copysign(m_Z_POS_MAX, m_tmp_pos.z)};
    else m_tmp_last_x_in_pitch = m_tmp_pos.x;

    Vec3 point = m_cam->WorldToViewport(m_tmp_pos);
    placeSubject();
    bool isInPlace = point.x == m_subject_pos_x;  // then the look point stays, until the target moves sideways
    if (!isInPlace) {
        point.x = std::lerp(m_subject_pos_x, point.x, m_follow_factor);
        if (!m_is_horizontal) point.y = std::lerp(m_subject_pos_y, point.y, m_follow_factor);
        m_lookat_pos = m_cam->ViewportToWorld(point);
    }

    Vec3 way = m_lookat_pos - node().position();
    if (way.length() < kNoWay) return;

    // A new look point lies only a part of the way to the target: m_follow_factor tells how much. The camera may turn further than
    // to this point, but no further than to the target. One that stays is never passed, or the camera would swing ever wider.
    float upToTarget = isInPlace ? 1 : 1 / std::max(m_follow_factor, .01f);
    float share = std::min(frames() / kFramesASecond * m_rot_speed, upToTarget);
    Quat wanted = Quat::euler(anglesOf(way));
    Quat turned = lerp ? Quat::between(node().rotation(), wanted, share) : slerp(node().rotation(), wanted, share);
    Vec3 angles = turned.euler();
    node().SetEulerAngles({angles.x, angles.y, 0});
}

// `least` at the -z end and `most` at the +z end, evenly between them. With m_reverse, the ends change places.
float MatchCameraSpider2::byDepth(float least, float most) const {
    float perMetre = (m_reverse ? least - most : most - least) / (2 * m_Z_POS_MAX);
    float inMiddle = (least + most) / 2;
    return perMetre * node().position().z + inMiddle;
}

// After a cut, the spider is at its place at once: it would take too long to travel there.
void MatchCameraSpider2::CatchUp() {
    if (!m_cam || !m_tgt_pos) return;
    node().SetPosition(placeByTarget());
    m_lookat_pos = m_tgt_pos->position();  // or it might turn back to what it saw before the cut
    Face(node(), m_lookat_pos);
    MatchCameraBase::CatchUp();
}

bool MatchCameraSpider2::showsPlayerAt(Vec3 place) const {
    constexpr float kRoom = .12f;  // between the place and each edge, as a share of the picture
    Vec3 seen = m_cam->WorldToViewport(place);
    bool isBeforeCamera = seen.z > 0;
    float fromMiddle = std::max(std::abs(seen.x - .5f), std::abs(seen.y - .5f));
    return isBeforeCamera && fromMiddle < .5f - kRoom;
}

// The spider keeps its distance from the target. So it goes back when the target does, and sees more to both sides. The target lies
// halfway between the two places at first, and goes back metre by metre until both are in the picture.
void MatchCameraSpider2::ShowBoth(Vec3 one, Vec3 other) {
    float metreBack = m_reverse ? -1 : 1;
    Vec3 target = (one + other) * .5f;
    target.z = std::clamp(target.z, -m_Z_POS_MAX, m_Z_POS_MAX);  // the spider looks no further out

    for (; std::abs(target.z) < Pitch::PALVO_PITCH_Z; target.z += metreBack) {
        m_tgt_pos->SetPosition(target);
        CatchUp();
        if (showsPlayerAt(one) && showsPlayerAt(other)) return;

        // Neither place is nearer to an edge than the other when the camera faces halfway between their directions.
        Vec3 eye = node().position();
        Vec3 halfway = unit(one - eye) + unit(other - eye);
        target.x = eye.x + halfway.x / halfway.z * (target.z - eye.z);
    }
}

Vec3 MatchCameraSpider2::placeByTarget() const {
    // All but the result is reckoned as if the spider kept to the +z side of the target.
    float side = m_reverse ? -1 : 1;
    float target = m_tgt_pos->position().z * side;
    float furthest = m_Z_POS_MAX + m_pos_z_max_plus;
    // The distance is m_distance_min while the target is at the -z end, and m_distance_max a quarter of the pitch further on.
    // From there it goes on growing.
    float offset = m_distance_min + (m_Z_POS_MAX + target) * 2 * (m_distance_max - m_distance_min) / m_Z_POS_MAX;
    float followed = std::max(target, -m_pos_z_max);  // towards -z, the spider goes no further with the target
    bool isBeyondReach = target > m_Z_POS_MAX;        // then the spider hangs as far out as it may
    float wanted = isBeyondReach ? furthest : std::min(followed + offset, furthest);
    return {0, byDepth(m_pos_y_min, m_pos_y_max), wanted * side};
}

void MatchCameraSpider2::Move() {
    node().SetPosition(slerp(node().position(), placeByTarget(), std::min(1.f, m_move_speed * frames() / kFramesASecond)));
}

Quat MatchCameraSpider2::AngleLimit(const Quat& rotation) const {
    // Beyond the ends of the pitch, byDepth() goes on, and may fall below 0.
    float allowed = std::abs(byDepth(m_rotatable_angle_min, m_rotatable_angle_max));
    Vec3 angles = rotation.euler();
    float straight = m_reverse ? 0 : 180;  // the angle at which it looks along the pitch
    float off = std::remainder(angles.y - straight, 360.f);
    constexpr float kTurnsBack = .2f;  // the share of what is too much that it turns back at once
    angles.y += (std::clamp(off, -allowed, allowed) - off) * kTurnsBack;
    return Quat::euler(angles);
}
