// Everybody that the client shows in 3D, by the names that it asks for.
#include "sandbox/content/figures/Figures.h"

#include "engine/Files.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/figures/Flesh.h"
#include "sandbox/content/figures/Moves.h"

#include <numbers>
#include <span>
#include <stdexcept>

namespace content {

using engine::AssetKind;

// ---- Bundles

void Packer::begin(const String& name) {
    mName = name;
    mAssets.clear();
    mKept.clear();
}

void Packer::add(const String& name, AssetKind kind, std::string bytes) {
    auto& kept = mKept.emplace_back(std::string(name), std::move(bytes));
    mAssets.push_back({kept.first, kind, kept.second});
}

Ref<engine::Texture> Packer::picture(const String& name, const std::string& bytes) {
    add(name, AssetKind::Picture, bytes);
    auto texture = engine::Texture::fromFile(bytes);
    texture->name = name;
    return texture;
}

void Packer::end() {
    if (!files::write(mFolder + "/" + std::string(mName), engine::Bundle::pack(mAssets)))
        throw std::runtime_error(std::string(mName));
}

void Packer::pack(const String& name, std::string picture) {
    begin(name);
    add(name, AssetKind::Picture, std::move(picture));
    end();
}

static String withoutPrefab(const String& name) { return name.substr(0, name.size() - String(".prefab").size()); }

// ---- Faces

// The hundreds of an id tell the skin. What is left is the person: up to 20 a young man, up to 30 an old one, and then women.
Face faceOf(int id) {
    int person = id % 100;
    Dice dice("face" + std::to_string(person));
    auto some = [&] { return dice.between(-1, 1); };
    constexpr uint32_t kEyes[] = {0x4A2E1B, 0x5B3A22, 0x3A2416, 0x6B4E2A, 0x4C6A86, 0x56714A};
    constexpr uint32_t kHairs[] = {0x1A1412, 0x2A1D16, 0x3A2618, 0x5A3A20};

    Face face{.skin = id / 100 % 10, .jaw = some(), .nose = some(), .cheeks = some(), .brow = some(), .eyes = some()};
    bool light = face.skin == 1;  // only the fairest skin goes with the light eyes and hair at the end of the lists
    face.iris = Color::hex(kEyes[dice.roll(light ? 6 : 3)]);
    face.hair = Color::hex(kHairs[dice.roll(light ? 4 : 2)]);

    face.old = person > 20 && person <= 30;
    face.female = person > 30;
    if (face.old) face.hair = Color::hex(0x7A7672);
    if (face.female) return face;

    face.frown = some();
    if (dice.roll(3) == 0) face.beard = Face::Beard(1 + dice.roll(3));  // any but Shaved, which is 0
    return face;
}

static void packFace(Packer& to, const String& name, const Face& face) {
    to.begin(name);
    auto picture = to.picture("skin.jpg", paintFace(face));
    to.add(name, *makeFace(face, withoutPrefab(name), picture));
    to.end();
}

static Ref<engine::Texture> addStrands(Packer& to) {
    Brush brush(512, 256);
    paintStrands(brush);
    return to.picture("strands.png", brush.png());
}

static void packHair(Packer& to, const String& name, int style, HairOf whom = HairOf::Player) {
    to.begin(name);
    auto strands = addStrands(to);
    to.add(name, *makeHair(style, withoutPrefab(name), strands, whom));
    to.end();
}

// ---- Bodies

// A round shadow on the ground, which is darkest between the feet.
static void addShadow(Packer& to, engine::Model& model) {
    constexpr float kReach = .42f;  // metres to each side
    constexpr float kUp = .014f;    // metres; above the lines of a pitch
    auto mesh = New<engine::Mesh>();
    auto corner = [](float x, float z) {
        return engine::Mesh::Vertex{{x * kReach, kUp, z * kReach}, {0, 1, 0}, {(x + 1) / 2, (z + 1) / 2}};
    };
    mesh->addQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));

    Brush brush(64, 64);
    brush.circle(.5f, .5f, .5f).glow(Color(0, 0, 0, .45f));

    auto material = New<Material>();
    material->name = "shadow";
    material->shader = "unlit";
    material->transparent = true;
    material->SetTexture("_MainTex", to.picture("shadow.png", brush.png()));

    model.parts.push_back({.name = "shadow", .parent = 0, .surface = int(model.surfaces.size())});
    model.surfaces.push_back({.mesh = mesh, .materials = {int(model.materials.size())}});
    model.materials.push_back(material);
}

