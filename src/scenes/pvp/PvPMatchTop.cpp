// Before a match against another user, or one between two others that can be watched.
#include "api/Championship.h"
#include "api/Club.h"
#include "api/EventPvpCup.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "api/ResCode.h"
#include "framework/scene/Manager.h"
#include "match/MatchModeExec.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/Championship.h"
#include "model/open/CupEvent.h"
#include "model/open/Dialog.h"
#include "model/open/Pvp.h"
#include "model/open/Strategy.h"
#include "scenes/match/MatchTeamInfo.h"
#include "scenes/match/PreMatch.h"
#include "scenes/pvp/EventCCTInfo.h"
#include "scenes/pvp/Modes.h"
#include "shell/Context.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"

namespace Palvo::Scenes::PvPMatchTop {
namespace {

using namespace HttpRequest;
using AutoScheduling::AutoStatus;
using AutoScheduling::Option;
using MatchTop::MatchRepeatPackage;
using MatchTop::MatchTeamInfo;

enum ChangeType { ForCoins = 1, LimitedTimes };  // how the user may get another opponent

struct View : DaskExtensions::ViewBase {
    ELEMENT(MatchTop::MatchStage, mStage, top);
    ELEMENT(MatchTeamInfo, mHomeTeamInfo, span(.5f));
    ELEMENT(MatchTeamInfo, mAwayTeamInfo, span(.5f));
    ELEMENT(ToggleNoReactIsOn, mMatchSettingTglBtn, text("league_top_setting_title"), body);
    ELEMENT(MatchTop::LastChoices, mLastChoices, bottom, span(1));
    ELEMENT(Button, mTeamOrgBtn, text("league_top_team_edit"), bottom, span(.3f));
    ELEMENT(Button, mOpTeamDetailBtn, text("league_top_opponant_detail"), bottom, span(.3f));
    ELEMENT(Button, mChangeOpTeamBtn, bottom, span(.4f));
    ELEMENT(Button, mLeftTeamDetailBtnPi, text("league_top_team_edit"), bottom, span(.5f));
    ELEMENT(Button, mRightTeamDetailBtnPi, text("league_top_team_edit"), bottom, span(.5f));
    ELEMENT(EventCCTInfo, mEventCctInfo, bottom, span(1));
    ELEMENT(Button, mStartMatchBtnPi, text("league_top_match"), bottom, span(1), filled);

    bool mDeckUpdated = false;  // set when the screen has come in; from then on, tactics tell their bonus
    Callback<> mOnArrived;
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (mDeckUpdated) return;
        mDeckUpdated = true;
        mOnArrived();
    }
};

class Scene : public Screen<Builder, View> {
    SceneMode mode() const { return mBuilder->mSceneMode; }
    bool isCup() const { return mode() == SceneMode::PvPEventCCT; }
    static bool isAuto() { return AutoScheduling::GetAutoStatus() != AutoStatus::DISABLE; }
    const Ref<SSvMatchTeam>& home() const { return mModel->teamInfoHomes[mSelectArrNo]; }
    const Ref<SSvMatchTeam>& away() const { return mModel->teamInfoAways[mSelectArrNo]; }

    // ---- Loading

    Ref<RORUR::Http::Request> menuRequest() const {
        MatchCallData fields;
        auto settings = isCup() ? AutoStatus::EVENT_CCT : AutoStatus::EVENT_ARENA;
        fields.auto_use_deck_select = isAuto() && AutoScheduling::Get(settings, Option::UseDeckSelect) > 0;

        fields.event_id = mBuilder->mEventId;
        fields.division = mBuilder->mDivisionId;
        fields.group_idx = mBuilder->mGroupIdx;
        fields.round = mBuilder->mRound;
        fields.match_idx = mBuilder->mMatchIdx;
        fields.room_id = mBuilder->mRoomId;
        fields.code = mBuilder->mFriendCode;

        // Any mode that isn't between users opens the arena here. `League` stands for all events: they have the same calls.
        auto playedMode = IsPvP(mode()) ? mode() : SceneMode::PvPArena;
        return MatchTop::Send(MatchTop::CompetitionOf(playedMode, GameEvent::League).menu, fields);
    }

