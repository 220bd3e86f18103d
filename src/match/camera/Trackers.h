// Cameras that ride along with a player or the ball while they look at something else.
#pragma once

#include "match/LookAt.h"
#include "match/camera/MatchCameraBase.h"

// Zooms a tracker's camera, and moves it on the tracker, by the distance to what the tracker looks at.
class MatchCameraZoomParam : public Component {
public:
    float m_dist_far = 0, m_dist_near = 0;               // metres
    float m_fov_far = 0, m_fov_mid = 0, m_fov_near = 0;  // degrees
    Vec3 m_local_pos_far, m_local_pos_near, m_local_rot_far, m_local_rot_near;
    float m_mid_ratio = 0;        // where between near and far m_fov_mid holds, from 0 to 1; 0 leaves it out
    float m_hokan_effect = .15f;  // the share of the way to these values that it goes in each frame

    void ExecZoomHokan(Camera* camera, Vec3 target) const;
    float GetDistanceRatio(float distance) const;
    float GetFovByRatio(float ratio) const;
    Vec3 GetLocalPosByRatio(float ratio) const { return m_local_pos_near + (m_local_pos_far - m_local_pos_near) * ratio; }
    Vec3 GetLocalRotByRatio(float ratio) const { return m_local_rot_near + (m_local_rot_far - m_local_rot_near) * ratio; }
    bool IsZoomDistValid() const { return 0 < m_dist_near && m_dist_near < m_dist_far; }
    bool IsZoomFovValid() const { return 0 < m_fov_near && m_fov_near < 360 && 0 < m_fov_far && m_fov_far < 360; }
    bool IsZoomPosiValid() const { return m_local_pos_far != m_local_pos_near; }
    bool IsZoomRotValid() const { return m_local_rot_far != m_local_rot_near; }
};

// Follows somebody over the ground and keeps its height, while it looks at somebody or turns as he does.
class ObjectActorTracker : public MatchCameraBase {
public:
    enum ROTATION_MODE : uint8_t { LOOKAT_TGT, SYNC_MOV_TGT_ROT };
    ROTATION_MODE m_rot_mode = LOOKAT_TGT;
    float m_hokan_pos_ratio = .15f;         // the share of the way that it goes in each frame
    float m_rot_hokan_ratio = .05f;         // the share of the turn that it makes in each frame
    float m_max_rot_per_frame = 5;          // degrees
    Handle<ObjectLookatTarget> m_obj_ctrl;  // turns it towards whom it looks at
    Handle<MatchCameraZoomParam> m_zoom_param;

    virtual void SetTrackingObj(Node* followed) { m_tgt_trans_mov = followed; }
    virtual void SetLookatObj(Node* seen);
    virtual void ResetPosition();  // puts it over whom it follows, and turns it as he stands
    virtual void ExecCameraUpdate();

    void CatchUp() override;
    void OnCreate() override;
    void OnLateFrame() override { ExecCameraUpdate(); }

protected:
    void SyncTrans();
    virtual void SyncRot();
    // Called in place of a turn to what it looks at, while that is too near. `share` and `most` are those of InterpolateAngles().
    virtual void TurnWhileNear(float /*share*/, float /*most*/) {}
    void SyncZoom();

    Handle<Node> m_tgt_trans_mov;  // whom it follows
    Handle<Node> m_tgt_trans_rot;  // at what it looks

private:
    Vec3 mLastSeen;  // the place that it looked at a frame ago
};

// The camera of a replay: it begins facing what it looks at, and keeps looking towards that end of the pitch. It holds still while
// its target is close to a goal line or behind it.
class MatchReplayCamera : public ObjectActorTracker {
public:
    Handle<Node> m_tgt_trans_mov_previous;  // whom it followed before; ResetPosition() forgets him

    void SetTrackingObj(Node* followed) override;
    void ResetPosition() override;
    void ExecCameraUpdate() override;

protected:
    void SyncRot() override;
    void TurnWhileNear(float share, float most) override;  // to the goal

private:
    float mAhead = 0;  // degrees: the direction along the pitch in which it looks, 0 towards +z and 180 towards -z
};

// Begins facing the goal, however the kicker stands, and doesn't turn after a ball that goes wide.
class MatchPkCamera : public ObjectActorTracker {
public:
    void ResetPosition() override;
    void CatchUp() override;
    void ExecCameraUpdate() override;
};
