#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"

class Animator;
class GroupAlpha;

// Plays the fades that an animator has for its node, and says when one is done.
class CommonFader : public Component {
public:
    String m_anim_out_flag = "out";  // this parameter of the animator is true while it is faded out
    String m_fadein_anim_name = "common_fade_in", m_fadeout_anim_name = "common_fade_out";

    void AnimIn(const Callback<>& onFinish = {});  // the callback of an animation that is under way is not called any more
    void AnimOut(const Callback<>& onFinish = {});
    bool IsOut() const;
    bool IsIn() const { return !IsOut(); }
    bool IsAnimPlaying() const;
    void SetAnimEnable(bool enabled);
    Animator& animator() const;

    void OnCreate() override { SetAnimEnable(false); }  // nothing plays until a fade is asked for
    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    void play(const String& state, bool out, const Callback<>& onFinish);
    String mPlaying;
    Callback<> mOnFinish;
    bool mIsFading = false;  // until mOnFinish has been called
};

// From now on, `group` is always as faded as `target`.
void SyncAlpha(GroupAlpha& group, GroupAlpha& target);
