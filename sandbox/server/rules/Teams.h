#pragma once

#include "api/Account.h"
#include "sandbox/matches/Match.h"

namespace Palvo::HttpRequest {
struct SSvMatchTeam;
}

// Clubs and their decks as matches know them.
namespace sandbox {

Ref<Palvo::HttpRequest::SSvTeamDeckData> deckOf(const Account& club, int index);  // refuses when there is none
Ref<Palvo::HttpRequest::SSvMatchTeam> teamOf(const Account& club, const Palvo::HttpRequest::SSvTeamDeckData& deck);
matches::Side sideOf(const Account& club, const Palvo::HttpRequest::SSvTeamDeckData& deck);

// The fields of many replies that show a squad: one of its decks, everybody else, their condition, and the kit.
void showSquad(const Account& club, int deck, wire::Record& reply);

}  // namespace sandbox
