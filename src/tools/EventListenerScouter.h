#pragma once

#include "ui/EventListener.h"

// Tells in short marks what the fingers on a listener do, and whom they are over: "✓" is the listener's own node, "C" a child of
// it, "X" another one, and "-" nobody; "!" is a finger over no node at all.
class EventListenerScouter {
public:
    // A text that is there for half a second.
    struct Mark {
        void set(const String& text);
        String text() const;

    private:
        String mText;
        double mUntil = 0;
    };
    // A press. Its number is shown for a second after its begin, and again after its end.
    struct ClickNode {
        int mIdx;
        double mBeginTimer = -1, mEndTimer = -1;  // when that second is over; -1 until there is one
        String beginState() const;                // red when the press has not ended within its first second
        String endState() const;
    };

    Mark dragState, swipeState, longPressState, clickState, pressState, pntEnterState, pntExitState;
    String evtPtrCurCast, evtPtrDrag, evtPtrPress, evtRawPtrPress, evtSysIsPointerOver, evtSysRayCast, mDbg;
    std::vector<ClickNode> mOnClickEvts;
    Ref<PointerEvent> mEvtDataCache;

    void ClickInspector();
    void LongPressInspector();
    void SwipeInspector(Swipe way);
    void DragInspector(EventListener::DragState state);
    void PointerDnInspector();
    void PointerUpInspector();
    void EventSystemInspector(const Node& node);  // the targets of mEvtDataCache, as seen from this node
    void CleanUp();
    String summary() const;

    static String IsMeOrChildStr(const Node& me, const Node* other);

private:
    int mDownIdx = 0;
    bool mWasOver = false;
};
