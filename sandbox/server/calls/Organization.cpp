// Decks: line-up, presets and coaches.
#include "sandbox/server/rules/Organization.h"
#include "api/SavedHumanResource.h"
#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Purse.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

namespace sandbox {

// ---- The squad as the organisation screens see it

// Decks are numbered from 1; with 0, the active one stays.
static void setActiveDeck(World& world, int deck) {
    if (deck <= 0) return;
    // Has to come before the number is stored, or a deck that doesn't exist would become the
    // active one.
    deckOf(world.career(), deck);  // refuses a deck that there isn't
    world.career().active_deck_idx = deck;
    // The places on the cards are noted again whenever the active deck changes or is replaced;
    // loading and copying a preset do the same.
    notePlacesOnCards(world.career());
}

template <class Card>
static Ref<Card> withBonuses(const Ref<Card>& card, const Bonuses& bonuses) {
    // Without bonuses the club's own card is returned, not a copy, so callers must not change what
    // they get.
    if (bonuses.empty()) return card;
    auto shown = shallowCopy(card);  // a copy: the club's own card, which is saved, gets no bonus
    shown->bonus = bonuses;
    return shown;
}

// Also answers the loading of a preset, which replaces what this screen shows.
template <class Reply>
static void showTop(World& world, int preScene, Reply& reply) {
    showPurse(world, reply);
    reply.active_deck_idx = world.career().active_deck_idx;
    // What remains of the largest squad once starters and bench are taken off.
    reply.reserve_max = kMostPlayers - kStarters - kBench;
    reply.deck_list = world.career().decks.map([&](auto& deck) { return reevaluate(world, *deck); });
    // map() builds a new list, so the cards with bonuses go into the reply and the club's list
    // keeps its own.
    reply.all_player_detail_list = world.career().players.map([&](auto& player) {
        return withBonuses(player, bonusesOf(world, preScene, {player->d_id, player->rarity}));
    });
    reply.condition_list = conditionsOf(world.career());
    reply.uniform = world.career().uniform;
    reply.menu_badge_list = badges(world);
    reply.new_player_u_ids = world.career().new_players;
}

static void answer(World& world, const TeamTopRequest& request, TeamTopResponse& reply) {
    showStrategyGuides(world, reply);
    // Before showTop(), which reports the active deck and the club's cards.
    setActiveDeck(world, request.idx);
    notePreScene(world, request.pre_scene);
    showTop(world, request.pre_scene, reply);
    reply.preset_list = presetsOf(world.career());
    if (!request.pre_scene) showLineUpGuides(world, reply);  // before a match, they would lead the user away from it
}

// ---- Changes to a deck

static void answer(World& world, const TeamOrderSetRequest& request, TeamOrderSetResponse& reply) {
    // Set at once, so a request that merely switches the active deck gets an empty list.
    reply.deck_list = Array<Ref<SSvTeamDeckData>>(0);
    // A field that is 0 or empty leaves its part alone: no deck number means no change to a deck,
    // no ids keep the line-up, and no pos_type keeps the old one.
    if (request.change_deck_idx) {
        auto deck = deckOf(world.career(), request.change_deck_idx);
        if (!request.u_ids.empty()) lineUp(world, *deck, request.u_ids);
        if (request.pos_type) deck->pos_type = request.pos_type;
        // After both changes, so that the values sent are those of the finished deck.
        reply.deck_list.add(reevaluate(world, *deck));
    }
    // Comes last, so the places noted on the cards follow the new line-up.
    setActiveDeck(world, request.active_deck_idx);
    reply.active_deck_idx = world.career().active_deck_idx;
}

static void answer(World& world, const TeamOrderAutoSetRequest& request, TeamOrderAutoSetResponse& reply) {
    auto deck = deckOf(world.career(), request.deck_idx);
    autoOrder(world, *deck, request);
    reply.deck = reevaluate(world, *deck);
    // Taken from the evaluated deck in the reply, so reevaluate() has to run first.
    reply.player_detail_list = reply.deck->player_detail_list;
    reply.condition_list = conditionsOf(world.career());
}

// ---- Saved decks

static Preset& presetOf(World& world, int slot) {
    // Slots count from 1 and the list from 0: slot 1 is entry 0. A slot that isn't there and a
    // locked one are refused alike. The result refers to the club's own preset, so callers change
    // the saved data through it.
    auto preset = world.career().presets.get(slot - 1);
    if (!preset || preset->is_lock) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "このプリセットは使えません。");
    return *preset;
}

