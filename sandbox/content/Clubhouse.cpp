// What is seen from the terrace of a clubhouse: the stadium, at noon, in the evening or at night.
#include "sandbox/content/Painters.h"

namespace content {
namespace {

struct Light {
    Color top, horizon, glow, grass;
    Color veil;  // is laid over the whole picture
    bool isLit;  // whether lamps and windows shine
};
constexpr Light kNoon = {
    .top = Color::hex(0x2F8FE0),
    .horizon = Color::hex(0xE4F4FF),
    .glow = Color::hex(0xFFF7D6),
    .grass = Color::hex(0x4DB56A),
    .veil = {0, 0, 0, 0},
    .isLit = false,
};
constexpr Light kEvening = {
    .top = Color::hex(0x3D6FC4),
    .horizon = Color::hex(0xFFD9A8),
    .glow = Color::hex(0xFFE9A8),
    .grass = Color::hex(0x53A85E),
    .veil = Color::hex(0xFF9A3C, .10f),
    .isLit = false,
};
constexpr Light kNight = {
    .top = Color::hex(0x14255E),
    .horizon = Color::hex(0x7A5FB5),
    .glow = Color::hex(0xFFC4D8),
    .grass = Color::hex(0x2E7F55),
    .veil = Color::hex(0x1A1F55, .28f),
    .isLit = true,
};

// Each cloud has a place, counted from the left edge of the screen.
void clouds(Brush& b, Dice& dice, int first, int count) {
    for (int i = first; i < first + count; ++i) {
        float x = .28f * float(i) + dice.between(-.08f, .02f);
        float y = dice.between(.2f, .52f);
        float size = dice.between(.03f, .06f);
        for (int puff = 0; puff < 5; ++puff)
            b.circle(x + size * 1.1f * float(puff), y - size * .5f * float(puff % 3), size * (puff % 2 ? 1 : .75f));
        b.fill({1, 1, 1, .55f}, {1, 1, 1, .12f});
    }
}

void skyline(Brush& b, Dice& dice, float from, float to, float foot, Color color) {
    for (float x = from; x < to; x += .055f) b.rect(x, foot - dice.between(.03f, .15f), .045f, .2f, .004f);
    b.fill(color);
}

// A bowl with its lamps and flags, in the colour of the club.
void arena(Brush& b, float foot, Color color, bool isLit) {
    auto at = [&](float up) { return foot - up; };  // pictures count downwards

    // Four masts with eight lamps each.
    for (float x : {.07f, .29f, .71f, .93f}) {
        b.rect(x - .005f, at(.47f), .01f, .4f).fill(Color::hex(0xAEB9C9), Color::hex(0x7C899C));
        b.rect(x - .045f, at(.5f), .09f, .055f, .008f).fill(Color::hex(0xE8EEF6), Color::hex(0xB9C5D6));
        for (int i = 0; i < 8; ++i) b.circle(x - .033f + .022f * float(i % 4), at(.485f) + .024f * float(i / 4), .008f);
        b.fill(isLit ? Color::hex(0xFFF6C8) : kWhite);
        if (isLit) b.circle(x, at(.475f), .16f).glow(Color::hex(0xFFF6C8, .7f));
    }

    // The outer wall, and the band of colour round it.
    b.curve({{-.06f, at(0)}, {-.1f, at(.22f)}, {.12f, at(.33f)}, {.5f, at(.33f)}, {.88f, at(.33f)}, {1.1f, at(.22f)},
                {1.06f, at(0)}, {.7f, at(-.02f)}, {.3f, at(-.02f)}, {-.06f, at(0)}})
        .fill(Color::hex(0xF7FAFD), Color::hex(0xB4C1D2));
    b.curve({{-.04f, at(.11f)}, {-.04f, at(.2f)}, {.16f, at(.27f)}, {.5f, at(.27f)}, {.84f, at(.27f)}, {1.04f, at(.2f)},
                {1.04f, at(.11f)}, {.8f, at(.19f)}, {.2f, at(.19f)}, {-.04f, at(.11f)}})
        .fill(light(color, .18f), dark(color, .12f));

    // Windows, lower towards the sides.
    for (int i = 0; i < 17; ++i) {
        float x = .02f + .06f * float(i);
        float rise = .085f - .25f * (x - .5f) * (x - .5f);
        b.rect(x - .017f, at(rise + .055f), .034f, rise + .03f, .012f);
    }
    b.fill(isLit ? Color::hex(0xFFE9A6, .95f) : Color::hex(0x5B7FAE, .85f));

    // Flags on the roof.
    for (int i = 0; i < 7; ++i) {
        float x = .14f + .12f * float(i);
        float roof = .33f - .22f * (x - .5f) * (x - .5f);
        b.rect(x - .002f, at(roof + .08f), .004f, .09f).fill(Color::hex(0x8C98AA));
        b.polygon({{x, at(roof + .08f)}, {x + .05f, at(roof + .065f)}, {x, at(roof + .045f)}}).fill(i % 2 ? kWhite : color);
    }
}

void lawn(Brush& b, float top, Color grass) {
    constexpr int kStripes = 14;   // light and dark ones
    constexpr float kFar = 1.5f;   // their width together at the upper end of the lawn
    constexpr float kNear = 4.5f;  // and at the foot of the picture
    float h = b.height();
    b.band(top, h - top).fill(grass, dark(grass, .35f));
    for (int i = -kStripes; i < 2 * kStripes; i += 2) {  // those beside the kStripes are for wide windows
        auto x = [&](int stripe, float width) { return .5f + (float(stripe) - kStripes / 2.f) / kStripes * width; };
        b.polygon({{x(i, kFar), top}, {x(i + 1, kFar), top}, {x(i + 1, kNear), h}, {x(i, kNear), h}}).fill({1, 1, 1, .09f});
    }

    // The centre circle and the halfway line.
    b.curve({{.18f, top + .2f}, {.18f, top + .13f}, {.82f, top + .13f}, {.82f, top + .2f}, {.82f, top + .28f}, {.18f, top + .28f},
                {.18f, top + .2f}})
        .stroke({1, 1, 1, .65f}, .008f);
    b.band(top + .2f, 0).stroke({1, 1, 1, .65f}, .008f);
}

// The terrace that one stands on, behind its glass.
void terrace(Brush& b, float top, Color color) {
    float h = b.height();
    float floor = top + .3f;

    // The glass, with slanted reflections.
    b.band(top, .3f).fill({1, 1, 1, .30f}, {1, 1, 1, .10f});
    for (int i = -4; i < 8; ++i)
        b.polygon({{.02f + .25f * float(i), floor}, {.12f + .25f * float(i), top}, {.16f + .25f * float(i), top},
            {.06f + .25f * float(i), floor}});
    b.fill({1, 1, 1, .16f});

    // The posts and the handrail.
    for (int i = -3; i < 8; ++i) b.rect(.25f * float(i) - .006f, top, .012f, .3f);
    b.fill(Color::hex(0xDCE4EE), Color::hex(0x9AA8BA));
    b.band(top - .014f, .028f).fill(kWhite, Color::hex(0xAFBCCC));

    // Planks, which run towards the stadium.
    b.band(floor, h - floor).fill(Color::hex(0xD9A873), Color::hex(0x8A5A33));
    for (int i = -6; i <= 18; ++i) {
        float side = float(i) / 6 - 1;
        float far = .5f + side * .8f;
        float near = .5f + side * 1.7f;
        b.polygon({{far, floor}, {far + .003f, floor}, {near + .008f, h}, {near, h}});
    }
    b.fill(Color::hex(0x5A3A20, .35f));
    b.band(floor, .012f).fill(dark(color, .2f));
}

}  // namespace

void clubhouse(Brush& b, Dice& dice, std::string_view name) {
    constexpr const Light* kByLevel[] = {&kNight, &kNoon, &kEvening};  // levels count from 1: the third has the night
    int level = numberIn(name);
    const Light& day = *kByLevel[size_t(level) % std::size(kByLevel)];
    Color color = kStrong[size_t(level) % std::size(kStrong)];
    float h = b.height();
    float horizon = h * .51f;

    b.band(0, horizon + .1f).fill(day.top, day.horizon);
    b.circle(.8f, horizon - .45f, .7f).glow({day.glow.r, day.glow.g, day.glow.b, .8f});
    clouds(b, dice, 0, 4);
    Color far = mixed(day.horizon, day.top, .35f);
    skyline(b, dice, -.02f, 1, horizon, far);

    // Both sides, for wide windows. They have dice of their own, so that the middle is the same in a picture without them.
    Dice sideDice("clubhouse");
    clouds(b, sideDice, -3, 2);
    clouds(b, sideDice, 5, 2);
    skyline(b, sideDice, b.left(), -.04f, horizon, far);
    skyline(b, sideDice, 1.025f, b.right(), horizon, far);

    arena(b, horizon + .02f, color, day.isLit);
    lawn(b, horizon, day.grass);
    terrace(b, h * .62f, color);
    b.band(0, h).fill(day.veil);
}

}  // namespace content
