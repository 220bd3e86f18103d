// The cards of a run, and what its days bring.
#include "api/Grow.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox::nurture {
namespace {

constexpr int kRowsFaceUp = 3;        // days whose cards can be seen in advance
constexpr int kNationalDay = 25;      // on every 25th day, all cards are matches of the national team
constexpr int kDaysOfMilestone = 10;  // from one milestone to the next
constexpr int kCoinsOfDay = 2500;     // a milestone pays as much for each day so far, up to kDaysOfShortRun
constexpr int kCardsPerPrize = 7;     // one card in seven brings money as well
constexpr int kCoinsOfCard = 2000;    // what such a card brings

// One row for each type of card, from type 1 on: how often it is dealt, and the step that follows it.
constexpr struct {
    float weight;
    int dest;
} kCells[kCellTypes] = {
    {6, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU},  // a match against a club
    {3, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU},  // one against a stronger club
    {1, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NATIONAL_TEAM_INFO},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_SELECT_LIST},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_GET_SELECT},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_GET_SELECT},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_GET_SELECT},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CONDITION_UP_SELECT},
    {3, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PLAYABLE_NUM_UP_SELECT},
    {2, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_COMBINATION_UP_SELECT},
    {3, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_RANDOM_SELECT},
};
constexpr int kCardsOfFirstDay[] = {GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP,
    GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_RANDOM};

int typeAt(const NurtureRun& run, int day, int place) {
    // A run begins so far to the right that no place is below 0, which the % couldn't take.
    if (day == 1) return kCardsOfFirstDay[place % int(std::size(kCardsOfFirstDay))];
    if (day % kNationalDay == 0) return GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL;
    float weights[kCellTypes];
    std::ranges::transform(kCells, weights, [](auto& cell) { return cell.weight; });
    return 1 + diceOf(run, Chance::Cell, day, place).pick(weights, kCellTypes);
}

// Whoever has come far trains somebody with four stars, who gets his fifth on the way. He costs more energy, or a user could get
// several such players a day.
int energyOfDay(World& world) {
    constexpr int kUsual = 5, kForFourStars = 15;
    bool hasRisen = runOf(world).rewarded_day >= kDayOfStar;
    int starsAtFirst = traineeOf(world)->rarity - (hasRisen ? 1 : 0);
    return starsAtFirst > kFirstRarity ? kForFourStars : kUsual;
}

Ref<SSvEventNurtureMapCell> cellAt(World& world, int day, int place) {
    NurtureRun& run = runOf(world);
    int type = typeAt(run, day, place);
    auto cell = New<SSvEventNurtureMapCell>();
    copySameFields(rowOf(world.master().c3->NurtureCellInfo, &Common::SSvNurtureCellInfoBase::cell_type, type), *cell);

    cell->pos_x = place;
    cell->need_ap = energyOfDay(world);
    cell->enable_move = 1;

    bool isAgainstClub =
        type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL || type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD;
    bool needsOwnTeam = isAgainstClub || type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE;
    cell->disable_match = needsOwnTeam && !canFieldTeam(run);
    if ((day + place) % kCardsPerPrize == 0) cell->prize_list = {prizeOf(GameDef::PRIZE_TYPE_COIN, 0, kCoinsOfCard)};

    if (!isAgainstClub) return cell;

    Opponent opponent = opponentOf(world, type, day, place);
    cell->tactics_id = opponent.tactics;
    cell->npc_team_info = New<SSvJoinNpcTeam>();
    cell->npc_team_info->npc_emblem_id = opponent.emblem;
    cell->npc_team_info->npc_emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    cell->npc_team_info->grade = opponent.grade;
    return cell;
}

// ---- Milestones

// Shows the player as he is now, and as he will be: the second one is the player himself, whom the caller changes next.
template <class Info>
Ref<Info> growing(const Player& player) {
    auto info = New<Info>();
    info->cur_player_detail = clone(player);
    info->new_player_detail = player;
    return info;
}

void giveAwakening(const Master& master, const Player& player, EventNurtureMapViewResponse& view) {
    auto info = growing<SSvEventNurtureAwakeInfo>(player);
    view.awake_info = info;
    info->cur_awake_info = awakeningOf(*player, master);
    info->cur_skill_lv = info->cur_param_up_lv = info->cur_awake_info->cur_skill_level;
    info->new_skill_lv = info->new_param_up_lv = info->cur_awake_info->new_skill_level;
    awaken(*player, master);
}

void giveRarity(const Master& master, const Player& player, EventNurtureMapViewResponse& view) {
    view.rarity_up_info = growing<SSvEventNurtureRarityUpInfo>(player);
    raiseRarity(master, *player);
    refreshSlots(*player, master);
}

void giveLimitBreak(const Master& master, const Player& player, EventNurtureMapViewResponse& view) {
    auto info = growing<SSvEventNurtureLimitBreakInfo>(player);
    view.breakthrough_info = info;
    info->breakthrough_info = limitBreakOf(master, *player, player->lb_cnt + 1);
    grantLimitBreak(*player, *info->breakthrough_info);
    refreshSlots(*player, master);
}

constexpr struct {
    void (*give)(const Master&, const Player&, EventNurtureMapViewResponse&);
    const char* promise;
} kMilestones[kDaysOfShortRun / kDaysOfMilestone] = {
    {giveAwakening, "育成選手が覚醒します"},
    {giveRarity, "育成選手のレアリティが上がります"},
    {giveLimitBreak, "育成選手が限界突破します"},
};

