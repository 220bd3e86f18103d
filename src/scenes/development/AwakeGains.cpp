/*
 * Fills the rows that compare a player before and after an awakening. An ordinary awakening, the
 * star challenge and the state with nothing left to awaken each have their own entry, and all of
 * them end in setAll(), which writes the five common rows and hides the sixth. The star challenge
 * builds on the ordinary form and then replaces what differs, so its own changes have to come
 * last.
 */
#include "scenes/development/AwakeGains.h"

#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"

namespace Palvo::Scenes {

using namespace HttpRequest;

static String digits(int number) { return Format::number(int64_t(number)); }

// Writes every common row anew, so nothing remains from an earlier call. An ability has no state
// before, hence its empty first text.
void AwakeGains::setAll(const Gain& level, const String& ability, const Gain& loan, const Gain& skill, const Gain& inheritance) {
    mLvSet->Set(T("awaken_max_lv"), level.before, level.after);
    mCharacteristicSet->Set(T("awaken_characteristic"), "", ability);
    mLoanGainSet->Set(T("awaken_loan_gain"), loan.before, loan.after);
    mSkillGainSet->Set(T("awaken_skill_gain"), skill.before, skill.after);
    mSkillInheritanceSet->Set(T("awaken_skill_inheritance"), inheritance.before, inheritance.after);
    mAbilityLvSet->SetActive(false);  // only the star challenge raises these levels
}

void AwakeGains::Set(const Grow::SSvPlayerAwakeInfo& info, bool isFirst) {
    constexpr int kLevelsMore = 1;  // by which his skills can grow further after each awakening
    // May be null when the awakening brings no ability; the row then says so.
    auto ability = GetAbilityBaseFromId(info.new_ability_id);
    // At the first awakening, loans, skills and inheritance are only just released, so their rows
    // show that word instead of numbers. Later, 1 slot that becomes 2 is shown as "1" and "2". The
    // rows of the level and the ability don't depend on isFirst.
    auto gain = [&](const Gain& later) { return isFirst ? Gain{"", T("awaken_release")} : later; };
    setAll({T("awaken_lv", info.cur_level_max), T("awaken_lv", info.new_level_max)},
        ability ? T("awaken_released_characteristic", ability->name) : T("awaken_no_characteristic_to_release"),
        gain({digits(info.cur_loandeal_slot_num), digits(info.new_loandeal_slot_num)}),
        gain({"", T("awaken_skill_buff_plus_lv", kLevelsMore)}),
        gain({digits(info.cur_skill_inherit_num), digits(info.new_skill_inherit_num)}));
}

void AwakeGains::Set(const EventNurture::SSvEventNurtureAwakeInfo& info) {
    // The text names a level and the highest one. In the star challenge both are the same.
    auto level = [](int number) { return T("awaken_param_up_lv_val", number, number); };

    // Must come first: it hides the row of ability levels and writes a general text for the
    // skills, and the lines below undo both. cur_awake_info has to be there, as it is read without
    // a test.
    Set(*info.cur_awake_info);
    mAbilityLvSet->SetActive(true);
    mAbilityLvSet->Set(T("awaken_param_up_lv"), level(info.cur_param_up_lv), level(info.new_param_up_lv));
    mSkillGainSet->Set(T("awaken_skill_gain"), level(info.cur_skill_lv), level(info.new_skill_lv));
}

// For a player with no awakening left: there is nothing to compare, so the side before stays empty
// in every row.
void AwakeGains::SetMax() {
    Gain most = {"", T("awaken_max")};
    setAll(most, T("awaken_all_released_characteristic"), most, most, most);
}

// ---- Looks

void AwakeGains::Dress() {
    using namespace engine::kit;
    column(plate(node(), kNavy), {}, 0);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
}

}  // namespace Palvo::Scenes
