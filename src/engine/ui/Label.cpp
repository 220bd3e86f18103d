#include "engine/ui/Label.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

#include <cmath>

WIDGET(Label)

static constexpr float kLeastLetters = 4;  // the narrowest column in which a text of several lines can be read, in letters

void Label::change() {
    // Sizes below 0 are measured again when somebody asks.
    mBox = {-1, -1};
    mWidth = mHeightFor = -1;
    engine::Layout::changed(node());
}

void Label::write(const String& text) {
    if (mText == text) return;
    mText = text;
    change();
}

void Label::SetText(const String& text) {
    mKey = nullptr;
    mPlaceholder = false;
    write(text);
}

String Label::textOfKey() const {
    std::vector<Format::Argument> all;
    for (const String& argument : mArguments) all.emplace_back(argument);
    return engine::textOf(mKey, all.data(), int(all.size()));
}

void Label::SetKey(const String& key, const Array<String>& arguments) {
    mKey = key;
    mArguments = arguments;
    mPlaceholder = false;
    write(textOfKey());
}

void Label::SetPlaceholder(const String& text) {
    SetText(text);
    mPlaceholder = true;
}

// This may be a copy of a label that was made before the user chose another language.
void Label::OnCreate() {
    if (mKey) write(textOfKey());
    engine::useFontOfLanguage(*this);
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
    mBox = {-1, -1};  // the letters are laid out again in this colour, but need no other room
}

float Label::preferredWidth() const {
    if (mWidth < 0) mWidth = mText.empty() ? 0 : std::ceil(engine::preferredWidth(mText, mStyle));
    return mWidth;
}

// One line of smaller letters is better than a second one with a single word.
static TextStyle styleWithin(const Label& label, float width) {
    TextStyle style = label.style();
    // The text gets narrower as its letters shrink from `size` to `minSize`.
    bool fitsWhenSmallest = style.bestFit && width * style.size >= label.preferredWidth() * style.minSize;
    if (fitsWhenSmallest) style.wrap = false;
    return style;
}

float Label::preferredHeight(float width) const {
    if (mText.empty()) return 0;
    if (mHeightFor != width) mHeight = std::ceil(engine::preferredHeight(mText, styleWithin(*this, width), width));
    mHeightFor = width;
    return mHeight;
}

const TextLayout& Label::layout() const {
    Rect area = node().rect();
    Vec2 box = {area.width, area.height};
    if (mBox == box) return mLayout;
    mBox = box;
    TextStyle style = styleWithin(*this, box.x);
    mLayout = engine::layoutText(mText, style, box);

    // One line of letters that are hard to read is better than cut ones.
    constexpr float kTolerated = 1;  // so little too large isn't seen
    bool isCut = mLayout.size.y > box.y + kTolerated || mLayout.size.x > box.x + kTolerated;
    if (style.bestFit && isCut) {
        style.wrap = false;
        constexpr float kSmaller = .7f;
        style.minSize *= kSmaller;
        mLayout = engine::layoutText(mText, style, box);
    }
    return mLayout;
}

void Label::Draw(engine::DrawList& list) const {
    if (mText.empty()) return;
    if (mPlaceholder && !mReported) {
        mReported = true;
        logWarning(node().path(), " has only its name for a text: give it a key");
    }
    Rect area = node().rect();
    engine::drawText(list, layout(), {area.x, area.y}, mTint, mEffects);
}

engine::Extent Label::Width() const {
    float all = preferredWidth();
    float least = all;
    if (mStyle.fitWidth) least = mStyle.useMinRatio ? std::ceil(all * engine::leastSqueeze()) : 0;  // letters get narrower
    else if (mStyle.bestFit) least = all * mStyle.minSize / mStyle.maxSize;                         // letters get smaller
    else if (mStyle.wrap) least = std::fmin(all, kLeastLetters * mStyle.size);                      // it gets more lines
    return {.min = least, .preferred = all};
}

engine::Extent Label::Height(float width) const {
    engine::Extent height = {.preferred = preferredHeight(width)};
    if (mStyle.bestFit) height.min = 0;  // its letters can shrink
    return height;
}

void Label::CopyFrom(const Component& other) {
    Graphic::CopyFrom(other);
    auto& from = static_cast<const Label&>(other);
    mText = from.mText;
    mKey = from.mKey;
    mArguments = from.mArguments;
    mStyle = from.mStyle;
    mEffects = from.mEffects;
    mPlaceholder = from.mPlaceholder;
}
