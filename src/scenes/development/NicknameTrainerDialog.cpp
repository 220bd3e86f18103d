// Asks whether an item shall be spent on a nickname.
#include "model/open/Nickname.h"

#include "api/Prize.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmText, text("athlete_dev_nickname_trainer_detail_confirm"));
    ELEMENT(ItemIcon, mItemIcon, span(.25f), tall(110));
    ELEMENT(Label, mItemNameTxt, heading, span(.75f));
    ELEMENT(CellParts2Steps, mItemNumText);
    ELEMENT(Button, mOkBtn, text("dialog_ok"));
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& item = *mBuilder->mItem;
        // The number owned comes from the opener, as this dialog makes no request of its own.
        mView->mItemIcon->UpdateContents({item.type, item.id, mBuilder->mOwned});
        mView->mItemNameTxt->SetText(HttpRequest::GetItemName(mBuilder->mItem));
        // Uses the normal price format throughout. TrainerDetail opens this dialog from a button
        // that is enabled only when enough items are owned, so it needs no red variant.
        mView->mItemNumText->UpdateView(T("dialog_required"), LocalizedNumberFormat4Cost(item.num));
        // OK closes the dialog and hands over to the opener's callback, which does the spending.
        // Cancel closes without that callback, so nothing is sent.
        mView->mOkBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClickedOkBtn); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_item_use")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerDialog
