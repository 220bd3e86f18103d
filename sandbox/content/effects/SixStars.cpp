// The lights of six-star cards: materials for the frame and for each star, and the clips that move them.
#include "engine/Format.h"
#include "engine/space/Motion.h"
#include "sandbox/content/effects/Effects.h"
#include "sandbox/content/figures/Figures.h"

#include <numbers>

namespace content {
namespace {

using engine::Motion;

constexpr Color kWhite = {1, 1, 1, 1};
constexpr float kSeconds = 3;  // the length of each clip

std::string paintGlow() {
    Brush b(64, 64);
    b.circle(.5f, .5f, .5f).glow(kWhite);
    return b.png();
}

std::string paintGlint() {
    Brush b(64, 64);
    b.circle(.5f, .5f, .25f).glow(kWhite);
    b.star(.5f, .5f, .5f, 4, .16f).fill(kWhite);
    return b.png();
}

enum Form { Glow, Glint };
struct Light {
    Form form;
    Color color;
};

// A material shows all its lights at once, and a clip moves them. Materials can share a clip, which for this one begins so many
// seconds earlier.
void packMaterial(Packer& to, const String& name, std::initializer_list<Light> lights, float secondsEarlier = 0) {
    to.begin(name);
    auto glow = to.picture(name + ".glow.png", paintGlow());
    auto glint = to.picture(name + ".glint.png", paintGlint());

    Material material;
    material.name = name;
    material.shader = "Palvo/Sprite";
    material.additive = true;
    material.SetFloat("_Phase", secondsEarlier);

    // A point, in the place of a colour: its red is x and its green y. A light turns about the middle of its picture.
    constexpr Color kMiddle = {.5f, .5f, 0, 0};

    int index = 1;
    for (auto& light : lights) {
        material.SetTexture(Format::text("_Tex{0}", index), light.form == Glint ? glint : glow);
        material.SetColor(Format::text("_Color{0}", index), light.color);
        material.SetColor(Format::text("_CenterPos{0}", index), kMiddle);
        ++index;
    }

    to.add(name, material);
    to.end();
}

// Where one light is at a moment of the clip. Lengths are shares of the card's or the star's own size.
struct Place {
    Vec2 at;     // from its middle
    float turn;  // degrees
    Vec2 scale;
};

// For each light, a function says where it is, when a share of the clip has passed.
void packClip(Packer& to, const String& name, std::initializer_list<std::function<Place(float share)>> lights) {
    constexpr int kKeys = 60;
    Motion clip;
    clip.name = name;
    clip.length = kSeconds;
    clip.loops = true;

    for (auto& placeAt : lights) {
        auto& track = clip.tracks.emplace_back();
        track.bone = Format::text("mProp{0}", int(clip.tracks.size()));  // no bone, but a light: mProp1 is the first
        for (int i = 0; i <= kKeys; ++i) {
            Place place = placeAt(float(i) / kKeys);
            track.keys.push_back({{place.at.x, place.at.y, 0}, Quat::euler({0, 0, place.turn})});
            track.scales.push_back({place.scale.x, place.scale.y, 1});
        }
    }

    to.pack(name, clip);
}

// Rises from 0 to 1 and falls back within a part of the clip.
float flash(float share, float from, float length) {
    float within = (share - from) / length;
    return within > 0 && within < 1 ? std::sin(within * std::numbers::pi_v<float>) : 0;
}

// A star that flashes up once and turns.
auto twinkle(Vec2 at, float from, float size) {
    return [=](float share) {
        constexpr float kTurn = 300;  // degrees in the whole clip
        float seen = size * flash(share, from, .3f);
        return Place{at, (share - from) * kTurn, {seen, seen}};
    };
}

}  // namespace

void packSixStars(Packer& to) {
    constexpr Color kGleam = {1, 1, 1, .55f}, kSpark = {1, .95f, .75f, 1};

    // The card's frame: a slanted gleam that runs across it in the first third of the clip, a glow from below, and three sparks.
    packMaterial(to, "icon_star6_mat_1.mat",
        {{Glow, kGleam}, {Glow, {.7f, .5f, 1, .35f}}, {Glint, kSpark}, {Glint, kSpark}, {Glint, kSpark}});
    auto gleam = [](float share) {
        constexpr float kStart = -1.1f;  // left of the card, which reaches from -.5 to .5
        constexpr float kWay = 7;        // how far it would get in the whole clip
        constexpr float kEnd = .35f;     // the share of the clip after which it is gone, since it is right of the card
        constexpr float kHeight = 2.6f;  // higher than the card, as it is slanted
        float x = kStart + kWay * share;
        float width = share < kEnd ? .4f : 0;
        return Place{{x, 0}, -18, {width, kHeight}};
    };
    auto aura = [](float share) { return Place{{0, -.5f}, 0, {1.8f, .6f + .4f * flash(share, 0, 1)}}; };
    packClip(to, "icon_star6_anim_1.anim",
        {gleam, aura, twinkle({.38f, .36f}, .2f, .3f), twinkle({-.4f, .05f}, .45f, .24f), twinkle({.36f, -.14f}, .68f, .22f)});

    // The six stars.
    constexpr uint32_t kRainbow[] = {0xFF5A5A, 0xFFA63C, 0xFFF04A, 0x5CFF8A, 0x55B4FF, 0xC47BFF};
    for (int i = 0; i < int(std::size(kRainbow)); ++i) {
        // Each star shines a little after the one before. The clip is repeated, so one that has begun nearly a whole loop earlier
        // is a little late.
        float delay = .15f * float(i);
        float secondsEarlier = kSeconds - delay;
        packMaterial(to, Format::text("icon_star6_mat_star_{0}.mat", i + 1),
            {{Glow, Color::hex(kRainbow[i], .8f)}, {Glint, kWhite}}, secondsEarlier);
    }
    auto halo = [](float share) {
        float size = 1.1f + .5f * flash(share, 0, .5f);
        return Place{{}, 0, {size, size}};
    };
    packClip(to, "icon_star6_anim_star.anim", {halo, twinkle({.12f, .14f}, .1f, 1.3f)});
}

}  // namespace content
