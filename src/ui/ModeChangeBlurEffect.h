#pragma once

#include "engine/Component.h"

namespace DaskExtensions {
class ViewBase;
}

namespace Palvo::Scenes::HomeTop {

// Blurs the background while a view comes in; the next view that is given takes the blur away again.
class ModeChangeBlurEffect : public Component {
public:
    static bool IsBlurEffect();
    static void SetBlurEffect(DaskExtensions::ViewBase* view);  // nullptr ends it at once
    static void StopBlurEffect();

    void OnFrame() override;

private:
    Handle<DaskExtensions::ViewBase> mView;
    float mBlurStart = 0, mBlurEnd = 0;
};

}  // namespace Palvo::Scenes::HomeTop
