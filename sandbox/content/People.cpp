// Faces.
#include "sandbox/content/figures/People.h"
#include "api/ColorDef.h"
#include "engine/Format.h"
#include "sandbox/content/Names.h"
#include "sandbox/content/Painters.h"
#include "sandbox/server/rules/Origins.h"

#include <optional>

namespace content {
namespace {

constexpr Color kSkins[] = {
    Color::hex(0xF6D2B3), Color::hex(0xEFC09A), Color::hex(0xD9A072), Color::hex(0xA9714B), Color::hex(0x7B4E33)};
constexpr Color kHairs[] = {Color::hex(0x1E1A19), Color::hex(0x2C211C), Color::hex(0x4A3020), Color::hex(0x7A4B24),
    Color::hex(0xB98A45), Color::hex(0x6B6B70)};

Brush& outline(Brush& b) {
    return b.curve({{.29f, .36f}, {.28f, .1f}, {.72f, .1f}, {.71f, .36f}, {.71f, .56f}, {.6f, .68f}, {.5f, .68f}, {.4f, .68f},
        {.29f, .56f}, {.29f, .36f}});
}

constexpr int kDrawnStyles = 6, kLongHair = kDrawnStyles - 1;
constexpr int kDrawnAs[kHairStyles] = {4, 4, 1, 1, 2, 0, 5, 3, 2, 4, 4, 5, 5, 5};  // what comes closest to a model's hair

struct Looks {
    Color skin, hair;
    int hairstyle = 0, face = 0;  // of the models, from 1
    bool hasGlasses = false, isWoman = false;
};

// A manager's portrait looks like his model. None for an id that no manager has.
std::optional<Looks> looksOf(int manager) {
    constexpr int kWomansFace = 31;
    auto cell = [&](const char* column) { return std::atoi(masterText("Headcoach", column, manager).c_str()); };
    if (!cell("face_id")) return {};
    return Looks{skinColor(cell("skin_color_id")), ColorDef::GetHairColor(cell("hair_color_id")), cell("hair_id"),
        cell("face_id"), cell("accessory_id") == 1, cell("face_id") % 100 == kWomansFace};
}

// From Japan, Korea, Brazil, Spain, Italy and England.
std::optional<Looks> looksOfAgent(int id) {
    constexpr sandbox::Complexion kAgents[] = {{2, 4}, {2, 4}, {4, 4}, {3, 12}, {3, 10}, {1, 9}};
    auto [skin, hair] = kAgents[size_t(id - 1) % std::size(kAgents)];
    return Looks{skinColor(skin), ColorDef::GetHairColor(hair)};
}

// So does that of a player.
std::optional<Looks> looksOfPlayer(int id) {
    if (id < sandbox::kFirstPlayerId) return {};
    auto [skin, hair] = sandbox::complexionOf(id);
    return Looks{skinColor(skin), ColorDef::GetHairColor(hair), sandbox::hairstyleOf(id), sandbox::faceOf(id)};
}

void hair(Brush& b, int style, Color color) {
    switch (style) {
        case 0:
            b.curve({{.29f, .4f}, {.26f, .1f}, {.74f, .1f}, {.71f, .4f}, {.68f, .28f}, {.6f, .26f}, {.5f, .27f}, {.4f, .28f},
                {.33f, .28f}, {.29f, .4f}});
            break;
        case 1:
            b.curve({{.28f, .44f}, {.2f, .06f}, {.72f, .04f}, {.73f, .42f}, {.68f, .3f}, {.5f, .22f}, {.38f, .3f}, {.33f, .32f},
                {.31f, .36f}, {.28f, .44f}});
            break;
        case 2:
            b.polygon({{.29f, .4f}, {.27f, .2f}, {.34f, .22f}, {.35f, .1f}, {.45f, .17f}, {.52f, .07f}, {.58f, .16f},
                {.68f, .11f}, {.67f, .21f}, {.74f, .22f}, {.71f, .4f}, {.66f, .29f}, {.34f, .29f}});
            break;
        case 3:
            for (int i = 0; i < 7; ++i) b.circle(.3f + .067f * float(i), .24f - .09f * std::sin(float(i) * .52f), .075f);
            break;
        case 4: b.curve({{.3f, .36f}, {.29f, .13f}, {.71f, .13f}, {.7f, .36f}, {.67f, .2f}, {.33f, .2f}, {.3f, .36f}}); break;
        default:
            b.curve({{.27f, .56f}, {.2f, .06f}, {.8f, .06f}, {.73f, .56f}, {.7f, .3f}, {.62f, .26f}, {.5f, .25f}, {.38f, .26f},
                {.3f, .3f}, {.27f, .56f}});
            break;
    }
    b.fill(light(color, .12f), color);
}

void head(Brush& b, Dice& dice, bool old, const std::optional<Looks>& looks = {}) {
    Color skin = dice.pick(kSkins);
    Color hairColor = old ? kHairs[3 + dice.roll(3)] : dice.pick(kHairs);
    bool isWoman = looks && looks->isWoman;
    if (looks) {
        skin = looks->skin;
        hairColor = looks->hair;
    }
    if (isWoman) b.rect(.24f, .2f, .52f, .52f, .2f).fill(dark(hairColor, .1f));
    b.rect(.42f, .58f, .16f, .2f).fill(dark(skin, .14f));
    b.circle(.285f, .42f, .045f).circle(.715f, .42f, .045f).fill(dark(skin, .06f));
    outline(b).fill(light(skin, .1f), skin);
    for (float x : {.41f, .59f}) {
        b.circle(x, .42f, .024f).fill(kNavy);
        b.rect(x - .045f, .355f, .09f, .018f, .009f).fill(dark(hairColor, .1f));
    }
    b.arc(.5f, .5f, .05f, 30, 150).stroke(dark(skin, .32f), .014f);
    int drawn = dice.roll(kDrawnStyles);
    hair(b, looks && looks->hairstyle ? kDrawnAs[looks->hairstyle - 1] : drawn, hairColor);
    if (looks ? looks->hasGlasses : old && dice.roll(2))
        b.rect(.345f, .385f, .13f, .08f, .03f).rect(.525f, .385f, .13f, .08f, .03f).stroke(kNavy, .012f);
    int beard = dice.roll(4) == 0 ? Face::ChinStrap : Face::Shaved;
    if (looks && looks->face) beard = faceOf(looks->face).beard;
    Color shade = {hairColor.r, hairColor.g, hairColor.b, .65f};
    if (beard == Face::ChinStrap) b.arc(.5f, .55f, .12f, 10, 170).stroke(shade, .035f);
    if (beard == Face::Goatee) b.arc(.5f, .52f, .13f, 60, 120).stroke(shade, .045f);
    if (beard == Face::Moustache) b.arc(.5f, .548f, .062f, 228, 312).stroke(shade, .02f);
}

Brush& shoulders(Brush& b) {
    return b.curve({{.1f, 1}, {.1f, .8f}, {.24f, .74f}, {.4f, .71f}, {.45f, .78f}, {.55f, .78f}, {.6f, .71f}, {.76f, .74f},
        {.9f, .8f}, {.9f, 1}});
}

}  // namespace

void player(Brush& b, Dice& dice, std::string_view name) {
    Color shirt = dice.pick(kStrong);
    shoulders(b).keep().fill(light(shirt, .12f), dark(shirt, .12f));
    b.clip();
    if (dice.roll(2))
        for (int i = 0; i < 5; ++i) b.rect(.14f + .165f * float(i), .6f, .08f, .5f).fill({1, 1, 1, .85f});
    b.unclip();
    head(b, dice, false, looksOfPlayer(numberIn(name)));
    b.arc(.5f, .7f, .115f, 20, 160).stroke(kWhite, .03f);
}

// As on his card, for which the dice have chosen a shirt before.
static void headOfPlayer(Brush& b, int id) {
    Dice dice(Format::text("player_icon_s_{0:D6}.png", id));
    dice.pick(kStrong);
    dice.roll(2);
    head(b, dice, false, looksOfPlayer(id));
}

void coach(Brush& b, Dice& dice, std::string_view name) {
    Color suit = dark(dice.pick(kStrong), .55f);
    shoulders(b).fill(light(suit, .15f), suit);
    int id = name.starts_with("manager") ? numberIn(name) : 0;
    if (sandbox::canBecomeCoach(id)) headOfPlayer(b, id);
    else head(b, dice, true, id ? looksOf(id) : looksOfAgent(numberIn(name)));
    b.polygon({{.41f, .72f}, {.59f, .72f}, {.5f, .95f}}).fill(kWhite);
    b.polygon({{.475f, .77f}, {.525f, .77f}, {.54f, .9f}, {.5f, .96f}, {.46f, .9f}}).fill(dice.pick(kStrong));
    b.polygon({{.4f, .71f}, {.5f, .96f}, {.36f, .86f}}).polygon({{.6f, .71f}, {.5f, .96f}, {.64f, .86f}}).fill(light(suit, .25f));
}

static void dummy(Brush& b) {
    b.rect(.42f, .58f, .16f, .2f).fill(dark(kSkins[1], .14f));
    shoulders(b).fill(kBlue);
    outline(b).fill(light(kSkins[1], .1f), kSkins[1]);
    b.circle(.41f, .42f, .024f).circle(.59f, .42f, .024f).fill(kNavy);
}

void hairStyle(Brush& b, Dice&, std::string_view name) {
    constexpr int kPonytail = 2002, kBob = 2003;
    constexpr std::pair<int, int> kStyles[] = {{1001, 1}, {1002, 0}, {1003, 4}, {1004, kLongHair}, {2001, 2}, {kBob, kLongHair}};
    int id = numberIn(name);
    int style = 0;
    for (auto [part, its] : kStyles)
        if (part == id) style = its;
    b.rect(0, 0, 1, 1, .1f).fill(Color::hex(0xE4ECF6));
    if (id == kBob) b.rect(.24f, .2f, .52f, .46f, .18f).fill(kHairs[2]);
    if (id == kPonytail) b.rect(.66f, .2f, .15f, .48f, .075f).fill(kHairs[2]);
    dummy(b);
    hair(b, style, kHairs[2]);
}

void accessory(Brush& b, Dice&, std::string_view name) {
    b.rect(0, 0, 1, 1, .1f).fill(Color::hex(0xE4ECF6));
    dummy(b);
    hair(b, 0, kHairs[2]);
    if (name.ends_with("01.png")) b.circle(.405f, .42f, .075f).circle(.595f, .42f, .075f).stroke(kNavy, .018f);
    if (name.ends_with("02.png")) b.rect(.28f, .25f, .44f, .06f, .03f).fill(kWhite);
}

void nobody(Brush& b, Dice&, std::string_view) {
    Color gray = Color::hex(0x9FACBC);
    shoulders(b).fill(light(gray, .1f), dark(gray, .1f));
    b.rect(.42f, .58f, .16f, .2f).fill(dark(gray, .08f));
    outline(b).fill(light(gray, .25f), gray);
    b.text("?", .5f, .4f, .3f).fill(kWhite);
}

}  // namespace content
