#include "shell/skit/MessagePanel.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"

#include <cmath>

WIDGET(Palvo::Scenes::Drama::MessagePanel)

namespace Palvo::Scenes::Drama {
namespace {

constexpr Color kNight = Color::hex(0x0E1A30, .9f), kEdge = {1, 1, 1, .3f}, kGold = Color::hex(0xF5B931), kInk = Color::hex(0x14223A), kSnow;
constexpr float kSide = 34, kNameHeight = 52, kNameAt = 26, kRound = 22;

TextStyle writing(float size, Color color, TextAlign align, FontStyle weight) {
    TextStyle style;
    style.size = style.maxSize = size, style.color = color, style.align = align, style.style = weight;
    return style;
}

}  // namespace

void MessagePanel::OnCreate() {
    TextStyle name = writing(28, kInk, TextAlign::MiddleCenter, FontStyle::Bold);
    name.bestFit = true, name.minSize = 18, name.wrap = false;
    txtSpeaker->SetStyle(name);
    Node& tag = txtSpeaker->node();
    tag.SetAnchorMin({0, 1});
    tag.SetAnchorMax({0, 1});
    tag.SetPivot({0, .5f});
    tag.SetAnchoredPosition({kSide + 16, 0});
    tag.SetSizeDelta({300, kNameHeight});

    TextStyle words = writing(30, kSnow, TextAlign::UpperLeft, FontStyle::Normal);
    words.bestFit = true, words.minSize = 22, words.lineSpacing = 1.1f;
    txtMessage->SetStyle(words);
    txtMessage->node().Fill(kSide);
    txtMessage->node().SetOffsetMax({-kSide, -kNameAt - 16});
    txtMessage->RegistAnimCb(bind(this, [this](bool on) { mIsArrowOn = on; }));
}

void MessagePanel::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    list.shadow(area, {0, 0, 0, .4f}, kRound, 20);
    list.panel(area, kNight, kEdge, kRound, 2);
    if (!txtSpeaker->text().empty()) {
        float width = std::min(txtSpeaker->preferredWidth() + 32, 300.f), middle = area.x + kSide + 16 + 150;
        list.fill({middle - width / 2, area.top() - kNameHeight / 2, width, kNameHeight}, kGold, kNameHeight / 2);
    }
    if (!mIsArrowOn) return;
    float y = area.y + 14 + 6 * std::abs(std::sin(float(Clock::unscaledTime()) * 4));
    list.icon("caret-down", {area.right() - 66, y, 36, 36}, kGold);
}

}  // namespace Palvo::Scenes::Drama
