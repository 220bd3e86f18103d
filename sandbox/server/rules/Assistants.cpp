#include "sandbox/server/rules/Assistants.h"

#include "evaluation/Team.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

namespace {

// What an assistant adds to the parameters of his pupils, for each of his stars and each of his levels.
constexpr int kPerStar = 5, kPerLevel = 10;

// Empty for a coach who has no combo.
SSvFormationComboBase comboOf(const SSvHeadcoachBase& coach, const Master& master) {
    int id = coach.formation_combo_list.get(0);
    return id ? rowOf(master.c2->FormationCombo, &SSvFormationComboBase::combo_id, id) : SSvFormationComboBase();
}

// The places in the coach's combo that suit this player, which makes him a pupil.
Array<int> placesOf(const SSvPlayerDetail& player, const SSvHeadcoachBase& coach, const Master& master) {
    Array<int> places(0);
    auto combo = comboOf(coach, master);
    if (player.tact_attr != coach.tactics_list[0]->id || combo.need_player_list.empty()) return places;
    auto* style = master.c3->PlayerPlaystyle.find([&](auto& row) { return row->playstyle_id == player.ps_id; });

    Ref<SSvFormationBase> formation;  // none when any will do: such a combo asks for a goalkeeper only
    if (int needed = combo.need_formation_type)
        formation = &rowOf(master.c2->Formation, &SSvFormationBase::formation_type, needed);

    for (auto& need : combo.need_player_list)
        if (style && need->ps_group_id == (*style)->group_id && ExtPosIdx2PosDetailId(need->pos_idx, formation) == player.pd_id)
            places.add(need->pos_idx);
    return places;
}

// Describes all assistants anew before each call, since their levels and the squad change in many places.
void catchUp(World& world) {
    Career& career = world.career();
    for (auto& coach : career.headcoaches) {
        describeAssistant(*coach, world.master(), career.players);
        for (auto& deck : career.decks) {
            if (deck->hc_id == coach->id) deck->hc_assistant = coach->assistant;
            if (deck->ac_id == coach->id) deck->ac_assistant = coach->assistant;
        }
    }
}

}  // namespace

void checkAssistant(const Master& master, int managerId, int assistantId) {
    auto& manager = master.headcoach(managerId);
    auto& assistant = master.headcoach(assistantId);
    if (managerId == assistantId) refuse("ASSISTANTCOACH_SAME_HEADCOAH", "監督はアシスタントを兼任できません。");
    if (assistant.rarity > manager.rarity) refuse("ASSISTANTCOACH_INVALID_RARITY", "監督より星の多いアシスタントは選べません。");
    if (comboOf(assistant, master).need_tactics_id != comboOf(manager, master).need_tactics_id)
        refuse("ASSISTANTCOACH_INVALID_TACTICS", "監督と戦術の違うアシスタントは選べません。");
}

void describeAssistant(SSvHeadcoach& coach, const Master& master, const Array<Ref<SSvPlayerDetail>>& squad) {
    auto& row = master.headcoach(coach.id);
    SSvAssistantDetail& assistant = *coach.assistant;
    assistant.buff_val = row.rarity * kPerStar + assistant.ac_lv * kPerLevel;
    assistant.ac_eff_info = "得意戦術、ポジション、プレースタイルが合う教え子の能力を上げる。";
    assistant.belong_list = Array<int>(0);
    for (auto& player : squad)
        for (int place : placesOf(*player, row, master))
            if (!assistant.belong_list.contains(place)) assistant.belong_list.add(place);
}

AcBuffs assistantBuffs(const SSvTeamDeckData& deck, const SSvPlayerDetail& player, const Master& master) {
    AcBuffs buffs;
    if (!deck.ac_id || !deck.ac_assistant) return buffs;
    auto& coach = master.headcoach(deck.ac_id);
    if (placesOf(player, coach, master).empty()) return buffs;
    auto combo = comboOf(coach, master);
    for (auto& effect : combo.effect_list)
        if (effect->type == kParameterUp) buffs[size_t(GetParamTypeIndex(effect->id))] = deck.ac_assistant->buff_val;
    return buffs;
}

FEATURE(.catchUp = catchUp)

}  // namespace sandbox
