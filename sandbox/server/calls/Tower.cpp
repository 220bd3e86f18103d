// The tower: three areas in each of three difficulties, each a map of stages with three missions.

#include "api/Common.h"
#include "api/Event.h"
#include "api/SavedTower.h"
#include "engine/Format.h"
#include "sandbox/master/Economy.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/GachaBox.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/TermRecord.h"

#include <bit>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;

namespace sandbox {
namespace {

constexpr TermEvent kTower = {.type = GameDef::BATTLE_EVENT_TYPE_TOWER,
    .banner = "banner_tower",
    .slogan = "エリアを巡って星を集めよう！",
    .page = "tower",
    .destination = GameDef::DESTINATION_TYPE_EVENT_TOWER,
    .days = 4 * kEventDays,
    .emblem = "event_emblem_l47000009",
    .refusal = "EVENT_TOWER_FIN_TO_HOME"};

constexpr int kMissions = 3;  // of each stage
constexpr int kNoId = 0;      // money has none

// The client calls a stage on an area's map a chip. Areas count from 1, the easiest first, and so do the chips of each.
constexpr const char* kAreas[] = {"港町", "丘の町", "古都", "湖畔の街", "工業都市", "雪の街", "砂漠の都", "天空の街", "王都"};
constexpr struct Chip {
    const char* name;
    int type;
    int after;      // the chip that has to be won first; 0: none
    int x, y;       // the chip's place on the map
    int needStars;  // how many stars of the area open the chip
    Task tasks[kMissions];
} kChips[] = {
    // name, type, after, x, y, needStars, tasks
    {"開幕戦", GameDef::TOWER_STAGE_VIEW_TYPE_START, 0, 6, 0, 0, {Task::Win, Task::TwoGoals, Task::NoCards}},
    {"第2戦", GameDef::TOWER_STAGE_VIEW_TYPE_NORMAL, 1, 30, 13, 0, {Task::Win, Task::SevenShots, Task::CleanSheet}},
    {"準決勝", GameDef::TOWER_STAGE_VIEW_TYPE_NORMAL, 2, 19, 31, 0, {Task::Win, Task::TwoGoals, Task::CleanSheet}},
    {"決勝", GameDef::TOWER_STAGE_VIEW_TYPE_END, 3, 42, 50, 0, {Task::Win, Task::WinByTwo, Task::SevenShots}},
    {"親善試合", GameDef::TOWER_STAGE_VIEW_TYPE_NORMAL, 2, 50, 25, 0, {Task::Win, Task::NoCards, Task::SevenShots}},
    {"ダービー", GameDef::TOWER_STAGE_VIEW_TYPE_NORMAL, 3, 0, 45, 7, {Task::Win, Task::WinByTwo, Task::CleanSheet}},
};
constexpr int idOf(int area, int chip) { return area * 10 + chip; }  // the id of a stage
constexpr int areaOf(int stageId) { return stageId / 10; }
constexpr int chipOf(int stageId) { return stageId % 10; }

constexpr int kAreaCount = std::size(kAreas);
constexpr int kChipCount = std::size(kChips);
constexpr int kAreasOfLevel = 3;                      // a level is one of the three difficulties
constexpr int kFinal = 4;                             // the chip whose win clears the area
constexpr int kFeverChip = 5;                         // the chip whose first win brings a fever
constexpr int kAllMissions = 0b111;                   // a bit for each mission of a stage
constexpr int kStarsOfArea = kMissions * kChipCount;  // one for each mission
constexpr int kFeverMatches = 3;                      // so long a fever lasts
constexpr int kFeverFactor = 2;                       // by which it multiplies what a match brings
constexpr int kGuide = 472, kMapGuide = 473;          // ids that no other guide has
enum Fever { MoreExp = 1, MoreItems };

// A story's id is a hundred times its kind plus its area.
enum Story { BeforeFinal = 1, FeverChoice, AreaCleared, AreaOpened };
constexpr const char* kStories[] = {"", "tower_fever", "tower_cleared", "tower_opened"};  // storyBeforeFinal() tells the first
int storyId(Story kind, int area) { return kind * 100 + area; }

// ---- What is saved

void begin(World& world, SavedTower& tower) {
    copySameFields(SavedTower(), tower);  // empties it
    tower.term = kTower.term(world).number;
    tower.base_grade = world.career().best_grade;
    tower.stars = Array<int>(kAreaCount * kChipCount);
}

constexpr TermRecord<SavedTower> kRecord = {"tower", &SavedTower::term, begin};

// Refuses when the term is over that the user has entered.
SavedTower& towerOf(World& world) {
    auto& tower = world.ofAccount<SavedTower>(begin);
    kTower.checkTerm(world, tower.term);
    return tower;
}

int indexOf(int area, int chip) { return (area - 1) * kChipCount + chip - 1; }
// The missions that have been accomplished, with a bit for each. The lowest is that of the win.
int missionsOf(const SavedTower& tower, int area, int chip) { return tower.stars[indexOf(area, chip)]; }
bool isWon(const SavedTower& tower, int area, int chip) { return missionsOf(tower, area, chip) & 1; }
bool isOpen(const SavedTower& tower, int area) { return area == 1 || isWon(tower, area - 1, kFinal); }
int levelOf(int area) { return (area - 1) / kAreasOfLevel; }  // 0 is normal, 1 hard, 2 very hard

int starsOf(const SavedTower& tower, int area) {
    int stars = 0;
    for (int chip = 1; chip <= kChipCount; ++chip) stars += std::popcount(unsigned(missionsOf(tower, area, chip)));
    return stars;
}

bool hasAllStars(const SavedTower& tower, int level) {
    for (int i = 1; i <= kAreasOfLevel; ++i)
        if (starsOf(tower, level * kAreasOfLevel + i) < kStarsOfArea) return false;
    return true;
}

bool isLocked(const SavedTower& tower, int area, int chip) {
    auto& row = kChips[chip - 1];
    return (row.after && !isWon(tower, area, row.after)) || starsOf(tower, area) < row.needStars;
}

void checkArea(const SavedTower& tower, int area) {
    if (area < 1 || area > kAreaCount || !isOpen(tower, area)) refuse("DATA_NOT_EXIST", "このステージはまだ解放されていません。");
}

// The next story that is due after a match; 0 when there is none.
int64_t nextStory(const SavedTower& tower) { return tower.dramas_due.get(0); }

// The area and the chip of a stage. Refuses one that can't be played yet.
std::pair<int, int> unlockedStage(const SavedTower& tower, int stageId) {
    int area = areaOf(stageId);
    int chip = chipOf(stageId);
    checkArea(tower, area);
    if (chip < 1 || chip > kChipCount || isLocked(tower, area, chip))
        refuse("DATA_NOT_EXIST", "このステージはまだ解放されていません。");
    return {area, chip};
}

// ---- Prizes

Ref<SSvPrize> cp(int amount) { return prizeOf(GameDef::PRIZE_TYPE_CP, kNoId, amount); }
Ref<SSvPrize> tickets(int count) { return prizeOf(GameDef::PRIZE_TYPE_ITEM, kBoxTicket, count); }
StagePrizes forStageStars(int area) { return {cp(5 + 5 * levelOf(area))}; }
StagePrizes forAreaCleared(int area) { return {tickets(5 + area)}; }
StagePrizes forAreaStars(int area) { return {cp(20 + 10 * area), prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::SCHEDULE_EN_2, 1)}; }
StagePrizes forLevelStars(const SavedTower& tower, int level) {
    int rarity = 3 + level;
    int pick = tower.term;  // another player in each term
    return {starPlayer(rarity, pick), cp(100)};
}

// Gives the prizes. Returns the news of it, which the next page shows.
Ref<SSvTowerCompInfo> rewardCompletion(World& world, int type, int area, const char* deed, const StagePrizes& prizes) {
    auto news = New<SSvTowerCompInfo>();
    news->comp_type = type;
    news->area_name = kAreas[area - 1];
    news->prize = New<SSvPrizeDialog>();
    news->prize->name = news->area_name;
    news->prize->info = deed;
    news->prize->cell_list = prizeCells(world, prizes);
    award(world, prizes);
    towerOf(world).completions.add(news);
    return news;
}

// ---- Areas and stages

// The opponents' grade: at first far below that of the best deck that the club had when the term began, at last above it.
int gradeOf(const SavedTower& tower, int area, int chip) { return tower.base_grade - 11 + area * 3 / 2 + chip / 2; }
int expOf(int area) { return 80 + 30 * area; }
String emblemOf(int area) { return Format::text("event_emblem_l4700000{0}", area); }
String pictureOf(int area) { return Format::text("tower_area_{0}", area); }

// Only the first win brings tickets. If each did, an easy stage could be won again and again for the energy and the players of
// the box scout.
Stage stageOf(World& world, int area, int chip) {
    constexpr int kAwakeningNotes[] = {kNoteN, kNoteR, kNoteSR};  // by difficulty
    auto& tower = towerOf(world);
    StagePrizes winPrizes = {prizeOf(GameDef::PRIZE_TYPE_ITEM, kAwakeningNotes[levelOf(area)], 1)};
    if (!isWon(tower, area, chip)) winPrizes.insert(0, tickets(1 + levelOf(area)));

    int energy = 5 + 2 * levelOf(area);
    int pick = area * kChipCount + chip;  // another club for each stage
    return {.category = GameDef::MATCH_CATEGORY_TOWER_STAGE,
        .teamId = stageTeamId(world, pick, gradeOf(tower, area, chip)),
        .title = kAreas[area - 1],
        .energy = energy,
        .exp = expOf(area),
        .prizes = {prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, energy * kCoinsOfEnergy)},
        .winPrizes = winPrizes};
}

