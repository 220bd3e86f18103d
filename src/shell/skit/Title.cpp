#include "shell/skit/Title.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"

#include <cmath>

WIDGET(Palvo::Scenes::Drama::Title)

namespace Palvo::Scenes::Drama {

constexpr float kDelay = .1f;  // seconds before the title comes
constexpr float kCome = .3f;   // seconds in which it slides in from the left
constexpr float kSlant = 20;   // by how much the right end of its band leans
constexpr float kHeight = 64, kSide = 28;
constexpr Color kPlateColors[] = {palette::kAccent, palette::kWarning, palette::kSpecial};  // neutral, good news, bad news

void Title::Show(const String& title, int titleType) {
    if (title.empty()) return;
    mTitle = title;
    mPlate = kPlateColors[titleType > 0 && titleType < int(std::size(kPlateColors)) ? titleType : 0];
    mTime = 0;
}

void Title::OnFrame() {
    if (mTime >= 0) mTime += Clock::deltaTime();
}

void Title::Draw(engine::DrawList& list) const {
    if (mTime < kDelay) return;
    Rect area = node().rect();

    TextStyle style;
    style.size = style.maxSize = 32;
    style.minSize = 18;
    style.bestFit = true;
    style.style = FontStyle::Bold;
    style.color = {};
    style.align = TextAlign::MiddleLeft;

    Vec2 box = {area.width - 2 * kSide, kHeight};
    TextLayout words = engine::layoutText(mTitle, style, box);

    float away = std::pow(1 - std::min((mTime - kDelay) / kCome, 1.f), 3.f);
    float right = std::min(words.size.x + 3 * kSide, area.width);
    Vec2 corner = {area.x - away * area.width, area.center().y - kHeight / 2};

    auto band = [&](float from, float to, Color left, Color end) {
        auto edge = [&](float y) { return corner + Vec2{right - kSlant + kSlant * y / kHeight, y}; };
        list.quad(nullptr, {corner + Vec2{-40, from}, corner + Vec2{-40, to}, edge(to), edge(from)}, {}, {left, left, end, end});
    };

    band(0, kHeight, {mPlate.r * .55f, mPlate.g * .55f, mPlate.b * .55f, 1}, mPlate);
    band(4, 7, {}, {});
    band(kHeight - 7, kHeight - 4, {}, {});
    list.text(words, corner + Vec2{kSide / 2, 0}, {});
}

}  // namespace Palvo::Scenes::Drama