    void Load() override {
        auto toCupOrHome = [](int refusal) {
            if (refusal == ResCode::EVENT_PVP_CUP_FIN) New<EventCCT::Top::Builder>()->ChangeSceneNoReturn();
            else Context::GoHome();
        };
        AddJob(menuRequest(), [this](auto menu) { SetResponse(menu); }, {.onLogicError = toCupOrHome});
        AddJobLoadBgmNPlay(MatchPvP::MusicOf(mode(), mBuilder->mIsTrovexExtend));
        MatchPvP::SetBackground(*this, mode());
    }

    void SetResponse(const Ref<RORUR::Http::Response>& menu) {
        const Builder& from = *mBuilder;
        mModel = New<MatchTopModel>(menu, mode());
        mModel->TrovexEventId = from.mEventId;
        if (from.mDivisionInfo) mModel->TrovexDivisionInfo = from.mDivisionInfo;  // or else that of the reply stays
        mModel->IsTrovexExtend = from.mIsTrovexExtend;
        mModel->IsPlayoffInFinalT = from.mIsPlayoffInFinalT;
        mModel->FinalTournamentEventId = from.mFinalTournamentEventId;
        mModel->WatchTournamentName = from.mWatchTournamentName;

        mModel->friendCode = from.mFriendCode;
        mModel->friendTabIdx = from.mFriendTabIdx;
        mModel->roomId = from.mRoomId;
        mModel->roomMaxNum = from.mRoomMaxNum;

        mModel->Observers += bind(this, &Scene::RefleshView);

        // Auto-progress in the arena begins with its first match: later calls change nothing.
        if (auto arena = menu.as<PvPArena::PvPArenaMatchMenuResponse>(); arena && isAuto())
            AutoScheduling::SetAutoStartTimestamp(arena->menu_timestamp);
    }

    // ---- What is seen

    void Show() override {
        // There is no model if reading the reply has failed.
        if (!mModel || !FindDeck()) return QuickDialog(T("pvp_match_top_no_pairing"), bind(this, &Scene::Close));
        mView->mOnArrived = bind(this, [this] { ShowTacticsAndFormation(kFirstDeck); });
        mView->mLastChoices->mExecType->Show();
        mView->mLastChoices->mInstRootGo->Show(*mModel, mBuilder->mSelectedInstructionID);
        ShowButtons();
        ShowSetting();
        ShowTeams(kNewTimer);
        mView->mStage->mMatchScore->Enter();
        // Tells once that the user may now let the cup play by itself.
        if (isCup() && mModel->auto_info && mModel->auto_info->is_release_dialog)
            Dialog::ArgumentType4(mModel->auto_info->release_msg)->AddScene();
    }

    // Goes to the active deck. False if it has no opponent.
    bool FindDeck() {
        int place = mModel->teamInfoHomes.map([](auto& team) { return team->deck_index; }).indexOf(mModel->activeDeckIdx);
        if (!mModel->teamInfoAways.get(place)) return false;
        mSelectArrNo = place;
        return true;
    }

    // When only the deck has changed, the countdown of the cup event goes on.
    static constexpr bool kKeepsTimer = true, kNewTimer = false;

    void RefleshView() {
        if (!FindDeck()) return;
        // Under a window the teams change at once: what dissolves is a picture of the whole screen, also of the window.
        if (RORUR::Scene::Manager::IsCovered(*this)) ShowTeams(kNewTimer);
        else ChangeTeams(kNewTimer);
    }

    void ChangeTeams(bool keepsTimer) {
        DaskExtensions::DissolveScreen({mView->mStage.node(), mView->mHomeTeamInfo.node(), mView->mAwayTeamInfo.node()});
        ShowTeams(keepsTimer);
    }

    void ShowButtons() {
        bool isWatched = IsWatched(mode());
        for (Component* part : std::initializer_list<Component*>{
                 mView->mLastChoices->mInstRootGo, mView->mTeamOrgBtn, mView->mOpTeamDetailBtn, mView->mMatchSettingTglBtn})
            part->SetActive(!isWatched);

        mView->mLeftTeamDetailBtnPi->SetActive(isWatched);
        mView->mRightTeamDetailBtnPi->SetActive(isWatched);
        bool canChangeOpponent = mModel->IsShowChangeOpTeamBtn();
        mView->mChangeOpTeamBtn->SetActive(canChangeOpponent);
        if (canChangeOpponent) mView->mStage->KeepRoomForNotices();  // the next opponent may bring some
        mView->mEventCctInfo->SetActive(isCup());
        mView->mStartMatchBtnPi->SetActive(!isCup());

        mView->mTeamOrgBtn->onClick = bind(this, [this] { OpenFromHere(MatchPvP::OwnTeamOf(mode())); });
        mView->mOpTeamDetailBtn->onClick = bind(this, &Scene::OpponentDetailBtnClick);
        // `homeTeamInfo` and `awayTeamInfo` are only the ids of the teams.
        mView->mLeftTeamDetailBtnPi->onClick =
            bind(this, [this] { OpenWatched(*home(), mModel->homeTeamInfo, mModel->homeVoteNum); });
        mView->mRightTeamDetailBtnPi->onClick =
            bind(this, [this] { OpenWatched(*away(), mModel->awayTeamInfo, mModel->awayVoteNum); });
        mView->mChangeOpTeamBtn->onClick = bind(this, [this] { ChangeOpTeamBtnClick(); });
        mView->mMatchSettingTglBtn->SetOnClick(bind(this, &Scene::MatchSettingBtnClick));
        mView->mStartMatchBtnPi->onClick = bind(this, &Scene::StartMatchBtnClick);
    }

    // The scale of the radars, which the server calls flag_graph_change.
    int graphType() const {
        auto graph = mModel->teamGraphList.get(mSelectArrNo);
        return graph ? graph->flag_graph_change : mModel->teamGraphType;
    }

    void ShowTeams(bool keepsTimer) {
        mModel->teamInfoHome = home();
        mModel->teamInfoAway = away();
        mView->mStage->mMatchTitle->SetPvP(*mModel, mSelectArrNo);
        mView->mStage->mMatchScore->Show(*mModel);
        mView->mStage->mMatchScore->SetActiveRankPanel(false);  // the menus of these matches bring none

        mView->mStage->mDeckChoice->SetActive(mModel->teamInfoHomes.size() > 1 && !IsWatched(mode()));
        mView->mStage->mDeckChoice->Set(home()->deck_index, bind(this, &Scene::OnChangeDeck));

        auto show = [this](MatchTeamInfo& panel, const Ref<SSvMatchTeam>& team, const String& title, int country) {
            panel.Show({.mTeamInfo = team,
                .mDeckCautionIconInfos = team->is_own == 1 ? mModel->deckCautionIconInfoList : nullptr,
                .mDegree = title,
                .mIsLimitOver = team->is_own == 1 && limitOver(),
                .mShowNationalFlag = mModel->IsShowNationalFlag(),
                .mCountryId = country,
                .mGraphType = graphType()});
        };

        show(*mView->mHomeTeamInfo, home(), mModel->HomeTitleName, mModel->HomeCountryId);
        show(*mView->mAwayTeamInfo, away(), mModel->AwayTitleName, mModel->AwayCountryId);
        ShowTacticsAndFormation(kAnyDeck);
        ShowPvPInfo(keepsTimer);
    }

    // The bonuses of the deck with which the screen begins pop up as whole plates, all later ones only as numbers.
    static constexpr bool kFirstDeck = true, kAnyDeck = false;
    void ShowTacticsAndFormation(bool isDefaultDeck) {
        for (MatchTeamInfo* panel : {mView->mHomeTeamInfo.get(), mView->mAwayTeamInfo.get()})
            panel->ShowTacticsAndFormation(mView->mDeckUpdated, isDefaultDeck);
    }

    void ShowPvPInfo(bool keepsTimer) {
        mView->mStage->mChainWinTxt->ShowNormal(T("pvp_match_top_chain_win", mModel->chainWin));
        mView->mStage->mChainWinTxt->SetActive(mModel->chainWin >= 1);
        mView->mStage->mGiantKillingGo->ShowRare(T("pvp_match_top_giant_killing"));
        mView->mStage->mGiantKillingGo->SetActive(mModel->giantKillingList.get(mSelectArrNo) == 1);

        String cost = "";
        if (mModel->changeType == LimitedTimes) cost = T("pvp_match_top_change_remain_num", mModel->remainingChangeNum);
        else if (mModel->changeType == ForCoins)
            cost = Dialog::IconTag(Dialog::Resource::Coin) + LocalizedNumberFormat(mModel->needChangeCoin);
        mView->mChangeOpTeamBtn->SetText(T("pvp_match_top_change_op_team") + " " + cost);

        mView->mStartMatchBtnPi->FakeInteractable(!limitOver());  // a tap then says what is over the limits
        if (!isCup()) return;
        mView->mEventCctInfo->Show(*mModel, {.mDeckIdx = home()->deck_index,
                                                .mOnClickStartMatch = bind(this, &Scene::StartMatchBtnClick),
                                                .mOnClickStartAutoMatch = bind(this, [this] { StartMatchCCTAutoBtnClick(); }),
                                                .mOnClickRecover = bind(this, &Scene::TpRecoverBtnClick),
                                                .mChangeTimer = keepsTimer});  // in spite of its name, true lets the timer go on
    }

