// Windows, requests and blockers that overlap in time.
#include "api/Common.h"
#include "api/Skit.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Sound.h"
#include "engine/T.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "model/open/Skit.h"
#include "shell/StepFlow.h"
#include "shell/connection/Busy.h"
#include "shell/connection/Http.h"
#include "shell/scene/Grouper.h"
#include "shell/scene/Screen.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "ui/PickUp.h"
#include "ui/Waits.h"

#include <gtest/gtest.h>

using Palvo::HttpRequest::Common::HomeRequest, Palvo::HttpRequest::Common::HomeResponse;
using Palvo::Base::Sim3D::Motion, Palvo::Base::Sim3D::Sim3DChara;
using Palvo::Scene::Base, Palvo::Scene::HandlerOf, RORUR::Scene::Manager;

namespace {

// A callback has to take the reply that belongs to its request; one for another request's reply is
// turned down at compile time.
static_assert(HandlerOf<void (*)(Ref<HomeResponse>), HomeRequest>);
static_assert(!HandlerOf<void (*)(Ref<Palvo::HttpRequest::Common::EventCommonMenuResponse>), HomeRequest>);

// Empties itself once the coach is destroyed, which a test below uses to see that the page took
// the coach along.
Handle<Sim3DChara> gCoach;
std::string gLog;
std::string taken() { return std::exchange(gLog, ""); }

struct Builder : Page<"Lower"> {
    bool isGuided = false;
    String sounds;
    int headcoachId = 0;
};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mPayBtn, say("Pay"));
    ELEMENT(Button, mSendBtn, say("Send"), filled);
};
struct Scene : Screen<Builder, View> {
    // Show runs after these jobs have ended, so the log reads "loaded shown " for a page with a
    // coach.
    void Load() override {
        if (mBuilder->sounds) AddJobLoadSe(mBuilder->sounds);
        if (mBuilder->headcoachId)
            Add3DManagerJob(mBuilder->headcoachId, Motion::Pleasure, [](Sim3DChara& coach) {
                gCoach = &coach;
                gLog += "loaded ";
            });
    }
    void Show() override {
        gLog += "shown ";
        mView->mPayBtn->onClick = bind(this, &Scene::Shop);
        mView->mSendBtn->onClick = bind(this, [this] { AddIndependentJob(HomeRequest::Create(0), [] { gLog += "reply "; }); });
        if (mBuilder->isGuided) Guide();
    }
    // While this routine waits, the page takes no taps; windows opened later do.
    Routine Guide() { co_await Palvo::StepFlow::WaitByTimer(5); }
    // Saying no ends Pay alone, and Shop goes on to "thanks". A refused request inside Pay ends
    // both routines, so neither text appears.
    Routine Shop() {
        co_await Pay();
        gLog += "thanks";
    }
    Routine Pay() {
        if (!co_await Confirm("Sure?")) co_return;
        // The reply needs no check for null, because a failed job does not come back to this line.
        auto reply = co_await Job(HomeRequest::Create(0), {.stays = true});
        gLog += "paid " + std::to_string(reply->secretary_id) + " ";
    }
};
SCREEN("Prefabs/Test/lower")
using Lower = Scene;
using LowerView = View;

namespace window {
struct Builder : Overlay<"Upper"> {
    bool isFramed = false;
};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mDoneBtn, say("Done"));
    ELEMENT(Button, mBuyBtn, say("Buy"));
};
struct Scene : Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        if (mBuilder->isFramed) settings.tab = Header::Home;
    }
    void Show() override {
        // The typed getters must answer just when the screen below has the type asked for. The
        // last check asks for the window's own types, which must not be found.
        bool isOverLower = prevSceneId->name == "Lower";
        EXPECT_EQ(bool(SceneFromPreviousScene<Lower>()), isOverLower);
        EXPECT_EQ(bool(ViewFromPreviousScene<LowerView>()), isOverLower);
        EXPECT_FALSE(SceneFromPreviousScene<Scene>() || ViewFromPreviousScene<View>());
        mView->mDoneBtn->onClick = bind(this, &Scene::Finish);
        mView->mBuyBtn->onClick = bind(this, &Scene::Buy);
    }
    Routine Buy() {
        // Closing comes after the reply, so the log entry must be there before the window goes.
        co_await Job(HomeRequest::Create(0), {.stays = true});
        gLog += "bought ";
        Close();
    }
    void Finish() {
        CloseWith({}, [] { gLog += "closed "; });
    }
};
SCREEN("Prefabs/Test/upper")
}  // namespace window

