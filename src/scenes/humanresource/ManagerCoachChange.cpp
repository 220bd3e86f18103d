// Chooses another manager or assistant for a line-up, and foretells what that does to the team.
#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Menu.h"
#include "api/PvPChampionship.h"
#include "api/Team.h"
#include "model/Context.h"
#include "model/ReplyModel.h"
#include "model/ext/Lookups.h"
#include "model/open/Details.h"
#include "model/sort/GetSortList.h"
#include "model/squad/DisplayModes.h"
#include "scenes/humanresource/ManagerCoachChangeView.h"
#include "scenes/humanresource/Staff.h"
#include "scenes/humanresource/TeamGraph.h"
#include "scenes/organization/DeckEdits.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "shell/skit/PointFor.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "ui/PickUp.h"

namespace Palvo::Scenes::ManagerCoachChange {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::PvPChampionship;
using OrganizationTop::Squad;
using PALVO::Server::Define::GameDef;
using Staff::Manager;
using Request = Ref<RORUR::Http::Request>;

Request managerChange(Squad squad, int id) {
    if (squad == Squad::Final) return PvPCSFinalHeadcoachChangeRequest::Create(id);
    if (squad == Squad::Nurture) return EventNurture::EventNurtureTeamHeadcoachChangeRequest::Create(id);
    return ByMode<Team::TeamHeadcoachChangeRequest>::Create(id);
}

Request assistantChange(Squad squad, int id) {
    if (squad == Squad::Final) return PvPCSFinalAssistantcoachChangeRequest::Create(id);
    return Team::TeamAssistantcoachChangeRequest::Create(id);
}

Request assistantRemove(Squad squad) {
    if (squad == Squad::Final) return PvPCSFinalAssistantcoachRemoveRequest::Create();
    return Team::TeamAssistantcoachRemoveRequest::Create();
}

// A choice that breaks the limits of a final's deck is refused. The user stays, since he can make another one.
Palvo::Scene::JobOptions stayingWithinLimits() { return {.ignoreResCode = Organization::FinalLimitCodes()}; }

int neededTactics(const Manager& manager) { return manager->FComboBase ? manager->FComboBase->need_tactics_id : 0; }

bool canAssist(const Manager& assistant, const Manager& manager) {
    return assistant->ManagerId != manager->ManagerId && assistant->ManagerBase->rarity <= manager->ManagerBase->rarity &&
           neededTactics(assistant) == neededTactics(manager);
}

constexpr int kNoAssistant = 0;

// Lists of players that were filtered by the former assistant's pupils show everybody again.
void ClearChildren() {
    using enum SortFilter::Mode;
    for (auto mode : {Org_Reserve, Org_AllMemberChange, Org_StamenBench_MemberChange}) {
        auto setting = SortSetting::Load(mode);
        setting[SortFilter::Filter::Children] = {};
        setting.Save(mode);
    }
}

class Scene : public Screen<Builder, View> {
    Squad squad() const { return RulesOf(mBuilder->mOrgTopDispMode).squad; }
    bool hasAssistants() const { return squad() != Squad::Nurture; }  // there are none in the star challenge
    // The builder's mInitTab is always the tab that is open, so that the user finds it again.
    bool isAssistView() const { return mBuilder->mInitTab == TabBtn::Assistant; }
    auto sortMode() const { return isAssistView() ? SortFilterManager::Mode::Assist : SortFilterManager::Mode::ManagerChange; }
    int currentId() const { return isAssistView() ? mOwned->ac_id : mOwned->hc_id; }

    Manager owned(int id) const {
        auto* found = mManagers.find([&](auto& manager) { return manager->ManagerId == id; });
        return found ? *found : nullptr;
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        // The bars are those of the line-up that has opened this page.
        if (mBuilder->mOrgTopDeck) settings.top = Header::NoTop;
        settings.footer = mBuilder->mOrgTopDispMode == OrganizationTop::DisplayMode::OrgTop;
    }

