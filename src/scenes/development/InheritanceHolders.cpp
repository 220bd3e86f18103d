// Who can pass one certain skill on to the heir.
#include "scenes/development/Inheriting.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "widgets/SkillPanel.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillInheritance {
namespace {

using namespace HttpRequest;
using Card = PlayerDetailShield;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("skill_inheritance_inherited_player"));
    ELEMENT(HeirPanel, mDestination, top);
    ELEMENT(Shared::PlayStyleSkill, mSkill, top);
    ELEMENT(Label, mPlayerCountTxt, top, heading);
    ELEMENT(List<Card>, mAthleteList, text("skill_inheritance_no_player_warning"), columns(4), icon("user"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
    ELEMENT(Button, mSkillCheckBtn, text("skill_inheritance_skill_check_text"));
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
};

class Scene : public Screen<Builder, View> {
    static constexpr int kNobody = -1;  // no player has this number

    void Load() override { LoadCandidates(*this, mBuilder->mInheritance); }

    void Show() override {
        auto& inheritance = mBuilder->mInheritance;
        int64_t rememberedId = std::exchange(mBuilder->mSelectedUniqId, kNobody);  // who was chosen when the user left
        PlayerRef remembered = CandidateOf(*inheritance, rememberedId);
        if (remembered) FollowSkillOf(*remembered);

        mView->mSkill->SetSkill(mBuilder->mSkillId);
        mView->mSkillCheckBtn->onClick = SkillCheck(*inheritance);
        mView->mSwitchBtn->onClick = bind(this, [this] {
            mList->InfoChangeClick(
                {Card::PlayerImg, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics, Card::NationalFlag});
        });

        mBuilder->mPlace->mDispMode = Card::PlayerImg;  // each visit begins with the pictures
        mList = New<AthleteList>(mView->mAthleteList, mView->mContextMenu,
            AthleteList::Parts{mView->mPlayerCountTxt.get(), mView->mSortBtn.get(), mView->mDestination.get()}, inheritance,
            mBuilder->mPlace);
        mList->mDecisionClick = bind(this, &Scene::Ask);
        mList->Setup(SelectFromSkill(
            inheritance->mResponse->src_player_detail_list, mBuilder->mSkillId, GetSkill(mBuilder->mSkillId)->level));
        if (remembered && mList->CanDecide(remembered)) Ask(remembered);
    }

    // Each level of a skill has an id of its own, and the user may have raised the holder's meanwhile.
    void FollowSkillOf(const SSvPlayerDetail& holder) {
        int group = GetSkill(mBuilder->mSkillId)->group_id;
        for (auto& slot : holder.ps_skls)
            if (auto skill = GetSkill(slot->cur_skill_id()); skill && skill->group_id == group) {
                mBuilder->mSkillId = skill->skill_id;
                return;
            }
    }

    void Ask(const PlayerRef& holder) {
        mBuilder->mSelectedUniqId = holder->uniq_id;

        // The choice is forgotten when the user says no, and when the server refuses.
        Callback<> forget = bind(this, [this] { mBuilder->mSelectedUniqId = kNobody; });
        Inherit(*this, mBuilder->mInheritance, holder, mBuilder->mSkillId, forget, forget);
    }

    Ref<AthleteList> mList;
};

SCREEN("Prefabs/AthleteDevelopment/skill_inheritance_player_selection", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
