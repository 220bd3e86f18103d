// Items, gear, kits, formations, cards and ribbons.
#include "api/ColorDef.h"
#include "sandbox/content/Names.h"
#include "sandbox/content/Painters.h"
#include "sandbox/content/Symbols.h"

namespace content {
namespace {

Brush& shirtPath(Brush& b) {
    return b.curve({{.36f, .12f}, {.4f, .2f}, {.6f, .2f}, {.64f, .12f}, {.72f, .14f}, {.8f, .17f}, {.84f, .2f}, {.92f, .3f},
        {.95f, .38f}, {.97f, .47f}, {.9f, .5f}, {.85f, .51f}, {.79f, .52f}, {.78f, .46f}, {.77f, .43f}, {.76f, .41f}, {.75f, .6f},
        {.75f, .75f}, {.76f, .9f}, {.6f, .93f}, {.4f, .93f}, {.24f, .9f}, {.25f, .75f}, {.25f, .6f}, {.24f, .41f}, {.23f, .43f},
        {.22f, .46f}, {.21f, .52f}, {.15f, .51f}, {.1f, .5f}, {.03f, .47f}, {.05f, .38f}, {.08f, .3f}, {.16f, .2f}, {.2f, .17f},
        {.28f, .14f}, {.36f, .12f}});
}

// The number of a shirt, of pants or of socks ends in that of its pattern, as figures/Kits.cpp counts them.
int patternIn(std::string_view name) { return numberIn(name) % 10; }

void stripes(Brush& b, int pattern, Color color) {
    switch (pattern) {
        case 1: return;  // plain
        case 2:          // upright stripes
            for (int i = 0; i < 4; ++i) b.rect(.28f + .13f * float(i), 0, .065f, 1);
            break;
        case 3:  // hoops
            for (int i = 0; i < 4; ++i) b.rect(0, .26f + .18f * float(i), 1, .09f);
            break;
        case 4: b.polygon({{.2f, .2f}, {.36f, .14f}, {.8f, .78f}, {.76f, .94f}}); break;  // a sash
        case 5: b.rect(.5f, 0, .5f, 1); break;                                            // halves
        case 6: b.rect(0, 0, .235f, 1).rect(.765f, 0, .3f, 1); break;                     // sleeves
        default: b.rect(.43f, 0, .14f, 1); break;                                         // one stripe in the middle
    }
    b.fill(color);
}

// What lies under the picture of an item.
void tile(Brush& b, Color color) {
    b.rect(.06f, .05f, .88f, .88f, .2f).shadow(.04f);
    b.fill(light(color, .75f), light(color, .45f));
    b.rect(.09f, .08f, .82f, .82f, .17f).keepPath().fill(light(color, .25f), dark(color, .25f));
    b.clip();
    b.circle(.5f, -.12f, .62f).fill({1, 1, 1, .16f});
    b.unclip();
}

// Fills the path of a symbol in white, with a shadow and a glint.
void shine(Brush& b) {
    b.shadow(.025f);
    b.fill(kWhite, Color::hex(0xE4EAF2));
    b.star(.77f, .22f, .06f, 4, .3f).fill({1, 1, 1, .9f});
}

// `mark` is the name of an icon, or a few capitals. It stands at the upper left, since the number of items covers another corner.
void label(Brush& b, std::string_view mark) {
    constexpr float kLeft = .05f, kTop = .06f, kHeight = .23f;
    bool isIcon = std::islower(mark[0]);
    float width = isIcon ? kHeight : .1f + .11f * float(mark.size());
    Vec2 middle = {kLeft + width / 2, kTop + kHeight / 2};

    b.rect(kLeft, kTop, width, kHeight, kHeight / 2).shadow(.015f);
    b.fill(kWhite);
    if (isIcon) b.icon(mark, middle.x, middle.y, kHeight * .68f);
    else b.text(mark, middle.x, middle.y, kHeight * .8f);
    b.fill(kNavy);
}

}  // namespace

void item(Brush& b, Dice& dice, std::string_view name) {
    Symbol symbol = symbolOf(name, dice);
    tile(b, symbol.ground);
    shine(drawSymbol(b, symbol.icon, .5f, .49f, .46f));
    if (!symbol.mark.empty()) label(b, symbol.mark);
}

// A pile of gems; its name says how many rows it has.
void gems(Brush& b, Dice& dice, std::string_view name) {
    int rows = numberIn(name);
    float size = std::min(.46f, .74f / float(rows));
    float step = size * .8f;
    float top = .49f - step * float(rows - 1) / 2;
    tile(b, symbolOf("item_ic_flame_cp", dice).ground);  // gems are CP
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i <= row; ++i) b.icon("diamond", .5f + (float(i) - float(row) / 2) * size, top + step * float(row), size);
    shine(b);
}

