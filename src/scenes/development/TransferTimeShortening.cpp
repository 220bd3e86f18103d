// Shortens a training abroad, by items or at once for the paid currency.
#include "scenes/development/TransferTraining.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterItem.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/Shop.h"
#include "shell/scene/Screen.h"
#include "widgets/Change.h"
#include "widgets/CountDownTimer.h"
#include "widgets/ItemIcon.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::TransferTraining {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;

// The time that is left, and what the chosen items would leave of it.
struct TimeChange : Component, OwnLook {
    ELEMENT(Label, mRemainingTimeTitle, text("transfer_training_time_time_text"));
    ELEMENT(Shared::CountDownTimer, mBeforeTime);
    ELEMENT(Image, mArrow);
    ELEMENT(Shared::CountDownTimer, mAfterTime);

    void Dress() override;

    // Both values are times that are left, not points in time. If they are equal, nothing is
    // chosen yet, and the arrow and the second timer are hidden. With 7200 before and 3600 after,
    // both timers are seen.
    void Show(int64_t before, int64_t after) {
        String noForm;  // nothing but the time is shown
        String whenOver = T("transfer_training_time_end_time");
        mBeforeTime->StartCountDown(before, noForm, whenOver);
        mAfterTime->StartCountDown(after, noForm, whenOver);
        mArrow->SetActive(after != before);
        mAfterTime->SetActive(after != before);
    }
};

}  // namespace

