#include "model/open/Players.h"

#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "scenes/players/Growth.h"
#include "scenes/players/Podium.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::Rely::Result {
namespace {

using namespace Base::Sim3D;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mFinishTitleTxt, text("rely_finish"));
    ELEMENT(Podium, m3dModelViewport, tall(480), span(1));
    ELEMENT(Label, mDescriptionTxt, text("skill_inheritance_enhancement_change"));
    ELEMENT(ResultAbilityLearning, mBeforeAfter);
    ELEMENT(Button, mCloseBtn, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        mFigure = MdlSettingPlayer(mBuilder->mAfterDetail, mBuilder->mUniformSetting);
        mFigure->Motions = MotionBundleAthleteDev(LineOf(mBuilder->mAfterDetail->pd_id));
        for (auto& name : mFigure->BundleNames()) AddJob(name);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        auto& player = *mBuilder->mAfterDetail;
        Present(*mView->m3dModelViewport, mFigure, .5f);
        mView->mBeforeAfter->Set({player.old_pl_gr_sc, player.old_ps_m_lv}, {player.pl_gr_sc, player.ps_m_lv});
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        Sound::PalvoSound::Play(kSounds, kFanfare);
    }

    // What it cost is counted when it has been seen.
    void OnDestroyScene() override {
        Util::Resource::PlayResourceAnim();
        Screen::OnDestroyScene();
    }

    // Who trains together: goalkeepers, defenders, midfielders and forwards.
    static int LineOf(int posDetailId) { return posDetailId < 2 ? 1 : posDetailId < 5 ? 2 : posDetailId < 9 ? 3 : 4; }

    Ref<MdlSetting> mFigure;
    static constexpr const char* kSounds = "se_training";
    static constexpr int kFanfare = 26;
};

SCREEN("Prefabs/AthleteDevelopment/win_training_result")

}  // namespace
}  // namespace Palvo::Scenes::Rely::Result
