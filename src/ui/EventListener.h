#pragma once

#include "engine/engine.h"
#include "engine/ui/Pointer.h"

class ScrollRect;
class Selectable;
class Toggle;

// What fingers do on a node beyond a button's click: a long press, a drag, a swipe. After one of these, a touch is no click.
class EventListener : public Component {
public:
    enum class DragState : int { Begin, Dragging, End };
    using SwipeState = Swipe;

    // The listener of the node, made if it has none yet. Drags on the node also move the lists that are given here. A listener
    // without such lists, mOnDrag and mOnSwipe leaves drags to the list in which the node lies.
    static EventListener& Get(Node& node, ScrollRect* list = nullptr, ScrollRect* second = nullptr);

    Callback<> mOnClick;
    Callback<> mOnLongPress;       // called when it has been held for half a second; no click follows
    Callback<int> mOnLongPressSe;  // called with mSeType at a long press; if it is not set, that sound plays
    Callback<bool> mOnPress;       // gets true when the finger comes down, false when it goes up
    Callback<PointerEvent&> mOnClickBegin, mOnClickEnd;  // the two moments of mOnPress, with the finger itself
    Callback<bool> mOnSelect;  // for a toggle on this node: called when a finger switches it, but not when code does
    Callback<DragState, PointerEvent&> mOnDrag;
    Callback<SwipeState, Vec2> mOnSwipe;  // called once a touch, with how far the finger went in the last frame
    int mSeType = 2;                      // SE_SYSTEM_OK
    bool mFireOnClickEvt = false;         // whether the touch may still end in mOnClick

    bool interactable() const;  // whether the control on this node can be used

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnInitializePotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    bool drags() const { return mOnDrag || mOnSwipe || mLists[0]; }
    void tellLists(void (Component::*hook)(PointerEvent&), PointerEvent& event);
    void press(bool down, PointerEvent& event);
    void drag(DragState state, PointerEvent& event);
    void tellSwipe();

    Handle<ScrollRect> mLists[2];
    Ref<PointerEvent> mEvent;  // the finger that is on the node
    double mLongAt = 0;        // when the touch becomes a long press
    bool mHeld = false;        // whether the touch may still become a long press
    bool mSwept = false;       // whether a swipe has been told, or can't come any more
    bool mWasOn = false;       // whether the toggle was on when the finger came down
};
