/*
 * Draws small scenes and checks the pixels, or the meshes and streams, that come out. Walls refer
 * to their materials, so a test can change a material and look again through seen() without
 * building the scene anew. Tests that read pixels call startDrawing() first; those for particles
 * and trails only let frames pass.
 */
#include "engine/Files.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/space/Camera.h"
#include "engine/space/Cloth.h"
#include "engine/space/Model.h"
#include "engine/space/Quality.h"
#include "engine/space/Trail.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

Ref<Material> paint(Color color, const char* shader = "unlit") {
    auto made = New<Material>();
    made->shader = shader;
    made->SetColor("_Color", color);
    return made;
}

// Fills the picture of a camera at the origin.
MeshRenderer* wall(float z, const Ref<Material>& material) {
    auto* made = Node::Create("wall")->AddComponent<MeshRenderer>();
    made->node().SetPosition({0, 0, z});
    made->mesh = New<Mesh>();
    auto corner = [](float x, float y) { return Mesh::Vertex{{x, y, 0}, {0, 0, -1}, {}}; };
    made->mesh->addQuad(corner(-9, -9), corner(-9, 9), corner(9, 9), corner(9, -9));
    made->materials = {material};
    return made;
}

// Returns the first pixel of a fresh picture, rounded so that small differences in blending don't
// count: 255 gives (255 + 32) / 64 = 4, 128 gives 2 and anything below 32 gives 0.
std::array<int, 3> seen() {
    auto* camera = Node::Create("eye")->AddComponent<Camera>();
    camera->target = Texture::target(4, 4);
    camera->Render();
    auto pixels = Graphics::pixels(*camera->target);
    // Gone at once, so no eye of an earlier call is left in the scene.
    camera->node().DestroyNow();
    return {(pixels[0] + 32) / 64, (pixels[1] + 32) / 64, (pixels[2] + 32) / 64};  // in quarters
}

// Red above, blue below.
void expectUpright(Texture& picture) {
    auto pixels = Graphics::pixels(picture);
    auto colorAt = [&](int row) { return &pixels[size_t((row * picture.width() + picture.width() / 2) * 4)]; };
    const uint8_t* above = colorAt(picture.height() / 4);
    const uint8_t* below = colorAt(picture.height() * 3 / 4);
    EXPECT_TRUE(above[0] > 200 && above[2] < 50 && below[0] < 50 && below[2] > 200);
}

void pass(int frames) {
    for (int i = 0; i < frames; ++i) Loop::frame(1.f / 30);
}

}  // namespace

// One that doesn't compile logs an error.
TEST(Renderer, everyShaderCompiles) {
    startDrawing();
    for (auto& shader : Shader::all()) wall(3, paint({}, std::string(shader.name).c_str()));
    seen();
}

TEST(Renderer, blendsFromFarToNearAndObeysStates) {
    startDrawing();
    auto near = paint({1, 0, 0, .5f});
    auto far = paint({0, 0, 1, 1});
    near->transparent = far->transparent = true;
    // Made before the far wall, so drawing in the order of making would fail: half a red over blue
    // needs the blue laid down first.
    MeshRenderer* front = wall(2, near);
    wall(4, far);
    EXPECT_EQ(seen(), (std::array{2, 0, 2}));

    // Half a red is now added and takes nothing away, so blue stays at 4.
    near->additive = true;
    EXPECT_EQ(seen(), (std::array{2, 0, 4}));
    // Turned around, the wall shows its back, which isn't drawn until twoSided is set.
    front->node().SetEulerAngles({0, 180, 0});
    EXPECT_EQ(seen(), (std::array{0, 0, 4}));

    near->twoSided = true;
    EXPECT_EQ(seen(), (std::array{2, 0, 4}));
    near->additive = near->transparent = false;
    // The limit lies between the alphas tried: .4 removes the wall, .6 keeps it whole and
    // unblended.
    near->cutout = true;
    near->SetColor("_Color", {1, 0, 0, .4f});
    EXPECT_EQ(seen(), (std::array{0, 0, 4}));

    near->SetColor("_Color", {1, 1, 1, .6f});
    for (auto& vertex : front->mesh->vertices) vertex.paint({0, 1, 0, 1});
    front->mesh->changed();
    EXPECT_EQ(seen(), (std::array{0, 4, 0}));
}

