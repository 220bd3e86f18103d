/*
 * Overwrites camera values from a node's scale or another camera; without a source, the cameras
 * keep what they had.
 */
#include "match/camera/CameraSyncs.h"

void CameraFovSync::SyncFov() {
    // While the node is switched off, its scale doesn't count.
    if (!m_tgt_trans || !m_tgt_trans->activeInHierarchy()) return;
    Vec3 scale = m_tgt_trans->localScale();
    // A scale of 40 on the chosen axis gives 40 degrees, unclamped.
    float degrees = m_sync_type == LOCAL_SCALE_X ? scale.x : m_sync_type == LOCAL_SCALE_Y ? scale.y : scale.z;
    for (auto& camera : m_camera_list)
        if (camera) camera->fieldOfView = degrees;
}

void CameraParamSync::CopyCamera() {
    if (!m_camera || !m_target_camera) return;
    m_camera->node().SetPosition(m_target_camera->node().position());
    m_camera->node().SetRotation(m_target_camera->node().rotation());
    m_camera->fieldOfView = m_target_camera->fieldOfView;
    m_camera->viewport = m_target_camera->viewport;
}
