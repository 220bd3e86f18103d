// Making players better: skills, awakening, inheritance, nicknames, and the step to head coach.
#include "sandbox/server/rules/Development.h"

#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Nicknames.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

#include <algorithm>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Grow;

namespace sandbox {

constexpr int kPlayStyleGuide = 3701, kNicknameGuide = 3702, kWearGuide = 3703;

// Picks the player with the highest t_sc, and the first of them when several are equal. The career
// must have at least one player, since the result is dereferenced straight away.
static SSvPlayerDetail& strongest(World& world) {
    return **std::ranges::max_element(world.career().players, {}, [](auto& player) { return player->t_sc; });
}

static void answer(World& world, const TeamPlayerGrowMenuRequest& request, TeamPlayerGrowMenuResponse& reply) {
    // A screen that opens without a player lets the server pick one.
    auto& player = request.uniq_id < 0 ? strongest(world) : playerAnywhere(world, request.uniq_id);
    showGrowth(world, player, reply);

    // The guides below belong to the main career. In other modes the reply ends with the growth
    // data.
    if (world.mode() != Mode::Main) return;
    reply.guide_grow_buff = guideOf(world, kPlayStyleGuide, "guide_play_style");
    reply.guide_grow_wear = guideOf(world, kWearGuide, "guide_worn");
    // Offered only once the player has some syn_p, so a user without any isn't led to nicknames
    // yet.
    if (player.syn_p > 0) reply.guide_grow_synonym = guideOf(world, kNicknameGuide, "guide_nickname");
}

// Like the other calls here that improve a player, it makes the change first and then fills the
// reply with showGrowth(), so the screen gets the new state.
static void answer(World& world, const TeamPlayerSkillUnlockRequest& request, TeamPlayerSkillUnlockResponse& reply) {
    auto& player = playerAnywhere(world, request.uniq_id);
    learn(world, player, request.idx, request.type);
    showGrowth(world, player, reply);
}

// Turns the client's type into two settings. Type 0 ignores the level sent and goes one step each,
// with limit break. Type 1 with level 5 goes for level 5 without limit break, and any other type
// goes for that level with it.
static void answer(World& world, const TeamPlayerMultiEnhanceExecRequest& request, TeamPlayerMultiEnhanceExecResponse& reply) {
    constexpr int kUsual = 0, kWithoutLimitBreak = 1;
    constexpr int kOneStepEach = 0;  // in place of a level

    auto& player = playerAnywhere(world, request.uniq_id);
    int type = request.multi_enhance_type;
    int level = type == kUsual ? kOneStepEach : request.spcific_level;
    bool withLimitBreak = type != kWithoutLimitBreak;
    enhance(world, player, level, withLimitBreak);
    showGrowth(world, player, reply);
}

static void answer(World& world, const TeamPlayerAwakeRequest& request, TeamPlayerAwakeResponse& reply) {
    auto& player = playerAnywhere(world, request.uniq_id);
    buyAwakening(world, player);
    showGrowth(world, player, reply);
}

static void answer(World& world, const TeamPlayerHeadcoachEvolveRequest& request, TeamPlayerHeadcoachEvolveResponse& reply) {
    becomeHeadcoach(world, playerAnywhere(world, request.uniq_id));
    // Read after the change, so the client sees the resources as they are once the player has
    // become a coach.
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;  // players become managers in the main career only
}

// ---- Inheritance

// The kind by which the sort window filters a skill that raises this parameter; 0 when it has none.
static int filterTypeOf(int parameter) {
    switch (parameter) {
        case GameDef::PLAYER_PARAM_TYPE_SHOOT: return GameDef::PLAYER_SKILL_FILTER_TYPE_SHOOT;
        case GameDef::PLAYER_PARAM_TYPE_HIGHBALL: return GameDef::PLAYER_SKILL_FILTER_TYPE_HEADING;
        case GameDef::PLAYER_PARAM_TYPE_DRIBBLE: return GameDef::PLAYER_SKILL_FILTER_TYPE_DRIBBLE;
        case GameDef::PLAYER_PARAM_TYPE_PASS: return GameDef::PLAYER_SKILL_FILTER_TYPE_PASS;
        case GameDef::PLAYER_PARAM_TYPE_TRAP: return GameDef::PLAYER_SKILL_FILTER_TYPE_TRAP;
        case GameDef::PLAYER_PARAM_TYPE_PLACEKICK: return GameDef::PLAYER_SKILL_FILTER_TYPE_PLACEKICK;
        case GameDef::PLAYER_PARAM_TYPE_TACKLE: return GameDef::PLAYER_SKILL_FILTER_TYPE_TACKLE;
        case GameDef::PLAYER_PARAM_TYPE_MARK: return GameDef::PLAYER_SKILL_FILTER_TYPE_MARK;
        case GameDef::PLAYER_PARAM_TYPE_PASSCUT: return GameDef::PLAYER_SKILL_FILTER_TYPE_PASSCUT;
        case GameDef::PLAYER_PARAM_TYPE_SAVING: return GameDef::PLAYER_SKILL_FILTER_TYPE_SAVING;
        case GameDef::PLAYER_PARAM_TYPE_SMOTHER: return GameDef::PLAYER_SKILL_FILTER_TYPE_SMOTHER;
        default: return 0;
    }
}

// Lists a skill that this player has, and him as somebody from whom it can be inherited.
static void addHolder(
    World& world, TeamPlayerSkillInheritanceListResponse& reply, const SSvPlayerDetail& player, const SSvPlaystyleSkill& slot) {
    // Works on a reply that is already partly filled: dst_player_detail tells for whom the skill
    // must be useful, and organized_list who is in a deck.
    auto& row = world.master().skill(slot.cur_skill_id());
    // Skips what can't be inherited or wouldn't help the heir. The call that carries out the
    // inheritance refuses on the same two conditions, so the list offers nothing that would fail
    // there for these reasons.
    if (row.no_inheritance || !isOfUseTo(*reply.dst_player_detail, row)) return;

    // Each skill has one entry, however many hold it. When two players have skill 7, the first
    // call creates the entry and the second only adds another holder to it.
    auto* known = reply.inheritance_skill_list.find([&](auto& skill) { return skill->skill_id == row.skill_id; });
    auto skill = known ? *known : New<SSvPlayerSkillFilterWork>();
    if (!known) reply.inheritance_skill_list.add(skill);
    skill->skill_id = row.skill_id;
    skill->rank = row.grade;
    skill->level = row.level;
    skill->filter_type = filterTypeOf(row.eff_val11);

    auto state = New<SSvRarityState>();
    state->rarity = player.rarity;
    bool isInDeck = reply.organized_list.contains(player.uniq_id);
    // The order matters, because the client gets bare values: first whether he is in a deck, then
    // whether he is locked.
    state->state_list = {isInDeck, player.f_lock};

    // One holder is added per slot and none is merged. The holder doesn't name the player;
    // slot_idx and the rarity state are all that is set here.
    auto holder = New<SSvPlayerSkillFilterPlayerWork>();
    holder->slot_idx = slot.slot_idx;
    holder->rarity_state_list = {state};
    skill->player_info_list.add(holder);
}

static void answer(
    World& world, const TeamPlayerSkillInheritanceListRequest& request, TeamPlayerSkillInheritanceListResponse& reply) {
    copySameFields(request, reply);

    auto storage = describe(world, request.src_available_type);
    reply.available_type = request.src_available_type;
    reply.storage_name = storage->name;
    reply.player_now = storage->cur_num;
    reply.player_max = storage->max_num;

    reply.dst_player_detail = coached(world.career(), playerAnywhere(world, request.dst_uid), world.master());
    // The heir is left out, as nobody can inherit from himself.
    auto others =
        playersIn(world, request.src_available_type).where([&](auto& player) { return player->uniq_id != request.dst_uid; });
    reply.src_player_detail_list = coached(world.career(), others, world.master());

    showWhoIsNeeded(world, reply);  // before addHolder(), which needs its lists
    // Goes through the copies made by coached(), not the stored players. Slots without a skill
    // have no positive id and are passed over.
    for (auto& player : reply.src_player_detail_list)
        for (auto& slot : player->ps_skls)
            if (slot->cur_skill_id() > 0) addHolder(world, reply, *player, *slot);
}

static void answer(
    World& world, const TeamPlayerSkillInheritanceExecRequest& request, TeamPlayerSkillInheritanceExecResponse& reply) {
    auto& heir = playerAnywhere(world, request.dst_uid);
    auto& giver = playerAnywhere(world, request.src_uid);

    // The client's choice is checked again from the stored players, because the list it was made
    // from may be out of date.
    bool isHeld = giver.ps_skls.find([&](auto& slot) { return slot->cur_skill_id() == request.skill_id; });
    // Slots count from 1 in the request. An heir with three of them accepts 1 to 3.
    bool hasSlot = request.dst_idx >= 1 && request.dst_idx <= heir.skl_ih_slots.size();
    // The skill is looked up in the master data last, and thus only when the giver really has it.
    // An unknown id from the request never gets that far.
    if (request.src_uid == request.dst_uid || !isHeld || !hasSlot || world.master().skill(request.skill_id).no_inheritance)
        refuse("TEAM_PLAYER_ERROR", "このスキルは継承できません。");
    if (!isOfUseTo(heir, world.master().skill(request.skill_id)))
        refuse("TEAM_PLAYER_ERROR", "このポジションでは役に立たないスキルです。");

    // The checks of this call all stand above this line, so a request that they refuse leaves both
    // players as they were. The giver isn't used again below.
    useUp(world, request.src_uid);
    // Whatever the slot held before is overwritten.
    heir.skl_ih_slots[request.dst_idx - 1] = request.skill_id;
    heir.old_pl_gr_sc = heir.pl_gr_sc;  // the screen shows by how much his score has risen
    // Must follow the copy into old_pl_gr_sc. The other way round, both scores would be the new
    // one and no rise would be shown.
    updateWorth(world, heir);
    world.did(Deed::InheritedSkill);

    showGrowth(world, heir, reply);
    reply.menu_badge_list = badges(world);
}

// ---- Nicknames

// These calls have no twins: the hub of the second career sends them too.
static SSvPlayerDetail& inEitherCareer(World& world, int64_t uniqId) {
    // The second career is searched first, whatever career is being played, and playerAnywhere()
    // is asked only when the id isn't found there.
    auto player = memberOf(world.career(Mode::Second), uniqId);
    return player ? *player : playerAnywhere(world, uniqId);
}

static void answer(World& world, const TeamPlayerSynonymMenuRequest& request, TeamPlayerSynonymMenuResponse& reply) {
    reply.player_detail = &inEitherCareer(world, request.uniq_id);
    // Uniform and items are those of the career being played, even if the player was found in the
    // second one.
    reply.uniform = world.career().uniform;
    reply.item_list = world.career().items;
    reply.synonym_list = trainers();  // each with the nicknames that he can give
}

static void answer(World& world, const TeamPlayerSynonymExecRequest& request, TeamPlayerSynonymExecResponse& reply) {
    auto& player = inEitherCareer(world, request.uniq_id);
    // Read before the draw, so the reply holds the nickname he has next to the one drawn. Which of
    // them stays is decided by the set request.
    reply.synonym_id = player.syn_id;
    reply.result_synonym_id = drawNickname(world, player, request.pos_id, request.rate_idx);
}

static void answer(World& world, const TeamPlayerSynonymSetRequest& request, TeamPlayerSynonymSetResponse&) {
    // The client says whether to drop the new nickname, while settleNickname() wants to know
    // whether to keep it, so the flag is turned round.
    bool keeps = !request.is_del;
    settleNickname(world, inEitherCareer(world, request.uniq_id), keeps);
}

static void answer(
    World& world, const TeamPlayerSynonymAbilitySkillListRequest& request, TeamPlayerSynonymAbilitySkillListResponse& reply) {
    auto trainer = trainerOf(request.pos_id, request.rate_idx);
    for (int id : trainer->synonym_id_list) {
        auto& nickname = nicknameOf(world.master(), id);
        // Collects each ability once across the trainer's nicknames. If one has abilities 1 and 2
        // and the next has 2 and 3, the list becomes 1, 2, 3.
        reply.ability_list.addAll(
            nickname.ability_list.where([&](int ability) { return !reply.ability_list.contains(ability); }));
        if (nickname.skill_id) reply.skill_list.add(nickname.skill_id);  // no other nickname has the same skill
    }
}

static void answer(World&, const TeamPlayerSynonymPointDetailRequest&, TeamPlayerSynonymPointDetailResponse& reply) {
    reply.list = pointsOfDeeds();
}

ANSWERS(GrowCalls)

}  // namespace sandbox
