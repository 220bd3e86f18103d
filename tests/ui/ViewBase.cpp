/*
 * Follows a view from creation to destruction and checks which hooks and callbacks come, in what
 * order, and when its blocker lets buttons be pressed. Creating it runs OnInit, SecureInit adds
 * LateInit, AnimIn and AnimOut play it in and out, and destroying it undoes the steps that were
 * taken. The view's hooks write into one log, which the tests empty with taken() before the part
 * they want to compare.
 */
#include "ui/AnimController.h"

#include "engine/ui/Animator.h"
#include "framework/ui/Manager.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using DaskExtensions::ViewBase, RORUR::Ui::Manager;

namespace {

std::string gLog;
// Hands over the log and empties it, so the next comparison sees only what came since.
std::string taken() { return std::exchange(gLog, ""); }

struct Talker : ViewBase {
    void OnInit() override { gLog += "init "; }
    void LateInit() override { gLog += "late "; }
    void UnLateInit() override { gLog += "unlate "; }
    void UnOnInit() override { gLog += "uninit "; }
    void Destructor() override { gLog += "end "; }
    ELEMENT(Button, mOkBtn, say("OK"), filled);
};

// The group lets a test clear away all views made here at once.
Talker* create() { return Manager::Create<Talker>("Prefabs/Test/talker", {.group = "Test"}); }

void noAnimator(Talker& view) { view.node().GetComponent<Animator>()->DestroyNow(); }
void stoppedAnimator(Talker& view) { view.node().GetComponent<Animator>()->SetSpeed(0); }
// Children have to vanish immediately, since the loop asks for the first one until there is none.
void noElements(Talker& view) {
    while (Node* child = view.node().child(0)) child->DestroyNow();
}
void nothingOdd(Talker&) {}

}  // namespace

TEST(ViewBase, isShownAndLeftWhateverItsTemplateLacks) {
    // An animation that is missing or stands still never reports its end, yet the blocker has to
    // go and the callbacks have to come within the same 12 frames.
    for (auto* odd : {nothingOdd, noAnimator, stoppedAnimator, noElements}) {
        settle(1);
        Talker* view = create();
        odd(*view);
        view->SecureInit();
        view->AnimIn();
        EXPECT_TRUE(view->isBlockerActive());
        settle(12);
        EXPECT_FALSE(view->isBlockerActive());
        EXPECT_EQ(view->alpha(), 1) << "and can be seen";
        EXPECT_EQ(usable("mOkBtn"), odd != noElements);

        taken();
        // The second callback destroys the view, so its closing hooks follow "hide".
        view->AnimOut(unbound([] { gLog += "change "; }), bind(view, [view] {
            gLog += "hide ";
            view->node().Destroy();
        }));
        settle(12);
        EXPECT_EQ(taken(), "change hide unlate uninit end ");
    }
}

TEST(ViewBase, answersWhoeverAsksItToLeaveOnceMore) {
    Talker* view = create();
    view->SecureInit();
    view->AnimIn();
    settle(12);
    view->AnimOut();
    settle(12);
    taken();
    // It is out already and nothing is left to play, but the caller may be waiting for the
    // callback before going on.
    view->AnimOut(unbound([] { gLog += "change "; }));
    settle(12);
    EXPECT_EQ(taken(), "change ");
}

TEST(ViewBase, aPartOfItPlaysInAndOutUnderABlockerOverTheRest) {
    Talker* view = create();
    view->SecureInit();
    view->AnimIn();
    Node* part = Node::Create("part", &view->node());
    part->AddComponent<Animator>()->SetController(AnimatorController::standIn());
    auto* controller = part->AddComponent<AnimController>();
    controller->mParent = view;
    // The view's own entrance has to be over first, or its blocker would be mistaken for that of
    // the part.
    settle(12);
    ASSERT_TRUE(usable("mOkBtn"));

    controller->AnimIn();
    settle(1);
    EXPECT_FALSE(usable("mOkBtn"));
    settle(12);
    EXPECT_TRUE(usable("mOkBtn"));

    taken();
    controller->AnimOut(unbound([] { gLog += "change "; }), unbound([] { gLog += "hide "; }));
    settle(12);
    // None of the view's closing hooks appear, because only the part has left.
    EXPECT_EQ(taken(), "change hide ");
    EXPECT_TRUE(usable("mOkBtn"));
}

TEST(ViewBase, initialisesOnce) {
    Talker* view = create();
    EXPECT_EQ(taken(), "init ");
    view->SecureInit();
    view->SecureInit();
    EXPECT_EQ(taken(), "late ");
    create();
    Manager::ClearGroup("Test");
    settle(1);
    // The second view goes first. It never had SecureInit, so it has no "unlate", while the first
    // one has.
    EXPECT_EQ(taken(), "init uninit end unlate uninit end ");
}

TEST(ViewBase, itsBlockerFollowsWhoeverBlocks) {
    Talker* view = create();
    view->SendBlock(true);
    view->AnimIn();
    settle(12);
    EXPECT_FALSE(usable("mOkBtn")) << "the scene has no control yet";
    // Takes effect at once, without a frame in between.
    view->SendBlock(false);
    EXPECT_TRUE(usable("mOkBtn"));
    view->CloneBlockerGo()->SetActive(true);
    EXPECT_FALSE(usable("mOkBtn"));
}

TEST(ViewBase, whoeverLeavesIsNeverWaitedForInVain) {
    Talker* view = create();
    view->AnimIn();
    settle(12);
    taken();
    view->AnimOut(unbound([] { gLog += "first "; }));
    view->AnimOut(unbound([] { gLog += "second "; }));
    view->node().Destroy();
    settle(1);
    // Destroyed in the middle of leaving, it still answers both callers, in the order they asked,
    // before its own hooks run. SecureInit was never called, so "unlate" is absent.
    EXPECT_EQ(taken(), "first second uninit end ");
}
