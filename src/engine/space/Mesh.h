#pragma once

#include "engine/Matrix.h"
#include "engine/Node.h"
#include "engine/space/Material.h"

#include <vector>

namespace engine {

// A surface of triangles. What hangs on bones moves with up to four of them.
class Mesh : public Object {
public:
    struct Vertex {
        Vec3 place, normal;
        Vec2 uv;          // 0, 0 is the picture's lower left corner
        float light = 1;  // how much of the sky shines on it
        uint8_t bones[4] = {0, 0, 0, 0};
        uint8_t weights[4] = {255, 0, 0, 0};  // together they make 255
        uint8_t color[4] = {255, 255, 255, 255};
        Vertex& paint(Color with);
    };
    struct Part {                  // a part has a material of its own
        int first = 0, count = 0;  // counted in indices
    };
    static constexpr int kMostBones = 60;

    String name;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;  // clockwise as seen from the front
    std::vector<Part> parts;
    std::vector<Matrix> binds;  // for each bone: the mesh as seen from it when it was modelled
    float margin = 0;           // how far its shader moves vertices; without it, the mesh might count as out of sight

    void changed();  // call it after a change of the vertices or indices; it is cheap enough for every frame
    void clear();    // empties it, to be filled anew
    void addQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);  // appends to the last part
    Ref<Mesh> Copy() const;
    ~Mesh() override;  // in Surface.cpp: frees what the graphics card has of it

private:
    friend class Surface;
    unsigned mArray = 0;  // what the graphics card calls the mesh; 0 until it is first drawn, when it gets buffers as well
    unsigned mBuffers[2] = {};
    struct Box {  // around some of the vertices; its functions are in Surface.cpp
        Vec3 low, high;
        void add(Vec3 p);
        Vec3 corner(int number, float out) const;  // `out` makes the box larger on all sides
    };
    Vec3 mMiddle;             // the middle of all vertices, and how far they reach from there
    float mReach = -1;        // -1 when the mesh has changed since it was measured
    std::vector<Box> mBoxes;  // for each bone: around all that hangs on it
    bool mChanged = false;    // since the graphics card was given the vertices
};

}  // namespace engine

// Shows a mesh on its node, or on the bones that the mesh hangs on. Its functions are in Space.cpp.
class MeshRenderer : public Component {
public:
    Ref<engine::Mesh> mesh;
    Array<Ref<Material>> materials;  // one for each part; the last one serves all other parts, and none hides a part
    std::vector<Handle<Node>> bones;
    bool outlined = true;  // draws the outline, if its shader has one
    bool inWorld = false;  // its vertices lie in the world, not on its node
    bool isSeen = false;   // whether a camera saw it in the last frame that was drawn

    bool isSkinned() const { return !bones.empty(); }
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;
    void CopyLinks(const Component& other) override;  // if its bones are copied too, the copy uses those
};
