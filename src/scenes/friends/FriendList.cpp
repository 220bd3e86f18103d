// Those whom the user follows, and those who follow him.
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/User.h"
#include "model/ApplyReply.h"
#include "model/open/Pvp.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/friends/FriendCell.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::FriendList {
namespace {

using namespace HttpRequest::Follow;
using Friend::FriendCell;
using User = FriendCell::User;

// Indexed by tab, as mResponses is, so the entry for Following must stay the first.
constexpr struct {
    const char *label, *title, *count, *nobody;
    SortFilterFriend::Mode mode;
} kTabs[] = {
    {"friend_list_tab_follow", "friend_list_title_follow", "friend_list_num_follow", "friend_list_no_item_follow",
        SortFilterFriend::Mode::FriendFollowList},
    {"friend_list_tab_follower", "friend_list_title_follower", "friend_list_num_follower", "friend_list_no_item_follower",
        SortFilterFriend::Mode::FriendFollowerList},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMenuTitle, heading);
    ELEMENT(Shared::RadioBtn, mRadioBtnPi, top);
    ELEMENT(Label, mNum, top, note);
    ELEMENT(List<FriendCell>, mFriendList, icon("users"));
    ELEMENT(ToggleNoReactIsOn, mSortBtnPi, text("player_list_sort_btn"), heading);
};

