// Which of his skills a player passes on to the heir.
#include "scenes/development/Inheriting.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "shell/scene/Screen.h"
#include "widgets/Change.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillInheritanceSelection {
namespace {

using namespace HttpRequest;
using AthleteDevSkillInheritance::SkillPanel;

// A player in half the width of the page.
struct NarrowPanel : SkillPanel, OwnLook {
    void Dress() override;
};

// Who gives a skill, and who gets it.
struct GiverAndHeir : Component, OwnLook {
    ELEMENT(NarrowPanel, mGiver);
    ELEMENT(Image, mArrow);
    ELEMENT(NarrowPanel, mHeir);
    void Dress() override;
};

struct SkillListCell : Component {
    ELEMENT(Shared::PlayStyleSkill, mSkill);
    ELEMENT(Label, mText, note);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("skill_inheritance_selection_title"));
    ELEMENT(GiverAndHeir, mPlayers, top);
    ELEMENT(Label, mInheritanceTxt, text("skill_inheritance_inheritance"), top);
    ELEMENT(Label, mSkillListTitleTxt, text("skill_inheritance_skill_list_title"));
    ELEMENT(List<SkillListCell>, mSkillList, text("skill_inheritance_no_skill_warning"), icon("magic"));
    ELEMENT(Button, mSkillCheckBtn, text("skill_inheritance_skill_check_text"));
};

class Scene : public Screen<Builder, View> {
    void Load() override { AthleteDevSkillInheritance::LoadCandidates(*this, mBuilder->mInheritance); }

    void Show() override {
        auto& inheritance = *mBuilder->mInheritance;
        auto& giver = mBuilder->mInheritorDetail;  // he passes a skill on, whatever the name says
        auto newer = AthleteDevSkillInheritance::CandidateOf(inheritance, giver->uniq_id);
        if (newer) giver = newer;  // he may have trained since

        ShowPlayer(*mView->mPlayers->mGiver, giver);
        ShowPlayer(*mView->mPlayers->mHeir, inheritance.mResponse->dst_player_detail);
        mView->mSkillCheckBtn->onClick = AthleteDevSkillInheritance::SkillCheck(inheritance);
        auto slots = giver->ps_skls.where([](auto& slot) { return bool(SkillOf(slot)); });
        mView->mSkillList.Show(slots, bind(this, &Scene::Fill));

        // The skill that was chosen when the user left is chosen again.
        constexpr int kNoSlot = -1;
        int remembered = std::exchange(mBuilder->mSelectedSlotId, kNoSlot);
        for (auto& slot : giver->ps_skls)
            if (slot->slot_idx == remembered && !IsLocked(slot)) SelectSkill(slot);
    }

    static void ShowPlayer(SkillPanel& panel, const PlayerRef& player) {
        panel.SetPlayer(player);
        panel.shield().SetTouchable(false);
    }

    // The skill that he has in this slot, or the one that he could still learn there.
    static Shared::Trait::Skill SkillOf(const Ref<SSvPlaystyleSkill>& slot) {
        return GetSkill(IsLocked(slot) ? slot->new_skill_id() : slot->cur_skill_id());
    }

    void Fill(SkillListCell& cell, SSvPlaystyleSkill& row) {
        Ref<SSvPlaystyleSkill> slot = &row;
        cell.mText->SetText(SkillOf(slot)->info);
        cell.mSkill->Set(slot);

        Callback<> select;  // none for a skill that he could only learn
        if (!IsLocked(slot)) select = bind(this, [this, slot] { SelectSkill(slot); });
        cell.mSkill->SetOnClick(select);
    }

    void SelectSkill(const Ref<SSvPlaystyleSkill>& slot) {
        mBuilder->mSelectedSlotId = slot->slot_idx;
        Callback<> cancelled;  // nothing: the user can choose another skill
        Callback<> refused = bind(this, &Scene::Close);
        AthleteDevSkillInheritance::Inherit(
            *this, mBuilder->mInheritance, mBuilder->mInheritorDetail, slot->cur_skill_id(), cancelled, refused);
    }
};

// ---- Looks

using namespace engine::kit;

void NarrowPanel::Dress() {
    column(plate(node(), kRaised), {.x = 10, .y = 12}, 8);
    room(node(), {.width = 1, .growX = 1, .growY = 0});

    // In a panel as wide as the page, the parts have shares of the line. Here they get sizes of their own.
    for (Node* part : {mShield.node(), mPosDiagram.node(), mPlayStyleIcon.node(), mSkillName.node()})
        part->GetOrAddComponent<LayoutElement>()->SetSpan(0);

    Node& player = row(box(node(), "Player"));
    put(player, mShield, mPosDiagram);
    sized(mShield, 138, 184);
    sized(mPosDiagram, 144, 173);

    Node& style = row(box(node(), "Style"));
    put(style, mPlayStyleIcon, mSkillName);
    sized(mPlayStyleIcon, 52, 52);
    say(mSkillName, 24, kWhite, kLeft);
    sized(mSkillName, 220, 40);
    put(node(), mEmptyPlace);
}

void GiverAndHeir::Dress() {
    constexpr float kArrow = 40;
    row(node(), {}, 4);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    put(node(), mGiver, mArrow, mHeir);
    Shared::Change::PaintArrow(*mArrow.node());
    sized(mArrow, kArrow, kArrow);
}

SCREEN("Prefabs/AthleteDevelopment/skill_inheritance_skill_selection", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillInheritanceSelection
