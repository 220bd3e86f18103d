#pragma once

#include "scenes/organization/LineUp.h"
#include "scenes/organization/PlayerPair.h"
#include "widgets/pitch/Field.h"
#include "widgets/pitch/SelectMenu.h"

namespace Palvo::Scenes::OrganizationTop {

// What fingers do with the players on the pitch or in the bench window: a tap opens his menu, a drag lets two change places.
class PitchInput : public Object {
public:
    using Card = LineUp::Card;
    using Field = Organization::Field;
    using Icon = Organization::FieldPlayerIcon;

    struct Parts {
        Handle<Field> field;
        Handle<Organization::SelectMenu> menu;
        Handle<Organization::PlayerPair> panels;
        bool isBenchWindow = false;
    };
    PitchInput(const Ref<LineUp>& lineUp, const Parts& parts) : mLineUp(lineUp), mParts(parts) {}
    void Listen();

    // Gets the team's values and score as if the players in the two panels had changed places; nullptr for the team as it is.
    Callback<const EvaluateGraph*, int> mOnCompare;
    Callback<bool> mEnableBtns;  // gets false while a player is chosen or dragged: the buttons beside the pitch are off then
    // Lets the user choose who takes this player's place. If none is set, Listen() takes that of the line-up.
    Callback<const Card&> mOnChange;

    Field::Look look() const;
    void IconClick(Icon& icon);
    void RemoveContextMenu();
    void Reselect(const Card& player);  // chooses the player again who was chosen when the user left
    // Called by guides. Until one of these two players has been dragged onto the other, nothing else works.
    void BlockForSwap(const Icon& from, const Icon& to);
    void RestoreBlock() { mOnlySwap = {}; }  // lifts that block

private:
    using Menu = Array<Shared::ContextMenu::Entry>;
    void IconLongPress(Icon& icon);
    void EnemyClick(Icon& icon, bool isSingleClick);  // on a player who can only be looked at
    void IconDrag(Icon& icon, Field::DragState state, Icon* over);
    bool isBlocked(const Icon* icon) const;
    Menu menuOf(const Card& player);
    Callback<> entry(const Callback<const Card&>& action, const Card& player);
    static constexpr bool kTap = true, kLongPress = false;
    void remember(const Card& player, bool isSingleClick);
    void forget() { remember(nullptr, kTap); }
    void fill(Organization::MiniDetail& panel, const Card& player);
    void SetPlayerFromMiniDetail(const Card& player);  // the upper panel: who is chosen or dragged
    void SetPlayerToMiniDetail(const Icon* icon);      // the lower panel: with whom he would change places
    void ResetParts();
    void endComparison() { mOnCompare(nullptr, 0); }

    Ref<LineUp> mLineUp;
    Parts mParts;
    Array<int64_t> mOnlySwap;  // the two players who alone can be dragged while a guide asks for that, or else none
};

}  // namespace Palvo::Scenes::OrganizationTop
