#pragma once

#include "api/Career.h"
#include "sandbox/matches/Match.h"

namespace Palvo::HttpRequest {
struct SSvMatchTeam;
}

// Clubs and their decks as matches know them.
namespace sandbox {

class Master;

Ref<Palvo::HttpRequest::SSvPlayerDetail> memberOf(const Career& club, int64_t uniqId);  // none when he isn't in the club
constexpr int kActiveDeck = 0;  // in place of a deck's number, which counts from 1
constexpr int kFirstDeck = 1;   // rivals and national teams have no other
// Refuses when there is no such deck.
Ref<Palvo::HttpRequest::SSvTeamDeckData> deckOf(const Career& club, int index);
// A deck as the menu of a match shows it.
Ref<Palvo::HttpRequest::SSvMatchTeam> teamOf(
    const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck, const Master& master);
// A deck as it plays a match, and as the replay has it.
matches::Side sideOf(const Master& master, const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck);
int graphTypeOf(int bestScore);  // the scale of a radar, by the score of the best team that it shows

// Fills the fields by which many replies show a squad: one of its decks, everybody else, their condition, and the kit.
void showSquad(const Master& master, const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck, wire::Record& reply);
void showSquad(const Master& master, const Career& club, int deckIndex, wire::Record& reply);

}  // namespace sandbox
