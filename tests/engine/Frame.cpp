/*
 * Pins down the order in which the loop calls components and routines, and when destroyed things
 * are really gone. Talkers write each call into gLog; frame empties it, runs one frame and returns
 * what was written, so a whole frame can be compared as one line of text. Routines run at once up
 * to their first wait and go on in later parts of a frame. Other cases cover clocks, frame rate,
 * failing hooks, leaks and singletons.
 */
#include "common/Singleton.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/engine.h"
#include "engine/ui/Canvas.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

#include <cmath>

using engine::Loop;

namespace {

std::string gLog;
// What was logged before the frame, such as create and enable, is lost here, so a case that wants
// it has to read gLog first.
std::string frame(float dt = 0.1f) {
    gLog.clear();
    Loop::frame(dt);
    return gLog;
}

struct Talker : Component {
    String name;
    void say(const char* what) { gLog += std::string(name.view()) + "." + what + " "; }
    void OnCreate() override {
        name = node().name();
        say("create");
    }
    void OnEnable() override { say("enable"); }
    void OnStart() override { say("start"); }
    void OnFrame() override {
        say("frame");
        if (onFrame) onFrame();
    }
    void OnLateFrame() override { say("late"); }
    void OnDisable() override { say("disable"); }
    void OnDestroy() override { say("destroy"); }
    Callback<> onFrame;

    Routine Wait(int steps) {
        // Its destructor speaks when the routine's locals go, which happens after the last line as
        // well as when the routine is stopped in the middle.
        struct Release {
            Talker* t;
            ~Release() { t->say("released"); }
        } release{this};
        say("begin");
        for (int i = 0; i < steps; ++i) {
            co_await nextFrame();
            say("step");
        }
        // This wait ends after drawing in the same frame, so with 0 steps the routine is over in
        // the frame in which it began.
        co_await endOfFrame();
        say("end");
    }
    Routine Outer() {
        co_await Wait(0);
        say("outer");
        co_await Quick();
        say("after quick");
    }
    Routine Quick() {
        say("quick");
        co_return;
    }
};

Talker* talker(const char* name, Node* parent = nullptr) { return Node::Create(name, parent)->AddComponent<Talker>(); }

}  // namespace

TEST(Frame, callsEverybodyInOneOrder) {
    Loop::phases.input = [] { gLog += "| "; };
    Loop::phases.animate = [](float) { gLog += "animate "; };
    Loop::phases.draw = [] { gLog += "draw "; };
    Talker* a = talker("a");
    EXPECT_EQ(gLog, "a.create a.enable ");
    // Creating and enabling happen within AddComponent, but the start waits for the next frame.
    EXPECT_EQ(frame(), "| a.start a.frame animate a.late draw ");

    // Made in the middle of OnFrame: started before anything is drawn, first called in the next frame.
    a->onFrame = bind(a, [a] {
        // Empties itself first, so that this runs in one frame only.
        a->onFrame.clear();
        talker("b");
        a->Wait(1);
    });
    EXPECT_EQ(frame(), "| a.frame b.create b.enable a.begin b.start animate a.late b.late draw ");
    // Routines that wait for the next frame go on after all OnFrame calls and before animate;
    // those that wait for the end go on after draw.
    EXPECT_EQ(frame(), "| a.frame b.frame a.step animate a.late b.late draw a.end a.released ");

    a->onFrame = bind(a, [a] {
        a->onFrame.clear();
        // Destroy takes effect at the end of the frame. The routine started after it therefore
        // still begins, and is released between disable and destroy.
        a->node().Destroy();
        a->Wait(5);
    });
    EXPECT_EQ(frame(), "| a.frame a.begin b.frame animate a.late b.late draw a.disable a.released a.destroy ");
    EXPECT_EQ(frame(), "| b.frame animate b.late draw ");
}

TEST(Frame, routinesWaitForEachOtherAndEndWithTheirNode) {
    Talker* a = talker("a");
    a->Outer();
    EXPECT_EQ(gLog, "a.create a.enable a.begin ");
    // Outer goes on as soon as Wait has ended, after drawing. Quick is over without any wait, but
    // the line behind it comes only in the next frame.
    EXPECT_EQ(frame(), "a.start a.frame a.late a.end a.released a.outer a.quick ");
    EXPECT_EQ(frame(), "a.frame a.after quick a.late ");

    a->StartRoutine("wait", a->Wait(9));
    RunningRoutine other = a->StartRoutine("other", a->Wait(9));
    // Stops only the routine with this name. The other one runs on until the node is switched off.
    a->StopRoutine("wait");
    EXPECT_TRUE(other);
    gLog.clear();
    a->node().SetActive(false);
    EXPECT_EQ(gLog, "a.disable a.released ");
    EXPECT_FALSE(other);
    a->node().SetActive(true);
    // A node that is switched on again gets neither its routines back nor a second start.
    EXPECT_EQ(frame(), "a.frame a.late ");
}

TEST(Frame, waitsFollowTheirClocks) {
    struct Sleeper : Component {
        int game = 0, real = 0, asked = 0;
        Routine Game() {
            co_await seconds(0.25);
            game = Clock::frameCount();
        }
        Routine Real() {
            co_await unscaledSeconds(0.25);
            real = Clock::frameCount();
        }
        Routine Ask() {
            // The condition is asked once a frame until it holds, at the third time. Were it asked
            // again afterwards, the 100 would not stay.
            co_await until([this] { return ++asked == 3; });
            asked = 100;
        }
    };

    auto* s = Node::Create("s")->AddComponent<Sleeper>();
    Clock::SetTimeScale(0.5f);
    int now = Clock::frameCount();
    s->Game();
    s->Real();
    s->Ask();
    for (int i = 0; i < 8; ++i) frame();

    // With 0.1 s a frame, 0.25 s are over in the third frame. At half speed a frame counts 0.05 s,
    // so the game clock needs five.
    EXPECT_EQ(s->real - now, 3);
    EXPECT_EQ(s->game - now, 5);
    EXPECT_EQ(s->asked, 100);
}

