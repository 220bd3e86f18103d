// Paper that rains on winners.
#include "sandbox/content/figures/Figures.h"

namespace content {

// Builds a model of one part and no mesh, whose single emitter drops paper sprites from overhead,
// and packs it under its own name.
void packConfetti(Packer& to) {
    auto paper = New<Material>();
    paper->name = "paper";
    paper->shader = "Palvo/Sprite";
    // The pieces tumble, so their backs come into view too.
    paper->twoSided = true;

    engine::Model model;
    model.parts = {{"eff_drama_confetti"}};
    model.materials = {paper};

    // Falling at .95 for 3.2 or longer takes a piece down about 3.04, more than its starting
    // height of 2.7, so it ends below the model's origin and can go without fading.
    engine::Emission rain = {.rate = 32,
        .loops = true,
        .follows = true,
        .facing = engine::Emission::Tumbling,
        .life = {3.2f, 3.6f},
        .origin = {0, 2.7f, .3f},
        .box = {.8f, .2f, .1f},
        .velocity = {0, -.95f, 0},
        .scatter = .12f,
        .sway = .07f,
        .size = {.024f, .032f},
        .stretch = 1.6f,
        .spin = 220,
        .fadeIn = 0,
        .fadeOut = 0,
        .colors = {Color::hex(0xF5B931), Color::hex(0xE8473F), Color::hex(0x2F8FE0)}};

    model.emitters = {{.part = 0, .material = 0, .emission = rain}};
    to.pack("eff_drama_confetti.prefab", model);
}

}  // namespace content
