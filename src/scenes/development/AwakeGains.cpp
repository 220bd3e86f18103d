#include "scenes/development/AwakeGains.h"

#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "engine/T.h"
#include "model/ext/Lookups.h"

namespace Palvo::Scenes {

using namespace HttpRequest;

// Only what rises stands out.
static String fromTo(const String& before, const String& after) {
    return before == after ? Format::text("{0} → {0}", before) : T("awaken_from_to", before, after);
}
static String fromTo(int before, int after) { return fromTo(Format::number(int64_t(before)), Format::number(int64_t(after))); }

void AwakeGains::setAll(
    const String& level, const String& ability, const String& loan, const String& skill, const String& inheritance) {
    mLvSet->UpdateView(T("awaken_max_lv"), level);
    mCharacteristicSet->UpdateView(T("awaken_characteristic"), ability);
    mLoanGainSet->UpdateView(T("awaken_loan_gain"), loan);
    mSkillGainSet->UpdateView(T("awaken_skill_gain"), skill);
    mSkillInheritanceSet->UpdateView(T("awaken_skill_inheritance"), inheritance);
    mAbilityLvSet->SetActive(false);
}

void AwakeGains::Set(const Grow::SSvPlayerAwakeInfo& info, bool isFirst) {
    auto ability = GetAbilityBaseFromId(info.new_ability_id);
    auto gain = [&](const String& later) { return isFirst ? T("awaken_release") : later; };
    setAll(fromTo(T("awaken_lv", info.cur_level_max), T("awaken_lv", info.new_level_max)),
        ability ? T("awaken_released_characteristic", ability->name) : T("awaken_no_characteristic_to_release"),
        gain(fromTo(info.cur_loandeal_slot_num, info.new_loandeal_slot_num)), gain(T("awaken_skill_buff_plus_lv", 1)),
        gain(fromTo(info.cur_skill_inherit_num, info.new_skill_inherit_num)));
}

void AwakeGains::Set(const EventNurture::SSvEventNurtureAwakeInfo& info) {
    auto levels = [](int before, int after) {
        return fromTo(T("awaken_param_up_lv_val", before, before), T("awaken_param_up_lv_val", after, after));
    };
    Set(*info.cur_awake_info);
    mAbilityLvSet->SetActive(true);
    mAbilityLvSet->UpdateView(T("awaken_param_up_lv"), levels(info.cur_param_up_lv, info.new_param_up_lv));
    mSkillGainSet->UpdateValue(levels(info.cur_skill_lv, info.new_skill_lv));
}

void AwakeGains::SetMax() {
    String most = T("awaken_max");
    setAll(most, T("awaken_all_released_characteristic"), most, most, most);
}

}  // namespace Palvo::Scenes
