/*
 * Runs a scripted tutorial on a page of its own: a coroutine waits for steps, taps and time, and
 * the test supplies them and reads from gLog how far the script has come.
 */
#include "shell/StepFlow.h"

#include "shell/scene/Screen.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::StepFlow;

namespace {

std::string gLog;
// Points into the page shown last, so it may be used only while that page lives.
Steps* gSteps;

struct Builder : Page<"TestTutorial"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mNextBtn, say("Next"));
};
class Scene : public Screen<Builder, View> {
    void Show() override {
        gSteps = &mSteps;
        // This step is given before the script waits for it, and still counts: the first Next()
        // lets the script through.
        mSteps.StepNext();
        mView->mNextBtn->onClick = [] { gLog += "pressed "; };
        Script();
    }
    Routine Script() {
        co_await mSteps.Next();
        co_await WaitTap();
        gLog += "tapped ";
        // Goes on without a tap once .7 seconds are over.
        co_await WaitTap(.7f);
        gLog += "waited ";
        co_await mSteps.Next();
        co_await WaitByTimer(1);
        gLog += "over ";
    }
    Steps mSteps;
};
SCREEN("Prefabs/Test/tutorial")

}  // namespace

TEST(StepFlow, leadsThroughAScreen) {
    open(New<Builder>());
    EXPECT_FALSE(usable("mNextBtn"));
    EXPECT_FALSE(usable("Home"));

    settle(120);
    EXPECT_EQ(gLog, "");
    press("mBackdrop");
    EXPECT_EQ(gLog, "tapped ");

    settle(20);
    EXPECT_EQ(gLog, "tapped waited ") << "nobody taps";
    press("mNextBtn");
    EXPECT_TRUE(usable("Home"));

    gSteps->StepNext();
    settle(5);
    press("mBackdrop");
    EXPECT_EQ(gLog, "tapped waited pressed ");
    settle(60);
    EXPECT_EQ(gLog, "tapped waited pressed over ");
}

TEST(StepFlow, endsWithItsScreen) {
    open(New<Builder>());
    open(New<Builder>());
    press("mBackdrop");
    settle(60);
    EXPECT_TRUE(usable("mNextBtn")) << "the first one blocks nobody";
}
