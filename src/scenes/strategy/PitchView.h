#pragma once

#include "engine/ui.h"
#include "ui/ViewBase.h"
#include "widgets/pitch/Field.h"

class PlayStyleIcon;
namespace Palvo::Scenes::Shared {
class PositionsDiagram;
}

namespace Palvo::Scenes::Strategy {

// Base of the views in which players are dragged over a pitch.
struct PitchView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mExplanationText);
    ELEMENT(Organization::Field, mField);
    ELEMENT(Button, mSwitchBtnPi, text("organization_top_switch_btn"));

protected:
    // The Dress() of a screen calls both. Panels that it puts on the page in between stand above the pitch, and a dragged player is
    // drawn over them.
    Node& DressTop(const engine::ElementBase* besideTitle = nullptr);  // returns the page
    void DressPitch(Node& page);

    // Draws these elements over the rest of the page.
    void BringToFront(std::initializer_list<const engine::ElementBase*> elements);
};

// The player under the finger: his card, the positions that suit him, and his play style.
class PlayerPreview : public Component, public OwnLook {
public:
    // Without a player, nothing of it is seen.
    void SetPlayer(const Organization::Field::Card& player, int formationId, const Ref<OrganizationModel>& model);
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Shared::PositionsDiagram, mFieldPosition);
    ELEMENT(PlayStyleIcon, mPlayStyleIcon);
    ELEMENT(Label, mPlayStyleTxt);
};

// Shows in a slot which player has its role; a `uid` of 0 leaves it free.
void ShowInSlot(
    Organization::Field::Icon& icon, const OrganizationModel& model, int64_t uid, Organization::FieldDisplayMode mode);
// Calls `refresh`, which shows the slot's new player, and lets him fall onto the one who was there before.
void DropIntoSlot(Organization::Field::Icon& icon, const Callback<>& refresh);
bool LiesOver(const Node& held, const Node& target);  // whether the middle of what is held lies over the target

}  // namespace Palvo::Scenes::Strategy
