#include "tools/debug/NotchMask.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/Manager.h"

// In canvas units.
static constexpr float kCorner = 80;  // the radius
static constexpr float kStrip = 2;    // the height of the strips that a corner consists of
static constexpr Vec2 kNotch = {418, 60}, kHomeBar = {268, 10};
static constexpr Color kBlack = {0, 0, 0, 1};

dbg_iphoneX_mask& dbg_iphoneX_mask::Get() {
    using namespace RORUR::Ui;
    static Handle<dbg_iphoneX_mask> one;
    if (one) return *one;
    Node* node = Node::Create("NotchMask", Manager::Root());
    node->Fill();
    node->AddComponent<Canvas>()->SetSortingOrder(Manager::nextOrder(Layer::Debug));
    one = node->AddComponent<dbg_iphoneX_mask>();
    return *one;
}

void dbg_iphoneX_mask::Toggle() { mStep = Step((mStep + 1) % Count); }

void dbg_iphoneX_mask::Draw(engine::DrawList& list) const {
    if (mStep == Off) return;
    Rect all = node().rect();
    for (float fromEdge = 0; fromEdge < kCorner; fromEdge += kStrip) {
        // Each strip reaches from the side to the circle that rounds the corner.
        float fromCentre = kCorner - fromEdge;
        float halfChord = std::sqrt(kCorner * kCorner - fromCentre * fromCentre);
        float width = kCorner - halfChord;

        float left = all.x;
        float right = all.right() - width;
        float lower = all.y + fromEdge;
        float upper = all.top() - fromEdge - kStrip;
        for (Vec2 corner : {Vec2{left, lower}, Vec2{right, lower}, Vec2{left, upper}, Vec2{right, upper}})
            list.fill({corner.x, corner.y, width, kStrip}, kBlack);
    }
    if (mStep == Outer) return;

    // The upper half of the notch lies above the screen, so that only its lower corners are round.
    float middle = all.center().x;
    list.fill({middle - kNotch.x / 2, all.top() - kNotch.y, kNotch.x, kNotch.y * 2}, kBlack, kNotch.y / 2);
    list.fill({middle - kHomeBar.x / 2, all.y + 2 * kHomeBar.y, kHomeBar.x, kHomeBar.y}, kBlack, kHomeBar.y / 2);
}