StagePrizes allPrizes(const Stage& stage) {
    StagePrizes all = stage.prizes.copy();
    all.addAll(stage.winPrizes);
    return all;
}

// An area shows the prizes of its first stage that isn't won yet, since only such a stage still brings tickets.
int stageToShow(const SavedTower& tower, int area) {
    for (int chip = 1; chip <= kChipCount; ++chip)
        if (!isWon(tower, area, chip)) return chip;
    return 1;
}

template <class Shown>
void showMissions(const SavedTower& tower, int area, int chip, Shown& shown) {
    for (int i = 0; i < kMissions; ++i) {
        shown.missions.add(textOf(kChips[chip - 1].tasks[i]));
        shown.mission_progress.add(missionsOf(tower, area, chip) >> i & 1);
    }
}

Ref<SSvEventAreaInfo> describeArea(World& world, int area) {
    auto& tower = towerOf(world);
    auto info = New<SSvEventAreaInfo>();
    info->area_id = area;
    info->emblem_image = emblemOf(area);
    info->name = kAreas[area - 1];
    info->grade = stageTeam(world, stageOf(world, area, kFinal).teamId)->decks[0]->team_grade;

    info->is_unlock = isOpen(tower, area);
    info->unlock_text = "ひとつ前のエリアの決勝に勝利する";

    info->star = starsOf(tower, area);
    info->star_max = kStarsOfArea;
    info->first_prize = prizeCells(world, forAreaCleared(area))[0];
    info->is_gain_first_prize = isWon(tower, area, kFinal);
    info->is_gain_task_prize = info->star == kStarsOfArea;

    info->prize_list = allPrizes(stageOf(world, area, stageToShow(tower, area)));
    info->avg_exp = expOf(area);
    info->avg_audience = 4000 * area;
    if (area == 1 && !tower.is_introduced) info->area_intro_skit = skit(world, "tower_intro");
    return info;
}

