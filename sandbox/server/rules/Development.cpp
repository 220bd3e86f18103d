#include "sandbox/server/rules/Development.h"

#include "api/Match.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Nicknames.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Purse.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;
using Skill = Common::SSvPlayerSkillBase;

constexpr int kMostMastery = 9;                          // the highest level at which he masters his play style
constexpr int kStepsPerMastery = 3;                      // how many steps he learns for each level of mastery
constexpr int kPlayStyleSlot = 1;                        // the type of all slots but that of the limit break
constexpr int kPoint = kParameterScale * 1000;           // a point of a parameter, in thousandths as on a card
constexpr int kGainPerLevel = kPoint / kLevelsPerPoint;  // by how much a level raises each parameter

// What it costs to make a player a manager.
constexpr int kCoachCoins = 200000;
constexpr int kCoachItem = 10010051;  // a letter that recommends him

constexpr int kNextLevel = 0;           // in place of a level: one step for each slot
constexpr int kBuffIds = buffId(0, 0);  // buffs have higher ids, and the skills that he learns lower ones

// Skills, buffs and the skill of a limit break all keep their ids and levels in this way. A slot shares both arrays with the
// player's card, so a change here is one of the card.
struct Slot {
    int idx, type;
    Array<int> ids;  // what he has, what he can learn now, and what comes next, even if he has to awaken for it
    Array<int> lvs;  // his level, and the highest that is open to him

    int learnt() const { return ids[0]; }
    int next() const { return ids[1]; }
    int level() const { return lvs[0]; }
    bool hasStep() const { return next() > 0 && next() != learnt(); }

    // Says what he can learn after his present level.
    void offer() {
        if (learnt() < 1) {  // then next() is the first level of what this slot teaches, and stays so
            ids[2] = next();
            return;
        }

        int following = learnt() + 1;  // the levels of a skill have ids that follow each other
        int now = level() < lvs[1] ? following : learnt();
        ids[1] = now;
        ids[2] = level() < kMostLevel ? following : now;
    }
};

std::vector<Slot> slotsOf(SSvPlayerDetail& player) {
    std::vector<Slot> slots;
    for (auto& skill : player.ps_skls) slots.push_back({skill->slot_idx, kPlayStyleSlot, skill->ids, skill->lvs});
    for (auto& buff : player.ps_buffs) slots.push_back({buff->slot_idx, kPlayStyleSlot, buff->ids, buff->lvs});

    auto& extra = player.ps_skl_lb;
    if (extra && extra->is_unlock) slots.push_back({0, kLimitBreakSlot, extra->ids, extra->lvs});
    return slots;
}

int stepsOf(SSvPlayerDetail& player) {
    int steps = 0;
    for (auto& slot : slotsOf(player)) steps += slot.level();
    return steps;
}

// He learns the next step of this slot. Returns its row of the master data, which has the price.
const Skill& takeStep(SSvPlayerDetail& player, Slot& slot, const Master& master) {
    const Skill& next = master.skill(slot.next());
    slot.ids[0] = next.skill_id;
    slot.lvs[0] = next.level;
    slot.offer();
    if (stepsOf(player) % kStepsPerMastery == 0) player.ps_m_lv = std::min(player.ps_m_lv + 1, kMostMastery);
    return next;
}

// What a buff does, as the card lists it: which parameter it raises, by how much, and its grade and level.
Array<int> parametersOf(const Master& master, int buff) {
    if (buff < 1) return {0, 0, 0, 0};
    const Skill& row = master.skill(buff);
    return {row.eff_val11, row.eff_val12, row.grade, row.level};
}

// The highest level that his skills and buffs can have now: each awakening opens one more.
int openLevelOf(const SSvPlayerDetail& player) { return player.aw_lv + 1; }

// How many skills he can inherit from other players: one from his first awakening on, two from the third.
int inheritanceSlotsAt(int awakening) { return awakening < 1 ? 0 : awakening < 3 ? 1 : 2; }

