#include "engine/Font.h"

#include "engine/Files.h"
#include "engine/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>

#include <map>

namespace engine {
namespace {

struct FontFile {
    const char* path;
    bool hasRegions = false;  // a collection, with a face for each region of East Asia
    float width = 1;          // its letters are squeezed to this share of their width
};
// The file of each Face. DejaVu's letters are as high as Noto's; squeezed, they are also as wide and as heavy.
constexpr FontFile kFiles[] = {
    {.path = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc", .hasRegions = true},
    {.path = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", .hasRegions = true},
    {.path = "/usr/share/fonts/opentype/font-awesome/FontAwesome.otf"},
    {.path = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", .width = .9f},
    {.path = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", .width = .9f},
};
const char* const kIconNames = "/usr/share/fonts-font-awesome/scss/_variables.scss";
constexpr int kJapanese = 0, kTraditionalChinese = 3;  // faces within the collections

hb_language_t gLanguage = hb_language_from_string("ja-JP", -1);
int gRegion = kJapanese;

hb_blob_t* fileOf(Face face) {
    static hb_blob_t* files[std::size(kFiles)];
    hb_blob_t*& file = files[int(face)];
    if (!file) {
        const char* path = kFiles[int(face)].path;
        file = hb_blob_create_from_file(path);
        if (!hb_blob_get_length(file)) logError("no font ", path);
    }
    return file;
}

// A face as HarfBuzz has it, which knows characters and widths.
hb_font_t* shaperOf(Face face) {
    static hb_font_t* fonts[std::size(kFiles)][kTraditionalChinese + 1];
    hb_font_t*& font = fonts[int(face)][gRegion];
    if (!font) {
        const FontFile& file = kFiles[int(face)];
        hb_face_t* source = hb_face_create(fileOf(face), file.hasRegions ? unsigned(gRegion) : 0);
        font = hb_font_create(source);
        auto units = int(hb_face_get_upem(source));
        hb_font_set_scale(font, int(std::lround(float(units) * file.width)), units);
        hb_face_destroy(source);
    }
    return font;
}

float unitsOf(hb_font_t* font) { return float(hb_face_get_upem(hb_font_get_face(font))); }

bool has(Face face, char32_t character) {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(shaperOf(face), character, &glyph);
}

// A face as FreeType has it, which knows outlines. The first face of a collection does for all regions: they share the outlines
// and their numbers.
FT_Face outlinesOf(Face face) {
    static FT_Library library = [] {
        FT_Library made;
        FT_Init_FreeType(&made);
        return made;
    }();
    static FT_Face faces[std::size(kFiles)];
    FT_Face& outlines = faces[int(face)];
    if (outlines) return outlines;
    unsigned size;
    const char* bytes = hb_blob_get_data(fileOf(face), &size);
    if (size) FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes), FT_Long(size), 0, &outlines);
    return outlines;
}

bool isEastAsian(char32_t c) { return c >= 0x2E80; }

hb_buffer_t* bufferWith(std::u32string_view text, int from, int count) {
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), unsigned(from), count);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    // Each glyph keeps the index of its own character.
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_CHARACTERS);
    hb_buffer_set_language(buffer, gLanguage);
    return buffer;
}

// Some features of the font are switched off, so that every character keeps a glyph of its own, and East Asian ones their square.
void shapeRun(std::u32string_view text, int from, int count, Face face, std::vector<Font::Glyph>& glyphs) {
    static const hb_feature_t features[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},  // ligatures
        {HB_TAG('c', 'l', 'i', 'g'), 0, 0, HB_FEATURE_GLOBAL_END},  // ligatures beside certain letters
        {HB_TAG('k', 'e', 'r', 'n'), 0, 0, HB_FEATURE_GLOBAL_END},  // kerning, which only East Asian characters lose
    };
    bool square = isEastAsian(text[size_t(from)]);
    hb_buffer_t* buffer = bufferWith(text, from, count);
    hb_buffer_set_script(buffer, square ? HB_SCRIPT_HAN : HB_SCRIPT_LATIN);
    hb_font_t* font = shaperOf(face);
    unsigned switchedOff = square ? 3 : 2;
    hb_shape(font, buffer, features, switchedOff);

    unsigned found;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &found);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &found);
    for (unsigned i = 0; i < found; ++i)
        glyphs.push_back({int(infos[i].cluster), uint16_t(infos[i].codepoint), float(positions[i].x_advance) / unitsOf(font)});
}

