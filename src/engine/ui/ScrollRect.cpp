#include "engine/ui/ScrollRect.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"

#include <algorithm>
#include <cmath>

WIDGET(ScrollRect)

namespace {

constexpr float kShadeHeight = 48;                    // at the lower edge
constexpr float kStill = 1;                           // units a second; a content that is slower than this stops
constexpr float kThere = .5f;                         // units; a content that is nearer than this to its edge lies at it
constexpr bool kKeepsLow = false, kKeepsHigh = true;  // where a content that is smaller than its viewport lies

// How far a content goes over its edge when a finger has gone `over`: less and less, and never further than `size`.
float stretched(float over, float size) {
    constexpr float kGives = .55f;  // the share of the finger's way that it follows at first
    if (size <= 0) return 0;
    return std::copysign((1 - 1 / (std::abs(over) * kGives / size + 1)) * size, over);
}

// The way that closes the gap between an edge of the content and its viewport.
float gapOf(float low, float high, float size, bool keepsHigh) {
    if (high - low <= size) return keepsHigh ? size - high : -low;
    if (low > 0) return -low;
    return high < size ? size - high : 0;
}

}  // namespace

Vec2 ScrollRect::room() const {
    Rect inner = mContent->rect();
    Rect view = mViewport->rect();
    return {std::max(inner.width - view.width, 0.0f), std::max(inner.height - view.height, 0.0f)};
}

Vec2 ScrollRect::gap(Vec2 moved) const {
    if (movementType == Movement::Unrestricted) return {};
    Rect inner = mContent->rect();
    Rect view = mViewport->rect();
    Vec2 low = mContent->localPosition().xy() + moved + Vec2{inner.x - view.x, inner.y - view.y};
    return {horizontal ? gapOf(low.x, low.x + inner.width, view.width, kKeepsLow) : 0,
        vertical ? gapOf(low.y, low.y + inner.height, view.height, kKeepsHigh) : 0};
}

Vec2 ScrollRect::inViewport(Vec2 point) const { return (mViewport->world().inverse() * Vec3(point)).xy(); }

void ScrollRect::moveTo(Vec2 position) {
    Vec2 former = mContent->anchoredPosition();
    position = {horizontal ? position.x : former.x, vertical ? position.y : former.y};
    if (position != former) mContent->SetAnchoredPosition(position);
}

Vec2 ScrollRect::normalizedPosition() const {
    Rect inner = mContent->rect();
    Rect view = mViewport->rect();
    Vec2 way = room();
    Vec2 low = mContent->localPosition().xy() + Vec2{inner.x - view.x, inner.y - view.y};
    return {way.x > 0 ? -low.x / way.x : 0, way.y > 0 ? -low.y / way.y : 1};  // what fits begins at the left, and at the top
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
    moveTo(mContent->anchoredPosition() + (normalizedPosition() - position) * room());
}

// Without a shade, a list whose lower edge happens to lie between two rows would look finished. Maps, rows of banners and lists
// that go round need none.
float ScrollRect::wantedShade() const {
    bool isUpright = vertical && !horizontal && movementType != Movement::Unrestricted;
    if (!isUpright) return 0;
    float hidden = mViewport->rect().y - mContent->localPosition().y - mContent->rect().y;  // below the viewport
    return std::clamp(hidden / kShadeHeight, 0.f, 1.f);
}

void ScrollRect::End(engine::DrawList& list) const {
    if (mShade == 0 || !mViewport) return;

    Rect view = mViewport->rect();
    Vec2 low = mViewport->localPosition().xy() + Vec2{view.x, view.y};
    Vec2 high = low + Vec2{view.width, std::min(kShadeHeight, view.height)};
    Color dark = palette::faded(palette::kNight, .5f * mShade);
    Color clear = palette::faded(palette::kNight, 0);
    list.quad(nullptr, {low, {low.x, high.y}, high, {high.x, low.y}}, {}, {dark, clear, clear, dark});
}

bool ScrollRect::Catches(Vec2 point) const { return node().rect().contains(point); }

engine::Extent ScrollRect::Width() const {
    return {.min = 0, .preferred = mContent ? engine::Layout::width(*mContent).preferred : 0};
}
engine::Extent ScrollRect::Height(float width) const {
    return {.min = 0, .preferred = mContent ? engine::Layout::height(*mContent, width).preferred : 0};
}

// A finger stops a rolling content, and does nothing else then: it would click what happens to pass.
void ScrollRect::OnInitializePotentialDrag(PointerEvent& event) {
    constexpr float kRolls = 200;                      // units a second; below this, people hit what they aim at
    constexpr float kSoon = .01f;                      // seconds
    bool isAtEdge = gap(mVelocity * kSoon) != Vec2();  // it may have a speed there, but no way to go
    if (mVelocity.length() > kRolls && !isAtEdge) event.letGo();
    mVelocity = {};

    // A page stops as well when the finger comes down on a list within it that moves sideways.
    if (ScrollRect* outer = outerAcrossThis()) outer->OnInitializePotentialDrag(event);
}

