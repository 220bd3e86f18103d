// The banners of gachas, and the desk on which drawn players are revealed.
#include "sandbox/content/Painters.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

// How the banner of a gacha looks.
struct Theme {
    int number;  // in the picture's name
    uint32_t color;
    std::string_view icon;
    int stars;
};
// The first row also serves any number that the table lacks, so it has to stay a fitting default.
// With 0 stars, none are painted.
constexpr Theme kThemes[] = {
    {100, 0x6D3BB8, "futbol-o", 5},
    {110, 0xD6293E, "signal", 5},
    {120, 0x118A5A, "gift", 0},
    {130, 0xC98410, "money", 0},
    {200, 0x1F57C3, "black-tie", 5},
    {300, 0xC0267F, "ticket", 5},
    {310, 0x0E8FA5, "black-tie", 5},
    {400, 0xE8622C, "cube", 0},
    {501, 0x8E1F3F, "exchange", 5},
    {502, 0x2B4479, "exchange", 0},
    {601, 0x2E8E3F, "binoculars", 0},
    {602, 0x4A5568, "handshake-o", 0},
    {900, 0x6D3BB8, "star", 5},
};

// Paints a gold-edged card with its middle at `at`. All its measures grow with `size`, and the
// shadow goes before the fill, so that the card covers it.
void card(Brush& b, Vec2 at, float degrees, Color color, std::string_view icon, float size) {
    const float width = .14f * size;
    const float height = .195f * size;
    const float edge = .006f * size;
    b.turn(degrees, at.x, at.y);
    b.rect(at.x - width / 2, at.y - height / 2, width, height, .014f * size).shadow(.008f * size);
    b.fill(light(kGold, .6f), dark(kGold, .15f));
    b.rect(at.x - width / 2 + edge, at.y - height / 2 + edge, width - 2 * edge, height - 2 * edge, .01f * size)
        .fill(light(color, .2f), dark(color, .5f));
    b.icon(icon, at.x, at.y, .085f * size).fill(kWhite, light(kGold, .55f));
    // Turns back around the same point, since otherwise the turns would add up and whatever is
    // painted next would come out slanted.
    b.turn(-degrees, at.x, at.y);
}

}  // namespace

// The number in the name picks the theme, and the word "small" the layout. All is painted from
// back to front: ground, rays, glow, sparkles, cards, stars. Only the sparkles use the dice.
void gachaBanner(Brush& b, Dice& dice, std::string_view name) {
    constexpr int kRays = 14;
    constexpr float kTurn = 6.283f;  // a full turn, in radians
    auto* found = std::ranges::find(kThemes, numberIn(name), &Theme::number);
    const Theme& theme = found == std::end(kThemes) ? kThemes[0] : *found;
    Color color = Color::hex(theme.color);
    float h = b.height();
    bool isSmall = name.find("small") != name.npos;  // leaves more room for the gacha's name
    float size = isSmall ? .65f : 1;
    Vec2 middle = {isSmall ? .85f : .79f, h * .47f};

    b.rect(0, 0, 1, h).fill(color, dark(color, .6f));

    // Each ray fills not quite half of its part of the circle, and ends beyond the picture.
    auto endAt = [&](float part) { return middle + Vec2{std::cos(part * kTurn / kRays), std::sin(part * kTurn / kRays)}; };
    for (int i = 0; i < kRays; ++i) b.polygon({middle, endAt(float(i)), endAt(float(i) + .45f)}).fill({1, 1, 1, .07f});

    b.circle(middle.x, middle.y, .26f).glow({1, .95f, .75f, .7f});
    for (int i = 0; i < 22; ++i)
        b.star(dice.between(.4f, .99f), dice.between(0, h), dice.between(.004f, .013f), 4, .3f).fill({1, 1, 1, .75f});

    // The side cards come first, so that the middle one lies on top of them. Their distance from
    // it shrinks with the size: .105 * .65 is about .068 on a small banner.
    card(b, middle + Vec2{-.105f, .014f} * size, -14, dark(color, .2f), "user", size);
    card(b, middle + Vec2{.105f, .014f} * size, 14, dark(color, .2f), "user", size);
    card(b, middle, 0, color, theme.icon, size);
    // With 5 stars, 5 / 2 is 2 and the steps go from -2 to 2 around the middle card. An even
    // number would sit half a step to the left: 4 gives -2 to 1.
    for (int i = 0; i < theme.stars; ++i) {
        b.star(middle.x + float(i - theme.stars / 2) * .046f * size, h - .04f, .024f * size).shadow(.004f);
        b.fill(light(kGold, .6f), kGold);
    }
}

