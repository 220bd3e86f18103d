#include "engine/Routine.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RoutineFailure.h"

#include <algorithm>
#include <vector>

namespace engine {
namespace {

// All routines that are under way, in the order in which they began. The list is never destroyed: destructors that run at exit
// still walk it.
std::vector<Ref<Task>>& gTasks = *new std::vector<Ref<Task>>;

// Calls of Routines::step that are under way. They tidy the list once, at their end, and not for each routine that ends in them.
int gPasses = 0;

void tidy() {
    if (gPasses == 0) std::erase_if(gTasks, [](const Ref<Task>& task) { return task->ended(); });
}

}  // namespace

Task::Task(Object* owner) : mOwner(owner), mOwnerKey(owner) {
    if (owner) owner->mHasRoutines = true;
}

Task::~Task() {
    if (mFrame) mFrame.destroy();
}

void Task::start() {
    if (hasLostOwner()) return finish();
    if (auto* component = dynamic_cast<Component*>(mOwner.get()); component && !component->node().activeInHierarchy()) {
        logWarning("a routine was started on the inactive ", component->node().path());
        return finish();
    }
    if (!mOwnRules) gTasks.push_back(this);
    resume();
}

void Task::stop() {
    if (mEnded) return;
    if (mRunning) mStopped = true;
    else finish();
}

void Task::step() {
    if (mChild) mChild->step();
    else resume();
}

void Task::resume() {
    if (mEnded || mRunning) return;
    if (hasLostOwner()) return finish();
    Ref<Task> kept = this;  // its step may drop all others who hold it
    mRunning = true;
    mFrame.resume();
    mRunning = false;
    if (mStopped || mFrame.done()) finish();
}

void Task::finish() {
    if (mEnded) return;

    Ref<Task> kept = this;  // its parent drops it below
    mEnded = true;
    if (Ref<Task> child = std::exchange(mChild, nullptr)) {
        child->mParent = nullptr;  // a child that is running ends later, when this one may be gone
        child->stop();
    }

    if (auto frame = std::exchange(mFrame, nullptr)) frame.destroy();
    if (Task* parent = std::exchange(mParent, nullptr)) {
        parent->mChild = nullptr;
        if (mCancelled) {
            parent->mCancelled = true;
            return parent->stop();
        }

        // When the child ends at once, its parent still goes on in the next frame only.
        bool begunNow = parent->mRunning || parent->mSince == Clock::frameCount();
        parent->mWait = {.kind = Wait::Frame};
        if (!begunNow) parent->resume();
    }
}

void Task::suspend(Wait wait) {
    mWait = std::move(wait);
    mSince = Clock::frameCount();
    mDue = mWait.seconds + (mWait.kind == Wait::Seconds ? Clock::time() : Clock::unscaledTime());
}

void Task::suspend(Ref<Task> child) {
    suspend(Wait{.kind = Wait::Nested});
    if (!child || child->ended()) {
        mWait.kind = Wait::Frame;
        return;
    }
    mChild = child;
    child->mParent = this;
    child->mOwnRules = mOwnRules;
    child->start();
}

bool Task::due() const {
    if (mSince >= Clock::frameCount()) return false;
    switch (mWait.kind) {
        case Wait::Frame: return true;
        case Wait::Seconds: return Clock::time() >= mDue;
        case Wait::UnscaledSeconds: return Clock::unscaledTime() >= mDue;
        case Wait::Until: return mWait.test();
        default: return false;
    }
}

void Routines::step() {
    std::vector<Ref<Task>> all = gTasks;  // a copy: a step may begin further routines
    ++gPasses;
    for (auto& task : all) {
        if (task->ended()) continue;

        // A test may change what others wait for, so each is asked right before its turn.
        bool due = false;
        if (!guarded([&] { due = task->due(); })) task->stop();
        if (due) task->resume();
    }
    --gPasses;
    tidy();
}

void Routines::stepEndOfFrame() {
    std::vector<Ref<Task>> all;
    for (auto& task : gTasks)
        if (!task->ended() && task->mWait.kind == Wait::EndOfFrame) all.push_back(task);
    for (auto& task : all)
        if (!task->ended()) task->resume();
    tidy();
}

void Routines::stopAll(const Object* owner) {
    std::vector<Ref<Task>> all;
    for (auto& task : gTasks)
        if (task->mOwnerKey == owner) all.push_back(task);
    for (auto& task : all) task->stop();
    tidy();
}

void Routines::stop(const Object* owner, const String& name) {
    std::vector<Ref<Task>> all;
    for (auto& task : gTasks)
        if (task->mOwnerKey == owner && task->mName == name) all.push_back(task);
    for (auto& task : all) task->stop();  // the next step() takes them out of the list, which is soon enough
}

int Routines::count() { return int(gTasks.size()); }

}  // namespace engine

namespace {

struct Watch {
    Handle<engine::Task> task;
    Handle<Object> watcher;
    void (*failed)(Object&, const String&);
};
std::vector<Watch>& gWatches = *new std::vector<Watch>;

}  // namespace

void engine::watchFailure(Task& task, Object& watcher, void (*failed)(Object&, const String&)) {
    std::erase_if(gWatches, [](auto& watch) { return !watch.task || !watch.watcher; });
    gWatches.push_back({&task, &watcher, failed});
}

void Routine::failed(engine::Task& task) {
    // `guarded` logs every exception that leaves this block.
    engine::guarded([&] {
        try {
            throw;
        } catch (const engine::Cancelled&) {
            task.mCancelled = true;
        } catch (const std::exception& error) {
            for (auto& watch : std::vector(gWatches))  // a copy: a watcher may change the list
                if (watch.task.get() == &task && watch.watcher) watch.failed(*watch.watcher, error.what());
            throw;
        }
    });
}

engine::WaitFor nextFrame() { return {{.kind = engine::Wait::Frame}}; }
engine::WaitFor seconds(double gameTime) { return {{.kind = engine::Wait::Seconds, .seconds = gameTime}}; }
engine::WaitFor unscaledSeconds(double realTime) { return {{.kind = engine::Wait::UnscaledSeconds, .seconds = realTime}}; }
engine::WaitFor until(std::function<bool()> test) { return {{.kind = engine::Wait::Until, .test = std::move(test)}}; }
engine::WaitFor endOfFrame() { return {{.kind = engine::Wait::EndOfFrame}}; }
