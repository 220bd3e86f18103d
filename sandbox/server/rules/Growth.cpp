#include "sandbox/server/rules/Growth.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Parameters.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/TransferTraining.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;
using Skill = Common::SSvPlayerSkillBase;

constexpr int kBreakWithAbility = 3;            // the limit break that also brings an ability
constexpr int kGainPerBreak = kParameterScale;  // each parameter rises by one point of 100
enum Lack { kItems = 1, kCoins, kLevel };       // what is missing for an evolution, as the client numbers it

// ---- Limit break

bool canBreak(const SSvPlayerDetail& player) { return player.can_lb && player.lb_cnt < player.lb_max; }

// The skill that his limit breaks have taught him. Before the first one: what suits him best, if possible a new skill.
int skillOfLimitBreak(const Master& master, const SSvPlayerDetail& player) {
    if (player.ps_skl_lb && player.ps_skl_lb->is_unlock) return player.ps_skl_lb->cur_skill_id();
    auto own = skillIdsOf(player, master).map([&](int id) { return master.skill(id).group_id; });
    auto talent = [&](auto& skill) { return player.pms[skill->eff_val11 - 1]->init_m1000(); };
    auto useful = master.c3->PlayerSkill.where(
        [&](auto& skill) { return skill->level == 1 && !skill->no_inheritance && isOfUseTo(player, *skill); });
    useful = useful.sorted([&](auto& a, auto& b) { return talent(a) > talent(b); });
    auto* lacking = useful.find([&](auto& skill) { return !own.contains(skill->group_id); });
    return lacking ? (*lacking)->skill_id : useful.first()->skill_id;
}

// The best ability for his tactics that he doesn't have. It will replace his first one, so it must be better; 0 when none is.
int abilityOfLimitBreak(const Master& master, const SSvPlayerDetail& player) {
    auto& rows = master.c3->PlayerAbility;
    if (player.abis.empty()) return 0;
    int best = 0;
    int rankToBeat = rowOf(rows, &Common::SSvPlayerAbilityBase::ability_id, player.abis[0]->ability_id()).rank;
    for (auto& row : rows) {
        bool hasIt = player.abis.find([&](auto& own) { return own->ability_id() == row->ability_id; });
        bool suitsTactics = !row->view_attr && row->tgt_tactics == player.tact_attr;  // with a view_attr it has another condition
        if (hasIt || !suitsTactics || row->rank <= rankToBeat) continue;
        best = row->ability_id;
        rankToBeat = row->rank;
    }
    return best;
}

// ---- Evolution

// His next evolution; none when he has had the last one.
Ref<Common::SSvPlayerEvolveBase> evolutionOf(const Master& master, const SSvPlayerDetail& player) {
    int type =
        player.d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV ? GameDef::PLAYER_EVOLVE_TYPE_ZIZAV : GameDef::PLAYER_EVOLVE_TYPE_KLD;
    auto* row = master.c3->PlayerEvolve.find([&](auto& one) {
        return one->evolve_type == type && one->base_rarity == player.initial_rarity && one->evolve_cnt == player.evol_cnt + 1;
    });
    return row && player.rarity < GameDef::RARITY_UR ? *row : nullptr;
}

// After a limit break, a player with four stars can't evolve any more.
bool isBarredByLimitBreak(const SSvPlayerDetail& player) { return player.rarity == kLeastRarityToBreak && player.lb_cnt > 0; }

Array<int> lacksOf(World& world, const SSvPlayerDetail& player, const Common::SSvPlayerEvolveBase& row) {
    Array<int> lacks(0);
    auto isOwned = [&](auto& price) {
        return world.career().items.find(
            [&](auto& item) { return item->type == price->type && item->id == price->id && item->num >= price->num; });
    };
    if (row.need_prize_list.where(isOwned).size() < row.need_prize_list.size()) lacks.add(kItems);
    if (world.amount(coinOf(player)) < row.coin) lacks.add(kCoins);
    if (player.lv < player.lv_max) lacks.add(kLevel);
    return lacks;
}

