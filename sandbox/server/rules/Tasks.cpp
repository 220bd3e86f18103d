/*
 * Judges the tasks against a rival's club after each match and turns the cleared ones into rewards
 * and medals. The state is the account's SavedTasks: one ClubTasks for each club met so far, and
 * the rows of kUnlocks that have been claimed. countTasks() writes what was cleared, describe()
 * renders a club's tasks for the menu, the match result and the task list, and receiveTaskReward()
 * and claimUnlock() hand things out. Medals and waiting rewards are stored nowhere but derived
 * from the cleared and received lists, so these lists are all that must be kept right.
 */
#include "sandbox/server/rules/Tasks.h"

#include "api/SecondMode.h"
#include "engine/Format.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Skits.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

enum Status { NotEarned = 2, Earned, Received };  // as in SSvZMission::status

// The tasks against each club. A reward belongs to no single task: the first is for any one that is done, the second for two,
// the third for all three.
constexpr struct {
    // ClubTasks::cleared holds positions in this table, counted from 0. Moving a row would give an
    // account's cleared tasks another meaning.
    const char* name;
    bool (*isDone)(int scored, int lost, bool hasWon);
    int type, id, num;  // the reward
} kTasks[] = {
    {"試合に勝つ", [](int, int, bool hasWon) { return hasWon; }, GameDef::PRIZE_TYPE_ZIZAV_COIN, 0, 20000},
    {"2得点以上を挙げる", [](int scored, int, bool) { return scored >= 2; }, GameDef::PRIZE_TYPE_ITEM, kProofSilver, 2},
    {"無失点に抑える", [](int, int lost, bool) { return lost == 0; }, GameDef::PRIZE_TYPE_CP, 0, 10},
};
constexpr int kTasksOfClub = int(std::size(kTasks));
constexpr int kGuide = 546;

// What medals open: a slot for rentals, or the next level of a building. The medals from all clubs count together.
constexpr int kStadium = 10001, kClubhouse = 20001;
// clang-format off
constexpr struct Unlock {
    // SavedTasks::unlocked keeps idx, so a row's idx must stay the same even if its medals or its
    // place in the table change.
    int idx, medals;
    int slot, building;  // one of them, and 0 for the other
} kUnlocks[] = {
    // idx, medals, slot, building
    { 1,  3, 0, kStadium},
    { 2,  5, 2, 0},
    { 3,  6, 0, kClubhouse},
    { 4,  9, 0, kStadium},
    { 5, 12, 0, kClubhouse},
    { 6, 15, 3, 0},
    { 7, 21, 0, kStadium},
    { 8, 24, 0, kClubhouse},
    { 9, 30, 4, 0},
    {10, 45, 5, 0},
    {11, 60, 6, 0},
};
// clang-format on

const Unlock* unlockOfSlot(int slot) {
    if (slot < 1) return nullptr;  // 0 stands in the rows that open a building
    auto* found = std::ranges::find(kUnlocks, slot, &Unlock::slot);
    return found == std::end(kUnlocks) ? nullptr : found;
}

bool isClaimed(World& world, const Unlock& unlock) { return world.ofAccount<SavedTasks>().unlocked.contains(unlock.idx); }

// Adds an entry the first time a club is asked for, so even showing the tasks makes one. The
// reference is to the object behind the Ref, not to an element of the array.
ClubTasks& tasksOf(World& world, int club) {
    auto& clubs = world.ofAccount<SavedTasks>().clubs;
    if (auto* found = clubs.find([&](auto& one) { return one->team_id == club; })) return **found;
    clubs.add(New<ClubTasks>());
    clubs.last()->team_id = club;
    return *clubs.last();
}

// As many rewards are earned as tasks are cleared: with two cleared and one received, one waits.
// Only the sizes can be compared, as cleared holds task positions from 0 and received holds reward
// numbers from 1.
int rewardsWaiting(const ClubTasks& tasks) { return tasks.cleared.size() - tasks.received.size(); }
// Medals are a threshold and are not spent. With 6 of them the rows for 3, 5 and 6 can all be
// claimed, in any order.
bool canClaim(World& world, const Unlock& unlock) { return !isClaimed(world, unlock) && medalsOf(world) >= unlock.medals; }

