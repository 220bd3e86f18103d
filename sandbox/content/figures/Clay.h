#pragma once

#include "engine/space/Mesh.h"
#include "engine/space/Vectors.h"

#include <functional>

namespace content {

using engine::cross, engine::dot, engine::unit;
inline float ramp(float from, float to, float x) {  // from 0 to 1, soft at both ends
    float t = std::clamp((x - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

// A body that is put together from lumps which run into each other. It has no corners and faces, but tells how far any place is
// from its surface: the distance is negative inside.
class Clay {
public:
    struct Lump {
        enum Kind : uint8_t { Ball, Limb, Tube, Block, Side } kind;  // a Side fills all that lies on one side of a plane
        enum Effect : uint8_t { Add, Carve, Keep } effect = Add;     // Keep leaves only what lies in this shape
        int bone = 0;
        Vec3 a;              // a ball's or block's middle, a limb's or tube's first end, a place on a side's plane
        Vec3 b;              // a ball's radii, half a block's size, a limb's or tube's other end, the direction that a side fills
        float ra = 0;        // a limb's or tube's radius at `a`, a block's at its edges
        float rb = 0;        // a limb's or tube's radius at `b`
        float blend = .02f;  // how softly it meets what was there
        Quat turn;           // of a ball or block
        bool both = false;   // whether it is there on the left and on the right
        float flat = 1;      // the depth of a limb, as a share of its width
        float distance(Vec3 p) const;
        float atLeast(Vec3 p) const;  // a quick guess that is never too far
    };
    std::vector<Lump> lumps;
    std::function<float(Vec3 place, float distance)> relief;  // changes the distance at a place, for folds and strands

    // The lumps that follow hang on `bone`, and blend into the others over `blend` metres.
    Clay& on(int bone, float blend = .02f);
    Clay& ball(Vec3 middle, Vec3 radii, Vec3 turn = {});
    Clay& limb(Vec3 a, float ra, Vec3 b, float rb, float flat = 1);
    Clay& tube(Vec3 a, float ra, Vec3 b, float rb, float flat = 1);  // a limb that is cut off straight
    Clay& block(Vec3 middle, Vec3 half, float edge, Vec3 turn = {});
    Clay& end(Vec3 place, Vec3 way);                  // cuts the body off at a place: nothing of it goes on this way
    Clay& carve();                                    // takes away what the last shape fills
    Clay& keep();                                     // leaves only what the last shape fills
    Clay& onBothSides();                              // repeats the last shape, mirrored, on the other side of the body
    Clay& add(const Clay& other, float thicker = 0);  // all lumps of another body, thicker by these metres

    float at(Vec3 p) const;  // the distance to the surface, negative inside
    Vec3 normal(Vec3 p) const;
    Vec3 surface(Vec3 p) const;            // the place on its surface that is nearest
    float onBone(int bone, Vec3 p) const;  // how far `p` is from the lumps that hang on this bone

private:
    int mBone = 0;
    float mBlend = .02f;
};

// ---- Meshes

// The box in which the surface of a body is looked for.
struct Region {
    Vec3 low, high;
    float cell;  // the size of the mesh's faces
};

// How a surface becomes a part of a mesh: its piece of the picture, its bones and its shadows.
struct Dress {
    int part = 0;                                       // the part of the mesh, and so its material
    std::function<int(Vec3 place, Vec3 normal)> piece;  // which piece of the picture a face is cut from; -1 leaves it out
    std::function<Vec2(Vec3 place, int piece)> uv;      // for a sheet, `place` is {u, v, 0}
    const Clay* bones = nullptr;     // the shapes that say which bones move a place; without them, bone 0 moves all
    const Clay* around = nullptr;    // what throws a shadow on it
    float softness = .02f;           // metres in which one bone gives way to the next
    const Clay* hiddenIn = nullptr;  // faces that lie wholly in this shape are left out
};

// Turns bodies of clay, and sheets, into a mesh. finish() puts its parts one behind the other.
class Sculptor {
public:
    explicit Sculptor(engine::Mesh& mesh, int parts) : mMesh(mesh), mFaces(size_t(parts)) {}
    void cover(const Clay& clay, const Region& region, const Dress& dress);
    // A sheet of columns by rows that lies where `place` says, for u and v from 0 to 1; `hang` puts it on bones.
    using Hang = std::function<void(engine::Mesh::Vertex& vertex, float u, float v)>;
    void sheet(
        int columns, int rows, const std::function<Vec3(float u, float v)>& place, const Dress& dress, const Hang& hang = {});
    void finish();

private:
    uint32_t addVertex(Vec3 place, Vec3 normal, Vec2 uv, const Dress& dress);  // returns its number
    engine::Mesh& mMesh;
    std::vector<std::vector<uint32_t>> mFaces;
};

}  // namespace content
