#include "ui/Waits.h"

#include "engine/Clock.h"
#include "engine/Component.h"
#include "framework/scene/Manager.h"

namespace DaskExtensions {

using RORUR::Scene::Manager;

static constexpr double kPatience = 3;

static bool isCurrent(const char* id) {
    auto* scene = Manager::CurrentScene();
    return scene && scene->sceneId->name == id;
}

Routine After(Component&, engine::WaitFor wait, Callback<> call) {
    co_await std::move(wait);
    call();
}

engine::WaitFor sceneWait(const char* id, bool opened) {
    return until([id, opened, deadline = Clock::time() + kPatience] { return isCurrent(id) == opened || Clock::time() > deadline; });
}

bool sceneLetsBack(const char* id) { return !isCurrent(id) || Manager::CurrentScene()->enableBack; }

}  // namespace DaskExtensions
