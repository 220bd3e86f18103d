#include "sandbox/server/rules/Mission.h"

#include "api/Common.h"
#include "api/Player.h"
#include "api/SavedMission.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Town.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

enum Counting { Sum, Best };  // a mission adds up what is done, or keeps the highest number that was reached
struct DeedRow {
    const char* name;
    Counting counting;
};

constexpr DeedRow kDeeds[] = {
#define DEED(Name, counting) {#Name, counting},
#include "sandbox/server/rules/Deeds.inc"
#undef DEED
};

// Missions of missions.rows, by their ids. The first steps are those from 311 to 319.
constexpr int kFirstStep = 311, kFirstTraining = 312, kFirstWin = 313, kLastStep = 319;

bool isScoutTicket(const Ref<SSvPrizeDialogCell>& cell) {
    return cell->prize->type == GameDef::PRIZE_TYPE_ITEM && cell->prize->id == kGachaTicket;
}

void reset(SSvMission& mission) {
    mission.cond_cur_val = 0;
    mission.status = GameDef::MISSION_VIEW_STATUS_PLAYING;
}

// A few deeds are counted by what the club has, however it came by it: a player may have had his level when he was signed.
void countBest(World& world, const Array<Ref<Mission>>& missions) {
    if (world.mode() != Mode::Main) return;
    int highestLevel = 0;
    for (auto& player : world.career().players) highestLevel = std::max(highestLevel, player->lv);

    for (auto& mission : missions) {
        advance(*mission, Deed::ReachedPlayerLevel, highestLevel);
        advance(*mission, Deed::ReachedStadiumLevel, stadiumLevel(world));
        advance(*mission, Deed::FollowedUser, followedClubs(world).size());
    }
}

static const std::string kMissionsFile = tablePath("server/rules/missions.rows");

void readMissions(World& world, SavedMission& saved) {
    readRows(kMissionsFile, {&saved});
    bool hasPlayedSeason = !world.career(Mode::Main).seasons.empty();
    if (hasPlayedSeason)  // such a club needs no first steps
        saved.missions = saved.missions.where([](auto& mission) { return !isFirstStep(*mission); });

    for (auto& mission : saved.missions) {
        if (std::ranges::none_of(kDeeds, [&](auto& deed) { return mission->deed == deed.name; }))
            throw std::invalid_argument("no deed is called " + std::string(mission->deed));

        reset(*mission);
        mission->menu_lock_type = menuOf(mission->dest_type);
        for (auto& cell : mission->prize_list)
            if (cell->prize->type == GameDef::PRIZE_TYPE_PLAYER) cell->player = displayOf(world, cell->prize->id);
    }
    countBest(world, saved.missions);
}

void begin(World& world, SavedMission& saved) {
    readMissions(world, saved);
    if (world.career(Mode::Main).seasons.empty()) return;

    // A club that begins with a past has had its rewards.
    for (auto& mission : saved.missions)
        if (mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR) mission->status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
}

// Of the achievements about one deed, each is hidden until the easier ones have been rewarded.
bool isStillHidden(const Array<Ref<Mission>>& missions, const Mission& mission) {
    return missions.find([&](auto& other) {
        return other->category == mission.category && other->deed == mission.deed && other->cond_max_val < mission.cond_max_val &&
               other->status != GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    });
}

}  // namespace

bool isFirstStep(const Mission& mission) { return mission.id >= kFirstStep && mission.id <= kLastStep; }

Array<Ref<Mission>>& missionsOf(World& world) { return world.ofAccount<SavedMission>(begin).missions; }

Array<Ref<SSvMission>> missionsOf(World& world, int category) {
    Array<Ref<SSvMission>> found(0);
    for (auto& mission : missionsOf(world)) {
        if (mission->category != category) continue;
        // The client is given the saved missions themselves, so they also say which of them it hides.
        if (category == GameDef::MISSION_CATEGORY_ACHIEVE) mission->mask_flag = isStillHidden(missionsOf(world), *mission);
        found.add(mission);
    }
    return found;
}

Array<Ref<SSvMission>> goalsOf(World& world) {
    auto goals = missionsOf(world, GameDef::MISSION_CATEGORY_MAIN).where([](auto& mission) {
        return mission->status != GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    });

    // The first win has a story, which is told before its reward.
    if (!goals.empty() && goals[0]->id == kFirstWin && goals[0]->status == GameDef::MISSION_VIEW_STATUS_CLEAR) {
        goals[0] = shallowCopy(goals[0]);  // a copy: the story isn't saved with the mission
        goals[0]->skit_clear = skit(world, "mission_won");
    }
    return goals;
}

// A new club trains somebody before its second match, unless it can't.
bool isTrainingDue(World& world) {
    if (world.mode() != Mode::Main) return false;
    auto goals = goalsOf(world);
    bool isNextGoal =
        !goals.empty() && goals[0]->id == kFirstTraining && goals[0]->status == GameDef::MISSION_VIEW_STATUS_PLAYING;
    if (!isNextGoal) return false;
    return isOpen(world, GameDef::MENU_LOCK_TYPE_TEAM_GROW) &&
           world.career().players.find([&](auto& player) { return canLearn(world, *player); });
}

bool hasTakenFirstSteps(World& world) {
    return !missionsOf(world).find(
        [](auto& mission) { return isFirstStep(*mission) && mission->status != GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED; });
}

