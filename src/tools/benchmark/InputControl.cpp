#include "tools/benchmark/InputControl.h"

#include "engine/Window.h"
#include "engine/space/Vectors.h"
#include "engine/ui/Canvas.h"
#include "tools/benchmark/RigidBody.h"
#include "tools/debug/FitGUI.h"

namespace RORUR::Benchmark {
namespace {

namespace FitGUI = Common::FitGUI;

constexpr float kPinchStep = .01f;  // metres for each unit that the fingers part
constexpr float kKeyStep = .1f;     // metres in each frame that a key is held
constexpr float kWheelStep = .5f;   // metres for each notch of the wheel
constexpr float kDragTurn = .1f;    // degrees for each unit of a drag
constexpr float kKeyTurn = 2.5f;    // degrees in each frame that a key is held

constexpr float kIdleAfter = 5;  // seconds without a touch
constexpr float kSight = 200;    // metres in which a tap finds something

// What a tap does to a crate, and a tap on the ground to the crates around it.
constexpr float kKnock = 10, kBlast = 8;  // metres a second
constexpr float kBlastReach = 1;          // metres
constexpr float kBlastLift = 3;           // metres under the ground where the blast seems to start, so that crates fly up

constexpr struct {
    char key;
    const char* button;
    Vec3 way;
} kDirections[] = {{'a', "Left", {-1, 0, 0}}, {'w', "Front", {0, 0, 1}}, {'s', "Back", {0, 0, -1}}, {'d', "Right", {1, 0, 0}}};

Vec3 inViewport(Vec2 position, float distance) {
    return {position.x / Canvas::screen().x, position.y / Canvas::screen().y, distance};
}

}  // namespace

void InputControl::SetCamera(Camera& camera) {
    mCamera = &camera;
    m_TargetPoint = camera.node().parent();
    mDefaultPos = camera.node().localPosition();
    mDefaultRot = camera.node().localEulerAngles();
}

bool InputControl::isIdle() const { return mNoInputTime >= kIdleAfter; }

void InputControl::OnGUI() {
    for (auto& direction : kDirections) {
        if (FitGUI::RepeatButton(direction.button, 110, 60)) mButtonWay = direction.way;
        FitGUI::Beside();
    }
    if (FitGUI::Button("Reset", 110, 60)) {
        m_TargetPoint->SetLocalEulerAngles({0, 0, 0});
        mCamera->node().SetLocalPosition(mDefaultPos);
        mCamera->node().SetLocalEulerAngles(mDefaultRot);
    }
    mTurnsTarget = FitGUI::Toggle(mTurnsTarget, "Around the target point");
    m_bFrontUp = FitGUI::Toggle(m_bFrontUp, "Front is up");
}

void InputControl::MoveCamera(Vec3 way) {
    if (way == Vec3(0, 0, 0)) return;
    Node& camera = mCamera->node();

    // The camera moves along the axes of the target point that it is led around, or else along its own.
    if (mTurnsTarget) camera.SetLocalPosition(camera.localPosition() + way);
    else camera.SetPosition(camera.position() + camera.rotation() * way);
    mNoInputTime = 0;
}

void InputControl::RotateCamera(Vec3 angles) {
    Node& turned = mTurnsTarget ? *m_TargetPoint : mCamera->node();
    turned.SetLocalEulerAngles(turned.localEulerAngles() + angles);
    mNoInputTime = 0;
}

void InputControl::Steer(Vec3 way) {
    if (way == Vec3(0, 0, 0)) return;
    if (mTurnsTarget) {
        Vec3 turn = {way.z, -way.x, 0};  // "Front" and "Back" turn up and down, "Left" and "Right" sideways
        return RotateCamera(turn * kKeyTurn);
    }
    MoveCamera((m_bFrontUp ? Vec3(way.x, way.z, 0) : way) * kKeyStep);
}

void InputControl::OnFrame() {
    mNoInputTime = Input::touches().empty() ? mNoInputTime + Clock::unscaledDeltaTime() : 0;
    Pinch();
    Steer(mButtonWay);
    mButtonWay = {0, 0, 0};
    for (auto& direction : kDirections)
        if (engine::Window::isHeld(direction.key)) Steer(direction.way);
}

void InputControl::Pinch() {
    std::vector<Vec2> fingers;
    for (auto& touch : Input::touches()) {
        if (touch.id == RightButton) fingers.push_back(Canvas::screen() * .5f);
        fingers.push_back(touch.position);
    }
    mMaxTouch = fingers.empty() ? 0 : std::max(mMaxTouch, fingers.size());

    float sum = 0;
    for (Vec2 finger : fingers) sum += (finger - fingers[0]).length();

    // A finger that comes or goes changes the sum, but that is no pinch.
    if (fingers.size() == mFingers) MoveCamera({0, 0, (sum - mTouchDistance) * kPinchStep});
    mFingers = fingers.size();
    mTouchDistance = sum;
}

// Aims at the first crate in the way, or else at the ground, or far into the sky.
InputControl::Aim InputControl::aimAt(Vec2 position) const {
    Vec3 eye = mCamera->node().position();
    Vec3 way = engine::unit(mCamera->ViewportToWorld(inViewport(position, 1)) - eye);
    constexpr float kThinLine = 0;  // the radius of what is cast
    for (auto& hit : engine::sphereCast(eye, eye + way * kSight, kThinLine))
        if (auto* body = hit.node->GetComponentInParent<RigidBody>()) return {way, eye + way * kSight * hit.share, body};

    bool looksDown = way.y < 0;
    float distance = looksDown ? -eye.y / way.y : kSight;  // to the ground, which is at height 0
    return {way, eye + way * distance, nullptr};
}

void InputControl::OnPointerDown(PointerEvent& event) {
    OnPointerUp(event);  // lets go of the crate that another finger holds, since two fingers pinch
    if (Input::touches().size() > 1) return;
    mDraggedCrate = aimAt(event.position).body;
    if (mDraggedCrate) mDraggedCrate->isFrozen = true;
}

void InputControl::OnDrag(PointerEvent& event) {
    if (mMaxTouch > 1) return;
    if (!mDraggedCrate) return RotateCamera(Vec3(event.delta.y, -event.delta.x, 0) * kDragTurn);
    Node& held = mDraggedCrate->node();
    float distance = mCamera->WorldToViewport(held.position()).z;  // from the camera, which the crate keeps
    held.SetPosition(mCamera->ViewportToWorld(inViewport(event.position, distance)));
}

void InputControl::OnPointerUp(PointerEvent&) {
    if (mDraggedCrate) mDraggedCrate->isFrozen = false;
    mDraggedCrate = nullptr;
}

void InputControl::OnPointerClick(PointerEvent& event) {
    if (mMaxTouch > 1) return;
    Aim aim = aimAt(event.position);
    if (aim.body) {
        aim.body->velocity = aim.body->velocity + aim.way * kKnock;
        return;
    }

    // A cast that goes nowhere finds all that lies around its point.
    for (auto& hit : engine::sphereCast(aim.point, aim.point, kBlastReach))
        if (auto* body = hit.node->GetComponentInParent<RigidBody>())
            body->velocity = body->velocity + engine::unit(body->node().position() - aim.point + Vec3(0, kBlastLift, 0)) * kBlast;
}

void InputControl::OnScroll(PointerEvent& event) { MoveCamera({0, 0, event.scroll.y * kWheelStep}); }

}  // namespace RORUR::Benchmark
