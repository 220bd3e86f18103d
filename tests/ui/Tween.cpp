/*
 * Steps tweens through the engine's loop with fixed frame times and compares the values they give
 * to nodes. A tween is fetched by node and name or added as a component, told where to go, and
 * then moves when a frame passes. Its last value is shown for one more frame before it ends, calls
 * back, and starts those listed to come next.
 */
#include "ui/Tween.h"

#include "engine/Loop.h"
#include "engine/ui/Graphic.h"

#include <gtest/gtest.h>

namespace {

// What a value is in each frame until the tween ends.
template <class Read>
std::string run(TweenBase& tween, Read read) {
    // Values are rounded to whole numbers, halves away from zero, so 162.5 reads 163. After 20
    // frames it gives up and says "on" instead of "end".
    std::string seen;
    bool ended = false;
    tween.SetEndCb(unbound([&ended] { ended = true; }));
    for (int i = 0; i < 20 && !ended; ++i) {
        engine::Loop::frame(.25f);
        seen += Format::text("{0} ", int(std::lround(read()))).view();
    }
    return seen + (ended ? "end" : "on");
}

}  // namespace

TEST(Tween, endsInTheFrameAfterItsLastValue) {
    Node* node = Node::Create("node");
    auto& tween = TweenPos::Get(*node, "move", {100, 0, 0}, {200, 0, 0});
    auto x = [&] { return node->anchoredPosition().x; };
    EXPECT_EQ(x(), 100) << "a new one puts the node at its start";
    // The places given here are ignored because the tween exists already: the run below still goes
    // from 100 to 200. Without places, Get only looks and may return null.
    EXPECT_EQ(&TweenPos::Get(*node, "move", {}, {}), &tween);
    EXPECT_FALSE(TweenPos::Get(*node, "other"));

    tween.mDuration = TweenPos::all(1);
    std::fill_n(tween.mCurve, 3, TweenPos::EaseType::Linear);
    tween.PlayFromStart();
    EXPECT_EQ(run(tween, x), "125 150 175 200 200 end");
    EXPECT_FALSE(tween.enabled());

    tween.Rewind();
    engine::Loop::frame(.5f);
    EXPECT_EQ(x(), 150);
    node->SetAnchoredPosition({999, 0});
    tween.Play();
    // The remaining way is spread over the full duration: from 150 to 200 in 1 second makes 12.5 a
    // frame. The 999 set on the node from outside plays no part.
    EXPECT_EQ(run(tween, x), "163 175 188 200 200 end") << "goes on from where it was itself";

    tween.FromTo({0, 0, 0}, {10, 0, 0}, .5f, .5f);
    EXPECT_EQ(run(tween, x), "0 0 5 10 10 end") << "a delay comes first";
    tween.To({50, 0, 0}, 0);
    // Without a duration it arrives in the first frame, and still ends only in the second.
    EXPECT_EQ(run(tween, x), "50 50 end");

    // Each axis takes its own time.
    tween.mDuration = {.5f, 1, 0};
    tween.FromTo({0, 0, 0}, {100, 100, 100});
    // Half a second completes x, brings y halfway, and z was there at once.
    engine::Loop::frame(.5f);
    EXPECT_EQ(node->anchoredPosition3D(), Vec3(100, 50, 100));
}

TEST(Tween, startsWhatComesNext) {
    Node* node = Node::Create("node");
    Node* other = Node::Create("other");
    node->AddComponent<Image>()->SetColor({1, 0, 0, 1});
    auto& fade = TweenAlpha::Get(*node, "fade", 0, 1);
    auto& color = TweenColor::Get(*other, "tint", {0, 0, 0, 1}, {1, 1, 1, 1});
    other->AddComponent<Image>();
    // A null node means the tween's own. Names that nobody has are passed over and don't stop the
    // others from starting.
    fade.mNextAnims = {{nullptr, "fade"}, {other, "tint"}, {other, "missing"}, {nullptr, ""}};

    engine::Loop::frame(0);
    ASSERT_TRUE(fade.enabled() && color.enabled()) << "one that nobody has played ends at once, and starts the others";

    engine::Loop::frame(.15f);
    EXPECT_NEAR(node->GetComponent<GroupAlpha>()->alpha(), .5f, .001f);
    EXPECT_NEAR(other->GetComponent<Image>()->color().g, .5f, .001f);
    // Several times its length, so it would have stopped by now if it didn't start itself.
    for (int i = 0; i < 9; ++i) engine::Loop::frame(.1f);
    EXPECT_TRUE(fade.enabled()) << "its own name repeats it";
    fade.mNextAnims = {};

    // The next run has the callback that the last one gave it.
    int ended = 0;
    color.PlayFromStart();
    // The callback starts a new run and gives it another callback from inside. Ending the first
    // run must not wipe that one: 1 + 10 = 11 shows that both came exactly once.
    color.SetEndCb(bind(&color, [&] {
        ended += 1;
        color.To({0, 0, 0, 1}).SetEndCb(bind(&color, [&] { ended += 10; }));
    }));
    for (int i = 0; i < 20; ++i) engine::Loop::frame(.1f);
    EXPECT_EQ(ended, 11);
}

// A template's own tween, of which nobody has said from where to where.
TEST(Tween, leavesANodeWhereItIs) {
    Node* node = Node::Create("node");
    node->SetAnchoredPosition({30, 40});
    node->SetLocalEulerAngles({0, 0, 350});
    auto* move = node->AddComponent<TweenPos>();
    auto* size = node->AddComponent<TweenScale>();

    // Playing to either end must not pull the node to zero, as the ends were never given.
    for (TweenBase* tween : {static_cast<TweenBase*>(move), static_cast<TweenBase*>(size)}) {
        tween->PlayFromStart();
        engine::Loop::frame(.1f);
        tween->Rewind();
        engine::Loop::frame(1);
    }
    EXPECT_EQ(node->anchoredPosition(), (Vec2{30, 40}));
    EXPECT_EQ(node->localScale(), Vec3(1, 1, 1));

    move->To({100, 40, 0});
    engine::Loop::frame(1);
    // To() alone took the node's place as its start, so going back leads to 30, 40.
    move->Rewind();
    engine::Loop::frame(1);
    EXPECT_EQ(node->anchoredPosition(), (Vec2{30, 40}));

    node->AddComponent<TweenRot>()->FromTo({0, 0, 0}, {0, 0, 350}, 1);
    engine::Loop::frame(.5f);
    // Angles are blended as plain numbers, the long way round through 175, and not by the short
    // way of 10 degrees.
    EXPECT_NEAR(node->localEulerAngles().z, 175, .01f);
}