Ref<SSvMissionHomeProgress> progressOf(World& world) {
    auto progress = New<SSvMissionHomeProgress>();
    progress->total = missionsOf(world, GameDef::MISSION_CATEGORY_MAIN).size();
    progress->now = progress->total - goalsOf(world).size();

    // The home screen marks the missions that bring a scout ticket.
    for (auto& mission : missionsOf(world, GameDef::MISSION_CATEGORY_MAIN)) {
        auto& prize = mission->prize_list[0];
        if (!isScoutTicket(prize)) continue;
        auto pickup = New<SSvMissionPickupPrize>();
        pickup->caption = mission->name_s;
        pickup->prize = prize;
        pickup->flag_complete = mission->status == GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
        progress->pickup_list.add(pickup);
    }
    return progress;
}

// Adds the missions that have come to the list since the account was made. Each begins with what the account's other missions
// have counted of the same deed. The buttons of the others lead where the list has them lead now.
static void addNewMissions(World& world) {
    SavedMission current;
    readMissions(world, current);
    auto& missions = missionsOf(world);
    for (auto& mission : current.missions) {
        if (auto* known = missions.find([&](auto& one) { return one->id == mission->id; })) {
            (*known)->dest_type = mission->dest_type;
            (*known)->menu_lock_type = mission->menu_lock_type;
            continue;
        }

        for (auto& one : missions)
            if (one->category == mission->category && one->deed == mission->deed)
                mission->cond_cur_val = std::max(mission->cond_cur_val, one->cond_cur_val);
        missions.add(mission);
    }
}

static void sendPrizes(World& world, Mission& mission) {
    for (auto& cell : mission.prize_list)
        present(world, cell->prize, nameOf(world, *cell->prize), "期間が終わったミッションの報酬です。");
    mission.status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
}

// Daily missions, and those of events, begin anew with each period. When the clock is put back into an earlier period, they stand
// again as they did then; but rewards that the user had earned and not taken have been sent to him.
static void enterPeriod(World& world, Mission& mission, int period) {
    constexpr int kMostLeftPeriods = 60;  // of all missions together
    if (mission.period == period) return;
    if (mission.status == GameDef::MISSION_VIEW_STATUS_CLEAR) sendPrizes(world, mission);
    auto& leftPeriods = world.ofAccount<SavedMission>().left_periods;

    auto left = New<LeftPeriod>();
    left->id = mission.id;
    left->period = mission.period;
    left->value = mission.cond_cur_val;
    left->status = mission.status;
    leftPeriods.add(left);
    if (leftPeriods.size() > kMostLeftPeriods) leftPeriods.removeAt(0);

    reset(mission);
    mission.period = period;
    auto* before = leftPeriods.find([&](auto& one) { return one->id == mission.id && one->period == period; });
    if (!before) return;
    mission.cond_cur_val = (*before)->value;
    mission.status = (*before)->status;
    leftPeriods.remove(*before);
}

static void catchUp(World& world) {
    countBest(world, missionsOf(world));

    int eventPeriod = 1 + periodOf(world, kMissionEventDays);  // counts from 1, since a mission with 0 has none yet
    for (auto& mission : missionsOf(world)) {
        if (mission->category == GameDef::MISSION_CATEGORY_DAILY) enterPeriod(world, *mission, world.today());
        if (mission->category != GameDef::MISSION_CATEGORY_EVENT) continue;
        if (!mission->period) mission->period = eventPeriod;  // a mission that is new to the list joins the period of the others
        enterPeriod(world, *mission, eventPeriod);
        mission->flag_limit_tm = 1;
        mission->limit_tm = endOfPeriod(world, kMissionEventDays);
    }
}

void advance(Mission& mission, Deed deed, int count) {
    const DeedRow& row = kDeeds[int(deed)];
    if (mission.deed != row.name || mission.status != GameDef::MISSION_VIEW_STATUS_PLAYING) return;
    int64_t before = mission.cond_cur_val;
    int64_t reached = row.counting == Sum ? before + count : std::max<int64_t>(before, count);
    mission.cond_cur_val = std::min<int64_t>(reached, mission.cond_max_val);
    if (reached >= mission.cond_max_val) mission.status = GameDef::MISSION_VIEW_STATUS_CLEAR;
}

static void onDeed(World& world, Deed deed, int count) {
    if (world.mode() != Mode::Main) return;
    for (auto& mission : missionsOf(world)) advance(*mission, deed, count);
}

static void addBadges(World& world, Badges& badges) {
    if (world.mode() != Mode::Main) return;  // the second career has tasks instead
    constexpr std::pair<int, int> kTabs[] = {
        {GameDef::MISSION_CATEGORY_MAIN, GameDef::MENU_BADGE_TYPE_MISSION_TAB_MAIN},
        {GameDef::MISSION_CATEGORY_DAILY, GameDef::MENU_BADGE_TYPE_MISSION_TAB_DAILY},
        {GameDef::MISSION_CATEGORY_ACHIEVE, GameDef::MENU_BADGE_TYPE_MISSION_TAB_ACHIEVE},
        {GameDef::MISSION_CATEGORY_EVENT, GameDef::MENU_BADGE_TYPE_MISSION_TAB_EVENT},
    };
    auto isDone = [](auto& mission) { return mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR && !mission->mask_flag; };
    for (auto [category, type] : kTabs) badges.add(badge(type, missionsOf(world, category).where(isDone).size()));
    auto done = missionsOf(world).where(isDone);
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_MISSION, done.size()));
    auto bringsTicket = [](auto& mission) { return mission->prize_list.find(isScoutTicket); };
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HOME_MISSION_IMG_PRIZE_GACHA_TICKET, done.where(bringsTicket).size()));
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    home.mission_list = goalsOf(world);
    home.mission_home_prog = progressOf(world);
    showTrainingDue(world, home);
}

FEATURE(.newDay = addNewMissions, .catchUp = catchUp, .onDeed = onDeed, .addBadges = addBadges, .showAtHome = showAtHome)

}  // namespace sandbox
