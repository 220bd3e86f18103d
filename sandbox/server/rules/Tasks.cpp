#include "sandbox/server/rules/Tasks.h"

#include "api/SecondMode.h"
#include "engine/Format.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/SecondCareer.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

enum Status { NotEarned = 2, Earned, Received };

constexpr struct {
    const char* name;
    bool (*isDone)(int scored, int lost, bool hasWon);
    int type, id, num;  // the reward for so many tasks
} kTasks[] = {
    {"試合に勝つ", [](int, int, bool hasWon) { return hasWon; }, GameDef::PRIZE_TYPE_ZIZAV_COIN, 0, 20000},
    {"2得点以上する", [](int scored, int, bool) { return scored >= 2; }, GameDef::PRIZE_TYPE_ITEM, 10010001, 3},
    {"無失点に抑える", [](int, int lost, bool) { return lost == 0; }, GameDef::PRIZE_TYPE_CP, 0, 10},
};
constexpr int kTasksOfClub = int(std::size(kTasks));
constexpr int kMedalsForSlots[kRentalSlots] = {0, 5, 15, 30, 45, 60};

ClubTasks& tasksOf(World& world, int club) {
    auto& clubs = world.ofAccount<SavedTasks>().clubs;
    if (auto* found = clubs.find([&](auto& one) { return one->team_id == club; })) return **found;
    clubs.add(New<ClubTasks>());
    clubs.last()->team_id = club;
    return *clubs.last();
}

int rewardsWaiting(const ClubTasks& tasks) { return tasks.cleared.size() - tasks.received.size(); }
bool canClaim(World& world, int slot) { return !isSlotOpen(world, slot) && medalsOf(world) >= medalsForSlot(slot); }

Ref<SSvZMMatchMissionInfo> describe(World& world, int club, const Array<int>& justCleared = {}) {
    const ClubTasks& tasks = tasksOf(world, club);
    auto& row = rowOf(world.master().c1->ClubTeam, &Common::SSvClubTeamBase::club_team, club);
    auto info = New<SSvZMMatchMissionInfo>();
    info->division = tierOf(world, club);
    info->name = row.name;
    info->team_id = club;
    info->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    info->emblem_country_id = row.emblem;
    for (int i = 0; i < kTasksOfClub; ++i) {
        auto task = New<SSvZMMatchMisison>();
        task->name = kTasks[i].name;
        task->clear_flg = tasks.cleared.contains(i);
        task->new_flg = justCleared.contains(i);
        info->mission_list.add(task);
        auto reward = New<SSvZMission>();
        reward->idx = i + 1;
        reward->status = tasks.received.contains(i + 1) ? Received : i < tasks.cleared.size() ? Earned : NotEarned;
        reward->prize_list = {prizeOf(kTasks[i].type, kTasks[i].id, kTasks[i].num)};
        info->prize_list.add(reward);
    }
    return info;
}

int clubOf(World& world, const Fixture& fixture) {
    return rowOf(world.master().c1->ClubTeam, &Common::SSvClubTeamBase::emblem, fixture.rival->club->emblem_id).club_team;
}

void addBadges(World& world, Badges& badges) {
    if (world.mode() != Mode::Second) return;
    int rewards = 0, unlocks = 0;
    for (auto& tasks : world.ofAccount<SavedTasks>().clubs) rewards += rewardsWaiting(*tasks);
    for (int slot = 1; slot <= kRentalSlots; ++slot) unlocks += canClaim(world, slot);
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_MISSION, rewards + unlocks));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_MATCH, rewards));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_UNLOCK, unlocks));
}

}  // namespace

void showTasksAgainst(World& world, const Fixture& fixture, wire::Record& menu) {
    if (world.mode() != Mode::Second) return;
    TaskView view;
    view.mission = describe(world, clubOf(world, fixture));
    copySameFields(view, menu);
}

void countTasks(World& world, const Fixture& fixture, Played& played) {
    if (world.mode() != Mode::Second) return;
    ClubTasks& tasks = tasksOf(world, clubOf(world, fixture));
    bool hasWon = played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN;
    Array<int> cleared(0);
    for (int i = 0; i < kTasksOfClub; ++i)
        if (!tasks.cleared.contains(i) &&
            kTasks[i].isDone(played.match.goals[played.own], played.match.goals[1 - played.own], hasWon))
            cleared.add(i);
    tasks.cleared.addAll(cleared);
    auto view = New<TaskView>();
    view->mission = describe(world, tasks.team_id, cleared);
    view->kld_exp_up = kRentalExpUp;
    played.more.add(view);
}

int medalsOf(World& world) {
    int medals = 0;
    for (auto& tasks : world.ofAccount<SavedTasks>().clubs) medals += tasks->cleared.size();
    return medals;
}

int medalsForSlot(int slot) { return kMedalsForSlots[slot - 1]; }
bool isSlotOpen(World& world, int slot) { return slot == 1 || world.ofAccount<SavedTasks>().unlocked.contains(slot); }

void showTasks(World& world, wire::Record& reply) {
    ZIzavHome::ZIzavUnlockResponse all;
    all.resource = world.resource();
    all.comp_task_total_num = medalsOf(world);
    all.menu_badge_list = badges(world);
    for (int tier = 1; tier <= kTiers; ++tier)
        for (auto& rival : rivalsOfTier(world, tier)) {
            int club = rival->standing->npc_team_id;
            all.match_mission_list.add(describe(world, club));
            all.task_total_num_max += kTasksOfClub;
            all.match_mission_badge_list.add(New<SSvZMMatchMissionBadge>());
            all.match_mission_badge_list.last()->team_id = club;
            all.match_mission_badge_list.last()->info = badge(0, rewardsWaiting(tasksOf(world, club)))->info;
        }
    for (int slot = 2; slot <= kRentalSlots; ++slot) {
        auto unlock = New<SSvZMUnlockMission>();
        unlock->idx = slot;
        unlock->unlock_info = Format::text("レンタル枠{0}を開放", slot);
        unlock->cond_cur_val = all.comp_task_total_num;
        unlock->cond_max_val = medalsForSlot(slot);
        unlock->is_clear = unlock->cond_cur_val >= unlock->cond_max_val;
        unlock->is_already_unlock = isSlotOpen(world, slot);
        unlock->is_enable_unlock = canClaim(world, slot);
        all.total_mission_list.add(unlock);
    }
    copySameFields(all, reply);
}

void receiveTaskReward(World& world, int club, int idx) {
    auto info = describe(world, club);
    auto& reward = rowOf(info->prize_list, &SSvZMission::idx, idx);
    if (reward.status != Earned) refuse("DATA_NOT_EXIST", "この報酬は受け取れません。");
    tasksOf(world, club).received.add(idx);
    world.give(reward.prize_list);
}

void claimUnlock(World& world, int idx) {
    if (idx < 1 || idx > kRentalSlots || !canClaim(world, idx)) refuse("DATA_NOT_EXIST", "この報酬は受け取れません。");
    world.ofAccount<SavedTasks>().unlocked.add(idx);
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
