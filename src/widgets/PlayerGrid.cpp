/*
 * Labels the cards of players who are needed elsewhere and switches what the cards show. Fill and
 * SpStatusCheck both ask CoverOf, so a new reason belongs there to reach the label and the check
 * alike.
 */
#include "widgets/PlayerGrid.h"

#include "model/Context2.h"
#include "ui/Afterimage.h"

namespace Palvo::Scenes::Shared {

using Card = PlayerDetailShield;

// The first match wins: a rental player who also stands in a deck is labelled isOrganized.
Card::Label PlayerGrid::CoverOf(int64_t uniqId) const {
    if (mTrovexUids.contains(uniqId)) return Card::Label::isTROVEX;
    if (mOrganizedUids.contains(uniqId)) return Card::Label::isOrganized;
    if (mRentalUids.contains(uniqId)) return Card::Label::isRental;
    return mIntlcUids.contains(uniqId) ? Card::Label::isINTLC : Card::Label::None;
}

bool PlayerGrid::SpStatusCheck(const Item& player) const {
    return player->is_loan <= 0 && CoverOf(player->uniq_id) == Card::Label::None;
}

void PlayerGrid::Fill(Card& card, const Item& player) {
    card.PopulateData(player, mDispMode);
    auto cover = player->is_loan > 0 ? Card::Label::None : CoverOf(player->uniq_id);  // his card says that he is abroad
    if (cover != Card::Label::None) card.SetCoverLabel(cover, mTrovexLabel);
    if (mOnDetail) card.mOnLongPress = bind(this, [this, player] { mOnDetail(player); });
    mOnFill(card, player);
}

void PlayerGrid::NextDispMode() {
    DaskExtensions::DissolveScreen();
    Array<Card::DisplayMode> modes = {
        Card::MixMode, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics, Card::NationalFlag};
    if (Context2::IsEnableClubTeam()) modes.add(Card::Club);
    // After the last mode comes the first: with five modes, (4 + 1) % 5 is 0.
    mDispMode = modes[(modes.indexOf(mDispMode) + 1) % modes.size()];
    Refresh();
}

}  // namespace Palvo::Scenes::Shared
