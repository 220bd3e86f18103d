// Hair: a cap over the skull, cut free of the face, and what each style adds to it.
#include "sandbox/content/figures/People.h"

#include <numbers>
#include <span>

namespace content {
namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr Vec3 kCrown = {0, .232f, -.045f};
constexpr float kLongest = .3f;  // metres from the crown to the tip of a strand

// How far round the head a strand grows, as a share of the whole turn, and how far from the crown.
Vec2 strandAt(Vec3 place) {
    Vec3 from = place - kCrown;
    float along = Vec2{from.x, from.z}.length() + std::max(0.f, -from.y) * .8f;  // about the way over the curve of the head
    return {std::atan2(from.x, from.z) / kTurn, along};
}

Vec3 between(Vec3 a, Vec3 b, float share) { return a + (b - a) * share; }

// Lengths are metres.
struct Style {
    float top, sides;                     // how thick it lies
    float brow = 0;                       // how high the hairline is; 1 is usual
    float locks = .0015f;                 // how deep they are parted
    void (*shape)(Clay& hair) = nullptr;  // what it has on top
    float bangs = 0;                      // how far they hang over the brow
    float sweep = 0;                      // how far they hang to one side
    void (*fall)(Clay& hair) = nullptr;   // makes long hair, which hides the ears
};

// ---- What all have

// on(0, .02f) lets the shapes that follow blend into the others over 2 cm. Hair has a single bone, 0.
void coverSkull(Clay& hair, const Style& style) {
    hair.on(0, .02f).ball(kSkullMiddle + Vec3(0, style.top * .35f, 0), kSkullRadii + Vec3(style.sides, style.top, style.sides));
    hair.on(0, .03f).ball({0, .09f, -.04f}, {.053f + style.sides, .068f, .056f + style.sides});  // down to the nape

    // Nine grooves run down from the crown, slightly bent, and part the hair into locks.
    hair.relief = [depth = style.locks](Vec3 place, float distance) {
        auto [turn, along] = strandAt(place);
        float bend = along * 14;
        float wave = std::sin(turn * kTurn * 9 + bend);
        float strength = ramp(.01f, .07f, along);  // the crown itself is smooth
        float height = depth * strength * .7f;     // of a lock above the even surface; a groove is as deep
        return distance + height * wave;
    };
}

void addSideburns(Clay& hair, const Style& style) {
    float wide = style.sides * .5f;
    hair.on(0, .012f).limb({.062f, .14f, .028f}, .01f + wide, {.0655f, .092f, .022f}, .0045f + wide).onBothSides();
}

// A place on the brow, or `before` metres in front of it.
Vec3 onBrow(float x, float y, float before) {
    Vec2 share = {x / kSkullRadii.x, (y - kSkullMiddle.y) / kSkullRadii.y};
    float depth = std::sqrt(std::max(.05f, 1 - share.x * share.x - share.y * share.y));
    return {x, y, kSkullMiddle.z + kSkullRadii.z * depth + before};
}

// Locks that lie on the brow, each with a tip of its own.
void addBangs(Clay& hair, const Style& style) {
    constexpr float kRoots = .212f, kHairline = .184f;  // their heights
    constexpr float kApart = .0165f;                    // from one tip to the next; the roots stand closer together
    constexpr float kLonger[] = {.004f, -.003f, .005f, -.002f, .004f, -.004f, .002f};
    constexpr int kMiddle = int(std::size(kLonger)) / 2;
    for (int i = 0; i < int(std::size(kLonger)); ++i) {
        float x = float(i - kMiddle) * kApart;
        float end = kHairline - style.bangs - kLonger[i] - std::fabs(x) * .12f;
        Vec3 root = onBrow(x * .75f - style.sweep / 2, kRoots, -.002f);
        Vec3 tip = onBrow(x + style.sweep / 2, end, .002f);
        Vec3 bend = between(root, tip, .6f) + Vec3(0, 0, .004f);
        hair.on(0, .016f).limb(root, .019f, bend, .0125f);
        hair.on(0, .005f).limb(bend, .0125f, tip, .0035f);
    }
}

// Our own people have a round hairline, those from photos a natural one: straight above the brow, and high above the ears.
void freeFace(Clay& hair, const Style& style, bool isOfPhoto) {
    if (isOfPhoto) hair.on(0, .01f).block({0, .086f + style.brow * .006f, .096f}, {.064f, .094f, .07f}, .036f).carve();
    else hair.on(0, .012f).ball({0, .078f + style.brow * .012f, .092f}, {.0655f, .094f, .066f}).carve();
}

void freeEarsAndNeck(Clay& hair, bool isOfPhoto) {
    if (isOfPhoto) hair.on(0, .01f).ball({.09f, .088f, 0}, {.032f, .046f, .036f}).onBothSides().carve();
    else hair.on(0, .008f).ball({.083f, .088f, -.006f}, {.02f, .036f, .026f}).onBothSides().carve();

    hair.on(0, .01f).block({0, -.03f, .02f}, {.2f, .06f, .09f}, .01f).carve();  // the neck
}

Clay hairOf(Style style, bool isOfPhoto) {
    float looser = isOfPhoto ? .006f : 0;  // those heads have bumps of their own
    style.top += looser;
    style.sides += looser;

    Clay hair;
    coverSkull(hair, style);

    // Long hair leaves the face free by itself.
    if (style.fall) {
        Clay locks;
        style.fall(locks);
        hair.add(locks, looser);  // as much thicker as the rest
        if (style.bangs > 0) addBangs(hair, style);
        return hair;
    }

    if (!isOfPhoto) addSideburns(hair, style);
    if (style.shape) style.shape(hair);
    freeFace(hair, style, isOfPhoto);
    if (style.bangs > 0) addBangs(hair, style);  // only now: they hang into the face
    freeEarsAndNeck(hair, isOfPhoto);
    return hair;
}

// ---- What makes a style
//
// A ball has its middle, its radii and, where it leans, its angles in degrees. A limb has two ends, each with its radius.

void quiff(Clay& c) {
    c.on(0, .03f).ball({.012f, .214f, .05f}, {.05f, .026f, .042f}, {-12, 0, 8});
    c.ball({.0f, .214f, -.01f}, {.058f, .03f, .064f});
}

void parted(Clay& c) {
    c.on(0, .03f).ball({-.018f, .212f, .03f}, {.058f, .028f, .06f}, {0, 20, 14});
    c.ball({.045f, .205f, .03f}, {.028f, .026f, .05f}, {0, -12, -35});
    c.on(0, .008f).limb({.03f, .25f, .08f}, .004f, {.025f, .26f, -.04f}, .004f).carve();  // the parting
}

// Spikes grow all over the top, more upwards than outwards.
void spikes(Clay& c) {
    constexpr int kSpikes = 30;
    constexpr float kReach = .05f;
    Dice dice("spikes");
    for (int i = 0; i < kSpikes; ++i) {
        float turn = dice.between(0, kTurn);
        float far = dice.between(0, kReach);
        Vec3 root = {std::sin(turn) * far, .215f - far * .3f, std::cos(turn) * far - .01f};
        Vec3 way = unit(root - Vec3(0, .07f, -.03f));
        c.on(0, .012f).limb(root, .014f, root + way * .036f + Vec3(0, .004f, .006f), .002f);
    }
}

void roundTop(Clay& c) { c.on(0, .03f).ball({0, .2f, -.012f}, {.066f, .046f, .088f}); }

// Parted in the middle, down to the neck.
void curtains(Clay& c) {
    c.on(0, .02f).ball({.03f, .196f, .0f}, {.052f, .05f, .09f}).onBothSides();
    c.on(0, .03f).ball({0, .085f, -.045f}, {.082f, .095f, .07f});
    c.on(0, .02f).ball({.07f, .09f, -.012f}, {.019f, .05f, .036f}).onBothSides();  // over the ears
    c.on(0, .006f).ball({0, .088f, .085f}, {.054f, .1f, .078f}).carve();           // the face
    c.on(0, .012f).ball({0, .0f, .03f}, {.062f, .07f, .08f}).carve();              // the neck

    // On each side, three locks hang from the parting over the brow and down the cheek.
    for (int i = 0; i < 3; ++i) {
        float back = float(i) * .012f;
        Vec3 brow = {.05f + back * .8f, .172f - back, .062f - back * 1.5f};
        c.on(0, .006f).limb({.008f, .232f, .045f - back}, .012f, brow, .0145f).onBothSides();
        c.limb(brow, .0145f, {.078f, .075f - back * .5f, .028f - back * 1.6f}, .0045f).onBothSides();
    }
}

// Curls all over the head, but for the neck.
void mop(Clay& c) {
    Dice dice("curls");
    for (int i = 0; i < 150; ++i) {
        float turn = dice.between(0, 6.28f);  // radians: once around the head
        float up = dice.between(-.35f, 1);
        float out = std::sqrt(1 - up * up);  // from the axis of a ball with radius 1, at this height
        Vec3 p = Vec3(0, .15f, -.018f) + Vec3(std::sin(turn) * out * .085f, up * .1f, std::cos(turn) * out * .105f);
        c.on(0, .008f).ball(p, {.0165f, .0165f, .0165f});
    }
}

// Tufts in a row, which lean to both sides in turn. Their roots follow the curve of the skull, and so do their tips.
void crest(Clay& c) {
    for (int i = 0; i < 9; ++i) {
        float z = .078f - float(i) * .022f;
        float lean = i % 2 ? .011f : -.011f;
        float high = .262f - std::pow(z + .01f, 2.f) * 5.5f;
        c.on(0, .012f).limb({0, .2f - z * z * 5, z}, .032f, {lean, high, z - .012f}, .011f);
    }
}

void bun(Clay& c) {
    c.on(0, .006f).ball({0, .262f, -.05f}, {.033f, .028f, .033f});
    c.on(0, .01f).ball({0, .238f, -.045f}, {.024f, .012f, .024f});
}

// High at the back, and swinging out to one side.
void tail(Clay& c) {
    c.on(0, .03f).ball({0, .19f, -.012f}, {.074f, .06f, .096f});
    c.on(0, .008f).ball({0, .225f, -.108f}, {.021f, .021f, .021f});
    c.on(0, .014f).limb({0, .23f, -.12f}, .022f, {.05f, .2f, -.155f}, .032f);
    c.limb({.05f, .2f, -.155f}, .032f, {.085f, .08f, -.16f}, .026f)
        .limb({.085f, .08f, -.16f}, .026f, {.075f, -.02f, -.13f}, .004f);
}

// Down to the chin and a little inwards. Its edge is made of tips.
void bob(Clay& c) {
    c.on(0, .03f).ball({0, .16f, -.014f}, {.083f, .087f, .105f});
    c.on(0, .04f).ball({0, .075f, -.018f}, {.084f, .07f, .086f});
    c.on(0, .012f).ball({0, .068f, .088f}, {.057f, .105f, .07f}).carve();  // the face
    c.on(0, .012f).ball({0, -.01f, .0f}, {.062f, .075f, .066f}).carve();   // the neck
    for (int i = 0; i < 7; ++i) {
        float turn = .62f + float(i) * .4f;  // radians from the front
        float out = std::sin(turn);
        float ahead = std::cos(turn);
        Vec3 high = {.077f * out, .06f, -.018f + .08f * ahead};
        Vec3 tip = {.066f * out, i % 2 ? .0f : .008f, -.016f + .068f * ahead};
        c.on(0, .005f).limb(high, .0135f, tip, .004f).onBothSides();
    }
}

// Over the shoulders, in locks that end one by one.
void flowing(Clay& c) {
    c.on(0, .03f).ball({0, .16f, -.014f}, {.082f, .086f, .104f});
    c.on(0, .03f).ball({0, .07f, -.05f}, {.084f, .11f, .062f});
    c.on(0, .012f).ball({0, .068f, .09f}, {.057f, .108f, .072f}).carve();  // the face
    c.on(0, .012f).ball({0, -.02f, .012f}, {.06f, .085f, .064f}).carve();  // the neck
    for (int i = 0; i < 6; ++i) {
        float turn = .75f + float(i) * .46f;  // radians from the front
        float out = std::sin(turn);
        float ahead = std::cos(turn);
        float longer = i % 2 ? .02f : 0;
        Vec3 high = {.078f * out, .11f, -.02f + .078f * ahead};
        Vec3 low = {.084f * out, .0f, -.034f + .07f * ahead};
        c.on(0, .006f).limb(high, .016f, low, .0175f).onBothSides();
        c.limb(low, .0175f, {.072f * out, -.095f - longer, -.04f + .06f * ahead}, .0035f).onBothSides();
    }
}

void receding(Clay& c) { c.on(0, .03f).ball({0, .235f, .03f}, {.05f, .06f, .09f}).carve(); }

const Style kStyles[] = {
    {.top = .0035f, .sides = .003f, .brow = 1, .locks = 0},  // shaved
    {.top = .009f, .sides = .004f, .brow = 1},               // short
    {.top = .009f, .sides = .005f, .brow = 1, .locks = .0018f, .shape = quiff},
    {.top = .011f, .sides = .007f, .brow = 1, .shape = parted},
    {.top = .008f, .sides = .005f, .brow = 1, .locks = .001f, .shape = spikes},
    {.top = .011f, .sides = .009f, .brow = .4f, .locks = .0018f, .shape = roundTop, .bangs = .026f, .sweep = .014f},
    {.top = .008f, .sides = .006f, .locks = .0018f, .fall = curtains},
    {.top = .012f, .sides = .01f, .brow = 1, .locks = 0, .shape = mop},
    {.top = .0035f, .sides = .003f, .brow = 1, .locks = .0005f, .shape = crest},
    {.top = .007f, .sides = .005f, .brow = 1.1f, .locks = .0016f, .shape = bun},
    {.top = .005f, .sides = .006f, .brow = 1.6f, .shape = receding},
    {.top = .01f, .sides = .009f, .brow = .4f, .locks = .0016f, .shape = tail, .bangs = .022f, .sweep = .03f},
    {.top = .01f, .sides = .008f, .locks = .0012f, .bangs = .028f, .sweep = .018f, .fall = bob},
    {.top = .01f, .sides = .008f, .locks = .0014f, .bangs = .016f, .sweep = -.036f, .fall = flowing},
};
static_assert(std::size(kStyles) == kHairStyles);

// ---- Strands are painted: red where hair shines, green where it lies in the shade of others

constexpr Color kSheen = Color::hex(0xB0A08C), kShade = Color::hex(0x120A08);

// The picture is wrapped round the head, and its two ends meet at the back. A triangle of the mesh there keeps to one end:
// between both, it would show the whole picture, squeezed.
enum Side { Front, BackLeft, BackRight };

int sideOf(Vec3 place, Vec3) {
    if (place.z > kCrown.z) return Front;
    return place.x < 0 ? BackLeft : BackRight;
}

Vec2 onStrands(Vec3 place, int side) {
    auto [turn, along] = strandAt(place);
    if (side == BackLeft && turn > 0) turn -= 1;
    if (side == BackRight && turn < 0) turn += 1;
    return {turn + .5f, 1 - along / kLongest};
}

// A strand is widest near its middle. It is painted thrice, so that one that leaves the picture at an edge comes in at the other.
void paintStrand(Brush& brush, Dice& dice, Vec2 root, float tip, float wide, Color color) {
    float middle = std::lerp(root.y, tip, dice.between(.3f, .6f));
    for (float round : {-1.f, 0.f, 1.f}) {
        float x = root.x + round;
        brush.polygon({{x, root.y}, {x + wide, middle}, {x + wide * .3f, tip}, {x - wide, middle}}).fill(color);
    }
}

}  // namespace

