/*
 * Checks which request wins when several pictures are asked of one image, and what is visible
 * while they load. A request starts with LoadAsync, settle() lets it finish, and the result is
 * read from the image's texture, its arrived share and the alpha of what is really drawn. Pictures
 * that don't exist are answered at once, without waiting.
 */
#include "ui/LoadAsync.h"

#include "engine/Draw.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "tests/Hand.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using engine::Texture;

namespace {

// Draws the node as the canvas would and takes the highest alpha of all corners, so fading of
// whole groups is counted in. It is 0 if nothing is drawn.
float strongestOn(const Node& node) {
    engine::DrawList list;
    Canvas::draw(list, node);
    float strongest = 0;
    list.rework(0, [&](Vec2&, Color& drawn) { strongest = std::max(strongest, drawn.a); });
    return strongest;
}

}  // namespace

TEST(LoadAsync, showsWhatWasAskedForLast) {
    openBundles();
    RawImage& image = *Node::Create("image")->AddComponent<RawImage>();
    std::string seen;
    auto load = [&](const char* name) {
        LoadAsync(image, name, bind(&image, [&seen, name](const Ref<Texture>& picture) {
            seen += name + std::string(picture ? " " : " missing ");
        }));
    };
    // The emblem is overtaken before it arrives, so its callback never runs, and its picture must
    // not turn up later either.
    load("emblem00.png");
    load("nothing.png");
    EXPECT_EQ(seen, "nothing.png missing ") << "nobody waits for what isn't there";
    settle();
    EXPECT_FALSE(image.texture());
    EXPECT_EQ(ArrivedShare(image), 1) << "what stands with it needn't wait";

    // Asking for another name drops the callback of the icon. Asking for the same name twice keeps
    // both callbacks, and the third request, after the picture has arrived, is answered within the
    // call: three entries in all.
    load("icon_division00.png");
    load("item_ic_00.png");
    load("item_ic_00.png");
    EXPECT_TRUE(IsLoading(image));
    EXPECT_EQ(ArrivedShare(image), 0);
    settle();
    EXPECT_EQ(ArrivedShare(image), 1);
    load("item_ic_00.png");
    EXPECT_EQ(seen, "nothing.png missing item_ic_00.png item_ic_00.png item_ic_00.png ");
    EXPECT_TRUE(image.texture());
    EXPECT_FALSE(IsLoading(image));

    // Once loaded, it is there in the same frame: rows of lists are used again.
    load("emblem00.png");
    // Nothing settles in between, though the one earlier request for this name was overtaken.
    EXPECT_TRUE(image.texture());
    load("");
    EXPECT_FALSE(image.texture());
}

// A caption alone would flash before its picture, and a prize that has been received would look like a new one.
TEST(LoadAsync, hidesTheCaptionTooAndLeavesThePalenessToTheScreen) {
    openBundles();
    for (auto [name, hasToBeWaitedFor] : {std::pair("item_ic_00.png", true), {"nothing.png", false}}) {
        RawImage& image = *Node::Create("image")->AddComponent<RawImage>();
        Node* caption = Node::Create("caption", &image.node());
        caption->SetSizeDelta({10, 10});
        caption->AddComponent<Image>()->SetShape({.fill = {1, 1, 1, 1}});
        LoadAsync(image, name);
        // The screen sets its own alpha while the picture is still loading. Hiding must neither
        // overwrite it nor be undone by it: 0 during the wait, .4 afterwards.
        image.node().AddComponent<GroupAlpha>()->SetAlpha(.4f);
        EXPECT_NEAR(strongestOn(image.node()), hasToBeWaitedFor ? 0 : .4f, .01f) << name;
        settle();
        EXPECT_NEAR(strongestOn(image.node()), .4f, .01f) << name;
    }
}

// Otherwise shirts and names on the cards of players would be seen before their faces.
TEST(LoadAsync, fadesAPictureOnlyOnceWhereItsOwnerFadesAsAWhole) {
    openBundles();
    RawImage& image = *Node::Create("image")->AddComponent<RawImage>();
    image.node().SetSizeDelta({10, 10});
    // The share still rises from 0 to 1 for the owner to use, but the image itself is drawn at
    // full strength throughout.
    SetFadesAlone(image, false);
    LoadAsync(image, "item_ic_00.png");
    while (IsLoading(image)) settle(1);
    // Short enough to land in the middle of the fade, which starts when the picture arrives.
    pass(.1f);
    EXPECT_GT(ArrivedShare(image), 0);
    EXPECT_LT(ArrivedShare(image), 1);
    EXPECT_NEAR(strongestOn(image.node()), 1, .01f);
}
