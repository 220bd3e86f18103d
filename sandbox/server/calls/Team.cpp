/*
 * Answers the requests of the organisation screens: decks, saved decks, the lists of players,
 * coaches, shirt numbers and wear. An answer finds its deck, preset or coach in the account that
 * `world` holds, refuses what can't be done, and edits the record in place. Edits to a deck of the
 * account then go through changed(), which evaluates the deck, renews the places and makes the
 * copy for the reply. Saved decks pass through restored() first, since the squad may differ by
 * then. What is shown of the purse, the presets and the badges is read after the change, so that
 * the reply tells the new state.
 */
#include "api/Team.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Closet.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Shared.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

namespace sandbox {

// ---- The squad as the organisation screens see it

static void activate(World& world, int deck) {
    // A request with 0 names no deck, and the active one stays.
    if (!deck) return;
    world->active_deck_idx = deckOf(*world, deck)->deck_idx;
    // This gets the whole account and no deck, so the new index must be stored before.
    takePlaces(*world);
}

// A template, since the replies have these fields in common but no type. Call it after anything
// that is paid or earned, or the reply shows the old balance.
template <class Reply>
static void showPurse(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
    reply.item_list = world->items;
}

// Serves both the top screen and the loading of a preset. The list of presets isn't part of it:
// the top screen adds that by itself.
template <class Reply>
static void showTop(World& world, Reply& reply) {
    showPurse(world, reply);
    reply.active_deck_idx = world->active_deck_idx;
    // What remains of the greatest squad once the eleven and the bench are taken off.
    reply.reserve_max = kMostPlayers - kStarters - kBench;
    reply.deck_list = world->decks.map([&](auto& deck) { return withCards(*world, *deck); });
    reply.all_player_detail_list = world->players;
    reply.condition_list = conditionsOf(*world);
    reply.uniform = world->uniform;
    reply.menu_badge_list = badges(world);
    reply.new_player_u_ids = world->new_players;
}

static void answer(World& world, const TeamTopRequest& request, TeamTopResponse& reply) {
    // The switch comes first, because showTop() reads the active deck from the account.
    activate(world, request.idx);
    showTop(world, reply);
    reply.preset_list = presetsOf(*world);
}

// ---- Changes to a deck

template <class Request>
static SSvTeamDeckData& deckOf(World& world, const Request& request) {
    // The first argument tells the two calls apart: `world` leads here, and the account `*world`
    // to the one that takes a number. The reference is to the deck of the account, so what is
    // written to it stays.
    return *deckOf(*world, int(request.deck_idx));
}

// The common end of the edits to a deck. Finish all edits before calling it: the evaluation and
// the reply are made from the deck as it is now.
static Ref<SSvTeamDeckData> changed(World& world, SSvTeamDeckData& deck) {
    evaluate(deck, *world, world.master());
    takePlaces(*world);
    return withCards(*world, deck);
}

static void answer(World& world, const TeamOrderSetRequest& request, TeamOrderSetResponse& reply) {
    reply.deck_list = Array<Ref<SSvTeamDeckData>>(0);
    // With 0 no deck is changed, and the reply has an empty list. Likewise, an empty list of
    // players keeps the members, and a `pos_type` of 0 keeps the arrangement in use.
    if (request.change_deck_idx) {
        auto deck = deckOf(*world, request.change_deck_idx);
        if (!request.u_ids.empty()) lineUp(world, *deck, request.u_ids);
        if (request.pos_type) deck->pos_type = request.pos_type;
        reply.deck_list.add(changed(world, *deck));
    }
    // The deck that is edited needn't be the one to activate: a request may change deck 2 and
    // switch to deck 3. The edit is complete before the switch, which then takes the places once
    // more for the new index.
    activate(world, request.active_deck_idx);
    // Read from the account, since the request may have said 0.
    reply.active_deck_idx = world->active_deck_idx;
}

// Each id has one bit, counted from 1, with 32 to a word. For id 34, 33 / 32 gives word 1 and 33 %
// 32 gives bit 1. If no bit is set at all, the filter is off and everyone passes. Once a filter is
// on, an id of 0 or less never passes.
static bool isChosen(const Array<int>& bits, int id) {
    bool isAny = !bits.find([](int word) { return word != 0; });
    return isAny || (id > 0 && (bits.get((id - 1) / 32) >> (id - 1) % 32 & 1));
}

static void answer(World& world, const TeamOrderAutoSetRequest& request, TeamOrderAutoSetResponse& reply) {
    auto& deck = deckOf(world, request);
    auto filterOf = [&](int club) {
        auto* row = world.master().c1->ClubTeam.find([&](auto& r) { return r->club_team == club; });
        // A club without a row of its own is filtered as if it had 1.
        return row ? (*row)->filter_id : 1;
    };
    bool keepsBench = request.target == GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH;
    // A copy, taken before setMembers() gives the deck its new list.
    Array<int64_t> bench(deck.player_uid_list.begin() + kStarters, deck.player_uid_list.end());
    auto players = world->players.where([&](auto& player) {
        // Rarity and tactics come as a single word each, so they are wrapped into a list of one.
        // The tactics are counted from BALANCE: BALANCE + 1 becomes id 1 and has the lowest bit.
        return isChosen({request.rarity}, player->rarity) &&
               isChosen({request.tactics}, player->tact_attr - TacticsDef::BALANCE) &&
               isChosen(request.country, player->country) && isChosen(request.club, filterOf(player->club)) &&
               !(keepsBench && bench.contains(player->uniq_id));
    });
    // Checked before anything is changed. If the bench stays, its players are already filtered
    // out, and there need only be enough for the eleven.
    if (players.size() < (keepsBench ? kStarters : kStarters + kBench))
        refuse("AUTO_ORDER_PLAYER_SHORTAGE_FILTER", "条件に合う選手が足りません。");
    auto members = choose(players, formationOf(world, deck.formation_id),
        request.order_type < GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE_REVERSE);
    // choose() knows nothing of the bench that stays. So its list is cut to the starters, and the
    // old bench follows in its old order. Nobody is in there twice, as the bench was kept out of
    // the choice.
    if (keepsBench) members.resize(kStarters), members.addAll(bench);
    setMembers(deck, members);
    reply.deck = changed(world, deck);
    reply.player_detail_list = reply.deck->player_detail_list;
    reply.condition_list = conditionsOf(*world);
}

static void answer(World& world, const TeamFormationSetRequest& request, TeamFormationSetResponse& reply) {
    auto& deck = deckOf(world, request);
    setFormation(deck, formationOf(world, request.formation_id));
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamTacticsSetRequest& request, TeamTacticsSetResponse& reply) {
    auto& deck = deckOf(world, request);
    deck.tactics_id = request.tactics_id;
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamGamePlanSetRequest& request, TeamGamePlanSetResponse& reply) {
    auto& deck = deckOf(world, request);
    // Points at the entry of the list, which is itself a reference, hence the two stars below.
    auto* plan = deck.gameplan_list.find([&](auto& p) { return p->gp_type == request.type; });
    if (!plan) refuse("DATA_NOT_EXIST", "このゲームプランはありません。");
    // Takes over what has the same name on both sides. The fields below are named otherwise in the
    // request, or are spread over five numbered ones, and must be set by hand. In each pair, the
    // player who goes off comes first.
    copySameFields(request, **plan);
    (*plan)->f_act = request.is_active;
    (*plan)->change_player_uids = request.u_ids;
    (*plan)->types = {request.change1, request.change2, request.change3, request.change4, request.change5};
    (*plan)->puids = {{request.out_uid1, request.in_uid1}, {request.out_uid2, request.in_uid2},
        {request.out_uid3, request.in_uid3}, {request.out_uid4, request.in_uid4}, {request.out_uid5, request.in_uid5}};
    reply.deck_data = changed(world, deck);
}

// Types count from 1, so type 2 is `key_mans[1]`. The range is checked here for both setting and
// resetting, as the result is a reference into the list.
static int64_t& keyManOf(SSvTeamDeckData& deck, int type) {
    if (type < 1 || type > deck.key_mans.size()) refuse("TEAM_PLAYER_INVALID_TYPE", "この役割はありません。");
    return deck.key_mans[type - 1];
}

static void answer(World& world, const TeamKeyManSetRequest& request, TeamKeyManSetResponse& reply) {
    auto& deck = deckOf(world, request);
    // Positions count from 1 as well: `pos_idx` 1 is the first member of the deck.
    keyManOf(deck, request.type) = deck.player_uid_list.get(request.pos_idx - 1);
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamKeyManResetRequest& request, TeamKeyManResetResponse& reply) {
    auto& deck = deckOf(world, request);
    // 0 stands for nobody.
    keyManOf(deck, request.type) = 0;
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamPositionEditRequest& request, TeamPositionEditResponse& reply) {
    auto& deck = deckOf(world, request);
    // The comparison serves as the index: 1 for arrangement B, and 0 for any other type.
    auto& places = deck.pos_list[request.pos_type == GameDef::FORMATION_POSITION_TYPE_B];
    // The first place is the goalkeeper's, and the request leaves it out. For eleven places it
    // must have ten values of x and ten of y. Checking both sizes first means that no place is
    // moved if the request is refused.
    if (request.fpos_x_arr.size() != places.size() - 1 || request.fpos_y_arr.size() != places.size() - 1)
        refuse("TEAM_PLAYER_POS_DETAIL_INVALID", "ポジションを変更できません。");
    // Begins after the goalkeeper, so the place at 1 takes the values at 0.
    for (int i = 1; i < places.size(); ++i)
        places[i]->pos_x = request.fpos_x_arr[i - 1], places[i]->pos_y = request.fpos_y_arr[i - 1];
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamPositionResetRequest& request, TeamPositionResetResponse& reply) {
    auto& deck = deckOf(world, request);
    // Puts back just the arrangement that is asked for; the members and the other arrangement
    // aren't passed on.
    setPlaces(deck, request.pos_type == GameDef::FORMATION_POSITION_TYPE_B, formationOf(world, deck.formation_id));
    reply.deck_data = changed(world, deck);
}

static void answer(World& world, const TeamRollSetRequest& request, TeamRollSetResponse& reply) {
    auto& deck = deckOf(world, request);
    // The index in this list says which part it is, so a list of another length wouldn't fit the
    // parts.
    if (request.r_ids.size() != deck.rolls.size()) refuse("TEAM_PLAYER_ROLL_INVALID", "役割を設定できません。");
    deck.rolls = request.r_ids;
    reply.deck_data = changed(world, deck);
}

// ---- Saved decks

static Preset& presetOf(World& world, int slot) {
    // Slots count from 1. A slot that doesn't exist and one that is locked are refused alike.
    auto preset = world->presets.get(slot - 1);
    if (!preset || preset->is_lock) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "このプリセットは使えません。");
    return *preset;
}

