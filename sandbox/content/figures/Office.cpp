// People who don't play: in suits, dresses and what fans wear.
#include "sandbox/content/figures/Flesh.h"

#include <numbers>

namespace content {
namespace {

constexpr Region kBody = {.low = {-.62f, -.02f, -.22f}, .high = {.62f, 1.62f, .24f}, .cell = .025f};
constexpr Region kLimbs = {.low = kBody.low, .high = kBody.high, .cell = .019f};  // finer, or thin limbs and shoes would be bumpy
constexpr int kMostParts = 12;                                                    // one for each colour; nobody wears so many

constexpr float kSkirtHem = .57f, kCoatHem = .85f, kBlazerHem = .92f, kSweaterHem = .9f;  // metres above the ground
constexpr float kShortSleeve = .2f, kLongSleeve = .96f;                                   // shares of the forearm
constexpr float kCoatDepth = .68f, kSkirtDepth = .7f;                                     // shares of their width

// ---- What hangs on a body. on() names the bone that moves the next shapes, and how many metres they take to run into the others.

// A jacket or sweater: it covers the trunk and the arms, and stands off by `loose` metres. Its folds are deeper towards the hem.
Clay top(const Body& body, float loose, float hem, float sleeve) {
    // How many metres wider than usual the cloth is. Bulk is from -1 for the slimmest to 1 for the stoutest.
    float trunkWider = body.bulk * .012f - (body.female ? .012f : 0);
    float armWider = loose * .5f - (body.female ? .009f : 0);

    Clay cloth = trunk(body, loose, kWithoutHips);
    for (auto& side : kSides) {
        cloth.on(side.arm, .04f)
            .limb(restPlace(side.arm) + Vec3(-side.sign * .02f, -.018f, 0), .047f + armWider, restPlace(side.forearm),
                .041f + armWider);
        cloth.on(side.forearm, .006f)
            .tube(restPlace(side.forearm), .041f + armWider, between(side.forearm, side.hand, sleeve), .033f + armWider);
    }

    // From the waist, or from a man's chest, the cloth hangs down to the hem.
    float upperRadius = (body.female ? .128f : .142f) + loose + trunkWider;
    float hemRadius = (body.female ? .168f : .156f) + loose + trunkWider;
    cloth.on(Bip, .05f).tube({0, body.female ? 1.12f : 1.3f, 0}, upperRadius, {0, hem, 0}, hemRadius, kCoatDepth);
    cloth.relief = [](Vec3 p, float distance) {
        return distance + .0011f * std::sin(p.y * 48 + p.x * 30) * ramp(1.4f, 1.1f, p.y);
    };
    return cloth;
}

Clay trousers(const Body& body) {
    float wider = body.bulk * .012f - (body.female ? .008f : 0);  // metres
    Clay cloth;
    cloth.on(Bip, .05f).ball({0, .95f, -.002f}, {.146f + wider, .11f, .104f + wider});
    for (auto& side : kSides) {
        cloth.on(side.thigh, .03f)
            .limb(restPlace(side.thigh) + Vec3(-side.sign * .012f, -.03f, 0), .082f + wider * .5f, restPlace(side.calf), .064f);
        cloth.on(side.calf, .006f).tube(restPlace(side.calf), .064f, restPlace(side.foot) + Vec3(0, -.03f, .01f), .056f);
    }
    return cloth;
}

Clay skirt() {
    Clay cloth;
    for (auto& side : kSides)
        cloth.on(side.thigh, .05f).tube({side.sign * .058f, .97f, 0}, .085f, {side.sign * .085f, kSkirtHem, .004f}, .09f);
    cloth.on(Bip, .06f).tube({0, 1.02f, 0}, .125f, {0, kSkirtHem, .002f}, .13f, kSkirtDepth);
    return cloth;
}

// ---- Who puts it on

// Puts on the clothes of one person, piece by piece. Together they are one mesh.
class Tailor {
public:
    Tailor(Dresser& to, const Clay& coat) : mTo(to), mCoat(coat) {}

    Clay shading;  // what throws shadows: the clothes and the neck, but no shoes or bare limbs

    using Where = std::function<bool(Vec3)>;
    void cover(const Clay& clay, Color color, const Where& isSeen = {}) { cover(clay, kBody, partIn(color), isSeen); }
    void putOnShoes(Color color) { cover(shoes(), kLimbs, partIn(color), {}); }
    void putOnCollar(float radius, Color color) {
        constexpr float kTall = .018f;
        addCollar(mSculptor, mCoat, radius, kTall, dressFor(partIn(color)));
    }

    // Lays a flat piece on the chest, `above` metres over the coat. A piece says where it is, for u and v from 0 to 1: x counts
    // from the middle of the chest, y from the ground.
    using Piece = std::function<Vec2(float u, float v)>;
    void lay(int columns, int rows, const Piece& piece, float above, Color color) {
        auto place = [&](float u, float v) { return onChest(piece(u, v), above); };
        mSculptor.sheet(columns, rows, place, dressFor(partIn(color)));
    }

    // The last step: adds hands, and skin where it is bare.
    void finish(const Clay& skin, const Where& isBare) {
        constexpr int kAnySkin = 1;  // replaced by the colour of his face
        constexpr int kFinest = 0;   // level of detail
        int material = mTo.addMaterial("mat_ch_cmn_skin", "Palvo/Skin", skinColor(kAnySkin));
        cover(skin, kLimbs, addPart(material), isBare);
        mSculptor.finish();
        mTo.addMesh("body", mMesh, mMaterials);
        float thicker = mTo.body.female ? -.002f : 0;
        mTo.addHands("{0}_hand_LOD{1}", kFinest, thicker, material);
    }

private:
    void cover(const Clay& clay, const Region& region, int part, const Where& isSeen) {
        constexpr int kShown = 0, kLeftOut = -1;  // what Dress::piece answers
        Dress dress = dressFor(part);
        dress.piece = [&](Vec3 place, Vec3) { return !isSeen || isSeen(place) ? kShown : kLeftOut; };
        dress.around = &shading;
        mSculptor.cover(clay, region, dress);
    }

    int addPart(int material) {
        mMaterials.push_back(material);
        return int(mMaterials.size()) - 1;
    }

    // All of one colour is one part of the mesh.
    int partIn(Color color) {
        for (size_t i = 0; i < mMaterials.size(); ++i)
            if (mTo.model.materials[size_t(mMaterials[i])]->GetColor("_BaseColor") == color) return int(i);
        return addPart(mTo.addMaterial("mat_ch_wear", "Palvo/Cloth", color));
    }

    Dress dressFor(int part) const { return {.part = part, .uv = plain, .bones = &mTo.flesh, .softness = .018f}; }

    // Finds a place on the coat by going towards it from the front, in steps that are a little too short.
    Vec3 onChest(Vec2 spot, float above) const {
        constexpr int kSteps = 24;
        constexpr float kCareful = .9f;
        constexpr float kNear = .002f;  // metres from the coat
        Vec3 place = {spot.x, spot.y, kBody.high.z};
        for (int i = 0; i < kSteps; ++i) place.z -= mCoat.at(place) * kCareful;
        if (mCoat.at(place) > kNear) place = mCoat.surface({spot.x, spot.y, 0});  // it went past, just above a shoulder
        return place + mCoat.normal(place) * above;
    }

    Dresser& mTo;
    const Clay& mCoat;
    Ref<engine::Mesh> mMesh = New<engine::Mesh>();
    Sculptor mSculptor{*mMesh, kMostParts};
    std::vector<int> mMaterials;
};

// ---- What is seen of a shirt below a jacket

constexpr float kNeckHeight = 1.5f;  // metres

// How many metres each layer stands off from the coat.
constexpr float kShirtLayer = .003f;
constexpr float kTieLayer = .006f;
constexpr float kLapelLayer = .008f;

// The opening of a jacket. In it, `v` runs from 0, where the jacket is buttoned, to 1 at the neck.
struct Neckline {
    float end;   // the height of the lower end
    float wide;  // from the middle to the edge of the jacket, at the neck

