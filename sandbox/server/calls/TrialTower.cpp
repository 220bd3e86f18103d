// The trial tower: numbered stages that grow harder, every fifth a special one.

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
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/TermRecord.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;

namespace sandbox {
namespace {

constexpr TermEvent kTrial = {.type = GameDef::BATTLE_EVENT_TYPE_TRIAL_TOWER,
    .banner = "banner_trial_tower",
    .slogan = "どこまで登れるか挑戦しよう！",
    .page = "trials",
    .days = 4 * kEventDays,
    .emblem = "event_emblem_l47000010",
    .refusal = "EVENT_TOWER_FIN_TO_HOME"};
constexpr int kStages = 30;
constexpr int kSpecialEvery = 5;  // so often a stage is a special one
constexpr int kEnergy = 5;        // that a match costs
constexpr int kGuide = 474;
constexpr int kBeforeLastStage = 1, kAfterLastStage = 2;  // stories
constexpr const char* kGround = "bg_event_toweroftrials_top";

void begin(World& world, SavedTrialTower& tower) {
    int best = tower.cleared;
    copySameFields(SavedTrialTower(), tower);  // empties it
    tower.previous_best = best;
    tower.term = kTrial.term(world).number;
    tower.base_grade = world.career().best_grade;
}

constexpr TermRecord<SavedTrialTower> kRecord = {"trial tower", &SavedTrialTower::term, begin};

// Refuses when the term is over that the user has entered.
SavedTrialTower& towerOf(World& world) {
    auto& tower = world.ofAccount<SavedTrialTower>(begin);
    kTrial.checkTerm(world, tower.term);
    return tower;
}

int newestOpen(const SavedTrialTower& tower) { return std::min(tower.cleared + 1, kStages); }
// The story if the user doesn't know it yet, otherwise 0.
int untold(const SavedTrialTower& tower, int story) { return tower.dramas_told.contains(story) ? 0 : story; }

// For the first win. Only special stages have any: CP, or a player every second time.
StagePrizes firstPrizes(const SavedTrialTower& tower, int number) {
    bool isSpecial = number % kSpecialEvery == 0;
    if (!isSpecial) return StagePrizes(0);

    bool bringsPlayer = number % (2 * kSpecialEvery) == 0;
    if (!bringsPlayer) return {prizeOf(GameDef::PRIZE_TYPE_CP, 0, 10 * number)};

    int rarity = 2 + number / (2 * kSpecialEvery);  // three stars at stage 10, four at 20, five at 30
    int pick = tower.term + number;                 // another player in each term
    return {starPlayer(rarity, pick)};
}

Stage stageOf(World& world, int number) {
    int grade = towerOf(world).base_grade - 10 + number / 2;  // at first far below the user's best deck, at last above it
    int proof = kProofBronze + (number - 1) / 10;             // an item for awakenings: a better one every ten stages
    return {.category = GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE,
        .teamId = stageTeamId(world, number, grade),
        .title = Format::text("ステージ{0}", number),
        .energy = kEnergy,
        .exp = 60 + 10 * number,
        .prizes = {prizeOf(GameDef::PRIZE_TYPE_COIN, 0, kEnergy * kCoinsOfEnergy)},
        .winPrizes = {prizeOf(GameDef::PRIZE_TYPE_ITEM, proof, 1)}};
}

// Refuses a stage that can't be played yet.
Stage unlockedStage(World& world, int number) {
    if (number < 1 || number > newestOpen(towerOf(world))) refuse("DATA_NOT_EXIST", "このステージはまだ解放されていません。");
    return stageOf(world, number);
}

Ref<SSvEventTrialStage> describe(World& world, int number) {
    auto& tower = towerOf(world);
    Stage stage = stageOf(world, number);
    auto info = New<SSvEventTrialStage>();

    info->stage_id = info->stage_no = number;
    info->is_locked = number > newestOpen(tower);
    info->is_clear = number <= tower.cleared;
    info->is_gain_clear_prize_reward = info->is_clear;  // the first win has brought the prizes
    info->name = stage.title;

    info->clear_prize = prizeCells(world, firstPrizes(tower, number));
    if (number == kStages) info->play_trial_tower_drama_uniq_id = untold(tower, kBeforeLastStage);

    auto team = info->fighting_team_info = New<SSvEventTrialStageFightingTeamInfo>();
    std::tie(team->name, team->emblem_country_id) = nameAndEmblem(world, stage.teamId);
    team->description = stage.title;
    team->prize_list = {stage.prizes[0], stage.winPrizes[0]};
    team->need_sche_en = stage.energy;
    return info;
}

void addEvents(World& world, EventMenus& events) {
    events.add(kTrial.menu(world));
    if (!world.career().guides_seen.contains(kGuide)) events.last()->intro_skit = skit(world, "trial_tower_intro");
}
void addBadges(World& world, Badges& all) { all.add(untilViewed(world, GameDef::MENU_BADGE_TYPE_TRIAL_TOWER_AUTO_SETTING)); }

}  // namespace

static void answer(World& world, const EventTrialTowerTopRequest&, EventTrialTowerTopResponse& reply) {
    // Only this call enters a new term. The others refuse when theirs is over.
    auto& tower = world.ofAccount<SavedTrialTower>(begin);
    enterTerm(world, tower, kTrial.term(world).number, kRecord);

    bool hasClimbed = tower.cleared_seen < tower.cleared;  // since the last visit
    tower.cleared_seen = tower.cleared;
    reply.unlock_stage_flag = hasClimbed && tower.cleared < kStages;
    reply.stage_complete_flag = hasClimbed && tower.cleared == kStages;
    reply.current_stage_no = reply.arrival_stage_no = newestOpen(tower);
    reply.prev_event_max_stage = tower.previous_best;

    for (int number = 1; number <= kStages; ++number) reply.stages.add(describe(world, number));
    reply.guide = guideOf(world, kGuide, "guide_trial_tower");
    reply.bg_image = reply.bg_name = kGround;

    reply.fin_ts = kTrial.term(world).end;
    reply.banner = kTrial.shownBanner();
    reply.menu_badge_list = badges(world);

    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world, kEnergy);
    reply.uniform = world.career().uniform;

