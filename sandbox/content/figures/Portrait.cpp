#include "sandbox/content/figures/Portrait.h"

#include "sandbox/content/figures/Clay.h"

namespace content {
namespace {

constexpr int kFine = 3;                                      // samples for each pixel, in both directions, for smooth edges
constexpr int kSide = Portrait::kPixels * kFine;              // samples
constexpr float kHalfAngle = 11 / engine::kDegreesPerRadian;  // between the middle of the picture and its edge
constexpr Vec3 kToSun = {.346f, .574f, .742f};
constexpr float kLineBehind = .03f;  // metres that the dark line lies behind the surface, or it would show in every fold
constexpr Color kBluish = {.7f, .73f, .86f, 1};

}  // namespace

constexpr Portrait::Gloss Portrait::kSkin = {
    .reach = .28f, .hollows = .25f, .shade = {.9f, .77f, .77f, 1}, .edge = .16f, .rim = .085f};
constexpr Portrait::Gloss Portrait::kHair = {.reach = .2f, .hollows = .8f, .shade = kBluish, .edge = .175f, .rim = .09f};
constexpr Portrait::Gloss Portrait::kCloth = {.reach = .16f, .hollows = .8f, .shade = kBluish, .edge = .105f, .rim = .07f};
constexpr Portrait::Gloss Portrait::kFrame = {
    .reach = .16f, .hollows = .8f, .shade = kBluish, .edge = .105f, .rim = .07f, .line = 0};

Color Picture::at(Vec2 uv) const {
    int height = int(mPixels.size()) / mWidth;
    int x = std::clamp(int(uv.x * float(mWidth)), 0, mWidth - 1);
    int y = std::clamp(int((1 - uv.y) * float(height)), 0, height - 1);
    uint32_t pixel = mPixels[size_t(y * mWidth + x)];
    return Color::hex(pixel & 0xFFFFFF, float(pixel >> 24) / 255);
}

// The eye stands so far away that `height` metres fill the picture.
Portrait::Portrait(Vec2 middle, float height)
    : mEye(middle.x, middle.y, height / 2 / std::tan(kHalfAngle)),
      mLens(kSide / 2 / std::tan(kHalfAngle)),
      mSamples(size_t(kSide * kSide)) {}

Portrait::Corner Portrait::see(const engine::Mesh::Vertex& vertex, float outwards) const {
    Vec3 place = vertex.place + vertex.normal * outwards;
    if (outwards > 0) place = place + unit(place - mEye) * kLineBehind;
    // Mirrored both ways: seen from the front, x grows to the left, and the picture counts y from its top.
    Vec3 from = mEye - place;
    return {{kSide / 2 + from.x * mLens / from.z, kSide / 2 + from.y * mLens / from.z, from.z}, vertex.normal, vertex.uv,
        vertex.light};
}

// Draws a triangle, if it is seen from its front.
template <class Shade>
void Portrait::fill(const Corner& a, const Corner& b, const Corner& c, const Shade& shade) {
    // Twice the area of a triangle, which is negative when its corners run the other way round.
    auto areaOf = [](Vec3 from, Vec3 to, float x, float y) {
        return (to.x - from.x) * (y - from.y) - (to.y - from.y) * (x - from.x);
    };
    float area = areaOf(a.spot, b.spot, c.spot.x, c.spot.y);
    if (area <= 0) return;

    // The pixels whose middles may lie in it.
    auto first = [](float x) { return std::clamp(int(std::ceil(x - .5f)), 0, kSide); };
    int left = first(std::min({a.spot.x, b.spot.x, c.spot.x}));
    int right = first(std::max({a.spot.x, b.spot.x, c.spot.x}));
    int top = first(std::min({a.spot.y, b.spot.y, c.spot.y}));
    int bottom = first(std::max({a.spot.y, b.spot.y, c.spot.y}));

    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            // How much the pixel belongs to each corner.
            float u = areaOf(b.spot, c.spot, float(x) + .5f, float(y) + .5f) / area;
            float v = areaOf(c.spot, a.spot, float(x) + .5f, float(y) + .5f) / area;
            float w = 1 - u - v;
            if (u < 0 || v < 0 || w < 0) continue;

            Sample& sample = mSamples[size_t(y * kSide + x)];
            float distance = a.spot.z * u + b.spot.z * v + c.spot.z * w;
            if (distance >= sample.distance) continue;
            sample = {distance, shade(a.normal * u + b.normal * v + c.normal * w, a.uv * u + b.uv * v + c.uv * w,
                                    a.light * u + b.light * v + c.light * w)};
        }
}

void Portrait::add(const engine::Mesh& mesh, const Gloss& gloss, const Paint& paint, int part) {
    // Two tones, day and shade, with a narrow border between them, and a bright rim where the surface turns away.
    auto lit = [&](Vec3 normal, Vec2 uv, float light) {
        Vec3 n = unit(normal);
        Color color = paint(uv);
        float sunny = dot(n, kToSun);
        float day = ramp(.1f, .22f, sunny + gloss.reach - (1 - light) * gloss.hollows);  // 0 in the shade, 1 in the light
        float rim = ramp(.5f, .58f, 1 - n.z - gloss.edge) * day * gloss.rim;
        float strength = .95f + .07f * sunny;  // both tones get a little brighter towards the sun
        constexpr float kDaylight = 1.03f;
        auto tone = [&](float c, float shade) { return std::min(c * std::lerp(shade, kDaylight, day) * strength + rim, 1.f); };
        return Color{tone(color.r, gloss.shade.r), tone(color.g, gloss.shade.g), tone(color.b, gloss.shade.b), color.a};
    };

    // What the surface is painted with, much darker and a little redder.
    auto line = [&](Vec3, Vec2 uv, float) {
        Color color = paint(uv);
        return Color{color.r * .42f, color.g * .3f, color.b * .33f, color.a};
    };

    std::vector<Corner> corners, outer;  // of the model, and of a copy that is larger by the width of the dark line
    for (auto& vertex : mesh.vertices) {
        corners.push_back(see(vertex, 0));
        outer.push_back(see(vertex, gloss.line));
    }

    auto& range = mesh.parts[size_t(part)];
    for (int i = range.first; i < range.first + range.count; i += 3) {
        const uint32_t* at = &mesh.indices[size_t(i)];
        fill(corners[at[0]], corners[at[1]], corners[at[2]], lit);
        // The line is the far side of a slightly larger copy, which is seen around the model.
        if (gloss.line > 0) fill(outer[at[0]], outer[at[2]], outer[at[1]], line);
    }
}

void Portrait::drawOn(Brush& brush) const {
    std::vector<uint32_t> pixels;
    for (int y = 0; y < kPixels; ++y)
        for (int x = 0; x < kPixels; ++x) {
            Color sum = {0, 0, 0, 0};
            for (int i = 0; i < kFine * kFine; ++i) {
                Color c = mSamples[size_t((y * kFine + i / kFine) * kSide + x * kFine + i % kFine)].color;
                sum = {sum.r + c.r * c.a, sum.g + c.g * c.a, sum.b + c.b * c.a, sum.a + c.a};
            }
            auto byte = [](float c) { return uint32_t(std::lround(c * 255 / (kFine * kFine))); };
            pixels.push_back(byte(sum.a) << 24 | byte(sum.r) << 16 | byte(sum.g) << 8 | byte(sum.b));
        }
    brush.picture(kPixels, kPixels, pixels);
}

}  // namespace content
