// More TP: for paid currency, or by items.
#include "api/EventPvpCup.h"
#include "api/Prize.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/MatchModels.h"
#include "model/open/CupEvent.h"
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "widgets/ItemIcon.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::EventCCT::RecoverySelectDialog {
namespace {

using namespace HttpRequest;

// The paid way: what the user has at hand, and a button that bears its price. Scene::Show() fills
// both once, as nothing that is done in this window changes them.
struct GBSection : Component {
    ELEMENT(Label, mGBAtHandTxt);
    ELEMENT(Shared::PricedButton, mOkBtnPi, text("power_recovery_top_recover_by_gb"), span(1));
};

// The way by items: a counter with minus, plus and max, and a button that leads on to the
// question. SetCount() keeps the number and the states of the buttons in step.
struct ItemSection : Component {
    ELEMENT(ItemIcon, mIconPi, span(.2f), tall(104));
    ELEMENT(Label, mItemNameTxt, span(.76f));
    ELEMENT(Button, mDnBtn, say(""), icon("minus"), span(.22f));
    ELEMENT(Label, mCostTxt, large, span(.26f));
    ELEMENT(Button, mUpBtn, say(""), icon("plus"), span(.22f));
    ELEMENT(Button, mMaxBtn, text("power_recovery_top_max"), span(.26f));
    ELEMENT(Button, mOkBtnPi, text("power_recovery_top_recover_by_item"), span(1), filled);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDescriptionTxt, text("power_recovery_top_description"), heading);
    ELEMENT(Label, mRecoveryDescriptionTxt, text("power_recovery_top_recovery_description"), note);
    ELEMENT(GBSection, mGBSection);
    ELEMENT(ItemSection, mItemSection);
    ELEMENT(Button, mCancelBtnPi, text("common_close"), wayOut);
};

// Nothing is recovered here. The scene works out what the user may choose, then Ask() hands the
// choice to ConfirmDialog, which sends the request. The limits are worked out from the builder's
// resource at each call, so a change of sche_en counts from the next press on.
class Scene : public Screen<Builder, View> {
    EventPvpCup::SSvEventPvpCupResourceInfo& resource() const { return *mBuilder->mResource; }
    // How many more TP (here the sche_en) the user can have. What he buys may go beyond what the gauge holds.
    int roomForTP() const { return resource().recovery_tp_max - resource().sche_en; }
    // Only the first entry of the list is offered. The result may be null, which the callers test
    // before they read it.
    Ref<SSvPrize> item() const { return resource().item_list.get(0); }
    // Each item brings one TP.
    int mostItems() const { return item() ? std::max(std::min(item()->num, roomForTP()), 0) : 0; }

    void Show() override {
        String cp = Dialog::IconTag(Dialog::Resource::CP);
        GBSection& paid = *mView->mGBSection;
        paid.mGBAtHandTxt->SetText(T("power_recovery_top_at_hand", cp + LocalizedNumberFormat(resource().cp)));
        paid.mOkBtnPi->SetPrice(cp + LocalizedNumberFormat4Cost(resource().cp_cost));
        int bought = resource().sche_en_max;  // as many TP as the gauge holds
        // CP buy a whole gauge or nothing, so all of it must fit below recovery_tp_max. With a
        // gauge of 5 and a limit of 10, a user with 5 TP has room for 5 and may buy; with 6 TP
        // there is room for 4, and the button is dead even if he has the CP.
        paid.mOkBtnPi->SetInteractable(resource().cp >= resource().cp_cost && bought <= roomForTP());
        // Without an item, the question is about CP.
        paid.mOkBtnPi->onClick = bind(this, [this] { Ask(); });

        ItemSection& items = *mView->mItemSection;
        items.SetActive(bool(item()));
        if (item()) {
            items.mIconPi->UpdateContents(item());
            items.mItemNameTxt->SetText(GetItemName(item()));
        }
        // These handlers may ask for a number out of range, as SetCount() brings it back within
        // the limits.
        items.mUpBtn->onClick = bind(this, [this] { SetCount(mNum + 1); });
        items.mDnBtn->onClick = bind(this, [this] { SetCount(mNum - 1); });
        items.mMaxBtn->onClick = bind(this, [this] { SetCount(mostItems()); });
        items.mOkBtnPi->onClick = bind(this, [this] { Ask(item()); });
        // Must come after the section is filled: it writes the first number and sets the states of
        // the buttons. At 0 the OK button is dead until the user has chosen at least one item.
        SetCount(0);
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }

    void SetCount(int count) {
        // mostItems() is never below 0, which std::clamp needs, as its lower bound may not exceed
        // the upper one. With 3 items, 8 TP and a limit of 10 there is room for 2, so a count of 3
        // becomes 2. With 12 TP the room is -2 and the count stays 0.
        mNum = std::clamp(count, 0, mostItems());
        ItemSection& items = *mView->mItemSection;
        items.mCostTxt->SetText(LocalizedNumberFormat4RedCost(mNum));
        items.mDnBtn->SetInteractable(mNum > 0);
        items.mOkBtnPi->SetInteractable(mNum > 0);
        items.mUpBtn->SetInteractable(mNum < mostItems());
        items.mMaxBtn->SetInteractable(mNum < mostItems());
    }

    // Asks before TP are recovered, by this item or, without one, for CP.
    void Ask(const Ref<SSvPrize>& item = nullptr) {
        auto question = New<ConfirmDialog::Builder>();
        question->mResourceInfo = mBuilder->mResource;
        question->mModel = mBuilder->mModel;
        question->mUseItem = item;
        // Read only when there is an item; for CP the dialog takes sche_en_max as the number of
        // TP.
        question->mUseItemNum = mNum;
        // Runs after a recovery has succeeded, so that both windows close. If the user cancels the
        // question, this window stays, with his count.
        question->mCloseDialogCb = bind(this, &Scene::Close);
        question->AddScene();
    }

    // Items chosen so far. Change it through SetCount() only, or the number on show and the
    // buttons no longer agree with it.
    int mNum = 0;
};

SCREEN("Prefabs/EventCCT/win_cct_powerrecovery_top")

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::RecoverySelectDialog
