#pragma once

#include "engine/engine.h"

namespace Palvo::Base::Sim3D {
class Sim3DScene;
}

namespace Palvo::Scenes::PlayerViewer {

// Moves the camera of a stage freely: the wheel goes nearer, the middle button shifts, the right one turns, and the left one
// with Alt goes round. Without it, the person turns.
class CameraController : public Component {
public:
    bool mLocked = true;
    void Reset();

    void OnScroll(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    Base::Sim3D::Sim3DScene& stage() const;
};

}  // namespace Palvo::Scenes::PlayerViewer