Ref<SSvEventAreaChipInfo> describeChip(World& world, int area, int chip) {
    auto& tower = towerOf(world);
    auto& row = kChips[chip - 1];
    auto info = New<SSvEventAreaChipInfo>();
    info->type = row.type;
    info->stage_id = idOf(area, chip);
    info->prev_stage_id = row.after ? idOf(area, row.after) : 0;

    info->is_locked = isLocked(tower, area, chip);
    if (row.after) {
        info->unlocks.add("ひとつ前のステージに勝利する");
        info->unlock_progress.add(isWon(tower, area, row.after));
    }
    if (row.needStars) {
        info->unlocks.add(Format::text("このエリアで星を{0}個集める", row.needStars));
        info->unlock_progress.add(starsOf(tower, area) >= row.needStars);
    }

    info->name = row.name;
    constexpr int kRightmost = 50;                    // the greatest x of a chip
    info->x = area % 2 ? row.x : kRightmost - row.x;  // every other map is mirrored
    info->y = row.y;

    int story = storyId(BeforeFinal, area);
    if (chip == kFinal && !tower.dramas_told.contains(story)) info->play_tower_drama_uniq_id = story;
    info->star_comp_reward = prizeCells(world, forStageStars(area));
    info->is_gain_comp_reward = missionsOf(tower, area, chip) == kAllMissions;
    info->is_clear = isWon(tower, area, chip);

    Stage stage = stageOf(world, area, chip);
    auto rival = stageTeam(world, stage.teamId);
    auto team = info->fighting_team_info = New<SSvEventAreaFightingTeamInfo>();
    team->name = rival->club->club_name;
    team->description = row.name;
    team->emblem_country_id = rival->club->emblem_id;
    team->tactics_id = rival->decks[0]->tactics_id;
    team->formation_combo_id = rival->decks[0]->formation_combo_id;
    team->prize_list = allPrizes(stage);
    team->need_sche_en = stage.energy;
    showMissions(tower, area, chip, *team);
    return info;
}

