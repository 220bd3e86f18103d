// All gear of the club, to be improved, sold or taken off.
#include "scenes/wear/WearViews.h"

#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Team.h"
#include "api/Wear.h"
#include "model/ReplyModel.h"
#include "model/ext/Numbers.h"
#include "model/ext/Sale.h"
#include "model/ext/Wear.h"
#include "model/open/Details.h"
#include "model/open/Players.h"
#include "model/sort/GetSortList.h"
#include "shell/Resource.h"
#include "ui/CellParts2Steps.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::Wear::List {
namespace {

using namespace HttpRequest;

constexpr auto kSortMode = SortFilterWear::Mode::WearList;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle);
    ELEMENT(Shared::RadioBtn, mTabBtnPi, top);
    ELEMENT(::List<WearDetailShield>, mWearList, text("wear_no_list"), columns(4), icon("suitcase"));
    ELEMENT(Shared::ContextMenu, mContextMenu3btn);
    ELEMENT(Node, mCoinCountGo);
    ELEMENT(Label, mCoinTitleTxt, text("wear_sell_total"), in(mCoinCountGo), span(1));
    ELEMENT(CellParts2Steps[4], mCoinText, in(mCoinCountGo), span(.5f));
    ELEMENT(Node, mRemoveGo);
    ELEMENT(Label, mRemoveTxt, text("wear_remove_selected_list_info"), in(mRemoveGo));
    ELEMENT(ToggleNoReactIsOn, mSortBtnPi, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtnPi, text("player_list_switch_btn"), heading);
    ELEMENT(Button, mSellBtnPi, text("wear_sell_sell_btn"), icon("money"), bottom, span(.5f));
    ELEMENT(Button, mRemoveBtnPi, text("wear_remove_btn"), icon("minus-circle"), bottom, span(.5f));
    ELEMENT(Button, mConfirmBtnPi, text("common_ok"), bottom, span(1), filled);
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), bottom, span(1), wayOut);
};

class Scene : public Screen<Builder, View> {
    enum class Mode { Normal, Sell, Remove };

