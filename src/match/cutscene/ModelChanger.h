#pragma once

#include "engine/Node.h"

class MatchHumanModelUtil;
class ZevoriMotionCtrl;

// Makes a figure of a highlight look like a player of the match, and later like another one.
class ModelChanger : public Component {
public:
    // `motion` turns the figure's head, and is told of the new head.
    void CopyModelFromPlayer(const MatchHumanModelUtil& player, ZevoriMotionCtrl* motion = nullptr);
};

// Gives its model the pose of another one with the same skeleton.
class ModelMotionSync : public Component {
public:
    Handle<Node> m_target_model;
    bool m_is_global_pos = false;    // whether it also stands where the other one does
    bool m_is_realtime_sync = true;  // takes the pose in every frame; otherwise only when SyncModel() is called

    void SyncModel();
    void OnLateFrame() override;
};
