#include "common/Extensions.h"

#include "engine/space/Camera.h"

namespace RORUR::Common {

bool ContainsAny(std::string_view text, const Array<String>& patterns) {
    return patterns.find([&](const String& p) { return text.find(p) != text.npos; });
}

static void collect(Node& node, std::vector<Node*>& all) {
    all.push_back(&node);
    for (auto& child : node.children()) collect(*child, all);
}

std::vector<Node*> GetChildListRecursively(Node* node) {
    std::vector<Node*> all;
    if (node) collect(*node, all);
    return all;
}

void ResetLocalTransform(Node* node) {
    if (!node) return;
    node->SetLocalPosition({});
    node->SetLocalRotation({});
    node->SetLocalScale({1, 1, 1});
}

bool IsCullingMaskEnable(const Camera& camera, int layer) { return layer >= 0 && layer < 32 && camera.layers >> layer & 1; }

void SetCullingMask(Camera& camera, int layer, bool enable) {
    if (layer >= 0 && layer < 32) camera.layers = (camera.layers & ~(1u << layer)) | uint32_t(enable) << layer;
}

}  // namespace RORUR::Common
