/*
 * Reads a lesson of the star challenge for display, giving the name of its kind and the data of
 * its buff, and decides whether it can replace another lesson.
 */
#include "model/ext/StarChallenge.h"

#include "api/EventNurture.h"
#include "api/MasterPlayer.h"
#include "engine/T.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

using EventNurture::SSvEventNurtureLearnData;

String GetLearnNameFromType(int type) {
    constexpr int kAbility = 1;
    constexpr int kBuff = 3;
    // Any type but 1 and 3 is called a skill, even an unknown one.
    return T(type == kAbility ? "common_ability" : type == kBuff ? "common_buff" : "common_skill");
}
String GetLearnName(const Ref<SSvEventNurtureLearnData>& data) { return GetLearnNameFromType(data->d_type); }

PlayStyleBuffData GetBuffData(const Ref<SSvEventNurtureLearnData>& data) {
    PlayStyleBuffData buff{.mLv = data->lv, .mLvMax = data->lv_max, .mShowLv = false, .mSkillBase = GetSkill(data->d_id)};
    // Without a master row for `d_id`, rank, type and value keep their defaults.
    if (auto& skill = buff.mSkillBase) {
        buff.mRank = skill->grade;
        buff.mType = skill->eff_val11;
        buff.mValue = skill->eff_val12;
    }
    return buff;
}

bool IsEnableOverwrite(const Ref<SSvEventNurtureLearnData>& data, const Ref<SSvEventNurtureLearnData>& other) {
    // Category and index must both match: slot 2 of category 1 isn't slot 2 of category 3.
    return data->overwrite_list.find(
        [&](auto& slot) { return slot->category == other->category && slot->slot_idx == other->slot_idx; });
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
