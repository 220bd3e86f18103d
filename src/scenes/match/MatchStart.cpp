// From the start button to the match: whatever speaks against it is told first.
#include "api/Common.h"
#include "api/EventNurture.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "scenes/match/MatchTop.h"
#include "shell/auto/Flow.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using AutoScheduling::REASON;
using enum SceneMode;

void Scene::StartMatch(int matchType) {
    // A user who wants to be asked each time chooses now how to watch. Then this is called again, with his choice.
    if (matchType == MatchRepeatPackage::NotChosen) {
        bool canPlay = ValidateData(*mModel, mSelectArrNo);  // if not, this has told the user why
        if (canPlay) ShowSkipDialog(bind(this, &Scene::StartMatch));
        return;
    }

    bool hasFreePlace = mModel->flagPlayerEmpty.get(mSelectArrNo) == 1;
    if (hasFreePlace) return ShowStarChanllengePlayerEmptyDialog(matchType);

    // The server may have something to say of the deck first.
    TellOfDeck(*mModel, isInRun(), bind(this, [this, matchType] { ToNextScene(matchType); }));
}

// ---- Free places in the star challenge

void Scene::ShowStarChanllengePlayerEmptyDialog(int matchType) {
    auto fillPlaces = [this, matchType] {
        AddIndependentJob(EventNurture::EventNurtureTeamOrderAutoSetPrematchRequest::Create(mModel->activeDeckIdx),
            [this, matchType] { ToNextScene(matchType); });
    };
    QuickDialog2Btn(mModel->msgPlayerEmpty, T("league_top_player_empty_dialog_btn_auto_replacement"),
        T("league_top_player_empty_dialog_btn_team_edit"), bind(this, fillPlaces), bind(this, &Scene::TeamEditBtnClick));
}

// ---- The match

void Scene::ToNextScene(int matchType) {
    auto match = New<MatchRepeatPackage>();
    match->mModel = mModel;
    match->mActiveDeckNo = mModel->activeDeckIdx;
    match->mMatchType = matchType;
    match->mCanRematch = true;

    bool isDailyArena = mBuilder->mSceneMode == NpcArenaDaily && mBuilder->SSvEventMenu;
    int dailyArenaType = isDailyArena ? mBuilder->SSvEventMenu->npc_arena_daily_type : 0;
    CoachAndPlay(*this, match,
        {.instruction = mView->mLastChoices->mInstRootGo->chosen(), .val = dailyArenaType, .repairsDeck = isInRun()});
}

Routine Scene::CoAutoScheduling() {
    if (!allowsRun() || !mModel) co_return;
    auto run = AutoScheduling::GetAutoStatus();
    bool repeats = run == AutoScheduling::AutoStatus::TOWER_REPEAT || run == AutoScheduling::AutoStatus::TRIAL_TOWER_REPEAT;
    if (repeats && mModel->is_lock_auto_repeat) co_return AutoScheduling::OnTerminateRequest(REASON::AUTO_STOP);
    co_await AutoScheduling::Tap(mView->mStartMatchBtnPi);
    co_await AutoScheduling::AcceptMessage();
}

}  // namespace Palvo::Scenes::MatchTop
