// Asks before a skill is inherited, and before it replaces one that the heir has.
#include "model/open/Inheritance.h"

#include "api/Club.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/features/AthleteDevModel.h"
#include "shell/scene/Screen.h"
#include "widgets/Traits.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::SkillConfirmDialog {
namespace {

using namespace HttpRequest;

struct SkillBord : Component {
    ELEMENT(Label, mSkillCaption, heading);
    ELEMENT(Shared::PlayStyleSkill, mSkill);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("skill_inheritance_inherited_player"));
    ELEMENT(PlayerDetailShield, mShield, top, span(.25f));
    ELEMENT(Node, mWords, top, span(.75f));
    ELEMENT(Label, mDetailText, in(mWords), span(1));
    ELEMENT(Label, mConfirmText, in(mWords), span(1));
    ELEMENT(Label, mCautionText, in(mWords), note, span(1));
    ELEMENT(SkillBord[4], mSkillBord);
    ELEMENT(Button, mPositiveBtn);
    ELEMENT(Button, mDenialBtn, wayOut);
};

// One row for each type, in their order.
constexpr struct {
    const char *confirm, *caution, *positive, *denial;
} kForms[] = {
    // InheritanceConfirm
    {"skill_inheritance_select_run", "skill_inheritance_note_caution_text", "skill_inheritance_confirm_go",
        "skill_inheritance_confirm_cancel"},
    // OverWrite
    {"skill_inheritance_overwrite_text", "skill_inheritance_overwrite_caution", "skill_inheritance_overwrite_ok",
        "skill_inheritance_overwrite_cancel"},
    // SkillDetail
    {nullptr, nullptr, "skill_inheritance_skil_detail_ok", "skill_inheritance_overwrite_cancel"},
};

