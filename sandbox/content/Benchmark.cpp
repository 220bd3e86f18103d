// What the graphics benchmark places: a yard, dummies made of boxes, a crate and a smoking chimney; and its presets.
#include "engine/Files.h"
#include "engine/space/Model.h"
#include "engine/space/Motion.h"
#include "engine/space/Vectors.h"
#include "sandbox/content/Content.h"

namespace content {
namespace {

using engine::Mesh, engine::Model, engine::Motion;

// The size is the full length of the edges; addBlock() halves it to go from the middle to the
// corners.
struct Block {
    Vec3 middle, size;
    uint32_t color;
};

// Joint and block are both measured from the model's origin, not from each other. dummy() builds
// the body from these rows and stride() moves it, so both follow a change here.
struct Limb {
    // Names the part in dummy() and the track in stride(), which is how a motion finds its limb.
    const char* bone;
    Vec3 joint;
    Block block;
    // An arm has the opposite sign to the leg on its side, so they swing against each other.
    float swing;  // degrees, while he walks
};

// clang-format off
constexpr Limb kLimbs[] = {
    {"trunk", {0, .85f, 0},      {{0, 1.13f, 0},     {.4f, .56f, .22f},  0x2F7FE0},   0},
    {"head",  {0, 1.42f, 0},     {{0, 1.56f, 0},     {.24f, .26f, .24f}, 0xF0C8A0},   5},
    {"L_arm", {-.26f, 1.36f, 0}, {{-.26f, 1.1f, 0},  {.11f, .56f, .11f}, 0xF0C8A0}, -35},
    {"R_arm", {.26f, 1.36f, 0},  {{.26f, 1.1f, 0},   {.11f, .56f, .11f}, 0xF0C8A0},  35},
    {"L_leg", {-.11f, .85f, 0},  {{-.11f, .43f, 0},  {.16f, .85f, .16f}, 0xF4F4F4},  30},
    {"R_leg", {.11f, .85f, 0},   {{.11f, .43f, 0},   {.16f, .85f, .16f}, 0xF4F4F4}, -30},
};

// The first text becomes the name of a file and the second its content, written as it stands, so
// it must be valid JSON. Preset_ObjectPlace refers to models by the names that makeBenchmark()
// gives them; rename both together.
constexpr std::pair<const char*, const char*> kPresets[] = {
    {"Low_Bloom",              R"({"m_ComponentEnabled": false, "m_JsonData": {}})"},
    {"Middle_Bloom",           R"({"m_ComponentEnabled": true, "m_JsonData": {"intensity": 0.45, "threshold": 0.72}})"},
    {"High_Bloom",             R"({"m_ComponentEnabled": true, "m_JsonData": {"intensity": 1, "threshold": 0.5}})"},
    {"Preset_Bloom",           R"({"m_ComponentEnabled": true, "m_JsonData": {"intensity": 0.6, "threshold": 0.7}})"},
    {"Low_ColorCorrection",    R"({"m_ComponentEnabled": false, "m_JsonData": {}})"},
    {"Middle_ColorCorrection", R"({"m_ComponentEnabled": true, "m_JsonData": {"saturation": 1.1, "contrast": 1.05}})"},
    {"High_ColorCorrection",   R"({"m_ComponentEnabled": true, "m_JsonData": {"saturation": 1.4, "contrast": 1.2}})"},
    {"Preset_ColorCorrection", R"({"m_ComponentEnabled": true, "m_JsonData": {"saturation": 1.1, "contrast": 1.05}})"},
    {"Low_Tonemapping",        R"({"m_ComponentEnabled": false, "m_JsonData": {}})"},
    {"Middle_Tonemapping",     R"({"m_ComponentEnabled": true, "m_JsonData": {"exposureAdjustment": 1.2}})"},
    {"High_Tonemapping",       R"({"m_ComponentEnabled": true, "m_JsonData": {"exposureAdjustment": 2}})"},
    {"Preset_Tonemapping",     R"({"m_ComponentEnabled": true, "m_JsonData": {"exposureAdjustment": 1.2}})"},
    {"Low_Vignette",           R"({"m_ComponentEnabled": false, "m_JsonData": {}})"},
    {"Middle_Vignette",        R"({"m_ComponentEnabled": true, "m_JsonData": {"intensity": 0.3}})"},
    {"High_Vignette",          R"({"m_ComponentEnabled": true, "m_JsonData": {"intensity": 0.7}})"},
    {"Preset_Vignette",        R"({"m_ComponentEnabled": false, "m_JsonData": {}})"},
    {"Preset_ObjectPlace",     R"({"m_ObjectName": ["chara_test_a_anim00", "chara_test_a_anim01", "chara_test_b", "prop_test_a"],
        "m_Position": [[-1.5, 0, 0], [0, 0, 0], [1.5, 0, 0], [0, 1, -2]], "m_SceneName": ["smoke_test"]})"},
};
// clang-format on

void addBlock(Mesh& mesh, const Block& block, int bone = 0) {
    constexpr Vec3 kAxes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    // Half of `side` is the axis and its lowest bit the direction: 4 is the face towards -z, 5 the
    // one towards +z.
    for (int side = 0; side < 6; ++side) {  // two for each axis, which face away from each other
        Vec3 normal = kAxes[side / 2] * (side % 2 ? 1 : -1);
        Vec3 along = kAxes[(side / 2 + 1) % 3];
        // As this comes from the normal, it flips along with it, and the corners run round every
        // face in the same sense when seen from outside. With a fixed axis, three of the six faces
        // would be turned inside out.
        Vec3 across = engine::cross(normal, along);
        auto corner = [&](float a, float b) {
            // The sum in brackets has 1 or -1 on each axis, so half the size leads to a corner.
            // Faces don't share corners, because each needs its own normal for a flat look.
            Mesh::Vertex vertex = {block.middle + (normal + along * a + across * b) * block.size * .5f, normal};
            // The index is stored in one byte, so a mesh can't use more than 256 bones.
            vertex.bones[0] = uint8_t(bone);
            return vertex.paint(Color::hex(block.color));
        };
        mesh.addQuad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1));
    }
}

