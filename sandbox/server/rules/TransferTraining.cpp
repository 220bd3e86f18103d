#include "sandbox/server/rules/TransferTraining.h"

#include "api/HumanRsrc.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Parameters.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;
using Club = Common::SSvLoandealBase;

constexpr int kFinishNowShopItem = 37;              // has the price of an early return
constexpr int kGainPerGrade = kParameterScale / 2;  // what each grade of a lesson adds to the parameter that is taught
constexpr int kBestGrade = 7;
constexpr int kNoId = 0;  // money has none

// What opening each slot costs. The first slot is open from the start.
constexpr struct {
    int type, num;
} kSlotPrices[] = {{0, 0}, {GameDef::PRIZE_TYPE_COIN, 100000}, {GameDef::PRIZE_TYPE_CP, 100}};

// The two parameters that a club teaches, as its `param_info` names them. The first row is that of club 1. A club without a row
// teaches any.
constexpr int kTaught[][2] = {
    {GameDef::PLAYER_PARAM_TYPE_SHOOT, GameDef::PLAYER_PARAM_TYPE_DRIBBLE},
    {GameDef::PLAYER_PARAM_TYPE_SHOOT, GameDef::PLAYER_PARAM_TYPE_TRAP},
    {GameDef::PLAYER_PARAM_TYPE_PASS, GameDef::PLAYER_PARAM_TYPE_KEEP},
    {GameDef::PLAYER_PARAM_TYPE_PASS, GameDef::PLAYER_PARAM_TYPE_STAMINA},
    {GameDef::PLAYER_PARAM_TYPE_MARK, GameDef::PLAYER_PARAM_TYPE_TACKLE},
    {GameDef::PLAYER_PARAM_TYPE_POWER, GameDef::PLAYER_PARAM_TYPE_PASSCUT},
    {GameDef::PLAYER_PARAM_TYPE_SAVING, GameDef::PLAYER_PARAM_TYPE_HIGHBALL},
};

void begin(World&, SavedTransferTraining& saved) {
    for (size_t i = 0; i < std::size(kSlotPrices); ++i) {
        saved.slots.add(New<TransferSlot>());
        saved.slots.last()->slot_idx = saved.slots.size();
        saved.slots.last()->is_unlock = i == 0;
    }
}

Array<Ref<TransferSlot>>& slotsOf(World& world) { return world.ofCareer<SavedTransferTraining>(begin).slots; }
TransferSlot& slotOf(World& world, int slot) { return rowOf(slotsOf(world), &SSvLoandealSlot::slot_idx, slot); }
const Club& clubOf(World& world, int id) { return rowOf(world.master().c4->Loandeal, &Club::loandeal_id, id); }
bool isOver(World& world, const TransferSlot& slot) { return slot.player_uniq_id != 0 && slot.end_tm <= world.now(); }

TransferSlot& runningSlot(World& world, int number) {
    TransferSlot& slot = slotOf(world, number);
    if (!slot.player_uniq_id || isOver(world, slot)) refuse("LOANDEAL_IMMEDIATE_ALREADY_FIN", "この留学はもう終わっています。");
    return slot;
}

// Draws what the player has learnt at this club. The longer he was there, the better grades he can have.
void drawLesson(SSvLoandealExecResult& result, const Club& club, bool isKeeper, matches::Dice dice) {
    bool hasSubjects = club.loandeal_id <= int(std::size(kTaught));
    int grades = std::min(2 + club.hour / 2, kBestGrade);
    result.ability_id = club.gain_ability_list.get(dice.below(club.gain_ability_list.size()));

    // Two different parameters that he can use, for a club that teaches any. They are drawn for every club, or the dice below would
    // fall differently.
    constexpr int kTeachable = kEvaluationSlots - 1;  // all but the last, his tactics
    int first = dice.below(kTeachable);
    int second = (first + 1 + dice.below(kTeachable - 1)) % kTeachable;
    result.param_type_1 = hasSubjects ? kTaught[club.loandeal_id - 1][0] : paramOfSlot(first, isKeeper);
    result.param_type_2 = hasSubjects ? kTaught[club.loandeal_id - 1][1] : paramOfSlot(second, isKeeper);

    result.param_grade_1 = 1 + dice.below(grades);
    result.param_grade_2 = 1 + dice.below(grades);
    result.param_val_1 = result.param_grade_1 * kGainPerGrade;
    result.param_val_2 = result.param_grade_2 * kGainPerGrade;
}

