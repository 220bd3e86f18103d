#include "ui/Waits.h"

#include "engine/Clock.h"
#include "engine/Component.h"
#include "framework/scene/Manager.h"

namespace DaskExtensions {

using RORUR::Scene::Manager;

static constexpr double kTimeout = 3;  // seconds

static bool isCurrent(const char* id) {
    auto* scene = Manager::CurrentScene();
    return scene && scene->sceneId->name == id;
}

// As the first parameter, the host owns the routine: when it is destroyed, the routine ends.
Routine After(Component&, engine::WaitFor wait, Callback<> call) {
    co_await std::move(wait);
    call();
}

Routine Answered(std::function<void(const Callback<>&)> open) {
    auto isAnswered = std::make_shared<bool>();
    std::weak_ptr<bool> observed = isAnswered;  // only the callback keeps the value alive
    open(unbound([isAnswered = std::move(isAnswered)] { *isAnswered = true; }));
    co_await until([observed] {
        auto answered = observed.lock();
        return !answered || *answered;
    });
}

engine::WaitFor sceneWait(const char* id, bool opened) {
    return until(
        [id, opened, deadline = Clock::time() + kTimeout] { return isCurrent(id) == opened || Clock::time() > deadline; });
}

bool sceneLetsBack(const char* id) { return !isCurrent(id) || Manager::CurrentScene()->enableBack; }

}  // namespace DaskExtensions
