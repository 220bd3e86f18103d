#include "tools/viewer/CameraController.h"

#include "chara3d/Sim3DScene.h"
#include "engine/Node.h"
#include "engine/ui/Pointer.h"

namespace Palvo::Scenes::PlayerViewer {

using Base::Sim3D::Sim3DScene;
constexpr float kWheelStep = .5f;    // metres for each notch of the wheel
constexpr float kShiftStep = .003f;  // metres for each unit of a drag
constexpr float kLookStep = .1f;     // degrees for each unit, when the camera looks elsewhere
constexpr float kOrbitStep = .3f;    // degrees for each unit, when the people turn or the camera goes round them
constexpr Vec3 kUp = {0, 1, 0};

Sim3DScene& CameraController::stage() const { return *node().GetComponent<Sim3DScene>(); }

void CameraController::Reset() {
    stage().SetFrame(Sim3DScene::WholeBody);
    stage().m_AttachTransform()->SetLocalRotation({});
}

void CameraController::OnScroll(PointerEvent& event) {
    Node& camera = stage().m_RenderCamera()->node();
    if (!mLocked) camera.SetPosition(camera.position() + camera.rotation() * Vec3{0, 0, event.scroll.y * kWheelStep});
}

void CameraController::OnDrag(PointerEvent& event) {
    Node& camera = stage().m_RenderCamera()->node();
    Node& people = *stage().m_AttachTransform();
    Vec2 way = event.delta;

    auto turn = [&](float degreesPerUnit) {
        Vec3 ownRight = camera.rotation() * Vec3{1, 0, 0};
        Quat tilted = Quat::around(ownRight, -way.y * degreesPerUnit) * camera.rotation();
        camera.SetRotation(Quat::around(kUp, way.x * degreesPerUnit) * tilted);
    };

    bool isFinger = event.id >= 0;
    if (event.id == LeftButton || isFinger)
        people.SetLocalRotation(Quat::around(kUp, -way.x * kOrbitStep) * people.localRotation());
    else if (mLocked) return;
    else if (event.id == MiddleButton)
        camera.SetPosition(camera.position() - camera.rotation() * Vec3{way.x, way.y, 0} * kShiftStep);
    else if (event.id == RightButton) turn(kLookStep);
    else if (event.id == AltButton) {
        // The camera turns, and goes round the people by the same angle, so that they stay in sight.
        Quat before = camera.rotation();
        turn(kOrbitStep);
        Quat change = camera.rotation() * before.inverse();
        Vec3 middle = people.position() + kUp;  // a metre above their feet
        camera.SetPosition(middle + change * (camera.position() - middle));
    }
}

}  // namespace Palvo::Scenes::PlayerViewer
