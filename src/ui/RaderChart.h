#pragma once

#include "engine/Draw.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Visual.h"

#include <array>

namespace Palvo::Base::UI {

// A hexagon of what a player or a team can do. Its axes: attack on top, then leftwards technique, mentality, defence,
// stamina and physique.
class RaderChart : public engine::Visual {
public:
    static constexpr int kAxes = 6;
    using Values = std::array<float, kAxes>;
    static constexpr float kUsualMax = 1200;  // for players; the values of teams are far higher
    static constexpr float kOverMax = 1.2f;   // the furthest that anything is drawn, in times the radius

    // A value of `max` reaches the edge. Higher ones are drawn a little outside, one of `over` nearly at kOverMax.
    // With `seconds` the chart grows: from the middle if `max` is kUsualMax, else from a little outside of where it stood.
    void SetRaderChart(const Values& values, float max = kUsualMax, float over = 2000, float seconds = 0);
    static Vec2 wayOf(int axis);  // from the middle towards the end of an axis, 1 long
    float GetRate(int axis) const { return mRate[size_t(axis)]; }
    void SetColor(Color color) { mColor = color; }

    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.min = 160, .preferred = 300}; }
    engine::Extent Height(float width) const override { return {.preferred = std::min(width, 360.0f)}; }
    void CopyFrom(const Component& other) override;

private:
    void show(const Values& values);
    Vec2 point(int axis, float rate) const;

    Values mRate = {1, 1, 1, 1, 1, 1};  // how far from the middle each value is drawn; the edge is at 1
    Values mFrom = {}, mTo = {};        // the values between which the chart grows
    float mMax = kUsualMax, mOver = 2000;
    float mElapsed = 0, mDuration = 0;  // seconds of the growth; a duration of 0 when the chart rests
    Color mColor = palette::kAccent;
};

}  // namespace Palvo::Base::UI
