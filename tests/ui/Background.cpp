/*
 * Tests the background that screens share: how pictures replace each other, how its veil takes
 * turns with that of a page, and which picture belongs to which screen. What is visible is judged
 * by counting draw calls, so the pictures can be single pixels.
 */
#include "ui/Background.h"

#include "engine/Draw.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using Palvo::Base::BG::Manager;

static Ref<engine::Texture> plain(uint8_t red) {
    const uint8_t pixel[4] = {red, 0, 0, 255};
    return engine::Texture::fromPixels(1, 1, pixel);
}

// Draws all canvases into a list of its own; each background picture has its own texture and costs
// one call.
static int pictures() {
    engine::DrawList list;
    Canvas::draw(list);
    return list.drawCalls();
}

TEST(Background, fadesFromOneToTheNext) {
    settle(1);
    Manager::Set("a.png", plain(255));
    settle();
    EXPECT_EQ(pictures(), 1);

    Manager::Set("b.png", plain(128));
    settle(5);
    EXPECT_EQ(pictures(), 2) << "the old one is there until the new one covers it";
    settle();
    EXPECT_EQ(pictures(), 1);

    int called = 0;
    Manager::Load("nobody's.png", unbound([&] { ++called; }));
    Manager::Load("b.png", unbound([&] { ++called; }));
    Manager::Load("", unbound([&] { ++called; }));
    // No frame has run since the loads: a missing picture, the one already shown and an empty name
    // all call back at once, and none of them changes the current picture.
    EXPECT_EQ(called, 3);
    EXPECT_EQ(Manager::currentImageName(), "b.png");

    Manager::Hide();
    settle(1);
    EXPECT_EQ(pictures(), 0);
    EXPECT_EQ(Manager::currentImageName(), "");
}

TEST(Background, staysAsDarkWhilePagesChange) {
    Node& page = *Node::Create("Page");
    page.AddComponent<Canvas>();
    engine::kit::veil(page);
    auto darkness = [&] { return page.Find("Veil")->GetComponent<Image>()->color().a; };

    Manager::Veil(&page);
    settle(1);
    EXPECT_NEAR(darkness(), 0, .001f) << "the picture behind has all of it now";

    Manager::Unveil(&page);
    auto* behind = Node::FindActive("Bg")->Find("Veil")->GetComponent<GroupAlpha>();
    for (int frame = 0; frame < 60; ++frame) {
        settle(1);
        // Compares two truths: the page is dark exactly when the veil behind is not. With both the
        // screen would be too dark for a frame, with neither it would flash.
        EXPECT_EQ(darkness() > 0, behind->alpha() == 0) << "one of them is there in each frame";
    }
    EXPECT_GT(darkness(), .5f);
}

TEST(Background, belongsToItsScreens) {
    EXPECT_EQ(Manager::pictureOf("FriendTop"), "bg_option.png");
    EXPECT_EQ(Manager::pictureOf("Shop"), "bg_shop.png");
    EXPECT_EQ(Manager::pictureOf("GlobalMenu.SubMenu.ClubHistory.Detail"), "bg_option.png");
    // Part of a path is not enough: SubMenu alone finds nothing, though the full path through it
    // does above.
    for (const char* id : {"", "Friend", "SubMenu", "Title"}) EXPECT_FALSE(Manager::pictureOf(id)) << id;
}
