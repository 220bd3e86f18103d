#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
}  // namespace Palvo::HttpRequest

// The players who are in no club's first squad, and can be scouted or drawn: of one to five stars, all positions and countries.
// playerOf (Squad.h) makes their cards.
namespace sandbox {

class Master;
class World;

constexpr int kFirstCatalogueId = 1401, kCatalogueSize = 360;
constexpr int kPerCountry = 10;
constexpr int kFromAbroad = 260;  // players from abroad come first: ten for each country whose names are in Catalogue.cpp

constexpr bool isInCatalogue(int id) { return id >= kFirstCatalogueId && id < kFirstCatalogueId + kCatalogueSize; }

// The rarities repeat after 13 players, and the positions in Catalogue.cpp after 17, so that every rarity gets all positions. The
// ten players of each country have everything from two to five stars.
constexpr int catalogueRarity(int id) {
    constexpr int kRarities[] = {3, 5, 2, 4, 3, 1, 4, 3, 5, 2, 3, 4, 3};
    return kRarities[size_t(id - kFirstCatalogueId) % std::size(kRarities)];
}

Array<int> catalogue(int rarity = 0);  // the ids of its players; a rarity of 0 stands for any

// Any player's card, only to be shown.
Ref<Palvo::HttpRequest::SSvPlayerDetailDisplay> displayOf(const Palvo::HttpRequest::SSvPlayerDetail& player);
Ref<Palvo::HttpRequest::SSvPlayerDetailDisplay> displayOf(World& world, int id);  // with the name that he has in the club

int frameOf(const Master& master, int id);  // the kind of frame around a player's card; Master::talents have their own
int cataloguePosDetail(int id);             // his position, as a POS_DETAIL_…
int catalogueCountry(int id);
String catalogueName(int id);
// Gives him a country and a club, and a nickname if he has five stars.
void setOrigin(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);

}  // namespace sandbox
