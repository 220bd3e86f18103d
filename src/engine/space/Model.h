#pragma once

#include "engine/Bundle.h"
#include "engine/space/Particles.h"

namespace engine {

// A tree of named nodes with meshes, particles or trails on some of them.
class Model : public Object {
public:
    struct Part {  // a node
        String name;
        int parent = -1;  // always a part before this one
        Vec3 position;
        Quat rotation;
        Vec3 scale = {1, 1, 1};
        int surface = -1;  // -1: it shows nothing
    };
    struct Surface {  // what a part shows
        Ref<Mesh> mesh;
        std::vector<int> bones;  // the parts that move it
        std::vector<int> materials;
    };
    struct Emitter {
        int part, material;
        Emission emission;
    };
    struct Ribbon {  // a trail that moves with a part
        int part, material;
        float time;  // it ends where the part was so many seconds ago
        float startWidth, endWidth;
        Color startColor, endColor;
    };
    std::vector<Part> parts;
    std::vector<Surface> surfaces;
    std::vector<Ref<Material>> materials;
    std::vector<Emitter> emitters;
    std::vector<Ribbon> ribbons;

    Node* Instantiate(Node* parent = nullptr) const;  // returns the node of its first part; materials are copied

    static constexpr AssetKind kind = AssetKind::Model;
    // None when anything in it doesn't fit. `others` is its bundle, where the pictures of its materials lie.
    static Ref<Model> fromFile(std::string_view bytes, Bundle& others);
    static Ref<Model> standIn();  // for a model that can't be read
    std::string toFile() const;
};

}  // namespace engine
