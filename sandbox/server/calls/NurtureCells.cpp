// The cards of the star challenge on which nobody plays a match.
#include "api/Skit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Nurture.h"

namespace sandbox {

using namespace nurture;

// ---- Lessons

namespace {

// Answers the board cards that bring a lesson, rest, a shared meal or a random event. A select
// call shows what there is to choose, and the exec call that follows asks runAt() for the run,
// which refuses unless that step is due, then changes the run and sends it back to the board.
// Lessons of the three kinds share the templates and functions below, told apart by a Kind. A
// lesson without a free slot takes two more calls: take() keeps it in the run as pending and sets
// the overwriting step, and overwrite() puts it into the slot that the user names.
struct Kind {
    int type;
    int choosing;     // the step on which the user chooses a lesson
    int overwriting;  // the step on which he chooses the slot for it, when none is free
};
// A Kind ties the type of a lesson to its own two steps, so that take() sets exactly the step
// which showPending() and overwrite() will ask for.
constexpr Kind kAbility = {GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_OVERWRITE_SELECT};
constexpr Kind kSkill = {GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_OVERWRITE_SELECT};
constexpr Kind kBuff = {GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_OVERWRITE_SELECT};

// fullSlotsOf() has no list while a slot is free.
bool hasFreeSlot(World& world, const Kind& kind) { return !fullSlotsOf(world, kind.type); }

// Fills those of the three lists that the reply has.
void showFullSlots(World& world, wire::Record& reply) {
    // This reply type has all three lists, so it serves as the source, and a reply with just one
    // of them gets that one by its name.
    EventNurtureCellNormalMatchLearnSelectResponse all;
    all.overwrite_ability_list = fullSlotsOf(world, kAbility.type);
    all.overwrite_activeskill_list = fullSlotsOf(world, kSkill.type);
    all.overwrite_passiveskill_list = fullSlotsOf(world, kBuff.type);
    copySameFields(all, reply);
}

// A template, since the replies of the three kinds are separate types with fields of the same
// names. take() asks for the offers anew and looks up the chosen id among them, so offersOf() has
// to give the same lessons as long as the run has not moved on.
template <class Reply>
void offer(World& world, const Kind& kind, Reply& reply) {
    showFullSlots(world, reply);
    reply.learn_list = offersOf(world, kind.type);
    if (!hasFreeSlot(world, kind)) reply.notice = "枠がいっぱいです。習得すると入れ替えになります。";
}

// Pays for a lesson. Returns whether it still waits for a slot, since none is free.
bool take(World& world, const Kind& kind, int id, bool skips) {
    NurtureRun& run = runAt(world, kind.choosing);  // refuses when another step is due
    backToBoard(world);                             // a lesson that has to wait for a slot sets another step, below
    // A skipped lesson costs nothing. The board is due already, and false tells the game not to
    // ask for a slot.
    if (skips) return false;
    auto offers = offersOf(world, kind.type);
    auto* taken = offers.find([&](auto& one) { return one->learn_info->base_id == id; });
    if (!taken) refuseUnknown();

    // The price comes off first and the rest is tested, so spending everything is allowed: 20
    // points for a lesson of 20 leave 0 and pass, while 19 would leave -1 and are refused.
    run.points -= (*taken)->need_pt;
    if (run.points < 0) refuse("NURTURE_POINT_NOT_ENOUGH", "育成ポイントが足りません。");
    // With room left, the lesson is learned at once and learn() gets no slot. Only a full list
    // needs the user's decision.
    if (hasFreeSlot(world, kind)) {
        learn(world, *(*taken)->learn_info);
        return false;
    }

    // The lesson is paid for by now. Keeping it in the run lets overwrite() teach it in a later
    // call without looking up the offer or charging again.
    run.pending = *taken;
    run.pending->skit = nullptr;  // it has been told with the offer
    // Replaces the step that backToBoard() set above, so it has to come after it.
    saved(world).dest = kind.overwriting;
    return true;
}

// The check of the step comes first because take() sets the pending lesson and the overwriting
// step together: at that step there is a lesson to show.
template <class Reply>
void showPending(World& world, const Kind& kind, Reply& reply) {
    reply.learn_info = runAt(world, kind.overwriting).pending;
    showFullSlots(world, reply);
}

// Takes no points, as take() has done so. With `skips` the pending lesson is given up, its price
// is not returned, and the slots stay as they are.
void overwrite(World& world, const Kind& kind, int slotCategory, int slot, bool skips) {
    // Without this check, a repeated call would teach the pending lesson again for nothing.
    NurtureRun& run = runAt(world, kind.overwriting);
    if (!skips) learn(world, *run.pending->learn_info, slotCategory, slot);
    backToBoard(world);
}

}  // namespace

static void answer(
    World& world, const EventNurtureCellAbilityGetSelectRequest&, EventNurtureCellAbilityGetSelectResponse& reply) {
    offer(world, kAbility, reply);
}
static void answer(
    World& world, const EventNurtureCellActiveSkillGetSelectRequest&, EventNurtureCellActiveSkillGetSelectResponse& reply) {
    offer(world, kSkill, reply);
}
static void answer(
    World& world, const EventNurtureCellPassiveSkillGetSelectRequest&, EventNurtureCellPassiveSkillGetSelectResponse& reply) {
    offer(world, kBuff, reply);
}

static void answer(
    World& world, const EventNurtureCellAbilityGetExecRequest& request, EventNurtureCellAbilityGetExecResponse& reply) {
    // True sends the user on to choose a slot; false means that the lesson is learned or was
    // skipped.
    reply.is_overwrite = take(world, kAbility, request.id, request.skip);
}
static void answer(
    World& world, const EventNurtureCellActiveSkillGetExecRequest& request, EventNurtureCellActiveSkillGetExecResponse& reply) {
    reply.is_overwrite = take(world, kSkill, request.id, request.skip);
}
static void answer(
    World& world, const EventNurtureCellPassiveSkillGetExecRequest& request, EventNurtureCellPassiveSkillGetExecResponse& reply) {
    reply.is_overwrite = take(world, kBuff, request.id, request.skip);
}

static void answer(
    World& world, const EventNurtureCellAbilityOverwriteSelectRequest&, EventNurtureCellAbilityOverwriteSelectResponse& reply) {
    showPending(world, kAbility, reply);
}
static void answer(World& world, const EventNurtureCellActiveSkillOverwriteSelectRequest&,
    EventNurtureCellActiveSkillOverwriteSelectResponse& reply) {
    showPending(world, kSkill, reply);
}
static void answer(World& world, const EventNurtureCellPassiveSkillOverwriteSelectRequest&,
    EventNurtureCellPassiveSkillOverwriteSelectResponse& reply) {
    showPending(world, kBuff, reply);
}

static void answer(
    World& world, const EventNurtureCellAbilityOverwriteExecRequest& request, EventNurtureCellAbilityOverwriteExecResponse&) {
    overwrite(world, kAbility, kOwnSlot, request.slot_idx, request.skip);
}
static void answer(World& world, const EventNurtureCellActiveSkillOverwriteExecRequest& request,
    EventNurtureCellActiveSkillOverwriteExecResponse&) {
    // For an active skill the user also names the category of the slot, whereas abilities and
    // passive skills pass kOwnSlot.
    overwrite(world, kSkill, request.category, request.slot_idx, request.skip);
}
static void answer(World& world, const EventNurtureCellPassiveSkillOverwriteExecRequest& request,
    EventNurtureCellPassiveSkillOverwriteExecResponse&) {
    overwrite(world, kBuff, kOwnSlot, request.slot_idx, request.skip);
}

static void answer(
    World& world, const EventNurtureCellNormalMatchLearnSelectRequest&, EventNurtureCellNormalMatchLearnSelectResponse& reply) {
    // No kind is fixed here, unlike for the lessons above, so the lists of all three are shown.
    showFullSlots(world, reply);
    reply.special_bonus_list = bonusesOf(world);
}

// The bonus for a hard match that was won. It costs no points, and category and slot come with the
// same request, so there is no pending lesson and no second step even if the slots are full.
static void answer(
    World& world, const EventNurtureCellNormalMatchLearnExecRequest& request, EventNurtureCellNormalMatchLearnExecResponse&) {
    runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_LEARN_SELECT);  // refuses when another step is due
    auto bonuses = bonusesOf(world);
    auto* taken = bonuses.find([&](auto& one) { return one->base_id == request.id; });
    if (!taken) refuseUnknown();
    if (!request.skip) learn(world, **taken, request.category, request.slot_idx);
    backToBoard(world);
}

