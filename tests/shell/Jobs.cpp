#include "api/Common.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

namespace {

using Palvo::HttpRequest::Common::HomeRequest, Palvo::HttpRequest::Common::HomeResponse;

struct Builder : Page<"Worker"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWorkTxt);
    ELEMENT(Button, mWorkBtn);
};
struct Scene : Screen<Builder, View> {
    void Load() override {
        AddJob(HomeRequest::Create(0), [this](Ref<HomeResponse> r) { mId = r->secretary_id; });
    }
    void Show() override {
        mView->mWorkTxt->SetText(std::to_string(mId));
        mView->mWorkBtn->onClick = bind(this, [this] { AddJob(HomeRequest::Create(1), [this] { mView->mWorkTxt->SetText("done"); }); });
    }
    int mId = 0;
};
SCREEN("Prefabs/Test/worker")

TEST(Job, OpensItsScreenOnceItsRequestHasBeenTriedAgain) {
    boot();
    logIn();
    answer("Home", "dead");
    New<Builder>()->ChangeScene();
    settle();
    press("OK");
    EXPECT_EQ(shown("mWorkTxt"), "1");

    answer("Home", "dead");
    press("mWorkBtn");
    press("OK");
    EXPECT_EQ(shown("mWorkTxt"), "done");
}

}  // namespace
