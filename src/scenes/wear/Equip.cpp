// Chooses what a player wears, and compares it with what he wears now.
#include "scenes/wear/WearViews.h"

#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Team.h"
#include "api/Wear.h"
#include "model/ext/Wear.h"
#include "model/open/Details.h"
#include "model/sort/GetSortList.h"
#include "scenes/development/Background.h"
#include "scenes/wear/SelectedWearPanel.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::Wear::Equip {
namespace {

using namespace HttpRequest;

// Puts gear on one player or takes it off, one part at a time. Load fetches the club's gear into
// mResponseCache, and the grid is then built from that cache, the builder's player and mPart. A
// tap on a card compares it with what he wears, while the card's menu can start Change. Both
// Change and the removal window end in WearListReflesh, which stores the new state first and then
// fills grid, title and panel again.
constexpr auto kSortMode = SortFilterWear::Mode::WearList;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTxt, heading);
    ELEMENT(Shared::RadioBtn, mTabPi, top);
    ELEMENT(SelectedWearPanel, mPanel, top);
    ELEMENT(::List<WearDetailShield>, mWearList, text("wear_no_list"), columns(4), icon("suitcase"));
    ELEMENT(Shared::ContextMenu, mContextMenu2btn);
    ELEMENT(ToggleNoReactIsOn, mSortBtnPi, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtnPi, text("player_list_switch_btn"), heading);
    ELEMENT(Button, mRemoveBtnGo, text("wear_remove_btn"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(Team::UserWearListRequest::Create(), [this](auto reply) { mResponseCache = reply; });
        SetDevelopmentBg(*this);
    }

    void Show() override {
        mPart = wear_part_index_from_id(mBuilder->mPartId) + 1;  // the first part, if the builder names none
        mGrid = New<Wear::WearList>(mView->mWearList, mView->mContextMenu2btn);
        mGrid->mMenuOf = [this](auto& wear) { return MenuOf(wear); };
        mGrid->mOnSelect = bind(this, &Scene::Compare);
        mGrid->SetControls(*mView->mSortBtnPi, *mView->mSwitchBtnPi, kSortMode, bind(this, &Scene::PopulateWearList));
        mView->mTabPi->SetBtns(PartNames(), bind(this, &Scene::SelectTab), mPart - 1);
        mView->mRemoveBtnGo->onClick = bind(this, &Scene::OnRemoveBtnClick);
        // Has to follow the set-up above: it fills mGrid and reads mPart.
        PopulateWearList();
    }

    const Wearer& player() const { return mBuilder->mPlayerDetail; }
    Ref<ClWearData> GetNowWear() const { return cl_wear_data_from_part_id(player(), mPart); }

    void SelectTab(int tab) {
        // The exchange stores the new part and returns the old one, so tab 2 sets part 3. A tap on
        // the tab that is open already changes nothing and keeps the user's choice.
        int before = std::exchange(mPart, tab + 1);
        if (mPart != before) PopulateWearList();
    }

    // What the player wears comes first, whatever the filter, and what he can't wear comes last.
    void PopulateWearList() {
        // Gear whose kind is unknown has no ssvWear and drops out here, on each tab.
        auto isOfPart = [this](auto& wear) { return wear->ssvWear && wear->ssvWear->part == mPart; };
        Wears all = all_cl_wear_data_list(mResponseCache->wears, mResponseCache->equip_list, player()->uniq_id).where(isOfPart);
        SetPlayerDetail(all, player());  // for CanEquip()

        Wears shown = all.where([](auto& wear) { return wear->isEquippedOwn; });
        // One pass for what fits him and one for what doesn't, each sorted by itself, so the
        // sorting can't mix the groups. If he wears A, can't wear B and can wear C, the order is
        // A, C, B.
        for (bool fits : {true, false}) {
            Wears others = all.where([&](auto& wear) { return !wear->isEquippedOwn && CanEquip(wear) == fits; });
            shown.addAll(GetSortList(others, kSortMode));
        }

        mGrid->Show(shown);
        mView->mListTxt->SetText(ListTitle(mPart, shown.size(), mResponseCache->wear_count_max));
        // With nothing worn on this part the button is off, which keeps OnRemoveBtnClick from
        // passing a null piece to the window.
        mView->mRemoveBtnGo->SetInteractable(bool(GetNowWear()));
        Compare(nullptr);  // nothing is chosen in the new list
    }

    // Until something is chosen, both sides show what he wears.
    void Compare(const Ref<ClWearData>& chosen) {
        auto worn = GetNowWear();
        mView->mPanel->PopulateData(worn, chosen ? chosen : worn, player());
    }

    Wear::WearList::Menu MenuOf(const Ref<ClWearData>& wear) {
        // He can't change to the piece that he wears already, nor to one that CanEquip refuses.
        return {
            {T("wear_change_btn"), bind(this, [this, wear] { Change(wear); }), !wear->isEquippedOwn && CanEquip(wear)},
            {T("wear_detail_btn"), unbound([wear] { Open::Detail(wear); })},
        };
    }

    // The Ref is taken by value: the coroutine still needs the piece after it has waited for the
    // answer and the reply.
    Routine Change(Ref<ClWearData> wear) {
        // The menu entry is off for his own piece, so one that is worn here belongs to another
        // player, who would lose it.
        if (wear->isEquipped && !co_await Confirm(T("wear_quick_dialog_set_other_player"))) co_return;
        auto request =
            HttpRequest::Wear::WearEquipRequest::Create({.player_id = player()->uniq_id, .wear_id = wear->uniqId, .part = mPart});
        auto reply = co_await Job(request, {.stays = true});
        WearListReflesh(reply->player_detail, reply->equip_list);
        UpdatePlayerDetail(reply->removed_player);  // who has worn it until now, if anybody
        // The opener hears of the other player separately, as WearListReflesh reports only the one
        // who is being dressed.
        if (reply->removed_player) mBuilder->mUpdateDetailListCb(reply->removed_player);
    }

    void OnRemoveBtnClick() {
        auto window = New<RemoveConfirm::Builder>();
        window->mWearDataList = {GetNowWear()};
        window->mPlayerDetail = player();
        window->mRemoveCb = bind(this, [this](const Ref<wire::Record>& record) {
            auto reply = record.as<HttpRequest::Wear::WearRemoveResponse>();  // the reply when a single piece is taken off
            WearListReflesh(reply->player_detail, reply->equip_list);
        });
        window->AddScene();
    }

    void WearListReflesh(const Wearer& changed, const WearEquips& equips) {
        // The equipment is replaced even if the reply brings no player. Both must be stored before
        // PopulateWearList, which reads the cache and, through player(), the builder.
        mResponseCache->equip_list = equips;
        if (changed) {
            mBuilder->mPlayerDetail = changed;
            UpdatePlayerDetail(changed);
            mBuilder->mPlayerDetailUpCb(changed);
        }
        PopulateWearList();
    }

    // Loaded once. Afterwards only equip_list is replaced, since putting gear on or taking it off
    // doesn't change what the club owns.
    Ref<Team::UserWearListResponse> mResponseCache;
    Ref<Wear::WearList> mGrid;
    int mPart = 1;  // what kind of gear is shown, from 1; the tabs count from 0
};

SCREEN("Prefabs/AthleteDevelopment/accessory_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::Wear::Equip
