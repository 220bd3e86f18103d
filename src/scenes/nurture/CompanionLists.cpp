// What the choice of companions opens: all players, the coaches, and the window that lets the server choose.
#include "api/Staff.h"
#include "engine/Prefs.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/ext/Cards.h"
#include "model/open/Details.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/nurture/StarChallengePlayerList.h"
#include "widgets/ManagerList.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::StarChallenge::CompanionSelect {

namespace PlayerList {
namespace {

struct View : PlayerListView {
    ELEMENT(Button, mResetBtn);
    ELEMENT(Button, mConfirmBtn, text("event_starchallenge_companion_btn_decide"));
};

// Picks are players tapped but not yet sent; companions are those the server has already accepted.
// Picks change locally and go out together on confirming, while removing a companion is a request
// of its own.
class Scene : public Screen<Builder, View> {
    // A reference into the builder, not a copy: the screen has no list of its own, and each change
    // here is a change to the builder's.
    Array<int64_t>& picks() const { return mBuilder->mCachedDItemList; }

    void Load() override { LoadSetting(*this, mBuilder->mResponse->bg_img); }

    void Show() override {
        mView->mTitleTxt->SetText(T("event_starchallenge_companion_sel_scene_title"));
        mView->mDescriptionTxt->SetActive(false);
        mGrid = New<StarChallengePlayerList>(*mView, mBuilder->mResponse, ListType::PlayerAll, picks());
        mGrid->onClickIcon = bind(this, &Scene::OnClickIcon);
        // The tab changes only in the continuation. If the user keeps the picks, mInitTab and the
        // list stay on the old tab.
        mGrid->onClickTab = bind(this, [this](TabType tab) { DropPicks(bind(this, [this, tab] { ShowTab(tab); })); });
        // Closing the sort menu drops the picks without a question, unlike the other ways of
        // losing them. The buttons must follow, as they depend on the picks.
        mGrid->mSortMenuClosedCb = bind(this, [this] {
            picks().resize(0);
            UpdateBtns();
        });
        mView->mResetBtn->onClick = bind(this, &Scene::OnClickReset);
        mView->mConfirmBtn->onClick = bind(this, [this] {
            // Calls the base class directly. This class's own override would ask whether to drop
            // the picks that have just been sent.
            AddIndependentJob(EventNurtureIntroPlayerSetRequest::Create(picks()), [this] { Screen::OnBack2PreviousScene(); });
        });
        ShowTab(mBuilder->mInitTab);
        mView->mList->Keep(mBuilder->mScrollPosSnapshot);
    }

    void ShowTab(TabType tab) {
        // The tab is stored in the builder first, since UpdateBtns reads it from there. It is also
        // the tab that Show starts with.
        mGrid->UpdateList(mBuilder->mInitTab = tab);
        UpdateBtns();
    }

    void UpdateBtns() {
        bool hasPicks = !picks().empty();
        mView->mConfirmBtn->SetInteractable(hasPicks);
        // Reset has two meanings. With picks it clears them; without picks it removes the
        // companions of this tab. With neither, it is disabled. Its text follows the same test,
        // and OnClickReset must branch the same way.
        mView->mResetBtn->SetInteractable(hasPicks || !mGrid->CompanionsAt(mBuilder->mInitTab).empty());
        mView->mResetBtn->SetText(
            T(hasPicks ? "event_starchallenge_companion_btn_clear" : "event_starchallenge_companion_btn_reset"));
    }

    void OnClickIcon(const Player& player) {
        // An accepted companion is never toggled. A tap offers a menu to remove the player, and
        // that goes through the server.
        if (mGrid->IsSet(player)) {
            Callback<> remove = bind(this, [this, player] { Remove({player->uniq_id}); });
            return mGrid->OpenContextMenu(player, {{T("event_starchallenge_companion_btn_remove"), remove}});
        }
        // These players can't be picked: those the grid reports as covered, those in transfer
        // training and those still injured. The tap is ignored without a message.
        if (mGrid->IsCovered(player) || ExtIsTransferTraining(player) || player->inj_week > 0) return;
        // Toggles: remove reports whether the id was there, and only if it wasn't is it added. A
        // second tap so undoes the first, and no id gets in twice.
        if (!picks().remove(player->uniq_id)) picks().add(player->uniq_id);
        mGrid->Refresh();
        UpdateBtns();
    }

    void Remove(const Array<int64_t>& companions) {
        AddIndependentJob(EventNurtureIntroPlayerResetRequest::Create(companions), [this](auto reply) {
            // The server's reply holds the new companions. The grid has to take them in before
            // UpdateBtns, which asks it whether this tab still has any.
            mGrid->RefreshList(reply->join_player_list);
            UpdateBtns();
        });
    }

