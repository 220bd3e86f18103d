/*
 * Brings the game to the screen that a test wants. open() and openHome() go through startOnce(),
 * which boots into an empty scene, logs in and loads the base data, unless a scene manager exists
 * already. Each step settles before the next, which builds on its result.
 */
#include "tests/Screens.h"

#include "api/Common.h"
#include "framework/scene/Manager.h"
#include "model/Context2.h"
#include "model/open/Home.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"
#include "shell/Boot.h"
#include "shell/login/Manager.h"
#include "shell/scene/Grouper.h"
#include "tests/Server.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

using RORUR::Scene::Manager;

namespace {

// Where a test begins: a screen without a view.
SCENE_CLASS(kStart) = {"TestStart", []() -> Ref<RORUR::Scene::Base> { return New<RORUR::Scene::Base>(); }};

}  // namespace

void boot() {
    settle(1);  // the game asks for the size of its window
    Palvo::Boot("TestStart");
    settle(3);
}

void logIn() {
    // Starts the server and tells the client of it, which has to happen before the client asks for
    // the address.
    server();
    // The login waits for the answer to GetUrl().
    RORUR::Login::Manager::GetUrl([](int) { RORUR::Login::Manager::Login({}); });
    settle();
}

static void startOnce() {
    if (Manager::InstanceGet()) return;
    boot();
    logIn();
    RORUR::Login::Manager::LoadBaseData([](bool isGood) { EXPECT_TRUE(isGood); });
    settle();
    Palvo::Context2::OnLogin(*Palvo::Samples::fetch(Palvo::HttpRequest::Common::LoginAppRequest::Create()));
}

void open(const Ref<Palvo::Open::Builder>& builder) {
    startOnce();
    if (builder->isOverlay()) builder->AddScene();
    else builder->ChangeScene();
    settle();
}

void openHome(const std::function<void(sandbox::World&)>& prepare) {
    constexpr int kLastGuide = 1000;
    startOnce();
    server().visit([&](sandbox::World& world) {
        world->has_stamped = world->is_news_read = 1;
        world->notices = {};
        // Marks the guides 1 to 1000 as seen, so that they don't open over the home screen.
        for (int id = 1; id <= kLastGuide; ++id) world.career().guides_seen.add(id);
        // Comes last, so a test can undo the defaults above, and still before the screen opens.
        if (prepare) prepare(world);
    });
    open(New<Palvo::Scenes::HomeTop::Builder>());
    // Adds 90 frames to the 30 that open() has let pass.
    settle(90);
}

bool isHome() {
    auto* base = Palvo::Scene::SceneGrouper::inst().baseScene();
    return base && base->sceneId->name == "HomeTop";
}

std::string current() {
    auto* scene = Manager::CurrentScene();
    return scene ? std::string(scene->sceneId->name) : "";
}
