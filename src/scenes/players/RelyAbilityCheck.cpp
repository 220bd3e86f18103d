// What a player would learn if he were trained in one go, and up to which level that shall be.
#include "model/open/Players.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"
#include "model/features/AthleteDevModel.h"
#include "scenes/players/Growth.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "ui/PressAndHold.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::Rely::AbilityCheck {
namespace {

using namespace HttpRequest;
using Offer = Ref<Grow::SSvPlayerMultiEnhanceInfo>;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTitleTxt, text("rely_ability_check_confirm"));
    ELEMENT(ResultAbilityLearning, mBeforeAfter, top);

    ELEMENT(Node, mLevelSetting, top);  // up to which level
    ELEMENT(Button, mButtonLevelMinus, text("custom_rely_minus"), in(mLevelSetting), span(.2f));
    ELEMENT(Label, mTxtLevel, in(mLevelSetting), span(.6f));
    ELEMENT(Button, mButtonLevelPlus, text("custom_rely_plus"), in(mLevelSetting), span(.2f));
    ELEMENT(ToggleNoReactIsOn, mCheckBox_LimitbreakSkill, text("custom_rely_lv_tips"), in(mLevelSetting), entry);

    ELEMENT(Label, mSkillTitleTxt, text("common_skill"));
    ELEMENT(Shared::PlayStyleSkill[6], mSkills);
    ELEMENT(Label, mBuffTitleTxt, text("common_buff"));
    ELEMENT(Shared::PlayStyleBuff[8], mBuffs);
    ELEMENT(Button, mNextBtn, text("common_next"));
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // At first, limit breaks are only included if nothing is offered without them.
        mIsBreak = !isOffered(kWithoutBreaks) && isOffered(kWithBreaks);
        mView->mLevelSetting->SetActive(mBuilder->mUseCustomSetting);
        mView->mCheckBox_LimitbreakSkill->SetOnClick(bind(this, &Scene::SwitchBreak));
        mView->mCheckBox_LimitbreakSkill->FakeInteractable(areBothOffered());  // when it looks off, a tap says why
        auto* holder = mView->node().AddComponent<PressAndHold>();
        holder->Repeat(*mView->mButtonLevelMinus, bind(this, [this] { SetLevel(mLevel - 1); }));
        holder->Repeat(*mView->mButtonLevelPlus, bind(this, [this] { SetLevel(mLevel + 1); }));
        mView->mNextBtn->onClick = bind(this, &Scene::OpenResourceCheck);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        SetLevel(0);  // a user who can choose the level begins with the lowest one on offer
    }

    // ---- The level, where the user chooses it

    static constexpr bool kWithBreaks = true, kWithoutBreaks = false;
    Array<Offer> offersFor(bool isBreak) const {
        auto& data = *mBuilder->mModel->Data;
        return isBreak ? data.spcific_level_breakthrough_enhance_info : data.spcific_level_enhance_info;
    }
    bool isOffered(bool isBreak) const {
        return offersFor(isBreak).find([](auto& offer) { return offer->can_multi_enhance == 1; });
    }
    bool areBothOffered() const { return isOffered(kWithoutBreaks) && isOffered(kWithBreaks); }

    // As GetMultiEnhanceInfo() and the server know it.
    int enhanceType() const {
        constexpr int kUsual = 0, kToLevel = 1, kToLevelWithBreaks = 2;
        if (!mBuilder->mUseCustomSetting) return kUsual;
        return mIsBreak ? kToLevelWithBreaks : kToLevel;
    }

    void SwitchBreak() {
        if (!areBothOffered()) return QuickDialog(T("custom_rely_window_checkbox_disable"));
        mIsBreak = !mIsBreak;
        SetLevel(mLevel);
    }

    void SetLevel(int level) {
        auto levels = offersFor(mIsBreak).map([](auto& offer) { return offer->spcific_lv; }).sorted();
        bool canChoose = mBuilder->mUseCustomSetting && !levels.empty();
        mLevel = canChoose ? std::clamp(level, levels.first(), levels.last()) : kNoLevel;
        mView->mTxtLevel->SetText(T("custom_rely_lv").replace("[num]", Format::number(int64_t(mLevel))));
        mView->mButtonLevelMinus->SetInteractable(!levels.empty() && mLevel > levels.first());
        mView->mButtonLevelPlus->SetInteractable(!levels.empty() && mLevel < levels.last());
        mView->mCheckBox_LimitbreakSkill->SetIsOnWithoutNotify(mIsBreak);
        ShowOffer(mBuilder->mModel->GetMultiEnhanceInfo(enhanceType(), mLevel));
    }

    // ---- What comes of it

    void ShowOffer(const Offer& offer) {
        auto& player = *mBuilder->mModel->Data->player_detail;
        ResultAbilityLearning::Values now = {player.pl_gr_sc, player.ps_m_lv};
        ResultAbilityLearning::Values after = now;
        Array<Ref<SSvPlaystyleSkill>> skills;
        Array<Ref<SSvPlaystyleBuff>> buffs;
        if (offer) {
            after = {offer->new_player_grade_score, offer->new_playstyle_master_lv};
            skills = offer->skill_list.where([](auto& slot) { return bool(GetSkill(slot->new_skill_id())); });
            buffs = offer->buff_list;
        }

        mView->mBeforeAfter->Set(now, after);
        mView->mSkillTitleTxt->SetActive(!skills.empty());
        mView->mBuffTitleTxt->SetActive(!buffs.empty());
        FillSlots(mView->mSkills, skills, bind(this, &Scene::FillSkill));
        FillSlots(mView->mBuffs, buffs, bind(this, &Scene::FillBuff));
        mView->mNextBtn->SetInteractable(offer && offer->can_multi_enhance == 1);
    }

    // No skill gets above the level that the user has chosen.
    int limited(int level) const { return mLevel == kNoLevel ? level : std::min(level, mLevel); }

    // Whether the training raises something of this level. If the user doesn't choose a level, it raises all that is offered.
    bool isRaised(int levelNow) const { return mLevel == kNoLevel || levelNow < mLevel; }

    void FillSkill(Shared::PlayStyleSkill& place, SSvPlaystyleSkill& slot) {
        auto skill = GetSkill(slot.new_skill_id());
        place.SetRely(skill, limited(skill->level), slot.max_skill_level(), isRaised(slot.cur_skill_level()));
    }

    void FillBuff(Shared::PlayStyleBuff& place, SSvPlaystyleBuff& slot) {
        place.SetRely({.mType = slot.new_param_type(),
                          .mValue = slot.new_param_val(),
                          .mRank = slot.new_param_grade(),
                          .mLv = limited(slot.new_param_level()),
                          .mLvMax = slot.max_skill_level(),
                          .mSkillBase = GetSkill(slot.new_skill_id())},
            isRaised(slot.cur_param_level()));
    }

    void OpenResourceCheck() {
        auto window = New<ResourceCheck::Builder>();
        window->mModel = mBuilder->mModel;
        window->mEnhanceType = enhanceType();
        window->mSpecificLevel = mLevel;
        window->mClosed = bind(this, &Scene::Close);
        window->AddScene();
    }

    static constexpr int kNoLevel = 0;  // the user doesn't choose one
    int mLevel = kNoLevel;              // up to which the player is trained
    bool mIsBreak = false;              // with the skills of limit breaks
};

SCREEN("Prefabs/AthleteDevelopment/win_enhancement_check")

}  // namespace
}  // namespace Palvo::Scenes::Rely::AbilityCheck
