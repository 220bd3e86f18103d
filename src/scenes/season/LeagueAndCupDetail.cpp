// A league leads on to its sponsors; a cup is entered at once.
#include "api/Match.h"
#include "api/ZIzavMatch.h"
#include "model/open/Season.h"
#include "scenes/season/DetailView.h"
#include "shell/Context.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::LeagueAndCupDetail {
namespace {

using LeagueAndCupSelect::Describe;

class Scene : public Screen<Builder, DetailView> {
    void Show() override {
        if (auto& cup = mBuilder->mSelectedCupInfo) {
            mView->Show(Describe(*cup), "league_select_cup_info");
            mView->mProceedBtnPi->onClick = bind(this, &Scene::EnterCup);
            return;
        }
        auto& ofSecondCareer = mBuilder->mSelectedZMLeagueInfo;
        auto league = ofSecondCareer ? Describe(*ofSecondCareer) : Describe(*mBuilder->mSelectedLeagueInfo);
        mView->Show(league, "league_select_league_info");
        mView->mProceedBtnPi->onClick = bind(this, &Scene::ChooseSponsor);
    }

    void ChooseSponsor() {
        auto sponsors = New<SponsorSelect::Builder>();
        auto& ofSecondCareer = mBuilder->mSelectedZMLeagueInfo;
        sponsors->mSelectedZMLeagueInfo = ofSecondCareer;
        sponsors->mSceneMode = mBuilder->mSceneMode;
        sponsors->mSelectedLeagueInfo = mBuilder->mSelectedLeagueInfo;
        sponsors->mCachedLeagueResponse = mBuilder->mCachedLeagueResponse;
        sponsors->mLeagueID = ofSecondCareer ? ofSecondCareer->league_id : mBuilder->mSelectedLeagueInfo->league_id;
        sponsors->ChangeScene();
    }

    Routine EnterCup() {
        auto cup = mBuilder->mSelectedCupInfo;
        if (!co_await Confirm(T("league_select_entry_cup", Describe(*cup).name))) co_return;
        co_await Job(HttpRequest::Match::MatchCupEntryRequest::Create(cup->cup_id), {.stays = true});

        // If the game goes on by itself, the home screen leads to the match, after a look at the energy.
        if (AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE) co_return Context::GoHome();

        auto match = New<MatchTop::Builder>();
        match->mGameEvent = GameEvent::Cup;
        match->mBackDirectHome = true;
        match->ChangeScene();
    }

    Routine CoAutoScheduling() override {
        using namespace AutoScheduling;
        bool isCup = bool(mBuilder->mSelectedCupInfo);  // a run ends with its league, so that the user chooses the next one
        if (!isCup || GetAutoStatus() != AutoStatus::KLD_LEAGUE) co_return;
        if (mIsAutoCreated) co_return;  // only once: this is called again when the question has closed
        mIsAutoCreated = true;
        co_await Tap(mView->mProceedBtnPi);
        co_await AcceptMessage();
    }

    bool mIsAutoCreated = false;
};

SCREEN("Prefabs/LeagueandCup/cup_details", .footer = false, .menu = false, .canTopUp = false)

}  // namespace
}  // namespace Palvo::Scenes::LeagueAndCupDetail
