#pragma once

#include "engine/space/Instances.h"

namespace InstanceRenderer {

// Draws many copies of one model in one call: a rigid one, a skinned one frozen in its pose, or each copy moving by itself.
class InstancingRenderer : public Component {
public:
    enum class Mode { None, Fixed, Bake, Skinning };
    int m_MaxInstances = 128;
    bool m_Animated = true;

    Mode mode() const { return mMode; }
    void SetBaseObject(const Node& base);
    void AddInstance(Vec3 position);  // the copy is drawn from the next SetActiveCount on; without room for it, nothing happens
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