    void OnChangeDeck(bool isNext) {
        int count = std::min(mModel->teamInfoHomes.size(), mModel->teamInfoAways.size());
        int step = isNext ? 1 : count - 1;  // the latter is one back, since the first deck follows the last one
        mSelectArrNo = (mSelectArrNo + step) % count;
        mModel->activeDeckIdx = home()->deck_index;
        ChangeTeams(kKeepsTimer);
    }

    // ---- Settings

    void ShowSetting() {
        auto isSet = [](Option option) { return AutoScheduling::Get(AutoStatus::EVENT_CCT, option) > 0; };
        auto& toggle = *mView->mMatchSettingTglBtn;
        toggle.SetIsOnWithoutNotify(
            isCup() ? isSet(Option::UseDeckSelect) || isSet(Option::VibrationNotice) : Context2::IsMatchSettingActive());
        toggle.SetInteractable(!isCup() || (mModel->auto_info && mModel->auto_info->enable_auto));
    }

    void MatchSettingBtnClick() {
        if (isCup()) {
            auto settings = New<TowerAutoSetting::Builder>();  // the cup shares the towers' window
            settings->mSceneMode = mode();
            settings->mButtonOk = bind(this, &Scene::ShowSetting);
            return settings->AddScene();
        }
        auto settings = New<MatchSetting::Builder>();
        settings->mSetMatchSettingCb = bind(this, &Scene::ShowSetting);
        settings->AddScene();
    }

    // ---- The teams

    void OpenFromHere(const MatchPvP::LineUp& team) {
        mBuilder->mSelectedInstructionID = mView->mLastChoices->mInstRootGo->chosen();
        team->mActiveDeckChange = mModel->activeDeckIdx;  // also for the opponent: each deck has one of its own
        team->mEnterFromMatchTop = true;
        team->ChangeScene();
    }

    void OpponentDetailBtnClick() {
        // Outside the cup, the server marks the opponent with is_npc, even if he is a user.
        bool isOpponentHome = isCup() ? mModel->isOwnHome < 1 : home()->is_npc == 1;
        auto& opponent = isOpponentHome ? home() : away();
        OpenFromHere(MatchPvP::OpponentOf(mode(), *opponent, graphType()));
    }

    void OpenWatched(const SSvMatchTeam& side, int teamId, int votes) {
        auto team = MatchPvP::OpponentOf(mode(), side, graphType());
        // In a room, a team is asked for by the number in its record; elsewhere by the one that the menu has sent.
        team->mNpcTeamId = mode() == SceneMode::PvPRoom ? side.team_id : teamId;
        team->mTrovexEventId = mBuilder->mEventId;
        team->mDivisionId = mBuilder->mDivisionId;
        team->mGroupIdx = mBuilder->mGroupIdx;
        team->mTotalVoteNum = votes;
        team->mRoomId = mBuilder->mRoomId;
        team->ChangeScene();
    }

    Routine ChangeOpTeamBtnClick() {
        if (mModel->changeType == LimitedTimes) {
            if (mModel->remainingChangeNum <= 0) co_return QuickDialog(T("pvp_match_top_change_remain_warning"));
            String question = T("pvp_match_top_change_remain_confirm", mModel->remainingChangeNum);
            if (!co_await Confirm(Dialog::ArgumentType3(question, {}))) co_return;
        } else if (mModel->changeType == ForCoins) {
            bool canPay = Context::GetResourceInfo()->coin >= mModel->needChangeCoin;
            if (!canPay) co_return QuickDialog(T("pvp_match_top_deficient_coin"));
        } else {
            co_return;
        }
        auto reply = co_await Job(PvPArena::PvPArenaMatchOpponentChangeRequest::Create(mModel->activeDeckIdx), {.stays = true});
        Util::Resource::PlayResourceAnim(reply->resource);
        mModel->SetResponse(reply);
    }

    // ---- The limits of a championship's division

    // By how much the active deck exceeds the limits; none when it doesn't.
    Ref<SSvPvPCSLimitOverInfo> limitOver() const {
        auto* deck = mModel->LimitOverDeckInfos.find([&](auto& one) { return one->idx == mModel->activeDeckIdx; });
        return deck && (*deck)->info && (*deck)->info->type != 0 ? (*deck)->info : nullptr;
    }

    void LimitOverMatchBtnClick() {
        auto& own = home()->is_own == 1 ? home() : away();
        auto limits = New<MatchPvP::TROVEX::LimitOverDialog::Builder>();
        limits->mIsTrovexExtend = mModel->IsTrovexExtend;
        limits->mDivisionInfo = mModel->TrovexDivisionInfo;
        limits->mLimitOverInfo = limitOver();
        limits->mSquad = {.mEvaluateGraph = own->team_evaluation,
            .mTeamPower = own->grade_score,
            .mGraphType = graphType(),
            .mRaisedAxes = own->team_evaluation_buff};
        limits->AddScene();
    }

    // ---- The cup event

    bool lacksTp() const { return isCup() && mModel->cctResource->sche_en < mModel->cctResource->need_sche_en; }

    void TpRecoverBtnClick() {
        auto recovery = New<EventCCT::RecoverySelectDialog::Builder>();
        recovery->mResource = mModel->cctResource;
        recovery->mModel = mModel;
        recovery->AddScene();
    }

    Routine StartMatchCCTAutoBtnClick() {
        if (lacksTp()) co_return TpRecoverBtnClick();
        if (!co_await Confirm(Dialog::ArgumentType18(T("event_cct_auto_title"), mModel->auto_info->info_msg))) co_return;
        AutoScheduling::EnableAutoScheduling(AutoStatus::EVENT_CCT);
        if (AutoScheduling::Get(AutoStatus::EVENT_CCT, Option::UseDeckSelect) >= 1) {
            SetResponse(co_await Job(menuRequest()));  // the server chooses the deck
            RefleshView();
        }
        StartAutoStep();
    }

    // ---- The match

    void StartMatchBtnClick() {
        if (limitOver()) LimitOverMatchBtnClick();
        else StartMatch(isAuto() ? MatchRepeatPackage::Flat : Context2::MatchExecType());  // Flat: seen from above
    }

    void StartMatch(int matchType) {
        if (lacksTp()) return TpRecoverBtnClick();

        // A user who wants to be asked each time chooses now how to watch. Then this is called again, with his choice.
        if (matchType == MatchRepeatPackage::NotChosen) {
            bool canPlay = MatchTop::ValidateData(*mModel, mSelectArrNo);  // if not, this has told the user why
            if (canPlay) MatchTop::ShowSkipDialog(bind(this, &Scene::StartMatch));
            return;
        }

        // The server may have something to say of the deck first.
        constexpr bool kRepairsDeck = true;
        MatchTop::TellOfDeck(*mModel, !kRepairsDeck, bind(this, [this, matchType] { ToNextScene(matchType); }));
    }

    void ToNextScene(int matchType) {
        auto match = New<MatchRepeatPackage>();
        match->mModel = mModel;
        match->mActiveDeckNo = mModel->activeDeckIdx;
        match->mMatchType = matchType;
        match->mEventId = mBuilder->mEventId;
        match->mDivision = mBuilder->mDivisionId;
        match->mGroupIdx = mBuilder->mGroupIdx;
        MatchTop::CoachAndPlay(*this, match, {.instruction = mView->mLastChoices->mInstRootGo->chosen()});
    }

    Routine CoAutoScheduling() override {
        if (!mModel) co_return;  // the menu was refused, and the way leads elsewhere
        if (lacksTp()) co_return AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::LACK_TP);
        co_await AutoScheduling::Tap(isCup() ? mView->mEventCctInfo->mStartMatchBtn.get() : mView->mStartMatchBtnPi.get());
        co_await AutoScheduling::AcceptMessage();
    }

    Ref<MatchTopModel> mModel;
    int mSelectArrNo = 0;  // the place of the deck in the model's lists
};

SCREEN("Prefabs/Match/match_former_top", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::PvPMatchTop
