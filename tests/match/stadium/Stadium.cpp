/*
 * Loads real stadium bundles, drives their controller and reads the outcome back from materials
 * and net cloth. Each stadium test builds its scene through stadiumOf, calls the controller and
 * then runs engine frames, because crowd and cloth move only as frames pass. The last test needs
 * no stadium: it reads the pixels of a tiled board texture.
 */
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "engine/space/Model.h"
#include "match/stadium/StadiumController.h"

#include <gtest/gtest.h>

using engine::Texture;

namespace {

// The id is padded to five digits, so 100 loads bg_stg_00100. Both nets get their Cloth before the
// controller joins the root, so it is there from the controller's first moment.
StadiumController& stadiumOf(int id) {
    String name = Format::text("bg_stg_{0:D5}", id);
    auto bundle = engine::Bundle::open(files::read(files::contentFolder() + "/host/assets/" + std::string(name)).value_or(""));
    Node* root = bundle->load<engine::Model>(name.view())->Instantiate();
    for (const char* net : {"goalnet_00", "goalnet_01"}) root->Find(net)->AddComponent<Cloth>();
    return *root->AddComponent<StadiumController>();
}

Ref<Texture> dot(uint8_t red) {
    const uint8_t pixel[] = {red, 0, 0, 255};
    return Texture::fromPixels(1, 1, pixel);
}

// Nothing is checked on the way: the name must exist below the root and carry a MeshRenderer that
// has this slot.
Material& materialOf(StadiumController& stadium, std::string_view name, int slot = 0) {
    return *stadium.node().FindBelow(name)->GetComponent<MeshRenderer>()->materials[slot];
}

}  // namespace

TEST(Stadium, everyOneCanBeDressed) {
    constexpr Color kHome = {1, 0, 0, 1}, kAway = {0, 0, 1, 1};
    auto first = dot(1);
    auto second = dot(2);

    for (int variant = 0; variant < 28; ++variant) {  // fourteen stadiums, each by day and by night
        // Variants 0 and 1 give stage 0 with ids 100 and 101; variant 27 gives stage 13 with id
        // 1401.
        int stage = variant / 2;
        bool middleIsHome = variant % 2;
        StadiumController& stadium = stadiumOf((stage + 1) * 100 + variant % 2);
        stadium.RepaperAudience(
            stage, {first, first, first, first, kHome}, {second, second, second, second, kAway}, middleIsHome);
        stadium.RepaperBillBoard(first, second, stage);
        stadium.StandupAudienceAw();
        // Half a second lets the away crowd's _Stand leave 0, while the home crowd, which nobody
        // asked to stand, must remain at 0.
        engine::Loop::frame(.5f);

        EXPECT_TRUE(stadium.GetStadiumGrass());
        EXPECT_EQ(materialOf(stadium, "bg_audience_hm").GetColor("_Color"), kHome);
        EXPECT_EQ(materialOf(stadium, "bg_cmn_sheet_mi").GetColor("_Color"), middleIsHome ? kHome : kAway);
        EXPECT_EQ(materialOf(stadium, "bg_audience_hm").GetFloat("_Stand"), 0);
        EXPECT_GT(materialOf(stadium, "bg_audience_aw").GetFloat("_Stand", 0), 0);
        EXPECT_EQ(materialOf(stadium, "bg_cmn_billboard_xx", 0).GetTexture("_MainTex"), second);
        EXPECT_EQ(materialOf(stadium, "bg_cmn_billboard_xx", 1).GetTexture("_MainTex"), first);
        // This name holds the stage counted from zero in three digits, so bundle 00100 contains
        // bg_stg_000_bl.
        EXPECT_EQ(materialOf(stadium, Format::text("bg_stg_{0:D3}_bl", stage).view()).GetTexture("_MainTex"), first);
        stadium.node().DestroyNow();
    }
}

TEST(Stadium, aGoalBulgesItsNetWhichThenComesToRest) {
    StadiumController& stadium = stadiumOf(100);
    Cloth& net = *stadium.node().Find("goalnet_01")->GetComponent<Cloth>();
    Cloth& other = *stadium.node().Find("goalnet_00")->GetComponent<Cloth>();
    auto* ball = Node::Create("ball")->AddComponent<SphereCollider>();
    ball->radius = .15f;
    stadium.SetBallColisionToSolver({ball, nullptr}, nullptr);

    // Places the ball and tells the controller before each frame. Frames last a thirtieth of a
    // second, so 145 of them are nearly five seconds.
    auto hold = [&](Vec3 place, int frames) {
        ball->node().SetPosition(place);
        for (int i = 0; i < frames; ++i) {
            stadium.UpdateSolverActive(place);
            engine::Loop::frame(1.f / 30);
        }
    };

    hold({0, 2.5f, 27}, 1);
    hold({0, 1, 26.5f}, 1);
    EXPECT_FALSE(net.enabled());

    hold({0, 1, 27.8f}, 3);
    EXPECT_GT(net.largestOffset(), .2f);
    EXPECT_FALSE(other.enabled());
    // The ball is back at the centre. After 145 frames the net hangs flat but is still simulated;
    // ten frames later it must have been switched off.
    hold({}, 145);
    EXPECT_TRUE(net.enabled());
    EXPECT_LT(net.largestOffset(), .01f);
    hold({}, 10);
    EXPECT_FALSE(net.enabled());
}

TEST(Stadium, boardsAreTiledFromTheTopLeft) {
    using MatchBillboardTextureMaker::MakeBillboardTexture;
    // Each dot is one pixel of four bytes, so indices 0, 4, 8 and 12 are the reds of the four
    // tiles. The null tile reads 0, and the fifth dot finds no place in a grid of two by two.
    auto pixels = engine::Graphics::pixels(*MakeBillboardTexture({dot(1), dot(2), nullptr, dot(4), dot(5)}, 2, 2));
    EXPECT_EQ((std::vector<int>{pixels[0], pixels[4], pixels[8], pixels[12]}), (std::vector{1, 2, 0, 4}));
    EXPECT_FALSE(MakeBillboardTexture({nullptr}, 2, 2));
}
