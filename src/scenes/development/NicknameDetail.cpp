// Tells which skill and abilities a nickname brings.
#include "model/open/Development.h"

#include "api/MasterPlayer.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::DetailDialog {
namespace {

using AbilityBase = HttpRequest::Common::SSvPlayerAbilityBase;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mAbilityTitleTxt, text("common_ability"));
    // Two slots, matching the two abilities that the builder can carry; a third would need a slot
    // here as well as a field there.
    ELEMENT(Shared::Ability[2], mAbilities);
    ELEMENT(Label, mSkillTitleTxt, text("common_skill"));
    ELEMENT(Shared::PlayStyleSkill, mPlayStyleSkill);
    ELEMENT(Button, mCloseBtn, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The title holds its line break as the text "<BR>", which is turned into a real newline
        // for the label.
        mView->mTitleTxt->SetText(mBuilder->mTitle.replace("<BR>", "\n"));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        Array<Ref<AbilityBase>> abilities = {mBuilder->mAbility1Base, mBuilder->mAbility2Base};
        // Either ability may be null. The empty ones are dropped first, since the callback takes
        // its ability by reference; with only the second one set, it moves up to the first slot.
        FillSlots(mView->mAbilities, abilities.where([](auto& ability) { return bool(ability); }),
            [](Shared::Ability& slot, AbilityBase& ability) { slot.Set(ability.ability_id); });

        auto& skill = mBuilder->mSkillBase;
        // Heading and skill are shown or hidden together, and this happens before the return, so
        // that a nickname without a skill leaves no lone heading.
        mView->mSkillTitleTxt->SetActive(bool(skill));
        mView->mPlayStyleSkill->SetActive(bool(skill));
        if (!skill) return;

        // A skill without levels looks as an inherited one does.
        if (skill->max_level == 0) mView->mPlayStyleSkill->InheritanceSet(skill->skill_id);
        else mView->mPlayStyleSkill->Set(skill, skill->level, skill->max_level);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_nickname_details")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::DetailDialog
