// Chooses what a limit break takes: another card of the same player, or an item. There is an older page for the same, too.
#include "model/open/Growth.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/Prize.h"
#include "model/ext/Prizes.h"
#include "model/features/AthleteDevModel.h"
#include "model/features/Models.h"
#include "model/open/Development.h"
#include "model/open/Shop.h"
#include "scenes/development/Background.h"
#include "scenes/development/LimitBreakPreview.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"
#include "ui/EventListener.h"
#include "widgets/PlayerGrid.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::LimitBreak::TopR4 {
namespace {

using namespace HttpRequest;

// Compared with the base player's rarity in Preview() to choose the message for an empty choice.
constexpr int kRarityWithOwnText = 4;

struct ItemCell : Component {
    ELEMENT(ItemIcon, mIcon);
    ELEMENT(Label, mNameTxt, note);
    Callback<> mOnClick;  // set by the grid, before Fill() passes it on
    void SetCursor(bool isChosen) { mIcon->SetCursor(isChosen); }
};

class ItemList : public Shared::CardGrid<ItemCell, SSvPrize> {
public:
    using CardGrid::CardGrid;

    static void ShowDetail(const Item& item) {
        constexpr int kUnknown = -1;
        // An entry with -1 as its id or its type has no detail to open, so either one is enough to
        // stop here.
        if (item->id == kUnknown || item->type == kUnknown) return;

        auto window = New<ItemDetail::Builder>();
        window->mId = item->id;
        window->mType = item->type;
        window->AddScene();
    }

private:
    void Fill(ItemCell& cell, const Item& item) override {
        cell.mIcon->UpdateContents(item);
        // The listener sits on the cell's node, so the icon must let touches through to it.
        // Otherwise a tap on the picture wouldn't reach the handlers set below.
        cell.mIcon->SetCatchesRays(false);
        cell.mNameTxt->SetText(GetPrizeName(item));

        auto& finger = EventListener::Get(cell.node());
        finger.mOnClick = cell.mOnClick;
        finger.mOnLongPress = bind(&*cell.mIcon, &ItemIcon::ShowDetail);
    }
    int64_t IdOf(const SSvPrize& item) const override { return item.id; }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_top_limit_break"));
    ELEMENT(LimitBreakPreview, mPreview, top);
    ELEMENT(Shared::RadioBtn, mRadioBtn, top);
    ELEMENT(Label, mListTitleTxt, heading);
    ELEMENT(List<PlayerDetailShield>, mPlayerList, text("limitbreak_confirm_no_player"), columns(4), icon("user"));
    ELEMENT(List<ItemCell>, mItemList, text("limitbreak_confirm_no_item"), columns(4), icon("cube"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
    ELEMENT(Button, mSwitchBtnPi, text("player_list_switch_btn"), heading);
};

// Two sources feed the page: the builder, which holds the open tab and the place in the list, and
// mModel, the last menu reply. A chosen player goes through DecideOn(), CheckAndDecide() and
// Decision(), whereas an item goes straight to Decision(). After a limit break, ShowGrown()
// updates the preview, and LimitBreakNext() fetches a new menu if the user goes on.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // The older page doesn't remember how it was left.
        if (IsOlder()) {
            mBuilder->mInitTabBtn = TabBtn::Player;
            // MakeGrids(), Show() and the switch button use the snapshot without a null check, so
            // the older page gets an empty one instead of none.
            mBuilder->mScrollerSnapshot = New<PlayersPlace>();
        }
        AddJob(MenuRequest(), [this](auto reply) { mModel = New<LimitBreakModel>(reply); });
        SetDevelopmentBg(*this);
    }

    // Whether this is the older page, which has no storages.
    bool IsOlder() const { return bool(mBuilder.as<Top::Builder>()); }
    // Asks for the player in mBuilder->mDetail. Load() and LimitBreakNext() both use it, so the
    // later reply is about the same player.
    Ref<Grow::TeamPlayerBreakthroughMenuRequest> MenuRequest() const {
        return ByMode<Grow::TeamPlayerBreakthroughMenuRequest>::Create(mBuilder->mDetail->uniq_id);
    }
    // Needs mModel, which is null until the reply to the request in Load() has arrived.
    const Grow::TeamPlayerBreakthroughMenuResponse& menu() const { return *mModel->Data; }
    bool IsOnItems() const { return mBuilder->mInitTabBtn == TabBtn::Item; }

