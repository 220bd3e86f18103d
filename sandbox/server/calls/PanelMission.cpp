// Panel missions: a board begins anew every four weeks, and the first one is for beginners.
#include "api/Common.h"
#include "api/Event.h"
#include "api/SavedMission.h"
#include "engine/Format.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/TermRecord.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;

namespace sandbox {

constexpr int kBeginnerEvent = 8001;
static const std::string kPanels = tablePath("server/rules/panels.rows");

static int eventNow(World& world) { return kBeginnerEvent + periodOf(world, kMissionEventDays); }

static void begin(World& world, SavedPanelMission& board) {
    board.event_id = eventNow(world);
    board.sheets = {};
    board.missions = {};
    readRows(kPanels, {&board});
    for (auto& mission : board.missions) mission->menu_lock_type = menuOf(mission->dest_type);
}

static SavedPanelMission& boardOf(World& world) { return world.ofAccount<SavedPanelMission>(begin); }

static Array<Ref<Mission>> missionsWith(const SavedPanelMission& board, int status) {
    return board.missions.where([&](auto& mission) { return mission->status == status; });
}

// The number of the first sheet with a mission left to do; one more than the last sheet's when all are complete.
// The category of a mission is the number of its sheet.
static int openSheet(const SavedPanelMission& board) {
    auto open = missionsWith(board, GameDef::MISSION_VIEW_STATUS_PLAYING);
    return open.empty() ? board.sheets.size() + 1 : open[0]->category;
}

static bool isRewardDue(const SavedPanelMission& board, const PanelSheet& sheet) {
    bool isComplete = sheet.panel_idx < openSheet(board);
    return isComplete && !sheet.is_rewarded;
}

// Marks what has been earned since the last look as received, and lists in `earned` what of it has not been given yet.
static void collect(World& world, SavedPanelMission& board, EventMissionPanelViewResponse& earned) {
    // False for what has been given: a board can end twice, if a wrong clock has ended it too early.
    auto claim = [&](const char* kind, int id) {
        return claimTermPrize(world, Format::text("{0} {1}: {2}", kind, board.event_id, id));
    };

    // The screen begins with the first sheet on which something has been earned. Without news it begins with the open sheet, or
    // with the last one when all are complete.
    earned.view_panel_index = std::min(openSheet(board), board.sheets.size());
    for (auto& mission : missionsWith(board, GameDef::MISSION_VIEW_STATUS_CLEAR)) {
        mission->status = GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
        earned.mission_id_list.add(mission->id);
        if (claim("panel", mission->id)) earned.prize_list.addAll(mission->prize_list);
        earned.view_panel_index = std::min(earned.view_panel_index, mission->category);
    }

    for (auto& sheet : board.sheets) {
        if (!isRewardDue(board, *sheet)) continue;
        sheet->is_rewarded = 1;
        if (claim("sheet", sheet->panel_idx)) earned.comp_prize_list.addAll(sheet->comp_prize_list);
    }
}

static bool offersKnownManager(World& world, const SSvEventMissionPanel& sheet) {
    return sheet.comp_prize_list.find([&](auto& cell) {
        bool isManager = cell->prize->type == GameDef::PRIZE_TYPE_HEADCOACH;
        return isManager && world.career().headcoaches.find([&](auto& coach) { return coach->id == cell->prize->id; });
    });
}

static void answer(World& world, const EventMissionPanelViewRequest& request, EventMissionPanelViewResponse& reply) {
    auto& board = boardOf(world);
    if (request.event_id != board.event_id) refuse("DATA_NOT_EXIST", "このイベントは終了しました。");

    collect(world, board, reply);
    for (auto& cells : {reply.prize_list, reply.comp_prize_list})
        for (auto& cell : cells) world.give(*cell->prize);

    for (auto& sheet : board.sheets) {
        auto shown = New<SSvEventMissionPanel>();
        copySameFields(*sheet, *shown);
        if (!sheet->is_rewarded && offersKnownManager(world, *sheet))
            shown->warning_text = "契約済みの監督です。もう一度迎えると、アシスタントとして成長します。";

        shown->mission_list = Array<Ref<SSvMission>>(0);
        for (auto& mission : board.missions)
            if (mission->category == sheet->panel_idx) shown->mission_list.add(mission);
        reply.panel_list.add(shown);
    }

    reply.fin_ts = int64_t(endOfPeriod(world, kMissionEventDays));
    reply.banner = New<SSvBanner>();
    reply.banner->image = board.event_id == kBeginnerEvent ? "banner_panel_beginner" : "banner_panel_mission";
    reply.resource = world.resource();
}

// What was earned but never looked at goes to the present box.
static void end(World& world, SavedPanelMission& board) {
    EventMissionPanelViewResponse earned;
    collect(world, board, earned);
    for (auto& cells : {earned.prize_list, earned.comp_prize_list})
        for (auto& cell : cells) present(world, cell->prize, nameOf(world, *cell->prize), "パネルミッションの報酬です。");
}

static void renew(World& world) {
    constexpr TermRecord<SavedPanelMission> kRecord = {"panel mission", &SavedPanelMission::event_id, begin, end};
    enterTerm(world, boardOf(world), eventNow(world), kRecord);
}

static void onDeed(World& world, Deed deed, int count) {
    if (world.mode() != Mode::Main) return;
    auto& board = boardOf(world);
    int sheet = openSheet(board);
    for (auto& mission : board.missions)
        if (mission->category == sheet) advance(*mission, deed, count);
}

static void addBadges(World& world, Badges& badges) {
    auto& board = boardOf(world);
    int type = board.event_id == kBeginnerEvent ? GameDef::MENU_BADGE_TYPE_HOME_EVENT_PANEL_MISSION_FOR_BEGINNER
                                                : GameDef::MENU_BADGE_TYPE_HOME_EVENT_PANEL_MISSION;
    badges.add(badge(type, missionsWith(board, GameDef::MISSION_VIEW_STATUS_CLEAR).size()));
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    auto& board = boardOf(world);
    if (board.event_id == kBeginnerEvent) {
        home.beginner_panel_mission_event_id = board.event_id;
        home.beginner_panel_mission_end_tm = endOfPeriod(world, kMissionEventDays);
        return;
    }
    home.panel_mission_event_id = board.event_id;
    // Home leads there by itself when a sheet has just been completed.
    home.flag_panel_mission_clear = board.sheets.find([&](auto& sheet) { return isRewardDue(board, *sheet); }) != nullptr;
}

FEATURE(.catchUp = renew, .onDeed = onDeed, .addBadges = addBadges, .showAtHome = showAtHome)
ANSWERS(EventCalls)

}  // namespace sandbox
