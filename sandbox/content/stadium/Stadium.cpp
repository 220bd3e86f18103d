#include "sandbox/content/stadium/Stadium.h"

#include "engine/Format.h"
#include "sandbox/content/Content.h"

namespace content {
namespace stadium {
namespace {

// clang-format off
constexpr Grade kGrades[] = {
    // rows   second tier   roof          trim      apron
    {10, 0,   0,            Main,         0x2C5F9E, 0x2F6B3C},
    {11, 0,   0,            Main,         0x2E7D5B, 0x2F6B3C},
    {12, 0,   0,            Sides,        0x9E3B34, 0x9A4B3C},
    {12, 7,   Main,         Sides,        0x2C5F9E, 0x9A4B3C},
    {13, 8,   Main,         Sides,        0x3B4452, 0x2F6B3C},
    {14, 8,   Sides,        Sides,        0x1F7A8C, 0x2D5A8F},
    {14, 9,   Sides,        Sides,        0x7A2F4A, 0x2F6B3C},
    {15, 9,   Sides | Ends, Sides,        0x2C5F9E, 0x2D5A8F},
    {15, 10,  All,          Sides,        0x33507A, 0x2F6B3C},
    {16, 11,  All,          Sides | Ends, 0x2E7D5B, 0x285C35},
    {16, 12,  All,          All,          0x9E3B34, 0x285C35},
    {17, 14,  All,          All,          0x27324A, 0x2D5A8F},
    {18, 16,  All,          All,          0x4B3A8C, 0x285C35},
    {18, 20,  All,          All,          0x25407F, 0x1F2E4D},
};
// clang-format on

// Faces towards the sun are bright, the others in shade.
float shadeOf(Vec3 normal) { return .8f + .2f * dot(normal, unit({-.45f, .75f, -.5f})); }

Color times(Color color, float factor) { return color * Color{factor, factor, factor, 1}; }

}  // namespace

int Site::addNode(const String& name, int parent) {
    model.parts.push_back({name, parent});
    return int(model.parts.size()) - 1;
}

engine::Mesh& Site::addMesh(const String& name, const Ref<Material>& material, int parent) {
    model.parts[size_t(addNode(name, parent))].surface = int(model.surfaces.size());
    model.surfaces.push_back({.mesh = New<engine::Mesh>(), .materials = {int(model.materials.size())}});
    model.materials.push_back(material);
    return *model.surfaces.back().mesh;
}

Color Site::lit(Color color, float light) const {
    constexpr Color kSunlight = {1, 1, 1, 1}, kLamplight = {.8f, .82f, .92f, 1};
    return times(color, light) * (night ? kLamplight : kSunlight);
}

Ref<Material> materialOf(const char* shader, const Ref<engine::Texture>& picture) {
    auto made = New<Material>();
    made->shader = shader;
    made->twoSided = true;
    if (picture) made->SetTexture("_MainTex", picture);
    return made;
}

void addFace(engine::Mesh& to, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Color ad, Color bc) {
    auto corner = [](Vec3 place, Color color) { return engine::Mesh::Vertex{place}.paint(color); };
    to.addQuad(corner(a, ad), corner(b, bc), corner(c, bc), corner(d, ad));
}

void addBox(engine::Mesh& to, Vec3 low, Vec3 high, Color color) {
    // The corners a and d are at the foot of a wall, which is darker there.
    auto face = [&](Vec3 normal, Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
        bool isTop = normal.y > 0;
        float atFoot = isTop ? 1 : .85f;
        addFace(to, a, b, c, d, times(color, shadeOf(normal) * atFoot), times(color, shadeOf(normal)));
    };

    // Two walls across x, two across z, and the top. Nobody sees a box from below.
    for (float x : {low.x, high.x})
        face({x == low.x ? -1.f : 1.f, 0, 0}, {x, low.y, low.z}, {x, high.y, low.z}, {x, high.y, high.z}, {x, low.y, high.z});
    for (float z : {low.z, high.z})
        face({0, 0, z == low.z ? -1.f : 1.f}, {low.x, low.y, z}, {low.x, high.y, z}, {high.x, high.y, z}, {high.x, low.y, z});
    face({0, 1, 0}, {low.x, high.y, low.z}, {low.x, high.y, high.z}, high, {high.x, high.y, low.z});
}

void addPole(engine::Mesh& to, Vec3 from, Vec3 end, float radius, Color color, int sides) {
    Vec3 along = unit(end - from);
    Vec3 first = unit(cross(along, {.1f, .2f, 1}));  // some way across the pole; no pole here is parallel to {.1, .2, 1}
    constexpr float kShine = 1.08f;                  // a pole is a little brighter than walls and boxes
    auto corner = [&](Vec3 place, int i) {
        Vec3 normal = Quat::around(along, 360 * float(i) / float(sides)) * first;
        return engine::Mesh::Vertex{place + normal * radius}.paint(times(color, shadeOf(normal) * kShine));
    };
    for (int i = 0; i < sides; ++i) to.addQuad(corner(from, i), corner(end, i), corner(end, i + 1), corner(from, i + 1));
}

Vec2 onBoards(int board, Vec2 point) {
    // Each board keeps a margin within its quarter of the picture, so that its neighbours don't shine through.
    constexpr Vec2 kMargin = {.002f, .01f}, kSize = {.496f, .48f};
    Vec2 quarter = {float(board % 2) / 2, float(board / 2) / 2};
    return quarter + (kMargin + point * kSize);
}

static void pack(Packer& to, const Pictures& pictures, int stage, bool night) {
    // The game knows the smallest stadium as 100 by day and 101 by night, the next one as 200 and 201.
    int number = (stage + 1) * 100 + (night ? 1 : 0);
    String name = Format::text("bg_stg_{0:D5}", number);
    auto tiled = [&](const char* file, const std::string& bytes) {
        auto picture = to.picture(file, bytes);
        picture->repeats = true;
        return picture;
    };

    to.begin(name);
    Site site = {kGrades[stage], stage, night, {}};

    // The game looks for both by name: the whole stadium, and the light that shines the way "sun" looks.
    constexpr int kNoParent = -1;
    site.addNode("root", kNoParent);
    site.model.parts[size_t(site.addNode("sun"))].rotation = Quat::euler(night ? Vec3(58, 20, 0) : Vec3(48, 42, 0));

    auto grass = tiled("grass.jpg", pictures.grass);
    auto net = tiled("net.png", pictures.net);
    auto sky = tiled("sky.jpg", pictures.sky[night]);
    buildGround(site, grass, net);
    buildBowl(site, sky, to.picture("glow.png", pictures.glow));

    to.add(name, site.model);
    to.end();
}

}  // namespace stadium

void makeStadiums(const std::string& folder) {
    Packer packer(folder);
    stadium::Pictures pictures = stadium::paintPictures();
    for (int stage = 0; stage < int(std::size(stadium::kGrades)); ++stage)
        for (bool night : {false, true}) stadium::pack(packer, pictures, stage, night);
    stadium::packDressing(packer);
}

}  // namespace content
