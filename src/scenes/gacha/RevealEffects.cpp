#include "scenes/gacha/RevealEffects.h"

#include "common/Ease.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Palette.h"
#include "framework/ab/Manager.h"
#include "ui/LightRays.h"

#include <algorithm>
#include <numbers>

namespace Palvo::Scenes::PremiumScout {
namespace {

using namespace palette;

constexpr float kFullTurn = 2 * std::numbers::pi_v<float>;

// Places count from the middle of the desk.
constexpr struct {
    const char* picture;
    int expectation;
    Vec2 at;
    float size, degrees;
} kProps[] = {
    {"desk_coffee.png", 1, {-260, -562}, 190, 20},
    {"desk_pen.png", 1, {275, -560}, 200, 8},
    {"desk_newspaper.png", 2, {-255, 560}, 220, 12},
    {"desk_phone.png", 2, {-75, 565}, 190, -12},
    {"desk_ticket.png", 3, {90, 565}, 180, 8},
    {"desk_medal.png", 3, {-85, -565}, 190, -8},
    {"desk_camera.png", 3, {110, -562}, 170, 12},
};

Vec2 toward(float angle) { return {std::cos(angle), std::sin(angle)}; }

// What is drawn with this stands at `at`, turned by an angle in radians.
Affine placed(Vec2 at, float angle) { return {toward(angle), toward(angle + kFullTurn / 4), at}; }

// A random number from 0 to 1, which is always the same for one piece and purpose.
float scatter(int piece, int purpose) {
    float noise = std::sin(float(piece) * 12.9898f + float(purpose) * 78.233f) * 43758.5453f;
    return noise - std::floor(noise);
}

}  // namespace

Array<String> DeskParts::Pictures() {
    Array<String> names(0);
    for (auto& prop : kProps) names.add(prop.picture);
    return names;
}

void Effect::OnEnable() { mBegan = Clock::time(); }
float Effect::age() const { return float(Clock::time() - mBegan); }

void DeskParts::Draw(engine::DrawList& list) const {
    constexpr float kArrival = .35f;  // seconds in which a thing slides onto the desk
    constexpr float kApart = .09f;    // seconds from one thing to the next
    float time = age();
    float bright = std::min(time / .6f, 1.f);  // the light comes up in .6 seconds
    Vec2 middle = node().rect().center();
    list.fill(node().rect(), faded(kNight, bright * .3f * float(mExpectation - 1)));  // the light shows better in the dark

    float reach = std::hypot(node().rect().width, node().rect().height);
    auto shine = [&](Color color, int count, float turn) {
        LightRays{.color = color, .count = count, .turn = turn, .reach = reach, .from = 280, .rim = .33f, .adds = true}.Draw(
            list, middle);
    };
    if (mExpectation >= 2) shine(faded(mLight, bright * .5f), 14, time * .15f);
    if (mExpectation >= 3) shine(faded(kGold, bright * .45f), 9, time * -.22f);

    // Stars fly outwards from behind the binder, again and again. They are brightest halfway.
    int sparkles = mExpectation >= 3 ? 36 : 0;
    for (int i = 0; i < sparkles; ++i) {
        float share = std::fmod(time * .35f + scatter(i, 0), 1.f);
        float size = 14 + 26 * scatter(i, 1);
        float away = 360 + 380 * share;  // from the middle
        Vec2 at = middle + toward(scatter(i, 2) * kFullTurn) * away;
        list.icon(
            "star", {at.x - size / 2, at.y - size / 2, size, size}, faded(kCream, bright * std::sin(share * kFullTurn / 2)));
    }

    for (size_t i = 0; i < std::size(kProps); ++i) {
        auto& prop = kProps[i];
        float share = std::clamp((time - float(i) * kApart) / kArrival, 0.f, 1.f);
        float half = prop.size / 2;
        if (prop.expectation > mExpectation || share == 0) continue;
        // It slides in from farther outside, a little too far, and back to its place.
        constexpr float kFrom = 1.6f, kTo = 1;  // multiples of its final distance from the middle
        constexpr float kWhole = 1;             // the share at which it has arrived
        float away = CustomEase::EaseFunc::BackOut(share, kFrom, kTo - kFrom, kWhole);
        list.pushTransform(placed(middle + prop.at * away, prop.degrees * kFullTurn / 360));
        if (auto picture = RORUR::Ab::Manager::LoadAsset<engine::Texture>(prop.picture))
            list.picture(picture, {-half, -half, prop.size, prop.size}, {0, 0, 1, 1}, {1, 1, 1, share});
        list.popTransform();
    }
}

void Confetti::Draw(engine::DrawList& list) const {
    constexpr Color kColors[] = {kGold, kCream, kBonus, kBoostOnDark, kWhite};
    constexpr float kLife = 3;
    float time = age();
    if (time >= kLife) return;
    float flown = 1 - std::exp(-3.5f * time);  // the pieces burst apart, get slower, and then fall
    for (int i = 0; i < mPieces; ++i) {
        float farthest = 200 + 560 * scatter(i, 1);  // from the middle
        float weight = 40 + 60 * scatter(i, 2);      // how fast it falls
        Vec2 at = node().rect().center() + toward(scatter(i, 0) * kFullTurn) * (flown * farthest);
        at.y -= time * time * weight;

        // Each piece turns over on its way, which changes the height that is seen.
        float firstAngle = float(i);  // radians: no two pieces begin alike
        float height = 26 * std::abs(std::sin(time * 7 + firstAngle));
        list.pushTransform(placed(at, time * 4 * (scatter(i, 3) - .5f) + firstAngle));
        list.fill({-7, -height / 2, 14, height}, faded(kColors[size_t(i) % std::size(kColors)], std::min(kLife - time, 1.f)));
        list.popTransform();
    }
}

}  // namespace Palvo::Scenes::PremiumScout