    void Load() override {
        Staff::LoadOffice(*this, mBuilder->flg_BgChangeStarChallenge);
        Staff::LoadOwned(*this, mBuilder->mOrgTopDispMode, mBuilder->mPreSceneType, bind(this, [this](Ref<Staff::Owned> list) {
            mOwned = list;
            mManagers = Staff::ManagersOf(list->hc_list);
        }));
    }

    void Show() override {
        if (!hasAssistants()) mBuilder->mInitTab = TabBtn::Manager;
        auto& tabs = *mView->mTabs;
        tabs.SetBtns({T("common_manager"), T("common_assistant")}, bind(this, &Scene::TabClick), int(mBuilder->mInitTab));
        tabs.SetLock(int(TabBtn::Assistant), Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT));
        tabs.Badge(int(TabBtn::Manager)).SetKey(GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST_TAB_HEADCOACH);
        tabs.SetActive(hasAssistants());

        mView->mSortBtn->SetOnClick(bind(this, [this] { Staff::SortManagers(sortMode(), bind(this, &Scene::Sorted)); }));
        mView->mSwitchBtn->onClick = bind(this, &Scene::InfoChangeClick);
        mView->mRemoveBtn->onClick = bind(this, &Scene::RemoveAssistant);
        mView->mGuideBtn->onClick = bind(this, [this] { mView->StartRoutine(TellStory(mOwned->skit_guide_map)); });
        mView->mEvalRader->mOnClick = bind(this, &Scene::OnClickedEval);
        PopulateManagerList();
        mView->mManagerList->Keep(mBuilder->mPlace);
        if (mBuilder->IsSpecialTutorial) mView->StartRoutine(Tutorial());
        else mView->StartRoutine(ExplainAssistants());
    }

    // ---- The list

    void TabClick(int tab) {
        if (TabBtn(tab) == mBuilder->mInitTab) return;
        mBuilder->mInitTab = TabBtn(tab);
        PopulateManagerList();
        mView->StartRoutine(ExplainAssistants());
    }

