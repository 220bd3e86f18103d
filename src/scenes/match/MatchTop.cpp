/*
 * Runs the page before a match: it shows both teams, lets the user change the deck, and leads to
 * the team, the information and the match itself. Load() asks the server for the menu of the mode,
 * SetResponse() turns the answer into mModel, and Show() fills the view from it. The chosen deck
 * is kept twice, as mSelectArrNo, its place in the model's lists, and as activeDeckIdx, its number
 * for the server and for other pages; both have to change together. What must survive a visit to
 * another page is written into the builder.
 */
#include "scenes/match/MatchTop.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Http.h"
#include "api/MasterMatch.h"
#include "api/MasterWear.h"
#include "api/MatchModel.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "match/MatchModeExec.h"
#include "model/AutoScheduling.h"
#include "model/BaseData.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Prizes.h"
#include "model/open/Home.h"
#include "model/open/Shop.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/match/MatchUtil.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/MatchBg.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using AutoScheduling::AutoStatus;
using OrganizationTop::DisplayMode;
using enum SceneMode;

bool Scene::isNational() const { return IsSpNational(mBuilder->mSceneMode); }

// Matches of the second career are always played by hand.
bool Scene::allowsRun() const { return CanAutoPlay(mBuilder->mSceneMode); }
// A run may be going on while this mode can't be played automatically, so both are asked. Deck
// selection, the view of the match and the dialogs before it depend on this.
bool Scene::isInRun() const { return allowsRun() && AutoScheduling::GetAutoStatus() != AutoStatus::DISABLE; }

// ---- Loading

void Scene::Load() {
    MatchCallData fields;
    // The option belongs to the kind of run that is going on. Outside a run the server gets 0.
    fields.auto_use_deck_select =
        isInRun() ? AutoScheduling::Get(AutoScheduling::GetAutoStatus(), AutoScheduling::Option::UseDeckSelect) : 0;
    fields.stage_id = mBuilder->StageID;
    fields.stage_no = mBuilder->StageNo;
    fields.arena_id = mBuilder->ArenaID;
    auto& competition = CompetitionOf(mBuilder->mSceneMode, mBuilder->mGameEvent);
    // Without a menu for this mode no request is made and mModel stays null. Show() and
    // CoAutoScheduling() check for that.
    if (competition.menu) AddJob(MatchTop::Send(competition.menu, fields), [this](auto menu) { SetResponse(menu); });
    AddJobLoadBgmNPlay(isStar() ? String("bgm_star_challenge") : AbName::BGM::MainFromClubHouse());
}

void Scene::SetResponse(const Ref<RORUR::Http::Response>& menu) {
    // The answer doesn't bring the ids with which the page was opened, so they are copied over
    // from the builder.
    mModel = New<MatchTopModel>(menu, mBuilder->mSceneMode);
    mModel->TE_AreaId = mBuilder->AreaID;
    mModel->TE_StageId = mBuilder->StageID;
    mModel->TrialTowerStageNo = mBuilder->StageNo;
    mModel->NpcArena_EventMenu = mBuilder->SSvEventMenu;

    // 1500 from the server becomes 1.5 seconds. The two towers keep separate delays, as each has
    // its own kind of repeating run.
    float delay = float(mModel->auto_delay_repeat) * .001f;  // from milliseconds
    if (mBuilder->mSceneMode == EventTower) AutoScheduling::SetServerDelay(AutoStatus::TOWER_REPEAT, delay);
    if (mBuilder->mSceneMode == EventTrialTower) AutoScheduling::SetServerDelay(AutoStatus::TRIAL_TOWER_REPEAT, delay);
    // Comes last, because the choice of the background reads the model.
    SetBg();
}

void Scene::SetBg() {
    if (isStar()) SetSceneBG(Context2::GetStarChallengeBg());
    else if (mModel->IsNpcArenaEventFever())
        SetSceneBG(AbName::NpcArenaEvent::Bg(
            mModel->IsNpcArenaEventJackpot() ? AbName::NpcArenaEvent::SpecialMatch : AbName::NpcArenaEvent::Fever));
    else SetSceneBG(AbName::Match::MatchTopBg());
}

// ---- What is seen

void Scene::Show() {
    if (!mModel) return;  // no such competition: Load() had nothing to ask for

    // The builder chooses a deck only for the first visit. Whoever comes back finds the one that the server has.
    constexpr int kNoDeck = -1;
    if (mBuilder->mActiveDeckId != kNoDeck) mModel->activeDeckIdx = mBuilder->mActiveDeckId;
    // Cleared once it is used. Otherwise a return to this page would bring back the first deck
    // over a later choice.
    mBuilder->mActiveDeckId = kNoDeck;
    // Turns the deck's number into its place in the list. If no deck has that number, mSelectArrNo
    // keeps its value. This has to happen before ShowTeams(), which goes by the place.
    for (int i = 0; i < mModel->teamInfoHomes.size(); ++i)
        if (mModel->teamInfoHomes[i]->deck_index == mModel->activeDeckIdx) mSelectArrNo = i;

    mView->mStage->mMatchTitle->Set(*mModel);
    ShowButtons();
    ShowTeams();
    ShowWear();
    mView->mLastChoices->mExecType->Show();
    // teamPage() has put the instruction into the builder on leaving, so it is chosen again after
    // a visit to the team.
    mView->mLastChoices->mInstRootGo->Show(*mModel, mBuilder->mSelectedInstructionID);
    mView->mStage->mMatchScore->Enter();

    auto& guide = mModel->guide;
    if (!guide || !guide->skit) return;
    SetBackKeyType(Disable);  // until the guide has closed
    mView->StartRoutine(PlayGuide(guide, ReportSeen::IfNeeded, bind(this, &Scene::OnCLRequest)));
}

// Also gives the key back after a guide, for which Show() has disabled it. Where the builder
// forbids going back, it stays disabled.
void Scene::OnResumeScene() { SetBackKeyType(mBuilder->mCanBack ? BackKeyType::Normal : Disable); }

void View::AnimInEnd() {
    ViewBase::AnimInEnd();
    // If the user has changed the deck while the page was still coming in, its bonuses are on the
    // screen already, and those of the first deck must not pop up over them.
    if (mDeckUpdated) return;
    // Set before the call, since ShowTacticsAndFormation() passes this flag on as the one that
    // makes the bonuses visible.
    mDeckUpdated = true;
    constexpr bool kIsDefaultDeck = true;
    ShowTacticsAndFormation(kIsDefaultDeck);
}

// Before mDeckUpdated is set, this shows tactics and formation without their bonuses; afterwards
// with them. Both teams get the same flags, so they stay in step.
void View::ShowTacticsAndFormation(bool isDefaultDeck) {
    mHomeTeamInfo->ShowTacticsAndFormation(mDeckUpdated, isDefaultDeck);
    mAwayTeamInfo->ShowTacticsAndFormation(mDeckUpdated, isDefaultDeck);
}

static bool isInfoLocked(const MatchTopModel& match) {
    // Other events are open from the start; the lock of the menu and the first match matter to the
    // league alone.
    if (match.gameEvent != GameEvent::League) return false;

    // Before the first match of a league, there is nothing to tell. Towers and arenas have the same event, but are no leagues.
    bool isFirstMatch = MayBeLeague(match.sceneMode) && match.leagueScheduleIdx == 1;
    // In match 1 of a league the button is locked in any case. From match 2 on it is locked in the
    // mode Normal while the menu itself is, and open in the other modes.
    return isFirstMatch || (match.sceneMode == Normal && Context::IsLock(GameDef::MENU_LOCK_TYPE_LEAGUE_INFO));
}

