// Heads with their faces. Their places are metres from the head bone; one picture holds the skin and, at its right edge,
// the colours of eyes, brows and lips.
#include "sandbox/content/figures/Clay.h"
#include "sandbox/content/figures/People.h"

namespace content {

const FaceRow kFace[kFaceParts] = {{"Head", {}}, {"L_Lid", {-.031f, .112f, .08f}}, {"R_Lid", {.031f, .112f, .08f}},
    {"L_Brow", {-.032f, .13f, .08f}}, {"R_Brow", {.032f, .13f, .08f}}, {"Lip", {0, .04f, .09f}}, {"Jaw", {0, .034f, .09f}},
    {"L_Corner", {-.022f, .037f, .08f}}, {"R_Corner", {.022f, .037f, .08f}}};

namespace {

constexpr float kEye = .031f, kEyeLine = .108f, kMouthLine = .037f;

}  // namespace

Clay headOf(const Face& f) {
    Clay c;
    float slight = f.female ? .88f : 1;
    c.on(Skull, .03f).ball({0, .146f, -.014f}, {.0755f, .093f, .098f});
    c.ball({0, .078f, .03f}, {.058f * slight, .078f, .057f});
    c.on(Skull, .035f)
        .limb({(.045f + f.jaw * .008f) * slight, .045f - f.jaw * .003f, .006f}, .014f,
            {.012f + std::max(0.f, f.jaw) * .004f, .014f, .064f}, .014f)
        .twice();
    c.on(Skull, .025f)
        .ball({0, .012f - f.cheeks * .002f, .066f + f.jaw * .004f}, {(.019f + f.jaw * .005f) * slight, .015f, .017f});
    c.on(Skull, .03f).ball({.035f, .076f, .056f}, {.021f, .022f, .021f + f.cheeks * .006f}).twice();
    c.on(Skull, .022f).ball({.026f, .128f, .073f}, {.024f, .007f, .011f + f.brow * .002f}).twice();
    c.on(Skull, .016f).ball({kEye, kEyeLine, .1f}, {.019f, .0105f, .0135f}).twice().carve();
    c.on(Skull, .006f).ball({kEye, kEyeLine - .001f, .0735f}, {.0135f, .0115f, .0125f}).twice();
    float nose = 1 + f.nose * .3f - (f.female ? .24f : 0);
    c.on(Skull, .014f).limb({0, .116f, .08f}, .0055f, {0, .071f, .092f + .009f * nose}, .0095f * nose);
    c.on(Skull, .007f).ball({.0095f * nose, .067f, .088f}, {.0068f, .006f, .009f}).twice();
    c.on(Skull, .012f).ball({0, kMouthLine, .079f}, {.021f, .0095f, .0115f});
    c.on(Skull, .01f).ball({.075f, .094f, -.01f}, {.0095f, .029f, .0185f}, {-12, -18, 0}).twice();
    c.on(Skull, .03f).limb({0, -.02f, -.03f}, .036f, {0, .05f, -.03f}, .04f);  // the beginning of the neck
    return c;
}

namespace {

// ---- The picture. Its left part is the face as seen from the front.

constexpr float kMiddle = .425f, kChin = .096f, kScale = 4.6f;
}  // namespace

Vec2 onFace(Vec3 place, int behind) {
    if (behind) return {.04f, .94f};  // where the skin is plain
    return {std::clamp(kMiddle - place.x * kScale, .02f, .8f), std::clamp(kChin + place.y * kScale, .01f, .99f)};
}

namespace {

enum Swatch { Lash, Brow, LipColor, Inside, Teeth };
Vec2 swatch(Swatch which) { return {which % 2 ? .96f : .88f, .76f - float(which / 2) * .12f}; }
constexpr Vec2 kEyePicture = {.92f, .92f};  // its middle
constexpr float kEyeScale = 2.4f;           // of the picture to a metre

}  // namespace

std::string paintFace(const Face& f) {
    Brush brush(512, 512);
    auto at = [](float x, float y) { return Vec2{kMiddle - x * kScale, 1 - (kChin + y * kScale)}; };
    auto dab = [&](float x, float y, float radius, Color color) {
        for (float side : {-1.f, 1.f}) {
            Vec2 p = at(x * side, y);
            brush.circle(p.x, p.y, radius * kScale).glow(color);
        }
    };
    Color skin = skinColor(f.skin), warm = mixed(skin, Color::hex(0xC8402C), .55f);
    auto faint = [](Color c, float a) { return Color{c.r, c.g, c.b, a}; };
    brush.rect(0, 0, 1, 1).fill(skin);
    if (f.bare) return brush.jpeg();
    dab(.042f, .07f, .034f, faint(warm, f.female ? .34f : .26f));
    dab(0, .068f, .02f, faint(warm, .16f));
    dab(.078f, .095f, .03f, faint(warm, .35f));
    dab(kEye, kEyeLine + .011f, .022f, faint(dark(warm, .45f), f.female ? .26f : .2f));
    dab(0, .026f, .02f, faint(dark(skin, .4f), .25f));
    if (f.beard > 0) {
        Color shade = faint(mixed(dark(skin, .5f), f.hair, .75f), f.beard);
        for (float x = 0; x < .066f; x += .011f) dab(x, .012f + x * x * 9, .03f, faint(shade, f.beard * (.6f - x * 5)));
        dab(.012f, .052f, .016f, faint(shade, f.beard * .8f));
    }
    if (f.old)
        for (float y : {.15f, .16f}) {
            Vec2 a = at(.03f, y), b = at(0, y + .002f), c = at(-.03f, y);
            brush.curve({a, b, b, c, b, b, a}).stroke(faint(dark(skin, .35f), .25f), .004f);
        }
    for (auto [which, color] : {std::pair{Lash, Color::hex(0x1B1410)}, {Brow, mixed(f.hair, skin, .12f)},
             {LipColor, mixed(skin, Color::hex(0xA2463C), f.female ? .55f : .24f)}, {Inside, Color::hex(0x35120F)},
             {Teeth, Color::hex(0xF4F1EA)}}) {
        Vec2 p = swatch(which);
        brush.rect(p.x - .04f, 1 - p.y - .06f, .08f, .12f).fill(color);
    }
    Vec2 eye = {kEyePicture.x, 1 - kEyePicture.y};
    brush.rect(.84f, 0, .16f, .16f).fill(Color::hex(0xF3F1EC));
    brush.circle(eye.x, eye.y, .0255f).fill(dark(f.iris, .55f));
    brush.circle(eye.x, eye.y, .0215f).fill(f.iris, light(f.iris, .35f));
    brush.circle(eye.x, eye.y, .0115f).fill(Color::hex(0x0C0908));
    brush.circle(eye.x - .009f, eye.y - .010f, .0065f).fill({1, 1, 1, .95f});
    return brush.jpeg();
}

namespace {

// ---- What lies on the skin

struct Features {
    const Clay& clay;
    Sculptor& to;
    const Face& face;
    float lift;  // above the skin

