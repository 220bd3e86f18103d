#include "sandbox/server/rules/Town.h"

#include "api/Player.h"
#include "api/Town.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/FanServices.h"
#include "sandbox/server/rules/Parameters.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Tasks.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Town;

constexpr int kImmediateWork = 30;  // the shop item that ends a work at once
constexpr int kGainOfCombo = 3;     // percent
constexpr int kLevelsOfABuilding = 10;
constexpr int kLevelsOfAPrize = 7;       // a prize of the second career raises a building by so many
constexpr int kLevelsOfALockerRoom = 6;  // after so many levels of the stadium, the locker room looks better

// The stadium and the clubhouse that a club begins with, in the order of the saved tiles. The next larger stadium is 10002.
constexpr struct {
    int building, level;
} kFirstTiles[] = {{10001, 2}, {20001, 3}};

// ---- Buildings

static void begin(World& world, SavedTown& town) {
    for (auto& [building, level] : kFirstTiles) {
        auto tile = New<SSvTownTile>();
        tile->uniq_id = world.newUid();
        tile->cur_tile_id = tile->fin_tile_id = building;
        tile->cur_level = tile->fin_level = uint8_t(level);
        town.tiles.add(tile);
    }
    town.works = Array<Ref<SSvBuildSchedule>>(0);
    town.finished = Array<int>(0);
    town.placed = Array<Ref<Placed>>(0);
}

SavedTown& savedTown(World& world) { return world.ofCareer<SavedTown>(begin); }

static auto& buildingOf(World& world, int id) { return world.master().building(id); }
static int64_t capacityOf(const Common::SSvTownTileBase& building, int level) {
    return building.level[level - 1]->val_a_m1000 / 1000;
}
static int gradeOf(int building) { return building % 10000; }  // 1 for the smallest of its kind

// The level counted on through all buildings of this kind, as if they were one.
static int levelsInAll(int building, int level) { return (gradeOf(building) - 1) * kLevelsOfABuilding + level; }

// How much the things that stand in a building may take up together: one more with each of its levels.
static int costLimitOf(int building, int level) { return 2 + levelsInAll(building, level); }

int seats(World& world) {
    auto& stadium = *savedTown(world).tiles[0];
    return int(capacityOf(buildingOf(world, stadium.cur_tile_id), stadium.cur_level));
}

int stadiumLevel(World& world) {
    auto& stadium = *savedTown(world).tiles[0];
    return levelsInAll(stadium.cur_tile_id, stadium.cur_level);
}

// The row is that of a level or of a new building. Both tell their needs in the same fields.
template <class Row>
static void showNeeds(SSvTownTileNextLevel& next, const Row& row) {
    next.need_sec = row.need_sec;
    next.need_coin = row.need_coin;
    next.unlock_clublevel = row.unlock_clublevel;
    for (auto& item : row.need_item_list) {
        auto needed = New<SSvTownTileNeedItem>();
        needed->item_id = item->item_id;
        needed->num = item->num;
        next.unlock_item_list.add(needed);
    }
}

static int kindOf(int building) { return building >= kFirstTiles[1].building ? 1 : 0; }  // 0: a stadium, 1: a clubhouse

// How many prizes have raised this building since the second career began.
static int prizesWon(const SSvTownTile& tile) {
    int levelsGained = levelsInAll(tile.cur_tile_id, tile.cur_level) - kFirstTiles[kindOf(tile.cur_tile_id)].level;
    return levelsGained / kLevelsOfAPrize;
}

// What a building becomes next: it gains a level, and after its last one it makes way for another building. The second career
// takes several levels at a time.
static Ref<SSvTownTileNextLevel> nextOf(World& world, const SSvTownTile& tile) {
    auto& now = buildingOf(world, tile.cur_tile_id);
    auto next = New<SSvTownTileNextLevel>();

    if (world.mode() == Mode::Second) {
        if (!missionsForNextLevel(world, kindOf(tile.cur_tile_id))) return nullptr;
        int above = tile.cur_level - 1 + kLevelsOfAPrize;  // counted from 0; from 10 on, it is a level of the next building
        next->tile_id = tile.cur_tile_id + above / kLevelsOfABuilding;
        next->level = uint8_t(above % kLevelsOfABuilding + 1);
    } else if (tile.cur_level < now.level.size()) {
        next->tile_id = tile.cur_tile_id;
        next->level = tile.cur_level + 1;
        showNeeds(*next, *now.level[tile.cur_level]);  // levels count from 1, so this is the next one
    } else {
        auto* rebuild = world.master().c1->TownTileRebuild.find([&](auto& row) { return row->tile_id == tile.cur_tile_id; });
        if (!rebuild) return nullptr;
        auto& successor = *(*rebuild)->rebuild[0];  // no building has more than one
        next->tile_id = successor.rebuild_tile_id;
        next->level = 1;
        next->is_rebuild = 1;
        showNeeds(*next, successor);
    }

    next->effect_cap = now.eff_1;  // the caption of effect_val
    next->effect_val = Format::text("{0:N0}", capacityOf(buildingOf(world, next->tile_id), next->level));
    next->max_cost = costLimitOf(next->tile_id, next->level);
    return next;
}