void Scene::ShowButtons() {
    mView->mTeamOrgBtn->SetText(
        T(mBuilder->mSceneMode == StarNationalMatch ? "event_starchallenge_match_btn_team_info" : "league_top_team_edit"));
    mView->mTeamOrgBtn->SetInteractable(!Context::IsLock(GameDef::MENU_LOCK_TYPE_TEAM_TOP));
    mView->mTeamOrgBtn->onClick = bind(this, &Scene::TeamEditBtnClick);
    mView->mOpTeamDetailBtn->onClick = bind(this, &Scene::OpponentDetailBtnClick);
    mView->mMatchInfoBtn->SetText(T(mBuilder->mGameEvent == GameEvent::League ? "league_top_info" : "league_top_overall_info"));
    mView->mMatchInfoBtn->SetActive(HasInfo(mBuilder->mSceneMode));
    mView->mMatchInfoBtn->SetInteractable(!isInfoLocked(*mModel));
    mView->mMatchInfoBtn->onClick = bind(this, &Scene::InfoBtnClick);

    // Two conditions: the main career has no such button even if the model brings missions, and
    // elsewhere it needs missions to show.
    mView->mMissionInfoBtn->SetActive(!GameMode::isMainCareer() && mModel->MatchMissionInfo);
    mView->mMissionInfoBtn->onClick = bind(this, &Scene::MissionInfoBtnClick);
    mView->mMatchSettingTglBtn->SetActive(!isStar());
    mView->mMatchSettingTglBtn->SetIsOnWithoutNotify(Context2::IsMatchSettingActive());
    // The tap opens the window rather than switching anything. What the toggle shows comes from
    // the stored settings, here and again when the window reports that it has saved.
    mView->mMatchSettingTglBtn->SetOnClick(bind(this, [this] {
        auto settings = New<MatchSetting::Builder>();
        settings->mSetMatchSettingCb =
            bind(this, [this] { mView->mMatchSettingTglBtn->SetIsOnWithoutNotify(Context2::IsMatchSettingActive()); });
        settings->AddScene();
    }));

    // In a run, matches are watched from above.
    mView->mStartMatchBtnPi->onClick =
        bind(this, [this] { StartMatch(isInRun() ? MatchRepeatPackage::Flat : Context2::MatchExecType()); });
}

int Scene::graphType() const {
    // A deck may have a scale of its own. If there is none for this place, the one for all decks
    // applies.
    auto graph = mModel->teamGraphList.get(mSelectArrNo);
    return graph ? graph->flag_graph_change : mModel->teamGraphType;
}

// Serves the first view and each change of deck, so all that depends on the deck belongs here or
// in what it calls.
void Scene::ShowTeams() {
    // The score below gets just the model, so the chosen pair has to be in it before.
    mModel->teamInfoHome = home();
    mModel->teamInfoAway = away();
    mView->mStage->mMatchScore->Show(*mModel);
    // With a single deck there is nothing to choose.
    mView->mStage->mDeckChoice->SetActive(mModel->teamInfoHomes.size() > 1);
    mView->mStage->mDeckChoice->Set(home()->deck_index, bind(this, &Scene::OnChangeDeck));

    auto show = [this](MatchTeamInfo& panel, const Ref<SSvMatchTeam>& team) {
        MatchTeamInfo::Builder shown{team};
        shown.mGraphType = graphType();
        // The cautions are about the user's decks and are matched by deck number. Given to the
        // opponent, whose deck may have the same number, they would show there too.
        if (team->is_own) shown.mDeckCautionIconInfos = mModel->deckCautionIconInfoList;
        panel.Show(shown);
    };
    show(*mView->mHomeTeamInfo, home());
    show(*mView->mAwayTeamInfo, away());

    // The bonus of the first deck waits for AnimInEnd(). One that is shown here is that of another deck.
    constexpr bool kIsDefaultDeck = true;
    mView->ShowTacticsAndFormation(!kIsDefaultDeck);
    ShowBonus();
}

// The order matters: first the place, then the number that follows from it, then the flag, and at
// the end the redrawing that uses all three.
void Scene::OnChangeDeck(bool isNext) {
    int count = mModel->teamInfoHomes.size();
    // With 4 decks, a step back from place 0 is 0 + 3, which is place 3, the last one. From place
    // 2 it is 5 % 4, which is 1. Adding count - 1 avoids the negative remainder that -1 would give
    // in C++.
    int step = isNext ? 1 : count - 1;  // the latter is one back, since the first deck follows the last one
    mSelectArrNo = (mSelectArrNo + step) % count;
    mModel->activeDeckIdx = home()->deck_index;
    // Lets ShowTeams() show the bonuses at once, and keeps AnimInEnd() from showing them a second
    // time.
    mView->mDeckUpdated = true;
    // The old deck fades away when the pictures of the new one are loaded.
    DaskExtensions::DissolveScreen({mView->mHomeTeamInfo.node(), mView->mAwayTeamInfo.node()});
    // Comes after the dissolve has been started, as it is the old deck that is to fade.
    ShowTeams();
}