    float height(float v) const { return std::lerp(end, kNeckHeight, v); }
    float edge(float v) const { return wide * std::pow(std::max(v, 0.f), .85f); }  // from the middle to the edge
};

// How far a place is from the middle of a piece: 1 at one of its edges, -1 at the other.
float across(float u) { return 1 - u * 2; }

void layShirt(Tailor& tailor, const Neckline& line, Color color) {
    constexpr float kBelowJacket = .004f;  // metres by which the shirt goes on below the jacket's edge
    auto shirt = [&](float u, float v) { return Vec2{across(u) * (line.edge(v) + kBelowJacket), line.height(v)}; };
    tailor.lay(6, 14, shirt, kShirtLayer, color);
}

// Lapels are widest above the middle, where a notch parts them from the collar.
void layLapels(Tailor& tailor, const Neckline& line, Color color) {
    constexpr float kNotch = .7f, kWidest = .042f, kCollar = .026f, kNarrowest = .009f;
    for (float side : {-1.f, 1.f}) {
        auto lapel = [&](float u, float v) {
            float wide = v > kNotch ? kCollar : std::lerp(kNarrowest, kWidest, v / kNotch);
            float outwards = side > 0 ? 1 - u : u;  // u runs the same way on both sides, or one lapel would show its back
            return Vec2{side * (line.edge(v) + wide * outwards), line.height(v)};
        };
        tailor.lay(3, 20, lapel, kLapelLayer, color);
    }
}

// The tie hangs from the collar down into the jacket.
void layTie(Tailor& tailor, const Neckline& line, Color color) {
    constexpr float kKnot = 1.462f;
    auto tie = [&](float u, float v) {
        float wide = std::min(std::lerp(.026f, .011f, v), line.edge(v));
        return Vec2{across(u) * wide, std::lerp(line.end, kKnot, v)};
    };
    auto knot = [&](float u, float v) {
        return Vec2{across(u) * std::lerp(.011f, .017f, v), std::lerp(kKnot - .012f, kKnot + .02f, v)};
    };
    tailor.lay(2, 14, tie, kTieLayer, color);
    tailor.lay(2, 2, knot, kTieLayer + .003f, dark(color, .18f));
}

// Two wings and a knot. A ribbon's ends hang down.
void layBow(Tailor& tailor, Color color, bool isRibbon) {
    constexpr float kHeight = 1.462f, kWing = .036f;
    // The wings get taller outwards.
    auto wings = [&](float u, float v) {
        float out = across(u);
        float halfHeight = .006f + .012f * std::fabs(out);
        return Vec2{out * kWing, kHeight + (v * 2 - 1) * halfHeight};
    };
    auto knot = [&](float u, float v) { return Vec2{across(u) * .008f, kHeight + (v * 2 - 1) * .009f}; };

    // Both ends are one piece. It gets wider downwards, and is longest at its sides, so that a notch parts the ends.
    auto ends = [&](float u, float v) {
        float out = across(u);
        float down = 1 - v;
        float halfWidth = .005f + .018f * down;
        float length = .03f + .035f * std::fabs(out);
        return Vec2{out * halfWidth, kHeight - down * length};
    };

    if (isRibbon) tailor.lay(8, 4, ends, kTieLayer - .001f, dark(color, .12f));
    tailor.lay(8, 2, wings, kTieLayer, color);
    tailor.lay(2, 2, knot, kTieLayer + .003f, dark(color, .25f));
}

void layButtons(Tailor& tailor, float upperHeight, Color color) {
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    constexpr float kRadius = .008f, kApart = .085f;
    for (int i = 0; i < 2; ++i) {
        float height = upperHeight - float(i) * kApart;
        // A disc: u goes round, and v from the edge to the middle.
        auto button = [&](float u, float v) {
            return Vec2{std::sin(u * kTurn) * kRadius * (1 - v), height + std::cos(u * kTurn) * kRadius * (1 - v)};
        };
        tailor.lay(10, 1, button, kShirtLayer, color);
    }
}

// ---- Outfits

void dressInSuit(Tailor& tailor, const Body& body) {
    bool isFormal = body.outfit == Outfit::Tuxedo;
    Neckline line = {.end = isFormal ? 1.12f : 1.2f, .wide = body.female ? .05f : .058f};
    layShirt(tailor, line, body.shirt);
    layLapels(tailor, line, dark(body.top, .16f));
    layButtons(tailor, line.end - .025f, dark(body.top, .45f));

    // A tie for a suit, a bow tie for a tuxedo, and a ribbon for a dress.
    constexpr bool kIsRibbon = true;
    if (body.outfit == Outfit::Suit) layTie(tailor, line, Color::hex(0x9C2733));
    else if (isFormal) layBow(tailor, Color::hex(0x17181C), !kIsRibbon);
    else layBow(tailor, Color::hex(0xD9484F), kIsRibbon);
    tailor.putOnCollar(body.female ? .052f : .061f, body.shirt);
}

}  // namespace

void dressForOffice(Dresser& to) {
    const Body& body = to.body;
    bool isDress = body.outfit == Outfit::Dress;
    bool isCasual = body.outfit == Outfit::Casual;
    bool hasJacket = isDress || body.outfit == Outfit::Suit || body.outfit == Outfit::Tuxedo;
    float hem = kSweaterHem;
    if (hasJacket) hem = isDress ? kBlazerHem : kCoatHem;

    Clay coat = top(body, hasJacket ? .016f : .02f, hem, isCasual ? kShortSleeve : kLongSleeve);
    Clay legwear = isDress ? skirt() : trousers(body);
    Clay skin = neck(body);
    skin.add(arms(body));
    if (isDress) skin.add(legs(body));

    Tailor tailor(to, coat);
    tailor.shading.add(coat).add(legwear).add(neck(body));
    auto isBelowCoat = [&](Vec3 place) { return place.y <= hem + .05f; };  // with a little that the hem covers
    tailor.cover(legwear, isDress ? body.top : body.trousers, isBelowCoat);
    tailor.cover(coat, body.top);
    tailor.putOnShoes(Color::hex(0x1D1B1C));
    if (hasJacket) dressInSuit(tailor, body);
    else tailor.putOnCollar(.061f, dark(body.top, .15f));

    // An arm has skin from just within its sleeve on.
    auto isBareArm = [&](Vec3 place) {
        constexpr float kTrunk = .2f;          // metres from the middle to the side of the trunk
        constexpr float kWithinSleeve = .08f;  // a share of the forearm
        Vec3 forearm = restPlace(RHand) - restPlace(RForearm);
        Vec3 onRightArm = {std::fabs(place.x), place.y, place.z};  // the left arm is its mirror image
        float along = dot(onRightArm - restPlace(RForearm), forearm) / dot(forearm, forearm);
        return isCasual && std::fabs(place.x) > kTrunk && along > kShortSleeve - kWithinSleeve;
    };
    tailor.finish(skin, [&](Vec3 place) {
        bool isNeck = place.y > 1.42f && std::fabs(place.x) < .1f;
        bool isLeg = isDress && place.y < kSkirtHem + .02f;
        return isNeck || isLeg || isBareArm(place);
    });
}

}  // namespace content
