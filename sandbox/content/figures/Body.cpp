// What all bodies have: bones, and meshes on them.
#include "sandbox/content/figures/Flesh.h"

namespace content {

Dresser::Dresser(const Body& body, engine::Model& model, const String& name) : flesh(trunk(body)), body(body), model(model) {
    flesh.add(neck(body)).add(arms(body)).add(legs(body)).add(shoes());
    model.parts.push_back({name});
    Vec3 size = body.female ? Vec3(.86f, .96f, .9f) : Vec3(1, 1, 1);  // women are slighter
    model.parts.push_back({.name = "bone", .parent = 0, .scale = size});

    mFirstBone = int(model.parts.size());
    int top = mFirstBone - 1;  // the part "bone", below which the first bone hangs
    for (auto& row : kSkeleton) {
        bool isFirst = row.parent < 0;
        Vec3 parent = isFirst ? Vec3() : restPlace(row.parent);
        model.parts.push_back({row.name, isFirst ? top : mFirstBone + row.parent, row.place - parent});
    }

    // All have heads of the same size.
    Vec3 skull = {kSkullSize.x / size.x, kSkullSize.y / size.y, kSkullSize.z / size.z};
    model.parts.push_back({.name = "Skull", .parent = mFirstBone + Head, .position = kSkullPlace, .scale = skull});

    model.parts.push_back({.name = "model", .parent = 0});
    mMeshParent = int(model.parts.size()) - 1;
}

int Dresser::addMaterial(const char* name, const char* shader, Color color) {
    auto made = New<Material>();
    made->name = name;
    made->shader = shader;
    made->SetColor("_BaseColor", color);
    model.materials.push_back(made);
    return int(model.materials.size()) - 1;
}

void Dresser::addMesh(const String& name, const Ref<engine::Mesh>& mesh, std::vector<int> materials) {
    engine::Model::Surface surface{.mesh = mesh, .materials = std::move(materials)};

    // A vertex is seen from each bone: its place on the body, less that of the bone.
    for (int i = 0; i < kBones; ++i) {
        surface.bones.push_back(mFirstBone + i);
        mesh->binds.push_back({{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, -restPlace(i)});
    }

    model.parts.push_back({.name = name, .parent = mMeshParent, .surface = int(model.surfaces.size())});
    model.surfaces.push_back(surface);
}

void Dresser::addHands(const char* form, int level, float thicker, int material) {
    constexpr float kFine[] = {.0085f, .016f, .026f};  // how large a mesh's faces are, from near to far
    constexpr int kParts = 1;                          // of the mesh: a hand has one material
    Region aroundWrist = {.low = {-.22f, -.22f, -.1f}, .high = {.22f, .08f, .12f}, .cell = kFine[level]};

    for (auto& s : kSides) {
        auto mesh = New<engine::Mesh>();
        Sculptor sculptor(*mesh, kParts);
        Clay clay = hand(s, thicker);
        sculptor.cover(clay, aroundWrist, {.uv = plain, .around = &clay});
        sculptor.finish();

        String name = Format::text(form, s.sign < 0 ? "l" : "r", level);
        model.parts.push_back({.name = name, .parent = mFirstBone + s.hand, .surface = int(model.surfaces.size())});
        model.surfaces.push_back({.mesh = mesh, .materials = {material}});
    }
}

Ref<engine::Model> makeBody(const Body& body, const String& name) {
    auto model = New<engine::Model>();
    Dresser dresser(body, *model, name);
    if (body.outfit == Outfit::Kit) dressForPitch(dresser);
    else dressForOffice(dresser);
    return model;
}

}  // namespace content
