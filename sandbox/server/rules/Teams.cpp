/*
 * Turns a club and one of its decks into three shapes: a summary for the menu of a match, a side
 * that plays and is replayed, and the squad fields of a reply. deckOf() finds the deck, and
 * teamOf(), sideOf() or showSquad() builds new records from it and the club. Where cards are
 * needed they come from withCoachedCards(), so the raised axes, the strengths and the shown squad
 * start from the same ones. The user's club and a club of the computer take the same path, and
 * is_own decides the few fields in which they differ.
 */
#include "sandbox/server/rules/Teams.h"

#include "api/ColorDef.h"
#include "api/Match.h"
#include "api/Replay.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Tactics.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

Ref<SSvPlayerDetail> memberOf(const Career& club, int64_t uniqId) {
    // find() gives a pointer to the element, or null; the Ref is copied out, so the caller doesn't
    // depend on the array.
    auto* player = club.players.find([&](auto& p) { return p->uniq_id == uniqId; });
    return player ? *player : nullptr;
}

Ref<SSvTeamDeckData> deckOf(const Career& club, int index) {
    // With index 0 and active_deck_idx 3, deck 3 is looked up; other indices are deck numbers
    // already.
    int number = index == kActiveDeck ? club.active_deck_idx : index;
    auto* deck = club.decks.find([&](auto& one) { return one->deck_idx == number; });
    // The next line follows the pointer without a test, so it relies on refuse() not returning.
    if (!deck) refuse("DATA_NOT_EXIST", "この編成は見つかりませんでした。");
    return *deck;
}

// The id by which the client asks for a club of the computer: the number of the crest from which that club is made.
static int npcIdOf(const Career& club) { return club.is_own ? 0 : club.club->emblem_id; }

// For each axis of the radar, 1 if the assistants raise it.
static Array<int> raisedAxes(const Career& club, const SSvTeamDeckData& deck, const Master& master) {
    // Without an ac_id there is nothing to raise, so the graph isn't calculated; the result is
    // still as long as t_evals.
    if (!deck.ac_id) return Array<int>(deck.t_evals.size());  // zeros

    auto cards = withCoachedCards(club, deck, master)->player_detail_list;
    auto graph = CalcTeamEvalGraph(tablesOf(master), cards, teamViewOf(deck, cards, master)).graph;
    // The client's field takes numbers, so each flag is added as 0 or 1, in the order of the
    // graph's axes.
    Array<int> raised(0);
    for (bool isRaised : graph.acBuffFlgs) raised.add(isRaised);
    return raised;
}

Ref<SSvMatchTeam> teamOf(const Career& club, const SSvTeamDeckData& deck, const Master& master) {
    auto team = New<SSvMatchTeam>();
    bool isOwn = club.is_own;

    // Any other type than CURRENT tells the client that this is the rival.
    team->team_type = isOwn ? GameDef::TEAM_TYPE_CURRENT : GameDef::TEAM_TYPE_BEST_SNAPSHOT;
    team->is_own = isOwn;
    team->is_npc = !isOwn;
    team->npc_team_id = npcIdOf(club);
    team->name = club.club->club_name;

    team->grade = deck.team_grade;
    team->grade_score = deck.team_grade_score;

    team->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    team->emblem_country_id = club.club->emblem_id;

    team->tactics_id = deck.tactics_id;
    team->formation_id = deck.formation_id;
    team->formation_combo_id = deck.formation_combo_id;

    team->team_color = club.club->team_color1_id;
    team->deck_index = deck.deck_idx;
    team->pos_type = deck.pos_type;
    team->club_buff = deck.club_buff;

    team->team_evaluation = deck.t_evals;
    team->team_evaluation_buff = raisedAxes(club, deck, master);

    // The place in key_mans decides the type, counted on from OFFENCE, so the deck's order must
    // match that of the constants. An id that isn't in the club still gets an entry, with an empty
    // name, and the list stays as long as key_mans.
    for (int i = 0; i < deck.key_mans.size(); ++i) {
        auto keyman = New<SSvMatchKeyMan>();
        auto player = memberOf(club, deck.key_mans[i]);
        keyman->type = GameDef::TEAM_KEY_MAN_TYPE_OFFENCE + i;
        keyman->name = player ? player->name : "";
        team->keyman_list.add(keyman);
    }
    return team;
}

// The limit itself belongs to the larger scale: 99,999 gives NORMAL, 100,000 gives OVER_100000.
int graphTypeOf(int bestScore) {
    return bestScore < 100'000 ? GameDef::TEAM_GRAPH_TYPE_NORMAL : GameDef::TEAM_GRAPH_TYPE_OVER_100000;
}

// ---- As a replay has them

