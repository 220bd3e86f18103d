// The line-up on its pitch: how the page opens, for one's own team in all its roles and for other teams.
#include "scenes/organization/OrganizationTop.h"

#include "api/ByMode.h"
#include "api/Championship.h"
#include "api/Club.h"
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MatchSpNational.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/ResCode.h"
#include "api/Views.h"
#include "engine/ui/Layout.h"
#include "framework/scene/Manager.h"
#include "model/ClManagerData.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/ext/Cards.h"
#include "model/squad/DeckCall.h"
#include "model/squad/OrganizationCondition.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckEdits.h"
#include "shell/Context.h"
#include "shell/auto/Flow.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace Organization;
using enum DisplayMode;
using HttpRequest::Team::TeamOrderSetRequest;
using PALVO::Server::Define::GameDef;

static bool canGoBack(DisplayMode mode) {
    if (mode == OrgTop) return !Palvo::Base::Tutorial::Manager::IsTutorial();
    return mode != StarChallenge_CompanionSelConfirm && mode != StarChallenge_National;
}

// ---- Opening

void Scene::Load() {
    bool isStar = IsStarChallengeMode(mBuilder->mMode, mBuilder->mSceneMode);
    SetSceneBG(isStar ? AbName::EventStarChallenge::Bg() : AbName::Organization::Bg("bg_organization"));
    AddJobLoadBgmNPlay(isStar ? String("bgm_star_challenge") : AbName::BGM::MainFromClubHouse());

    // The list in which the user has chosen a reserve has loaded the team already.
    if (mBuilder->mMode == SwapWzReservePlayer) {
        if (mBuilder->mReservePlayerData) mModel = mBuilder->mReservePlayerData->mModel;
        return;
    }

    // A preview without its deck gets no model. Show() then says that there is no team.
    if (mBuilder->mMode == OrgCopyDeck && !mBuilder->mCopyDeckSelectReadResponse) return;

    // The deck for the final is picked on this same screen, which then opens anew. Its former visit, and the pick that followed,
    // are taken off the way back, which would otherwise lead through every pick.
    if (mBuilder->mMode == PvPCSFinal) Util::SceneStack::AggregationLoop(Builder::kSceneId);
    AddJob(
        OrgTopRequests(*mBuilder, kMembersOnly), [this](auto reply) { mModel = New<OrganizationModel>(reply, mBuilder->mMode); });
}

void Scene::Options(Palvo::Scene::ScreenSettings& settings) {
    bool hasFooter = mBuilder->mMode == OrgTop || mBuilder->mMode == OrgCopyDeck;
    bool hasEmblem = rules().has(OtherEmblem) || (rules().has(OwnEmblem) && !GameMode::isMainCareer());
    settings.top = hasEmblem ? Header::EmblemOnly : Header::NoTop;
    settings.footer = hasFooter;
    settings.tab = hasFooter ? Header::TeamFormation : Header::None;
    settings.back = !hasFooter && canGoBack(mBuilder->mMode);  // with a footer, the user leaves by that
}

void Scene::Show() {
    if (mModel) mLineUp = New<LineUp>(mBuilder, mModel);
    if (!mLineUp || !mLineUp->deck()) {
        mLineUp = nullptr;                                // so that nothing is saved when the user leaves
        mView->node().Find("scaller")->SetActive(false);  // all of the page
        return QuickDialog(T("organization_top_no_team"), bind(this, [this] {
            if (RORUR::Scene::Manager::BackSceneNum() > 1) Close();
            else Context::GoHome();
        }));
    }

    SetBackKeyType(canGoBack(mBuilder->mMode) ? Normal : Disable);
    mModel->mSceneMode = mBuilder->mSceneMode;
    mModel->Observers += bind(this, [this](OrganizationModel&) {
        bool isSeenAlready = mIsSaving;  // the server only sends back what the user has arranged here
        RefreshView(!isSeenAlready);
    });

    ListenToPlayers();
    ShowHeader();
    ShowTeamInfo();
    ShowNotes();
    ShowButtons();

    mView->mEyeCatches->Attach(mLineUp, *mView->mField);
    mView->mField->SwitchDisplay(FieldDisplayMode(mBuilder->mPlayerDispMode));

    // While this screen is explained, the last places of the bench are seen.
    if (mModel->Data && mModel->Data->guide_top) mView->mField->SetBenchDisplayType(Field::Up);

    RefreshView(kIconsFallIn);
    mView->StartRoutine(RestoreSelection());
    StartGuides();
}