    // How many limit breaks a player brings when he is used up. It depends on how many he has himself.
    int GetLimData(int materialBreaks) const {
        // The match must be exact: a row with material_break_count 2 and add_break_count 3 gives 3
        // for a player with two limit breaks, and nothing for one with three. Without a row the
        // result is 0, and the preview then shows no gain.
        auto* row = menu().breakthrough_count.find([&](auto& one) { return one->material_break_count == materialBreaks; });
        return row ? (*row)->add_break_count : 0;
    }

    void Show() override {
        // Maps the position of a radio button to its tab. Without the storage tab, position 1 is
        // Item, so positions must be translated through mTabs and not cast to TabBtn.
        mTabs = {TabBtn::Player, TabBtn::PlayerStorage, TabBtn::Item};
        if (IsOlder()) mTabs.remove(TabBtn::PlayerStorage);
        // Indexed by the value of the tab and not by its position in mTabs, so the order must
        // follow the enum. Taking a tab out of mTabs then doesn't shift the texts.
        static constexpr const char* kLabels[] = {
            "limitbreak_confirm_player_tab", "limitbreak_confirm_player_storage_tab", "limitbreak_confirm_item_tab"};
        mView->mRadioBtn->SetBtns(mTabs.map([](TabBtn tab) { return T(kLabels[int(tab)]); }), bind(this, &Scene::TabClick),
            mTabs.indexOf(mBuilder->mInitTabBtn));

        // The grids must exist before UpdateView() fills them. They are made once here and kept
        // when LimitBreakNext() brings another menu.
        MakeGrids();
        mView->mSwitchBtnPi->onClick = bind(this, [this] {
            mPlayers->NextDispMode();
            // Written back to the builder's snapshot, from which MakeGrids() takes the display
            // mode when the page is set up.
            mBuilder->mScrollerSnapshot->mDispMode = mPlayers->mDispMode;
        });

        UpdateView();
        mPlayers->Keep(mBuilder->mScrollerSnapshot);
        // From here on a change to the builder's model calls ShowGrown(). It is subscribed last,
        // when the grids and the preview that ShowGrown() touches are ready.
        mBuilder->mModel->Observers += bind(this, &Scene::ShowGrown);
    }

    void MakeGrids() {
        mPlayers = New<Shared::PlayerGrid>(mView->mPlayerList, mView->mContextMenu);
        mPlayers->mDispMode = PlayerDetailShield::DisplayMode(mBuilder->mScrollerSnapshot->mDispMode);
        mPlayers->mOnSelect = bind(this, &Scene::Preview);
        mPlayers->mOnDetail = bind(this, &Scene::OnClickPlayerListDetail);
        mPlayers->mMenuOf = [this](const PlayerRef& player) {
            // Decides whether the entry that uses up this player can be picked. The entry for his
            // details has no such condition.
            bool canBeSpared = mPlayers->SpStatusCheck(player);
            return Shared::PlayerGrid::Menu{
                {T("skill_inheritance_select_top"), bind(this, [this, player] { DecideOn(player); }), canBeSpared},
                {T("skill_inheritance_select_bottom"), bind(this, [this, player] { OnClickPlayerListDetail(player); })}};
        };

        mItems = New<ItemList>(mView->mItemList, mView->mContextMenu);
        mItems->mOnSelect = bind(this, &Scene::Preview);
        mItems->mMenuOf = [this](const Ref<SSvPrize>& item) {
            return ItemList::Menu{
                {T("skill_inheritance_select_top"), bind(this, [this, item] { Decision({.itemId = item->id}); })},
                {T("skill_inheritance_select_bottom"), unbound([item] { ItemList::ShowDetail(item); })}};
        };
    }

