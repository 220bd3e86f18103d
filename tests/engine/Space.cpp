/*
 * Checks models, motions, picture size and cameras without looking at drawn pixels. Models and
 * motions go through toFile() and fromFile(), so the tests cover the packed form as well as the
 * objects. Motions move only when a frame passes, and the quality is fed frame times directly.
 */
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "engine/space/Motion.h"
#include "engine/space/Quality.h"

#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Loop.h"

#include <gtest/gtest.h>

using engine::Bundle, engine::Model, engine::Motion;

namespace {

Ref<Bundle> bundleOf(const std::string& name) {
    Ref<Bundle> bundle = Bundle::open(files::read(files::contentFolder() + "/host/assets/" + name).value_or(""));
    // Expects instead of asserting, because an assertion can't leave a function that returns a
    // value.
    EXPECT_TRUE(bundle);
    return bundle;
}

}  // namespace

TEST(Space, modelsReadBackTheSameOrNotAtAll) {
    Ref<Bundle> bundle = bundleOf("ch_fce_0000000101.prefab");
    std::string file(bundle->find("ch_fce_0000000101.prefab")->bytes);
    Ref<Model> model = Model::fromFile(file, *bundle);
    ASSERT_TRUE(model);
    EXPECT_TRUE(Model::fromFile(model->toFile(), *bundle)->toFile() == model->toFile());
    EXPECT_GT(model->surfaces[0].mesh->vertices.size(), 500u);
    EXPECT_TRUE(model->materials[0]->GetTexture("_MainTex"));
    // Tries beginnings of the file from empty to nearly whole. A file of 1010 bytes would be cut
    // every 50, at 0, 50 and so on up to 1000; a step of 0 would never end, but over 500 vertices
    // take more than 20 bytes.
    for (size_t cut = 0; cut < file.size(); cut += file.size() / 20) EXPECT_FALSE(Model::fromFile(file.substr(0, cut), *bundle));
}

// What is packed has no sum of its own: damaged numbers are refused or harmless, and none leads outside.
TEST(Space, damagedModelsLeadNowhere) {
    auto bundle = New<Bundle>();
    Model plain;
    plain.parts = {{"root"}, {"bone", 0}, {"skin", 0, {}, {}, {1, 1, 1}, 0}};
    plain.materials = {New<Material>()};
    auto mesh = New<engine::Mesh>();
    mesh->vertices.resize(3);
    mesh->indices = {0, 1, 2};
    mesh->parts = {{0, 3}};
    mesh->binds = {{}};
    plain.surfaces = {{mesh, {1}, {0}}};
    // The undamaged model must be accepted, or the refusals below would prove nothing.
    EXPECT_TRUE(Model::fromFile(plain.toFile(), *bundle));

    auto refused = [&](auto damage) {
        Model broken = plain;
        // A copied model still shares its mesh, so without a mesh of its own the damage of one
        // case would carry over into the next.
        broken.surfaces[0].mesh = New<engine::Mesh>(*mesh);
        damage(broken);
        return !Model::fromFile(broken.toFile(), *bundle);
    };
    // Each number is just outside its range or points at itself: part 1 is its own parent, bone 3
    // follows parts 0 to 2, index 3 follows three vertices, and the vertex asks for bone 1 where
    // the surface has only bone 0.
    EXPECT_TRUE(refused([](Model& m) { m.parts[1].parent = 1; }));
    EXPECT_TRUE(refused([](Model& m) { m.parts[2].surface = 1; }));
    EXPECT_TRUE(refused([](Model& m) { m.surfaces[0].bones = {3}; }));
    EXPECT_TRUE(refused([](Model& m) { m.surfaces[0].materials = {-1}; }));
    EXPECT_TRUE(refused([](Model& m) { m.surfaces[0].mesh->indices[1] = 3; }));
    EXPECT_TRUE(refused([](Model& m) { m.surfaces[0].mesh->parts[0].count = 4; }));
    EXPECT_TRUE(refused([](Model& m) { m.surfaces[0].mesh->vertices[0].bones[2] = 1; }));
}