// ---- What lies on the desk, seen from above

namespace {

// Like the other things here, it is painted from the bottom up, because later shapes cover earlier
// ones: saucer, handle, cup, coffee and froth.
void coffee(Brush& b) {
    b.circle(.46f, .5f, .42f).shadow(.03f);
    b.fill(kWhite, Color::hex(0xC9CFD9));
    b.circle(.46f, .5f, .33f).stroke({0, 0, 0, .12f}, .012f);
    // The handle begins at .7 and the cup reaches to .46 + .27 = .73, so the cup hides its inner
    // end and no gap shows.
    b.rect(.7f, .45f, .24f, .1f, .05f).shadow(.02f);
    b.fill(kWhite, Color::hex(0xD5DAE2));
    b.circle(.46f, .5f, .27f).shadow(.03f);
    b.fill(kWhite, Color::hex(0xDDE2EA));
    b.circle(.46f, .5f, .225f).fill(Color::hex(0x6B3F22), Color::hex(0x3C2010));
    b.circle(.46f, .5f, .19f).stroke(Color::hex(0xA9713F, .8f), .014f);
    b.star(.43f, .47f, .07f, 5, .5f).fill(Color::hex(0xD9AE7C, .85f));
}

void pen(Brush& b) {
    b.turn(-38);
    b.rect(.04f, .45f, .78f, .1f, .05f).shadow(.02f);
    b.fill(Color::hex(0x2D57C8), Color::hex(0x14275F));
    b.rect(.4f, .445f, .035f, .11f).fill(light(kGold, .5f), dark(kGold, .2f));
    b.rect(.06f, .435f, .26f, .03f, .015f).fill(light(kGold, .6f), dark(kGold, .1f));
    b.polygon({{.81f, .455f}, {.93f, .495f}, {.93f, .505f}, {.81f, .545f}}).fill(light(kGold, .6f), dark(kGold, .35f));
}

void newspaper(Brush& b) {
    b.rect(.1f, .05f, .78f, .9f, .01f).shadow(.025f);
    b.fill(Color::hex(0xF4F0E4), Color::hex(0xDCD5C2));
    b.rect(.14f, .1f, .7f, .09f).fill(Color::hex(0x2B2F38));
    b.rect(.14f, .24f, .34f, .26f).fill(Color::hex(0x3E8E57), Color::hex(0x1F5A36));
    b.icon("futbol-o", .31f, .37f, .16f).fill(kWhite);

    // Two columns of text. The left one begins below the picture, and each fourth line ends a paragraph.
    constexpr float kLeft = .14f, kRight = .51f;
    for (int line = 0; line < 12; ++line)
        for (float column : {kLeft, kRight}) {
            bool isPicture = column < kRight && line <= 4;
            if (isPicture) continue;
            b.rect(column, .25f + float(line) * .053f, line % 4 == 3 ? .22f : .33f, .022f).fill({0, 0, 0, .32f});
        }
}

void phone(Brush& b) {
    b.rect(.26f, .03f, .48f, .94f, .07f).shadow(.025f);
    b.fill(Color::hex(0x3A4150), Color::hex(0x14171F));
    b.rect(.285f, .055f, .43f, .89f, .05f).fill(Color::hex(0x2F74E0), Color::hex(0x10245C));
    b.rect(.43f, .07f, .14f, .025f, .012f).fill(Color::hex(0x14171F));
    b.text("21:47", .5f, .24f, .13f).fill(kWhite);
    // Two messages, each .11 high. The icons sit at their middles, .42 + .055 and .56 + .055, and
    // have to move along with them.
    for (float top : {.42f, .56f}) b.rect(.31f, top, .38f, .11f, .02f).fill({1, 1, 1, .82f});
    b.icon("envelope", .36f, .475f, .06f).fill(Color::hex(0x2F74E0));
    b.icon("phone", .36f, .615f, .06f).fill(Color::hex(0x118A5A));
}

void ticket(Brush& b) {
    b.rect(.04f, .24f, .92f, .52f, .04f).shadow(.025f);
    b.fill(kWhite, Color::hex(0xE3E8F0));
    b.rect(.04f, .24f, .92f, .15f, .04f).fill(Color::hex(0x1F74DB), Color::hex(0x1554AE));
    b.icon("plane", .2f, .57f, .2f).fill(Color::hex(0x1F57C3));
    b.text(b.inLanguage({"スカウト", "SCOUT", "球探"}), .5f, .315f, .09f).fill(kWhite);
    // Bars 0, 3, 6 and 9 are the wide ones. The last bar ends at .681, short of the holes at .77.
    for (int bar = 0; bar < 12; ++bar)
        b.rect(.42f + float(bar) * .023f, .46f, bar % 3 ? .008f : .014f, .2f).fill(Color::hex(0x2B2F38));
    for (int hole = 0; hole < 7; ++hole) b.circle(.77f, .42f + float(hole) * .05f, .008f).fill({0, 0, 0, .3f});
    b.star(.865f, .57f, .07f).fill(light(kGold, .4f), dark(kGold, .1f));
}

// The right ribbon crosses over the left one, and the disc, whose top is at .67 - .28 = .39,
// covers the lower ends of both.
void medal(Brush& b) {
    b.polygon({{.2f, .02f}, {.42f, .02f}, {.56f, .5f}, {.44f, .56f}}).fill(Color::hex(0xD6293E), Color::hex(0x8E1226));
    b.polygon({{.58f, .02f}, {.8f, .02f}, {.56f, .56f}, {.44f, .5f}}).fill(Color::hex(0x2D57C8), Color::hex(0x172E75));
    b.circle(.5f, .67f, .28f).shadow(.03f);
    b.fill(light(kGold, .65f), dark(kGold, .25f));
    b.circle(.5f, .67f, .22f).fill(dark(kGold, .08f), light(kGold, .35f));
    b.star(.5f, .67f, .15f).fill(light(kGold, .8f), light(kGold, .2f));
}

void camera(Brush& b) {
    b.rect(.05f, .24f, .9f, .56f, .07f).shadow(.03f);
    b.fill(Color::hex(0x3B4048), Color::hex(0x15181D));
    b.rect(.05f, .24f, .9f, .13f, .06f).fill(Color::hex(0xD9DEE6), Color::hex(0x9AA3B1));
    b.rect(.12f, .17f, .16f, .08f, .02f).fill(Color::hex(0xE9EDF3), Color::hex(0xA3ABB8));
    b.circle(.5f, .55f, .235f).fill(Color::hex(0xC9D0DB), Color::hex(0x6A7280));
    b.circle(.5f, .55f, .195f).fill(Color::hex(0x0E1116), Color::hex(0x2A2F38));
    b.circle(.5f, .55f, .12f).fill(Color::hex(0x5A3FB0), Color::hex(0x14102E));
    b.circle(.45f, .5f, .035f).fill({1, 1, 1, .8f});
}

// A melon on a plate, of which somebody has had a slice.
void melon(Brush& b) {
    constexpr Color kRind = Color::hex(0x6FA04A), kNet = Color::hex(0xDCE8C0, .8f), kFlesh = Color::hex(0xF5B55C);
    b.rect(.06f, .78f, .88f, .1f, .05f).shadow(.025f);
    b.fill(kWhite, Color::hex(0xC9CFD9));

    b.circle(.5f, .46f, .36f).shadow(.03f);
    b.fill(light(kRind, .35f), dark(kRind, .3f));
    // The net and the cut run past the melon's edge, and the clip trims them to its circle. It has
    // to be lifted before the stem, which begins at .03, above the melon's top at .1.
    b.circle(.5f, .46f, .36f).clip();
    for (int line = 0; line < 7; ++line) {
        b.circle(-.1f + float(line) * .2f, .46f, .34f).stroke(kNet, .01f);
        b.rect(.1f, .16f + float(line) * .1f, .8f, .001f).stroke(kNet, .008f);
    }

    b.polygon({{.5f, .46f}, {.62f, -.1f}, {1.1f, .1f}, {1.1f, .5f}}).fill(light(kFlesh, .4f), kFlesh);
    b.polygon({{.5f, .46f}, {.62f, -.1f}, {1.1f, .1f}, {1.1f, .5f}}).stroke(light(kRind, .5f), .02f);
    b.unclip();
    b.rect(.47f, .03f, .05f, .1f, .02f).fill(dark(kRind, .3f));
    b.rect(.38f, .03f, .23f, .035f, .015f).fill(dark(kRind, .2f));
}

}  // namespace

