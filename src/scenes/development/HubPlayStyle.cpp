// The hub's sections on awakening, limit breaks, play style and skills.
#include "scenes/development/HubSections.h"

#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Dialog.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;
using namespace AthleteDevSkillLearning;
using PALVO::Server::Define::GameDef;

bool ShowBuilder::isFullGrowth() const { return mModel && !mModel->mIsOnlyStrengthenPlaystyle; }

// ---- Awakening and limit break

void GrowthStep::Set(const String& label, int count, int max, bool isOpen, const Callback<>& click, const Callback<>& why) {
    mStarList->Set("star", {count, isOpen ? palette::kGold : palette::kFaint}, {max - count, palette::kLine});
    mStepBtn->SetText(label);

    // A button that only tells why the step isn't open looks as if it were off.
    mStepBtn->SetInteractable(isOpen || why);
    mStepBtn->node().GetOrAddComponent<GroupAlpha>()->SetAlpha(!isOpen && why ? .4f : 1);

    mStepBtn->onClick = isOpen ? click : why;
    mNoteTxt->SetActive(false);
}

void ExcelSection::SetContents(const ShowBuilder& shown) {
    if (!shown.mModel || shown.mSceneBuilder->isStarChallenge()) return SetActive(false);
    showAwakening(shown);
    showLimitBreak(shown);
}

void ExcelSection::showAwakening(const ShowBuilder& shown) {
    auto& player = shown.mPlayer;
    auto& menu = *shown.mModel->Data;
    bool becomesCoach = shown.mADev_ManagerEvolveCb && menu.hc_evolve_info && menu.hc_evolve_info->can_hc_evolve == 1;
    bool isEvolutionOpen = menu.is_enable_evolve == 1;
    auto offer = [&](const char* label, bool isOpen, const Callback<>& click, const Callback<>& why = {}) {
        mAwake->Set(T(label), player->aw_lv, player->aw_lv_max, isOpen, click, why);
    };

    constexpr bool kIsOpen = true;
    if (becomesCoach) offer("athlete_dev_top_headcoach_evolve", shown.isFullGrowth(), shown.mADev_ManagerEvolveCb);
    else if (!IsMaxAwake(player)) offer("athlete_dev_top_awake", kIsOpen, shown.mADev_AwakingCb);
    else if (menu.disable_evolve_msg.empty()) offer("athlete_dev_top_evolve", isEvolutionOpen, shown.mADev_EvolveCb);
    else offer("athlete_dev_top_evolve", isEvolutionOpen, shown.mADev_EvolveCb, shown.mADev_EvolveCb);  // tells why he can't

    constexpr bool kIncludesPlayStyle = true;
    bool canEvolve = isEvolutionOpen && ExtCanEvolve(menu.evolve_info);  // he lacks nothing for it
    bool canAwaken = ExtCanBeAwaken(player, shown.mModel->PosCoin(), menu.item_list, !kIncludesPlayStyle);
    mAwake->mBadge->Set(becomesCoach || canEvolve || canAwaken);
    if (mAwake->mBadge->Active()) mAwake->mBadge->SetText(T("common_lvup_badge"));
}

void ExcelSection::showLimitBreak(const ShowBuilder& shown) {
    auto& player = *shown.mPlayer;
    String label = T("athlete_dev_top_limit_break");
    bool isOpen = player.can_lb == 1 && shown.mModel->Data->can_limitbreak == 1 && shown.isFullGrowth();
    mLimitBreak->mBadge->Set(isOpen);
    mLimitBreak->mStarList->SetActive(player.can_lb == 1);
    if (player.can_lb == 1) return mLimitBreak->Set(label, player.lb_cnt, player.lb_max, isOpen, shown.mADev_LimitBreakCb);

    // This player has no limit breaks: the button only says why.
    Callback<> explain = [] { Dialog::ArgumentType13(T("limitbreak_dialog_no_rarity"))->AddScene(); };
    constexpr int kNoStars = 0;
    constexpr bool kIsOpen = true;
    Callback<> noLimitBreak;
    mLimitBreak->Set(label, kNoStars, kNoStars, !kIsOpen, noLimitBreak, explain);
    mLimitBreak->mNoteTxt->SetActive(true);
    mLimitBreak->mNoteTxt->SetText(T("athlete_dev_top_limit_break_norarity"));
}

Node* ExcelSection::GetGuideHighlightRt(int id) {
    return id == GameDef::SKIT_CL_FLAG_GROW_PS_AWAKE ? mAwake->mStepBtn.node() : nullptr;
}

// ---- Abilities; the first one is that of his tactics, and shown with them

