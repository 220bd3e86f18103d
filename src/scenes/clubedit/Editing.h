#pragma once

// What the screens of the club editor share.

#include "api/ByMode.h"
#include "api/Kit.h"
#include "api/TeamEdit.h"
#include "chara3d/Sim3DScene.h"
#include "model/UniformSetting.h"
#include "model/features/ClubEditModel.h"
#include "model/open/ClubEdit.h"
#include "model/open/Dialog.h"
#include "model/open/With.h"
#include "shell/scene/Screen.h"
#include "widgets/Icons.h"

namespace Palvo {
class ClubEditChara;
}

namespace Palvo::Scenes::ClubEdit {

bool IsFounding();  // whether one of the tutorials runs: the club is then sent as a whole at its end
void HideBarsWhileFounding(Scene::ScreenSettings& settings);  // hides header, footer and menu

void PaintSky(Node& stage);  // lies behind what is being edited

// A doll that turns in a kit. It fades in once its model is loaded.
class KitStage : public Component, public OwnLook {
public:
    KitStage();
    ~KitStage() override;
    void Wear(const Ref<UniformSetting>& kit);
    void Dress() override;

    ELEMENT(Base::Sim3D::Sim3DScene, mViewPort);
    ELEMENT(Label, mSideTxt);
    ELEMENT(Button, mBtnReverse);

private:
    void Loaded();
    void Apply();
    Ref<ClubEditChara> mChara;
    Ref<UniformSetting> mKit;
    bool mIsLoaded = false;
};

// A cell of a grid of emblems, designs, colours or flags.
struct Choice : Component, OwnLook {
    ELEMENT(EditIcon, mIcon);
    ELEMENT(Label, mCoverTxt, say(""));  // says why it can't be chosen

    void Set(bool isChosen, const Callback<>& click, bool isLocked = false, const String& cover = "");
    void Dress() override;
};

}  // namespace Palvo::Scenes::ClubEdit