// For calls that need a saved team. Saving, naming and protecting use presetOf() instead, since
// they may be applied to a slot that is still empty.
static Preset& savedIn(World& world, int slot) {
    Preset& preset = presetOf(world, slot);
    if (!preset.is_valid) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "保存されたチーム編成がありません。");
    return preset;
}

// Players may have left since then.
static Ref<SSvTeamDeckData> restored(World& world, const Preset& preset, int index) {
    auto* saved = preset.decks.find([&](auto& deck) { return deck->deck_idx == index; });
    if (!saved) refuse("TEAM_INFO_DECK_NOT_FOUND", "このチーム編成はありません。");
    // Work goes on with a clone, so the preset keeps the members it was saved with.
    auto deck = clone(*saved);
    Array<int64_t> members = deck->player_uid_list.copy();
    // Present players who aren't among the saved members. Without this filter, a substitute could
    // stand in the deck twice.
    auto spare =
        choose(world->players, formationOf(world, deck->formation_id)).where([&](int64_t uid) { return !members.contains(uid); });
    // A substitute takes the index of the one who left, so all others keep their places. If 8 has
    // left from 5, 8, 9 and the spares are 12, 7, the deck becomes 5, 7, 9 and only 12 is left to
    // choose from.
    for (int64_t& member : members) {
        if (world->players.find([&](auto& player) { return player->uniq_id == member; })) continue;
        member = spare.last();
        spare.removeAt(spare.size() - 1);
    }
    setMembers(*deck, members);
    // The places of the account aren't renewed here. Callers that put the deck into the account
    // must call takePlaces() themselves.
    evaluate(*deck, *world, world.master());
    return deck;
}