    void UpdateView() {
        // Everything here is read from the current reply, so after LimitBreakNext() this one call
        // brings the preview, marks, badges and both lists up to date.
        mView->mPreview->Init(menu().base_player_detail, menu().rental_list);
        // Handed over before Show() below, so that the grid is filled with the lists of this reply
        // and not with those of an earlier one.
        mPlayers->mOrganizedUids = menu().organized_list;
        mPlayers->mRentalUids = menu().rental_list;
        mPlayers->mIntlcUids = menu().player_uid_list_in_national;
        mPlayers->mTrovexUids = menu().player_uid_list_in_trovex;
        mPlayers->mTrovexLabel = menu().trovex_player_icon_label;

        for (int i = 0; i < mTabs.size(); ++i) {
            TabBtn tab = mTabs[i];
            bool isEmpty = tab == TabBtn::Item ? menu().item_list.empty() : PlayersOf(tab).empty();
            bool canHaveMark = tab == TabBtn::Item || !IsOlder();  // the older page marks only the items
            // The badge is addressed by position. On the older page, badge 0 for the players stays
            // off, and badge 1 is on if there are items.
            mView->mRadioBtn->Badge(i).Set(canHaveMark && !isEmpty);
        }

        // On the item tab PlayersOf() falls back to the ordinary players, so the hidden grid is
        // filled as well.
        mPlayers->Show(PlayersOf(mBuilder->mInitTabBtn));
        mItems->Update(menu().item_list);
        SwitchList();
    }

    PlayerDetails PlayersOf(TabBtn tab) const {
        // Any tab but the storage gives the ordinary list, Item included. UpdateView() depends on
        // this when the page opens on the items.
        return tab == TabBtn::PlayerStorage ? menu().player_detail_storage_list : menu().player_detail_list;
    }

    void TabClick(int index) {
        // Stores the new tab and yields the old one in a single step. A tap on the tab that is
        // already open ends below and keeps the choice.
        TabBtn before = std::exchange(mBuilder->mInitTabBtn, mTabs[index]);
        if (mBuilder->mInitTabBtn == before) return;

        // Nothing stays chosen. The players needn't be deselected when they are shown anew.
        mItems->Deselect();
        if (IsOnItems()) mPlayers->Deselect();
        else mPlayers->Show(PlayersOf(mBuilder->mInitTabBtn));
        SwitchList();
    }

    void SwitchList() {
        mView->mListTitleTxt->SetText(T(IsOnItems() ? "limitbreak_confirm_item_list" : "limitbreak_confirm_player_list"));
        mView->mPlayerList->SetActive(!IsOnItems());
        mView->mSwitchBtnPi->SetActive(!IsOnItems());
        mView->mItemList->SetActive(IsOnItems());
        // Comes last because the message for an empty choice depends on the tab, and because
        // TabClick() has just cleared the old choice.
        Preview();
    }

    void Preview() {
        auto& preview = *mView->mPreview;
        // The item is looked at first, but the two choices don't compete: TabClick() clears the
        // list that is being left, and ShowGrown() clears both.
        if (auto& item = mItems->Selected()) return preview.ShowItem(item);
        if (auto& player = mPlayers->Selected()) return preview.ShowPlayer(player, GetLimData(player->lb_cnt));
        if (IsOnItems()) return preview.ShowNothing("limitbreak_confirm_select_no_item");
        // The special text needs both the newer page and a base player of that rarity. The older
        // page gets the general text even for him.
        bool isRarity4 = !IsOlder() && menu().base_player_detail->rarity == kRarityWithOwnText;
        preview.ShowNothing(isRarity4 ? "limitbreak_confirm_select_no_player_r4" : "limitbreak_confirm_select_no_player");
    }

    void OnClickPlayerListDetail(const PlayerRef& player) {
        // ChangeScene() leaves this page, unlike the windows laid over it with AddScene(), so the
        // choice is put aside first.
        mPlayers->KeepSelectedForReturn();
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = player;
        hub->mUniformSettingGroup = UniformSettingGroup(menu().uniform);
        hub->ChangeScene();
    }

    // ---- The questions before a limit break

