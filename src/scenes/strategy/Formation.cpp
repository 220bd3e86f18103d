// The choice of a formation: for the deck, or for one of its game plans to change to.
#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/squad/DeckCall.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/FormationIcon.h"
#include "scenes/strategy/GamePlans.h"
#include "scenes/strategy/TeamPreview.h"
#include "ui/EventListener.h"
#include "widgets/ContextMenu.h"

namespace Palvo::Scenes::Formation {
namespace {

using namespace HttpRequest;
using namespace Strategy;

constexpr int kSlots = 4;    // formations in a row of the list
constexpr int kSpecial = 9;  // the family of those that a head coach brings along

// The families (formation_rough_type) from the top of the list down, with their titles.
constexpr std::pair<int, const char*> FormationOrder[] = {{kSpecial, "formation_rough_sp"}, {4, "formation_rough_433"},
    {5, "formation_rough_442"}, {6, "formation_rough_451"}, {1, "formation_rough_343"}, {2, "formation_rough_352"},
    {3, "formation_rough_361"}, {7, "formation_rough_532"}, {8, "formation_rough_541"}};

// What can be chosen: a formation; the deck's positions in plan A (posType 1) or B (2); or, if both are 0, no change at all.
struct Choice {
    int formation = 0, posType = 0;
    bool operator==(const Choice&) const = default;
};
// A row of the list. A family with more formations than fit into one has several.
struct Family {
    const char* title = "";
    Array<Choice> choices;
};

struct FormationCell : Component, OwnLook {
    ELEMENT(Label, mRoughTitle);
    ELEMENT(FormationIcon[kSlots], mPiList);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, heading);
    ELEMENT(TeamPreview, mPreview, top);
    ELEMENT(List<FormationCell>, mFormationList, icon("sitemap"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
};

class Scene : public DeckScreen<Builder, View> {
    bool isForPlan() const { return mBuilder->mType == FormationDisplayType::GamePlanSet; }
    Organization::GamePlanRef gamePlan() const { return Organization::CopyOfGamePlan(*model(), mBuilder->mGamePlanType); }

    void Show() override {
        mView->mTitle->SetText(T(isForPlan() ? "formation_list_plan_title" : "formation_list_title"));
        RefleshView();
        Draw(mActive);
        // If the plan has positions A or B already, these count as tapped: a tap on them takes that back, like any second tap, and
        // only the next one opens the menu.
        if (mActive.posType) mChosen = mActive;
        auto families = shownFamilies();
        auto* current = families.find([&](auto& family) { return family.choices.contains(mActive); });
        mView->mFormationList.Show(families, bind(this, &Scene::Fill), current ? int(current - families.begin()) : 0);
    }

    void RefleshView() {
        mActive = {deck()->formation_id};
        if (isForPlan()) mActive = gamePlan()->pos_type ? Choice{.posType = gamePlan()->pos_type} : Choice{gamePlan()->form_id};
        mView->mPreview->Show(model());
        mView->mFormationList->Refresh();
    }

    // A special formation is offered only to the head coach whose combo needs it.
    Array<Family> shownFamilies() const {
        Array<Family> all(0);
        if (isForPlan()) all.add({"gameplan_formation_none", {Choice{}}});
        if (isForPlan() && !HasOnePlan(model()->mDisplayMode))
            all.add({"formation_pos_ab", {Choice{.posType = 1}, Choice{.posType = 2}}});

        auto combo = ExtGetFormationComboBase(ExtGetManagerBase(deck()));
        for (auto [roughType, title] : FormationOrder) {
            int count = 0;
            for (auto& row : BaseData::Category2().Formation) {
                bool isForEleven = row->player_num == kStarters;  // there may be rows for fewer players
                if (row->formation_rough_type != roughType || !isForEleven) continue;
                if (roughType == kSpecial && (!combo || combo->need_formation_type != row->formation_type)) continue;
                if (count % kSlots == 0) all.add({title});
                ++count;
                all.last().choices.add({row->formation_type});
            }
        }
        return all;
    }

    void Fill(FormationCell& cell, Family& family) {
        cell.mRoughTitle->SetText(T(family.title));
        FillSlots(cell.mPiList, family.choices, bind(this, [this](FormationIcon& icon, Choice choice) {
            if (choice.formation) icon.UpdateContents(choice.formation);
            else icon.ShowPositionSet(choice.posType);
            icon.SetFrames(choice == mActive, choice == mChosen && mView->mContextMenu->IsOpened());
            EventListener::Get(icon.node()).mOnClick = bind(this, [this, &icon, choice] { CellClick(icon, choice); });
        }));
    }

    void Draw(Choice choice) {
        auto places = choice.posType ? deck()->pos_list.get(choice.posType - 1) : FormationDiagram::Places();
        mView->mPreview->mDiagram->UpdateEditPosition(
            choice.posType ? deck()->formation_id : choice.formation, deck()->hc_id, places);
    }

    void CellClick(FormationIcon& icon, Choice choice) {
        if (choice == mChosen) {
            if (mView->mContextMenu->IsOpened()) mView->mContextMenu->Hide();
            else CloseCb();
            return;
        }

        mView->mContextMenu->Show(icon.node(), {{T("formation_decision"), bind(this, [this, choice] { DecisionClick(choice); })}},
            bind(this, &Scene::CloseCb));
        mChosen = choice;  // only after Show(): it closes the last menu, whose CloseCb() resets mChosen
        Preview(choice);
        mView->mFormationList->Refresh();
    }

    void Preview(Choice choice) {
        constexpr int kSameTactics = TeamPreview::kUnchanged;
        mView->mPreview->Compare(*model(), choice.formation, kSameTactics);
        Draw(choice);
    }

    void CloseCb() {
        mChosen.reset();
        RefleshView();
    }

    void DecisionClick(Choice choice) {
        if (!isForPlan()) {
            // The menu has just closed, and brought back the formation in use.
            Preview(choice);
            return Send(
                {New<Team::TeamFormationSetRequest>(deck()->deck_idx, choice.formation), bind(this, &Scene::RefleshView)});
        }
        if (choice.formation) {
            auto placement = Onward<GamePlanFormationPlayerSelect::Builder>();
            placement->mGamePlanType = mBuilder->mGamePlanType;
            placement->mFomationId = choice.formation;
            return placement->ChangeScene();
        }
        auto plan = gamePlan();
        plan->f_act = 1;  // switches the plan on
        plan->form_id = 0;
        plan->pos_type = choice.posType;
        Organization::ValidateChangesBeforeRequest(*this, model(), plan, GamePlan::kNoPreScene, bind(this, &Scene::Close));
    }

    Choice mActive;                 // what the deck or the plan has now
    std::optional<Choice> mChosen;  // what was tapped last
};

// ---- Looks

void FormationCell::Dress() {
    using namespace engine::kit;
    column(card(node()), {.top = 8, .bottom = 12, .x = 14}, 4);
    say(mRoughTitle, 22, kFaint, kLeft);
    Node& line = row(box(node()), {}, 10, kLeft);
    for (auto& icon : mPiList) put(line, icon);
}

SCREEN("Prefabs/Organization/organization_formation", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Formation
