// The stadium and the clubhouse in their three grades, and the fans' square, each on its plot of the town's map.
#include "sandbox/content/Isometric.h"

namespace content {
namespace {

constexpr Color kSteel = Color::hex(0x77849A), kConcrete = Color::hex(0xF3F5F8), kClay = Color::hex(0xD9704E);
constexpr float kSquarish = .62f;  // the roundness of the ovals that are stadiums

// A plot and its picture, as src/scenes/town/TownTop.cpp places them on the map.
struct Plot {
    float width;  // of the picture, in units of the map
    float depth;  // from the middle of the plot down to the lower edge of the picture, in the same units
    float half;   // half a side of the plot, in tiles
};

// From 1 to 3: the last digit of a picture's name, as in "clubhouse_20003".
int gradeIn(std::string_view name) { return std::clamp(numberIn(name) % 10, 1, 3); }

// Paints the ground of a plot. What is returned draws on it, and counts from its middle.
Isometric paintPlot(Brush& b, const Plot& plot, Color ground) {
    constexpr float kTileWidth = 30;
    // A brush measures in widths of its picture, so everything is divided by this width.
    Isometric iso(b, {.5f, b.height() - plot.depth / plot.width}, kTileWidth / plot.width);
    iso.block({-plot.half, -plot.half, 2 * plot.half, 2 * plot.half}, -.1f, 0, dark(kPaving, .15f), ground);
    return iso;
}

void floodlight(const Isometric& iso, Vec2 place, float height) {
    Vec2 top = iso.at(place.x, place.y, height);
    iso.line({place.x, place.y, 0}, {place.x, place.y, height}).stroke(kSteel, iso.size(.12f));
    iso.brush.circle(top.x, top.y, iso.size(1)).glow({1, 1, .85f, .7f});
    iso.brush.rect(top.x - iso.size(.46f), top.y - iso.size(.3f), iso.size(.92f), iso.size(.56f), iso.size(.06f)).fill(kSteel);

    // Six lamps in two rows.
    for (int i = 0; i < 6; ++i)
        iso.brush.circle(top.x + iso.size(.28f * float(i % 3 - 1)), top.y + iso.size(.26f * float(i / 3) - .15f), iso.size(.1f))
            .fill(kWhite);
}

// People in the club's colours, anywhere within `reach` of a place.
void people(const Isometric& iso, Dice& dice, Vec2 middle, Vec2 reach, int count) {
    for (int i = 0; i < count; ++i)
        iso.person(middle.x + dice.between(-reach.x, reach.x), middle.y + dice.between(-reach.y, reach.y), i % 2 ? kBlue : kGold);
}

void spectator(const Isometric& iso, Dice& dice, Vec2 at) {
    iso.brush.circle(at.x, at.y, iso.size(.075f)).fill(dice.roll(2) ? kWhite : light(dice.pick(kStrong), .35f));
}

void crest(const Isometric& iso, Vec2 at, float radius) {
    iso.brush.circle(at.x, at.y, iso.size(radius)).keepPath().fill(kWhite);
    iso.brush.stroke(kGold, iso.size(radius * .2f));
    iso.brush.icon("futbol-o", at.x, at.y, iso.size(radius * 1.6f)).fill(kNavy);
}

// ---- Stadiums

void townGround(const Isometric& iso, Dice& dice) {
    for (float y = -4.6f; y < 5; y += 1.5f) iso.tree(-5.1f, y, 1.5f, dice.pick(kLeaves));

    // A pitch within a running track.
    iso.brush.polygon(iso.oval({.2f, .9f}, {4.9f, 3.7f}, 0, kSquarish)).fill(kClay);
    for (float lane : {.25f, .5f})
        iso.brush.polygon(iso.oval({.2f, .9f}, {4.9f - lane, 3.7f - lane}, 0, kSquarish)).stroke({1, 1, 1, .7f}, iso.size(.03f));
    iso.pitch({-3.2f, -1.2f, 6.8f, 4.2f});
    floodlight(iso, {-4.2f, -3.6f}, 4);

    // One stand behind the pitch, with spectators on its steps and a striped roof.
    iso.block({-3, -5, 6.4f, .2f}, 0, 2.3f, kConcrete, kWhite);
    for (float tier = 0; tier < 5; ++tier) {
        float y = -4.8f + tier * .36f;
        float top = 1.3f - tier * .25f;
        iso.block({-3, y, 6.4f, .36f}, 0, top, kConcrete, int(tier) % 2 ? kBlue : light(kBlue));
        for (float x = -2.8f; x < 3.3f; x += .22f)
            if (dice.roll(3)) spectator(iso, dice, iso.at(x, y + .18f, top + .1f));  // two seats in three are taken
    }

    // Pillars carry the roof.
    for (float x : {-2.9f, .2f, 3.3f}) iso.line({x, -3.9f, .8f}, {x, -3.9f, 2.3f}).stroke(kWhite, iso.size(.08f));
    for (int i = 0; i < 10; ++i) {
        Color stripe = i % 2 ? kWhite : kBlue;
        iso.block({-3.2f + .68f * float(i), -5.1f, .68f, 1.3f}, 2.3f, 2.42f, stripe, stripe);
    }
    for (float x : {-2.8f, .2f, 3.2f}) iso.flag(x, -4.8f, 2.4f, 1, kGold);

    people(iso, dice, {.2f, .9f}, {3, 1.8f}, 16);
    floodlight(iso, {4.7f, -3.6f}, 4);
    floodlight(iso, {-4.2f, 4.9f}, 4);
    iso.cottage({3.9f, 4.3f, 1.2f, .9f}, .65f, kWhite, kBlue);
}

// The wall of a stadium, with its windows and a band in the club's colour.
void outerWall(const Isometric& iso, Vec2 radii, float height, Color band) {
    // The wall leans outwards. A belt lies round it between two shares of its height; where `every` is 2, it has gaps.
    auto ring = [&](float share) { return iso.oval({}, radii * (.92f + .08f * share), height * share, kSquarish); };
    auto belt = [&](float from, float to, Color color, size_t every) {
        auto low = ring(from);
        auto high = ring(to);
        for (size_t i = 0; i < low.size(); i += every) {
            size_t next = (i + 1) % low.size();
            if (low[next].x > low[i].x) continue;                       // faces away
            float shade = std::clamp(low[i].x - .35f, 0.f, 1.f) * .7f;  // the right side is darker, like that of a block
            Color lit = mixed(color, Color::hex(0x33507F), shade);
            iso.brush.polygon({low[i], low[next], high[next], high[i]}).keepPath().fill(lit);
            iso.brush.stroke(lit, iso.size(.03f));
        }
    };

    belt(0, 1, kConcrete, 1);
    belt(0, .3f, kNavy, 2);
    belt(.42f, .68f, kGlass, 1);
    belt(.42f, .68f, light(kGlass, .4f), 2);
    belt(.78f, .94f, band, 1);
}

// A stadium with seats all round, seen from above.
void bowl(const Isometric& iso, Dice& dice, float height, Color band) {
    constexpr Vec2 kOuter = {5.1f, 4.6f}, kInner = {3.2f, 2.4f};
    constexpr float kLastTier = 9;
    constexpr float kGangway = 4;  // the tier without seats
    constexpr float kDepth = .7f;  // how far the field lies below the upper edge, as a share of the height
    constexpr Color kShadow = {.05f, .15f, .25f, .22f};

    iso.brush.polygon(iso.oval({.35f, .1f}, kOuter, 0, kSquarish)).fill(kShadow);
    outerWall(iso, kOuter, height, band);
    iso.brush.polygon(iso.oval({}, kOuter, height, kSquarish)).fill(kWhite);
    iso.brush.polygon(iso.oval({}, kOuter * .95f, height, kSquarish)).clip();

    // Rows of seats down to the field, with a gangway in the middle.
    for (float tier = 0; tier <= kLastTier; ++tier) {
        float down = tier / kLastTier;
        Vec2 radii = kOuter * .95f + (kInner - kOuter * .95f) * down;
        auto row = iso.oval({}, radii, height * (1 - down * kDepth), kSquarish);
        iso.brush.polygon(row).fill(tier == kGangway ? kConcrete : dark(kBlue, int(tier) % 2 ? .25f : .05f));
        if (tier == kGangway) continue;  // nobody sits there

        // Three people on each piece of the row.
        for (size_t i = 0; i < row.size() * 3; ++i) {
            Vec2 from = row[i / 3];
            Vec2 to = row[(i / 3 + 1) % row.size()];
            spectator(iso, dice, from + (to - from) * dice.between(0, 1));
        }
    }

    // What lies on the field is placed from its middle, at the bottom of the bowl.
    Isometric field(iso.brush, iso.at(0, 0, height * (1 - kDepth)), iso.size(1));
    field.brush.polygon(field.oval({}, kInner, 0, kSquarish)).fill(Color::hex(0x2E8F47));
    field.pitch({-2.5f, -1.6f, 5, 3.2f});
    people(field, dice, {}, {2.2f, 1.3f}, 12);
    iso.brush.unclip();
}

void cityStadium(const Isometric& iso, Dice& dice) {
    constexpr float kHeight = 1.7f;
    floodlight(iso, {-4.7f, -4.5f}, 5);
    bowl(iso, dice, kHeight, kBlue);
    for (float x = -3; x <= 3; x += 1.5f) iso.flag(x, -4.45f, kHeight, 1, x == 0 ? kRed : kGold);
    for (Vec2 corner : {Vec2{4.9f, -4.7f}, Vec2{-4.9f, 4.7f}}) floodlight(iso, corner, 5);
    crest(iso, iso.at(4.05f, 3.65f, kHeight * .6f), .5f);
}

void dome(const Isometric& iso, Dice& dice) {
    constexpr float kHeight = 2.4f;
    bowl(iso, dice, kHeight, kGold);

    // A roof of steel, and of glass in the middle.
    auto rim = iso.oval({}, {5.3f, 4.8f}, kHeight, kSquarish);
    constexpr float kRounder = .8f;  // than kSquarish, which the rim is
    auto glass = iso.oval({}, {4, 3.5f}, kHeight + .55f, kRounder);
    for (size_t i = 0; i < rim.size(); ++i) {
        size_t next = (i + 1) % rim.size();
        iso.brush.polygon({rim[i], rim[next], glass[next], glass[i]}).keepPath().fill(i % 4 < 2 ? kWhite : Color::hex(0xD5E6F7));
        iso.brush.stroke(Color::hex(0xB4C6DC), iso.size(.02f));
    }
    iso.brush.polygon(glass).keepPath().fill({.8f, .93f, 1, .3f}, {.8f, .93f, 1, .05f});
    iso.brush.stroke(kGold, iso.size(.12f));

    // Two arches over the roof, which meet its rim at x = -5 and 5.
    for (float y : {-2.f, 2.f}) {
        auto arch = [&](float x) { return Vec3{x, y, kHeight + 2.5f * (1 - x * x / 25)}; };
        for (float x = -5; x < 5; x += .25f) iso.line(arch(x), arch(x + .25f)).stroke(kWhite, iso.size(.16f));
    }
    crest(iso, iso.at(4.05f, 3.65f, kHeight * .5f), .62f);
}

// ---- Clubhouses

void cabins(const Isometric& iso) {
    iso.cottage({-3.2f, -3.2f, 3.4f, 2}, 1.3f, Color::hex(0xFFF4DC), kBlue);
    iso.cottage({.9f, -3, 2, 1.5f}, .75f, Color::hex(0xE3EAF2), kClay);
    crest(iso, iso.at(-1.5f, -1.1f, 1.55f), .4f);
}

void clubBuilding(const Isometric& iso) {
    iso.tower({-3.4f, -3.4f, 3.8f, 2.5f}, 4, Color::hex(0xFFF8EA), kGlass);
    iso.block({-3.5f, -3.5f, 4, 2.7f}, 2.6f, 2.8f, kBlue, light(kBlue, .25f));
    iso.tower({.4f, -3.2f, 3, 2.1f}, 2, Color::hex(0xE9A783), kGlass);
    iso.block({-2.2f, -.9f, 1.4f, .6f}, .6f, .72f, kGold, light(kGold));
    crest(iso, iso.at(-1.5f, -.8f, 2.6f), .5f);
    iso.flag(-2.6f, -2.6f, 2.8f, 1.2f, kGold);
}

void trainingCentre(const Isometric& iso) {
    iso.tower({-3.6f, -3.6f, 2.8f, 2.6f}, 7, Color::hex(0xCFE6F8), Color::hex(0x2F7FD6));
    iso.block({-3.7f, -3.7f, 3, 2.8f}, 4.5f, 4.7f, kGold, kWhite);
    iso.tower({-.8f, -3.4f, 4.4f, 2.4f}, 3, kWhite, Color::hex(0x2F7FD6));
    iso.block({.5f, -3, 2.7f, 1.6f}, 2, 2.1f, kWhite, Color::hex(0x4FC6F0));
    for (float y : {-2.6f, -2.2f, -1.8f}) iso.line({.6f, y, 2.1f}, {3.1f, y, 2.1f}).stroke(kWhite, iso.size(.04f));
    iso.tower({-3.6f, -1, 1.6f, 3}, 2, kWhite, Color::hex(0x2F7FD6));
    crest(iso, iso.at(-2.2f, -1, 3.8f), .55f);
    iso.flag(-2.2f, -2.3f, 4.7f, 1.1f, kBlue);
}

}  // namespace

void stadium(Brush& brush, Dice& dice, std::string_view name) {
    constexpr void (*kGrades[])(const Isometric&, Dice&) = {townGround, cityStadium, dome};
    int grade = gradeIn(name);
    Isometric iso = paintPlot(brush, {.width = 720, .depth = 190, .half = 5.5f}, grade == 1 ? light(kLawn, .15f) : kPaving);
    kGrades[grade - 1](iso, dice);
    if (grade > 1) people(iso, dice, {4.8f, 4.8f}, {.6f, .6f}, 9);  // at the corner where the first stadium has a cottage
}

void clubhouseBuilding(Brush& brush, Dice& dice, std::string_view name) {
    constexpr void (*kGrades[])(const Isometric&) = {cabins, clubBuilding, trainingCentre};
    int grade = gradeIn(name);
    Isometric iso = paintPlot(brush, {.width = 520, .depth = 135, .half = 4}, light(kLawn, .15f));
    iso.flat({-4, -4, 8, 3.9f}).fill(kPaving);
    iso.pitch({-1.2f, .5f, 4.7f, 3});
    kGrades[grade - 1](iso);
    people(iso, dice, {1.1f, 2}, {2, 1.2f}, 4 + 3 * grade);

    // Trees at the left, as far as the wing of the training centre leaves room.
    float firstTree = grade == 3 ? 3.2f : .6f;
    for (float y = firstTree; y < 3.8f; y += 1.3f) iso.tree(-3, y, 1.4f, dice.pick(kLeaves));
}

// Where fans meet, with more stalls at each level. The level is the number in the picture's name.
void fanSquare(Brush& brush, Dice& dice, std::string_view name) {
    constexpr Vec2 kStalls[] = {{-2, -2}, {-.5f, -2}, {-2, -.4f}, {1, -2}, {-2, 1.1f}};
    Isometric iso = paintPlot(brush, {.width = 300, .depth = 85, .half = 2.25f}, Color::hex(0xF6DDB9));
    iso.brush.polygon(iso.oval({.6f, .6f}, {1.3f, 1.3f}, 0)).fill(Color::hex(0xEBC18E));

    int stalls = std::min(numberIn(name) + 2, int(std::size(kStalls)));
    for (int i = 0; i < stalls; ++i) {
        Vec2 at = kStalls[i];
        iso.block({at.x, at.y, 1, 1}, 0, .7f, kWhite, kWhite);
        constexpr int kFloors = 1;
        iso.windows({at.x, at.y, 1, 1}, 0, kFloors, kNavy);

        // A pointed roof of cloth.
        Color cloth = light(kStrong[i], .15f);
        Vec2 peak = iso.at(at.x + .5f, at.y + .5f, 1.6f);
        Vec2 corner = iso.at(at.x + 1.1f, at.y + 1.1f, .7f);
        iso.brush.polygon({peak, iso.at(at.x - .1f, at.y + 1.1f, .7f), corner}).fill(cloth);
        iso.brush.polygon({peak, iso.at(at.x + 1.1f, at.y - .1f, .7f), corner}).fill(dark(cloth, .22f));
        iso.flag(at.x + .5f, at.y + .5f, 1.55f, .55f, kWhite);
    }
    people(iso, dice, {.7f, .7f}, {1.3f, 1.3f}, 10 + 3 * numberIn(name));
}

}  // namespace content
