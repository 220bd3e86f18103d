#include "shell/skit/Title.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

#include <cmath>

WIDGET(Palvo::Scenes::Drama::Title)

namespace Palvo::Scenes::Drama {

constexpr float kDelay = .1f, kCome = .3f, kStay = 2.6f, kSlant = 24;
constexpr Vec2 kBox = {560, 84};
constexpr Color kPlateColors[] = {Color::hex(0x1F57C3), Color::hex(0xE08A12), Color::hex(0x6D3BB8)};       // neutral, good news, bad news

void Title::Show(const String& title, int titleType) {
    if (title.empty()) return;
    TextStyle style;
    style.size = style.maxSize = 40, style.minSize = 24, style.bestFit = true, style.style = FontStyle::Bold;
    mTitle = engine::layoutText(title, style, kBox);
    mPlate = kPlateColors[titleType > 0 && titleType < int(std::size(kPlateColors)) ? titleType : 0];
    mTime = 0;
}

void Title::OnFrame() {
    if (mTime >= 0) mTime += Clock::deltaTime();
}

void Title::Draw(engine::DrawList& list) const {
    float since = mTime - kDelay, left = kCome + kStay - since;
    if (mTime < 0 || since < 0 || left < 0) return;
    float away = std::pow(1 - std::min({since / kCome, left / kCome, 1.f}), 3.f), seen = 1 - away;
    Rect area = node().rect();
    Vec2 size = kBox + Vec2{60, 16}, corner = {area.center().x - size.x / 2 - away * area.width, area.center().y - size.y / 2};
    Color dark = {mPlate.r * .55f, mPlate.g * .55f, mPlate.b * .55f, seen}, bright = {mPlate.r, mPlate.g, mPlate.b, seen}, line = {1, 1, 1, .9f * seen};
    auto band = [&](float from, float to, Color a, Color b) {
        Vec2 low = corner + Vec2{kSlant * from / size.y, from}, high = corner + Vec2{kSlant * to / size.y, to};
        list.quad(nullptr, {low, high, high + Vec2{size.x, 0}, low + Vec2{size.x, 0}}, {}, {a, a, b, b});
    };
    band(0, size.y, dark, bright);
    band(4, 7, line, line);
    band(size.y - 7, size.y - 4, line, line);
    list.text(mTitle, corner + Vec2{30 + kSlant / 2, 8}, {1, 1, 1, seen});
}

}  // namespace Palvo::Scenes::Drama
