#pragma once

#include "engine/engine.h"

namespace Palvo::Base::Sim3D {
class Sim3DScene;
}

namespace Palvo::Scenes::PlayerViewer {

// Moves the camera of a stage freely: the wheel goes nearer, the middle button shifts, the right one turns, and the left one
// with Alt goes round. The left button alone turns the person, as a finger does.
class CameraController : public Component {
public:
    bool mLocked = true;  // the camera stays where it is; the person can still be turned
    void Reset();

    void OnScroll(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    Base::Sim3D::Sim3DScene& stage() const;
};

}  // namespace Palvo::Scenes::PlayerViewer
