// Asks whether a piece of equipment shall be set up, and paid for.
#include "scenes/town/Town.h"

#include "api/Menu.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "shell/Achievement.h"
#include "widgets/Icons.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::TownEquipmentAdditionComfirm {
namespace {

using namespace Town;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mName, heading);
    ELEMENT(EquipmentIcon, mIcon, span(1), tall(150));
    ELEMENT(Label, mComfirm);
    ELEMENT(Label, mTerm, note);
    ELEMENT(Toggle, mAutoSetToggle, text("eq_auto_set"), entry);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mBtnOk, text("dialog_decide"));
    ELEMENT(Button, mBtnCancel, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    const Kind& kind() const { return KindOf(mBuilder->mType); }

    void Show() override {
        Thing thing = ThingOf(mBuilder->mType, mBuilder->mId);
        mView->mName->SetText(thing.name);
        mView->mIcon->UpdateContents(kind().icon(mBuilder->mId), kNoCaption);
        mView->mComfirm->SetText(T(kind().questionKey));
        int coins = Context::GetResourceInfo()->coin;
        String icon = Dialog::IconTag(Dialog::Resource::Coin) + " ";
        mView->mPrice->Set(
            icon + LocalizedNumberFormat(coins), icon + RedIfShort(LocalizedNumberFormat(thing.coin), thing.coin, coins));
        mView->mTerm->SetText(T("eq_add_term_comfirm", thing.life));
        mView->mAutoSetToggle->SetIsOnWithoutNotify(false);
        mView->mBtnCancel->onClick = bind(this, &Scene::Close);
        mView->mBtnOk->onClick = bind(this, &Scene::OnEqAdd);
    }

    // Who has too few coins is told so. A refusal leaves the question open.
    Routine OnEqAdd() {
        int id = mBuilder->mId;
        int isAuto = mView->mAutoSetToggle->isOn();  // when it is worn out, a new one from the stock takes its place
        if (!HasEnufCoin(ThingOf(mBuilder->mType, id).coin)) co_return;

        Ref<wire::Record> reply;
        if (mBuilder->mType == Type::Stadium) {
            auto placed = co_await Job(ByMode<Api::TownEquipmentStadiumSetRequest>::Create(id, isAuto), {.stays = true});
            Palvo::Base::Achievement::Manager::Report(placed->achievement_list);  // the clubhouse's reply has none
            reply = placed;
        } else {
            reply = co_await Job(ByMode<Api::TownEquipmentClubhouseSetRequest>::Create(id, isAuto), {.stays = true});
        }

        // The header counts the coins down once this window has closed.
        mBuilder->mModel->SetResponse(reply, Money::Later);
        QuickDialog(T(isAuto ? kind().doneAutoKey : kind().doneKey), mBuilder->mOnFinishedAddition);
        Close();
    }
};

SCREEN("Prefabs/Town/dialog_win_facilitypurchase")

}  // namespace
}  // namespace Palvo::Scenes::TownEquipmentAdditionComfirm
