#include "shell/Boot.h"

#include "engine/Clock.h"
#include "engine/Prefs.h"
#include "engine/Window.h"
#include "engine/ui/Selectable.h"
#include "framework/Options.h"
#include "framework/scene/Manager.h"
#include "shell/Context.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using Palvo::Option::Manager;

TEST(Boot, OpensTheFirstSceneAndDrawsAsTheOptionsSay) {
    using enum Manager::ResolutionType;
    Prefs::SetInt("framerate_sim_", 45);
    settle(1);
    Palvo::Boot();
    EXPECT_EQ(RORUR::Scene::Manager::NextAddScene()->sceneId->name, "Init");
    EXPECT_EQ(Clock::targetFrameRate(), 45);

    Manager& options = *Manager::Instance();
    EXPECT_EQ(options.InitialHeight, 1334);
    const struct {
        int height;
        Manager::ResolutionType resolution;
        int drawn;
    } cases[] = {
        {1600, High, 1600},
        {1600, Middle, 1334},
        {1600, Low, 800},
        {1920, Middle, 1440},
        {1334, Middle, 1334},
        {720, Low, 720},
    };
    for (auto& c : cases) {
        options.InitialHeight = c.height;
        options.SetResolution(c.resolution);
        Palvo::ApplyScreenResolution();
        EXPECT_EQ(engine::Window::size().y, c.drawn) << c.height;
    }
}

TEST(Boot, AnEmptySpaceLeavesTheScreenAsItIs) {
    openHome();
    Handle<Node> stadium = Node::Create("stadium");
    Palvo::Context::LoadBGSimScene();
    settle();
    EXPECT_FALSE(stadium);
    EXPECT_TRUE(Node::FindActive("bg_sim"));
    EXPECT_TRUE(usable("mStaminaGauge"));
}

TEST(Boot, ThePlusOfStaminaOutlivesHome) {
    openHome();
    RORUR::Scene::Manager::ChangeScene("PlayerList");
    settle(60);
    ASSERT_EQ(current(), "PlayerList");
    EXPECT_TRUE(Node::FindActive("mStaminaGauge")->GetComponent<Button>()->onClick);
}
