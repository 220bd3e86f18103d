// The list of players, and the storages.
#include "sandbox/server/rules/Players.h"
#include "api/SavedHumanResource.h"
#include "api/Team.h"
#include "api/ZIzavTeam.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Purse.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;
using namespace Palvo::HttpRequest::ZIzavTeam;

namespace sandbox {

// Answers requests about a career's players: listing those in one place, locking, moving and
// selling them, choosing a playstyle, healing an injury. A place is the squad or one of three
// storages, told apart by an available type that the requests carry. Handlers find the player or
// place through the world, leave the work itself to shared rules such as move(), retire() and
// heal(), and fill the reply last, so that purse, badges and evaluation show the state after the
// change. The second career's list is built on the first one's.
constexpr int kStorageGuide = 341;
constexpr int kMostSold = 30;  // at once

static void answer(World& world, const TeamPlayerListRequest& request, TeamPlayerListResponse& reply) {
    // Comes first, so that what is set below wins over a request field of the same name.
    copySameFields(request, reply);
    showPurse(world, reply);

    auto storage = describe(world, request.available_type);
    reply.storage_name = storage->name;
    reply.player_slot_max = storage->max_num;
    reply.player_detail_list = coached(world.career(), playersIn(world, request.available_type), world.master());
    reply.uniform = world.career().uniform;

    reply.new_player_u_ids = world.career().new_players;
    // The user sees these players now, so only newer ones count for the badge.
    if (!reply.new_player_u_ids.empty()) world.ofCareer<SavedScouting>().listed = reply.new_player_u_ids.last();
    // Has to follow the update of `listed`, or the badge would still count the players whom this
    // very reply shows.
    reply.menu_badge_list = badges(world);

    // For the sale: whom the club needs, and how many can go at once.
    showWhoIsNeeded(world, reply);
    reply.limit_player_retire_num_at_once = reply.selected_retirement_num_at_once = kMostSold;

    constexpr int kFewPlaces = 10;
    // True with fewer than ten free places: of 100 places, 90 taken gives 100 > 100, which is
    // false, and 91 taken gives 101 > 100, which is true.
    bool isNearlyFull = storage->cur_num + kFewPlaces > storage->max_num;
    if (world.mode() == Mode::Main && isNearlyFull) reply.guide_storage = guideOf(world, kStorageGuide, "guide_storage");

    reply.deck_player_info_list = world.career().decks.map([](auto& deck) {
        auto members = New<SSvDeckPlayerInfo>();
        copySameFields(*deck, *members);
        return members;
    });
}

// The second career's list has no decks. Instead, it names those who can't be sold, as they play in one.
static void answer(World& world, const ZIzavTeamPlayerListRequest& request, ZIzavTeamPlayerListResponse& reply) {
    answerAs<TeamPlayerListRequest>(world, request, reply);
    reply.unsalable_u_ids = playersInDecks(world);
}

static void answer(World& world, const TeamPlayerLockRequest& request, TeamPlayerLockResponse&) {
    playerAnywhere(world, request.uniq_id).f_lock = request.is_lock;
}

static void answer(World& world, const TeamPlayerMoveRequest& request, TeamPlayerMoveResponse&) {
    move(world, request.uids, request.src_available_type, request.dst_available_type);
}

static void answer(World& world, const TeamPlayerRetireRequest& request, TeamPlayerRetireResponse& reply) {
    retire(world, request.uids, request.available_type);
    showPurse(world, reply);
}

static void answer(World& world, const TeamPlayerNewFlagOffRequest&, TeamPlayerNewFlagOffResponse& reply) {
    // Forgets the new players altogether, whereas the list only moves `listed` on and keeps
    // new_players as it is. The badges are reckoned after that.
    world.career().new_players.clear();
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const TeamPlayerPlaystyleActiveRequest& request, TeamPlayerPlaystyleActiveResponse& reply) {
    auto& styles = world.master().c3->PlayerPlaystyle;
    auto player = world.player(request.uniq_id);
    // The id is taken from the row that was found, not straight from the request, so rowOf()
    // refuses an unknown style before the player is changed.
    player->ps_id = rowOf(styles, &Common::SSvPlayerPlaystyleBase::playstyle_id, request.p_style_id).playstyle_id;
    // Needs the new style to be set already, and has to run before the team evaluation is read for
    // the reply.
    updateWorth(world, *player);

    reply.player_detail = player;
    reply.team_evaluation = deckOf(world.career(), kActiveDeck)->t_evals;
}

static void answer(World& world, const TeamPlayerStorageListRequest&, TeamPlayerStorageListResponse& reply) {
    constexpr int kPlaces[] = {GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_NONE,  // the squad
        GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_1, GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_2,
        GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_STORAGE_3};
    // The reply lists the places in the order of kPlaces, with the squad first, described in the
    // same way as a storage.
    for (int place : kPlaces) reply.list.add(describe(world, place));
}

static void answer(World& world, const TeamPlayerStorageNameSetRequest& request, TeamPlayerStorageNameSetResponse&) {
    // Checked before the loop, so a refused name never reaches a storage.
    checkName(request.name);
    for (auto& storage : world.career().storages)
        if (storage->available_type == request.available_type) storage->name = verbatim(request.name);
}

static void answer(World& world, const TeamPlayerInjuryRecoveryRequest& request, TeamPlayerInjuryRecoveryResponse& reply) {
    SSvPlayerDetail& player = *world.player(request.uniq_id);
    // Changes the saved player through the reference, so the details, purse and deck below are all
    // taken after the healing.
    heal(world, player);
    reply.player_detail = coached(world.career(), player, world.master());
    showPurse(world, reply);
    reply.deck_data = reevaluate(world, *deckOf(world.career(), kActiveDeck));
}

ANSWERS(TeamCalls, ZIzavTeamCalls)

}  // namespace sandbox
