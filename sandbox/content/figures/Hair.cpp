// Hair: a cap over the skull, cut free of the face, and what each style adds to it.
#include "sandbox/content/figures/People.h"

#include <numbers>

namespace content {
namespace {

constexpr Vec3 kCrown = {0, .232f, -.045f};

// From the crown, hair falls to all sides: the angle tells which strand it is, the distance how far along.
Vec2 strand(Vec3 p) {
    Vec3 d = p - kCrown;
    return {std::atan2(d.x, d.z) / (2 * std::numbers::pi_v<float>), Vec2{d.x, d.z}.length() + std::max(0.f, -d.y) * .8f};
}

struct Style {
    float top, sides;      // how thick it lies
    float line = 0;        // how far the brow is free, from low to high
    float locks = .0015f;  // how deep they are parted
    void (*more)(Clay& hair) = nullptr;
    bool overEars = false;
    float bangs = 0;  // how far they hang over the brow
    float sweep = 0;  // to one side
};

// Locks that lie on the brow.
void addBangs(Clay& c, const Style& s) {
    auto on = [](float x, float y, float up) {
        float a = x / .0755f;
        float b = (y - .146f) / .093f;
        return Vec3(x, y, -.014f + .098f * std::sqrt(std::max(.05f, 1 - a * a - b * b)) + up);
    };
    for (int i = -2; i <= 2; ++i) {
        float x = float(i) * .024f;
        c.on(0, .012f).limb(on(x * .7f - s.sweep * .5f, .205f, -.002f), .023f,
            on(x + s.sweep * .5f, .184f - s.bangs - std::fabs(x) * .15f, .001f), .009f);
    }
}

Clay cap(const Style& s) {
    Clay c;
    c.finish = [depth = s.locks](Vec3 p, float d) {
        auto [turn, along] = strand(p);
        turn *= 2 * std::numbers::pi_v<float>;
        return d + depth * ramp(.01f, .07f, along) * .7f * std::sin(turn * 9 + along * 14);
    };
    c.on(0, .02f).ball({0, .146f + s.top * .35f, -.014f}, {.0755f + s.sides, .093f + s.top, .098f + s.sides});
    c.on(0, .03f).ball({0, .09f, -.04f}, {.053f + s.sides, .068f, .056f + s.sides});  // down to the nape
    c.on(0, .012f).limb({.062f, .14f, .028f}, .01f + s.sides * .5f, {.0655f, .092f, .022f}, .0045f + s.sides * .5f).twice();
    if (s.more) s.more(c);
    c.on(0, .012f).ball({0, .078f + s.line * .012f, .092f}, {.0655f, .094f, .066f}).carve();  // the face
    if (s.bangs > 0) addBangs(c, s);
    if (s.overEars) return c.on(0, .02f).limb({.074f, .12f, -.012f}, .017f, {.074f, .06f, -.014f}, .016f).twice();
    c.on(0, .008f).ball({.083f, .088f, -.006f}, {.02f, .036f, .026f}).twice().carve();
    c.on(0, .01f).block({0, -.03f, .02f}, {.2f, .06f, .09f}, .01f).carve();
    return c;
}

void quiff(Clay& c) {
    c.on(0, .03f).ball({.012f, .214f, .05f}, {.05f, .026f, .042f}, {-12, 0, 8});
    c.ball({.0f, .214f, -.01f}, {.058f, .03f, .064f});
}
void parted(Clay& c) {
    c.on(0, .03f).ball({-.018f, .212f, .03f}, {.058f, .028f, .06f}, {0, 20, 14});
    c.ball({.045f, .205f, .03f}, {.028f, .026f, .05f}, {0, -12, -35});
    c.on(0, .008f).limb({.03f, .25f, .08f}, .004f, {.025f, .26f, -.04f}, .004f).carve();
}
void spikes(Clay& c) {
    Dice dice("spikes");
    for (int i = 0; i < 26; ++i) {
        float turn = dice.between(0, 6.28f);
        float far = dice.between(0, .062f);
        Vec3 root = {std::sin(turn) * far, .215f - far * .35f, std::cos(turn) * far - .01f};
        Vec3 out = unit(root - Vec3(0, .1f, -.02f));
        c.on(0, .012f).limb(root, .014f, root + out * .034f + Vec3(0, .006f, .008f), .002f);
    }
}
void fringe(Clay& c) {
    for (float x : {-.045f, -.022f, .002f, .026f, .047f})
        c.on(0, .014f).limb({x * .7f, .212f, .04f}, .02f, {x * 1.15f + .008f, .168f, .083f - std::fabs(x) * .45f}, .010f, .8f);
    c.on(0, .03f).ball({0, .2f, -.012f}, {.066f, .046f, .088f});
}
void curtains(Clay& c) {
    for (int i = 0; i < 3; ++i) {
        float back = float(i) * .028f;
        c.on(0, .018f)
            .limb({.012f, .243f - back * .1f, .045f - back}, .02f, {.078f, .15f - back * .6f, .03f - back}, .014f)
            .twice();
    }
}
void mop(Clay& c) {
    Dice dice("curls");
    for (int i = 0; i < 150; ++i) {
        float turn = dice.between(0, 6.28f);
        float up = dice.between(-.35f, 1);
        float flat = std::sqrt(1 - up * up);
        Vec3 p = Vec3(0, .15f, -.018f) + Vec3(std::sin(turn) * flat * .085f, up * .1f, std::cos(turn) * flat * .105f);
        c.on(0, .008f).ball(p, {.0165f, .0165f, .0165f});
    }
}
void crest(Clay& c) {
    for (int i = 0; i < 7; ++i) {
        float z = .07f - float(i) * .026f;
        c.on(0, .02f).ball({0, .238f - std::pow(z + .02f, 2.f) * 5.5f, z}, {.017f, .03f, .02f}, {-15, 0, 0});
    }
}
void bun(Clay& c) { c.on(0, .012f).ball({0, .225f, -.098f}, {.03f, .028f, .028f}); }
void tail(Clay& c) {
    c.on(0, .014f).ball({0, .19f, -.118f}, {.02f, .02f, .02f});
    c.limb({0, .19f, -.128f}, .022f, {0, .11f, -.155f}, .028f, .8f)
        .limb({0, .11f, -.155f}, .028f, {.008f, -.01f, -.14f}, .010f, .8f);
    c.on(0, .03f).ball({0, .19f, -.012f}, {.074f, .06f, .096f});
}
void bob(Clay& c) {
    for (int i = 0; i < 6; ++i) {
        float back = float(i) * .024f;
        float in = std::max(0.f, back - .06f) * .45f;
        c.on(0, .02f).limb({.052f - in, .19f, .03f - back}, .025f, {.07f - in, .04f, .036f - back}, .013f).twice();
    }
    c.limb({0, .16f, -.085f}, .04f, {0, .045f, -.078f}, .03f);
    c.on(0, .035f).ball({0, .188f, -.012f}, {.078f, .064f, .1f});
}
void flowing(Clay& c) {
    bob(c);
    for (int i = 0; i < 4; ++i) {
        float back = float(i) * .024f;
        c.on(0, .02f)
            .limb({.07f - back * .3f, .06f, .0f - back}, .017f, {.072f - back * .5f, -.1f, .012f - back * 1.1f}, .009f)
            .twice();
    }
}
void receding(Clay& c) { c.on(0, .03f).ball({0, .235f, .03f}, {.05f, .06f, .09f}).carve(); }

const Style kStyles[] = {
    {.0035f, .003f, 1, 0},  // shaved
    {.009f, .004f, 1},      // short
    {.009f, .005f, 1, .0018f, quiff},
    {.011f, .007f, 1, .0015f, parted},
    {.008f, .005f, 1, .001f, spikes},
    {.011f, .009f, .4f, .0018f, fringe, false, .026f, .014f},
    {.012f, .009f, 1, .002f, curtains},
    {.012f, .01f, 1, 0, mop},
    {.004f, .0032f, 1, .0012f, crest},
    {.007f, .005f, 1.1f, .0016f, bun},
    {.005f, .006f, 1.6f, .0015f, receding},
    {.01f, .009f, .4f, .0016f, tail, false, .02f, .03f},
    {.01f, .01f, .4f, .0018f, bob, true, .034f},
    {.01f, .01f, .4f, .0018f, flowing, true, .012f, -.036f},
};
static_assert(std::size(kStyles) == kHairStyles);

}  // namespace

Ref<engine::Model> makeHair(int style, const String& name, int levels) {
    const Style& s = kStyles[size_t(style % kHairStyles)];
    auto model = New<engine::Model>();
    model->parts.push_back({name});
    auto material = New<Material>();
    material->name = "mat_hair";
    material->shader = "Palvo/Hair";
    material->SetColor("_BaseColor", Color::hex(0x3A2A20));
    model->materials.push_back(material);

    Clay clay = cap(s);
    constexpr float kCells[] = {.0085f, .013f, .021f, .033f};
    for (int level = 0; level < levels; ++level) {
        auto mesh = New<engine::Mesh>();
        Sculptor sculptor(*mesh, 1);
        Dress dress;
        dress.around = &clay;
        dress.uv = [](Vec3, int) { return Vec2(); };
        sculptor.cover(clay, {{-.15f, -.14f, -.2f}, {.15f, .31f, .15f}, kCells[level]}, dress);
        sculptor.finish();
        model->surfaces.push_back({mesh, {}, {0}});
        model->parts.push_back(
            {Format::text("hair_LOD{0}", level), 0, kSkeleton[Head].place - kSkeleton[Spine1].place, {}, {1, 1, 1}, level});
    }
    return model;
}

}  // namespace content