static void answer(World& world, const UserPresetDeckSaveRequest& request, UserPresetDeckSaveResponse& reply) {
    Preset& preset = presetOf(world, request.idx);
    // Protection only keeps a slot from being overwritten; it can still be loaded, read, copied
    // and renamed.
    if (preset.is_protect) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "保護されています。");
    // Clones, so that later edits to the decks don't reach the preset.
    preset.decks = world->decks.map([](auto& deck) { return clone(deck); });
    preset.is_valid = 1;
    reply.preset_list = presetsOf(*world);
}

static void answer(World& world, const UserPresetDeckLoadRequest& request, UserPresetDeckLoadResponse& reply) {
    Preset& preset = savedIn(world, request.idx);
    // The new list is complete before it replaces the old one. The index of the active deck stays
    // as it was.
    world->decks = preset.decks.map([&](auto& deck) { return restored(world, preset, deck->deck_idx); });
    takePlaces(*world);
    showTop(world, reply);
}

static void answer(World& world, const UserPresetDeckReadRequest& request, UserPresetDeckReadResponse& reply) {
    // A look at a saved deck must not load it. So the deck is put into a copy of the account, as
    // its only one, and the real account keeps its decks.
    Account then = *world;
    then.decks = {restored(world, savedIn(world, request.idx), request.deck_idx)};
    showSquad(then, request.deck_idx, reply);
    reply.bench_player_detail_list = reply.deck->player_detail_list;
}

// It goes where the user looks: into the active deck.
static void answer(World& world, const UserPresetDeckCopyRequest& request, UserPresetDeckCopyResponse&) {
    auto copy = restored(world, savedIn(world, request.idx), request.deck_idx);
    // The copy gets its new index before the loop, which finds the deck to replace by it. If saved
    // deck 3 is copied while deck 1 is active, it becomes deck 1.
    copy->deck_idx = world->active_deck_idx;
    for (auto& deck : world->decks)
        if (deck->deck_idx == copy->deck_idx) deck = copy;
    takePlaces(*world);
}

static void answer(World& world, const UserPresetNameSetRequest& request, UserPresetNameSetResponse&) {
    presetOf(world, request.idx).name = request.name;
}

static void answer(World& world, const UserPresetProtectSetRequest& request, UserPresetProtectSetResponse& reply) {
    presetOf(world, request.idx).is_protect = request.is_protect;
    reply.preset_list = presetsOf(*world);
}

// ---- Players and storages

static void answer(World& world, const TeamPlayerListRequest& request, TeamPlayerListResponse& reply) {
    // Comes first, so that the fields set below win over anything of the same name in the request.
    copySameFields(request, reply);
    showPurse(world, reply);
    auto storage = describe(world, request.available_type);
    reply.storage_name = storage->name;
    reply.player_slot_max = storage->max_num;
    reply.player_detail_list = playersIn(world, request.available_type);
    reply.uniform = world->uniform;
    reply.new_player_u_ids = world->new_players;
    reply.menu_badge_list = badges(world);
    // Goes through all decks of all presets. A player who is in three of them is listed three
    // times.
    for (auto& preset : world->presets)
        for (auto& deck : preset->decks) reply.preset_player_uid_list.addAll(deck->player_uid_list);
    reply.deck_player_info_list = world->decks.map([](auto& deck) {
        auto members = New<SSvDeckPlayerInfo>();
        copySameFields(*deck, *members);
        return members;
    });
}