// The nearest ScrollRect around this one that moves the other way.
ScrollRect* ScrollRect::outerAcrossThis() const {
    for (Node* n = node().parent(); n; n = n->parent())
        if (auto* outer = n->GetComponent<ScrollRect>(); outer && outer->running() && outer->horizontal != horizontal)
            return outer;
    return nullptr;
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
    if (!running()) return;
    Vec2 way = event.position - event.pressPosition;
    bool isSideways = std::abs(way.x) > std::abs(way.y);
    bool canFollow = isSideways ? horizontal : vertical;
    ScrollRect* outer = canFollow ? nullptr : outerAcrossThis();
    if (outer) return event.dragInstead(outer->node());

    mDragging = true;
    mDragFrom = inViewport(event.position);
    mContentFrom = mContent->anchoredPosition();
}

void ScrollRect::OnDrag(PointerEvent& event) {
    constexpr float kSwipeLeaves = 80;  // units that the finger must have gone
    Swipe swipe = leavesSwipes ? event.swipe(kSwipeLeaves) : Swipe::None;
    bool isUpright = swipe == Swipe::Up || swipe == Swipe::Dn;
    bool isAcross = isUpright ? horizontal : vertical;
    if (swipe != Swipe::None && isAcross) mDragging = false;
    if (!mDragging) return;

    // Beyond its edge the content follows only a part of the way.
    Vec2 position = mContentFrom + inViewport(event.position) - mDragFrom;
    Vec2 back = gap(position - mContent->anchoredPosition());
    position = position + back;
    Rect view = mViewport->rect();
    if (movementType == Movement::Elastic)
        position = position - Vec2{stretched(back.x, view.width), stretched(back.y, view.height)};
    moveTo(position);
}

void ScrollRect::OnEndDrag(PointerEvent&) { mDragging = false; }

void ScrollRect::Shift(Vec2 way) {
    moveTo(mContent->anchoredPosition() + way);
    mContentFrom = mContentFrom + way;
    mLast = mLast + way;
}

void ScrollRect::OnScroll(PointerEvent& event) {
    if (!running()) return;
    constexpr float kSteps = 4;  // a notch of a mouse's wheel
    Vec2 way = {-event.scroll.x, -event.scroll.y};
    if (!vertical) way.x += event.scroll.y;  // most wheels turn only one way
    Vec2 moved = way * kSteps * scrollSensitivity;
    moveTo(mContent->anchoredPosition() + moved + gap(moved));
    mVelocity = {};
}

void ScrollRect::glide(float& position, float& velocity, float gap, float dt) const {
    if (gap != 0 && movementType == Movement::Elastic) {
        // A critically damped spring: it doesn't overshoot, nor depend on the length of a frame.
        float pull = 2 / std::max(elasticity, .001f);
        float fade = std::exp(-pull * dt);
        float way = -gap;  // from the edge to where the content is
        float drift = (velocity + pull * way) * dt;
        velocity = (velocity - pull * drift) * fade;
        position += (way + drift) * fade - way;
        if (std::abs(velocity) < kStill && std::abs(gap) < kThere) {
            position += gap;
            velocity = 0;
        }
        return;
    }

    velocity = inertia ? velocity * std::pow(decelerationRate, dt) : 0;
    if (std::abs(velocity) < kStill) velocity = 0;
    position += velocity * dt;
}

void ScrollRect::OnLateFrame() {
    if (!mContent || !mViewport) return;
    float dt = Clock::unscaledDeltaTime();
    Vec2 position = mContent->anchoredPosition();

    if (mDragging && inertia && dt > 0) {
        // Smoothed, since a finger is reported unevenly: it takes about a tenth of a second to follow.
        Vec2 speed = (position - mLast) * (1 / dt);
        mVelocity = mVelocity + (speed - mVelocity) * std::min(dt * 10, 1.0f);
    } else if (!mDragging) {
        Vec2 back = gap({});
        if (back != Vec2() || mVelocity != Vec2()) {
            glide(position.x, mVelocity.x, back.x, dt);
            glide(position.y, mVelocity.y, back.y, dt);
            if (movementType == Movement::Clamped) position = position + gap(position - mContent->anchoredPosition());
            moveTo(position);
        }
    }

    // When other rows come, the shade changes as gently as they do.
    constexpr float kChange = .15f;  // seconds
    mShade += std::clamp(wantedShade() - mShade, -dt / kChange, dt / kChange);

    Vec2 before = std::exchange(mLast, mContent->anchoredPosition());
    if (mLast != before) onValueChanged(normalizedPosition());
}

void ScrollRect::OnDisable() {
    mDragging = false;
    mVelocity = {};
    mShade = 0;
}

void ScrollRect::CopyFrom(const Component& other) {
    auto& from = static_cast<const ScrollRect&>(other);
    horizontal = from.horizontal;
    vertical = from.vertical;
    movementType = from.movementType;
    inertia = from.inertia;
    elasticity = from.elasticity;
    decelerationRate = from.decelerationRate;
    scrollSensitivity = from.scrollSensitivity;
    leavesSwipes = from.leavesSwipes;
}