static void packBody(Packer& to, const String& stem, const Body& body) {
    String name = stem + ".prefab";
    to.begin(name);
    auto model = makeBody(body, stem);
    addShadow(to, *model);
    to.add(name, *model);
    to.end();
}

// ---- Guests: the people of stories, whose models have face and hair

namespace {
struct Guest {
    int id;  // by which the game asks for him
    Body body;
    int face;  // for faceOf(); 0 is the doll for clothes, which has none
    int hair;  // a style
    uint32_t hairColor = 0x2A1D16;
};
}  // namespace

static std::span<const Guest> guests() {
    static constexpr Color kBlouse = Color::hex(0xF6F3EE), kShirt = Color::hex(0xF4F4F2);
    auto dress = [](uint32_t color) {
        return Body{.outfit = Outfit::Dress,
            .bulk = -.3f,
            .female = true,
            .top = Color::hex(color),
            .trousers = Color::hex(color),
            .shirt = kBlouse};
    };
    auto suit = [](uint32_t color, float bulk = 0) {
        return Body{
            .outfit = Outfit::Suit, .bulk = bulk, .top = Color::hex(color), .trousers = Color::hex(color), .shirt = kShirt};
    };
    auto casual = [](uint32_t sweater, uint32_t trousers, float bulk = 0) {
        return Body{.outfit = Outfit::Casual, .bulk = bulk, .top = Color::hex(sweater), .trousers = Color::hex(trousers)};
    };
    auto casualWoman = [](uint32_t sweater, uint32_t trousers) {
        return Body{.outfit = Outfit::Casual, .female = true, .top = Color::hex(sweater), .trousers = Color::hex(trousers)};
    };
    auto track = [](uint32_t jacket, uint32_t trousers) {
        return Body{.outfit = Outfit::Track, .shoulders = .3f, .top = Color::hex(jacket), .trousers = Color::hex(trousers)};
    };

    // The secretaries have the ids from 4000000 to 4000600. 6000000 is the doll for clothes. All others appear in stories.
    // clang-format off
    static const Guest all[] = {
        // id     body                                     face hair hairColor
        {4000000, dress(0x2B4C8C),                         231, 12, 0x6A4028},
        {4000400, casualWoman(0xF2B632, 0x3D5573),         232, 11, 0x5A3418},
        {4000500, dress(0x7A2F4A),                         233, 13, 0x3A2A2E},
        {4000600, dress(0x3F7C6B),                         234, 11, 0x6B4322},
        {5000000, suit(0x3A3F4B, .6f),                     222, 10, 0x6F6B67},
        {5000001, suit(0x27324A),                          223,  3, 0x5A5652},
        {5000002, casual(0x3C7A4B, 0x4A4A50, .8f),         203,  1},
        {5000003, casual(0xC2473A, 0x2E3A50),              204,  5},
        {5000004, casualWoman(0xE5E1D6, 0x51607A),         235, 13, 0x4A2C18},
        {5000005, track(0x2E6FB7, 0x20242C),               205,  0},
        {5000006, dress(0x4A4F5E),                         236,  9, 0x231815},
        {5000007, suit(0x5B4636),                          224, 10, 0x8A8680},
        {5000008, {.outfit = Outfit::Kit, .bulk = .1f},    206,  2},
        {2000001, suit(0x1F2530),                          207,  3},
        {2000002, suit(0x44506A),                          225,  1, 0x77726E},
        {7000001, track(0xB23A32, 0x22252C),               208,  5},
        {7000002, track(0x3A8A5A, 0x22252C),               209,  6},
        {6000000, {.outfit = Outfit::Kit},                   0,  0},
    };
    // clang-format on
    return all;
}

// Hangs a model on a bone of another one, `place` away from it. For players, the client does so with faces and hair.
static void join(engine::Model& to, const engine::Model& from, const char* bone, Vec3 place) {
    auto parent =
        std::find_if(to.parts.begin(), to.parts.end(), [&](auto& part) { return part.name == bone; }) - to.parts.begin();

    // What comes from the other model gets numbers behind those that are there.
    auto firstPart = int(to.parts.size());
    auto firstSurface = int(to.surfaces.size());
    auto firstMaterial = int(to.materials.size());

    for (auto part : from.parts) {
        if (part.parent < 0) {
            part.parent = int(parent);
            part.position = place;
        } else part.parent += firstPart;
        if (part.surface >= 0) part.surface += firstSurface;
        to.parts.push_back(part);
    }

    for (auto surface : from.surfaces) {
        for (int& b : surface.bones) b += firstPart;
        for (int& m : surface.materials) m += firstMaterial;
        to.surfaces.push_back(surface);
    }

    for (auto& material : from.materials) to.materials.push_back(material);
}