Array<String> feverNotice(const SavedTower& tower) {
    if (tower.fever_matches == 0) return {};
    return {Format::text("フィーバータイム 残り{0}試合", tower.fever_matches),
        tower.fever_kind == MoreExp ? "経験値が2倍" : "勝利報酬が2倍"};
}

template <class Reply>
void showShared(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
    reply.complete_info_list = std::exchange(towerOf(world).completions, nullptr);
    reply.box_gacha = describeBox(world);
    reply.item_list = world.career().items;
    reply.uniform = world.career().uniform;
}

void countMissions(World& world, int area, int chip, const Played& played) {
    auto& tower = towerOf(world);
    int& missions = tower.stars[indexOf(area, chip)];
    int before = missions;

    for (int i = 0; i < kMissions; ++i) missions |= isDone(kChips[chip - 1].tasks[i], played) << i;
    if (missions == before) return;
    bool isFirstWin = before == 0;  // no mission counts without a win

    if (missions == kAllMissions) {
        auto news = rewardCompletion(world, GameDef::TOWER_COMPLETE_INFO_TYPE_STAGE_TASK_COMPLETE, area,
            "ステージのミッションをすべて達成しました。", forStageStars(area));
        news->stage_mapcap = kChips[chip - 1].name;
    }

    if (isFirstWin && chip == kFeverChip) tower.dramas_due.add(storyId(FeverChoice, area));
    if (isFirstWin && chip == kFinal) {
        tower.last->area_clear_flg = 1;  // tower.last is about this match
        tower.dramas_due.add(storyId(AreaCleared, area));
        if (area < kAreaCount) tower.dramas_due.add(storyId(AreaOpened, area + 1));
        auto news = rewardCompletion(
            world, GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_STAGE_COMPLETE, area, "エリアを制覇しました。", forAreaCleared(area));
        news->value = kFinal;  // stages: the final and the three on the way to it
    }

    if (starsOf(tower, area) == kStarsOfArea) {
        auto news = rewardCompletion(world, GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_TASK_COMPLETE, area,
            "エリアの星をすべて集めました。", forAreaStars(area));
        news->value = kStarsOfArea;
    }

    // A whole difficulty has no type of its own. That of an area fits: the client shows only the number of stars.
    if (hasAllStars(tower, levelOf(area))) {
        auto news = rewardCompletion(world, GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_TASK_COMPLETE, area,
            "この難易度の星をすべて集めました。", forLevelStars(tower, levelOf(area)));
        news->value = kStarsOfArea * kAreasOfLevel;
    }
}

void addEvents(World& world, EventMenus& events) { events.add(kTower.menu(world)); }