static Preset& savedPresetOf(World& world, int slot) {
    Preset& preset = presetOf(world, slot);
    // Saving sets this flag. Loading, reading and copying need it, while naming and protecting go
    // through presetOf() and so work on an empty slot too.
    if (!preset.is_valid) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "保存された編成がありません。");
    return preset;
}

// A deck of the preset as it was saved. Others take the places of players who have left the club since then.
static Ref<SSvTeamDeckData> restored(World& world, const Preset& preset, int index) {
    // Looked up by its number and not by its position in the list.
    auto* saved = preset.decks.find([&](auto& deck) { return deck->deck_idx == index; });
    if (!saved) refuse("TEAM_INFO_DECK_NOT_FOUND", "この編成は見つかりませんでした。");
    // A clone, since the next two lines change it and the preset has to stay as it was saved.
    auto deck = clone(*saved);
    replaceLeavers(*deck, world.career(), world.master());
    // After the replacements, because the values of a deck depend on who is in it.
    evaluate(*deck, world.career(), world.master());
    return deck;
}

static void answer(World& world, const UserPresetDeckSaveRequest& request, UserPresetDeckSaveResponse& reply) {
    Preset& preset = presetOf(world, request.idx);
    // Protection only keeps a preset from being overwritten; it can still be loaded, read, copied
    // and renamed.
    if (preset.is_protect) refuse("TEAM_PRESET_DECK_DATA_NOT_FOUND", "このプリセットはロックされています。");
    // Clones again: shared decks would let later changes to the club's line-up alter the preset.
    preset.decks = world.career().decks.map([](auto& deck) { return clone(deck); });
    preset.is_valid = 1;
    reply.preset_list = presetsOf(world.career());
}

static void answer(World& world, const UserPresetDeckLoadRequest& request, UserPresetDeckLoadResponse& reply) {
    // Refuses an empty slot before anything of the club is touched.
    Preset& preset = savedPresetOf(world, request.idx);
    // When the user takes up a formation of these decks again, he finds it as he had arranged it.
    for (auto& deck : world.career().decks) rememberArrangement(world, *deck);
    // Replaces all decks at once, so the arrangements have to be remembered before this line. The
    // number of the active deck stays as it is.
    world.career().decks = preset.decks.map([&](auto& deck) { return restored(world, preset, deck->deck_idx); });
    notePlacesOnCards(world.career());
    showTop(world, request.pre_scene, reply);
}

static void answer(World& world, const UserPresetDeckReadRequest& request, UserPresetDeckReadResponse& reply) {
    Career club = world.career();  // a copy: the club itself keeps its decks
    // The copy holds just this deck. It keeps its saved number, by which showSquad() is asked for
    // it below.
    club.decks = {restored(world, savedPresetOf(world, request.idx), request.deck_idx)};
    showSquad(world.master(), club, request.deck_idx, reply);
    reply.bench_player_detail_list = reply.deck->player_detail_list;  // where the preview looks for the members of the deck
}

// The saved deck is copied to where the user looks: into the active one.
static void answer(World& world, const UserPresetDeckCopyRequest& request, UserPresetDeckCopyResponse&) {
    auto copy = restored(world, savedPresetOf(world, request.idx), request.deck_idx);
    // The number has to change before the search below, which finds the deck to replace by it.
    // With deck 1 active, copying saved deck 3 puts it in place of deck 1, and the club's own deck
    // 3 stays.
    copy->deck_idx = world.career().active_deck_idx;
    // A reference to the entry in the club's list, so the assignment below swaps the deck itself.
    auto& replaced = *world.career().decks.find([&](auto& deck) { return deck->deck_idx == copy->deck_idx; });
    // Has to see the old deck, so it comes before the replacement.
    rememberArrangement(world, *replaced);
    replaced = copy;
    notePlacesOnCards(world.career());
}

