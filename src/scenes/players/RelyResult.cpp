#include "model/open/PlayerDetail.h"

#include "api/Player.h"
#include "framework/sound/SE.h"
#include "scenes/players/Growth.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::Rely::Result {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mFinishTitleTxt, text("rely_finish"));
    ELEMENT(PlayerDetailShield, mCard, top);
    ELEMENT(ResultAbilityLearning, mBeforeAfter);
    ELEMENT(Button, mCloseBtn, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe(kSounds, [](String name) { RORUR::Sound::SE::Player::AddCueSheet(name); });
    }

    void Show() override {
        auto& player = *mBuilder->mAfterDetail;
        mView->mCard->PopulateData(mBuilder->mAfterDetail);
        mView->mCard->SetTouchable(false);
        mView->mBeforeAfter->Set({player.old_pl_gr_sc, player.old_ps_m_lv}, {player.pl_gr_sc, player.ps_m_lv});
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        Sound::PalvoSound::Play(kSounds, kFanfare);
    }

    // What it cost is counted when it has been seen.
    void OnDestroyScene() override {
        Util::Resource::PlayResourceAnim();
        Screen::OnDestroyScene();
    }

    static constexpr const char* kSounds = "se_training";
    static constexpr int kFanfare = 26;
};

SCREEN("Prefabs/AthleteDevelopment/win_training_result")

}  // namespace
}  // namespace Palvo::Scenes::Rely::Result
