// Tells what a skill does, or what a play style adds to a parameter.
#include "model/open/Development.h"

#include "api/EventNurture.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/ui/Canvas.h"
#include "shell/scene/Screen.h"
#include "ui/Words.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillDetails {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mDescription);
    ELEMENT(Button, mBtnBack, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& buff = mBuilder->mBuffData;
        bool hasBuff = buff.mType > 0 || buff.mSkillBase;  // known by its parameter, or by its row in the list of skills
        mView->mBtnBack->onClick = bind(this, &Scene::Close);
        mView->mTitleTxt->SetText(T(mBuilder->mSkillBase ? "common_skill" : "common_buff"));
        if (mBuilder->mSkillBase) ShowSkill(mBuilder->mSkillBase);
        else if (hasBuff) ShowBuff(buff);
        else logError("スキル、バフのデータがどちらもnullです.");
        mView->mSkill->SetOnClick({});  // a tap would open this window again

        int sortingOrder = mBuilder->mSetLayer;  // 0 leaves the window where it opens: over the last one
        if (sortingOrder > 0) mView->node().GetComponent<Canvas>()->SetSortingOrder(sortingOrder);
    }

    void ShowSkill(const Shared::PlayStyleSkill::Skill& skill) {
        auto& line = *mView->mSkill;
        mView->mDescription->SetText(skill->info);

        // The level stands in the record that holds the skill. The builder has at most one such record.
        bool isInherited = mBuilder->mIsIhs;
        if (isInherited) line.InheritanceSet(skill->skill_id);
        else if (mBuilder->mSkill) line.Set(mBuilder->mSkill);
        else if (mBuilder->mSkillBreak) line.Set(mBuilder->mSkillBreak);
        else if (auto& learnt = mBuilder->mLearnData) line.SetRely(skill, learnt->lv, learnt->lv_max);
        else line.SetRely(skill, skill->level, skill->max_level);
    }

    void ShowBuff(const PlayStyleBuffData& buff) {
        mView->mSkill->Set(buff, mBuilder->mShowRank);
        mView->mDescription->SetText(
            buff.mSkillBase ? buff.mSkillBase->info : Common::UI::TextFinder::Buff::GetDescription(buff.mType, buff.mValue));
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_skill_details")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillDetails
