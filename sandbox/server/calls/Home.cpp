#include "api/Home.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Shared.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Home;

namespace sandbox {

constexpr int kPresentBox = 200;

// ---- Presents

static Array<Ref<SSvPresent>> waiting(World& world, int tab) {
    bool people = tab == GameDef::PRESENT_TAB_TYPE_GACHA_PLAYER;
    return world->presents.where([&](auto& p) { return !p->del_flg && isPerson(*p->prize) == people; });
}

template <class Request, class Reply>
static void showBox(World& world, const Request& request, Reply& reply) {
    reply.tab = request.tab, reply.filter = request.filter, reply.sort = request.sort, reply.desc = request.desc;
    reply.cur_num = world->presents.where([](auto& p) { return !p->del_flg; }).size();
    reply.max_num = kPresentBox;
    reply.present_list = waiting(world, request.tab).sorted([&](auto& a, auto& b) {
        return request.desc ? a->create_ts > b->create_ts : a->create_ts < b->create_ts;
    });
    reply.menu_badge_list = badges(world);
}

static void receive(World& world, SSvPresent& present) {
    world.give(*present.prize);
    present.del_flg = 1;
    present.limit_ts = world.now();
}

static void answer(World& world, const PresentListRequest& request, PresentListResponse& reply) {
    showBox(world, request, reply);
    reply.uniform = world->uniform;
}

static void answer(World& world, const PresentRecvRequest& request, PresentRecvResponse& reply) {
    auto* present = world->presents.find([&](auto& p) { return p->uniq_id == request.uniq_id && !p->del_flg; });
    if (!present) refuse("DATA_NOT_EXIST", "このプレゼントは受け取れません。");
    receive(world, **present);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvAllRequest& request, PresentRecvAllResponse& reply) {
    for (auto& present : waiting(world, request.tab)) receive(world, *present);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvLogListRequest&, PresentRecvLogListResponse& reply) {
    reply.history_list = world->presents.where([](auto& p) { return p->del_flg == 1; });
    reply.uniform = world->uniform;
}

// ---- Missions

template <class Reply>
static void showMissions(World& world, Reply& reply) {
    for (int category = GameDef::MISSION_CATEGORY_MAIN; category <= GameDef::MISSION_CATEGORY_EVENT; ++category) {
        auto tab = New<SSvMissionCategory>();
        tab->category = category;
        tab->mission_list = missionsOf(world, category);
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

static void answer(World& world, const MissionListViewRequest&, MissionListViewResponse& reply) { showMissions(world, reply); }

static void answer(World& world, const MissionGetPrizeRequest& request, MissionGetPrizeResponse& reply) {
    auto* mission = world->missions.find([&](auto& m) { return m->id == request.id; });
    if (!mission) refuse("DATA_NOT_EXIST", "このミッションはありません。");
    collect(world, **mission);
    showMissions(world, reply);
    reply.mission_list = goalsOf(world);
    reply.mission_home_prog = progressOf(world);
    reply.sche_en_recovery_info = energyOffer(world);
    reply.dialog_type = GameDef::MISSION_PRIZE_DIALOG_TYPE_NORMAL;
}

static void answer(World& world, const MissionGetAllPrizeRequest& request, MissionGetAllPrizeResponse& reply) {
    reply.prize_list = Array<Ref<SSvPrizeDialogCell>>(0);
    for (auto& mission : missionsOf(world, request.category)) {
        if (mission->status != GameDef::MISSION_VIEW_STATUS_CLEAR) continue;
        collect(world, *mission);
        reply.prize_list.addAll(mission->prize_list);
    }
    showMissions(world, reply);
    reply.sche_en_recovery_info = energyOffer(world);
    reply.info = "ミッションの報酬を受け取りました。";
}

// ---- Login bonus

// Seven days, then the card begins again.
static Ref<SSvLoginStampResult> stampCard(int stamped) {
    constexpr struct {
        int type, id, num;
    } kPrizes[] = {{4, 0, 10000}, {2, 10010042, 2}, {4, 0, 20000}, {2, 10010001, 5}, {4, 0, 30000}, {3, 0, 30}, {2, 11010001, 1}};
    auto card = New<SSvLoginStampResult>();
    card->name = "ログインボーナス";
    card->type = GameDef::LOGIN_STAMP_TYPE_CONTINUE;
    for (int day = 0; day < int(std::size(kPrizes)); ++day) {
        auto cell = New<SSvPrizeDialogCell>();
        cell->prize = prizeOf(kPrizes[day].type, kPrizes[day].id, kPrizes[day].num);
        auto item = New<SSvLoginStampAllItem>();
        item->prize_list = {cell};
        item->date = Format::text("{0}日目", day + 1);
        item->state = day == stamped ? 2 : day < stamped ? 3 : 1;
        if (day + 1 == int(std::size(kPrizes))) item->is_pickup = GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
        card->all_item_list.add(item);
    }
    return card;
}

static String nameOf(World& world, const SSvPrize& prize) {
    if (prize.type == GameDef::PRIZE_TYPE_COIN) return Format::text("{0}コイン", prize.num);
    if (prize.type == GameDef::PRIZE_TYPE_CP) return Format::text("ラピスボール {0}個", prize.num);
    return (*world.master().c1->Item.find([&](auto& item) { return item->item_id == prize.id; }))->name;
}

static void answer(World& world, const LoginStampRequest&, LoginStampResponse& reply) {
    reply.stamp_result_list = Array<Ref<SSvLoginStampResult>>(0);
    if (world->stamp_day != world.today()) {
        auto card = stampCard(world->stamps % 7);
        auto& today = card->all_item_list[world->stamps % 7]->prize_list[0]->prize;
        present(world, today, nameOf(world, *today), card->name);
        world->stamp_day = world.today();
        ++world->stamps;
        reply.stamp_result_list.add(card);
    }
    reply.menu_badge_list = badges(world);
}

static void answer(World&, const CampaignBonusInfoListRequest&, CampaignBonusInfoListResponse& reply) {
    reply.bonus_info_list = Array<Ref<SSvCampaignBonusInfo>>(0);
    reply.secretary_model_id = kSecretaryModel;
}

// ---- Notices

static void answer(World& world, const UserNoticeDialogReadRequest& request, UserNoticeDialogReadResponse&) {
    world->notices = world->notices.where([&](auto& notice) { return notice->notice_dialog_id != request.notice_dialog_id; });
}

static void answer(World&, const UserEventNoticeDialogReadRequest&, UserEventNoticeDialogReadResponse&) {}

ANSWERS(Home)

}  // namespace sandbox
