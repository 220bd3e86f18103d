#include "ui/LightRays.h"

#include "engine/Draw.h"
#include "engine/ui/Palette.h"

#include <numbers>

// Each is brightest along its middle. In the very point they would meet in one hard colour.
void LightRays::Draw(engine::DrawList& list, Vec2 middle) const {
    float begin = std::max(from, reach * .1f);
    float step = 2 * std::numbers::pi_v<float> / float(count);
    Color end = palette::faded(color, color.a * rim), clear = palette::faded(color, 0);
    for (int i = 0; i < count; ++i) {
        auto at = [&](float side, float distance) {
            float angle = turn + (float(i) + side) * step;
            return middle + Vec2{std::cos(angle), std::sin(angle)} * distance;
        };
        for (float side : {-.3f, .3f})
            list.quad(
                nullptr, {at(0, begin), at(0, reach), at(side, reach), at(side, begin)}, {}, {color, end, clear, clear}, adds);
    }
}
