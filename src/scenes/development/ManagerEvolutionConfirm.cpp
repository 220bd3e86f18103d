// Asks whether a player shall become a manager.
#include "model/open/Training.h"

#include "api/Grow.h"
#include "api/Player.h"
#include "model/features/AthleteDevModel.h"
#include "scenes/development/CostPanel.h"
#include "scenes/development/Metamorphosis.h"
#include "shell/scene/Screen.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::AthleteDevManagerEvolution::Confirm {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_top_headcoach_evolve"));
    ELEMENT(Metamorphosis<ManagerDetailShield>, mCards);
    ELEMENT(Label, mConfirmTxt, text("headcoach_evolve_resource_check_confirm"));
    ELEMENT(CostPanel, mCost);
    ELEMENT(Label, mRemoveWearTxt, text("headcoach_evolve_remove_wear_confirm"), note);
    ELEMENT(Label, mIrreversibleTxt, text("headcoach_evolve_warning_irreversible"), note);
    ELEMENT(Button, mBtnConfirm, text("dialog_ok"));
    ELEMENT(Button, mBtnCancel, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& model = *mBuilder->mModel;
        // May be null. The cost panel is then hidden and canPay keeps its false, so the confirm
        // button stays locked.
        auto& price = model.Data->hc_evolve_info;
        bool isRental = model.Data->is_rental == 1;
        ShowCards(model.Data->player_detail, isRental);
        mView->mCost->SetActive(bool(price));
        bool canPay = false;
        // Set() fills the panel and also tells whether the price can be paid, so it has to run
        // before the button is set.
        if (price) canPay = mView->mCost->Set(model, price->cost_coin, price->cost_item_list);
        // A rented player can't be turned into a manager, even if the coins and items suffice.
        mView->mBtnConfirm->SetInteractable(canPay && !isRental);
        // Confirming hands over mConfirmCb. The cancel button calls Close() without a callback of
        // its own; mCancelCallback is handed over in OnBack2PreviousScene().
        mView->mBtnConfirm->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mConfirmCb); });
        mView->mBtnCancel->onClick = bind(this, &Scene::Close);
    }

    void ShowCards(const Ref<HttpRequest::SSvPlayerDetail>& player, bool isRental) {
        auto& cards = *mView->mCards;
        // The player's card is for looking at, so touches are off. A rented one is labelled, which
        // also tells why the confirm button is locked.
        cards.mBefore->PopulateData(player);
        cards.mBefore->SetTouchable(false);
        if (isRental) cards.mBefore->SetCoverLabel(PlayerDetailShield::Label::isRental);
        // There is no manager yet, so his card is built from the two manager fields that the
        // player already carries.
        cards.mAfter->PopulateData(New<ClManagerData>(player->hc_id, player->hc_assistant));
        // A tap and a long press do the same here: both run the opener's mDetailCb.
        cards.mAfter->mOnClick = mBuilder->mDetailCb;
        cards.mAfter->mOnLongPress = mBuilder->mDetailCb;
        cards.mBeforeTxt->SetText(T("headcoach_evolve_player"));
        cards.mAfterTxt->SetText(T("headcoach_evolve_after_evolve"));
    }

    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCancelCallback); }
};

SCREEN("Prefabs/AthleteDevelopment/win_promote_manager")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevManagerEvolution::Confirm
