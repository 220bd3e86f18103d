/*
 * Draws copies of a model from one list of matrices, which is refilled in every late frame.
 * SetBaseObject() chooses the mode: a copy needs either one matrix for its position, or one for
 * each bone, read from a hidden clone. AddInstance() only stores a copy; SetActiveCount() then
 * decides how many are drawn, from the first on. When skinning, mPositions and mAnimTrees share
 * their indices.
 */
#include "tools/benchmark/InstancingRenderer.h"

#include "tools/benchmark/Resources.h"

namespace InstanceRenderer {
namespace {

// Leads a vertex that hangs on this bone from where it was modelled to where the bone has taken it.
Matrix skinOf(const MeshRenderer& renderer, size_t bone) { return renderer.bones[bone]->world() * renderer.mesh->binds[bone]; }

// The mesh in the pose that its bones have now. The copy hangs on no bones.
Ref<engine::Mesh> bake(const MeshRenderer& renderer) {
    // Works on a copy, since other renderers may use the source mesh.
    auto baked = renderer.mesh->Copy();
    for (auto& vertex : baked->vertices) {
        Vec3 place = {0, 0, 0}, normal = {0, 0, 0};
        for (int i = 0; i < 4; ++i) {
            Matrix skin = skinOf(renderer, vertex.bones[i]);
            // Weights are bytes: 128 and 127 become about .502 and .498, together 1. With a
            // smaller sum, the vertex would be drawn towards the origin.
            float weight = vertex.weights[i] / 255.f;
            place = place + skin * vertex.place * weight;
            normal = normal + skin.direction(vertex.normal) * weight;
        }
        vertex.place = place;
        vertex.normal = normal;
    }
    baked->binds.clear();
    return baked;
}

}  // namespace

// If the node has no mesh, the former model and its copies stay untouched.
void InstancingRenderer::SetBaseObject(Node& base) {
    auto* source = base.GetComponentInChildren<MeshRenderer>(Node::kWithInactive);
    if (!source || !source->mesh) return;

    auto positions = mPositions;  // kept, since the copies that are there take the new model
    Clear();

    mBaseObject = &base;
    Mode withBones = m_Animated ? Mode::Skinning : Mode::Bake;
    // Must be set before the loop below, because AddInstance() makes a clone only when skinning.
    mMode = source->isSkinned() ? withBones : Mode::Fixed;

    mRenderer = Node::Create("InstancedMesh", &node())->AddComponent<Instances>();
    mRenderer->mesh = mMode == Mode::Bake ? bake(*source) : source->mesh;
    mRenderer->materials = source->materials.copy();

    for (Vec3 position : positions) AddInstance(position);
    // Clear() has set the count to 0. Now all stored copies are shown, including those that were
    // inactive before.
    SetActiveCount(int(positions.size()));
}

void InstancingRenderer::AddInstance(Vec3 position) {
    if (int(mPositions.size()) >= m_MaxInstances) return;
    mPositions.push_back(position);
    if (mMode == Mode::Skinning) createAnimTree(position);
}

void InstancingRenderer::createAnimTree(Vec3 position) {
    mAnimTrees.push_back(RORUR::Benchmark::cloneModel(*mBaseObject, node(), position).GetComponentInChildren<MeshRenderer>());
    mAnimTrees.back()->SetEnabled(false);
}

// Children must go at once: with a delayed removal, child(0) would stay the same and the loop
// wouldn't end.
void InstancingRenderer::Clear() {
    while (Node* child = node().child(0)) child->DestroyNow();
    mMode = Mode::None;
    mPositions.clear();
    mAnimTrees.clear();
    mRenderCount = 0;
}

void InstancingRenderer::OnLateFrame() {
    if (!mRenderer) return;
    auto& matrices = mRenderer->matrices;
    matrices.clear();
    for (size_t copy = 0; copy < size_t(mRenderCount); ++copy) {
        if (mMode != Mode::Skinning) {
            matrices.push_back({.origin = mPositions[copy]});
            continue;
        }
        // The bones of one copy lie side by side: 3 copies with 20 bones give 60 matrices, and the
        // second copy starts at index 20.
        for (size_t bone = 0; bone < mRenderer->mesh->binds.size(); ++bone) matrices.push_back(skinOf(*mAnimTrees[copy], bone));
    }
    mRenderer->SetEnabled(mRenderCount > 0);
}

}  // namespace InstanceRenderer