// ---- Rest, and time together

static void showCompanions(World& world, int gain, wire::Record& reply) {
    // Serves both cards on which companions are chosen. The list is built in one reply type and
    // copied by field name into the other as well.
    EventNurtureCellPlayableNumUpSelectResponse list;
    list.add_value = gain;
    // The same limit that companionsNamed() enforces when the choice comes back.
    list.player_max = kMostChosen;
    list.player_detail_list = companionsOf(runOf(world));
    list.uniform = world.career().uniform;
    list.join_player_list = slotsOf(world);
    list.pl_remain_match_list = runOf(world).playable;
    copySameFields(list, reply);
}

static Players companionsNamed(const NurtureRun& run, const Array<int64_t>& uids) {
    Players players = companionsOf(run).where([&](auto& player) { return uids.contains(player->uniq_id); });
    // The first comparison catches strangers and duplicates alike: the ids 5 and 5 find one
    // player, and 1 is not 2. An empty choice passes and gives an empty list.
    if (players.size() != uids.size() || players.size() > kMostChosen)
        refuse("NURTURE_JOIN_PLAYER_WRONG", "この選手は同行していません。");
    return players;
}

static Players someCompanions(const NurtureRun& run) {
    auto dice = diceOf(run, Chance::Luck, run.day);
    // Players drop out at random until kMostChosen are left, the range of the dice shrinking with
    // the list. A group that is small enough stays whole, without a roll.
    Players players = companionsOf(run);
    while (players.size() > kMostChosen) players.removeAt(dice.below(players.size()));
    return players;
}