// Keeps what he was worth, so that the screen can show the change.
void remember(SSvPlayerDetail& player) {
    player.old_ps_m_lv = player.ps_m_lv;
    player.old_pl_gr_sc = player.pl_gr_sc;
}

// Previews do to a copy what the call would do to him.
Ref<SSvPlayerDetail> copyOf(SSvPlayerDetail& player) { return clone(Ref(&player)); }

// Adds the price of this step to that of the offer.
void charge(SSvPlayerMultiEnhanceInfo& offer, const Skill& step) {
    offer.cost_coin += step.cost_coin;
    offer.cost_zizav_coin = offer.cost_coin;  // the same price, for players who cost the second career's money
    for (auto& price : step.cost_list) {
        auto* same = offer.cost_list.find([&](auto& one) { return one->type == price->type && one->id == price->id; });
        if (same) (*same)->num += price->num;
        else offer.cost_list.add(clone(price));
    }
}

// Whether the club can pay for this step on top of all that the offer costs already.
bool canAdd(World& world, const SSvPlayerDetail& player, const SSvPlayerMultiEnhanceInfo& offer, const Skill& step) {
    if (world.amount(coinOf(player)) < offer.cost_coin + step.cost_coin) return false;
    auto isMissing = [&](auto& price) {
        auto* spent = offer.cost_list.find([&](auto& one) { return one->type == price->type && one->id == price->id; });
        int needed = price->num + (spent ? (*spent)->num : 0);
        return world.amount(price->type, price->id) < needed;
    };
    return !step.cost_list.find(isMissing);
}

constexpr bool kWithLimitBreak = true, kWithoutLimitBreak = false;

// Takes the steps that can be paid, and tells their price and what they came to.
Ref<SSvPlayerMultiEnhanceInfo> takeSteps(World& world, SSvPlayerDetail& player, int level, bool withLimitBreak) {
    auto& master = world.master();
    auto offer = New<SSvPlayerMultiEnhanceInfo>();
    offer->spcific_lv = level;

    for (auto& slot : slotsOf(player)) {
        if (slot.type == kLimitBreakSlot && !withLimitBreak) continue;

        int idBefore = slot.learnt();
        int levelBefore = slot.level();
        int wanted = level == kNextLevel ? levelBefore + 1 : level;
        while (slot.hasStep() && slot.level() < wanted && canAdd(world, player, *offer, master.skill(slot.next()))) {
            const Skill& step = takeStep(player, slot, master);
            charge(*offer, step);
        }

        if (slot.learnt() == idBefore) continue;
        offer->can_multi_enhance = 1;

        auto line = [&](auto made) {
            made->slot_idx = slot.idx;
            made->ids = {idBefore, slot.learnt(), slot.learnt()};  // an offer leads no further than to this step
            made->lvs = {levelBefore, slot.lvs[1]};
            return made;
        };

        bool isSkill = slot.learnt() < kBuffIds;
        if (isSkill) {
            offer->skill_list.add(line(New<SSvPlaystyleSkill>()));
        } else {
            offer->buff_list.add(line(New<SSvPlaystyleBuff>()));
            offer->buff_list.last()->pms = {parametersOf(master, idBefore), parametersOf(master, slot.learnt())};
        }
    }

    refreshSlots(player, master);  // also rates him anew
    offer->new_playstyle_master_lv = player.ps_m_lv;
    offer->new_player_grade_score = player.pl_gr_sc;
    return offer;
}

Array<Ref<SSvPlayerMultiEnhanceInfo>> offersByLevel(World& world, SSvPlayerDetail& player, bool withLimitBreak) {
    Array<Ref<SSvPlayerMultiEnhanceInfo>> offers(0);
    auto& limitBreak = player.ps_skl_lb;
    bool hasLimitBreak = limitBreak && limitBreak->is_unlock;
    if (withLimitBreak && !hasLimitBreak) return offers;

    int highest = openLevelOf(player);
    if (withLimitBreak) highest = std::max(highest, limitBreak->max_skill_level());

    for (int level = 1; level <= highest; ++level) {
        auto offer = takeSteps(world, *copyOf(player), level, withLimitBreak);
        if (offer->can_multi_enhance) offers.add(offer);
    }
    return offers;
}

