// Hair: a cap over the skull, cut free of the face, and what each style adds to it.
#include "sandbox/content/figures/People.h"

#include <numbers>
#include <span>

namespace content {
namespace {

constexpr Vec3 kCrown = {0, .232f, -.045f};

// From the crown, hair falls to all sides: the angle tells which strand it is, the distance how far along.
Vec2 strand(Vec3 p) {
    Vec3 d = p - kCrown;
    return {std::atan2(d.x, d.z) / (2 * std::numbers::pi_v<float>), Vec2{d.x, d.z}.length() + std::max(0.f, -d.y) * .8f};
}

constexpr Color kSheen = Color::hex(0xB0A08C), kDepth = Color::hex(0x120A08);
Vec3 between(Vec3 a, Vec3 b, float share) { return a + (b - a) * share; }

constexpr float kLongest = .3f;  // strands, metres

struct Style {
    float top, sides;      // how thick it lies
    float line = 0;        // how far the brow is free, from low to high
    float locks = .0015f;  // how deep they are parted
    void (*more)(Clay& hair) = nullptr;
    float bangs = 0;                      // how far they hang over the brow
    float sweep = 0;                      // to one side
    void (*falls)(Clay& hair) = nullptr;  // over the ears: its own shape below the brow
};

// On the brow, or so far in front of it.
Vec3 onBrow(float x, float y, float before) {
    float a = x / .0755f, b = (y - .146f) / .093f;
    return {x, y, -.014f + .098f * std::sqrt(std::max(.05f, 1 - a * a - b * b)) + before};
}

// Locks that lie on the brow, each with a tip of its own.
void addBangs(Clay& c, const Style& s) {
    constexpr float kLonger[] = {.004f, -.003f, .005f, -.002f, .004f, -.004f, .002f};
    for (int i = -3; i <= 3; ++i) {
        float x = float(i) * .0165f, end = .184f - s.bangs - std::fabs(x) * .12f - kLonger[i + 3];
        Vec3 root = onBrow(x * .75f - s.sweep * .5f, .212f, -.002f), tip = onBrow(x + s.sweep * .5f, end, .002f);
        c.on(0, .016f).limb(root, .019f, between(root, tip, .6f) + Vec3(0, 0, .004f), .0125f);
        c.on(0, .005f).limb(between(root, tip, .6f) + Vec3(0, 0, .004f), .0125f, tip, .0035f);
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
    if (!s.falls)
        c.on(0, .012f).limb({.062f, .14f, .028f}, .01f + s.sides * .5f, {.0655f, .092f, .022f}, .0045f + s.sides * .5f).twice();
    if (s.more) s.more(c);
    if (s.falls) {
        s.falls(c);
        if (s.bangs > 0) addBangs(c, s);
        return c;
    }
    c.on(0, .012f).ball({0, .078f + s.line * .012f, .092f}, {.0655f, .094f, .066f}).carve();  // the face
    if (s.bangs > 0) addBangs(c, s);
    c.on(0, .008f).ball({.083f, .088f, -.006f}, {.02f, .036f, .026f}).twice().carve();  // the ears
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
        float turn = dice.between(0, 6.28f), far = dice.between(0, .062f);
        Vec3 root = {std::sin(turn) * far, .215f - far * .35f, std::cos(turn) * far - .01f},
             out = unit(root - Vec3(0, .1f, -.02f));
        c.on(0, .012f).limb(root, .014f, root + out * .034f + Vec3(0, .006f, .008f), .002f);
    }
}

void fringe(Clay& c) { c.on(0, .03f).ball({0, .2f, -.012f}, {.066f, .046f, .088f}); }

// Parted in the middle, down to the neck.
void curtains(Clay& c) {
    c.on(0, .02f).ball({.03f, .196f, .0f}, {.052f, .05f, .09f}).twice();
    c.on(0, .03f).ball({0, .085f, -.045f}, {.082f, .095f, .07f});
    c.on(0, .006f).ball({0, .088f, .085f}, {.054f, .1f, .078f}).carve();
    c.on(0, .012f).ball({0, .0f, .03f}, {.062f, .07f, .08f}).carve();
    for (int i = 0; i < 3; ++i) {
        float back = float(i) * .012f;
        Vec3 brow = {.05f + back * .8f, .172f - back, .062f - back * 1.5f};
        c.on(0, .006f).limb({.008f, .232f, .045f - back}, .012f, brow, .0145f).twice();
        c.limb(brow, .0145f, {.078f, .075f - back * .5f, .028f - back * 1.6f}, .0045f).twice();
    }
}

void mop(Clay& c) {
    Dice dice("curls");
    for (int i = 0; i < 150; ++i) {
        float turn = dice.between(0, 6.28f), up = dice.between(-.35f, 1);
        float flat = std::sqrt(1 - up * up);
        Vec3 p = Vec3(0, .15f, -.018f) + Vec3(std::sin(turn) * flat * .085f, up * .1f, std::cos(turn) * flat * .105f);
        c.on(0, .008f).ball(p, {.0165f, .0165f, .0165f});
    }
}

void crest(Clay& c) {
    for (int i = 0; i < 9; ++i) {
        float z = .078f - float(i) * .022f;
        c.on(0, .008f).limb({0, .2f - z * z * 5, z}, .028f, {0, .262f - std::pow(z + .01f, 2.f) * 5.5f, z - .012f}, .023f);
    }
}

void bun(Clay& c) {
    c.on(0, .006f).ball({0, .262f, -.05f}, {.033f, .028f, .033f});
    c.on(0, .01f).ball({0, .238f, -.045f}, {.024f, .012f, .024f});
}

// High at the back, and swinging out to one side.
void tail(Clay& c) {
    c.on(0, .03f).ball({0, .19f, -.012f}, {.074f, .06f, .096f});
    c.on(0, .008f).ball({0, .225f, -.108f}, {.021f, .021f, .021f});
    c.on(0, .014f).limb({0, .23f, -.12f}, .022f, {.05f, .2f, -.165f}, .032f);
    c.limb({.05f, .2f, -.165f}, .032f, {.085f, .08f, -.16f}, .026f)
        .limb({.085f, .08f, -.16f}, .026f, {.075f, -.02f, -.13f}, .004f);
}

// Down to the chin and a little inwards. Its edge is made of tips.
void bob(Clay& c) {
    c.on(0, .03f).ball({0, .16f, -.014f}, {.083f, .087f, .105f});
    c.on(0, .04f).ball({0, .075f, -.018f}, {.084f, .07f, .086f});
    c.on(0, .012f).ball({0, .068f, .088f}, {.057f, .105f, .07f}).carve();  // the face
    c.on(0, .012f).ball({0, -.01f, .0f}, {.062f, .075f, .066f}).carve();   // the neck
    for (int i = 0; i < 7; ++i) {
        float turn = .62f + float(i) * .4f, out = std::sin(turn), ahead = std::cos(turn);
        Vec3 high = {.077f * out, .06f, -.018f + .08f * ahead}, tip = {.066f * out, i % 2 ? .0f : .008f, -.016f + .068f * ahead};
        c.on(0, .005f).limb(high, .0135f, tip, .004f).twice();
    }
}

// Over the shoulders, in locks that end one by one.
void flowing(Clay& c) {
    c.on(0, .03f).ball({0, .16f, -.014f}, {.082f, .086f, .104f});
    c.on(0, .03f).ball({0, .07f, -.05f}, {.084f, .11f, .062f});
    c.on(0, .012f).ball({0, .068f, .09f}, {.057f, .108f, .072f}).carve();
    c.on(0, .012f).ball({0, -.02f, .012f}, {.06f, .085f, .064f}).carve();
    for (int i = 0; i < 6; ++i) {
        float turn = .75f + float(i) * .46f, out = std::sin(turn), ahead = std::cos(turn), longer = i % 2 ? .02f : 0;
        Vec3 high = {.078f * out, .11f, -.02f + .078f * ahead}, low = {.084f * out, .0f, -.034f + .07f * ahead};
        c.on(0, .006f).limb(high, .016f, low, .0175f).twice();
        c.limb(low, .0175f, {.072f * out, -.095f - longer, -.04f + .06f * ahead}, .0035f).twice();
    }
}

void receding(Clay& c) { c.on(0, .03f).ball({0, .235f, .03f}, {.05f, .06f, .09f}).carve(); }

const Style kStyles[] = {
    {.0035f, .003f, 1, 0},  // shaved
    {.009f, .004f, 1},      // short
    {.009f, .005f, 1, .0018f, quiff},
    {.011f, .007f, 1, .0015f, parted},
    {.008f, .005f, 1, .001f, spikes},
    {.011f, .009f, .4f, .0018f, fringe, .026f, .014f},
    {.008f, .006f, 1, .0018f, nullptr, 0, 0, curtains},
    {.012f, .01f, 1, 0, mop},
    {.0035f, .003f, 1, .0005f, crest},
    {.007f, .005f, 1.1f, .0016f, bun},
    {.005f, .006f, 1.6f, .0015f, receding},
    {.01f, .009f, .4f, .0016f, tail, .022f, .03f},
    {.01f, .008f, .4f, .0012f, nullptr, .028f, .018f, bob},
    {.01f, .008f, .4f, .0014f, nullptr, .016f, -.036f, flowing},
};
static_assert(std::size(kStyles) == kHairStyles);

Vec2 onStrands(Vec3 place, int side) {
    auto [turn, along] = strand(place);
    if (side && turn * (side - 1.5f) < 0) turn -= std::copysign(1.f, turn);  // a face at the back that reaches over the middle
    return {turn + .5f, 1 - along / kLongest};
}

}  // namespace

void paintStrands(Brush& brush) {
    brush.rect(0, 0, 1, 1).fill({0, 0, 0, 1});
    Dice dice("strands");
    auto strand = [&](float x, float top, float bottom, float wide, Color color) {
        float middle = std::lerp(top, bottom, dice.between(.3f, .6f));
        for (float round : {-1.f, 0.f, 1.f})
            brush
                .polygon(
                    {{x + round, top}, {x + round + wide, middle}, {x + round + wide * .3f, bottom}, {x + round - wide, middle}})
                .fill(color);
    };
    float tall = brush.height();
    constexpr int kDark = 70, kBright = 46;
    for (int i = 0; i < kDark; ++i) {
        float top = dice.between(.05f, .6f) * tall;
        strand(dice.between(0, 1), top, top + dice.between(.2f, .5f) * tall, .0035f, {0, 1, 0, .5f});
    }
    // Together they are a ring of light around the head.
    for (int i = 0; i < kBright; ++i)
        strand((float(i) + dice.between(0, .5f)) / kBright, dice.between(.2f, .26f) * tall, dice.between(.36f, .46f) * tall,
            .0085f, {1, 0, 0, dice.between(.25f, .6f)});
}

Color strandColor(Color hair, Color paint) { return mixed(mixed(hair, kSheen, paint.r), kDepth, paint.g); }

Ref<engine::Model> makeHair(int style, const String& name, const Ref<engine::Texture>& strands, Fineness fineness, float looser) {
    Style s = kStyles[size_t(style % kHairStyles)];
    s.top += looser;
    s.sides += looser;
    auto model = New<engine::Model>();
    model->parts.push_back({name});
    auto material = New<Material>();
    material->name = "mat_hair";
    material->shader = "Palvo/Hair";
    material->SetColor("_BaseColor", Color::hex(0x3A2A20));
    material->SetColor("_RColor", kSheen);
    material->SetColor("_GColor", kDepth);
    material->SetTexture("_MainTex", strands);
    model->materials.push_back(material);

    Clay clay = cap(s);
    constexpr float kLevels[] = {.0085f, .013f, .021f, .033f}, kPortrait[] = {.005f};
    auto cells = fineness == Fineness::Levels ? std::span<const float>(kLevels) : kPortrait;
    for (int level = 0; level < int(cells.size()); ++level) {
        auto mesh = New<engine::Mesh>();
        Sculptor sculptor(*mesh, 1);
        Dress dress;
        dress.around = &clay;
        dress.sheet = [](Vec3 place, Vec3) { return place.z > kCrown.z ? 0 : place.x < 0 ? 1 : 2; };
        dress.uv = onStrands;
        sculptor.cover(clay, {{-.15f, -.14f, -.2f}, {.15f, .31f, .15f}, cells[size_t(level)]}, dress);
        sculptor.finish();
        model->surfaces.push_back({mesh, {}, {0}});
        model->parts.push_back(
            {Format::text("hair_LOD{0}", level), 0, kSkeleton[Head].place - kSkeleton[Spine1].place, {}, {1, 1, 1}, level});
    }
    return model;
}

}  // namespace content
