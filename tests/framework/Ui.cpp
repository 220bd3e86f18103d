/*
 * Checks in which order views are stacked, and which of them go when a group is cleared. Each view
 * gets a canvas whose order depends on its layer and on the views before it. Clearing takes effect
 * by the next frame, so tests let one pass before they look.
 */
#include "framework/ui/Manager.h"

#include "engine/ui/Canvas.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using namespace RORUR::Ui;

namespace {

struct View : Component {};

struct UiTest : testing::Test {
    UiTest() { Manager::Initialize(Node::Create("UI")); }
    static Canvas& canvas(View* view) { return *view->node().GetComponent<Canvas>(); }
    static View* create(const Place& place = {}) { return Manager::Create<View>("Prefabs/Test/view", place); }
};

}  // namespace

TEST_F(UiTest, viewsTakeTheNextOrderOfTheirLayer) {
    View* first = create();
    View* second = create();
    View* notice = create({.layer = Layer::System});
    EXPECT_EQ(canvas(first).sortingOrder(), 0);
    EXPECT_EQ(canvas(second).sortingOrder(), 1);
    EXPECT_EQ(canvas(notice).sortingOrder(), 10000);
    first->node().DestroyNow();
    // The order of a destroyed view is not given out again while later ones remain.
    EXPECT_EQ(canvas(create()).sortingOrder(), 2);
    EXPECT_EQ(canvas(create({.root = &second->node()})).sortingOrder(), 1) << "inside another it shares its order";
    Manager::Clear();
    settle(1);
    for (int i = 0; i < 1000; ++i) create();
    EXPECT_EQ(canvas(create()).sortingOrder(), 999) << "a full layer hands out its last one";
}

TEST_F(UiTest, viewsGoGroupByGroup) {
    // Handles turn empty when their view is destroyed, so they may be asked afterwards.
    Handle<View> a = create({.group = "A", .name = "Named(Clone)"});
    Handle<View> none = create();
    Manager::BeginGroup("B");
    Handle<View> b = create();
    // A group named in the call wins over the one begun around it.
    Handle<View> ownGroup = create({.group = "A"});
    Manager::EndGroup();
    EXPECT_EQ(a->node().name(), "Named(Clone)");
    EXPECT_EQ(none->node().name(), "view");

    Manager::ClearGroup("A");
    Manager::ClearGroup("nobody's");
    settle(1);
    EXPECT_TRUE(!a && !ownGroup && b && none);

    // Null stands for the views without a group.
    Manager::ClearGroup(nullptr);
    settle(1);
    EXPECT_TRUE(b && !none);
}
