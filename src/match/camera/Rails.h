// Rigs that travel with the target.
#pragma once

#include "match/camera/MatchCameraBase.h"

// A dolly along the touch line that speeds up and brakes, while its camera turns after the target.
class MatchRailCamera : public MatchCameraBase {
public:
    enum MOVE_MODE : uint8_t { STOP, PLUS, MINUS };
    float m_zoom = 6;             // how many metres it shows from bottom to top
    float m_follow_factor = .1f;  // the share of the target's offset on the screen that it turns each frame
    float m_foward_hosei = 4;     // how many metres it keeps ahead of the target
    float m_Z_POS_MAX = 26.5f;    // metres from the halfway line: it goes no further
    float m_V_MAX = .3f;          // metres a frame
    float m_DIST_MAX = .5f;       // metres by which its place may be wrong before it sets off
    float m_velocity = 0;         // metres a frame
    MOVE_MODE m_move_mode = STOP;

    void StopMove();
    void CatchUp() override {}  // does nothing: a camera on rails can't leap, and no restart cuts to it
    void OnFrame() override;

private:
    void CalcSpeed();
    MOVE_MODE startFor(float lead) const;

    float m_tgt_pos_z = 0, m_tgt_pos_last = 0, m_tgt_pos_last2 = 0;  // where the target is, and was in the last two frames
    MOVE_MODE m_last_move = STOP;                                    // kept so that the camera doesn't turn back at once
    float m_interval_counter = 0;                                    // seconds since it has stopped
};

// The base of the rigs below, which only move: a camera rides on them. A rig gets as far as m_X_POS_MAX and m_Z_POS_MAX metres from
// the centre, when the target is 1 / m_X_POS_MAX_rvs and 1 / m_Z_POS_MAX_rvs metres from it.
class MatchRail : public MatchCameraBase {
public:
    void OnFrame() override;

protected:
    virtual Vec3 CalcPos(Vec3 own, Vec3 target) const = 0;
};

// Behind a goal; slides to the left when the ball goes to the right.
class MatchRailGoalnet : public MatchRail {
public:
    float m_follow_factor = .35f;
    float m_base_height_y = 1.2f;     // metres over the grass while the ball is at an end of the pitch
    float m_additive_height_y = .6f;  // metres that it is higher while the ball is at the half-way line
    float m_X_POS_MAX = 2.7f, m_X_POS_MAX_rvs = -1 / 16.5f;
    float m_Z_POS_MAX_rvs = 1 / 29.5f;  // only for the height, since the rig doesn't move along the pitch

private:
    Vec3 CalcPos(Vec3 own, Vec3 target) const override;
};

// Runs along the touch line.
class MatchRailSimple : public MatchRail {
public:
    float m_follow_factor = .1f, m_Z_POS_MAX = 22.5f, m_Z_POS_MAX_rvs = 1 / 22.5f;

private:
    Vec3 CalcPos(Vec3 own, Vec3 target) const override;
};

// Hangs on wires over the pitch, and goes along and across it.
class MatchSpiderSimple : public MatchRail {
public:
    float m_follow_factor = .1f;
    float m_move_area = .8f;  // with 1 it gets to the place that it wants; with less it comes to rest nearer to the centre
    float m_Z_POS_MAX = 25.5f, m_Z_POS_MAX_rvs = 1 / 25.5f, m_X_POS_MAX = 15.5f, m_X_POS_MAX_rvs = 1 / 15.5f;

private:
    Vec3 CalcPos(Vec3 own, Vec3 target) const override;
};
