// Heads with their faces. Their places are metres from the head bone; one picture holds the skin and, at its right edge,
// the colours of eyes, brows and lips.
#include "sandbox/content/figures/Clay.h"
#include "sandbox/content/figures/People.h"

#include <numbers>

namespace content {

const FaceRow kFace[kFaceParts] = {{"Head", {}}, {"L_Lid", {-.031f, .112f, .08f}}, {"R_Lid", {.031f, .112f, .08f}},
    {"L_Brow", {-.032f, .13f, .08f}}, {"R_Brow", {.032f, .13f, .08f}}, {"Lip", {0, .054f, .09f}}, {"Jaw", {0, .048f, .09f}},
    {"L_Corner", {-.018f, .051f, .08f}}, {"R_Corner", {.018f, .051f, .08f}}};

constexpr float kEye = .031f;                          // from the middle of the face to that of an eye
constexpr float kEyeLine = .102f, kMouthLine = .052f;  // the heights of eyes and mouth

// Round, as on the cards: cranium, cheeks, a small chin and a button nose.
// on() says over how many metres all that follows blends into the rest.
Clay headShape(const Face& f) {
    Clay c;
    float slight = f.female ? .8f : 1;
    float nose = f.female ? .85f : 1.1f + f.nose * .3f;
    c.on(Skull, .03f).ball(kSkullMiddle, kSkullRadii);
    c.ball({0, .088f, .016f}, {.067f + f.cheeks * .004f, .066f, .07f});
    c.on(Skull, .035f).ball({0, .045f - f.jaw * .002f, .04f}, {(.038f + f.jaw * .011f) * slight, .031f, .036f});
    c.on(Skull, .008f).ball({0, .076f, .0875f}, Vec3(.0065f, .007f, .007f) * nose);
    c.on(Skull, .01f).ball({.075f, .094f, -.01f}, {.0095f, .023f, .016f}, {-12, -18, 0}).onBothSides();  // ears
    c.on(Skull, .03f).limb({0, 0, -.016f}, .026f, {0, .05f, -.02f}, .032f);  // the beginning of the neck
    return c;
}

// ---- The picture. Its left part is the face as seen from the front.

constexpr Vec2 kBone = {.425f, .096f};  // where the picture shows the place of the head bone, just below the chin
constexpr float kScale = 4.6f;          // how many widths of the picture a metre of the face takes

Vec2 onFace(Vec3 place, bool isBehind) {
    if (isBehind) return {.04f, .94f};  // where the skin is plain
    return {std::clamp(kBone.x - place.x * kScale, .02f, .8f), std::clamp(kBone.y + place.y * kScale, .01f, .99f)};
}

namespace {

// Patches of one colour at the picture's right edge. `Inside` is that of the mouth.
enum Swatch { Lash, Brow, Inside, EyeRim };
Vec2 middleOf(Swatch which) {
    bool isRight = which % 2;  // they lie in two columns
    int row = which / 2;
    return {isRight ? .96f : .88f, .76f - float(row) * .12f};
}
constexpr Vec2 kEyePicture = {.92f, .92f};  // the middle of the painted eye
constexpr float kEyeScale = 4;              // what kScale is for the face

bool isDark(const Face& f) { return f.skin > 4; }

// A brush counts y downwards. All other places in the picture count it upwards.
Vec2 forBrush(Vec2 place) { return {place.x, 1 - place.y}; }

// Where the brush paints what lies at this place of the face.
Vec2 inPicture(float x, float y) { return forBrush({kBone.x - x * kScale, kBone.y + y * kScale}); }

// Stubble: the skin shines through, so that it suits hair of any colour.
void paintBeard(Brush& brush, const Face& f) {
    Color stubble = {f.hair.r, f.hair.g, f.hair.b, .45f};

    // Takes the outline of one half of a beard, and adds the other half to it: two shapes would overlap in a dark line.
    auto both = [&](const std::vector<Vec2>& half) {
        std::vector<Vec2> outline;
        for (Vec2 p : half) outline.push_back(inPicture(p.x, p.y));

        // Back on the other side. The last point lies in the middle, so both halves share it.
        for (int i = int(half.size()) - 2; i >= 0; --i) outline.push_back(inPicture(-half[size_t(i)].x, half[size_t(i)].y));
        brush.curve(outline).fill(stubble);
    };

    if (f.beard == Face::Moustache)
        both({{0, .066f}, {.01f, .069f}, {.02f, .065f}, {.023f, .058f}, {.014f, .058f}, {.006f, .059f}, {0, .06f}});
    if (f.beard == Face::Goatee)
        both({{0, .036f}, {.008f, .037f}, {.016f, .033f}, {.015f, .02f}, {.012f, 0}, {.004f, 0}, {0, 0}});
    if (f.beard == Face::ChinStrap)
        both({{0, .033f}, {.03f, .031f}, {.058f, .04f}, {.064f, .069f}, {.1f, .068f}, {.1f, -.03f}, {0, -.01f}});
}

}  // namespace

void paintFace(Brush& brush, const Face& f) {
    // A soft spot on both sides of the face. At x = 0, both lie on each other, which makes it stronger.
    auto dab = [&](float x, float y, float radius, Color color) {
        for (float side : {-1.f, 1.f}) {
            Vec2 p = inPicture(x * side, y);
            brush.circle(p.x, p.y, radius * kScale).glow(color);
        }
    };
    Color skin = skinColor(f.skin);
    Color warm = mixed(skin, Color::hex(0xC8402C), .55f);
    auto faint = [](Color c, float a) { return Color{c.r, c.g, c.b, a}; };

    brush.rect(0, 0, 1, 1).fill(skin);
    if (f.bare) return;

    // Cheeks, and the shade below the nose.
    dab(.044f, .072f, .02f, faint(Color::hex(0xF0685A), f.female ? .42f : .2f));
    dab(0, .0705f, .004f, faint(dark(warm, .2f), .5f));

    paintBeard(brush, f);

    // Two wrinkles on the brow.
    if (f.old)
        for (float y : {.148f, .157f}) {
            Vec2 a = inPicture(.024f, y);
            Vec2 b = inPicture(0, y + .002f);
            Vec2 c = inPicture(-.024f, y);
            // From a to c, with both ends bent towards b. A curve is always closed, so it comes back the same way.
            brush.curve({a, b, b, c, b, b, a}).stroke(faint(dark(skin, .35f), .35f), .004f);
        }

    // Swatches for what is laid on the skin in one colour.
    for (auto [which, color] : {std::pair{Lash, Color::hex(0x1B1410)}, {Brow, dark(f.hair, .2f)},
             {Inside, Color::hex(isDark(f) ? 0x3E1512 : 0x8E3B36)}, {EyeRim, Color::hex(0xF4EEE4)}}) {
        Vec2 middle = forBrush(middleOf(which));
        brush.rect(middle.x - .04f, middle.y - .06f, .08f, .12f).fill(color);
    }

    // The eye, with its glint.
    Vec2 eye = forBrush(kEyePicture);
    brush.rect(.84f, 0, .16f, .16f).fill(Color::hex(0x15101A));
    brush.circle(eye.x, eye.y + .016f, .03f).glow(f.female ? light(f.iris, .2f) : f.iris);
    brush.circle(eye.x - .011f, eye.y - .015f, .0125f).fill({1, 1, 1, .95f});
}

std::string paintFace(const Face& face) {
    Brush brush(512, 512);
    paintFace(brush, face);
    return brush.jpeg();
}

namespace {

// ---- What lies on the skin

// Eyes, brows and mouth: thin sheets that follow the skin.
struct Features {
    const Clay& clay;
    Sculptor& sculptor;
    const Face& face;
    float lift;  // above the skin

