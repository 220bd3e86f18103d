/*
 * Builds two models from numbers alone: a skinned footballer with two looping motions, and a flat
 * pitch. For the footballer, kBones gives the pose at rest, and shape() lays tubes and balls
 * around it through a Builder, which sorts the faces by material until finish() joins them into
 * one index list. makeFigure() then adds the bones, their bind poses and the motions. The pitch
 * has no bones: makePitch() lays flat rectangles in three parts, one for each material.
 */
#include "sandbox/models/Figure.h"

#include <numbers>

namespace sandbox {
namespace {

using engine::Mesh, engine::Model, engine::Motion;
constexpr float kPi = std::numbers::pi_v<float>;

enum BoneId { Hips, Spine, Head, ArmL, ForearmL, ArmR, ForearmR, LegL, ShinL, FootL, LegR, ShinR, FootR, Bones };
struct BoneRow { const char* name; int parent; Vec3 place; };      // in the parent
// The rows must keep the order of BoneId, whose values index them.
const BoneRow kBones[Bones] = {
    {"Hips", -1, {0, .95f, 0}}, {"Spine", Hips, {0, .12f, 0}}, {"Head", Spine, {0, .48f, 0}},
    {"ArmL", Spine, {-.2f, .4f, 0}}, {"ForearmL", ArmL, {0, -.28f, 0}}, {"ArmR", Spine, {.2f, .4f, 0}}, {"ForearmR", ArmR, {0, -.28f, 0}},
    {"LegL", Hips, {-.1f, -.02f, 0}}, {"ShinL", LegL, {0, -.43f, 0}}, {"FootL", ShinL, {0, -.42f, 0}},
    {"LegR", Hips, {.1f, -.02f, 0}}, {"ShinR", LegR, {0, -.43f, 0}}, {"FootR", ShinR, {0, -.42f, 0}},
};

// Adds up the places along the chain of parents, which is enough because no bone is turned at
// rest: Head is at .95 + .12 + .48 = 1.55 m. Parent -1 ends the recursion at the figure's origin.
Vec3 placeOf(int bone) { return bone < 0 ? Vec3() : placeOf(kBones[bone].parent) + kBones[bone].place; }

enum MaterialId { Skin, Hair, Shirt, Pants, Socks, Shoes, Materials };
// In the order of MaterialId. dress() in Stage.cpp finds the materials by these names, so change
// them in both places.
const char* const kMaterials[Materials] = {"skin", "hair", "shirt", "pants", "socks", "shoes"};

// A round body along y: rings of radii, from the bottom to the top, and which bone each hangs on.
struct Ring { float y, wide, deep; int bone; float z = 0; };

struct Builder {
    Mesh& mesh;
    std::vector<uint32_t> faces[Materials];

