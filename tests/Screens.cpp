#include "tests/Screens.h"

#include "framework/scene/Manager.h"
#include "shell/Boot.h"

using RORUR::Scene::Manager;

namespace {

// Where a test begins: a screen without a view.
SCENE_CLASS(kStart) = {"TestStart", []() -> Ref<RORUR::Scene::Base> { return New<RORUR::Scene::Base>(); }, nullptr};

}  // namespace

void open(const Ref<Palvo::Open::Builder>& builder) {
    if (!Manager::InstanceGet()) {
        Palvo::Boot("TestStart");
        settle(3);
    }
    builder->isOverlay() ? builder->AddScene() : builder->ChangeScene();
    settle();
}

std::string current() {
    auto* scene = Manager::CurrentScene();
    return scene ? std::string(scene->sceneId->name) : "";
}
