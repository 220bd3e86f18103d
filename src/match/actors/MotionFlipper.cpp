/*
 * Mirrors actors and turns their heads once a motion has set the bones. InitFlip trades a negative
 * x scale for a flag, by which ExecFlip later mirrors the pose. ZevoriMotionCtrl does both in one
 * late frame, mirroring first.
 */
#include "match/actors/MotionFlipper.h"

#include "matchcore/Bones.h"

void PlaysetFlipperPlayer::Init(Node& model) { mSkeleton = engine::Skeleton(model, kAnimatedBones); }

void PlaysetFlipperPlayer::SetFlipObj() {
    engine::BonePose pose = mSkeleton.read();
    mSkeleton.mirror(pose);
    mSkeleton.write(pose);
}

// A second call finds the scale positive and leaves mFlip alone.
void ActorFlip::InitFlip(Node& model) {
    m_flipper = model.GetOrAddComponent<PlaysetFlipperPlayer>();
    m_flipper->Init(model);
    Vec3 scale = model.localScale();
    if (scale.x >= 0) return;
    m_flipper->mFlip = !m_flipper->mFlip;  // not just true: mirrored twice, he looks as before
    model.SetLocalScale({-scale.x, scale.y, scale.z});
}

void ActorFlip::ExecFlip() {
    if (m_flipper && m_flipper->mFlip) m_flipper->SetFlipObj();
}

void MotionFlipper::OnLateFrame() {
    if (m_is_flip_enable) ExecFlip();
}

void PlayerHeadLookatTarget::OnCreate() {
    m_limits = {20, 80, 50};  // to nod, to turn and to tilt the head
    m_max_rot_per_frame = 5;
}

void PlayerHeadLookatTarget::OnLateFrame() {
    // With the turns forgotten, the next look begins from the motion's pose.
    if (!m_lookat_tgt) return mTurned.clear();
    for (size_t i = 0; i < obj_list.size(); ++i) {
        Node* head = obj_list[i].get();
        bool beginsToLook = i == mTurned.size();
        // A missing head gets an entry too, so that mTurned keeps the indices of obj_list.
        if (beginsToLook) mTurned.push_back(head ? head->localRotation() : Quat());
        if (!head) continue;
        // Undoes what the motion wrote, so that SyncRot goes on from the last turn.
        head->SetLocalRotation(mTurned[i]);
        SyncRot(*head);
        mTurned[i] = head->localRotation();
    }
}

void ZevoriMotionCtrl::OnCreate() {
    InitFlip(node());
    m_base_head = node().FindBelow("Head");
    PlayerHeadLookatTarget::OnCreate();
}

void ZevoriMotionCtrl::OnLateFrame() {
    if (m_is_flip_enable) ExecFlip();
    if (is_head_ctrl_enable) return PlayerHeadLookatTarget::OnLateFrame();
    if (!m_sync_motion_head || !m_base_head) return;
    // Runs after ExecFlip, so a mirrored actor's heads take the mirrored rotation.
    for (auto& head : obj_list)
        if (head) head->SetLocalRotation(m_base_head->localRotation());
}
