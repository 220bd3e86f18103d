// Chooses an item that helps with the next photo player.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "model/open/Dialog.h"
#include "model/open/Shop.h"
#include "scenes/photo/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/EmptyPlace.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::RorizIrodiItem {
namespace {

using namespace HttpRequest;

// The name is filled from the item when the list fills a cell; the cursor on mIcon marks the
// chosen one.
struct ItemCell : Component, OwnLook {
    ELEMENT(ItemIcon, mIcon);
    ELEMENT(Label, mName);
    void Dress() override;
};

// What the chosen item does.
struct ChosenItem : Component, OwnLook {
    ELEMENT(ItemIcon, mDetailIcon);
    ELEMENT(Label, mDetailName);
    ELEMENT(Label, mDetailInfo);
    ELEMENT(Shared::EmptyPlace, mNoDetail);

    void Set(const Ref<SSvPrize>& item);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTitle, text("rorizirodi_item_info_text"), heading);
    ELEMENT(ChosenItem, mDetail, top);
    ELEMENT(List<ItemCell>, mList, text("rorizirodi_item_no_item"), columns(4), icon("cube"));
    ELEMENT(Button, mBtnExchange, text("rorizirodi_item_btn_to_exchange"));
    ELEMENT(Button, mBtnClear, text("rorizirodi_item_btn_select_clear"));
    ELEMENT(Button, mBtnDecision, text("rorizirodi_item_btn_decision"), filled);
};

// Shows either the details or the placeholder. With a null item, mNoDetail is switched on and the
// other three parts off, and the early return is needed because the calls after it read the item.
void ChosenItem::Set(const Ref<SSvPrize>& item) {
    mNoDetail->SetActive(!item);
    mNoDetail->Say("cube", T("rorizirodi_item_no_detail"));
    for (Node* part : {mDetailIcon.node(), mDetailName.node(), mDetailInfo.node()}) part->SetActive(bool(item));
    if (!item) return;
    mDetailIcon->UpdateContents(item);
    mDetailName->SetText(GetPrizeName(item));
    mDetailInfo->SetText(GetPrizeInfo(item));
}

// mSelected is only the mark on this screen. The choice that counts is the model's SelectItem,
// which Decide() alone writes here, so a mark that is never decided on changes nothing in the
// model.
class Scene : public Screen<Builder, View> {
    RorizIrodiModel& Model() const { return *mBuilder->mModel; }

    void Load() override {
        if (Model().mIsDataDirty)
            AddJob(Rorizirodi::RorizirodiMenuRequest::Create(), [this](auto reply) { Model().UpdateModel(*reply); });
    }

    void Show() override {
        auto items = Model().CheckItems();  // those that the user has
        // Runs for a cell whenever the list fills it, so the cursor follows mSelected after a
        // Refresh(). Ids are compared rather than references, so the mark is found even if the
        // model now holds another object for the same item.
        mView->mList.Show(items, bind(this, [this](ItemCell& cell, SSvPrize& item) {
            ItemIcon& icon = *cell.mIcon;
            cell.mName->SetText(GetPrizeName(Ref(&item)));
            icon.UpdateContents(Ref(&item));
            icon.SetCursor(mSelected && mSelected->id == item.id);
            icon.mOnClick = bind(this, [this, item = Ref(&item)] { Select(item); });
        }));

        // Must follow the filling of the list, which Select() refreshes, and precede mBtnClear,
        // whose state depends on mSelected. The item is null if none was decided on before.
        Select(Model().SelectItem);

        // mBtnClear drops the item that was decided on before. To mark one here decides nothing yet.
        mView->mBtnClear->SetInteractable(mSelected && !items.empty());  // the selected one may be used up by now
        mView->mBtnClear->onClick = bind(this, &Scene::Clear);
        // mSelected is read when the button is clicked, not when it is bound. With nothing marked
        // this passes null, which has the same effect on the model as Clear() without its
        // question.
        mView->mBtnDecision->onClick = bind(this, [this] { Decide(mSelected); });
        mView->mBtnExchange->onClick = bind(this, [this] {
            auto shop = New<Scenes::Shop::Builder>();
            shop->mLastSelectedTabIndex = Scenes::Shop::ShopCategory::Tab4;  // the items
            shop->mRorizIrodiModel = mBuilder->mModel;
            shop->ChangeScene();
        });
    }

    void Select(const Ref<SSvPrize>& item) {
        mSelected = item;
        mView->mList->Refresh();
        mView->mDetail->Set(item);
    }

    // Nothing changes unless the user confirms; then null goes the same way as a chosen item.
    Routine Clear() {
        if (co_await Confirm(Dialog::ArgumentType1(T("rorizirodi_item_dialog_clear")))) Decide(nullptr);
    }

    // Null stands for no item. The model is written before the screen closes, so whoever is shown
    // next already finds the new choice.
    void Decide(const Ref<SSvPrize>& item) {
        Model().SelectItem = item;
        Close();
    }

    Ref<SSvPrize> mSelected;
};

// ---- Looks

void ChosenItem::Dress() {
    using namespace engine::kit;
    row(plate(node(), kRaised), {.x = 16, .y = 10}, 16, kLeft);
    put(node(), mDetailIcon);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    sized(mDetailIcon, 100, 100);

    Node& words = column(box(node()), {}, 4, kLeft);
    put(words, mDetailName, mDetailInfo);
    room(words, {.width = 1, .growX = 1});
    say(mDetailName, 28, kWhite, kLeft);
    mDetailInfo->SetStyle(text(22, kSoft, kLeft));
    // The placeholder covers the same panel as the details, which is why Set() never shows both.
    mNoDetail->CoverPanel();
}

void ItemCell::Dress() {
    using namespace engine::kit;
    put(column(node(), {.top = 10, .bottom = 4, .x = 4}), mIcon, mName);
    sized(mIcon, 140, 140);
    say(mName, 20);
    room(*mName.node(), {.width = 100, .height = 30, .growX = 1});
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_item", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RorizIrodiItem
