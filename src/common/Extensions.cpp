/*
 * Small helpers for searching texts, walking and placing nodes, and switching the layers a camera
 * sees. Both list functions share one depth-first walk, and both mask functions one layer bit.
 */
#include "common/Extensions.h"

#include "engine/space/Camera.h"

namespace RORUR::Common {

bool ContainsAny(std::string_view text, const Array<String>& patterns) {
    // find() gives null when no pattern occurs, so an empty list yields false.
    return patterns.find([&](const String& p) { return text.find(p) != text.npos; }) != nullptr;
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

Array<String> GetNamesInChildren(Node* node, bool recursively) {
    Array<String> names(0);
    // Even without recursion the whole tree is walked, and the parent test then keeps the direct
    // children.
    for (Node* one : GetChildListRecursively(node))
        if (one != node && (recursively || one->parent() == node)) names.add(one->name());
    return names;
}

void ResetLocalTransform(Node* node) {
    if (!node) return;
    node->SetLocalPosition({});
    node->SetLocalRotation({});
    node->SetLocalScale({1, 1, 1});
}

void SetLocalTransform(Node* node, const Node& other) {
    if (!node) return;
    node->SetLocalPosition(other.localPosition());
    node->SetLocalRotation(other.localRotation());
    node->SetLocalScale(other.localScale());
}

// 0 when there is no such layer.
static uint32_t layerBit(int layer) { return layer >= 0 && layer < 32 ? 1u << layer : 0; }

bool IsCullingMaskEnable(const Camera& camera, int layer) { return (camera.layers & layerBit(layer)) != 0; }

void SetCullingMask(Camera& camera, int layer, bool enable) {
    // Layer 3 is the bit 8. Layer 32 gives 0, so both branches leave the mask alone.
    if (enable) camera.layers |= layerBit(layer);
    else camera.layers &= ~layerBit(layer);
}

}  // namespace RORUR::Common
