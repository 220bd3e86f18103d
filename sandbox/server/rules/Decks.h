#pragma once

#include "engine/Array.h"

#include <functional>
#include <map>

namespace Palvo::HttpRequest {
struct SSvPlayerCondition;
struct SSvPlayerDetail;
struct SSvPosition;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvFormationBase;
}

// Decks: who plays, and where.
namespace sandbox {

class Master;
class World;
struct Career;

constexpr int kStarters = 11, kBench = 9;

using Palvo::HttpRequest::SSvPlayerDetail, Palvo::HttpRequest::SSvTeamDeckData;
using Palvo::HttpRequest::Common::SSvFormationBase;

// The deck of this number, from 1. The number also decides its tactics and its manager.
Ref<SSvTeamDeckData> newDeck(Career& career, const Master& master, int index, const SSvFormationBase& formation);

bool isSamePerson(const SSvPlayerDetail& one, const SSvPlayerDetail& other);  // two cards of one person can't play together
using Wish = std::function<bool(const SSvPlayerDetail&)>;
using Wishes = std::map<int, Wish>;  // for a place, from 1: who should stand there, if there is such a player

enum class Pick {
    Strongest,  // the players who do most for the team
    InPlace,    // for each place, the best of those who belong there, even if somebody else would do more: for new decks
    Weakest,    // for each place, the worst of those who belong there
};

// Picks a team for these tactics, and its bench. Whoever can't play is only taken if the others are too few.
Array<int64_t> pickTeam(const Master& master, const Array<Ref<SSvPlayerDetail>>& players, const SSvFormationBase& formation,
    int tactics, Pick pick = Pick::Strongest, const Wishes& wishes = {});
// Whoever leaves the deck or the pitch hands his roles to the one who takes his place.
void setMembers(SSvTeamDeckData& deck, const Array<int64_t>& members);
bool canPlay(const SSvPlayerDetail& player);  // whether he is neither hurt nor suspended nor away
void replaceUnavailable(SSvTeamDeckData& deck, const Career& club, const Master& master);
// Members who are no longer in the squad give way to its spare players.
void replaceLeavers(SSvTeamDeckData& deck, const Career& club, const Master& master);
// The place of the goalkeeper comes first.
Array<Ref<Palvo::HttpRequest::SSvPosition>> placesOf(const SSvFormationBase& formation);
void setFormation(SSvTeamDeckData& deck, const SSvFormationBase& formation);
// A deck arranges its formation in two ways. This is the index in its pos_list of the one that a FORMATION_POSITION_TYPE names.
int variantOf(int positionType);
void setPlaces(SSvTeamDeckData& deck, int variant, const SSvFormationBase& formation);
// Writes on each card of the squad its place and its number in the active deck.
void notePlacesOnCards(Career& career);

// The deck as replies have it: with the cards of its members, each at his place.
Ref<SSvTeamDeckData> withCards(const Career& club, const SSvTeamDeckData& deck);
Ref<SSvTeamDeckData> reevaluate(World& world, SSvTeamDeckData& deck);  // after a change; returns the deck as replies have it
Array<Ref<Palvo::HttpRequest::SSvPlayerCondition>> conditionsOf(const Career& club);

}  // namespace sandbox
