#pragma once

#include "engine/ui/Element.h"
#include "widgets/EmptyPlace.h"
#include "widgets/cards/PlayerDetailShield.h"

class PlayStyleIcon;
namespace Palvo {
class OrganizationModel;
}
namespace Palvo::Scenes::Shared {
class PositionsDiagram;
}

namespace Palvo::Scenes::AthleteDevSkillInheritance {

// One player at a glance: his card, where he can play, and his play style.
class SkillPanel : public Component {
public:
    using Player = PlayerDetailShield::Full;

    // Without a player the panel is empty. A formation of 0 stands for that of his squad.
    void SetPlayer(const Player& player, int formationId = 0, PlayerDetailShield::DisplayMode mode = PlayerDetailShield::MixMode,
        const PlayerDetailShield::ExtraInfo& extra = {});
    // Shows him in the formation of that team. A long press opens his detail, with the kits of the team. The team is told when he
    // is locked.
    void SetPlayer(const Player& player, const Ref<OrganizationModel>& team, const PlayerDetailShield::ExtraInfo& extra = {});
    void AlphaIn();                         // shows the panel, fading in
    void AlphaParts();                      // fades in only the card
    void SetNoItemTxt(const String& text);  // these words are seen while it is empty
    const Player& PlayerDetail() const { return mDetail; }
    PlayerDetailShield& shield() const { return *mShield; }

protected:
    ELEMENT(PlayerDetailShield, mShield, span(.22f));
    ELEMENT(Shared::PositionsDiagram, mPosDiagram, span(.26f));
    ELEMENT(PlayStyleIcon, mPlayStyleIcon, span(.14f));
    ELEMENT(Label, mSkillName, span(.38f));
    ELEMENT(Shared::EmptyPlace, mEmptyPlace);

private:
    Player mDetail;
};

}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
