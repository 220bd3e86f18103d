// The two questions whether a skill is to be passed on although it could be better.
#include "model/open/Inheritance.h"

#include "api/Player.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes {
namespace {

using SkillConfirmDialog::ClickState;

struct LevelUpView : DaskExtensions::ViewBase {
    ELEMENT(Label, mQuestionTxt);
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Button, mStrengthenBtn, text("skill_inheritance_levelup_confirm_strengthen"), filled);
    ELEMENT(Button, mInheritanceBtn);
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), wayOut);
};

constexpr bool kNow = true;  // the user can pay for the next level at once

template <class Builder, bool kIsPossibleNow>
class LevelUpQuestion : public Screen<Builder, LevelUpView> {
    void Show() override {
        auto& view = *this->mView;
        auto& asked = *this->mBuilder;
        auto* slot = asked.mPlayerDetail->ps_skls.find([&](auto& one) { return one->cur_skill_id() == asked.mSkillID; });
        view.mSkill->SetActive(slot);
        if (slot) view.mSkill->Set(*slot);
        view.mSkill->SetOnClick({});  // a tap would open its detail
        view.mQuestionTxt->SetText(
            T(kIsPossibleNow ? "skill_inheritance_levelup_confirm_title" : "skill_inheritance_still_levelup_confirm_title"));
        view.mInheritanceBtn->SetText(
            T(kIsPossibleNow ? "skill_inheritance_levelup_confirm_inheritance" : "skill_inheritance_confirm_go"));
        view.mStrengthenBtn->SetActive(kIsPossibleNow);
        if (!kIsPossibleNow) view.mCancelBtn.node()->SetSiblingIndex(0);  // the button that goes on stands at the right
        view.mStrengthenBtn->onClick = bind(this, [this] { Answer(ClickState::Strengthen); });
        view.mInheritanceBtn->onClick = bind(this, [this] { Answer(ClickState::Inheritance); });
        view.mCancelBtn->onClick = bind(this, [this] { Answer(ClickState::Cancel); });
    }

    void Answer(ClickState state) {
        this->mBuilder->mDialogClose(state);  // closes the window below, too
        this->CloseWith(this->kNoResult);
    }

    void OnBack2PreviousScene() override { Answer(ClickState::Cancel); }
};

}  // namespace

namespace SkillLevelUpConfirmDialog {
using Scene = LevelUpQuestion<Builder, kNow>;
SCREEN("Prefabs/AthleteDevelopment/win_skill_inheritance_confirmation_levelup")
}  // namespace SkillLevelUpConfirmDialog

namespace SkillStillLevelUpConfirmDialog {
using Scene = LevelUpQuestion<Builder, !kNow>;
SCREEN("Prefabs/AthleteDevelopment/win_skill_inheritance_confirmation_levelup_2btn")
}  // namespace SkillStillLevelUpConfirmDialog

}  // namespace Palvo::Scenes
