/*
 * Keeps one doll and passes changes of its kit on to it. LoadAb() must come first, since the other
 * methods, except Remove3DScene(), use the doll without a check. Each setter changes the kit that
 * the doll's settings hold, then calls ApplyUniform() to make the change visible.
 */
#include "chara3d/ClubEditChara.h"

#include "api/Kit.h"
#include "chara3d/Rotation.h"
#include "chara3d/Sim3DScene.h"
#include "model/UniformSetting.h"

namespace Palvo {

using namespace Base::Sim3D;

// Where a kit has each garment, in the order of ClubEditChara::Garment.
static constexpr struct {
    // Pointers to members let one function serve all garments: Pants is 1, which picks Pnt and
    // SetPntID. A new garment needs its row at the same place as in the enum.
    UniformSetting::Part UniformSetting::*part;
    void (UniformSetting::*setId)(int);
} kGarments[] = {
    {&UniformSetting::Sht, &UniformSetting::SetShtID},
    {&UniformSetting::Pnt, &UniformSetting::SetPntID},
    {&UniformSetting::Sox, &UniformSetting::SetSoxID},
};

ClubEditChara::ClubEditChara() = default;
ClubEditChara::~ClubEditChara() { Remove3DScene(); }

void ClubEditChara::LoadAb(const Ref<UniformSetting>& kit, const Callback<>& loaded) {
    // A second load replaces the doll of the first.
    Remove3DScene();
    mChara = Node::Create("Sim3DChara")->AddComponent<Sim3DChara>();
    mChara->node().AddComponent<Sim3DChara_Rotation>()->turnsByItself = true;
    mChara->AbLoad(MdlSettingDoll(kit), bind(mChara.get(), [chara = mChara.get(), loaded] {
        chara->SetMotion(Motion::Idle);
        // Hidden before `loaded` is called, so that a callback which calls Create3DScene() has the
        // last word and the doll is shown.
        chara->SetActive(false);
        loaded();
    }));
}

void ClubEditChara::Create3DScene(Sim3DScene& viewport) {
    viewport.Attach(*mChara);
    viewport.SetFrame(Sim3DScene::Doll);
    SetActive(true);
}

void ClubEditChara::Remove3DScene() {
    // Clearing the handle makes a repeated call harmless, such as the one from the destructor.
    if (mChara) mChara->node().Destroy();
    mChara = nullptr;
}

TweenAlphaModel& ClubEditChara::AttachTweenAlphaModel() { return TweenAlphaModel::Of(mChara->node()); }
Sim3DChara_Rotation& ClubEditChara::Rotation() const { return *mChara->node().GetComponent<Sim3DChara_Rotation>(); }
void ClubEditChara::Reverse() { Rotation().Reverse(); }

UniformSetting& ClubEditChara::kit() const { return *mChara->MdlSettings()->Uniform; }
int ClubEditChara::UniformSetID() const { return kit().UniformSetID(); }

void ClubEditChara::SetUniformSetID(int id) {
    kit().SetUniformSetID(id);
    mChara->ApplyUniform();
}

void ClubEditChara::SetPartID(Garment garment, int id) {
    (kit().*kGarments[garment].setId)(id);
    mChara->ApplyUniform();
}

void ClubEditChara::SetPartColor(Garment garment, int number, int color) {
    auto& part = kit().*kGarments[garment].part;
    // Callers count colours from 1, so number 3 is at index 2.
    part.Colors.at(size_t(number - 1)) = color;
    mChara->ApplyUniform();
}

}  // namespace Palvo
