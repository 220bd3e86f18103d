#include "framework/scene/Base.h"

#include "engine/Clock.h"
#include "engine/Lifecycle.h"
#include "engine/Log.h"
#include "framework/scene/Manager.h"

namespace RORUR::Scene {

String Base::sceneName() const { return "Palvo.Scenes." + sceneId->name + ".Scene"; }

static auto hasId(uint32_t id) {
    return [id](const Progress& p) { return p.id == id; };
}

Progress* Base::entry(uint32_t id) { return progress.find(hasId(id)); }
const Progress* Base::entry(uint32_t id) const { return progress.find(hasId(id)); }

void Base::addProgress(uint32_t id) {
    if (entry(id)) return logError("progress id collision: ", id);
    progress.add({id});
}

void Base::removeProgress(uint32_t id) {
    Progress* gone = entry(id);
    if (!gone) return;
    *gone = progress.last();
    progress.removeAt(progress.size() - 1);
}

bool Base::checkDoneProgress(uint32_t id) const {
    const Progress* p = entry(id);
    return !p || p->done;
}

void Base::setDoneProgress(uint32_t id, bool done) {
    if (Progress* p = entry(id)) p->done = done;
}

void Base::setProgress(uint32_t id, float value) {
    if (Progress* p = entry(id)) p->value = value;
}

float Base::getProgress(uint32_t id) const {
    const Progress* p = entry(id);
    return p ? p->value : 100;  // percent: what nobody waits for is done
}

bool Base::isDoneProgressAll() const {
    return !progress.find([](const Progress& p) { return !p.done; });
}

void Base::logDuplicate(const String& name) const { logError("[Scene Coroutine] : duplicate name -> ", name); }

bool Base::startCoroutine(const String& name, Routine proc) { return run(name, proc.release()); }

bool Base::run(const String& name, const Ref<engine::Task>& task) {
    if (!isFinishCoroutine(name)) {
        logDuplicate(name);
        return false;
    }
    task->take();  // from the frame loop: this scene steps it
    coroutine[name] = task;
    return true;
}

void Base::hold(const String& name, Routine proc, State allowed, const char* where) {
    Ref<engine::Task> task = proc.release();  // even if it is refused below: a Routine that keeps its task starts it in the end
    if (mState != allowed) return logError("[Scene Croutine] : call ", where);
    if (coroutineWaitBeforeState.contains(name)) return logDuplicate(name);
    if (run(name, task)) coroutineWaitBeforeState[name] = true;
}

void Base::startCoroutineWaitBeforeStartScene(const String& name, Routine proc) {
    hold(name, std::move(proc), Init, "startCoroutineWaitBeforeStartScene() in OnInitScene() or OnInitSceneWait()");
}

void Base::startCoroutineWaitBeforeStartControl(const String& name, Routine proc) {
    hold(name, std::move(proc), Start, "startCoroutineWaitBeforeStartControl() in OnStartScene() or OnStartSceneWait()");
}

void Base::startCoroutineWaitBeforeEndScene(const String& name, Routine proc) {
    hold(name, std::move(proc), PrepareEnd, "startCoroutineWaitBeforeEndScene() in OnPrepareEndScene()");
}

void Base::stopCoroutine(const String& name) {
    if (Ref<engine::Task> task = coroutine.get(name)) task->stop();
    if (TimedWait* wait = coroutineWait.find(name)) {
        Ref<engine::Task> held = wait->routine;  // what it does at its end may change the map
        held->stop();
    }
    coroutine.remove(name);
    coroutineWait.remove(name);
    coroutineWaitBeforeState.remove(name);
}

void Base::stopAllCoroutine() {
    for (auto& name : coroutine.keys()) stopCoroutine(name);
    for (auto& name : coroutineWait.keys()) stopCoroutine(name);
    coroutineWaitBeforeState.clear();
}

bool Base::isFinishCoroutine(const String& name) const { return !coroutine.contains(name) && !coroutineWait.contains(name); }

void Base::UpdateCoroutine() {
    // The names are those of this moment: routines started meanwhile wait for the next update. The newest one always goes first,
    // and screens may rely on that.
    auto names = coroutineWait.keys();
    for (int i = names.size(); i--;) {
        TimedWait* wait = coroutineWait.find(names[i]);
        if (!wait) continue;

        // Once its time is over, a wait still lasts until the next update.
        if (!wait->over) {
            wait->elapsed += Clock::deltaTime();
            wait->over = wait->elapsed >= wait->second;
            continue;
        }

        coroutine[names[i]] = wait->routine;
        coroutineWait.remove(names[i]);
    }

    names = coroutine.keys();
    for (int i = names.size(); i--;) step(names[i]);
}

void Base::step(const String& name) {
    Ref<engine::Task> task = coroutine.get(name);
    if (!task) return;

    if (task->wait().kind == engine::Wait::Until) {
        bool isDue = false;
        if (!engine::guarded([&] { isDue = task->wait().test(); })) return stopCoroutine(name);
        if (!isDue) return;
    }

    task->step();
    if (coroutine.get(name) != task) return;  // stopped from inside

    if (task->ended()) {
        coroutine.remove(name);
        coroutineWaitBeforeState.remove(name);
    } else if (task->wait().kind == engine::Wait::Seconds) {
        coroutineWait[name] = {task, float(task->wait().seconds)};
        coroutine.remove(name);
    } else if (task->wait().kind != engine::Wait::Frame && task->wait().kind != engine::Wait::Until) {
        logError("[Scene Coroutine] : ", name, " : return value not supported");
    }
}

void Base::OnBackScene() { Manager::BackSceneResultNothing(); }

void Base::enter(State state, void (Base::*hook)()) {
    mState = state;
    // If a screen's own code fails, that is logged, and the screen can still be left.
    engine::guarded([&] { (this->*hook)(); });
}

void Base::prepareEnd(bool isNextAddScene) {
    mState = PrepareEnd;
    engine::guarded([&] { OnPrepareEndScene(isNextAddScene); });
}

void Base::destroy() {
    if (isGone()) return;
    enter(Destroy, &Base::OnDestroyScene);
    stopAllCoroutine();
    endLife();
    engine::Lifecycle::destroyLater(this);  // whoever runs now may still be one of its own functions
}

void Base::sendArgument(const Ref<SceneID>& previous, const Box& arg) {
    prevSceneId = previous;
    engine::guarded([&] {
        if (arg) ReceiveArgument(previous->name, arg);
        else ReceiveArgumentNothing(previous->name);
    });
}

void Base::sendResult(const Ref<SceneID>& previous, const Ref<SceneID>& from, const Box& result) {
    engine::guarded([&] { ReceiveResult(previous->name, from->name, result); });
}

}  // namespace RORUR::Scene
