/*
 * Builds shapes as cairo paths on an image surface in memory, paints them, and hands the result
 * out as pixels, PNG or JPEG. The path is the shared state: shapes, letters and icons add to it,
 * and a fill, glow or stroke uses it up unless keepPath() has set mKeep for that one use. The
 * constructor sets a scale and a shift, through which callers work in shares of the picture's
 * width. clip() saves cairo's state and unclip() brings it back, so the two have to come in pairs.
 */
#include "sandbox/content/Brush.h"

#include "engine/Files.h"
#include "engine/Format.h"

#include <cairo/cairo-ft.h>

#include <jpeglib.h>
#include <cstdio>

#include <map>
#include <stdexcept>

namespace content {
namespace {

constexpr double kDegree = 3.14159265358979 / 180;
constexpr const char* kWords = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
constexpr const char* kIcons = "/usr/share/fonts/opentype/font-awesome/FontAwesome.otf";
constexpr const char* kIconNames = "/usr/share/fonts-font-awesome/scss/_variables.scss";
constexpr int kQuality = 88;  // of a JPEG file; 100 is the best

cairo_font_face_t* fontOf(const char* path) {
    static FT_Library library = [] {
        FT_Library made;
        FT_Init_FreeType(&made);
        return made;
    }();
    static std::map<std::string, cairo_font_face_t*> fonts;
    // A new path gets a null entry here. If loading then throws, the entry stays null, and the
    // next call tries again.
    cairo_font_face_t*& font = fonts[path];
    if (font) return font;

    FT_Face face;
    if (FT_New_Face(library, path, 0, &face)) throw std::runtime_error(std::string("no font ") + path);
    font = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
    return font;
}

// The font's package has a list of its icons, with lines such as `$fa-var-home: "\f015";`.
std::string iconNamed(std::string_view name) {
    static const std::string names = files::read(kIconNames).value_or("");
    // The colon belongs to the search, so that `star` doesn't find the line of `star-o`.
    std::string begin = "$fa-var-" + std::string(name) + ": \"\\";
    size_t at = names.find(begin);
    // Reads the four hex digits behind the backslash: `f015` becomes 0xF015. A name that isn't
    // found gives no value.
    auto point = at == names.npos ? std::nullopt : Format::hexToWhole(std::string_view(names).substr(at + begin.size(), 4));
    if (!point) throw std::runtime_error("no icon " + std::string(name));
    std::string text;
    Format::appendUtf8(text, char32_t(*point));
    return text;
}

}  // namespace

// For 400 x 300 pixels and sides of .5, the surface is 400 * (1 + 2 * .5) = 800 pixels wide, and
// mHeight is .75.
Brush::Brush(int width, int height, float sideWidth) : mHeight(float(height) / float(width)), mSideWidth(sideWidth) {
    int widthWithSides = int(float(width) * (1 + 2 * sideWidth));
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, widthWithSides, height);
    mCairo = cairo_create(surface);
    cairo_surface_destroy(surface);
    // Both axes use the width, which keeps circles round. The shift comes after the scale and so
    // counts in picture widths: x = -sideWidth falls on the first column of pixels.
    cairo_scale(mCairo, width, width);
    cairo_translate(mCairo, sideWidth, 0);
    cairo_set_line_join(mCairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(mCairo, CAIRO_LINE_CAP_ROUND);
}

Brush::~Brush() { cairo_destroy(mCairo); }

std::string_view Brush::inLanguage(const std::string_view (&words)[3]) {
    hasWords = true;
    return words[language];
}

// ---- Paths

Brush& Brush::rect(float x, float y, float width, float height, float radius) {
    if (radius <= 0) {
        cairo_rectangle(mCairo, x, y, width, height);
        return *this;
    }
    // Without a new sub-path, cairo would draw a line from the last point to the first arc. The
    // straight edges between the arcs it adds itself.
    cairo_new_sub_path(mCairo);
    cairo_arc(mCairo, x + width - radius, y + radius, radius, -90 * kDegree, 0);
    cairo_arc(mCairo, x + width - radius, y + height - radius, radius, 0, 90 * kDegree);
    cairo_arc(mCairo, x + radius, y + height - radius, radius, 90 * kDegree, 180 * kDegree);
    cairo_arc(mCairo, x + radius, y + radius, radius, 180 * kDegree, 270 * kDegree);
    cairo_close_path(mCairo);
    return *this;
}

Brush& Brush::circle(float x, float y, float radius) { return arc(x, y, radius, 0, 360); }

Brush& Brush::arc(float x, float y, float radius, float from, float to) {
    cairo_new_sub_path(mCairo);
    cairo_arc(mCairo, x, y, radius, from * kDegree, to * kDegree);
    return *this;
}

Brush& Brush::polygon(const std::vector<Vec2>& points) {
    cairo_new_sub_path(mCairo);
    for (Vec2 p : points) cairo_line_to(mCairo, p.x, p.y);
    cairo_close_path(mCairo);
    return *this;
}

// Needs at least the start point. Ten points make three pieces, from i = 1, 4 and 7; one or two
// points left over at the end are ignored.
Brush& Brush::curve(const std::vector<Vec2>& points) {
    cairo_move_to(mCairo, points[0].x, points[0].y);
    for (size_t i = 1; i + 2 < points.size(); i += 3)
        cairo_curve_to(mCairo, points[i].x, points[i].y, points[i + 1].x, points[i + 1].y, points[i + 2].x, points[i + 2].y);
    cairo_close_path(mCairo);
    return *this;
}

Brush& Brush::star(float x, float y, float radius, int points, float inner) {
    std::vector<Vec2> corners;
    for (int i = 0; i < points * 2; ++i) {
        double angle = (180. * i / points - 90) * kDegree;  // the first point looks up
        double far = i % 2 ? radius * inner : radius;
        corners.push_back({x + float(far * std::cos(angle)), y + float(far * std::sin(angle))});
    }
    return polygon(corners);
}

Brush& Brush::icon(std::string_view name, float x, float y, float size) {
    cairo_set_font_face(mCairo, fontOf(kIcons));
    return text(iconNamed(name), x, y, size);
}

// Adds the outlines of the letters to the path, so that they can be filled, stroked or shadowed
// like a shape. `words` needs at least one character, as the first is read without a test.
Brush& Brush::text(std::string_view words, float x, float y, float size, float widest) {
    std::string all(words);
    char32_t first = Format::codePoints(words)[0];
    bool isIcon = first >= 0xE000 && first <= 0xF8FF;  // a sign of the icon font, which icon() has set already
    if (!isIcon) cairo_set_font_face(mCairo, fontOf(kWords));
    cairo_set_font_size(mCairo, size);
    cairo_text_extents_t box;
    // Measuring adds nothing to the path, so a text that is too wide can start over. With size .2,
    // a width of 1.2 and `widest` .9, the next size is .2 * .99 * .9 / 1.2 = .1485.
    cairo_text_extents(mCairo, all.c_str(), &box);
    // A little smaller than it should have to be: widths don't shrink exactly with the size.
    if (float(box.width) > widest) return text(words, x, y, size * .99f * widest / float(box.width), widest);
    // The bearings lead from the pen's start to the corner of the ink. With a height of .1 and a
    // y_bearing of -.1, the baseline lies .05 below y.
    cairo_move_to(mCairo, x - box.width / 2 - box.x_bearing, y - box.height / 2 - box.y_bearing);
    cairo_text_path(mCairo, all.c_str());
    return *this;
}

// ---- Colours

void Brush::setColor(Color color) { cairo_set_source_rgba(mCairo, color.r, color.g, color.b, color.a); }

void Brush::paint() {
    // Reads the flag and clears it in one step, so that keepPath() holds for one painting.
    if (std::exchange(mKeep, false)) cairo_fill_preserve(mCairo);
    else cairo_fill(mCairo);
}

Brush& Brush::keepPath() {
    mKeep = true;
    return *this;
}

void Brush::fill(Color color) {
    setColor(color);
    paint();
}

void Brush::fill(Color top, Color bottom) {
    double left, up, right, down;
    cairo_path_extents(mCairo, &left, &up, &right, &down);
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, up, 0, down);
    cairo_pattern_add_color_stop_rgba(pattern, 0, top.r, top.g, top.b, top.a);
    cairo_pattern_add_color_stop_rgba(pattern, 1, bottom.r, bottom.g, bottom.b, bottom.a);
    cairo_set_source(mCairo, pattern);
    paint();
    cairo_pattern_destroy(pattern);
}

