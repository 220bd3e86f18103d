/*
 * Checks the order in which the scene manager calls its scenes when they change, lie over each
 * other, wait or go back. Every Talker writes its calls into gLog, and the tests compare that text
 * with the expected order. Time moves only by frames, and a change halts at the Slide until a test
 * sets done, so each stage can be looked at alone. Jobs opened with addProgress hold a scene back
 * in the same way. The later tests cover routines, the stack for going back, and whether many
 * changes leave objects behind.
 */
#include "framework/scene/Manager.h"

#include "engine/Loop.h"
#include "engine/engine.h"

#include <gtest/gtest.h>

using namespace RORUR::Scene;

namespace {

std::string gLog;
// Empties the log as well, so each check sees just what came since the last one.
std::string taken() { return std::exchange(gLog, ""); }
std::string frames(int n) {
    for (int i = 0; i < n; ++i) engine::Loop::frame(0.25f);
    return taken();
}

// An argument that carries a callback, for the test that counts objects.
struct Builder : Object {
    Callback<> done;
};

// Says everything that happens to it, with its own letter. C clears the stack, W waits for a job before it opens, and G goes on
// to B as soon as it has control.
class Talker : public Base {
public:
    void say(const std::string& what) { gLog += std::string(sceneId ? sceneId->name.view() : "?") + "." + what + " "; }
    void OnInitScene() override {
        // Runs before the manager goes on with the change, so what is set here already counts for
        // it: C's flag empties the stack, and W's open job 1 keeps it from starting until a test
        // calls setDoneProgress(1, true).
        say("init");
        if (sceneId->name == "C") attr->clearStack = true;
        if (sceneId->name == "W") addProgress(1);
    }
    void OnDestroyedPrevScene() override { say("destroyedPrev"); }
    void OnStartScene() override { say("start"); }
    void OnStartControl() override {
        say("control");
        // Asks for the next change from inside the call that ends this one.
        if (sceneId->name == "G") Manager::ChangeSceneNoReturn("B");
    }
    void OnNextScene() override { say("next"); }
    void OnStopControl() override { say("stop"); }
    void OnPrepareEndScene(bool added) override { say(added ? "prepareEnd(added)" : "prepareEnd"); }
    void OnEndScene() override { say("end"); }
    void OnDestroyScene() override { say("destroy"); }
    void Update() override {
        if (updates) say("update");
    }
    void ReceiveArgument(const String&, const Box& arg) override { say("arg=" + std::string(arg.get<String>())); }
    void ReceiveArgumentNothing(const String&) override { say("noArg"); }
    void ReceiveResult(const String&, const String& from, const Box& r) override {
        say("result(" + std::string(from) + ")=" + std::string(r.get<String>()));
    }
    // Off by default, since a line for each frame would drown the order that the tests compare.
    bool updates = false;

    Routine Wait(float s) {
        say("begin");
        co_await seconds(s);
        say("waited");
    }
    Routine Steps() {
        say("1");
        co_await nextFrame();
        say("2");
    }
};

// All six names share one maker, so a Talker knows which scene it is only by its sceneId.
Ref<Base> make() { return New<Talker>(); }
SCENE_CLASS(a) = {"A", make};
SCENE_CLASS(b) = {"B", make};
SCENE_CLASS(c) = {"C", make};
SCENE_CLASS(g) = {"G", make};
SCENE_CLASS(s) = {"S", make};
SCENE_CLASS(w) = {"W", make};

struct Slide : Component, ITransition {
    bool IsDone() const override { return done; }
    Node& gameObject() override { return node(); }
    bool IsStable() const override { return stable; }
    void SetIsStable(bool s) override { stable = s; }
    // Nothing in here sets done again. A change stays at "leave" or "arrive" for as many frames as
    // the test likes.
    void Play(bool forward) override {
        gLog += forward ? "leave " : "arrive ";
        done = false;
    }
    bool done = true, stable = true;
};

// Each test begins in scene A with nothing to go back to. The frame after BootScene lets A open,
// and frames empties the log on the way.
struct SceneTest : testing::Test {
    SceneTest() {
        Node* root = Node::Create("managers");
        root->AddComponent<BackKey>();
        root->AddComponent<Manager>();
        slide = Node::Create("slide")->AddComponent<Slide>();
        Manager::Initialize("Palvo.Scenes", slide);
        Manager::BootScene("A");
        frames(1);
    }
    Talker& current() { return static_cast<Talker&>(*Manager::CurrentScene()); }
    Slide* slide;
};

}  // namespace