static void describe(World& world, SSvTownTile& tile) {
    auto& building = buildingOf(world, tile.cur_tile_id);
    tile.effect_cap = building.eff_1;
    tile.effect_val = Format::text("{0:N0}", capacityOf(building, tile.cur_level));
    tile.max_cost = costLimitOf(tile.cur_tile_id, tile.cur_level);
    tile.next_level_list = Array<Ref<SSvTownTileNextLevel>>(0);
    if (auto next = nextOf(world, tile)) tile.next_level_list.add(next);
}

static SSvTownTile& tileOf(World& world, int64_t uniqId) { return rowOf(savedTown(world).tiles, &SSvTownTile::uniq_id, uniqId); }

void needClubLevel(World& world, int level, const char* code) {
    int now = world.career().club->club_level;
    if (now >= level) return;
    refuse(code, world.say("クラブレベル{0}が必要です。今は{1}で、{2}週ごとに上がります。", level, now, kWeeksOfALevel));
}

void build(World& world, int64_t tileUid, int newBuilding) {
    SSvTownTile& tile = tileOf(world, tileUid);
    auto next = nextOf(world, tile);

    bool wantsRebuild = newBuilding > 0;  // `next` tells which building it becomes
    if (!next || next->is_rebuild != wantsRebuild) refuse("TILE_BUILD_DISABLE", "これ以上は増築できません。");
    if (!savedTown(world).works.empty()) refuse("TILE_SCHEDULE_ALREADY_FULL", "ほかの工事が終わるまでお待ちください。");
    needClubLevel(world, next->unlock_clublevel, "TILE_NOT_UNLOCK_LACK_LEVEL");

    world.pay(GameDef::PRIZE_TYPE_COIN, 0, next->need_coin);
    for (auto& item : next->unlock_item_list) world.pay(GameDef::PRIZE_TYPE_ITEM, item->item_id, item->num);

    tile.fin_tile_id = next->tile_id;
    tile.fin_level = next->level;
    tile.is_build_notfin = 1;

    auto work = New<SSvBuildSchedule>();
    work->sche_uniq_id = world.newUid();
    work->tile_uniq_id = tileUid;
    work->view_tile_id = next->tile_id;
    work->view_tile_lv = next->level;
    work->sche_begin_tm = std::floor(world.now());
    work->sche_end_tm = work->sche_begin_tm + next->need_sec;
    savedTown(world).works.add(work);
}

static void complete(World& world, SSvTownTile& tile) {
    tile.cur_tile_id = tile.fin_tile_id;
    tile.cur_level = tile.fin_level;
    tile.is_build_notfin = 0;

    // The building is news until the user has seen it.
    if (!savedTown(world).finished.contains(tile.cur_tile_id)) savedTown(world).finished.add(tile.cur_tile_id);
    world.did(Deed::BuiltFacility);

    bool isStadium = &tile == savedTown(world).tiles[0].get();
    if (!isStadium) return tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_CLUBHOUSE_LVUP_FIN);

    tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_STADIUM_LVUP_FIN);
    world.did(Deed::ReachedStadiumLevel, stadiumLevel(world));
    world.career().club->bg_type_stadium = 1 + (stadiumLevel(world) - 1) / kLevelsOfALockerRoom;
}

// In the second career, levels are won as prizes. Such a prize has the id of the smallest stadium, or of the smallest clubhouse.
static void buildWonLevels(World& world) {
    // A copy, since complete() tells all features of a deed, and any of them may add items.
    for (auto& item : world.career().items.copy()) {
        if (item->type != GameDef::PRIZE_TYPE_TOWN_TILE) continue;
        SSvTownTile& tile = *savedTown(world).tiles[kindOf(item->id)];
        for (; item->num > 0; --item->num) {
            auto next = nextOf(world, tile);
            if (!next) continue;  // all is built, and the prize is used up for nothing
            tile.fin_tile_id = next->tile_id;
            tile.fin_level = next->level;
            complete(world, tile);
        }
    }
}

