#include "ui/TextScroll.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

using Palvo::Base::UI::TextScroll;

WIDGET(TextScroll)

static constexpr float kGap = 40;  // units that the line runs on after its end has gone

void TextScroll::OnCreate() {
    TextStyle line = style();
    line.wrap = line.bestFit = false;
    SetStyle(line);
    Label::OnCreate();
}

void TextScroll::Set(const String& text) {
    mBegan = Clock::time();
    SetText(text);
}

float TextScroll::moved(float way) const {
    auto since = float(std::fmod(Clock::time() - mBegan, duration + delay));
    return since < delay ? 0 : way * (since - delay) / duration;
}

void TextScroll::Draw(engine::DrawList& list) const {
    Rect area = node().rect();

    // A style that was set after OnCreate() may let the letters shrink until they fit.
    bool fits = preferredWidth() <= area.width || layout().size.x <= area.width;
    if (fits) return Label::Draw(list);

    float begin = layout().glyphs.first().place.x;  // below 0 when a line that is too long is centred
    list.pushClip(area);
    list.pushTransform({.origin = {-begin - moved(preferredWidth() + kGap), 0}});
    Label::Draw(list);
    list.popTransform();
    list.popClip();
}

// A line that has too little room runs. So it asks for no more than a few letters, and its neighbours needn't make way.
engine::Extent TextScroll::Width() const {
    constexpr float kLeast = 4;  // letters
    float all = preferredWidth();
    return {.min = std::fmin(all, kLeast * style().size), .preferred = all};
}

engine::Extent TextScroll::Height(float) const { return {.preferred = preferredHeight(preferredWidth())}; }
