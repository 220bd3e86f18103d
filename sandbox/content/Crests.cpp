// Emblems of clubs, cups and leagues; flags.
#include "sandbox/content/Painters.h"

#include "engine/Format.h"

#include <map>

namespace content {
namespace {

// The names have to be in the icon font's list, or icon() throws. The dice choose by place, so
// another order or number changes the emblems that come out.
constexpr const char* kSymbols[] = {"futbol-o", "star", "bolt", "anchor", "tree", "fire", "paw", "leaf", "ship", "sun-o",
    "moon-o", "diamond", "fort-awesome", "rocket", "music", "flag"};

// kOutlines is the number of outlines and the limit for the dice, so it has to stay last.
enum Outline { Bulging, Round, Hexagon, Waved, kOutlines };

// The outline of an emblem, larger by `grow` on all sides.
Brush& shield(Brush& b, Outline outline, float grow = 0) {
    // Its left and right edge, its top and its foot.
    float l = .12f - grow;
    float r = .88f + grow;
    float t = .07f - grow;
    float f = .94f + grow;

    switch (outline) {
        case Bulging:
            // Three pieces: the top edge, the right side down to the foot, and the left side up
            // again. The bends at .2 and .8 don't move with `grow`, so a rim between two sizes
            // isn't equally wide all round.
            return b.curve({{l, t}, {.4f, t + .05f}, {.6f, t + .05f}, {r, t}, {r + .02f, .6f}, {.8f, .8f}, {.5f, f}, {.2f, .8f},
                {l - .02f, .6f}, {l, t}});
        case Round: return b.circle(.5f, .5f, .42f + grow);
        case Hexagon:
            return b.polygon({{.5f, t - .02f}, {r, .24f - grow / 2}, {r, .72f + grow / 2}, {.5f, f}, {l, .72f + grow / 2},
                {l, .24f - grow / 2}});
        default:  // Waved
            return b.curve({{l, t + .06f}, {.25f, t + .06f}, {.4f, t + .04f}, {.5f, t - .02f}, {.6f, t + .04f}, {.75f, t + .06f},
                {r, t + .06f}, {r, .62f}, {.74f, .84f}, {.5f, f}, {.26f, .84f}, {l, .62f}, {l, t + .06f}});
    }
}

enum Pattern { Stripes, Half, Sash, Chevron, Top, Quarters, kPatterns };

// What is painted on the ground of an emblem.
void paint(Brush& b, Pattern pattern, Color color) {
    // The shapes run to the edges of the picture, so the caller clips to the emblem first.
    switch (pattern) {
        case Stripes:
            for (int i = 0; i < 4; ++i) b.rect(.14f + .21f * float(i), 0, .105f, 1);
            break;
        case Half: b.rect(.5f, 0, .5f, 1); break;
        case Sash: b.polygon({{0, .12f}, {0, .42f}, {1, .98f}, {1, .66f}}); break;
        case Chevron: b.polygon({{0, .34f}, {.5f, .62f}, {1, .34f}, {1, .6f}, {.5f, .88f}, {0, .6f}}); break;
        case Top: b.rect(0, 0, 1, .3f); break;
        default: b.rect(0, 0, .5f, .5f).rect(.5f, .5f, .5f, .5f); break;  // Quarters
    }
    b.fill(color);
}

// clang-format off
enum Country {  // with the ids of the master data
    // Names without a number count on from the one before: Korea is 2, and Denmark is 20. A name
    // put in between would move the ids behind it.
    Japan = 1, Korea, Australia, SaudiArabia, Iran,
    Scotland = 11, France, Germany, Italy, Spain, Netherlands, Portugal, Belgium, Croatia, Denmark, England = 24,
    Nigeria = 31, Cameroon, Senegal, Ghana,
    Mexico = 41, UnitedStates, CostaRica,
    Brazil = 51, Argentina, Uruguay, Colombia,
    NewZealand = 61,
    HongKong = 135,
};

// What is on a flag: upright or level stripes, a cross, a disc, or what special() draws.
enum Flag { Upright, Level, Cross, Disc, Special };
// What the colours mean depends on the kind. Stripes take them from the left or the top; a cross
// or a disc has the second on a ground of the first, and leaves the third unused.
struct FlagRow {
    int country;
    Flag kind;
    uint32_t first, second, third;  // colours
};
constexpr FlagRow kFlags[] = {
    {Japan,        Disc,    0xFFFFFF, 0xBC002D, 0},
    {Korea,        Disc,    0xFFFFFF, 0x1F4B99, 0},
    {Australia,    Special, 0x012169, 0xFFFFFF, 0xE4002B},
    {SaudiArabia,  Special, 0x006C35, 0xFFFFFF, 0xFFFFFF},
    {Iran,         Level,   0x239F40, 0xFFFFFF, 0xDA0000},
    {Scotland,     Special, 0x0065BF, 0xFFFFFF, 0},
    {France,       Upright, 0x0055A4, 0xFFFFFF, 0xEF4135},
    {Germany,      Level,   0x1A1A1A, 0xDD0000, 0xFFCE00},
    {Italy,        Upright, 0x009246, 0xFFFFFF, 0xCE2B37},
    {Spain,        Level,   0xAA151B, 0xF1BF00, 0xAA151B},
    {Netherlands,  Level,   0xAE1C28, 0xFFFFFF, 0x21468B},
    {Portugal,     Upright, 0x006600, 0xFF0000, 0xFF0000},
    {Belgium,      Upright, 0x1A1A1A, 0xFAE042, 0xED2939},
    {Croatia,      Level,   0xFF0000, 0xFFFFFF, 0x171796},
    {Denmark,      Cross,   0xC60C30, 0xFFFFFF, 0},
    {England,      Cross,   0xFFFFFF, 0xCE1124, 0},
    {Nigeria,      Upright, 0x008751, 0xFFFFFF, 0x008751},
    {Cameroon,     Upright, 0x007A5E, 0xCE1126, 0xFCD116},
    {Senegal,      Upright, 0x00853F, 0xFDEF42, 0xE31B23},
    {Ghana,        Level,   0xCE1126, 0xFCD116, 0x006B3F},
    {Mexico,       Upright, 0x006847, 0xFFFFFF, 0xCE1126},
    {UnitedStates, Special, 0xFFFFFF, 0xB22234, 0x3C3B6E},
    {CostaRica,    Level,   0x002B7F, 0xCE1126, 0x002B7F},
    {Brazil,       Special, 0x009B3A, 0xFEDF00, 0x002776},
    {Argentina,    Level,   0x74ACDF, 0xFFFFFF, 0x74ACDF},
    {Uruguay,      Special, 0xFFFFFF, 0x0038A8, 0xFCD116},
    {Colombia,     Level,   0xFCD116, 0x003893, 0xCE1126},
    {NewZealand,   Special, 0x012169, 0xFFFFFF, 0xCC142B},
    {HongKong,     Special, 0xDE2910, 0xFFFFFF, 0},
};
// clang-format on

// Flags with more than stripes, a cross or a disc.
void special(Brush& b, int country, Color first, Color second, Color third) {
    b.rect(0, 0, 1, 1).fill(first);

    // A new row of kind Special needs a branch of its own here, as the last branch draws whatever
    // is left like Australia or New Zealand.
    if (country == Brazil) {
        b.polygon({{.06f, .333f}, {.5f, .06f}, {.94f, .333f}, {.5f, .61f}}).fill(second);
        b.circle(.5f, .333f, .14f).fill(third);
    } else if (country == UnitedStates || country == Uruguay) {
        // Both have stripes, and a field in the corner: one with stars, the other with a sun.
        for (int i = 0; i < 4; ++i) b.rect(0, .074f + .148f * float(i), 1, .074f).fill(second);
        // Painted after the stripes, because it covers their left ends. The four bars of .074 and
        // the ground between them make nine stripes over the height of .667.
        b.rect(0, 0, .42f, .36f).fill(country == UnitedStates ? third : first);
        if (country == UnitedStates) {
            for (int i = 0; i < 9; ++i) b.star(.08f + .13f * float(i % 3), .07f + .11f * float(i / 3), .035f).fill(first);
        } else {
            b.star(.2f, .18f, .13f, 12, .5f).fill(third);
        }
    } else if (country == SaudiArabia) {
        b.rect(.2f, .2f, .6f, .1f, .04f).fill(second);  // the writing
        b.rect(.24f, .42f, .5f, .035f).fill(second);    // the sword
    } else if (country == Scotland) {
        b.polygon({{0, 0}, {.08f, 0}, {1, .61f}, {1, .667f}, {.92f, .667f}, {0, .057f}}).fill(second);
        b.polygon({{1, 0}, {.92f, 0}, {0, .61f}, {0, .667f}, {.08f, .667f}, {1, .057f}}).fill(second);
    } else if (country == HongKong) {
        b.star(.5f, .333f, .21f, 5, .55f).fill(second);
    } else {
        // Australia and New Zealand: another flag in the corner, and stars.
        b.polygon({{0, 0}, {.04f, 0}, {.45f, .303f}, {.45f, .333f}, {.41f, .333f}, {0, .03f}}).fill(second);
        b.polygon({{.45f, 0}, {.41f, 0}, {0, .303f}, {0, .333f}, {.04f, .333f}, {.45f, .03f}}).fill(second);
        // Both bars run the same way round, so that their crossing is filled too. The narrower
        // cross painted over them leaves a rim of .02.
        b.rect(0, .13f, .45f, .07f).rect(.19f, 0, .07f, .333f).fill(second);
        b.rect(0, .15f, .45f, .03f).rect(.21f, 0, .03f, .333f).fill(third);
        for (Vec2 p : {Vec2{.75f, .12f}, {.87f, .27f}, {.64f, .3f}, {.75f, .52f}})
            b.star(p.x, p.y, .06f).fill(country == NewZealand ? third : second);
    }
}

}  // namespace

// Takes the last run of digits: `cup2_17.png` gives 17. The search for its start goes back from
// `end`; if it meets nothing but digits, npos + 1 wraps to 0, the start of the name. A name
// without digits gives 0, and so does a number that can't be read.
int numberIn(std::string_view name) {
    size_t end = name.find_last_of("0123456789");
    if (end == name.npos) return 0;
    size_t begin = name.find_last_not_of("0123456789", end) + 1;
    return int(Format::toWhole(name.substr(begin, end + 1 - begin)).value_or(0));
}

// The order of the rolls is part of the result: a new roll between them would change the choices
// that come after it.
void emblem(Brush& b, Dice& dice, std::string_view) {
    Color first = dice.pick(kStrong);  // the club's shirts have it too: see `colorOf` in sandbox/server/rules/Career.cpp
    Color second = dice.pick(kStrong);
    // White keeps the pattern visible when both picks are the same.
    if (second == first) second = kWhite;
    auto outline = Outline(dice.roll(kOutlines));

    shield(b, outline).shadow(.04f);
    b.fill(dark(first, .45f));
    shield(b, outline, -.015f).fill(kWhite);
    // The path stays, so that clip() can use the same outline for the pattern and the gloss. At
    // the sides, the layers below still show as a dark rim of .015 and a white one of .03.
    shield(b, outline, -.045f).keepPath().fill(light(first, .12f), dark(first, .15f));
    b.clip();
    paint(b, Pattern(dice.roll(kPatterns)), second);
    b.rect(0, 0, 1, .5f).fill({1, 1, 1, .2f}, {1, 1, 1, 0});
    b.unclip();

    b.circle(.5f, .49f, .215f).fill(kWhite);
    b.circle(.5f, .49f, .19f).fill(dark(first, .1f));
    b.icon(dice.pick(kSymbols), .5f, .49f, .26f).fill(kWhite);
    int stars = dice.roll(4);
    // Centres the row: three stars stand at .4, .5 and .6, two at .45 and .55.
    for (int i = 0; i < stars; ++i) b.star(.5f + .1f * (float(i) - float(stars - 1) / 2), .2f, .045f).fill(kGold);
}

void cup(Brush& b, Dice& dice, std::string_view) {
    Color color = dice.pick(kStrong);
    b.star(.5f, .5f, .47f, 16, .9f).shadow(.03f);
    b.fill(light(kGold, .25f), dark(kGold, .2f));
    b.circle(.5f, .5f, .37f).fill(light(color, .2f), dark(color, .35f));
    b.circle(.5f, .5f, .33f).stroke({1, 1, 1, .55f}, .012f);
    b.icon("trophy", .5f, .48f, .38f).shadow(.02f);
    b.fill(light(kGold, .5f), kGold);
    for (int i = -1; i < 2; ++i) b.star(.5f + .1f * float(i), .765f, .04f).fill(kWhite);
}

// From bronze for the lowest league, whose number is 1, by silver and gold to purple and red.
void league(Brush& b, Dice&, std::string_view name) {
    // A name without a number takes the colour at 0, and numbers above 6 take the one at 6.
    Color color = kRanks[std::clamp(numberIn(name), 0, 6)];
    shield(b, Hexagon).shadow(.04f);
    b.fill(light(color, .3f), dark(color, .4f));
    shield(b, Hexagon, -.035f).stroke({1, 1, 1, .8f}, .02f);
    b.icon("futbol-o", .5f, .43f, .4f).fill(kWhite);
    b.rect(.2f, .67f, .6f, .11f, .05f).fill(light(kGold, .3f), kGold);
    for (int i = -1; i < 2; ++i) b.star(.5f + .14f * float(i), .725f, .035f).fill(dark(color, .3f));
}

// Division 1 is gray, and the higher ones go on from bronze as the leagues do.
void division(Brush& b, Dice& dice, std::string_view name) {
    // Division 3 has rank 2 and so the colour of league 2. Without a number the rank is 0, and
    // from division 7 on it stays at 6.
    int rank = std::clamp(numberIn(name) - 1, 0, 6);
    Color color = kRanks[rank];

    // A wing on each side.
    for (int i = 0; i < 2; ++i) {
        // Mirrors the same points to the left and then to the right. The shield comes later and
        // covers the inner ends.
        float side = i ? 1.f : -1.f;
        b.polygon({{.5f, .4f}, {.5f + side * .48f, .22f}, {.5f + side * .36f, .5f}, {.5f + side * .4f, .72f}, {.5f, .66f}})
            .fill(light(color, .2f), dark(color, .3f));
    }

    shield(b, Bulging, -.06f).shadow(.03f);
    b.fill(light(color, .55f), color);
    shield(b, Bulging, -.1f).fill(light(color, .1f), dark(color, .45f));
    // The number comes from the clamped rank, so it agrees with the colour: division 9 shows a 7.
    // Digits need no inLanguage(), so hasWords stays as it was.
    b.text(std::to_string(rank + 1), .5f, .48f, .42f).fill(kWhite);
}

// What lies on the stripes of a flag. Without it some flags would be another country's.
void coatOfArms(Brush& b, int country) {
    constexpr float kMiddle = .333f;
    Color red = Color::hex(0xD1202F);

    if (country == Croatia) {
        constexpr int kChequers = 5;
        constexpr float kSize = .052f;
        float left = .5f - kSize * kChequers / 2;
        float top = kMiddle - kSize * kChequers / 2;
        b.rect(left, top, kSize * kChequers, kSize * kChequers).fill(kWhite);
        // As a row has an odd number of squares, steps of two alternate from row to row as well: 4
        // ends the first row, and 6 is the second square of the next.
        for (int i = 0; i < kChequers * kChequers; i += 2)
            b.rect(left + kSize * float(i % kChequers), top + kSize * float(i / kChequers), kSize, kSize).fill(red);
    } else if (country == Mexico) {
        b.circle(.5f, kMiddle, .095f).fill(Color::hex(0x6B8E3D));
        // The smaller disc touches the upper edge of the larger one, which leaves a green crescent
        // below.
        b.circle(.5f, kMiddle - .02f, .075f).fill(Color::hex(0x8A5A2B));
    } else if (country == Portugal) {
        b.circle(.4f, kMiddle, .13f).fill(Color::hex(0xFFE12D));
        b.rect(.335f, kMiddle - .075f, .13f, .15f, .03f).fill(red);
        b.rect(.365f, kMiddle - .045f, .07f, .09f, .02f).fill(kWhite);
    } else if (country == Argentina) {
        b.star(.5f, kMiddle, .085f, 16, .6f).fill(Color::hex(0xF6B40E));
    } else if (country == Cameroon || country == Senegal || country == Ghana) {
        uint32_t color = country == Cameroon ? 0xFCD116 : country == Senegal ? 0x00853F : 0x1A1A1A;
        b.star(.5f, kMiddle, .1f).fill(Color::hex(color));
    } else if (country == CostaRica) {
        // The white bands cover the blue next to the red stripe. From the top: blue to .13, white
        // to .223, red to .444, white to .537, then blue.
        b.rect(0, .13f, 1, .093f).rect(0, .444f, 1, .093f).fill(kWhite);
    } else if (country == Iran) {
        b.star(.5f, kMiddle, .075f, 8, .5f).fill(red);
    }
}

// A flag is 1 wide and .667 high.
void flag(Brush& b, Dice& dice, std::string_view name) {
    int country = numberIn(name);
    bool hasRoundCorners = !name.starts_with("iconbg");
    if (hasRoundCorners) b.rect(.03f, .03f, .94f, .606f, .05f).clip();

    FlagRow row = {country, Upright, 0xB7C1CE, 0xDDE3EA, 0xB7C1CE};  // gray, for a country that isn't in the table
    // Goes through the whole table, so the later row would win if a country stood in it twice.
    for (auto& known : kFlags)
        if (known.country == country) row = known;

    Color first = Color::hex(row.first);
    Color second = Color::hex(row.second);
    Color third = Color::hex(row.third);

    // The last stripe reaches beyond the flag, so that nothing of the first colour is seen at the edge.
    b.rect(0, 0, 1, 1).fill(first);
    if (row.kind == Upright) {
        b.rect(.333f, 0, .334f, 1).fill(second);
        b.rect(.667f, 0, .4f, 1).fill(third);
    }
    if (row.kind == Level) {
        b.rect(0, .222f, 1, .223f).fill(second);
        // Starts at .444 while the middle stripe ends at .445, so that the ground can't show
        // between them.
        b.rect(0, .444f, 1, .3f).fill(third);
    }
    if (row.kind == Cross) {
        float upright = country == Denmark ? .32f : .4375f;  // Denmark's cross stands left of the middle
        b.rect(0, .27f, 1, .125f).rect(upright, 0, .125f, 1).fill(second);
    }
    if (row.kind == Disc) b.circle(.5f, .333f, .19f).fill(second);
    // The table gives Korea a blue disc; this half disc covers its upper part with red.
    if (country == Korea) b.arc(.5f, .333f, .19f, 180, 360).fill(Color::hex(0xCD2E3A));
    if (row.kind == Special) special(b, country, first, second, third);
    coatOfArms(b, country);

    b.rect(0, 0, 1, .333f).fill({1, 1, 1, .18f}, {1, 1, 1, 0});
    if (hasRoundCorners) {
        // The clip has to end before the outline is drawn, as it would cut off the outer half of
        // the line.
        b.unclip();
        b.rect(.03f, .03f, .94f, .606f, .05f).stroke({0, 0, 0, .18f}, .015f);
    }
}

}  // namespace content
