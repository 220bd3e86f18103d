// Components that take their lead from something else: a layer, a master copy, a toggle, the canvas, particles.
#include "ui/layered/Followers.h"

#include "common/RecordJson.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "framework/ab/Manager.h"
#include "tests/Hand.h"
#include "tests/Server.h"
#include "ui/Animations.h"
#include "ui/Buttons.h"
#include "ui/TextWithIcon.h"
#include "ui/art/Affectors.h"
#include "ui/art/Effects.h"
#include "ui/layered/Clips.h"

#include <gtest/gtest.h>

namespace {

using namespace RUZoro3;
using namespace RORUR::Ui;
using namespace RORUR::Art;

Node& sheet(Vec2 size, Node* parent = nullptr) {
    Node* node = Node::Create("sheet", parent);
    node->SetSizeDelta(size);
    return *node;
}

TEST(Followers, aNodeStandsInForALayerOfAClipFromABundle) {
    auto clip = emptyClip(200, 100, 2);
    Layer& ball = addPicture(*clip, 20, 20, 0xFFFFFF);
    ball.name = "ball";
    ball.duration = 1;
    // A single key keeps its value for the whole clip, so the ball stands still at (160, 30).
    ball.positionX = curveOf({{0, 160}});
    ball.positionY = curveOf({{0, 30}});
    ball.opacity = curveOf({{0, .5f}});
    // The clip goes through JSON and a packed bundle, so the test covers reading it back too.
    std::string json(wire::toJson(*clip));
    auto bundle = engine::Bundle::open(engine::Bundle::pack({{"kick", ClipAsset::kind, json}}));
    auto* player = sheet({200, 100}).AddComponent<AEImage>();
    EXPECT_FALSE(SetClipOf(*player, *bundle, "none"));
    ASSERT_TRUE(SetClipOf(*player, *bundle, "kick"));

    Node& node = sheet({20, 20}, &player->node());
    auto* image = node.AddComponent<Image>();
    auto* follower = node.AddComponent<AELayerConstraint>();
    follower->player = player;
    follower->layerName = "ball";

    settle(3);
    // The clip counts from its upper left corner, the node from the middle of the player. The
    // middle of the ball is therefore at (160 - 100, 50 - 30) = (60, 20), and its corner lies 10
    // further left and 10 higher.
    EXPECT_LT((node.localPosition() - Vec3(50, 30, 0)).length(), .01f) << "the layer's upper left corner";
    EXPECT_LT((node.localScale() - Vec3(1, 1, 1)).length(), .01f);
    EXPECT_NEAR(image->color().a, .5f, .01f);
    EXPECT_TRUE(image->enabled());
    // While the node stands in, the player must not draw the layer too, so its VideoActive flag is
    // gone. Disabling the follower brings it back.
    EXPECT_EQ(player->GetLayer("ball")->layerFlags, LayerFlag::AudioActive);

    // The layer lasts one second, and these frames lead past its end.
    settle(70);
    EXPECT_FALSE(image->enabled());
    follower->SetEnabled(false);
    EXPECT_TRUE(player->GetLayer("ball")->layerFlags & LayerFlag::VideoActive);
}

TEST(Followers, anAnimatorPlaysTheClipThatWasLoaded) {
    openBundles();
    auto entry = New<RORUR::Ab::Data>();
    entry->name = "swell";
    // Entered as loaded, so that Load finds the bundle without fetching a file.
    entry->state = RORUR::Ab::Data::State::Loaded;
    entry->asset = engine::Bundle::open(engine::Bundle::pack({{"swell", KeyedClip::kind, "length 9\nscale 3 3"}}));
    RORUR::Ab::Manager::Merge(entry);

    auto idle = New<Clip>();
    idle->name = "star_idle";
    idle->length = 9;
    auto controller = New<AnimatorController>();
    controller->states = {idle};
    auto* animator = sheet({9, 9}).AddComponent<Animator>();
    animator->SetController(controller);

    std::string told;
    for (const char* path : {"nothing", "swell", "swell"})
        AsyncAnimator::Get(animator)->Load(
            path, "idle", false, bind(animator, [&](Ref<Clip> clip) { told += clip ? "clip " : "none "; }));

    settle();
    // Three loads bring two answers: the missing path is reported, and of the two for swell just
    // one calls back.
    EXPECT_EQ(told, "none clip ");
    // The controller's own clip has no scale, so the 3 shows that the loaded one plays in its
    // place.
    EXPECT_EQ(animator->node().localScale().x, 3);
}

struct Counter : Component {
    int frames = 0;
    void OnFrame() override { ++frames; }
};

TEST(Followers, aLateCopyFallsIntoStep) {
    auto* sync = sheet({}).AddComponent<AnimationSync>();
    sync->mUpdateCbs = [](Component& master, Component& copy) {
        // The cast is sound because nothing but Counters is registered here.
        static_cast<Counter&>(copy).frames = static_cast<Counter&>(master).frames;
    };
    auto* early = sheet({}).AddComponent<Counter>();
    auto* late = sheet({}).AddComponent<Counter>();
    sync->Register(*early);
    settle(10);
    // It has been counting along since it was made; setting it back gives it the lag of a copy
    // that starts late.
    late->frames = 0;
    sync->Register(*late);
    settle(1);
    // Equal counts alone would also hold if the early one had been set back to 0.
    EXPECT_GE(late->frames, 10);
    EXPECT_EQ(late->frames, early->frames);
}

TEST(Followers, aColourFollowsItsToggle) {
    auto* toggle = sheet({9, 9}).AddComponent<Toggle>();
    auto* image = sheet({9, 9}, &toggle->node()).AddComponent<Image>();
    auto* colours = image->node().AddComponent<ToggleColorUpdator>();
    colours->mOnColor = {1, 0, 0, 1};
    colours->mOffColor = {0, 0, 1, 1};
    // The first off checks the colour at the start, the others a change in each direction. The 90
    // frames leave time for the colour to arrive, since it is compared exactly.
    for (bool on : {false, true, false}) {
        toggle->SetIsOn(on);
        settle(90);
        EXPECT_TRUE(image->color() == (on ? colours->mOnColor : colours->mOffColor)) << on;
    }
}

TEST(Followers, picturesCoverTheirCanvas) {
    Node& canvas = sheet({1280, 1136});
    canvas.AddComponent<Canvas>();
    using Mode = ScreenAdjuster::ScalingMode;

    // The canvas is twice as wide as the picture and just as high, so covering it takes a scale of
    // 2. The mode for a longer height has nothing to do here and leaves 1.
    for (auto [mode, scale] : {std::pair(Mode::BothCase, 2), {Mode::LongerWidthCase, 2}, {Mode::LongerHeightCase, 1}}) {
        Node& node = sheet({640, 1136}, &canvas);
        node.AddComponent<ScreenAdjuster>()->scaleMode = mode;
        settle(3);
        EXPECT_EQ(node.localScale().x, scale);
    }

    Node& small = sheet({10, 10}, &canvas);
    auto* stretch = small.AddComponent<GUI::Stretch>();
    engine::DrawList list;
    // The picture has to be drawn between Begin and End, which mark the part of the list that is
    // stretched.
    stretch->Begin(list);
    small.AddComponent<Image>()->Draw(list);
    stretch->End(list);

    Vec2 farthest;
    // Goes through the places in the list to find the upper right corner of what was drawn, which
    // has to meet that of the canvas although the node itself measures 10 by 10.
    list.rework(0, [&](Vec2& place, Color&) { farthest = {std::max(farthest.x, place.x), std::max(farthest.y, place.y)}; });
    EXPECT_LT((small.position().xy() + farthest - canvas.corners()[2].xy()).length(), .01f);
}

TEST(Followers, aMeshShowsItsSpriteAndLeavesTheSharedOneAlone) {
    auto shared = New<engine::Mesh>();
    shared->vertices.resize(1);
    shared->vertices[0].uv = {1, .5f};
    auto* renderer = sheet({}).AddComponent<MeshRenderer>();
    renderer->mesh = shared;
    auto sprite = New<Sprite>();
    sprite->uv = {.25f, .5f, .25f, .5f};
    renderer->node().AddComponent<GUI::UseSpriteToMeshUV>()->sprite = sprite;
    settle(1);
    // The mesh's own coordinates are laid into the sprite's part of the texture: .25 + 1 * .25 =
    // .5 and .5 + .5 * .5 = .75.
    EXPECT_TRUE((renderer->mesh->vertices[0].uv == Vec2{.5f, .75f}));
    // Other renderers may use the same mesh, so the component has to change a copy.
    EXPECT_EQ(shared->vertices[0].uv.x, 1);
}

// One particle that leaves the origin along x at a metre a second, half a second later.
template <class Affector, class SetUp>
engine::ParticleStream::Particle flown(SetUp setUp) {
    Node& node = sheet({});
    auto& stream = node.AddComponent<Particles>()->stream;
    // A life of nine seconds lets the particle outlast the half second that is played.
    stream.emission = {.burst = 1, .duration = 9, .life = {9, 9}, .velocity = {1, 0, 0}};
    // The affector is set up before the first frame, so it acts for the whole flight.
    setUp(*node.AddComponent<Affector>());
    for (int i = 0; i < 30; ++i) pass(1.f / 60);
    return stream.particles().at(0);
}

TEST(Followers, affectorsSteerAParticle) {
    using namespace RORUR::Art::Particle;
    Node& other = sheet({});
    other.SetPosition({0, 4, 0});
    EXPECT_NEAR(flown<AimToVelocity>([](auto&) {}).rotation.y, 90, .1f);
    // Turning by 180 degrees a second for half a second makes 90, which carries the speed from x
    // to z. The sign is left open.
    EXPECT_NEAR(std::abs(flown<Tornado>([](auto& it) { it.velocityScale = 180; }).velocity.z), 1, .02f);
    EXPECT_NEAR(flown<TweenToTarget>([&](auto& it) { it.target = &other; }).place.y, 4, .01f);

    Vec3 warped = flown<WarpToSide>([](auto& it) { it.frequency = 0; }).place;
    // Half a second at a metre a second: the way along x is what it would be without the affector.
    EXPECT_NEAR(warped.x, .5f, .05f) << "only sideways";
    EXPECT_GT(std::hypot(warped.y, warped.z), .01f);
    auto shared = New<Material>();
    shared->SetColor("_Color", {0, 0, 1, 1});
    auto* renderer = other.AddComponent<MeshRenderer>();
    renderer->materials = {shared};
    flown<TransferTransformToOtherObject>([&](auto& it) {
        it.transforms = {&other};
        it.transferColor = true;
    });
    // The particle's red reaches the renderer through a material of its own, while the shared one
    // stays blue.
    EXPECT_EQ(renderer->materials[0]->GetColor("_Color").r, 1);
    EXPECT_EQ(shared->GetColor("_Color").r, 0);
    // The node stood at a height of 4 before, so it has been brought to where the particle is.
    EXPECT_LT((other.position() - Vec3(.5f, 0, 0)).length(), .05f);
}

TEST(Followers, iconsLieInTheirLineUntilTheTextChanges) {
    const uint8_t pixels[8] = {};
    auto flag = New<Sprite>();
    flag->name = "flag";
    // Twice as wide as high, a shape that the icon in the text has to keep.
    flag->texture = engine::Texture::fromPixels(2, 1, pixels);
    TextManager::iconArray = {Icon{flag}};
    TextManager::colorArray = {TextManager::Color{"ours", {1, 0, 0, 1}}};

    Node& node = sheet({600, 60});
    auto& label = *node.AddComponent<TextWithIcon>();
    TextManager::SetTextRaw(label, "[cus color=ours]赤[cus color=end][cus icon=lock][cus icon=flag]");
    // The known colour becomes an ordinary tag. There is no icon called lock, so its mark stays as
    // it is, while flag turns into transparent letters that keep room for the picture.
    EXPECT_EQ(label.text(), "<color=#ff0000ff>赤</color>[cus icon=lock]<color=#00000000>[+]</color>");
    TextManager::AddTextRaw(label, " and [cus icon=flag]");

    settle(2);
    // One child for each icon that was found: the flag of the first text and that of the added
    // one.
    ASSERT_EQ(node.childCount(), 2);
    EXPECT_NEAR(node.child(0)->rect().width, 2 * node.child(0)->rect().height, .01f);
    EXPECT_GT(node.child(0)->rect().width, 20);
    EXPECT_GT(node.child(1)->position().x, node.child(0)->position().x + 60);

    // Set on the label itself, past TextManager, and still the icons have to go.
    label.SetText("plain");
    settle(2);
    EXPECT_EQ(node.childCount(), 0);

    flag->name = "icon_coin";
    for (String price : {"10", "20"}) {
        TextManager::SetText(label, "gacha_value_coin", {price});
        settle(2);
        // The second price replaces the first, so a count of 2 would mean that the old icon was
        // left behind.
        EXPECT_EQ(node.childCount(), 1) << label.text().c_str();
    }
}

}  // namespace
