#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"

#include <optional>

namespace RORUR::Common {

// A routine that tells how it has ended: done, or with the message of what it threw.
class CoroutineEx : public Object {
public:
    Callback<> onFinish;
    Callback<String> onError;
    bool autoDestroy = false;  // when it ends, the node of its component is destroyed too

    ~CoroutineEx() override;
    // Hands over the routine, which begins with Start, and the component that it runs on.
    void Set(Component& component, Routine routine);
    void Start();  // begins, or goes on where Stop has left it
    void Stop();   // neither callback is called
    bool isDone() const { return mIsDone; }
    const String& error() const { return mError; }
    bool keepWaiting() const { return mTask && !mIsStopped && !mIsDone && !mError; }

protected:
    virtual void succeed();
    void fail(const String& message) { mError = message; }

private:
    static Routine drive(Component& component, Ref<CoroutineEx> self);
    Handle<Component> mComponent;
    Ref<engine::Task> mTask;  // the routine that was handed over
    RunningRoutine mDriver;   // makes the steps of mTask
    String mError;
    bool mIsDone = false, mHasStarted = false, mIsStopped = false;
};

// A CoroutineEx whose routine must leave a result in it.
template <class T>
class CoroutineExOf : public CoroutineEx {
public:
    std::optional<T> result;
    Callback<T> response;

private:
    void succeed() override {
        if (!result) return fail("[Coroutine] No Response.");
        CoroutineEx::succeed();
        response(*result);
    }
};

Ref<CoroutineEx> StartCoroutineEx(
    Component& component, Routine routine, const Callback<>& finished = {}, const Callback<String>& failed = {});

// Starts, stops or awaits several at once.
class CoroutineCollection {
public:
    void Add(const Ref<CoroutineEx>& one) { coroutines_.push_back(one); }
    void Remove(const Ref<CoroutineEx>& one) { std::erase(coroutines_, one); }
    void Clear() { coroutines_.clear(); }
    void StarAll();
    void StopAll();
    engine::WaitFor WaitForDone() const;  // until each is done, has failed or was stopped

private:
    std::vector<Ref<CoroutineEx>> coroutines_;
};

}  // namespace RORUR::Common
