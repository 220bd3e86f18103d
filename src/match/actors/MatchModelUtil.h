#pragma once

#include "engine/space/Skeleton.h"
#include "match/actors/MatchShadow.h"

class MatchManager_Core;

// What all models of a match have: a clip, chosen by name and shown at the frame that the director sets.
class MatchModelUtil : public Component {
public:
    // The match whose time the clips follow. Without a match they follow the clock.
    const MatchManager_Core* m_match_mng = nullptr;

    // The root of what clips move: a person's body, or the holder of the ball. Its bones are looked up now.
    void SetModelAnim(Node* root);
    Node* ModelAnim() const { return m_model_anim.get(); }
    MatchShadow* Shadow() const { return m_shadow.get(); }
    Node* ShadowTrans() const { return m_shadow ? m_shadow->ShadowTrans() : nullptr; }

    // These three only note what UpdateMotionDraw() will show. Frames are thirtieths of a second.
    void SetMotion(const String& mot_name, bool is_flip = false);
    void setMotionFrame(float frame_time) { m_motion_frame_time = frame_time / 30; }
    void setMotionFlip(bool is_flip) { m_motion_flip = is_flip; }
    void UpdateMotionDraw();                                               // gives the model the pose of its motion at this frame
    void SetPose(const String& mot_name, float frame_time, bool is_flip);  // shows this frame of a motion at once
    virtual void resetMotion();
    void Initialize() { resetMotion(); }
    void MotionStop();  // stops the MotionPlayer that may play on the same bones

    const Ref<engine::Motion>& MotionClip() const { return m_motion_clip; }
    const String& MotionName() const { return m_motion_name; }
    float MotionFrameTime() const { return m_motion_frame_time; }  // seconds
    bool MotionFlip() const { return m_motion_flip; }
    void setVisible(bool isVisible) { m_visible = isVisible; }  // hides nothing: SetActive() does
    bool isVisible() const { return m_visible; }

protected:
    void CreateShadow(float radius);
    virtual void UpdateDrawMotionClip();  // poses this kind of model; called only when there is a clip
    void Sample(float seconds);           // poses mPose, mirrored if the motion is

    Handle<Node> m_model_anim;
    Handle<MatchShadow> m_shadow;
    engine::Skeleton mSkeleton;
    engine::BonePose mPose;

private:
    void AddMotionClip();

    Ref<engine::Motion> m_motion_clip;
    String m_motion_name = "";      // the motion that is asked for
    String mClipName = "";          // the motion whose clip was looked up last
    float m_motion_frame_time = 0;  // seconds, although a `frame_time` is given in frames
    bool m_motion_flip = false, m_visible = false;
};

// Without a model, both do nothing.
void SetModelActive(MatchModelUtil* model, bool isActiveModel, bool isActiveShadow);
inline void SetModelActive(MatchModelUtil* model, bool isActive) { SetModelActive(model, isActive, isActive); }

// An after-image of a player. It plays a motion, and does nothing else.
class MatchPlayerIllusion : public MatchModelUtil {
public:
    bool m_is_finish = false;  // whether InitModel() has been called
    Handle<Node> m_base_model;

    void InitModel(Node* obj);
};
