// Asks before gear is taken off.
#include "scenes/wear/WearViews.h"

#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Wear.h"

namespace Palvo::Scenes::Wear::RemoveConfirm {
namespace {

using namespace HttpRequest::Wear;

// Asks whether gear shall come off, sends the request that fits the builder's mType, and passes
// the reply to mRemoveCb. The gear of one player appears as a row of cards, a selection from the
// club's gear as a list with a notice. Show and MakeRequest both read the builder, so the question
// and the request concern the same gear.
struct Cards : Component, OwnLook {
    ELEMENT(WearDetailShield[4], mWearIconPi);
    void Dress() override { PutSideBySide(node(), {mWearIconPi.begin(), mWearIconPi.end()}); }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoTxt, heading);
    ELEMENT(Cards, mCards);
    ELEMENT(::List<WearDetailShield>, mWearList, text("wear_no_list"), columns(4), icon("suitcase"));
    ELEMENT(Label, mWarningTxt, text("wear_remove_selected_list_confirm_notice"), note);
    ELEMENT(Button, mConfirmBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Indexed by the number of the RemoveType, so the order must match that of the enum.
        constexpr const char* kQuestions[] = {
            "wear_remove_confirm_info",                    // Single
            "wear_remove_all_single_player_confirm_info",  // PlayerAll
            "wear_remove_selected_list_confirm_info",      // ListAll
        };
        bool isList = mBuilder->mType == RemoveType::ListAll;
        Wears wears = mBuilder->mWearDataList;
        mView->mInfoTxt->SetText(T(kQuestions[int(mBuilder->mType)]));
        // A selection goes to the list below, so the cards get null instead of its first pieces.
        FillSlots(mView->mCards->mWearIconPi, isList ? nullptr : wears,
            [](WearDetailShield& card, ClWearData& wear) { ShowUntappable(card, &wear); });
        mView->mCards->SetActive(!isList);
        mView->mWearList->SetActive(isList);
        mView->mWarningTxt->SetActive(isList);
        if (isList) mView->mWearList.Show(wears, [](WearDetailShield& card, ClWearData& wear) { ShowWear(card, &wear); });
        mView->mConfirmBtnPi->onClick = bind(this, &Scene::OnConfirmBtnClick);
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }

    Ref<RORUR::Http::Request> MakeRequest() const {
        Wears wears = mBuilder->mWearDataList;
        // Has to return before the player is read: a selection may belong to several players, and
        // its opener sets none.
        if (mBuilder->mType == RemoveType::ListAll)
            return WearSelectRemoveRequest::Create(wears.map([](auto& wear) { return wear->uniqId; }));
        int64_t player = mBuilder->mPlayerDetail->uniq_id;
        // Only the player's id is sent; the pieces in the builder serve just for display.
        if (mBuilder->mType == RemoveType::PlayerAll) return WearAllRemoveRequest::Create(player);
        // Needs at least one piece with its ssvWear, and sends only the first.
        return WearRemoveRequest::Create({.player_id = player, .wear_id = wears[0]->uniqId, .part = wears[0]->ssvWear->part});
    }

    void OnConfirmBtnClick() {
        auto tellOpener = mBuilder->mRemoveCb;  // a copy: this window may have closed when the reply comes
        if (mBuilder->mType != RemoveType::ListAll) {
            // Captures the callback but not this, so the window can close at once while the
            // request runs on.
            AddIndependentJob(MakeRequest(), [tellOpener](auto reply) { tellOpener(reply); });
            return Close();
        }

        // The window of a list stays until the reply: after a refusal, the user needn't choose it all again.
        auto tellAndClose = [this, tellOpener](auto reply) {
            // The opener takes in the reply first, and then the window closes.
            tellOpener(reply);
            Close();
        };
        AddIndependentJob(MakeRequest(), tellAndClose, {.stays = true});
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_accessory_remove_check")

}  // namespace
}  // namespace Palvo::Scenes::Wear::RemoveConfirm
