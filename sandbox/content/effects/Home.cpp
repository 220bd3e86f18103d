// What moves over the backgrounds of the home screen. Lengths are canvas units, from the middle of the upper edge.
#include "sandbox/content/effects/Effects.h"
#include "sandbox/content/figures/Figures.h"

namespace content {
namespace {

using engine::Emission;

constexpr float kHeight = 1700, kHalfWidth = 560;  // more than any screen has

struct Flakes {
    float count;  // how many are in the air at once
    float size, speed, sway;
    Emission::Facing facing;
    Color colors[3];  // each flake has one of them
};

constexpr Emission falling(const Flakes& flakes) {
    float seconds = kHeight / flakes.speed;

    return {.rate = flakes.count / seconds,
        .loops = true,
        .prewarmed = true,
        .facing = flakes.facing,
        .life = {seconds, seconds * 1.1f},
        .box = {kHalfWidth, 0, 0},
        .velocity = {0, -flakes.speed, 0},
        .scatter = flakes.speed * .3f,
        .sway = flakes.sway,
        .size = {flakes.size * .6f, flakes.size * 1.4f},
        .spin = 150,
        .fadeIn = 0,
        .fadeOut = .05f,
        .colors = {flakes.colors[0], flakes.colors[1], flakes.colors[2]}};
}

// One particle that covers the screen, and stays.
constexpr Emission glow(Color color) {
    constexpr float kDay = 86400;  // seconds
    return {.burst = 1,
        .facing = Emission::Ground,  // which makes a square; what faces the camera is round
        .life = {kDay, kDay},
        .size = {2 * kHeight, 2 * kHeight},
        .fadeIn = 0,
        .fadeOut = 0,
        .colors = {color, color, color}};
}

void pack(Packer& to, const char* name, std::initializer_list<Emission> emissions) {
    engine::Model model;
    model.parts = {{name}};
    model.materials = {New<Material>()};
    model.materials[0]->shader = "Palvo/Sprite";
    for (auto& emission : emissions) model.emitters.push_back({.part = 0, .material = 0, .emission = emission});
    to.pack(name, model);
}

}  // namespace

void packHomeEffects(Packer& to) {
    constexpr Color kWhite = {1, 1, 1, .85f}, kFaint = {1, 1, 1, .5f};
    constexpr Flakes kSnow = {
        .count = 210, .size = 11, .speed = 70, .sway = 26, .facing = Emission::Camera, .colors = {kWhite, kWhite, kFaint}};
    constexpr Flakes kConfetti = {.count = 180,
        .size = 14,
        .speed = 120,
        .sway = 44,
        .facing = Emission::Tumbling,
        .colors = {Color::hex(0xF5B931), Color::hex(0xE8473F), Color::hex(0x2F8FE0)}};

    pack(to, "effect_home_snow", {glow({.75f, .85f, 1, .18f}), falling(kSnow)});
    pack(to, "effect_home_confetti", {falling(kConfetti)});
    pack(to, "effect_home_sunset", {glow({1, .45f, .15f, .3f})});
}

}  // namespace content
