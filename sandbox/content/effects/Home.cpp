// What moves over the backgrounds of the home screen. Lengths are canvas units, from the middle of the upper edge.
#include "sandbox/content/effects/Effects.h"
#include "sandbox/content/figures/Figures.h"

namespace content {
namespace {

using engine::Emission;

constexpr float kFall = 1700, kHalfWidth = 560;  // more than any screen has

// So many flakes at once, which fall with this speed.
constexpr Emission flakes(float count, float size, float speed, float sway, Emission::Facing facing, Color a, Color b, Color c) {
    float seconds = kFall / speed;
    return {.rate = count / seconds,
        .loops = true,
        .prewarmed = true,
        .facing = facing,
        .life = {seconds, seconds * 1.1f},
        .box = {kHalfWidth, 0, 0},
        .velocity = {0, -speed, 0},
        .scatter = speed * .3f,
        .sway = sway,
        .size = {size * .6f, size * 1.4f},
        .spin = 150,
        .fadeIn = 0,
        .fadeOut = .05f,
        .colors = {a, b, c}};
}

// One particle that covers the screen, and stays.
constexpr Emission glow(Color color) {
    constexpr float kDay = 86400;  // seconds
    return {.burst = 1,
        .facing = Emission::Ground,
        .life = {kDay, kDay},
        .size = {2 * kFall, 2 * kFall},
        .fadeIn = 0,
        .fadeOut = 0,
        .colors = {color, color, color}};
}

void pack(Packer& to, const char* name, std::initializer_list<Emission> emissions) {
    engine::Model model;
    model.parts = {{name}};
    model.materials = {New<Material>()};
    model.materials[0]->shader = "Palvo/Sprite";
    for (auto& emission : emissions) model.emitters.push_back({0, 0, emission});
    to.pack(name, model);
}

}  // namespace

void packHomeEffects(Packer& to) {
    constexpr Color kSnow = {1, 1, 1, .85f};
    pack(to, "effect_home_snow",
        {glow({.75f, .85f, 1, .18f}), flakes(210, 11, 70, 26, Emission::Camera, kSnow, kSnow, {1, 1, 1, .5f})});
    pack(to, "effect_home_confetti",
        {flakes(180, 14, 120, 44, Emission::Tumbling, Color::hex(0xF5B931), Color::hex(0xE8473F), Color::hex(0x2F8FE0))});
    pack(to, "effect_home_sunset", {glow({1, .45f, .15f, .3f})});
}

}  // namespace content