// Without blocks, the model has no surface yet.
Ref<Model> modelOf(const char* name, const std::vector<Block>& blocks, const char* shader = "Benchmark/Standard") {
    auto model = New<Model>();
    // The first part is the root, and write() takes the file's name from it.
    model->parts = {{.name = name}};
    model->materials = {New<Material>()};
    model->materials[0]->shader = shader;
    // dummy() adds a surface with bones afterwards, and chimney() needs none, as it only has an
    // emitter. The material is there for both.
    if (blocks.empty()) return model;
    model->parts[0].surface = 0;
    model->surfaces = {{.mesh = New<Mesh>(), .materials = {0}}};
    for (auto& block : blocks) addBlock(*model->surfaces[0].mesh, block);
    return model;
}

// The parts are the root, then the body with the surface, then one for each limb. All limbs are in
// one mesh and move by their bones.
Ref<Model> dummy(const char* name) {
    auto model = modelOf(name, {});
    model->parts.push_back({.name = "body", .parent = 0, .surface = 0});
    // The reference holds only while no other surface is added, since the vector could move its
    // elements. The loop adds parts, not surfaces.
    Model::Surface& body = model->surfaces.emplace_back(Model::Surface{.mesh = New<Mesh>(), .materials = {0}});
    for (auto& limb : kLimbs) {
        int bone = int(body.bones.size());  // the one that the next lines add
        addBlock(*body.mesh, limb.block, bone);
        // Bones are numbered from 0, but their parts come after root and body: the trunk is bone 0
        // and part 2. The size must be read before the part is added below.
        body.bones.push_back(int(model->parts.size()));
        // Shifts the block so that its joint is the origin, and the part's position shifts it
        // back. The head's middle goes from 1.56 to .14 and returns to 1.56, so the resting body
        // is unchanged and turns happen about the joint. Binds and bones must stay in the same
        // order.
        body.mesh->binds.push_back({.origin = -limb.joint});
        // Limbs hang from the root and not from the trunk, so their joints can be used as
        // positions directly.
        model->parts.push_back({.name = limb.bone, .parent = 0, .position = limb.joint});
    }
    return model;
}

// The width scales the swing of each limb: at 1.7 the 30 degrees of a leg become 51.
Ref<Motion> stride(float seconds, float width) {
    auto motion = New<Motion>();
    motion->length = seconds;
    motion->loops = true;
    for (auto& limb : kLimbs) {
        auto& track = motion->tracks.emplace_back(Motion::Track{limb.bone});
        // Rest, forth, rest, back and rest: the last key equals the first, so the loop has no
        // jump. The keys repeat the joint because they hold a position too, and another one would
        // pull the limb off its place.
        for (float share : {0, 1, 0, -1, 0}) track.keys.push_back({limb.joint, Quat::euler({limb.swing * width * share, 0, 0})});
    }
    return motion;
}

Ref<Model> chimney() {
    auto model = modelOf("smoke_test", {}, "Benchmark/Smoke");
    // The smoke's colour has an alpha of .45, which needs a transparent material.
    model->materials[0]->transparent = model->materials[0]->twoSided = true;
    engine::Emission smoke = {.rate = 25,
        .loops = true,
        .prewarmed = true,
        .life = {3, 4},
        .origin = {0, .3f, 3},
        .velocity = {0, 1, 0},
        .scatter = .35f,
        .size = {1, 1.4f},
        .growth = 2};
    std::ranges::fill(smoke.colors, Color{.9f, .9f, .9f, .45f});
    // Both numbers are indices into what modelOf() made: its only part and its only material.
    model->emitters = {{.part = 0, .material = 0, .emission = smoke}};
    return model;
}

// Puts the model and, if there is one, its motion into one bundle. Two models with the same name
// would go to the same path.
void write(const std::string& folder, const Ref<Model>& model, const Ref<Motion>& motion = nullptr) {
    std::string shape = model->toFile();
    std::string moves = motion ? motion->toFile() : "";
    std::vector<engine::Bundle::Asset> assets = {{"model", Model::kind, shape}};
    if (motion) assets.push_back({"motion", Motion::kind, moves});
    files::write(folder + "/Models/" + model->parts[0].name.c_str(), engine::Bundle::pack(assets));
}

}  // namespace

void makeBenchmark(const std::string& folder) {
    // The slab's middle is half its height below 0, so its top is exactly at 0, just under the
    // dummies' feet.
    write(folder, modelOf("ground", {{{0, -.1f, 0}, {80, .2f, 80}, 0x4E9A4A}}));
    write(folder, modelOf("BG_test", {{{0, .05f, 0}, {4, .1f, 4}, 0xB8B2A6}, {{0, 1.25f, 1.5f}, {3, 2.5f, .8f}, 0xC96F4A}}));
    write(folder, modelOf("prop_test_a", {{{0, .3f, 0}, {.6f, .6f, .6f}, 0xD9A441}}));
    write(folder, dummy("chara_test_a_anim00"), stride(1.2f, 1));
    // Half the time and a wider swing turn the walk into a run.
    write(folder, dummy("chara_test_a_anim01"), stride(.6f, 1.7f));
    write(folder, dummy("chara_test_b"));
    write(folder, chimney());
    for (auto [name, json] : kPresets) files::write(folder + "/Presets/" + name + ".json", json);
}

}  // namespace content
