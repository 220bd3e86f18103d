#include "model/ext/Players.h"

#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterMisc.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Team.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// The first that fits, or none.
template <class Row, class Test>
static Ref<Row> first(const Array<Ref<Row>>& rows, Test test) {
    auto* row = rows.find(test);
    return row ? *row : nullptr;
}

// ---- Play styles

Ref<Common::SSvPlayerPlaystyleBase> ExtGetPlayStyle(const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    return need ? first(BaseData::Category3().PlayerPlaystyle, [&](auto& style) { return style->group_id == need->ps_group_id; })
                : nullptr;
}

String PlayStyleName(const Ref<Common::SSvPlayerPlaystyleBase>& style, bool wasLimitBreak) {
    return !style ? "" : wasLimitBreak ? style->name_break : style->name;
}

String PlayStyleName(const Ref<SSvPlayerDetail>& card) { return PlayStyleName(ExtGetPlayStyle(card), card && card->lb_cnt > 0); }
String PlayStyleName(const Ref<SSvPlayerDetailDisplay>& card) {
    return PlayStyleName(ExtGetPlayStyle(card), card && card->lb_cnt > 0);
}
String PlayStyleGroupName(const Ref<Common::SSvPlayerPlaystyleBase>& style) { return style ? style->group_name : ""; }
String PlayStyleGroupName(const Ref<SSvPlayerDetail>& card) { return PlayStyleGroupName(ExtGetPlayStyle(card)); }
String PlayStyleGroupName(const Ref<SSvPlayerDetailDisplay>& card) { return PlayStyleGroupName(ExtGetPlayStyle(card)); }

int GetBase3_Posid(int playstyleId) {
    auto style = ExtGetPlayStyle(playstyleId);
    return style ? style->pos_id : 0;
}

Ref<Common::SSvPlayerPlaystyleKeymanBase> ExtGetKeymanInfoBase(const Ref<SSvPlayerDetail>& card, int type) {
    auto style = ExtGetPlayStyle(card);
    if (!style) return nullptr;
    // The rows count the types from 1, and the screens from 0.
    return first(BaseData::Category3().PlayerPlaystyleKeyman,
        [&](auto& row) { return row->group_id == style->group_id && row->keyman_type == type + 1; });
}

// ---- Experience

int GetPlayerLevel(int rarity, int exp) {
    auto base = GetPlayerExpBase(rarity);
    int level = 1;
    if (!base) return level;

    for (auto& step : base->level_list) {
        if (step->total_now > exp) break;
        level = step->level;
    }
    return level;
}

Ref<Common::SSvPlayerExp> GetPlayerExp(int rarity, int level) { return GetPlayerExp(GetPlayerExpBase(rarity), level); }

Ref<Common::SSvPlayerExp> GetPlayerExp(const Ref<Common::SSvPlayerExpBase>& base, int level) {
    return base ? first(base->level_list, [&](auto& step) { return step->level == level; }) : nullptr;
}

// ---- Skills

Ref<Common::SSvPlayerSkillBase> GetSkillByGroupIdAndLevel(int groupId, int level) {
    return first(
        BaseData::Category3().PlayerSkill, [&](auto& skill) { return skill->group_id == groupId && skill->level == level; });
}

String GetSkillName(int skillId) {
    if (skillId < 0) return "";  // no skill; one that the master data lack is "Unknown"
    auto skill = GetSkill(skillId);
    return skill ? skill->name : "Unknown";
}

bool GetSkill_Buff_Debuff_Type(int skillId, int target) {
    auto skill = skillId > 0 ? GetSkill(skillId) : nullptr;
    return skill &&
           (skill->eff_tgt1 == target || skill->eff_tgt2 == target || skill->eff_tgt3 == target || skill->eff_tgt4 == target);
}

bool GetSkill_HP_UP(int skillId, int target) {
    auto skill = skillId > 0 ? GetSkill(skillId) : nullptr;

    // The fourth effect isn't asked. This rule was given so, and stays.
    auto givesStamina = [&](int type, int aim) { return type == GameDef::PLAYER_SKILL_EFFECT_TYPE_MTC_HP_UP && aim == target; };
    return skill && (givesStamina(skill->eff_type1, skill->eff_tgt1) || givesStamina(skill->eff_type2, skill->eff_tgt2) ||
                        givesStamina(skill->eff_type3, skill->eff_tgt3));
}

// ---- How players get on together, and how they look

Ref<Common::SSvPlayerCombinationGrade> GetCombinationGrade(float score) {
    Ref<Common::SSvPlayerCombinationGrade> best;
    for (auto& row : BaseData::Category5().PlayerCombinationGrade)
        if (float(row->min_score) <= score && (!best || row->min_score >= best->min_score)) best = row;
    return best;
}

Ref<Common::SSvPlayerCombinationBase> GetCombinationBase(int person, int other) {
    return first(BaseData::Category3().PlayerCombination, [&](auto& row) {
        return (row->group_id_1 == person && row->group_id_2 == other) || (row->group_id_1 == other && row->group_id_2 == person);
    });
}

Array<Ref<Common::SSvGoalPerformanceBase>> ExtGetGoalPerformanceBase(int playerId) {
    Map<int, Ref<Common::SSvGoalPerformanceBase>> found;  // by celebration, so that each comes once
    for (auto& row : BaseData::DuzGoalPerformance())
        if (row->player_id == playerId) found.insert(row->goal_p_id, row);
    return found.values();
}

Array<Ref<Common::SSvNurtureNeedPointBase>> ExtGetNurtureNeedPointBase(int settingId, int paramType) {
    int axis = GetParamRoughType(paramType);  // 0 if it has none; parameters of one axis, such as attack, cost the same
    return BaseData::NurtureNeedPoint().where(
        [&](auto& row) { return axis && row->setting_id == settingId && row->param_type == axis; });
}

Ref<Common::SSvIconFrameBase> GetIconFrameBase(int category, int frameId, int rarity, int country, bool bonusClubTeam) {
    return first(BaseData::Category3().IconFrame, [&](auto& row) {
        // Frame 0 is the usual one, of which each rarity has its own.
        bool isForHim = row->frame_id == frameId && (frameId || row->rarity == rarity);

        // All countries share the frames with a flag. A flag below 0 fits with a country and without.
        bool isForCountry = country ? row->country_flg != 0 : row->country_flg < 1;
        return row->category == category && isForHim && isForCountry && row->club_team_flg == int(bonusClubTeam);
    });
}

// ---- The reply with the player list, which both careers use

int PosCoin(const Ref<Team::TeamPlayerListResponse>& list, bool isZIzavPlayer) {
    return !list ? 0 : isZIzavPlayer ? list->zizav_coin : list->kld_coin;
}

Array<int64_t> KeptPlayers(const Ref<Team::TeamPlayerListResponse>& list) {
    // Only the reply of the second career has unsalable_u_ids.
    return !list ? nullptr : list->unsalable_u_ids ? list->unsalable_u_ids : list->player_uid_list_in_trovex;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
