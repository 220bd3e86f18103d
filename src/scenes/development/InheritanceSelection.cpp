// Which of his skills a player passes on to the heir.
#include "scenes/development/Inheriting.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "scenes/development/Metamorphosis.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillInheritanceSelection {
namespace {

using namespace HttpRequest;

struct SkillListCell : Component {
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mText, note);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("skill_inheritance_selection_title"));
    ELEMENT(Metamorphosis<PlayerDetailShield>, mPlayers, top);  // who gives a skill, and who gets it
    ELEMENT(Label, mInheritanceTxt, text("skill_inheritance_inheritance"), top);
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
        ShowPlayer(*mView->mPlayers->mBefore, *mView->mPlayers->mBeforeTxt, source);
        ShowPlayer(*mView->mPlayers->mAfter, *mView->mPlayers->mAfterTxt, inheritance.mResponse->dst_player_detail);
        mView->mSkillCheckBtn->onClick = AthleteDevSkillInheritance::SkillCheck(inheritance);
        int remembered = std::exchange(mBuilder->mSelectedSlotId, -1);
        for (auto& slot : source->ps_skls) {
            AddCell(slot);
            if (slot->slot_idx == remembered && !IsLocked(slot)) SelectSkill(slot);
        }
    }

    static void ShowPlayer(PlayerDetailShield& card, Label& name, const PlayerRef& player) {
        card.PopulateData(player);
        card.SetTouchable(false);
        name.SetText(player->name);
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
