#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/String.h"

class Node;
class PointerEvent;

namespace engine {

struct ComponentType;
class ElementBase;
class Layout;
class Lifecycle;
class Visual;

}  // namespace engine

// A part of a node. Its hooks (OnCreate and so on) are called by the frame loop, and by nobody else. A class whose base has the
// same hook must call that one too, if both are to run. The functions of Component are in Node.cpp.
class Component : public Object {
public:
    Node& node() const { return *mNode; }
    bool enabled() const { return mEnabled; }
    void SetEnabled(bool enabled);
    void SetActive(bool active);               // switches its node
    bool running() const { return mRunning; }  // whether it is enabled, created, and on an active node
    bool isVisual() const;
    bool handles(int call) const;  // `call` is a FrameCall or a PointerCall

    void Destroy();  // this component alone, at the end of the frame
    void DestroyNow();

    RunningRoutine StartRoutine(Routine routine);
    RunningRoutine StartRoutine(const String& name, Routine routine);
    void StopRoutine(const String& name);
    void StopAllRoutines();

    virtual void OnCreate() {}  // called once, within the call that creates the component or first activates it
    virtual void OnEnable() {}
    virtual void OnStart() {}  // called once, before the first OnFrame and before anything is drawn
    virtual void OnFixedFrame() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool) {}
    virtual void OnFocus(bool) {}
    virtual void OnQuit() {}

    // What a finger does. The node under the finger gets it or, if none of its components has the hook, the nearest parent with
    // one that has. There, all components with the hook are called.
    virtual void OnPointerDown(PointerEvent&) {}
    virtual void OnPointerUp(PointerEvent&) {}
    virtual void OnPointerClick(PointerEvent&) {}
    virtual void OnInitializePotentialDrag(PointerEvent&) {}  // the finger has come down, and may drag
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}
    virtual void OnScroll(PointerEvent&) {}

    // A message of the phone's services, or of an animation, to a method by name; false when there is no such method.
    virtual bool OnMessage(const String& /*method*/, const String& /*argument*/) { return false; }

    // For a clone: copies what the original was set up with, but nothing that came about while the game ran.
    virtual void CopyFrom(const Component&) {}
    // Called once all nodes are cloned. Where the original has a link to one of them, the clone takes that node's copy().
    virtual void CopyLinks(const Component&) {}

protected:
    Component() = default;

private:
    friend class ::Node;
    friend class engine::ElementBase;
    friend class engine::Lifecycle;
    Node* mNode = nullptr;
    const engine::ComponentType* mType = nullptr;
    engine::ElementBase* mElements = nullptr;  // the ELEMENT declared last, which leads to the one before
    int mCalls[3] = {-1, -1, -1};              // for each FrameCall, where it stands in the frame loop's list; -1: not there
    bool mEnabled = true, mCreated = false, mRunning = false, mStarted = false, mStartQueued = false;
};

namespace engine {

enum FrameCall : uint8_t { FixedFrame, Frame, LateFrame };
// Its numbers go on after those of FrameCall, since both are bits of ComponentType::calls.
enum PointerCall : uint8_t { PointerDown = 3, PointerUp, PointerClick, PotentialDrag, BeginDrag, Drag, EndDrag, Scroll };

// What the engine knows of a component class: how to make one, and which hooks it really has.
struct ComponentType {
    Component* (*make)();
    void* (*cast)(Component*);  // nullptr when it is of another class
    uint16_t calls;             // a bit for each FrameCall and PointerCall
    bool visual;                // whether it derives from Visual
};

// Which hooks a class has.
template <class T>
constexpr uint16_t callsOf() {
    using Step = void (Component::*)();
    using Touch = void (Component::*)(PointerEvent&);
    // The type of &T::OnFrame names the class that declares the hook. If that is Component, T has none of its own. If the hook is
    // private, its address can't be taken at all, so that T must have declared it.
#define CALL(bit, Kind, hook) (requires { requires std::is_same_v<decltype(&T::hook), Kind>; } ? 0 : 1 << bit)
    return CALL(FixedFrame, Step, OnFixedFrame) | CALL(Frame, Step, OnFrame) | CALL(LateFrame, Step, OnLateFrame) |
           CALL(PointerDown, Touch, OnPointerDown) | CALL(PointerUp, Touch, OnPointerUp) |
           CALL(PointerClick, Touch, OnPointerClick) | CALL(PotentialDrag, Touch, OnInitializePotentialDrag) |
           CALL(BeginDrag, Touch, OnBeginDrag) | CALL(Drag, Touch, OnDrag) | CALL(EndDrag, Touch, OnEndDrag) |
           CALL(Scroll, Touch, OnScroll);
#undef CALL
}

// None for a class that is abstract or needs arguments.
template <class T>
Component* makeComponent() {
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) return new T();
    else return nullptr;
}

template <class T>
void* castComponent(Component* component) {
    return dynamic_cast<T*>(component);
}

template <class T>
inline constexpr ComponentType kComponentType = {
    &makeComponent<T>, &castComponent<T>, callsOf<T>(), std::is_base_of_v<Visual, T>};

}  // namespace engine

inline bool Component::isVisual() const { return mType->visual; }
inline bool Component::handles(int call) const { return mType->calls & (1 << call); }