namespace result {
struct Builder : Overlay<"TestResult"> {
    Callback<> closed;
};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mNextBtn, say("Next"));
};
class Scene : public Screen<Builder, View> {
    void Show() override { mView->mNextBtn->onClick = bind(this, &Scene::Close); }
    // Leaves with the builder's callback; when that is empty, nothing follows the result and the
    // page may light up again.
    void OnBack2PreviousScene() override { CloseWith({}, mBuilder->closed); }
};
SCREEN("Prefabs/Test/result")
}  // namespace result

void tell() {
    Base::QuickDialog("Hello", [] { gLog += "read "; });
}

TEST(Overlap, aWindowClosesItselfWheneverAMessageComes) {
    open(New<Builder>());
    taken();
    // The sign says which comes first and the size how many frames lie between: -3 shows the
    // message and closes the window three frames later, 0 closes first and shows the message right
    // after.
    for (int frames = -8; frames <= 8; ++frames) {
        open(New<window::Builder>());
        auto* upper = static_cast<window::Scene*>(Manager::CurrentScene());
        if (frames < 0) tell();
        else upper->Finish();
        settle(std::abs(frames));
        if (frames < 0) upper->Finish();
        else tell();

        settle();
        press("OK");
        EXPECT_EQ(taken(), frames < 0 ? "read closed " : "closed read ") << frames;
        EXPECT_EQ(current(), "Lower") << frames;
        // Stops at the first unusable page, since later rounds would start from it.
        ASSERT_TRUE(usable("mPayBtn")) << frames;
    }
}

// How much of the page's light comes through the dark grounds of the windows over it.
float light() {
    float share = 1;
    for (Canvas* canvas : Canvas::all()) {
        auto* ground = canvas->node().GetComponent<Image>();
        auto* fade = canvas->node().GetComponent<GroupAlpha>();
        // Grounds multiply: two of alpha .5 let .25 through. A fading group scales its ground's
        // alpha, and canvases without an image change nothing.
        if (ground) share *= 1 - ground->color().a * (fade ? fade->alpha() : 1);
    }
    return share;
}

// The most light that falls on the page in the frames after the tap.
float lightAfter(std::string_view button, int frames) {
    // Press and release are sent by hand, and each frame after them is measured, so a single
    // bright frame raises the result.
    engine::Probe::press(*engine::Probe::find(button));
    settle(1);
    engine::Probe::release();
    float most = 0;
    while (frames--) {
        settle(1);
        most = std::max(most, light());
    }
    return most;
}

// An answer of no ends the routine without calling follow.
Routine ask(void (*follow)()) {
    if (co_await Base::Confirm("Sure?")) follow();
}

TEST(Overlap, aPageStaysDarkFromAnAnswerUntilWhatFollowsHasCome) {
    constexpr struct {
        const char* name;
        void (*follow)();
    } kFollowing[] = {
        {"a message", tell},
        {"a reply, then a message",
            [] { Palvo::Connection::Http::Request(HomeRequest::Create(0), [](auto&, int, auto&) { tell(); }); }},
        {"a question", [] { Base::QuickDialog2Btn("Really?"); }},
    };
    open(New<Builder>());
    // Measured with the page alone, as the value to which the light must return exactly.
    float bright = light();

    for (auto& next : kFollowing) {
        ask(next.follow);
        settle();
        float dark = light();
        EXPECT_LT(dark, bright / 2);
        // The light may differ by .03 from that under the question; a gap of one frame between two
        // dialogs would already show.
        EXPECT_NEAR(lightAfter("OK", 60), dark, .03f) << next.name;

        press("OK");
        EXPECT_EQ(light(), bright) << next.name;
    }

    ask(tell);
    settle();
    // After a cancel, 8 frames must be enough for the page to be fully lit again.
    EXPECT_EQ(lightAfter(T("common_cancel").view(), 8), bright) << "nothing follows";
}

TEST(Overlap, aPageStaysDarkBelowAResultOnlyIfSomethingFollows) {
    open(New<Builder>());
    float bright = light();
    auto result = New<result::Builder>();
    open(result);
    EXPECT_EQ(lightAfter("Next", 8), bright);

    // The same builder is opened again, now with a message to follow, so the dark must last this
    // time.
    result->closed = [] { tell(); };
    open(result);
    float dark = light();
    EXPECT_NEAR(lightAfter("Next", 60), dark, .03f);
}

