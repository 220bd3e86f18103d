/*
 * Draws an icon on a round badge in front of slowly turning rays. OnFrame only adds up time, and
 * Draw works out the rays' length and angle from it. Until Set has given an icon, a Sign draws
 * nothing, not even its rays.
 */
#include "scenes/nurture/Sign.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Palette.h"

#include <numbers>

namespace Palvo::Scenes::StarChallenge {

using namespace palette;

void Rays::OnFrame() { mAge += Clock::deltaTime(); }

void Rays::Draw(engine::DrawList& list) const {
    constexpr int kRays = 12;
    constexpr float kStep = 2 * std::numbers::pi_v<float> / kRays, kSpeed = .3f, kGrowth = 3;
    Rect area = node().rect();
    Vec2 middle = area.center();
    // The rays reach full length after a third of a second. At .6 of the height they go past the
    // upper and lower edges, which are .5 away.
    float reach = area.height * .6f * std::min(1.f, mAge * kGrowth);
    auto tip = [&](float angle) { return middle + Vec2{std::cos(angle), std::sin(angle)} * reach; };
    for (int i = 0; i < kRays; ++i) {
        float angle = float(i) * kStep + mAge * kSpeed;
        Color gone = faded(mColor, 0);
        // A ray covers half its step, 15 of 30 degrees. The middle is given twice, which makes the
        // quad a triangle that fades toward its tips.
        list.quad(nullptr, {middle, tip(angle + kStep / 2), tip(angle), middle}, {}, {mColor, gone, gone, mColor});
    }
}

void Sign::Set(const char* icon, Color color) {
    mIcon = icon;
    mColor = color;
}

void Sign::Draw(engine::DrawList& list) const {
    if (!mIcon) return;
    Rays::Draw(list);
    auto square = [middle = node().rect().center()](float side) {
        return Rect{middle.x - side / 2, middle.y - side / 2, side, side};
    };
    list.panel(square(kSize * .6f), mColor, kWhite, kSize * .3f, 5);
    list.icon(mIcon, square(kSize * .32f), kWhite);
}

}  // namespace Palvo::Scenes::StarChallenge