    void OnClickReset() {
        // Picks go first. Only a tap with no picks left gets to the question about removing
        // companions, so one tap never does both.
        if (!picks().empty()) return DropPicks(bind(this, [this] { ShowTab(mBuilder->mInitTab); }));
        QuickDialog2Btn(T("event_starchallenge_companion_dialog_reset"),
            bind(this, [this] { Remove(mGrid->CompanionsAt(mBuilder->mInitTab)); }));
    }

    // Asks first, if there are any.
    void DropPicks(const Callback<>& then) {
        // With nothing to lose, the continuation runs at once. Otherwise it runs from the dialog's
        // callback, after the picks are emptied, so it can count on an empty list in both cases.
        if (picks().empty()) return then();
        QuickDialog2Btn(T("event_starchallenge_companion_dialog_clear"), bind(this, [this, then] {
            picks().resize(0);
            then();
        }));
    }

    void OnBack2PreviousScene() override {
        DropPicks(bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    Ref<StarChallengePlayerList> mGrid;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_player_list", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace PlayerList

namespace ManagerList {
namespace {

constexpr auto kSortMode = SortFilterManager::Mode::StarChallenge;

struct View : Staff::ManagersView {
    ELEMENT(Scenes::PlayerList::ManagerList, mManagerList);

    void Dress() override { engine::kit::put(DressPage(), mManagerList); }
};

// The coaches are fetched once. Sorting and filtering work on the stored reply and don't ask the
// server again.
class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadSetting(*this, mBuilder->mBgName);
        AddJob(EventNurtureTeamHeadcoachListRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mWinTitleTxt->SetText(T("event_starchallenge_companion_sel_manager_list"));
        mView->mSwitchBtn->onClick = bind(this, [this] { mView->mManagerList->NextDispMode(false); });
        mView->mSortBtn->SetOnClick(bind(this, [this] {
            Staff::SortManagers(kSortMode, bind(this, [this](ManagerDetailShield::DisplayMode mode) {
                // The list is filled in its new order first and then switched to the display mode
                // that belongs to the sorting.
                PopulateManagerList();
                mView->mManagerList->DispModeSet(mode);
            }));
        }));
        PopulateManagerList();
        mView->mManagerList->Keep(mBuilder->mScrollPosSnapshot);
    }

    void PopulateManagerList() {
        auto coaches = GetSortList(Staff::ManagersOf(mResponseCache->hc_list), kSortMode);
        // Shows on the button whether a filter is active. It is set without notifying, since this
        // is a display of the state and not a click.
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
        mView->mManagerList->PopulateList(coaches, mResponseCache->hc_id, bind(this, &Scene::OpenDetail));
    }

    void OpenDetail(const Staff::Manager& coach) {
        auto detail = New<ManagerDetail::Builder>();
        // The detail page gets the coach and the same background before it opens.
        detail->mManagerData = coach;
        detail->mBgName = mBuilder->mBgName;
        detail->ChangeScene();
    }

    Ref<EventNurtureTeamHeadcoachListResponse> mResponseCache;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_manager_list", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace ManagerList

namespace AutoSelect {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_companion_sel_auto_title"));
    ELEMENT(Shared::TwoWaySwitch, mTarget);
    ELEMENT(Button, mAbilityBtn, text("event_starchallenge_companion_sel_auto_prioritize_2_ability"), entry, icon("line-chart"));
    ELEMENT(Button, mOrganizedBtn, text("event_starchallenge_companion_sel_auto_prioritize_2_organized"), entry, icon("users"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr int kByAbility = 1, kDeckFirst = 2;
        auto& target = *mView->mTarget;
        target.SetTexts(T("event_starchallenge_companion_sel_auto_target_unselected"),
            T("event_starchallenge_companion_sel_auto_target_all"));
        // The side is kept in the preferences, so the window opens with the target chosen last
        // time. Side 0 carries the first text and side 1 the second.
        target.SetSide(Prefs::GetInt(AUTO_SELECT_KEY));
        target.mOnChosen = bind(this, [this](int isAll) {
            // Stored as soon as it is switched, so the choice stays even if the window is then
            // cancelled.
            Prefs::SetInt(AUTO_SELECT_KEY, isAll);
            mView->mTarget->SetSide(isAll);
        });
        mView->mAbilityBtn->onClick = bind(this, [this] { Choose(kByAbility); });
        mView->mOrganizedBtn->onClick = bind(this, [this] { Choose(kDeckFirst); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    void Choose(int type) {
        // Only the type is passed on; the target is already in the preferences. The callback is
        // copied into the closure, which therefore needs neither the scene nor the builder when it
        // runs.
        CloseWith({}, unbound([chosen = mBuilder->mRefreshCb, type] { chosen(type); }));
    }
};

SCREEN("Prefabs/Organization/win_entrust_check_21_starchallenge")

}  // namespace
}  // namespace AutoSelect

}  // namespace Palvo::Scenes::StarChallenge::CompanionSelect
