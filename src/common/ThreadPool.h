#pragma once

#include "common/Singleton.h"

#include <atomic>
#include <functional>
#include <memory>

namespace RORUR::Thread {

// What a worker does. The worker hands it back to the main thread, which releases it with all that it holds.
struct Work {
    enum State { Waiting, Done, Failed };  // Waiting until it has ended, also while it runs
    virtual ~Work() = default;
    virtual void call() = 0;
    std::atomic<State> state = Waiting;
};

template <class T>
struct WorkOf final : Work {
    explicit WorkOf(std::function<T()> f) : function(std::move(f)) {}
    void call() override { result = function(); }
    std::function<T()> function;
    T result{};
};

// The handle of a work item, for the main thread: ask it once a frame.
template <class T>
class AsyncResult {
public:
    AsyncResult() = default;
    explicit AsyncResult(std::shared_ptr<WorkOf<T>> work) : mWork(std::move(work)) {}
    bool isCompleted() const { return mWork && mWork->state != Work::Waiting; }  // true also when it has failed
    bool isFailed() const { return mWork && mWork->state == Work::Failed; }      // it has thrown, or was dropped
    T result() const { return isCompleted() && !isFailed() ? mWork->result : T(); }

private:
    std::shared_ptr<WorkOf<T>> mWork;
};

// Four workers over one queue. An item touches no node, and copies no String, Ref or list that others hold, since their
// counts are not atomic: give it a std::string, or what is its own. What it returns is the caller's alone.
class ThreadPool : public Common::Singleton<ThreadPool> {
public:
    // A function without a result gives true once it is done.
    template <class F>
    static auto Invoke(F function) {
        if constexpr (std::is_void_v<std::invoke_result_t<F>>) {
            return Invoke([f = std::move(function)]() mutable {
                f();
                return true;
            });
        } else {
            auto work = std::make_shared<WorkOf<std::invoke_result_t<F>>>(std::move(function));
            add(work);
            return AsyncResult(work);
        }
    }
    static void SetThreadsMax(int count);  // ends all threads and begins with this many; drops what waits
    static void Stop();                    // drops the waiting items, and waits for the running ones to end
    static void Restart();                 // ends all threads and begins as many again
    static bool IsStop();
    static int GetExecuteProcessNum();
    static int GetWaitProcessNum();
    static bool IsProcessDone();

    void OnStart() override { SetThreadsMax(THREADPOOL_DEFAULT_THREADS_MAX); }
    void OnQuit() override { Stop(); }

protected:
    void OnSingletonDestroy() override { Stop(); }

private:
    static constexpr int THREADPOOL_DEFAULT_THREADS_MAX = 4;
    static void add(std::shared_ptr<Work> work);
};

}  // namespace RORUR::Thread