static void answer(World& world, const TeamPlayerLockRequest& request, TeamPlayerLockResponse&) {
    anywhere(world, request.uniq_id).f_lock = request.is_lock;
}

static void answer(World& world, const TeamPlayerMoveRequest& request, TeamPlayerMoveResponse&) {
    move(world, request.uids, request.src_available_type, request.dst_available_type);
}

static void answer(World& world, const TeamPlayerRetireRequest& request, TeamPlayerRetireResponse& reply) {
    // Must precede showPurse(), which reads the balance for the reply.
    retire(world, request.uids, request.available_type);
    showPurse(world, reply);
}

static void answer(World& world, const TeamPlayerNewFlagOffRequest&, TeamPlayerNewFlagOffResponse& reply) {
    // Cleared before the badges are worked out, so that they are those of a squad without new
    // players.
    world->new_players.clear();
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const TeamPlayerInjuryRecoveryRequest& request, TeamPlayerInjuryRecoveryResponse& reply) {
    reply.player_detail = world.player(request.uniq_id);
    // Every row that fits the rarity is charged, so a cure may cost several things. The price is
    // for one week: with 2 of an item a week and three weeks to go, 6 are taken.
    for (auto& row : world.master().c5->PlayerInjuryRecoveryCost)
        if (!row->is_in_zizav && row->rarity == reply.player_detail->rarity)
            world.pay(row->cost->type, row->cost->id, row->cost->num * reply.player_detail->inj_week);
    // Only after paying, because the weeks are a factor of the price.
    reply.player_detail->inj_week = 0;
    showPurse(world, reply);
    reply.deck_data = changed(world, *deckOf(*world, world->active_deck_idx));
}

static void answer(World& world, const TeamPlayerPlaystyleActiveRequest& request, TeamPlayerPlaystyleActiveResponse& reply) {
    reply.player_detail = world.player(request.uniq_id);
    reply.player_detail->ps_id = request.p_style_id;
    reply.team_evaluation = deckOf(*world, world->active_deck_idx)->t_evals;
}

static void answer(World& world, const TeamPlayerStorageListRequest&, TeamPlayerStorageListResponse& reply) {
    for (int type : {0, 2, 3, 4}) reply.list.add(describe(world, type));
}

static void answer(World& world, const TeamPlayerStorageNameSetRequest& request, TeamPlayerStorageNameSetResponse&) {
    // A type that isn't among the storages changes nothing, and isn't refused.
    for (auto& storage : world->storages)
        if (storage->available_type == request.available_type) storage->name = request.name;
}

// ---- Coaches

static SSvHeadcoach& coachOf(World& world, int id) {
    // Searches only the coaches of this account, so no deck can be given another one.
    auto* coach = world->headcoaches.find([&](auto& c) { return c->id == id; });
    if (!coach) refuse("HEADCOACH_CHANGE_NOT_GET", "この監督とは契約していません。");
    return **coach;
}

static void answer(World& world, const TeamHeadcoachListRequest&, TeamHeadcoachListResponse& reply) {
    // Coaches belong to a deck and not to the whole club; these calls are about the active deck.
    auto deck = deckOf(*world, world->active_deck_idx);
    reply.resource = world.resource();
    reply.hc_id = deck->hc_id, reply.ac_id = deck->ac_id;
    reply.hc_list = world->headcoaches;
}

// The id and the details must change together. An id of 0 with no details means that there is no
// assistant.
static void setAssistant(SSvTeamDeckData& deck, int id, const Ref<SSvAssistantDetail>& what) {
    deck.ac_id = id, deck.ac_assistant = what;
}

