#include "engine/Atlas.h"

namespace engine {
namespace {

// Values that should be equal may differ in their last digits; they must still end on the same pixel.
float wholePixel(float value) { return std::floor(value + .51f); }

constexpr float kLargestGlyph = 512;     // pixels; above it, one is stretched

}  // namespace

void DrawList::clear(float pixels) {
    mVertices.clear();
    mBatches.clear();
    mClips = {{-1e6f, -1e6f, 1e6f, 1e6f}};
    mAlphas = {1};
    mFrames.clear();
    mPixels = pixels;
    setFrame({{pixels, 0}, {0, pixels}, {}});
}

void DrawList::setFrame(const Affine& place) {
    float scale = place.y.length(), slack = scale * 1e-4f;
    mFrames.push_back({place, scale, (place.x - Vec2{scale, 0}).length() < slack && (place.y - Vec2{0, scale}).length() < slack});
}

void DrawList::pushTransform(const Affine& place) { setFrame(mFrames.back().place * place); }
void DrawList::popTransform() { mFrames.pop_back(); }

void DrawList::pushClip(const Rect& area) {
    Box box = pixels(area);
    if (const Frame& frame = mFrames.back(); !frame.upright) {
        Vec2 corners[] = {{area.x, area.y}, {area.x, area.top()}, {area.right(), area.top()}, {area.right(), area.y}};
        box = {1e6f, 1e6f, -1e6f, -1e6f};
        for (Vec2 corner : corners) {
            Vec2 p = frame.place * corner;
            box = {std::min(box.left, p.x), std::min(box.bottom, p.y), std::max(box.right, p.x), std::max(box.top, p.y)};
        }
    }
    const Box& outer = mClips.back();
    mClips.push_back({std::max(box.left, outer.left), std::max(box.bottom, outer.bottom), std::min(box.right, outer.right), std::min(box.top, outer.top)});
}

void DrawList::popClip() { mClips.pop_back(); }
void DrawList::pushAlpha(float alpha) { mAlphas.push_back(mAlphas.back() * alpha); }
void DrawList::popAlpha() { mAlphas.pop_back(); }
int DrawList::drawCalls() const { return int(mBatches.size()); }

DrawList::Box DrawList::pixels(const Rect& area) const {
    const Frame& frame = mFrames.back();
    float scale = frame.scale;
    if (!frame.upright) return {area.x * scale, area.y * scale, area.right() * scale, area.top() * scale};
    Vec2 origin = frame.place.origin;
    Box box = {wholePixel(area.x * scale + origin.x), wholePixel(area.y * scale + origin.y),
               wholePixel(area.right() * scale + origin.x), wholePixel(area.top() * scale + origin.y)};
    // Thin lines don't vanish.
    if (area.width > 0) box.right = std::max(box.right, box.left + 1);
    if (area.height > 0) box.top = std::max(box.top, box.bottom + 1);
    return box;
}

uint32_t DrawList::pack(Color color) const {
    float alpha = std::clamp(color.a * mAlphas.back(), 0.f, 1.f) * 255;
    auto part = [alpha](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * alpha + .5f); };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | uint32_t(alpha + .5f) << 24;
}

void DrawList::use(const Ref<Texture>& texture) {
    if (mBatches.empty() || !(mBatches.back().texture == texture)) mBatches.push_back({texture, int(mVertices.size())});
}

void DrawList::put(const Box& box, const Box& uv, uint32_t color) {
    if (!color || box.left >= box.right || box.bottom >= box.top) return;
    const Frame& frame = mFrames.back();
    if (!frame.upright) {
        auto at = [&](float x, float y, float u, float v) {
            Vec2 p = frame.place * (Vec2{x, y} * (1 / frame.scale));
            return Vertex{p.x, p.y, u, v, color};
        };
        return putCorners({at(box.left, box.bottom, uv.left, uv.bottom), at(box.left, box.top, uv.left, uv.top),
                           at(box.right, box.top, uv.right, uv.top), at(box.right, box.bottom, uv.right, uv.bottom)});
    }
    const Box& clip = mClips.back();
    Box b = {std::max(box.left, clip.left), std::max(box.bottom, clip.bottom), std::min(box.right, clip.right), std::min(box.top, clip.top)};
    if (b.left >= b.right || b.bottom >= b.top) return;
    float du = (uv.right - uv.left) / (box.right - box.left), dv = (uv.top - uv.bottom) / (box.top - box.bottom);
    Box t = {uv.left + (b.left - box.left) * du, uv.bottom + (b.bottom - box.bottom) * dv,
             uv.right + (b.right - box.right) * du, uv.top + (b.top - box.top) * dv};
    const Vertex corners[] = {{b.left, b.bottom, t.left, t.bottom, color}, {b.left, b.top, t.left, t.top, color},
                              {b.right, b.top, t.right, t.top, color}, {b.right, b.bottom, t.right, t.bottom, color}};
    mVertices.insert(mVertices.end(), corners, corners + 4);
}

