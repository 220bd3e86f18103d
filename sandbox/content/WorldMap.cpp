// The world, with a pin in the club's country, or with one region lit.
#include "sandbox/content/Painters.h"

namespace content {
namespace {

// Longitude and latitude, in degrees. The lands are North America, Greenland, South America, Africa, Europe with Asia, Britain,
// Japan, Indonesia and Australia; the hometowns are Japan, England, France, Germany, Italy, Spain and Brazil.
// clang-format off
const std::vector<Vec2> kLands[] = {
    {{-166, 68}, {-130, 71}, {-95, 72}, {-92, 58}, {-80, 53}, {-76, 62}, {-56, 52}, {-74, 40}, {-81, 26}, {-96, 28}, {-95, 19},
        {-79, 8}, {-105, 19}, {-123, 38}, {-126, 50}, {-145, 60}, {-164, 56}},
    {{-60, 78}, {-22, 80}, {-24, 69}, {-44, 60}, {-54, 67}},
    {{-78, 8}, {-62, 11}, {-50, 1}, {-35, -7}, {-41, -22}, {-57, -37}, {-68, -55}, {-75, -48}, {-70, -19}, {-81, -5}},
    {{-6, 35}, {10, 37}, {19, 31}, {32, 31}, {43, 12}, {51, 11}, {40, -5}, {35, -24}, {20, -35}, {12, -17}, {9, 4}, {-8, 5}, {-17, 15}},
    {{-9, 37}, {-9, 43}, {-1, 44}, {-4, 48}, {9, 55}, {22, 55}, {28, 60}, {22, 65}, {15, 56}, {5, 60}, {25, 71}, {45, 67}, {105, 77},
        {180, 68}, {157, 52}, {142, 58}, {138, 47}, {127, 35}, {119, 39}, {121, 27}, {107, 20}, {106, 9}, {98, 12}, {91, 22}, {78, 8},
        {68, 24}, {50, 29}, {59, 22}, {44, 13}, {34, 30}, {36, 37}, {23, 38}, {13, 45}, {17, 39}, {8, 44}, {-2, 37}},
    {{-6, 50}, {2, 51}, {-3, 59}, {-6, 57}},
    {{130, 32}, {140, 35}, {145, 44}, {141, 45}, {138, 38}},
    {{96, 5}, {106, -7}, {120, -9}, {118, 6}, {108, 0}},
    {{114, -22}, {131, -12}, {139, -17}, {143, -11}, {153, -27}, {147, -39}, {131, -32}, {116, -35}},
};
constexpr struct { int hometown; Vec2 place; } kHometowns[] = {
    {1, {138, 36}}, {11, {-2, 53}}, {12, {2, 47}}, {13, {10, 51}}, {14, {12, 43}}, {15, {-4, 40}}, {51, {-48, -16}},
};
// clang-format on

// Where a place of the world lies on the picture, in shares of its width.
Vec2 projected(Vec2 place) {
    constexpr Vec2 kUpperLeft = {-175, 92};  // degrees

    // So many degrees are as long as the picture is wide. It takes fewer upwards, since most maps stretch the world that way.
    constexpr float kSideways = 360, kUpwards = 305;
    return {(place.x - kUpperLeft.x) / kSideways, (kUpperLeft.y - place.y) / kUpwards};
}

}  // namespace

void worldMap(Brush& b, Dice&, std::string_view name) {
    b.rect(0, 0, 1, b.height(), .02f).fill(Color::hex(0x2B6FC2), Color::hex(0x174A8E));
    for (float line = .1f; line < 1; line += .1f) b.rect(line, 0, .001f, 1).rect(0, line, 1, .001f).fill({1, 1, 1, .1f});
    for (auto land : kLands) {
        for (Vec2& corner : land) corner = projected(corner);
        b.polygon(land).keepPath().fill(Color::hex(0xB7E2A5), Color::hex(0x7CC583));
        b.stroke({1, 1, 1, .6f}, .002f);  // along the coast
    }
    for (auto& [hometown, place] : kHometowns) {
        if (hometown != numberIn(name)) continue;
        Vec2 at = projected(place);
        b.circle(at.x, at.y, .07f).glow(kGold);
        b.icon("map-marker", at.x, at.y - .032f, .075f).fill(kRed);  // its lower tip is at the place
    }
}

void region(Brush& b, Dice&, std::string_view name) {
    // Around Europe, Africa, North America, South America, and Asia with Oceania, by the number in the picture's name.
    const std::vector<Vec2> borders[] = {{{-15, 36}, {0, 36.5f}, {12, 38}, {28, 36}, {58, 50}, {60, 85}, {-15, 85}},
        {{-20, 36}, {12, 38}, {33, 31}, {43, 12.5f}, {55, 12.5f}, {55, -40}, {-20, -40}},
        {{-175, 85}, {-18, 85}, {-18, 30}, {-78.5f, 12}, {-78.5f, 5}, {-175, 5}},
        {{-78.5f, 12}, {-30, 12}, {-30, -60}, {-85, -60}, {-85, 0}},
        {{60, 85}, {58, 50}, {28, 36}, {33, 31}, {43, 12.5f}, {55, 12.5f}, {55, -50}, {185, -50}, {185, 85}}};

    // This picture is taller than that of the whole map, so all lies lower.
    auto trace = [&](std::vector<Vec2> corners) -> Brush& {
        for (Vec2& corner : corners) corner = projected(corner) + Vec2{0, .08f};
        return b.polygon(corners);
    };

    b.rect(0, 0, 1, b.height(), .03f).fill(light(kNavy, .15f), kNavy);
    for (auto& land : kLands) trace(land).fill(light(kNavy, .45f));
    trace(borders[numberIn(name) - 1]).clip();
    for (auto& land : kLands) trace(land).fill(kGold);
    b.unclip();
}

}  // namespace content