// A wristband, a headband or a boot, as the master data have it.
void wear(Brush& b, Dice& dice, std::string_view name) {
    Color color = dice.pick(kStrong);
    Color trim = dice.roll(2) ? kGold : kWhite;
    constexpr int kWristband = 1, kHeadband = 2, kBoot = 3;
    int id = numberIn(name);  // 0 in the picture for gear that has none of its own
    int part = id ? std::atoi(masterText("Wear", "part", id).c_str()) : kWristband;

    if (part == kBoot) {
        b.curve({{.2f, .2f}, {.3f, .24f}, {.4f, .24f}, {.48f, .2f}, {.52f, .4f}, {.6f, .5f}, {.78f, .54f}, {.96f, .58f},
                    {.98f, .72f}, {.94f, .76f}, {.7f, .8f}, {.3f, .8f}, {.14f, .78f}, {.1f, .6f}, {.14f, .4f}, {.2f, .2f}})
            .shadow(.03f);
        b.keepPath().fill(light(color, .3f), dark(color, .2f));

        // Two stripes on its side, and studs below.
        b.clip();
        b.polygon({{.3f, .9f}, {.5f, .4f}, {.58f, .4f}, {.4f, .9f}})
            .polygon({{.46f, .9f}, {.62f, .46f}, {.7f, .46f}, {.56f, .9f}})
            .fill(trim);
        b.unclip();
        for (int i = 0; i < 5; ++i) b.rect(.18f + .15f * float(i), .79f, .08f, .07f, .02f).fill(kNavy);
        return;
    }

    // A headband is wider and lower than a wristband.
    bool isHeadband = part == kHeadband;
    float top = isHeadband ? .34f : .22f;
    float foot = isHeadband ? .62f : .78f;
    float side = isHeadband ? .05f : .2f;

    b.curve({{side, top}, {.35f, top + .1f}, {.65f, top + .1f}, {1 - side, top}, {1.02f - side, .45f}, {1.02f - side, .55f},
                {1 - side, foot}, {.65f, foot + .12f}, {.35f, foot + .12f}, {side, foot}, {side - .02f, .55f},
                {side - .02f, .45f}, {side, top}})
        .shadow(.03f);
    b.keepPath().fill(light(color, .3f), dark(color, .2f));
    b.clip();
    b.rect(0, top + .12f, 1, .035f).rect(0, foot - .01f, 1, .035f).fill(trim);
    b.unclip();
    b.star(.5f, (top + foot) / 2 + .07f, .11f).fill(trim);
}

// A round badge for a play style, an ability or an event. The better one of two play styles has a golden rim and a star.
void badge(Brush& b, Dice& dice, std::string_view name) {
    Symbol symbol = symbolOf(name, dice);
    Color rim = symbol.isStrong ? kGold : symbol.ground;
    b.circle(.5f, .49f, .44f).shadow(.03f);
    b.fill(light(rim, .7f), light(rim, symbol.isStrong ? 0 : .3f));
    b.circle(.5f, .49f, .39f).fill(light(symbol.ground, .15f), dark(symbol.ground, .3f));
    b.icon(symbol.icon, .5f, .49f, .42f).fill(kWhite);
    if (symbol.isStrong) b.star(.5f, .85f, .13f).fill(light(kGold, .4f), kGold);
}

