#pragma once

#include "engine/ui/Template.h"
#include "widgets/PrizeCell.h"

// What the windows that hand something over have in common.
namespace Palvo::Scenes::Shared {

// Dims the view, and gives a dark sheet with the title in gold.
Node& rewardSheet(Node& view, const engine::ElementBase& title);

Node& prizeTray(Node& sheet, const engine::ElementBase& info);  // a place for rows of prizes, below a line about them

void LandInTurn(Node& card, int place);  // lets the card land on the sheet, a moment after the one before it

// A large prize for such a sheet.
class GivenPrize : public PrizeCell, public OwnLook {
public:
    void Dress() override;
};

}  // namespace Palvo::Scenes::Shared