static void packGuest(Packer& to, const Guest& guest) {
    String number = Format::text("{0:D7}", guest.id);
    String name = "ch_bdy_" + number;
    to.begin(name + ".prefab");
    auto model = makeBody(guest.body, name);

    // The doll for clothes has neither eyes, mouth nor hair. Its face has the id 0, and so the skin 0, which is grey.
    bool isDoll = !guest.face;
    Face face = faceOf(guest.face);
    face.bare = isDoll;
    for (auto& material : model->materials)
        if (material->shader == "Palvo/Skin") material->SetColor("_BaseColor", skinColor(face.skin));

    Clay hairs = hairShape(guest.hair);  // for makeFace(), which leaves out what hair hides
    auto skinPicture = to.picture("skin.jpg", paintFace(face));
    auto faceModel = makeFace(face, "ch_fce_" + number, skinPicture, kGuestLevels, isDoll ? nullptr : &hairs);
    join(*model, *faceModel, "Spine1", {});  // face models are placed as seen from the chest

    if (!isDoll) {
        Clay head = headShape(face);
        auto hair = makeHair(guest.hair, "ch_hir_" + number, addStrands(to), HairOf::Guest, &head);
        hair->materials[0]->SetColor("_BaseColor", Color::hex(guest.hairColor));
        // Hair moves with the skull. makeHair() places it as seen from the chest, so this takes it back.
        join(*model, *hair, "Skull", restPlace(Spine1) - restPlace(Head));
    }

    addShadow(to, *model);
    to.add(name + ".prefab", *model);
    to.end();
}

// ---- Things

Ref<engine::Model> makeThing(const String& name, const Clay& clay, const Region& region, Color color, const char* part) {
    auto model = New<engine::Model>();
    auto mesh = New<engine::Mesh>();
    constexpr int kParts = 1;
    Sculptor sculptor(*mesh, kParts);
    sculptor.cover(clay, region, {.uv = plain, .around = &clay});  // it throws a shadow on itself
    sculptor.finish();

    auto material = New<Material>();
    material->name = part;
    material->shader = "Palvo/Cloth";
    material->SetColor("_BaseColor", color);
    material->SetColor("_TintColor", {1, 1, 1, 1});
    model->materials = {material};
    model->parts = {{.name = name}, {.name = part, .parent = 0, .surface = 0}};
    model->surfaces = {{.mesh = mesh, .materials = {0}}};
    return model;
}

void packThing(Packer& to, const String& name, const Clay& clay, const Region& region, Color color, const char* part) {
    to.pack(name, *makeThing(withoutPrefab(name), clay, region, color, part));
}

constexpr int kNoBone = 0;  // things have no bones

static Clay glasses() {
    constexpr float kWire = .0022f;
    constexpr float kBlend = .001f;  // metres in which one piece of wire goes over into the next
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    constexpr int kPieces = 24;                                   // of each rim
    constexpr float kAside = .031f, kUp = .103f, kAhead = .096f;  // the middle of a rim
    constexpr float kRadius = .0185f;
    constexpr float kBend = .003f;  // how far the outer side of a rim lies behind its middle
    Clay c;
    c.on(kNoBone, kBlend);
    for (float side : {-1.f, 1.f}) {
        auto onRim = [side](int piece) {
            float x = std::cos(float(piece) / kPieces * kTurn);
            float y = std::sin(float(piece) / kPieces * kTurn);
            return Vec3(side * kAside + x * kRadius, kUp + y * kRadius, kAhead - x * side * kBend);
        };
        for (int i = 0; i < kPieces; ++i) c.limb(onRim(i), kWire, onRim(i + 1), kWire);

        // The arm to the ear.
        c.limb({side * .049f, .11f, .097f}, kWire, {side * .083f, .112f, 0}, kWire);
    }

    // The bridge over the nose.
    return c.limb({-.012f, .112f, .104f}, kWire, {.012f, .112f, .104f}, kWire);
}

// A slice of a ball around the head.
static Clay band() {
    Clay c;
    c.on(kNoBone, .004f)
        .ball({0, .15f, -.014f}, {.088f, .104f, .113f})
        .end({0, .178f, 0}, {0, 1, -.12f})
        .end({0, .158f, 0}, {0, -1, .12f});
    return c;
}

Ref<engine::Model> makeAccessory(Accessory which, const String& name) {
    float cell = which == Glasses ? .0024f : .007f;  // thin wire needs a finer mesh
    Region head{{-.11f, .02f, -.14f}, {.11f, .26f, .13f}, cell};
    if (which == Glasses) return makeThing(name, glasses(), head, Color::hex(0x22252C), "glasses");
    return makeThing(name, band(), head, Color::hex(0xF4F4F2), "band");
}

// The ball is made of hexagons, and of pentagons, which are darker: one at each of twelve corners.
static void packBall(Packer& to) {
    auto model = New<engine::Model>();
    auto mesh = New<engine::Mesh>();
    constexpr int kParts = 2;  // what is light, and what is dark
    Sculptor sculptor(*mesh, kParts);
    auto isDark = [](Vec3 p) {
        constexpr float g = 1.618034f;  // the golden ratio, which the corners of an icosahedron are made with
        float near = -1;                // the cosine of the angle to the nearest corner
        for (float a : {-1.f, 1.f})
            for (float b : {-g, g})
                for (Vec3 c : {Vec3(0, a, b), Vec3(a, b, 0), Vec3(b, 0, a)}) near = std::max(near, dot(unit(p), unit(c)));
        return near > .945f;  // within 19 degrees
    };

    Clay clay;
    clay.on(kNoBone).ball({}, {.11f, .11f, .11f});
    Region region{{-.13f, -.13f, -.13f}, {.13f, .13f, .13f}, .0115f};
    for (int part = 0; part < kParts; ++part) {
        constexpr int kTaken = 0, kLeftOut = -1;
        auto pieceOf = [&](Vec3 place, Vec3) { return int(isDark(place)) == part ? kTaken : kLeftOut; };
        sculptor.cover(clay, region, {.part = part, .piece = pieceOf, .uv = plain});
    }
    sculptor.finish();

    for (uint32_t color : {0xF6F6F3, 0x23262D}) {
        auto material = New<Material>();
        material->name = "mat_ball";
        material->shader = "Palvo/RGB_Mask";  // whose shade is pale: this white would be lilac in that of cloth
        material->SetColor("_BaseColor", Color::hex(color));
        model->materials.push_back(material);
    }

    model->parts = {{.name = "ch_cmn_ball_00"}, {.name = "ball_model", .parent = 0, .surface = 0}};
    model->surfaces = {{.mesh = mesh, .materials = {0, 1}}};
    to.pack("ch_cmn_ball_00.prefab", *model);

    engine::Model trail;
    trail.parts = {{"eff_match_ball_trail"}};
    trail.materials = {New<Material>()};
    trail.materials[0]->shader = "Palvo/Sprite";
    trail.materials[0]->twoSided = trail.materials[0]->transparent = true;
    trail.materials[0]->SetFloat("_Softness", 1);
    trail.ribbons = {{.part = 0,
        .material = 0,
        .time = .25f,
        .startWidth = .16f,
        .endWidth = 0,
        .startColor = Color::hex(0xBFE6FF, .6f),
        .endColor = Color::hex(0xBFE6FF, 0)}};
    to.pack("eff_match_ball_trail.prefab", trail);
}

static void packBodies(Packer& to) {
    // A usual player, a slight one, a broad one and a woman.
    const Body players[] = {{}, {.bulk = -.5f, .shoulders = -.3f}, {.bulk = .7f, .shoulders = .6f},
        {.bulk = -.3f, .shoulders = -.3f, .female = true}};
    for (int i = 0; i < 4; ++i) packBody(to, Format::text("ch_bdy_{0}", 1000000 + i), players[i]);
    packBody(to, "ch_bdy_umpire", {.top = Color::hex(0x2A2C33), .trousers = Color::hex(0x22242A)});
    packBody(to, "ch_bdy_skillaura", {});  // the after-images of a player who uses a skill
    packBody(to, "ch_bdy_2000000", kManager);
    packBody(to, "ch_bdy_3000000",  // a player who gets an award
        {.outfit = Outfit::Tuxedo, .top = Color::hex(0x1B1C21), .trousers = Color::hex(0x1B1C21), .shirt = Color::hex(0xF8F8F6)});
    for (auto& guest : guests()) packGuest(to, guest);
    packBall(to);
}

