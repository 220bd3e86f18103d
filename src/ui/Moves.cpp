#include "ui/Moves.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"
#include "ui/Tween.h"

namespace DaskExtensions {

constexpr float kClear = 0, kOpaque = 1;  // alpha
constexpr float kNoDelay = 0;

// Fading in and fading out use the same tween, so that a new fade ends the last one.
static void fade(Node& node, float from, float to, float delay, const Callback<>& end) {
    TweenAlpha& tween = TweenAlpha::Get(node, "AlphaIn", from, kOpaque);
    tween.SetEndCb(end);

    std::optional<float> duration, wait;  // without a value, the tween takes its own
    if (delay > 0) wait = delay;
    tween.FromTo(from, to, duration, wait);
}

// A node keeps the tween of its first fade.
static bool hasFaded(Node& node) { return TweenAlpha::Get(node, "AlphaIn"); }

static float alphaOf(Node& node) { return node.GetOrAddComponent<GroupAlpha>()->alpha(); }

void AlphaIn(Node& node, float delay) {
    bool isFirst = !hasFaded(node);
    node.SetActive(true);
    fade(node, isFirst ? kClear : alphaOf(node), kOpaque, delay, {});
}

void AlphaIn01(Node& node, float delay) {
    node.SetActive(true);
    fade(node, kClear, kOpaque, delay, {});
}

void AlphaOut(Node& node, float delay) {
    if (!node.activeInHierarchy()) return node.SetActive(false);
    fade(node, alphaOf(node), kClear, delay, bind(&node, [&node] { node.SetActive(false); }));
}

bool IsFading(Node& node) {
    TweenAlpha* tween = TweenAlpha::Get(node, "AlphaIn");
    return tween && tween->enabled();
}

void SetShown(Node& node, bool isShown) {
    if (TweenAlpha* tween = TweenAlpha::Get(node, "AlphaIn")) {
        tween->SetEndCb({});
        tween->Init(kOpaque);
    }
    node.SetActive(isShown);
}

void GiveWay(Node& going, Node& coming) {
    Callback<> replace = bind(&coming, [&going, &coming] {
        going.SetActive(false);
        AlphaIn01(coming);
    });
    if (going.activeInHierarchy()) fade(going, alphaOf(going), kClear, kNoDelay, replace);
    else replace();
}

void FadeInOrOut(Node& node, bool isShown) {
    bool wasShown = hasFaded(node);
    node.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(!isShown);
    node.GetOrAddComponent<GroupAlpha>()->SetBlocksRays(isShown);
    if (isShown) AlphaIn(node);
    else if (wasShown) AlphaOut(node);
    else node.SetActive(false);
}

// Scrolls until the target lies this far below the upper end of the viewport.
static void snap(ScrollRect& scrollRect, const Node& target, float below, float seconds) {
    Node& content = *scrollRect.content();
    Vec3 from = content.anchoredPosition3D();
    Vec3 to = from;

    // How much of the content lies above the viewport then, and how much can.
    float above = content.rect().top() - target.boundsIn(content).top() - below;
    float most = content.rect().height - scrollRect.viewport()->rect().height;
    to.y = std::max(std::min(above, most), 0.0f);

    scrollRect.SetVelocity({});
    TweenPos& move = TweenPos::Get(content, "snapToGo", from, to);
    if (seconds == 0) move.Init(to);
    else move.FromTo(from, to, seconds, kNoDelay, CustomEase::EaseType::QuadInOut);
}

void SnapScrollRectToGo(ScrollRect& scrollRect, const Node& target, float seconds) {
    constexpr float kAtUpperEnd = 0;
    snap(scrollRect, target, kAtUpperEnd, seconds);
}

void SnapScrollRectToGoBtmOffset(ScrollRect& scrollRect, const Node& target, float seconds, int offsetCount) {
    float height = scrollRect.viewport()->rect().height;
    snap(scrollRect, target, height - target.rect().height * float(offsetCount), seconds);
}

}  // namespace DaskExtensions
