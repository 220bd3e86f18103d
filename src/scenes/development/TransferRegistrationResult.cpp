// Tells that a player has left for his training abroad.
#include "scenes/development/TransferTraining.h"

#include "framework/scene/Manager.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "ui/Sound.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::TransferTrainingRegistrationResult {
namespace {

using namespace TransferTraining;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfo, text("transfer_training_result_info"), heading);
    ELEMENT(PlayerDetailShield, mPlayerIconPi, span(.33f));
    ELEMENT(Label, mPlayerName);
    ELEMENT(CellParts2Steps, mClubName);
    ELEMENT(CellParts2Steps, mTime);
    ELEMENT(Button, mPosBtnPi, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    // Show plays kDeparture out of this cue sheet, so its loading is queued here, ahead of Show.
    void Load() override { AddJobLoadSe(SE_CUE); }

    void Show() override {
        // The builder has to carry mLoandeal and mPlayerDetail before the page opens, since both
        // are dereferenced here.
        auto& club = *mBuilder->mLoandeal;
        mView->mPlayerIconPi->PopulateData(mBuilder->mPlayerDetail);
        // The card serves as a picture here, so it doesn't react to touches.
        mView->mPlayerIconPi->SetTouchable(false);
        mView->mPlayerName->SetText(mBuilder->mPlayerDetail->name);
        mView->mClubName->UpdateView(T("transfer_training_result_clubname"), club.name);
        mView->mTime->UpdateView(T("transfer_training_time_title"), T("transfer_training_time_value", club.hour));
        // Ok leads to the top page once this one is closed, whereas the way back below leads to an
        // earlier scene.
        mView->mPosBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, [] { GoToTop(); }); });
        Sound::PalvoSound::Play(SE_CUE, kDeparture);
    }

    // The confirmation below is of no use any more, so it is left as well.
    void OnBack2PreviousScene() override {
        // The step back is put into the callback of the closing, and is skipped if the manager has
        // no scene to go back to.
        CloseWith(kNoResult, [] {
            if (RORUR::Scene::Manager::IsBackScene()) RORUR::Scene::Manager::BackSceneResultNothing();
        });
    }
};

SCREEN("Prefabs/HumanResources/study_abroad/study_abroad_registration_result", .hidesHeader = true)

}  // namespace
}  // namespace Palvo::Scenes::TransferTrainingRegistrationResult