// Keeps one reply per tab and shows one of them. RequestList fetches a list, SelectTab uses the
// kept one if there is any, and UpdateView is where mTabType and mShown change together. Changes
// of following clear the replies that are out of date; the builder carries the tab and the friend
// across a change of scene.
class Scene : public Screen<Builder, View> {
    void Load() override {
        mTabType = mBuilder->mTabType == Follower ? Follower : Following;  // mResponses has no place for another number
        RequestList(mTabType, {});
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    // Both replies are kept in one form. The one about followers has no maximum, since any number of users may follow.
    void RequestList(int tab, const Palvo::Scene::JobOptions& options) {
        Ref<RORUR::Http::Request> request;
        if (tab == Follower) request = FollowerListRequest::Create();
        else request = FollowingListRequest::Create();
        // `tab` is captured because mTabType still names the old tab until UpdateView runs.
        AddJob(
            request,
            [this, tab](auto reply) {
                ApplyReply(*reply);
                mResponses[tab] = New<FollowingListResponse>();
                copySameFields(*reply, *mResponses[tab]);
                mMyHideSetting = mResponses[tab]->my_hide_setting;
                if (!mView) return;  // the first list comes before the page
                DaskExtensions::DissolveScreen();
                UpdateView(tab);
            },
            options);
    }

    void Show() override {
        mView->mRadioBtnPi->SetBtns({T(kTabs[Following].label), T(kTabs[Follower].label)}, bind(this, &Scene::SelectTab));
        mView->mSortBtnPi->SetOnClick(bind(this, &Scene::OnSortBtnClick));
        // The friend saved before leaving is scrolled into view; with an empty id the list begins
        // at the top.
        UpdateView(mTabType, mBuilder->mFriendId);

        // Only a row that is opened from now on is found again on the way back.
        mBuilder->mFriendId = "";
        mBuilder->mTabType = Following;
    }

    // mTabType changes only once a list is shown, so if the request fails, the switch can go back
    // to the tab that is still open.
    void SelectTab(int tab) {
        if (mResponses[tab]) UpdateView(tab);
        else RequestList(tab, {.onError = [this] { mView->mRadioBtnPi->SetCurrentTab(mTabType); }, .stays = true});
    }

    void UpdateView(int tab, const String& focus = {}) {
        mTabType = tab;
        mShown = mResponses[tab];
        auto users = GetSortList(mShown->user_list, kTabs[tab].mode);
        // The search runs over the sorted users, since the index is a row on the screen. max()
        // below turns a friend who isn't found into the first row.
        int index = focus.empty() ? 0 : users.map([](auto& user) { return user->friend_code; }).indexOf(focus);

        mView->mRadioBtnPi->SetCurrentTab(tab);
        mView->mRadioBtnPi->Badge(Follower).SetKey(GameDef::MENU_BADGE_TYPE_FRIEND_FOLLOWER_LIST);
        mView->mMenuTitle->SetText(T(kTabs[tab].title));
        mView->mNum->SetText(T(kTabs[tab].count, mShown->total_num, mShown->max_num));
        // Only shows whether a filter is set, without running the toggle's own handler.
        mView->mSortBtnPi->SetIsOnWithoutNotify(WasSetFilter(kTabs[tab].mode));

        mView->mFriendList.Show(users, bind(this, &Scene::Fill), std::max(index, 0));
        mView->mFriendList->SetEmptyText(T(kTabs[tab].nobody));
    }

    void Fill(FriendCell& cell, HttpRequest::SSvFollowUser& shown) {
        // The tap comes later than this call, so the handler holds the user by a Ref.
        User user(&shown);
        bool allowsMatch = mShown->enable_match == 0;  // here, 0 means yes
        // An empty callback makes the cell hide its match button.
        cell.UpdateContents(user, allowsMatch ? bind(this, &Scene::OnClickMatch) : Callback<User>());
        EventListener::Get(cell.node()).mOnClick = bind(this, [this, user] { OnClickedFriend(user); });
    }

    // Writes to the builder where the user was. Show reads it on the way back and then clears it.
    void SaveIndex(const User& user) {
        mBuilder->mFriendId = user->friend_code;
        mBuilder->mTabType = mTabType;
    }

    // ---- Following

    void OnClickedFriend(const User& user) {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
        bool isFollowed = user->flag_following == 1;
        auto detail = New<FriendDetail::Builder>();
        detail->mFollowUser = user;
        detail->mBtnTxtPositive = T(isFollowed ? "friend_list_btn_follow_cancel" : "friend_list_btn_follow");
        detail->mBtnTxtDenial = T("dialog_close");
        detail->mBtnTxtMatch = T("friend_list_match");
        detail->mEnableMatch = mShown->enable_match;
        detail->mOnClickedMatch = bind(this, &Scene::OnClickMatch);
        detail->mOnClickedPositive = bind(this, [this, user](Callback<> close) { ChangeFollowing(user, close); });
        detail->AddScene();
        SaveIndex(user);
    }

    // Follows this person, or asks whether to stop that. Once the server has agreed, `close` closes the window about him.
    void ChangeFollowing(const User& user, const Callback<>& close) {
        // Runs after the server's reply, not at the tap: it reloads the lists first and then
        // closes the window.
        Callback<> changed = bind(this, [this, user, close] {
            Reload(*user);
            close();
        });
        // To follow needs no question; only giving it up is asked about first.
        if (user->flag_following != 1) return FollowAdd(user, changed);

        QuickDialog2Btn(T("friend_dialog_follow_cancel", user->team_name), bind(this, [this, user, changed] {
            AddIndependentJob(FollowRemoveRequest::Create(user->friend_code), [changed] { changed(); }, {.stays = true});
        }));
    }

    void FollowAdd(const User& user, const Callback<>& done) {
        // `done` is handed to the notice, not run with the reply itself.
        AddIndependentJob(FollowAddRequest::Create(user->friend_code, GameDef::FOLLOW_TYPE_CODE_DIRECT),
            [user, done] { QuickDialog(T("friend_dialog_follow", user->team_name), done); }, {.stays = true});
    }

    // Drops the lists that have this user, and asks for the open one again.
    void Reload(const HttpRequest::SSvFollowUser& changed) {
        // The list of followers shows this user's follow state too, so it must go if he is in it.
        // If he isn't, that list is still right and saves a request.
        bool isFollower = mTabType == Follower || changed.flag_follower == 1;  // on that tab, everybody is one
        mResponses[Following] = nullptr;
        if (isFollower) mResponses[Follower] = nullptr;
        // The reply of the open tab has been dropped in either case, so this sends a request.
        SelectTab(mTabType);
    }

    void OnClickMatch(User user) {
        // Saved before the scene changes, so that the way back opens the same tab and row.
        SaveIndex(user);
        auto match = New<PvPMatchTop::Builder>();
        match->mSceneMode = Shared::Match::SceneMode::PvPFriend;
        match->mFriendCode = user->friend_code;
        match->mFriendTabIdx = mTabType;
        match->ChangeScene();
    }

    // ---- Sorting

    void OnSortBtnClick() {
        auto window = New<SortWindow::Builder>();
        window->mList = kTabs[mTabType].mode;
        window->mIsHidden = mMyHideSetting != 0;
        window->mCloseCb = bind(this, &Scene::OnSortFilterSetting);
        window->AddScene();
    }

    void OnSortFilterSetting(const SortWindow::CloseBuilder& chosen) {
        // Shared by both ways below: mMyHideSetting takes the new value only when nothing changed
        // or the server has accepted it. SelectTab then draws the kept list again, and UpdateView
        // sorts it anew.
        auto sortEnd = [this, hides = int(chosen.mIsHidden)] {
            mMyHideSetting = hides;
            SelectTab(mTabType);
        };
        bool wasHidden = mMyHideSetting != 0;
        if (chosen.mIsHidden == wasHidden) sortEnd();
        else
            AddIndependentJob(
                HttpRequest::User::UserProfileSettingSetRequest::Create(int(chosen.mIsHidden)), sortEnd, {.stays = true});
    }

    int mTabType = Following;
    int mMyHideSetting = 0;                    // whether he hides his own club from others
    Ref<FollowingListResponse> mResponses[2];  // by tab; none once it is out of date
    // Holds its own reference, so the rows and the window of a friend still have their list while
    // Reload has cleared mResponses.
    Ref<FollowingListResponse> mShown;
};

SCREEN("Prefabs/Friend/follow_list")

}  // namespace
}  // namespace Palvo::Scenes::FriendList
