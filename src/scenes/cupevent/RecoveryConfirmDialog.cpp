// What a recovery of TP costs and brings; OK carries it out.
#include "api/EventPvpCup.h"
#include "api/Prize.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/CupEvent.h"
#include "model/open/Dialog.h"
#include "scenes/cupevent/TournamentPoint.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::EventCCT::RecoverySelectDialog::ConfirmDialog {
namespace {

using namespace HttpRequest::EventPvpCup;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextInfo, heading);
    ELEMENT(TournamentPoint, mTpInfo);
    ELEMENT(Label, mTextAttention, text("power_recovery_dialog_recover_attention"), note);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mOkBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& resource = mBuilder->mResourceInfo;
        bool isPaid = !mBuilder->mUseItem;
        mView->mTextInfo->SetText(isPaid ? T("power_recovery_top_dialog_recover_by_cp", resource->cp_cost)
                                         : T("power_recovery_top_dialog_recover_by_item"));
        mView->mTextAttention->SetActive(isPaid);

        // CP buy as many TP as the gauge holds, and each item brings one.
        int added = isPaid ? resource->sche_en_max : mBuilder->mUseItemNum;
        mView->mTpInfo->ShowNumText(resource, added);

        // A price in items is red, one in CP isn't, as in the window before.
        String cp = Dialog::IconTag(Dialog::Resource::CP);
        if (isPaid)
            mView->mPrice->Set(cp + LocalizedNumberFormat(resource->cp), cp + LocalizedNumberFormat4Cost(resource->cp_cost));
        else
            mView->mPrice->Set(mBuilder->mUseItem, LocalizedNumberFormat(mBuilder->mUseItem->num),
                LocalizedNumberFormat4RedCost(mBuilder->mUseItemNum));

        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
        mView->mOkBtnPi->onClick = bind(this, &Scene::Recover);
    }

    void Recover() {
        if (!mBuilder->mUseItem) return RecoverByCP();
        int count = mBuilder->mUseItemNum;
        AddIndependentJob(UserAddPvpCupEnByItemRequest::Create(mBuilder->mUseItem->id, count),
            [this, count](auto reply) { OnRecovered(reply, reply->event_pvp_cup_resource, count); }, {.stays = true});
    }

    void RecoverByCP() {
        AddIndependentJob(UserAddPvpCupEnByCPRequest::Create(),
            [this](auto reply) { OnRecovered(reply, reply->event_pvp_cup_resource, reply->result_add_en); }, {.stays = true});
    }

    void OnRecovered(const Ref<wire::Record>& reply, const Ref<SSvEventPvpCupResourceInfo>& resource, int added) {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RECOVERY);
        mBuilder->mModel->SetResponse(reply);
        // The header shows the new amounts once the message has been read.
        QuickDialog(T("power_recovery_top_recovery_complete", added), unbound([resource] { TakeMoney(resource); }));
        Close();
        mBuilder->mCloseDialogCb();  // closes the window that led here
    }
};

SCREEN("Prefabs/EventCCT/win_cct_powerrecovery")

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::RecoverySelectDialog::ConfirmDialog