int missionsForNextLevel(World& world, int tile) {
    Array<int> medals = medalsForBuilding(kFirstTiles[tile].building);  // as many as tasks, since each task brings one
    return medals.get(prizesWon(*savedTown(world).tiles[tile]));
}

static void finishDueWorks(World& world) {
    for (auto& work : savedTown(world).works.copy()) {
        // The clock may have been put back since the work began.
        world.followClock(work->sche_begin_tm, work->sche_end_tm);
        if (work->sche_end_tm > world.now()) continue;
        savedTown(world).works.remove(work);
        complete(world, tileOf(world, work->tile_uniq_id));
    }
    if (world.mode() == Mode::Second) buildWonLevels(world);
}

void finishWork(World& world, int64_t workUid) {
    auto* work = savedTown(world).works.find([&](auto& w) { return w->sche_uniq_id == workUid; });
    if (!work) refuse("TILE_SCHEDULE_NO_IMMEDIATE", "この工事はもう終わっています。");
    world.pay(GameDef::PRIZE_TYPE_CP, 0, world.master().shopItem(kImmediateWork).price);
    (*work)->sche_end_tm = world.now();
    finishDueWorks(world);
}

// ---- What stands in the buildings

namespace {
struct Thing {
    int cost;  // how much it takes of what its building can hold
    int coin;  // what it costs to put it there
    int life;  // how many home matches or weeks it lasts
};
}  // namespace

static Thing thingOf(World& world, int type, int id) {
    if (type == GameDef::PRIZE_TYPE_TENANT) {
        auto& row = rowOf(world.master().c1->StadiumTenant, &Common::SSvStadiumTenantBase::tenant_id, id);
        return {row.need_cost, row.need_coin, row.life_homematch};
    }
    auto& row = rowOf(world.master().c1->ClubhouseEquipment, &Common::SSvClubhouseEquipmentBase::equipment_id, id);
    return {row.need_cost, row.need_coin, row.life};
}

static int costOf(World& world, int type) {
    int cost = 0;
    for (auto& placed : savedTown(world).placed)
        if (placed->type == type) cost += thingOf(world, type, placed->id).cost;
    return cost;
}

void place(World& world, int type, int id, bool isAuto) {
    Thing thing = thingOf(world, type, id);
    SSvTownTile& tile = *savedTown(world).tiles[type == GameDef::PRIZE_TYPE_EQUIPMENT ? 1 : 0];
    if (costOf(world, type) + thing.cost > costLimitOf(tile.cur_tile_id, tile.cur_level))
        refuse("EQUIPMENT_SET_COST_OVER", "コストの上限を超えています。");

    world.pay(type, id, 1);
    world.pay(GameDef::PRIZE_TYPE_COIN, 0, thing.coin);

    auto placed = New<Placed>();
    placed->type = type;
    placed->id = id;
    placed->list_idx = int(world.newUid());
    placed->rest_life = thing.life;
    placed->auto_flag = isAuto;
    savedTown(world).placed.add(placed);
    world.did(Deed::PlacedInTown);
}

Placed& placedAt(World& world, int type, int id, int listIdx) {
    auto* placed =
        savedTown(world).placed.find([&](auto& p) { return p->type == type && p->id == id && p->list_idx == listIdx; });
    if (!placed) refuse("EQUIPMENT_ALREADY_DELETED", "すでに撤去されています。");
    return **placed;
}

void wearOut(World& world, int type) {
    for (auto& placed : savedTown(world).placed.copy()) {
        if (placed->type != type) continue;
        --placed->rest_life;
        if (placed->rest_life > 0) continue;

        int& stock = world.amount(type, placed->id);
        if (placed->auto_flag && stock > 0) {
            --stock;
            placed->rest_life = thingOf(world, type, placed->id).life;
            continue;
        }
        savedTown(world).placed.remove(placed);
        tellSecretary(world, type == GameDef::PRIZE_TYPE_TENANT ? GameDef::SECRETARY_INFO_TYPE_STADIUM_TENANT_FIN
                                                                : GameDef::SECRETARY_INFO_TYPE_CLUBHOUSE_EQUIPMENT_FIN);
    }
}

