// Paper that rains on winners.
#include "engine/space/Motion.h"
#include "sandbox/content/figures/Figures.h"

#include <numbers>

namespace content {
namespace {

constexpr int kPieces = 170, kKeys = 40;
constexpr float kSeconds = 8, kFall = 8;  // metres; it comes from above the picture and goes on below it

// Seen from both sides.
Ref<engine::Mesh> paper() {
    auto mesh = New<engine::Mesh>();
    for (float z : {1.f, -1.f})
        for (Vec2 at : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)})
            mesh->vertices.push_back({{at.x * .014f, at.y * .022f, 0}, {0, 0, z}, {}});
    mesh->indices = {0, 2, 1, 0, 3, 2, 4, 5, 6, 4, 6, 7};
    mesh->parts = {{0, 12}};
    return mesh;
}

engine::Motion::Key fall(float share, float start, float column, float spin) {
    float turn = share * kSeconds * spin;
    return {{column + std::sin(turn) * .07f, start - share * kFall, .3f}, Quat::euler({turn * 50, turn * 35, column * 90})};
}

}  // namespace

void packConfetti(Packer& to) {
    auto model = New<engine::Model>();
    auto motion = New<engine::Motion>();
    Dice dice("confetti");
    for (uint32_t color : {0xF5B931, 0xE8473F, 0x2F8FE0, 0xF7F7F2, 0x3FBF6B}) {
        auto material = New<Material>();
        material->name = "paper", material->shader = "Palvo/Cloth";
        material->SetColor("_BaseColor", Color::hex(color));
        model->surfaces.push_back({paper(), {}, {int(model->materials.size())}});
        model->materials.push_back(material);
    }
    model->parts = {{"eff_drama_confetti"}};
    motion->name = "eff_drama_confetti", motion->length = kSeconds, motion->loops = true;
    for (int i = 0; i < kPieces; ++i) {
        String name = "paper" + std::to_string(i);
        float start = dice.between(2.1f, 7.5f), column = dice.between(-.75f, .75f), spin = dice.between(1.5f, 3);
        engine::Motion::Track track{name, {}};
        for (int key = 0; key <= kKeys; ++key) track.keys.push_back(fall(float(key) / kKeys, start, column, spin));
        model->parts.push_back({name, 0, track.keys[0].position, {}, {1, 1, 1}, i % 5});
        motion->tracks.push_back(track);
    }
    to.begin("eff_drama_confetti.prefab");
    to.add("eff_drama_confetti.prefab", *model);
    to.add("eff_drama_confetti.anim", *motion);
    to.end();
}

}  // namespace content
