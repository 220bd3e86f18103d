#include "scenes/home/BgEffects.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

#include <cmath>

WIDGET(Palvo::Scenes::HomeTop::BgEffects)

namespace Palvo::Scenes::HomeTop {
namespace {

struct Effect {
    std::string_view name;
    int count;  // of the flakes that fall
    float size, speed, sway;
    Color colors[3], light;  // over all
};
constexpr Color kClear = {0, 0, 0, 0}, kSnow = {1, 1, 1, .85f};
constexpr Effect kEffects[] = {
    {"effect_home_snow", 110, 11, 70, 26, {kSnow, kSnow, {1, 1, 1, .5f}}, {.75f, .85f, 1, .18f}},
    {"effect_home_confetti", 90, 14, 120, 44, {Color::hex(0xF5B931), Color::hex(0xE8473F), Color::hex(0x2F8FE0)}, kClear},
    {"effect_home_sunset", 0, 0, 0, 0, {}, {1, .45f, .15f, .3f}},
};

float scattered(int i, int which) { return float(std::fmod(std::abs(std::sin(i * 12.9898 + which * 78.233)) * 43758.5453, 1)); }

void draw(engine::DrawList& list, const Effect& effect, const Rect& all) {
    if (effect.light.a > 0) list.fill(all, effect.light);
    auto time = float(std::fmod(Clock::time(), 3600));
    for (int i = 0; i < effect.count; ++i) {
        float size = effect.size * (.6f + .8f * scattered(i, 1)), way = all.height + size;
        float fallen = std::fmod(scattered(i, 2) * way + time * effect.speed * (.6f + .8f * scattered(i, 3)), way);
        float x = all.x + scattered(i, 4) * all.width + effect.sway * std::sin(time + float(i));
        list.fill({x, all.top() - fallen, size, size}, effect.colors[i % 3], effect.light.a > 0 ? size / 2 : 2);
    }
}

}  // namespace

void BgEffects::Draw(engine::DrawList& list) const {
    for (auto& name : mNames)
        for (auto& effect : kEffects)
            if (name == effect.name) draw(list, effect, node().rect());
}

}  // namespace Palvo::Scenes::HomeTop