void deskThing(Brush& b, Dice&, std::string_view name) {
    constexpr std::pair<std::string_view, void (*)(Brush&)> kThings[] = {{"coffee", coffee}, {"pen", pen},
        {"newspaper", newspaper}, {"phone", phone}, {"ticket", ticket}, {"medal", medal}, {"camera", camera}, {"melon", melon}};
    // The first thing whose word occurs anywhere in the name is painted, so a longer word that
    // contains another one has to stand before it. Without a match nothing is painted.
    for (auto& [thing, paint] : kThings)
        if (name.find(thing) != name.npos) return paint(b);
}

void desk(Brush& b, Dice& dice, std::string_view) {
    constexpr Color kWood = Color::hex(0x5B3A22);
    constexpr int kPlanks = 5, kGrains = 26;
    constexpr float kWidth = 1.f / kPlanks;

    float h = b.height();
    // The middle of a picture goes from 0 to 1. A wide one has so many more planks on either side of it.
    int beside = int(std::ceil(-b.left() / kWidth));

    // The planks from 0 to the right edge are painted first, and then those from -1 to the left edge: so the dice make the same
    // middle, however wide the picture is.
    int toTheRight = kPlanks + beside;
    // With a left edge at -.3, `beside` is 1.5 rounded up to 2, and `toTheRight` is 7. The first
    // seven rounds make the planks 0 to 6, then 7 - 1 - 7 gives -1, and 7 - 1 - 8 gives -2.
    for (int made = 0; made < toTheRight + beside; ++made) {
        int plank = made < toTheRight ? made : toTheRight - 1 - made;
        float left = float(plank) * kWidth;
        // Each plank takes 131 rolls, one for its shade and five for each of its 26 grains. One
        // more roll in here would change all that is rolled after it.
        Color color = dark(kWood, dice.between(.05f, .22f));
        b.rect(left, 0, kWidth, h).fill(color, dark(color, .35f));

        for (int i = 0; i < kGrains; ++i)
            b.rect(left + dice.between(0, kWidth), dice.between(-.3f, h), dice.between(.001f, .004f), dice.between(.3f, 1), .002f)
                .fill({0, 0, 0, dice.between(.06f, .2f)});
        // The dark gap beside the plank comes after the plank's own grains, so that they don't
        // cover it.
        b.rect(left, 0, .004f, h).fill({0, 0, 0, .45f});
    }

    b.circle(.5f, h * .45f, .95f).glow({1, .85f, .6f, .3f});
}

}  // namespace content
