// The effects of skills, and the confetti of a final: tables of emitters over one sheet of sprites.
#include "sandbox/content/effects/Effects.h"
#include "engine/Format.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/figures/Figures.h"

namespace content {
namespace {

using engine::Emission;

enum Shape { Glow, Star, Ring, Streak, Flame, Shield, Chevron, Puff };

// Where a sprite lies on the sheet, which has two rows of four. Its upper row begins at .5, since y counts from the foot.
constexpr Rect cellOf(Shape shape) { return {float(shape % 4) / 4, shape < 4 ? .5f : 0, .25f, .5f}; }

std::string paintSprites() {
    constexpr Color kWhite = {1, 1, 1, 1}, kFaint = {1, 1, 1, .3f};
    constexpr float kCell = .25f;  // how wide and high the place of a sprite is; the sheet is 1 wide
    constexpr float r = .115f;     // the radius of a sprite
    Brush b(512, 256);

    // A point of a sprite, from -1 to 1 in both directions. y grows downwards.
    auto at = [](Shape shape, float x = 0, float y = 0) {
        return Vec2{(float(shape % 4) + .5f) * kCell + x * r, (float(shape / 4) + .5f) * kCell + y * r};
    };

    b.circle(at(Glow).x, at(Glow).y, r).glow(kWhite);
    b.circle(at(Star).x, at(Star).y, r * .6f).glow(kWhite);
    b.star(at(Star).x, at(Star).y, r, 4, .2f).fill(kWhite);
    b.circle(at(Ring).x, at(Ring).y, r * .84f).keepPath().stroke(kFaint, r * .28f);
    b.stroke(kWhite, r * .09f);
    b.polygon({at(Streak, 0, -1), at(Streak, .8f, -.5f), at(Streak, 0, 1), at(Streak, -.8f, -.5f)}).fill(kWhite, {1, 1, 1, .1f});

    b.curve({at(Flame, .1f, -1), at(Flame, .2f, -.2f), at(Flame, 1.3f, .8f), at(Flame, 0, .95f), at(Flame, -1.2f, .8f),
                at(Flame, -.3f, -.1f), at(Flame, .1f, -1)})
        .fill({1, 1, 1, .7f}, kWhite);

    b.polygon({at(Shield, 0, -.9f), at(Shield, .78f, -.45f), at(Shield, .78f, .45f), at(Shield, 0, .9f), at(Shield, -.78f, .45f),
                  at(Shield, -.78f, -.45f)})
        .keepPath()
        .fill(kFaint);
    b.stroke(kWhite, r * .1f);

    b.polygon({at(Chevron, 0, -.8f), at(Chevron, .9f, .1f), at(Chevron, .9f, .7f), at(Chevron, 0, -.15f), at(Chevron, -.9f, .7f),
                  at(Chevron, -.9f, .1f)})
        .fill(kWhite);

    for (Vec2 p : {at(Puff, -.3f, .1f), at(Puff, .3f, .2f), at(Puff, 0, -.3f)}) b.circle(p.x, p.y, r * .65f).glow(kWhite);
    return b.png();
}

// ---- Emitters. Their colours come from the effect. They last about 1.7 seconds, for which a skill holds the match.

constexpr Emission kFlash = {.burst = 1,
    .rate = 3,
    .duration = 1.1f,
    .life = {.6f, .6f},
    .origin = {0, 1, 0},
    .size = {2.2f, 2.2f},
    .growth = 1.7f,
    .fadeOut = .8f,
    .cell = cellOf(Glow)};
constexpr Emission kRings = {.burst = 1,
    .rate = 3,
    .facing = Emission::Ground,
    .life = {.7f, .7f},
    .origin = {0, .05f, 0},
    .size = {.7f, .7f},
    .growth = 5.5f,
    .fadeOut = .6f,
    .cell = cellOf(Ring)};
constexpr Emission kFlames = {.rate = 60,
    .duration = 1.2f,
    .life = {.35f, .6f},
    .origin = {0, .2f, 0},
    .ring = .55f,
    .velocity = {0, 2.8f, 0},
    .scatter = .4f,
    .size = {.3f, .55f},
    .growth = .3f,
    .stretch = 1.7f,
    .cell = cellOf(Flame)};
constexpr Emission kRays = {.rate = 45,
    .duration = 1.25f,
    .facing = Emission::Along,
    .life = {.3f, .5f},
    .ring = .7f,
    .velocity = {0, 6, 0},
    .size = {.08f, .14f},
    .stretch = 14,
    .cell = cellOf(Streak)};
constexpr Emission kSparks = {.burst = 36,
    .rate = 20,
    .facing = Emission::Along,
    .life = {.4f, .7f},
    .origin = {0, .8f, 0},
    .velocity = {0, 1, 0},
    .scatter = 5.5f,
    .gravity = 4,
    .drag = 2,
    .size = {.08f, .13f},
    .stretch = 6,
    .cell = cellOf(Streak)};
constexpr Emission kWhirl = {.rate = 70,
    .duration = 1.1f,
    .life = {.5f, .7f},
    .ring = .6f,
    .velocity = {0, 3, 0},
    .outward = .3f,
    .swirl = 620,
    .size = {.28f, .5f},
    .growth = .3f,
    .cell = cellOf(Star)};
constexpr Emission kTwinkle = {.burst = 6,
    .rate = 22,
    .duration = 1.15f,
    .life = {.35f, .6f},
    .origin = {0, 1.1f, 0},
    .box = {.8f, .9f, .8f},
    .velocity = {0, .5f, 0},
    .size = {.25f, .55f},
    .growth = .2f,
    .spin = 90,
    .cell = cellOf(Star)};
constexpr Emission kMeteors = {.rate = 24,
    .duration = 1.2f,
    .facing = Emission::Along,
    .life = {.45f, .5f},
    .origin = {-2, 4.4f, 0},
    .box = {1.3f, .2f, 1.3f},
    .velocity = {4, -9, 0},
    .size = {.12f, .22f},
    .stretch = 9,
    .fadeOut = .15f,
    .cell = cellOf(Streak)};
constexpr Emission kDust = {.burst = 16,
    .rate = 10,
    .life = {.5f, .8f},
    .origin = {0, .2f, 0},
    .ring = .4f,
    .velocity = {0, .5f, 0},
    .outward = 3,
    .drag = 3,
    .size = {.4f, .7f},
    .growth = 1.8f,
    .spin = 60,
    .fadeOut = .8f,
    .cell = cellOf(Puff)};
constexpr Emission kShields = {.burst = 5,
    .rate = 13,
    .life = {.6f, .8f},
    .origin = {0, 1.1f, 0},
    .box = {0, .8f, 0},
    .ring = .95f,
    .swirl = 110,
    .size = {.5f, .7f},
    .fadeIn = .25f,
    .cell = cellOf(Shield)};
constexpr Emission kHalo = {.burst = 1,
    .rate = 2.5f,
    .life = {.7f, .7f},
    .origin = {0, 1.1f, 0},
    .size = {1.4f, 1.4f},
    .growth = 2.6f,
    .fadeOut = .7f,
    .cell = cellOf(Ring)};
constexpr Emission kRise = {.rate = 9,
    .duration = 1.1f,
    .life = {.6f, .7f},
    .origin = {0, .5f, 0},
    .ring = .5f,
    .velocity = {0, 2.2f, 0},
    .size = {.3f, .42f},
    .cell = cellOf(Chevron)};
constexpr Emission kSink = {.rate = 9,
    .duration = 1.1f,
    .life = {.6f, .7f},
    .origin = {0, 2.2f, 0},
    .ring = .5f,
    .velocity = {0, -2.2f, 0},
    .size = {.3f, .42f},
    .cell = {.5f, .5f, .25f, -.5f}};  // the chevron, upside down
constexpr Emission kDaze = {.rate = 8,
    .life = {.8f, .8f},
    .origin = {0, 2.05f, 0},
    .ring = .35f,
    .swirl = 420,
    .size = {.25f, .32f},
    .cell = cellOf(Star)};
constexpr Emission kAura = {.rate = 22,
    .loops = true,
    .follows = true,
    .life = {.4f, .6f},
    .origin = {0, 1.2f, 0},
    .box = {.35f, .5f, .35f},
    .velocity = {0, 1.4f, 0},
    .size = {.7f, 1},
    .growth = .4f,
    .stretch = 1.5f,
    .fadeIn = .3f,
    .cell = cellOf(Flame)};
constexpr Emission kWake = {.rate = 70,
    .loops = true,
    .life = {.35f, .6f},
    .scatter = 1.5f,
    .size = {.4f, .7f},
    .growth = .3f,
    .spin = 120,
    .cell = cellOf(Star)};
constexpr Emission kShine = {
    .rate = 10, .loops = true, .follows = true, .life = {.3f, .3f}, .size = {1.1f, 1.3f}, .fadeIn = .4f, .cell = cellOf(Glow)};
constexpr Emission kEmbers = {.rate = 90,
    .loops = true,
    .life = {.2f, .4f},
    .velocity = {0, .9f, 0},
    .scatter = .6f,
    .size = {.45f, .7f},
    .growth = .2f,
    .stretch = 1.3f,
    .cell = cellOf(Flame)};

struct Effect {
    int id;
    uint32_t deep, pale;  // its particles have these colours, and one between them
    std::vector<Emission> emitters;
    float trail = 0;  // the width of the ribbon behind the ball; 0 is none
};

// The ids are the game's: below 10000 the effects around the user of a skill, from 10000 those of the ball, and from 30000 those
// around the players whom the skill marks. A chain of skills has 90000 for the ball and 90001 for its user, and the ball in a
// highlight has 99999.
const Effect kEffects[] = {
    {1, 0xFF4A12, 0xFFC93C, {kFlash, kRings, kFlames, kSparks}},
    {2, 0x37C8F0, 0xE4FBFF, {kFlash, kRings, kWhirl, kDust}},
    {3, 0x7B4DFF, 0xFFE58A, {kFlash, kRings, kMeteors, kTwinkle}},
    {4, 0x3D9BFF, 0xFFFFFF, {kFlash, kRings, kRays, kRise}},
    {5, 0xFF5FB0, 0xFFE3F1, {kFlash, kWhirl, kTwinkle}},
    {6, 0x4A2C8F, 0xB79CFF, {kFlash, kRings, kDust, kFlames}},
    {7, 0x19D9C0, 0xE0FFF6, {kFlash, kRings, kRays}},
    {8, 0xFFC21E, 0xFFF8D8, {kFlash, kHalo, kRays, kTwinkle}},
    {9, 0x9FE8FF, 0xFFFFFF, {kRings, kTwinkle}},
    {10, 0xF08A24, 0xF3DFC0, {kFlash, kRings, kDust, kSparks}},
    {11, 0x2F7BFF, 0xBFE0FF, {kFlash, kRings, kShields}},
    {12, 0xFFD23C, 0xFFFFFF, {kFlash, kHalo, kShields, kRays}},
    {10001, 0xFF4A12, 0xFFC93C, {kShine, kEmbers}, .42f},
    {10002, 0x37A8FF, 0xE4FBFF, {kShine, kWake}, .36f},
    {10003, 0xFFC21E, 0xFFF8D8, {kShine, kWake}, .42f},
    {10004, 0x19D9C0, 0xE0FFF6, {kShine, kWake}, .26f},
    {30001, 0xFF8A1E, 0xFFE58A, {kRings, kRise}},
    {30002, 0x5B3BC4, 0xB79CFF, {kSink}},
    {30003, 0xFFD23C, 0xFFFFFF, {kDaze}},
    {90000, 0xE23CFF, 0x8AF0FF, {kShine, kWake, kEmbers}, .5f},
    {90001, 0xE23CFF, 0x8AF0FF, {kAura}},
    {99999, 0xFFE9A8, 0xFFFFFF, {kShine, kWake}, .4f},
};

// The same emitter for a screen that shows the pitch from above, where a marker stands for the player: around the marker's middle,
// short, and with nothing lying on the ground.
Emission flattened(Emission emission) {
    constexpr float kMiddle = .8f;  // the height of a player's middle
    emission.follows = true;
    bool isOnGround = emission.facing == Emission::Ground;
    emission.origin.y = isOnGround ? 0 : emission.origin.y - kMiddle;
    if (isOnGround) emission.facing = Emission::Camera;
    emission.loops = false;
    emission.duration = std::min(emission.duration, .5f);
    return emission;
}

enum View { InSpace, FromAbove };

void pack(Packer& to, const Effect& effect, const std::string& sprites, View view) {
    String name = Format::text(view == FromAbove ? "eff_skill_ui_{0:D5}" : "eff_skill_{0:D5}", effect.id);
    to.begin(name + ".prefab");

    // The materials: for sprites, for sprites that add their light to what is behind them, and for the ribbon of a trail.
    constexpr int kSprite = 0, kLight = 1, kRibbon = 2;
    engine::Model model;
    auto material = New<Material>();
    material->shader = "Palvo/Sprite";
    material->transparent = material->twoSided = true;
    auto ribbon = material->Copy();  // before the sprites get their picture: a ribbon has none
    ribbon->SetFloat("_Softness", 1);
    material->SetTexture("_MainTex", to.picture("sprites.png", sprites));
    auto light = material->Copy();
    light->additive = true;
    model.materials = {material, light, ribbon};
    model.parts = {{name}};

    Color deep = Color::hex(effect.deep);
    Color pale = Color::hex(effect.pale);
    Color glowing = Color::hex(effect.deep, .6f);  // all that shines has only this colour

    for (Emission emission : effect.emitters) {
        bool shines = emission.cell == cellOf(Glow);
        for (int i = 0; i < 3; ++i) emission.colors[i] = shines ? glowing : mixed(deep, pale, float(i) / 2);
        if (view == FromAbove) emission = flattened(emission);
        model.emitters.push_back({.part = 0, .material = shines ? kLight : kSprite, .emission = emission});
    }

    if (effect.trail > 0)
        model.ribbons = {{.part = 0,
            .material = kRibbon,
            .time = 1,
            .startWidth = effect.trail,
            .endWidth = .04f,
            .startColor = mixed(deep, pale, .5f),
            .endColor = Color::hex(effect.deep, 0)}};

    to.add(name + ".prefab", model);
    to.end();
}

// The confetti of a final.
void packShower(Packer& to) {
    engine::Model model;
    model.parts = {{"eff_match_confetti"}};
    model.materials = {New<Material>()};
    model.materials[0]->shader = "Palvo/Sprite";
    model.materials[0]->twoSided = true;

    Emission shower = {.rate = 240,
        .loops = true,
        .prewarmed = true,
        .facing = Emission::Tumbling,
        .life = {5.5f, 6},
        .origin = {0, 6, 0},
        .box = {5, .5f, 5},
        .velocity = {0, -1.1f, 0},
        .scatter = .25f,
        .sway = .15f,
        .size = {.04f, .06f},
        .stretch = 1.5f,
        .spin = 240,
        .fadeIn = 0,
        .fadeOut = 0,
        .colors = {Color::hex(0xF5C542), Color::hex(0xF7F7F2), Color::hex(0xE8A020)}};

    model.emitters = {{.part = 0, .material = 0, .emission = shower}};
    to.pack("eff_match_confetti.prefab", model);
}

}  // namespace

void makeEffects(const std::string& folder) {
    constexpr int kFirstOfBall = 10000, kChainAura = 90001;
    Packer packer(folder);
    std::string sprites = paintSprites();
    for (auto& effect : kEffects) {
        pack(packer, effect, sprites, InSpace);
        bool isAroundUser = effect.id < kFirstOfBall || effect.id == kChainAura;
        if (isAroundUser) pack(packer, effect, sprites, FromAbove);  // no others are shown there
    }
    packShower(packer);
    packHomeEffects(packer);
    packSixStars(packer);
}

}  // namespace content
