/*
 * Plays one part of a moving picture by setting the span, moment and speed that AEImage goes by.
 * Pausing starts the part through PlayAnimation and then sets the speed to 0, so span, loop and
 * callback are ready for going on. OnFrame hands the callback over once, when the end is reached.
 */
#include "ui/layered/XguiAECtrl.h"

#include "api/Layered.h"
#include "engine/ui/Element.h"

WIDGET(XguiAECtrl)

void XguiAECtrl::PlayAnimation(AmimeType type, const Callback<>& onFinish) {
    mType = type;
    auto* part = m_AnimeParam.find([type](auto& p) { return p.type == type; });
    SetPlayedSpan(part ? part->start : 0, part ? part->end : duration());
    SetPlayTime(playInTime());
    playSpeed = 1;
    // The entry's own flag wins over the type: a LOOP entry with `loop` false plays once.
    playLoop = part ? part->loop : type == LOOP || type == LOOP_SUB;
    autoPlay = true;
    mOnFinish = onFinish;
}

void XguiAECtrl::PauseAnimation(AmimeType type, const Callback<>& onFinish) {
    PlayAnimation(type, onFinish);
    playSpeed = 0;
}

void XguiAECtrl::PauseAnimation(AmimeType type, float time, const Callback<>& onFinish) {
    PauseAnimation(type, onFinish);
    // Only the start moves: a part from 2 to 5 seconds, paused at 3, keeps 3 to 5.
    SetPlayedSpan(time, playOutTime());
    SetPlayTime(time);
    PlayUpdate();  // so that this frame shows it already
}

void XguiAECtrl::PauseAnimationLastFrame(AmimeType type) {
    PauseAnimation(type, Callback<>(mOnFinish));  // keeps the callback; a copy, since mOnFinish itself is replaced on the way
    SetPlayTime(playOutTime());
}

void XguiAECtrl::Replace(const String& id) {
    // An unknown id leaves the present picture.
    if (auto* clip = m_AEList.find(id)) SetSourceClip(*clip);
}

void XguiAECtrl::OnFrame() {
    AEImage::OnFrame();
    if (!end()) return;
    Callback<> finished = std::exchange(mOnFinish, {});  // first, since the callback may play the next part
    finished();
}

void XguiAECtrl::CopyFrom(const Component& other) {
    AEImage::CopyFrom(other);
    auto& from = static_cast<const XguiAECtrl&>(other);
    m_AnimeParam = from.m_AnimeParam;
    m_AEList = from.m_AEList;
}