static Ref<SMpTeamEditInfo> kitOf(const Career& club) {
    auto kit = New<SMpTeamEditInfo>();
    const SSvTeamEditDispUniform& from = *club.uniform;

    kit->name = club.club->club_name;
    kit->emblem_id = club.club->emblem_id;

    kit->uni_id = from.shirt_id;
    kit->uni_color1 = from.shirt_color_1;
    kit->uni_color2 = from.shirt_color_2;
    kit->uni_color3 = from.shirt_color_3;

    kit->sox_id = from.sox_id;
    kit->sox_color1 = from.sox_color_1;
    kit->sox_color2 = from.sox_color_2;
    kit->sox_color3 = from.sox_color_3;

    kit->pants_id = from.pants_id;
    kit->pants_color1 = from.pants_color_1;
    kit->pants_color2 = from.pants_color_2;
    kit->pants_color3 = from.pants_color_3;

    // numberColorOf() is handed the kit as filled so far, so whatever it reads has to be set above
    // this line.
    kit->uni_num_color = numberColorOf(*kit);
    kit->uni_pack_id = from.uniform_pack_id;

    // Every new club has the same colour for its keeper. A rival's gets another one, so that the two don't look alike.
    kit->gk_color = club.is_own ? from.gk_color : kKeeperColors[0];
    return kit;
}

// `place` is the index among the deck's cards, from 0 and with the starters first: place 0 gets
// pos_idx 1, and place kStarters gets 0.
static Ref<SMpPlayerInfo> infoOf(const SSvPlayerDetail& player, int place, int number) {
    auto info = New<SMpPlayerInfo>();
    info->uniq_id = player.uniq_id;
    info->data_type = player.d_type;
    info->data_id = player.d_id;
    info->pos_idx = place < kStarters ? place + 1 : 0;  // 0 on the bench: who comes on gets the place of who goes off
    info->uni_number = number;
    info->synonym_id = player.syn_id;

    info->edit_info = New<SMpPlayerEditInfo>();
    auto& look = info->edit_info;
    look->name = player.name;
    look->short_name = player.s_name;
    look->pos_detail = player.pd_id;

    look->body_model_id = player.body_id;
    look->face_model_id = player.face_id;
    look->hair_model_id = player.hair_id;
    look->body_color_id = player.skin_color;
    look->hair_color_id = player.hair_color;
    look->acce_id = player.acce_id;
    return info;
}

// t_evals has no names for its axes; their order is fixed here as off, def, tec, men, pys, sta.
static Ref<SMpEvaluateGraph> radarOf(const SSvTeamDeckData& deck) {
    auto radar = New<SMpEvaluateGraph>();
    radar->off = deck.t_evals.get(0);
    radar->def = deck.t_evals.get(1);
    radar->tec = deck.t_evals.get(2);
    radar->men = deck.t_evals.get(3);
    radar->pys = deck.t_evals.get(4);
    radar->sta = deck.t_evals.get(5);
    return radar;
}

matches::Side sideOf(const Master& master, const Career& club, const SSvTeamDeckData& deck) {
    matches::Side side{New<SMpTeamInfo>()};

    side.info->npc_team_id = npcIdOf(club);
    side.info->formation_id = deck.formation_id;
    side.info->main_sponsor = club.uniform->sponser_id;
    side.info->grade_score = deck.team_grade_score;
    side.info->eval_graph = radarOf(deck);
    side.info->team_edit = kitOf(club);

    // The deck holds a list of positions for each variant, and its pos_type selects the one that
    // is played.
    auto places = placesInMatch(master, deck, deck.formation_id, deck.pos_list[variantOf(deck.pos_type)]);
    for (auto& place : places) {
        auto cell = New<SMpFieldPos>();
        cell->x = place->pos_x;
        // The deck's positions are flat, with x and y; the match calls the second direction z.
        cell->z = place->pos_y;
        side.info->pos_list.add(cell);
    }

    // numbers[i] must belong to cards[i], so both have to follow the deck's order, and there must
    // be a number for every card.
    auto numbers = numbersForMatch(club, deck);
    auto cards = withCoachedCards(club, deck, master)->player_detail_list;
    for (int i = 0; i < cards.size(); ++i) side.info->player_list.add(infoOf(*cards[i], i, numbers[i]));

    // Strengths come from the same cards as player_list, so a change to the cards has to reach
    // both.
    side.players = strengthsOf(master, deck, cards);
    // A gain of 5 percent becomes 0.05. The cast comes before the division, which would otherwise
    // cut a whole number down to 0.
    side.comeback = float(gainFromManager(master, deck, CoachEffect::Comeback)) / 100;
    addTactics(side, master, deck, cards);
    return side;
}

// Takes a deck's number or kActiveDeck, and refuses through deckOf() before anything is written to
// the reply.
void showSquad(const Master& master, const Career& club, int deckIndex, wire::Record& reply) {
    showSquad(master, club, *deckOf(club, deckIndex), reply);
}

void showSquad(const Master& master, const Career& club, const SSvTeamDeckData& deck, wire::Record& reply) {
    Match::MatchOpponentTeamInfoResponse squad;  // has all the fields that these replies share
    squad.emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    squad.emblem_country_id = club.club->emblem_id;
    squad.team_color1_id = club.club->team_color1_id;
    squad.team_color2_id = club.club->team_color2_id;
    squad.uniform = club.uniform;
    squad.deck = withCoachedCards(club, deck, master);
    // Despite the field's name, this is whoever is missing from the deck's player_uid_list. It
    // reads squad.deck, so the deck must be set first.
    squad.bench_player_detail_list =
        club.players.where([&](auto& player) { return !squad.deck->player_uid_list.contains(player->uniq_id); });
    squad.condition_list = conditionsOf(club);
    copySameFields(squad, reply);
}

}  // namespace sandbox