    void DecideOn(const PlayerRef& material) {
        // A player without limit breaks goes straight to the general questions. One who has some
        // is first shown in a window of his own, with what he brings.
        if (material->lb_cnt < 1) {
            constexpr int kOneLevel = 1;  // what a player without limit breaks always brings
            CheckAndDecide(material->uniq_id, kOneLevel);
            return;
        }

        auto window = New<LimitBreakPlayerDlg::Builder>();
        window->mPlayerData = material;
        window->mLimUpCnt = GetLimData(material->lb_cnt);
        // The id and the levels are captured by value, because the callback runs after this method
        // has returned and the references it was given may be gone.
        window->mOkBtnClick =
            bind(this, [this, id = material->uniq_id, levels = window->mLimUpCnt] { CheckAndDecide(id, levels); });
        window->AddScene();
    }

    // Asks up to two questions in turn, and a refusal at either one ends the routine before
    // Decision() is reached. With no items and no preset concerned, it goes on without asking.
    // Both parameters are copies, so they outlast the waiting.
    Routine CheckAndDecide(int64_t uniqId, int levels) {
        // An item could spare the player.
        if (!menu().item_list.empty() && !co_await Confirm(menu().caution_item_txt)) co_return;
        // A player who belongs to a preset needs a second consent, even if the question about
        // items has already been answered.
        bool isInPreset = menu().preset_player_uid_list.contains(uniqId);
        if (isInPreset && !co_await Confirm(T("preset_setting_limit_break_confirm_msg"))) co_return;
        Decision({.uniqId = uniqId, .levels = levels});
    }

    // What is used up: a player or an item.
    struct Material {
        // Callers set one of the two ids and leave the other at 0. Decision() passes both on, so
        // the window can tell a player from an item.
        int64_t uniqId = 0;
        int itemId = 0;
        int levels = 1;  // how many limit breaks it brings
    };
    void Decision(const Material& used) {
        // A player with two limit breaks who gains two reaches 4. The level is set on mModel
        // before the window receives that same model below.
        int reached = menu().base_player_detail->lb_cnt + used.levels;
        mModel->Set_breakthroughInfo(reached);  // the window shows what this level gives
        auto window = New<Confirm::Builder>();
        // Two models go along: the builder's, whose observers include ShowGrown(), and this page's
        // menu, which holds the level just set.
        window->mModel = mBuilder->mModel;
        window->mLimitBreakModel = mModel;
        window->mUseUniqId = used.uniqId;
        window->mUseItemId = used.itemId;
        window->mCloseResultCb = bind(this, &Scene::Close);
        window->mCloseResultCbNext = bind(this, &Scene::LimitBreakNext);  // called instead if he can have another limit break
        window->mUpdateDetailListCb = mBuilder->mUpdateDetailListCb;
        window->AddScene();
    }

    // Called when the limit break is made. The window with the result then lies over this page, which shows the player as he is
    // now. What can be used next isn't known before LimitBreakNext().
    void ShowGrown() {
        // The grown player comes from the builder's model, since menu().base_player_detail still
        // shows him as he was when the menu was fetched.
        mView->mPreview->Init(mBuilder->mModel->Data->player_detail, menu().rental_list);
        // Both lists are cleared before Preview(), which would otherwise go on showing what has
        // just been used up.
        mPlayers->Deselect();
        mItems->Deselect();
        Preview();
    }

    void LimitBreakNext() {
        AddIndependentJob(MenuRequest(), [this](auto reply) {
            // The reply is replaced as a whole before UpdateView() reads it. The menus of the
            // grids and the questions call menu() when they run, so they find the new data without
            // being bound again.
            mModel = New<LimitBreakModel>(reply);
            UpdateView();
        });
    }

    Ref<LimitBreakModel> mModel;
    Ref<Shared::PlayerGrid> mPlayers;
    Ref<ItemList> mItems;
    Array<TabBtn> mTabs;
};

SCREEN("Prefabs/AthleteDevelopment/limitbreak_compositepanel_rarity4", .top = Header::NoTop, .footer = false)

// The older page has the same scene and view, and is opened by a builder of its own.
namespace Older {
using Builder = Top::Builder;
SCREEN("Prefabs/AthleteDevelopment/limitbreak_compositepanel", .top = Header::NoTop, .footer = false)
}  // namespace Older

}  // namespace
}  // namespace Palvo::Scenes::LimitBreak::TopR4
