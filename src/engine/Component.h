#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/String.h"

class Node;

namespace engine {

struct ComponentType;
class Lifecycle;

}  // namespace engine

// A part of a node. The frame loop calls the hooks, nobody else does; a hook replaces its base's unless it calls it.
class Component : public Object {
public:
    Node& node() const { return *mNode; }
    bool enabled() const { return mEnabled; }
    void SetEnabled(bool enabled);
    bool running() const { return mRunning; }   // enabled, on an active node, and created

    void Destroy();      // this component alone, at the end of the frame
    void DestroyNow();

    RunningRoutine StartRoutine(Routine routine);
    RunningRoutine StartRoutine(const String& name, Routine routine);
    void StopRoutine(const String& name);
    void StopAllRoutines();

    virtual void OnCreate() {}      // once, inside the call that creates or first activates
    virtual void OnEnable() {}
    virtual void OnStart() {}       // once, before the first OnFrame and before anything is drawn
    virtual void OnFixedFrame() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool) {}
    virtual void OnFocus(bool) {}
    virtual void OnQuit() {}
    // A message of the phone's services to a method by name; false when there is no such method.
    virtual bool OnMessage(const String& /*method*/, const String& /*argument*/) { return false; }

    // Takes over what a template stores for this kind; what it does at run time is not copied.
    virtual void CopyFrom(const Component&) {}

protected:
    Component() = default;

private:
    friend class ::Node;
    friend class engine::Lifecycle;
    Node* mNode = nullptr;
    const engine::ComponentType* mType = nullptr;
    int mCalls[3] = {-1, -1, -1};   // places in the lists of the frame loop
    bool mEnabled = true, mCreated = false, mRunning = false, mStarted = false, mStartQueued = false;
};

namespace engine {

enum FrameCall : uint8_t { FixedFrame, Frame, LateFrame };

// What the engine knows of a component class: how to make one, and which frame hooks it really has.
struct ComponentType {
    Component* (*make)();
    uint8_t calls;   // a bit for each FrameCall
};

template <class T>
constexpr uint8_t frameCalls() {
    using None = void (Component::*)();
    // A hook that is not reachable from here was declared by the class itself.
    constexpr bool fixed = requires { requires std::is_same_v<decltype(&T::OnFixedFrame), None>; };
    constexpr bool frame = requires { requires std::is_same_v<decltype(&T::OnFrame), None>; };
    constexpr bool late = requires { requires std::is_same_v<decltype(&T::OnLateFrame), None>; };
    return uint8_t(!fixed << FixedFrame | !frame << Frame | !late << LateFrame);
}

template <class T>
Component* makeComponent() {
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) return new T();
    else return nullptr;
}

template <class T>
inline constexpr ComponentType kComponentType = {&makeComponent<T>, frameCalls<T>()};

}  // namespace engine
