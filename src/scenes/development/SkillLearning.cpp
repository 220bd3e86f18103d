// Offers the next step of a skill or bonus: what it brings, and what it costs.
#include "scenes/development/Lessons.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Growth.h"
#include "model/features/AthleteDevModel.h"
#include "scenes/development/CostPanel.h"
#include "scenes/players/Growth.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillLearning {

using namespace HttpRequest;

// The model's works are the player's slots, each with what he can learn there.
Slot SlotOf(const Lesson& lesson) {
    // m_index counts within one of two lists, and m_skillType says which. The same index with the
    // other type means a different slot.
    if (lesson.m_skillType == SkillType::Buff) {
        auto& work = lesson.m_model->BuffWorks[lesson.m_index];
        return {work.mPlayStyleBuff->slot_idx, kPlayStyleSlot, work.mPlayStyleBuff->max_skill_level(), work.mNewSkillBase};
    }

    constexpr int kOnlySlot = 0;  // a limit break opens no second one
    auto& work = lesson.m_model->SkillWorks[lesson.m_index];
    // The limit break is looked for first. Where a work has one, mPlayStyleSkill isn't read; where
    // it has none, mPlayStyleSkill has to be there.
    if (work.mPlayStyleSkillBreak)
        return {kOnlySlot, kLimitBreakSlot, work.mPlayStyleSkillBreak->max_skill_level(), work.mNewSkillBase};
    return {work.mPlayStyleSkill->slot_idx, kPlayStyleSlot, work.mPlayStyleSkill->max_skill_level(), work.mNewSkillBase};
}

// Shows the state after the step, not the present one, so the lesson needs a next skill: its level
// is read without a check. The maximum belongs to the slot and comes from SlotOf().
void ShowWhatIsLearnt(Shared::Trait& line, const Lesson& lesson) {
    Slot slot = SlotOf(lesson);
    if (lesson.m_skillType != SkillType::Buff) return line.SetRely(slot.next, slot.next->level, slot.levelMax);
    auto& buff = *lesson.m_model->BuffWorks[lesson.m_index].mPlayStyleBuff;
    // The new_ values are what the step will bring. Once it is learnt, the confirmation reads the
    // cur_ values for the result instead.
    PlayStyleBuffData next = {.mType = buff.new_param_type(),
        .mValue = buff.new_param_val(),
        .mRank = buff.new_param_grade(),
        .mLv = buff.new_param_level(),
        .mLvMax = slot.levelMax,
        .mSkillBase = slot.next};
    // Set() comes first, as it gives the line a tap that the next call takes away. SetRely(), used
    // for skills above, needs no such step.
    line.Set(next);
    line.SetOnClick({});  // no detail opens here, neither for a bonus nor for a skill
}

namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mDetailTxt);
    ELEMENT(ResultAbilityLearning, mBeforeAfter);
    ELEMENT(CostPanel, mCost);
    ELEMENT(Button, mBtnConfirm);
    ELEMENT(Button, mBtnCancel, text("common_cancel"), wayOut);
};

// Only shows and asks. Nothing is sent or paid here; that is left to the window that Ask() opens.
class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& model = *mBuilder->m_model;
        // The same flag has to go into the coins and the items below, or the two halves of the
        // price would not belong together.
        bool isZIzav = IsZIzav(model.Data->player_detail);
        Slot slot = SlotOf(*mBuilder);
        mView->mTitleTxt->SetText(T(mBuilder->m_skillType == SkillType::Buff ? "skill_learning_buff" : "common_skill"));
        ShowWhatIsLearnt(*mView->mSkill, *mBuilder);
        mView->mDetailTxt->SetText(slot.next->info);
        ShowPreview(slot);
        // Set() shows the price and also tells whether the user can pay it. If he can't, the
        // window still opens, but its button stays disabled.
        bool isEnough = mView->mCost->Set(model, CostCoin(slot.next, isZIzav), CostList(slot.next, isZIzav));
        mView->mBtnConfirm->SetText(T(mBuilder->m_actType == ActType::LvUP ? "skill_learning_lvup" : "skill_learning_unlock"));
        mView->mBtnConfirm->SetInteractable(isEnough);
        mView->mBtnConfirm->onClick = bind(this, &Scene::Ask);
        mView->mBtnCancel->onClick = bind(this, &Scene::Close);
    }

    // The gains are not worked out here but looked up in the menu's list of previews.
    void ShowPreview(const Slot& slot) {
        auto& menu = *mBuilder->m_model->Data;

        // The slot of the limit break is known by its type alone, all others by their number.
        auto* preview = menu.skill_param_list.find([&](auto& one) {
            // SlotOf() gives a limit break the number 0, which an ordinary slot can have too. With
            // type and number both compared, an entry for the limit break numbered 3 would be
            // missed; with the number alone, ordinary slot 0 would be taken for it.
            if (slot.type == kLimitBreakSlot) return one->type == kLimitBreakSlot;
            return one->type != kLimitBreakSlot && one->slot_idx == slot.idx;
        });

        ResultAbilityLearning::Values now = {menu.player_detail->pl_gr_sc, menu.player_detail->ps_m_lv};
        // Without a preview, both sides stay equal: 70 and 3 become 70 and 3, and the gain reads
        // "+0".
        ResultAbilityLearning::Values after = now;
        if (preview) after = {(*preview)->after_grade_score, (*preview)->after_playstyle_master_lv};
        constexpr const char* kNoGain = "+0";
        mView->mBeforeAfter->Set(now, after, kNoGain);
    }

    void Ask() {
        auto window = New<AthleteDevSkillLearningConfirmDialog::Builder>();
        // Copies just the part that both builders share: the model, the index and the types. What
        // only the new window has is set separately.
        static_cast<Lesson&>(*window) = *mBuilder;  // about the same slot
        // Called only after the skill has been learnt, so a user who cancels the question comes
        // back to this window.
        window->m_UnlockedCb = bind(this, &Scene::Close);
        window->AddScene();
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_skill_learning")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillLearning
