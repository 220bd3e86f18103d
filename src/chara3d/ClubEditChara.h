#pragma once

#include "chara3d/Sim3DChara.h"

namespace Palvo::HttpRequest {
struct SSvTeamEditUniform;
}
namespace Palvo::Base::Sim3D {
class Sim3DChara_Rotation;
}

namespace Palvo {

// A doll that shows a kit while it is edited, and turns by itself. Each one needs a Sim3DScene element of its own.
//
//     mChara->LoadAb(kit, loaded);  then  mChara->Create3DScene(*mView->m3dModelViewport);
class ClubEditChara : public Object {
public:
    enum Garment { Shirts, Pants, Sox };

    // A place for a screen to keep the kit that it edits, in the server's form. The doll doesn't wear it, but what LoadAb() gets.
    Ref<HttpRequest::SSvTeamEditUniform> TeamEditUniform;

    ClubEditChara();
    ~ClubEditChara() override;
    void LoadAb(const Ref<UniformSetting>& kit, const Callback<>& loaded = {});  // once loaded, the doll is hidden
    void Create3DScene(Base::Sim3D::Sim3DScene& viewport);                       // shows the doll there
    void Remove3DScene();                                                        // destroys the doll
    void SetActive(bool shown) { mChara->SetActive(shown); }
    Base::Sim3D::Sim3DChara* Sim3dChara() const { return mChara.get(); }
    Base::Sim3D::TweenAlphaModel& AttachTweenAlphaModel();  // Play() fades it in, Rewind() out
    Base::Sim3D::Sim3DChara_Rotation& Rotation() const;     // turns it when the user drags
    void Reverse();                                         // turns its back to the user, or its front again

    // The kit is changed in place, and the doll shows each change.
    int UniformSetID() const;  // the ready-made kit that it wears; 0 when the user has put its parts together
    void SetUniformSetID(int id);
    void SetPartID(Garment garment, int id);
    void SetPartColor(Garment garment, int number, int color);  // numbers from 1 to 3

private:
    UniformSetting& kit() const;
    Handle<Base::Sim3D::Sim3DChara> mChara;
};

}  // namespace Palvo
