// Cloth that spheres push about, such as a goal's net.
#pragma once

#include "engine/space/Mesh.h"

// A ball that cloth keeps away from, and that lines in space meet (Physics.h).
class SphereCollider : public Component {
public:
    float radius = .5f;  // metres, whatever its node's scale
    void CopyFrom(const Component& other) override { radius = static_cast<const SphereCollider&>(other).radius; }
};

// Moves the vertices of its node's mesh as Verlet points; a vertex's `light` says how free it is, and 0 pins it.
// While it is switched off the mesh is at rest and costs nothing.
class Cloth : public Component {
public:
    // The cloth keeps away from the first sphere and, if there is a second one, from the whole way between them. So a fast ball
    // doesn't jump through: the second sphere is where the ball was in the last frame.
    struct Pair {
        Handle<SphereCollider> first, second;
    };
    std::vector<Pair> sphereColliders;
    float thickness = .3f;  // how far it stays away from a collider, which could slip between its points otherwise

    float largestOffset() const;  // how far any point is from where it rests, in metres

    void OnEnable() override;
    void OnDisable() override;
    void OnFixedFrame() override;
    void OnLateFrame() override;

private:
    struct Point {
        Vec3 rest, place, before;
        float freedom;
    };
    struct Thread {
        uint32_t a, b;
        float length;
    };
    void weave();
    void pull();
    void collide(Vec3 from, Vec3 to, float radius);

    Ref<engine::Mesh> mMesh;
    std::vector<Point> mPoints;
    std::vector<Thread> mThreads;
};
