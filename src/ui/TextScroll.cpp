#include "ui/TextScroll.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

using Palvo::Base::UI::TextScroll;

WIDGET(TextScroll)

static constexpr float kGap = 40;  // behind its end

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
    if (preferredWidth() <= area.width || layout().size.x <= area.width) return Label::Draw(list);  // may have shrunk to fit
    float begin = layout().glyphs.first().place.x;
    list.pushClip(area);
    list.pushTransform({.origin = {-begin - moved(preferredWidth() + kGap), 0}});
    Label::Draw(list);
    list.popTransform();
    list.popClip();
}

// What has no room runs: its neighbours need not make way.
engine::Extent TextScroll::Width() const {
    constexpr float kLeast = 4;  // letters
    float all = preferredWidth();
    return {std::fmin(all, kLeast * style().size), all, -1};
}

engine::Extent TextScroll::Height(float) const { return {-1, preferredHeight(preferredWidth()), -1}; }
