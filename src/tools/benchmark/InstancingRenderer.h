#pragma once

#include "engine/space/Instances.h"

namespace InstanceRenderer {

// Draws many copies of one model in one call.
class InstancingRenderer : public Component {
public:
    // Without a model; a model without bones; one with bones, frozen in its pose; one whose copies each move by themselves.
    enum class Mode { None, Fixed, Bake, Skinning };
    int m_MaxInstances = 128;
    bool m_Animated = true;  // whether the next model with bones moves

    Mode mode() const { return mMode; }
    void SetBaseObject(Node& base);
    void AddInstance(Vec3 position);  // drawn from the next SetActiveCount on; does nothing when there are m_MaxInstances
    void SetActiveCount(int active) { mRenderCount = std::clamp(active, 0, int(mPositions.size())); }
    void Clear();

    void OnLateFrame() override;

private:
    void createAnimTree(Vec3 position);

    Mode mMode = Mode::None;
    Handle<Node> mBaseObject;
    Handle<Instances> mRenderer;
    std::vector<Vec3> mPositions;
    std::vector<Handle<MeshRenderer>> mAnimTrees;  // each moves the bones of one copy, and is not seen itself
    int mRenderCount = 0;
};

}  // namespace InstanceRenderer
