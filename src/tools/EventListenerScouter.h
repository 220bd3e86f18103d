#pragma once

#include "ui/EventListener.h"

// Tells in short marks what the fingers on a listener do, and which nodes have to do with them: "✓" is the listener's own node,
// "C" a child of it, "X" another one, and "-" none.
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
    std::vector<ClickNode> mOnClickEvts;

    // A finger, and the mark of each node that has to do with it.
    Ref<PointerEvent> mEvtDataCache;
    String evtPtrCurCast;        // the foremost node under the finger; "!" when there is none
    String evtPtrDrag;           // the node that is dragged; any other than the listener's own is an "X"
    String evtPtrPress;          // the same for the node that took the press
    String evtRawPtrPress;       // the foremost node when the finger went down
    String evtSysIsPointerOver;  // "✓" when there is any node under the finger, else "☓"
    String evtSysRayCast;        // "✓" when the listener's own node is one of those under the finger, else "☓"
    String mDbg;                 // the names of all these nodes

    // Each of these notes what the listener has just told.
    void ClickInspector();
    void LongPressInspector();
    void SwipeInspector(Swipe way);
    void DragInspector(EventListener::DragState state);
    void PointerDnInspector();
    void PointerUpInspector();

    void EventSystemInspector(const Node& node);  // sets the marks of the nodes; `node` is the listener's own
    void CleanUp();                               // forgets the presses that are over
    String summary() const;

    static String IsMeOrChildStr(const Node& me, const Node* other);

private:
    int mDownIdx = 0;
    bool mWasOver = false;
};
