#pragma once

#include "engine/Routine.h"
#include "engine/ui/Visual.h"

namespace Palvo::Base::Sim3D {
class Sim3DChara;
}

namespace Palvo::Scenes::HomeTop {

// She stands behind the buttons. Once she idles she moves now and then, and otherwise when nobody has tapped for a while.
class Secretary : public engine::Visual {
public:
    void Load();
    void PlayIdle();
    Base::Sim3D::Sim3DChara* mCharaMdl() const { return mChara.get(); }
    void OnFrame() override;

private:
    Routine CoPlay();
    Handle<Base::Sim3D::Sim3DChara> mChara;
    double mLastTouchTime = 0;
};

}  // namespace Palvo::Scenes::HomeTop