TEST(Overlap, aPageStaysDarkFromGivingUpARequestUntilWhatFollowsHasCome) {
    open(New<Builder>());
    answer("Home", "dead");
    // Giving up calls the callback, which brings the message; the dark of the error dialog must
    // last until then.
    Palvo::Connection::Http::Request(HomeRequest::Create(0), [](auto&, int, auto&) { tell(); });
    settle();
    float dark = light();
    EXPECT_NEAR(lightAfter(T("common_cancel").view(), 60), dark, .03f);
}

TEST(Overlap, aPageStaysDarkFromAGuideUntilWhatItLeadsToHasCome) {
    open(New<Builder>());
    openBundles();
    float bright = light();
    auto guide = New<Palvo::Scenes::Overlay_::Argument>();
    guide->skit = New<Palvo::HttpRequest::SSvSkitInfo>();
    guide->skit->body = "WAIT 9";
    // Skipping the skit ends the guide, and doneCb brings the message. The limit here is half the
    // page's own light, not the light under the guide.
    guide->doneCb = [] { tell(); };
    open(guide);
    EXPECT_LT(lightAfter("btnSkip", 60), bright / 2);
    EXPECT_EQ(current(), "Dialog");
}

TEST(Overlap, theGroupKnowsItsWindowsWhileTheyAreOpen) {
    auto& group = Palvo::Scene::SceneGrouper::inst();
    open(New<Builder>());
    open(New<window::Builder>());
    auto* upper = static_cast<window::Scene*>(Manager::CurrentScene());
    EXPECT_EQ(group.FindChildScene(window::Builder::kSceneId), upper);
    EXPECT_TRUE(group.IsInTheGroup(*group.baseScene()) && group.IsInTheGroup(*upper));
    // The base page belongs to the group but does not count among the windows opened over it.
    EXPECT_FALSE(group.IsInTheChildGroup(*group.baseScene()));
    upper->Finish();
    settle();
    EXPECT_FALSE(group.IsChildSceneExist(window::Builder::kSceneId));
}

TEST(Overlap, aPageGoesBackThoughAMessageComesMeanwhile) {
    open(New<Builder>());
    int depth = Manager::BackSceneNum();
    for (int frames = 1; frames <= 8; ++frames) {
        open(New<Builder>());
        Input::key(Key::Back);
        // The message falls 1 to 8 frames after the back key, while the page is going away; the
        // depth must still return to that of the page below.
        settle(frames);
        tell();
        settle();
        taken();
        press("OK");
        EXPECT_NE(taken().find("read"), std::string::npos) << frames;
        ASSERT_EQ(Manager::BackSceneNum(), depth) << frames;
        ASSERT_TRUE(usable("mPayBtn")) << frames;
    }
}

TEST(Overlap, nothingTakesATapUntilTheReply) {
    open(New<Builder>());
    taken();
    // Keeps the request waiting while a second tap is tried. One "reply " in the log shows that
    // the tap sent nothing.
    RORUR::Http::Request::waitTime = 2;
    press("mSendBtn");
    EXPECT_FALSE(usable("Home"));
    engine::Probe::press(*engine::Probe::find("mSendBtn"));
    settle(1);
    engine::Probe::release();
    settle(300);
    EXPECT_EQ(taken(), "reply ");
    EXPECT_TRUE(usable("mSendBtn"));
}

TEST(Overlap, nobodyClosesAWindowBeforeItHasTakenItsReply) {
    open(New<Builder>());
    auto buy = [] {
        open(New<window::Builder>());
        taken();
        engine::Probe::press(*engine::Probe::find("mBuyBtn"));
        settle(1);
        engine::Probe::release();
        settle(1);
    };
    buy();
    // Back is pressed in every frame, yet the window must stay until Buy has its reply and closes
    // it itself.
    for (int frame = 0; frame < 300 && current() == "Upper"; ++frame) {
        Input::key(Key::Back);
        settle(1);
    }
    EXPECT_EQ(taken(), "bought ");

    RORUR::Http::Request::waitTime = 2;
    buy();
    open(New<Builder>());  // takes the window away before the reply
    settle(300);
    // "bought " is missing because the routine ended with its window; nothing may stay locked
    // after it.
    EXPECT_EQ(taken(), "shown ");
    EXPECT_FALSE(Palvo::Connection::isBusy());
    EXPECT_TRUE(usable("mPayBtn"));
}

