/*
 * Draws turning rays and, in LitSign, a round sign with an icon over them. OnFrame adds up mAge,
 * from which Draw takes both the angle and the length of the rays.
 */
#include "widgets/LitSign.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "ui/LightRays.h"

WIDGET(Palvo::Scenes::Shared::Rays)

namespace Palvo::Scenes::Shared {

using namespace palette;

void Rays::OnFrame() { mAge += Clock::deltaTime(); }

void Rays::Draw(engine::DrawList& list) const {
    constexpr float kSpeed = .3f;  // by which the rays turn
    constexpr float kGrowth = 3;   // the rays have their full length after a third of a second
    Rect area = node().rect();
    // With a height of 200, the reach is 36 after .1 seconds and stays at 120 once fully grown.
    float reach = area.height * .6f * std::min(1.f, mAge * kGrowth);
    LightRays{.color = mColor, .turn = mAge * kSpeed, .reach = reach}.Draw(list, area.center());
}

void LitSign::Set(const char* icon, Color color) {
    mIcon = icon;
    mColor = color;
}

void LitSign::Draw(engine::DrawList& list) const {
    if (!mIcon) return;
    Rays::Draw(list);
    auto square = [middle = node().rect().center()](float side) {
        return Rect{middle.x - side / 2, middle.y - side / 2, side, side};
    };
    // The corner radius is half the side, 66 of 132, which makes the square a circle.
    list.panel(square(kSize * .6f), mColor, kWhite, kSize * .3f, 5);
    list.icon(mIcon, square(kSize * .32f), kWhite);
}

}  // namespace Palvo::Scenes::Shared
