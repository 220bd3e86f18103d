// Where nodes lie.
#include "engine/Node.h"

#include "engine/ui/Layout.h"

#include <algorithm>

using engine::Layout;

// Runs the layout before the place is handed out. size() and anchorPoint() read mPlace as it
// stands, so a method that needs laid-out numbers calls this first, as rect() and SetSize() do.
const Node::Place& Node::settled() const {
    Layout::settle();
    return mPlace;
}

Vec2 Node::size() const {
    // Where both anchors coincide, sizeDelta is the whole size. Otherwise the parent's share is
    // added: a parent 200 wide, anchors 0.25 and 0.75 and a sizeDelta of -10 give 200 * 0.5 - 10 =
    // 90.
    Vec2 spanned = mPlace.anchorMax - mPlace.anchorMin;
    bool followsParent = mParent && spanned != Vec2();
    return followsParent ? mParent->size() * spanned + mPlace.sizeDelta : mPlace.sizeDelta;
}

Vec2 Node::anchorPoint() const {
    if (!mParent) return {};
    // The result counts from the parent's pivot. With a parent 200 wide pivoted at 0.5, anchors 0
    // and 1 and an own pivot of 0, x is 200 * (0 - 0.5) = -100.
    Vec2 share = mPlace.anchorMin + (mPlace.anchorMax - mPlace.anchorMin) * mPlace.pivot;
    return mParent->size() * (share - mParent->mPlace.pivot);
}

void Node::SetAnchorMin(Vec2 share) {
    mPlace.anchorMin = share;
    Layout::resized(*this);
}

void Node::SetAnchorMax(Vec2 share) {
    mPlace.anchorMax = share;
    Layout::resized(*this);
}

void Node::SetPivot(Vec2 share) { mPlace.pivot = share; }  // needs no layout, since no size changes

Vec3 Node::anchoredPosition3D() const { return settled().position; }
void Node::SetAnchoredPosition(Vec2 position) { SetAnchoredPosition3D({position, mPlace.position.z}); }

void Node::SetAnchoredPosition3D(Vec3 position) {
    mPlace.position = position;
    mPositionSet = true;
}

Vec2 Node::sizeDelta() const { return settled().sizeDelta; }

void Node::SetSizeDelta(Vec2 size) {
    // Noted even if the size is the same, whereas Layout hears of real changes only.
    mSizeSet = true;
    if (mPlace.sizeDelta == size) return;
    mPlace.sizeDelta = size;
    Layout::resized(*this);
}

Vec2 Node::offsetMin() const {
    settled();
    return mPlace.position.xy() - mPlace.sizeDelta * mPlace.pivot;
}

Vec2 Node::offsetMax() const {
    settled();  // first of all, since `+` may read its right side before its left
    return offsetMin() + mPlace.sizeDelta;
}

// The upper right corner stays where it is: the nearer the pivot lies to it, the less it moves.
void Node::SetOffsetMin(Vec2 offset) {
    Vec2 more = offsetMin() - offset;
    // With pivot 0.5, going from offset 10 to 0 makes `more` 10: the position drops by 5, the size
    // grows by 10, and the upper edge stays.
    SetAnchoredPosition(anchoredPosition() - more * (Vec2{1, 1} - mPlace.pivot));
    SetSizeDelta(mPlace.sizeDelta + more);
}

void Node::SetOffsetMax(Vec2 offset) {
    Vec2 more = offset - offsetMax();
    SetAnchoredPosition(anchoredPosition() + more * mPlace.pivot);
    SetSizeDelta(mPlace.sizeDelta + more);
}

Rect Node::rect() const {
    settled();
    Vec2 all = size();
    Vec2 corner = -(all * mPlace.pivot);
    return {corner.x, corner.y, all.x, all.y};
}

void Node::SetSize(Vec2 size) {
    settled();
    // The part that comes from the parent. If that is 200, a wanted size of 150 needs a sizeDelta
    // of -50.
    Vec2 spanned = this->size() - mPlace.sizeDelta;
    SetSizeDelta(size - spanned);
}

// This goes without the offsets, since reading them would lay the whole screen out.
void Node::Fill(float inset) {
    SetAnchorMin({0, 0});
    SetAnchorMax({1, 1});
    SetSizeDelta({-2 * inset, -2 * inset});
    // Uses the sizeDelta just set, so it must come after it. An inset of 10 with pivot 0.5 gives
    // 10 - 20 * 0.5 = 0.
    SetAnchoredPosition(Vec2{inset, inset} + mPlace.sizeDelta * mPlace.pivot);
}

std::array<Vec3, 4> Node::corners() const {
    Rect r = rect();
    Matrix w = world();
    return {w * Vec3(r.x, r.y), w * Vec3(r.x, r.top()), w * Vec3(r.right(), r.top()), w * Vec3(r.right(), r.y)};
}

Rect Node::boundsIn(const Node& space) const {
    Matrix from = space.world().inverse();
    // An inside-out box, so that the first corner sets both ends. This node counts even when
    // inactive, but an inactive child is left out with its whole subtree.
    Vec2 low = {INFINITY, INFINITY};
    Vec2 high = -low;

    std::vector<const Node*> nodes = {this};
    for (size_t i = 0; i < nodes.size(); ++i) {  // the list grows on the way
        const Node& node = *nodes[i];
        for (Vec3 corner : node.corners()) {
            Vec3 p = from * corner;
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
        for (auto& child : node.mChildren)
            if (child->mActiveSelf) nodes.push_back(child.get());
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec3 Node::localPosition() const { return settled().position + Vec3(anchorPoint()); }
void Node::SetLocalPosition(Vec3 position) { SetAnchoredPosition3D(position - Vec3(anchorPoint())); }

Matrix Node::local() const { return Matrix::of(localPosition(), mPlace.rotation, mPlace.scale); }
// Nothing is cached: each call multiplies its way up to the root.
Matrix Node::world() const { return mParent ? mParent->world() * local() : local(); }

void Node::SetPosition(Vec3 position) { SetLocalPosition(mParent ? mParent->world().inverse() * position : position); }
Quat Node::rotation() const { return mParent ? mParent->rotation() * mPlace.rotation : mPlace.rotation; }
void Node::SetRotation(const Quat& rotation) { mPlace.rotation = mParent ? mParent->rotation().inverse() * rotation : rotation; }
