// The managers and players who raise the points of a match.
#include "api/EventPvpCup.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "model/open/CupEvent.h"
#include "shell/scene/Screen.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::EventCCT::Top::BonusConfirmDialog {
namespace {

using namespace HttpRequest;

// Fills two grids of cards from a single server reply, which is kept in the builder. Load() asks
// for the reply only if the builder has none yet, and Show() relies on it being there. Going back
// runs the builder's callback before the base class leaves the scene.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWindowTtlTxt, text("bonus_confirm_dialog_win_title"), heading);
    ELEMENT(Label, mPowerBonusTitleTxt, text("bonus_confirm_dialog_bonus_title"), heading);
    ELEMENT(Label, mPowerBonusTxt, text("bonus_confirm_dialog_bonus_description"), note);
    ELEMENT(Label, mManagerTitleTxt, text("bonus_confirm_dialog_manager_list_title"), heading);
    ELEMENT(Label, mManagerTxt, text("bonus_confirm_dialog_manager_list_description"), note);
    ELEMENT(List<ManagerDetailShield>, mManagerList, columns(4), tall(240), icon("user"));
    ELEMENT(Label, mPlayerTitleTxt, text("bonus_confirm_dialog_player_list_title"), heading);
    ELEMENT(Label, mPlayerTxt, text("bonus_confirm_dialog_player_list_description"), note);
    ELEMENT(List<PlayerDetailShield>, mPlayerList, columns(4), tall(320), icon("user"));
    ELEMENT(Button, mOkBtn, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        if (mBuilder->mResp) return;
        // Kept in the builder rather than in the scene, so a second scene with the same builder
        // needs no new request.
        AddJob(EventPvpCup::EventPvpCupBonusInfoRequest::Create(), [this](auto reply) { mBuilder->mResp = reply; });
    }

    void Show() override {
        // Both lists pass their rows by reference, while the cards are given a Ref, so each row is
        // wrapped in one. The lambdas capture nothing and so don't depend on this scene.
        mView->mManagerList.Show(mBuilder->mResp->headcoach_list,
            [](ManagerDetailShield& card, SSvHeadcoach& manager) { card.PopulateData(Ref(&manager)); });
        mView->mPlayerList.Show(mBuilder->mResp->player_list,
            [](PlayerDetailShield& card, SSvPlayerDetailDisplay& player) { card.PopulateData(Ref(&player)); });
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
    }

    void OnBack2PreviousScene() override {
        // Comes first, so the callback has done its work before the way back begins.
        mBuilder->mWinCloseCb();
        Screen::OnBack2PreviousScene();
    }
};

SCREEN("Prefabs/EventCCT/win_cct_bonus_list")

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::Top::BonusConfirmDialog
