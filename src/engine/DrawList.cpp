// Turns what the user interface draws into quads, clipped and along whole pixels. The class is declared in Draw.h.
#include "engine/Atlas.h"

namespace engine {
namespace {

// Values that should be equal may differ in their last digits. With .51 instead of .5, they still end on the same pixel.
float wholePixel(float value) { return std::floor(value + .51f); }

constexpr float kLargestGlyph = 512;  // pixels; a larger one is made in this size and stretched
constexpr float kFar = 1e6f;          // pixels; beyond every screen

}  // namespace

DrawList::DrawList() { clear(); }

void DrawList::clear(float pixelsPerUnit) {
    mVertices.clear();
    mBatches.clear();
    mClips = {{-kFar, -kFar, kFar, kFar}};
    mAlphas = {1};
    mTransforms = {transformOf({{pixelsPerUnit, 0}, {0, pixelsPerUnit}, {}})};
    mPixels = pixelsPerUnit;
}

DrawList::Transform DrawList::transformOf(const Affine& place) {
    float scale = place.y.length();
    float slack = scale * 1e-4f;
    bool isUpright = (place.x - Vec2{scale, 0}).length() < slack && (place.y - Vec2{0, scale}).length() < slack;
    return {place, scale, isUpright};
}

void DrawList::pushTransform(const Affine& place) { mTransforms.push_back(transformOf(mTransforms.back().place * place)); }
void DrawList::popTransform() { mTransforms.pop_back(); }

void DrawList::pushClip(const Rect& area) {
    Box box = pixels(area);
    // A clip is always upright. For a turned area, it is the box around its corners.
    if (const Transform& transform = mTransforms.back(); !transform.upright) {
        Vec2 corners[] = {{area.x, area.y}, {area.x, area.top()}, {area.right(), area.top()}, {area.right(), area.y}};
        box = {kFar, kFar, -kFar, -kFar};
        for (Vec2 corner : corners) {
            Vec2 p = transform.place * corner;
            box = {std::min(box.left, p.x), std::min(box.bottom, p.y), std::max(box.right, p.x), std::max(box.top, p.y)};
        }
    }
    const Box& outer = mClips.back();
    mClips.push_back({std::max(box.left, outer.left), std::max(box.bottom, outer.bottom), std::min(box.right, outer.right),
        std::min(box.top, outer.top)});
}

void DrawList::popClip() { mClips.pop_back(); }
void DrawList::pushAlpha(float alpha) { mAlphas.push_back(mAlphas.back() * alpha); }
void DrawList::popAlpha() { mAlphas.pop_back(); }
int DrawList::drawCalls() const { return int(mBatches.size()); }

DrawList::Box DrawList::pixels(const Rect& area) const {
    const Transform& transform = mTransforms.back();
    float scale = transform.scale;
    // For a turned node, the box is only scaled here. put() turns it.
    if (!transform.upright) return {area.x * scale, area.y * scale, area.right() * scale, area.top() * scale};
    Vec2 origin = transform.place.origin;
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

void DrawList::use(const Ref<Texture>& texture, int left, int top) {
    if (mBatches.empty() || !(mBatches.back().texture == texture)) mBatches.push_back({texture, int(mVertices.size())});
    // vertexAt() gives these to all that comes next.
    mLeft = left;
    mTop = top;
}

DrawList::Vertex DrawList::vertexAt(Vec2 place, float u, float v, uint32_t color) const {
    return {place.x, place.y, u, v, uint16_t(mLeft), uint16_t(mTop), color};
}

void DrawList::put(const Box& box, const Box& uv, uint32_t color) {
    const Transform& transform = mTransforms.back();
    if (!color || transform.scale <= 0 || box.left >= box.right || box.bottom >= box.top) return;

    if (!transform.upright) {
        auto turned = [&](float x, float y) { return transform.place * (Vec2{x, y} * (1 / transform.scale)); };
        return putCorners({vertexAt(turned(box.left, box.bottom), uv.left, uv.bottom, color),
            vertexAt(turned(box.left, box.top), uv.left, uv.top, color),
            vertexAt(turned(box.right, box.top), uv.right, uv.top, color),
            vertexAt(turned(box.right, box.bottom), uv.right, uv.bottom, color)});
    }

    const Box& clip = mClips.back();
    Box seen = {std::max(box.left, clip.left), std::max(box.bottom, clip.bottom), std::min(box.right, clip.right),
        std::min(box.top, clip.top)};
    if (seen.left >= seen.right || seen.bottom >= seen.top) return;

    // Of the picture, only the part that belongs to what is seen. `du` and `dv` are its steps from one pixel to the next.
    float du = (uv.right - uv.left) / (box.right - box.left);
    float dv = (uv.top - uv.bottom) / (box.top - box.bottom);
    Box part = {uv.left + (seen.left - box.left) * du, uv.bottom + (seen.bottom - box.bottom) * dv,
        uv.right + (seen.right - box.right) * du, uv.top + (seen.top - box.top) * dv};

    const Vertex corners[] = {vertexAt({seen.left, seen.bottom}, part.left, part.bottom, color),
        vertexAt({seen.left, seen.top}, part.left, part.top, color),
        vertexAt({seen.right, seen.top}, part.right, part.top, color),
        vertexAt({seen.right, seen.bottom}, part.right, part.bottom, color)};
    mVertices.insert(mVertices.end(), corners, corners + 4);
}

void DrawList::putCorners(const Vertex (&corners)[4]) {
    const Box& clip = mClips.back();
    bool within = std::all_of(corners, corners + 4,
        [&](const Vertex& v) { return v.x >= clip.left && v.x <= clip.right && v.y >= clip.bottom && v.y <= clip.top; });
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
    const struct {
        float x, y, limit;  // a point p lies within this side where p.x * x + p.y * y is at least `limit`
    } sides[] = {{1, 0, clip.left}, {-1, 0, -clip.right}, {0, 1, clip.bottom}, {0, -1, -clip.top}};

    std::vector<Vertex> shape = {a, b, c};
    std::vector<Vertex> kept;
    for (auto& side : sides) {
        kept.clear();
        for (size_t i = 0; i < shape.size(); ++i) {
            const Vertex& from = shape[i];
            const Vertex& to = shape[(i + 1) % shape.size()];
            // How far both ends of this edge lie within the side.
            float inFrom = from.x * side.x + from.y * side.y - side.limit;
            float inTo = to.x * side.x + to.y * side.y - side.limit;
            if (inFrom >= 0) kept.push_back(from);
            if ((inFrom >= 0) != (inTo >= 0)) kept.push_back(Vertex::between(from, to, inFrom / (inFrom - inTo)));
        }
        shape.swap(kept);
    }

    // What is left of the shape is a fan of triangles, two of which make a quad. An odd last one repeats its last corner.
    for (size_t i = 1; i + 1 < shape.size(); i += 2)
        mVertices.insert(mVertices.end(), {shape[0], shape[i], shape[i + 1], shape[std::min(i + 2, shape.size() - 1)]});
}

DrawList::Vertex DrawList::Vertex::between(const Vertex& a, const Vertex& b, float t) {
    Vertex made = {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.u + (b.u - a.u) * t, a.v + (b.v - a.v) * t, a.left, a.top, 0};
    for (int shift = 0; shift < 32; shift += 8) {
        float from = float(a.color >> shift & 255);
        float to = float(b.color >> shift & 255);
        made.color |= uint32_t(from + (to - from) * t + .5f) << shift;
    }
    return made;
}

// Draws a box from the one corner that the atlas has of it, which is `corner` pixels wide. This is mirrored into all four
// corners, and its last column and row are stretched between them.
void DrawList::putFramed(Box box, int corner, Color color) {
    // The atlas has one more pixel on every side of the corner. The outer ones are drawn only around a turned box, whose edge they
    // make smooth. The inner ones are never drawn: they are only mixed into their neighbours when the box is turned.
    bool upright = mTransforms.back().upright;
    if (!upright) box = {box.left - 1, box.bottom - 1, box.right + 1, box.top + 1};
    float first = upright ? 1 : 0;  // the first pixel of the corner that is drawn
    float size = float(corner - 1) - first;

    // A box that is smaller than two corners shows only a part of each.
    float across = std::min(size, std::floor((box.right - box.left) / 2));
    float down = std::min(size, std::floor((box.top - box.bottom) / 2));
    float endU = first + across;
    float endV = first + down;

    // The middles of the last column and row that are shown, which are stretched.
    float lastU = std::max(first, endU - 1) + .5f;
    float lastV = std::max(first, endV - 1) + .5f;

    struct Part {
        float from, to;     // where it is drawn
        float first, last;  // what is drawn there, in pixels of the corner
    };
    const Part columns[] = {{box.left, box.left + across, first, endU}, {box.left + across, box.right - across, lastU, lastU},
        {box.right - across, box.right, endU, first}};
    const Part rows[] = {{box.top - down, box.top, endV, first}, {box.bottom + down, box.top - down, lastV, lastV},
        {box.bottom, box.bottom + down, first, endV}};

    uint32_t packed = pack(color);
    for (const Part& row : rows)
        for (const Part& column : columns)
            put({column.from, row.from, column.to, row.to}, {column.first, row.first, column.last, row.last}, packed);
}

void DrawList::putFilled(const Box& box, float radius, Color color) {
    radius = std::min({radius, (box.right - box.left) / 2, (box.top - box.bottom) / 2});
    if (radius < .5f && mTransforms.back().upright) {  // a turned box needs the smooth edges that a corner has
        use(Atlas::texture());
        return put(box, {Atlas::kSolid, Atlas::kSolid, Atlas::kSolid, Atlas::kSolid}, pack(color));
    }
    constexpr float kNoBorder = 0;
    Atlas::Spot spot = Atlas::corner(std::max(0.f, radius), kNoBorder);
    use(Atlas::texture(), spot.x, spot.y);
    putFramed(box, spot.width, color);
}

void DrawList::fill(const Rect& area, Color color, float radius) {
    putFilled(pixels(area), radius * mTransforms.back().scale, color);
}

void DrawList::panel(const Rect& area, Color inside, Color edgeColor, float radius, float width) {
    bool isSeeThrough = pack(inside) >> 24 < 255;
    if (isSeeThrough) {  // the edge's colour would shine through, since it fills the whole area below
        fill(area, inside, radius);
        return border(area, edgeColor, radius, width);
    }
    Box box = pixels(area);
    float scale = mTransforms.back().scale;

    // A bar may be only two or three pixels thin in a small window. One of them has to show its colour.
    float thickness = std::min(box.right - box.left, box.top - box.bottom);
    float widest = std::max(0.f, std::floor((thickness - 1) / 2));
    float edge = std::min(std::max(1.f, std::round(width * scale)), widest);

    putFilled(box, radius * scale, edgeColor);
    putFilled({box.left + edge, box.bottom + edge, box.right - edge, box.top - edge}, radius * scale - edge, inside);
}

void DrawList::border(const Rect& area, Color color, float radius, float width) {
    Box box = pixels(area);
    float scale = mTransforms.back().scale;
    float half = std::min(box.right - box.left, box.top - box.bottom) / 2;
    Atlas::Spot spot = Atlas::corner(std::min(radius * scale, half), std::max(1.f, std::round(width * scale)));
    use(Atlas::texture(), spot.x, spot.y);
    putFramed(box, spot.width, color);
}

void DrawList::shadow(const Rect& area, Color color, float radius, float blur) {
    float scale = mTransforms.back().scale;
    Atlas::Spot spot = Atlas::shadow(radius * scale, std::max(1.f, std::round(blur * scale)));
    use(Atlas::texture(), spot.x, spot.y);
    putFramed(pixels({area.x - blur, area.y - blur, area.width + 2 * blur, area.height + 2 * blur}), spot.width, color);
}

void DrawList::shade(size_t mark, const Rect& area, Color foot) {
    const Affine& place = mTransforms.back().place;
    Vec2 top = place * Vec2{area.x, area.top()};
    Vec2 down = place * Vec2{area.x, area.y} - top;
    float lengthSquared = down.x * down.x + down.y * down.y;
    if (lengthSquared <= 0) return;

    // Multiplied by alpha, as the colours of the vertices are.
    const float factors[] = {foot.r * foot.a, foot.g * foot.a, foot.b * foot.a, foot.a};
    for (size_t i = mark; i < mVertices.size(); ++i) {
        Vertex& vertex = mVertices[i];
        // How far down the vertex lies: 0 at the top, 1 at the foot.
        float share = std::clamp(((vertex.x - top.x) * down.x + (vertex.y - top.y) * down.y) / lengthSquared, 0.f, 1.f);
        uint32_t shaded = 0;
        for (int part = 0; part < 4; ++part) {
            float value = float(vertex.color >> part * 8 & 255) * std::lerp(1.f, factors[part], share);
            shaded |= uint32_t(std::min(value + .5f, 255.f)) << part * 8;
        }
        vertex.color = shaded;
    }
}

void DrawList::subdivide(size_t mark, float pixels) {
    constexpr float kMostPieces = 48;
    const std::vector<Vertex> whole(mVertices.begin() + long(mark), mVertices.end());
    mVertices.resize(mark);

    auto batch = std::find_if(mBatches.begin(), mBatches.end(), [mark](auto& one) { return size_t(one.first) >= mark; });
    auto pieces = [&](const Vertex& a, const Vertex& b) {
        return std::clamp(std::ceil(Vec2{b.x - a.x, b.y - a.y}.length() / pixels), 1.f, kMostPieces);
    };

    // Goes on to the place behind the last quad, where a batch may have begun, too.
    for (size_t i = 0;; i += 4) {
        // A batch that began with this quad begins with its first piece.
        for (; batch != mBatches.end() && size_t(batch->first) == mark + i; ++batch) batch->first = int(mVertices.size());
        if (i == whole.size()) return;

        const Vertex* q = &whole[i];
        float rows = pieces(q[0], q[1]);
        float columns = pieces(q[1], q[2]);
        auto point = [&](float x, float y) {
            return Vertex::between(Vertex::between(q[0], q[1], y / rows), Vertex::between(q[3], q[2], y / rows), x / columns);
        };

        for (float y = 0; y < rows; ++y)
            for (float x = 0; x < columns; ++x)
                mVertices.insert(mVertices.end(), {point(x, y), point(x, y + 1), point(x + 1, y + 1), point(x + 1, y)});
    }
}

void DrawList::rework(size_t mark, const std::function<void(Vec2& place, Color& color)>& change, float step) {
    const Affine& to = mTransforms.back().place;
    float determinant = to.x.x * to.y.y - to.x.y * to.y.x;
    if (determinant == 0) return;
    if (step > 0) subdivide(mark, step * mTransforms.back().scale);

    for (size_t i = mark; i < mVertices.size(); ++i) {
        Vertex& vertex = mVertices[i];
        auto part = [&](int shift) { return float(vertex.color >> shift & 255) / 255; };
        auto byte = [](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 255 + .5f); };

        // From pixels back to units, by the inverse of `to`.
        Vec2 from = Vec2{vertex.x, vertex.y} - to.origin;
        const Vec2 before = Vec2{from.x * to.y.y - from.y * to.y.x, from.y * to.x.x - from.x * to.x.y} * (1 / determinant);
        Vec2 place = before;

        Color color = {part(0), part(8), part(16), part(24)};
        change(place, color);
        vertex.color = byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
        if (place == before) continue;  // there and back, it would be rounded
        vertex.x = (to * place).x;
        vertex.y = (to * place).y;
    }
}

// The colours of the corners become greys here, and those of the pictures when they are drawn, by the bit kGrey. The factors are
// how bright the eye finds red, green and blue.
void DrawList::grey(size_t mark) {
    rework(mark, [](Vec2&, Color& color) { color.r = color.g = color.b = .299f * color.r + .587f * color.g + .114f * color.b; });
    for (size_t i = mark; i < mVertices.size(); ++i) mVertices[i].left |= Vertex::kGrey;
}

void DrawList::putGlyph(uint32_t shape, float size, Vec2 pen, uint32_t color) {
    const Transform& transform = mTransforms.back();
    float wanted = size * transform.scale;
    if (!color || wanted <= 0) return;
    float made = std::min(wanted, kLargestGlyph);
    float stretch = wanted / made;

    // The atlas has upright glyphs at four places within a pixel.
    pen = pen * transform.scale;
    int quarter = 0;
    if (transform.upright) {
        pen = pen + transform.place.origin;
        int quarters = int(wholePixel(pen.x * 4));
        quarter = quarters & 3;                           // the place within the pixel
        pen = {float(quarters >> 2), wholePixel(pen.y)};  // the pixel
    }

    Atlas::Spot spot = Atlas::glyph(shape, made, quarter);
    float left = pen.x + float(spot.left) * stretch;
    float bottom = pen.y + float(spot.bottom) * stretch;

    use(Atlas::texture(), spot.x, spot.y);
    put({left, bottom, left + float(spot.width) * stretch, bottom + float(spot.height) * stretch},
        {0, float(spot.height), float(spot.width), 0}, color);
}

void DrawList::card(const Rect& area, Color color) {
    constexpr float kHeight = .86f;  // of the area: as tall as other icons are
    constexpr float kWidth = kHeight * 2 / 3;
    constexpr float kRound = .1f;
    float size = std::min(area.width, area.height);
    Vec2 middle = area.center();
    fill({middle.x - size * kWidth / 2, middle.y - size * kHeight / 2, size * kWidth, size * kHeight}, color, size * kRound);
}

void DrawList::icon(std::string_view name, const Rect& area, Color color) {
    if (name == "card") return card(area, color);  // the icon font has no referee's card
    const Font::Icon& icon = Font::icon(name);
    if (icon.width <= 0) return;
    // No larger than an icon that fills its em, so that a flat one isn't blown up.
    float size = std::min({area.height, area.height / icon.height, area.width / icon.width});
    Vec2 pen = area.center() - Vec2{icon.left + icon.width / 2, icon.bottom + icon.height / 2} * size;
    putGlyph(GlyphId{icon.glyph, Face::Icons}.packed(), size, pen, pack(color));
}

void DrawList::picture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color color) {
    if (!texture) return fill(area, color);
    use(texture);
    float width = float(texture->width());
    float height = float(texture->height());
    put(pixels(area), {uv.x * width, (1 - uv.y) * height, uv.right() * width, (1 - uv.top()) * height}, pack(color));
}

