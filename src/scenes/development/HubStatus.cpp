// Three sections of the hub: who a player is (comment, salary, nickname), his training abroad, and his statistics.
#include "scenes/development/HubSections.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"
#include "model/features/AthleteDevModel.h"
#include "shell/Webview.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using Result = PlayerDetailTop::StudyAbroadResult;

static bool isInClub(const Builder& hub) { return hub.mOwnPlayer && hub.mPlayerDetail && hub.mPlayerDetail->uniq_id > 0; }

void TabStatus::SetContents(const ShowBuilder& shown) {
    auto& hub = *shown.mSceneBuilder;
    mCommentTxt->SetText(shown.mPlayer->pl_comment);
    mCommentTxt->SetActive(!shown.mPlayer->pl_comment.empty());
    mSalarySet->SetActive(hub.mPlayerDetail && !GameMode::isMainCareer());  // only the second career pays salaries
    mSalarySet->UpdateView(
        T("player_list_cell_salary_lbl"), hub.isShowSalary() ? LocalizedNumberFormat(shown.mPlayer->salary) : "-");
    showNickname(shown);
}

void TabStatus::showNickname(const ShowBuilder& shown) {
    constexpr int kNeededPoints = 1000, kNeededAwakening = 2;
    auto& player = *shown.mPlayer;
    bool isOwn = shown.mSceneBuilder->mOwnPlayer;
    bool canLearn = isOwn && shown.isFullGrowth();
    bool hasPoints = player.syn_p >= kNeededPoints;
    bool showsLearnButton = hasPoints && (canLearn || !isOwn);  // also for a rival's player, where it can't be tapped
    bool hasEvolved = player.evol_cnt > 0;                      // an evolution sets `aw_lv` back to 0
    bool isTooEarly = !hasEvolved && player.aw_lv < kNeededAwakening;

    mNicknameIcon->UpdateContents(player.syn_id);
    mLockText->SetActive(player.syn_id == 0);
    mInfoBtn->SetActive(canLearn);
    mInfoBtn->onClick = [] { Webview::ShowHelp(GameDef::MISC_HELP_URL_TYPE_PLAYER_SYNONYM_INFO); };
    mGauge->SetHeaderText(T("athlete_dev_nickname_status_tab_gauge_header"));
    mGauge->Show_PtFormating(0, kNeededPoints, player.syn_p);
    mGrayOutTxt->SetActive(isTooEarly);
    mGrayOutTxt->SetText(T("athlete_dev_top_need_awake_level", kNeededAwakening));

    static constexpr bool kLearns = true, kAsksForPoints = false;  // without enough points, the user is told how to earn them
    m0PtBtn->SetActive(!showsLearnButton);
    m0PtBtn->SetInteractable(!isTooEarly);
    m0PtBtn->onClick = unbound([learn = shown.mADev_NicknameLearnBtnCb] { learn(kAsksForPoints); });
    mPtBtn->SetActive(showsLearnButton);
    mPtBtn->SetInteractable(canLearn && !isTooEarly);
    mPtBtn->SetText(
        T(player.syn_id > 0 ? "athlete_dev_nickname_status_tab_relearn_btn" : "athlete_dev_nickname_status_tab_learn_btn"));
    mPtBtn->onClick = unbound([learn = shown.mADev_NicknameLearnBtnCb] { learn(kLearns); });
    mBadgeObj->Set(canLearn && !isTooEarly);  // lies on mPtBtn, so it is never seen without enough points
}

// A slot for training abroad from which nothing was brought home. A player whom no club owns is shown with two of them.
static Ref<SSvLoandealResult> emptyResult(int slot) {
    auto result = New<SSvLoandealResult>();
    result->vals = {slot, 1, 0};  // slot_idx, is_unlock, need_awake_level
    return result;
}

void TabStudyAbroad::SetContents(const ShowBuilder& shown) {
    auto& hub = *shown.mSceneBuilder;
    Result::Argument usual = {.mIsFromDevScene = true, .mDispMode = Result::NotMyPlayer};

    if (isInClub(hub)) {
        bool isHubForTraining = shown.mSceneBuilder.as<AthleteDevBuilder>().get();
        usual.mDispMode = isHubForTraining ? Result::MyPlayer_DevAvailable : Result::MyPlayer_DevUnavailable;
        if (shown.isFullGrowth()) usual.mBtnStudyAbroadClick = shown.mADev_StudyAbroadCb;
    }
    usual.mIsStoragePlayer = shown.mModel && shown.mModel->StoragePlayer();

    auto results =
        hub.mPlayerDetail ? hub.mPlayerDetail->loan_ress : Array<Ref<SSvLoandealResult>>{emptyResult(1), emptyResult(2)};
    auto slots = results.map([&usual](auto& result) {
        Result::Argument slot = usual;
        slot.mLoandealResult = result;
        return slot;
    });
    mPanelStudyAbroad->Set(slots, hub.isStarChallenge());
}

void TabStats::SetContents(const ShowBuilder& shown) {
    if (!isInClub(*shown.mSceneBuilder)) return SetActive(false);
    mPanelStats->Set(shown.mPlayer->stats);
    mPanelStatsTotal->Set(shown.mPlayer->stats);
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
