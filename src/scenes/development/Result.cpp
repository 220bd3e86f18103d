// Presents a player who has awakened, learnt or inherited something.
#include "model/open/Training.h"

#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "scenes/development/AwakeGains.h"
#include "scenes/development/GrowthViews.h"
#include "scenes/development/ResultStage.h"
#include "scenes/players/Growth.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Panel.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevResult {
namespace {

using namespace HttpRequest;
using AthleteDevSkillLearning::ActType;
using Effect = ResultStage::Effect;

// The half of the screen for awakenings. SetStars fills the steps here, but the gains are left to
// Show(), because each kind of awakening hands over its own record of them.
struct ResultAwaken : Component {
    ELEMENT(StarChange, mSteps);
    ELEMENT(AwakeGains, mGains);

    // Both levels are drawn against the maximum of `after`. A player who goes from 2 to 3 with a
    // maximum of 5 gives Set(2, 3, 5).
    void SetStars(const SSvPlayerDetail& before, const SSvPlayerDetail& after) {
        mSteps->SetCaption(T("awaken_awaking_lv_max"));
        mSteps->Set(before.aw_lv, after.aw_lv, after.aw_lv_max);
    }
};

// The half for skills and bonuses. A bonus uses the same line and description as a skill, so
// ShowSkill() serves both.
struct ResultSkill : Component {
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mDetail);
    ELEMENT(Label, mEnhancementChange, text("skill_inheritance_enhancement_change"), note);
    ELEMENT(ResultAbilityLearning, mAbility);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(440), span(1));
    ELEMENT(ResultAwaken, mResultAwaken);
    ELEMENT(ResultSkill, mResultSKill);
    ELEMENT(Button, mBtnConfirm, text("common_close"), wayOut);
};

// The type of the builder decides what is presented. The base builder gives the player and his
// kit; the derived ones add what he has gained.
class Scene : public Screen<Builder, View> {
    // This has to come before Show(), where the figure goes on the stage. mDetail is the player as
    // he is after the change.
    void Load() override { mFigure = ResultStage::Load(*this, mBuilder->mDetail, mBuilder->mUniformSetting); }

    void Show() override {
        mView->mBtnConfirm->onClick = bind(this, &Scene::Close);
        // Both halves start hidden, and the branch that matches opens one of them again through
        // ShowAwakening() or ShowSkill().
        mView->mResultAwaken->SetActive(false);
        mView->mResultSKill->SetActive(false);

        if (auto awake = mBuilder.as<AwakeBuilder>()) {
            auto& gains = ShowAwakening(*awake->mDetailBefore, *awake->mDetail, Effect::Awakening);
            gains.Set(*awake->mAwakeInfo);
        } else if (auto event = mBuilder.as<AwakingStarChallengeBuilder>()) {
            // The event's record brings the player before and after by itself, so the stars come
            // from there. The figure still comes from mDetail.
            auto& info = *event->mAwakeInfo;
            auto& gains = ShowAwakening(*info.cur_player_detail, *info.new_player_detail, Effect::EventAwakening);
            gains.Set(info);
        } else if (auto inherited = mBuilder.as<InheritanceBuilder>()) {
            auto& line = ShowSkill(T("skill_inheritance_result_title"), GetSkill(inherited->mSkillId), Effect::Inheritance);
            line.InheritanceSet(inherited->mSkillId);
            mView->mResultSKill->mAbility->mMastery->SetActive(false);  // an inherited skill doesn't raise it
        } else if (auto learnt = mBuilder.as<LearningSkillBuilder>()) {
            // The title joins what was learnt with how, since GetActTypeStr() gives only the
            // second part.
            auto& line = ShowSkill(T("common_skill") + GetActTypeStr(learnt->mActType), learnt->mSkillBase, Effect::Learning);
            if (learnt->mSkill) line.Set(learnt->mSkill);
            else if (learnt->mSkillBreak) line.Set(learnt->mSkillBreak);  // it is in the slot that a limit break has opened
        } else if (auto buff = mBuilder.as<LearningBuffBuilder>()) {
            String title = T("skill_learning_buff") + GetActTypeStr(buff->mActType);
            auto& line = ShowSkill(title, buff->mBuffData.mSkillBase, Effect::Learning);
            line.Set(buff->mBuffData);
        }

        // This has to stay behind the branches, because filling the line with Set() gives it a tap
        // of its own.
        mView->mResultSKill->mSkill->SetOnClick({});  // a tap would open its detail
    }

    // Returns the panel of his gains, which the caller fills.
    AwakeGains& ShowAwakening(const SSvPlayerDetail& before, const SSvPlayerDetail& after, Effect effect) {
        // Puts up everything that the awakenings share. The two levels need two records of the
        // player, unlike in ShowSkill(), where one record holds the old and the new values.
        mView->mTitleTxt->SetText(T("awaken_result_title"));
        mView->m3dModelViewport->Play(mFigure, effect);
        mView->mResultAwaken->SetActive(true);
        mView->mResultAwaken->SetStars(before, after);
        return *mView->mResultAwaken->mGains;
    }

    // Returns the line of the skill, which the caller fills.
    Shared::Trait& ShowSkill(const String& title, const Shared::Trait::Skill& skill, Effect effect) {
        // The record has to be the one from after the change: its old_ fields give the left side
        // of the comparison, the plain ones the right side. A record from before would show an
        // earlier gain.
        auto& player = *mBuilder->mDetail;
        auto& page = *mView->mResultSKill;
        mView->mTitleTxt->SetText(title);
        mView->m3dModelViewport->Play(mFigure, effect);
        page.SetActive(true);
        // A skill that isn't found, or a bonus without a row in the list of skills, leaves the
        // description empty.
        page.mDetail->SetText(skill ? skill->info : "");
        page.mAbility->Set({player.old_pl_gr_sc, player.old_ps_m_lv}, {player.pl_gr_sc, player.ps_m_lv});
        return *page.mSkill;
    }

    // Every act but Unlock counts as training.
    static String GetActTypeStr(ActType act) {
        return T(
            act == ActType::Unlock ? "skill_learning_confirm_learning_complete" : "skill_learning_confirm_training_complete");
    }

    Routine CoAutoScheduling() override {
        using AutoScheduling::AutoStatus;
        if (AutoScheduling::GetAutoStatus() != AutoStatus::EVENT_STAR) co_return;  // the only run that trains players
        co_await AutoScheduling::Tap(mView->mBtnConfirm);
        co_await AutoScheduling::AcceptMessage();  // a message, if one follows
    }

    // There is no result to hand back, so the opener's mCloseCb goes along with the closing
    // instead.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCloseCb); }

    // The header counts down what this has cost once the user has seen the result. An inheritance changes the header at once.
    void OnDestroyScene() override {
        // Tied to the end of the screen and not to its button, so the way in which it is left
        // makes no difference.
        if (!mBuilder.as<InheritanceBuilder>()) Util::Resource::PlayResourceAnim();
        Screen::OnDestroyScene();
    }

    // Set in Load() and played by either half. It may be null; the stage then shows the effect
    // without a player.
    ResultStage::Figure mFigure;
};

SCREEN("Prefabs/AthleteDevelopment/win_training_result")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevResult
