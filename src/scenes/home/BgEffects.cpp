#include "scenes/home/BgEffects.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

WIDGET(Palvo::Scenes::HomeTop::BgEffects)

namespace Palvo::Scenes::HomeTop {
namespace {

using engine::Emission;

constexpr float kFall = 1700;  // further than any screen is high

constexpr Emission flakes(float count, float size, float speed, float sway, Emission::Facing facing, Color a, Color b, Color c) {
    float seconds = kFall / speed;
    return {.rate = count / seconds,
        .loops = true,
        .prewarmed = true,
        .facing = facing,
        .life = {seconds, seconds * 1.1f},
        .velocity = {0, -speed, 0},
        .scatter = speed * .3f,
        .sway = sway,
        .size = {size * .6f, size * 1.4f},
        .spin = 150,
        .fadeIn = 0,
        .fadeOut = .05f,
        .colors = {a, b, c}};
}

struct Effect {
    std::string_view name;
    Emission flakes;
    Color light;  // over all
};
constexpr Color kSnow = {1, 1, 1, .85f};
constexpr Effect kEffects[] = {
    {"effect_home_snow", flakes(150, 11, 70, 26, Emission::Camera, kSnow, kSnow, {1, 1, 1, .5f}), {.75f, .85f, 1, .18f}},
    {"effect_home_confetti",
        flakes(130, 14, 120, 44, Emission::Tumbling, Color::hex(0xF5B931), Color::hex(0xE8473F), Color::hex(0x2F8FE0)),
        {0, 0, 0, 0}},
    {"effect_home_sunset", {}, {1, .45f, .15f, .3f}},
};

}  // namespace

void BgEffects::Show(const Array<String>& names) {
    mShown.clear();
    for (auto& name : names)
        for (auto& effect : kEffects)
            if (name == effect.name) mShown.push_back({engine::ParticleStream(effect.flakes), effect.light});
}

void BgEffects::OnFrame() {
    if (mShown.empty()) return;
    Rect all = node().rect();
    for (auto& shown : mShown) {
        shown.flakes.emission.box.x = all.width / 2;
        shown.flakes.advance(Clock::deltaTime(), {all.center().x, all.top(), 0});
    }
}

void BgEffects::Draw(engine::DrawList& list) const {
    for (auto& shown : mShown) {
        if (shown.light.a > 0) list.fill(node().rect(), shown.light);
        shown.flakes.drawFlat(list);
    }
}

}  // namespace Palvo::Scenes::HomeTop
