#pragma once

#include "engine/Draw.h"
#include "engine/Map.h"
#include "engine/Matrix.h"
#include "engine/Node.h"

#include <vector>

namespace engine {

// A surface of triangles. What hangs on bones moves with up to four of them.
class Mesh : public Object {
public:
    struct Vertex {
        Vec3 place, normal;
        Vec2 uv;                                   // 0, 0 is the picture's lower left corner
        uint8_t bones[4] = {0, 0, 0, 0};
        uint8_t weights[4] = {255, 0, 0, 0};       // 255 in all
    };
    struct Part {                                  // has a material of its own
        int first = 0, count = 0;                  // indices
    };
    static constexpr int kMostBones = 60;

    String name;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;                 // clockwise as seen from the front
    std::vector<Part> parts;
    std::vector<Matrix> binds;                     // for each bone: the mesh as seen from it when it was modelled

    ~Mesh() override;

private:
    friend class Space;
    unsigned mArray = 0, mBuffers[2] = {};
};

}  // namespace engine

// How a surface looks: values by name. Names without a value have a neutral one.
//   shader      "lit", "unlit"
//   colours     _Color; _Color1 to _Color3 tint where the mask's red, green and blue say
//   textures    _MainTex, _MaskTex
class Material : public Object {
public:
    String name, shader = "lit";
    bool transparent = false;

    Color GetColor(const String& name) const { return mColors.get(name, {}); }
    void SetColor(const String& name, Color color) { mColors[name] = color; }
    Ref<engine::Texture> GetTexture(const String& name) const { return mTextures.get(name); }
    void SetTexture(const String& name, const Ref<engine::Texture>& texture) { mTextures[name] = texture; }
    Ref<Material> Copy() const;                    // with values of its own

private:
    Map<String, Color> mColors;
    Map<String, Ref<engine::Texture>> mTextures;
};

// Shows a mesh on its node, or on the bones that the mesh hangs on.
class MeshRenderer : public Component {
public:
    Ref<engine::Mesh> mesh;
    Array<Ref<Material>> materials;                // one for each part; the last one serves the others
    std::vector<Handle<Node>> bones;

    void OnEnable() override;
    void OnDisable() override;
};