    // The tower goes on by itself only once the user has played some matches of it himself.
    reply.is_lock_auto_progress = ownMatchesLeft(world, GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE) > 0;
}

static void answer(World& world, const EventTrialTowerPrizeInfoRequest&, EventTrialTowerPrizeInfoResponse& reply) {
    auto& tower = towerOf(world);
    reply.current_stage_no = tower.cleared;  // in this reply the last stage that was won, and not the next one
    for (int number = 1; number <= kStages; ++number) {
        auto entry = New<SSvEventTrialPrize>();
        entry->stage_no = number;
        entry->is_clear = number <= tower.cleared;

        // A stage that isn't special shows what each match on it brings.
        auto prizes = firstPrizes(tower, number);
        entry->prize_list = prizeCells(world, prizes.empty() ? stageOf(world, number).prizes : prizes);
        reply.clear_prize_list.add(entry);
    }
}

static void answer(World& world, const EventTrialTowerMatchMenuRequest& request, EventTrialTowerMatchMenuResponse& reply) {
    Stage stage = unlockedStage(world, request.stage_no);
    announceStage(world, stage, request, reply);
    reply.stage_name = stage.title;
    reply.emblem_image = kTrial.emblem;
}

static void answer(World& world, const EventTrialTowerMatchExecRequest& request, EventTrialTowerMatchExecResponse& reply) {
    auto& tower = towerOf(world);
    Played& played = playStage(world, unlockedStage(world, request.stage_no), request, reply);
    reply.stage_no = request.stage_no;
    tower.is_first_clear = isDone(Task::Win, played) && request.stage_no > tower.cleared;
    if (!tower.is_first_clear) return;
    ++tower.cleared;
    award(world, firstPrizes(tower, tower.cleared));
}

static void answer(World& world, const EventTrialTowerMatchResultRequest& request, EventTrialTowerMatchResultResponse& reply) {
    auto& tower = towerOf(world);
    reportMatch(world, GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE, reply);
    reply.stage_no = request.stage_no;
    reply.bg_name = kGround;
    reply.sche_en_recovery_info = energyOffer(world, kEnergy);
    reply.is_first_clear = tower.is_first_clear;
    if (tower.is_first_clear) reply.first_clear_prize_list = prizeCells(world, firstPrizes(tower, tower.cleared));
    if (tower.cleared == kStages) reply.play_trial_tower_drama_uniq_id = untold(tower, kAfterLastStage);
}

static void answer(World& world, const EventTrialTowerDramaPlayRequest& request, EventTrialTowerDramaPlayResponse& reply) {
    auto& tower = towerOf(world);
    if (request.uniq_id != kBeforeLastStage && request.uniq_id != kAfterLastStage) refuseUnknown();
    if (!tower.dramas_told.contains(request.uniq_id)) tower.dramas_told.add(request.uniq_id);
    reply.play_drama = New<SSvTrialTowerDramaInfo>();
    reply.play_drama->uniq_id = request.uniq_id;
    reply.play_drama->skit = request.uniq_id == kBeforeLastStage ? storyBeforeFinal(world, stageOf(world, kStages).teamId)
                                                                 : skit(world, "trial_tower_summit");
}

FEATURE(.addBadges = addBadges, .addEvents = addEvents)
ANSWERS(EventCalls)

}  // namespace sandbox
