/*
 * Measures what it costs to draw a scrolled list of cards, in two halves, and to lay out text.
 * listOfCards only fills the draw list, so it needs no window; cardsOnScreen fills it once and
 * then measures drawing and presenting it. newTexts lays out a different text in each round.
 */
#include "engine/Draw.h"
#include "engine/Gl.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr Vec2 kCanvas = {750, 1334};

const char* const kNames[] = {"佐藤 翔太", "中村 海斗", "伊藤 蓮", "鈴木 大輔", "小林 陸", "渡辺 悠斗", "高橋 健", "加藤 翔太"};

// What is visible of a scrolled list of cards.
void drawCards(DrawList& list, float scrolled) {
    const TextStyle style{.size = 28, .color = Color::hex(0x24324A)};
    list.clear();
    list.fill({0, 0, kCanvas.x, kCanvas.y}, Color::hex(0xE8ECF1));
    list.pushClip({20, 100, 710, 1100});

    for (int i = 0; i < 24; ++i) {
        // Four cards to a row, 178 apart, with rows 222 apart: card 5 is the second of the second
        // row and lands at x 198, y 222 plus the scrolled way.
        list.pushTransform({{1, 0}, {0, 1}, {20 + float(i % 4) * 178, float(i / 4) * 222 + scrolled}});
        list.panel({0, 0, 160, 210}, {}, Color::hex(0xD3DAE3), 12, 2);
        list.text(layoutText("DMF", style, {80, 50}), {0, 150}, {});
        list.text(layoutText("75", style, {80, 50}), {80, 150}, {});
        list.fill({44, 56, 72, 92}, Color::hex(0x7A5CD0), 14);
        list.icon("user", {62, 80, 36, 36}, {});
        list.text(layoutText(kNames[i % 8], style, {160, 50}), {}, {});
        list.popTransform();
    }
    list.popClip();
}

void listOfCards(benchmark::State& state) {
    DrawList list;
    float scrolled = 0;
    // Moves on by 3 a round and starts again after 222, the height of one row, so the amount that
    // is visible stays much the same.
    for (auto _ : state) drawCards(list, scrolled = std::fmod(scrolled + 3, 222));
    state.counters["draw calls"] = list.drawCalls();
}
BENCHMARK(listOfCards)->Unit(benchmark::kMicrosecond);

void cardsOnScreen(benchmark::State& state) {
    // The library may call this function several times, but the window is opened only once.
    static const bool isOpen = Graphics::open(int(kCanvas.x), int(kCanvas.y), false);
    if (!isOpen) return state.SkipWithError("no OpenGL");
    DrawList list;
    drawCards(list, 0);
    for (auto _ : state) {
        Graphics::draw(list, kCanvas);
        Graphics::present();
        uint8_t pixel[4];
        gl.ReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);  // waits until all is drawn
    }
}
BENCHMARK(cardsOnScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

// Each text is new, as for a label that counts.
void newTexts(benchmark::State& state) {
    int number = 0;
    // The growing number makes each text one that can't have been laid out before.
    for (auto _ : state) benchmark::DoNotOptimize(layoutText("残り " + std::to_string(++number) + " 秒です。", {}, {300, 50}));
}
BENCHMARK(newTexts)->Unit(benchmark::kMicrosecond);

}  // namespace