static void packHeads(Packer& to) {
    auto face = [&](int64_t id, int person) { packFace(to, Format::text("ch_fce_{0:D10}.prefab", id), faceOf(person)); };
    constexpr int kSkins = 6;
    for (int skin = 1; skin <= kSkins; ++skin) {
        int faces = skin == 2 ? 12 : 4;  // the second skin has more faces than the others
        for (int id = skin * 100 + 1; id <= skin * 100 + faces; ++id) face(id, id);
    }

    // Coaches, then the face for whoever has none of his own, and that of people in the background.
    for (int coach : {121, 122, 123, 124, 221, 222, 223, 224, 421, 231, 131}) face(coach, coach);
    face(1000004501, 205);
    face(1100000300, 103);
    packFace(to, "ch_fce_umpire.prefab", faceOf(221));

    for (int style = 0; style < kHairStyles; ++style) packHair(to, Format::text("ch_hir_{0:D7}.prefab", style + 1), style);

    // The hair of whoever has none of his own, of people in the background, and of the referee.
    for (auto [name, style] : {std::pair{"0000100", 1}, {"4200600", 3}, {"umpire", 0}})
        packHair(to, Format::text("ch_hir_{0}.prefab", name), style);
    // These styles count from 1.
    for (auto [part, style] : kPhotoHair) packHair(to, Format::text("ch_hir_{0}.prefab", part), style - 1, HairOf::Photo);

    for (auto [name, which] :
        {std::pair{"ch_accessary_00", Glasses}, {"ch_accessary_01", Glasses}, {"ch_accessary_02", Headband}})
        to.pack(String(name) + ".prefab", *makeAccessory(which, name));
}

// ---- Motions

static void packAll(Packer& to, const String& bundle, void (*fill)(Motions&)) {
    Motions all;
    fill(all);
    to.begin(bundle);
    for (auto& motion : all) to.add(motion->name + ".anim", *motion);
    to.end();
}

// How a player shows himself: the motions, and the list of his acts, which MotionBundlePlayerDetail reads.
static void packShow(Packer& to, const String& bundle, int position) {
    Motions all;
    addShowMotions(all, position);
    to.begin(bundle);
    bool isKeeper = position == 1;
    constexpr const char* kKeepersActs =
        "start show_start show_start_loop\n"
        "main show_main_1\n"
        "main show_main_2\n";
    constexpr const char* kOthersActs =
        "start show_start show_start_loop\n"
        "main show_main_1\n"
        "ball show_ball_1\n"
        "main show_main_2\n"
        "ball\n";  // the act before has none

    to.add(bundle, AssetKind::Data, isKeeper ? kKeepersActs : kOthersActs);
    for (auto& motion : all) to.add(motion->name + ".anim", *motion);
    to.end();
}

void packMotions(Packer& to) {
    packAll(to, "ch_bdy_basemodel_ev", addCommonMotions);
    packAll(to, "ch_bdy_basemodel_hs", addSecretaryMotions);
    packAll(to, "ch_bdy_basemodel_clubedit", addDollMotions);
    packAll(to, "ch_bdy_basemodel_gt", addTrainingMotions);

    packAll(to, "ch_fce_basemodel_ev", [](Motions& all) { addFaceMotions(all, "cmn"); });
    packAll(to, "ch_fce_basemodel_hs", [](Motions& all) {
        addFaceMotions(all, "sec");
        addIdleFaces(all);
    });
    packAll(to, "ch_fce_basemodel_mt", [](Motions& all) { addFaceMotions(all, "match"); });

    // The same show for the player's page, for the banners of the home screen and for those of gachas.
    for (int position = 1; position <= 4; ++position) {
        packShow(to, Format::text("pl_motion_pos_{0:D2}.asset", position), position);
        packShow(to, Format::text("pl_motion_animationbanner_{0:D7}.asset", position), position);
        packShow(to, Format::text("pl_motion_gachabanner_{0:D7}.asset", position), position);
    }
    packShow(to, "pl_motion_gachabanner_star.asset", kStar);  // whatever his position is
}

void makeBodies(const std::string& folder) {
    Packer packer(folder);
    packKits(packer);
    packMotions(packer);
    packConfetti(packer);
    packSupporters(packer);
    packBodies(packer);
}

void makeHeads(const std::string& folder) {
    Packer packer(folder);
    packHeads(packer);
}

}  // namespace content
