/*
 * Runs the fan services of the club: a service is paid for, runs until its end or is ended early
 * for CP, and then hands out its prize. The saved town has room for one at a time.
 * beginFanService() puts it there with its prize already drawn, finishFanService() merely brings
 * its end forward, and claimFanServicePrize() gives the prize and frees the place. League matches
 * bring points for the payment through onDeed().
 */
#include "sandbox/server/rules/FanServices.h"

#include "api/Town.h"
#include "sandbox/master/Rows.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Town.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Town;

constexpr int kCpToFinish = 20;  // the price of ending a service at once
constexpr int kMostPoints = 1000, kPointsOfAMatch = 20;
static const std::string kServices = tablePath("server/rules/fans.rows");

// All services, with how often each can still be had today. The limited ones end with the day.
static Ref<SSvFanServiceDisp> fanServices(World& world) {
    // The table is read once, and each call works on a clone. Counting down in these rows
    // themselves would add up from call to call.
    static const Ref<SSvFanServiceDisp> rows = [] {
        auto made = New<SSvFanServiceDisp>();
        readRows(kServices, {made.get()});
        return made;
    }();
    SavedTown& town = savedTown(world);
    // The comparison needs the old day, so fan_day is set after it.
    if (town.fan_day != world.today()) town.fan_services_run = Array<int>(0);
    town.fan_day = world.today();

    auto all = clone(rows);
    // fan_services_run has one entry for each start: a service that can be had 3 times a day and
    // was begun twice today shows 1.
    for (auto& services : {all->nomal_list, all->cp_list, all->limited_list})
        for (auto& service : services)
            service->remain_count -= int(std::ranges::count(town.fan_services_run, service->fan_service_id));
    for (auto& service : all->limited_list) service->end_tm = double(beginOfDay(world.today() + 1));
    return all;
}

static Ref<SSvFanServiceDetail> fanServiceOf(World& world, int id) {
    auto all = fanServices(world);
    for (auto& services : {all->nomal_list, all->cp_list, all->limited_list})
        for (auto& service : services)
            if (service->fan_service_id == id) return service;
    refuse("DATA_NOT_EXIST", "このファンサービスは見つかりませんでした。");
}

// The prize is drawn at the start, because the client tells the user that he receives all that a running service lists.
static void drawPrize(World& world, SSvFanServiceDetail& service) {
    constexpr int kCertain = 10000;
    Array<int> rates = service.prize_list.map([](auto& prize) { return prize->rate; });
    int drawn = matches::Dice(uint64_t(world.now())).pick(rates.begin(), rates.size());
    auto prize = service.prize_list[drawn];
    prize->rate = kCertain;
    // claimFanServicePrize() gives out the whole list, so all but the drawn prize have to go.
    service.prize_list = {prize};
}

// The checks come before the payment, so that a start refused by them costs nothing.
void beginFanService(World& world, int id) {
    auto service = fanServiceOf(world, id);
    if (savedTown(world).fan_service) refuse("TOWN_ERROR", "ほかのファンサービスを実施中です。");
    needClubLevel(world, service->club_lv, "TOWN_ERROR");
    if (service->remain_count < 1) refuse("TOWN_ERROR", "このファンサービスは、今日はもう実施できません。");

    // A service with a price in CP costs that alone, even if its row names points, too.
    if (service->cost_cp > 0) world.pay(GameDef::PRIZE_TYPE_CP, 0, service->cost_cp);
    else world.pay(GameDef::PRIZE_TYPE_FAN_SERVICE_POINT, 0, service->cost_pt);

    savedTown(world).fan_services_run.add(id);
    --service->remain_count;  // as the client will see it in the running service
    drawPrize(world, *service);

    // The saved town and `running` share this object, so what is set below is kept with the town.
    auto running = savedTown(world).fan_service = New<SSvFanServiceExec>();
    running->immediate_cp = kCpToFinish;
    running->begin_tm = std::floor(world.now());
    running->end_tm = running->begin_tm + service->minutes * kMinute;
    running->data = service;
}

static SSvFanServiceExec& runningFanService(World& world) {
    if (!savedTown(world).fan_service) refuse("TOWN_ERROR", "実施中のファンサービスはありません。");
    return *savedTown(world).fan_service;
}

void finishFanService(World& world) {
    SSvFanServiceExec& running = runningFanService(world);
    // Once the end has passed, this costs nothing. The price is the one noted at the start.
    if (running.end_tm > world.now()) world.pay(GameDef::PRIZE_TYPE_CP, 0, running.immediate_cp);
    running.end_tm = world.now();
    running.finish_flg = 1;
}

// The prizes of a service have only names: that of an item, or else they are coins.
void claimFanServicePrize(World& world) {
    SSvFanServiceExec& running = runningFanService(world);
    if (running.end_tm > world.now()) refuse("TOWN_ERROR", "ファンサービスはまだ終わっていません。");
    for (auto& prize : running.data->prize_list) {
        auto* item = world.master().c1->Item.find([&](auto& row) { return row->name == prize->name; });
        if (item) world.give(*prizeOf(GameDef::PRIZE_TYPE_ITEM, (*item)->item_id, prize->num));
        else world.give(*prizeOf(GameDef::PRIZE_TYPE_COIN, 0, prize->num));
    }
    // `running` refers to what this field holds, so it is cleared after the loop. A second claim
    // is then refused, as no service is running.
    savedTown(world).fan_service = nullptr;
    world.did(Deed::FinishedFanService);
}

void showFanServices(World& world, TownHomeResponse& town) {
    town.fan_service_pt_max = kMostPoints;
    town.exec_fan_service = savedTown(world).fan_service;
    town.disp_fan_service_list = fanServices(world);
}

static void onDeed(World& world, Deed deed, int count) {
    if (deed != Deed::PlayedLeagueMatch) return;
    int& points = world.amount(GameDef::PRIZE_TYPE_FAN_SERVICE_POINT);
    // With 990 points, one match brings 1000, not 1010.
    points = std::max(points, std::min(points + count * kPointsOfAMatch, kMostPoints));  // whoever has more already keeps it
}

FEATURE(.onDeed = onDeed)

}  // namespace sandbox