// `justCleared` only sets the flags for new tasks. What counts as cleared comes from the saved
// tasks, so a caller must store new ones first.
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
        // Goes by how many tasks are cleared, not by which. If only the third is, the first reward
        // is earned and the other two are not.
        reward->status = i < tasks.cleared.size() ? Earned : NotEarned;
        // Comes after the line above because a received reward also still counts as earned there.
        if (tasks.received.contains(reward->idx)) reward->status = Received;
        reward->prize_list = {prizeOf(kTasks[i].type, kTasks[i].id, kTasks[i].num)};
        info->prize_list.add(reward);
    }
    return info;
}

// The rival's club in the master data, which his crest leads to.
int clubOf(World& world, const Fixture& fixture) {
    // Must lead to the same number as the npc_team_id that showTasks() uses, since both are keys
    // to the same saved tasks.
    return rowOf(world.master().c1->ClubTeam, &Common::SSvClubTeamBase::emblem, fixture.rival->club->emblem_id).club_team;
}

void addBadges(World& world, Badges& badges) {
    if (world.mode() != Mode::Second) return;
    int rewards = 0, unlocks = 0;
    for (auto& tasks : world.ofAccount<SavedTasks>().clubs) rewards += rewardsWaiting(*tasks);
    for (const Unlock& unlock : kUnlocks) unlocks += canClaim(world, unlock);
    // The entry to the missions shows the sum of its two tabs: 2 rewards and 1 unlock make 3 here,
    // then 2 and 1 below.
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_MISSION, rewards + unlocks));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_MATCH, rewards));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_UNLOCK, unlocks));
}

}  // namespace

void showTasksAgainst(World& world, const Fixture& fixture, wire::Record& menu) {
    if (world.mode() != Mode::Second) return;
    TaskView view;
    view.mission = describe(world, clubOf(world, fixture));
    view.guide = guideOf(world, kGuide, "guide_match_tasks");
    copySameFields(view, menu);
}

void countTasks(World& world, const Fixture& fixture, Played& played) {
    if (world.mode() != Mode::Second) return;
    ClubTasks& tasks = tasksOf(world, clubOf(world, fixture));
    // `own` is 0 or 1, the side of the user, so 1 - own is the rival's.
    int scored = played.match.goals[played.own];
    int lost = played.match.goals[1 - played.own];
    bool hasWon = played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN;

    // Only tasks cleared for the first time against this club. After a 1-0 win, which clears the
    // first and third, a 3-0 win adds just the second, so no club yields more than three medals.
    Array<int> cleared(0);
    for (int i = 0; i < kTasksOfClub; ++i) {
        bool wasCleared = tasks.cleared.contains(i);
        if (!wasCleared && kTasks[i].isDone(scored, lost, hasWon)) cleared.add(i);
    }

    // Has to happen before describe(), which reads the saved list for the flags and for the status
    // of the rewards.
    tasks.cleared.addAll(cleared);
    world.did(Deed::AchievedTask, cleared.size());

    auto view = New<TaskView>();
    view->mission = describe(world, tasks.team_id, cleared);

    auto guests = rentedPlayers(world);
    bool anyPlayed = played.result->player_exp_list.find([&](auto& gain) { return guests.contains(gain->player_uid); });
    view->kld_exp_up = anyPlayed ? kRentalExpUp : -1;  // with -1, the result doesn't mention rented players
    played.more.add(view);
}

// One medal for each cleared task, whether or not its reward has been received.
int medalsOf(World& world) {
    int medals = 0;
    for (auto& tasks : world.ofAccount<SavedTasks>().clubs) medals += tasks->cleared.size();
    return medals;
}

