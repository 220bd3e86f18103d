#include "shell/scene/Screen.h"

#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "tests/Screens.h"
#include "ui/Waits.h"

#include <gtest/gtest.h>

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

}  // namespace

TEST(Screen, itsHeaderWorksAgainOnceADialogHasClosed) {
    open(New<Builder>());
    EXPECT_TRUE(usable("Home"));
    press("mAskBtn");
    EXPECT_FALSE(usable("Home"));
    press("OK");
    EXPECT_TRUE(usable("Home"));
}

TEST(Waits, followTheScreensAndGiveUpInTime) {
    using namespace DaskExtensions;
    open(New<Builder>());
    std::string log;
    auto& host = *RORUR::Scene::Manager::InstanceGet();
    After(host, WaitSceneOpened<Palvo::Scenes::Dialog::Argument>(), unbound([&] { log += "opened "; }));
    After(host, WaitSceneClose<Builder>(), unbound([&] { log += "covered "; }));
    settle();
    EXPECT_EQ(log, "");
    press("mAskBtn");
    EXPECT_EQ(log, "opened covered ");
    After(host, WaitSceneClose<Palvo::Scenes::Dialog::Argument>(), unbound([&] { log += "gave up"; }));
    settle(150);
    EXPECT_EQ(log, "opened covered ");
    settle(60);
    EXPECT_EQ(log, "opened covered gave up");
}