    // The place on the face with this x and y, lifted a little `more` where one sheet lies on another.
    Vec3 on(float x, float y, float more = 0) const {
        Vec3 p = {x, y, .14f};
        // From the front until it meets the skin. The distance isn't exact, so each step goes only most of it.
        for (int step = 0; step < 24; ++step) p.z -= clay.at(p) * .9f;
        return p + clay.normal(p) * (lift + more);
    }
    // A sheet of one colour: that of this swatch. `hang` ties each vertex to its bones.
    void strip(int columns, int rows, const std::function<Vec3(float, float)>& place, Swatch swatch, const Sculptor::Hang& hang) {
        Dress dress;
        dress.uv = [middle = middleOf(swatch)](Vec3, int) { return middle; };
        sculptor.sheet(columns, rows, place, dress, hang);
    }
    void eye(float side);
    void brow(float side);
    void mouth();
    void all() {
        for (float side : {-1.f, 1.f}) {
            eye(side);
            brow(side);
        }
        mouth();
    }
};

// The vertex follows bone `a`, and by this share bone `b`.
void hangOn(engine::Mesh::Vertex& v, int a, int b = 0, float share = 0) {
    v.bones[0] = uint8_t(a);
    v.bones[1] = uint8_t(b);
    v.weights[1] = uint8_t(std::lround(share * 255));
    v.weights[0] = uint8_t(255 - v.weights[1]);
}

// A dark upright oval. The lid bone squeezes it down to a line.
void Features::eye(float side) {
    constexpr int kColumns = 12;
    constexpr float kPi = std::numbers::pi_v<float>;
    float size = face.female ? 1.2f : 1;
    float wide = .0086f * (1 + face.eyes * .12f) * size;
    float tall = .0106f * (1 + face.eyes * .14f) * size;

    // While u goes along the eye, outwards() runs between -1 at the inner corner and 1 at the outer one, and arch() up and down.
    auto outwards = [=](float u) { return std::cos(u * kPi) * side; };
    auto arch = [](float u) { return std::sin(u * kPi); };

    // The upper edge of a fierce eye is cut off, lower towards the nose.
    auto top = [=, this](float u) {
        float cut = 1.1f - std::max(0.f, face.frown) * (.45f - outwards(u) * .3f);
        return std::min(arch(u), cut);
    };

    // v goes from the lower edge to the upper one. `grown` makes the oval larger on all sides.
    auto place = [=](float u, float v, float grown) {
        float height = v * top(u) - (1 - v) * arch(u);  // between -1 at the lowest place and 1 at the highest
        return Vec2{(kEye + outwards(u) * (wide + grown)) * side, kEyeLine + (tall + grown) * height};
    };

    // When the lid bone sinks by kLidTravel, each vertex loses this share of its height above the lower edge.
    constexpr float kSqueezed = .88f;
    auto squeezed = [=](engine::Mesh::Vertex& vertex, float, float) {
        float height = vertex.place.y - kEyeLine + tall;
        float share = height / kLidTravel * kSqueezed;
        hangOn(vertex, Skull, side < 0 ? LLid : RLid, std::clamp(share, 0.f, 1.f));
    };

    auto oval = [=, this](float grown, float more) {
        return [=, this](float u, float v) { return on(place(u, v, grown).x, place(u, v, grown).y, more); };
    };

    if (isDark(face)) strip(kColumns, 2, oval(.0016f, 0), EyeRim, squeezed);  // or it would be lost on dark skin

    Dress eyeball;
    eyeball.uv = [=](Vec3 uv, int) {
        Vec2 at = place(uv.x, uv.y, 0);
        return kEyePicture + Vec2{kEye * side - at.x, at.y - kEyeLine} * kEyeScale;
    };
    sculptor.sheet(kColumns, 2, oval(0, .0004f), eyeball, squeezed);

    if (!face.female) return;

    // Lashes along the upper edge. Towards the outer corner they are longer, and bend outwards.
    auto lash = [=, this](float u, float v) {
        Vec2 at = place(u, 1, 0);
        float flick = ramp(0, 1, outwards(u));
        return on(at.x + side * .004f * v * flick, at.y - .0008f + v * (.0016f + .005f * flick), .0007f);
    };
    strip(kColumns, 1, lash, Lash, squeezed);
}

void Features::brow(float side) {
    float thick = face.female ? .0028f : .0052f + face.brow * .002f;
    auto place = [=, this](float u, float v) {
        // From 0 at the nose to 1. On both sides, u runs towards smaller x, or the sheet would turn its back to us.
        float out = side < 0 ? u : 1 - u;
        float rise = .0215f + .004f * std::sin(out * 2.8f) + (out - .6f) * face.frown * .007f;  // an arch, which a frown slants
        float fromMiddle = (v - .5f) * thick * (1 - out * .4f);                                 // thinner outwards
        return on((kEye - .013f + out * .028f) * side, kEyeLine + rise + fromMiddle, .0004f);
    };
    strip(6, 1, place, Brow, [=](auto& vertex, float, float) { hangOn(vertex, side < 0 ? LBrow : RBrow); });
}

// A line, which opens between lip and jaw.
void Features::mouth() {
    float wide = face.female ? .0145f : .0165f + face.jaw * .003f;
    float smile = .0032f - face.frown * .0015f;
    auto place = [=, this](float u, float v) {
        float across = 1 - u * 2;                                        // 1 and -1 in the corners
        float fullness = std::sqrt(std::max(0.f, 1 - across * across));  // 0 in the corners, 1 in the middle
        float rise = smile * across * across;                            // the corners are higher than the middle
        float fromMiddle = (v - .5f) * .0019f * (.4f + fullness);        // thinner towards the corners
        return on(across * wide, kMouthLine + rise + fromMiddle, .0006f);
    };
    strip(10, 1, place, Inside, [](auto& vertex, float u, float v) {
        float across = 1 - u * 2;
        hangOn(vertex, v > .5f ? Lip : Jaw, across < 0 ? LCorner : RCorner, across * across);
    });
}

}  // namespace

Ref<engine::Model> makeFace(
    const Face& face, const String& name, const Ref<engine::Texture>& picture, int levels, const Clay* hair) {
    auto model = New<engine::Model>();
    constexpr int kRootPart = 0, kSpinePart = 1, kSkullPart = 2;  // their places in the list of parts
    model->parts.push_back({name});
    model->parts.push_back({"Spine1", kRootPart});
    Vec3 head = kSkeleton[Head].place - kSkeleton[Spine1].place;
    model->parts.push_back({kFace[Skull].name, kSpinePart, head});
    for (int i = Skull + 1; i < kFaceParts; ++i) model->parts.push_back({kFace[i].name, kSkullPart, kFace[i].place});

    auto skin = New<Material>();
    skin->name = "mat_face";
    skin->shader = "Palvo/Skin";
    skin->SetTexture("_MainTex", picture);
    model->materials.push_back(skin);

    Clay clay = headShape(face);
    constexpr float kCells[] = {.0085f, .0125f, .023f};  // how large a mesh's faces are, from near to far

    for (int level = 0; level < levels; ++level) {
        auto mesh = New<engine::Mesh>();
        constexpr int kMaterials = 1;  // the skin's, for all of it
        Sculptor sculptor(*mesh, kMaterials);
        Dress dress;
        dress.around = &clay;
        dress.hiddenIn = hair;
        dress.piece = [](Vec3 place, Vec3) { return int(place.z < -.02f); };  // 1 for the back of the head
        dress.uv = onFace;

        sculptor.cover(clay, {{-.1f, -.04f, -.125f}, {.1f, .25f, .12f}, kCells[level]}, dress);

        // The coarser the mesh, the further it may lie outside the true skin, and would hide the features.
        if (!face.bare) Features{clay, sculptor, face, .0005f + kCells[level] * .08f}.all();
        sculptor.finish();

        engine::Model::Surface surface{.mesh = mesh, .materials = {0}};
        for (int i = 0; i < kFaceParts; ++i) {
            surface.bones.push_back(kSkullPart + i);
            mesh->binds.push_back({{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, -kFace[i].place});
        }
        model->surfaces.push_back(surface);
        model->parts.push_back({.name = Format::text("face_LOD{0}", level), .parent = kRootPart, .surface = level});
    }
    return model;
}

}  // namespace content