// Level and awakening begin anew, but he keeps all that they have brought.
void rise(SSvPlayerDetail& player, const Master& master, const Common::SSvPlayerEvolveBase& row) {
    auto keepOpen = [](auto& slot) {
        constexpr int kNeededAwakening = 2;  // the place of need_awake_level
        if (slot->is_unlock()) slot->vals[kNeededAwakening] = 0;
    };
    for (auto& ability : player.abis) keepOpen(ability);
    for (auto& training : player.loan_ress) keepOpen(training);

    // What he can do gets better. The types from TACTICS on tell which tactics and positions suit him, and stay as they are.
    constexpr int kInitial = 0;  // the place of init_m1000
    for (auto& parameter : player.pms)
        if (parameter->pm_type < GameDef::PLAYER_PARAM_TYPE_TACTICS)
            parameter->vals[kInitial] += row.buff * kParameterScale * 1000;

    ++player.evol_cnt;
    ++player.rarity;
    player.aw_id = player.rarity;  // the awakenings that go with so many stars
    updateCoachPromise(player);    // with six stars, he may be able to become a coach

    player.aw_lv = player.exp = 0;
    player.lv = 1;
    player.lv_max = highestLevelOf(player.rarity);
    player.can_lb = player.rarity >= kLeastRarityToBreak;
    refreshSlots(player, master);  // works out his new grade as well
}

}  // namespace

void completeStars(SSvPlayerDetail& player) {
    constexpr int kStarsOfTrainee = 3;  // with which he began
    if (player.can_lb || player.rarity < kLeastRarityToBreak) return;
    player.can_lb = 1;
    player.lv_max += kLevelsPerStar * (player.rarity - kStarsOfTrainee);
}

void grantLimitBreak(SSvPlayerDetail& player, const SSvPlayerLimitBreakInfo& gains) {
    player.lb_cnt = gains.breakthrough_level;

    if (!player.ps_skl_lb) player.ps_skl_lb = New<SSvPlaystyleSkillBreak>();
    player.ps_skl_lb->is_unlock = 1;
    player.ps_skl_lb->ids = {gains.skill_id, 0, 0};  // the one that he has; no new one, no next one
    player.ps_skl_lb->lvs = {gains.skill_level, gains.max_skill_level};
    constexpr int kAbilityId = 0;  // the place of ability_id
    if (gains.ability_id) player.abis[0]->vals[kAbilityId] = gains.ability_id;

    ParameterGains all;
    for (int type = 1; type < GameDef::PLAYER_PARAM_TYPE_TACTICS; ++type) all[type] = player.lb_cnt * kGainPerBreak;
    SetBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_LIMIT_BREAK_RESULT, all);
}

void promiseLimitBreak(SSvPlayerDetail& player, const Master& master) {
    if (!canBreak(player) || player.lb_cnt) return;
    int skill = skillOfLimitBreak(master, player);
    player.ps_skl_lb = New<SSvPlaystyleSkillBreak>();
    player.ps_skl_lb->unlock_info = "限界突破で習得";
    player.ps_skl_lb->ids = {0, skill, skill};  // none that he has; the new one, the next one
    player.ps_skl_lb->lvs = {0, 0};
}

bool isMaterialFor(const SSvPlayerDetail& player, const SSvPlayerDetail& material) {
    return material.uniq_id != player.uniq_id && material.g_id == player.g_id && material.rarity >= kLeastRarityToBreak;
}

// An item is for the players of one line, or for all.
bool isMaterialFor(World& world, const SSvPlayerDetail& player, int itemId) {
    auto& item = world.master().item(itemId);
    return item.category == GameDef::ITEM_CATEGORY_PLAYER_BREAKTHROUGH && (item.val1 == 0 || item.val1 == player.pos_id);
}

