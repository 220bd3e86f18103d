#include "sandbox/server/rules/Abilities.h"

#include "evaluation/Abilities.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Nicknames.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

static constexpr int kGranted = -1;  // the `need_awake_level` of an ability that the manager's policy grants

static SSvPlayerAbilityBase& abilityOf(const Master& master, int id) {
    return rowOf(master.c3->PlayerAbility, &SSvPlayerAbilityBase::ability_id, id);
}

bool canEverCount(const SSvPlayerAbilityBase& ability, const SSvPlayerDetail& player) {
    bool isForArea = ability.view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_AREA;
    if (isForArea && player.pos_id == GameDef::POS_ID_GK) return false;  // he stands behind all areas
    bool isForThoseAround = isForArea || ability.view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_COMBINATION_BUFF;
    return !isForThoseAround || ability.tgt_tactics == player.tact_attr;
}

int abilityScoreOf(const SSvPlayerDetail& player, const Master& master) {
    Array<int> ids(0);
    bool hasCountedGranted = false;  // the policy may grant two, of which only the first counts
    for (auto& ability : player.abis) {
        bool isGranted = ability->need_awake_level() == kGranted;
        if (ability->is_unlock() != 1 || (isGranted && hasCountedGranted)) continue;
        ids.add(ability->ability_id());
        if (isGranted) hasCountedGranted = true;
    }

    for (auto& training : player.loan_ress)
        if (training->abi_id) ids.add(training->abi_id);
    if (player.syn_id) ids.addAll(nicknameOf(master, player.syn_id).ability_list);
    if (auto* set = wholeSetOf(player, master)) ids.addAll(set->ability_id);

    int score = 0;
    for (int id : ids) score += AbilityScore(abilityOf(master, id).rank, player.lv);
    return score;
}

// ---- Managers

int gainFromManager(const Master& master, const SSvTeamDeckData& deck, CoachEffect effect) {
    auto ids = master.headcoach(deck.hc_id).ability_list.copy();
    // His essence is an ability that holds several others, which stand in a table of their own.
    for (auto& row : master.c2->HeadcoachAbilityGroup)
        if (row->headcoach_id == deck.hc_id) ids.add(row->headcoach_ability_ability_id);

    int gain = 0;
    for (int id : ids) {
        auto& ability = rowOf(master.c2->HeadcoachAbility, &SSvHeadcoachAbilityBase::ability_id, id);
        if (ability.effect_type == int(effect)) gain += ability.effect_val;
    }
    return gain;
}

static const SSvHeadcoachAbilityBase* policyOf(const SSvHeadcoachBase& manager, const Master& master) {
    for (int id : manager.ability_list) {
        auto& ability = rowOf(master.c2->HeadcoachAbility, &SSvHeadcoachAbilityBase::ability_id, id);
        if (ability.effect_type == GameDef::HEADCOACH_ABILITY_TYPE_POLICY) return &ability;
    }
    return nullptr;
}

static bool isNeededForCombo(const SSvPlayerDetail& card, const SSvTeamDeckData& deck, const Master& master) {
    EvaluationTables tables = tablesOf(master);
    auto& combos = master.headcoach(deck.hc_id).formation_combo_list;

    // Without cards, the combo only has to suit the formation and the tactics, whoever plays.
    auto combo = GetValidFormationCombo(tables, {}, deck.formation_id, deck.tactics_id, combos).combo;
    return combo && combo->need_player_list.find([&](auto& need) {
        bool asksForStyle = need->ps_group_id;  // other places take anybody
        return need->pos_idx == card.pos_idx && asksForStyle && IsFormationComboEffectPlayer(tables, card, *need);
    });
}

void grantPolicy(SSvPlayerDetail& card, const SSvTeamDeckData& deck, const Master& master) {
    auto& manager = master.headcoach(deck.hc_id);
    auto* policy = policyOf(manager, master);
    int ownTactics = manager.tactics_list[0]->id;  // the first in the manager's list are his own
    if (!policy || card.tact_attr != ownTactics) return;

    auto grant = [&](int abilityId) {
        constexpr int kUnlocked = 1;
        auto granted = New<SSvAbility>();
        granted->vals = {abilityId, kUnlocked, kGranted};

        // The last in the list may be no ability, but the place of the coach whom the player can become. It stays the last.
        auto* coach = card.abis.find([](auto& ability) { return ability->ability_id() == kPlaceOfCoach; });
        int place = coach ? int(coach - card.abis.begin()) : card.abis.size();
        card.abis.insert(place, granted);
    };
    grant(policy->val_1);
    if (isNeededForCombo(card, deck, master)) grant(policy->val_2);

    // As in abilityScoreOf(), only the first of them counts.
    int gain = AbilityScore(abilityOf(master, policy->val_1).rank, card.lv);
    card.o_sc += gain;
    card.pl_gr_sc += gain;
}

// ---- Flags

static bool isFlag(const SSvAbility& ability, const Master& master) {
    return ability.is_unlock() == 1 &&
           abilityOf(master, ability.ability_id()).view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CLUB_BUFF;
}

Flags flagsOf(const Array<Ref<SSvPlayerDetail>>& cards, const Master& master) {
    Flags flags(0);
    for (auto& card : cards) {
        auto* ability = card->abis.find([&](auto& one) { return isFlag(*one, master); });
        if (!ability) continue;
        Ref<SSvPlayerAbilityBase> flag = &abilityOf(master, (*ability)->ability_id());
        if (!flags.contains(flag)) flags.add(flag);
    }
    return flags;
}

Ref<SSvClubBuff> clubBuffOf(const Array<Ref<SSvPlayerDetail>>& cards, const Master& master) {
    auto flags = flagsOf(cards, master);
    if (flags.empty()) return nullptr;
    auto buff = New<SSvClubBuff>();
    buff->ability_list = flags.map([](auto& flag) { return flag->ability_id; });
    for (auto& card : cards) {
        bool starts = card->pos_idx <= GameDef::POS_IDX_F_10;
        if (starts) buff->val += GainFromFlags(*card, flags);
    }
    return buff;
}

}  // namespace sandbox
