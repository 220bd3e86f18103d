// Components that give cameras the values of something else, after each frame.
#pragma once

#include "engine/space/Camera.h"

// Motions have no track for a field of view, so a node's scale stands for it.
class CameraFovSync : public Component {
public:
    enum SYNC_TYPE : uint8_t { LOCAL_SCALE_X, LOCAL_SCALE_Y, LOCAL_SCALE_Z };
    std::vector<Handle<Camera>> m_camera_list;
    Handle<Node> m_tgt_trans;
    SYNC_TYPE m_sync_type = LOCAL_SCALE_X;

    void SyncFov();
    void OnLateFrame() override { SyncFov(); }
};

// Copies place, field of view and viewport of one camera to another, by default that of its own node.
class CameraParamSync : public Component {
public:
    Handle<Camera> m_target_camera, m_camera;

    void CopyCamera();
    void OnCreate() override { m_camera = node().GetComponent<Camera>(); }
    void OnLateFrame() override { CopyCamera(); }
};