// What the cameras draw on depends on both numbers.
TEST(Renderer, camerasDrawUprightOnScreenAndTextureInAnyQuality) {
    startDrawing();
    // The walls are 18 high and moved 9 up and 9 down, so they meet at y = 0, the middle of the
    // picture.
    wall(3, paint({1, 0, 0, 1}))->node().SetPosition({0, 9, 3});
    wall(3, paint({0, 0, 1, 1}))->node().SetPosition({0, -9, 3});
    Node::Create("eye")->AddComponent<Camera>();
    auto* other = Node::Create("other eye")->AddComponent<Camera>();

    constexpr int kAnySize = 0;
    const std::string path = files::cacheFolder() + "/seen.png";
    for (auto [samples, pixels] : {std::pair{1, kAnySize}, {4, kAnySize}, {1, 10'000}, {1, kAnySize}}) {
        SCOPED_TRACE(std::to_string(samples) + " samples, pixels: " + std::to_string(pixels));
        Quality::current().samples = samples;
        Quality::current().pixels = pixels;
        other->target = Texture::target(60, 40);
        Graphics::clear({});  // wipes out the picture before
        Graphics::present();
        ASSERT_TRUE(Window::savePicture(path));
        expectUpright(*Texture::fromFile(files::read(path).value_or("")));
        expectUpright(*other->target);
    }
}

TEST(Renderer, aShirtKeepsItsSponsorWithoutAPattern) {
    startDrawing();
    const uint8_t kGreen[] = {0, 255, 0, 255};
    auto shirt = paint({}, "Palvo/RGB_Mask");
    // All of these are red and no mask texture is set, so green can only come from the decal.
    for (const char* color : {"_BaseColor", "_RColor", "_GColor", "_BColor"}) shirt->SetColor(color, {1, 0, 0, 1});
    shirt->SetColor("_DecalRect", {0, 0, 1, 1});
    shirt->SetTexture("_DecalTex", Texture::fromPixels(1, 1, kGreen));
    wall(3, shirt);
    auto [red, green, blue] = seen();
    EXPECT_EQ(red, 0);
    EXPECT_GT(green, 0);
}

TEST(Renderer, particlesOfAModelFileLiveAndEnd) {
    Model model;
    model.parts = {{"effect"}};
    model.materials = {paint({}, "Palvo/Sprite")};
    // Sprites are born from .5 to 1.5 seconds, 5 + 30 * 1 = 35 of them, and live for 2, so the
    // last one ends at about 3.5.
    model.emitters = {{0, 0, {.burst = 5, .rate = 30, .delay = .5f, .duration = 1, .life = {2, 2}, .velocity = {0, 1, 0}}}};
    auto* particles = Model::fromFile(model.toFile(), *New<Bundle>())->Instantiate()->GetComponent<Particles>();
    pass(10);
    EXPECT_TRUE(particles->stream.sprites().empty() && particles->stream.playing());
    // Now 60 frames or 2 seconds have passed: none has died, and the oldest, 1.5 seconds old, has
    // risen 1.5 units. After 110 frames, 3.67 seconds, all are gone.
    pass(50);
    EXPECT_NEAR(double(particles->mesh->vertices.size()) / 4, 35, 2);
    EXPECT_NEAR(particles->stream.sprites()[0].place.y, 1.5f, .1f);
    pass(50);
    EXPECT_FALSE(particles->stream.playing());
}

TEST(Renderer, aTrailForgetsOldPlaces) {
    auto* trail = Node::Create("ball")->AddComponent<Trail>();
    // Half a second is 15 frames, so when the ball is at 39 the oldest place kept, at the back of
    // the vertices, is about 39 - 15 = 24.
    trail->time = .5f;
    for (int i = 0; i < 40; ++i) {
        trail->node().SetPosition({float(i), 0, 0});
        pass(1);
    }
    EXPECT_NEAR(trail->mesh->vertices.back().place.x, 24, 1);
    pass(20);
    EXPECT_TRUE(trail->mesh->indices.empty());
}
