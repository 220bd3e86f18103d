// Asks once more before a skill or bonus is learnt. In the star challenge, it asks before one is given up.
#include "scenes/development/Lessons.h"

#include "api/ByMode.h"
#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/StarChallenge.h"
#include "model/features/AthleteDevModel.h"
#include "scenes/nurture/Lessons.h"
#include "shell/scene/Screen.h"
#include "widgets/MultiIconAbility.h"

namespace Palvo::Scenes::AthleteDevSkillLearningConfirmDialog {
namespace {

using namespace HttpRequest;
using AthleteDevSkillLearning::ActType;
using AthleteDevSkillLearning::SkillType;

// One view serves both questions; the scene fills in the icon, the text and what the buttons do.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::MultiIconAbility, mMultiIcon);
    ELEMENT(Label, m_textQuestion);
    ELEMENT(Button, m_btnConfirm, text("common_confirm"));
    ELEMENT(Button, m_btnCancel, text("common_cancel"), wayOut);
};

// The builder's type decides which question is put. An ordinary lesson is carried out here, while
// the star challenge only gets its answer back.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Returns early, as the lines below read the lesson's model and slot, which the star
        // challenge's question doesn't use.
        if (auto question = mBuilder.as<BuilderSC>()) return ShowStarChallenge(question);
        // The same function fills the line in the window below, so both show the same step.
        ShowWhatIsLearnt(*mView->mMultiIcon, *mBuilder);
        // The text takes two words: what it is about, and whether it is trained or learnt. Every
        // act but LvUP counts as learning.
        mView->m_textQuestion->SetText(T("skill_learning_comfirm", T(IsBuff() ? "skill_learning_buff" : "common_skill"),
            T(mBuilder->m_actType == ActType::LvUP ? "skill_learning_confirm_train" : "skill_learning_confirm_learn")));
        mView->m_btnConfirm->onClick = bind(this, &Scene::Learn);
        mView->m_btnCancel->onClick = bind(this, &Scene::Close);
    }

    // Both buttons answer. Refusing doesn't just close the window, because the asker has to hear
    // of a no as well.
    void ShowStarChallenge(const Ref<BuilderSC>& question) {
        constexpr bool kYes = true;
        auto& learnt = question->mSelect;
        StarChallenge::ShowLessonOnly(*mView->mMultiIcon, learnt);
        mView->m_textQuestion->SetText(T("event_starchallenge_special_destroy_text", GetLearnName(learnt)));
        mView->m_btnConfirm->onClick = bind(this, [this, question] { Answer(question, kYes); });
        mView->m_btnCancel->onClick = bind(this, [this, question] { Answer(question, !kYes); });
    }

    // The callback holds the question and the answer itself and touches nothing of this scene,
    // which is being closed when it runs.
    void Answer(const Ref<BuilderSC>& question, bool isYes) {
        CloseWith(kNoResult, unbound([question, isYes] { question->mDialogClose(isYes); }));
    }

    // Tells also which of the model's lists m_index belongs to, so SkillResult() and BuffResult()
    // may only be called according to it.
    bool IsBuff() const { return mBuilder->m_skillType == SkillType::Buff; }

    // Learns the step, takes the answer into the model and opens the result. The order matters:
    // the slot is read from the model before the request, the result after the response.
    Routine Learn() {
        auto model = mBuilder->m_model;
        auto slot = SlotOf(*mBuilder);
        // The slot needs both its number and its type, since a limit break is sent as number 0,
        // like an ordinary first slot.
        auto request = ByMode<Grow::TeamPlayerSkillUnlockRequest>::Create({.uniq_id = model->Data->player_detail->uniq_id,
            .idx = slot.idx,
            .type = slot.type,
            .scene_flag = mBuilder->mSceneFlag});
        model->SetResponse(co_await Job(request, {.stays = true}));

        auto result = IsBuff() ? BuffResult() : SkillResult();
        // Read anew from the model after the response, because the result screen compares the old
        // and new values within this one record.
        result->mDetail = model->Data->player_detail;
        result->mUniformSetting = model->mUniformSettingGroup.GetDefaultOrGk(result->mDetail->pd_id);

        // Opened first, the result lies over this window and the one below it while both close.
        result->AddScene();
        Close();
        mBuilder->m_UnlockedCb();  // closes the window below
    }

    // The model has moved on by now, so what was the new skill before the request is the current
    // one here. Both records are handed over, and the result screen fills its line from the one
    // that is set.
    Ref<AthleteDevResult::Builder> SkillResult() const {
        auto& work = mBuilder->m_model->SkillWorks[mBuilder->m_index];
        auto result = New<AthleteDevResult::LearningSkillBuilder>();
        result->mActType = mBuilder->m_actType;
        result->mSkillBase = work.mCurSkillBase;
        result->mSkill = work.mPlayStyleSkill;
        result->mSkillBreak = work.mPlayStyleSkillBreak;
        return result;
    }

    // The counterpart of ShowWhatIsLearnt(), with the cur_ values. When a bonus rises from level 2
    // to 3, the question reads 3 as the new level, and here, after the response, 3 is the current
    // one. The new_ values would already speak of a further step.
    Ref<AthleteDevResult::Builder> BuffResult() const {
        auto& work = mBuilder->m_model->BuffWorks[mBuilder->m_index];
        auto& buff = *work.mPlayStyleBuff;
        auto result = New<AthleteDevResult::LearningBuffBuilder>();
        result->mActType = mBuilder->m_actType;
        result->mBuffData = {.mType = buff.cur_param_type(),
            .mValue = buff.cur_param_val(),
            .mRank = buff.cur_param_grade(),
            .mLv = buff.cur_param_level(),
            .mLvMax = buff.max_skill_level(),
            .mSkillBase = work.mCurSkillBase};
        return result;
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_skill_learning_check")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillLearningConfirmDialog
