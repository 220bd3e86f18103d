#include "common/ThreadPool.h"

#include "engine/Log.h"
#include "engine/Loop.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace RORUR::Thread {
namespace {

struct Pool {
    std::mutex lock;
    std::condition_variable_any changed;
    std::deque<std::shared_ptr<Work>> waiting;
    int running = 0;
    // Only the main thread starts and ends them, so that it needs no lock to look at them. The last member: they end before the
    // rest goes.
    std::vector<std::jthread> threads;
};

Pool& pool() {
    static Pool one;
    return one;
}

void run(std::shared_ptr<Work> work) {
    work->state = engine::guarded([&] { work->call(); }) ? Work::Done : Work::Failed;
    engine::Loop::post([work = std::move(work)] {});  // only so that the main thread releases the work, with all that it holds
}

// What each thread does until it is stopped.
void serve(std::stop_token stop) {
    Pool& p = pool();
    std::unique_lock lock(p.lock);
    auto hasWork = [&] { return !p.waiting.empty(); };
    while (p.changed.wait(lock, stop, hasWork) && !stop.stop_requested()) {
        auto next = std::move(p.waiting.front());
        p.waiting.pop_front();
        ++p.running;
        lock.unlock();
        run(std::move(next));
        lock.lock();
        --p.running;
    }
}

}  // namespace

void ThreadPool::add(std::shared_ptr<Work> work) {
    Pool& p = pool();
    std::lock_guard lock(p.lock);
    if (p.threads.empty()) {
        logWarning("[ThreadPool] : no worker");
        work->state = Work::Failed;
        return;
    }
    p.waiting.push_back(std::move(work));
    p.changed.notify_one();
}

bool ThreadPool::IsProcessDone() {
    std::lock_guard lock(pool().lock);
    return pool().running == 0 && pool().waiting.empty();
}

int ThreadPool::GetExecuteProcessNum() {
    std::lock_guard lock(pool().lock);
    return pool().running;
}

int ThreadPool::GetWaitProcessNum() {
    std::lock_guard lock(pool().lock);
    return int(pool().waiting.size());
}

bool ThreadPool::IsStop() { return pool().threads.empty(); }

void ThreadPool::Restart() { SetThreadsMax(int(pool().threads.size())); }

void ThreadPool::SetThreadsMax(int count) {
    if (!IsProcessDone()) logWarning("[ThreadPool] : 実行中の処理があります。実行を強制停止します。");  // "stops what is running"
    Stop();
    for (int i = 0; i < count; ++i) pool().threads.emplace_back(serve);
}

void ThreadPool::Stop() {
    Pool& p = pool();
    std::deque<std::shared_ptr<Work>> dropped;
    {
        std::lock_guard lock(p.lock);
        dropped.swap(p.waiting);
    }
    for (auto& work : dropped) work->state = Work::Failed;
    for (auto& thread : p.threads) thread.request_stop();
    p.threads.clear();  // waits until each has ended what it was doing
}

}  // namespace RORUR::Thread
