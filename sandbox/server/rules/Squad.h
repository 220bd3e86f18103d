#pragma once

#include "engine/String.h"
#include "sandbox/server/rules/Catalogue.h"

namespace Palvo::HttpRequest {
struct SSvHeadcoach;
struct SSvPlayerDetail;
struct SSvTeamDeckData;
namespace Common {
struct SSvHeadcoachBase;
struct SSvPlayerSkillBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

// Makes players and coaches, and says what they and their decks are worth.
namespace sandbox {

class Master;
struct Career;

constexpr int kSquadSize = 40;       // players in a squad
constexpr int kSquads = 10;          // squads of different players; the first is the main career's
constexpr int kFirstCoaches = 6;     // every club begins with these
constexpr int kLevelsPerPoint = 3;   // so many levels raise each of a player's parameters by one
constexpr int kPointsPerStar = 6;    // with each star, all of his parameters begin so many points higher
constexpr int kParameterScale = 10;  // the rules reckon parameters up to 100; the client's radars reach to 1200
constexpr int kBestForm = 1, kUsualForm = 3, kWorstForm = 5;  // `cond` of a card, as its arrow shows it
// The ids of the squads' players, squad by squad; Catalogue.h has the ids that follow.
constexpr int kFirstPlayerId = 1001, kPlayerIds = kSquads * kSquadSize;

// The same id gives the same card. It has no unique id until it is signed (Players.h). Both refuse an id that doesn't exist.
Ref<Palvo::HttpRequest::SSvPlayerDetail> playerOf(const Master& master, int id, int level = 1);
Ref<Palvo::HttpRequest::SSvHeadcoach> headcoachOf(const Master& master, int id);
constexpr int rarityOf(int playerId) {
    if (isInCatalogue(playerId)) return catalogueRarity(playerId);

    // The players of a squad have 6, 5, 4, 3, 2, 1 and once more 1 star, again and again.
    int index = (playerId - kFirstPlayerId) % kSquadSize;
    return std::max(1, 6 - index % 7);
}
int positionOf(int detail);  // the line of the team that a detailed position belongs to
constexpr int kLevelsPerStar = 10;
constexpr int highestLevelOf(int rarity) { return 30 + rarity * kLevelsPerStar; }  // before his first awakening

// Whoever has six stars, or can still evolve from five to six, may become a coach one day. The master data have that coach under
// the player's id.
constexpr bool canBecomeCoach(int playerId) {
    bool isInFirstSquad = playerId >= kFirstPlayerId && playerId < kFirstPlayerId + kSquadSize;
    return (isInFirstSquad || isInCatalogue(playerId)) && rarityOf(playerId) >= 5;
}
// Whoever can become a coach has one more ability at the end, with this id. In its place the screens show the coach, who
// would otherwise hide a real one.
constexpr int kPlaceOfCoach = 0;
// Gives the ability kPlaceOfCoach to a player who can become a coach, and takes it from players of the second club, who can't.
void updateCoachPromise(Palvo::HttpRequest::SSvPlayerDetail& player);
// All coaches who have never been players of the game.
Array<Ref<Palvo::HttpRequest::Common::SSvHeadcoachBase>> coachesForHire(const Master& master);

// Signs forty players, and arranges decks of the best of them. Another squad has other names.
void signSquad(Career& career, const Master& master, int squad = 0);
// Only two players for each place, who have everything to learn. Another squad has other players.
void signBeginners(Career& career, const Master& master, int squad = 0);
// Whether a skill is of use to a player at his position.
bool isOfUseTo(const Palvo::HttpRequest::SSvPlayerDetail& player, const Palvo::HttpRequest::Common::SSvPlayerSkillBase& skill);
String nameIn(int squad, int index);                                 // the name of the player at this place of a squad
void lookLike(Palvo::HttpRequest::SSvPlayerDetail& player, int id);  // gives him the face and the card of the player with this id
// Makes every player better in everything, or worse.
void strengthen(Career& career, const Master& master, int points);

// ---- Worth.cpp

// A deck as the screens that arrange it get it. Its cards show what the coaches add, what players add who stand for their country
// or club (Abilities.h), and what a wrong position costs.
Ref<Palvo::HttpRequest::SSvTeamDeckData> withCoachedCards(
    const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck, const Master& master);
// A member of the active deck with what its coaches teach him, at his own position; anybody else as he is.
Ref<Palvo::HttpRequest::SSvPlayerDetail> coached(
    const Career& club, Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>> coached(
    const Career& club, const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& players, const Master& master);
// Brings the graph, score and grade of a player, a deck or the whole club in line with the parameters, and a player's salary
// with his level.
void evaluate(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);
void evaluate(Palvo::HttpRequest::SSvTeamDeckData& deck, const Career& career, const Master& master);
void evaluate(Career& career, const Master& master);

}  // namespace sandbox
