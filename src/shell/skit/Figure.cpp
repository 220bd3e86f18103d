/*
 * Makes a still picture seem alive by stretching and shifting its node in each call of OnFrame.
 * AbLoad gives the node a picture and its size, and SetMotion restarts the clock by which a single
 * move fades out.
 */
#include "shell/skit/Figure.h"

#include "api/Skit.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "ui/LoadAsync.h"

#include <cmath>

namespace Palvo::Base::Sim3D {

Sim3DChara* Sim3DChara::Create(Node& parent) {
    Node* node = Node::Create("Sim3DChara", &parent, false);
    node->SetAnchorMin({.5f, 0});
    node->SetAnchorMax({.5f, 0});
    // With the pivot at the middle of the lower edge, breathing stretches the figure upwards while
    // its feet stay in place.
    node->SetPivot({.5f, 0});
    auto* made = node->AddComponent<Sim3DChara>();
    made->SetCatchesRays(false);
    return made;
}

void Sim3DChara::AbLoad(const HttpRequest::SSvSkitRoll& roll, const Callback<>& done) {
    LoadAsync(*this, Format::text("actor_{0}.png", roll.roll_id), bind(this, [this, done](const Ref<engine::Texture>& picture) {
        // Without a picture the node keeps its size, but done is still called, so whoever waits
        // for it can go on.
        if (picture) node().SetSizeDelta({float(picture->width()), float(picture->height())});
        done();
    }));
}

void Sim3DChara::SetMotion(Motion motion) {
    mMotion = motion;
    mTime = 0;
}

// Breathes, and moves once when the motion changes.
void Sim3DChara::OnFrame() {
    mTime += Clock::deltaTime();
    float breath = std::sin(float(Clock::time()) * 2) * .004f, talk = mTalks ? std::abs(std::sin(float(Clock::time()) * 9)) * .006f : 0;
    // Swings while it fades out over 0.6 seconds. At 0.3 seconds the share is 0.5 and the sine of
    // 4.8 about -1, so a shake stands 7 to the left and a hop 13 up.
    float moved = std::max(0.f, 1 - mTime / .6f) * std::sin(mTime * 16);
    bool nods = mMotion == Motion::Nod || mMotion == Motion::Bow, shakes = mMotion == Motion::Anger || mMotion == Motion::Rejection;
    node().SetLocalScale({1, 1 + breath + talk - (nods ? std::abs(moved) * .03f : 0), 1});
    node().SetAnchoredPosition({shakes ? moved * 14 : 0, nods || shakes || mMotion == Motion::Idle ? 0 : std::abs(moved) * 26});
}

}  // namespace Palvo::Base::Sim3D