void paintStrands(Brush& brush) {
    constexpr int kDark = 90, kBright = 84;
    float tall = brush.height();
    Dice dice("strands");
    brush.rect(0, 0, 1, tall).fill({0, 0, 0, 1});

    for (int i = 0; i < kDark; ++i) {
        Vec2 root = {dice.between(0, 1), dice.between(.05f, .6f) * tall};
        paintStrand(brush, dice, root, root.y + dice.between(.2f, .5f) * tall, .0028f, {0, 1, 0, .45f});
    }

    // The bright strands lie at one height. Together they are a ring of light around the head.
    for (int i = 0; i < kBright; ++i) {
        Vec2 root = {(float(i) + dice.between(0, .5f)) / kBright, dice.between(.17f, .27f) * tall};
        float tip = dice.between(.34f, .5f) * tall;
        float strength = dice.between(.2f, .55f);
        paintStrand(brush, dice, root, tip, .0045f, {1, 0, 0, strength});
    }
}

Color strandColor(Color hair, Color paint) { return mixed(mixed(hair, kSheen, paint.r), kShade, paint.g); }

Clay hairShape(int style, HairOf whom) {
    int known = style % kHairStyles;  // master data may name more styles than there are
    return hairOf(kStyles[size_t(known)], whom == HairOf::Photo);
}

