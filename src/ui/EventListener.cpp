#include "ui/EventListener.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "ui/Sound.h"

namespace {

constexpr double kLongPress = .5;  // seconds
constexpr bool kDown = true, kUp = false;

// Whether the foremost thing at this point is the node or a part of it.
bool isForemost(const Node& node, Vec2 point) {
    auto hits = Canvas::hits(point);
    return !hits.empty() && hits[0]->isBelow(node);
}

}  // namespace

EventListener& EventListener::Get(Node& node, ScrollRect* list, ScrollRect* second) {
    auto* listener = node.GetOrAddComponent<EventListener>();
    if (list) listener->mLists[0] = list;
    if (list && second) listener->mLists[1] = second;
    return *listener;
}

bool EventListener::interactable() const {
    auto* control = node().GetComponent<Selectable>();
    return !control || control->usable();
}

void EventListener::press(bool down, PointerEvent& event) {
    if (!interactable()) return;
    mOnPress(down);
    if (down) mOnClickBegin(event);
    else mOnClickEnd(event);
}

void EventListener::OnPointerDown(PointerEvent& event) {
    if (mEvent) return;  // a second finger doesn't count
    mEvent = &event;
    mHeld = true;
    mFireOnClickEvt = true;
    mSwept = false;
    mLongAt = Clock::time() + kLongPress;
    auto* toggle = node().GetComponent<Toggle>();
    mWasOn = toggle && toggle->isOn();
    press(kDown, event);
}

void EventListener::OnPointerUp(PointerEvent& event) {
    if (mEvent.get() != &event) return;
    tellSwipe();
    mEvent = nullptr;
    press(kUp, event);
}

void EventListener::OnPointerClick(PointerEvent&) {
    if (mEvent || !interactable()) return;  // a second finger can click while the first one is still down
    if (mFireOnClickEvt) mOnClick();
    auto* toggle = node().GetComponent<Toggle>();
    if (toggle && toggle->isOn() != mWasOn) mOnSelect(toggle->isOn());
}

// Once the finger swipes, the touch is no click any more. The swipe is told only once.
void EventListener::tellSwipe() {
    Swipe swipe = mEvent->swipe();
    if (swipe == Swipe::None) return;
    mHeld = false;
    mFireOnClickEvt = false;
    mEvent->clicks = false;
    if (std::exchange(mSwept, true)) return;
    if (interactable()) mOnSwipe(swipe, mEvent->delta);
}

void EventListener::OnFrame() {
    if (!mEvent) return;
    tellSwipe();
    if (!mHeld || Clock::time() <= mLongAt) return;
    mHeld = false;
    mFireOnClickEvt = false;  // even if nobody listens to long presses
    mSwept = true;            // no swipe follows
    if (!mOnLongPress || !interactable()) return;
    if (!isForemost(node(), mEvent->position)) return;  // something has opened over it meanwhile

    mEvent->clicks = false;  // a button on this node isn't clicked either
    mOnLongPress();

    // The usual sound comes only if mOnLongPress() hasn't played one itself.
    if (mOnLongPressSe) mOnLongPressSe(mSeType);
    else if (!Palvo::Sound::PalvoSound::HasPlayedNow()) Palvo::Sound::PalvoSound::PlaySe(Palvo::se_sys(mSeType));
}

void EventListener::OnDisable() { mEvent = nullptr; }  // forgets the finger: nobody is told when it goes up

void EventListener::tellLists(void (Component::*hook)(PointerEvent&), PointerEvent& event) {
    for (auto& list : mLists) {
        if (!list) continue;
        for (auto& c : std::vector(list->node().components()))  // a copy, since a hook may add or remove components
            if (c->running()) engine::guarded([&] { (c.get()->*hook)(event); });
    }
}

void EventListener::OnInitializePotentialDrag(PointerEvent& event) {
    if (!drags()) return event.dragOutside(node());  // the list in which the node lies takes it
    tellLists(&Component::OnInitializePotentialDrag, event);
}

void EventListener::drag(DragState state, PointerEvent& event) {
    if (interactable()) mOnDrag(state, event);
}

void EventListener::OnBeginDrag(PointerEvent& event) {
    tellLists(&Component::OnBeginDrag, event);
    drag(DragState::Begin, event);
}

void EventListener::OnDrag(PointerEvent& event) {
    tellLists(&Component::OnDrag, event);
    mHeld = false;
    mFireOnClickEvt = false;
    drag(DragState::Dragging, event);
}

void EventListener::OnEndDrag(PointerEvent& event) {
    tellLists(&Component::OnEndDrag, event);
    drag(DragState::End, event);
}