    void Load() override {
        AddJob(Team::UserWearListRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mGrid = New<Wear::WearList>(mView->mWearList, mView->mContextMenu3btn);
        mGrid->mMenuOf = [this](auto& wear) { return MenuOf(wear); };
        mGrid->mOnChecked = bind(this, &Scene::ShowChecked);
        mGrid->SetControls(*mView->mSortBtnPi, *mView->mSwitchBtnPi, kSortMode, bind(this, &Scene::ListInit));
        mView->mTabBtnPi->SetBtns(PartNames(), bind(this, &Scene::SelectTab), mBuilder->mInitTab);
        mView->mSellBtnPi->onClick = bind(this, [this] { SetMode(Mode::Sell); });
        mView->mRemoveBtnPi->onClick = bind(this, [this] { SetMode(Mode::Remove); });
        mView->mCancelBtnPi->onClick = bind(this, [this] { SetMode(Mode::Normal); });
        mView->mConfirmBtnPi->onClick = bind(this, [this] {
            Wears chosen = mGrid->Checked().copy();  // a copy: the grid changes its own list with each tap
            if (mMode == Mode::Sell) Sell(chosen);
            else Remove(chosen);
        });
        ListInit();
        mGrid->Keep(mBuilder->mInitScrollPos);  // scrolls to where the user left the list
    }

    void SelectTab(int tab) {
        int before = std::exchange(mBuilder->mInitTab, tab);  // the builder keeps the open tab for the way back
        if (tab != before) ListInit();
    }

    void ListInit() {
        mWears = parts_cl_wear_data_list(mResponseCache->wears, mBuilder->mInitTab, mResponseCache->equip_list);
        Wears shown = GetSortList(mWears, kSortMode);
        mGrid->Show(shown);
        int part = mBuilder->mInitTab + 1;  // parts of the body count from 1
        mView->mTitle->SetText(ListTitle(part, shown.size(), mResponseCache->wear_count_max));
        mView->mRemoveBtnPi->SetInteractable(HasWorn(shown));
        SetMode(Mode::Normal);
    }

    static bool HasWorn(const Wears& wears) {
        return wears.find([](auto& wear) { return wear->isEquipped; });
    }

    // ---- One wear

    Wear::WearList::Menu MenuOf(const Ref<ClWearData>& wear) {
        // An improvement uses up another piece of the same kind.
        int ofItsKind = mWears.where([&](auto& other) { return other->ssvWear == wear->ssvWear; }).size();
        bool canImprove = wear->canImprove() && ofItsKind > 1;

        return {
            {T("wear_improve_btn"), bind(this, [this, wear] { OpenImprove(wear); }), canImprove},
            {T("wear_sell_single_btn"), bind(this, [this, wear] { Sell({wear}); })},
            {T("wear_detail_btn"), unbound([wear] { Open::Detail(wear); })},
        };
    }

    void OpenImprove(const Ref<ClWearData>& wear) {
        mGrid->Remember(wear);
        auto improve = New<Improve::Builder>();
        improve->mTargetWearUid = wear->uniqId;
        improve->ChangeScene();
    }

    // ---- Several

    void SetMode(Mode mode) {
        mMode = mode;
        mGrid->Deselect();
        mGrid->ClearChecks();
        mGrid->SetRemoveMode(mode == Mode::Remove);

        // While mCanCheck is set, taps choose several cards. Otherwise a tap opens the card's menu.
        mGrid->mCanCheck = nullptr;
        if (mode != Mode::Normal) mGrid->mCanCheck = [this](auto& wear) { return CanCheck(*wear); };

        mView->mSellBtnPi->SetActive(mode == Mode::Normal);
        mView->mRemoveBtnPi->SetActive(mode == Mode::Normal);
        mView->mCoinCountGo->SetActive(mode == Mode::Sell);
        mView->mRemoveGo->SetActive(mode == Mode::Remove);
        ShowChecked();
    }

    bool CanCheck(const ClWearData& wear) const {
        int most = mResponseCache->selected_retirement_num_at_once;  // in one sale, or taken off at once
        return (mMode == Mode::Sell || wear.isEquipped) && mGrid->Checked().size() < most;
    }

    void ShowChecked() {
        bool hasAny = !mGrid->Checked().empty();
        mView->mConfirmBtnPi->SetActive(hasAny);
        mView->mCancelBtnPi->SetActive(mMode != Mode::Normal && !hasAny);
        auto gain = GainOfSale(mGrid->Checked());

        // Each key names a more precious metal than its text does: the text of "…_gold" says silver.
        const std::pair<const char*, int64_t> totals[] = {{"sell_confirm_coin", gain.coin}, {"sell_confirm_rainbow", gain.gold},
            {"sell_confirm_gold", gain.silver}, {"sell_confirm_silver", gain.bronze}};
        for (int i = 0; i < mView->mCoinText.size(); ++i)
            mView->mCoinText[i]->UpdateView(T(totals[i].first), LocalizedNumberFormat(totals[i].second));
    }

    Routine Sell(Wears wears) {
        if (HasWorn(wears) && !co_await Confirm(T("wear_sell_removal_confirm"))) co_return;
        auto window = New<SellConfirm::Builder>();
        window->WearList = wears;
        window->mSellType = SellConfirm::Accessory;
        window->mItemList = mResponseCache->item_list;
        window->mOnSold = bind(this, [this, wears](const Ref<wire::Record>& reply) {
            auto sold = wears.map([](auto& wear) { return wear->uniqId; });

            // The reply brings no new list, so the old one loses what was sold. The first id in a row is that of the piece.
            for (auto& part : mResponseCache->wears) part = part.where([&](auto& ids) { return !sold.contains(ids.get(0)); });
            TakeReply(*reply, "sell_complete_msg");
        });
        window->AddScene();
    }

    void Remove(const Wears& wears) {
        auto window = New<RemoveConfirm::Builder>();
        window->mType = RemoveConfirm::RemoveType::ListAll;
        window->mWearDataList = wears;
        window->mRemoveCb =
            bind(this, [this](const Ref<wire::Record>& reply) { TakeReply(*reply, "wear_remove_selected_list_result"); });
        window->AddScene();
    }

    void TakeReply(const wire::Record& reply, const char* message) {
        copySameFields(reply, *mResponseCache);
        ApplyReply(reply, Money::Later);  // the header counts it up once the message is closed
        ListInit();
        QuickDialog(T(message), unbound([] { Util::Resource::PlayResourceAnim(); }));
    }

    Ref<Team::UserWearListResponse> mResponseCache;
    Ref<Wear::WearList> mGrid;
    Wears mWears;  // of the part that is shown, whatever the filter
    Mode mMode = Mode::Normal;
};

SCREEN("Prefabs/Home/accessory_list", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::Wear::List
