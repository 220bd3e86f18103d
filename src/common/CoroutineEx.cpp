#include "common/CoroutineEx.h"

#include "engine/Node.h"
#include "engine/RoutineFailure.h"

namespace RORUR::Common {

void CoroutineEx::Set(Component& component, Routine routine) {
    mComponent = &component;
    mTask = routine.release();
    engine::watchFailure(
        *mTask, *this, [](Object& self, const String& message) { static_cast<CoroutineEx&>(self).fail(message); });
}

CoroutineEx::~CoroutineEx() {
    if (mTask) mTask->stop();
}

void CoroutineEx::Start() {
    if (!mTask || !mComponent || mIsDone || mError) return;
    mIsStopped = false;
    if (!mDriver) mDriver = mComponent->StartRoutine(drive(*mComponent, this));
}

void CoroutineEx::Stop() {
    mIsStopped = true;
    mDriver.Stop();
}

// Makes the steps of mTask, and waits between them for whatever mTask waits for. The driver ends when its component is
// switched off. Start then begins a new one, and mTask goes on where it was.
Routine CoroutineEx::drive(Component& component, Ref<CoroutineEx> self) {
    Ref<engine::Task> task = self->mTask;
    if (!std::exchange(self->mHasStarted, true)) {
        task->take();  // from the frame loop, which would make its steps otherwise
        task->start();
    }
    while (!task->ended()) {
        if (self->mIsStopped) co_return;  // stopped by the first step, before Start() has put this driver into mDriver
        co_await engine::WaitFor{task->wait()};
        task->step();
    }
    if (!self->mError) self->succeed();  // which may find that a result is missing
    if (self->mError) self->onError(self->mError);
    if (self->autoDestroy) component.node().Destroy();
}

void CoroutineEx::succeed() {
    mIsDone = true;
    onFinish();
}

Ref<CoroutineEx> StartCoroutineEx(
    Component& component, Routine routine, const Callback<>& finished, const Callback<String>& failed) {
    auto handle = New<CoroutineEx>();
    handle->onFinish = finished;
    handle->onError = failed;
    handle->Set(component, std::move(routine));
    handle->Start();
    return handle;
}

void CoroutineCollection::StarAll() {
    auto all = coroutines_;  // a copy: the first steps may add or remove some
    for (auto& one : all) one->Start();
}

void CoroutineCollection::StopAll() {
    for (auto& one : coroutines_) one->Stop();
}

engine::WaitFor CoroutineCollection::WaitForDone() const {
    return until(
        [all = coroutines_] { return std::none_of(all.begin(), all.end(), [](auto& one) { return one->keepWaiting(); }); });
}

}  // namespace RORUR::Common
