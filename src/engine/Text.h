#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"

// Breaks Japanese, English and Traditional Chinese texts into lines, and places each character by its real width.

enum class TextAlign : uint8_t {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
enum class FontStyle : uint8_t { Normal, Bold, Italic, BoldAndItalic };

// How a text is to be set.
struct TextStyle {
    String font;  // all fonts have the same letters, but those of English and Chinese set the lines closer
    float size = 30;
    FontStyle style = FontStyle::Normal;
    Color color = {0, 0, 0, 1};
    float lineSpacing = 1;
    TextAlign align = TextAlign::MiddleCenter;
    bool rich = true;      // honours <color=…>, <size=…>, <b>, <i>, [cus icon=…], [cus color=…]
    bool wrap = true;      // breaks lines at the width of the box
    bool clip = false;     // leaves out the lines that don't fit the height, but never the first
    bool bestFit = false;  // shrinks from maxSize down to minSize until it fits
    float minSize = 10, maxSize = 40;
    bool fitWidth = false;     // keeps to one line, and makes its letters as narrow as the box asks
    bool useMinRatio = false;  // with fitWidth: letters become no narrower than can be read in the language
    bool extendWidth = false;  // with fitWidth: letters also become wider, to fill the box
    bool ellipsis = false;     // ends in "..." where the box does, instead of breaking
    bool operator==(const TextStyle&) const = default;
};

// One drawn character. Tags, line feeds and spaces have none.
struct TextGlyph {
    int character;  // which code point of the text it is, where tags count too
    Rect place;     // from the lower left corner of the box; as high as the character's font size
    Color color;
    uint32_t shape;     // which glyph of which face; DrawList knows where to find it
    float squeeze = 1;  // its width as a share of the usual one
};

// A text that has been set: where each of its characters is drawn.
struct TextLayout {
    Array<TextGlyph> glyphs;  // shared with all who set the same text: `copy()` them before a change
    Vec2 size;                // the size of the text when it is set like this
    float fontSize = 0;       // after the text was shrunk to fit
    int lines = 0;
};

namespace engine {

TextLayout layoutText(std::string_view text, const TextStyle& style, Vec2 box);
float preferredWidth(std::string_view text, const TextStyle& style);  // the width of its longest line if no line is broken
float preferredHeight(std::string_view text, const TextStyle& style, float width);  // before the text is shrunk to fit

float leastSqueeze();  // how narrow useMinRatio lets letters become

// "ja-JP", "en-US" or "zh-TW": many characters are drawn differently in each. Texts that are laid out already stay as they are.
void setTextLanguage(std::string_view language);

}  // namespace engine
