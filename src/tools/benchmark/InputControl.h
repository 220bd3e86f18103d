#pragma once

#include "engine/space/Camera.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Visual.h"

namespace RORUR::Benchmark {

class RigidBody;

// Flies the camera with fingers, the mouse, or the keys W, A, S and D. Crates can be dragged, and a tap knocks them away.
// The right mouse button pinches: it counts as two fingers, of which one rests in the middle of the screen.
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
        Vec3 way;  // from the camera, of length 1
        Vec3 point;
        RigidBody* body;  // the crate that is hit, or none
    };
    Aim aimAt(Vec2 position) const;
    void Pinch();
    void Steer(Vec3 way);  // by a key or a button: x leads to the right, z to the front
    void MoveCamera(Vec3 way);
    void RotateCamera(Vec3 angles);

    Handle<Camera> mCamera;
    Handle<Node> m_TargetPoint;  // the parent of the camera
    bool mTurnsTarget = false;   // drags, keys and buttons turn m_TargetPoint, and so lead the camera around it
    bool m_bFrontUp = false;     // "Front" and "Back" move the camera up and down
    Handle<RigidBody> mDraggedCrate;
    Vec3 mDefaultPos, mDefaultRot;
    Vec3 mButtonWay = {0, 0, 0};  // where the button leads that is held in this frame; 0 without one
    float mNoInputTime = 0;
    float mTouchDistance = 0;  // from the first finger to each of the others, added up
    size_t mFingers = 0;       // how many were on the screen in the last frame
    size_t mMaxTouch = 0;      // how many there were at once in this gesture, at most
};

}  // namespace RORUR::Benchmark