// The first term isn't announced: there the tower introduces itself.
void showAtHome(World& world, Common::HomeResponse& home) {
    if (!kTower.term(world).number || !kTower.isNews(world)) return;
    auto notice = noticeOf(*kTower.menu(world), kTower.id(world));
    notice->dest_type = kTower.destination;
    notice->intro_skit = skit(world, "tower_again");
    home.event_notice_dialog_list.add(notice);
}
void addBadges(World& world, Badges& all) { all.add(untilViewed(world, GameDef::MENU_BADGE_TYPE_TOWER_AUTO_SETTING)); }

}  // namespace

static void answer(World& world, const EventTowerTopRequest&, EventTowerTopResponse& reply) {
    // Only this call enters a new term. The others refuse when theirs is over.
    auto& tower = world.ofAccount<SavedTower>(begin);
    enterTerm(world, tower, kTower.term(world).number, kRecord);

    showShared(world, reply);
    reply.banner = kTower.shownBanner();
    reply.bg_name = "bg_tower_event_match";
    reply.guide = guideOf(world, kGuide, "guide_tower");
    reply.ticket_num = world.amount(GameDef::PRIZE_TYPE_ITEM, kBoxTicket);

    reply.last_area_id = std::max(areaOf(tower.last_stage_id), 1);
    // Whoever has cleared an area is shown the next one.
    if (tower.last && tower.last->area_clear_flg) reply.last_area_id = std::min(reply.last_area_id + 1, kAreaCount);

    Array<Ref<SSvEventAreaInfo>>* lists[] = {&reply.area_normal, &reply.area_hard, &reply.area_very_hard};
    // The screen shows the highest area on top.
    for (int area = kAreaCount; area >= 1; --area) lists[levelOf(area)]->add(describeArea(world, area));

    reply.star_reward_normal = prizeCells(world, forLevelStars(tower, 0));
    reply.star_reward_hard = prizeCells(world, forLevelStars(tower, 1));
    reply.star_reward_very_hard = prizeCells(world, forLevelStars(tower, 2));
    reply.is_gain_normal_task_prize = hasAllStars(tower, 0);
    reply.is_gain_hard_task_prize = hasAllStars(tower, 1);
    reply.is_gain_very_hard_task_prize = hasAllStars(tower, 2);
}

static void answer(World& world, const EventTowerAreaRequest& request, EventTowerAreaResponse& reply) {
    auto& tower = towerOf(world);
    int area = request.area_id;
    checkArea(tower, area);
    tower.is_introduced = 1;

    showShared(world, reply);
    reply.area_name = kAreas[area - 1];
    reply.area_ab_id = pictureOf(area);
    reply.bg_image = "bg_tower_event_match";
    reply.emblem_image = emblemOf(area);
    reply.event_ticket_num = world.amount(GameDef::PRIZE_TYPE_ITEM, kBoxTicket);

    reply.star = starsOf(tower, area);
    reply.star_max = kStarsOfArea;
    reply.notifications = feverNotice(tower);

    for (int chip = 1; chip <= kChipCount; ++chip) reply.chips.add(describeChip(world, area, chip));
    auto* next = reply.chips.find([](auto& chip) { return !chip->is_locked && !chip->is_clear; });
    reply.current_chip_id = next ? (*next)->stage_id : tower.last_stage_id;

    reply.guide = guideOf(world, kMapGuide, "guide_tower_map");
    reply.menu_badge_list = badges(world);

    reply.area_comp_reward = prizeCells(world, forAreaStars(area));
    reply.is_gain_task_prize = reply.star == kStarsOfArea;

    // The tower goes on by itself only for a user who has played a few of its matches himself.
    bool mustPlayFirst = ownMatchesLeft(world, GameDef::MATCH_CATEGORY_TOWER_STAGE) > 0;
    reply.is_lock_auto_progress = reply.is_lock_auto_repeat = mustPlayFirst;
}

