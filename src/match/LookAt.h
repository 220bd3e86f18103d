#pragma once

#include "engine/Matrix.h"
#include "engine/Node.h"

// Turns its node towards a target: at once, or a share of the way each frame.
class ObjectLookatTarget : public Component {
public:
    enum ROT_MODE : uint8_t { FULL_ROT, LOCAL_Y_ONLY, STOP };
    ROT_MODE m_rot_mode = FULL_ROT;
    Handle<Node> m_lookat_tgt;
    Vec3 m_limits = {180, 180, 180};  // degrees to each side, as seen from its parent
    float m_rot_hokan_ratio = 1;      // share of the way
    float m_max_rot_per_frame = 180;  // degrees

    void SyncRot() { SyncRot(node()); }
    void SyncRot(Node& turning);
    void OnLateFrame() override { SyncRot(); }
};

// Follows somebody over the ground and keeps its height, while it looks at somebody or turns as he does.
class ObjectActorTracker : public Component {
public:
    enum ROTATION_MODE : uint8_t { LOOKAT_TGT, SYNC_MOV_TGT_ROT };
    ROTATION_MODE m_rot_mode = LOOKAT_TGT;
    float m_hokan_pos_ratio = .15f, m_rot_hokan_ratio = .05f, m_max_rot_per_frame = 5;

    void SetTrackingObj(Node* followed) { mFollowed = followed; }
    void SetLookatObj(Node* seen) { mSeen = seen; }
    void ResetPosition();  // there at once
    void OnLateFrame() override;

private:
    void turnTo(float yaw);
    Handle<Node> mFollowed, mSeen;
};

// Turns its node all the time; degrees a second about the world's axes.
class AutoRotation : public Component {
public:
    Vec3 m_rot_spd;
    void OnLateFrame() override;
};
