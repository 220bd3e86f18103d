// When a game plan begins, and how one of its substitutions is decided. A choice is stored at once, and switches the plan on.
#include "api/Deck.h"
#include "model/open/Strategy.h"
#include "model/squad/OrganizationModel.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/strategy/GamePlans.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes {
namespace {

using namespace GamePlan;

// Both windows below edit one plan, found by the model and plan type in their builder. A tapped
// choice is written into the plan that gamePlan() fetches at that moment, and Save() passes it on
// to be checked and sent. Once that succeeds, the opener's callback runs and the window closes.
// Choosing the players by hand is the exception: nothing is saved here, and the player list
// receives the plan and the slot instead.
template <class Builder, class View>
class PlanWindow : public Screen<Builder, View> {
protected:
    // The builder is reached through this-> because it belongs to a base class that depends on the
    // template parameters, where a bare name is not looked up.
    Organization::GamePlanRef gamePlan() const {
        return Organization::CopyOfGamePlan(*this->mBuilder->mModel, this->mBuilder->mGamePlanType);
    }

    void Save(const Organization::GamePlanRef& plan) {
        plan->f_act = 1;  // switches it on

        // Only the choice of players tells the server where the team was opened from.
        Organization::ValidateChangesBeforeRequest(*this, this->mBuilder->mModel, plan, kNoPreScene, bind(this, [this] {
            // The screen of the plans passes its RefreshView() here, so it redraws itself with the
            // new choice before this window goes. The back buttons call Close() directly and don't
            // run this callback.
            this->mBuilder->mCloseCb();
            this->Close();
        }));
    }
};

}  // namespace

namespace GamePlanTimingSelect {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("gameplan_timing_title"));
    ELEMENT(Button[std::size(kTimings)], mTimingBtns, entry, icon("clock-o"));
    ELEMENT(Button, mBackBtn, text("gameplan_back"), wayOut);
};

class Scene : public PlanWindow<Builder, View> {
    void Show() override {
        for (int i = 0; i < mView->mTimingBtns.size(); ++i) {
            mView->mTimingBtns[i]->SetText(T(kTimings[i]));
            // Button i stores the first timing plus i, so the texts in kTimings must keep the
            // order of the GameDef constants. The third button, with i = 2, shows
            // "gameplan_tim_half_30" and stores GAMEPLAN_TIMING_2ND_HALF_BEGIN + 2.
            mView->mTimingBtns[i]->onClick = bind(this, [this, i] { Select(GameDef::GAMEPLAN_TIMING_2ND_HALF_BEGIN + i); });
        }
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
    }

    void Select(int timing) {
        auto plan = gamePlan();
        plan->timing = timing;
        Save(plan);
    }
};

SCREEN("Prefabs/Organization/win_timing_selection")

}  // namespace
}  // namespace GamePlanTimingSelect

namespace GamePlanChangeTypeSelect {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("gameplan_player_select_title"));
    ELEMENT(Button, mMyselfBtn, text("gameplan_select_myself"), entry, icon("exchange"));
    ELEMENT(Button, mTiredBtn, text("gameplan_select_tired"), entry, icon("battery-quarter"));
    ELEMENT(Button, mNoChangeBtn, text("gameplan_select_no_change"), entry, icon("ban"));
    ELEMENT(Button, mBackBtn, text("gameplan_back"), wayOut);
};

class Scene : public PlanWindow<Builder, View> {
    void Show() override {
        mView->mMyselfBtn->onClick = bind(this, &Scene::ChoosePlayers);
        mView->mTiredBtn->onClick = bind(this, [this] { Select(GameDef::GAMEPLAN_PCHANGE_TYPE_TIRED); });
        mView->mNoChangeBtn->onClick = bind(this, [this] { Select(GameDef::GAMEPLAN_PCHANGE_TYPE_NO_SETTING); });
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
    }

    // Only the type of this slot changes. Players chosen for it earlier stay in puids, but the
    // plan's screen shows them only while the type is GAMEPLAN_PCHANGE_TYPE_USER_SELECT.
    void Select(int type) {
        auto plan = gamePlan();
        // The third substitution, for example, opens the window with mIdx = 3 and changes
        // types[2]. An mIdx of 0 would point before the array.
        plan->types[mBuilder->mIdx - 1] = type;  // mIdx counts from 1
        Save(plan);
    }

    void ChoosePlayers() {
        auto list = New<OrganizationPlayerList::Builder>();
        list->mModel = mBuilder->mModel;
        list->mMode = OrganizationPlayerList::Mode::StamenFromPlan;
        list->mGamePlanType = mBuilder->mGamePlanType;
        list->mGamePlanIdx = mBuilder->mIdx;
        list->mPreSceneNum = mBuilder->mPreSceneNum;
        list->ChangeScene();
    }
};

SCREEN("Prefabs/Organization/win_antibody_selection_2")

}  // namespace
}  // namespace GamePlanChangeTypeSelect
}  // namespace Palvo::Scenes
