#pragma once

#include "chara3d/MdlSetting.h"
#include "chara3d/PhotoFace.h"
#include "chara3d/Sim3DScene.h"
#include "engine/Callback.h"
#include "engine/Routine.h"
#include "shell/StepFlow.h"

namespace Palvo {
class RorizIrodiModel;
}
namespace Palvo::Base::Sim3D {
class Sim3DChara_Rotation;
}
namespace Palvo::Scene {
class Base;
}

namespace Palvo::Scenes::RorizIrodi {

// A stage with a player whose head is made from a photo. What he looks like here is what the server is told in the end.
class RorizIrodiChara : public Base::Sim3D::Sim3DScene {
public:
    using Setting = Base::Sim3D::MdlSetting;
    using Part = int Setting::*;

    // To be called in Load() of the screen, which then waits for all that he is made from.
    static Ref<Setting> AbLoad(Palvo::Scene::Base& scene, const RorizIrodiModel& model, Base::Sim3D::MotionBundleType motions);
    void Show(const Ref<Setting>& setting, Frame frame);
    void SwitchCamera(Frame frame);  // he turns to the camera, and fades in if the frame is another one
    void AttachRotation();           // lets the user turn him by dragging

    Callback<> eventAbLoadError;     // called when a part can't be loaded; he keeps the one that he had
    void Change(Part part, int id);  // nobody can tap until the part is there
    void SetTone(const Base::PhotoVantu::Tone& tone);
    void Repaint();  // to be called when the skin of his head has changed
    const Setting& Looks() const { return *mSetting; }
    Base::Sim3D::Sim3DChara& Chara() const;

    // He wears `kit` and stands still for the picture. `into` gets it, and must outlast the routine.
    Routine TakePhotoForFace(Ref<UniformSetting> kit, int width, int height, Ref<engine::Texture>* into);

    void SetBackground(const Ref<engine::Texture>& picture) { mBackground = picture; }
    // The picture that the press gets: him as he is seen, with the background from SetBackground().
    Ref<engine::Texture> TakePhotoForPress() const;
    void Draw(engine::DrawList& list) const override;

private:
    void Place(Frame frame);
    Routine Wear(Ref<UniformSetting> kit);

    Ref<Setting> mSetting;
    Handle<Base::Sim3D::Sim3DChara> mChara;
    Handle<Base::Sim3D::Sim3DChara_Rotation> mRotation;
    Ref<engine::Texture> mBackground;
    Frame mCamType = WholeBody;
    int mChanges = 0;  // how many parts are still loading
    std::optional<StepFlow::Blocker> mBlocker;
};

}  // namespace Palvo::Scenes::RorizIrodi
