// The items that the user holds, in three tabs.
#include "api/ByMode.h"
#include "api/Prize.h"
#include "api/User.h"
#include "model/Context.h"
#include "model/ext/Prizes.h"
#include "model/open/Gacha.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "widgets/ContextMenu.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::ItemList {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::User;

constexpr struct {
    const char *label, *nothing;
    int place;  // the reply has a list for each tab, in another order
} kTabs[] = {
    {"item_list_tab_training", "item_list_noitem_training", 1},
    {"item_list_tab_equipment", "item_list_noitem_equipment", 0},
    {"item_list_tab_other", "item_list_noitem_other", 2},
};

struct Detail : Component, OwnLook {
    ELEMENT(ItemIcon, mDetailIcon);
    ELEMENT(Label, mDetailName);
    ELEMENT(Label, mDetailExplanation);

    void Dress() override {
        engine::kit::room(
            dressHead(node(), mDetailIcon, mDetailName, mDetailExplanation), {.width = 1, .height = 130, .growX = 1});
        engine::kit::sized(mDetailIcon, 120, 120);
    }

    void Show(const Ref<SSvPrize>& item) {
        using namespace engine::kit;
        if (item) card(node());
        else plate(node());
        mDetailIcon->SetActive(bool(item));
        mDetailIcon->UpdateWithoutCount(item);
        mDetailIcon->SetCatchesRays(false);  // its detail stands beside it
        mDetailName->SetText(item ? GetPrizeName(item) : String(""));
        mDetailExplanation->SetText(item ? GetPrizeInfo(item) : T("item_list_noitem_detail"));
        mDetailExplanation->SetStyle(item ? text(21, kFaint, kLeft) : text(26, kSoft, kCenter));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mScrollName, text("item_list_scroll_title"), heading);
    ELEMENT(Detail, mDetail, top);
    ELEMENT(Shared::RadioBtn, mRadioBtn, top);
    ELEMENT(List<IconCell>, mScrollRect, columns(4), icon("cube"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<UserItemListViewRequest>::Create(), [this](auto reply) { mResponse = reply; });
    }

    void Show() override {
        Array<String> labels(0);
        for (auto& tab : kTabs) labels.add(T(tab.label));
        mView->mRadioBtn->SetBtns(labels, bind(this, &Scene::ChangeListState));
        constexpr int kFirstTab = 0;
        ChangeListState(kFirstTab);
    }

    void ChangeListState(int tab) {
        mList = mResponse->viewtype_list.get(kTabs[tab].place);
        if (!mList) mList = New<SSvItemViewList>();
        mView->mScrollRect.Show(mList->item_list, bind(this, &Scene::Fill));
        mView->mScrollRect->SetEmptyText(T(kTabs[tab].nothing));
        Select(kNoItem);
    }

    void Fill(IconCell& cell, SSvPrize& item, int index) {
        cell.mItemIcon->UpdateContents({.mType = item.type, .mId = item.id, .mNum = item.num, .mIsPlaySe = true});
        cell.mItemIcon->SetCursor(index == mSelected);
        cell.mItemIcon->mOnClick = bind(this, [this, index] { OnClickedBtnIcon(index); });
    }

    void Select(int index) {
        mSelected = kNoItem;  // before the menu closes: it would call this function again for an item that is selected
        mView->mContextMenu->Hide();
        mSelected = index;
        mView->mDetail->Show(index == kNoItem ? nullptr : mList->item_list[index]);
        mView->mScrollRect->Refresh();
    }

    void OnClickedBtnIcon(int index) {
        if (index == mSelected) return Select(kNoItem);
        Select(index);

        auto item = mList->item_list[index];
        auto* ticket = mList->exchange_ticket_list.find([&](auto& one) { return one->item_id == item->id; });
        // The reply has each ticket once: where several items have its id, it belongs to the first one.
        bool isFirstOfItsId = mList->item_list.map([](auto& one) { return one->id; }).indexOf(item->id) == index;
        if (ticket && isFirstOfItsId && (*ticket)->term_end_ts >= double(Context::serverTm())) {
            auto exchange = New<Gacha::TicketExchange::Builder>();
            exchange->mTicketId = (*ticket)->exchange_id;
            return exchange->ChangeSceneNoReturn();
        }

        String url = UrlItemGet(item->type, item->id);
        if (url.empty()) return;
        Callback<> deselect = bind(this, [this, index] {
            if (mSelected == index) Select(kNoItem);
        });
        mView->mContextMenu->Show(mView->mScrollRect.row(index)->node(),
            {{T("common_item_get_url"), unbound([url] { Webview::Show(url); })}}, deselect);
    }

    Ref<UserItemListViewResponse> mResponse;
    Ref<SSvItemViewList> mList;
    static constexpr int kNoItem = -1;
    int mSelected = kNoItem;
};

SCREEN("Prefabs/Home/item_possessed_list")

}  // namespace
}  // namespace Palvo::Scenes::ItemList
