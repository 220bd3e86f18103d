#include "sandbox/content/figures/Sitter.h"

#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/figures/Flesh.h"
#include "sandbox/content/figures/Stance.h"

#include <map>

namespace content {
namespace {

using engine::Mesh, engine::Model;

constexpr Vec2 kMiddle = {0, 1.625f};  // of the picture; metres above the feet
constexpr float kHeight = .45f;        // metres that it shows: the head, and a shirt's collar
constexpr Color kClear = {0, 0, 0, 0};

// Models are made here only to be drawn: they need no names, and are painted without textures.
constexpr const char* kNoName = "";
constexpr auto kNoTexture = nullptr;

// Where a bone is when somebody stands with hanging arms.
Matrix standing(int bone) {
    static const engine::BonePose pose = solve(stanceOf(Shape::Stand));
    auto key = skeleton().placeOf(pose, bone);
    return Matrix::of(key.position, key.rotation, {1, 1, 1});
}

// The mesh as its bones shape it when somebody stands with hanging arms.
Ref<Mesh> posed(const Mesh& mesh) {
    auto made = mesh.Copy();
    for (auto& vertex : made->vertices) {
        Vec3 place, normal;
        for (int i = 0; i < 4; ++i) {
            if (!vertex.weights[i]) continue;
            float weight = float(vertex.weights[i]) / 255;
            Matrix bone = standing(vertex.bones[i]);
            // at() tells where the bone was when the mesh was modelled, with the arms away from the body.
            Vec3 fromBone = vertex.place - restPlace(vertex.bones[i]);
            place = place + bone * fromBone * weight;
            normal = normal + bone.direction(vertex.normal) * weight;
        }

        vertex.place = place;
        vertex.normal = unit(normal);
    }
    return made;
}

// A face, hair or glasses, which are modelled as seen from the skull, in their place on the body.
Ref<Mesh> onHead(const Mesh& mesh) {
    static const Matrix skull = standing(Head) * Matrix::of(kSkullPlace, {}, kSkullSize);
    // Where a surface is stretched, its normals turn the other way.
    static const Matrix normals = standing(Head) * Matrix::of({}, {}, {1 / kSkullSize.x, 1 / kSkullSize.y, 1 / kSkullSize.z});
    auto made = mesh.Copy();
    for (auto& vertex : made->vertices) {
        vertex.place = skull * vertex.place;
        vertex.normal = unit(normals.direction(vertex.normal));
    }
    return made;
}

// ---- Models that many people share. Each is made when it is first asked for, and kept.

struct Dressed {
    Ref<Model> model;
    Ref<Mesh> mesh;
    std::vector<int> materials;  // which one of the model each part of the mesh has
};

const Dressed& bodyIn(Outfit outfit) {
    static std::map<Outfit, Dressed> all;
    Dressed& body = all[outfit];
    if (body.model) return body;
    body.model = makeBody(outfit == Outfit::Kit ? Body() : kManager, kNoName);
    // The levels of detail go from near to far, so the first one is the finest.
    auto finest =
        std::ranges::find_if(body.model->parts, [](auto& part) { return part.surface >= 0 && part.name.startsWith("body"); });
    auto& surface = body.model->surfaces[size_t(finest->surface)];
    body.mesh = posed(*surface.mesh);
    body.materials = surface.materials;
    return body;
}

struct PaintedFace {
    Picture picture;
    Ref<Mesh> mesh;
};

const PaintedFace& paintedFace(int id) {
    static std::map<int, PaintedFace> all;
    auto known = all.find(id);
    if (known != all.end()) return known->second;

    Face face = faceOf(id);
    Brush brush(512, 512);
    paintFace(brush, face);
    constexpr int kLevels = 1;
    auto model = makeFace(face, kNoName, kNoTexture, kLevels);
    PaintedFace made = {Picture(brush), onHead(*model->surfaces[0].mesh)};
    return all.emplace(id, std::move(made)).first->second;
}

const Ref<Mesh>& hairOf(int style) {
    static std::map<int, Ref<Mesh>> all;
    Ref<Mesh>& hair = all[style];
    if (!hair)
        hair = onHead(*makeHair(style - 1, kNoName, kNoTexture, HairOf::Closeup)->surfaces[0].mesh);  // makeHair counts from 0
    return hair;
}

Portrait::Paint strandsIn(Color hair) {
    static const Picture strands = [] {
        Brush brush(512, 256);
        paintStrands(brush);
        return Picture(brush);
    }();
    return [hair](Vec2 uv) { return strandColor(hair, strands.at(uv)); };
}

const Ref<Mesh>& accessoryOf(Accessory which) {
    static std::map<Accessory, Ref<Mesh>> all;
    Ref<Mesh>& made = all[which];
    if (!made) made = onHead(*makeAccessory(which, kNoName)->surfaces[0].mesh);
    return made;
}

Portrait::Paint plainly(Color color) {
    return [color](Vec2) { return color; };
}

void addBody(Portrait& to, Outfit outfit, Color skin, const Portrait::Paint& shirt) {
    auto& body = bodyIn(outfit);
    for (int part = 0; int number : body.materials) {
        auto& material = *body.model->materials[size_t(number)];
        if (material.shader == "Palvo/Skin") to.add(*body.mesh, Portrait::kSkin, plainly(skin), part);
        else if (outfit == Outfit::Kit) to.add(*body.mesh, Portrait::kCloth, shirt, part);
        else to.add(*body.mesh, Portrait::kCloth, plainly(material.GetColor("_BaseColor")), part);
        ++part;
    }
}

void addAccessory(Portrait& to, const Mesh& mesh, Accessory which) {
    if (which == Glasses) to.add(mesh, Portrait::kFrame, plainly(Color::hex(0x22252C)));
    else to.add(mesh, Portrait::kCloth, plainly(Color::hex(0xF4F4F2)));
}

}  // namespace

void portray(const Sitter& sitter, Brush& brush) {
    // All who have the same skin and clothes share a body, which is drawn only once.
    static std::map<std::pair<Outfit, int>, Portrait> bodies;
    int skin = faceOf(sitter.face).skin;
    auto [body, isNew] = bodies.try_emplace({sitter.outfit, skin}, kMiddle, kHeight);
    if (isNew) addBody(body->second, sitter.outfit, skinColor(skin), plainly({1, 1, 1, 1}));

    Portrait portrait = body->second;  // a copy: the others who share this body have heads of their own
    auto& face = paintedFace(sitter.face);
    portrait.add(*face.mesh, Portrait::kSkin, [&](Vec2 uv) { return face.picture.at(uv); });
    if (sitter.hair) portrait.add(*hairOf(sitter.hair), Portrait::kHair, strandsIn(sitter.hairColor));
    if (sitter.accessory) addAccessory(portrait, *accessoryOf(sitter.accessory), sitter.accessory);
    portrait.drawOn(brush);
}

void portrayDummy(int hair, Accessory accessory, Brush& brush) {
    // In place of kMiddle and kHeight: this head stands on no body, and nothing but it is seen.
    constexpr Vec2 kHeadMiddle = {0, .112f};
    constexpr float kHeadHeight = .31f;
    static const auto head = makePhotoHead();
    Portrait portrait(kHeadMiddle, kHeadHeight);
    portrait.add(*head->surfaces[0].mesh, Portrait::kSkin, plainly(Color::hex(0xE8C4A4)));
    if (hair) {
        auto model = makeHair(hair - 1, kNoName, kNoTexture, HairOf::Photo);
        portrait.add(*model->surfaces[0].mesh, Portrait::kHair, strandsIn(Color::hex(0x4A3020)));
    }
    if (accessory) addAccessory(portrait, *makeAccessory(accessory, kNoName)->surfaces[0].mesh, accessory);
    portrait.drawOn(brush);
}

void portrayShirt(const Portrait::Paint& pattern, Brush& brush) {
    Portrait portrait(kMiddle, kHeight);
    addBody(portrait, Outfit::Kit, kClear, pattern);  // the skin isn't seen, but hides what lies behind it
    portrait.drawOn(brush);
}

}  // namespace content
