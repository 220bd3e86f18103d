// The broadcast cameras, which turn after their target, and may zoom and travel.
#pragma once

#include "match/camera/MatchCameraBase.h"

class MatchCameraSimple : public MatchCameraBase {
public:
    float m_follow_factor = .1f;             // the share of the way to its target that it turns each frame
    Handle<Node> m_skill_tgt_pos;            // whom it looks at during a skill
    bool m_is_zoom = false;                  // whether it zooms by itself
    bool m_is_horizontal = false;            // whether it only turns sideways
    bool m_limit_y_rot = false;              // whether m_y_rot_min and m_y_rot_max hold
    float m_y_rot_min = 0, m_y_rot_max = 0;  // degrees
    float m_zoom_factor = 6;                 // how many metres it shows from bottom to top, where the target is
    // The camera looks at the target of a skill while one of these has frames left.
    int m_skill_frame = 0, m_skill_motion_frame = 0;
    float m_Z_POS_MAX = 25.5f;  // metres from the centre of the pitch: it follows the target no further towards a goal
    float m_z_max_hosei = 0;    // is added to m_Z_POS_MAX

    virtual void SetSkillFrame(int frames) { m_skill_frame = frames; }
    virtual void SetSkillMotionFrame(int frames) { m_skill_motion_frame = frames; }
    static bool IsOutOfPitchArea(Vec3 position);  // despite its name, only true beyond the ground around the pitch
    // Takes a value towards its terminus, by the share m_follow_factor of the way.
    float CalcFactor(float before_value, float terminus) const { return std::lerp(before_value, terminus, m_follow_factor); }

    void OnFrame() override;

protected:
    virtual void CalcRot();
    virtual float GetFollowFactor() const;
    virtual void CalcZoom();
    virtual void CalcSkillFrame();
    void SetTmpPos();                            // sets m_tmp_pos to the place of the present target
    void ChangeTgt(const Handle<Node>& target);  // sets m_tmp_pos to the place of this target
    bool isOnSkill() const { return m_skill_frame > 0 || m_skill_motion_frame > 0; }

    Vec3 m_tmp_pos;                   // its target, a metre above the grass
    Vec3 m_lookat_pos;                // the point that it faces while it turns towards the target
    float m_tmp_last_x_in_pitch = 0;  // for MatchCameraSpider2: the target's x when it was last no further out than m_Z_POS_MAX
};

// Zooms by what happens: open play, the penalty area, a goal, a skill.
class MatchCameraSpot : public MatchCameraSimple {
public:
    // What m_zoom_factor and m_follow_factor become in each of these situations.
    float m_zoom_normal = 48, m_zoom_penality = 16, m_zoom_goal = 24, m_zoom_skill = 5;
    float m_follow_normal = .05f, m_follow_penality = .2f, m_follow_goal = .7f, m_follow_skill = .5f;
    bool m_penality_area1 = true;                                  // whether the penalty area at +z counts
    bool m_penality_area2 = true;                                  // whether the penalty area at -z counts
    bool m_goal_area = false;                                      // whether a ball in the goal counts
    float m_penality_spot_z = 14.5f, m_penality_spot_x = 10.167f;  // metres: where the area begins, and half its width

    void ForceFollowTgt();  // goes back to the normal zoom almost at once

private:
    void CalcZoom() override;
    void updatePenaltyArea(Vec3 target);

    bool m_is_penality_area = false;
    float m_counter = 0;  // seconds since the target left the area
};

// Hangs over the middle of the pitch and travels along it.
class MatchCameraSpider2 : public MatchCameraSimple {
public:
    enum State : uint8_t { NORMAL, ZOOM_IN, ZOOM_OUT };
    static constexpr float FOLLOW_FACTOR_NORMAL = .1f, FOLLOW_FACTOR_ZOOM = .4f;
    static constexpr int CHANGE_NORMAL = 1;  // when so many frames of a skill are left, it goes back to NORMAL

    float m_move_speed = .01f;  // the share of the way to its place that it goes in a second
    float m_rot_speed = 5;      // the share of the turn to m_lookat_pos that it makes in a second
    // Where it hangs, in metres.
    float m_distance_min = 8, m_distance_max = 10;  // from the target along the pitch
    float m_pos_z_max = 12;                   // how far from the middle it goes with the target, towards the end that it films
    float m_pos_z_max_plus = 15;              // how far beyond m_Z_POS_MAX it may hang
    float m_pos_y_min = 5, m_pos_y_max = 15;  // how high
    float m_rotatable_angle_min = 15, m_rotatable_angle_max = 25;  // degrees to either side
    bool m_reverse = false;                                        // keeps on the target's -z side
    // Where on the screen the camera wants a target that is at an edge of the pitch, as shares of the screen.
    float m_subject_pos_x_max = .53f, m_subject_pos_y_max = .51f;
    float m_zoom_normal = 48, m_zoom_skill = 5;          // what m_zoom_factor becomes, without and with a skill
    float m_follow_normal = .05f, m_follow_skill = .5f;  // the share of the way there that m_zoom_factor goes each frame
    // How fast the picture zooms to m_zoom_factor, as a share each frame. Despite its name, it isn't used during a skill.
    float m_follow_factor_skill = .1f;
    State m_state = NORMAL;

    void SetSkillFrame(int frames) override;
    Quat AngleLimit(const Quat& rotation) const;
    static float LinearFunction(float x1, float y1, float x2, float y2, float x);
    // Puts its target where the camera has both places in the picture, and goes there at once.
    void ShowBoth(Vec3 one, Vec3 other);

    void OnFrame() override;
    void CatchUp() override;

private:
    float GetFollowFactor() const override;
    void CalcSkillFrame() override;
    void ZoomTgt(float follow, float zoom);
    void placeSubject();
    void LookAtTgt(bool lerp);  // `lerp`: blends the two rotations, where it otherwise turns evenly
    Vec3 placeByTarget() const;
    bool showsPlayerAt(Vec3 place) const;  // whether there is also room for a player around the place
    void Move();
    float byDepth(float least, float most) const;  // a value between both, by how far along the pitch it hangs

    float m_subject_pos_x = .5f, m_subject_pos_y = .5f;  // where on the screen the camera wants the target
    int CHANTG_ZOOM_OUT = 50;  // the camera zooms out when so many frames of the skill are left; each skill sets it
};
