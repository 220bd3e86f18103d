#include "sandbox/models/Stage.h"

#include "engine/Loop.h"
#include "engine/Window.h"
#include "sandbox/models/Figure.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using engine::Model;

TEST(Space, modelsReadBackTheSameOrNotAtAll) {
    std::string file = sandbox::makeFigure()->toFile();
    Ref<Model> model = Model::fromFile(file);
    ASSERT_TRUE(model);
    EXPECT_EQ(model->toFile(), file);
    for (size_t cut = 0; cut < file.size(); cut += 97) EXPECT_FALSE(Model::fromFile(file.substr(0, cut)));
    // Damaged numbers are refused or harmless; none may lead outside.
    for (size_t at = 14; at < file.size(); at += 61) {
        std::string broken = file;
        broken[at] = char(broken[at] ^ 0xFF);
        if (Ref<Model> odd = Model::fromFile(broken)) odd->Instantiate()->DestroyNow();
    }
}

TEST(Space, motionsBlendAndLoop) {
    Ref<Model> model = sandbox::makeFigure();
    Node* figure = model->Instantiate();
    auto* player = figure->AddComponent<MotionPlayer>();
    Node* leg = figure->FindBelow("LegL");
    player->Play(model->motion("run"));
    engine::Loop::frame(.35f);
    EXPECT_NEAR(leg->localRotation().x, Quat::euler({30, 0, 0}).x, 1e-3f);
    engine::Loop::frame(.35f);
    EXPECT_NEAR(player->time(), 0, 1e-3f);
    EXPECT_NEAR(leg->localRotation().x, Quat::euler({-55, 0, 0}).x, 1e-3f);
    player->Play(model->motion("idle"), .2f);
    engine::Loop::frame(.1f);
    EXPECT_GT(leg->localRotation().x, Quat::euler({-55, 0, 0}).x);
}

TEST(Space, camerasKnowWhereAPointIsSeen) {
    Node* eye = Node::Create("eye");
    eye->SetPosition({0, 2, -10});
    auto* camera = eye->AddComponent<Camera>();
    camera->target = engine::Texture::target(200, 100);
    EXPECT_EQ(camera->WorldToViewport({0, 2, 0}), Vec3(.5f, .5f, 10));
    EXPECT_GT(camera->WorldToViewport({3, 2, 0}).x, .5f);
    EXPECT_GT(camera->WorldToViewport({0, 3, 0}).y, .5f);
    EXPECT_LT(camera->WorldToViewport({0, 2, -20}).z, 0);
}

TEST(Space, aPitchFullOfPlayersIsDrawn) {
    sandbox::Stage stage(22);
    for (int i = 0; i < 20; ++i) engine::Loop::frame(1.f / 60);
    picture("pitch");
    stage.camera->target = engine::Texture::target(320, 200);
    stage.camera->Render();
    std::string png = engine::Graphics::png(*stage.camera->target);
    EXPECT_GT(png.size(), 2'000u);
}
