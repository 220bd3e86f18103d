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

// The coach's own combo, which is the first in his list. Empty when he has none.
SSvFormationComboBase comboOf(const SSvHeadcoachBase& coach, const Master& master) {
    int id = coach.formation_combo_list.get(0);
    return id ? rowOf(master.c2->FormationCombo, &SSvFormationComboBase::combo_id, id) : SSvFormationComboBase();
}

// The places in the coach's combo that this player would fit. Whoever fits one is the coach's pupil.
Array<int> placesOf(const SSvPlayerDetail& player, const SSvHeadcoachBase& coach, const Master& master) {
    Array<int> places(0);
    auto combo = comboOf(coach, master);
    int ownTactics = coach.tactics_list[0]->id;  // the first in the coach's list are his own
    if (player.tact_attr != ownTactics || combo.need_player_list.empty()) return places;
    auto* style = master.c3->PlayerPlaystyle.find([&](auto& row) { return row->playstyle_id == player.ps_id; });
    if (!style) return places;

    // None if the combo is for any formation. Such a combo asks only for a goalkeeper, whose place is the same in all of them.
    Ref<SSvFormationBase> formation;
    if (int needed = combo.need_formation_type)
        formation = &rowOf(master.c2->Formation, &SSvFormationBase::formation_type, needed);

    for (auto& need : combo.need_player_list) {
        bool isHisPosition = ExtPosIdx2PosDetailId(need->pos_idx, formation) == player.pd_id;
        if (isHisPosition && need->ps_group_id == (*style)->group_id) places.add(need->pos_idx);
    }
    return places;
}

// Describes all assistants anew before each call, since their levels and the squad change in many places.
void catchUp(World& world) {
    Career& career = world.career();
    for (auto& coach : career.headcoaches) {
        describeAssistant(*coach, world.master(), career.players);

        // In an account that has just been loaded, the decks have copies of these descriptions, which would stay as they are.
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
