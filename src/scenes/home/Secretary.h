#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"

namespace Palvo::Base::Sim3D {
class Sim3DChara;
class Sim3DScene;
}  // namespace Palvo::Base::Sim3D

namespace Palvo::Scenes::HomeTop {

// She stands behind the buttons. From PlayIdle() on she moves now and then, and looks bored when nobody has tapped for a while.
class Secretary : public Component {
public:
    void StandBehind(Node& buttons);  // she ends at their upper edge
    void Load(int modelId);           // 0 for the usual model
    void PlayIdle();
    void SetStill(bool isStill) { mIsStill = isStill; }  // saves work while she is covered, but lets her fade in first
    Base::Sim3D::Sim3DChara* mCharaMdl() const { return mChara.get(); }
    void OnCreate() override;
    void OnFrame() override;

private:
    Routine CoPlay();
    void lowerToButtons();
    Handle<Base::Sim3D::Sim3DScene> mSim3DScene;
    Handle<Base::Sim3D::Sim3DChara> mChara;
    Handle<Node> mButtons;
    bool mIsStill = false;
    double mLastTouchTime = 0;
};

}  // namespace Palvo::Scenes::HomeTop
