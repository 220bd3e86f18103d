#include "framework/ui/Manager.h"

#include "engine/ui/Canvas.h"

#include <algorithm>

namespace RORUR::Ui {
namespace {

struct Range {
    int min, max;
    int cur = min;
    void set(int order) { cur = std::clamp(order, min, max); }
};

// The sorting orders that each Layer has for its canvases.
constexpr Range kRanges[] = {
    {-32768, 32767},  // None
    {-1000, -1},      // BG
    {0, 999},         // UI
    {1000, 1999},     // Overlay
    {10000, 10999},   // System
    {20000, 20999},   // Debug
};

Handle<Node> gRoot;
String gGroupName;
std::vector<Handle<Group>> gGroups;
Range gLayers[std::size(kRanges)] = {kRanges[0], kRanges[1], kRanges[2], kRanges[3], kRanges[4], kRanges[5]};

Range& rangeOf(Layer layer) { return gLayers[int(layer)]; }

// Canvases that have no order of their own take that of the canvas around them, or the layer's next one.
bool sort(Node& made, const Canvas* around, int next) {
    bool ordered = false;
    for (Canvas* canvas : made.GetComponentsInChildren<Canvas>(Node::kWithInactive)) {
        if (canvas->sortingOrder() != 0) continue;
        canvas->SetSortingOrder(around ? around->sortingOrder() : next);
        ordered = true;
    }
    return ordered;
}

}  // namespace

void Manager::Initialize(Node* root) {
    if (gRoot) return;
    gRoot = root;
    std::copy(std::begin(kRanges), std::end(kRanges), gLayers);
}

void Manager::Terminate() { gRoot = nullptr; }
Node* Manager::Root() { return gRoot.get(); }
void Manager::BeginGroup(const String& name) { gGroupName = name; }
void Manager::EndGroup() { gGroupName = nullptr; }
int Manager::nextOrder(Layer layer) { return rangeOf(layer).cur; }

Component* Manager::create(const String& path, const engine::ComponentType& type, const Place& place) {
    Node* root = place.root ? place.root : gRoot.get();
    Component* view = engine::createFromTemplate(path, type, place.look, root);
    Node& made = view->node();
    if (!place.name.empty()) made.SetName(place.name);
    Canvas* around = root ? root->GetComponentInParent<Canvas>() : nullptr;
    int next = nextOrder(place.layer);
    bool ordered = place.layer != Layer::None && sort(made, around, next);

    Group* group = made.AddComponent<Group>();
    group->label = place.group.empty() ? gGroupName : place.group;
    if (ordered) {
        group->layer = place.layer;
        group->order = next;
        if (!around) rangeOf(place.layer).set(next + 1);
    }
    gGroups.push_back(group);
    return view;
}

void Group::OnDestroy() {
    std::erase_if(gGroups, [this](auto& group) { return group.get() == this; });
    if (layer == Layer::None) return;
    int largest = INT32_MIN;
    for (auto& group : gGroups)
        if (group && group->layer == layer) largest = std::max(largest, group->order);
    rangeOf(layer).set(largest == INT32_MIN ? largest : largest + 1);  // without any group left, the layer begins anew
}

void Manager::ClearGroup(const String& name) {
    for (size_t i = gGroups.size(); i--;)
        if (gGroups[i] && gGroups[i]->label == name) gGroups[i]->node().Destroy();
}

void Manager::Clear() {
    if (!gRoot) return;
    for (auto& child : gRoot->children()) child->Destroy();
}

}  // namespace RORUR::Ui
