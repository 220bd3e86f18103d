/*
 * Draws a ring that grows and fades after a touch. OnFrame() notes the place and time of the first
 * touch when it begins, and Draw() derives the ring from the time since then, so nothing else has
 * to be updated. A new touch restarts the one ring there is.
 */
#include "ui/TouchEffect.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

static constexpr double kDuration = .35;  // seconds
static constexpr int kOverAll = 32767;    // the highest sorting order of a canvas
static Handle<TouchEffect> gEffect;

void TouchEffect::Create() {
    Node* node = Node::Create("TouchEffect", Node::KeptRoot());
    node->Fill();
    node->AddComponent<Canvas>()->SetSortingOrder(kOverAll);
    // The canvas covers everything, so it must let touches through to the controls below.
    node->GetComponent<Canvas>()->SetCatchesRays(false);
    gEffect = node->AddComponent<TouchEffect>();
}

void TouchEffect::End() {
    // Does nothing before Create().
    if (gEffect) gEffect->mBegan = -1;
}

void TouchEffect::OnFrame() {
    if (Input::touches().empty() || Input::touches()[0].phase != Touch::Began) return;
    mPlace = Input::touches()[0].position;
    mBegan = Clock::unscaledTime();
}

void TouchEffect::Draw(engine::DrawList& list) const {
    float share = float((Clock::unscaledTime() - mBegan) / kDuration);
    if (mBegan < 0 || share >= 1) return;
    constexpr float kSmallest = 20, kLargest = 70;  // the ring at its beginning and end
    float radius = std::lerp(kSmallest, kLargest, share);
    // Halfway, the radius is 45 and both alphas are halved.
    float left = 1 - share;
    // From the place of the touch to this node's own space, in which Draw() works.
    Vec2 at = (node().world().inverse() * Vec3(mPlace)).xy();
    Rect area = {at.x - radius, at.y - radius, 2 * radius, 2 * radius};
    auto blue = [](float alpha) { return Color{.18f, .44f, .88f, alpha}; };
    constexpr float kWidth = 4;
    list.fill(area, blue(.12f * left), radius);
    list.border(area, blue(.6f * left), radius, kWidth);
}
