#include "engine/ui/Layout.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

#include <algorithm>

WIDGET(LayoutElement)
WIDGET(ContentSizeFitter)
WIDGET(VerticalLayoutGroup)
WIDGET(HorizontalLayoutGroup)
WIDGET(FlowLayoutGroup)

namespace engine {
namespace {

constexpr float kMargin = 40;  // around what must not fill its parent
constexpr float kBoundless = 1e6f;

std::vector<Handle<Node>> gWaiting;

// What the components of a node want together: each value comes from the last one that has it.
void take(Extent& all, const Extent& more) {
    if (more.min >= 0) all.min = more.min;
    if (more.preferred >= 0) all.preferred = more.preferred;
    if (more.flexible >= 0) all.flexible = more.flexible;
}

template <class F>
void forEachVisual(const Node& node, F f) {
    for (auto& c : node.components())
        if (c->isVisual() && c->running()) f(static_cast<Visual&>(*c));
}

bool arranges(const Node& node) {
    bool found = false;
    forEachVisual(node, [&](Visual& v) { found = found || v.Arranges(); });
    return found;
}

}  // namespace

void Layout::queue(Node& node) {
    if (std::exchange(node.mUnsettled, true)) return;
    gWaiting.push_back(&node);
    sWaiting = true;
}

// The room that something gets depends on all around it, up to where a place is fixed.
void Layout::changed(Node& node) {
    Node* top = &node;
    while (top->mParent && arranges(*top->mParent)) top = top->mParent;
    bool isPlacedByParent = top != &node;
    if (isPlacedByParent || arranges(node)) queue(*top);

    // The content of a dialog can be scrolled. Its viewport arranges nothing, so the loop has ended there. But the dialog is as
    // high as its content, and so changes as well.
    auto* fitter = top->GetComponent<ContentSizeFitter>();
    Node* viewport = fitter && fitter->fillsParent ? top->mParent : nullptr;
    if (viewport && viewport->mParent) changed(*viewport->mParent);
}

void Layout::resized(Node& node) {
    changed(node);
    queue(node);  // even if it arranges nothing: what lies in it may be as wide as the node
}

void Layout::run() {
    sBusy = true;  // whoever reads a place meanwhile gets it as it is, and starts no second run
    while (!gWaiting.empty()) {
        auto waiting = std::exchange(gWaiting, {});
        for (auto& node : waiting) {
            if (!node) continue;
            node->mUnsettled = false;
            if (node->activeInHierarchy()) guarded([&] { arrange(*node); });
        }
    }
    sWaiting = sBusy = false;
}

void Layout::arrange(Node& node) {
    forEachVisual(node, [](Visual& v) { v.Fit(); });
    forEachVisual(node, [](Visual& v) { v.Arrange(); });
    for (auto& child : node.mChildren)
        if (child->mActive) arrange(*child);
}

Extent Layout::width(const Node& node) {
    Extent all;
    forEachVisual(node, [&](Visual& v) { take(all, v.Width()); });
    if (node.mSizeSet || all.preferred < 0) all.preferred = node.mPlace.sizeDelta.x;
    return all;
}

Extent Layout::height(const Node& node, float width) {
    Extent all;
    forEachVisual(node, [&](Visual& v) { take(all, v.Height(width)); });
    if (node.mSizeSet || all.preferred < 0) all.preferred = node.mPlace.sizeDelta.y;
    return all;
}

void Layout::place(Node& node, const Rect& area) {
    auto& place = node.mPlace;
    setSize(node, {area.width, area.height});
    if (node.mPositionSet) return;
    place.anchorMin = place.anchorMax = {0, 0};
    place.position = {area.x + area.width * place.pivot.x, area.y + area.height * place.pivot.y, place.position.z};
}

void Layout::setSize(Node& node, Vec2 size) {
    if (!node.mSizeSet) node.mPlace.sizeDelta = size;
}

void Layout::release(Node& node) {
    node.mPositionSet = node.mSizeSet = false;
    for (auto& child : node.mChildren) release(*child);
}

}  // namespace engine