// Whoever comes further than ever before may take more companions next time, or train somebody better.
Ref<SSvEventNurtureReachMission> noteBestDay(World& world, int day) {
    auto slotsBefore = slotsOf(world);
    Player traineeBefore = nextTrainee(world);
    saved(world).best_day = std::max(saved(world).best_day, day);

    auto mission = New<SSvEventNurtureReachMission>();
    if (Player trainee = nextTrainee(world); trainee->rarity > traineeBefore->rarity) {
        mission->type = GameDef::EVENT_NURTURE_PASSDAY_BONUS_TYPE_NURTURE_PLAYER_RARITY_UP;
        mission->info = "次回は、レアリティの高い選手を育てられます。";
        mission->rarity_before = displayOf(*traineeBefore);
        mission->rarity_after = displayOf(*trainee);
        return mission;
    }

    mission->type = GameDef::EVENT_NURTURE_PASSDAY_BONUS_TYPE_JOIN_PLAYER_NUM_UP;
    mission->info = "次回から、より多くの選手が同行できます。";

    for (auto& slots : slotsOf(world)) {
        auto more = New<SSvEventNurturePlayerAddition>();
        more->pos_id = slots->pos_id;
        more->from = slotsBefore[slots->pos_id - 1]->slot_max;
        more->to = slots->slot_max;
        if (more->to > more->from) mission->player_addition.add(more);
    }
    return mission->player_addition.empty() ? nullptr : mission;
}

}  // namespace

Opponent opponentOf(World& world, int cellType, int day, int place) {
    constexpr int kTactics = 5, kWeakerBy = 4;
    auto& clubs = world.master().c1->ClubTeam;
    auto dice = diceOf(runOf(world), Chance::Opponent, day, place);
    auto& club = *clubs[1 + dice.below(clubs.size() - 1)];  // the first row stands for "no club"

    int grade = runOf(world).grade;
    if (cellType == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL) grade -= kWeakerBy;
    Opponent opponent = {club.name, club.club_team, club.emblem, TacticsDef::BALANCE + dice.below(kTactics), std::max(grade, 1)};

    if (cellType != GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL) return opponent;
    // Not the trainee's own country, nor one with the same players: there are fewer squads than countries.
    auto countries = world.master().c1->Country.where(
        [own = traineeOf(world)->country](auto& row) { return !haveSamePlayers(row->country, own); });
    auto& country = *countries[dice.below(countries.size())];
    opponent.name = country.name;
    opponent.emblem = country.country;
    return opponent;
}

Array<Ref<SSvEventNurtureMapCellTbl>> rowsOf(World& world) {
    NurtureRun& run = runOf(world);
    Array<Ref<SSvEventNurtureMapCellTbl>> rows(0);
    for (int ahead = 1; ahead <= std::min(kRowsFaceUp, lastDayOf(world) - run.day); ++ahead) {
        auto row = New<SSvEventNurtureMapCellTbl>();
        row->total_idx = run.day + ahead;
        // From a card, the way leads straight on or one place to the side.
        for (int place = run.pos_x - ahead; place <= run.pos_x + ahead; ++place)
            row->cell_list.add(cellAt(world, row->total_idx, place));
        rows.add(row);
    }
    return rows;
}

void arrive(World& world, int cellType, bool isAuto) {
    NurtureRun& run = runOf(world);
    ++run.day;
    ++run.played[cellType - 1];
    run.cell_type = cellType;
    run.is_auto = isAuto;

    // Auto-progress spends no points: it passes a lesson by.
    bool isLesson = cellType >= GameDef::EVENT_NURTURE_MAP_CELL_TYPE_ABILITY_GET &&
                    cellType <= GameDef::EVENT_NURTURE_MAP_CELL_TYPE_PASSIVE_SKILL_GET;
    if (!isAuto || !isLesson) saved(world).dest = kCells[cellType - 1].dest;
}

// Each milestone pays the club. The first ones also make the trainee better.
void passMilestone(World& world, EventNurtureMapViewResponse& view) {
    NurtureRun& run = runOf(world);

    if (run.day >= run.rewarded_day + kDaysOfMilestone) {
        if (run.rewarded_day < kDaysOfShortRun)
            kMilestones[run.rewarded_day / kDaysOfMilestone].give(world.master(), traineeOf(world), view);
        run.rewarded_day += kDaysOfMilestone;

        int paidDays = std::min(run.rewarded_day, kDaysOfShortRun);
        view.is_prize_reach = 1;
        view.reach_prize_list = {prizeOf(GameDef::PRIZE_TYPE_COIN, 0, paidDays * kCoinsOfDay),
            prizeOf(GameDef::PRIZE_TYPE_ITEM, kNoteR, paidDays / kDaysOfMilestone)};
        world.give(view.reach_prize_list);
        view.reach_mission = noteBestDay(world, run.rewarded_day);
    }

    if (run.rewarded_day >= lastDayOf(world)) return;

    view.next_mission = New<SSvEventNurtureMission>();
    view.next_mission->day = run.rewarded_day + kDaysOfMilestone;
    view.next_mission->detail_info = run.rewarded_day < kDaysOfShortRun ? kMilestones[run.rewarded_day / kDaysOfMilestone].promise
                                                                        : "資金とアイテムがもらえます";
}

}  // namespace sandbox::nurture
