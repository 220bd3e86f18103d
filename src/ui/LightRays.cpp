#include "ui/LightRays.h"

#include "engine/Draw.h"
#include "engine/ui/Palette.h"

#include <cmath>
#include <numbers>

// A ray is brightest along its middle. It consists of short pieces, since the light of one long piece would end sharply at the
// sides.
void LightRays::Draw(engine::DrawList& list, Vec2 middle) const {
    constexpr int kPieces = 12;
    constexpr float kHalfWidth = .36f;  // of a ray, as a share of the way to the next one
    constexpr float kLeastStart = 4;    // the pieces grow with the distance, so they can't begin at the point itself

    float begin = std::max(from, kLeastStart);
    if (reach <= begin) return;
    float step = 2 * std::numbers::pi_v<float> / float(count);  // from one ray to the next
    float growth = std::pow(reach / begin, 1.f / kPieces);

    auto lit = [&](float distance) {
        return palette::faded(color, color.a * std::lerp(1.f, rim, (distance - begin) / (reach - begin)));
    };

    Color clear = palette::faded(color, 0);
    for (int i = 0; i < count; ++i) {
        auto at = [&](float side, float distance) {
            float angle = turn + (float(i) + side) * step;
            return middle + Vec2{std::cos(angle), std::sin(angle)} * distance;
        };

        // The last piece ends at `reach`, or nearly there.
        for (float near = begin; near < reach * .99f; near *= growth)
            for (float side : {-kHalfWidth, kHalfWidth}) {
                float far = near * growth;
                list.quad(nullptr, {at(0, near), at(0, far), at(side, far), at(side, near)}, {},
                    {lit(near), lit(far), clear, clear}, adds);
            }
    }
}