String slotName(int index) {
    if (index < 0) return "";  // an inherited skill has none of these slots
    return index == 0   ? T("skill_inheritance_one_skill")
           : index == 1 ? T("skill_inheritance_two_skill")
                        : T("skill_inheritance_nth_skill", index + 1);
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& form = kForms[int(mBuilder->mType)];
        auto skill = GetSkill(mBuilder->mSkillID);
        mView->mShield->PopulateData(mBuilder->mPlayerDetail, PlayerDetailShield::PlayerImg);
        if (mBuilder->mType == Type::InheritanceConfirm) ShowAllSkills();
        else ShowInherited();

        mView->mDetailText->SetActive(!form.confirm);
        mView->mDetailText->SetText(skill ? skill->info : "");
        mView->mConfirmText->SetActive(form.confirm);
        mView->mCautionText->SetActive(form.confirm);
        if (form.confirm) {
            mView->mConfirmText->SetText(T(form.confirm, "<color=#ff0000>" + slotName(SlotIndex()) + "</color>"));
            mView->mCautionText->SetText(T(form.caution));
        }

        mView->mPositiveBtn->SetText(T(form.positive));
        mView->mPositiveBtn->onClick = bind(this, &Scene::PositiveClick);
        mView->mDenialBtn->SetText(T(form.denial));
        mView->mDenialBtn->onClick = bind(this, &Scene::Close);
    }

    int SlotIndex() const {
        return mBuilder->mPlayerDetail->ps_skls.map([](auto& slot) { return slot->cur_skill_id(); }).indexOf(mBuilder->mSkillID);
    }

    // All that the player has who is to pass one on. That one is marked.
    void ShowAllSkills() {
        FillSlots(mView->mSkillBord, mBuilder->mPlayerDetail->ps_skls,
            bind(this, [this](SkillBord& board, SSvPlaystyleSkill& slot, int i) {
                auto skill = GetSkill(slot.cur_skill_id());
                board.SetActive(bool(skill));
                if (!skill) return;
                board.mSkillCaption->SetText(slotName(i));
                // Not by Set(), after which a tap would open the skill's details over this question.
                board.mSkill->SetRely(skill, slot.cur_skill_level(), slot.max_skill_level());
                board.mSkill->SetChosen(i == SlotIndex());
            }));
    }

    void ShowInherited() {
        FillSlots(mView->mSkillBord, Array<int>{mBuilder->mSkillID}, [](SkillBord& board, int& skillId) {
            board.mSkillCaption->SetActive(false);
            board.mSkill->InheritanceSet(skillId);
            board.mSkill->SetOnClick({});  // or a tap would open its details over this question
        });
    }

    // Who passes a skill on leaves the club. While it could be better, the user is asked whether he wants to raise it first.
    void PositiveClick() {
        if (mBuilder->mType != Type::InheritanceConfirm) return Answer(ClickState::OK);
        auto slot = mBuilder->mPlayerDetail->ps_skls.get(SlotIndex());
        if (!slot) return;
        if (CanStrengthen(slot)) AskAgain<SkillLevelUpConfirmDialog::Builder>();
        else if (IsMax(slot) && IsMaxAwake(mBuilder->mPlayerDetail)) Answer(ClickState::Inheritance);
        else AskAgain<SkillStillLevelUpConfirmDialog::Builder>();  // he can't pay for raising it yet
    }

    // Whether the user can pay for the next level, new_skill_id(). At the highest one, an awakening comes first and is paid for as
    // well; it opens a further level, next_skill_id().
    bool CanStrengthen(const Ref<SSvPlaystyleSkill>& slot) const {
        auto& player = mBuilder->mPlayerDetail;
        int coin = Context::GetCurrentResourceInfo()->coin;
        Prizes items = mBuilder->mModel->Data->item_list.map([](auto& item) { return clone(item); });  // copies, to subtract from
        if (!IsMax(slot)) return CanUnlock(coin, items, GetSkill(slot->new_skill_id()), IsZIzav(player));

        constexpr bool kIncludesPlayStyle = true;
        auto awakening = canBeAwaken(player, coin, items, kIncludesPlayStyle);
        if (!awakening.isPossible) return false;

        // What the awakening takes is gone when the further level is paid for. `mOwned` is one of `items`.
        for (auto& need : awakening.prizeStates) need.mOwned->num -= need.nofItemRequired();
        return CanUnlock(coin - awakening.needCoin, items, GetSkill(slot->next_skill_id()), IsZIzav(player));
    }

    template <class Window>
    void AskAgain() {
        auto window = New<Window>();
        window->mPlayerDetail = mBuilder->mPlayerDetail;
        window->mSkillID = mBuilder->mSkillID;
        window->mDialogClose = bind(this, &Scene::Answer);
        window->AddScene();
    }

    void Answer(ClickState state) {
        CloseWith(kNoResult, unbound([asked = mBuilder, state] {
            asked->mDialogClose(state);
            if (state == ClickState::Strengthen) Strengthen(*asked);
        }));
    }

    static void Strengthen(const Builder& asked) {
        auto hub = New<AthleteDevelopmentTop2pt2::AthleteDevBuilder>();
        hub->mPlayerDetail = asked.mPlayerDetail;
        hub->mUniformSettingGroup = asked.mModel->mUniformSettingGroup;
        hub->mSetDirty4SkillInheritance = asked.mSetDirty4SkillInheritance;
        hub->mDisplayState = AthleteDevelopmentTop2pt2::DisplayState::OnlyPlayStyle;

        // The heir's model has its own list of the user's items: what strengthening uses up has to go from there as well.
        hub->mADev_PlayerDetailUpCb =
            unbound([heir = asked.mModel](AthleteDevModel& source) { heir->Data->item_list = source.Data->item_list; });

        hub->ChangeScene();
    }

    void OnBack2PreviousScene() override { Answer(ClickState::Cancel); }
};

SCREEN("Prefabs/AthleteDevelopment/win_skill_inheritance_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::SkillConfirmDialog