Ref<SSvPlayerLimitBreakInfo> limitBreakOf(const Master& master, const SSvPlayerDetail& player, int level) {
    auto gains = New<SSvPlayerLimitBreakInfo>();
    gains->breakthrough_level = level;
    if (player.lb_cnt == 0) gains->playstyle_id = player.ps_id;  // the first limit break gives his play style a better name
    gains->skill_id = skillOfLimitBreak(master, player);
    gains->skill_level = master.skill(gains->skill_id).level;
    gains->max_skill_level = std::min(level, kMostLevel);  // each limit break opens one more
    if (player.lb_cnt < kBreakWithAbility && level >= kBreakWithAbility) gains->ability_id = abilityOfLimitBreak(master, player);

    // These levels count from 1, since the screen hides a 0.
    gains->param_up_lv_from = player.lb_cnt + 1;
    gains->param_up_lv_to = level + 1;
    return gains;
}

void breakLimit(World& world, SSvPlayerDetail& player, int64_t materialPlayer, int materialItem) {
    if (!canBreak(player)) refuse("BREAKTHROUGH_TGT_MAX_BREAKTHROUGH_LEVEL", "これ以上限界突破できません。");

    bool isOneMaterial = !materialItem || !materialPlayer;
    auto fits = [&] {
        if (materialItem) return isMaterialFor(world, player, materialItem);
        return isMaterialFor(player, playerAnywhere(world, materialPlayer));
    };
    if (!isOneMaterial || !fits()) refuse("BREAKTHROUGH_MATERIAL_DIFF_GROUP_ID", "この素材は使えません。");

    int levels = materialItem ? 1 : levelsOfMaterial(playerAnywhere(world, materialPlayer).lb_cnt);
    if (materialItem) world.pay(GameDef::PRIZE_TYPE_ITEM, materialItem, 1);
    else useUp(world, materialPlayer);

    int reached = std::min(player.lb_cnt + levels, player.lb_max);
    grantLimitBreak(player, *limitBreakOf(world.master(), player, reached));
    updateWorth(world, player);
    world.did(Deed::BrokeLimit);
}

void evolve(World& world, SSvPlayerDetail& player) {
    auto row = evolutionOf(world.master(), player);
    if (!row || isBarredByLimitBreak(player) || player.lv < player.lv_max || player.is_loan)
        refuse("TEAM_PLAYER_ERROR", "進化の条件を満たしていません。");
    world.pay(coinOf(player), 0, row->coin);
    world.pay(row->need_prize_list);
    rise(player, world.master(), *row);
    updateWorth(world, player);
    world.did(Deed::EvolvedPlayer);
}

static bool hasMaterialFor(World& world, const SSvPlayerDetail& player) {
    const Career& career = world.career();
    auto isMaterial = [&](auto& other) { return isMaterialFor(player, *other); };
    auto isItem = [&](auto& item) {
        return item->type == GameDef::PRIZE_TYPE_ITEM && item->num > 0 && isMaterialFor(world, player, item->id);
    };
    return career.players.find(isMaterial) || career.items.find(isItem) ||
           career.storages.find([&](auto& storage) { return storage->players.find(isMaterial) != nullptr; });
}

void showLargeSteps(World& world, SSvPlayerDetail& player, TeamPlayerGrowMenuResponse& menu) {
    menu.can_limitbreak = canBreak(player) && hasMaterialFor(world, player);
    menu.is_transfer_slot_max = !hasFreeSlot(world);

    auto row = evolutionOf(world.master(), player);
    menu.is_enable_evolve = row && player.aw_lv >= player.aw_lv_max;  // until then, the hub offers him awakenings
    menu.disable_evolve_msg = "";
    if (!row) return;

    if (isBarredByLimitBreak(player)) menu.disable_evolve_msg = "限界突破した★4選手は進化できません。";
    if (player.is_loan) menu.disable_evolve_msg = "留学中の選手です。";

    auto after = clone(Ref(&player));
    rise(*after, world.master(), *row);

    auto info = New<SSvPlayerEvolveInfo>();
    menu.evolve_info = info;
    info->base_rarity = player.initial_rarity;
    info->cur_rarity = player.rarity;
    info->cur_grade = player.pl_gr;
    info->cur_player_score = player.pl_gr_sc;
    info->cur_level = player.lv;

    info->new_rarity = after->rarity;
    info->new_grade = after->pl_gr;
    info->new_player_score = after->pl_gr_sc;
    info->new_level = after->lv;

    info->lack_type_list = lacksOf(world, player, *row);
}

}  // namespace sandbox
