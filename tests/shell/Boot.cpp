/*
 * Boots the shell and checks three things that follow from it: the first queued scene, the frame
 * rate, and the size drawn at for several windows. Two further tests start from the home screen
 * and check what stays when the space is emptied or another scene opens.
 */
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

TEST(Boot, opensTheFirstSceneAndDrawsAsTheOptionsSay) {
    using enum Manager::ResolutionType;
    // Has to be stored before Boot runs, because the frame rate expected afterwards is this value.
    Prefs::SetInt("framerate_sim_", 45);
    settle(1);
    Palvo::Boot();
    EXPECT_EQ(RORUR::Scene::Manager::NextAddScene()->sceneId->name, "Init");
    EXPECT_EQ(Clock::targetFrameRate(), 45);

    Manager& options = *Manager::Instance();
    EXPECT_EQ(options.InitialHeight, 1334);
    // The sizes fit a Middle of three quarters that stops at InitialHeight. From 1920, three
    // quarters is 1440 and stands; from 1600 it would be 1200, so 1334 is used and the width
    // follows: 900 * 1334 / 1600 = 750. Low halves 1600 to 800, but leaves a window of 720 as it
    // is.
    const struct {
        int width, height;
        Manager::ResolutionType resolution;
        Vec2 drawn;
    } cases[] = {
        {900, 1600, High, {900, 1600}},
        {900, 1600, Middle, {750, 1334}},
        {900, 1600, Low, {450, 800}},
        {1080, 1920, Middle, {810, 1440}},
        {750, 1334, Middle, {750, 1334}},
        {1280, 720, Low, {1280, 720}},
    };

    for (auto& c : cases) {
        engine::Window::openUnseen(c.width, c.height);  // as when a window gets another size
        options.SetResolution(c.resolution);
        Palvo::ApplyScreenResolution();
        EXPECT_EQ(engine::Window::size(), c.drawn) << c.height;
    }
}

TEST(Boot, anEmptySpaceLeavesTheScreenAsItIs) {
    openHome();
    Handle<Node> stadium = Node::Create("stadium");
    Palvo::Context::LoadEmptySpace();
    settle();
    // The handle turns false once its node is gone, so no search by name is needed.
    EXPECT_FALSE(stadium);
    EXPECT_TRUE(Node::FindActive("bg_sim"));
    EXPECT_TRUE(usable("mStaminaGauge"));
}

TEST(Boot, thePlusOfStaminaOutlivesHome) {
    openHome();
    RORUR::Scene::Manager::ChangeScene("PlayerList");
    settle(60);
    ASSERT_EQ(current(), "PlayerList");
    EXPECT_TRUE(Node::FindActive("mStaminaGauge")->GetComponent<Button>()->onClick);
}
