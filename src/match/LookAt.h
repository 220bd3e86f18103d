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
    float m_rot_hokan_ratio = 1;      // the share of the way that it turns in each frame
    float m_max_rot_per_frame = 180;  // degrees; from 180 on it turns all the way at once, whatever the share
    bool m_is_update = true;          // whether it turns by itself; otherwise its owner calls SyncRot

    Vec3 LookAtPosition() const { return m_lookat_tgt ? m_lookat_tgt->position() : Vec3(); }
    void SyncRot() { SyncRot(node()); }
    void SyncRot(Node& turning);  // turns another node in place of its own
    void OnLateFrame() override;
};

// Turns `from` towards `to`, the short way round: by the share `ratio` of the way, but by no more than `most` degrees. If `most`
// is 180 or more, the result is `to`.
float InterpolateAngles(float from, float to, float ratio, float most);

// Gives its node the local rotation of another, after each frame.
class ObjectRotationSync : public Component {
public:
    Handle<Node> m_tgt_trans;
    static void AddRotationSync(Node& node, Node* source) { node.GetOrAddComponent<ObjectRotationSync>()->m_tgt_trans = source; }
    void SyncRot();
    void OnLateFrame() override { SyncRot(); }
};

// Turns a yaw by the share `rate` of the way, as InterpolateAngles() does, but without a limit. Yaws go from -180 to 180 degrees.
namespace AngleSmoothly {
float Wrap180(float angle);
float CalcSmooth(float current, float target, float rate);
}  // namespace AngleSmoothly

// Turns its node all the time; degrees a second about the world's axes.
class AutoRotation : public Component {
public:
    Vec3 m_rot_spd;
    void OnLateFrame() override;
};