// Writes on his card what he has learnt. `place` is the card's place for it; 0 stands for the first free one.
void keepResult(SSvPlayerDetail& player, int place, const TransferSlot& slot) {
    auto isMeant = [&](auto& one) { return place ? one->slot_idx() == place : !one->loan_id; };
    auto* kept = player.loan_ress.find([&](auto& one) { return one->is_unlock() && isMeant(one); });
    if (!kept) refuse("LOANDEAL_START_PLAYER_SLOT_NOT_UNLOCKED", "この成果を残す枠がありません。");

    auto& result = *slot.result;
    (*kept)->loan_id = slot.loandeal_id;
    (*kept)->abi_id = result.ability_id;
    (*kept)->pms = {{result.param_type_1, result.param_val_1, result.param_grade_1},
        {result.param_type_2, result.param_val_2, result.param_grade_2}};
    setTrainingBonus(player);
}

void bringHome(World& world, TransferSlot& slot) {
    auto player = world.player(slot.player_uniq_id);
    player->is_loan = 0;
    player->f_lock_enha = 0;  // he can be developed again
    slot.player_uniq_id = 0;
    slot.result = nullptr;
    updateWorth(world, *player);
}

// A player who left while the clock was ahead comes back as if he had left now.
void followClock(World& world) {
    for (auto& slot : slotsOf(world))
        if (slot->player_uniq_id)
            slot->end_tm = std::min(slot->end_tm, world.now() + clubOf(world, slot->loandeal_id).hour * kHour);
}

void addBadge(World& world, Badges& badges) {
    int playersBack = slotsOf(world).where([&](auto& slot) { return isOver(world, *slot); }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_LOANDEAL, playersBack));
}

}  // namespace

Array<Ref<SSvLoandealSlot>> transferSlotsOf(World& world) {
    bool isOneBeforeOpen = true;  // slots are opened one after the other
    return slotsOf(world).map([&](auto& slot) {
        auto shown = New<SSvLoandealSlot>();
        copySameFields(*slot, *shown);
        auto& price = kSlotPrices[slot->slot_idx - 1];
        shown->is_enable_unlock = isOneBeforeOpen && !slot->is_unlock;
        isOneBeforeOpen = slot->is_unlock;
        if (!slot->is_unlock) shown->cost_prize_list = {prizeOf(price.type, kNoId, price.num)};

        // The story of his return is sent while he is still away, since the reply with his result has no field for it.
        if (slot->player_uniq_id && !slot->result) shown->skit = skit(world, "back_from_loan");
        return shown;
    });
}

bool hasFreeSlot(World& world) {
    return slotsOf(world).find([](auto& slot) { return slot->is_unlock && !slot->player_uniq_id; });
}

bool hasNobodyToSpare(World& world) {
    return world.career().players.where([](auto& player) { return !player->is_loan; }).size() <= kStarters + kBench;
}

void unlockSlot(World& world, int number) {
    TransferSlot& slot = slotOf(world, number);
    if (slot.is_unlock) refuse("LOANDEAL_SLOT_ALREADY_UNLOCKED", "この枠は解放できません。");
    if (!slotOf(world, number - 1).is_unlock) refuse("LOANDEAL_SLOT_NOT_UNLOCK_PREV_SLOT", "この枠は解放できません。");
    auto& price = kSlotPrices[number - 1];
    world.pay(price.type, kNoId, price.num);
    slot.is_unlock = 1;
}