static void answer(World& world, const EventTowerMatchMenuRequest& request, EventTowerMatchMenuResponse& reply) {
    auto [area, chip] = unlockedStage(towerOf(world), request.stage_id);
    announceStage(world, stageOf(world, area, chip), request, reply);
    reply.area_name = kAreas[area - 1];
    reply.emblem_image = emblemOf(area);
    reply.notifications = feverNotice(towerOf(world));
}

static void answer(World& world, const EventTowerMatchExecRequest& request, EventTowerMatchExecResponse& reply) {
    auto& tower = towerOf(world);
    auto [area, chip] = unlockedStage(tower, request.stage_id);
    Stage stage = stageOf(world, area, chip);

    tower.last_stage_id = request.stage_id;  // from where the user goes on when he comes back
    tower.last = New<TowerOutcome>();        // what the result will tell of this match
    tower.last->stage_id = request.stage_id;
    reply.stage_id = request.stage_id;

    if (tower.fever_matches > 0) {
        --tower.fever_matches;
        if (tower.fever_kind == MoreExp) {
            tower.last->fever_exp = kFeverFactor;
            stage.exp *= kFeverFactor;
        } else {
            tower.last->fever_item_drop = kFeverFactor;
            for (auto& prize : stage.winPrizes) prize->num *= kFeverFactor;
        }
    }

    Played& played = playStage(world, stage, request, reply);
    countMissions(world, area, chip, played);
}

static void answer(World& world, const EventTowerMatchResultRequest&, EventTowerMatchResultResponse& reply) {
    auto& tower = towerOf(world);
    reportMatch(world, GameDef::MATCH_CATEGORY_TOWER_STAGE, reply);
    copySameFields(*tower.last, reply);
    auto [area, chip] = unlockedStage(tower, tower.last->stage_id);
    showMissions(tower, area, chip, reply);
    reply.play_tower_drama_uniq_id = nextStory(tower);
    reply.sche_en_recovery_info = energyOffer(world, stageOf(world, area, chip).energy);
    reply.bg_name = "bg_tower_event_match";
}

static void answer(World& world, const EventTowerDramaPlayRequest& request, EventTowerDramaPlayResponse& reply) {
    auto& tower = towerOf(world);
    int64_t id = request.uniq_id;
    int kind = int(id / 100);
    int area = int(id % 100);

    // A story is told when it is due, and again whenever the user wishes. The one before a final is never due: the map offers it.
    bool wasDue = tower.dramas_due.remove(id);
    if (!wasDue && kind != BeforeFinal && !tower.dramas_told.contains(id)) refuseUnknown();
    checkArea(tower, area);

    if (!tower.dramas_told.contains(id)) tower.dramas_told.add(id);
    if (wasDue && kind == FeverChoice) tower.open_choice = id;

    bool isBeforeFinal = kind == BeforeFinal;
    auto story = isBeforeFinal ? storyBeforeFinal(world, stageOf(world, area, kFinal).teamId) : skit(world, kStories[kind - 1]);
    story->is_send_result = kind == FeverChoice;

    // These two show a dialog that comes without the area's name and picture.
    if (kind == AreaCleared || kind == AreaOpened) {
        story->skit_dialog[0]->msg = kAreas[area - 1];
        story->skit_dialog[0]->img_name = pictureOf(area);
    }

    reply.play_drama = New<SSvTowerDramaInfo>();
    reply.play_drama->uniq_id = id;
    reply.play_drama->skit = story;

    // No other story follows one that is told again.
    if (wasDue) reply.play_tower_drama_uniq_id = nextStory(tower);
}

static void answer(World& world, const EventTowerSaveChoiceRequest& request, EventTowerSaveChoiceResponse& reply) {
    auto& tower = towerOf(world);
    reply.play_tower_drama_uniq_id = nextStory(tower);
    if (tower.open_choice == 0 || request.uniq_id != tower.open_choice) return;
    tower.open_choice = 0;
    tower.fever_kind = request.idx == MoreExp ? MoreExp : MoreItems;
    tower.fever_matches = kFeverMatches;
}

FEATURE(.addBadges = addBadges, .addEvents = addEvents, .showAtHome = showAtHome)
ANSWERS(EventCalls)

}  // namespace sandbox
