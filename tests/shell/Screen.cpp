/*
 * Drives small pages through the real scene manager and checks what a player would notice: where
 * things lie, what can be pressed and how far back leads. One page opens a dialog, and an overlay
 * hides the header and can be left in two ways. Fades and waits are tested on the same pages, with
 * time moved on by hand between the steps.
 */
#include "shell/scene/Screen.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "shell/scene/Transition.h"
#include "tests/Screens.h"
#include "ui/Waits.h"

#include <gtest/gtest.h>

using RORUR::Scene::Manager;

namespace {

struct Builder : Page<"TestPage"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mAskBtn, say("Ask"));
};
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mAskBtn->onClick = bind(this, [] { QuickDialog("?"); });
    }
};
SCREEN("Prefabs/Test/page")

namespace alone {
struct Builder : Overlay<"TestAlone"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mBackBtn, say("Leave"));
    ELEMENT(Button, mDoneBtn, say("Done"));
};
// Close and CloseWith are separate ways out, and the header has to come back after either of them.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
        mView->mDoneBtn->onClick = bind(this, [this] { CloseWith({}); });
    }
};
SCREEN("Prefabs/Test/alone", .hidesHeader = true)
}  // namespace alone

// One corner is enough to notice that the page has moved up or down.
float topOf(std::string_view name) { return engine::Probe::find(name)->corners()[1].y; }

}  // namespace

TEST(Screen, keepsItsPlaceBelowAWindowThatHidesTheHeader) {
    open(New<Builder>());
    float page = topOf("mAskBtn");
    auto header = [] { return engine::Probe::find("mHeaderBaseGo")->GetComponent<GroupAlpha>()->alpha(); };
    for (const char* way : {"Leave", "Done"}) {
        open(New<alone::Builder>());
        settle(30);
        EXPECT_EQ(header(), 0);
        EXPECT_EQ(topOf("mAskBtn"), page);

        press(way);
        settle(30);
        EXPECT_EQ(header(), 1) << way;
        EXPECT_EQ(topOf("mAskBtn"), page) << way;
    }
}

TEST(Screen, itsHeaderWorksAgainOnceADialogHasClosed) {
    open(New<Builder>());
    EXPECT_TRUE(usable("Home"));
    press("mAskBtn");
    EXPECT_FALSE(usable("Home"));
    press("OK");
    EXPECT_TRUE(usable("Home"));
}

TEST(Screen, goesBackOnceHoweverOftenItIsAsked) {
    for (int i = 0; i < 3; ++i) open(New<Builder>());
    EXPECT_EQ(Manager::BackSceneNum(), 3);
    // The three keys come within .03 seconds, while the first way back is still under way, so the
    // stack goes from 3 to 2 and not to 0. Once that has settled, a further press counts again.
    for (int i = 0; i < 3; ++i) {
        Input::key(Key::Back);
        pass(.01f);
    }
    settle();
    EXPECT_EQ(Manager::BackSceneNum(), 2);
    press("back");
    EXPECT_EQ(Manager::BackSceneNum(), 1);
}

TEST(Screen, staysWhenNothingLiesBehindIt) {
    open(New<Builder>());
    // The page stays open, but back has nowhere left to lead.
    Manager::ClearStack();
    press("back");
    EXPECT_TRUE(usable("mAskBtn"));
}

TEST(Fade, tellsItsEndOnceAndNotWhileItIsPaused) {
    auto* fade = Node::Create("Sheet")->AddComponent<Palvo::Transition::Fade>();
    int ends = 0;
    fade->onDone = bind(fade, [&] { ++ends; });
    fade->Run({0, 0, 0, 0}, {0, 0, 0, 1}, .2f);
    // Paused right after its start, the fade must not report its end however long it is left to
    // settle.
    fade->Pause();
    settle();
    EXPECT_EQ(ends, 0);
    fade->Play();
    settle();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(fade->GetColor().a, 1);
}

TEST(Fade, coversAChangeOfItsOwn) {
    open(New<Builder>());
    // The page is replaced by another of its kind, so the button's name is the same before and
    // after. It is blocked during the fade and usable once the fade is gone.
    Manager::ChangeSceneTransition("TestPage", New<Builder>(), Palvo::Transition::Fade::Create());
    settle(6);
    EXPECT_FALSE(usable("mAskBtn"));
    settle(60);
    EXPECT_TRUE(usable("mAskBtn"));
    EXPECT_FALSE(Node::FindActive("Fade"));
}

TEST(Waits, followTheScreensAndGiveUpInTime) {
    using namespace DaskExtensions;
    open(New<Builder>());
    std::string log;
    auto& host = *Manager::InstanceGet();
    After(host, WaitSceneOpened<Palvo::Scenes::Dialog::Argument>(), unbound([&] { log += "opened "; }));
    // The page is only covered by the dialog and not removed, yet that is enough to end this wait.
    After(host, WaitSceneClose<Builder>(), unbound([&] { log += "covered "; }));
    settle();
    EXPECT_EQ(log, "");

    press("mAskBtn");
    EXPECT_EQ(log, "opened covered ");
    // The dialog stays open, so only the time limit can end this wait. It holds through the first
    // 150 and is over by 150 + 60 = 210.
    After(host, WaitSceneClose<Palvo::Scenes::Dialog::Argument>(), unbound([&] { log += "gave up"; }));
    settle(150);
    EXPECT_EQ(log, "opened covered ");
    settle(60);
    EXPECT_EQ(log, "opened covered gave up");
}
