#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvDecks;
struct SSvPlayerDetail;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvFormationBase;
}
namespace Palvo::HttpRequest::Team {
struct SSvTeamDeckPresetInfo;
struct SSvTeamPlayerStorageInfo;
}  // namespace Palvo::HttpRequest::Team

// The club's players: the squad, and those in storages.
namespace sandbox {

class World;
struct Account;

constexpr int kMostPlayers = 100;

void openStorages(Account& account);                                                    // and presets, and shirt numbers
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& playersIn(World& world, int storage);  // 0: the squad
Ref<Palvo::HttpRequest::Team::SSvTeamPlayerStorageInfo> describe(World& world, int storage);
void move(World& world, const Array<int64_t>& players, int from, int to);
void retire(World& world, const Array<int64_t>& players, int from);  // for what the master data pays
Palvo::HttpRequest::SSvPlayerDetail& anywhere(World& world, int64_t player);

const Palvo::HttpRequest::Common::SSvFormationBase& formationOf(World& world, int formation);
void lineUp(World& world, Palvo::HttpRequest::SSvTeamDeckData& deck, const Array<int64_t>& members);
Array<Ref<Palvo::HttpRequest::Team::SSvTeamDeckPresetInfo>> presetsOf(const Account& account);

void giveShirt(Palvo::HttpRequest::SSvDecks& deck, int64_t player, int number);  // 0: none; whoever had it has none

}  // namespace sandbox
