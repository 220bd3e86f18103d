#pragma once

#include "engine/ui.h"
#include "widgets/EmptyPlace.h"
#include "widgets/cards/PlayerDetailShield.h"

class PlayStyleIcon;
namespace Palvo::Scenes::Shared {
class PositionsDiagram;
}

namespace Palvo::Scenes::Organization {

// A player in one line: his card, his play style, and where he can play.
class MiniDetail : public Component, public OwnLook {
public:
    using Card = PlayerDetailShield::Full;

    void SetPlayer(const Card& player, int formationId, const PlayerDetailShield::ExtraInfo& extra);
    void SetEmpty(const String& hint);
    // What the card tells from now on, also of players who come into it later. `mode` is a PlayerDetailShield::DisplayMode, which
    // lists keep as a number.
    void ShowAs(int mode);
    const Card& PlayerDetail() const { return mDetail; }
    PlayerDetailShield& shield() const { return *mShield; }
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(PlayStyleIcon, mPlayStyleIcon);
    ELEMENT(Node, mWords);
    ELEMENT(Label, mPlayerNameTxt);
    ELEMENT(Label, mStyleTxt);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Shared::EmptyPlace, mEmptyPlace);

private:
    void showParts();
    Card mDetail;
};

// Two players who may change places, one above the other.
struct PlayerPair : Component, OwnLook {
    static constexpr float kHeight = 254;  // that of both together
    ELEMENT(MiniDetail, mBasePanel);       // who was chosen first
    ELEMENT(MiniDetail, mSelectPanel);     // with whom he would change places
    void Dress() override;
};

}  // namespace Palvo::Scenes::Organization
