#include "engine/Markup.h"

#include "engine/Font.h"
#include "engine/Format.h"
#include "engine/Names.h"
#include "engine/ui/Palette.h"

namespace engine {
namespace {

struct Meaning {
    std::string_view name;
    Color color;
};
constexpr Meaning kMeanings[] = {
    {"good", palette::kGood},
    {"bad", palette::kBad},
    {"off", palette::kOff},
    {"boost", palette::kBoost},
    {"bonus", palette::kBonus},
};

struct NamedColor {
    std::string_view name;
    uint32_t rgb;
};
// clang-format off
constexpr NamedColor kColors[] = {
    {"aqua", 0x00FFFF}, {"black", 0x000000}, {"blue", 0x0000FF}, {"brown", 0xA52A2A}, {"cyan", 0x00FFFF},
    {"darkblue", 0x0000A0}, {"fuchsia", 0xFF00FF}, {"green", 0x008000}, {"grey", 0x808080}, {"lightblue", 0xADD8E6},
    {"lime", 0x00FF00}, {"magenta", 0xFF00FF}, {"maroon", 0x800000}, {"navy", 0x000080}, {"olive", 0x808000},
    {"orange", 0xFFA500}, {"purple", 0x800080}, {"red", 0xFF0000}, {"silver", 0xC0C0C0}, {"teal", 0x008080},
    {"white", 0xFFFFFF}, {"yellow", 0xFFFF00},
};
// clang-format on

// The tags open at one place of a text. A tag that is broken or closes nothing is text.
class Tags {
public:
    explicit Tags(FontStyle style)
        : mBold(style == FontStyle::Bold || style == FontStyle::BoldAndItalic),
          mItalic(style == FontStyle::Italic || style == FontStyle::BoldAndItalic) {}
    bool read(std::string_view tag);  // false when it is text
    void apply(Letter& letter) const;

private:
    bool open(std::string_view name, std::string_view value);
    bool close(std::string_view name);

    std::vector<Color> mColors;
    std::vector<float> mSizes;
    int mBold, mItalic;  // how many <b> and <i> are open; the style of the whole text counts as one
};

bool Tags::read(std::string_view tag) {
    if (tag.starts_with('/')) return close(tag.substr(1));
    bool isBold = tag == "b";
    bool isItalic = tag == "i";
    mBold += isBold ? 1 : 0;
    mItalic += isItalic ? 1 : 0;
    if (isBold || isItalic) return true;

    size_t equals = tag.find('=');
    std::string_view value = equals == tag.npos ? "" : tag.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    return open(tag.substr(0, equals), value);
}

bool Tags::open(std::string_view name, std::string_view value) {
    if (name == "color") {
        auto color = readColor(value);
        if (color) mColors.push_back(*color);
        return color.has_value();
    }
    auto size = name == "size" ? Format::toReal(value) : std::nullopt;
    constexpr double kLargest = 1000;
    if (!size || *size <= 0 || *size > kLargest) return false;
    mSizes.push_back(float(*size));
    return true;
}

// These two close the tag that was opened last; false when none is open.
template <class T>
bool closeLast(std::vector<T>& open) {
    if (open.empty()) return false;
    open.pop_back();
    return true;
}
bool closeLast(int& open) {
    if (open == 0) return false;
    --open;
    return true;
}

bool Tags::close(std::string_view name) {
    if (name == "b") return closeLast(mBold);
    if (name == "i") return closeLast(mItalic);
    if (name == "color") return closeLast(mColors);
    return name == "size" && closeLast(mSizes);
}

void Tags::apply(Letter& letter) const {
    letter.colored = !mColors.empty();
    if (letter.colored) letter.color = mColors.back();
    if (!mSizes.empty()) letter.size = mSizes.back();
    Face face = Font::faceWith(letter.code, mBold ? Face::Bold : Face::Text);
    letter.shape = GlyphId{.face = face, .slanted = mItalic > 0}.packed();  // its glyph comes with shapeLetters()
}

// Reads the tag that begins at `at`. Returns the place after it, or `at` when there is none.
size_t readTag(std::u32string_view points, size_t at, Tags& tags) {
    constexpr size_t kLongest = 32;
    std::string tag;
    for (size_t i = at + 1; i < points.size() && i < at + kLongest; ++i) {
        if (points[i] == '>') return tags.read(tag) ? i + 1 : at;
        bool isAscii = points[i] <= U'~';
        if (!isAscii || points[i] == '<') return at;
        tag += char(points[i]);
    }
    return at;
}

Letter iconLetter(std::string_view name, int character, const Tags& tags) {
    const char* icon = iconOf(name);
    Letter letter = {Font::iconCode(icon ? icon : "picture-o"), character};
    tags.apply(letter);
    letter.shape = GlyphId{.face = Face::Icons}.packed();
    if (auto color = iconColorOf(name); color && !letter.colored) {
        letter.colored = true;
        letter.color = *color;
    }
    return letter;
}

// The text tables write "[cus icon=icon_coin]" for a picture, and "[cus color=red]" up to "[cus color=end]".
size_t readKeyword(std::u32string_view points, size_t at, Tags& tags, std::vector<Letter>& letters) {
    constexpr std::u32string_view kBegin = U"[cus ";
    size_t end = points.find(U']', at);
    if (points.substr(at, kBegin.size()) != kBegin || end == points.npos) return at;
    String body = String(Format::utf8(points.substr(at + kBegin.size(), end - at - kBegin.size()))).trim();
    if (body.startsWith("icon=")) {
        letters.push_back(iconLetter(body.substr(5), int(at), tags));
        return end + 1;
    }

    std::string_view tag = body == "color=end" ? "/color" : body.view();
    return tags.read(tag) ? end + 1 : at;
}

// Reads the markup that begins at `at`: opens or closes a tag, or adds a picture. Returns the place after it, or `at` when there
// is none.
size_t readMarkup(std::u32string_view points, size_t at, Tags& tags, std::vector<Letter>& letters) {
    if (points[at] == '<') return readTag(points, at, tags);
    return points[at] == '[' ? readKeyword(points, at, tags, letters) : at;
}

// Gives the letters their glyphs and widths. Neighbours of one face are shaped together, since a glyph may depend on the next.
void shapeLetters(std::vector<Letter>& letters) {
    std::u32string text;
    for (const Letter& letter : letters) text += letter.code;

    std::vector<Font::Glyph> glyphs;
    for (size_t from = 0; from < letters.size();) {
        size_t to = from + 1;
        while (to < letters.size() && letters[to].shape == letters[from].shape) ++to;
        Font::shape(text, int(from), int(to - from), GlyphId::of(letters[from].shape).face, glyphs);
        from = to;
    }

    for (const Font::Glyph& glyph : glyphs) {
        Letter& letter = letters[size_t(glyph.character)];
        if (letter.code == '\n') continue;
        // Where a character gives several glyphs, only the first is drawn, but it is as wide as all.
        if (letter.advance == 0) letter.shape |= glyph.glyph;  // until here it named only the face
        letter.advance += glyph.advance;
    }
}

}  // namespace

std::optional<Color> readColor(std::string_view text) {
    for (const Meaning& meaning : kMeanings)
        if (meaning.name == text) return meaning.color;
    for (const NamedColor& color : kColors)
        if (color.name == text) return Color::hex(color.rgb);
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    auto value = Format::hexToWhole(text.substr(1));
    if (!value) return {};
    if (text.size() == 7) return Color::hex(uint32_t(*value));

    float alpha = float(*value & 255) / 255;  // the last two of eight digits
    return Color::hex(uint32_t(*value >> 8), alpha);
}

std::vector<Letter> readLetters(std::string_view text, bool rich, FontStyle style) {
    std::u32string points = Format::codePoints(text);
    std::vector<Letter> letters;
    Tags tags(style);
    for (size_t i = 0; i < points.size();) {
        size_t next = rich ? readMarkup(points, i, tags, letters) : i;
        bool isLetter = next == i;
        if (isLetter && points[i] != '\r') {
            letters.push_back({points[i], int(i)});
            tags.apply(letters.back());
        }
        i = isLetter ? i + 1 : next;
    }
    shapeLetters(letters);
    return letters;
}

}  // namespace engine
