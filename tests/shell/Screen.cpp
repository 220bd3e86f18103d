#include "shell/scene/Screen.h"

#include "model/open/Dialog.h"
#include "tests/Screens.h"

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
    EXPECT_TRUE(usable("header_home"));
    press("mAskBtn");
    EXPECT_FALSE(usable("header_home"));
    press("OK");
    EXPECT_TRUE(usable("header_home"));
}
