/*
 * Tests requests that belong to a screen: jobs that must finish before it opens, jobs started by
 * its buttons, and jobs whose screen closes before the reply. One small view serves both a page
 * and a window. The page's builder carries an optional callback, and setting it makes the page
 * send a request and leave at once. Callbacks write into a shared log, which the tests read and
 * empty in one go.
 */
#include "api/Common.h"
#include "engine/Log.h"
#include "framework/scene/Manager.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using RORUR::Scene::Manager;

namespace {

using Palvo::HttpRequest::Common::HomeRequest, Palvo::HttpRequest::Common::HomeResponse;
using Palvo::Scene::JobOptions;

int gReplies = 0, gResumed = 0;
std::string gLog;
std::string taken() { return std::exchange(gLog, ""); }

struct Builder : Page<"Worker"> {
    Callback<> onReply;
};  // to a request that it doesn't stay for
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWorkTxt);
    ELEMENT(Button, mWorkBtn);
    ELEMENT(Button, mPatientBtn);
    ELEMENT(Button, mStayBtn);
    ELEMENT(Button, mJudgeBtn);
};
struct Scene : Screen<Builder, View> {
    // With onReply set the page opens without a request, since it is about to leave; otherwise the
    // id from the reply is kept for Show.
    void Load() override {
        if (!mBuilder->onReply) AddJob(HomeRequest::Create(0), [this](auto r) { mId = r->secretary_id; });
    }
    // The buttons send the same request and differ just in their options, so a test picks a way of
    // handling errors by picking a button.
    void Show() override {
        mView->mWorkTxt->SetText(std::to_string(mId));
        mView->mWorkBtn->onClick = bind(this, [this] { Work({.onError = failed}); });
        mView->mPatientBtn->onClick = bind(this, [this] { Work({.onError = failed, .ignoreResCode = {5}}); });
        mView->mStayBtn->onClick = bind(this, [this] { Work({.onError = failed, .stays = true}); });
        mView->mJudgeBtn->onClick = bind(this,
            [this] { Work({.onError = failed, .onLogicError = [](int code) { gLog += "refused " + std::to_string(code); }}); });
        if (!mBuilder->onReply) return;
        Work({});
        Manager::ChangeSceneNoReturn("TestStart");
    }
    void OnResumeScene() override { ++gResumed; }
    void Work(const JobOptions& options) {
        AddJob(
            HomeRequest::Create(1),
            [this] {
                // The order matters: when the page has closed, onReply must still run but "shown"
                // must stay out of the log, with the view touched in between.
                mBuilder->onReply();
                mView->mWorkTxt->SetText("done");
                gLog += "shown";
            },
            options);
    }
    // Tells whether a change of screen is already under way when the error is reported.
    static void failed() { gLog += Manager::NextScene() ? "error on the way" : "error"; }
    int mId = 0;
};
SCREEN("Prefabs/Test/worker")

namespace window {
struct Builder : Overlay<"WorkerWindow"> {};
struct Scene : Screen<Builder, View> {
    void Load() override {
        AddJob(New<HomeRequest>(0), [] {});  // which nobody has queued
    }
};
SCREEN("Prefabs/Test/worker")
}  // namespace window

TEST(Job, opensItsScreenOnceItsRequestHasBeenTriedAgain) {
    const Ref<Palvo::Open::Builder> builders[] = {New<Builder>(), New<window::Builder>()};
    open(builders[0]);
    // Page and window alike: the first try fails and shows a dialog, OK sends the request again,
    // and the screen opens.
    for (auto& builder : builders) {
        answer("Home", "dead");
        open(builder);
        EXPECT_EQ(current(), "Dialog");
        press("OK");
        EXPECT_EQ(current(), builder->sceneId());
        EXPECT_TRUE(usable("mWorkBtn"));
    }
    press("back");
    EXPECT_TRUE(usable("mWorkBtn"));

    for (auto& builder : builders) {
        answer("Home", R"({"res_code":5,"msg":"No."})");
        open(builder);
        press("OK");
        settle();
        EXPECT_TRUE(isHome());
        EXPECT_EQ(shown("mWorkBtn"), "");
    }
}

TEST(Job, leadsWhereItsResultCodeSays) {
    const char *refused = R"({"res_code":5,"msg":"No."})", *expired = R"({"res_code":-3,"msg":"Too late."})";
    // Code 5 sends the player home unless the options ignore it, stay or judge it; -3 leads to the
    // title with each button tried here.
    const struct {
        const char *button, *reply, *log, *screen;
    } cases[] = {
        {"mWorkBtn", "{}", "shown", "Worker"},
        {"mWorkBtn", refused, "error on the way", "HomeTop"},
        {"mPatientBtn", refused, "error", "Worker"},
        {"mStayBtn", refused, "error", "Worker"},
        {"mJudgeBtn", refused, "refused 5", "Worker"},
        {"mWorkBtn", expired, "error on the way", "Title"},
        {"mStayBtn", expired, "error on the way", "Title"},
        {"mJudgeBtn", expired, "error", "Title"},
    };

    for (auto& c : cases) {
        open(New<Builder>());
        answer("Home", c.reply);
        press(c.button);
        // A reply of "{}" has '}' at index 1 and brings no dialog; the others carry a code and
        // must be confirmed first.
        if (c.reply[1] != '}') press("OK");
        settle(60);
        EXPECT_EQ(taken(), c.log) << c.button << c.reply;
        EXPECT_TRUE(current() == c.screen || (c.screen == std::string("HomeTop") && isHome())) << c.button << c.reply;
    }
}

TEST(Job, keepsItsScreenInUseAfterARefusal) {
    open(New<Builder>());
    answer("Home", R"({"res_code":5,"msg":"No."})");
    press("mStayBtn");
    press("OK");
    settle();
    // Starts counting anew, so that just the return from the window is seen.
    gResumed = 0;
    open(New<window::Builder>());
    press("back");
    settle();
    EXPECT_EQ(gResumed, 1);
}

// A screen that sends a request and is gone before the reply.
void openAndLeave() {
    RORUR::Http::Request::waitTime = .5f;
    auto builder = New<Builder>();
    builder->onReply = [] { ++gReplies; };
    answer("Home", "{}");
    builder->ChangeScene();
    // 14 steps of .05 make .7, past the waitTime of .5, so the reply comes after the page has
    // gone.
    for (int i = 0; i < 14; ++i) pass(.05f);
}

TEST(Job, endsSilentlyWhenItsScreenHasClosed) {
    open(New<Builder>());
    openAndLeave();
    settle();
    EXPECT_EQ(gReplies, 1);
    EXPECT_EQ(taken(), "");
    EXPECT_EQ(current(), "TestStart");
}

int64_t objectsAfter(int changes) {
    gReplies = 0;
    for (int i = 1; i <= changes; ++i) {
        openAndLeave();
        if (i % 10 == 0) settle();
    }
    EXPECT_EQ(gReplies, changes);
    Manager::ClearStack();
    settle(2);
    return engine::liveObjects();
}

TEST(Job, leavesNothingBehindInAThousandChanges) {
    open(New<Builder>());
    // The first run takes in whatever is created once on first use, so the thousand changes are
    // compared with a warm state.
    int64_t before = objectsAfter(10);
    EXPECT_EQ(objectsAfter(1000), before);
}

}  // namespace
