// Players in the kit of their club.
#include "sandbox/content/figures/Flesh.h"

namespace content {
namespace {

using engine::Mesh;

constexpr float kCells[] = {.0235f, .034f, .05f, .07f};  // how large a mesh's faces are, from near to far

// Two corners of the box in which a whole body has room.
constexpr Vec3 kBodyLow = {-.62f, -.02f, -.22f};
constexpr Vec3 kBodyHigh = {.62f, 1.92f, .24f};

constexpr float kSleeve = .74f, kShorts = .76f;  // where they end, as shares of the upper arm and of the thigh
constexpr float kSocks = .462f;                  // metres above the ground at which they end
constexpr float kHem = .885f;                    // metres above the ground at which the shirt ends

// ---- Where a kit's pictures lie: the front in their left half, the back (`back` is 1) in the right half. Kits.cpp paints them so.

// The shirt's picture begins .85 metres above the ground and shows .72 metres. Across, a metre takes .55 of its width.
Vec2 onShirt(Vec3 p, int back) { return {back ? .75f + p.x * .55f : .25f - p.x * .55f, (p.y - .85f) / .72f}; }
Vec2 onPants(Vec3 p, int back) { return {back ? .75f + p.x * .9f : .25f - p.x * .9f, (p.y - .5f) / .55f}; }
Vec2 onSocks(Vec3 p, int) { return {.5f, (p.y - .06f) / .42f}; }

// ---- A kit. on() names the bone on which the next shapes hang, and how many metres they take to run into the others.

// A shirt's folds: deeper where it is loose. Its sleeves have none. `distance` is how far a place is from the smooth cloth.
float folds(Vec3 p, float distance) {
    if (std::fabs(p.x) > .2f) return distance;
    float loose = (1 - ramp(1.02f, 1.3f, p.y)) * ramp(kHem + .01f, kHem + .08f, p.y);
    float shift = p.z > 0 ? 0 : 2;  // so that the back has other folds than the front
    float upright = .0017f * loose * std::sin(p.x * 38 + std::sin(p.y * 21) * 1.6f + shift);
    float slanted = .0008f * std::sin(p.y * 55 + p.x * 34);
    return distance + upright + slanted;
}

// By how many metres a body is thicker than a usual one.
float thickerBy(const Body& b) { return b.bulk * .012f; }

Clay shirtOf(const Body& b) {
    constexpr float kOffSkin = .012f;  // metres between skin and cloth
    Clay c = trunk(b, kOffSkin, kWithoutHips);
    float more = thickerBy(b);

    // The shoulders with their sleeves, and what hangs down from the chest.
    for (auto& s : kSides)
        c.on(s.arm, .03f)
            .ball(restPlace(s.arm) + Vec3(-s.sign * .014f, -.02f, 0), {.054f, .052f, .056f})
            .on(s.arm, .012f)
            .tube(restPlace(s.arm) + Vec3(-s.sign * .008f, -.016f, 0), .052f, between(s.arm, s.forearm, kSleeve), .06f);
    constexpr float kDepth = .68f;  // of the trunk, as a share of its width
    c.on(Bip, .04f).tube({0, 1.29f, 0}, .15f + more, {0, kHem, 0}, .174f + more, kDepth);
    c.relief = folds;
    return c;
}

Clay shortsOf(const Body& b) {
    Clay c;
    float more = thickerBy(b);
    c.on(Bip, .04f).ball({0, .94f, -.002f}, {.148f + more, .1f, .108f + more});
    for (auto& s : kSides)
        c.on(s.thigh, .02f)
            .tube(restPlace(s.thigh) + Vec3(-s.sign * .01f, 0, 0), .08f + more * .5f,
                between(s.thigh, s.calf, kShorts) + Vec3(s.sign * .006f, 0, 0), .094f + more * .5f);
    return c;
}

Clay socksOf() {
    Clay c;
    for (auto& s : kSides) {
        c.on(s.calf, .03f)
            .tube(restPlace(s.calf) + Vec3(0, kSocks - restPlace(s.calf).y, -.004f), .056f, restPlace(s.foot), .04f);
        c.ball(restPlace(s.calf) + Vec3(0, -.15f, -.016f), {.052f, .09f, .054f});  // the muscle at the back
    }
    return c;
}

// Whether a kit leaves a place free. The skin reaches `more` metres under the cloth, and half as far into the socks, so that no
// gap shows between them.
bool isBare(Vec3 p, float more) {
    bool isNeck = p.y > 1.4f && std::fabs(p.x) < .1f;
    if (isNeck) return true;

    bool isArm = std::fabs(p.x) > .2f;
    if (isArm) {
        Vec3 arm = restPlace(RForearm) - restPlace(RUpperArm);
        Vec3 q = Vec3(std::fabs(p.x), p.y, p.z) - restPlace(RUpperArm);
        float along = dot(q, arm) / dot(arm, arm);  // as a share of the upper arm, which is a third of a metre long
        return along > kSleeve - more * 3;
    }

    // A leg, between socks and shorts.
    return p.y > kSocks - more * .5f && p.y < between(RThigh, RCalf, kShorts).y + more;
}

// The numbers of the model's materials.
struct Materials {
    int pants, shirt, skin, socks, shoes, glove, digit, secondDigit, face;
};

void addBody(Dresser& to, const Materials& m, int level) {
    auto mesh = New<Mesh>();
    bool far = level == 3;  // the coarsest body has a head of its own, as nobody sees a face from there
    int parts = far ? 6 : 5;
    Sculptor sculptor(*mesh, parts);
    float cell = kCells[level];
    Region region = {kBodyLow, kBodyHigh, cell};
    const Body& body = to.body;

    Clay shirt = shirtOf(body);
    Clay shorts = shortsOf(body);
    Clay socks = socksOf();
    Clay boots = shoes();
    Clay skin = neck(body);
    skin.add(arms(body)).add(legs(body));

    Clay shading = shirt;  // what throws shadows on the body and its clothes
    shading.add(shorts).add(socks).add(neck(body)).add(arms(body));

    auto cover = [&](int part, const Clay& clay, auto uv, auto piece) {
        sculptor.cover(
            clay, region, {.part = part, .piece = piece, .uv = uv, .bones = &to.flesh, .around = &shading, .softness = .018f});
    };
    constexpr int kLeftOut = -1;  // for faces that are hidden under another piece of clothing
    auto whole = [](Vec3, Vec3) { return 0; };

    // The first value is the part of the mesh. Its material has the same place in the list at the end. All models of players have
    // that order, in which the coarsest body has its shoes before the skin.
    cover(0, shorts, onPants, [&](Vec3 p, Vec3 normal) { return p.y > kHem + cell ? kLeftOut : frontOrBack(p, normal); });
    cover(1, shirt, onShirt, frontOrBack);
    auto atNeck = [](Vec3, int) { return onShirt({0, 1.555f, 0}, 0); };  // the collar has the colour of the shirt's upper edge
    constexpr float kCollarRadius = .062f, kCollarTall = .011f;          // metres
    if (level < 2) addCollar(sculptor, shirt, kCollarRadius, kCollarTall, {.part = 1, .uv = atNeck, .bones = &to.flesh});
    cover(far ? 4 : 2, skin, plain, [&](Vec3 p, Vec3) { return isBare(p, cell) ? 0 : kLeftOut; });
    cover(3, socks, onSocks, [&](Vec3 p, Vec3) { return boots.at(p) < -.01f ? kLeftOut : 0; });
    cover(far ? 2 : 4, boots, plain, whole);

    if (far) {
        Clay head;
        auto ball = [&](Vec3 middle, Vec3 radii) {
            head.ball(restPlace(Head) + kSkullPlace + middle * kSkullSize, radii * kSkullSize);
        };
        head.on(Head, .03f);
        ball({0, .146f, -.014f}, {.072f, .089f, .094f});
        ball({0, .08f, .02f}, {.064f, .068f, .066f});
        region.cell = .05f;  // a head is too small for faces as large as the body's
        cover(5, head, plain, whole);
    }

    sculptor.finish();
    to.addMesh(Format::text("body_LOD{0}", level), mesh,
        far ? std::vector{m.pants, m.shirt, m.shoes, m.socks, m.skin, m.face}
            : std::vector{m.pants, m.shirt, m.skin, m.socks, m.shoes});
}

// The number on the back. Each digit is a part of its own.
void addNumber(Dresser& to, const Materials& m, int digits) {
    constexpr float kTall = .2f, kWide = .125f;  // metres
    constexpr float kAboveGround = 1.16f;        // metres from the ground to the lower edge of a digit
    auto mesh = New<Mesh>();
    Sculptor sculptor(*mesh, digits);
    Clay shirt = shirtOf(to.body);

    for (int i = 0; i < digits; ++i) {
        float left = (float(i) - float(digits) / 2) * kWide;
        auto place = [&](float u, float v) {
            Vec3 p = {left + u * kWide, kAboveGround + v * kTall, -.25f};
            for (int step = 0; step < 24; ++step) p.z += shirt.at(p) * .9f;  // from behind until it meets the shirt
            return p + shirt.normal(p) * .004f;
        };
        constexpr int kColumns = 5, kRows = 7;
        sculptor.sheet(kColumns, kRows, place, {.part = i, .bones = &to.flesh, .softness = .018f});
    }

    sculptor.finish();
    to.addMesh(
        digits == 1 ? "number_00" : "number_01", mesh, digits == 1 ? std::vector{m.digit} : std::vector{m.digit, m.secondDigit});
}

}  // namespace

void dressForPitch(Dresser& to) {
    constexpr int kAnySkin = 1;  // the game replaces it by the player's own
    Materials m = {.pants = to.addMaterial("mat_ch_pnt", "Palvo/RGB_Mask", to.body.trousers),
        .shirt = to.addMaterial("mat_ch_sht", "Palvo/RGB_Mask", to.body.top),
        .skin = to.addMaterial("mat_ch_cmn_skin", "Palvo/Skin", skinColor(kAnySkin)),
        .socks = to.addMaterial("mat_ch_sox", "Palvo/RGB_Mask", to.body.top),
        .shoes = to.addMaterial("mat_ch_shoes", "Palvo/Cloth", Color::hex(0x23252B)),
        .glove = to.addMaterial("mat_ch_glove", "Palvo/RGB_Mask", Color::hex(0xF2F2EE)),
        .digit = to.addMaterial("mat_ch_num", "Palvo/Number", {}),
        .secondDigit = to.addMaterial("mat_ch_num", "Palvo/Number", {}),  // not the same one: it shows another picture
        .face = to.addMaterial("mat_ch_cmn_face", "Palvo/Skin", skinColor(kAnySkin))};
    for (int digit : {m.digit, m.secondDigit}) to.model.materials[size_t(digit)]->transparent = true;
    for (int level = 0; level < 4; ++level) addBody(to, m, level);
    for (int digits : {1, 2}) addNumber(to, m, digits);

    constexpr float kBare = 0, kGloved = .005f;  // metres by which a hand is thicker
    // The coarsest body has no hands: nobody sees them from there.
    for (int level = 0; level < 3; ++level) {
        to.addHands("{0}_hand_LOD{1}", level, kBare, m.skin);
        to.addHands("{0}_glhand_LOD{1}", level, kGloved, m.glove);
    }
}

}  // namespace content