using engine::Extent, engine::Layout, engine::kBoundless, engine::kMargin;

void LayoutElement::SetMin(Vec2 size) {
    mMin = size;
    Layout::changed(node());
}
void LayoutElement::SetPreferred(Vec2 size) {
    mPreferred = size;
    Layout::changed(node());
}
void LayoutElement::SetFlexible(Vec2 shares) {
    mFlexible = shares;
    Layout::changed(node());
}
void LayoutElement::SetSpan(float share) {
    mSpan = share;
    Layout::changed(node());
}
void LayoutElement::SetIgnoreLayout(bool ignore) {
    mIgnoreLayout = ignore;
    Layout::changed(node());
}

void LayoutElement::CopyFrom(const Component& other) {
    auto& from = static_cast<const LayoutElement&>(other);
    mMin = from.mMin;
    mPreferred = from.mPreferred;
    mFlexible = from.mFlexible;
    mSpan = from.mSpan;
    mIgnoreLayout = from.mIgnoreLayout;
}

void ContentSizeFitter::OnEnable() { Layout::changed(node()); }

void ContentSizeFitter::Fit() {
    Vec2 size = node().sizeDelta();
    if (horizontal) size.x = Layout::width(node()).preferred;
    float width = horizontal ? size.x : node().rect().width;  // if the node spans its parent, size.x isn't its width
    if (vertical) size.y = Layout::height(node(), width).preferred;
    float parentHeight = node().parent() ? node().parent()->rect().height : kBoundless;
    if (fillsParent) size.y = std::max(size.y, parentHeight);
    if (staysInParent) size.y = std::min(size.y, parentHeight - 2 * kMargin);
    Layout::setSize(node(), size);
}

void ContentSizeFitter::CopyFrom(const Component& other) {
    auto& from = static_cast<const ContentSizeFitter&>(other);
    horizontal = from.horizontal;
    vertical = from.vertical;
    fillsParent = from.fillsParent;
    staysInParent = from.staysInParent;
}

void LayoutGroup::SetPadding(const Padding& padding) {
    mPadding = {padding.left + padding.x, padding.right + padding.x, padding.top + padding.y, padding.bottom + padding.y};
    Layout::changed(node());
}
void LayoutGroup::SetSpacing(float spacing) {
    mSpacing = spacing;
    Layout::changed(node());
}
void LayoutGroup::SetChildAlignment(TextAlign alignment) {
    mAlignment = alignment;
    Layout::changed(node());
}
void LayoutGroup::OnEnable() { Layout::changed(node()); }
void LayoutGroup::OnDisable() { Layout::changed(node()); }

void LayoutGroup::CopyFrom(const Component& other) {
    auto& from = static_cast<const LayoutGroup&>(other);
    mPadding = from.mPadding;
    mSpacing = from.mSpacing;
    mAlignment = from.mAlignment;
}

// What is hidden or empty takes no room, not even a gap.
std::vector<LayoutGroup::Child> LayoutGroup::seen() const {
    std::vector<Child> all;
    for (auto& child : node().children()) {
        if (!child->activeInHierarchy()) continue;
        auto* element = child->GetComponent<LayoutElement>();
        if (element && element->ignoreLayout()) continue;
        Extent width = Layout::width(*child);
        if (width.min < 0) width.min = width.preferred;
        if (width.preferred <= 0 && width.flexible <= 0) continue;
        all.push_back({.node = child.get(), .width = width, .span = element ? element->span() : 0});  // rows() adds the height
    }
    return all;
}