void Brush::glow(Color color) {
    double left, up, right, down;
    cairo_path_extents(mCairo, &left, &up, &right, &down);
    double x = (left + right) / 2;
    double y = (up + down) / 2;
    // The radius is half of the longer side, so on a circle the glow reaches nothing right at its
    // edge.
    cairo_pattern_t* pattern = cairo_pattern_create_radial(x, y, 0, x, y, std::max(right - left, down - up) / 2);
    cairo_pattern_add_color_stop_rgba(pattern, 0, color.r, color.g, color.b, color.a);
    cairo_pattern_add_color_stop_rgba(pattern, 1, color.r, color.g, color.b, 0);
    cairo_set_source(mCairo, pattern);
    paint();
    cairo_pattern_destroy(pattern);
}

void Brush::stroke(Color color, float width) {
    setColor(color);
    cairo_set_line_width(mCairo, width);
    if (std::exchange(mKeep, false)) cairo_stroke_preserve(mCairo);
    else cairo_stroke(mCairo);
}

void Brush::shadow(float depth) {
    cairo_path_t* path = cairo_copy_path(mCairo);
    cairo_new_path(mCairo);
    for (int i = 4; i > 0; --i) {  // faint layers, each smaller than the last one, make a soft edge
        cairo_save(mCairo);
        cairo_translate(mCairo, 0, depth * .5f);
        // The copy is in user coordinates, so the shift applies as it is appended. cairo_stroke
        // below clears the path again for the next layer.
        cairo_append_path(mCairo, path);
        setColor({0, 0, 0, .07f});
        cairo_set_line_width(mCairo, depth * float(i) / 2);
        cairo_fill_preserve(mCairo);
        cairo_stroke(mCairo);
        cairo_restore(mCairo);
    }
    cairo_append_path(mCairo, path);
    cairo_path_destroy(path);
}

