#pragma once

#include "engine/Box.h"
#include "engine/Map.h"
#include "engine/Node.h"

// What is only declared here is defined in Manager.cpp.
namespace RORUR::Scene {

class Base;

// A screen class that can be opened by its id. Each stands in a table that the linker puts together.
struct SceneClass {
    const char* id;
    Ref<Base> (*make)();
    const void* settings = nullptr;  // the ScreenSettings of shell/scene; none for a scene that isn't a Screen
};

const SceneClass* findClass(std::string_view id);

// One scene instance; compared by identity, since each opening makes a new one.
struct SceneID : Object {
    String name;
    const SceneClass* type = nullptr;
};

// Played between two scenes, by the manager.
class ITransition {
public:
    virtual ~ITransition() = default;
    virtual bool IsDone() const = 0;  // also true while it was never played
    virtual Node& gameObject() = 0;
    virtual bool IsStable() const = 0;  // whether it survives the scene change that has used it
    virtual void SetIsStable(bool stable) = 0;
    virtual void Play(bool forward) = 0;  // `forward` plays the half in which the old scene leaves
};

// How one scene change goes. The manager's return stack also has one for each way back.
struct Attribute : Object {
    bool currentEndAnim = true;  // plays the half of the transition in which the old scene leaves
    bool nextStartAnim = true;   // plays the half in which the new one comes
    bool backable = false;       // the user can come back to the old scene
    bool clearStack = false;     // the user can't go back from the new scene at all
    Box arg;                     // what the new scene is opened with
    // What other scenes have sent back to this one. All attributes that belong to one scene share the map.
    Map<Ref<SceneID>, Box> result = Map<Ref<SceneID>, Box>::shared();
    Ref<Base> scene;                 // the scene that an added one lies over
    Ref<SceneID> backID;             // the scene that is made again when the user goes back
    Handle<ITransition> transition;  // nullptr stands for the default of the manager

    static Ref<Attribute> NoReturn() { return New<Attribute>(); }
    static Ref<Attribute> Backable();
    static Ref<Attribute> NoReturnNoAnim();
    static Ref<Attribute> BackableNoAnim();
};

}  // namespace RORUR::Scene

#define SCENE_CLASS(Name) [[gnu::section("scene_classes"), gnu::used]] static const RORUR::Scene::SceneClass Name