// The combinations of things that all stand in the town. A condition of 0 asks for nothing.
template <class Combos>
static Array<int> combosOf(World& world, int type, const Combos& combos) {
    Array<int> active(0);
    auto stands = [&](int id) {
        return id <= 0 || savedTown(world).placed.find([&](auto& p) { return p->type == type && p->id == id; });
    };
    for (auto& combo : combos)
        if (stands(combo->condition1) && stands(combo->condition2) && stands(combo->condition3) && stands(combo->condition4))
            active.add(combo->combo_id);
    return active;
}

// The lists of one facility: what is placed, and what is held.
template <class Build, class Hold>
static void list(
    World& world, int type, int Build::*builtId, int Hold::*heldId, Array<Ref<Build>>& built, Array<Ref<Hold>>& held) {
    built = Array<Ref<Build>>(0);
    held = Array<Ref<Hold>>(0);
    for (auto& placed : savedTown(world).placed) {
        if (placed->type != type) continue;
        built.add(New<Build>());
        copySameFields(*placed, *built.last());
        built.last().get()->*builtId = placed->id;
    }
    for (auto& item : world.career().items) {
        if (item->type != type || item->num <= 0) continue;
        held.add(New<Hold>());
        held.last().get()->*heldId = item->id;
        held.last()->num = item->num;
    }
}

// What a building brings, in percent: one for each level, and more for each combination of things that stand in it.
static Ref<SSvTownBuff> gain(int level, const Array<int>& combos) {
    auto buff = New<SSvTownBuff>();
    buff->tile = level;
    buff->combo = combos.size() * kGainOfCombo;
    return buff;
}

static Ref<SSvTownBuff> audienceBuff(World& world) {
    return gain(stadiumLevel(world), combosOf(world, GameDef::PRIZE_TYPE_TENANT, world.master().c4->StadiumCombo));
}

int supportersOf(World& world) { return supportersOf(world, currentLeague(world).terms.supporters); }