namespace TimeShortening {
namespace {

constexpr int kFinishNowShopItem = 37;  // its price in the shop's records is that of finishing at once
constexpr int kSecondsToConfirm = 300;  // then the times in the question are no longer true

// One kind of item, and how many of it are to be used.
struct ItemCell : Component, OwnLook {
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Label, mNameText);
    ELEMENT(Button, mBtnDown, say("－"));
    ELEMENT(Label, mNumText);
    ELEMENT(Button, mBtnUp, say("＋"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("transfer_top_state_abroad_btn"));
    ELEMENT(TimeChange, mTime, span(1));
    ELEMENT(Shared::Price, mPrice, span(1));
    ELEMENT(Button, mButtonGbPi, text("transfer_training_time_gb_btn"), span(1), filled);
    ELEMENT(Label, mInfoText, text("transfer_training_time_info"), note);
    ELEMENT(Template<ItemCell>, mShorteningObj);
    ELEMENT(Button, mShorteningUseButtonPi, text("transfer_training_time_item_btn"), filled);
    ELEMENT(Button, mCloseButtonPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // One entry for each row on the page. The buttons of a row know their entry by its index, so
    // entries may be appended, but not removed or reordered while the window is open.
    struct Choice {
        Ref<SSvTimeShorteningInfo> info;
        Handle<ItemCell> cell;
        int chosen = 0;  // how many of this item are to be used
    };

    void Show() override {
        String held = LocalizedNumberFormat(Context::GetResourceInfo()->cp);
        mView->mPrice->Set(Dialog::IconTag(Dialog::Resource::CP) + " " + held, CostText(costOfFinishing()));
        // Without a record in the shop there is no price. The button is then disabled, and
        // OnGbBtnClick can rely on a price that isn't null.
        mView->mButtonGbPi->SetInteractable(bool(costOfFinishing()));
        mView->mButtonGbPi->onClick = bind(this, &Scene::OnGbBtnClick);
        mView->mShorteningUseButtonPi->onClick = bind(this, &Scene::OnItemUseClick);
        mView->mCloseButtonPi->onClick = bind(this, &Scene::Close);
        for (auto& info : mBuilder->mTimeItemList)
            if (info->item && GetItem(info->item->id)) AddRow(info);  // an item that the master data lacks has no name
        // This first call, with nothing chosen, also sets the numbers and the state of the
        // buttons, which AddRow leaves open.
        TimerItemUpdate();
    }

    int SlotIdx() const { return mBuilder->mLoandealSlot->slot_idx; }

    // ---- By items

    void AddRow(const Ref<SSvTimeShorteningInfo>& info) {
        ItemCell* cell = mView->mShorteningObj.Clone();
        // Taken before the entry is added, so it is that entry's own index. It can differ from the
        // index in mTimeItemList, because Show leaves out some items.
        int index = mChoices.size();
        mChoices.add({info, cell});
        cell->mItemIcon->UpdateContents(info->item);
        cell->mItemIcon->mTouchable = false;
        cell->mNameText->SetText(GetItemName(info->item->id));
        cell->mBtnUp->onClick = bind(this, [this, index] { Add(index, 1); });
        cell->mBtnDown->onClick = bind(this, [this, index] { Add(index, -1); });
    }

    // The count has no limits of its own here. TimerItemUpdate keeps it between 0 and the number
    // held by disabling the buttons, so it has to run after each change.
    void Add(int index, int count) {
        mChoices[index].chosen += count;
        TimerItemUpdate();
    }

    int64_t TotalDecTime() const {
        int64_t seconds = 0;
        // Widened before the multiplication, so that a large product doesn't overflow an int. Two
        // items of 3600 seconds and one of 600 make 7800.
        for (auto& choice : mChoices) seconds += int64_t(choice.chosen) * choice.info->dec_time;
        return seconds;
    }
    // The cut moves the end of the training forward: an end at 10000 with a cut of 3600 counts as
    // one at 6400. Without a cut, this is the time that is really left.
    int64_t TimeLeft(int64_t cut = 0) const { return Context::GetTimeEstimate(mBuilder->mLoandealSlot->end_tm - cut); }

    void TimerItemUpdate() {
        int64_t cut = TotalDecTime();
        mView->mTime->Show(TimeLeft(), TimeLeft(cut));
        mView->mShorteningUseButtonPi->SetInteractable(cut > 0);
        // All rows are updated, not just the one that was touched, since the time left after the
        // cut decides for each whether more can be added.
        for (auto& [info, cell, chosen] : mChoices) {
            // More can be added as long as any time is left, so the last item may cut more than is
            // needed. With 1000 seconds left and items of 600, a second one is still allowed, but
            // not a third.
            cell->mBtnUp->SetInteractable(TimeLeft(cut) > 0 && chosen < info->item->num);
            cell->mBtnDown->SetInteractable(chosen > 0);
            cell->mNumText->SetText(T("transfer_training_time_item_num", LocalizedNumberFormat4Cost(chosen)));
            if (info->item->num < 1) cell->mNumText->SetColor(ColorDef::TextColor_Red);
        }
    }

    void OnItemUseClick() {
        auto window = New<TimeShorteningDialog::Builder>();
        window->mBeforeTime = TimeLeft();
        window->mAfterTime = TimeLeft(TotalDecTime());
        // Opened at 1000, the question can be confirmed up to and including 1300. From 1301 on,
        // this window closes and no items are sent.
        int64_t deadline = Context::serverTm() + kSecondsToConfirm;
        window->mCb = bind(this, [this, deadline] {
            if (deadline < Context::serverTm()) {
                QuickDialog(T("transfer_training_time_time_out"));
                return Close();
            }
            UseItems();
        });
        window->AddScene();
    }

    Routine UseItems() {
        Array<int> ids(0);
        for (auto& choice : mChoices)
            for (int i = 0; i < choice.chosen; ++i) ids.add(choice.info->item->id);
        auto reply = co_await Job(TeamLimitedTransferUseItemRequest::Create(SlotIdx(), ids), {.stays = true});
        Context::SetResourceInfo(reply->resource);

        // Items come back that weren't needed, because the others have ended the training.
        auto returned = New<ReturnItemDialog::Builder>();
        returned->item_list = reply->return_item_list;
        if (!returned->item_list.empty()) returned->AddScene();

        // This window closes only after the one with the returned items.
        CloseWith(kNoResult, unbound([callback = mBuilder->mItemCb, reply] { callback(reply); }));
    }

    // ---- At once

    static Prize costOfFinishing() {
        auto row = ExtGetShopItem(kFinishNowShopItem);
        if (!row) return nullptr;
        auto price = New<SSvPrize>();
        price->type = GameDef::PRIZE_TYPE_CP;
        price->num = row->price;
        return price;
    }

    Routine OnGbBtnClick() {
        auto price = costOfFinishing();
        if (!co_await Confirm(CostDialog(T("transfer_training_immediate_finish_confirm", price->num), price))) co_return;
        // The balance is checked only after the user has agreed to the price. If it is too low,
        // nothing is requested: the user goes to the shop, or stays in this window if he declines.
        if (Context::GetResourceInfo()->cp < price->num) {
            if (co_await Confirm(Dialog::ArgumentType5(T("stadium_cp_not_enough"))))
                CloseWith(kNoResult, opens<CpShop::Builder>());
            co_return;
        }
        auto reply = co_await Job(TeamLimitedTransferFinImmediateRequest::Create(SlotIdx()), {.stays = true});
        // Unlike UseItems, this doesn't store the new balance. The reply still holds it, and the
        // page that set mGbCb counts the money from there.
        CloseWith(kNoResult, unbound([callback = mBuilder->mGbCb, reply] { callback(reply); }));
    }

    Array<Choice> mChoices;
};

// ---- Looks

void ItemCell::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = 10, .y = 8});
    room(node(), {.width = 1, .growX = 1});
    put(node(), mItemIcon, mNameText, mBtnDown, mNumText, mBtnUp);
    sized(mItemIcon, 84, 84);
    mNameText->SetStyle(text(23, kInk, kLeft));
    // The name takes the width that the icon, the buttons and the number leave, as those have
    // fixed sizes.
    room(*mNameText.node(), {.width = 1, .growX = 1});
    say(mNumText, 30, kInk);
    sized(mNumText, 64, 44);
    sized(mBtnDown, 76, 76);
    sized(mBtnUp, 76, 76);
}

