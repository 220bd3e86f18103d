#include "engine/ui/Label.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

#include <cmath>

WIDGET(Label)

// Texts that break are still read when they are so many letters wide.
static constexpr float kLeast = 4;

void Label::change() {
    mBox = {-1, -1};
    mWidth = mHeightFor = -1;
    engine::Layout::changed(node());
}

void Label::SetPlaceholder(const String& text) {
    SetText(text);
    mPlaceholder = true;
}

void Label::SetText(const String& text) {
    mPlaceholder = false;
    if (mText == text) return;
    mText = text;
    change();
}

void Label::SetStyle(const TextStyle& style) {
    if (mStyle == style) return;
    mStyle = style;
    mColor = style.color;
    change();
}

void Label::SetColor(Color color) {
    if (mColor == color) return;
    mColor = mStyle.color = color;
    mBox = {-1, -1};
}

float Label::preferredWidth() const {
    if (mWidth < 0) mWidth = mText.empty() ? 0 : std::ceil(engine::preferredWidth(mText, mStyle));
    return mWidth;
}

float Label::preferredHeight(float width) const {
    if (mText.empty()) return 0;
    if (mHeightFor != width) mHeight = std::ceil(engine::preferredHeight(mText, mStyle, width));
    mHeightFor = width;
    return mHeight;
}

const TextLayout& Label::layout() const {
    Rect area = node().rect();
    Vec2 box = {area.width, area.height};
    if (mBox != box) mLayout = engine::layoutText(mText, mStyle, box);
    mBox = box;
    return mLayout;
}

void Label::Draw(engine::DrawList& list) const {
    if (mText.empty()) return;
    if (std::exchange(mPlaceholder, false)) logWarning(node().path(), " has only its name for a text: give it a key");
    Rect area = node().rect();
    list.text(layout(), {area.x, area.y}, mTint);
}

engine::Extent Label::Width() const {
    float all = preferredWidth(), least = mStyle.wrap ? std::fmin(all, kLeast * mStyle.size) : all;
    return {mStyle.bestFit ? all * mStyle.minSize / mStyle.maxSize : least, all, -1};
}

engine::Extent Label::Height(float width) const { return {-1, preferredHeight(width), -1}; }

void Label::CopyFrom(const Component& other) {
    Graphic::CopyFrom(other);
    auto& from = static_cast<const Label&>(other);
    mText = from.mText, mStyle = from.mStyle, mPlaceholder = from.mPlaceholder;
}
