#pragma once

#include "framework/scene/Attribute.h"

#include "engine/Array.h"
#include "engine/Routine.h"

namespace RORUR::Scene {

// Something that a scene must get done before it is ready, and how far that is.
struct Progress {
    uint32_t id;
    float value = 0;
    bool done = false;
};

// Base of every screen. The manager drives it through its life; it is ready while no progress entry is open and no
// routine holds it back.
class Base : public Object {
public:
    enum State { None, Init, Start, Play, Stop, PrepareEnd, End, Destroy };

    Ref<SceneID> sceneId;
    Ref<SceneID> prevSceneId;
    Ref<Attribute> attr;
    bool enableBack = false;       // whether the device's back key works here
    bool isLeaving = false;        // the way back has begun; until this scene is gone, new windows and changes wait
    Handle<Node> parentTransform;  // the manager's node

    State state() const { return mState; }
    String sceneName() const;
    bool Ready() const { return isDoneProgressAll() && coroutineWaitBeforeState.empty(); }

    void addProgress(uint32_t id);
    void removeProgress(uint32_t id);
    bool existsProgress(uint32_t id) const { return entry(id); }
    bool checkDoneProgress(uint32_t id) const;
    void setDoneProgress(uint32_t id, bool done);
    void setProgress(uint32_t id, float value);
    float getProgress(uint32_t id) const;
    bool isDoneProgressAll() const;

    // Named routines: the first step comes with the next update, a wait of S seconds ends one frame after S is reached.
    bool startCoroutine(const String& coroutineName, Routine proc);
    void startCoroutineWaitBeforeStartScene(const String& coroutineName, Routine proc);    // to be called in the state Init
    void startCoroutineWaitBeforeStartControl(const String& coroutineName, Routine proc);  // in the state Start
    void startCoroutineWaitBeforeEndScene(const String& coroutineName, Routine proc);      // in the state PrepareEnd
    void stopCoroutine(const String& coroutineName);
    void stopAllCoroutine();
    bool isFinishCoroutine(const String& coroutineName) const;
    void UpdateCoroutine();  // lets each routine make a step; the manager calls it every frame

protected:
    // These are called in this order, from OnCreateScene to OnDestroyScene. Those that end in Wait are called in every frame in
    // which the scene isn't ready.
    virtual void OnCreateScene(const String& /*nameSpace*/, const String& /*sceneId*/, Node& /*trs*/) {}
    virtual void OnInitScene() {}
    virtual void OnInitSceneWait() {}
    virtual void OnDestroyedPrevScene() {}
    virtual void OnStartScene() {}
    virtual void OnStartSceneWait() {}
    virtual void OnStartControl() {}
    virtual void OnNextScene() {}  // a change to another page begins; a window that opens over this one is no change
    virtual void OnStopControl() {}
    virtual void OnPrepareEndScene(bool /*isNextAddScene*/) {}  // true when a window opens over this scene
    virtual void OnPrepareEndSceneWait() {}
    virtual void OnEndScene() {}
    virtual void OnDestroyScene() {}

    virtual void OnBackScene();  // the device's back key was pressed
    virtual void Update() {}     // called in every frame in which the scene is ready
    // These get what the scene before passes on: an argument or nothing, and results on the way back.
    virtual void ReceiveArgument(const String& /*prevSceneId*/, const Box& /*arg*/) {}
    virtual void ReceiveArgumentNothing(const String& /*prevSceneId*/) {}
    virtual void ReceiveResult(const String& /*prevSceneId*/, const String& /*resultSceneId*/, const Box& /*result*/) {}

private:
    friend class Manager;
    Progress* entry(uint32_t id);  // nullptr when there is none
    const Progress* entry(uint32_t id) const;
    void enter(State state, void (Base::*hook)());
    void prepareEnd(bool isNextAddScene);
    void destroy();
    void sendArgument(const Ref<SceneID>& previous, const Box& arg);
    void sendResult(const Ref<SceneID>& previous, const Ref<SceneID>& from, const Box& result);
    bool run(const String& name, const Ref<engine::Task>& task);
    // Starts a routine that must end before the scene gets to its next state. It may be called in the state `allowed` only; else
    // the log says `where` it belongs.
    void hold(const String& name, Routine proc, State allowed, const char* where);
    void logDuplicate(const String& name) const;
    void step(const String& name);

    struct TimedWait {
        Ref<engine::Task> routine;
        float second = 0, elapsed = 0;
        bool over = false;
    };
    State mState = None;
    Array<Progress> progress;
    // The routines by their names.
    Map<String, Ref<engine::Task>> coroutine;    // go on with the next update
    Map<String, TimedWait> coroutineWait;        // wait for some seconds
    Map<String, bool> coroutineWaitBeforeState;  // must end before the scene gets to its next state
};

}  // namespace RORUR::Scene
