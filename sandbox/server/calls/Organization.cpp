// Decks: line-up, formation, presets, coaches and shirt numbers.
#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Purse.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

namespace sandbox {

// ---- The squad as the organisation screens see it

static void activate(World& world, int deck) {
    if (deck <= 0) return;
    world.career().active_deck_idx = deckOf(world.career(), deck)->deck_idx;
    takePlaces(world.career());
}

template <class Reply>
static void showTop(World& world, Reply& reply) {
    showPurse(world, reply);
    reply.active_deck_idx = world.career().active_deck_idx;
    reply.reserve_max = kMostPlayers - kStarters - kBench;
    reply.deck_list = world.career().decks.map([&](auto& deck) { return withCards(world.career(), *deck); });
    reply.all_player_detail_list = world.career().players;
    reply.condition_list = conditionsOf(world.career());
    reply.uniform = world.career().uniform;
    reply.menu_badge_list = badges(world);
    reply.new_player_u_ids = world.career().new_players;
}

static void answer(World& world, const TeamTopRequest& request, TeamTopResponse& reply) {
    activate(world, request.idx);
    showTop(world, reply);
    reply.preset_list = presetsOf(world.career());
}

// ---- Changes to a deck

template <class Request>
static SSvTeamDeckData& deckOf(World& world, const Request& request) {
    return *deckOf(world.career(), int(request.deck_idx));
}

static void answer(World& world, const TeamOrderSetRequest& request, TeamOrderSetResponse& reply) {
    reply.deck_list = Array<Ref<SSvTeamDeckData>>(0);
    if (request.change_deck_idx) {
        auto deck = deckOf(world.career(), request.change_deck_idx);
        if (!request.u_ids.empty()) lineUp(world, *deck, request.u_ids);
        if (request.pos_type) deck->pos_type = request.pos_type;
        reply.deck_list.add(refreshed(world, *deck));
    }
    activate(world, request.active_deck_idx);
    reply.active_deck_idx = world.career().active_deck_idx;
}

static bool isChosen(const Array<int>& bits, int id) {
    bool isAny = !bits.find([](int word) { return word != 0; });
    return isAny || (id > 0 && (bits.get((id - 1) / 32) >> (id - 1) % 32 & 1));
}

static void answer(World& world, const TeamOrderAutoSetRequest& request, TeamOrderAutoSetResponse& reply) {
    auto& deck = deckOf(world, request);
    auto filterOf = [&](int club) {
        auto* row = world.master().c1->ClubTeam.find([&](auto& r) { return r->club_team == club; });
        return row ? (*row)->filter_id : 1;
    };
    bool keepsBench = request.target == GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH;
    Array<int64_t> bench(deck.player_uid_list.begin() + kStarters, deck.player_uid_list.end());
    auto players = world.career().players.where([&](auto& player) {
        return isChosen({request.rarity}, player->rarity) &&
               isChosen({request.tactics}, player->tact_attr - TacticsDef::BALANCE) &&
               isChosen(request.country, player->country) && isChosen(request.club, filterOf(player->club)) &&
               !(keepsBench && bench.contains(player->uniq_id));
    });
    if (players.size() < (keepsBench ? kStarters : kStarters + kBench))
        refuse("AUTO_ORDER_PLAYER_SHORTAGE_FILTER", "条件に合う選手が足りません。");
    auto members = choose(players, world.master().formation(deck.formation_id),
        request.order_type < GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE_REVERSE);
    if (keepsBench) {
        members.resize(kStarters);
        members.addAll(bench);
    }
    setMembers(deck, members);
    reply.deck = refreshed(world, deck);
    reply.player_detail_list = reply.deck->player_detail_list;
    reply.condition_list = conditionsOf(world.career());
}

static void answer(World& world, const TeamFormationSetRequest& request, TeamFormationSetResponse& reply) {
    auto& deck = deckOf(world, request);
    setFormation(deck, world.master().formation(request.formation_id));
    world.did(Deed::ChangedFormation);
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamTacticsSetRequest& request, TeamTacticsSetResponse& reply) {
    auto& deck = deckOf(world, request);
    deck.tactics_id = request.tactics_id;
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamGamePlanSetRequest& request, TeamGamePlanSetResponse& reply) {
    auto& deck = deckOf(world, request);
    auto* plan = deck.gameplan_list.find([&](auto& p) { return p->gp_type == request.type; });
    if (!plan) refuse("DATA_NOT_EXIST", "このゲームプランはありません。");
    copySameFields(request, **plan);
    (*plan)->f_act = request.is_active;
    (*plan)->change_player_uids = request.u_ids;
    (*plan)->types = {request.change1, request.change2, request.change3, request.change4, request.change5};
    (*plan)->puids = {{request.out_uid1, request.in_uid1}, {request.out_uid2, request.in_uid2},
        {request.out_uid3, request.in_uid3}, {request.out_uid4, request.in_uid4}, {request.out_uid5, request.in_uid5}};
    reply.deck_data = refreshed(world, deck);
}

static int64_t& keyManOf(SSvTeamDeckData& deck, int type) {
    if (type < 1 || type > deck.key_mans.size()) refuse("TEAM_PLAYER_INVALID_TYPE", "この役割はありません。");
    return deck.key_mans[type - 1];
}

static void answer(World& world, const TeamKeyManSetRequest& request, TeamKeyManSetResponse& reply) {
    auto& deck = deckOf(world, request);
    keyManOf(deck, request.type) = deck.player_uid_list.get(request.pos_idx - 1);
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamKeyManResetRequest& request, TeamKeyManResetResponse& reply) {
    auto& deck = deckOf(world, request);
    keyManOf(deck, request.type) = 0;
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamPositionEditRequest& request, TeamPositionEditResponse& reply) {
    auto& deck = deckOf(world, request);
    auto& places = deck.pos_list[request.pos_type == GameDef::FORMATION_POSITION_TYPE_B];
    if (request.fpos_x_arr.size() != places.size() - 1 || request.fpos_y_arr.size() != places.size() - 1)
        refuse("TEAM_PLAYER_POS_DETAIL_INVALID", "ポジションを変更できません。");
    for (int i = 1; i < places.size(); ++i)
        places[i]->pos_x = request.fpos_x_arr[i - 1], places[i]->pos_y = request.fpos_y_arr[i - 1];
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamPositionResetRequest& request, TeamPositionResetResponse& reply) {
    auto& deck = deckOf(world, request);
    setPlaces(deck, request.pos_type == GameDef::FORMATION_POSITION_TYPE_B, world.master().formation(deck.formation_id));
    reply.deck_data = refreshed(world, deck);
}

static void answer(World& world, const TeamRollSetRequest& request, TeamRollSetResponse& reply) {
    auto& deck = deckOf(world, request);
    if (request.r_ids.size() != deck.rolls.size()) refuse("TEAM_PLAYER_ROLL_INVALID", "役割を設定できません。");
    deck.rolls = request.r_ids;
    reply.deck_data = refreshed(world, deck);
}

// ---- Saved decks

static Preset& presetOf(World& world, int slot) {
    auto preset = world.career().presets.get(slot - 1);
    if (!preset || preset->is_lock) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "このプリセットは使えません。");
    return *preset;
}

static Preset& savedIn(World& world, int slot) {
    Preset& preset = presetOf(world, slot);
    if (!preset.is_valid) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "保存されたチーム編成がありません。");
    return preset;
}

// Players may have left since then.
static Ref<SSvTeamDeckData> restored(World& world, const Preset& preset, int index) {
    auto* saved = preset.decks.find([&](auto& deck) { return deck->deck_idx == index; });
    if (!saved) refuse("TEAM_INFO_DECK_NOT_FOUND", "このチーム編成はありません。");
    auto deck = clone(*saved);
    replaceLeavers(*deck, world.career(), world.master());
    evaluate(*deck, world.career(), world.master());
    return deck;
}

static void answer(World& world, const UserPresetDeckSaveRequest& request, UserPresetDeckSaveResponse& reply) {
    Preset& preset = presetOf(world, request.idx);
    if (preset.is_protect) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "保護されています。");
    preset.decks = world.career().decks.map([](auto& deck) { return clone(deck); });
    preset.is_valid = 1;
    reply.preset_list = presetsOf(world.career());
}

static void answer(World& world, const UserPresetDeckLoadRequest& request, UserPresetDeckLoadResponse& reply) {
    Preset& preset = savedIn(world, request.idx);
    world.career().decks = preset.decks.map([&](auto& deck) { return restored(world, preset, deck->deck_idx); });
    takePlaces(world.career());
    showTop(world, reply);
}

static void answer(World& world, const UserPresetDeckReadRequest& request, UserPresetDeckReadResponse& reply) {
    Career then = world.career();
    then.decks = {restored(world, savedIn(world, request.idx), request.deck_idx)};
    showSquad(then, request.deck_idx, reply);
    reply.bench_player_detail_list = reply.deck->player_detail_list;
}

// It goes where the user looks: into the active deck.
static void answer(World& world, const UserPresetDeckCopyRequest& request, UserPresetDeckCopyResponse&) {
    auto copy = restored(world, savedIn(world, request.idx), request.deck_idx);
    copy->deck_idx = world.career().active_deck_idx;
    for (auto& deck : world.career().decks)
        if (deck->deck_idx == copy->deck_idx) deck = copy;
    takePlaces(world.career());
}