void AbilitySection::SetContents(const ShowBuilder& shown) {
    auto& player = *shown.mPlayer;
    for (auto& row : mBtnAbilities) row->node().DestroyNow();
    mBtnAbilities = nullptr;

    auto add = [this] {
        mBtnAbilities.add(mBaseAbilityList.Clone());
        return mBtnAbilities.last();
    };

    constexpr int kOfPolicy = -1;  // stands in place of the awakening that other abilities need
    int placeInPolicy = 0;         // from 1; counts only for abilities that a policy gives him
    for (int i = 1; i < player.abis.size(); ++i) {
        bool isOfPolicy = player.abis[i]->need_awake_level() == kOfPolicy;
        if (isOfPolicy) ++placeInPolicy;
        add()->Set(player.abis[i], placeInPolicy);
    }

    // If the player can become a coach, his last row doesn't show an ability, but leads to this coach.
    if (ExtGetManagerBase(player.hc_id)) {
        auto window = New<AthleteDevAbilityDetails::Builder>();
        window->mManagerData = New<ClManagerData>(player.hc_id, player.hc_assistant);
        if (mBtnAbilities.empty()) add();
        mBtnAbilities.last()->SetManagerEvo(unbound([window] { window->AddScene(); }));
    }

    m0AbilityInd->SetActive(mBtnAbilities.empty());
}

// ---- Skills and buffs

void TabPlayStyle::SetContents(const ShowBuilder& shown) {
    auto& player = shown.mPlayer;
    mOwnSkillCount = player->ps_skls.size();
    mPanelPlayStyle->Set(ExtGetPlayStyle(player->ps_id), player, shown.mSceneBuilder->isStarChallenge());
    mPanelSkill->Set(*player);
    mPanelBuff->Set(player->ps_buffs);
    if (shown.mModel) offerLessons(shown);
    if (shown.isFullGrowth()) offerInheritance(shown);
}

// A tap on what he can learn or improve now opens the lesson. On other rows it still opens the detail.
void TabPlayStyle::offerLessons(const ShowBuilder& shown) {
    using enum AthleteDevModel::WorkState;
    auto offer = [&](Shared::Trait& row, const AthleteDevModel::Work& work, SkillType type, int index) {
        bool canTrain = work.mState == Lock || work.mState == Enhance;  // the slot is empty, or could have a better skill
        if (!canTrain || !work.mNewSkillBase) return;

        Lesson lesson = {type, work.mLocked ? ActType::Unlock : ActType::LvUP, shown.mModel, index};
        row.SetCanUnlock(work.mCanUnlockNew);
        row.SetOnClick(unbound([learn = shown.mADev_SkillUnlockCb, lesson] { learn(lesson); }));
    };

    // A skill that he has from limit breaks stands in the last row.
    auto& skills = shown.mModel->SkillWorks;
    for (int i = 0; i < skills.size(); ++i) {
        if (!skills[i].mPlayStyleSkillBreak) offer(*mPanelSkill->SkillList()[i], skills[i], SkillType::Skill, i);
        else if (shown.isFullGrowth()) offer(*mPanelSkill->SkillList().last(), skills[i], SkillType::Skill, i);
    }

    auto& buffs = shown.mModel->BuffWorks;
    for (int i = 0; i < buffs.size(); ++i) offer(*mPanelBuff->BuffList()[i], buffs[i], SkillType::Buff, i);
}

void TabPlayStyle::offerInheritance(const ShowBuilder& shown) {
    auto& slots = shown.mPlayer->skl_ih_slots;
    for (int i = 0; i < slots.size(); ++i) {
        auto& row = *mPanelSkill->SkillList()[mOwnSkillCount + i];
        Callback<> inherit = unbound([choose = shown.mADev_SkillInheritCb, i] { choose(i); });
        row.InheritanceSet(slots[i], inherit);
        row.SetOnClick(inherit);
    }
}

Node* TabPlayStyle::GetGuideHighlightRt(int id) {
    auto& buffs = mPanelBuff->BuffList();
    auto& skills = mPanelSkill->SkillList();
    if (id == GameDef::SKIT_CL_FLAG_GROW_PS_BUFF) {
        if (!buffs.empty()) return &buffs[0]->node();
        logWarning("能力UP数が0件の為, 強調表示できません. BuffCount:0");
    } else if (id == GameDef::SKIT_CL_FLAG_GROW_PS_SKILL) {
        // The guide means his second skill.
        if (mOwnSkillCount > 1) return &skills[1]->node();
        if (skills.size() > 1) logWarning("2件目が継承スキルの為, 強調表示できません,");
        else logWarning(Format::text("スキル数が2件以上無い為, 強調表示できません. SkillCount:{0}", skills.size()));
    }
    return nullptr;
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
