#include "ui/RaderChart.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"

#include <numbers>

using engine::DrawList, Palvo::Base::UI::RaderChart;

WIDGET(RaderChart)

namespace Palvo::Base::UI {
namespace {

constexpr float kOffset = .2f;  // where a value of 0 lies

using Corners = std::array<Vec2, RaderChart::kAxes>;

// Three quads meet in the centre, each over two sixths of the hexagon.
void fill(DrawList& list, Vec2 center, const Corners& corners, Color color) {
    for (size_t i = 0; i < corners.size(); i += 2)
        list.quad(
            nullptr, {center, corners[i], corners[i + 1], corners[(i + 2) % corners.size()]}, {}, {color, color, color, color});
}

// Fades out to both sides, so that slanted lines look smooth.
void line(DrawList& list, Vec2 from, Vec2 to, float width, Color color) {
    Vec2 way = to - from;
    if (way == Vec2()) return;
    Color none = {color.r, color.g, color.b, 0};
    for (float side : {width, -width}) {
        Vec2 edge = Vec2{-way.y, way.x} * (side / way.length());
        list.quad(nullptr, {from, from + edge, to + edge, to}, {}, {color, none, none, color});
    }
}

void outline(DrawList& list, const Corners& corners, float width, Color color) {
    for (size_t i = 0; i < corners.size(); ++i) line(list, corners[i], corners[(i + 1) % corners.size()], width, color);
}

}  // namespace

void RaderChart::SetRaderChart(const Values& values, float max, float over, float seconds) {
    // A chart that doesn't start in the middle starts a little outside of where it stands, since mRate has kOffset in it.
    bool startsInMiddle = max == kUsualMax;
    for (size_t i = 0; i < values.size(); ++i) mFrom[i] = startsInMiddle ? 0 : mRate[i] * max;
    mTo = values;
    mMax = max;
    mOver = over;
    mElapsed = 0;
    mDuration = seconds;
    show(seconds > 0 ? mFrom : mTo);
}

void RaderChart::show(const Values& values) {
    for (size_t i = 0; i < values.size(); ++i) mRate[i] = values[i] / mMax * (1 - kOffset) + kOffset;
}

void RaderChart::OnFrame() {
    if (mDuration <= 0) return;
    mElapsed += Clock::deltaTime();
    float share = std::min(mElapsed / mDuration, 1.0f);
    Values now;
    for (size_t i = 0; i < now.size(); ++i) now[i] = mFrom[i] + (mTo[i] - mFrom[i]) * share;
    show(now);
    if (share == 1) mDuration = 0;
}

// The axes lie a sixth of a turn apart, the first points up.
Vec2 RaderChart::wayOf(int axis) {
    float angle = 2 * std::numbers::pi_v<float> * float(axis) / kAxes;
    return {-std::sin(angle), std::cos(angle)};
}

Vec2 RaderChart::point(int axis, float rate) const {
    if (rate > 1) {
        float beyond = (rate - 1) * mMax / (mOver - mMax);  // 0 for a value of mMax, and 1 - kOffset for one of mOver
        rate = std::min(1 + beyond * (kOverMax - 1), kOverMax);
    }

    Rect area = node().rect();
    float furthest = std::min(area.width, area.height) / 2;
    return area.center() + wayOf(axis) * (furthest * rate / kOverMax);
}

void RaderChart::Draw(DrawList& list) const {
    auto ring = [&](auto rate) {
        Corners corners;
        for (int i = 0; i < kAxes; ++i) corners[size_t(i)] = point(i, rate(i));
        return corners;
    };
    constexpr float kThin = 1.5f, kThick = 3;
    Vec2 center = node().rect().center();
    Corners edge = ring([](int) { return 1.f; });
    Corners values = ring([&](int i) { return GetRate(i); });
    fill(list, center, edge, palette::kPanel);
    for (float rate : {.4f, .7f, 1.f}) outline(list, ring([&](int) { return rate; }), kThin, palette::kLine);
    for (Vec2 corner : edge) line(list, center, corner, kThin, palette::kLine);
    fill(list, center, values, {mColor.r, mColor.g, mColor.b, mColor.a * .4f});
    outline(list, values, kThick, mColor);
}

// The values of a copy are set later.
void RaderChart::CopyFrom(const Component& other) { mColor = static_cast<const RaderChart&>(other).mColor; }

}  // namespace Palvo::Base::UI
