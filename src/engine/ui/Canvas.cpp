/*
 * Draws the enabled canvases and finds the nodes under a finger. Both take the canvases from
 * all(), sorted back to front, and walk down each tree by the same rules for transforms and for
 * children with their own order, so touch follows the order of drawing. The window's size sets the
 * scale and the size of both root nodes.
 */
#include "engine/ui/Canvas.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

#include <algorithm>

using engine::DrawList, engine::Visual;

WIDGET(Canvas)

namespace {

std::vector<Canvas*> gCanvases;  // those that are seen
float gPixelsPerUnit = 1;

// Drops depth: a node turned by 60 degrees about its y axis has an x axis of 0.5, 0 and is drawn
// half as wide.
Affine flattened(const Matrix& m) { return {m.x.xy(), m.y.xy(), m.origin.xy()}; }

template <class F>
void forEachVisual(const Node& node, F f) {
    for (auto& c : node.components())
        if (c->isVisual() && c->running()) f(static_cast<const Visual&>(*c));
}

bool hasOwnOrder(const Node& node) {
    bool found = false;
    forEachVisual(node, [&](const Visual& v) { found = found || v.HasOwnOrder(); });
    return found;
}

float alphaOf(const Node& node) {
    float alpha = 1;
    forEachVisual(node, [&](const Visual& v) { alpha *= v.alpha(); });
    return alpha;
}

// A node's own visuals draw before its children, which therefore lie on top. End() waits for the
// children, so what Begin() sets up can span the subtree. Each push needs its pop, or siblings
// would inherit this node's transform and alpha.
void drawTree(const Node& node, DrawList& list) {
    list.pushTransform(flattened(node.local()));
    list.pushAlpha(alphaOf(node));
    forEachVisual(node, [&](const Visual& v) { v.Begin(list); });
    forEachVisual(node, [&](const Visual& v) { v.Draw(list); });
    for (auto& child : node.children())
        if (child->activeInHierarchy() && !hasOwnOrder(*child)) drawTree(*child, list);
    forEachVisual(node, [&](const Visual& v) { v.End(list); });
    list.popAlpha();
    list.popTransform();
}

// Adds all that would stop a finger there. What is drawn last comes last. Where a component's CanBeTouched() says no, fingers
// reach neither its node nor what lies below it. One that Catches() a finger stops it.
void hitTree(const Node& node, Vec2 point, std::vector<Handle<Node>>& hits) {
    // The point arrives in the parent's coordinates, and each level takes it into its own before
    // passing it on.
    point = (node.local().inverse() * Vec3(point)).xy();
    bool reached = true, caught = false;
    forEachVisual(node, [&](const Visual& v) { reached = reached && v.CanBeTouched(point); });
    if (!reached) return;
    forEachVisual(node, [&](const Visual& v) { caught = caught || v.Catches(point); });
    // Added before the children, which are drawn over it; hits() reverses the whole list at the
    // end.
    if (caught) hits.emplace_back(const_cast<Node*>(&node));
    for (auto& child : node.children())
        if (child->activeInHierarchy() && !hasOwnOrder(*child)) hitTree(*child, point, hits);
}

// Where a node stands in its tree, root first.
std::vector<int> pathOf(const Node& node) {
    std::vector<int> path;
    for (const Node* n = &node; n; n = n->parent()) path.insert(path.begin(), n->siblingIndex());
    return path;
}

}  // namespace

Vec2 Canvas::screen() {
    Rect all = Node::SceneRoot()->rect();
    return {all.width, all.height};
}

float Canvas::pixelsPerUnit() { return gPixelsPerUnit; }

void Canvas::SetWindow(Vec2 pixels) {
    // The smaller scale wins, so at least kUsual fits in both directions: a window of 2 kUsual.x
    // by 3 kUsual.y gives 2, and the roots become kUsual.x by 1.5 kUsual.y.
    gPixelsPerUnit = std::min(pixels.x / kUsual.x, pixels.y / kUsual.y);
    Node::SceneRoot()->SetSizeDelta(pixels * (1 / gPixelsPerUnit));
    Node::KeptRoot()->SetSizeDelta(pixels * (1 / gPixelsPerUnit));
    for (Canvas* canvas : gCanvases) engine::Layout::changed(canvas->node());
}

void Canvas::OnEnable() { gCanvases.push_back(this); }
void Canvas::OnDisable() { std::erase(gCanvases, this); }

void Canvas::CopyFrom(const Component& other) {
    auto& from = static_cast<const Canvas&>(other);
    mOrder = from.mOrder;
    mCatchesRays = from.mCatchesRays;
}

std::vector<Canvas*> Canvas::all() {
    std::vector<std::pair<std::vector<int>, Canvas*>> paths;
    for (Canvas* canvas : gCanvases) {
        auto path = pathOf(canvas->node());
        path.insert(path.begin(), canvas->mOrder);  // the order counts first; among equals, the place in the tree
        paths.emplace_back(std::move(path), canvas);
    }
    // Paths compare number by number, and a shorter one comes before those it begins: with order
    // 0, path 0, 2 precedes its descendant 0, 2, 1, while order 1 at 0, 0 follows both.
    std::sort(paths.begin(), paths.end());
    std::vector<Canvas*> canvases;
    for (auto& [path, canvas] : paths) canvases.push_back(canvas);
    return canvases;
}

void Canvas::draw(DrawList& list) {
    engine::Layout::settle();
    for (Canvas* canvas : all()) {
        const Node* parent = canvas->node().parent();
        float alpha = 1;
        // drawTree() starts at the canvas, so the alpha of its ancestors is gathered here: two at
        // 0.5 give 0.25.
        for (const Node* n = parent; n; n = n->parent()) alpha *= alphaOf(*n);

        if (parent) list.pushTransform(flattened(parent->world()));
        list.pushAlpha(alpha);
        drawTree(canvas->node(), list);
        list.popAlpha();
        if (parent) list.popTransform();
    }
}

// Draws the node as if all above it were fully seen.
void Canvas::draw(DrawList& list, const Node& only) {
    engine::Layout::settle();
    list.pushTransform(only.parent() ? flattened(only.parent()->world()) : Affine());
    drawTree(only, list);
    list.popTransform();
}

std::vector<Handle<Node>> Canvas::hits(Vec2 point) {
    std::vector<Handle<Node>> found;
    for (Canvas* canvas : all()) {
        if (!canvas->mCatchesRays) continue;

        // Above the canvas, only groups can keep fingers away.
        const Node* parent = canvas->node().parent();
        bool reached = true;
        for (const Node* n = parent; n; n = n->parent()) {
            auto* group = n->GetComponent<GroupAlpha>();
            if (!group || !group->running()) continue;
            if (!group->CanBeTouched({})) reached = false;  // for a group, all points are alike
        }
        if (!reached) continue;

        // hitTree() applies the canvas node's local transform itself, so the point is taken only
        // as far as the parent.
        Vec2 inParent = parent ? (parent->world().inverse() * Vec3(point)).xy() : point;
        hitTree(canvas->node(), inParent, found);
    }

    std::reverse(found.begin(), found.end());
    return found;
}
