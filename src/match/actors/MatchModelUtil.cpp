/*
 * Shows a named clip on a model at a given moment. Setters note the name, the time and the flip;
 * UpdateMotionDraw() looks up the clip when needed, samples it into mPose and writes that to the
 * bones. SetModelAnim() must come first, as without a root nothing is drawn.
 */
#include "match/actors/MatchModelUtil.h"

#include "engine/Log.h"
#include "matchcore/Bones.h"
#include "matchcore/HistoryDataLoader.h"

void MatchModelUtil::SetModelAnim(Node* root) {
    m_model_anim = root;
    mSkeleton = root ? engine::Skeleton(*root, kAnimatedBones) : engine::Skeleton();
    // Starts from the pose that the bones have now.
    mPose = mSkeleton.read();
}

void MatchModelUtil::CreateShadow(float radius) {
    m_shadow = node().GetOrAddComponent<MatchShadow>();
    m_shadow->SetRadius(radius);
}

void MatchModelUtil::SetMotion(const String& mot_name, bool is_flip) {
    m_motion_name = mot_name;
    m_motion_flip = is_flip;
}

void MatchModelUtil::SetPose(const String& mot_name, float frame_time, bool is_flip) {
    // Must also come before the setters, because it clears the name, the time and the flip.
    resetMotion();  // so that a player doesn't blend from his last pose into this one
    SetMotion(mot_name, is_flip);
    setMotionFrame(frame_time);
    UpdateMotionDraw();
}

void MatchModelUtil::UpdateMotionDraw() {
    if (!m_model_anim) return;
    if (mClipName != m_motion_name || !m_motion_clip) AddMotionClip();  // a missing clip may have come by now
    // A negative time means that the motion is still to come: at frame -15, which is -.5 seconds,
    // the clip is looked up but the model keeps its pose.
    bool hasBegun = m_motion_frame_time >= 0;
    if (m_motion_clip && hasBegun) UpdateDrawMotionClip();
}

void MatchModelUtil::AddMotionClip() {
    auto* info = HistoryDataLoader::GetMotionInfo(m_motion_name);
    m_motion_clip = info ? info->mot_data : nullptr;
    // Compared before mClipName is overwritten. A missing clip is looked up again at each draw,
    // but the warning comes only the first time.
    bool isNew = mClipName != m_motion_name;
    mClipName = m_motion_name;
    if (m_motion_clip || !isNew || m_motion_name.empty()) return;
    logWarning(info ? "MOTION LOAD EXIST ANIM FAILED : " : "MOTION INFO NOT EXIST : ", m_motion_name, ".anim");
}

void MatchModelUtil::Sample(float seconds) {
    mSkeleton.sample(*m_motion_clip, seconds, mPose);
    if (m_motion_flip) mSkeleton.mirror(mPose);
}

void MatchModelUtil::UpdateDrawMotionClip() {
    Sample(m_motion_frame_time);
    mSkeleton.write(mPose);
}

void MatchModelUtil::resetMotion() {
    m_motion_clip = nullptr;
    // Clears both names, so the next motion counts as new even if it is the same one. The bones
    // keep their pose until then.
    m_motion_name = mClipName = "";
    m_motion_frame_time = 0;
    m_motion_flip = false;
    if (m_model_anim) m_model_anim->SetLocalPosition({});
}

void MatchModelUtil::MotionStop() {
    if (auto* player = m_model_anim ? m_model_anim->GetComponent<MotionPlayer>() : nullptr) player->Stop();
}

void SetModelActive(MatchModelUtil* model, bool isActiveModel, bool isActiveShadow) {
    if (!model) return;
    if (model->Shadow()) model->Shadow()->SetShadowActive(isActiveShadow);
    if (model->ModelAnim()) model->ModelAnim()->SetActive(isActiveModel);
    model->SetActive(isActiveModel);
}

void MatchPlayerIllusion::InitModel(Node* obj) {
    if (obj) {
        m_base_model = obj;
        if (Node* shadow = obj->Find("shadow")) shadow->SetActive(false);
        SetModelAnim(obj);
    }
    // Set without a model too; such an illusion has no root, so UpdateMotionDraw() leaves it at
    // once.
    m_is_finish = true;
}