SCREEN("Prefabs/HumanResources/study_abroad/win_study_abroad_time_saving")

}  // namespace
}  // namespace TimeShortening

namespace TimeShorteningDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("transfer_training_time_dialog_title"));
    ELEMENT(TimeChange, mTime, span(1));
    ELEMENT(Button, mOkButtonPi, text("common_confirm"));
    ELEMENT(Button, mCancelButtonPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The times were worked out when the button was pressed in the window below, and aren't
        // read again from the slot.
        mView->mTime->Show(mBuilder->mBeforeTime, mBuilder->mAfterTime);
        // The callback checks the deadline and then sends the items. Cancel doesn't call it, so
        // the choice in the window below stays as it was.
        mView->mOkButtonPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mCb); });
        mView->mCancelButtonPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/HumanResources/study_abroad/win_study_abroad_time_saving_confirm")

}  // namespace
}  // namespace TimeShorteningDialog

// ---- Looks

void TimeChange::Dress() {
    using namespace engine::kit;
    // Both windows of this file show this panel, so a change here affects the choice of items as
    // well as the confirmation.
    column(plate(node(), kNavy), {.top = 10, .bottom = 12, .x = 12}, 2);
    room(node(), {.width = 1, .growX = 1});
    put(node(), mRemainingTimeTitle);
    Node& times = row(box(node()));
    put(times, mBeforeTime, mArrow, mAfterTime);

    say(mRemainingTimeTitle, 22, kSoft);
    say(mBeforeTime, 44);
    Shared::Change::PaintArrow(*mArrow.node());
    say(mAfterTime, 44, kBoostOnDark);
    sized(mRemainingTimeTitle, 300, 30);
    sized(mBeforeTime, 240, 56);
    sized(mArrow, 40, 56);
    // As large as the timer before the arrow, so that the two times match. Only the colour sets
    // the new one apart.
    sized(mAfterTime, 240, 56);
}

}  // namespace Palvo::Scenes::TransferTraining