// 0 for the first slot, but also for one that no row opens. isSlotOpen() tells them apart.
int medalsForSlot(int slot) { return unlockOfSlot(slot) ? unlockOfSlot(slot)->medals : 0; }
// In the order of the table, one entry for each further level: 6, 12 and 24 for the clubhouse.
Array<int> medalsForBuilding(int building) {
    Array<int> medals(0);
    for (auto& unlock : kUnlocks)
        if (unlock.building == building) medals.add(unlock.medals);
    return medals;
}

// Having the medals is not enough: the slot stays closed until claimUnlock() has noted its row.
bool isSlotOpen(World& world, int slot) {
    if (slot == 1) return true;  // the first needs no medals
    const Unlock* unlock = unlockOfSlot(slot);
    return unlock && isClaimed(world, *unlock);
}

void showTasks(World& world, wire::Record& reply) {
    ZIzavHome::ZIzavUnlockResponse all;
    all.resource = world.resource();
    all.comp_task_total_num = medalsOf(world);
    all.menu_badge_list = badges(world);

    for (int tier = 1; tier <= kTiers; ++tier)
        for (auto& rival : rivalsOfTier(world, tier)) {
            int club = rival->standing->npc_team_id;
            all.match_mission_list.add(describe(world, club));
            // Grows with each club listed, so the maximum follows the number of rivals in all
            // tiers.
            all.task_total_num_max += kTasksOfClub;
            constexpr int kNoMenu = 0;  // the badge belongs to the club's row, and not to a menu
            all.match_mission_badge_list.add(New<SSvZMMatchMissionBadge>());
            all.match_mission_badge_list.last()->team_id = club;
            all.match_mission_badge_list.last()->info = badge(kNoMenu, rewardsWaiting(tasksOf(world, club)))->info;
        }

    for (const Unlock& row : kUnlocks) {
        auto unlock = New<SSvZMUnlockMission>();
        unlock->idx = row.idx;
        if (row.slot) unlock->unlock_info = Format::text("レンタル枠{0}を解放", row.slot);
        else unlock->unlock_info = row.building == kStadium ? "スタジアムを増築" : "クラブハウスを増築";

        // Isn't capped, so it may exceed the medals that the row asks for.
        unlock->cond_cur_val = all.comp_task_total_num;
        unlock->cond_max_val = row.medals;
        unlock->is_clear = unlock->cond_cur_val >= unlock->cond_max_val;
        unlock->is_already_unlock = isClaimed(world, row);
        unlock->is_enable_unlock = canClaim(world, row);
        all.total_mission_list.add(unlock);
    }
    // What has been claimed stands below what still can be.
    all.total_mission_list =
        all.total_mission_list.sorted([](auto& a, auto& b) { return a->is_already_unlock < b->is_already_unlock; });
    copySameFields(all, reply);
}

// Builds the club's rewards afresh to learn the status, so one not yet earned and one already
// received are refused alike.
void receiveTaskReward(World& world, int club, int rewardIdx) {
    auto info = describe(world, club);
    auto& reward = rowOf(info->prize_list, &SSvZMission::idx, rewardIdx);
    if (reward.status != Earned) refuse("DATA_NOT_EXIST", "この報酬は受け取れません。");
    // The reward counts as received from here on, which also lowers the badges. `reward` lies in
    // `info` and keeps its prizes for the next line.
    tasksOf(world, club).received.add(rewardIdx);
    world.give(reward.prize_list);
}

void claimUnlock(World& world, int unlockIdx) {
    auto* unlock = std::ranges::find(kUnlocks, unlockIdx, &Unlock::idx);
    // The lines below rely on refuse() not returning, as `unlock` may be the end of the table.
    if (unlock == std::end(kUnlocks) || !canClaim(world, *unlock)) refuse("DATA_NOT_EXIST", "この報酬は受け取れません。");
    world.ofAccount<SavedTasks>().unlocked.add(unlockIdx);  // isSlotOpen() looks there
    // A rental slot needs nothing more, since the note above is what opens it. A building's next
    // level is handed over as a town tile.
    if (unlock->building) world.give(*prizeOf(GameDef::PRIZE_TYPE_TOWN_TILE, unlock->building, 1));
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