TEST(Overlap, aFailedRequestLocksTheBackKeyAndEndsWithItsDialog) {
    open(New<Builder>());
    taken();
    auto fail = [] {
        answer("Home", "dead");
        Palvo::Connection::Http::Request(HomeRequest::Create(0), [](auto&, int code, auto&) { gLog += std::to_string(code); });
        settle();
    };
    fail();
    // Both failures share one dialog, and cancelling it gives code -5 to each request.
    fail();
    press("back");
    EXPECT_EQ(taken(), "");
    press(T("common_cancel").view());
    EXPECT_EQ(taken(), "-5-5") << "one answer for both";

    fail();
    // Leaving the screen answers the request with -5 before the new page is shown.
    open(New<Builder>());
    EXPECT_EQ(taken(), "-5shown ") << "the dialog went with the screen";
    EXPECT_FALSE(Palvo::Connection::isBusy());
    EXPECT_TRUE(Base::IsEnableBackKey());
}

TEST(Overlap, aWindowOverANetworkErrorCanBeUsed) {
    open(New<Builder>());
    taken();
    answer("Home", "dead");
    press("mSendBtn");
    open(New<window::Builder>());
    press("mDoneBtn");
    // OK belongs to the error dialog below; it sends the request again, and the reply comes after
    // the window has closed.
    press("OK");
    EXPECT_EQ(taken(), "closed reply ");
}

TEST(Overlap, aBlockerCoversWhatIsOpenButNotWhatOpensLater) {
    auto guided = New<Builder>();
    guided->isGuided = true;
    open(guided);
    EXPECT_FALSE(usable("Home"));

    for (bool isFramed : {false, true}) {
        auto later = New<window::Builder>();
        later->isFramed = isFramed;
        open(later);
        // The sheet covers the window opened before it and has to go before Done can be pressed.
        // Home stays blocked even then, by the guide of the page.
        Node* sheet = Palvo::Util::UI::CreateFullScreenButton();
        EXPECT_FALSE(usable("mDoneBtn")) << isFramed;
        sheet->Destroy();
        press("mDoneBtn");
        EXPECT_FALSE(usable("Home")) << isFramed;
    }
    settle(300);
    EXPECT_TRUE(usable("Home"));
}

TEST(Job, inARoutineGivesItsReplyOrEndsTheRoutine) {
    open(New<Builder>());
    taken();
    press("mPayBtn");
    press(T("common_cancel").view());
    EXPECT_EQ(taken(), "thanks");

    answer("Home", R"({"res_code":5,"msg":"No."})");
    press("mPayBtn");
    // The first OK answers the question, the second closes the refusal.
    press("OK");
    press("OK");
    EXPECT_EQ(taken(), "");

    answer("Home", R"({"secretary_id":7})");
    press("mPayBtn");
    press("OK");
    EXPECT_EQ(taken(), "paid 7 thanks");
}

TEST(Job, loadsAHeadCoachBeforeTheScreenOpens) {
    boot();
    openBundles();
    auto coached = New<Builder>();
    coached->headcoachId = 110;
    open(coached);
    EXPECT_EQ(taken(), "loaded shown ");
    EXPECT_FALSE(gCoach->IsLoadError());
    EXPECT_EQ(gCoach->GetMotion(), Motion::Pleasure);
    open(New<Builder>());
    EXPECT_FALSE(gCoach);
}

struct Backcloth : Component {
    ELEMENT(Image, mBgImg, decoration);
};

TEST(BottommostBg, liesUnderTheScreenUntilItIsReplacedOrRemoved) {
    open(New<Builder>());
    auto* scene = static_cast<Scene*>(Manager::CurrentScene());
    Handle<Backcloth> first = scene->SetBottommostBg<Backcloth>("Prefabs/Test/backcloth");
    Handle<Backcloth> second = scene->SetBottommostBg<Backcloth>("Prefabs/Test/backcloth");
    EXPECT_TRUE(usable("mPayBtn"));
    EXPECT_FALSE(first);
    // Removal takes time: the backcloth is still there after 50 frames and gone after 70.
    // Replacing, by contrast, drops the first at once.
    scene->RemoveBottommostBg(1);
    settle(50);
    EXPECT_TRUE(second);
    settle(20);
    EXPECT_FALSE(second);
}

TEST(Job, keepsACueSheetAsLongAsAScreenUsesIt) {
    boot();
    openBundles();
    auto noisy = New<Builder>();
    noisy->sounds = "se_match_result";
    // The second round replaces a page by another that uses the same sheet, so the sheet must
    // outlive the change.
    for (int i = 0; i < 2; ++i) {
        open(noisy);
        EXPECT_TRUE(engine::CueSheets::Has(noisy->sounds));
    }
    open(New<Builder>());
    EXPECT_FALSE(engine::CueSheets::Has(noisy->sounds));
}

}  // namespace
