#include "engine/Files.h"
#include "engine/space/Quality.h"
#include "framework/scene/Manager.h"
#include "tests/Screens.h"
#include "tools/benchmark/Lighting.h"
#include "tools/benchmark/PerformanceViewer.h"

#include <gtest/gtest.h>

using namespace RORUR::Benchmark;

namespace {

void openBenchmark() {
    boot();
    RORUR::Scene::Manager::ChangeScene("Benchmark");
    settle(60);
}

engine::DrawCount drawn() {
    engine::DrawCount::current() = {};
    startDrawing();
    return engine::DrawCount::current();
}

TEST(GraphicsBenchmark, drawsAHundredFiguresInOneCallAndWritesItsLog) {
    openBenchmark();
    auto empty = drawn();
    press("Add");
    EXPECT_GT(drawn().calls, 100);
    press("Instancing");
    press("Add");
    auto instanced = drawn();
    EXPECT_EQ(instanced.calls - empty.calls, 2) << "figures and shadows";
    EXPECT_EQ(instanced.triangles - empty.triangles, 2 * 100 * 72);

    for (auto name : {"Effects", "High", "Output Log"}) press(name);
    String name = *files::list(files::dataFolder()).find([](auto& name) { return name.startsWith("LogData"); });
    String log = *files::read(files::dataFolder() + "/" + name.c_str());
    EXPECT_TRUE(log.startsWith("Object:chara_test_a_anim00\nCount:100\nBloom:True\nColorCorrection:False\n")) << log.c_str();
    press("Load Preset");
    EXPECT_GT(drawn().calls, empty.calls + 4);
}

TEST(GraphicsBenchmark, formulas) {
    Vec3 noon = Sun::SunDirection(80, 12, 135, 35);
    EXPECT_NEAR(std::asin(noon.y) * 57.296, 55, .5);
    EXPECT_NEAR(noon.length(), 1, .001);
    EXPECT_GT(noon.z, .5) << "south";
    Sun sun = {.m_Day = 365, .m_Time = 23.9f, .m_TimeScale = 3600};
    sun.Advance(1);
    EXPECT_EQ(sun.m_Day, 1);
    EXPECT_NEAR(LightingSettings::Intencity(8, 0, true), .48937, .0001);
    EXPECT_EQ(LightingSettings::Intencity(99, 1, false), .07f);
    EXPECT_EQ(PerformanceViewer::counterText("Texture", {1, 5'000'000}), "Texture:1:(4882kb)");
    EXPECT_EQ(PerformanceViewer::counterText("Texture", {1, 12'582'912}), "Texture:1:(12mb)");
}

}  // namespace
