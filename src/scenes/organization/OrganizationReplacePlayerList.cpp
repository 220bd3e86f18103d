// Who takes a player's place, in the deck or in a game plan; the radar tells what that would bring.
#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/open/Development.h"
#include "model/open/Strategy.h"
#include "model/squad/DisplayModes.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/organization/PickerView.h"
#include "scenes/organization/PlayerPair.h"
#include "shell/scene/Screen.h"
#include "widgets/EvalRader.h"
#include "widgets/pitch/Field.h"

namespace Palvo::Scenes::OrganizationReplacePlayerList {
namespace {

using namespace HttpRequest;
using namespace Organization;
using enum SortFilter::Mode;
using Player = PickerView::Player;

// In the order of DisplayMode: who is listed, and how the list is sorted for the club, the national team and the star challenge.
constexpr struct {
    bool starters, bench, reserve;
    int firstTab;  // its place in the row of tabs, from 0
    SortFilter::Mode sortMode, ofNation, ofStar;
} kLists[] = {
    // starters, bench, reserve, first tab, sorted for the club, for the national team, for the star challenge
    // All_MemberChange
    {true, true, true, 0, Org_AllMemberChange, Org_AllMemberChange, Org_StarChallenge_AllMemberChange},
    // StamenBench_MemberChange
    {true, true, false, 0, Org_StamenBench_MemberChange, Org_SpNational_StamenBench_MemberChange, Org_StamenBench_MemberChange},
    // Bench_GamePlan
    {false, true, false, 1, Org_Bench_GamePlan, Org_SpNational_Bench_GamePlan, Org_StarChallenge_Bench_GamePlan},
    // SpNational_BenchAndOther
    {false, true, false, 0, Org_SpNational_BenchAndOther, Org_SpNational_BenchAndOther, Org_SpNational_BenchAndOther},
    // SpNational_StamenAndOther
    {true, false, false, 0, Org_SpNational_StamenAndOther, Org_SpNational_StamenAndOther, Org_SpNational_StamenAndOther},
    // ReserveOnly
    {false, false, true, 2, Org_Reserve, Org_Reserve, Org_Reserve},
    // All_MemberChange_defaultReserve
    {true, true, true, 2, Org_AllMemberChange, Org_AllMemberChange, Org_StarChallenge_AllMemberChange},
};

struct Comparison : Component, OwnLook {
    ELEMENT(EvalRader, mEvalRader);
    ELEMENT(Label, mEvalRaderDisableText);
    ELEMENT(PlayerPair, mPanels);
    void Dress() override;
};

struct View : PickerView {
    ELEMENT(Comparison, mComparison, top, tall(262));
};

class Scene : public Screen<Builder, View> {
    OrganizationModel& model() const { return *mBuilder->mModel; }
    bool isGamePlan() const { return mBuilder->mMode == DisplayMode::Bench_GamePlan; }
    PlayerPair& panels() const { return *mView->mComparison->mPanels; }
    EvalRader& evalRader() const { return *mView->mComparison->mEvalRader; }

    void Load() override { SetSceneBG(GetSceneBg(model())); }

    void Show() override {
        mBase = model().GetDetailData(mBuilder->mPlayerDetail->uniq_id);
        if (!mBase) mBase = mBuilder->mPlayerDetail;  // the model knows only the user's players

        mView->mWinTitleTxt->SetText(T("organization_player_list_title"));
        mView->mMenuOf = [this](const Player& player) { return MenuOf(player); };
        mView->mOnSelect = bind(this, &Scene::Compare);
        // The candidate's panel tells the same of him as the cards in the list do.
        mView->mOnSwitched = bind(panels().mSelectPanel.get(), &MiniDetail::ShowAs);
        mView->mOnSwitched(mBuilder->mScrollerSnapshot->mDispMode);

        // The player who is to be replaced shows his condition until the user presses mSwitchBtn. mOnSwitched would not do for
        // him: it is also called after a sort.
        panels().mBasePanel->ShowAs(PlayerDetailShield::Condition);
        mView->mSwitchBtn->onClick += bind(this, [this] { panels().mBasePanel->ShowAs(mBuilder->mScrollerSnapshot->mDispMode); });
        Fill(*panels().mBasePanel, mBase);
        ShowRadar();
        Compare(nullptr);

        auto& list = kLists[int(mBuilder->mMode)];
        auto mode = model().mDisplayMode;
        mView->Show({.model = mBuilder->mModel,
            .tabs = Tabs(),
            .firstTab = mBuilder->mDefaultTab < 0 ? list.firstTab : mBuilder->mDefaultTab,
            .sortMode = IsIntlcMode(mode)           ? list.ofNation
                        : IsStarChallengeMode(mode) ? list.ofStar
                                                    : list.sortMode,
            .place = mBuilder->mScrollerSnapshot,
            .except = mBase->uniq_id,
            .marksNew = list.reserve});
    }

