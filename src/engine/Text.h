#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"

#include <vector>

// Sets texts by real measures: FreeType and HarfBuzz, Japanese, English and Traditional Chinese.
enum class TextAlign : uint8_t { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
enum class FontStyle : uint8_t { Normal, Bold, Italic, BoldAndItalic };

struct TextStyle {
    String font;                 // a name; an unknown one is the usual font
    float size = 30;
    FontStyle style = FontStyle::Normal;
    Color color = {0, 0, 0, 1};
    float lineSpacing = 1;
    TextAlign align = TextAlign::MiddleCenter;
    bool rich = true;            // honours <color=…>, <size=…>, <b>, <i>
    bool wrap = true;            // breaks lines at the width of the box
    bool clip = false;           // leaves out the lines that don't fit the height
    bool bestFit = false;        // shrinks from maxSize down to minSize until it fits
    float minSize = 10, maxSize = 40;
    bool operator==(const TextStyle&) const = default;
};

// One drawn character. Tags, line feeds and spaces have none.
struct TextGlyph {
    int character;               // which code point of the text, tags counted
    Rect place;                  // in the box: its lower left corner is 0, 0
    Rect uv;                     // in the atlas; y as in the atlas' rows
    Color color;
};

struct TextLayout {
    std::vector<TextGlyph> glyphs;
    Vec2 size;                   // of the text as set
    float fontSize = 0;          // after best fit
    int lines = 0;
};

namespace engine {

TextLayout layoutText(std::string_view text, const TextStyle& style, Vec2 box);
float preferredWidth(std::string_view text, const TextStyle& style);                  // of its longest line, unbroken
float preferredHeight(std::string_view text, const TextStyle& style, float width);

}  // namespace engine