void Scene::ShowHeader() {
    if (!rules().has(OtherEmblem)) return;
    auto team = mModel->EnemyData ? mModel->EnemyData : mModel->Data;
    mView->onInitHeader += unbound([team, grade = mLineUp->deck()->team_grade,
                                       isFlag = mBuilder->mMode == StarChallenge_National_MatchEnemy] {
        Header::instance().SetOpponentEmblem(team->emblem_country_id, team->team_color1_id, team->team_color2_id, grade, isFlag);
    });
}

void Scene::ShowTeamInfo() {
    auto& info = *mView->mInfoButtons;
    if (rules().has(Presets) && GameMode::isMainCareer()) {
        info.mOnPreset = bind(this, &Scene::OnClickPreset);
        info.mOnCopy = AfterSaving(bind(this, &Scene::OnClickCopyDeckBtn));
    }

    // In place of tabs, an opponent's team has its name, and any other team nothing.
    String name = rules().has(Opponent) ? mBuilder->mNbpTeamName : String("");
    if (!rules().has(DeckTabs)) info.SetEnemy(name);

    SetUpDeckInfo(*info.mDeckInfo);
    if (!mLineUp->bringsInReserve()) return;

    // The two players who are compared lie over this panel all the time, so it has their height.
    info.mDeckInfo.node()->GetComponent<LayoutElement>()->SetPreferred({-1, PlayerPair::kHeight});

    // Some managers keep secret what the team is worth while players are compared. A sentence then stands in place of the radar.
    auto manager = mLineUp->contents().manager;
    if (manager && manager->ManagerBase) info.mDeckInfo->SetHexaDisableText(manager->ManagerBase->hidden_graph_msg);
}

// Both the screen and the window with the team's details have such a panel.
void Scene::SetUpDeckInfo(DeckInfo& info) {
    info.mManagerIconState = DeckInfo::CoachIconState(rules().manager);
    info.mAssistantIconState = DeckInfo::CoachIconState(rules().assistant);
    // While a reserve gets a place, the mode of the screen before tells whether the assistant is hidden.
    if (mLineUp->bringsInReserve() && RulesOf(mBuilder->mReservePlayerData->mBaseOrgTopMode).assistant == CoachIconState::Hide)
        info.mAssistantIconState = DeckInfo::Hide;
    // The teams of a private room count as the user's own, but may be those of others.
    info.mCheckAssistantLock = mLineUp->isOwn() && mBuilder->mMode != PvPRoomResult;
    info.mHasSettingBtn = rules().strategy != StrategyBtnState::Hide;
    if (mLineUp->isOwn()) info.mOnRader = AfterSaving(bind(this, &Scene::OnClickRader));
    if (mLineUp->bringsInReserve()) return;

    info.mOnLongPressManager = AfterSaving(bind(this, [this] { OnLongPressCoach(kManager); }));
    info.mOnLongPressAssistant = AfterSaving(bind(this, [this] { OnLongPressCoach(kAssistant); }));
    if (!mLineUp->isOwn()) return;

    info.mHasAssistantGuide = mModel->HasGameGuide("ManagerCoachChange");
    info.mOnManager = AfterSaving(bind(this, [this] { OnClickCoach(kManager); }));
    info.mOnAssistant = AfterSaving(bind(this, [this] { OnClickCoach(kAssistant); }));
    info.mOnFCombo = AfterSaving(bind(this, &Scene::OnClickFCombo));
    info.SetSettingAttention(
        mModel->HasGameGuide("Keyman") || mModel->HasGameGuide("PositionEdit") || mModel->HasGameGuide("UniformNumberEditTop"));
    if (!rules().isEditable()) return;

    // These lead to StrategyBtnClick(), which saves by itself.
    info.mOnSetting = bind(this, &Scene::OnClickStrategy);
    info.mOnTactics = bind(this, [this] { StrategyBtnClick(DetailSetting::SettingMenu::Tactics); });
    info.mOnFormation = bind(this, [this] { StrategyBtnClick(DetailSetting::SettingMenu::Formation); });
}

