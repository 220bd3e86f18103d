#pragma once

#include "model/ext/Abilities.h"

#include <vector>

namespace Palvo::Scenes::Organization {

class FieldPlayerIcon;

// Whom the abilities of the starters reach from where they stand, by the rules in evaluation/Abilities.h.

struct PlacedStarter {
    FieldPlayerIcon* icon;
    Ref<HttpRequest::SSvPlayerDetail> card;
    int x, y;  // the cell in which he stands
    operator HttpRequest::PlacedCard() const { return {card, x, y}; }
};
using PlacedStarters = std::vector<PlacedStarter>;

bool ReachesByCombination(const PlacedStarter& owner, const PlacedStarter& other, int tacticsId);
bool HasCombination(const PlacedStarter& owner, int tacticsId);

struct Pair {
    const PlacedStarter *from, *to;  // in the list that PairsOf was given, which must still exist
    int grade;                       // how well they go together, from 1 to 6
    bool isCombination;              // whether an ability of one of them joins them
};
std::vector<Pair> PairsOf(const PlacedStarters& starters, int tacticsId);  // the best last, to be drawn on top

Array<int> AreasInForce(const PlacedStarter& owner, int tacticsId);
bool ReachesInArea(const PlacedStarter& owner, const PlacedStarter& other, int area);

}  // namespace Palvo::Scenes::Organization
