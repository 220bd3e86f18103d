#include "scenes/town/Sky.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Palette.h"

#include <cmath>

namespace Palvo::Scenes::Town {

using engine::DrawList;
using namespace palette;

static float fraction(double number) { return float(number - std::floor(number)); }
// A random number from 0 to 1 for a trait of a thing, such as its width: always the same one. lap() takes trait 0.
static float scatter(int index, int trait) { return fraction(std::sin(index * 12.9898 + trait * 78.233) * 43758.5453); }
// The share of its way that a thing has made, from 0 to 1. Then it begins anew.
static float lap(int index, float seconds) { return fraction(scatter(index, 0) + Clock::time() / seconds); }
// Swings between -1 and 1, for each thing at another moment.
static float wave(int index, double speed) { return float(std::sin(Clock::time() * speed + index * 2.4)); }

// Draws a thin slanting line that changes its colour on the way.
static void streak(DrawList& list, Vec2 from, Vec2 to, float width, Color begin, Color end) {
    Vec2 side = {width, 0};
    list.quad(nullptr, {to, from, from + side, to + side}, {}, {end, begin, begin, end});
}

static void clouds(DrawList& list, const Rect& sky, int count, Color color) {
    constexpr float kWidth = 300, kHeight = 40, kBlur = 60;
    for (int i = 0; i < count; ++i) {
        // Each cloud drifts from beyond the left edge to beyond the right one.
        float x = sky.x - 2 * kWidth + lap(i, 70 + 40 * scatter(i, 1)) * (sky.width + 3 * kWidth);
        float y = sky.y + sky.height * (float(i) + .5f) / float(count);
        list.shadow({x, y - 170, kWidth, kHeight}, faded(kNight, .1f), kHeight / 2, kBlur);  // on the ground
        list.shadow({x, y, kWidth, kHeight}, color, kHeight / 2, kBlur);
        list.shadow({x + 70, y + 35, kWidth / 2, kHeight}, color, kHeight / 2, kBlur);
    }
}

static void sunshine(DrawList& list, const Rect& sky) {
    for (int i = 0; i < 4; ++i) {
        Vec2 from = {sky.x - 160 + float(i) * 150, sky.top()};
        streak(list, from, from + Vec2{480, -950}, 50 + 50 * scatter(i, 1), faded(kCream, .2f + .1f * wave(i, .6)),
            faded(kCream, 0));
    }

    // A flight of birds. Half of the time it is outside the picture.
    for (int i = 0; i < 5; ++i) {
        float way = lap(0, 26) * 2 - .5f;
        // The one in the middle leads, and the others follow on both sides.
        float behind = float(std::abs(i - 2)) * 30;
        Vec2 bird = {sky.x + way * sky.width - behind, sky.y + sky.height * (.6f + way * .2f) + float(i) * 20};
        for (float wing : {-11.f, 11.f}) streak(list, bird + Vec2{wing, 6 + 4 * wave(i, 9)}, bird, 4, kWhite, kWhite);
    }
}

static void rain(DrawList& list, const Rect& sky) {
    constexpr float kDrift = 260;  // how far the wind blows a drop to the left
    for (int i = 0; i < 140; ++i) {
        float fallen = lap(i, .8f + .4f * scatter(i, 2));
        Vec2 drop = {sky.x + scatter(i, 1) * (sky.width + kDrift) - fallen * kDrift, sky.top() - fallen * sky.height};
        streak(list, drop + Vec2{9, 46}, drop, 2, faded(kWhite, 0), faded(kWhite, .65f));
    }
}

void Weather::Draw(DrawList& list) const {
    Rect sky = node().rect();
    if (mKind == Context2::TownWeather::Rainy) {
        list.fill(sky, faded(kNavy, .3f));
        rain(list, sky);
    } else if (mKind == Context2::TownWeather::Cloudy) {
        list.fill(sky, faded(kNavy, .1f));
        clouds(list, sky, 7, faded(kWhite, .4f));
    } else sunshine(list, sky);
}

void Confetti::Draw(DrawList& list) const {
    constexpr Color kPaper[] = {kGold, kBadOnDark, kWhite, kBoostOnDark, kBonus};
    Rect air = node().rect();
    for (int i = 0; i < 70; ++i) {
        float fallen = lap(i, 2.5f + 2 * scatter(i, 2));
        // A piece sways while it falls, and turns over, so that its height changes. It appears and vanishes softly.
        Rect piece = {
            air.x + scatter(i, 1) * air.width + 14 * wave(i, 2), air.top() - fallen * air.height, 11, 7 + 5 * wave(i, 8)};
        list.fill(piece, faded(kPaper[size_t(i) % std::size(kPaper)], std::min({1.f, fallen * 6, (1 - fallen) * 4})));
    }
}

}  // namespace Palvo::Scenes::Town
