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

// A part of a node. The frame loop calls the hooks, nobody else does; a hook replaces its base's unless it calls it.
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

    // What a finger does on this node or, where nobody nearer takes it, below. Every component of the node is told.
    virtual void OnPointerDown(PointerEvent&) {}
    virtual void OnPointerUp(PointerEvent&) {}
    virtual void OnPointerClick(PointerEvent&) {}
    virtual void OnInitializePotentialDrag(PointerEvent&) {}
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}
    virtual void OnScroll(PointerEvent&) {}

    // A message of the phone's services, or of an animation, to a method by name; false when there is no such method.
    virtual bool OnMessage(const String& /*method*/, const String& /*argument*/) { return false; }

    // Takes over what a template stores for this kind; what it does at run time is not copied.
    virtual void CopyFrom(const Component&) {}
    virtual void CopyLinks(const Component&) {}  // follows links to nodes that were cloned with it: their copy() is set now

protected:
    Component() = default;

private:
    friend class ::Node;
    friend class engine::ElementBase;
    friend class engine::Lifecycle;
    Node* mNode = nullptr;
    const engine::ComponentType* mType = nullptr;
    engine::ElementBase* mElements = nullptr;  // in the order of their declaration
    int mCalls[3] = {-1, -1, -1};              // where it stands in the lists of the frame loop
    bool mEnabled = true, mCreated = false, mRunning = false, mStarted = false, mStartQueued = false;
};

namespace engine {

enum FrameCall : uint8_t { FixedFrame, Frame, LateFrame };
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
    // A hook that is not reachable from here was declared by the class itself.
#define CALL(bit, Kind, hook) (requires { requires std::is_same_v<decltype(&T::hook), Kind>; } ? 0 : 1 << bit)
    return CALL(FixedFrame, Step, OnFixedFrame) | CALL(Frame, Step, OnFrame) | CALL(LateFrame, Step, OnLateFrame) |
           CALL(PointerDown, Touch, OnPointerDown) | CALL(PointerUp, Touch, OnPointerUp) |
           CALL(PointerClick, Touch, OnPointerClick) | CALL(PotentialDrag, Touch, OnInitializePotentialDrag) |
           CALL(BeginDrag, Touch, OnBeginDrag) | CALL(Drag, Touch, OnDrag) | CALL(EndDrag, Touch, OnEndDrag) |
           CALL(Scroll, Touch, OnScroll);
#undef CALL
}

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
inline bool Component::handles(int call) const { return mType->calls & 1 << call; }
