// Chooses an item that helps with the next photo player.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "model/open/Dialog.h"
#include "model/open/Shop.h"
#include "scenes/photo/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::RorizIrodiItem {
namespace {

using namespace HttpRequest;

struct ItemCell : Component, OwnLook {
    ELEMENT(ItemIcon, mIcon);
    ELEMENT(Label, mName);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTitle, text("rorizirodi_item_info_text"), heading);
    ELEMENT(Node, mDetail, top);
    ELEMENT(ItemIcon, mDetailIcon, in(mDetail), span(.2f));
    ELEMENT(Label, mDetailName, in(mDetail), span(.8f));
    ELEMENT(Label, mDetailInfo, in(mDetail));
    ELEMENT(Label, mNoDetail, text("rorizirodi_item_no_detail"), in(mDetail));
    ELEMENT(List<ItemCell>, mList, text("rorizirodi_item_no_item"), columns(4));
    ELEMENT(Button, mBtnExchange, text("rorizirodi_item_btn_to_exchange"));
    ELEMENT(Button, mBtnClear, text("rorizirodi_item_btn_select_clear"));
    ELEMENT(Button, mBtnDecision, text("rorizirodi_item_btn_decision"), filled);
};

class Scene : public Screen<Builder, View> {
    RorizIrodiModel& Model() const { return *mBuilder->mModel; }

    void Load() override {
        if (Model().mIsDataDirty)
            AddJob(Rorizirodi::RorizirodiMenuRequest::Create(), [this](auto reply) { Model().UpdateModel(*reply); });
    }

    void Show() override {
        auto items = Model().CheckItems();
        mView->mList.Show(items, bind(this, [this](ItemCell& cell, SSvPrize& item) {
            ItemIcon& icon = *cell.mIcon;
            cell.mName->SetText(GetPrizeName(Ref(&item)));
            icon.UpdateContents(Ref(&item));
            icon.SetCursor(mSelected && mSelected->id == item.id);
            icon.mOnClick = bind(this, [this, item = Ref(&item)] { Select(item); });
        }));

        Select(Model().SelectItem);
        mView->mBtnClear->SetInteractable(mSelected && !items.empty());
        mView->mBtnClear->onClick = bind(this, &Scene::Clear);
        mView->mBtnDecision->onClick = bind(this, [this] { Decide(mSelected); });
        mView->mBtnExchange->onClick = bind(this, [this] {
            auto shop = New<Scenes::Shop::Builder>();
            shop->mLastSelectedTabIndex = Scenes::Shop::ShopCategory::Tab4;
            shop->mRorizIrodiModel = mBuilder->mModel;
            shop->ChangeScene();
        });
    }

    void Select(const Ref<SSvPrize>& item) {
        mSelected = item;
        mView->mList->Refresh();
        mView->mNoDetail->SetActive(!item);
        for (Node* part : {mView->mDetailIcon.node(), mView->mDetailName.node(), mView->mDetailInfo.node()})
            part->SetActive(bool(item));
        if (!item) return;
        mView->mDetailIcon->UpdateContents(item);
        mView->mDetailName->SetText(GetPrizeName(item));
        mView->mDetailInfo->SetText(GetPrizeInfo(item));
    }

    Routine Clear() {
        if (co_await Confirm(Dialog::ArgumentType1(T("rorizirodi_item_dialog_clear"), {}))) Decide(nullptr);
    }

    void Decide(const Ref<SSvPrize>& item) {
        Model().SelectItem = item;
        Close();
    }

    Ref<SSvPrize> mSelected;
};

// ---- Looks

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