// Supporters follow the competition, the club's place in the table of its league, and the town.
int supportersOf(World& world, int usual) {
    constexpr int kOfTheFirst = 130, kOfTheLast = 70;  // percent of the league's usual crowd
    const Career& career = world.career();
    int others = career.league.size() - 1;
    int rank = career.league[0]->standing->rank;  // the own club's, which comes first
    if (!rank) rank = 1 + others / 2;             // before the first match
    int ofTable = kOfTheFirst - (kOfTheFirst - kOfTheLast) * (rank - 1) / others;

    auto buff = audienceBuff(world);
    int ofTown = 100 + buff->tile + buff->combo;
    return int(int64_t(usual) * ofTable * ofTown / 10'000);  // both factors are percentages
}

int incomeOfTenants(World& world, int tickets) {
    if (!savedTown(world).placed.find([](auto& placed) { return placed->type == GameDef::PRIZE_TYPE_TENANT; })) return 0;
    int percent = combosOf(world, GameDef::PRIZE_TYPE_TENANT, world.master().c4->StadiumCombo).size() * kGainOfCombo;
    percent += stadiumLevel(world) - kFirstTiles[0].level;  // one for each level that the club has added
    for (auto& placed : savedTown(world).placed)
        if (placed->type == GameDef::PRIZE_TYPE_TENANT)
            percent += rowOf(world.master().c1->StadiumTenant, &Common::SSvStadiumTenantBase::tenant_id, placed->id).effect_value;
    return int(int64_t(tickets) * percent / 100);
}

// What a piece of equipment trains, by its effect_type from 1.
constexpr int kTrainedParameters[] = {GameDef::PLAYER_PARAM_TYPE_POWER, GameDef::PLAYER_PARAM_TYPE_STAMINA,
    GameDef::PLAYER_PARAM_TYPE_SHOOT, GameDef::PLAYER_PARAM_TYPE_SPEED, GameDef::PLAYER_PARAM_TYPE_PASS,
    GameDef::PLAYER_PARAM_TYPE_MENTAL};

static ParameterGains gainsOfEquipment(World& world) {
    constexpr int kGainOfPieceInCombo = 10;  // what a piece trains in addition while its combination is complete
    auto& combos = world.master().c4->ClubhouseCombo;
    auto active = combosOf(world, GameDef::PRIZE_TYPE_EQUIPMENT, combos);
    ParameterGains gains;
    for (auto& placed : savedTown(world).placed) {
        if (placed->type != GameDef::PRIZE_TYPE_EQUIPMENT) continue;
        auto& row = rowOf(world.master().c1->ClubhouseEquipment, &Common::SSvClubhouseEquipmentBase::equipment_id, placed->id);
        bool isInCombo = combos.find([&](auto& combo) {
            Array<int> members = {combo->condition1, combo->condition2, combo->condition3, combo->condition4};
            return active.contains(combo->combo_id) && members.contains(placed->id);
        });
        gains[kTrainedParameters[row.effect_type - 1]] += row.effect_value + (isInCombo ? kGainOfPieceInCombo : 0);
    }
    return gains;
}

// Whoever is in the squad has what its clubhouse gives now, whatever he had in another club.
static void trainSquad(World& world) {
    ParameterGains gains = gainsOfEquipment(world);
    for (auto& player : world.career().players) {
        auto isGiven = [&](int type) { return gainFromClubhouse(*player, type) == gains[type]; };
        if (std::ranges::all_of(kTrainedParameters, isGiven)) continue;
        SetBonus(*player, GameDef::PLAYER_PARAM_BONUS_TYPE_CLUBHOUSE, gains);
        updateWorth(world, *player);
    }
}

// ---- All of it

Ref<TownHomeResponse> townOf(World& world) {
    auto town = New<TownHomeResponse>();

    town->resource = world.resource();
    town->club_info = world.career().club;

    town->tile_sche_list = New<SSvTownTileSchedule>();
    town->tile_sche_list->active_max = 1;
    town->tile_sche_list->list = savedTown(world).works;

    for (auto& tile : savedTown(world).tiles) describe(world, *tile);
    town->tile_list = savedTown(world).tiles;

    town->stadium_tile_id = savedTown(world).tiles[0]->cur_tile_id;
    town->fan_service_img_type = gradeOf(town->stadium_tile_id);
    town->clubhouse_tile_id = savedTown(world).tiles[1]->cur_tile_id;
    town->finish_stadium_flg = savedTown(world).finished.contains(town->stadium_tile_id);
    town->finish_clubhouse_flg = savedTown(world).finished.contains(town->clubhouse_tile_id);

    town->tenant_cur_cost = costOf(world, GameDef::PRIZE_TYPE_TENANT);
    town->equipment_cur_cost = costOf(world, GameDef::PRIZE_TYPE_EQUIPMENT);
    list(world, GameDef::PRIZE_TYPE_TENANT, &SSvStadiumTenantBuild::tenant_id, &SSvStadiumTenantHold::tenant_id,
        town->tenant_build_list, town->tenant_hold_list);
    list(world, GameDef::PRIZE_TYPE_EQUIPMENT, &SSvClubhouseEquipmentBuild::equipment_id,
        &SSvClubhouseEquipmentHold::equipment_id, town->equipment_build_list, town->equipment_hold_list);

    town->stadium_combo_ids = combosOf(world, GameDef::PRIZE_TYPE_TENANT, world.master().c4->StadiumCombo);
    town->clubhouse_combo_ids = combosOf(world, GameDef::PRIZE_TYPE_EQUIPMENT, world.master().c4->ClubhouseCombo);
    town->audience_buff = audienceBuff(world);
    town->income_buff = town->audience_buff;  // the same levels and combinations raise the income

    auto& clubhouse = *savedTown(world).tiles[1];
    town->injury_buff = gain(levelsInAll(clubhouse.cur_tile_id, clubhouse.cur_level), town->clubhouse_combo_ids);

    // What the equipment trains isn't listed here: trainSquad() adds it to the players themselves.
    town->player_param_buff_list = Array<Ref<SSvTownBuff>>(0);

    showFanServices(world, *town);
    town->supporter_num = supportersOf(world);

    town->item_list = world.career().items;
    town->menu_badge_list = badges(world);
    return town;
}

static void onDeed(World& world, Deed deed, int count) {
    if (deed == Deed::AchievedTask) savedTown(world).missions += count;
}

static void catchUp(World& world) {
    // The clock may have been put back while an event for the fans runs.
    if (auto& fans = savedTown(world).fan_service) world.followClock(fans->begin_tm, fans->end_tm);
    finishDueWorks(world);
    trainSquad(world);
}

static void addBadges(World& world, Badges& all) {
    auto& town = savedTown(world);
    int news = town.tiles.where([&](auto& tile) { return town.finished.contains(tile->cur_tile_id); }).size();
    all.add(badge(GameDef::MENU_BADGE_TYPE_GLOBAL_TOWN, news));
}

FEATURE(.catchUp = catchUp, .onDeed = onDeed, .addBadges = addBadges)

}  // namespace sandbox
