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
constexpr float kSide = 28;    // free space beside the words
constexpr float kHeight = 64;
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
    style.color = palette::kWhite;
    style.align = TextAlign::MiddleLeft;

    Vec2 box = {area.width - 2 * kSide, kHeight};
    TextLayout words = engine::layoutText(mTitle, style, box);

    // The band slides in from the left, ever more slowly.
    float progress = std::min((mTime - kDelay) / kCome, 1.f);
    float away = std::pow(1 - progress, 3.f);
    float right = std::min(words.size.x + 3 * kSide, area.width);  // where it ends, some way after the words
    Vec2 corner = {area.x - away * area.width, area.center().y - kHeight / 2};

    // Draws the band between two heights. Its left end lies outside the screen, its right end leans.
    auto stripe = [&](float bottom, float top, Color leftColor, Color rightColor) {
        auto leftEnd = [&](float y) { return corner + Vec2{-40, y}; };
        auto rightEnd = [&](float y) { return corner + Vec2{right - kSlant + kSlant * y / kHeight, y}; };
        list.quad(nullptr, {leftEnd(bottom), leftEnd(top), rightEnd(top), rightEnd(bottom)}, {},
            {leftColor, leftColor, rightColor, rightColor});
    };

    Color dark = {mPlate.r * .55f, mPlate.g * .55f, mPlate.b * .55f, 1};
    stripe(0, kHeight, dark, mPlate);

    // A white line near the lower edge, and one near the upper.
    stripe(4, 7, palette::kWhite, palette::kWhite);
    stripe(kHeight - 7, kHeight - 4, palette::kWhite, palette::kWhite);
    list.text(words, corner + Vec2{kSide / 2, 0}, palette::kWhite);
}

}  // namespace Palvo::Scenes::Drama
