#pragma once

#include "engine/space/Skeleton.h"
#include "match/LookAt.h"

// Mirrors the pose in which a person's bones stand.
class PlaysetFlipperPlayer : public Component {
public:
    bool mFlip = false;  // whether this person is to be mirrored

    void Init(Node& model);
    void SetFlipObj();  // mirrors him now. To be called once after each motion: a second call would undo the first

private:
    engine::Skeleton mSkeleton;
};

// What the two components below share: they mirror an actor of a staged scene after its motion has moved him.
// A model that was mirrored by a negative x scale gets a positive one, and its pose is mirrored instead.
class ActorFlip {
public:
    Handle<PlaysetFlipperPlayer> m_flipper;

    // While this is on, the actor is mirrored if his flipper's mFlip says so.
    void SetFlipEnable(bool isEnable) { m_is_flip_enable = isEnable; }
    void ExecFlip();

protected:
    void InitFlip(Node& model);
    bool m_is_flip_enable = false;
};

class MotionFlipper : public Component, public ActorFlip {
public:
    void OnCreate() override { InitFlip(node()); }
    void OnLateFrame() override;
};

// Turns heads towards a target, as far as a neck goes.
class PlayerHeadLookatTarget : public ObjectLookatTarget {
public:
    std::vector<Handle<Node>> obj_list;

    void OnCreate() override;
    void OnLateFrame() override;

private:
    std::vector<Quat> mTurned;  // the bones as they were left, since motions overwrite them in each frame
};

// An actor of a highlight: mirrored where the scene says so, and with his eyes on the ball.
class ZevoriMotionCtrl : public PlayerHeadLookatTarget, public ActorFlip {
public:
    bool m_sync_motion_head = false;  // once he stops looking at the ball, his head moves as the motion says

    // The bones that turn: the head's, and that of the face where it hangs on a bone of its own.
    void SetHeadNode(Node* head, Node* second = nullptr) { obj_list = {head, second}; }
    void SetActiveHeadCtrl(bool isActive) { is_head_ctrl_enable = isActive; }
    void OnCreate() override;
    void OnLateFrame() override;

private:
    bool is_head_ctrl_enable = true;
    Handle<Node> m_base_head;  // the head that the motion moves
};