std::vector<LayoutGroup::Row> LayoutGroup::rows(std::vector<Child>& children, float width) const {
    std::vector<Row> all;
    for (int first = 0, count; first < int(children.size()); first += count) {
        count = rowLength(children, first, width);
        share(&children[size_t(first)], count, width);

        Extent most = {.min = 0, .preferred = 0};
        for (int i = first; i < first + count; ++i) {
            Child& child = children[size_t(i)];
            child.height = Layout::height(*child.node, child.givenWidth);
            if (child.height.min < 0) child.height.min = child.height.preferred;
            most.min = std::max(most.min, child.height.min);
            most.preferred = std::max({most.preferred, child.height.min, child.height.preferred});
            most.flexible = std::max(most.flexible, child.height.flexible);
        }

        all.push_back({first, count, most, most.preferred});
    }
    return all;
}

float LayoutGroup::wanted(const std::vector<Row>& rows, float Extent::*part) const {
    if (rows.empty()) return 0;
    float sum = mPadding.top + mPadding.bottom + mSpacing * float(rows.size() - 1);
    for (auto& row : rows) sum += row.height.*part;
    return sum;
}

Extent LayoutGroup::Width() const {
    Extent all = {.min = 0, .preferred = 0};
    auto children = seen();
    for (int first = 0, count; first < int(children.size()); first += count) {
        count = rowLength(children, first, kBoundless);
        float blank = mSpacing * float(count - 1) + mPadding.left + mPadding.right;  // between the children and beside them
        Extent row = {.min = blank, .preferred = blank};
        for (int i = first; i < first + count; ++i) {
            row.min += children[size_t(i)].width.min;
            row.preferred += children[size_t(i)].width.preferred;
        }
        all = {.min = std::max(all.min, row.min), .preferred = std::max(all.preferred, row.preferred)};
    }
    return all;
}

Extent LayoutGroup::Height(float width) const {
    auto children = seen();
    auto all = rows(children, width - mPadding.left - mPadding.right);
    return {.min = wanted(all, &Extent::min), .preferred = wanted(all, &Extent::preferred)};
}

// What is left goes to the rows that take it; what lacks is taken from those that can give.
void LayoutGroup::spread(std::vector<Row>& rows, float height) const {
    float free = height - wanted(rows, &Extent::preferred);  // below 0 when room lacks
    auto weight = [free](const Row& row) {
        return free > 0 ? std::max(row.height.flexible, 0.0f) : row.height.preferred - row.height.min;
    };

    float all = 0;
    for (auto& row : rows) all += weight(row);
    if (all <= 0) return;

    float shared = std::max(free, -all);  // no row gets lower than its least height
    for (auto& row : rows) row.givenHeight += shared * weight(row) / all;
}

void LayoutGroup::Arrange() {
    Rect area = node().rect();
    auto children = seen();
    float width = area.width - mPadding.left - mPadding.right;
    float height = area.height;
    auto all = rows(children, width);
    spread(all, height);

    int gaps = std::max(int(all.size()) - 1, 0);
    float used = mPadding.top + mPadding.bottom + mSpacing * float(gaps);
    for (auto& row : all) used += row.givenHeight;

    int line = int(mAlignment) / 3;  // TextAlign counts its nine places line by line
    float above = float(line) / 2;   // the share of the free height that lies above the rows
    float top = height - mPadding.top - std::max(height - used, 0.0f) * above;
    for (auto& row : all) {
        placeRow(row, children, top, width);
        top -= row.givenHeight + mSpacing;
    }
    hideEmptyGroups();
}

// A group within this one that has nothing to show would keep its last place, and its ground would be seen there.
void LayoutGroup::hideEmptyGroups() const {
    for (auto& child : node().children()) {
        auto* group = child->GetComponent<LayoutGroup>();
        auto* element = child->GetComponent<LayoutElement>();
        bool isIgnored = element && element->ignoreLayout();
        bool spansParent = child->anchorMin() != child->anchorMax();  // then code has placed it, and not this group
        if (!group || isIgnored || spansParent || !child->activeInHierarchy()) continue;
        Extent width = Layout::width(*child);
        if (width.preferred <= 0 && width.flexible <= 0) Layout::setSize(*child, {});
    }
}

