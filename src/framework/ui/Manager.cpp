#include "framework/ui/Manager.h"

#include "engine/ui/Canvas.h"

#include <algorithm>
#include <array>

namespace RORUR::Ui {
namespace {

struct Range {
    int min, max;
    int cur = min;  // the order that is given next
    void set(int order) { cur = std::clamp(order, min, max); }
};

// The sorting orders that each Layer has for its canvases.
constexpr std::array<Range, 6> kRanges = {{
    {-32768, 32767},  // None
    {-1000, -1},      // BG
    {0, 999},         // UI
    {1000, 1999},     // Overlay
    {10000, 10999},   // System
    {20000, 20999},   // Debug
}};

Handle<Node> gRoot;
String gGroupName;
std::vector<Handle<Group>> gGroups;
std::array<Range, 6> gLayers = kRanges;

Range& rangeOf(Layer layer) { return gLayers[size_t(layer)]; }

// Canvases that have no order yet get that of the canvas around them, or else `next`. Returns whether there were any.
bool giveOrder(Node& made, const Canvas* around, int next) {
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
    gLayers = kRanges;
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
    bool ordered = false;
    if (place.layer != Layer::None) ordered = giveOrder(made, around, next);

    Group* group = made.AddComponent<Group>();
    group->label = place.group.empty() ? gGroupName : place.group;
    if (ordered) {
        group->layer = place.layer;
        group->order = next;                              // also when its canvases share the order of the one around them
        if (!around) rangeOf(place.layer).set(next + 1);  // within another canvas, nobody has taken `next`
    }
    gGroups.push_back(group);
    return view;
}

void Group::OnDestroy() {
    std::erase_if(gGroups, [this](auto& group) { return group.get() == this; });
    if (layer == Layer::None) return;
    int next = INT32_MIN;
    for (auto& group : gGroups)
        if (group && group->layer == layer) next = std::max(next, group->order + 1);
    rangeOf(layer).set(next);  // its first order when no group is left in it
}

void Manager::ClearGroup(const String& name) {
    // What was made last ends first, and screens may rely on that.
    for (size_t i = gGroups.size(); i-- > 0;)
        if (gGroups[i] && gGroups[i]->label == name) gGroups[i]->node().Destroy();
}

void Manager::Clear() {
    if (!gRoot) return;
    for (auto& child : gRoot->children()) child->Destroy();
}

}  // namespace RORUR::Ui