void Scene::ShowNotes() {
    if (rules().has(DeckNote) && !mBuilder->mIsOwn) mView->ShowNote(mBuilder->mOpDeckInfo);  // of another user's deck
    if (rules().has(Support)) {
        mView->mSupportPanel->SetActive(true);
        mView->mSupportPanel->Show(mModel->EnemyData->emblem_country_id, mBuilder->mNbpTeamName, mBuilder->mTotalVoteNum);
    }
    if (mBuilder->mMode == StarChallenge_DuringCompanionSel) mView->ShowNote(T("sc_org_top_info_text"));
    if (mBuilder->mMode == PvPRoomResult) ShowFollow();
    if (mLineUp->bringsInReserve()) mView->ShowNote(T("organization_top_swap_title"));
    if (mLineUp->isPreview()) {
        auto preset = mModel->Data->preset_list.get(mBuilder->mCopyDeckPresetIdx - 1);
        mView->ShowNote(Format::text("{0} Deck{1}", preset ? preset->name : String(""), mBuilder->mCopyDeckIdx));
    }

    if (mBuilder->mMode != PvPCSFinal) return;
    auto& division = mModel->Data->division_info;
    bool hasDeadline = mModel->Data->edit_fin_tm > 0;
    mView->ShowNote(division ? division->limit_msg : String(""));
    mView->mNoteGo->SetActive(division || hasDeadline);
    mView->mDivisionIcon->SetActive(bool(division));
    if (division) mView->mDivisionIcon->LoadAsync(division);
    mView->mDeadlineTxt->SetActive(hasDeadline);
    mView->mDeadlineTxt->StartTimer(mModel->Data->edit_fin_tm, T("pvp_cs_final_top_entry_due_time"), T("common_timer_finished"));
}

static void offer(Button& button, bool isThere, const Callback<>& click) {
    button.SetActive(isThere);
    button.onClick = click;
}

void Scene::ShowButtons() {
    auto& view = *mView;
    view.mABPosType->SetTexts("A", "B");
    view.mABPosType->mDissolves = false;  // the players slide
    view.mABPosType->mOnChosen = bind(this, [this](int plan) { mView->StartRoutine(PlanAB_Set(plan)); });
    view.mPlans->SetActive(rules().has(PlanAB) && !HasOnePlan(mBuilder->mMode));  // the second career has no plan B

    view.mSwitchBtn->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
    view.mDetailBtn->onClick = AfterSaving(bind(this, &Scene::OnClickDetail));
    view.mDetailBtn->SetInteractable(!mLineUp->bringsInReserve());

    offer(*view.mAutoOrgBtn, rules().has(AutoSelect), bind(this, &Scene::OnClickAutoSelect));
    offer(*view.mReserveBtn, rules().has(Reserve), bind(this, [this] { OpenPlayerList(OrganizationPlayerList::Mode::Reserve); }));
    if (mBuilder->mMode == SpNationalFirst) view.mReserveBtn->SetText(T("sp_national_prg_player_list"));

    // The badge counts the new players of the club, who are no concern of a national team.
    if (!IsIntlcMode(mBuilder->mMode)) view.mReserveBadge->SetKey(GameDef::MENU_BADGE_TYPE_TEAM_PLAYERLIST);

    offer(*view.mDeckCopyBtn, mBuilder->mMode == PvPCSFinal,
        AfterSaving(bind(this, [this] { OpenFinalDeck(PvPCSFinalDeckPick); })));
    offer(*view.mCancelBtn, mLineUp->isPreview(), bind(this, &Scene::Close));
    offer(*view.mEndOrgBtn, rules().endButton, AfterSaving(bind(this, &Scene::OnClickEndOrg)));
    if (rules().endButton) view.mEndOrgBtn->SetText(T(rules().endButton));
}

Routine Scene::RestoreSelection() {
    Card player = mBuilder->mLastSelectPlayerDetail;
    if (!player) co_return;
    co_await nextFrame();  // the page begins to come in, and takes no taps until it is there
    co_await until([this] { return !mView->isBlockerActive(); });
    if (isGuided()) co_return;

    // In the details of a substitute, the user may have leafed on to a starter.
    bool isOnBench = mBuilder->mIsOpenedBenchWindow && ExtIsBench_PosIdx(player);
    if (!isOnBench) co_return mInput->Reselect(player);

    // The window opens his menu. The page forgets him, or he would still be chosen on a later way back.
    mBuilder->mLastSelectPlayerDetail = nullptr;
    OpenBenchWindow(player);
}

// ---- The deck as it is now

