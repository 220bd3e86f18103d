/*
 * Checks the graphics benchmark: what it draws and logs, how fingers move crates and camera, how a
 * sheet fades, and the formulas behind sun, light and counters. The first two tests open the real
 * scene and work it by its buttons or by touches; the others call the classes directly.
 */
#include "engine/Files.h"
#include "engine/space/Quality.h"
#include "engine/ui/Canvas.h"
#include "framework/scene/Manager.h"
#include "tests/Screens.h"
#include "tools/benchmark/Fade.h"
#include "tools/benchmark/InputControl.h"
#include "tools/benchmark/Lighting.h"
#include "tools/benchmark/PerformanceViewer.h"
#include "tools/benchmark/PostEffectSettings.h"
#include "tools/benchmark/RigidBody.h"

#include <gtest/gtest.h>

using namespace RORUR::Benchmark;

namespace {

void openBenchmark() {
    boot();
    RORUR::Scene::Manager::ChangeScene("Benchmark");
    settle(60);
}

// Clears the shared counter and draws once, so the result covers that drawing alone. It is
// returned as a copy, which later drawing does not change.
engine::DrawCount drawn() {
    engine::DrawCount::current() = {};
    startDrawing();
    return engine::DrawCount::current();
}

TEST(GraphicsBenchmark, drawsAHundredFiguresInOneCallAndWritesItsLog) {
    openBenchmark();
    // The bare scene is the base to subtract, so the differences below count the figures only.
    auto empty = drawn();
    press("Add");
    EXPECT_GT(drawn().calls, 100);
    press("Instancing");
    press("Add");
    auto instanced = drawn();
    // Two calls leave no room for the hundred figures added singly before, so they are gone by
    // now.
    EXPECT_EQ(instanced.calls - empty.calls, 2) << "figures and shadows";
    // Figures and shadows each draw 100 times 72 triangles, 14,400 together.
    EXPECT_EQ(instanced.triangles - empty.triangles, 2 * 100 * 72);

    for (auto name : {"Effects", "High", "Output Log"}) press(name);
    String name = *files::list(files::dataFolder()).find([](auto& name) { return name.startsWith("LogData"); });
    String log = *files::read(files::dataFolder() + "/" + name.c_str());
    EXPECT_TRUE(log.startsWith("Object:chara_test_a_anim00\nCount:100\nBloom:True\nColorCorrection:False\n")) << log.c_str();
    press("Load Preset");
    EXPECT_GT(drawn().calls, empty.calls + 4);
}

TEST(GraphicsBenchmark, fingersDragCratesTurnAndPinch) {
    openBenchmark();
    for (auto name : {"Source", "prop_test_a", "Add"}) press(name);
    Node& yard = *Node::SceneRoot()->GetComponentInChildren<InputControl>()->node().parent();
    Camera& camera = *yard.GetComponentInChildren<PostEffectSettings>()->node().GetComponent<Camera>();
    auto crates = yard.GetComponentsInChildren<RigidBody>();
    // Finds the first crate that is held, or the end of the list when none is.
    auto frozen = [&] { return std::ranges::find(crates, true, &RigidBody::isFrozen); };
    auto finger = [](int id, Touch::Phase phase, Vec2 at) {
        Input::touch(id, phase, at);
        settle(2);
    };
    // Aims a little above the crate's origin. The viewport position runs from 0 to 1, and
    // multiplying by the screen size turns it into a place for the finger.
    Vec3 seen = camera.WorldToViewport(crates[9]->node().position() + Vec3(0, .3f, 0));
    Vec2 onCrate = {seen.x * Canvas::screen().x, seen.y * Canvas::screen().y};
    // A place without crates, so a finger there moves the camera instead of lifting something.
    Vec2 inSky = Canvas::screen() * .8f;

    finger(0, Touch::Began, onCrate);
    finger(0, Touch::Moved, onCrate + Vec2{0, 100});
    ASSERT_TRUE(frozen() != crates.end());
    EXPECT_GT((*frozen())->node().position().y, .5f);

    Vec3 eye = camera.node().position();
    // The second finger comes down while the first still holds a crate. That turns the drag into a
    // pinch: the camera moves forward and the crate is let go.
    finger(1, Touch::Began, inSky);
    finger(1, Touch::Moved, inSky + Vec2{60, 60});
    finger(1, Touch::Ended, inSky + Vec2{60, 60});
    finger(0, Touch::Ended, onCrate);
    EXPECT_GT(camera.node().position().z, eye.z);
    EXPECT_TRUE(frozen() == crates.end()) << "a second finger leaves no crate in the air";

    finger(0, Touch::Began, inSky);
    finger(0, Touch::Moved, inSky - Vec2{100, 0});
    // A drag of 100 to the left turns the camera by about 10 degrees, a tenth of a degree for each
    // unit.
    EXPECT_NEAR(camera.node().eulerAngles().y, 10, 1);
}

TEST(GraphicsBenchmark, aSheetFadesByHalfASineAndThenTells) {
    auto& sheet = *Node::Create("Sheet", Node::SceneRoot())->AddComponent<Fade>();
    auto darkness = [&] { return sheet.node().GetComponent<Image>()->color().a; };
    // Static, so that the callback can count without capturing anything.
    static int ends = 0;
    sheet.Begin(Fade::BLACK_OUT, 1, [] { ++ends; });
    EXPECT_EQ(darkness(), 0);
    pass(.5f);
    // Half the time gives the sine of 45 degrees, .707. At 1.1 seconds the fade is over, the
    // darkness stays at 1 and the callback has run once.
    EXPECT_NEAR(darkness(), .707, .01);
    pass(.6f);
    EXPECT_EQ(darkness(), 1);
    EXPECT_EQ(ends, 1);

    sheet.Begin(Fade::BLACK_IN, 1);
    pass(.5f);
    // Fading in runs the other way: 1 - .707 = .293.
    EXPECT_NEAR(darkness(), .293, .01);
    sheet.Begin(Fade::NONE, 1);
    EXPECT_EQ(darkness(), 0);
}

TEST(GraphicsBenchmark, formulas) {
    Vec3 noon = Sun::SunDirection(80, 12, 135, 35);
    // At the equinox the noon sun stands at 90 degrees less the latitude: 90 - 35 = 55. The factor
    // 57.296 turns radians into degrees.
    EXPECT_NEAR(std::asin(noon.y) * 57.296, 55, .5);
    EXPECT_NEAR(noon.length(), 1, .001);
    EXPECT_GT(noon.z, .5) << "south";
    Sun sun = {.m_Day = 365, .m_Time = 23.9f, .m_TimeScale = 3600};
    // One second at scale 3600 is an hour: 23.9 becomes 24.9, which passes midnight, and day 365
    // is followed by day 1.
    sun.Advance(1);
    EXPECT_EQ(sun.m_Day, 1);
    EXPECT_NEAR(LightingSettings::Intencity(8, 0, true), .48937, .0001);
    EXPECT_EQ(LightingSettings::Intencity(99, 1, false), .07f);
    // 5,000,000 / 1024 is 4882.8, and the fraction is cut off. 12,582,912 is exactly 12 times 1024
    // squared and is told in megabytes.
    EXPECT_EQ(PerformanceViewer::counterText("Texture", {1, 5'000'000}), "Texture:1:(4882kb)");
    EXPECT_EQ(PerformanceViewer::counterText("Texture", {1, 12'582'912}), "Texture:1:(12mb)");
}

}  // namespace