// What the deck brings in an event of the arena.
void Scene::ShowBonus() {
    bool isArenaEvent = mBuilder->mSceneMode == NpcArenaEvent;
    bool isArena = isArenaEvent || mBuilder->mSceneMode == NpcArenaDaily;
    if (isArena) mView->mStage->mMatchScore->SetActiveRankPanel(false);  // an arena has no table, and so no ranks
    mView->mStage->mBonusInfo->SetActive(isArenaEvent);
    if (!isArenaEvent) return;

    // The user's team can play away, so the side is taken from is_own and not assumed to be home.
    auto& own = home()->is_own ? home() : away();
    // Deck numbers count from 1 and the list from 0: deck 3 reads place 2.
    int place = own->deck_index - 1;

    // The message asks to check what the server sends as bonus_rate_list.
    if (place < 0 || place >= mModel->NpcArena_BonusRateList.size()) return logError("// bonus_rate_listの出力を確認して下さい");
    int rate = mModel->NpcArena_BonusRateList[place];
    // A rate below 1 gets the text for no bonus instead of a number.
    mView->mStage->mBonusInfo->SetText(T("npc_arena_match_top_bonus_label",
        rate < 1 ? T("npc_arena_match_top_bonus_no_value") : T("npc_arena_match_top_bonus_value", rate)));
}

void Scene::ShowWear() {
    GetableWear& root = *mView->mWearRootGo;
    root.SetActive(!mModel->wearPrizeArray.empty());
    if (mModel->wearPrizeArray.empty()) return;
    // Of several wears the page shows the first. The button leads to the list of them all.
    auto wear = New<ClWearData>(mModel->wearPrizeArray[0]->id);
    root.mWearIconPi->PopulateData(wear);
    // The id may have no master entry. The name stays empty then, and the picture and button
    // remain.
    root.mGetableWearNameTxt->SetText(wear->ssvWear ? wear->ssvWear->name : String(""));
    root.mWearInfoBtn->onClick = bind(this, &Scene::WearDetailBtnClick);
}

// ---- Where its buttons lead

Ref<OrganizationTop::Builder> Scene::teamPage(const TeamModes& modes) {
    auto team = New<OrganizationTop::Builder>();
    team->mSceneMode = mBuilder->mSceneMode;
    // The narrower cases come first. StarNationalMatch is asked about before isStar(), so it gets
    // its own page even where both are true.
    team->mMode = isNational()                                ? modes.national
                  : mBuilder->mSceneMode == StarNationalMatch ? modes.starNational
                  : isStar()                                  ? modes.star
                                                              : modes.usual;
    // The team page opens with the deck that is chosen here, which need not be the one with which
    // this page began.
    team->mActiveDeckChange = mModel->activeDeckIdx;
    team->mEnterFromMatchTop = true;
    team->mGraphType = graphType();
    mBuilder->mSelectedInstructionID = mView->mLastChoices->mInstRootGo->chosen();  // for the way back
    return team;
}

void Scene::TeamEditBtnClick() {
    auto team = teamPage({.usual = DisplayMode::MatchPlayer,
        .national = DisplayMode::SpNationalMatchPlayer,
        .star = DisplayMode::StarChallenge_MatchPlayer,
        .starNational = DisplayMode::StarChallenge_National_MatchPlayer});
    team->ChangeScene();
}

void Scene::OpponentDetailBtnClick() {
    auto team = teamPage({.usual = DisplayMode::MatchEnemy,
        .national = DisplayMode::SpNationalEnemy,
        .star = DisplayMode::StarChallenge_MatchEnemy,
        .starNational = DisplayMode::StarChallenge_National_MatchEnemy});

    // In the cup of the main career, the opponent is a club like ours, and only its type tells that it isn't ours. All others are
    // marked as teams of the computer.
    constexpr int kOwnTeam = 1, kTrialTower = 5;  // types of teams
    bool isClub = mBuilder->mSceneMode == SceneMode::Normal && mModel->gameEvent == GameEvent::Cup;
    // In the cup the type of the team decides, elsewhere the mark of a computer's team. If home is
    // not the opponent by that test, away is taken without a further check.
    bool isOtherAtHome = isClub ? home()->team_type != kOwnTeam : home()->is_npc == 1;
    auto& other = isOtherAtHome ? home() : away();
    // A club is found by team type and id, a computer's team by its own id. For the latter, the
    // trial tower has to add its type.
    if (isClub) {
        team->mTeamType = other->team_type;
        team->mTeamId = other->team_id;
    } else {
        if (mBuilder->mSceneMode == EventTrialTower) team->mTeamType = kTrialTower;
        team->mNpcTeamId = other->npc_team_id;
    }
    team->mNbpTeamName = other->name;
    team->ChangeScene();
}

void Scene::InfoBtnClick() {
    auto info = New<MatchOverallInfo::Builder>();
    info->mTopModel = mModel;
    info->mSetPrevID = mView->mLastChoices->mInstRootGo->chosen();  // the instruction, for the way back
    // The information page is told the deck as it stands now, after any change on this page.
    info->mActiveDeckId = mModel->activeDeckIdx;
    info->ChangeScene();
}

void Scene::MissionInfoBtnClick() {
    auto missions = New<ZIzavMissionInfo::Builder>();
    // The missions belong to the match against the computer, so its team is passed on, whichever
    // side it plays on.
    missions->mSSvMatchTeam = home()->is_npc == 1 ? home() : away();
    missions->mSSvZMMatchMissionInfo = mModel->MatchMissionInfo;
    missions->AddScene();
}

void Scene::WearDetailBtnClick() {
    auto list = New<ItemGetMultiAll::Builder>();
    list->mIsWearTouchable = list->mIsWearTapDetail = list->mUseCloseBtn = true;
    list->mPrizeDialog = New<SSvPrizeDialog>();
    list->mPrizeDialog->name = T("league_top_getable_wear_dialog_title");
    list->mPrizeDialog->info = T("league_top_getable_wear_dialog_msg");
    // Cells and wear data are made from the same array in the same order, so an entry of one
    // belongs to the entry at the same place in the other.
    list->mPrizeDialog->cell_list = PrizeCellsOf(mModel->wearPrizeArray);
    list->mWearDataList = mModel->wearPrizeArray.map([](auto& prize) { return New<ClWearData>(prize->id); });
    list->mPlaySe = false;
    list->AddScene();
}

void Scene::OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
    // A guide can point at the mission button and at nothing else on this page. If the button is
    // hidden or the request is another one, that is logged and place stays null, yet PointFor() is
    // still called, so that the guide doesn't wait for it.
    Node& missions = mView->mMissionInfoBtn->node();
    Node* place = nullptr;  // without one, the guide goes on at once
    if (!missions.active()) logError("対戦ミッションボタンが表示されていないため強調表示ができません.");
    else if (request == GameDef::SKIT_CL_FLAG_ZIZAV_MATCH_MENU_MISSION) place = &missions;
    else Palvo::Base::Drama::LogUnknownRequest(request, "試合前では");
    Palvo::Base::Drama::PointFor(director, place);
}

void Scene::OnBack2PreviousScene() {
    // Checked here too, so that no other way of closing the page gets around the builder's ban.
    if (!mBuilder->mCanBack) return;
    if (mBuilder->mBackDirectHome) Context::GoHome();
    else Screen::OnBack2PreviousScene();
}

// ---- Looks

void GetableWear::Dress() {
    using namespace engine::kit;
    card(node());
    row(node(), {.x = kMargin, .y = 10}, 16);
    put(node(), mWearIconPi);

    Node& words = box(node());
    column(words, {}, 2, kLeft);
    put(words, mGetableWearTxt, mGetableWearNameTxt);
    // The words fill what the picture and the button leave over, so a long name doesn't move the
    // button.
    room(words, {.width = 0, .growX = 1});

    put(row(box(node())), mWearInfoBtn);
    sized(mWearIconPi, 80, 108);
    sized(mWearInfoBtn, 200, kControl);
    say(mGetableWearTxt, 22, kFaint, kLeft, kRegular);
    say(mGetableWearNameTxt, 28, kInk, kLeft);
}

SCREEN("Prefabs/Match/match_former_top", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace Palvo::Scenes::MatchTop
