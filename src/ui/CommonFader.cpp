/*
 * Starts a fade by setting the animator's flag and playing a state, then asks each frame whether
 * that state has ended, and calls back once. The animator is switched off until the first fade,
 * and play() switches it on. SyncAlpha() is separate: it copies one group's alpha to another at
 * the end of each frame.
 */
#include "ui/CommonFader.h"

#include "engine/Node.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

WIDGET(CommonFader)

// An animator without fades of its own gets the usual ones.
Animator& CommonFader::animator() const {
    auto* found = node().GetOrAddComponent<Animator>();
    if (!found->controller()) found->SetController(AnimatorController::standIn());
    return *found;
}

void CommonFader::SetAnimEnable(bool enabled) { animator().SetEnabled(enabled); }
bool CommonFader::IsOut() const { return animator().GetBool(m_anim_out_flag); }

static constexpr bool kIn = false, kOut = true;
void CommonFader::AnimIn(const Callback<>& onFinish) { play(m_fadein_anim_name, kIn, onFinish); }
void CommonFader::AnimOut(const Callback<>& onFinish) { play(m_fadeout_anim_name, kOut, onFinish); }

void CommonFader::play(const String& state, bool out, const Callback<>& onFinish) {
    node().GetOrAddComponent<GroupAlpha>();  // the animation fades by it
    animator().SetBool(m_anim_out_flag, out);
    animator().SetEnabled(true);
    animator().Play(state);
    mPlaying = state;
    mOnFinish = onFinish;
    mIsFading = true;
}

// An animator that is switched off or has gone on to another state counts as done too, so the
// callback comes even when a fade is cut short.
bool CommonFader::IsAnimPlaying() const {
    auto state = animator().state();
    return animator().enabled() && !mPlaying.empty() && state.name == mPlaying && state.normalizedTime < 1;
}

void CommonFader::OnFrame() {
    if (!mIsFading || IsAnimPlaying()) return;
    mIsFading = false;
    auto onFinish = std::exchange(mOnFinish, {});  // first, since it may begin the next fade, which has an mOnFinish of its own
    onFinish();
}

// Takes the names only; a fade under way and its callback stay with the other one.
void CommonFader::CopyFrom(const Component& other) {
    auto& from = static_cast<const CommonFader&>(other);
    m_anim_out_flag = from.m_anim_out_flag;
    m_fadein_anim_name = from.m_fadein_anim_name;
    m_fadeout_anim_name = from.m_fadeout_anim_name;
}

namespace {

struct SyncCanvasGroupAlpha : Component {
    Handle<GroupAlpha> group, target;
    // Runs late, to pick up what the frame has done to the target. If either group is gone, the
    // alpha stays as it was.
    void OnLateFrame() override {
        if (group && target) group->SetAlpha(target->alpha());
    }
};

}  // namespace

void SyncAlpha(GroupAlpha& group, GroupAlpha& target) {
    // One per node, so a second call for the same group replaces its target.
    auto* sync = group.node().GetOrAddComponent<SyncCanvasGroupAlpha>();
    sync->group = &group;
    sync->target = &target;
}