static void answer(World& world, const UserPresetNameSetRequest& request, UserPresetNameSetResponse&) {
    presetOf(world, request.idx).name = verbatim(request.name);
}

static void answer(World& world, const UserPresetProtectSetRequest& request, UserPresetProtectSetResponse& reply) {
    presetOf(world, request.idx).is_protect = request.is_protect;
    reply.preset_list = presetsOf(world.career());
}

// ---- Coaches

static SSvHeadcoach& coachOf(World& world, int id) {
    auto* coach = world.career().headcoaches.find([&](auto& c) { return c->id == id; });
    if (!coach) refuse("HEADCOACH_CHANGE_NOT_GET", "この監督とは契約していません。");
    return **coach;
}

static void answer(World& world, const TeamHeadcoachListRequest&, TeamHeadcoachListResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    reply.resource = world.resource();
    reply.hc_id = deck->hc_id;
    reply.ac_id = deck->ac_id;
    reply.hc_list = world.career().headcoaches;
    reply.skit_guide_map = skit(world, "guide_assistant");
}

static void setAssistant(SSvTeamDeckData& deck, int id, const Ref<SSvAssistantDetail>& what) {
    deck.ac_id = id;
    deck.ac_assistant = what;
}

static void answer(World& world, const TeamHeadcoachChangeRequest& request, TeamHeadcoachChangeResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    deck->hc_assistant = coachOf(world, request.id).assistant;
    deck->hc_id = request.id;
    world.did(Deed::ChangedHeadcoach);
    setAssistant(*deck, 0, nullptr);
    reply.deck = refreshed(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachChangeRequest& request, TeamAssistantcoachChangeResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    checkAssistant(world.master(), deck->hc_id, request.id);
    setAssistant(*deck, request.id, coachOf(world, request.id).assistant);
    reply.deck = refreshed(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachRemoveRequest&, TeamAssistantcoachRemoveResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    setAssistant(*deck, 0, nullptr);
    reply.deck = refreshed(world, *deck);
}

static void answer(World& world, const TeamStaffListRequest&, TeamStaffListResponse& reply) {
    reply.hc_id = deckOf(world.career(), world.career().active_deck_idx)->hc_id;
}

// ---- Shirt numbers

// Of a deck that nobody has looked at, the screen gets an empty list.
static Array<Ref<SSvDecks>> shirts(World& world, int shown) {
    return world.career().shirts.map([&](auto& numbers) {
        auto deck = share(numbers);
        deck->player_detail_list = Array<Ref<SSvPlayerDetail>>(0);
        if (deck->deck_idx == shown)
            deck->player_detail_list = withCards(world.career(), *deckOf(world.career(), shown))->player_detail_list;
        return deck;
    });
}

static void answer(World& world, const TeamPlayerUniformNumberMenuRequest&, TeamPlayerUniformNumberMenuResponse& reply) {
    reply.all_player_detail_list = world.career().players;
    reply.active_deck_idx = world.career().active_deck_idx;
    reply.decks = shirts(world, world.career().active_deck_idx);
    reply.uniform = world.career().uniform;
    reply.reserve_max = kMostPlayers - kStarters - kBench;
}

static void answer(
    World& world, const TeamPlayerUniformNumberDeckChangeRequest& request, TeamPlayerUniformNumberDeckChangeResponse& reply) {
    reply.all_player_detail_list = world.career().players;
    reply.decks = shirts(world, request.after_deck_idx);
}

static void answer(World& world, const TeamPlayerUniformNumberSetRequest& request, TeamPlayerUniformNumberSetResponse& reply) {
    if (request.number < GameDef::PLAYER_UNIFORM_NUMBER_MIN || request.number > GameDef::PLAYER_UNIFORM_NUMBER_MAX)
        refuse("TEAM_PLAYER_UNIFORM_NUM_INVALID", "この背番号は使えません。");
    for (auto& deck : world.career().shirts)
        if (deck->deck_idx == request.deck_idx || !request.target_deck_only) giveShirt(*deck, request.uniq_id, request.number);
    reply.all_player_detail_list = world.career().players;
    reply.decks = shirts(world, request.deck_idx);
}

static void answer(
    World& world, const TeamPlayerUniformNumberReleaseRequest& request, TeamPlayerUniformNumberReleaseResponse& reply) {
    for (auto& deck : world.career().shirts)
        if (deck->deck_idx == request.deck_idx) giveShirt(*deck, request.uniq_id, 0);
    reply.all_player_detail_list = world.career().players;
    reply.decks = shirts(world, request.deck_idx);
}

ANSWERS(TeamCalls)

}  // namespace sandbox
