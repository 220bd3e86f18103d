/*
 * Keeps the offers for one player and works out from them what can be learnt in each of his slots.
 * Once Data has the player, the money and the items, OnResponse() rebuilds SkillWorks and
 * BuffWorks from them, priced in the currency of this player. Those lists are snapshots: they
 * don't follow a change of Data until OnResponse() runs again.
 */
#include "model/features/AthleteDevModel.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Cards.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"

namespace Palvo {

using namespace HttpRequest;

AthleteDevModel::AthleteDevModel(const Player& player, const UniformSettingGroup& uniform,
    const Ref<Grow::TeamPlayerGrowMenuResponse>& reply, bool oldDirtyFlag, bool isOnlyPlaystyle)
    : ReplyModel(reply), mUniformSettingGroup(uniform), mHasChanges(oldDirtyFlag), mIsOnlyStrengthenPlaystyle(isOnlyPlaystyle) {
    Data->player_detail = player;  // the reply may lack him
    OnResponse();
}

void AthleteDevModel::SetResponse(const Ref<wire::Record>& reply) {
    mHasChanges = true;
    if (auto learnt = reply.as<Grow::TeamPlayerSkillUnlockResponse>(); learnt && !GameMode::isMainCareer()) {
        // In the second career, the reply lacks these. What it leaves empty would replace them in Data.
        learnt->awake_info = Data->awake_info;
        learnt->evolve_info = Data->evolve_info;
        learnt->is_enable_evolve = Data->is_enable_evolve;
        learnt->disable_evolve_msg = Data->disable_evolve_msg;
    }

    // After most replies, the screen of the result lets the money in the header run to its new amount. After these two, it
    // changes at once.
    auto limitBreak = reply.as<Grow::TeamPlayerBreakthroughResponse>();
    // Only a breakthrough reply tells this. After the others, the last known value stays.
    if (limitBreak) isLimitBreak = limitBreak->is_limitbreak;
    bool isInheritance = bool(reply.as<Grow::TeamPlayerSkillInheritanceExecResponse>());
    Take(*reply, limitBreak || isInheritance ? Money::AtOnce : Money::Later);
}

void AthleteDevModel::SetResponseDetail(const Player& player) {
    mHasChanges = true;
    Data->player_detail = player;
    // No reply passes through Take() here, so the lists are rebuilt directly, before the observers
    // read them.
    OnResponse();
    NotifyObservers();
}

void AthleteDevModel::OnResponse() {
    SkillWorks = CreateSkillWork(Data->player_detail, PosCoin(), Data->item_list);
    BuffWorks = CreateBuffWork(Data->player_detail, PosCoin(), Data->item_list);
}

// ---- What can be learnt

template <class Slot>
static AthleteDevModel::Work workOf(const Ref<Slot>& slot, bool canImprove = true) {
    using enum AthleteDevModel::WorkState;
    AthleteDevModel::Work work;
    work.mLocked = IsLocked(slot);
    work.mHasNew = slot->cur_skill_id() != slot->new_skill_id();
    // An empty slot is Lock even when it has an offer. A slot with skill 5 and offer 7 is Enhance,
    // but Unlock if `canImprove` is false; mHasNew stays true in both cases.
    work.mState = work.mLocked ? Lock : work.mHasNew && canImprove ? Enhance : Unlock;
    // mCurSkillBase stays null for an empty slot, and mNewSkillBase when nothing new is offered.
    if (!work.mLocked) work.mCurSkillBase = GetSkill(slot->cur_skill_id());
    if (work.mHasNew) work.mNewSkillBase = GetSkill(slot->new_skill_id());
    return work;
}

Array<AthleteDevModel::SkillWork> AthleteDevModel::CreateSkillWork(const Player& player, int posCoin, const Prizes& items) {
    Array<SkillWork> works;
    auto add = [&](SkillWork work, bool isSlotOpen = true) {
        work.mCanUnlockNew = isSlotOpen && CanUnlock(posCoin, items, work.mNewSkillBase, IsZIzav(player));
        works.add(work);
    };
    // The skills of a play style can only be made better once the player has awakened.
    for (auto& slot : player->ps_skls) add({workOf(slot, IsAwaken(player)), slot, nullptr});
    // The slot of the limit break comes after the others. An `is_unlock` of 0 overrides the state
    // from workOf(), and any value but 1 keeps mCanUnlockNew false, however much money there is.
    if (auto& slot = player->ps_skl_lb) {
        SkillWork work{workOf(slot), nullptr, slot};
        if (slot->is_unlock == 0) work.mState = WorkState::LockLmBk;
        add(work, slot->is_unlock == 1);
    }
    return works;
}

Array<AthleteDevModel::BuffWork> AthleteDevModel::CreateBuffWork(const Player& player, int posCoin, const Prizes& items) {
    return player->ps_buffs.map([&](auto& slot) {
        BuffWork work{workOf(slot), slot};
        work.mCanUnlockNew = CanUnlock(posCoin, items, work.mNewSkillBase, IsZIzav(player));
        return work;
    });
}

// mState isn't asked: an empty slot counts too when its skill can be paid. Each skill and buff is
// checked against the full amount of money, so a count of 3 doesn't mean that all three can be
// bought together.
int AthleteDevModel::CalcUnlockableCount() const {
    auto isUnlockable = [](const Work& work) { return work.mHasNew && work.mCanUnlockNew; };
    auto skills = std::count_if(SkillWorks.begin(), SkillWorks.end(), isUnlockable);
    auto buffs = std::count_if(BuffWorks.begin(), BuffWorks.end(), isUnlockable);
    return int(skills + buffs);
}

bool AthleteDevModel::HaveInheritedSkill(int index) const { return Data->player_detail->skl_ih_slots.get(index) > 0; }

// ---- What is offered

int AthleteDevModel::PosCoin() const { return IsZIzav(Data->player_detail) ? Data->zizav_coin : Data->kld_coin; }

bool AthleteDevModel::StoragePlayer() const {
    // Takes the storage types as a range, so each value between the first and the third counts.
    return Data->available_type >= GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1 &&
           Data->available_type <= GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_3;
}

// Type 0 ignores the level. A type other than 0, 1 and 2 leaves `offers` empty and so returns
// none.
Ref<Grow::SSvPlayerMultiEnhanceInfo> AthleteDevModel::GetMultiEnhanceInfo(int enhanceType, int specificLevel) const {
    if (enhanceType == 0) return Data->multi_enhance_info;
    Array<Ref<Grow::SSvPlayerMultiEnhanceInfo>> offers;
    if (enhanceType == 1) offers = Data->spcific_level_enhance_info;
    if (enhanceType == 2) offers = Data->spcific_level_breakthrough_enhance_info;

    // When there are several for a level, the last one counts. When there is none, get(-1) returns none.
    auto fitting = offers.where([&](auto& offer) { return offer->spcific_lv == specificLevel; });
    return fitting.get(fitting.size() - 1);
}

bool AthleteDevModel::CanCustomMultiEnhance() const {
    auto isPossible = [](auto& offer) { return offer->can_multi_enhance == 1; };
    // One possible offer in either list is enough, whatever its level.
    return Data->spcific_level_enhance_info.find(isPossible) || Data->spcific_level_breakthrough_enhance_info.find(isPossible);
}

}  // namespace Palvo