// A single shirt in the usual colours ("tex_ch_sht_…"), or that of a whole kit as it is worn at home.
void shirt(Brush& b, Dice&, std::string_view name) {
    int pattern = patternIn(name);
    Color first = kBlue, second = kWhite;
    if (!name.starts_with("tex_ch")) {
        auto cell = [&](const char* column) { return masterText("ClubEditUniformSet", column, numberIn(name)); };
        auto color = [&](const char* column) { return ColorDef::GetUniformSetColor(std::atoi(cell(column).c_str())); };
        if (std::string asset = cell("h_shirt_asset_id"); !asset.empty()) {
            pattern = patternIn(asset);
            first = color("h_shirt_col_1");
            second = color("h_shirt_col_2");
        }
    }

    shirtPath(b).shadow(.03f);
    b.keepPath().fill(light(first, .1f), dark(first, .12f));
    b.clip();
    stripes(b, pattern, second);

    // The sides of the body are darker.
    b.rect(.2f, 0, .12f, 1).fill({0, 0, 0, .1f});
    b.rect(.7f, 0, .12f, 1).fill({0, 0, 0, .1f});
    b.unclip();

    // The collar, and a star for the crest.
    b.arc(.5f, .11f, .145f, 28, 152).stroke(dark(first, .35f), .03f);
    b.star(.63f, .33f, .035f).fill(kGold);
}

void pants(Brush& b, Dice&, std::string_view name) {
    bool hasSideStripes = patternIn(name) >= 2;
    bool hasHems = patternIn(name) == 3;
    Color color = kBlue;
    b.polygon({{.2f, .18f}, {.8f, .18f}, {.92f, .8f}, {.56f, .84f}, {.5f, .48f}, {.44f, .84f}, {.08f, .8f}}).shadow(.03f);
    b.fill(light(color, .12f), dark(color, .15f));
    b.rect(.2f, .18f, .6f, .07f).fill(dark(color, .3f));

    if (hasHems)
        b.polygon({{.1f, .7f}, {.455f, .74f}, {.445f, .8f}, {.09f, .76f}})
            .polygon({{.9f, .7f}, {.545f, .74f}, {.555f, .8f}, {.91f, .76f}})
            .fill(kGold);
    if (hasSideStripes)
        b.polygon({{.78f, .25f}, {.82f, .25f}, {.92f, .8f}, {.86f, .81f}})
            .polygon({{.22f, .25f}, {.18f, .25f}, {.08f, .8f}, {.14f, .81f}})
            .fill(kWhite);
}

void socks(Brush& b, Dice&, std::string_view name) {
    int pattern = patternIn(name);
    int hoops = pattern > 1 ? pattern : 0;
    Color color = kBlue;
    for (float x : {.14f, .52f}) {
        b.curve({{x, .08f}, {x + .1f, .07f}, {x + .16f, .07f}, {x + .24f, .08f}, {x + .24f, .3f}, {x + .22f, .5f},
                    {x + .23f, .66f}, {x + .4f, .8f}, {x + .38f, .94f}, {x + .2f, .92f}, {x + .05f, .9f}, {x + .02f, .84f},
                    {x + .03f, .7f}, {x + .04f, .5f}, {x, .3f}, {x, .08f}})
            .shadow(.025f);
        b.keepPath().fill(light(color, .12f), dark(color, .15f));
        b.clip();
        b.rect(0, 0, 1, .15f).fill(kGold);
        for (int i = 0; i < hoops; ++i) b.rect(0, .21f + .1f * float(i), 1, .05f).fill(kWhite);
        b.unclip();
    }
}

void kit(Brush& b, Dice& dice, std::string_view name) {
    b.rect(.05f, .05f, .9f, .9f, .14f).fill(Color::hex(0xEEF3F9), Color::hex(0xC9D5E4));
    shirt(b, dice, name);
}

// The digits in its name are the rows before the keeper: "4-4-2".
void formation(Brush& b, Dice&, std::string_view name) {
    std::vector<int> rows;
    for (char c : masterText("Formation", "name", numberIn(name)))
        if (c != '-') rows.push_back(c - '0');

    b.rect(.06f, .04f, .88f, .92f, .08f).keepPath().fill(Color::hex(0x3FA45B), Color::hex(0x26803F));
    b.clip();
    for (int i = 0; i < 5; ++i) b.rect(0, .04f + .2f * float(i), 1, .1f).fill({1, 1, 1, .07f});
    b.unclip();
    b.rect(.12f, .1f, .76f, .8f)
        .circle(.5f, .5f, .12f)
        .rect(.3f, .76f, .4f, .14f)
        .rect(.3f, .1f, .4f, .14f)
        .stroke({1, 1, 1, .5f}, .012f);

    // The keeper, and before him the rows, up to the other goal. Six players fit side by side.
    b.circle(.5f, .84f, .05f).fill(kGold);
    for (size_t row = 0; row < rows.size(); ++row)
        for (int i = 0; i < rows[row]; ++i) {
            float fromMiddle = float(i) - float(rows[row] - 1) / 2;  // in players
            float x = .5f + .68f / 5 * fromMiddle;
            float y = .7f - .52f / float(rows.size() - 1) * float(row);
            b.circle(x, y, .05f).shadow(.015f);
            b.fill(kWhite);
        }
}

constexpr float kFoot = .76f;  // where the foot of a card begins at its sides, as a share of its height

// The back of a player's card, by how rare it is: metals, all colours at once for the rarest, and red and gold for
// a hero of his country.
void card(Brush& b, Dice& dice, std::string_view name) {
    constexpr int kBronze = 3, kRarest = 6, kHero = 7;
    constexpr Color kMetals[] = {Color::hex(0x64748A), Color::hex(0x64748A), Color::hex(0x3F8F74), Color::hex(0xB06A38),
        Color::hex(0x8FA3BA), Color::hex(0xE3A51A), Color::hex(0x5B3FD6), Color::hex(0xC2182E)};
    int rank = std::clamp(numberIn(name), 0, kHero);
    Color metal = kMetals[rank];
    Color foot = metal;
    if (rank == kRarest) foot = Color::hex(0xD8318F);
    if (rank == kHero) foot = Color::hex(0xD98E14);
    float h = b.height();

    b.rect(.01f, .01f, .98f, h - .02f, .08f).fill(light(metal, .7f), dark(foot, .25f));
    b.rect(.035f, .035f, .93f, h - .07f, .06f).keepPath().fill(light(metal, .15f), dark(foot, .35f));
    b.clip();
    b.circle(.5f, .52f, .6f).glow(light(metal, .75f));

    // Rays from the middle to beyond the edges.
    auto outside = [](float angle) { return Vec2{.5f + 2 * std::cos(angle), .5f + 2 * std::sin(angle)}; };
    int rays = rank >= kBronze ? 12 : 0;
    constexpr float kFromRayToRay = .524f, kRayWidth = .2f;  // radians: twelve rays make a full circle
    for (int i = 0; i < rays; ++i) {
        float angle = float(i) * kFromRayToRay;
        b.polygon({{.5f, .5f}, outside(angle), outside(angle + kRayWidth)}).fill({1, 1, 1, .1f});
    }

    // Slanted stripes, and the more glitter the rarer it is.
    for (int i = 0; i < 5; ++i) {
        float x = .3f * float(i);
        b.polygon({{x - .3f, 0}, {x - .22f, 0}, {x - .8f, h}, {x - .88f, h}}).fill({0, 0, 0, .06f});
    }
    for (int i = 0; i < (rank - kBronze) * 9; ++i) {
        float size = dice.between(.008f, .022f);
        b.star(dice.between(.06f, .94f), dice.between(.06f, h * .72f), size, 4, .25f).fill({1, 1, 1, .85f});
    }

    // The foot, for the name, and a light line along its upper edge, which dips in the middle. On the pitch the foot is pale,
    // since most names are grey there.
    bool isForPitch = name.starts_with("icon_player_orga");
    constexpr float kDip = .79f;                           // where the foot begins in the middle
    constexpr float kLineSides = .772f, kLineDip = .802f;  // the line's lower edge, at the sides and in the middle
    b.polygon({{0, h * kFoot}, {.5f, h * kDip}, {1, h * kFoot}, {1, h}, {0, h}})
        .fill(isForPitch ? light(foot, .9f) : dark(foot, .55f), isForPitch ? light(foot, .8f) : dark(foot, .78f));
    b.polygon({{0, h * kFoot}, {.5f, h * kDip}, {1, h * kFoot}, {1, h * kLineSides}, {.5f, h * kLineDip}, {0, h * kLineSides}})
        .fill(light(metal, .5f));
    b.unclip();
    b.rect(.035f, .035f, .93f, h - .07f, .06f).stroke({1, 1, 1, .55f}, .008f);
}

// A card of the star challenge. Its name ends in its kind.
void boardCard(Brush& b, Dice&, std::string_view name) {
    // An icon, and its colour's place in kStrong.
    constexpr std::pair<std::string_view, int> kFaces[] = {
        {"star", 7},            // the back of every card
        {"futbol-o", 1},        // a match against an equal
        {"fire", 0},            // a match against a strong team
        {"globe", 8},           // an international match
        {"trophy", 3},          // a match that makes him better
        {"graduation-cap", 4},  // an ability
        {"bolt", 11},           // a skill for matches
        {"line-chart", 5},      // a skill that always works
        {"coffee", 9},          // rest
        {"heartbeat", 2},       // his team recovers
        {"cutlery", 6},         // dinner with the team
        {"question", 10},       // a surprise
    };
    auto [icon, shade] = kFaces[std::clamp(numberIn(name), 0, int(std::size(kFaces)) - 1)];
    Color color = kStrong[shade];
    float h = b.height();

    // A white edge, the ground in the colour of its kind, and a darker foot.
    b.rect(.01f, .01f, .98f, h - .02f, .08f).fill(kWhite, light(color, .7f));
    b.rect(.045f, .045f, .91f, h - .09f, .055f).keepPath().fill(light(color, .2f), dark(color, .3f));
    b.clip();
    b.circle(.5f, .55f, .55f).glow(light(color, .7f));
    b.rect(0, h * .77f, 1, h).fill(dark(color, .5f), dark(color, .7f));
    b.unclip();
    b.icon(icon, .5f, .55f, .5f).shadow(.012f);
    b.fill(kWhite, light(color, .7f));
}

// Covers a card. On the pitch it leaves the name free.
void shade(Brush& b, Dice&, std::string_view name) {
    float height = b.height() * (name.starts_with("player_blackpanel_orga") ? kFoot : 1);
    b.rect(.02f, .02f, .96f, height - .04f, .07f).fill({.05f, .08f, .13f, .45f}, {.05f, .08f, .13f, .7f});
}

// A ribbon in the colour of a rank.
void band(Brush& b, Dice&, std::string_view name) {
    Color color = kRanks[std::clamp(numberIn(name) - 1, 0, 6)];
    float h = b.height();
    b.polygon({{.04f, h * .08f}, {.99f, h * .08f}, {.95f, h * .92f}, {0, h * .92f}})
        .keepPath()
        .fill(light(color, .25f), dark(color, .2f));
    b.clip();
    b.rect(0, 0, 1, h * .5f).fill({1, 1, 1, .2f});
    b.polygon({{.78f, 0}, {.84f, 0}, {.78f, h}, {.72f, h}})
        .polygon({{.88f, 0}, {.9f, 0}, {.84f, h}, {.82f, h}})
        .fill({1, 1, 1, .25f});
    b.unclip();
}

}  // namespace content
