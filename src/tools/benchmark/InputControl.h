#pragma once

#include "engine/space/Camera.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Visual.h"

namespace RORUR::Benchmark {

class RigidBody;

// Flies the camera by what fingers, mouse and W, A, S, D do on its node, and lets them drag and knock the crates.
// The right mouse button pinches, as a second finger in the middle of the screen would.
class InputControl : public engine::Visual {
public:
    void SetCamera(Camera& camera);
    void OnGUI();
    bool isIdle() const;  // nobody has touched the screen for so long that the panels make way

    bool Catches(Vec2) const override { return true; }
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    struct Aim {
        Vec3 way, point;
        RigidBody* body;
    };
    Aim aimAt(Vec2 position) const;
    void pinch();
    void push(Vec3 way);  // x goes to the right, z to the front
    void MoveCamera(Vec3 way);
    void RotateCamera(Vec3 angles);

    Handle<Camera> mCamera;
    Handle<Node> m_TargetPoint;  // the parent of the camera
    bool mTurnsTarget = false;
    bool m_bFrontUp = false;  // "Front" and "Back" move the camera up and down
    Handle<RigidBody> mDragReciever;
    Vec3 mDefaultPos, mDefaultRot;
    Vec3 mPushed = {0, 0, 0};  // the way of the button that is held in this frame
    float mNoInputTime = 0, mTouchDistance = 0;
    size_t mFingers = 0;   // how many were on the screen in the last frame
    size_t mMaxTouch = 0;  // how many there were at once in this gesture, at most
};

}  // namespace RORUR::Benchmark