    Vec3 on(float x, float y, float more = 0) const {
        Vec3 p = {x, y, .14f};
        for (int i = 0; i < 24; ++i) p.z -= clay.at(p) * .9f;
        return p + clay.normal(p) * (lift + more);
    }
    void strip(int columns, int rows, const std::function<Vec3(float, float)>& place, Vec2 color,
        const std::function<void(engine::Mesh::Vertex&, float, float)>& hang) {
        Dress dress;
        dress.uv = [=](Vec3, int) { return color; };
        to.sheet(columns, rows, place, dress, hang);
    }
    void eye(float side);
    void mouth();
    void all() { eye(-1), eye(1), mouth(); }
};

void hangOn(engine::Mesh::Vertex& v, int a, int b = 0, float share = 0) {
    v.bones[0] = uint8_t(a), v.bones[1] = uint8_t(b);
    v.weights[1] = uint8_t(std::lround(share * 255));
    v.weights[0] = uint8_t(255 - v.weights[1]);
}

// u runs from the inner corner outwards.
void Features::eye(float side) {
    float wide = .0168f * (1 + face.eyes * .08f) * (face.female ? 1.06f : 1),
          tall = .0085f * (1 + face.eyes * .14f) * (face.female ? 1.16f : 1);
    auto x = [=](float u) { return (kEye + (u * 2 - 1) * wide) * side; };
    auto arch = [](float u) { return std::sqrt(std::max(0.f, 1 - std::pow(std::fabs(u * 2 - 1), 2.4f))); };
    auto line = [=](float u) { return kEyeLine + (u - .5f) * .0025f; };
    auto upper = [=](float u) { return line(u) + tall * arch(u); };
    auto lower = [=](float u) { return line(u) - tall * .72f * arch(u); };
    auto flip = [=](float u) { return side < 0 ? u : 1 - u; };  // so that the front looks forward
    int lid = side < 0 ? LLid : RLid, brow = side < 0 ? LBrow : RBrow;

    Dress ball;
    ball.uv = [=](Vec3 p, int) {
        float u = flip(p.x), y = lower(u) + (upper(u) - lower(u)) * p.y;
        return kEyePicture + Vec2{-(x(u) - kEye * side), y - kEyeLine - .0008f} * kEyeScale;
    };
    to.sheet(10, 5,
        [=, this](float u, float v) {
            u = flip(u);
            return on(x(u), lower(u) + (upper(u) - lower(u)) * v);
        },
        ball, {});
    // A lid waits above the eye until it closes; the lashes are its edge.
    strip(
        10, 4,
        [=, this](float u, float v) {
            u = flip(u);
            return on(x(u), upper(u) + .0002f + v * .0006f, .0004f);
        },
        onFace({kEye, .125f, 0}), [=](auto& vertex, float, float v) { hangOn(vertex, lid, Skull, v); });
    strip(
        10, 1,
        [=, this](float u, float v) {
            u = flip(u);
            return on(x(u) + side * .0012f * ramp(.6f, 1, u), upper(u) - .0006f + v * (.0016f + .0012f * u), .0006f);
        },
        swatch(Lash), [=](auto& vertex, float, float) { hangOn(vertex, lid); });
    float thick = face.female ? .0038f : .0052f + face.brow * .0012f;
    strip(
        8, 1,
        [=, this](float u, float v) {
            u = flip(u);
            float far = kEye - .0165f + u * .036f, rise = .0205f + .0048f * std::sin(u * 2.4f) - u * .001f;
            return on(far * side, kEyeLine + rise + (v - .5f) * thick * (1.05f - u * .75f), .0004f);
        },
        swatch(Brow), [=](auto& vertex, float, float) { hangOn(vertex, brow); });
}

void Features::mouth() {
    float wide = face.female ? .0205f : .0225f;
    auto x = [=](float u) { return (1 - u * 2) * wide; };
    auto full = [](float u) { return std::sqrt(std::max(0.f, 1 - (u * 2 - 1) * (u * 2 - 1))); };
    auto line = [=](float u) { return kMouthLine + .0018f * std::pow(std::fabs(u * 2 - 1), 2.f); };
    auto corner = [=](auto& v, int middle, float u) {
        float side = u * 2 - 1, share = std::pow(std::fabs(side), 2.f);
        hangOn(v, middle, side > 0 ? LCorner : RCorner, share);
    };
    float thick = face.female ? .0062f : .0044f;
    strip(
        12, 2,
        [=, this](float u, float v) {
            return on(x(u), line(u) + v * thick * full(u) * (1 - .18f * std::exp(-std::pow((u - .5f) * 12, 2.f))));
        },
        swatch(LipColor), [=](auto& vertex, float u, float) { corner(vertex, Lip, u); });
    strip(
        12, 2, [=, this](float u, float v) { return on(x(u), line(u) - (1 - v) * thick * 1.25f * full(u)); }, swatch(LipColor),
        [=](auto& vertex, float u, float) { corner(vertex, Jaw, u); });
    strip(
        12, 1, [=, this](float u, float v) { return on(x(u), line(u) + (v - .5f) * .0012f * (.4f + full(u)), .0003f); },
        swatch(Inside), [=](auto& vertex, float u, float v) { corner(vertex, v > .5f ? Lip : Jaw, u); });
}

}  // namespace

Ref<engine::Model> makeFace(const Face& face, const String& name, const Ref<engine::Texture>& picture, int levels) {
    auto model = New<engine::Model>();
    model->parts.push_back({name});
    model->parts.push_back({"Spine1", 0});
    Vec3 head = kSkeleton[Head].place - kSkeleton[Spine1].place;
    for (int i = 0; i < kFaceParts; ++i) model->parts.push_back({kFace[i].name, i ? 2 : 1, i ? kFace[i].place : head});
    auto skin = New<Material>();
    skin->name = "mat_face", skin->shader = "Palvo/Skin";
    skin->SetTexture("_MainTex", picture);
    model->materials.push_back(skin);

    Clay clay = headOf(face);
    constexpr float kCells[] = {.0078f, .014f, .023f};
    for (int level = 0; level < levels; ++level) {
        auto mesh = New<engine::Mesh>();
        Sculptor sculptor(*mesh, 1);
        Dress dress;
        dress.around = &clay;
        dress.sheet = [](Vec3 place, Vec3) { return int(place.z < -.02f); };
        dress.uv = onFace;
        sculptor.cover(clay, {{-.1f, -.04f, -.125f}, {.1f, .25f, .12f}, kCells[level]}, dress);
        if (!face.bare) Features{clay, sculptor, face, .0005f + kCells[level] * .08f}.all();
        sculptor.finish();
        engine::Model::Surface surface{mesh, {}, {0}};
        for (int i = 0; i < kFaceParts; ++i) {
            surface.bones.push_back(2 + i);
            mesh->binds.push_back({{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, -kFace[i].place});
        }
        model->surfaces.push_back(surface);
        model->parts.push_back({Format::text("face_LOD{0}", level), 0, {}, {}, {1, 1, 1}, level});
    }
    return model;
}

}  // namespace content
