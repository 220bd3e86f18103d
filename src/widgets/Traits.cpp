#include "widgets/Traits.h"

#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Label.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Policy.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"

WIDGET(Palvo::Scenes::Shared::Trait)

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;

void Trait::Write(const String& picture, const String& name, const String& level, const Callback<>& detail) {
    mRankImg->SetActive(!picture.empty());
    if (!picture.empty()) LoadAsync(*mRankImg, picture);
    mName->SetText(name);
    mLv->SetText(level);
    EventListener::Get(node()).mOnClick = detail;
}

void Trait::SetNone() { Write("", T("wear_common_effect_none"), "", {}); }

void Trait::SetCanUnlock(bool can) {
    if (can) mLv->SetText(mLv->text() + " " + T("player_detail_can_unlock"));
}

static String levelOf(int level, int levelMax, bool isNew) {
    String text = Format::number(int64_t(level));
    return T("player_detail_skill_lv", isNew ? Format::text("<color=#0DA7BC><b>{0}</b></color>", text) : text, levelMax);
}

// ---- Abilities

void Trait::Set(const Ref<SSvAbility>& ability) {
    Set(ability->ability_id(), ability->is_unlock() ? 0 : ability->need_awake_level());
}

void Trait::Set(int abilityId, int needAwakeLevel) {
    constexpr int kSubstitute = 9;
    auto row = GetAbilityBaseFromId(abilityId);
    if (!row) return SetNone();
    bool isGeneral = row->view_attr < 1 || row->view_attr == kSubstitute;
    Write(
        isGeneral ? AbName::PlayerDetail::Rank::Ability(row->rank) : AbName::PlayerDetail::Rank::AbilityViewAttr(row->view_attr),
        row->name, needAwakeLevel > 0 ? T("athlete_dev_top_need_awake_level", needAwakeLevel) : "",
        unbound([abilityId, needAwakeLevel] {
            auto window = New<AthleteDevAbilityDetails::Builder>();
            window->mAbilityId = abilityId;
            window->mNeedAwakeLevel = needAwakeLevel;
            window->mIsUnlock = needAwakeLevel == 0;
            window->AddScene();
        }));
}

// One that stands for several has a band of its own.
void Trait::SetManager(const ManagerAbility& ability, int managerId) {
    if (!ability) return SetNone();
    Write(IsEssenceAbility(ability->ability_id) ? AbName::ManagerDetail::Rank::Ability(19) : String(""), ability->name, "",
        unbound([ability, managerId] { Open::Detail(ability, managerId); }));
}

void Trait::SetManagerPolicyAbi(const ManagerAbility& ability, int abilityId) {
    auto row = GetAbilityBaseFromId(abilityId);
    if (!row) return SetNone();
    bool isSecond = ability->val_2 == abilityId;
    Write(AbName::ManagerDetail::Rank::Ability(17), isSecond ? Format::text("<color=#6D3BB8>{0}</color>", row->name) : row->name,
        "", unbound([ability, abilityId] { Open::PolicyDetail(ability, abilityId); }));
}

// ---- Skills

static String bandOf(const Trait::Skill& skill) {
    namespace Rank = AbName::PlayerDetail::Rank;
    return skill->chain_skill_activate_type_1 > 0 ? Rank::ChainSkill(skill->grade) : Rank::Skill(skill->grade);
}

static Callback<> opens(const Ref<AthleteDevSkillDetails::Builder>& window) {
    return unbound([window] { window->AddScene(); });
}

// A slot that is still empty shows what can be learnt there.
template <class Slot>
static Ref<AthleteDevSkillDetails::Builder> windowOf(const Ref<Slot>& slot) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    window->mSkillBase = GetSkill(IsLocked(slot) ? slot->new_skill_id() : slot->cur_skill_id());
    return window;
}

void Trait::Set(const Ref<SSvPlaystyleSkill>& slot) {
    auto window = windowOf(slot);
    if (!window->mSkillBase) return SetNone();
    window->mSkill = slot;
    Write(bandOf(window->mSkillBase), window->mSkillBase->name,
        IsLocked(slot) ? T("athlete_dev_top_lock_text") : levelOf(slot->cur_skill_level(), slot->max_skill_level(), false),
        opens(window));
}

void Trait::Set(const Ref<SSvPlaystyleSkillBreak>& slot) {
    auto window = windowOf(slot);
    if (!window->mSkillBase) return SetNone();
    window->mSkillBreak = slot;
    String level =
        IsLocked(slot) ? T("athlete_dev_top_lock_text") : levelOf(slot->cur_skill_level(), slot->max_skill_level(), false);
    Write(bandOf(window->mSkillBase), window->mSkillBase->name, slot->is_unlock ? level : slot->unlock_info, opens(window));
}

void Trait::InheritanceSet(int skillId) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    auto skill = window->mSkillBase = GetSkill(skillId);
    window->mIsIhs = true;
    if (skill) Write(bandOf(skill), skill->name, T("player_detail_skill_inheritance", skill->level), opens(window));
    else Write("", T("athlete_dev_top_lock_text"), "", {});
}

void Trait::SetRely(const Skill& skill, int level, int levelMax, bool isNew) {
    Write(bandOf(skill), skill->name, levelOf(level, levelMax, isNew), {});
}

// ---- What the play style adds

void Trait::Set(const Ref<SSvPlaystyleBuff>& slot) {
    bool isLocked = IsLocked(slot);
    PlayStyleBuffData buff;
    buff.mType = isLocked ? slot->new_param_type() : slot->cur_param_type();
    buff.mValue = isLocked ? slot->new_param_val() : slot->cur_param_val();
    buff.mRank = isLocked ? slot->new_param_grade() : slot->cur_param_grade();
    buff.mLv = slot->cur_param_level(), buff.mLvMax = slot->max_skill_level();
    buff.mSkillBase = GetSkill(isLocked ? slot->new_skill_id() : slot->cur_skill_id());
    Set(buff);
    if (isLocked) mLv->SetText(T("athlete_dev_top_lock_text"));
}

void Trait::Set(const PlayStyleBuffData& buff) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    window->mBuffData = buff;
    SetRely(buff, false);
    EventListener::Get(node()).mOnClick = opens(window);
}

void Trait::SetRely(const PlayStyleBuffData& buff, bool isNew) {
    String name = buff.mSkillBase ? buff.mSkillBase->name : Palvo::Common::UI::TextFinder::Buff::GetName(buff.mType, buff.mValue);
    Write(AbName::Icon::Buff(buff.mType), name,
        buff.mShowLv ? levelOf(buff.mLv, buff.mLvMax, isNew) : NumberWithSign(buff.mValue), {});
}

}  // namespace Palvo::Scenes::Shared