static void answer(World& world, const EventNurtureCellConditionUpExecRequest&, EventNurtureCellConditionUpExecResponse&) {
    toneUp(runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CONDITION_UP_SELECT));
    backToBoard(world);
}

static void answer(
    World& world, const EventNurtureCellPlayableNumUpSelectRequest&, EventNurtureCellPlayableNumUpSelectResponse& reply) {
    showCompanions(world, kRecovered, reply);
}

static void answer(
    World& world, const EventNurtureCellPlayableNumUpExecRequest& request, EventNurtureCellPlayableNumUpExecResponse& reply) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PLAYABLE_NUM_UP_SELECT);
    // The automatic choice goes through the same check below as the user's own.
    reply.recovery_player_list = request.is_auto ? mostTired(run) : companionsNamed(run, request.uids);
    // Everyone is checked before recover() touches anyone, so one player at the limit refuses the
    // whole request instead of leaving it half done.
    for (auto& player : reply.recovery_player_list)
        if (playableOf(run, player->uniq_id) >= kMostPlayable)
            refuse("NURTURE_JOIN_PLAYER_DISABLE_STATE", "これ以上は上げられません。");
    recover(run, reply.recovery_player_list);
    backToBoard(world);
}

// Companions who share a meal play better together afterwards.
static void answer(
    World& world, const EventNurtureCellCombinationUpSelectRequest&, EventNurtureCellCombinationUpSelectResponse& reply) {
    // What the screen shows as the gain. bond() is given no amount, so changing this number alone
    // changes only the display.
    constexpr int kOneMeal = 1;
    showCompanions(world, kOneMeal, reply);
}

static void answer(
    World& world, const EventNurtureCellCombinationUpExecRequest& request, EventNurtureCellCombinationUpExecResponse&) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_COMBINATION_UP_SELECT);
    // Who eats together is left to chance in the automatic case, while the card for recovery picks
    // the most tired.
    bond(world, request.is_auto ? someCompanions(run) : companionsNamed(run, request.uids));
    backToBoard(world);
}

// ---- Something happens

static void answer(World& world, const EventNurtureCellRandomSelectRequest&, EventNurtureCellRandomSelectResponse& reply) {
    runOf(world);  // refuses when there is no run
    reply.skit = story(world, "nurture_day_off");
    reply.skit->is_send_result = 1;  // what the user chooses in it is sent here
}

// Whoever fails gets a few points for having tried.
static void answer(World& world, const EventNurtureCellRandomExecRequest& request, EventNurtureCellRandomExecResponse& reply) {
    enum { Train = 1, Rest, GoOut };  // a number beyond them counts as the nearest
    constexpr int kPoints = 40, kComfort = 10;
    constexpr float kChance = .7f;
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_CELL_RANDOM_SELECT);

    // The choice goes into the dice along with the day, so each answer has a roll of its own.
    bool succeeds = diceOf(run, Chance::Luck, run.day, request.idx).happens(kChance);
    // A failure ends up here whatever was chosen: GoOut gives 40 points to nobody, but 10 if it
    // fails. Train gives 40 or 10.
    if (!succeeds || request.idx <= Train) {
        reply.type = GameDef::EVENT_NURTURE_RANDOM_BONUS_NURTURE_PT;
        reply.num = succeeds ? kPoints : kComfort;
        run.points += reply.num;
        reply.info = Format::text("育成ポイントを{0}獲得しました。", reply.num);
    } else if (request.idx >= GoOut) {
        reply.type = GameDef::EVENT_NURTURE_RANDOM_BONUS_COMBINATION;
        // The companions come from someCompanions(), as with a meal in the automatic case. No
        // number is reported for this bonus.
        bond(world, someCompanions(run));
        reply.info = "仲間の連携が良くなりました。";
    } else if (Players tired = mostTired(run); !tired.empty()) {  // Rest helps the tired, or else everybody's form
        // Only a success with exactly 2 gets this far, since 1 and below and 3 and above are dealt
        // with.
        reply.type = GameDef::EVENT_NURTURE_RANDOM_BONUS_REMAIN_MATCH;
        reply.num = kRecovered;
        recover(run, tired);
        reply.info = "疲れていた仲間が回復しました。";
    } else {
        // Nobody is tired, so recovery would be wasted.
        reply.type = GameDef::EVENT_NURTURE_RANDOM_BONUS_CONDITION;
        toneUp(run);
        reply.info = "みんなの調子が上がりました。";
    }

    // Tells of the roll alone. The type above can't show it, as points are given for a failure and
    // for successful training.
    reply.result =
        succeeds ? GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_SUCCESS : GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_FAILURE;
    reply.title = succeeds ? "大成功！" : "まずまず";
    reply.skit = story(world, "nurture_evening");
    backToBoard(world);
}

ANSWERS(EventNurtureCalls)

}  // namespace sandbox