TEST_F(SceneTest, aChangeGoesInItsOrder) {
    Manager::ChangeScene("B", "x");
    // All this happens inside the call, before any frame: the next scene is made and prepared
    // while the old one still stands.
    EXPECT_EQ(taken(), "B.arg=x A.next B.init A.stop A.prepareEnd leave ");
    // The slide isn't done, so A is neither ended nor destroyed yet.
    EXPECT_EQ(frames(2), "");
    slide->done = true;
    EXPECT_EQ(frames(3), "A.end A.destroy B.destroyedPrev B.start arrive ");
    slide->done = true;
    // One frame goes by between the end of the slide and control.
    EXPECT_EQ(frames(1), "");
    EXPECT_EQ(frames(1), "B.control ");
    EXPECT_EQ(Manager::BackSceneNum(), 1);

    Manager::BackScene("r");
    // A was destroyed by the change, so going back makes a new one. It gets the result before its
    // init.
    EXPECT_EQ(taken(), "A.noArg A.result(B)=r B.next A.init B.stop B.prepareEnd leave ");
    slide->done = true;
    frames(9);
    EXPECT_FALSE(Manager::IsBackScene());
}

TEST_F(SceneTest, addedScenesLieOverTheCurrentOne) {
    Manager::AddScene("S", "x");
    // No slide and no frame is needed. A ends but isn't destroyed, as it stays below.
    EXPECT_EQ(taken(), "S.arg=x S.init A.stop A.prepareEnd(added) A.end S.start S.control ");
    Manager::BackScene("r");
    // The same A goes on: no init, but start and control once more.
    EXPECT_EQ(taken(), "A.result(S)=r S.stop S.prepareEnd S.end S.destroy A.destroyedPrev A.start A.control ");

    // A change from an added scene leaves the one below too, and comes back to that.
    Manager::AddScene("S");
    Manager::ChangeScene("B");
    taken();
    slide->done = true;
    // A has no second "end", because it already ended when S covered it; only its destroy was
    // still due.
    EXPECT_EQ(frames(3), "S.end S.destroy A.destroy B.destroyedPrev B.start arrive ");
    // The way back leads to A and not to S, which is gone for good.
    EXPECT_EQ(Manager::Peek()->backID->name, "A");
    EXPECT_EQ(Manager::BackSceneNum(), 1);
}

TEST_F(SceneTest, requestsInTheMiddleOfAChangeWaitTheirTurn) {
    Manager::ChangeScene("W");
    slide->done = true;
    // Asked while W is still on its way. It has to wait until W has opened, not replace it.
    Manager::ChangeScene("C");
    frames(3);
    EXPECT_EQ(Manager::NextScene()->sceneId->name, "W");  // held back by its open job

    Manager::AddScene("S");  // a dialog may open meanwhile
    EXPECT_NE(taken().find("S.control"), std::string::npos);
    Manager::BackSceneResultNothing();
    // Ends the job that W opened in its init, the last thing that held it back.
    Manager::NextScene()->setDoneProgress(1, true);
    std::string log;
    for (int i = 0; i < 9; ++i) {
        slide->done = true;
        log += frames(1);
    }
    // C is made just before W gets control, and W leaves in the same go.
    EXPECT_NE(log.find("C.noArg W.control W.next C.init W.stop"), std::string::npos) << log;
    EXPECT_EQ(current().sceneId->name, "C");
    // Two changes have gone by, but C cleared the stack.
    EXPECT_FALSE(Manager::IsBackScene());
}

TEST_F(SceneTest, aSceneMayLeaveAsSoonAsItHasControl) {
    Manager::ChangeScene("G");
    std::string log;
    for (int i = 0; i < 15; ++i) {
        slide->done = true;
        log += frames(1);
    }
    // The request came from within G's own call, and still both changes run through completely,
    // one after the other.
    EXPECT_TRUE(log.ends_with(
        "G.control B.noArg G.next B.init G.stop G.prepareEnd leave G.end G.destroy B.destroyedPrev B.start arrive B.control "))
        << log;
}

TEST_F(SceneTest, aScreenWaitsForTheMessageThatOpenedBeforeIt) {
    Manager::ChangeScene("W");
    slide->done = true;
    frames(3);
    Manager::AddScene("S");
    Manager::NextScene()->setDoneProgress(1, true);
    taken();
    // W's job is done, but S still lies on top, so nothing moves until it is closed.
    EXPECT_EQ(frames(5), "");
    Manager::BackScene("r");
    slide->done = true;
    EXPECT_EQ(taken() + frames(5), "S.stop S.prepareEnd S.end S.destroy W.start arrive ");
    slide->done = true;
    EXPECT_EQ(frames(2), "W.control ");
}

