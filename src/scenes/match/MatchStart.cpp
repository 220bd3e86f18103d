// From the start button to the match: whatever speaks against it is told first.
#include "api/ByMode.h"
#include "api/Common.h"
#include "api/EventNurture.h"
#include "api/Match.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "match/MatchModeExec.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "scenes/match/MatchTop.h"
#include "shell/auto/Flow.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using AutoScheduling::REASON;
using enum SceneMode;
using Note = SSvMatchAutoDeckInfoDialog;

void Scene::StartMatch(int matchType) {
    if (matchType == MatchRepeatPackage::NotChosen) {
        if (ValidateData()) ShowSkipDialog();
    } else if (mSelectArrNo < mModel->flagPlayerEmpty.size() && mModel->flagPlayerEmpty[mSelectArrNo] == 1) {
        ShowStarChanllengePlayerEmptyDialog(matchType);
    } else if (auto note = FindNote()) {
        ShowAutoDeckInfoDialog(*note, matchType);
    } else {
        ToNextScene(matchType);
    }
}

// ---- What the server has to say of the deck

Ref<Note> Scene::FindNote() const {
    bool recovers = IsAuto() || Context2::IsAutoInjury(), orders = IsAuto() || Context2::IsAutoOrder();
    auto fits = [&](const Note& note) {
        if (!HasAutoOrder(mBuilder->mSceneMode)) return recovers && note.is_auto_injury == 1;
        return (note.is_auto_injury == 1) == recovers && (note.is_auto_order == 1) == orders;
    };
    for (auto& deck : mModel->matchAutoDeckInfoList) {
        if (deck->deck_idx != mModel->activeDeckIdx && !IsNational()) continue;
        for (auto& note : deck->dialog_list)
            if (fits(*note)) return note;
    }
    return nullptr;
}

void Scene::ShowAutoDeckInfoDialog(const Note& note, int matchType) {
    if (note.disable_match != 1) {
        QuickDialog2Btn(note.info_msg, T("league_top_match"), T("match_common_ui_bk_btn"),
            bind(this, [this, matchType] { ToNextScene(matchType); }));
    } else {
        IsAuto() ? AutoScheduling::OnTerminateRequest(REASON::COIN) : QuickDialog(note.info_msg);
    }
}

bool Scene::ValidateData() {
    auto& unavailable = mModel->existsUnavailableList;
    if (mSelectArrNo >= unavailable.size() || !unavailable[mSelectArrNo]) return true;
    IsAuto() ? AutoScheduling::OnTerminateRequest(REASON::PLAYER_UNAVAILABLE)
             : QuickDialog(T("league_top_err_exists_unavailable_players"));
    return false;
}

// ---- How to watch it; this time only

void Scene::ShowSkipDialog() {
    auto choice = New<DialogFlexible::Argument>();
    choice->msg = T("league_top_view_title");
    constexpr MatchRepeatPackage::Type kTypes[] = {
        MatchRepeatPackage::Flat, MatchRepeatPackage::Digest, MatchRepeatPackage::Full};
    for (const char* name : {"league_top_skip_match_view", "league_top_digest_match_view", "league_top_no_skip_match_view"})
        choice->buttons.add({T(name)});
    choice->close_button = {T("common_back")};
    choice->closed = bind(this, [this](int button) {
        if (button >= 0) StartMatch(kTypes[button]);
    });
    choice->AddScene();
}

// ---- Free places in the star challenge

void Scene::ShowStarChanllengePlayerEmptyDialog(int matchType) {
    QuickDialog2Btn(mModel->msgPlayerEmpty, T("league_top_player_empty_dialog_btn_auto_replacement"),
        T("league_top_player_empty_dialog_btn_team_edit"),
        bind(this,
            [this, matchType] {
                AddIndependentJob(EventNurture::EventNurtureTeamOrderAutoSetPrematchRequest::Create(mModel->activeDeckIdx),
                    [this, matchType] { ToNextScene(matchType); });
            }),
        bind(this, &Scene::TeamEditBtnClick));
}

// ---- The match

void Scene::ToNextScene(int matchType) {
    auto match = New<MatchRepeatPackage>();
    match->mModel = mModel;
    match->mActiveDeckNo = mModel->activeDeckIdx;
    match->mMatchType = matchType;
    match->mCanRematch = true;
    if (mModel->coachingIsDecided) return Exec(match);
    int category = CompetitionOf(mModel->sceneMode, mModel->gameEvent).category;
    int daily =
        mBuilder->mSceneMode == NpcArenaDaily && mBuilder->SSvEventMenu ? mBuilder->SSvEventMenu->npc_arena_daily_type : 0;
    auto request = ByMode<Match::MatchCoachingSetRequest>::Create({.id = mSelectedInstructionID,
        .category = category,
        .deck_idx = match->mActiveDeckNo,
        .val = daily,
        .auto_recovery = IsAuto() || Context2::IsAutoInjury(),
        .auto_order = IsAuto() || Context2::IsAutoOrder()});
    AddIndependentJob(request,
        [this, match](auto reply) {
            if (reply->effect_result_list.empty()) return Exec(match);
            auto effect = New<InstructionEffect::Builder>();
            effect->mResInfo = reply;
            effect->mToMatchCb = bind(this, [this, match] { Exec(match); });
            effect->AddScene();
        },
        {.stays = true});
}

void Scene::Exec(const Ref<MatchRepeatPackage>& match) {
    ToNextMatchExec(*this, match, IsAuto() || Context2::IsAutoInjury(), IsAuto() || Context2::IsAutoOrder());
}

Routine Scene::CoAutoScheduling() {
    if (!CanAuto() || !mModel) co_return;
    auto run = AutoScheduling::GetAutoStatus();
    bool repeats = run == AutoScheduling::AutoStatus::TOWER_REPEAT || run == AutoScheduling::AutoStatus::TRIAL_TOWER_REPEAT;
    if (repeats && mModel->is_lock_auto_repeat) co_return AutoScheduling::OnTerminateRequest(REASON::AUTO_STOP);
    co_await AutoScheduling::Tap(mView->mStartMatchBtnPi);
    co_await AutoScheduling::TapWindow();
}

}  // namespace Palvo::Scenes::MatchTop