void LayoutGroup::placeRow(const Row& row, const std::vector<Child>& children, float top, float width) const {
    float used = mSpacing * float(row.count - 1);
    for (int i = row.first; i < row.first + row.count; ++i) used += children[size_t(i)].givenWidth;

    int column = int(mAlignment) % 3;  // TextAlign counts its nine places line by line
    float left = float(column) / 2;    // the share of the free width that lies left of the row
    float x = mPadding.left + (width - used) * left;
    for (int i = row.first; i < row.first + row.count; ++i) {
        const Child& child = children[size_t(i)];
        bool fillsRow = child.height.flexible >= 0;  // a share of 0 takes nothing from other rows, but fills its own
        float height = fillsRow ? row.givenHeight : std::min(child.height.preferred, row.givenHeight);
        float bottom = top - (row.givenHeight + height) / 2;  // the child lies in the middle of its row
        Layout::place(*child.node, {x, bottom, child.givenWidth, height});
        x += child.givenWidth + mSpacing;
    }
}

// Each child gets as much as it wants. What is left goes to those that take it, and what lacks comes from those that can do with
// less.
void LayoutGroup::share(Child* children, int count, float width) const {
    float free = width - mSpacing * float(count - 1);
    float takers = 0, givers = 0;

    for (int i = 0; i < count; ++i) {
        Child& child = children[i];
        // Two halves and the gap between them are as wide as the row.
        child.givenWidth = child.span > 0 ? child.span * (width + mSpacing) - mSpacing : std::min(child.width.preferred, width);
        free -= child.givenWidth;
        takers += std::max(child.width.flexible, 0.0f);
        givers += std::max(child.givenWidth - child.width.min, 0.0f);
    }

    bool lacksRoom = free < 0 && givers > 0;
    float cut = lacksRoom ? std::min(-free / givers, 1.0f) : 0;  // each child loses this share of what it can give
    for (int i = 0; i < count; ++i) {
        Child& child = children[i];
        if (free > 0 && takers > 0) child.givenWidth += free * std::max(child.width.flexible, 0.0f) / takers;
        if (lacksRoom) child.givenWidth -= cut * std::max(child.givenWidth - child.width.min, 0.0f);
    }
}

void FlowLayoutGroup::CopyFrom(const Component& other) {
    LayoutGroup::CopyFrom(other);
    even = static_cast<const FlowLayoutGroup&>(other).even;
    maxInRow = static_cast<const FlowLayoutGroup&>(other).maxInRow;
}

int FlowLayoutGroup::rowLength(const std::vector<Child>& children, int first, float width) const {
    int remaining = int(children.size()) - first;
    if (even) {
        // Where only two fit side by side, a third control would stand alone below them. So more than two have a row each.
        if (maxInRow < 3 && int(children.size()) > maxInRow) return 1;

        float widest = 0;
        for (auto& child : children) widest = std::max(widest, child.width.min);
        int fitting = std::clamp(int((width + spacing()) / (widest + spacing())), 1, maxInRow);
        int rows = (remaining + fitting - 1) / fitting;  // as few as possible, and all about equally long
        return (remaining + rows - 1) / rows;
    }

    constexpr float kRounding = .5f;  // what fits exactly must not be put into the next row
    float used = 0;
    int count = 0;
    for (; count < remaining; ++count) {
        const Child& child = children[size_t(first + count)];
        float widthAndGap =
            child.span > 0 ? child.span * (width + spacing()) : std::min(child.width.preferred, width) + spacing();
        used += widthAndGap;
        if (count > 0 && used > width + spacing() + kRounding) break;
    }
    return count;
}

void FlowLayoutGroup::share(Child* children, int count, float width) const {
    if (!even) return LayoutGroup::share(children, count, width);
    for (int i = 0; i < count; ++i) children[i].givenWidth = (width + spacing()) / float(count) - spacing();
}
