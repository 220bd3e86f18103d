#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

#include <vector>

class Node;

// A finger that goes so far from where it came down is dragging.
constexpr float kDragThreshold = 20;  // canvas units: about 30 pixels of a phone that is 1080 wide

enum class Swipe : int { None = -1, Up, Dn, Lft, Rgt };

// One finger from its press to its release, and what lies under it. Positions are in canvas units.
class PointerEvent : public Object {
public:
    int id = 0;
    Vec2 pressPosition, position;
    Vec2 delta;                   // how far the finger has moved since the last frame
    Vec2 scroll;                  // how far the mouse wheel was turned, in notches
    Handle<Node> hit;             // the foremost node under the finger
    Array<Handle<Node>> hovered;  // `hit` and those above it in the tree
    Handle<Node> rawPressTarget;  // the foremost node when the finger went down
    Handle<Node> pressTarget;     // the node that took the press; none once that was let go
    Handle<Node> dragTarget;
    bool dragging = false;
    bool useDragThreshold = true;  // false for what follows the smallest movement, as a slider does
    bool clicks = true;            // a release where it was pressed counts as a click

    void letGo();  // whoever was pressed isn't any more, and gets no click: the finger is there for something else
    void dragOutside(const Node& inner);  // leaves the drag to the nearest node around this one that takes drags
    void dragInstead(Node& node);         // called in OnBeginDrag() by a node that leaves the drag to this one
    // Which way the finger has been swept: fast in the last frame, and farther than `distance` from where it came down.
    Swipe swipe(float distance = 100) const;
};

// The buttons of a mouse are fingers of their own. While Alt is held, the left one is the AltButton.
enum MouseButton : int { LeftButton = -1, MiddleButton = -2, RightButton = -3, AltButton = -4 };

// A finger as the device reports it.
struct Touch {
    enum Phase : uint8_t { Began, Moved, Stationary, Ended, Cancelled };
    int id;
    Phase phase;
    Vec2 position, delta;
};

// Back is the phone's key that leads back. Erase takes away what stands before the caret, Delete what stands behind it. All marks
// the whole text.
enum class Key : uint8_t { Back, Erase, Enter, Left, Right, Delete, Home, End, All };

// What an input method is about to type, and may still change.
struct Composition {
    String text;
    int caret;   // how many letters stand before the caret; -1 when all do
    int chosen;  // how many behind the caret are being exchanged for others; -1 when none are
};

// Takes what people type.
class Typist {
public:
    virtual void OnType(const String& text) = 0;
    virtual void OnCompose(const Composition&) {}
    virtual void OnKey(Key key) = 0;
    virtual void OnLeave() = 0;                // people type elsewhere from now on
    virtual Rect caret() const { return {}; }  // where the next letter will stand on the canvas

protected:
    ~Typist() = default;
};

// What people do with the device. The window or a test reports it; the next frame passes it on.
class Input {
public:
    static void touch(int id, Touch::Phase phase, Vec2 position);
    static void scroll(Vec2 position, Vec2 notches);
    static void key(Key key);
    static void type(const String& text);
    static void compose(const Composition& composition);
    static void SetMultiTouch(bool on);  // while it is off, only the first finger counts

    static const std::vector<Touch>& touches();  // the touches of this frame
    static bool pressed(Key key);                // whether the key went down in this frame; Key::Back counts when it is let go

    static void SetTypist(Typist* typist);  // whom the keys are sent to; nullptr when nobody types
    static bool isTyping();
    static Rect caret();  // where the next letter will stand; empty when nobody types

    static void dispatch();  // called by the frame loop
};
