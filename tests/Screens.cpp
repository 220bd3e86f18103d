#include "tests/Screens.h"

#include "framework/scene/Manager.h"
#include "shell/Boot.h"
#include "shell/login/Manager.h"
#include "shell/scene/Grouper.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using RORUR::Scene::Manager;

namespace {

// Where a test begins: a screen without a view.
SCENE_CLASS(kStart) = {"TestStart", []() -> Ref<RORUR::Scene::Base> { return New<RORUR::Scene::Base>(); }, nullptr};

}  // namespace

void boot() {
    settle(1);  // the game asks for the size of its window
    Palvo::Boot("TestStart");
    settle(3);
}

void logIn() {
    server();
    RORUR::Login::Manager::GetUrl([](int) { RORUR::Login::Manager::Login({}); });
    settle();
}

void open(const Ref<Palvo::Open::Builder>& builder) {
    if (!Manager::InstanceGet()) {
        boot();
        logIn();
        RORUR::Login::Manager::LoadBaseData([](bool isGood) { EXPECT_TRUE(isGood); });
        settle();
    }
    builder->isOverlay() ? builder->AddScene() : builder->ChangeScene();
    settle();
}

bool isHome() {
    auto* base = Palvo::Scene::SceneGrouper::inst().baseScene();
    return base && base->sceneId->name == "HomeTop";
}

std::string current() {
    auto* scene = Manager::CurrentScene();
    return scene ? std::string(scene->sceneId->name) : "";
}