void DrawList::putCorners(const Vertex (&corners)[4]) {
    const Box& clip = mClips.back();
    bool within = std::all_of(corners, corners + 4, [&](const Vertex& v) {
        return v.x >= clip.left && v.x <= clip.right && v.y >= clip.bottom && v.y <= clip.top;
    });
    if (within) {
        mVertices.insert(mVertices.end(), corners, corners + 4);
    } else {
        putCut(corners[0], corners[1], corners[2]);
        putCut(corners[2], corners[3], corners[0]);
    }
}

// Cuts a triangle at each side of the clip in turn.
void DrawList::putCut(const Vertex& a, const Vertex& b, const Vertex& c) {
    const Box& clip = mClips.back();
    const struct { float x, y, limit; } sides[] = {{1, 0, clip.left}, {-1, 0, -clip.right}, {0, 1, clip.bottom}, {0, -1, -clip.top}};
    std::vector<Vertex> shape = {a, b, c}, kept;
    for (auto& side : sides) {
        kept.clear();
        for (size_t i = 0; i < shape.size(); ++i) {
            const Vertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
            float inFrom = from.x * side.x + from.y * side.y - side.limit, inTo = to.x * side.x + to.y * side.y - side.limit;
            if (inFrom >= 0) kept.push_back(from);
            if ((inFrom >= 0) != (inTo >= 0)) kept.push_back(Vertex::between(from, to, inFrom / (inFrom - inTo)));
        }
        shape.swap(kept);
    }
    for (size_t i = 1; i + 1 < shape.size(); i += 2)
        mVertices.insert(mVertices.end(), {shape[0], shape[i], shape[i + 1], shape[std::min(i + 2, shape.size() - 1)]});
}

DrawList::Vertex DrawList::Vertex::between(const Vertex& a, const Vertex& b, float t) {
    Vertex made = {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.u + (b.u - a.u) * t, a.v + (b.v - a.v) * t, 0};
    for (int shift = 0; shift < 32; shift += 8) {
        float from = float(a.color >> shift & 255), to = float(b.color >> shift & 255);
        made.color |= uint32_t(from + (to - from) * t + .5f) << shift;
    }
    return made;
}

// A corner from the atlas, mirrored into all four; its last column and row fill what lies between.
void DrawList::putFramed(Box box, int x, int y, int size, Color color) {
    use(Atlas::texture());
    if (mFrames.back().upright) ++x, ++y, size -= 2;
    else --size, box = {box.left - 1, box.bottom - 1, box.right + 1, box.top + 1};
    float width = box.right - box.left, height = box.top - box.bottom;
    float across = std::min(float(size), std::floor(width / 2)), down = std::min(float(size), std::floor(height / 2));
    constexpr float kTexel = 1.f / Atlas::kSize;
    float u0 = float(x) * kTexel, u1 = u0 + across * kTexel, u = std::max(u0, u1 - kTexel) + kTexel / 2;
    float v0 = float(y) * kTexel, v1 = v0 + down * kTexel, v = std::max(v0, v1 - kTexel) + kTexel / 2;
    struct Part { float from, to, first, last; };
    const Part columns[] = {{box.left, box.left + across, u0, u1}, {box.left + across, box.right - across, u, u}, {box.right - across, box.right, u1, u0}};
    const Part rows[] = {{box.top - down, box.top, v1, v0}, {box.bottom + down, box.top - down, v, v}, {box.bottom, box.bottom + down, v0, v1}};
    uint32_t packed = pack(color);
    for (const Part& row : rows)
        for (const Part& column : columns)
            put({column.from, row.from, column.to, row.to}, {column.first, row.first, column.last, row.last}, packed);
}

void DrawList::putFilled(const Box& box, float radius, Color color) {
    radius = std::min({radius, (box.right - box.left) / 2, (box.top - box.bottom) / 2});
    if (radius < .5f && mFrames.back().upright) {
        use(Atlas::texture());
        return put(box, {Atlas::kSolid, Atlas::kSolid, Atlas::kSolid, Atlas::kSolid}, pack(color));
    }
    Atlas::Spot spot = Atlas::corner(std::max(0.f, radius), 0);
    putFramed(box, spot.x, spot.y, spot.width, color);
}

void DrawList::fill(const Rect& area, Color color, float radius) {
    putFilled(pixels(area), radius * mFrames.back().scale, color);
}

void DrawList::panel(const Rect& area, Color inside, Color border, float radius, float width) {
    Box box = pixels(area);
    float scale = mFrames.back().scale, edge = std::max(1.f, std::round(width * scale));
    putFilled(box, radius * scale, border);
    putFilled({box.left + edge, box.bottom + edge, box.right - edge, box.top - edge}, radius * scale - edge, inside);
}

