// How a deck plays: formation, tactics, game plans, places, parts, instructions and shirt numbers.
#include "sandbox/server/rules/Strategy.h"
#include "api/Match.h"
#include "api/SavedStrategy.h"
#include "api/Team.h"
#include "api/ZIzavTeam.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;
using namespace Palvo::HttpRequest::Team;
using namespace Palvo::HttpRequest::ZIzavTeam;

namespace sandbox {

template <class Request>
static SSvTeamDeckData& deckIn(World& world, const Request& request) {
    return *deckOf(world.career(), int(request.deck_idx));
}

// The same eleven play, each where he does best. A formation that this deck has had before comes back as it was arranged.
static void changeFormation(World& world, SSvTeamDeckData& deck, int id) {
    auto& formation = world.master().formation(id);
    Array<int64_t> eleven(deck.player_uid_list.begin(), deck.player_uid_list.begin() + kStarters);
    Array<int64_t> bench(deck.player_uid_list.begin() + kStarters, deck.player_uid_list.end());

    rememberArrangement(world, deck);
    auto players = eleven.map([&](int64_t uid) { return world.player(uid); });
    auto members = pickTeam(world.master(), players, formation, deck.tactics_id);

    setFormation(deck, formation);
    auto earlier = restorePlaces(world, deck);
    bool isSameEleven = earlier && std::ranges::is_permutation(earlier->eleven, eleven);
    if (isSameEleven) members = earlier->eleven.copy();  // a copy: the bench is added to it

    members.addAll(bench);
    setMembers(deck, members);
}

static void answer(World& world, const TeamFormationSetRequest& request, TeamFormationSetResponse& reply) {
    auto& deck = deckIn(world, request);
    // Choosing the present formation once more leaves its places where the user has moved them.
    if (request.formation_id != deck.formation_id) changeFormation(world, deck, request.formation_id);
    world.did(Deed::ChangedFormation);
    reply.deck_data = reevaluate(world, deck);
}

static void answer(World& world, const TeamTacticsSetRequest& request, TeamTacticsSetResponse& reply) {
    auto& deck = deckIn(world, request);
    // rowOf() refuses tactics that don't exist.
    deck.tactics_id = rowOf(world.master().c2->Tactics, &Common::SSvTacticsBase::tactics_id, request.tactics_id).tactics_id;
    reply.deck_data = reevaluate(world, deck);
}

static void answer(World& world, const TeamGamePlanSetRequest& request, TeamGamePlanSetResponse& reply) {
    auto& deck = deckIn(world, request);
    auto* found = deck.gameplan_list.find([&](auto& one) { return one->gp_type == request.type; });
    if (!found) refuse("DATA_NOT_EXIST", "このゲームプランは見つかりませんでした。");
    SSvGamePlan& plan = **found;
    plan.f_act = request.is_active;
    plan.timing = request.timing;
    // formation() refuses an id that doesn't exist. With 0, the plan keeps the formation of the deck.
    plan.form_id = request.form_id ? world.master().formation(request.form_id).formation_type : 0;
    plan.pos_type = request.pos_type;
    plan.change_player_uids = request.u_ids;
    plan.types = {request.change1, request.change2, request.change3, request.change4, request.change5};
    plan.puids = {{request.out_uid1, request.in_uid1}, {request.out_uid2, request.in_uid2}, {request.out_uid3, request.in_uid3},
        {request.out_uid4, request.in_uid4}, {request.out_uid5, request.in_uid5}};
    reply.deck_data = reevaluate(world, deck);
}

// A private tournament is only watched: nobody is instructed there.
static bool takesInstructions(int category) {
    constexpr int kUnused = 13;  // a number between the others that no kind of match has
    return category >= GameDef::MATCH_CATEGORY_SCHE_LEAGUE && category <= GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE &&
           category != kUnused && category != GameDef::MATCH_CATEGORY_PRIVATE_TOURNAMENT;
}

static void answer(World& world, const MatchCoachingSetRequest& request, MatchCoachingSetResponse& reply) {
    if (!takesInstructions(request.category)) refuse("MATCH_COACHING_CATEGORY_INVALID", "この試合では指示を出せません。");

    Ref<Career> team = &world.career();
    DeckChoice choice = request;
    choice.deck = request.deck_idx;  // other requests call it `idx`, which DeckChoice finds by itself
    if (request.category >= GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY &&
        request.category <= GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_CUP)
        team = nationalClub(world);
    if (request.category == kNurtureCategory) {
        team = nurture::teamForMatch(world);
        choice = choice.withoutHealing();  // this team consists of copies, which can't be healed
    }

    // The effects are told of those who will play: the staff may replace some members of the deck.
    auto playing = linedUpByStaff(world, *team, choice);
    reply.coaching_id = request.id;
    reply.effect_result_list = giveInstruction(world, request.id, *team, *playing);
    world.ofCareer<SavedStrategy>().coached_category = request.category;
}

// ---- Places

// A request that names no way of arranging the formation means the one in use.
static int variantIn(const SSvTeamDeckData& deck, int posType) { return variantOf(posType ? posType : deck.pos_type); }

static bool mayStand(World& world, const SSvTeamDeckData& deck, int posIdx, int x, int y) {
    auto* row = world.master().c5->PosIdxArea.find([&](auto& one) { return one->form_type == deck.formation_id; });
    auto area = row ? (*row)->areas.get(posIdx) : nullptr;  // its least and greatest x, then those of y
    return area && x >= area[0] && x <= area[1] && y >= area[2] && y <= area[3];
}

static void answer(World& world, const TeamPositionEditRequest& request, TeamPositionEditResponse& reply) {
    auto& deck = deckIn(world, request);
    auto& places = deck.pos_list[variantIn(deck, request.pos_type)];
    // The goalkeeper, who comes first, can't be moved: the request has places for all others.
    bool isWhole = request.fpos_x_arr.size() == places.size() - 1 && request.fpos_y_arr.size() == places.size() - 1;
    for (int i = 1; i < places.size(); ++i) {
        int posIdx = i + 1;  // the goalkeeper has 1
        if (!isWhole || !mayStand(world, deck, posIdx, request.fpos_x_arr[i - 1], request.fpos_y_arr[i - 1]))
            refuse("TEAM_PLAYER_POS_DETAIL_INVALID", "ポジションを変更できません。");
        places[i]->pos_x = request.fpos_x_arr[i - 1];
        places[i]->pos_y = request.fpos_y_arr[i - 1];
    }
    reply.deck_data = reevaluate(world, deck);
}

static void answer(World& world, const TeamPositionResetRequest& request, TeamPositionResetResponse& reply) {
    auto& deck = deckIn(world, request);
    setPlaces(deck, variantIn(deck, request.pos_type), world.master().formation(deck.formation_id));
    reply.deck_data = reevaluate(world, deck);
}

// ---- Parts that players have in the team, such as the captain's

// The last part is that of the player who gains more experience. A national team has none, so its request names one player less.
static void answer(World& world, const TeamRollSetRequest& request, TeamRollSetResponse& reply) {
    auto& deck = deckIn(world, request);
    int leftOut = deck.rolls.size() - request.r_ids.size();
    auto isStranger = [&](int64_t uid) { return uid && !deck.player_uid_list.contains(uid); };
    if (leftOut < 0 || leftOut > 1 || request.r_ids.find(isStranger))
        refuse("TEAM_PLAYER_ROLL_INVALID", "役割を設定できません。");
    std::ranges::copy(request.r_ids, deck.rolls.begin());
    reply.deck_data = reevaluate(world, deck);
}

static int64_t& keyManOf(SSvTeamDeckData& deck, int type) {
    if (type < 1 || type > deck.key_mans.size()) refuse("TEAM_PLAYER_INVALID_TYPE", "この役割は見つかりませんでした。");
    return deck.key_mans[type - 1];
}

// One key man leads the attack, and another one the defence. Whoever is given one of these posts loses the other.
static void answer(World& world, const TeamKeyManSetRequest& request, TeamKeyManSetResponse& reply) {
    auto& deck = deckIn(world, request);
    int64_t player = deck.player_uid_list.get(request.pos_idx - 1);
    if (!player) refuse("TEAM_PLAYER_ROLL_INVALID", "役割を設定できません。");
    std::ranges::replace(deck.key_mans, player, 0);
    keyManOf(deck, request.type) = player;
    reply.deck_data = reevaluate(world, deck);
}

static void answer(World& world, const TeamKeyManResetRequest& request, TeamKeyManResetResponse& reply) {
    auto& deck = deckIn(world, request);
    keyManOf(deck, request.type) = 0;
    reply.deck_data = reevaluate(world, deck);
}

// ---- Shirt numbers

static Array<Ref<SSvPlayerNumber>> numbersIn(const Career& club, int deck) {
    Array<Ref<SSvPlayerNumber>> all(0);
    for (auto& player : club.players) {
        int number = numberIn(club, deck, *player);
        if (!number) continue;
        all.add(New<SSvPlayerNumber>());
        auto& shirt = *all.last();
        shirt.number = number;
        shirt.uniq_id = player->uniq_id;
    }
    return all;
}

// Only the deck that is looked at comes with its players.
template <class Reply>
static void showShirts(World& world, int shown, Reply& reply) {
    Career& club = world.career();
    notePlacesOnCards(club);
    reply.all_player_detail_list = coached(club, club.players, world.master());
    for (auto& deck : club.decks) {
        reply.decks.add(New<SSvDecks>());
        SSvDecks& told = *reply.decks.last();
        told.deck_idx = deck->deck_idx;
        told.player_number_list = numbersIn(club, deck->deck_idx);
        told.player_detail_list = deck->deck_idx == shown ? withCoachedCards(club, *deck, world.master())->player_detail_list
                                                          : Array<Ref<SSvPlayerDetail>>(0);
    }
}

// For the second career, where a player has the same number in all decks.
template <class Reply>
static void showSecondSquad(World& world, Reply& reply) {
    notePlacesOnCards(world.career());
    reply.player_detail_list = coached(world.career(), world.career().players, world.master());
    reply.player_number_list = numbersIn(world.career(), world.career().active_deck_idx);
}

constexpr int kAllDecks = 0;  // in place of the number of a deck
constexpr int kNoNumber = 0;

static void giveNumber(World& world, int deck, int64_t player, int number) {
    if (number < GameDef::PLAYER_UNIFORM_NUMBER_MIN || number > GameDef::PLAYER_UNIFORM_NUMBER_MAX)
        refuse("TEAM_PLAYER_UNIFORM_NUM_INVALID", "この背番号は使えません。");
    world.player(player);  // refuses when he isn't in the squad
    for (auto& shirts : world.career().shirts)
        if (deck == kAllDecks || shirts->deck_idx == deck) giveShirt(*shirts, player, number);
}

static void answer(World& world, const TeamPlayerUniformNumberMenuRequest&, TeamPlayerUniformNumberMenuResponse& reply) {
    reply.active_deck_idx = world.career().active_deck_idx;
    reply.uniform = world.career().uniform;
    reply.reserve_max = kMostPlayers - kStarters - kBench;
    reply.guide = numbersGuide(world);
    showShirts(world, reply.active_deck_idx, reply);
}

static void answer(
    World& world, const TeamPlayerUniformNumberDeckChangeRequest& request, TeamPlayerUniformNumberDeckChangeResponse& reply) {
    showShirts(world, request.after_deck_idx, reply);
}

static void answer(World& world, const TeamPlayerUniformNumberSetRequest& request, TeamPlayerUniformNumberSetResponse& reply) {
    int deck = deckIn(world, request).deck_idx;
    giveNumber(world, request.target_deck_only ? deck : kAllDecks, request.uniq_id, request.number);
    showShirts(world, deck, reply);
}

static void answer(
    World& world, const TeamPlayerUniformNumberReleaseRequest& request, TeamPlayerUniformNumberReleaseResponse& reply) {
    int deck = deckIn(world, request).deck_idx;
    world.player(request.uniq_id);  // refuses when he isn't in the squad
    for (auto& shirts : world.career().shirts)
        if (shirts->deck_idx == deck) giveShirt(*shirts, request.uniq_id, kNoNumber);
    showShirts(world, deck, reply);
}

static void answer(
    World& world, const ZIzavTeamPlayerUniformNumberMenuRequest&, ZIzavTeamPlayerUniformNumberMenuResponse& reply) {
    reply.uniform = world.career().uniform;
    reply.reserve_max = kMostPlayers - kStarters - kBench;
    showSecondSquad(world, reply);
}

static void answer(
    World& world, const ZIzavTeamPlayerUniformNumberSetRequest& request, ZIzavTeamPlayerUniformNumberSetResponse& reply) {
    giveNumber(world, kAllDecks, request.uniq_id, request.number);
    showSecondSquad(world, reply);
}

ANSWERS(TeamCalls, ZIzavTeamCalls, MatchCalls)

}  // namespace sandbox
