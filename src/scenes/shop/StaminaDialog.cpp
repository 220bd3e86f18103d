// More energy for the schedule: by drinks, chosen by hand or automatically, or for paid currency.
#include "api/ByMode.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Prizes.h"
#include "model/features/Models.h"
#include "model/open/Shop.h"
#include "shell/StaminaRecovery.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::StaminaDialog {
namespace {

using namespace HttpRequest;
using Item = SSvScheEnRecoveryItemInfo;

struct StaminaItemListCell : Component {
    ELEMENT(ItemIcon, mIconPi);
    ELEMENT(Label, mItemTitle);
    ELEMENT(Label, mItemInfo, note);
    ELEMENT(Button, mUseButton, text("common_use"), filled);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDialogInfo, text("common_recover_used_item_title"), heading);
    ELEMENT(List<StaminaItemListCell>, mItemList, icon("cube"));
    ELEMENT(Label, mAutoRecoveryInfo, text("common_recover_used_item_auto_info"), note);
    ELEMENT(Button, mAutoRecoveryBtnPi, text("common_recover_used_item_auto_btn"), filled);
    ELEMENT(Button, mCloseButtonPi, text("dialog_close"), wayOut);
};

// One kind of drink and how many of it to use. Both ways of choosing, by hand and automatic, end
// in an array of these for UseItems().
struct Use {
    Ref<SSvPrize> item;
    int count;
};

// Drinks for at most so much energy as there is room for: first the strongest, then the weaker ones.
Array<Use> drinksThatFit(const Array<Ref<Item>>& items, int room) {
    Array<Use> uses(0);
    // Example: with room for 100 and drinks of 50 (one owned), 20 (ten owned) and 10 (five owned),
    // it takes one, then two, then one. The room goes from 100 to 50, to 10, to 0.
    for (auto& item : items.sorted([](auto& a, auto& b) { return a->add_en > b->add_en; })) {
        auto& owned = item->item_info;
        // Relies on the ids of the schedule drinks lying next to each other. Whatever else is in
        // the list keeps its row in the dialog but is not used automatically.
        bool isDrink = owned->id >= ItemDef::SCHEDULE_EN_1 && owned->id <= ItemDef::SCHEDULE_EN_3;
        // The second test also keeps a zero out of the division below.
        if (!isDrink || item->add_en < 1) continue;
        // Rounds down, so the energy never goes over the maximum. With no room, or less than none,
        // the count is below 1 and the drink is skipped.
        int count = std::min(room / item->add_en, owned->num);
        if (count < 1) continue;
        uses.add({owned, count});
        room -= count * item->add_en;
    }
    return uses;
}

class Scene : public Screen<Builder, View> {
    // Goes through the model each time and returns a reference, so writing to it changes what the
    // other users of the model see.
    SSvScheEnRecoveryInfo& offer() const { return *mBuilder->mModel->ItemInfo; }
    // How much energy the user can still take.
    int room() const { return offer().max_recovery_num - mBuilder->mNowEn; }

    void Show() override {
        mView->mCloseButtonPi->onClick = bind(this, &Scene::Close);
        mView->mAutoRecoveryBtnPi->onClick = bind(this, &Scene::OnClickAutoRecoveryBtn);
        // The list gets the array while it is still empty. Refresh() fills it and has the rows
        // drawn.
        mView->mItemList.Show(mRows, bind(this, &Scene::Fill));
        Refresh();
    }

    void Refresh() {
        // The first row offers energy for paid currency.
        auto cp = New<Item>();
        // This row doesn't come from the server: it is put together in the shape of a drink, with
        // the user's currency as the owned number, so that Fill() can treat both kinds alike.
        cp->item_info = New<SSvPrize>();
        cp->item_info->type = GameDef::PRIZE_TYPE_CP;
        cp->item_info->num = Context::GetResourceInfo()->cp;
        cp->add_en = offer().cp_add_en;

        // The list holds this array. With another one it would fade in anew, only to show other numbers.
        mRows.clear();
        mRows.add(cp);
        mRows.addAll(offer().item_info_list);
        mView->mItemList->Refresh();

        // The second career's request has room for one drink only.
        bool takesSeveral = GameMode::isMainCareer();
        mView->mAutoRecoveryInfo->SetActive(takesSeveral);
        mView->mAutoRecoveryBtnPi->SetActive(takesSeveral);
        // Asks the same function that the click uses, so the button is enabled exactly when there
        // is at least one drink to send.
        mView->mAutoRecoveryBtnPi->SetInteractable(!drinksThatFit(offer().item_info_list, room()).empty());
    }

