// The banners of gachas, and the desk on which drawn players are revealed.
#include "sandbox/content/Painters.h"

#include <algorithm>

namespace content {
namespace {

struct Theme {
    int number;
    uint32_t color;
    std::string_view icon;
    int stars;
};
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

void card(Brush& b, Vec2 at, float degrees, Color color, std::string_view icon) {
    constexpr float kWidth = .14f, kHeight = .195f, kEdge = .006f;
    b.turn(degrees, at.x, at.y);
    b.rect(at.x - kWidth / 2, at.y - kHeight / 2, kWidth, kHeight, .014f).shadow(.008f);
    b.fill(light(kGold, .6f), dark(kGold, .15f));
    b.rect(at.x - kWidth / 2 + kEdge, at.y - kHeight / 2 + kEdge, kWidth - 2 * kEdge, kHeight - 2 * kEdge, .01f)
        .fill(light(color, .2f), dark(color, .5f));
    b.icon(icon, at.x, at.y, .085f).fill(kWhite, light(kGold, .55f));
    b.turn(-degrees, at.x, at.y);
}

}  // namespace

void gachaBanner(Brush& b, Dice& dice, std::string_view name) {
    constexpr int kRays = 14;
    auto* found = std::ranges::find(kThemes, numberIn(name), &Theme::number);
    const Theme& theme = found == std::end(kThemes) ? kThemes[0] : *found;
    Color color = Color::hex(theme.color);
    float h = b.height();
    Vec2 heart = {.79f, h * .47f};
    b.rect(0, 0, 1, h).fill(color, dark(color, .6f));
    for (int i = 0; i < kRays; ++i) {
        auto far = [&](float step) { return heart + Vec2{std::cos(step * 6.283f / kRays), std::sin(step * 6.283f / kRays)}; };
        b.polygon({heart, far(float(i)), far(float(i) + .45f)}).fill({1, 1, 1, .07f});
    }
    b.circle(heart.x, heart.y, .26f).glow({1, .95f, .75f, .7f});
    for (int i = 0; i < 22; ++i)
        b.star(dice.between(.4f, .99f), dice.between(0, h), dice.between(.004f, .013f), 4, .3f).fill({1, 1, 1, .75f});
    card(b, heart + Vec2{-.105f, .014f}, -14, dark(color, .2f), "user");
    card(b, heart + Vec2{.105f, .014f}, 14, dark(color, .2f), "user");
    card(b, heart, 0, color, theme.icon);
    for (int i = 0; i < theme.stars; ++i) {
        b.star(heart.x + float(i - 2) * .046f, h - .04f, .024f).shadow(.004f);
        b.fill(light(kGold, .6f), kGold);
    }
}

void desk(Brush& b, Dice& dice, std::string_view) {
    constexpr Color kWood = Color::hex(0x5B3A22);
    constexpr int kPlanks = 5, kGrains = 26;
    constexpr float kWidth = 1.f / kPlanks;
    float h = b.height();
    for (int plank = 0; plank < kPlanks; ++plank) {
        float left = float(plank) * kWidth;
        Color color = dark(kWood, dice.between(.05f, .22f));
        b.rect(left, 0, kWidth, h).fill(color, dark(color, .35f));
        for (int i = 0; i < kGrains; ++i)
            b.rect(left + dice.between(0, kWidth), dice.between(-.3f, h), dice.between(.001f, .004f), dice.between(.3f, 1), .002f)
                .fill({0, 0, 0, dice.between(.06f, .2f)});
        b.rect(left, 0, .004f, h).fill({0, 0, 0, .45f});
    }
    b.circle(.5f, h * .45f, .95f).glow({1, .85f, .6f, .3f});
}

}  // namespace content
