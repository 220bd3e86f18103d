#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvDecks;
struct SSvPlayerDetail;
struct SSvPrize;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Team {
struct SSvTeamDeckPresetInfo;
struct SSvTeamPlayerStorageInfo;
}  // namespace Palvo::HttpRequest::Team

// The club's players: the squad, and those in storages.
namespace sandbox {

class Master;
class World;
struct Career;

constexpr int kMostPlayers = 100;

// The squad and those in storages. everybodyOf() also has those who have left.
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>> playersOf(const Career& career);
void makeSquadRecords(Career& career);  // the storages, presets and shirt numbers of a new club
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& playersIn(World& world, int storage);  // 0 stands for the squad
Ref<Palvo::HttpRequest::Team::SSvTeamPlayerStorageInfo> describe(World& world, int storage);
void requireRoom(const Career& club, const char* refusal = "PLAYER_MOVE_OVER_PLAYER_NUM");  // refuses when the squad is full
// Adds a new card, which playerOf() makes, to the squad and returns it; refuses when the squad is full.
Ref<Palvo::HttpRequest::SSvPlayerDetail> sign(World& world, const Ref<Palvo::HttpRequest::SSvPlayerDetail>& card);
// Gives a new card the name that its player has in this club. In an older club it may differ from the catalogue's, and two names
// would look like two people.
void nameAsInClub(const Career& career, Palvo::HttpRequest::SSvPlayerDetail& card);
// Adds a player who goes on from what he has already done for this club this season.
void join(Career& career, const Ref<Palvo::HttpRequest::SSvPlayerDetail>& player);
// Keeps a copy of his card, for the records of the season. To be called before the card changes.
void rememberLeaver(Career& career, const Ref<Palvo::HttpRequest::SSvPlayerDetail>& player);
void move(World& world, const Array<int64_t>& players, int from, int to);  // between storages, one of which may be the squad
void retire(World& world, const Array<int64_t>& players, int from);        // they leave the club, for `retirePrizes`
Array<Ref<Palvo::HttpRequest::SSvPrize>> retirePrizes(World& world, const Palvo::HttpRequest::SSvPlayerDetail& player);
// Takes a player out of the squad, even if he is in a team: others take his places. Refuses when too few would be left.
Ref<Palvo::HttpRequest::SSvPlayerDetail> takeOut(Career& career, const Master& master, int64_t player);
Ref<Palvo::HttpRequest::SSvPrize> costOfHealing(World& world, const Palvo::HttpRequest::SSvPlayerDetail& player);
void heal(World& world, Palvo::HttpRequest::SSvPlayerDetail& player);
// Looks in the storages and among the photo players, too.
Palvo::HttpRequest::SSvPlayerDetail& playerAnywhere(World& world, int64_t player);

Array<Ref<Palvo::HttpRequest::Team::SSvTeamDeckPresetInfo>> presetsOf(const Career& career);

// Whoever wears this number already gets the player's former one in exchange. 0 only takes the player's number away.
void giveShirt(Palvo::HttpRequest::SSvDecks& deck, int64_t player, int number);
// A player has left: this frees his shirt numbers, and gives his places in the presets to others.
void vacatePlaces(Career& career, const Master& master, int64_t player);

}  // namespace sandbox