// The font's package has a file with a line for each icon: $fa-var-home: "\f015";
std::map<std::string, char32_t, std::less<>> readIconNames() {
    std::map<std::string, char32_t, std::less<>> names;
    std::string text = files::read(kIconNames).value_or("");
    if (text.empty()) logError("no icon names in ", kIconNames);

    constexpr std::string_view kBegin = "$fa-var-";
    constexpr std::string_view kBetween = ": \"\\";
    for (size_t begin = text.find(kBegin); begin != text.npos; begin = text.find(kBegin, begin + 1)) {
        size_t name = begin + kBegin.size();
        size_t nameEnd = text.find(kBetween, name);
        size_t codeEnd = text.find("\";", name);
        if (nameEnd > codeEnd || codeEnd == text.npos) continue;  // the line has no code

        size_t code = nameEnd + kBetween.size();
        auto point = Format::hexToWhole(std::string_view(text).substr(code, codeEnd - code));
        if (point) names.emplace(text.substr(name, nameEnd - name), char32_t(*point));
    }
    return names;
}

Font::Icon measureIcon(char32_t point) {
    hb_font_t* font = shaperOf(Face::Icons);
    float units = unitsOf(font);
    hb_codepoint_t glyph = 0;
    hb_glyph_extents_t box = {};
    hb_font_get_nominal_glyph(font, point, &glyph);
    hb_font_get_glyph_extents(font, glyph, &box);
    float height = float(-box.height);  // the box is measured from its top down
    return {uint16_t(glyph), float(box.x_bearing) / units, (float(box.y_bearing) - height) / units, float(box.width) / units,
        height / units};
}

}  // namespace

const char* Font::missingFile() {
    for (const FontFile& file : kFiles)
        if (!files::exists(file.path)) return file.path;
    return files::exists(kIconNames) ? nullptr : kIconNames;
}

Face Font::faceWith(char32_t character, Face wanted) {
    bool isUsual = character <= U'ÿ' || isEastAsian(character);  // spares most texts the search in the font
    if (isUsual || has(wanted, character)) return wanted;

    Face european = wanted == Face::Bold ? Face::EuropeanBold : Face::European;
    return has(european, character) ? european : wanted;
}

void Font::shape(std::u32string_view text, int from, int count, Face face, std::vector<Glyph>& glyphs) {
    for (int end = from + count; from < end;) {
        int next = from + 1;
        while (next < end && isEastAsian(text[size_t(next)]) == isEastAsian(text[size_t(from)])) ++next;
        shapeRun(text, from, next - from, face, glyphs);
        from = next;
    }
}

Coverage Font::draw(GlyphId id, float pixelsPerEm, float shift) {
    constexpr float kPartsOfPixel = 64;    // FreeType counts in these
    constexpr unsigned kDotsPerInch = 72;  // as many as points, so that a point is a pixel
    FT_Face face = outlinesOf(id.face);
    auto size = FT_F26Dot6(std::lround(pixelsPerEm * kPartsOfPixel));
    if (!face || FT_Set_Char_Size(face, 0, size, kDotsPerInch, kDotsPerInch)) return {};
    if (FT_Load_Glyph(face, id.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
    FT_GlyphSlot slot = face->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};

    constexpr FT_Fixed kOne = 0x10000;
    FT_Fixed width = std::lround(kOne * kFiles[int(id.face)].width);
    FT_Fixed lean = id.slanted ? 0x3800 : 0;  // about a fifth of its height
    FT_Matrix form = {width, lean, 0, kOne};
    FT_Outline_Transform(&slot->outline, &form);
    FT_Outline_Translate(&slot->outline, FT_Pos(std::lround(shift * kPartsOfPixel)), 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return {};

    const FT_Bitmap& map = slot->bitmap;
    Coverage made = {slot->bitmap_left, slot->bitmap_top - int(map.rows), int(map.width), int(map.rows), {}};
    for (unsigned y = 0; y < map.rows; ++y)
        made.pixels.insert(
            made.pixels.end(), map.buffer + y * unsigned(map.pitch), map.buffer + y * unsigned(map.pitch) + map.width);
    return made;
}

void Font::setLanguage(std::string_view language) {
    gLanguage = hb_language_from_string(language.data(), int(language.size()));
    gRegion = language.starts_with("zh") ? kTraditionalChinese : kJapanese;
}

char32_t Font::iconCode(std::string_view name) {
    static const auto names = readIconNames();
    auto found = names.find(name);
    if (found != names.end()) return found->second;
    logWarning("no icon ", name);
    return U'\uF128';  // a question mark
}

const Font::Icon& Font::icon(std::string_view name) {
    static std::map<std::string, Icon, std::less<>> icons;
    auto found = icons.find(name);
    if (found == icons.end()) found = icons.emplace(std::string(name), measureIcon(iconCode(name))).first;
    return found->second;
}

}  // namespace engine