void DrawList::text(const TextLayout& layout, Vec2 corner, Color color) {
    for (const TextGlyph& glyph : layout.glyphs) {
        const Rect& place = glyph.place;
        if (glyph.squeeze != 1) {  // the atlas has no narrow glyphs: the usual one gets narrower corners
            Vec2 low = corner + Vec2{place.x, place.y};
            Vec2 high = low + Vec2{place.width, place.height};
            Color drawn = glyph.color * color;
            this->glyph(glyph, {low, {low.x, high.y}, high, {high.x, low.y}}, {drawn, drawn, drawn, drawn});
            continue;
        }
        putGlyph(glyph.shape, place.height, {corner.x + place.x, corner.y + place.y + Font::kBelow * place.height},
            pack(glyph.color * color));
    }
}

void DrawList::glyph(const TextGlyph& glyph, const Vec2 (&corners)[4], const Color (&colors)[4]) {
    float size = std::min(glyph.place.height * mTransforms.back().scale, kLargestGlyph);
    float width = glyph.place.width / glyph.squeeze / glyph.place.height * size;  // how wide the glyph's room is, not squeezed
    if (!(width > 0)) return;  // a glyph without a height gives NaN, which "<= 0" would let through

    Atlas::Spot spot = Atlas::glyph(glyph.shape, size, 0);
    use(Atlas::texture(), spot.x, spot.y);

    // The corners go from the lower left one on, clockwise.
    Vertex drawn[4];
    for (int i = 0; i < 4; ++i) {
        int right = i >= 2 ? 1 : 0;
        int top = i == 1 || i == 2 ? 1 : 0;
        // Where this corner of the drawn glyph lies in the glyph's room, as shares of it.
        float x = float(spot.left + right * spot.width) / width;
        float y = float(spot.bottom + top * spot.height) / size + Font::kBelow;
        Vec2 below = corners[0] + (corners[3] - corners[0]) * x;
        Vec2 above = corners[1] + (corners[2] - corners[1]) * x;
        drawn[i] = vertexAt(mTransforms.back().place * (below + (above - below) * y), float(right * spot.width),
            float((1 - top) * spot.height), pack(colors[i]));
    }

    putCorners(drawn);
}

void DrawList::quad(
    const Ref<Texture>& texture, const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Color (&colors)[4], bool adds) {
    use(texture ? texture : Atlas::texture());
    Vertex drawn[4];
    for (int i = 0; i < 4; ++i) {
        Vec2 from = {Atlas::kSolid, Atlas::kSolid};
        if (texture) from = Vec2{uv[i].x, 1 - uv[i].y} * Vec2{float(texture->width()), float(texture->height())};
        uint32_t color = pack(colors[i]);
        if (adds) color &= 0xFFFFFF;  // without alpha, it takes nothing from what lies behind
        drawn[i] = vertexAt(mTransforms.back().place * corners[i], from.x, from.y, color);
    }
    putCorners(drawn);
}

}  // namespace engine
