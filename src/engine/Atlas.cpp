#include "engine/Atlas.h"

#include "engine/Log.h"

#include <unordered_map>

namespace engine {
namespace {

// Shapes of about the same height stand in one row.
struct Row {
    int y, height, used;
};

struct Content {
    Ref<Texture> texture = Texture::mask(Atlas::kSize, Atlas::kSize);
    std::unordered_map<uint64_t, Atlas::Spot> spots;
    std::vector<Row> rows;
    int top = 0;

    Row* rowFor(int width, int height);
    bool place(const Coverage& shape, Atlas::Spot& spot);
};

Row* Content::rowFor(int width, int height) {
    for (Row& row : rows)
        // In a much higher row, too much room would be lost.
        if (row.height >= height && row.height <= height + height / 4 + 2 && row.used + width <= Atlas::kSize) return &row;
    if (top + height > Atlas::kSize || width > Atlas::kSize) return nullptr;
    rows.push_back({top, height, 0});
    top += height;
    return &rows.back();
}

// One empty pixel keeps neighbours apart when something is drawn at another size than it was made for.
bool Content::place(const Coverage& shape, Atlas::Spot& spot) {
    Row* row = rowFor(shape.width + 1, shape.height + 1);
    if (!row) return false;
    spot = {int16_t(row->used), int16_t(row->y), int16_t(shape.width), int16_t(shape.height), int16_t(shape.left),
        int16_t(shape.bottom)};
    row->used += shape.width + 1;
    texture->write(spot.x, spot.y, shape.width, shape.height, shape.pixels.data());
    return true;
}

// The first shape of every texture is a square that is fully covered: Atlas::kSolid lies in the middle of it.
Content newContent() {
    Coverage square;
    square.width = 3;
    square.height = 3;
    square.pixels.assign(9, 255);

    Content made;
    Atlas::Spot solid;
    made.place(square, solid);
    return made;
}

Content& content() {
    static Content now = newContent();
    return now;
}

Atlas::Spot add(uint64_t key, const Coverage& shape) {
    Atlas::Spot spot;
    bool isBlank = shape.pixels.empty();  // such as the glyph of a space
    if (!isBlank && !content().place(shape, spot)) {
        content() = newContent();  // the old one was full
        if (!content().place(shape, spot)) logWarning("too large to draw: ", shape.width, " x ", shape.height);
    }
    return content().spots[key] = spot;
}

const Atlas::Spot* find(uint64_t key) {
    auto found = content().spots.find(key);
    return found == content().spots.end() ? nullptr : &found->second;
}

// What a shape is found by: its kind, and the two values that it was made from. Sizes are rounded to eighths of a pixel, so that
// few shapes are needed.
enum Kind : uint64_t { Glyph, Corner, Shadow };
uint64_t keyOf(Kind kind, uint64_t a, uint64_t b) { return kind << 62 | a << 32 | b; }  // 2, 30 and 32 bits; a GlyphId needs 20

// Calls cover(x, y) with the middle of each pixel, counted from the upper left of the shape. One more pixel all round
// keeps it smooth when it is turned.
template <class F>
Coverage paint(float size, F cover) {
    int side = std::max(1, int(std::ceil(size))) + 2;
    Coverage made;
    made.width = side;
    made.height = side;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            float covered = std::clamp(cover(float(x) - .5f, float(y) - .5f), 0.f, 1.f);
            made.pixels.push_back(uint8_t(std::lround(255 * covered)));
        }
    return made;
}

// How far a point lies within the upper left corner of a rounded rectangle; less than 0 outside.
float inside(float x, float y, float radius) {
    float dx = radius - x;
    float dy = radius - y;
    if (dx <= 0 || dy <= 0) return std::min(x, y);
    return radius - std::hypot(dx, dy);
}

}  // namespace

Atlas::Spot Atlas::glyph(uint32_t shape, float size, int quarter) {
    uint64_t eighths = uint64_t(std::lround(size * 8));
    uint64_t key = keyOf(Glyph, shape, eighths << 2 | unsigned(quarter));
    if (const Spot* spot = find(key)) return *spot;
    return add(key, Font::draw(GlyphId::of(shape), float(eighths) / 8, float(quarter) / 4));
}

Atlas::Spot Atlas::corner(float radius, float width) {
    uint64_t key = keyOf(Corner, uint64_t(std::lround(radius * 8)), uint64_t(std::lround(width * 8)));
    if (const Spot* spot = find(key)) return *spot;

    float border = width > 0 ? width + 1 : 0;  // with the pixel in which its inner edge fades out
    // An edge fades over one pixel: half a pixel outside of it nothing is covered, and half a pixel inside all is.
    return add(key, paint(std::max(radius, border), [&](float x, float y) {
        float covered = std::clamp(inside(x, y, radius) + .5f, 0.f, 1.f);
        if (width <= 0) return covered;

        // A border is what is left when the area within it is taken away.
        float within = inside(x - width, y - width, std::max(0.f, radius - width));
        return covered - std::clamp(within + .5f, 0.f, 1.f);
    }));
}

Atlas::Spot Atlas::shadow(float radius, float blur) {
    uint64_t key = keyOf(Shadow, uint64_t(std::lround(radius * 8)), uint64_t(std::lround(blur * 8)));
    if (const Spot* spot = find(key)) return *spot;
    // The shape begins `blur` outside the edge, where its corner is that much rounder.
    return add(key, paint(radius + 2 * blur, [&](float x, float y) {
        float t = std::clamp(inside(x, y, radius + blur) / (2 * blur), 0.f, 1.f);
        return t * t * (3 - 2 * t);  // begins and ends gently
    }));
}

const Ref<Texture>& Atlas::texture() { return content().texture; }

}  // namespace engine