void Scene::RefreshView(bool iconsFallIn) {
    auto deckBefore = mDeck;
    SetPosArrayType();
    bool isDeckNew = mDeck != deckBefore;

    auto& info = *mView->mInfoButtons;
    auto team = mModel->EnemyData ? mModel->EnemyData : mModel->Data;
    if (rules().has(DeckTabs)) info.SetDecks(team->deck_list.size(), team->active_deck_idx, bind(this, &Scene::OnSelectDeck));

    // A national team has a panel with its country, where its user can awaken it. A club has no country, and so no panel.
    Callback<> awaken = rules().isEditable() ? AfterSaving(bind(this, &Scene::OnClickNationalAwake)) : Callback<>();
    if (team->starChallenge_country) info.SetSpNationalInfo(team->starChallenge_country);
    else if (!mLineUp->bringsInReserve()) info.SetSpNationalInfo(team->country, awaken);

    auto look = mInput->look();
    look.drops = iconsFallIn && isDeckNew && mLineUp->isOwn();
    mInput->RemoveContextMenu();
    ShowPitch(look);

    auto contents = mLineUp->contents();
    info.mDeckInfo->Show(contents);
    ShowMarks(contents);
    if (!mLineUp->bringsInReserve()) mView->mEyeCatches->SetEyeCatches(contents);

    // The second career has a header here, with the grade of the line-up as it is now.
    if (auto& club = Context::GetClubInfo(); club && !GameMode::isMainCareer() && rules().has(OwnEmblem)) {
        club->team_grade = CalcTeamGrade(contents.gradeScore);  // the header shows what stands in this record
        Header::instance().UpdateClubInfo();
    }
    mLineUp->mRefreshBenchWindowDel();
}

void Scene::ShowPitch(Field::Look look) {
    auto deck = mLineUp->deck();
    look.posArrayType = mPosArrayType;
    if (mLineUp->isOwn()) return mView->mField->UpdatePosition(deck, mModel, look);
    look.kits = mModel->mUniformSettingGroup;
    mView->mField->SetTacticsId(deck->tactics_id);
    mView->mField->SetEnemy(mLineUp->cards(), deck->pos_list.get(mPosArrayType), look);
}

void Scene::ShowMarks(const DeckInfo::Contents& contents) {
    bool hasPupil = mLineUp->MarkIcons(*mView->mField, contents);
    // An opponent who hides his assistant doesn't show what the assistant adds, either.
    bool isHidden = rules().has(Opponent) && rules().assistant == CoachIconState::Hide;
    mView->ShowAssistantEffect(hasPupil && !isHidden ? contents.assistant : nullptr);
    mView->mField->SortIconCombination();
}

// ---- Plans A and B

void Scene::SetPosArrayType() {
    // A preset is shown in the plan of the user's active deck.
    auto deck = mLineUp->isPreview() ? mModel->ActiveDeck() : mLineUp->deck();

    // With each reply to a change, the server sends a new record of the deck, whose plan is saved. In a record that was here
    // already, PlanAB_Set() may have noted another plan.
    bool isNew = deck != mDeck;
    if (isNew) mInitFlgType_Comd = deck->pos_type;
    mDeck = deck;

    mPosArrayType = Field::PlanOf(deck);
    mView->mABPosType->SetSide(mPosArrayType);
}

bool Scene::isPlanChanged() const { return mDeck->pos_type != mInitFlgType_Comd; }
int Scene::mFlgType_Comd() const { return isPlanChanged() ? mDeck->pos_type : 0; }

Routine Scene::PlanAB_Set(int posArrayType) {
    mPosArrayType = posArrayType;
    mView->mABPosType->SetSide(posArrayType);
    mDeck->pos_type = posArrayType ? GameDef::FORMATION_POSITION_TYPE_B : GameDef::FORMATION_POSITION_TYPE_A;
    auto look = mInput->look();
    look.slides = true;
    ShowPitch(look);
    co_await until([this] { return !mView->mField->IsMoving(); });
    mView->mEyeCatches->SetAreaEyeCatch();  // from their new places, players may lift others
}

// ---- Saving

