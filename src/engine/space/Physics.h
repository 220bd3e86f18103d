// What lines and spheres meet on their way through the scene.
#pragma once

#include "engine/Node.h"

class BoxCollider : public Component {
public:
    Vec3 size = {1, 1, 1};  // around its node
    void CopyFrom(const Component& other) override { size = static_cast<const BoxCollider&>(other).size; }
};

namespace engine {

struct Bounds {
    Vec3 min, max;
    Vec3 center() const { return (min + max) * .5f; }
    bool contains(Vec3 point) const;
    void include(Vec3 point);
};

struct Hit {
    Node* node;
    Bounds bounds;  // the box around the collider, in the world
    float radius;   // 0 for a box
    float share;    // how much of the way lies before the hit
};

// All sphere and box colliders that a sphere touches on its way, nearest first. A box counts as its bounds.
std::vector<Hit> sphereCast(Vec3 from, Vec3 to, float radius, uint32_t layers = ~0u);

}  // namespace engine
