/*
 * Fills and copies meshes on the processor's side, and marks them so that their reach is measured
 * and their vertices are handed over anew.
 */
#include "engine/space/Mesh.h"

#include <algorithm>

namespace engine {

Mesh::Vertex& Mesh::Vertex::paint(Color with) {
    const float shares[] = {with.r, with.g, with.b, with.a};
    for (int i = 0; i < 4; ++i) color[i] = uint8_t(std::clamp(shares[i], 0.f, 1.f) * 255 + .5f);
    return *this;
}

void Mesh::changed() {
    mReach = -1;
    mChanged = true;
}

void Mesh::clear() {
    vertices.clear();
    indices.clear();
    parts.clear();
    changed();
}

// Two triangles share the diagonal from a to c: with 4 vertices already there, the indices are 4,
// 5, 6 and 4, 6, 7. Calling changed() is left to the caller.
void Mesh::addQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    if (parts.empty()) parts.push_back({int(indices.size()), 0});
    auto first = uint32_t(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    parts.back().count += 6;
}

Ref<Mesh> Mesh::Copy() const {
    auto made = New<Mesh>(*this);
    made->mArray = 0;  // the copy gets buffers of its own
    return made;
}

}  // namespace engine