TEST(Space, motionsBlendFollowAndEnd) {
    auto straight = [](const char* name, float length, bool loops, std::initializer_list<float> xs) {
        auto made = New<Motion>();
        made->name = name;
        made->length = length;
        made->loops = loops;
        // The track finds its node by name, so it must match the child of the figure made below.
        made->tracks = {{"leg", {}}};
        for (float x : xs) made->tracks[0].keys.push_back({{x, 0, 0}, {}});
        return Motion::fromFile(made->toFile());
    };
    auto there = straight("there", 1, false, {0, 10});
    auto round = straight("round", 2, true, {10, 20, 10});

    Node* leg = Node::Create("leg", Node::Create("figure"));
    auto* player = leg->parent()->AddComponent<MotionPlayer>();
    leg->SetLocalPosition({4, 0, 0});
    auto after = [&](float seconds) {
        engine::Loop::frame(seconds);
        return leg->localPosition().x;
    };

    // Fades in for half a second, then hands over to the looping motion. After .25 seconds the new
    // motion is at 2.5 and counts half: (4 + 2.5) / 2 = 3.25. At 1 second it ends at 10, where the
    // next one starts.
    player->Play(there, .5f, round);
    EXPECT_EQ(leg->localPosition().x, 4);
    EXPECT_NEAR(after(.25f), 3.25f, .01f);  // half of where it was, half of where it should be
    EXPECT_NEAR(after(.25f), 5, .01f);
    EXPECT_NEAR(after(.5f), 10, .01f);
    EXPECT_EQ(player->motion(), round);
    EXPECT_NEAR(after(.5f), 15, .01f);
    // Two seconds are one whole round, so the leg is back in the same place.
    EXPECT_NEAR(after(2), 15, .01f);

    player->Play(there);
    // With nothing to follow, the leg stays at the last key and the player has no motion any more.
    EXPECT_NEAR(after(3), 10, .01f);
    EXPECT_FALSE(player->motion());
}

TEST(Space, withoutAGraphicsCardThePictureIsAsLargeAsThereIsTimeFor) {
    ASSERT_TRUE(engine::Graphics::open(750, 1334, false));
    auto& quality = engine::Quality::current();
    if (!quality.software) return;  // a graphics card draws
    Vec2 screen = {750, 1334};
    auto after = [&](float secondsAFrame) {
        for (int i = 0; i < 100; ++i) quality.Follow(secondsAFrame);
        return quality.sizeFor(screen);
    };
    EXPECT_EQ(quality.sizeFor(screen), screen);
    // The same .025 seconds keeps whichever size is in use: full here, half after the slow frames.
    // Only much faster frames bring the full size back, so the picture doesn't flicker between the
    // two.
    EXPECT_EQ(after(.025f), screen);
    EXPECT_EQ(after(.05f), Vec2(375, 667));
    EXPECT_EQ(after(.025f), Vec2(375, 667));
    EXPECT_EQ(after(.005f), screen);
}

TEST(Space, camerasKnowWhereAPointIsSeen) {
    Node* eye = Node::Create("eye");
    eye->SetPosition({0, 2, -10});
    auto* camera = eye->AddComponent<Camera>();
    camera->target = engine::Texture::target(200, 100);
    // The middle of the picture is .5, .5, and z is the distance ahead, 0 - -10 = 10; behind the
    // eye it turns negative.
    EXPECT_EQ(camera->WorldToViewport({0, 2, 0}), Vec3(.5f, .5f, 10));
    EXPECT_GT(camera->WorldToViewport({3, 2, 0}).x, .5f);
    EXPECT_GT(camera->WorldToViewport({0, 3, 0}).y, .5f);
    EXPECT_LT(camera->WorldToViewport({0, 2, -20}).z, 0);
}