Array<Ref<SSvSkillUpInfo>> previewsOf(SSvPlayerDetail& player, const Master& master) {
    Array<Ref<SSvSkillUpInfo>> previews(0);
    for (size_t i = 0; i < slotsOf(player).size(); ++i) {
        auto after = copyOf(player);
        Slot slot = slotsOf(*after)[i];
        if (!slot.hasStep()) continue;

        takeStep(*after, slot, master);
        refreshSlots(*after, master);

        auto preview = New<SSvSkillUpInfo>();
        preview->slot_idx = slot.idx;
        preview->type = slot.type;
        preview->after_grade_score = after->pl_gr_sc;
        preview->diff_grade_score = after->pl_gr_sc - player.pl_gr_sc;
        preview->after_playstyle_master_lv = after->ps_m_lv;
        previews.add(preview);
    }
    return previews;
}

Ref<SSvPlayerHeadcoachEvolveInfo> coachOfferOf(World& world, const SSvPlayerDetail& player) {
    if (!player.hc_id || world.mode() != Mode::Main) return nullptr;
    auto offer = New<SSvPlayerHeadcoachEvolveInfo>();
    bool isHired = world.career().headcoaches.find([&](auto& coach) { return coach->id == player.hc_id; });
    offer->can_hc_evolve = !isHired && player.aw_lv >= player.aw_lv_max && player.lv >= player.lv_max;
    offer->cost_coin = kCoachCoins;
    offer->cost_item_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, kCoachItem, 1)};
    return offer;
}

// The `available_type` of the storage that he is in; 0 for the squad.
int storageOf(World& world, int64_t uniqId) {
    for (auto& storage : world.career().storages)
        if (storage->players.find([&](auto& player) { return player->uniq_id == uniqId; })) return storage->available_type;
    return 0;
}

}  // namespace

// ---- On a card alone

void refreshSlots(SSvPlayerDetail& player, const Master& master) {
    for (auto& slot : slotsOf(player)) {
        if (slot.type != kLimitBreakSlot) slot.lvs[1] = std::clamp(openLevelOf(player), slot.level(), kMostLevel);
        slot.offer();
    }
    for (auto& buff : player.ps_buffs) buff->pms = {parametersOf(master, buff->ids[0]), parametersOf(master, buff->ids[1])};

    // The second value says whether an ability, or the place for a training abroad, is open.
    for (auto& ability : player.abis) ability->vals[1] = ability->need_awake_level() <= player.aw_lv;
    for (auto& result : player.loan_ress) result->vals[1] = result->need_awake_level() <= player.aw_lv;
    constexpr int kFreeSlot = 0;
    while (player.skl_ih_slots.size() < inheritanceSlotsAt(player.aw_lv)) player.skl_ih_slots.add(kFreeSlot);
    evaluate(player, master);
}

void gainExperience(SSvPlayerDetail& player, const Master& master, int exp) {
    auto& levels = master.playerExp(player.rarity).level_list;  // begins with level 1
    int before = player.lv;

    // He gets no more than his highest level needs, but whoever has more already keeps it.
    int most = levels[player.lv_max - 1]->total_now;
    player.exp = std::max(player.exp, std::min(player.exp + exp, most));

    auto needsForNext = [&] { return levels[player.lv]->total_now; };
    while (player.lv < player.lv_max && needsForNext() <= player.exp) ++player.lv;
    if (player.lv == before) return;

    // How well tactics and positions suit him, which the later types tell, stays the same.
    for (auto& parameter : player.pms)
        if (parameter->pm_type < GameDef::PLAYER_PARAM_TYPE_TACTICS) parameter->vals[0] += (player.lv - before) * kGainPerLevel;
    evaluate(player, master);
}

Ref<SSvMatchResultPlayerExp> train(const Master& master, SSvPlayerDetail& player, int exp) {
    auto gain = New<SSvMatchResultPlayerExp>();
    gain->player_uid = player.uniq_id;
    gain->rarity = player.rarity;
    gain->cur_level = player.lv;
    gain->cur_exp = player.exp;
    gain->is_nurture_end_player = player.lv >= player.lv_max && player.aw_lv >= player.aw_lv_max;
    gainExperience(player, master, exp);
    gain->new_level = player.lv;
    gain->new_exp = player.exp;
    return gain;
}

Ref<SSvPlayerAwakeInfo> awakeningOf(SSvPlayerDetail& player, const Master& master) {
    auto info = New<SSvPlayerAwakeInfo>();

    auto after = copyOf(player);
    auto loanSlots = [](auto& card) { return card.loan_ress.where([](auto& slot) { return slot->is_unlock() == 1; }).size(); };

    info->flag_awake_max = player.aw_lv >= player.aw_lv_max;
    if (!info->flag_awake_max) awaken(*after, master);

    info->cur_level = info->new_level = player.lv;
    info->cur_level_max = player.lv_max;
    info->new_level_max = after->lv_max;

    info->cur_loandeal_slot_num = loanSlots(player);
    info->new_loandeal_slot_num = loanSlots(*after);
    info->cur_skill_level = openLevelOf(player);
    info->new_skill_level = openLevelOf(*after);
    info->cur_skill_inherit_num = player.skl_ih_slots.size();
    info->new_skill_inherit_num = after->skl_ih_slots.size();

    info->cur_player_score = player.pl_gr_sc;
    info->new_player_score = after->pl_gr_sc;

    for (auto& ability : player.abis)
        if (ability->need_awake_level() == player.aw_lv + 1) info->new_ability_id = ability->ability_id();
    return info;
}

void awaken(SSvPlayerDetail& player, const Master& master) {
    ++player.aw_lv;
    player.lv_max += kLevelsPerAwakening;
    earnNicknamePoints(player, NicknameDeed::Awakening);
    refreshSlots(player, master);
}

Array<Ref<SSvAbility>> abilitiesOf(const SSvPlayerDetail& player, const Master& master) {
    auto abilities = player.abis.copy();
    Array<int> granted(0);
    if (player.syn_id) granted.addAll(nicknameOf(master, player.syn_id).ability_list);
    for (auto& training : player.loan_ress)
        if (training->abi_id) granted.add(training->abi_id);
    if (auto* set = wholeSetOf(player, master)) granted.addAll(set->ability_id);
    for (int id : granted) {
        if (abilities.find([&](auto& own) { return own->ability_id() == id && own->is_unlock(); })) continue;
        abilities.add(New<SSvAbility>());
        constexpr int kOpen = 1, kNoAwakening = 0;
        abilities.last()->vals = {id, kOpen, kNoAwakening};
    }
    return abilities;
}

Array<int> skillIdsOf(const SSvPlayerDetail& player, const Master& master) {
    Array<int> ids = player.ps_skls.map([](auto& slot) { return slot->cur_skill_id(); });
    ids.addAll(player.skl_ih_slots);
    if (player.ps_skl_lb) ids.add(player.ps_skl_lb->cur_skill_id());
    if (player.syn_id) ids.add(nicknameOf(master, player.syn_id).skill_id);
    if (auto* set = wholeSetOf(player, master)) ids.add(set->skill_id);
    return ids.where([](int id) { return id > 0; });
}

// ---- For a price

int coinOf(const SSvPlayerDetail& player) {
    return player.d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV ? GameDef::PRIZE_TYPE_ZIZAV_COIN : GameDef::PRIZE_TYPE_COIN;
}

void learn(World& world, SSvPlayerDetail& player, int slotIdx, int slotType) {
    auto slots = slotsOf(player);
    auto slot = std::ranges::find_if(slots, [&](auto& one) { return one.idx == slotIdx && one.type == slotType; });
    if (slot == slots.end() || !slot->hasStep()) refuse("DATA_NOT_EXIST", "これ以上強化できません。");
    remember(player);
    const Skill& step = takeStep(player, *slot, world.master());
    world.pay(coinOf(player), 0, step.cost_coin);
    world.pay(step.cost_list);
    updateWorth(world, player);
    world.did(Deed::EnhancedPlayer);
}

void enhance(World& world, SSvPlayerDetail& player, int level, bool withLimitBreak) {
    remember(player);
    auto offer = takeSteps(world, player, level, withLimitBreak);
    if (!offer->can_multi_enhance) refuse("DATA_NOT_EXIST", "これ以上強化できません。");
    world.pay(coinOf(player), 0, offer->cost_coin);
    world.pay(offer->cost_list);
    updateWorth(world, player);
    world.did(Deed::EnhancedPlayer);
}

static bool canPay(World& world, const SSvPlayerDetail& player, int coins, const Array<Ref<SSvPrize>>& prices) {
    auto isMissing = [&](auto& price) { return world.amount(price->type, price->id) < price->num; };
    return world.amount(coinOf(player)) >= coins && !prices.find(isMissing);
}

bool canLearn(World& world, SSvPlayerDetail& player) {
    for (auto& slot : slotsOf(player)) {
        if (!slot.hasStep()) continue;
        const Skill& step = world.master().skill(slot.next());
        if (canPay(world, player, step.cost_coin, step.cost_list)) return true;
    }
    return false;
}

static bool isReadyToAwaken(SSvPlayerDetail& player) {
    if (player.aw_lv >= player.aw_lv_max || player.lv < player.lv_max) return false;

    // For the first two awakenings, he must have learnt all that his play style offers him.
    if (player.aw_lv > 1) return true;
    auto slots = slotsOf(player);
    return std::ranges::all_of(slots, [](auto& slot) { return slot.type == kLimitBreakSlot || !slot.hasStep(); });
}

static const Common::SSvPlayerAwake& nextAwakening(const Master& master, const SSvPlayerDetail& player) {
    auto& steps = rowOf(master.c3->PlayerAwake, &Common::SSvPlayerAwakeBase::awake_id, player.aw_id).level_list;
    return rowOf(steps, &Common::SSvPlayerAwake::next_awake_level, player.aw_lv + 1);
}

bool canAwaken(World& world, SSvPlayerDetail& player) {
    if (!isReadyToAwaken(player)) return false;
    auto& step = nextAwakening(world.master(), player);
    return canPay(world, player, step.need_coin, step.need_prize_list);
}

void buyAwakening(World& world, SSvPlayerDetail& player) {
    if (!isReadyToAwaken(player)) refuse("TEAM_PLAYER_ERROR", "覚醒の条件を満たしていません。");
    auto& step = nextAwakening(world.master(), player);
    world.pay(coinOf(player), 0, step.need_coin);
    world.pay(step.need_prize_list);
    remember(player);
    awaken(player, world.master());
    updateWorth(world, player);
    world.did(Deed::AwakenedPlayer);
}

void becomeHeadcoach(World& world, SSvPlayerDetail& player) {
    auto offer = coachOfferOf(world, player);
    if (!offer || !offer->can_hc_evolve) refuse("TEAM_PLAYER_ERROR", "この選手は監督になれません。");
    world.pay(coinOf(player), 0, offer->cost_coin);
    world.pay(offer->cost_item_list);
    world.career().headcoaches.add(headcoachOf(world.master(), player.hc_id));
    world.did(Deed::SignedHeadcoach);
    useUp(world, player.uniq_id);
}

// ---- In the club

void updateWorth(World& world, SSvPlayerDetail& player) {
    refreshSlots(player, world.master());
    for (auto& deck : world.career().decks)
        if (deck->player_uid_list.contains(player.uniq_id)) evaluate(*deck, world.career(), world.master());
}

Array<int64_t> playersInDecks(World& world) {
    Array<int64_t> players(0);
    for (auto& deck : world.career().decks) players.addAll(deck->player_uid_list);
    return players;
}

Array<int64_t> playersInPresets(World& world) {
    Array<int64_t> players(0);
    for (auto& preset : world.career().presets)
        for (auto& deck : preset->decks) players.addAll(deck->player_uid_list);
    return players;
}

