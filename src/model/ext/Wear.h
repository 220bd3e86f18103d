#pragma once

#include "engine/Array.h"

#include <array>

namespace Palvo {
class ClWearData;
}

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;
struct SSvWearEquip;
namespace Common {
struct SSvPlayerSkillBase;
struct SSvWear;
struct SSvWearBonusSkill;
struct SSvWearGroup;
}  // namespace Common

// Gear: what the master data say of it, what the user owns, and what a player wears.
inline namespace SSvExt {

using WearList = Array<Ref<ClWearData>>;
using WearEquips = Array<Ref<SSvWearEquip>>;
using WearIds = Array<int64_t>;  // unique id, id of the wear, level, id of the bonus
constexpr int kWearParts = 3;

// ---- Master rows

Ref<Common::SSvWear> ssv_wear_data(int64_t wearId);
Ref<Common::SSvWearGroup> ssv_wear_group(const Ref<Common::SSvWear>& wear);
Array<Ref<Common::SSvWear>> same_group_wear_list(const Ref<Common::SSvWear>& wear);  // the set that it belongs to
// What this bonus of a wear does at its level.
Ref<Common::SSvPlayerSkillBase> GetPlayerSkillBase(const Ref<Common::SSvWearBonusSkill>& skill, int improveLv);
Array<Ref<SSvPrize>> GetAccessory_SellPrize(const Ref<ClWearData>& wear);

// ---- Lists as replies bring them: by part, then each wear

int wear_part_index_from_id(int part);
int count_max_from_part_id(const Array<int>& wearCountMax, int part);
// `equips` tells who wears what. What `playerUid` wears is marked as his own.
WearList all_cl_wear_data_list(const Array<Array<WearIds>>& wears, const WearEquips& equips, int64_t playerUid);
WearList parts_cl_wear_data_list(const Array<Array<WearIds>>& wears, int partIndex, const WearEquips& equips);
std::array<WearList, kWearParts> all_parts_cl_wear_data_list(const Array<Array<WearIds>>& wears, const WearEquips& equips);
WearList parts_cl_wear_data_singlelist(const Array<WearIds>& wears);  // of a plain list, such as rewards bring

// ---- On a player

Ref<ClWearData> cl_wear_data_from_part_id(const Ref<SSvPlayerDetail>& card, int part);
std::array<Ref<ClWearData>, kWearParts> GetEquipWears(const Ref<SSvPlayerDetail>& card);  // for utility, head and foot
bool IsEquipWear(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvWear>& wear);     // whether he wears it now
bool IsEquipWearEvenOne(const Ref<SSvPlayerDetail>& card);
// Whether it is for this position; false when it is for none in particular.
bool CheckPosIdx(const Common::SSvWear& wear, int posDetailId);
// Notes in each of these wears that the user is choosing one for this player. CanEquip() tells whether he can wear it; true when
// nobody is noted.
void SetPlayerDetail(const WearList& wears, const Ref<SSvPlayerDetail>& card);
bool CanEquip(const Ref<ClWearData>& wear);

// Whether this wear completes its set on him, worn or not.
bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, const Ref<ClWearData>& wear);
bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvWear>& wear);
bool IsEnableWearSetEffect(const Ref<SSvPlayerDetail>& card);  // whether he wears a complete set
// The set of which he wears at least two pieces, or none. It needn't be complete.
Ref<Common::SSvWearGroup> GetEnableSetEffectWearGroup(const Ref<SSvPlayerDetail>& card);
// Whether what he wears on this part belongs to that set.
bool IsMemberOfEnableWearSetEffect(const Ref<SSvPlayerDetail>& card, int part);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