// One call saves the deck that is left and activates the other one.
void Scene::OnSelectDeck(int deckIdx) {
    auto working = mModel->WorkingDeck();
    bool isChanged = working->IsChanged();
    bool mustSave = isChanged || isPlanChanged();
    auto request =
        DeckCall<TeamOrderSetRequest>(mBuilder->mMode, {.active_deck_idx = deckIdx,
                                                           .change_deck_idx = mustSave ? mDeck->deck_idx : 0,
                                                           .u_ids = isChanged ? working->GetUidList() : Array<int64_t>(),
                                                           .pos_type = mFlgType_Comd(),
                                                           .pre_scene = GetPreSceneNum(mBuilder->mSceneMode)});

    AddIndependentJob(
        request,
        [this](auto reply) {
            mView->mEyeCatches->ResetEyeCatchIds();
            mView->mField->StopAbilities();
            mView->mField->SetBenchDisplayType(Field::Down);
            mModel->SetResponse(reply);
        },
        StayToMend());
}

// In the star challenge, the server refuses a line-up that doesn't start with the young player. The user keeps what he has
// arranged, and can bring the player back.
Palvo::Scene::JobOptions Scene::StayToMend() {
    return {.onError = [this] { RefreshView(!kIconsFallIn); }, .ignoreResCode = {ResCode::NURTURE_NO_NURTURE_PLAYER_IN_ORDER}};
}

void Scene::CheckMemberChange(const Callback<>& then, bool isBack) {
    auto working = mLineUp ? mModel->WorkingDeck() : nullptr;
    if (!working || !rules().isEditable()) return then();
    bool mustSave = working->IsChanged() || isPlanChanged();
    if (!mustSave) return then();

    // The players are sent even if only the plan has changed: here, the server takes a whole line-up. Only a change to another deck,
    // as in OnSelectDeck(), may leave them out.
    int deck = mDeck->deck_idx;
    auto request = DeckCall<TeamOrderSetRequest>(mBuilder->mMode, {.active_deck_idx = deck,
                                                                      .change_deck_idx = deck,
                                                                      .u_ids = working->GetUidList(),
                                                                      .pos_type = mFlgType_Comd(),
                                                                      .pre_scene = GetPreSceneNum(mBuilder->mSceneMode)});

    // A deck that breaks the limits of the final can be mended here. After any other refusal, the way leads home.
    auto options = StayToMend();
    if (squad() == Squad::Final)
        options.onLogicError = [then, isBack](int code) {
            if (isBack) then();
            else if (!FinalLimitCodes().contains(code)) Context::GoHome();
        };

    AddIndependentJob(
        request,
        [this, then](auto reply) {
            mIsSaving = true;
            mModel->SetResponse(reply);
            mIsSaving = false;
            then();
        },
        options);
}

Callback<> Scene::AfterSaving(const Callback<>& action) {
    return bind(this, [this, action] { CheckMemberChange(action); });
}

// ---- Leaving

bool Scene::OnPhysicalBackKeyPressed(BackKeyType type) {
    // From the club's own line-up the key leads home, and not back.
    if (mBuilder->mMode != OrgTop || isGuided() || type != Normal) return false;

    constexpr bool kIsBack = true;
    CheckMemberChange(unbound([] { Context::GoHome(); }), kIsBack);
    return true;
}

void Scene::OnBack2PreviousScene() {
    if (isGuided()) return ShowBackDisable();
    Callback<> leave = bind(this, [this] {
        // The list that has opened this screen for a reserve still needs these two.
        if (mBuilder->mMode != SwapWzReservePlayer) {
            OrganizationCondition::Destroy();
            OrganizationTempDeckData::Destroy();
        }
        Screen::OnBack2PreviousScene();
    });
    constexpr bool kIsBack = true;
    CheckMemberChange(leave, kIsBack);
}

void Scene::OnBeforeChangeScene(const Callback<>& change) {
    if (mIsInLesson) return;  // nobody calls `change`, so the user stays here
    CheckMemberChange(change);
}

// Not only when another page opens: the window of the team's settings may lie over this page, and lead to others.
void Scene::OnStopControl() {
    if (mView) mBuilder->mPlayerDispMode = int(mView->mField->displayMode());
    Screen::OnStopControl();
}

Routine Scene::CoAutoScheduling() {
    bool isStar = AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::EVENT_STAR;
    if (isStar && mBuilder->mMode == StarChallenge_National) co_await AutoScheduling::Tap(mView->mEndOrgBtn);
}

SCREEN("Prefabs/Organization/organization_top", .menu = false)

}  // namespace Palvo::Scenes::OrganizationTop
