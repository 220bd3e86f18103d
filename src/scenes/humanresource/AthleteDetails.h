#pragma once

#include "engine/ui.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo {
struct UniformSettingGroup;
}
namespace Palvo::HttpRequest {
struct SSvScoutPlayer;
}
namespace Palvo::HttpRequest::ZIzavHumanRsrc {
struct SSvZMRentalCostFromKLD;
}

namespace Palvo::Scenes::ScoutSelection {

// The row of a player who could come: his card, how and where he plays, and what he costs.
class AthleteDetails : public Component, public OwnLook {
public:
    using DisplayMode = PlayerDetailShield::DisplayMode;
    // The player wears the kit that fits his position, also in his detail. His play style has the colour of its position.
    void PopulateData(const HttpRequest::SSvScoutPlayer& candidate, DisplayMode mode, const UniformSettingGroup& kits);
    // Shows a player whom the second career could borrow. His play style has no colour.
    void PopulateData(const PlayerDetailShield::Full& player, DisplayMode mode,
        const Ref<HttpRequest::ZIzavHumanRsrc::SSvZMRentalCostFromKLD>& cost);
    void SetCoverLabel(bool isNeeded, bool isInSlot);  // whether his own club needs him, or he has been borrowed already
    void SetOnClick(const Callback<>& click);          // called for a tap anywhere on it
    void SetOnLongPress(const Callback<>& press);      // called when his card is held
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Label, mNameTxt);
    ELEMENT(PlayStyleIcon, mPlayStyleIcon);
    ELEMENT(Label, mStyleNameTxt);
    ELEMENT(Label, mStyleLineTxt);
    ELEMENT(Tag, mCostTxt);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Tag, mHot, text("scout_sel_hot"));
    ELEMENT(Node, mGreyOut);
    ELEMENT(Label, mGreyOutTxt, text("scout_sel_closed"));

private:
    template <class Player>
    void ShowWords(const Ref<Player>& player);
};

}  // namespace Palvo::Scenes::ScoutSelection