void sendAway(World& world, int number, int clubId, int64_t uniqId) {
    TransferSlot& slot = slotOf(world, number);
    auto player = world.player(uniqId);
    const Club& club = clubOf(world, clubId);

    if (!slot.is_unlock || slot.player_uniq_id) refuse("LOANDEAL_START_SLOT_ALREADY_USED", "この枠は使えません。");
    if (player->is_loan || player->inj_week > 0 || player->sus_match > 0 || hasNobodyToSpare(world))
        refuse("LOANDEAL_START_WRONG_PLAYER_STATE", "この選手は留学に出せません。");
    // A rented player could be sent back to the other club meanwhile, and then never be collected here.
    if (rentedPlayers(world).contains(uniqId)) refuse("LOANDEAL_START_WRONG_PLAYER_STATE", "レンタル中の選手です。");

    world.pay(club.cost_prize->type, club.cost_prize->id, club.cost_prize->num);

    player->is_loan = 1;
    player->f_lock_enha = 1;  // he can't be developed
    player->f_lock_enha_msg = "留学中の選手は強化できません。";

    slot.player_uniq_id = uniqId;
    slot.loandeal_id = clubId;
    slot.end_tm = std::floor(world.now()) + club.hour * kHour;
}

int secondsSavedBy(World& world, int itemId) {
    auto& item = world.master().item(itemId);
    return item.category == GameDef::ITEM_CATEGORY_LOANDEAL_TM_SHORT ? item.val1 * kHour : 0;
}

Array<Ref<SSvPrize>> shortenTraining(World& world, int number, const Array<int>& itemIds) {
    TransferSlot& slot = runningSlot(world, number);
    // The items that save most come first, so that few are used.
    auto sorted = itemIds.sorted([&](int a, int b) { return secondsSavedBy(world, a) > secondsSavedBy(world, b); });

    Array<Ref<SSvPrize>> spare(0);
    for (int id : sorted) {
        if (secondsSavedBy(world, id) == 0) refuseUnknown();
        if (!isOver(world, slot)) {
            world.pay(GameDef::PRIZE_TYPE_ITEM, id, 1);
            slot.end_tm -= secondsSavedBy(world, id);
        } else if (!spare.empty() && spare.last()->id == id) {
            ++spare.last()->num;
        } else {
            spare.add(prizeOf(GameDef::PRIZE_TYPE_ITEM, id, 1));
        }
    }
    return spare;
}

void finishAtOnce(World& world, int number) {
    runningSlot(world, number).end_tm = std::floor(world.now());
    world.pay(GameDef::PRIZE_TYPE_CP, kNoId, world.master().shopItem(kFinishNowShopItem).price);
}

void cancelTraining(World& world, int number) { bringHome(world, runningSlot(world, number)); }

bool isBack(World& world, int number) { return isOver(world, slotOf(world, number)); }

const TransferSlot& welcomeBack(World& world, int number) {
    TransferSlot& slot = slotOf(world, number);
    if (!isOver(world, slot)) refuse("LOANDEAL_FIN_NOT_END_TS", "帰ってきた選手はいません。");
    if (slot.result) return slot;

    auto player = world.player(slot.player_uniq_id);
    const Club& club = clubOf(world, slot.loandeal_id);

    auto result = New<SSvLoandealExecResult>();
    slot.result = result;
    result->cur_level = player->lv;
    result->cur_exp = player->exp;
    gainExperience(*player, world.master(), club.gain_exp);
    result->new_level = player->lv;
    result->new_exp = player->exp;

    // Only a player who has been awakened learns more. An evolution sets `aw_lv` back to 0.
    if (player->aw_lv > 0 || player->evol_cnt > 0) {
        bool isKeeper = player->pd_id == GameDef::POS_DETAIL_GK;
        auto seed = uint64_t(slot.end_tm + player->uniq_id);  // another one for each stay abroad
        drawLesson(*result, club, isKeeper, matches::Dice(seed));
    }

    updateWorth(world, *player);
    world.did(Deed::ReachedPlayerLevel, player->lv);
    return slot;
}

Ref<SSvPlayerDetail> collectPlayer(World& world, int number, int place, bool dropsResult) {
    welcomeBack(world, number);  // in case nobody has asked for his result yet
    TransferSlot& slot = slotOf(world, number);
    auto player = world.player(slot.player_uniq_id);
    bool hasLearnt = slot.result->param_type_1 != 0;
    if (hasLearnt && !dropsResult) keepResult(*player, place, slot);
    bringHome(world, slot);
    world.did(Deed::FinishedTransferTraining);
    return player;
}

FEATURE(.catchUp = followClock, .addBadges = addBadge)

}  // namespace sandbox
