#include "shell/skit/MessagePanel.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Palette.h"

#include <cmath>

WIDGET(Palvo::Scenes::Drama::MessagePanel)

namespace Palvo::Scenes::Drama {
namespace {

constexpr Color kNight = palette::faded(palette::kNight, .94f);
constexpr Color kEdge = {1, 1, 1, .3f};
constexpr float kSide = 34;  // from the edge of the panel to the words
constexpr float kNameHeight = 52;
constexpr float kNameWidth = 360;  // the most that the speaker's name gets
constexpr float kNameSide = 22;    // from the edge of the plate below the name to the name
constexpr float kRound = 22;
constexpr float kLargest = 36, kSmallest = 20;  // letters of a message

TextStyle writing(float size, Color color, TextAlign align, FontStyle weight) {
    TextStyle style;
    style.size = style.maxSize = size;
    style.color = color;
    style.align = align;
    style.style = weight;
    return style;
}

}  // namespace

void MessagePanel::OnCreate() {
    TextStyle name = writing(28, palette::kInk, TextAlign::MiddleLeft, FontStyle::Bold);
    name.bestFit = true;
    name.minSize = 18;
    name.wrap = false;
    txtSpeaker->SetStyle(name);

    // The upper half of the name's plate stands out of the panel.
    Node& tag = txtSpeaker->node();
    tag.SetAnchorMin({0, 1});
    tag.SetAnchorMax({0, 1});
    tag.SetPivot({0, .5f});
    tag.SetAnchoredPosition({kSide + kNameSide, 0});
    tag.SetSizeDelta({kNameWidth, kNameHeight});

    txtMessage->SetStyle(writing(kLargest, palette::kWhite, TextAlign::UpperLeft, FontStyle::Normal));
    txtMessage->node().Fill(kSide);
    txtMessage->node().SetOffsetMax({-kSide, -kNameHeight / 2 - 16});
    txtMessage->RegistAnimCb(bind(this, [this](bool on) { mIsArrowOn = on; }));
}

// The size goes by the whole message, so that the letters keep it while they appear one by one.
void MessagePanel::Say(const String& speaker, const String& message) {
    TextStyle style = txtMessage->style();
    Rect box = txtMessage->node().rect();
    for (style.size = kLargest; style.size > kSmallest; style.size -= 2)
        if (engine::layoutText(message, style, {box.width, box.height}).size.y <= box.height) break;
    txtMessage->SetStyle(style);
    txtSpeaker->SetText(speaker);
    txtMessage->SetText(message);
}

void MessagePanel::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    list.shadow(area, {0, 0, 0, .4f}, kRound, 20);
    list.panel(area, kNight, kEdge, kRound, 2);
    if (!txtSpeaker->text().empty()) {
        float width = std::min(txtSpeaker->preferredWidth(), kNameWidth) + 2 * kNameSide;
        list.fill({area.x + kSide, area.top() - kNameHeight / 2, width, kNameHeight}, palette::kGold, kNameHeight / 2);
    }
    if (!mIsArrowOn) return;
    float bounce = 6 * std::abs(std::sin(float(Clock::unscaledTime()) * 4));
    list.icon("caret-down", {area.right() - 66, area.y + 8 + bounce, 36, 36}, palette::kGold);
}

}  // namespace Palvo::Scenes::Drama
