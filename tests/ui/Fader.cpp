/*
 * Tests that a fade calls back when it is done, that a newer fade cancels the one before, and that
 * another node can copy the alpha throughout. One string collects the callbacks in their order.
 */
#include "ui/CommonFader.h"

#include "engine/Loop.h"
#include "engine/Node.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Graphic.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

TEST(Fader, saysWhenAFadeIsDone) {
    auto* fader = Node::Create("logo")->AddComponent<CommonFader>();
    auto* follower = Node::Create("follower")->AddComponent<GroupAlpha>();
    std::string seen;
    fader->AnimIn(bind(fader, [&] { seen += "in "; }));
    SyncAlpha(*follower, *fader->node().GetComponent<GroupAlpha>());
    settle(3);
    EXPECT_LT(follower->alpha(), .6f);
    settle(9);
    EXPECT_EQ(seen, "in ");
    EXPECT_EQ(follower->alpha(), 1);
    EXPECT_TRUE(fader->IsIn());

    fader->AnimIn(bind(fader, [&] { seen += "in "; }));
    // Replaces the fade of the line above before a frame has run, so the callback of that one
    // never comes.
    fader->AnimOut(bind(fader, [&] { seen += "out "; }));
    EXPECT_TRUE(fader->IsOut());
    settle(20);
    EXPECT_EQ(seen, "in out ") << "the first of the two was given up";
    EXPECT_EQ(follower->alpha(), 0);
    fader->AnimIn(bind(fader, [&] { seen += "cut"; }));
    // Jumps past the end of the fade and then switches the animation off; the callback must come
    // all the same.
    fader->animator().Update(1);
    fader->SetAnimEnable(false);
    settle(1);
    EXPECT_EQ(seen, "in out cut");
}
