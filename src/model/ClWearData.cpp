/*
 * Joins one wear's ids with its master row, the effects of its set, its bonus skills and its
 * wearers. The constructors resolve the row first, since the set lookup and the later queries
 * start from ssvWear. From there the bonus id leads to a bonus table, its skills at the current
 * level to skill rows, and those to the buffs for display.
 */
#include "model/ClWearData.h"

#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "model/BaseData.h"
#include "model/ClManagerData.h"
#include "model/ext/Wear.h"

namespace Palvo {

using namespace HttpRequest;

ClWearData::ClWearData(const Array<int64_t>& ids, const Equips& equips, int64_t playerUid) {
    enum { kUniqId, kWearId, kLevel, kBonusId, kCount };  // what stands where in `ids`
    // kCount is 4, so three ids or fewer leave every field at its default, with kNotSet in the
    // numbers.
    if (ids.size() < kCount) return;
    ssvWear = ssv_wear_data(ids[kWearId]);
    FindSetEffect();

    uniqId = ids[kUniqId];
    improveLv = int(ids[kLevel]);
    bonusId = int(ids[kBonusId]);
    // Has to follow improveLv and bonusId: the bonus table is found by the one and the skill rows
    // by the other.
    buffDataList = GetBuffDataList();

    for (auto& equip : equips) {
        if (!equip || equip->wear_uid != uniqId) continue;
        if (!isEquipped) {  // if the server names several players, the first one is shown
            equippedPlayer = equip->player_name;
            equippedPlayerPos = equip->player_pos_id;
        }
        isEquipped = true;
        // The loop goes on after the first wearer, because the player asked for may come later;
        // `|=` keeps a match once it is found.
        isEquippedOwn |= equip->player_uid == playerUid;
    }
}

ClWearData::ClWearData(const Array<int>& ids) : ClWearData(Array<int64_t>(ids.begin(), ids.end())) {}
ClWearData::ClWearData(int wearId) : ClWearData(ssv_wear_data(wearId)) {}

ClWearData::ClWearData(const Ref<Common::SSvWear>& row) : ssvWear(row) {
    if (!row) return;
    FindSetEffect();
    // Level 0 instead of kNotSet makes canImprove true whenever lv_max is above 0. buffDataList is
    // not filled on this path.
    uniqId = improveLv = bonusId = 0;
}

void ClWearData::FindSetEffect() {
    auto group = ssv_wear_group(ssvWear);
    if (!group) return;
    for (int id : group->ability_id) SSvPlayerAbilityBaseList.add(BaseData::PlayerAbility().get(id));
    SSvPlayerSkill = BaseData::PlayerSkill().get(group->skill_id);
}

// With lv_max 5, level 4 can still be improved and level 5 can't.
bool ClWearData::canImprove() const { return ssvWear && improveLv < ssvWear->lv_max; }
bool ClWearData::hasMainEffect() const { return ssvWear && !ssvWear->main_eff_info.empty(); }
bool ClWearData::hasSubEffect() const { return ssvWear && !ssvWear->sub_eff_info.empty(); }

static ClWearData::EffectDirectionType directionOf(int direction) {
    using enum ClWearData::EffectDirectionType;
    return direction > 0 ? Up : direction < 0 ? Down : None;
}

ClWearData::EffectDirectionType ClWearData::mainEffectDirectionType() const {
    return directionOf(ssvWear ? ssvWear->main_eff_direction : 0);
}
ClWearData::EffectDirectionType ClWearData::subEffectDirectionType() const {
    return directionOf(ssvWear ? ssvWear->sub_eff_direction : 0);
}

Array<Ref<Common::SSvWear>> ClWearData::GetWearSetList() const { return same_group_wear_list(ssvWear); }

Ref<Common::SSvWearBonusTable> ClWearData::GetWearBonusTable() const {
    if (!ssvWear) return nullptr;
    auto* table = BaseData::Category3().WearBonusTable.find([&](auto& one) { return one->bonus_id == bonusId; });
    return table ? *table : nullptr;
}

Array<Ref<Common::SSvWearBonusSkill>> ClWearData::GetWearBonusSkillList() const {
    // No gear gives a null array, whereas gear without a matching bonus table gives an empty one.
    if (!ssvWear) return nullptr;
    auto table = GetWearBonusTable();
    return table ? table->skill : Array<Ref<Common::SSvWearBonusSkill>>(0);
}

Array<Ref<Common::SSvPlayerSkillBase>> ClWearData::GetPlayerSkillBaseList() const {
    return ssvWear ? GetWearBonusSkillList().map([&](auto& skill) { return GetPlayerSkillBase(skill, improveLv); }) : nullptr;
}

Array<PlayStyleBuffData> ClWearData::GetBuffDataList() const {
    Array<PlayStyleBuffData> buffs(0);
    for (auto& skill : GetPlayerSkillBaseList()) {
        // Skills without a row are left out, so there may be fewer buffs than bonus skills.
        if (!skill) continue;
        buffs.add({.mType = skill->eff_val11,
            .mValue = skill->eff_val12,
            .mRank = skill->grade,
            .mShowLv = false,
            .mSkillBase = skill});
    }
    return buffs;
}

}  // namespace Palvo