    // Joins each ring to the next with a wall of triangles. There are no caps: an end is closed
    // only where its ring shrinks to nothing. Where two neighbouring rings hang on different
    // bones, the wall between them stretches as the joint bends.
    void body(Vec3 origin, std::initializer_list<Ring> rings, int material, int sides = 10) {
        auto first = uint32_t(mesh.vertices.size());
        for (const Ring& ring : rings)
            for (int i = 0; i <= sides; ++i) {
                float angle = float(i) / float(sides) * 2 * kPi, x = std::sin(angle), z = std::cos(angle);
                Mesh::Vertex v{origin + Vec3(x * ring.wide, ring.y, z * ring.deep + ring.z), Vec3(x, 0, z), {float(i) / float(sides), ring.y}};
                v.bones[0] = uint8_t(ring.bone);
                mesh.vertices.push_back(v);
            }
        // One more than the sides, since a ring's last vertex lies on its first but has u = 1
        // instead of 0.
        auto row = uint32_t(sides) + 1;
        for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring)
            for (uint32_t i = 0; i < uint32_t(sides); ++i) {
                // The same corner on this ring and on the next one. With 10 sides and first = 0,
                // corner 3 of ring 1 is 11 + 3 = 14, and the one above it 25.
                uint32_t a = first + ring * row + i, b = a + row;
                auto& to = faces[material];
                to.insert(to.end(), {a, a + 1, b, b, a + 1, b + 1});
            }
    }
    // `top` and `bottom` are heights in radii, from -1 to 1, and cut a slice out of the ball: the
    // hair goes from .12 to 1 and so is only a cap.
    void ball(Vec3 center, float radius, int bone, int material, float top = 1, float bottom = -1) {
        std::vector<Ring> rings;
        for (int i = 0; i <= 8; ++i) {
            // Rounding may take y slightly past 1; without the max, the root would then be NaN.
            float y = bottom + (top - bottom) * float(i) / 8, around = std::sqrt(std::max(0.f, 1 - y * y)) * radius;
            rings.push_back({y * radius, around * .88f, around, bone});
        }
        auto first = mesh.vertices.size();
        auto* r = rings.data();
        // An initializer_list can't be made from a vector, so the nine rings are written out.
        // Their number must match the loop above.
        body(center, {r[0], r[1], r[2], r[3], r[4], r[5], r[6], r[7], r[8]}, material, 12);
        // body() makes level normals, which suit a tube; on a ball they have to point away from
        // the center. Starting at `first` leaves earlier bodies as they are.
        for (auto i = first; i < mesh.vertices.size(); ++i) mesh.vertices[i].normal = mesh.vertices[i].place - center;
    }
    // Call it once, after the last body. A part is one unbroken run of indices, and part n has to
    // belong to material n, so even a material without faces gets its part.
    void finish() {
        for (auto& part : faces) {
            mesh.parts.push_back({int(mesh.indices.size()), int(part.size())});
            mesh.indices.insert(mesh.indices.end(), part.begin(), part.end());
        }
    }
};

void shape(Mesh& mesh) {
    Builder b{mesh, {}};
    Vec3 spine = placeOf(Spine), head = placeOf(Head);
    b.body(spine, {{-.06f, .155f, .1f, Hips}, {.1f, .15f, .1f, Spine}, {.28f, .18f, .115f, Spine}, {.4f, .19f, .11f, Spine}, {.455f, .09f, .07f, Spine}, {.46f, .0f, .0f, Spine}}, Shirt, 14);
    b.body(head, {{-.05f, .055f, .055f, Head}, {.04f, .05f, .055f, Head}}, Skin);
    b.ball(head + Vec3(0, .14f, .01f), .115f, Head, Skin);
    b.ball(head + Vec3(0, .155f, -.008f), .122f, Head, Hair, 1, .12f);
    b.body(placeOf(Hips), {{-.2f, .001f, .001f, Hips}, {-.12f, .15f, .105f, Hips}, {.0f, .165f, .11f, Hips}, {.1f, .15f, .1f, Hips}}, Pants, 14);
    for (auto [arm, forearm] : {std::pair{ArmL, ForearmL}, std::pair{ArmR, ForearmR}}) {
        b.body(placeOf(arm), {{-.2f, .055f, .055f, arm}, {-.02f, .06f, .06f, arm}, {.04f, .04f, .045f, arm}, {.045f, 0, 0, arm}}, Shirt);
        b.body(placeOf(forearm), {{-.27f, 0, 0, forearm}, {-.26f, .035f, .045f, forearm}, {-.18f, .032f, .036f, forearm}, {0, .042f, .042f, forearm}, {.09f, .045f, .045f, arm}}, Skin);
    }
    for (auto [leg, shin, foot] : {std::tuple{LegL, ShinL, FootL}, std::tuple{LegR, ShinR, FootR}}) {
        b.body(placeOf(leg), {{-.28f, .095f, .1f, leg}, {-.1f, .098f, .105f, leg}, {.05f, .08f, .1f, Hips}}, Pants);
        // Heights count from the knee, but the upper two rings hang on the leg, so that the skin
        // spans the joint when the shin swings.
        b.body(placeOf(shin), {{-.05f, .052f, .056f, shin}, {.05f, .058f, .062f, leg}, {.17f, .072f, .076f, leg}}, Skin);
        b.body(placeOf(shin), {{-.4f, .038f, .042f, shin}, {-.2f, .054f, .06f, shin}, {-.04f, .056f, .06f, shin}}, Socks);
        // A foot bone is .95 - .02 - .43 - .42 = .08 m above the ground, so the ring at -.08 is
        // the sole that stands on it. The z of .055 shifts the sole forward: from .075 behind the
        // ankle to .185 before it.
        b.body(placeOf(foot), {{-.08f, .048f, .13f, foot, .055f}, {-.05f, .05f, .13f, foot, .055f}, {-.01f, .045f, .085f, foot, .02f}, {.03f, .04f, .045f, foot}}, Shoes);
    }
    b.finish();
}

// Turns about x swing limbs forward (negative) and back.
struct Swing { int bone; float from, to; };

Ref<Motion> swing(const char* name, float length, float rise, std::initializer_list<Swing> swings) {
    auto made = New<Motion>();
    made->name = name, made->length = length, made->loops = true;
    constexpr int kKeys = 12;
    auto add = [&](int bone, auto key) {
        Motion::Track track{kBones[bone].name, {}};
        for (int i = 0; i <= kKeys; ++i) track.keys.push_back(key(float(i) / kKeys));
        // The key functions leave the time at 0; it is set here. 13 keys cover 12 intervals, and
        // the last key repeats the pose of the first, so the loop closes without a jump.
        for (size_t i = 0; i < track.keys.size(); ++i) track.keys[i].time = length * float(i) / kKeys;
        made->tracks.push_back(track);
    };
    // The hips rise twice in each loop, once per stride, highest when the legs pass each other at
    // t = .25 and .75. They also lean forward with `rise`: .05 gives 6 degrees in the run.
    add(Hips, [&](float t) { return Motion::Key{0, kBones[Hips].place + Vec3(0, std::fabs(std::sin(t * 2 * kPi)) * rise, 0), Quat::euler({rise * 120, 0, 0})}; });
    for (const Swing& s : swings)
        add(s.bone, [&](float t) {
            // Goes 0, 1, 0 over the loop, slowing at both ends. Left and right limbs have `from`
            // and `to` swapped, which keeps them in opposite phase.
            float share = .5f - .5f * std::cos(t * 2 * kPi);
            return Motion::Key{0, kBones[s.bone].place, Quat::euler({s.from + (s.to - s.from) * share, 0, 0})};
        });
    return made;
}

}  // namespace

