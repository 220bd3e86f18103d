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

void CoroutineEx::Start() {
    if (mTask && mComponent && !std::exchange(mHasStarted, true)) watch(*mComponent, this);
}

void CoroutineEx::Stop() {
    if (Ref<engine::Task> task = std::exchange(mTask, nullptr)) task->stop();
}

// It ends with the component, and takes the routine along.
Routine CoroutineEx::watch(Component& component, Ref<CoroutineEx> self) {
    std::unique_ptr<CoroutineEx, void (*)(CoroutineEx*)> ending(self.get(), [](CoroutineEx* one) { one->Stop(); });
    Ref<engine::Task> task = self->mTask;
    task->start();
    while (!task->ended()) co_await nextFrame();
    if (!self->mTask) co_return;
    if (!self->mError) self->succeed();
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
    for (auto& one : std::vector(coroutines_)) one->Start();
}

void CoroutineCollection::StopAll() {
    for (auto& one : coroutines_) one->Stop();
}

engine::WaitFor CoroutineCollection::WaitForDone() const {
    return until(
        [all = coroutines_] { return std::none_of(all.begin(), all.end(), [](auto& one) { return one->keepWaiting(); }); });
}

}  // namespace RORUR::Common
