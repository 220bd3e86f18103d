// Tells what an ability does: of a player, of a manager, or given by a policy.
#include "model/open/Development.h"

#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "framework/scene/Manager.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"
#include "model/open/Details.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::AthleteDevAbilityDetails {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("common_ability"));
    ELEMENT(Shared::Ability, mAbility);
    ELEMENT(Label, mDescription);
    ELEMENT(Label, mUnlockCondition, note);
    ELEMENT(Label, mPolicyCautionText, note);

    ELEMENT(Node, mMngrReleaseCondition);
    ELEMENT(ManagerDetailShield, mMngrIcon, in(mMngrReleaseCondition), span(.3f));
    ELEMENT(Label, mMngrDescription, text("athlete_dev_top_headcoach_evo_description"), in(mMngrReleaseCondition), span(.7f));
    ELEMENT(Label, mConditionTxt, text("athlete_dev_top_headcoach_evo_ttl"), in(mMngrReleaseCondition), heading);
    ELEMENT(Label, mCondition1Txt, text("athlete_dev_top_headcoach_evo_condition1"), in(mMngrReleaseCondition));
    ELEMENT(Label, mCondition2Txt, text("athlete_dev_top_headcoach_evo_condition2"), in(mMngrReleaseCondition));
    ELEMENT(Label, mWarning1Txt, text("headcoach_evolve_warning_irreversible"), in(mMngrReleaseCondition), note);
    ELEMENT(Label, mWarning2Txt, text("headcoach_evolve_warning_only_once"), in(mMngrReleaseCondition), note);

    ELEMENT(Button, mBtnBack, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mBtnBack->onClick = bind(this, &Scene::Close);
        mView->mMngrReleaseCondition->SetActive(bool(mBuilder->mManagerData));
        mView->mAbility->SetActive(!mBuilder->mManagerData);
        mView->mDescription->SetActive(!mBuilder->mManagerData);
        mView->mUnlockCondition->SetActive(false);
        mView->mPolicyCautionText->SetActive(false);
        if (mBuilder->mManagerData) ShowEvolution();
        else if (mBuilder->mManagerAbility) ShowOfManager(mBuilder->mManagerAbility);
        else ShowOfPlayer();
        mView->mAbility->SetOnClick({});  // a tap would open this window again
    }

    void ShowEvolution() {
        mView->mTitleTxt->SetText(T("athlete_dev_top_headcoach_evolve"));
        mView->mMngrIcon->PopulateData(mBuilder->mManagerData);
        mView->mMngrIcon->mOnClick = bind(this, &Scene::OnManagerBaseClick);
        mView->mMngrIcon->mOnLongPress = mView->mMngrIcon->mOnClick;
    }

    void OnManagerBaseClick() {
        // The hub opens this window again when the user comes back to it.
        if (auto* hub = BuilderFromPreviousScene<AthleteDevelopmentTop2pt2::Builder>())
            hub->mReopenAbility_ManagerEvo = mBuilder->mManagerData;
        Open::Detail(mBuilder->mManagerData);
    }

    void ShowOfManager(const Shared::Ability::ManagerAbility& ability) {
        // Of a policy, the window explains one of the abilities that it gives.
        auto granted = IsPolicy(ability) ? GetAbilityBaseFromId(mBuilder->mPolicyAbilityId) : nullptr;
        mView->mDescription->SetText(granted ? granted->info : ability->info);

        constexpr int kNoManager = 0;  // he is only needed for a tap on the ability, which does nothing here
        if (!granted) return mView->mAbility->SetManager(ability, kNoManager);
        mView->mAbility->SetManagerPolicyAbi(ability, granted->ability_id);

        bool isSecond = ability->val_2 == granted->ability_id;  // val_1 and val_2 are the abilities that a policy gives
        ShowPolicy(isSecond);
    }

    void ShowOfPlayer() {
        int id = mBuilder->mAbilityId;
        int level = mBuilder->mNeedAwakeLevel;
        auto ability = GetAbilityBaseFromId(id);
        bool isOfPolicy = level < 0;  // then no awakening unlocks it

        // An ability that he doesn't have yet is shown without its lock: the level that it needs is told below.
        constexpr int kNoLock = 0;
        mView->mAbility->Set(id, isOfPolicy ? level : kNoLock, mBuilder->mPolCount);
        mView->mDescription->SetText(ability ? ability->info : "");

        constexpr int kSecond = 2;
        int placeInPolicy = mBuilder->mPolCount;
        if (isOfPolicy) ShowPolicy(placeInPolicy == kSecond && Shared::Ability::IsSecondOfAPolicy(id));

        mView->mUnlockCondition->SetActive(!mBuilder->mIsUnlock && level > 0);
        mView->mUnlockCondition->SetText(T("athlete_dev_top_need_awake_level", level));
    }

    void ShowPolicy(bool isSecond) {
        mView->mPolicyCautionText->SetActive(true);
        mView->mPolicyCautionText->SetText(T(isSecond ? "athlete_dev_top_policy_ability_2" : "athlete_dev_top_policy_ability_1"));
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_special_details_before_release")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevAbilityDetails
