#include "sandbox/server/rules/Development.h"

#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Squad.h"

using namespace Palvo::HttpRequest;
using PALVO::Server::Define::GameDef;

namespace sandbox {
namespace {

constexpr int kBuffCost = 2000;  // a step
constexpr int kMostMastery = 9;

int levelAfter(int level, int wanted) { return std::clamp(wanted ? wanted : level + 1, level, kMostLevel); }

void charge(Grow::SSvPlayerMultiEnhanceInfo& info, const Common::SSvPlayerSkillBase& step) {
    info.cost_coin += step.cost_coin;
    for (auto& price : step.cost_list) {
        auto* same = info.cost_list.find([&](auto& one) { return one->type == price->type && one->id == price->id; });
        if (same) (*same)->num += price->num;
        else info.cost_list.add(clone(price));
    }
}

}  // namespace

Ref<Grow::SSvPlayerMultiEnhanceInfo> enhancementOf(World& world, const SSvPlayerDetail& player, int level) {
    auto info = New<Grow::SSvPlayerMultiEnhanceInfo>();
    info->spcific_lv = level;
    for (auto& slot : player.ps_skls) {
        int now = slot->lvs[0], after = levelAfter(now, level);
        if (after == now) continue;
        auto better = clone(slot);
        better->ids[1] = slot->ids[0] + after - now;
        for (auto& row : world.master().c3->PlayerSkill)
            if (row->skill_id > slot->ids[0] && row->skill_id <= better->ids[1]) charge(*info, *row);
        info->skill_list.add(better);
    }
    for (auto& slot : player.ps_buffs) {
        int now = slot->pms[0][3], after = levelAfter(now, level);
        if (after == now) continue;
        auto better = clone(slot);
        better->pms[1] = {slot->pms[0][0], after * 1000, after, after};
        info->cost_coin += kBuffCost * (after - now);
        info->buff_list.add(better);
    }
    info->can_multi_enhance = !info->skill_list.empty() || !info->buff_list.empty();
    auto after = clone(Ref(const_cast<SSvPlayerDetail*>(&player)));
    after->ps_m_lv = std::min(player.ps_m_lv + info->can_multi_enhance, kMostMastery);
    evaluate(*after, world.master());
    info->new_playstyle_master_lv = after->ps_m_lv;
    info->new_player_grade_score = after->pl_gr_sc;
    return info;
}

Array<Ref<Grow::SSvPlayerMultiEnhanceInfo>> enhancementsOf(World& world, const SSvPlayerDetail& player) {
    Array<Ref<Grow::SSvPlayerMultiEnhanceInfo>> all(0);
    for (int level = 2; level <= kMostLevel; ++level)
        if (auto info = enhancementOf(world, player, level); info->can_multi_enhance) all.add(info);
    return all;
}

void enhance(World& world, SSvPlayerDetail& player, int level) {
    auto info = enhancementOf(world, player, level);
    if (!info->can_multi_enhance) refuse("DATA_NOT_EXIST", "これ以上強化できません。");
    world.pay(GameDef::PRIZE_TYPE_COIN, 0, info->cost_coin);
    world.pay(info->cost_list);
    for (auto& better : info->skill_list)
        for (auto& slot : player.ps_skls)
            if (slot->slot_idx == better->slot_idx) slot->lvs[0] += better->ids[1] - slot->ids[0], slot->ids[0] = better->ids[1];
    for (auto& better : info->buff_list)
        for (auto& slot : player.ps_buffs)
            if (slot->slot_idx == better->slot_idx) slot->pms[0] = better->pms[1], slot->lvs[0] = better->pms[1][3];
    player.old_ps_m_lv = player.ps_m_lv;
    player.old_pl_gr_sc = player.pl_gr_sc;
    player.ps_m_lv = info->new_playstyle_master_lv;
    evaluate(player, world.master());
    world.did(Deed::EnhancedPlayer);
}

}  // namespace sandbox
