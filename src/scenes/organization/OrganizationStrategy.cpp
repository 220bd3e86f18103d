// The ways from the organisation screen to a deck's tactics, its staff and its evaluation.
#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/Menu.h"
#include "api/Views.h"
#include "model/open/HumanResource.h"
#include "model/open/SquadNumbers.h"
#include "model/open/Strategy.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/organization/OrganizationTop.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace Organization;

// ---- Staff

void Scene::OnClickCoach(bool isAssistant) {
    // A coach who can't be changed here can still be looked at, as by a long press.
    if ((isAssistant ? rules().assistant : rules().manager) != CoachIconState::CanChange) return OnLongPressCoach(isAssistant);

    // Both ways here, the icon's tap and the settings window, pass through CheckMemberChange(), so
    // an edited line-up has been saved before its deck and cards are handed over.
    auto change = New<ManagerCoachChange::Builder>();
    change->mPreSceneType = GetPreSceneNum(mBuilder->mSceneMode);
    change->mInitTab = isAssistant ? ManagerCoachChange::TabBtn::Assistant : ManagerCoachChange::TabBtn::Manager;
    change->mOrgTopDeck = mModel->ActiveDeck();
    change->mOrgTopDispMode = mBuilder->mMode;
    change->mFirstGuide = mModel->Data->guide_assistant;
    change->m18PlayersList = mLineUp->cards();
    change->flg_BgChangeStarChallenge = mModel->IsStarChanllengeDispMode();

    // The second and the third guide of the lesson play on that screen.
    if (auto& lesson = mBuilder->mInterruptedLesson; mIsInLesson && lesson) {
        // The entries count from 0, so lesson[1] is the second guide. Either may be null; its skit
        // then stays unset, and the page still opens as part of the lesson.
        change->IsSpecialTutorial = true;
        if (lesson[1]) change->mSkitBeforeChange = lesson[1]->skit;
        if (lesson[2]) change->mSkitAfterChange = lesson[2]->skit;
    }

    change->ChangeScene();
}

// Serves a long press and also a tap that OnClickCoach() may not turn into a change.
void Scene::OnLongPressCoach(bool isAssistant) {
    auto contents = mLineUp->contents();
    auto detail = New<ManagerDetail::Builder>();
    detail->mManagerData = isAssistant ? contents.assistant : contents.manager;
    constexpr int kManagerTab = 0, kAssistantTab = 1;
    detail->mSelectedTabIdx = isAssistant ? kAssistantTab : kManagerTab;
    detail->mIsEnemy = rules().has(Opponent);
    // For an empty place, or a record without its ManagerBase, nothing opens and the press has no
    // effect.
    if (detail->mManagerData && detail->mManagerData->ManagerBase) detail->ChangeScene();
}

// ---- What the deck is worth

void Scene::OnClickRader() {
    auto contents = mLineUp->contents();
    OpenEvaluation(*mModel, contents.graph, contents.gradeScore, contents.graphType);
}

void Scene::OnClickDetail() {
    auto window = New<TeamDetail::Builder>();
    window->mContents = mLineUp->contents();
    window->mGuildFlowFlag = mIsInLesson;
    // SetUpDeckInfo() gives the window's panel the same handlers and icon states as the panel on
    // the page. mDetail is a bare pointer to the window's panel and doesn't keep it alive.
    window->mSetUp = bind(this, [this](DeckInfo& info) {
        mDetail = &info;
        SetUpDeckInfo(info);
    });
    window->AddScene();
}

// ---- How the deck plays

template <class Page>
Ref<Page> Scene::DeckPage() {
    // The page is returned unopened, so that a caller can add what only that page needs before
    // ChangeScene(), as for Keyman and PositionEdit below.
    auto page = New<Page>();
    page->mModel = mModel;
    page->mEnableGlobalMenu = mBuilder->mMode == DisplayMode::OrgTop;
    page->mPreSceneNum = GetPreSceneNum(mBuilder->mSceneMode);
    return page;
}

void Scene::OnClickFCombo() {
    // Without a combo of the manager there are no details to show, but the list of all combos.
    auto manager = mLineUp->contents().manager;
    if (!manager || !manager->FComboBase) return DeckPage<FormationCombo::Builder>()->ChangeScene();

    auto deck = mModel->ActiveDeck();
    auto window = New<FormationComboDetail::Builder>();
    // The ids come from the active deck, but the players from the working deck, which is the one
    // CheckMemberChange() tests for unsaved changes.
    window->mHeadcoachId = deck->hc_id;
    window->mCurrentFormationType = deck->formation_id;
    window->mCurrentTacticsId = deck->tactics_id;
    window->mFormationComboBase = manager->FComboBase;
    window->mFieldPlayers = mModel->WorkingDeck()->GetFieldDetails();

    if (mBuilder->mMode == DisplayMode::OrgTop) {  // the guide is about the club's own line-up, and is told once
        window->mGuide = mModel->GetGameGuide(window->kSceneId);
        mModel->ClearGameGuide(window->kSceneId);
    }

    window->AddScene();
    // This follow-up depends on the window's guide: without mGuide it isn't played, even if
    // guide_fcombo_03 is there.
    if (window->mGuide && mModel->Data->guide_fcombo_03)
        mView->StartRoutine(Lead(PlayWhenUncovered(mModel->Data->guide_fcombo_03)));
}

void Scene::OnClickStrategy() {
    auto menu = New<DetailSetting::Builder>();
    menu->mModel = mModel;
    menu->mBtnClick = bind(this, &Scene::StrategyBtnClick);
    // The same test as in OnClickCoach(), where the entry HeadCoach leads, so that the menu and
    // the handler agree.
    menu->mCanChangemanager = rules().manager == CoachIconState::CanChange;
    menu->AddScene();
}

// CheckMemberChange() runs the switch at once if there is nothing to save, and otherwise only when
// the save has succeeded; after a refusal no page opens. The entry is captured by value, because
// this function may have returned by then.
void Scene::StrategyBtnClick(DetailSetting::SettingMenu entry) {
    CheckMemberChange(bind(this, [this, entry] {
        using Menu = DetailSetting::SettingMenu;
        switch (entry) {
            case Menu::Tactics: return DeckPage<Tactics::Builder>()->ChangeScene();
            case Menu::Formation: return DeckPage<Formation::Builder>()->ChangeScene();
            case Menu::Role: return DeckPage<Role::Builder>()->ChangeScene();
            case Menu::GamePlan: return DeckPage<GamePlan::Builder>()->ChangeScene();
            case Menu::HeadCoach: return OnClickCoach(kManager);
            case Menu::UniformNumber: return New<UniformNumberEditTop::Builder>()->ChangeScene();

            case Menu::Keyman: {
                auto page = DeckPage<Keyman::Builder>();
                page->mEventId = mBuilder->mTrovexEventId;
                return page->ChangeScene();
            }
            case Menu::PositionEdit: {
                auto page = DeckPage<PositionEdit::Builder>();
                // Read only when the callback runs, so after any save. As in PlanAB_Set(), 0 is
                // plan A and 1 is plan B.
                page->mPosArrayType = mPosArrayType;
                return page->ChangeScene();
            }
        }
    }));
}

}  // namespace Palvo::Scenes::OrganizationTop
