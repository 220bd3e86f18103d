// The club's special cups: their list, and one of them in detail. The Challenge Cup is shown in the same way.
#include "api/MatchSpClub.h"
#include "api/MatchSpLoser.h"
#include "api/User.h"
#include "model/Context.h"
#include "model/open/Dialog.h"
#include "model/open/Season.h"
#include "scenes/season/DetailView.h"
#include "shell/Context.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/MatchBg.h"

namespace Palvo::Scenes {

using namespace HttpRequest::MatchSpClub;
using namespace HttpRequest::MatchSpLoser;
using namespace AutoScheduling;
using LeagueAndCupSelect::Describe, LeagueAndCupSelect::LeagueCell;

namespace SpMatchSelect {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("league_select_title_league"));
    // One note for the whole list. Scene::Show hides it when no cup is locked.
    ELEMENT(Label, mLockTxt, text("league_select_sp_club_lock"), note, top);
    ELEMENT(List<LeagueCell>, mScrollRect);
};

// The list of special cups. Load keeps the records and Show makes a card of each. A tap and the
// automatic run both end in ItemClick, which passes the chosen record on.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(MatchSpClubQualifyListRequest::Create(), [this](auto reply) { mCups = reply->sp_club_cup_info_list; });
        SetSceneBG(AbName::Match::Bg(mBuilder->mSceneMode, mBuilder->mGameEvent));
    }

    void Show() override {
        // find gives the first match or null, so one locked cup is enough. With the flags 1, 0, 1
        // the note is seen, with 1, 1 it isn't.
        mView->mLockTxt->SetActive(mCups.find([](auto& cup) { return cup->is_enable_entry == 0; }));
        mView->mScrollRect.Show(mCups, bind(this, [this](LeagueCell& cell, SSvMatchSpClubCupInfo& cup) {
            // The callback outlives this call, so it holds the record by a Ref and not by the
            // plain reference. For a locked cup LeagueCell::Show drops the callback, so ItemClick
            // needs no test of its own.
            cell.Show(Describe(cup), bind(this, [this, cup = Ref(&cup)] { ItemClick(cup); }));
        }));
    }

    // The detail scene doesn't request a special cup again, so the record has to go with it. The
    // scene mode must go too, as it decides which kind is shown there.
    void ItemClick(const Ref<SSvMatchSpClubCupInfo>& cup) {
        auto detail = New<SpMatchSelectDetail::Builder>();
        detail->mGameEvent = mBuilder->mGameEvent;
        detail->mSceneMode = mBuilder->mSceneMode;
        detail->mSpClubCupInfo = cup;
        detail->ChangeScene();
    }

    Routine CoAutoScheduling() override {
        if (GetAutoStatus() != AutoStatus::KLD_LEAGUE) co_return;
        co_await WaitByTimer();
        // This goes past the card and its lock, so the flag is tested here. The first cup open for
        // entry is taken; if there is none, the routine ends without a choice.
        if (auto* open = mCups.find([](auto& cup) { return cup->is_enable_entry != 0; })) ItemClick(*open);
    }

    Array<Ref<SSvMatchSpClubCupInfo>> mCups;
};

SCREEN("Prefabs/LeagueandCup/cup_select_new", .footer = false, .canTopUp = false)

}  // namespace
}  // namespace SpMatchSelect

namespace SpMatchSelectDetail {
namespace {

// One scene for two kinds of cup. isLoser decides where the record comes from, which title it
// gets, which request enters it and whether matches can be skipped.
class Scene : public Screen<Builder, LeagueAndCupDetail::DetailView> {
    bool isLoser() const { return mBuilder->mSceneMode == Shared::Match::SceneMode::LoserLeague; }

    void Load() override {
        if (!isLoser()) return;  // a special cup comes from its list, with its record and the list's background
        AddJob(MatchSpLoserCupListRequest::Create(), [this](auto reply) { mLoserLeagueResponse = reply; });
        SetSceneBG(AbName::Match::Bg(mBuilder->mSceneMode, mBuilder->mGameEvent));
    }

    void Show() override {
        if (isLoser()) mView->Show(Describe(*mLoserLeagueResponse->loser_cup_info), "league_select_league_info");
        else mView->Show(Describe(*mBuilder->mSpClubCupInfo), "league_select_cup_info");
        mView->mParticulars->mItemList_sp->SetActive(false);  // a single match of these cups brings no items
        mView->mProceedBtnPi->onClick = bind(this, &Scene::ProceedBtnClick);
        // The order of the test matters: for a special cup the response is null and must not be
        // read.
        mView->mSkipBtnPi->SetActive(isLoser() && mLoserLeagueResponse->is_skippable == 1);
        mView->mSkipBtnPi->onClick =
            bind(this, [this] { QuickDialog2Btn(T("league_select_skip_league_mes"), bind(this, &Scene::OpenSkipTermDialog)); });
    }

    void ProceedBtnClick() {
        // Generic because the two requests differ in type. Each reply has to offer
        // drama_play_phase_list.
        auto enter = [this](auto request) {
            AddIndependentJob(
                request, [](auto reply) { Context::GoHomeForStories(reply->drama_play_phase_list); }, {.stays = true});
        };

        if (isLoser()) enter(MatchSpLoserCupEntryRequest::Create(mLoserLeagueResponse->loser_cup_info->sp_loser_cup_id));
        else enter(MatchSpClubQualifyEntryRequest::Create(mBuilder->mSpClubCupInfo->sp_club_cup_id));
    }

    // Both answers skip matches. To skip none, there is a third button; the back key does the same.
    void OpenSkipTermDialog() {
        auto question = New<DialogFlexible::Argument>();
        question->msg = T("league_select_skip_league_term_mes");
        // The order counts, since the answer comes back as an index: 0 is the end of the season, 1
        // the next event.
        question->buttons = {{T("league_select_skip_league_endseason")}, {T("league_select_skip_league_next")}};
        question->close_button = {T("common_cancel")};
        question->closed = bind(this, [this](int button) {
            constexpr int kToNextEvent = 1, kToEndOfSeason = 2;
            if (button < 0) return;
            // The request numbers the choices the other way round, so button 0 sends 2 and button
            // 1 sends 1. A negative index has already left above.
            int howFar = button == 0 ? kToEndOfSeason : kToNextEvent;
            AddIndependentJob(HttpRequest::User::UserEntrySkipSpMatchRequest::Create(howFar),
                [](auto reply) { Context::GoHomeForStories(reply->drama_play_phase_list); });
        });
        question->AddScene();
    }

    Routine CoAutoScheduling() override {
        // Presses the same button as a user would, so the automatic run enters the cup and never
        // skips it.
        if (GetAutoStatus() == AutoStatus::KLD_LEAGUE) co_await Tap(mView->mProceedBtnPi);
    }

    // Stays null for a special cup, because Load returns before it asks. Read it only where
    // isLoser() holds.
    Ref<MatchSpLoserCupListResponse> mLoserLeagueResponse;
};

SCREEN("Prefabs/LeagueandCup/cup_details", .footer = false, .canTopUp = false)

}  // namespace
}  // namespace SpMatchSelectDetail
}  // namespace Palvo::Scenes