    void Fill(StaminaItemListCell& cell, Item& item) {
        auto& owned = item.item_info;
        bool isCp = owned->type == GameDef::PRIZE_TYPE_CP;
        cell.mIconPi->UpdateContents({.mType = owned->type, .mId = owned->id, .mNum = owned->num, .mTouchable = false});
        cell.mItemTitle->SetText(isCp ? T("common_recover_used_GB_name", offer().cp_cost) : GetPrizeName(owned));
        cell.mItemInfo->SetText(isCp ? T("common_recover_used_GB_msg", item.add_en) : GetItemInfo(owned));

        int needed = isCp ? offer().cp_cost : 1;
        // A full portion has to fit: with room for 30, a drink of 40 can't be used. One drink is
        // enough to own, while the currency must cover the whole cost.
        cell.mUseButton->SetInteractable(item.add_en <= room() && owned->num >= needed);
        // The handler of a drink keeps a reference to its item, because UseItems() replaces the
        // model's list while a window for the old item may still be open.
        if (isCp) cell.mUseButton->onClick = bind(this, &Scene::UseCp);
        else cell.mUseButton->onClick = bind(this, [this, item = Ref<Item>(&item)] { ChooseCount(item); });
    }

    void UseCp() {
        // The limit on refills is checked before the question, so nobody confirms a payment that
        // can't be made. Whether the currency suffices was already settled by the row's button.
        if (offer().cp_cur_num >= offer().cp_max_num) return QuickDialog(T("cp_recovery_over_limit"));
        // Once it is paid, this window closes.
        Callback<> pay = bind(this, [this] { mBuilder->mClickUseGBCb(bind(this, &Scene::Close)); });
        Shared::ConfirmRefill(offer(), pay);
    }

    void ChooseCount(const Ref<Item>& item) {
        auto choice = New<CostChoice::Builder>();
        choice->mModel = mBuilder->mModel;
        choice->mUseItem = item;
        // The number window works with this value as it was when it opened. It is not updated
        // there, one more reason to close that window after a use.
        choice->mNowEn = mBuilder->mNowEn;
        // Runs when OK is pressed in the number window: it asks for confirmation, and only a yes
        // leads to UseItems(), here with a single entry.
        choice->mClickOKBtnCb = bind(this, [this, owned = item->item_info](int count) {
            auto use = bind(this, [this, owned, count] { UseItems({Use{owned, count}}); });
            QuickDialog2Btn(T("item_recovery_confirm_item", GetItemName(owned), count), use);
        });
        choice->AddScene();
    }

    void OnClickAutoRecoveryBtn() {
        // Worked out once per click. The question lists these drinks and the same array is sent,
        // so the user gets what was confirmed.
        auto uses = drinksThatFit(offer().item_info_list, room());
        String text = T("en_recovery_confirm_item_auto_use_title") + "\n";
        for (auto& use : uses) text = text + "\n" + T("en_recovery_confirm_item_auto_use", GetItemName(use.item), use.count);
        QuickDialog2Btn(text, T("dialog_ok"), T("dialog_cancel"), bind(this, [this, uses] { UseItems(uses); }));
    }

    void UseItems(const Array<Use>& uses) {
        // Held in a local variable so that the handlers, including the one for a refusal, can
        // reach the model without going through the builder.
        auto model = mBuilder->mModel;
        bool refusalLeadsHome = model->ValidateNetworkErrorHandleLogic;
        // The request takes two parallel arrays: the count at one position belongs to the id at
        // the same position, so both must come from the same array in the same order.
        auto ids = uses.map([](auto& use) { return use.item->id; });
        auto counts = uses.map([](auto& use) { return use.count; });
        // After a refusal, RevertOrderCal tells the screen that has opened this dialog.
        AddIndependentJob(ByMode<HttpRequest::Common::UserAddScheduleEnByItemRequest>::Create(ids, counts),
            [this, model](auto reply) {
                auto newer = reply->sche_en_recovery_info;
                offer().item_info_list = newer->item_info_list;  // its other fields follow when the notice is closed
                // The order matters from here on: the new resources must be stored before mNowEn
                // is read from them, and both must be current before Refresh() works out the rows
                // and the room.
                Context::SetResourceInfo(Shared::AfterRefill(reply->resource));
                Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RECOVERY);
                // The opener hears of the new state only through this notice. Its callback holds
                // the model and the reply's data but not this scene, so it doesn't depend on the
                // dialog still being open.
                QuickDialog(T("cp_recovery_complete", reply->result_add_en),
                    unbound([model, newer] { model->RecoveryFinishedCb(newer); }));
                model->NotifyObservers();  // closes the window in which the number was chosen
                mBuilder->mNowEn = Context::GetResourceInfo()->sche_en;
                Refresh();
            },
            {.onError = [model] { model->RevertOrderCal(); }, .stays = !refusalLeadsHome});
    }

    // Owned here and shared with the list, so Refresh() empties and refills it instead of
    // assigning a new array.
    Array<Ref<Item>> mRows = Array<Ref<Item>>(0);
};

SCREEN("Prefabs/Home/win_recovery_item")

}  // namespace
}  // namespace Palvo::Scenes::StaminaDialog