    void PopulateManagerList() {
        // Anybody can be the manager, but not everybody can assist him.
        Manager manager = owned(mOwned->hc_id);
        auto canBeChosen = [&](auto& one) { return !isAssistView() || (manager && canAssist(one, manager)); };
        mShown = GetSortList(mManagers.where(canBeChosen), sortMode());

        mView->mContextMenuForManager->Hide();
        auto& list = *mView->mManagerList;
        list.SetHideBonus(isAssistView());  // only the manager himself brings a bonus
        list.SetEmptyText(T(isAssistView() ? "assistant_change_no_item_warning" : "sort_mgr_not_exist"));
        list.PopulateList(mShown, currentId(), bind(this, &Scene::OnManagerListItemClick), bind(this, &Scene::ToDetail));
        list.DispModeSet(dispMode());

        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(sortMode()));
        mView->mRemoveBtn->SetActive(isAssistView());
        mView->mRemoveBtn->SetInteractable(mOwned->ac_id != kNoAssistant);
        mView->mGuideBtn->SetActive(isAssistView() && mOwned->skit_guide_map);
        SetDefaultManager();
    }

    ManagerDetailShield::DisplayMode& dispMode() { return isAssistView() ? mAssistantDispMode : mManagerDispMode; }

    void InfoChangeClick() {
        DaskExtensions::DissolveScreen();
        dispMode() = ManagerDetailShield::GetNextDispMode(dispMode(), hasAssistants());
        mView->mManagerList->DispModeSet(dispMode());
    }

    void Sorted(ManagerDetailShield::DisplayMode mode) {
        dispMode() = mode;
        PopulateManagerList();
    }

    void ToDetail(const Manager& manager) { Open::Detail(manager, isAssistView()); }

    // ---- Comparing

    void ShowOn(SkillPanelManager& panel, const Manager& manager) {
        bool isCurrent = &panel == mView->mCurManagerPanel.get();
        if (isAssistView()) panel.PopulateDataAssist(manager, isCurrent);
        else panel.PopulateData(manager);
    }

    // Without a candidate, the team is shown as it is.
    void SetDefaultManager() {
        mView->mManagerList->ResetLastItem();
        ShowOn(*mView->mCurManagerPanel, owned(currentId()));
        ShowOn(*mView->mNewManagerPanel, nullptr);
        mView->CoverRadar({});  // without words, the radar is seen
        Manager manager = owned(mOwned->hc_id);
        if (!mBuilder->mOrgTopDeck || !manager) return mView->mEvalRader->SetActive(false);
        auto team = CalcTeamGraph(mBuilder->mOrgTopDeck, manager, owned(mOwned->ac_id));
        mView->mEvalRader->EndComparison();
        mView->mEvalRader->SetupTeam(team.graph, team.teamScore);
    }

    void OnManagerListItemClick(const Manager& candidate) {
        auto& menu = *mView->mContextMenuForManager;
        bool isMenuOpen = candidate == mView->mManagerList->contextDitem();  // a second tap on him closes it
        if (isMenuOpen) return menu.Hide();

        auto change =
            bind(this, [this, candidate] { return isAssistView() ? ChangeAssistant(candidate) : ChangeManager(candidate); });
        bool canChange = candidate->ManagerId != currentId();
        menu.Show(*mView->mManagerList->CardOf(candidate),
            {{.label = T("player_list_context_change_btn"), .click = change, .isOpen = canChange},
                {.label = T("player_list_context_manager_detail_btn"),
                    .click = bind(this, [this, candidate] { ToDetail(candidate); })}},
            bind(this, &Scene::SetDefaultManager));

        mView->mManagerList->SetContextDitem(candidate);  // after Show(): the end of another menu resets the list
        ShowOn(*mView->mNewManagerPanel, candidate);
        Compare(candidate);
    }

    // Shows what the team would be worth with this candidate.
    void Compare(const Manager& candidate) {
        Manager manager = owned(mOwned->hc_id);
        if (!mBuilder->mOrgTopDeck || !manager) return;

        Manager assistant = isAssistView() ? candidate : owned(mOwned->ac_id);
        bool isNewManager = !isAssistView() && candidate != manager;
        if (isNewManager) {
            // The new or the present manager may keep secret what his team is worth: a sentence then covers the radar.
            String& hidden = candidate->ManagerBase->hidden_graph_msg;
            mView->CoverRadar(hidden.empty() ? manager->ManagerBase->hidden_graph_msg : hidden);
            manager = candidate;
            assistant = nullptr;  // a new manager begins without one
        }
        auto team = CalcTeamGraph(mBuilder->mOrgTopDeck, manager, assistant);
        mView->mEvalRader->Comparison(team.graph, team.teamScore);
    }

    void OnClickedEval() {
        auto& radar = *mView->mEvalRader;
        Organization::OpenEvaluation(
            mBuilder->mOrgTopDeck, mBuilder->m18PlayersList, radar.evalGraph(), radar.gradeScore(), radar.graphType());
    }

    // ---- Changing

    Routine ChangeManager(Manager manager) {
        // The tutorial waits for the change, and goes on even if it has failed.
        Callback<> done = bind(this, [this] { mBuilder->IsSpecialTutorial = false; });
        auto options = stayingWithinLimits();
        options.onError = [done] { done(); };
        mHasChosen = true;
        auto reply = co_await Job(managerChange(squad(), manager->ManagerId), options);
        Take(reply, manager->ManagerId, kNoAssistant);
        QuickDialog(T("manager_contract_manager_changed", manager->ManagerBase->name), done);
    }

    Routine ChangeAssistant(Manager assistant) {
        auto reply = co_await Job(assistantChange(squad(), assistant->ManagerId), stayingWithinLimits());
        Take(reply, mOwned->hc_id, assistant->ManagerId);
        QuickDialog(T("assistant_change_assist_set", assistant->ManagerBase->name));
    }

    Routine RemoveAssistant() {
        if (!co_await Confirm(T("assistant_change_assist_remove", GetHeadcoachName(mOwned->ac_id)))) co_return;
        auto reply = co_await Job(assistantRemove(squad()));
        Take(reply, mOwned->hc_id, kNoAssistant);
    }

    // The replies to all these calls may bring the deck, in a field of the same name.
    void Take(const Ref<wire::Record>& reply, int managerId, int assistantId) {
        if (auto deck = ReplyAs<Team::TeamHeadcoachChangeResponse>(reply)->deck) mBuilder->mOrgTopDeck = deck;
        mOwned->hc_id = managerId;
        mOwned->ac_id = assistantId;
        ClearChildren();
        PopulateManagerList();
    }

    // ---- Guides

    Routine ExplainAssistants() {
        if (!isAssistView() || !mBuilder->mFirstGuide) co_return;
        auto guide = std::exchange(mBuilder->mFirstGuide, nullptr);
        SetGuide = true;  // nobody can go back meanwhile
        co_await PlayGuide(guide, ReportSeen::IfNeeded);
        SetGuide = false;
    }

    Node* firstCard() const { return mShown.empty() ? nullptr : mView->mManagerList->CardOf(mShown[0]); }

    Routine Tutorial() {
        auto pointer = PointsAt(*this, [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_HOME_KLD) return Header::instance().mBkBtn.node();  // the way home
            if (request == GameDef::SKIT_CL_FLAG_TEAM_HC) return firstCard();
            return Palvo::Base::Drama::LogUnknownRequest(request, "監督交代では");
        });
        constexpr float kPause = .7f;  // seconds, unless a tap ends it
        co_await StepFlow::WaitTap(kPause);
        co_await TellStory(mBuilder->mSkitBeforeChange, pointer);
        co_await CoGuideHighlightHeadcoachSelect();
        mBuilder->IsSpecialTutorial = false;
        co_await TellStory(mBuilder->mSkitAfterChange, pointer);
        if (Node* back = Header::instance().mBkBtn.node(); back->activeInHierarchy())
            mBackPointer = Util::UI::PickUpObject(*back);
    }

    // A tap beside the menu closes it, and the card is pointed at again.
    Routine CoGuideHighlightHeadcoachSelect() {
        auto& menu = *mView->mContextMenuForManager;
        while (firstCard()) {
            Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(*firstCard());
            co_await until([&] { return menu.IsOpened(); });
            pointer->Release();
            bool isInOffice = mShown[0]->ManagerId == mOwned->hc_id;
            if (isInOffice) co_return menu.Hide();  // there is nothing to change

            constexpr int kChange = 0;  // the first entry of the menu
            pointer = Util::UI::PickUpObject(menu.ButtonOf(kChange).node());
            co_await until([&] { return !menu.IsOpened(); });
            pointer->Release();
            if (!mHasChosen) continue;
            co_await until([this] { return !mBuilder->IsSpecialTutorial; });  // until ChangeManager's message is closed
            co_return;
        }
    }

    void OnBack2PreviousScene() override {
        if (SetGuide || mBuilder->IsSpecialTutorial) return;
        if (mBackPointer) mBackPointer->Release();
        Screen::OnBack2PreviousScene();
    }

    Ref<Staff::Owned> mOwned;
    Array<Manager> mManagers, mShown;
    ManagerDetailShield::DisplayMode mManagerDispMode = ManagerDetailShield::Face;
    ManagerDetailShield::DisplayMode mAssistantDispMode = ManagerDetailShield::AssistantCoach;
    Handle<Util::UI::Pointer> mBackPointer;
    bool SetGuide = false;    // whether assistants are being explained
    bool mHasChosen = false;  // whether the user has changed the manager
};

SCREEN("Prefabs/Organization/organization_manager_change", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::ManagerCoachChange
