#pragma once

#include "engine/Array.h"
#include "engine/Node.h"

class Camera;

namespace RORUR::Common {

// Adds what is not in the list yet, and returns whether it did. None is refused.
template <class T>
bool AddSafely(Array<T>& list, const T& value) {
    constexpr bool kMayBeNone = !std::is_arithmetic_v<T> && !std::is_enum_v<T>;
    if constexpr (kMayBeNone)
        if (!value) return false;
    if (list.contains(value)) return false;
    list.add(value);
    return true;
}

template <class T>
void AddRangeSafely(Array<T>& list, const Array<T>& values) {
    for (auto& value : values) AddSafely(list, value);
}

bool ContainsAny(std::string_view text, const Array<String>& patterns);

// The node itself and all below it, each before its children.
std::vector<Node*> GetChildListRecursively(Node* node);
Array<String> GetNamesInChildren(Node* node, bool recursively = false);
void ResetLocalTransform(Node* node);
void SetLocalTransform(Node* node, const Node& other);  // gives it the place, turn and scale of the other

// Whether a camera sees a layer of nodes. Nothing changes when there is no such layer.
bool IsCullingMaskEnable(const Camera& camera, int layer);
void SetCullingMask(Camera& camera, int layer, bool enable);

}  // namespace RORUR::Common
