#pragma once

#include "common/Mode.h"
#include "engine/Callback.h"
#include "framework/scene/BackKey.h"
#include "framework/scene/Base.h"

namespace RORUR::Scene {

// Owns the scenes: makes them by id, changes from one to the next through a transition, lays added scenes, which are windows,
// over the current one, and remembers up to 64 ways back.
class Manager : public Component, public IBackKey {
public:
    using Finished = Callback<Ref<Base>>;  // is given the coming scene, once that has its argument or result
    static constexpr int STACK_MAX = 64;

    static void Initialize(const String& sceneNameSpace, ITransition* defaultTransition);
    static void Terminate();
    static void SetDefaultTransition(ITransition* defaultTransition);

    static void BootScene(const String& sceneId);
    static void ChangeScene(const String& sceneId, const Box& arg = {}, const Finished& finished = {});
    static void ChangeSceneNoReturn(const String& sceneId, const Box& arg = {}, const Finished& finished = {});
    static void ChangeSceneTransition(
        const String& sceneId, const Box& arg, ITransition* transition, const Finished& finished = {});
    static void ChangeSceneNoReturnTransition(
        const String& sceneId, const Box& arg, ITransition* transition, const Finished& finished = {});
    static void ChangeSceneAttribute(const String& sceneId, const Ref<Attribute>& attr, const Finished& finished = {});
    static void AddScene(const String& sceneId, const Box& arg = {}, const Finished& finished = {});
    static void BackScene(const Box& result, const Finished& finished = {});
    static void BackSceneResultNothing(const Finished& finished = {});

    static bool IsBackScene() { return BackSceneNum() > 0; }  // whether there is a way back
    static int BackSceneNum();
    static Base* CurrentScene();
    static Base* NextScene();
    static Base* NextAddScene();
    static bool IsCovered(const Base& scene);        // an added scene lies over it, or is about to
    static bool IsBeingReplaced(const Base& scene);  // a change is taking it away
    static Manager* InstanceGet();

    // The return stack; its top is the newest entry.
    static void Push(const Ref<Attribute>& attr);
    static Ref<Attribute> Pop();
    static Ref<Attribute> Peek();
    static void ClearStack();
    static void RemoveLastStack(int count);   // takes off so many of the newest entries
    static void RemoveFirstStack(int count);  // takes off so many of the oldest ones
    static void RemoveStack(const Array<Ref<Attribute>>& entries);
    static const Array<Ref<Attribute>>& Stack();

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnBackKey() override;

private:
    // The steps of a change to another scene, and those in which a window is laid over the current scene or taken away.
    STATES(State, None, Init, CurrentEndAnim, Remove, PrepareWait, Change, PostWait, NextStartAnim, Finish)
    STATES(AddState, AddNone, AddInit, AddPrepareWait, AddChange, AddPostWait, AddFinish)

    // What these states do: _Init as one begins, _Proc in each frame of it, _Term as it ends.
    void Init_Init();
    void CurrentEndAnim_Init();
    void CurrentEndAnim_Proc();
    void Remove_Init();
    void Remove_Proc();
    void PrepareWait_Init();
    void PrepareWait_Proc();
    void Change_Init();
    void PostWait_Init();
    void PostWait_Proc();
    void NextStartAnim_Init();
    void Finish_Proc();
    void Finish_Term();

    void AddNone_Init();
    void AddInit_Init();
    void AddPrepareWait_Init();
    void AddPrepareWait_Proc();
    void AddChange_Init();
    void AddPostWait_Init();
    void AddPostWait_Proc();
    void AddFinish_Init();

    Routine change(String sceneId, Ref<Attribute> attr, Finished finished);
    Routine back(Ref<Attribute> entry, Finished finished);
    Routine closeWindow(Ref<Attribute> entry, Box result, Finished finished);
    Routine add(String sceneId, Box arg, Finished finished);
    static void goBack(const Box* result, const Finished& finished);  // nullptr: sends no result
    static void request(const String& sceneId, const Box& arg, bool backable, ITransition* transition, const Finished& finished);

    Ref<Base> make(const Ref<SceneID>& id, const Ref<Attribute>& attr);
    void pushWayBack(const Attribute& request);
    void updateComing(const Ref<Base>& scene);  // for a scene that isn't current yet
    ITransition* transitionOf(const Base& scene) const;
    static void tell(const Finished& finished, const Ref<Base>& scene);
    bool isIdle() const;
    bool isCurrentLeaving() const;
    bool isAddable() const;

    Common::Mode<State> mode_{this};        // the change to another scene
    Common::Mode<AddState> modeAdd_{this};  // a window that is laid over the scene, or taken away
    Ref<Base> current_, next_, nextAdd_;
    Array<Ref<Base>> addList_;          // windows that wait, since another one has come before they were ready
    Array<Ref<Attribute>> removeList_;  // scenes that lie below a window; a change destroys them together with it
};

}  // namespace RORUR::Scene

namespace Palvo::Util {

// Trims the return stack; entries of added scenes are passed over.
struct SceneStack {
    // Takes off the oldest entry for this screen and all above it, so that a loop back to it doesn't lengthen the stack.
    static void AggregationLoop(const String& sceneIdName);
    // Takes off all above the oldest entry for the first, or else the second screen.
    static void NextSceneStackDellAll(const String& sceneIdName1, const String& sceneIdName2 = {});
};

}  // namespace Palvo::Util