Ref<Model> makeFigure() {
    auto model = New<Model>();
    model->parts.push_back({"Figure", -1, {}, {}, {1, 1, 1}, 0});
    Model::Surface surface{New<Mesh>(), {}, {std::begin(kMaterials), std::end(kMaterials)}};
    surface.mesh->name = "Body";
    for (int i = 0; i < Bones; ++i) {
        // Part 0 is the root, so bone i is part i + 1, and the parent -1 of the hips becomes 0.
        model->parts.push_back({kBones[i].name, kBones[i].parent + 1, kBones[i].place});
        surface.bones.push_back(i + 1);
        // Takes a vertex from the figure's space into the bone's. Without turns at rest, moving it
        // back by the bone's place is all it needs.
        surface.mesh->binds.push_back({{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, -placeOf(i)});
    }
    shape(*surface.mesh);
    model->surfaces.push_back(surface);
    model->motions.push_back(swing("idle", 2.4f, .004f, {{ArmL, 4, -4}, {ArmR, -4, 4}, {ForearmL, -12, -18}, {ForearmR, -18, -12}}));
    model->motions.push_back(swing("run", .7f, .05f, {{LegL, -55, 30}, {LegR, 30, -55}, {ShinL, 20, 85}, {ShinR, 85, 20}, {ArmL, 45, -50}, {ArmR, -50, 45}, {ForearmL, -80, -95}, {ForearmR, -95, -80}}));
    return model;
}

// 105 by 68 metres, the goals at both ends of z.
Ref<Model> makePitch() {
    auto model = New<Model>();
    model->parts.push_back({"Pitch", -1, {}, {}, {1, 1, 1}, 0});
    auto mesh = New<Mesh>();
    mesh->name = "Grass";
    // Needs x0 < x1 and z0 < z1: with one pair swapped, the triangles would wind the other way and
    // face down.
    auto sheet = [&](float x0, float z0, float x1, float z1, float y) {
        auto first = uint32_t(mesh->vertices.size());
        for (auto [x, z] : {std::pair{x0, z0}, std::pair{x0, z1}, std::pair{x1, z1}, std::pair{x1, z0}})
            mesh->vertices.push_back({{x, y, z}, {0, 1, 0}, {(x + 40) / 80, (z + 60) / 120}});
        mesh->indices.insert(mesh->indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    };
    // Whatever `draw` adds to the indices becomes one part, so the order of these calls must match
    // the material names below.
    auto part = [&](auto draw) {
        auto first = int(mesh->indices.size());
        draw();
        mesh->parts.push_back({first, int(mesh->indices.size()) - first});
    };
    constexpr float kLine = .06f, kHalfLong = 52.5f, kHalfWide = 34, kUp = .01f;
    // kLine is half the width, so lines are 12 cm wide and overlap at corners. kUp lifts them 1
    // cm, or they would flicker against the grass.
    auto line = [&](float x0, float z0, float x1, float z1) { sheet(x0 - kLine, z0 - kLine, x1 + kLine, z1 + kLine, kUp); };
    auto box = [&](float wide, float deep, float side) {
        // `side` is -1 or 1. For the big box at side -1, `end` is -52.5 and `in` -36; at side 1
        // `in` is the smaller one, hence min and max.
        float end = kHalfLong * side, in = end - deep * side;
        line(-wide, std::min(end, in), -wide, std::max(end, in));
        line(wide, std::min(end, in), wide, std::max(end, in));
        line(-wide, in, wide, in);
    };
    part([&] { for (int i = 0; i < 12; i += 2) sheet(-40, -60 + float(i) * 10, 40, -50 + float(i) * 10, 0); });
    part([&] { for (int i = 1; i < 12; i += 2) sheet(-40, -60 + float(i) * 10, 40, -50 + float(i) * 10, 0); });
    part([&] {
        line(-kHalfWide, -kHalfLong, -kHalfWide, kHalfLong);
        line(kHalfWide, -kHalfLong, kHalfWide, kHalfLong);
        for (float z : {-kHalfLong, 0.f, kHalfLong}) line(-kHalfWide, z, kHalfWide, z);
        for (float side : {-1.f, 1.f}) box(20.16f, 16.5f, side), box(9.16f, 5.5f, side);
        // The centre circle is dotted: 72 squares, one every 5 degrees, about 80 cm apart.
        for (int i = 0; i < 72; ++i) {
            float a = float(i) / 36 * kPi;
            sheet(std::sin(a) * 9.15f - .12f, std::cos(a) * 9.15f - .12f, std::sin(a) * 9.15f + .12f, std::cos(a) * 9.15f + .12f, kUp);
        }
    });
    model->surfaces.push_back({mesh, {}, {"grass", "grass dark", "lines"}});
    return model;
}

}  // namespace sandbox