void Brush::clip() {
    cairo_save(mCairo);
    cairo_clip(mCairo);
}

// Also takes back the colour, the font and any turn() set since the clip().
void Brush::unclip() { cairo_restore(mCairo); }

void Brush::turn(float degrees, float x, float y) {
    // cairo applies these to a point from the last to the first: the centre goes to the origin,
    // the turn happens there, and the centre goes back. What is in the path already stays as it
    // was.
    cairo_translate(mCairo, x, y);
    cairo_rotate(mCairo, degrees * kDegree);
    cairo_translate(mCairo, -x, -y);
}

void Brush::picture(int width, int height, const std::vector<uint32_t>& pixels) {
    auto* data = reinterpret_cast<uint8_t*>(const_cast<uint32_t*>(pixels.data()));  // cairo only reads it
    cairo_surface_t* surface = cairo_image_surface_create_for_data(data, CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_save(mCairo);
    cairo_scale(mCairo, 1. / width, mHeight / height);
    cairo_set_source_surface(mCairo, surface, 0, 0);
    cairo_paint(mCairo);
    cairo_restore(mCairo);
    cairo_surface_destroy(surface);
}

std::vector<uint32_t> Brush::pixels() const {
    cairo_surface_t* surface = cairo_get_target(mCairo);
    cairo_surface_flush(surface);
    auto* first = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface));  // its rows have no gaps
    return {first, first + pixelWidth() * cairo_image_surface_get_height(surface)};
}

int Brush::pixelWidth() const { return cairo_image_surface_get_width(cairo_get_target(mCairo)); }

// ---- Files

std::string Brush::png() const {
    std::string bytes;
    auto write = [](void* to, const uint8_t* data, unsigned count) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(data), count);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(cairo_get_target(mCairo), write, &bytes);
    return bytes;
}

std::string Brush::jpeg() const {
    cairo_surface_t* surface = cairo_get_target(mCairo);
    cairo_surface_flush(surface);

    jpeg_compress_struct writer = {};
    jpeg_error_mgr errors;
    writer.err = jpeg_std_error(&errors);
    jpeg_create_compress(&writer);

    uint8_t* data = nullptr;
    unsigned long size = 0;
    // The library allocates this buffer and makes it larger as needed. `data` and `size` hold once
    // the compression is finished, and the buffer is then ours to free.
    jpeg_mem_dest(&writer, &data, &size);

    writer.image_width = unsigned(cairo_image_surface_get_width(surface));
    writer.image_height = unsigned(cairo_image_surface_get_height(surface));
    // The fourth byte is skipped, so opacity is lost: where nothing has been painted, the JPEG is
    // black.
    writer.input_components = 4;
    writer.in_color_space = JCS_EXT_BGRX;  // as cairo keeps its pixels
    // The defaults depend on the colour space above, and would overwrite a quality that was set
    // before them.
    jpeg_set_defaults(&writer);
    jpeg_set_quality(&writer, kQuality, TRUE);

    jpeg_start_compress(&writer, TRUE);
    for (unsigned y = 0; y < writer.image_height; ++y) {
        JSAMPROW row = cairo_image_surface_get_data(surface) + y * unsigned(cairo_image_surface_get_stride(surface));
        jpeg_write_scanlines(&writer, &row, 1);
    }

    jpeg_finish_compress(&writer);
    jpeg_destroy_compress(&writer);

    std::string bytes(reinterpret_cast<char*>(data), size);
    std::free(data);
    return bytes;
}

}  // namespace content
