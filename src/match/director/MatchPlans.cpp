#include "match/director/MatchPlans.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "matchcore/MatchManager_Core.h"

#include <algorithm>

using Palvo::HttpRequest::SMpMatchGamePlan;

namespace {

// The entries come in the order of their steps, so the step of an entry is the last one in the list, or a new one.
template <class Step>
Step& findOrAddStep(std::vector<Step>& steps, int hist_step) {
    if (steps.empty() || steps.back().hist_step != hist_step) steps.push_back({.hist_step = hist_step});
    return steps.back();
}

// The server may send a change twice.
template <class Detail>
void addOnce(std::vector<Detail>& list, const Detail& detail) {
    if (!std::ranges::count(list, detail)) list.push_back(detail);
}

// A place beyond the end is logged. A negative one isn't: it says that nobody is changed.
bool isInRange(const char* name, int index, int count) {
    if (index >= count)
        logWarning("MatchManagerBase::SubstitutionHistStep::AddData : ", name, " index[", index, "] is out of range!\n");
    return index >= 0 && index < count;
}

}  // namespace

MatchPlans::MatchPlans(const Array<Ref<SMpMatchGamePlan>>& entries) {
    std::vector<const SMpMatchGamePlan*> sorted;
    for (auto& entry : entries)
        if (entry && entry->step >= 0 && uint32_t(entry->team_side) < 2) sorted.push_back(entry.get());
    std::ranges::stable_sort(sorted, {}, &SMpMatchGamePlan::step);
    for (const SMpMatchGamePlan* entry : sorted) {
        if (entry->style == KEYMAN_OF || entry->style == KEYMAN_DF) {
            // Of a key player, koutai_in tells the place among the eleven.
            m_res_key_player.push_back({entry->step, MTC_TEAM_SIDE(entry->team_side), entry->style, entry->koutai_in});
        } else {  // a plan, a substitution, or both
            addGamePlan(*entry);
            addSubstitution(*entry);
        }
    }
    markKeepers();
}

void MatchPlans::addGamePlan(const SMpMatchGamePlan& entry) {
    int plan = entry.style;  // 0 when the entry has none
    if (plan > 0) addOnce(findOrAddStep(m_res_game_plan, entry.step).list, {MTC_TEAM_SIDE(entry.team_side), plan});
}

void MatchPlans::addSubstitution(const SMpMatchGamePlan& entry) {
    auto side = MTC_TEAM_SIDE(entry.team_side);
    if (uint32_t(entry.gk_index) < TEAM_DATA::kRegulars)
        findOrAddStep(m_res_substitution, entry.step).gk_ridx_chg[side] = entry.gk_index;
    if (isInRange("koutai_in", entry.koutai_in, TEAM_DATA::kPlayers - TEAM_DATA::kRegulars) &&
        isInRange("koutai_out", entry.koutai_out, TEAM_DATA::kRegulars))
        addOnce(findOrAddStep(m_res_substitution, entry.step).list, {side, entry.koutai_in, entry.koutai_out});
}

// Marks the substitutes who go in goal, so that the scene of their substitution already shows them as keepers. The server names
// the new keeper in the step of the substitution or in the very next one, and only the latter is looked at if it has changes.
// Whoever isn't marked by this becomes the keeper after the scene, by gk_ridx_chg.
void MatchPlans::markKeepers() {
    for (auto step = m_res_substitution.begin(); step != m_res_substitution.end(); ++step) {
        auto next = step + 1;
        bool follows = next != m_res_substitution.end() && next->hist_step == step->hist_step + 1;
        const std::array<int, 2>& keepers = (follows ? next : step)->gk_ridx_chg;
        for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
            auto keeper = std::ranges::find_if(
                step->list, [&](auto& change) { return change.side == side && change.ridx_out == keepers[side]; });
            if (keeper != step->list.end()) keeper->is_special_gk_in = true;
        }
    }
}

std::vector<GamePlanDetail> MatchPlans::execGamePlans(int step, MatchManager_Core& match) {
    std::vector<GamePlanDetail> due;
    for (GamePlanHistStep& plans : m_res_game_plan) {
        if (plans.hist_step > step || plans.is_finish) continue;
        plans.is_finish = true;
        for (const GamePlanDetail& plan : plans.list) {
            match.m_broadcasting.SetGamePlanBroad(plans.hist_step, plan.side, plan.plan_id);
            due.push_back(plan);
        }
    }
    return due;
}

SubstitutionHistStep MatchPlans::dueSubstitutions(int step) const {
    SubstitutionHistStep due{.hist_step = step};
    for (const SubstitutionHistStep& changes : m_res_substitution) {
        if (changes.hist_step > step || changes.is_finish) continue;
        due.list.insert(due.list.end(), changes.list.begin(), changes.list.end());
        for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
            if (changes.gk_ridx_chg[side] >= 0) due.gk_ridx_chg[side] = changes.gk_ridx_chg[side];
    }
    return due;
}

void MatchPlans::execChangePlayers(int step, MatchManager_Core& match) {
    for (SubstitutionHistStep& changes : m_res_substitution) {
        if (changes.hist_step > step || changes.is_finish) continue;
        changes.is_finish = true;

        for (const SubstitutionDetail& change : changes.list) {
            const TEAM_DATA& team = *match.GetTeamData(change.side);
            // Asked before the change, which puts others in these places.
            int in = team.getPidx_Bench(change.bidx_in);
            int out = team.getPidx(change.ridx_out);

            match.ExecChangePlayer(change.side, change.bidx_in, change.ridx_out);
            if (change.is_special_gk_in) match.ExecGKRidxChange(change.side, change.ridx_out);

            match.m_broadcasting.ReqKoutai(changes.hist_step, change.side, in, out);
            // In this place somebody has more stamina than before, but nobody has recovered.
            match.m_broadcasting.BroadcastingDelayRemove(BROAD_CATEGORY_ID::SKILL_BUFF_HP);
        }

        // A field player may go in goal without any substitution. A substitute who did so above just stays there.
        for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
            if (changes.gk_ridx_chg[side] >= 0) match.ExecGKRidxChange(side, changes.gk_ridx_chg[side]);
    }
}

void MatchPlans::execKeyPlayer(int step, MatchManager_Core& match) const {
    for (const KeyPlayerDat& key : m_res_key_player)
        if (key.hist_step == step) match.SetKeyPlayerRidx(key.side, key.key_player_ridx, key.style);
}
