/*
 * Links the gear in the master data, the lists of owned gear in replies and the gear on a player.
 * Lists from a reply become ClWearData objects, while a player's own `wears` are looked up by part
 * index and give an object only when the master data knows the id. The checks for sets build on
 * these lookups. The state shared between calls is `playerSetEffect` in each wear:
 * SetPlayerDetail() writes it and CanEquip() reads it, so the first has to run before the second
 * can judge for a player.
 */
#include "model/ext/Wear.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// ---- Master rows

Ref<Common::SSvWear> ssv_wear_data(int64_t wearId) {
    // The master table is keyed by int, and a larger id would be cut down to that of another wear:
    // 4294967297 would become 1. Such an id gets no row instead.
    bool canBeId = int64_t(int(wearId)) == wearId;
    return canBeId ? BaseData::Wear().get(int(wearId)) : nullptr;
}

static Ref<Common::SSvWearGroup> groupOf(int groupId) {
    auto* group = BaseData::Category3().WearGroup.find([&](auto& one) { return one->group_id == groupId; });
    return group ? *group : nullptr;
}

Ref<Common::SSvWearGroup> ssv_wear_group(const Ref<Common::SSvWear>& wear) { return wear ? groupOf(wear->group_id) : nullptr; }

Array<Ref<Common::SSvWear>> same_group_wear_list(const Ref<Common::SSvWear>& wear) {
    return wear ? BaseData::Category3().Wear.where([&](auto& one) { return one->group_id == wear->group_id; }) : nullptr;
}

Ref<Common::SSvPlayerSkillBase> GetPlayerSkillBase(const Ref<Common::SSvWearBonusSkill>& skill, int improveLv) {
    // The level is the index as it stands, so level 0 takes the first id.
    return skill ? GetSkill(skill->ids.get(improveLv)) : nullptr;
}

Array<Ref<SSvPrize>> GetAccessory_SellPrize(const Ref<ClWearData>& wear) {
    if (!wear || !wear->ssvWear) return nullptr;
    Array<Ref<SSvPrize>> prizes;
    for (auto& row : BaseData::Category3().WearRarity)
        if (row->rarity == wear->ssvWear->rarity) prizes = row->sell_prize;  // the last row of a rarity counts
    return prizes;
}

// ---- Lists as replies bring them

int wear_part_index_from_id(int part) {
    switch (part) {
        case GameDef::WEAR_PART_HEAD: return GameDef::WEAR_PART_INDEX_HEAD;
        case GameDef::WEAR_PART_FOOT: return GameDef::WEAR_PART_INDEX_FOOT;
        default: return GameDef::WEAR_PART_INDEX_UTILITY;
    }
}

int count_max_from_part_id(const Array<int>& wearCountMax, int part) { return wearCountMax.get(wear_part_index_from_id(part)); }

static void add(WearList& list, const Array<WearIds>& wears, const WearEquips& equips = {}, int64_t playerUid = 0) {
    for (auto& ids : wears) list.add(New<ClWearData>(ids, equips, playerUid));
}

WearList all_cl_wear_data_list(const Array<Array<WearIds>>& wears, const WearEquips& equips, int64_t playerUid) {
    WearList list(0);
    for (auto& part : wears) add(list, part, equips, playerUid);
    return list;
}

WearList parts_cl_wear_data_list(const Array<Array<WearIds>>& wears, int partIndex, const WearEquips& equips) {
    WearList list(0);
    add(list, wears.get(partIndex), equips);
    return list;
}

std::array<WearList, kWearParts> all_parts_cl_wear_data_list(const Array<Array<WearIds>>& wears, const WearEquips& equips) {
    std::array<WearList, kWearParts> lists;
    // Parts beyond kWearParts are dropped, and parts that the reply lacks leave their list as it
    // was created: with two parts, lists[2] isn't filled.
    for (int i = 0; i < std::min(wears.size(), kWearParts); ++i) lists[size_t(i)] = parts_cl_wear_data_list(wears, i, equips);
    return lists;
}

WearList parts_cl_wear_data_singlelist(const Array<WearIds>& wears) {
    WearList list(0);
    add(list, wears);
    return list;
}

// ---- On a player

constexpr int kWearId = 1;  // where WearIds has the id of the wear

Ref<ClWearData> cl_wear_data_from_part_id(const Ref<SSvPlayerDetail>& card, int part) {
    WearIds ids = card ? card->wears.get(wear_part_index_from_id(part)) : nullptr;
    return ssv_wear_data(ids.get(kWearId)) ? New<ClWearData>(ids) : nullptr;
}

std::array<Ref<ClWearData>, kWearParts> GetEquipWears(const Ref<SSvPlayerDetail>& card) {
    return {cl_wear_data_from_part_id(card, GameDef::WEAR_PART_UTILITY), cl_wear_data_from_part_id(card, GameDef::WEAR_PART_HEAD),
        cl_wear_data_from_part_id(card, GameDef::WEAR_PART_FOOT)};
}

bool IsEquipWear(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvWear>& wear) {
    // Compares the id of the wear, not the unique id, so another copy of the same wear counts as
    // worn.
    return card && wear && card->wears.get(wear_part_index_from_id(wear->part)).get(kWearId) == wear->id;
}

bool IsEquipWearEvenOne(const Ref<SSvPlayerDetail>& card) {
    for (auto& wear : GetEquipWears(card))
        if (wear && wear->ssvWear) return true;
    return false;
}

bool CheckPosIdx(const Common::SSvWear& wear, int posDetailId) {
    // The narrowest field that is set decides alone. With `pos_detail` set, `pos_id` and
    // `pos_base` aren't looked at.
    if (wear.pos_detail > 0) return wear.pos_detail == posDetailId;
    if (wear.pos_id > 0) return wear.pos_id == ext_pdId_to_posId(posDetailId);
    switch (posDetailId) {
        case GameDef::POS_DETAIL_GK: return wear.pos_base == GameDef::POS_BASE_GK;
        case GameDef::POS_DETAIL_LSB:
        case GameDef::POS_DETAIL_RSB: return wear.pos_base == GameDef::POS_BASE_SB;
        case GameDef::POS_DETAIL_LMF:
        case GameDef::POS_DETAIL_RMF: return wear.pos_base == GameDef::POS_BASE_SM;
        case GameDef::POS_DETAIL_LWG:
        // Wingers can also wear what is made for forwards, but a centre forward can't wear what is
        // made for wingers.
        case GameDef::POS_DETAIL_RWG: return wear.pos_base == GameDef::POS_BASE_WG || wear.pos_base == GameDef::POS_BASE_FW;
        case GameDef::POS_DETAIL_CF: return wear.pos_base == GameDef::POS_BASE_FW;
        default: return false;  // `pos_base` never stands for centre backs, nor for defensive or attacking midfielders
    }
}

bool CanEquip(const Ref<ClWearData>& wear) {
    if (!wear) return false;
    auto& card = wear->playerSetEffect;  // the player whom SetPlayerDetail() has noted
    if (!card) return true;

    auto& row = wear->ssvWear;
    if (!row) return false;
    // A wear with all three fields at 0 suits every position. CheckPosIdx() would refuse it, so it
    // is asked only when a field is set.
    if ((row->pos_detail || row->pos_id || row->pos_base) && !CheckPosIdx(*row, card->pd_id)) return false;
    auto style = ExtGetPlayStyle(card);
    // Group 0 stands for no demand. For any other group, a player without a play style is refused.
    return row->playstyle_group == 0 || (style && style->group_id == row->playstyle_group);
}

// A null card takes the note away, after which CanEquip() accepts the wear.
void SetPlayerDetail(const WearList& wears, const Ref<SSvPlayerDetail>& card) {
    for (auto& wear : wears)
        if (wear) wear->playerSetEffect = card;
}

bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, const Ref<ClWearData>& wear) {
    if (!card || !wear || !wear->hasSetEffect()) return false;
    // The piece on the same part is skipped, since this wear would take its place. For the head
    // piece of a full set, he must wear the utility and foot pieces, whatever is on his head.
    for (auto& other : wear->GetWearSetList())
        if (other->part != wear->ssvWear->part && !IsEquipWear(card, other)) return false;
    return true;
}

bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvWear>& wear) {
    return card && wear && IsEnableWearSetEffect(card, New<ClWearData>(wear));
}

bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card) {
    // A complete set has a piece for each part, so any of them can be asked.
    return IsEnableWearSetEffect(card, cl_wear_data_from_part_id(card, GameDef::WEAR_PART_UTILITY));
}

Ref<Common::SSvWearGroup> GetEnableSetEffectWearGroup(const Ref<SSvPlayerDetail>& card) {
    auto groupIdOf = [](const Ref<ClWearData>& wear) { return wear && wear->ssvWear ? wear->ssvWear->group_id : 0; };
    auto wears = GetEquipWears(card);
    // Compares the pairs 0-1, 0-2 and 1-2. Of three pieces, only one group can have two, so the
    // first match is the sole one.
    for (int i = 0; i < kWearParts; ++i)
        for (int other = i + 1; other < kWearParts; ++other) {
            int groupId = groupIdOf(wears[size_t(i)]);
            // Parts without gear have group 0. Without the first test, two bare parts would count
            // as a pair.
            if (groupId && groupId == groupIdOf(wears[size_t(other)])) return groupOf(groupId);
        }
    return nullptr;
}

bool IsMemberOfEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, int part) {
    auto group = GetEnableSetEffectWearGroup(card);
    // The third piece may be of another group, so the part is compared with the group found: if
    // head and foot match, utility can still give false.
    auto wear = group ? cl_wear_data_from_part_id(card, part) : nullptr;
    return wear && wear->ssvWear && wear->ssvWear->group_id == group->group_id;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