    PickerView::Tabs Tabs() const {
        auto& list = kLists[int(mBuilder->mMode)];
        if (mBuilder->mMode != DisplayMode::SpNational_BenchAndOther && mBuilder->mMode != DisplayMode::SpNational_StamenAndOther)
            return PickerView::OrdinaryTabs(list.starters, list.bench, list.reserve);
        PickerView::Tab starters = {"sp_national_org_player_list_starting", PickerView::Stamen};
        PickerView::Tab bench = {"sp_national_org_player_list_bench", PickerView::Bench};
        return {{list.bench ? bench : starters, {"sp_national_org_player_list_myclub", PickerView::MyTeam},
            {"sp_national_org_player_list_nonselect", PickerView::NonSelected}}};
    }

    // Some managers keep secret what the team is worth. A sentence of theirs then stands in place of the radar.
    void ShowRadar() {
        auto manager = ExtGetManagerBase(model().ActiveDeck());
        String secret = manager ? manager->hidden_graph_msg : String("");
        mView->mComparison->mEvalRaderDisableText->SetText(secret);
        mView->mComparison->mEvalRaderDisableText->SetActive(!secret.empty());
        evalRader().SetActive(secret.empty());
        auto team = model().WorkingDeck()->CalcTeamEvalGraph();
        evalRader().SetupTeam(team.graph, team.teamScore);
        if (IsIntlcMode(model().mDisplayMode)) return;  // the radar of a national team can't be tapped
        evalRader().mOnClick =
            bind(this, [this, team] { OpenEvaluation(model(), team.graph, team.teamScore, evalRader().graphType()); });
    }

    void Fill(MiniDetail& panel, const Player& player) {
        panel.SetPlayer(player, model().ActiveDeck()->formation_id, Field::ExtraOf(model(), player));
    }

    void Compare(const Player& candidate) {
        if (!candidate) {
            panels().mSelectPanel->SetEmpty(T("organization_player_list_replace_no_player"));
            return evalRader().EndComparison();
        }
        auto trial = model().WorkingDeck()->TryPlayer(mBase, candidate);
        Fill(*panels().mSelectPanel, trial.player);
        evalRader().Comparison(trial.team.graph, trial.team.teamScore);
    }

    PickerView::Menu MenuOf(const Player& player) {
        // Whoever can't play at present may have a place in the deck, but no game plan brings him on.
        bool canCome = !mView->IsRented(player) && !(isGamePlan() && ExtIsSuspended(player));
        auto change = isGamePlan() ? &Scene::GamePlanChange : &Scene::ChangeClick;
        return {{T("organization_player_list_change"), bind(this, [this, player, change] { (this->*change)(player); }), canCome},
            {T("organization_player_list_info"),
                bind(this, [this, player] { mView->OpenPlayer(New<AthleteDevelopmentTop2pt2::Builder>(), player); })}};
    }

    void ChangeClick(const Player& candidate) {
        // On the way back, the menu of the player who has left must not open again.
        if (auto* team = BuilderFromPreviousScene<OrganizationTop::Builder>()) team->mLastSelectPlayerDetail = nullptr;
        SendMemberChange(
            *this, mBuilder->mModel, Exchanged(model().ActiveDeck()->player_uid_list, mBase->uniq_id, candidate->uniq_id));
    }

    void GamePlanChange(const Player& candidate) {
        auto plan = CopyOfGamePlan(model(), mBuilder->mGamePlanType);
        plan->f_act = 1;  // it is in force from now on
        SetSubstitution(plan, mBuilder->mGamePlanIdx, mBase->uniq_id, candidate->uniq_id);
        ValidateChangesBeforeRequest(*this, mBuilder->mModel, plan, mBuilder->mPreSceneNum, bind(this, [this] {
            auto plans = New<GamePlan::Builder>();
            plans->mModel = mBuilder->mModel;
            plans->mSelectPlanType = mBuilder->mGamePlanType;
            plans->mPreSceneNum = mBuilder->mPreSceneNum;
            plans->ChangeScene();
        }));
    }

    void OnNextScene() override {
        if (mView) mBuilder->mDefaultTab = mView->selectTab();
        Screen::OnNextScene();
    }

    void OnBack2PreviousScene() override {
        mView->Leave(*this, bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    Player mBase;  // who is to be replaced
};

// ---- Looks

void Comparison::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 10}, 8);
    constexpr float kWidth = 206, kHeight = 190;  // of the radar, and of the sentence that may stand in its place
    sized(mEvalRader, kWidth, kHeight);
    sized(mEvalRaderDisableText, kWidth, kHeight);
    mEvalRaderDisableText->SetStyle(text(20, kFaint, kCenter, kBold));
    room(*mPanels.node(), {.width = 420, .height = 262, .growX = 1});
}

SCREEN("Prefabs/Organization/organization_replacing_players", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OrganizationReplacePlayerList
