// The national team: its country, its manager and its squad. Its deck calls are answered as the club's are.
#include "sandbox/server/rules/National.h"
#include "api/SavedHumanResource.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::MatchSpNational;

namespace sandbox {

constexpr int kConfirmGuide = 533, kSquadGuide = 244, kCountryGuide = 246, kManagerGuide = 247;  // ids of guides

// Country and manager can be changed until the team has entered: as long as a step of its entry is due.
static void requireOpenEntry(World& world) { requireAction(world, nationalEntryAction(world)); }

// One entry is built for each playable cup in the master data. The countries are references to
// what nationalTeam returns, so the wins summed below are read from those same records.
static void answer(World& world, const MatchSpNationalCountryListRequest&, MatchSpNationalCountryListResponse& reply) {
    reply.sp_national_cup_info_list = world.master().c4->MatchSpNationalCountryPlayable.map([&](auto& cup) {
        auto info = New<SSvMatchSpNationalCupInfo>();
        info->sp_national_cup_id = cup->national_cup_id;
        // Set to 1 for every cup. Whether the choice may still be changed is tested when it is
        // sent, by requireOpenEntry.
        info->is_enable_entry = 1;
        info->country_list = cup->country_list.map([&](auto& one) { return Ref(&nationalTeam(world, one->country)); });
        // Reads the first country's first prize entry, so each cup in the master data needs at
        // least one country with at least one such entry.
        info->prize_list = cup->country_list[0]->fin_prize_info_list[0]->prize_list;  // the same for all countries
        info->intlc_banner_name = Format::text("banner_sp_national_{0:D7}", cup->national_cup_id);

        // A cup has no count of its own here: it is the sum over its countries, sent as text.
        // Countries with 2, 0 and 1 wins give "3".
        int wins = 0;
        for (auto& team : info->country_list) wins += team->win_count;
        info->win_count = Format::text("{0}", wins);

        return info;
    });
    reply.guide = guideOf(world, kCountryGuide, "guide_countries");
}

// The check stands before the change, so that a call that comes too late leaves the post as it
// was.
static void answer(World& world, const MatchSpNationalCountrySetRequest& request, MatchSpNationalCountrySetResponse&) {
    requireOpenEntry(world);
    takeNationalPost(world, request.national_cup_id, request.country);
}

static void answer(World& world, const MatchSpNationalHeadcoachListRequest&, MatchSpNationalHeadcoachListResponse& reply) {
    // This is the manager of the club's active deck, not the one appointed for the national team.
    reply.own_hc_id = deckOf(world.career(), kActiveDeck)->hc_id;
    reply.hc_list = world.career().headcoaches;
    reply.guide = guideOf(world, kManagerGuide, "guide_national_manager");
}

static void answer(World& world, const MatchSpNationalHeadcoachSetRequest& request, MatchSpNationalHeadcoachSetResponse&) {
    requireOpenEntry(world);
    // The id comes from the client, so it must match a manager of this career before it is
    // appointed.
    if (!world.career().headcoaches.find([&](auto& coach) { return coach->id == request.id; }))
        refuse("SP_NATIONAL_MATCH_HEADCOACH_NOT_FOUND", "この監督とは契約していません。");
    appointNationalManager(world, request.id);
}

// ---- The squad

static void answer(World& world, const MatchSpNationalTeamTopRequest& request, MatchSpNationalTeamTopResponse& reply) {
    answerForSquad(world, request, reply);
    reply.country = &nationalTeam(world);
    // The players are those of the national club, while the items below are the career's own.
    reply.all_player_detail_list = nationalClub(world)->players;
    reply.item_list = world.career().items;
    reply.guide = guideOf(world, kSquadGuide, "guide_national_squad");
    reply.menu_badge_list = badges(world);
}

// The awakening comes first, because the answer for the squad's top page is then reused and has to
// show its effect.
static void answer(World& world, const MatchSpNationalTeamAwakeRequest& request, MatchSpNationalTeamAwakeResponse& reply) {
    awakenNationalTeam(world);
    answerAs<MatchSpNationalTeamTopRequest>(world, request, reply);

    // The other reply calls its deck deck_data, so this one is still missing.
    reply.deck = withCoachedCards(*nationalClub(world), *nationalSquad(world).decks[0], world.master());
    reply.resource = world.resource();
}

static void answer(World& world, const MatchSpNationalTeamEditMenuRequest&, MatchSpNationalTeamEditMenuResponse& reply) {
    auto club = nationalClub(world);
    const SSvTeamDeckData& deck = *club->decks[0];

    // Copies the fields that both types share. Those that are named otherwise or must be worked
    // out are set one by one below.
    copySameFields(deck, reply);
    reply.country = &nationalTeam(world);
    reply.team_evaluation = deck.t_evals;
    reply.flag_graph_change = graphTypeOf(deck.team_grade_score);
    reply.guide = guideOf(world, kConfirmGuide, "guide_national");

    // Numbers and player_uid_list run in parallel: entry i of both means the same player. Each uid
    // in the deck must belong to a member of the club, since the player found is used at once.
    auto numbers = numbersForMatch(*club, deck);
    for (int i = 0; i < numbers.size(); ++i) {
        auto player = memberOf(*club, deck.player_uid_list[i]);
        auto line = New<SSvMatchSpNationalPlayerSimple>();
        line->pos_detail = player->pd_id;
        line->uniform_num = numbers[i];
        line->name = player->name;
        reply.player_simple_list.add(line);
    }

    // Opening this menu thus changes saved data. The flag belongs to the account, while the post
    // itself is kept with the career.
    world.ofAccount<SavedNational>().is_called_up = 1;  // from now on, the calendar leads here at once
}

// Shared by the menu and the change of a number, so both replies list the whole deck anew.
template <class Reply>
static void showNumbers(World& world, Reply& reply) {
    auto club = nationalClub(world);
    reply.player_detail_list = withCoachedCards(*club, *club->decks[0], world.master())->player_detail_list;
    auto numbers = numbersForMatch(*club, *club->decks[0]);
    // pos_idx counts from 1 and the numbers from 0: the player with pos_idx 11 gets numbers[10].
    for (auto& player : reply.player_detail_list) player->number = numbers[player->pos_idx - 1];
    // Built from the players' number fields, so it has to follow the loop that fills them.
    reply.player_number_list = reply.player_detail_list.map([&](auto& player) {
        auto shirt = New<SSvPlayerNumber>();
        shirt->uniq_id = player->uniq_id;
        shirt->number = player->number;
        return shirt;
    });
}

static void answer(
    World& world, const MatchSpNationalUniformNumberMenuRequest&, MatchSpNationalUniformNumberMenuResponse& reply) {
    reply.uniform = nationalSquad(world).uniform;
    showNumbers(world, reply);
}

static void answer(
    World& world, const MatchSpNationalUniformNumberSetRequest& request, MatchSpNationalUniformNumberSetResponse& reply) {
    // Both limits are themselves allowed numbers.
    if (request.number < GameDef::PLAYER_UNIFORM_NUMBER_MIN || request.number > GameDef::PLAYER_UNIFORM_NUMBER_MAX)
        refuse("TEAM_PLAYER_UNIFORM_NUM_INVALID", "この背番号は使えません。");
    SideSquad& squad = nationalSquad(world);
    rowOf(squad.players, &SSvPlayerDetail::uniq_id, request.uniq_id);  // refuses whoever isn't in the squad

    // A reference into the squad's own list, not a copy, so that the new number stays with the
    // squad and showNumbers can find it.
    auto& numbersInDeck = *squad.shirts[0];
    giveShirt(numbersInDeck, request.uniq_id, request.number);
    showNumbers(world, reply);
}

// ---- The tournament

static void answer(World& world, const MatchSpNationalQualifyEntryRequest&, MatchSpNationalQualifyEntryResponse& reply) {
    // The cup is taken from the saved post, not from the request, so the post must have been taken
    // before the entry.
    enterCompetition(world, GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, world.ofCareer<SavedNationalPost>().cup_id);
}

static void answer(World& world, const MatchSpNationalOpponentTeamInfoRequest&, MatchSpNationalOpponentTeamInfoResponse& reply) {
    auto rival = dueRival(world);
    // Unlike the opponent call of all competitions, this one doesn't fall back on the league: a
    // week without such a rival is refused.
    if (!rival) refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今週の予定にはありません。");
    showSquad(world.master(), *rival, kFirstDeck, reply);
    reply.emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_FLAG;
    // A fresh record with just country and name filled in; its other fields, such as the wins,
    // keep their defaults.
    reply.country = New<NationalTeam>();
    reply.country->country = rival->club->emblem_id;  // a national team's crest is its country's flag
    reply.country->name = rival->club->club_name;
}

ANSWERS(MatchSpNationalCalls)

}  // namespace sandbox