TEST_F(SceneTest, aWindowMakesWayForTheMessageThatItWaitsFor) {
    Manager::AddScene("W");
    // The reference stays good while S comes and goes, because the waiting window is kept and not
    // made anew.
    Talker& window = static_cast<Talker&>(*Manager::NextAddScene());
    Manager::AddScene("S");
    // W has stopped A but not ended it, as its job is open. S has no job and passes it, so A's end
    // is followed by the start of S.
    EXPECT_EQ(taken(), "W.noArg W.init A.stop A.prepareEnd(added) S.noArg S.init A.end S.start S.control ");

    Manager::BackSceneResultNothing();
    // A gets control back for a moment and is stopped again at once, because W is still waiting to
    // open over it.
    EXPECT_EQ(taken(), "S.stop S.prepareEnd S.end S.destroy A.destroyedPrev A.start A.control A.stop A.prepareEnd(added) ");
    Manager::ChangeScene("B");
    EXPECT_EQ(frames(5), "") << "what leads elsewhere waits until it has opened";

    window.setDoneProgress(1, true);
    EXPECT_EQ(frames(2), "A.end W.start W.control B.noArg W.next B.init W.stop W.prepareEnd leave ");
    slide->done = true;
    frames(5);
    EXPECT_EQ(current().sceneId->name, "B");
    // The window isn't remembered, so going back from B leads to the scene that lay below it.
    EXPECT_EQ(Manager::Peek()->backID->name, "A");
    EXPECT_EQ(Manager::BackSceneNum(), 1);
}

TEST_F(SceneTest, routinesKeepTheScenesOwnRules) {
    current().startCoroutine("steps", current().Steps());
    // Starting a routine only enters it; its first part runs with the next frame.
    EXPECT_EQ(taken(), "");
    EXPECT_EQ(frames(1), "A.1 ");
    EXPECT_EQ(frames(1), "A.2 ");
    current().startCoroutine("wait", current().Wait(1));
    // It begins in the first frame, and the other four make up the full second. It goes on in the
    // frame after that.
    EXPECT_EQ(frames(5), "A.begin ");
    EXPECT_EQ(frames(1), "A.waited ");
    EXPECT_TRUE(current().isFinishCoroutine("wait"));

    current().updates = true;
    // An open job holds back Update as well, even in a scene that already has control.
    current().addProgress(3);
    EXPECT_EQ(frames(2), "");
    current().setDoneProgress(3, true);
    EXPECT_EQ(frames(1), "A.update ");
}

TEST_F(SceneTest, theStackIsBoundedAndTrimmed) {
    auto push = [](const char* name) {
        auto entry = Attribute::NoReturn();
        entry->backID = New<SceneID>();
        entry->backID->name = name;
        Manager::Push(entry);
    };
    auto names = [] {
        std::string all;
        // The stack is walked from the newest entry, so putting each name in front gives the
        // oldest first.
        for (auto& e : Manager::Stack()) all.insert(0, e->backID->name.view());
        return all;
    };
    for (auto name : {"H", "X", "A", "Y"}) push(name);
    Palvo::Util::SceneStack::AggregationLoop("A");
    // HXAY was cut at A, which went too, along with all above it.
    EXPECT_EQ(names(), "HX");

    Palvo::Util::SceneStack::AggregationLoop("Q");
    for (auto name : {"E", "P", "Q"}) push(name);
    Palvo::Util::SceneStack::NextSceneStackDellAll("E", "H");
    // HXEPQ is cut down to the first of the two names from the top. Unlike with AggregationLoop,
    // that entry stays.
    EXPECT_EQ(names(), "HXE");
    for (int i = 0; i < 70; ++i) push("z");
    // 3 + 70 would be 73, but the stack holds 64 at most.
    EXPECT_EQ(Manager::BackSceneNum(), 64);
}

TEST_F(SceneTest, aThousandChangesLeaveNothingBehind) {
    frames(2);
    auto round = [&](int i) {
        auto b = New<Builder>();
        // Tied to the scene that is about to leave. Once that is destroyed the callback has to
        // count as empty, or b would call into a dead object.
        b->done = bind(&current(), [scene = &current()] { scene->say("never"); });
        // Even rounds go to B and odd ones to A, so each pair ends where it began.
        Manager::ChangeScene(i % 2 ? "A" : "B", b);
        for (int f = 0; f < 8; ++f) {
            slide->done = true;
            engine::Loop::frame(0.02f);
        }
        EXPECT_FALSE(b->done);
    };

    // One round each way before counting, so that whatever is made once and kept is already there.
    // The stack is cleared before both counts, since its entries are objects too.
    round(0);
    round(1);
    Manager::ClearStack();
    frames(1);

    int64_t before = engine::liveObjects();
    for (int i = 0; i < 1000; ++i) round(i);
    Manager::ClearStack();
    frames(1);
    EXPECT_EQ(engine::liveObjects(), before);
}
