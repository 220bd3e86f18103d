#include "scenes/development/Inheriting.h"

#include "api/MasterPlayer.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "shell/scene/Screen.h"
#include "widgets/SkillPanel.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillInheritanceSelection {
namespace {

using namespace HttpRequest;
using AthleteDevSkillInheritance::SkillPanel;

struct SkillListCell : Component {
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mText, note);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("skill_inheritance_selection_title"));
    ELEMENT(SkillPanel, mInheritor, top);
    ELEMENT(Label, mInheritanceTxt, text("skill_inheritance_inheritance"), top, span(1));
    ELEMENT(SkillPanel, mDestination, top);
    ELEMENT(Label, mSkillListTitleTxt, text("skill_inheritance_skill_list_title"));
    ELEMENT(Template<SkillListCell>, mPrefab);
    ELEMENT(Button, mSkillCheckBtn, text("skill_inheritance_skill_check_text"));
};

class Scene : public Screen<Builder, View> {
    void Load() override { AthleteDevSkillInheritance::LoadCandidates(*this, mBuilder->mInheritance); }

    void Show() override {
        auto& inheritance = *mBuilder->mInheritance;
        auto& source = mBuilder->mInheritorDetail;
        if (auto now = AthleteDevSkillInheritance::CandidateOf(inheritance, source->uniq_id))
            source = now;  // he may have trained
        mView->mInheritor->SetPlayer(source);
        mView->mInheritor->shield().SetTouchable(false);
        ShowDestination(*mView->mDestination, inheritance, PlayerDetailShield::MixMode);
        mView->mSkillCheckBtn->onClick = AthleteDevSkillInheritance::SkillCheck(inheritance);
        int remembered = std::exchange(mBuilder->mSelectedSlotId, -1);
        for (auto& slot : source->ps_skls) {
            AddCell(slot);
            if (slot->slot_idx == remembered && !IsLocked(slot)) SelectSkill(slot);
        }
    }

    void AddCell(const Ref<SSvPlaystyleSkill>& slot) {
        auto skill = GetSkill(IsLocked(slot) ? slot->new_skill_id() : slot->cur_skill_id());
        if (!skill) return;
        auto& cell = *mView->mPrefab.Clone();
        cell.mText->SetText(skill->info);
        cell.mSkill->Set(slot);
        cell.mSkill->SetOnClick({});
        if (!IsLocked(slot)) cell.mSkill->SetOnClick(bind(this, [this, slot] { SelectSkill(slot); }));
    }

    void SelectSkill(const Ref<SSvPlaystyleSkill>& slot) {
        mBuilder->mSelectedSlotId = slot->slot_idx;
        AthleteDevSkillInheritance::Inherit(
            *this, mBuilder->mInheritance, mBuilder->mInheritorDetail, slot->cur_skill_id(), {}, bind(this, &Scene::Close));
    }
};

SCREEN("Prefabs/AthleteDevelopment/skill_inheritance_skill_selection", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillInheritanceSelection
