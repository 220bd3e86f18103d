#pragma once

#include "engine/Object.h"
#include "engine/String.h"

#include <coroutine>
#include <functional>

class Component;
class Routine;

namespace engine {

// What a routine is waiting for.
struct Wait {
    enum Kind : uint8_t { Frame, Seconds, UnscaledSeconds, Until, EndOfFrame, Nested };
    Kind kind = Frame;
    double seconds = 0;
    std::function<bool()> test;
};

// A running routine. It ends with its owner, and when its owner's node is deactivated.
class Task : public Object {
public:
    explicit Task(Object* owner);
    ~Task() override;

    void start();  // makes its first step now; the frame loop makes the others
    void stop();   // may be called from inside; whatever it holds is released
    bool ended() const { return mEnded; }

    // After `take`, the frame loop leaves it alone: whoever has taken it calls `step` by rules of his own.
    void take() { mOwnRules = true; }
    void step();  // makes its next step, or that of the routine for which it waits
    // What it is waiting for; if that is another routine, what that one is waiting for.
    const Wait& wait() const { return mChild ? mChild->wait() : mWait; }

private:
    friend class ::Component;
    friend class ::Routine;
    friend class Routines;
    void suspend(Wait wait);
    void suspend(Ref<Task> child);
    void resume();
    void finish();
    bool due() const;
    bool hasLostOwner() const { return mOwnerKey && !mOwner; }

    std::coroutine_handle<> mFrame;
    Handle<Object> mOwner;
    const Object* mOwnerKey;  // tells whose it was when the owner is gone; none when it never had one
    String mName;
    Wait mWait;
    double mDue = 0;          // when a wait for seconds is over
    int mSince = 0;           // the frame in which the wait began
    Ref<Task> mChild;         // the routine that this one waits for
    Task* mParent = nullptr;  // the routine that waits for this one
    bool mRunning = false, mEnded = false, mOwnRules = false;
    bool mStopped = false;    // asked to end while it was running: it does so after this step
    bool mCancelled = false;  // ended because a wait had no value to give
};

// All routines that are under way. The frame loop steps them.
class Routines {
public:
    static void step();            // goes on with those that are due
    static void stepEndOfFrame();  // goes on with those that wait for the end of the frame
    static void stopAll(const Object* owner);
    static void stop(const Object* owner, const String& name);  // only those that were started with this name
    static int count();
};

// What `co_await` takes: nextFrame(), seconds(s) and the others below.
struct WaitFor {
    Wait wait;
};

// A wait that gives a value: `auto reply = co_await Job(request)`. `result` is asked when the wait is over.
template <class T>
struct WaitForValue {
    WaitFor wait;
    std::function<T()> result;
};

// Thrown by a `result` that has no value to give: the routine ends silently, and so do those that await it.
struct Cancelled {};

}  // namespace engine

// What a routine returns: a member function that runs on its own object, or a free function that takes its parameters
// by value. Called as a statement it starts at once; `co_await`, `StartRoutine` and other runners take it over.
class Routine {
public:
    struct promise_type;

    Routine(Routine&& other) noexcept = default;
    ~Routine() {
        if (mTask) release()->start();  // nobody has taken it over
    }
    Ref<engine::Task> release() { return std::move(mTask); }

private:
    explicit Routine(Ref<engine::Task> task) : mTask(std::move(task)) {}
    static void failed(engine::Task& task);
    Ref<engine::Task> mTask;

public:
    struct promise_type {
        promise_type() : task(new engine::Task(nullptr)) {}
        // `first` is the object of a member function, or else the routine's own first parameter. If it is an Object, it becomes the
        // owner.
        template <class First, class... A>
        promise_type(First& first, A&...) : task(new engine::Task(ownerOf(first))) {}

        Routine get_return_object() {
            task->mFrame = std::coroutine_handle<promise_type>::from_promise(*this);
            return Routine(task);
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failed(*task); }
        std::suspend_always await_transform(engine::WaitFor&& wait) {
            task->suspend(std::move(wait.wait));
            return {};
        }
        template <class T>
        auto await_transform(engine::WaitForValue<T>&& wait) {
            struct Awaiter : std::suspend_always {
                std::function<T()> result;
                T await_resume() const { return result(); }
            };
            task->suspend(std::move(wait.wait.wait));
            return Awaiter{{}, std::move(wait.result)};
        }
        std::suspend_always await_transform(Routine&& other) {
            task->suspend(other.release());
            return {};
        }

    private:
        template <class First>
        static Object* ownerOf(First& first) {
            if constexpr (std::is_base_of_v<Object, First>) return &first;
            else return nullptr;
        }
        engine::Task* task;  // which destroys this coroutine, and so lives longer
    };
};

// What StartRoutine() returns: its caller can stop the Task, and ask whether it still runs.
class RunningRoutine {
public:
    RunningRoutine() = default;
    explicit RunningRoutine(Ref<engine::Task> task) : mTask(std::move(task)) {}
    explicit operator bool() const { return mTask && !mTask->ended(); }
    void Stop() {
        if (mTask) mTask->stop();
    }

private:
    Ref<engine::Task> mTask;
};

// What a routine can wait for. Only `endOfFrame` can end in the frame in which the wait began.
engine::WaitFor nextFrame();
engine::WaitFor seconds(double gameTime);
engine::WaitFor unscaledSeconds(double realTime);
engine::WaitFor until(std::function<bool()> test);  // the test is asked once a frame
engine::WaitFor endOfFrame();
