// Presents a piece of gear that has been improved.
#include "scenes/wear/WearViews.h"

#include "api/MasterWear.h"
#include "engine/ui/Kit.h"
#include "ui/Sound.h"
#include "ui/Tween.h"

namespace Palvo::Scenes::Wear::Improve::Result {
namespace {

// Shows a piece after its improvement, with its level, the gain and its bonuses, while a sound
// plays and the card grows into place. The builder brings the new state and, if known, the old
// one; on the way back its callback takes over.
constexpr const char* SE_CUE = "se_training";
constexpr int kFanfare = 25;

// How far it is improved now, and by how much more than before.
struct NewLevel : Component, OwnLook {
    ELEMENT(Label, mImproveNumTxt);
    ELEMENT(Label, mImproveDiffTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mImproveResultTxt, text("wear_improve_result_title"), triumph);
    ELEMENT(WearDetailShield, mWearIconPi, span(.36f));
    ELEMENT(Label, mNameTxt);
    ELEMENT(NewLevel, mNewLevel);
    ELEMENT(Label, mImproveResultInfoTxt, text("wear_improve_result_info"), note);
    ELEMENT(Shared::PlayStyleBuff[kMostBuffs], mBuffPiList, span(.33f));
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // Queued here so that the cue is there when Show plays it.
    void Load() override { AddJobLoadSe(SE_CUE); }

    void Show() override {
        auto& wear = mBuilder->mWearData;
        auto& old = mBuilder->mOldWearData;
        // From level 3 to level 5 the gain is 2.
        int gain = old ? wear->improveLv - old->improveLv : 1;  // if the old piece isn't known: 1, the least that it can be
        ShowUntappable(*mView->mWearIconPi, wear);
        constexpr bool kIsTouchable = true;
        // The negation passes false, so the bonuses don't react to taps in this window.
        ShowBuffs(mView->mBuffPiList, wear, !kIsTouchable);
        // The gear must have its ssvWear; the improvement screen picks only targets that have one.
        mView->mNameTxt->SetText(wear->ssvWear->name);
        mView->mNewLevel->mImproveNumTxt->SetText(
            T("wear_common_improve_lv", Emphasized(Format::text("{0}", wear->improveLv)), wear->ssvWear->lv_max));
        mView->mNewLevel->mImproveDiffTxt->SetText(Emphasized(Format::text("{0}{1}", T("wear_improve_confirm_buff_plus"), gain)));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        // The card starts at .3 of its size and grows to full size after a short delay; the depth
        // stays 1.
        TweenScale::Get(*mView->mWearIconPi.node(), "play_accessory", {.3f, .3f, 1}, {1, 1, 1}).PlayDelay(.2f);
        Sound::PalvoSound::Play(SE_CUE, kFanfare);
    }

    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCloseBtnCb); }
};

// ---- Looks

void NewLevel::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.x = 20, .y = 6}, 24);
    put(node(), mImproveNumTxt, mImproveDiffTxt);
    room(node(), {.width = 1, .growX = 1});
    say(mImproveNumTxt, 28);
    say(mImproveDiffTxt, 44);
}

SCREEN("Prefabs/AthleteDevelopment/win_accessory_improvement_result")

}  // namespace
}  // namespace Palvo::Scenes::Wear::Improve::Result