void DrawList::border(const Rect& area, Color color, float radius, float width) {
    Box box = pixels(area);
    float scale = mFrames.back().scale, half = std::min(box.right - box.left, box.top - box.bottom) / 2;
    Atlas::Spot spot = Atlas::corner(std::min(radius * scale, half), std::max(1.f, std::round(width * scale)));
    putFramed(box, spot.x, spot.y, spot.width, color);
}

void DrawList::shadow(const Rect& area, Color color, float radius, float blur) {
    float scale = mFrames.back().scale;
    Atlas::Spot spot = Atlas::shadow(radius * scale, std::max(1.f, std::round(blur * scale)));
    putFramed(pixels({area.x - blur, area.y - blur, area.width + 2 * blur, area.height + 2 * blur}), spot.x, spot.y, spot.width, color);
}

void DrawList::putGlyph(uint32_t shape, float size, Vec2 pen, uint32_t color) {
    if (!color) return;
    const Frame& frame = mFrames.back();
    pen = pen * frame.scale;
    int quarter = 0;
    if (frame.upright) {
        pen = pen + frame.place.origin;
        int quarters = int(wholePixel(pen.x * 4));
        quarter = quarters & 3;
        pen = {float(quarters >> 2), wholePixel(pen.y)};
    }
    float wanted = size * frame.scale, made = std::min(wanted, kLargestGlyph), stretch = wanted / made;
    Atlas::Spot spot = Atlas::glyph(shape, made, quarter);
    constexpr float kTexel = 1.f / Atlas::kSize;
    float left = pen.x + float(spot.left) * stretch, bottom = pen.y + float(spot.bottom) * stretch;
    use(Atlas::texture());
    put({left, bottom, left + float(spot.width) * stretch, bottom + float(spot.height) * stretch},
        {float(spot.x) * kTexel, float(spot.y + spot.height) * kTexel, float(spot.x + spot.width) * kTexel, float(spot.y) * kTexel}, color);
}

void DrawList::icon(std::string_view name, const Rect& area, Color color) {
    const Font::Icon& icon = Font::icon(name);
    if (icon.width <= 0) return;
    float size = std::min({area.height, area.height / icon.height, area.width / icon.width});
    Vec2 pen = area.center() - Vec2{icon.left + icon.width / 2, icon.bottom + icon.height / 2} * size;
    putGlyph(Shape{icon.glyph, Face::Icons}.name(), size, pen, pack(color));
}

void DrawList::picture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color color) {
    if (!texture) return fill(area, color);
    use(texture);
    put(pixels(area), {uv.x, 1 - uv.y, uv.right(), 1 - uv.top()}, pack(color));
}

void DrawList::text(const TextLayout& layout, Vec2 corner, Color color) {
    for (const TextGlyph& glyph : layout.glyphs) {
        const Rect& place = glyph.place;
        putGlyph(glyph.shape, place.height, {corner.x + place.x, corner.y + place.y + Font::kBelow * place.height}, pack(glyph.color * color));
    }
}

void DrawList::glyph(const TextGlyph& glyph, const Vec2 (&corners)[4], const Color (&colors)[4]) {
    float size = std::min(glyph.place.height * mFrames.back().scale, kLargestGlyph), width = glyph.place.width / glyph.place.height * size;
    Atlas::Spot spot = Atlas::glyph(glyph.shape, size, 0);
    constexpr float kTexel = 1.f / Atlas::kSize;
    Vertex drawn[4];
    for (int i = 0; i < 4; ++i) {
        int right = i >= 2, top = i == 1 || i == 2;
        float x = float(spot.left + right * spot.width) / width, y = float(spot.bottom + top * spot.height) / size + Font::kBelow;
        Vec2 below = corners[0] + (corners[3] - corners[0]) * x, above = corners[1] + (corners[2] - corners[1]) * x;
        Vec2 p = mFrames.back().place * (below + (above - below) * y);
        drawn[i] = {p.x, p.y, float(spot.x + right * spot.width) * kTexel, float(spot.y + !top * spot.height) * kTexel, pack(colors[i])};
    }
    use(Atlas::texture());
    putCorners(drawn);
}

void DrawList::quad(const Ref<Texture>& texture, const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Color (&colors)[4]) {
    Vertex drawn[4];
    for (int i = 0; i < 4; ++i) {
        Vec2 p = mFrames.back().place * corners[i], t = texture ? Vec2{uv[i].x, 1 - uv[i].y} : Vec2{Atlas::kSolid, Atlas::kSolid};
        drawn[i] = {p.x, p.y, t.x, t.y, pack(colors[i])};
    }
    use(texture ? texture : Atlas::texture());
    putCorners(drawn);
}

}  // namespace engine