Ref<engine::Model> makeHair(int style, const String& name, const Ref<engine::Texture>& strands, HairOf whom, const Clay* head) {
    constexpr Vec3 kLow = {-.15f, -.14f, -.2f}, kHigh = {.15f, .31f, .15f};  // the space that hair may fill
    constexpr int kParts = 1;
    // How large a mesh's faces are, from near to far.
    constexpr float kLevels[] = {.0085f, .013f, .021f, .033f}, kCloseup[] = {.005f};

    auto model = New<engine::Model>();
    model->parts.push_back({name});
    auto material = New<Material>();
    material->name = "mat_hair";
    material->shader = "Palvo/Hair";
    material->SetColor("_BaseColor", Color::hex(0x3A2A20));
    material->SetColor("_RColor", kSheen);
    material->SetColor("_GColor", kShade);
    material->SetTexture("_MainTex", strands);
    model->materials.push_back(material);

    Clay clay = hairShape(style, whom);
    std::span<const float> cells = kLevels;
    if (whom == HairOf::Guest) cells = cells.first(kGuestLevels);
    if (whom == HairOf::Closeup) cells = kCloseup;

    for (int level = 0; level < int(cells.size()); ++level) {
        auto mesh = New<engine::Mesh>();
        Sculptor sculptor(*mesh, kParts);
        Dress dress;
        dress.around = &clay;
        dress.hiddenIn = head;
        dress.piece = sideOf;
        dress.uv = onStrands;

        sculptor.cover(clay, {kLow, kHigh, cells[size_t(level)]}, dress);
        sculptor.finish();

        model->surfaces.push_back({.mesh = mesh, .materials = {0}});
        model->parts.push_back({.name = Format::text("hair_LOD{0}", level),
            .parent = 0,
            .position = kSkeleton[Head].place - kSkeleton[Spine1].place,  // as seen from the chest, as the game expects it
            .surface = level});
    }
    return model;
}

}  // namespace content
