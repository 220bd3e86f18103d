// The list of missions, and their prizes.
#include "sandbox/server/rules/Mission.h"
#include "api/Home.h"
#include "api/SavedMission.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Energy.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Home;

namespace sandbox {

// Those with a reward to take come first, the finished ones last.
static Array<Ref<SSvMission>> inOrder(Array<Ref<SSvMission>> missions) {
    // The further a mission has come, the higher is its status. Only those whose reward has been taken go to the end.
    std::ranges::stable_sort(missions, std::greater(),
        [](auto& mission) { return mission->status == GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED ? -1 : mission->status; });
    return missions;
}

template <class Reply>
static void showMissions(World& world, Reply& reply) {
    for (int category = GameDef::MISSION_CATEGORY_MAIN; category <= GameDef::MISSION_CATEGORY_EVENT; ++category) {
        auto tab = New<SSvMissionCategory>();
        tab->category = category;
        tab->mission_list = inOrder(missionsOf(world, category));
        reply.category_list.add(tab);
    }
    reply.menu_badge_list = badges(world);
    reply.resource = world.resource();
}

static void collect(World& world, SSvMission& mission) {
    if (mission.status != GameDef::MISSION_VIEW_STATUS_CLEAR) refuse("DATA_NOT_EXIST", "このミッションの報酬は受け取れません。");
    for (auto& cell : mission.prize_list) world.give(*cell->prize);
    mission.status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
}

// When the prizes of all missions are taken at once, a full squad refuses none of them: players wait in the present box. Returns
// whether one does.
static bool collectEvenIfFull(World& world, SSvMission& mission) {
    bool isPlayerWaiting = false;
    for (auto& cell : mission.prize_list) {
        if (cell->prize->type != GameDef::PRIZE_TYPE_PLAYER) {
            world.give(*cell->prize);
            continue;
        }
        auto received = receivePlayer(world, cell->prize->id);
        isPlayerWaiting |= bool(received->player_inbox);
    }
    mission.status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
    return isPlayerWaiting;
}

static void answer(World& world, const MissionListViewRequest&, MissionListViewResponse& reply) { showMissions(world, reply); }

static void answer(World& world, const MissionGetPrizeRequest& request, MissionGetPrizeResponse& reply) {
    auto* mission = missionsOf(world).find([&](auto& m) { return m->id == request.id; });
    if (!mission) refuse("DATA_NOT_EXIST", "このミッションは見つかりませんでした。");
    collect(world, **mission);

    showMissions(world, reply);
    reply.mission_list = goalsOf(world);  // for home, which shows the main missions that are left
    reply.mission_home_prog = progressOf(world);
    showTrainingDue(world, reply);
    reply.sche_en_recovery_info = energyOffer(world);

    // Who gets his first items is told what they are for.
    bool isFirstItem = isFirstStep(**mission) && (*mission)->prize_list[0]->prize->type == GameDef::PRIZE_TYPE_ITEM;
    reply.dialog_type =
        isFirstItem ? GameDef::MISSION_PRIZE_DIALOG_TYPE_ONLY_ITEM_WITH_TUTO_MSG : GameDef::MISSION_PRIZE_DIALOG_TYPE_NORMAL;
}

static void answer(World& world, const MissionGetAllPrizeRequest& request, MissionGetAllPrizeResponse& reply) {
    bool isPlayerWaiting = false;
    reply.prize_list = Array<Ref<SSvPrizeDialogCell>>(0);
    for (auto& mission : missionsOf(world, request.category)) {
        if (mission->status != GameDef::MISSION_VIEW_STATUS_CLEAR) continue;
        isPlayerWaiting |= collectEvenIfFull(world, *mission);
        reply.prize_list.addAll(mission->prize_list);
    }
    showMissions(world, reply);
    reply.sche_en_recovery_info = energyOffer(world);
    reply.info =
        isPlayerWaiting ? "チームがいっぱいのため、選手はプレゼントボックスに届きました。" : "ミッションの報酬を受け取りました。";
}

ANSWERS(HomeCalls)

}  // namespace sandbox
