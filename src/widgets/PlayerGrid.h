#pragma once

#include "api/Player.h"
#include "widgets/CardGrid.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::Shared {

// Players of whom one is to be used up. Those who are needed elsewhere say so on their cards.
class PlayerGrid : public CardGrid<PlayerDetailShield, HttpRequest::SSvPlayerDetail> {
public:
    using CardGrid::CardGrid;

    Array<int64_t> mOrganizedUids;  // players who stand in a deck
    Array<int64_t> mRentalUids;     // players who are lent to the club
    Array<int64_t> mIntlcUids;      // players of the national team
    Array<int64_t> mTrovexUids;     // players who are registered for a championship
    String mTrovexLabel = "";       // what the cards of these registered players say
    PlayerDetailShield::DisplayMode mDispMode = PlayerDetailShield::MixMode;
    Callback<const Item&> mOnDetail;                     // what a long press does; if it is not set, the press opens his detail
    Callback<PlayerDetailShield&, const Item&> mOnFill;  // what else the screen has to say of him

    bool SpStatusCheck(const Item& player) const;  // he is in none of these lists, and not abroad
    void NextDispMode();

protected:
    void Fill(PlayerDetailShield& card, const Item& player) override;
    int64_t IdOf(const HttpRequest::SSvPlayerDetail& player) const override { return player.uniq_id; }

private:
    PlayerDetailShield::Label CoverOf(int64_t uniqId) const;
};

}  // namespace Palvo::Scenes::Shared