static void answer(World& world, const TeamHeadcoachChangeRequest& request, TeamHeadcoachChangeResponse& reply) {
    auto deck = deckOf(*world, world->active_deck_idx);
    // The search comes before the first change, so an unknown coach leaves the deck as it was.
    deck->hc_assistant = coachOf(world, request.id).assistant;
    deck->hc_id = request.id;
    // Nobody holds both posts. If 4 is head coach and 7 his assistant, making 7 head coach leaves
    // the deck without an assistant. The reverse, making 4 the assistant, is refused in the next
    // call.
    if (deck->ac_id == request.id) setAssistant(*deck, 0, nullptr);
    reply.deck = changed(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachChangeRequest& request, TeamAssistantcoachChangeResponse& reply) {
    auto deck = deckOf(*world, world->active_deck_idx);
    if (deck->hc_id == request.id) refuse("ASSISTANTCOACH_SAME_HEADCOAH", "監督はアシスタントを兼任できません。");
    setAssistant(*deck, request.id, coachOf(world, request.id).assistant);
    reply.deck = changed(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachRemoveRequest&, TeamAssistantcoachRemoveResponse& reply) {
    auto deck = deckOf(*world, world->active_deck_idx);
    setAssistant(*deck, 0, nullptr);
    reply.deck = changed(world, *deck);
}

static void answer(World& world, const TeamStaffListRequest&, TeamStaffListResponse& reply) {
    reply.hc_id = deckOf(*world, world->active_deck_idx)->hc_id;
}

// ---- Shirt numbers

// Of a deck that nobody has looked at, the screen gets an empty list.
static Array<Ref<SSvDecks>> shirts(World& world, int shown) {
    return world->shirts.map([&](auto& numbers) {
        auto deck = share(numbers);
        deck->player_detail_list = Array<Ref<SSvPlayerDetail>>(0);
        // The set of numbers has no cards, so they come from the deck with the same index.
        if (deck->deck_idx == shown) deck->player_detail_list = withCards(*world, *deckOf(*world, shown))->player_detail_list;
        return deck;
    });
}

static void answer(World& world, const TeamPlayerUniformNumberMenuRequest&, TeamPlayerUniformNumberMenuResponse& reply) {
    reply.all_player_detail_list = world->players;
    reply.active_deck_idx = world->active_deck_idx;
    reply.decks = shirts(world, world->active_deck_idx);
    reply.uniform = world->uniform;
    reply.reserve_max = kMostPlayers - kStarters - kBench;
}

static void answer(
    World& world, const TeamPlayerUniformNumberDeckChangeRequest& request, TeamPlayerUniformNumberDeckChangeResponse& reply) {
    reply.all_player_detail_list = world->players;
    reply.decks = shirts(world, request.after_deck_idx);
}

static void answer(World& world, const TeamPlayerUniformNumberSetRequest& request, TeamPlayerUniformNumberSetResponse& reply) {
    // Both ends of the range may be worn.
    if (request.number < GameDef::PLAYER_UNIFORM_NUMBER_MIN || request.number > GameDef::PLAYER_UNIFORM_NUMBER_MAX)
        refuse("TEAM_PLAYER_UNIFORM_NUM_INVALID", "この背番号は使えません。");
    // Unless the request is for one deck only, the player gets the number in all of them.
    for (auto& deck : world->shirts)
        if (deck->deck_idx == request.deck_idx || !request.target_deck_only) giveShirt(*deck, request.uniq_id, request.number);
    reply.all_player_detail_list = world->players;
    reply.decks = shirts(world, request.deck_idx);
}

static void answer(
    World& world, const TeamPlayerUniformNumberReleaseRequest& request, TeamPlayerUniformNumberReleaseResponse& reply) {
    // A number of 0 takes the shirt away, and in this deck alone.
    for (auto& deck : world->shirts)
        if (deck->deck_idx == request.deck_idx) giveShirt(*deck, request.uniq_id, 0);
    reply.all_player_detail_list = world->players;
    reply.decks = shirts(world, request.deck_idx);
}

// ---- Wear

static void answer(World& world, const UserWearListRequest&, UserWearListResponse& reply) {
    reply.wears = closetOf(world);
    reply.equip_list = wornOf(world);
    reply.item_list = world->items;
    reply.selected_retirement_num_at_once = 30;
    reply.wear_count_max = {100, 100, 100};
}

// The overloads of answer() above are told apart by their types of request and reply.
ANSWERS(Team)

}  // namespace sandbox
