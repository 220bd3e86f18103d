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
    auto answer = std::make_shared<bool>();
    std::weak_ptr<bool> left = answer;  // as long as somebody has the callback
    open(unbound([answer = std::move(answer)] { *answer = true; }));
    co_await until([left] {
        auto given = left.lock();
        return !given || *given;
    });
}

engine::WaitFor sceneWait(const char* id, bool opened) {
    return until(
        [id, opened, deadline = Clock::time() + kTimeout] { return isCurrent(id) == opened || Clock::time() > deadline; });
}

bool sceneLetsBack(const char* id) { return !isCurrent(id) || Manager::CurrentScene()->enableBack; }

}  // namespace DaskExtensions