static void answer(World& world, const UserPresetNameSetRequest& request, UserPresetNameSetResponse&) {
    // The name is checked before it is stored, since verbatim() then takes the user's text.
    checkName(request.name);
    presetOf(world, request.idx).name = verbatim(request.name);
}

static void answer(World& world, const UserPresetProtectSetRequest& request, UserPresetProtectSetResponse& reply) {
    // Doesn't ask whether the preset is protected, or protection could never be lifted.
    presetOf(world, request.idx).is_protect = request.is_protect;
    reply.preset_list = presetsOf(world.career());
}

// ---- Coaches

static SSvHeadcoach& coachOf(World& world, int id) {
    // Managers and assistants are both found here, as an assistant is one of the club's head
    // coaches too.
    auto* coach = world.career().headcoaches.find([&](auto& c) { return c->id == id; });
    if (!coach) refuse("HEADCOACH_CHANGE_NOT_GET", "この監督とは契約していません。");
    return **coach;
}

static void answer(World& world, const TeamHeadcoachListRequest& request, TeamHeadcoachListResponse& reply) {
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT);
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    reply.resource = world.resource();
    reply.hc_id = deck->hc_id;
    reply.ac_id = deck->ac_id;
    reply.hc_list = world.career().headcoaches;
    if (request.pre_scene)
        reply.hc_list = reply.hc_list.map([&](auto& coach) {
            // The flag marks the id as that of a coach; for players, bonusesOf() is asked with a
            // card id and rarity instead.
            return withBonuses(coach, bonusesOf(world, request.pre_scene, {.id = coach->id, .isCoach = true}));
        });
    reply.skit_guide_map = skit(world, "guide_assistant");
    world.ofCareer<SavedScouting>().new_managers = 0;  // the user sees them now, so their badge goes
}

// The id and the effect belong together: clearing one alone would leave a deck with a nameless
// assistant or one without effect. Calling it with no assistant set changes nothing.
static void removeAssistant(SSvTeamDeckData& deck) {
    deck.ac_id = 0;
    deck.ac_assistant = nullptr;
}

static void answer(World& world, const TeamHeadcoachChangeRequest& request, TeamHeadcoachChangeResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    // coachOf() refuses a manager who isn't under contract, so it comes before any change to the
    // deck.
    deck->hc_assistant = coachOf(world, request.id).assistant;  // whom the manager makes better, and by how much
    deck->hc_id = request.id;
    world.did(Deed::ChangedHeadcoach);
    removeAssistant(*deck);  // whoever assisted the former manager may not suit this one
    // After the assistant is gone, or the new values would still count him.
    reply.deck = reevaluate(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachChangeRequest& request, TeamAssistantcoachChangeResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    // Whether an assistant suits depends on the manager of this deck, so this is tested against
    // the current hc_id before the deck changes.
    checkAssistant(world.master(), deck->hc_id, request.id);
    deck->ac_assistant = coachOf(world, request.id).assistant;
    deck->ac_id = request.id;
    reply.deck = reevaluate(world, *deck);
}

static void answer(World& world, const TeamAssistantcoachRemoveRequest&, TeamAssistantcoachRemoveResponse& reply) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    removeAssistant(*deck);
    reply.deck = reevaluate(world, *deck);
}

static void answer(World& world, const TeamStaffListRequest&, TeamStaffListResponse& reply) {
    reply.hc_id = deckOf(world.career(), world.career().active_deck_idx)->hc_id;
}

ANSWERS(TeamCalls)

}  // namespace sandbox
