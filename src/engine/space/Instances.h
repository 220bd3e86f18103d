#pragma once

#include "engine/space/Mesh.h"

// Shows its mesh many times with one draw call a part.
class Instances : public MeshRenderer {
public:
    std::vector<Matrix> matrices;  // in the world: for each copy one, or one for each bone of the mesh
    int matricesPerCopy() const { return std::max(int(mesh->binds.size()), 1); }
    int count() const { return int(matrices.size()) / matricesPerCopy(); }
};
