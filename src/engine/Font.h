#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// The last two have letters that Text and Bold lack, such as "ł".
enum class Face : uint8_t { Text, Bold, Icons, European, EuropeanBold };

// Names one glyph of one face, upright or slanted. A Letter keeps it packed into a number.
struct GlyphId {
    uint16_t glyph = 0;
    Face face = Face::Text;
    bool slanted = false;
    uint32_t packed() const { return glyph | uint32_t(face) << 16 | uint32_t(slanted) << 19; }
    static GlyphId of(uint32_t packed) { return {uint16_t(packed), Face(packed >> 16 & 7), bool(packed >> 19 & 1)}; }
};

// How much of each pixel something covers, 0 to 255; rows from the top. `left` and `bottom` lead from the point where it is drawn
// to its lower left corner.
struct Coverage {
    int left = 0, bottom = 0, width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

// The font files. Sizes and places are in em unless they say pixels.
class Font {
public:
    struct Glyph {
        int character;  // its index in the text
        uint16_t glyph;
        float advance;
    };
    static Face faceWith(char32_t character, Face wanted);  // another than the wanted one only if that lacks the character
    // Adds the glyphs for `count` characters of the text.
    static void shape(std::u32string_view text, int from, int count, Face face, std::vector<Glyph>& glyphs);
    static Coverage draw(GlyphId id, float pixelsPerEm, float shift);  // `shift` moves it to the right by a part of a pixel
    static void setLanguage(std::string_view language);
    static const char* missingFile();  // the path of one that isn't installed, or nullptr

    struct Icon {
        uint16_t glyph;
        float left, bottom, width, height;
    };
    static const Icon& icon(std::string_view name);   // a question mark when there is no such icon
    static char32_t iconCode(std::string_view name);  // the character that stands for the icon in the font

    // Every face fills its em the same way: this much of it lies below the line on which the letters stand.
    static constexpr float kBelow = 0.12f;
};

}  // namespace engine
