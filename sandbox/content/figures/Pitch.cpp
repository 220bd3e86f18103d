// The pitch: 105 by 68 metres, the goals at both ends of z.
#include "sandbox/content/figures/Figures.h"

#include <numbers>

namespace content {
namespace {

// Half the width of a line, as line() adds kLine on both sides: lines are 12 cm wide. kUp lifts
// them 1 cm off the grass; in the same plane the two would flicker.
constexpr float kLine = .06f, kHalfLong = 52.5f, kHalfWide = 34, kUp = .01f;

struct Drawing {
    engine::Mesh& mesh;
    float height = 0;

    // Needs x0 < x1 and z0 < z1, or the triangles face down. The uv comes from the place, 8 metres
    // to a picture, so the pattern runs on across stripes.
    void sheet(float x0, float z0, float x1, float z1) {
        auto first = uint32_t(mesh.vertices.size());
        for (auto [x, z] : {std::pair{x0, z0}, std::pair{x0, z1}, std::pair{x1, z1}, std::pair{x1, z0}})
            mesh.vertices.push_back({{x, height, z}, {0, 1, 0}, {x / 8, z / 8}});
        mesh.indices.insert(mesh.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    void line(float x0, float z0, float x1, float z1) {
        // Sorted for sheet(), because box() passes z in falling order at one end of the pitch.
        sheet(std::min(x0, x1) - kLine, std::min(z0, z1) - kLine, std::max(x0, x1) + kLine, std::max(z0, z1) + kLine);
    }
    void box(float wide, float deep, float side) {
        // For a depth of 16.5, `in` is 36 on side 1 and -36 on side -1. The goal line itself comes
        // from lines().
        float end = kHalfLong * side, in = end - deep * side;
        for (float x : {-wide, wide}) line(x, end, x, in);
        line(-wide, in, wide, in);
    }
    // A ring, or the part of it that lies beyond `from`.
    void ring(float z, float radius, float from = 0) {
        constexpr int kSteps = 64;
        auto at = [&](int i, float r) {
            float a = float(i) * 2 * std::numbers::pi_v<float> / kSteps;
            return Vec3(std::sin(a) * r, height, z + std::cos(a) * r);
        };
        for (int i = 0; i < kSteps; ++i) {
            // Leaves out steps that start on the same side of `from` as the middle. With the
            // middle at 41.5 and `from` at 36, only the arc below 36 stays, outside the box. As 0
            // means a whole ring, it can't serve as a cut.
            if (from != 0 && (at(i, radius).z - from) * (z - from) > 0) continue;
            auto first = uint32_t(mesh.vertices.size());
            for (Vec3 p : {at(i, radius - kLine), at(i, radius + kLine), at(i + 1, radius + kLine), at(i + 1, radius - kLine)})
                mesh.vertices.push_back({p, {0, 1, 0}, {}});
            mesh.indices.insert(mesh.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    }
    void lines() {
        for (float x : {-kHalfWide, kHalfWide}) line(x, -kHalfLong, x, kHalfLong);
        for (float z : {-kHalfLong, 0.f, kHalfLong}) line(-kHalfWide, z, kHalfWide, z);
        for (float side : {-1.f, 1.f}) {
            box(20.16f, 16.5f, side), box(9.16f, 5.5f, side);
            ring((kHalfLong - 11) * side, 9.15f, (kHalfLong - 16.5f) * side);
            // So small a radius gives a spot: the ring runs from .02 to .14.
            ring((kHalfLong - 11) * side, .08f);
        }
        ring(0, 9.15f), ring(0, .1f);
    }
};

std::string grass() {
    Brush brush(256, 256);
    Dice dice("grass");
    // Only greys, so that both stripes can share the picture and take their green from _BaseColor.
    brush.rect(0, 0, 1, 1).fill(Color::hex(0xDADADA));
    for (int i = 0; i < 2600; ++i) {
        float grey = dice.between(.72f, 1), x = dice.between(0, 1), y = dice.between(0, 1);
        brush.rect(x, y, .004f, dice.between(.008f, .03f)).fill({grey, grey, grey, .5f});
    }
    return brush.jpeg();
}

}  // namespace

void packPitch(Packer& to) {
    constexpr const char* kName = "bg_cmn_pitch_00";
    auto model = New<engine::Model>();
    auto mesh = New<engine::Mesh>();
    Drawing drawing{*mesh};
    // Whatever `draw` appends becomes one part of the shared mesh, with a material of the same
    // number. The first stripes fill indices 0 to 65, the dark ones 66 to 131.
    auto part = [&](uint32_t color, const char* name, auto draw) {
        auto first = int(mesh->indices.size());
        draw();
        mesh->parts.push_back({first, int(mesh->indices.size()) - first});
        auto material = New<Material>();
        material->name = name, material->shader = "Palvo/Grass";
        material->SetColor("_BaseColor", Color::hex(color));
        model->materials.push_back(material);
    };
    to.begin(String(kName) + ".prefab");
    auto picture = to.picture("grass.jpg", grass());
    picture->repeats = true;
    part(0x5FA64B, "grass", [&] {
        // The 22 stripes reach from -57.75 to 57.75, one of them beyond each goal line.
        for (int i = 0; i < 22; i += 2) drawing.sheet(-44, -57.75f + float(i) * 5.25f, 44, -52.5f + float(i) * 5.25f);
    });
    part(0x539A42, "grass_dark", [&] {
        for (int i = 1; i < 22; i += 2) drawing.sheet(-44, -57.75f + float(i) * 5.25f, 44, -52.5f + float(i) * 5.25f);
    });
    for (int i : {0, 1}) model->materials[size_t(i)]->SetTexture("_MainTex", picture);
    // Must come after the grass and before the lines, as sheet() and ring() read the height while
    // they draw.
    drawing.height = kUp;
    part(0xF4F7F2, "lines", [&] { drawing.lines(); });
    model->parts = {{kName}, {"grass", 0, {}, {}, {1, 1, 1}, 0}};
    model->surfaces = {{mesh, {}, {0, 1, 2}}};
    to.add(String(kName) + ".prefab", *model);
    to.end();
}

}  // namespace content