// A match plays as many steps a second as there are frames.
TEST(Frame, keepsItsRateOnEveryDisplay) {
    constexpr double kSeconds = 10, kWork = .008;
    for (int rate : {30, 60})
        for (int refreshes : {60, 75, 100, 144, 240, 100'000}) {  // a second; the last display lets nobody wait
            Clock::SetTargetFrameRate(rate);
            int frames = 0;
            for (double now = 0, due = 0; now < kSeconds; ++frames) {
                // Rounds up to the next refresh: at 60 a second, work that is done after 8 ms is
                // seen after 16.7 ms.
                now = std::ceil((now + kWork) * refreshes) / refreshes;  // the picture is on the display
                due = engine::nextFrameTime(due, now);
                // A frame starts when it is due or, if the display took longer, as soon as the
                // picture is shown.
                now = std::max(now, due);
            }
            EXPECT_NEAR(frames, kSeconds * rate, 1) << "on a display of " << refreshes;
        }

    int atOnce = 0;
    // The frame was due at 1 and it is 9 by now. At 60 a second 480 frames were missed, and nearly
    // all of them have to be dropped instead of made up for.
    for (double due = engine::nextFrameTime(1, 9); due <= 9; due = engine::nextFrameTime(due, 9)) ++atOnce;
    EXPECT_LT(atOnce, 10) << "a burst of frames follows a stall";
}

TEST(Frame, handlesReadAsNoneOnceDestroyed) {
    Talker* a = talker("a");
    Handle<Talker> handle = a;
    Handle<Node> node = &a->node();
    a->node().Destroy();
    // Until the frame ends the object is still there, and so is what its handles lead to.
    EXPECT_TRUE(handle);
    frame();
    EXPECT_FALSE(handle);
    EXPECT_FALSE(node);
    EXPECT_THROW((void)handle->name, NoneError);
}

TEST(Frame, aFailingHookStopsNobodyElse) {
    expectError("a value that is none was used");
    Talker* a = talker("a");
    Talker* b = talker("b");
    // Using an empty Ref throws out of the hook. The rest of the frame still comes, even the late
    // call of the one that failed.
    a->onFrame = bind(a, [] { Ref<Talker>()->say("never"); });
    EXPECT_EQ(frame(), "a.start b.start a.frame b.frame a.late b.late ");
    EXPECT_NE(takeLog().find("tests/engine/Frame.cpp:"), std::string::npos) << "the backtrace names the line";
    (void)b;
}

TEST(Frame, nothingIsLeftBehind) {
    struct Builder : Object {
        Callback<int> done;
        Ref<Builder> next;
    };

    struct Worker : Component {
        Ref<Builder> builder = New<Builder>();
        int mode = 0;
        void OnStart() override {
            // The worker holds the builder and the builder's callbacks lead back to the worker.
            // Such a circle must not keep either of them alive.
            builder->done = bind(this, [this](int n) { mode += n; });
            builder->done += bind(this, &Worker::Take);
            Run(builder);
        }
        void Take(int n) { mode = n; }
        Routine Run(Ref<Builder> kept) {
            // Each mode ends the routine in another way: by returning, by destroying or hiding its
            // node, by stopping all routines from inside, or by destroying the node at once after
            // a wait. Modes 0 and 6 go deeper with each frame until the node is destroyed from
            // outside.
            if (mode == 1) co_return;
            if (mode == 2) node().Destroy();
            if (mode == 3) node().SetActive(false);
            if (mode == 4) StopAllRoutines();
            co_await nextFrame();
            if (mode == 5) node().DestroyNow();
            else co_await Run(kept);
        }
    };

    Loop::phases.draw = [] {
        engine::DrawList list;
        Canvas::draw(list);
    };  // what waits for it is held

    // One object comes and goes before counting, so that what is set up at first use isn't taken
    // for a leak.
    talker("first")->node().Destroy();
    frame();
    int64_t before = engine::liveObjects();

    for (int i = 0; i < 1000; ++i) {
        auto* w = Node::Create("w")->AddComponent<Worker>();
        // Set before the first frame, since OnStart runs in it and starts the routine that reads
        // the mode.
        w->mode = i % 7;
        Handle<Node> node = &w->node();
        frame();
        frame();
        // In modes 2 and 5 the node is gone by now and the handle reads as none.
        if (node) node->Destroy();
        frame();
    }

    EXPECT_EQ(engine::liveObjects(), before);
    EXPECT_EQ(engine::Routines::count(), 0);
}

TEST(Singleton, theFirstStaysAlsoWhenAnotherSceneIsLoaded) {
    struct Manager : RORUR::Common::Singleton<Manager> {
        void OnSingletonAwake() override { gLog += "awake "; }
        // By the time this hook runs, Instance must already be none, or the log says early.
        void OnSingletonDestroy() override { gLog += Instance() ? "early " : "destroyed "; }
    };
    auto* first = Node::Create("first")->AddComponent<Manager>();
    Node* second = Node::Create("second");
    Handle<Talker> bystander = second->AddComponent<Talker>();
    second->AddComponent<Manager>();
    // Loading a scene clears away the second node with its talker, while the node of the first
    // manager stays.
    Node::LoadScene();
    frame();
    EXPECT_EQ(Manager::Instance(), first);
    EXPECT_FALSE(bystander);

    gLog.clear();
    first->node().DestroyNow();
    EXPECT_EQ(gLog, "destroyed ");
}
