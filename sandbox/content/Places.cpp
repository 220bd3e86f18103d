// Buildings, pitches and backgrounds. In a picture, x goes from 0 to 1; wide windows also show what lies beside it.
#include "engine/space/Vectors.h"
#include "matchcore/Pitch.h"
#include "sandbox/content/Painters.h"

namespace content {
namespace {

void backdrop(Brush& b, Color top, Color bottom) { b.band(0, b.height()).fill(top, bottom); }

// Rows of people, from far above.
void crowd(Brush& b, Dice& dice, float top, float bottom) {
    // Here and below, the sides have dice of their own: so the middle is the same in a picture without sides.
    Dice sideDice("crowd");
    auto row = [&](Dice& ownDice, float from, float to, float y) {
        for (float x = from + ownDice.between(0, .01f); x < to; x += .0125f) {
            bool isBright = ownDice.roll(3) == 0;  // as one person of three is
            Color color = isBright ? ownDice.pick(kStrong) : mixed(kNavy, kWhite, ownDice.between(.12f, .35f));
            b.circle(x, y, .0048f).fill({color.r, color.g, color.b, .75f});
        }
    };
    for (float y = top; y < bottom; y += .012f) {
        row(dice, 0, 1, y);
        row(sideDice, b.left(), 0, y);
        row(sideDice, 1, b.right(), y);
    }
}

void grass(Brush& b, float top) {
    float h = b.height();
    float middle = .5f;
    b.band(top, h - top).fill(Color::hex(0x2F8F4A), Color::hex(0x1C6B35));

    // Every other stripe is lighter. They count from the middle of the picture, to both sides.
    for (float stripe = -10; stripe < 10; stripe += 2) {
        constexpr float near = .325f;  // how wide a stripe is at the lower edge of the picture
        constexpr float far = .1375f;  // how wide it is at the upper end of the grass
        b.polygon({{middle + stripe * far, top}, {middle + (stripe + 1) * far, top}, {middle + (stripe + 1) * near, h},
                      {middle + stripe * near, h}})
            .fill({1, 1, 1, .06f});
    }
}

// Floodlights: two rows of four lamps.
void lamps(Brush& b, float x, float y) {
    b.circle(x, y, .3f).glow({.85f, .93f, 1, .55f});
    for (int i = 0; i < 8; ++i) b.circle(x + .03f * float(i % 4) - .045f, y + .03f * float(i / 4), .011f).fill(kWhite);
}

}  // namespace

// Behind pages on line-ups and training; matchPitch is the one on which a match is played.
void pitch(Brush& b, Dice&, std::string_view) {
    constexpr float m = .05f;  // the margin
    float h = b.height();
    backdrop(b, Color::hex(0x43A85F), Color::hex(0x2F8B4A));
    for (int i = 0; i < 12; i += 2) b.band(h / 12 * float(i), h / 12).fill({1, 1, 1, .06f});

    // The lines: the field with its halfway line and centre circle, then both penalty and goal areas. More fields lie beside it.
    for (float x : {0.f, -1.f, 1.f}) {
        b.rect(x + m, m, 1 - 2 * m, h - 2 * m)
            .rect(x + m, h / 2, 1 - 2 * m, 0)
            .circle(x + .5f, h / 2, .14f)
            .rect(x + .24f, m, .52f, .17f)
            .rect(x + .24f, h - m - .17f, .52f, .17f)
            .rect(x + .38f, m, .24f, .06f)
            .rect(x + .38f, h - m - .06f, .24f, .06f)
            .stroke({1, 1, 1, .75f}, .007f);
        b.circle(x + .5f, h / 2, .009f).fill(kWhite);
    }
}

void matchPitch(Brush& b, Dice&, std::string_view name) {
    using namespace Pitch;
    enum Mowing { Stripes, Checks, Rings };
    constexpr float kMargin = .05f;
    constexpr float kMetre = (.5f - kMargin) / PALVO_PITCH_X;  // PALVO_PITCH_X is half the width of the pitch
    constexpr Color kMown = {1, 1, 1, .06f};
    int look = numberIn(name) - 1;  // three ways of mowing by day, and the same in the evening
    auto mowing = Mowing(look % 3);
    float h = b.height();
    float middle = h / 2;
    float dusk = look < 3 ? 0 : .25f;

    backdrop(b, dark(Color::hex(0x43A85F), dusk), dark(Color::hex(0x2F8B4A), dusk));
    for (float band = 0; band < 12; band += 2) {
        constexpr float kRing = .08f;  // the width of a ring, and the radius of the circle that the first one leaves free
        if (mowing == Rings) b.circle(.5f, middle, (band + 1.5f) * kRing).stroke(kMown, kRing);
        else b.rect(0, h / 12 * band, 1, h / 12).fill(kMown);

        constexpr float kColumns = 8;  // fewer than bands, since the pitch is longer than wide
        if (mowing == Checks && band < kColumns) b.rect(band / kColumns, 0, 1 / kColumns, h).fill(kMown);
    }

    constexpr float kGoalDepth = 1.2f;
    // Adds a rectangle to the lines, in metres from the middle of the pitch: `x` to each side, and lengthwise from `from` to `to`.
    auto box = [&](float x, float from, float to) {
        b.rect(.5f - x * kMetre, middle + from * kMetre, 2 * x * kMetre, (to - from) * kMetre);
    };
    for (float end : {-1.f, 1.f}) {
        box(PALVO_PITCH_X, 0, end * PALVO_PITCH_Z);
        box(PALVO_PENALTY_AREA_X, end * PALVO_PENALTY_AREA_Z, end * PALVO_PITCH_Z);
        box(PALVO_GOAL_AREA_X, end * PALVO_GOAL_AREA_Z, end * PALVO_PITCH_Z);
        box(PALVO_GOAL_MOUTH_X, end * PALVO_PITCH_Z, end * (PALVO_PITCH_Z + kGoalDepth));
    }
    b.circle(.5f, middle, kCircleRadius * kMetre);

    // Of the circles round the penalty spots, only what lies outside the penalty areas is drawn. This is half of it, in degrees.
    float halfArc = std::acos((PALVO_PENALTY_SPOT_Z - PALVO_PENALTY_AREA_Z) / kCircleRadius) * engine::kDegreesPerRadian;
    for (float end : {-1.f, 1.f}) {
        float inwards = -90 * end;  // degrees, from the spot towards the middle of the pitch
        b.arc(.5f, middle + end * PALVO_PENALTY_SPOT_Z * kMetre, kCircleRadius * kMetre, inwards - halfArc, inwards + halfArc);
    }
    b.stroke({1, 1, 1, .75f}, .007f);  // paints all lines at once

    for (float spot : {-1.f, 0.f, 1.f}) b.circle(.5f, middle + spot * PALVO_PENALTY_SPOT_Z * kMetre, .009f).fill(kWhite);
}

// A stadium at night, seen from its pitch.
void night(Brush& b, Dice& dice, std::string_view) {
    float h = b.height();
    Color color = dice.pick(kStrong);

    backdrop(b, Color::hex(0x07101F), mixed(Color::hex(0x1D3A66), color, .35f));

    // The stands with their crowd, and the boards before them with a row of stars.
    b.polygon({{b.left(), h * .3f}, {0, h * .3f}, {.5f, h * .35f}, {1, h * .3f}, {b.right(), h * .3f}, {b.right(), h * .62f},
                  {b.left(), h * .62f}})
        .fill(Color::hex(0x14223A), Color::hex(0x0D1729));
    crowd(b, dice, h * .36f, h * .58f);
    b.band(h * .585f, .05f).fill(light(color, .1f), dark(color, .2f));
    for (int i = -4; i < 9; ++i) b.star(.1f + .2f * float(i), h * .585f + .025f, .014f).fill({1, 1, 1, .9f});

    grass(b, h * .585f + .05f);
    // The far edge of the centre circle.
    b.curve({{-.1f, h * .8f}, {.2f, h * .74f}, {.8f, h * .74f}, {1.1f, h * .8f}, {.8f, h * .755f}, {.2f, h * .755f},
                {-.1f, h * .81f}})
        .fill({1, 1, 1, .45f});

    for (float x : {.14f, .5f, .86f, -.3f, 1.3f, -.66f, 1.66f}) lamps(b, x, h * .2f);

    // The grass in front lies in the dark.
    b.band(h * .8f, h * .2f).fill({0, 0, 0, 0}, {0, 0, 0, .45f});
}

void lockers(Brush& b, Dice& dice, std::string_view) {
    float h = b.height();
    Color color = dice.pick(kStrong);
    backdrop(b, Color::hex(0xDCE5F0), Color::hex(0xAEBCCD));

    // Lockers, each with a shirt in it. The picture itself begins with number 7; wide windows also show lower ones.
    for (int i = -4; i < 9; ++i) {
        float x = .03f + .192f * float(i);
        b.rect(x, h * .2f, .172f, h * .46f, .012f).fill(Color::hex(0xF8FAFD), Color::hex(0xC9D4E2));
        b.rect(x + .012f, h * .23f, .148f, h * .28f, .008f).fill(Color::hex(0x47566E), Color::hex(0x2A364A));
        b.rect(x + .05f, h * .29f, .072f, .13f, .015f).fill(light(color, .1f), dark(color, .15f));
        b.rect(x + .035f, h * .29f, .102f, .035f, .012f).fill(color);
        b.text(std::to_string(7 + i), x + .086f, h * .29f + .07f, .05f).fill(kWhite);
    }

    // A bench before them, the floor, and lamps at the ceiling.
    b.band(h * .64f, .045f).fill(Color::hex(0xC79356), Color::hex(0x8D6030));
    b.band(h * .7f, h * .3f).fill(Color::hex(0x7A8798), Color::hex(0x515C6B));
    for (int i = -4; i < 7; ++i) b.rect(.1f + .25f * float(i), h * .08f, .12f, .02f, .01f).fill(kWhite);
    b.circle(.5f, h * .08f, .6f).glow({1, 1, 1, .5f});
}

void office(Brush& b, Dice& dice, std::string_view) {
    float h = b.height();
    Color color = dice.pick(kStrong);
    backdrop(b, Color::hex(0x35445C), Color::hex(0x1E2A3D));

    // The town behind the windows, and their frames.
    Dice sideDice("town");
    for (int window : {0, -1, 1}) {
        Dice& ownDice = window ? sideDice : dice;
        float left = float(window) + .1f;
        b.rect(left, h * .14f, .8f, h * .36f, .02f).keepPath().fill(Color::hex(0x8EC5F2), Color::hex(0xE8F3FB));
        b.clip();
        for (int i = 0; i < 9; ++i) {
            float top = h * ownDice.between(.28f, .42f);
            float x = left - .02f + .1f * float(i);
            b.rect(x, top, .085f, h).fill(mixed(Color::hex(0x6E8FB4), kWhite, ownDice.between(0, .4f)));
        }
        b.rect(left, h * .45f, .8f, h).fill(Color::hex(0x4CA868));
        b.unclip();
        b.rect(left, h * .14f, .8f, h * .36f, .02f)
            .rect(left + .26f, h * .14f, .0f, h * .36f)
            .rect(left + .54f, h * .14f, 0, h * .36f)
            .stroke(Color::hex(0xE9EEF5), .014f);
    }

    // A desk with a pile of books and a cup on it.
    b.band(h * .66f, h * .34f).fill(Color::hex(0x7B4F2E), Color::hex(0x4A2D19));
    b.band(h * .66f, .018f).fill(Color::hex(0xB98356));
    const struct {
        float left, width;
        Color cover;
    } books[] = {{.08f, .16f, color}, {.096f, .14f, Color::hex(0xEBD9B0)}, {.083f, .15f, dark(color, .35f)}};
    constexpr float kThick = .028f;
    const Color paper = Color::hex(0xF7F3E8);
    float top = h * .66f;
    for (auto& book : books) {
        top -= kThick;
        b.rect(book.left, top, book.width, kThick, .006f).fill(light(book.cover, .15f), dark(book.cover, .15f));
        b.rect(book.left + .016f, top + kThick * .32f, book.width - .016f, kThick * .36f).fill(paper);
    }
    b.icon("trophy", .83f, h * .66f - .075f, .15f).fill(light(kGold, .35f), kGold);
    b.circle(.5f, h * .3f, .6f).glow({1, 1, 1, .22f});
}

void town(Brush& b, Dice& dice, std::string_view) {
    float h = b.height();
    backdrop(b, Color::hex(0x5FB4EE), Color::hex(0xDDF1FB));

    auto clouds = [&](Dice& ownDice, float from) {
        for (int i = 0; i < 5; ++i) {
            float x = from + ownDice.between(0, .9f);
            float y = h * ownDice.between(.06f, .26f);
            b.circle(x, y, .05f)
                .circle(x + .06f, y - .02f, .065f)
                .circle(x + .13f, y, .05f)
                .rect(x, y, .13f, .05f, .02f)
                .fill({1, 1, 1, .9f});
        }
    };

    // Houses, the larger the lower they stand, each with a tree.
    auto houses = [&](Dice& ownDice, float from) {
        for (int i = 0; i < 16; ++i) {
            float x = from + ownDice.between(0, .92f);
            float y = h * (.44f + .032f * float(i));
            float size = .05f + .005f * float(i);
            Color color = light(ownDice.pick(kStrong), .25f);
            b.rect(x, y, size, size * .8f, .006f).fill(kWhite, Color::hex(0xD5DEE8));
            b.polygon({{x - .008f, y}, {x + size / 2, y - size * .45f}, {x + size + .008f, y}}).fill(color);
            b.circle(x + size * 1.3f, y + size * .5f, size * .32f).fill(Color::hex(0x3E9B58), Color::hex(0x2B7A43));
        }
    };

    Dice sideDice("houses");
    clouds(sideDice, -1.1f);
    clouds(sideDice, 1.05f);
    clouds(dice, 0);

    // The hill, and the houses on it.
    b.curve({{-1, h * .4f}, {-.7f, h * .38f}, {-.3f, h * .5f}, {0, h * .42f}, {.3f, h * .34f}, {.5f, h * .44f}, {1, h * .36f},
                {1.3f, h * .4f}, {1.6f, h * .46f}, {2, h * .42f}, {2, h * .6f}, {2, h * .7f}, {2, h}, {1, h}, {0, h}, {-1, h}})
        .fill(Color::hex(0x8CCB8A), Color::hex(0x3F9A57));
    houses(sideDice, -1.15f);
    houses(sideDice, 1.05f);
    houses(dice, 0);
}

// Behind lists and windows: quiet.
void plain(Brush& b, Dice& dice, std::string_view) {
    float h = b.height();
    Color color = mixed(dice.pick(kStrong), kBlue, .5f);
    backdrop(b, mixed(color, Color::hex(0x1F4585), .6f), mixed(color, Color::hex(0x0E1B33), .85f));
    auto beam = [&](Dice& ownDice, float from, float to) {
        float x = ownDice.between(from, to);
        float width = ownDice.between(.05f, .3f);
        b.polygon({{x + .5f, 0}, {x + .5f + width, 0}, {x + width, h}, {x, h}}).fill({1, 1, 1, .05f});
    };
    Dice sideDice("light");
    for (int i = 0; i < 7; ++i) beam(dice, -.4f, .9f);
    for (int i = 0; i < 3; ++i) beam(sideDice, -1.4f, -.9f);
    for (int i = 0; i < 3; ++i) beam(sideDice, 1, 1.8f);
    b.circle(.82f, h * .88f, .42f).stroke({1, 1, 1, .12f}, .03f);
    b.icon("futbol-o", .82f, h * .88f, .7f).fill({1, 1, 1, .1f});
}

}  // namespace content