void showWhoIsNeeded(World& world, wire::Record& reply) {
    // Each reply has some of these lists, and this type has all of them. What else both have is copied there and back, unchanged.
    TeamPlayerBreakthroughMenuResponse lists;
    copySameFields(reply, lists);
    lists.organized_list = playersInDecks(world);
    lists.rental_list = rentedPlayers(world);
    lists.player_uid_list_in_national = playersInNationalTeam(world);
    showFinalists(world, lists);
    lists.preset_player_uid_list = playersInPresets(world);
    copySameFields(lists, reply);
}

void refuseIfInDecks(World& world, int64_t uniqId, const char* code) {
    auto decks = world.career().decks.where([&](auto& deck) { return deck->player_uid_list.contains(uniqId); });
    if (decks.empty()) return;
    auto numbers = decks.map([](auto& deck) { return Format::text("{0}", deck->deck_idx); });
    refuse(code, world.say("編成{0}に入っています。先に外してください。", String::join(", ", numbers)));
}

void useUp(World& world, int64_t uniqId) {
    Career& career = world.career();
    SSvPlayerDetail& player = playerAnywhere(world, uniqId);
    if (player.f_lock) refuse("TEAM_PLAYER_ERROR", "ロックされている選手です。");
    if (player.is_loan) refuse("TEAM_PLAYER_ERROR", "留学中の選手です。");
    if (rentedPlayers(world).contains(uniqId)) refuse("TEAM_PLAYER_ERROR", "レンタル中の選手です。");
    if (playersInFinal(world).contains(uniqId)) refuse("PLAYER_MOVE_NOT_RESERVE", "大会に登録されている選手です。");
    if (playersInNationalTeam(world).contains(uniqId)) refuse("PLAYER_MOVE_NOT_RESERVE", "代表チームに招集されている選手です。");
    refuseIfInDecks(world, uniqId, "PLAYER_MOVE_NOT_RESERVE");

    rememberLeaver(career, Ref(&player));  // for the records of the season
    auto& list = playersIn(world, storageOf(world, uniqId));
    list = list.where([&](auto& other) { return other->uniq_id != uniqId; });
    vacatePlaces(career, world.master(), uniqId);  // in the presets and among the shirts
}

Ref<TeamPlayerGrowMenuResponse> growthMenuOf(World& world, SSvPlayerDetail& own) {
    auto& master = world.master();

    promiseLimitBreak(own, master);  // the page shows the skill that it would teach him
    auto card = coached(world.career(), own, master);
    auto& player = *card;

    auto menu = New<TeamPlayerGrowMenuResponse>();
    showPurse(world, *menu);
    menu->player_detail = card;
    menu->uniform = world.career().uniform;
    menu->available_type = storageOf(world, player.uniq_id);

    menu->is_rental = rentedPlayers(world).contains(player.uniq_id);
    menu->is_preset_save = playersInPresets(world).contains(player.uniq_id);
    menu->is_decided_synonym = hasPendingNickname(world, player);

    menu->awake_info = awakeningOf(player, master);
    menu->hc_evolve_info = coachOfferOf(world, player);
    showLargeSteps(world, player, *menu);  // limit breaks, evolution and training abroad

    menu->skill_param_list = previewsOf(player, master);
    menu->multi_enhance_info = takeSteps(world, *copyOf(player), kNextLevel, kWithLimitBreak);
    menu->spcific_level_enhance_info = offersByLevel(world, player, kWithoutLimitBreak);
    menu->spcific_level_breakthrough_enhance_info = offersByLevel(world, player, kWithLimitBreak);
    return menu;
}

// The account may come from an older version. Adds what its players lack then: the ability that stands for the coach whom they can
// become, and the limit breaks that go with their stars. Rates everybody anew, since the rules for that may have changed, too.
static void bringUpToDate(World& world) {
    for (auto& career : {world->main_career, world->second_career}) {
        if (!career) continue;
        for (auto& player : career->players)
            if (player->hc_id) updateCoachPromise(*player);
        for (auto& player : everybodyOf(*career)) completeStars(*player);
        evaluate(*career, world.master());
    }
}

FEATURE(.newDay = bringUpToDate)

}  // namespace sandbox
