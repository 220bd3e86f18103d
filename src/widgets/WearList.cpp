/*
 * Fills cards with gear and keeps a list of them in step with its modes and with the sort window.
 * Fill puts each wear on its card through ShowWear, and a change of either mode calls Refresh.
 * SetControls ties two buttons to the list: one steps through the display modes, the other opens
 * the sort window, whose callback may change the display mode too.
 */
#include "widgets/WearList.h"

#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "model/ext/Wear.h"
#include "model/open/Sort.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"

namespace Palvo::Scenes::Wear {

using namespace HttpRequest;
using Card = WearDetailShield;

String PartName(int part) { return PartNames()[wear_part_index_from_id(part)]; }
// The order must match wear_part_index_from_id, as must that of kKeys in ListTitle.
Array<String> PartNames() { return {T("wear_part_utility"), T("wear_part_head"), T("wear_part_foot")}; }

String ListTitle(int part, int count, const Array<int>& wearCountMax) {
    constexpr const char* kKeys[] = {"wear_list_utility", "wear_list_head", "wear_list_foot"};
    int most = count_max_from_part_id(wearCountMax, part);
    // Only a count above the limit turns red: with a limit of 50, 50 stays plain and 51 is
    // coloured.
    return T(kKeys[wear_part_index_from_id(part)], Format::text(count > most ? "<color=red>{0}</color>" : "{0}", count), most);
}

void ShowWear(Card& card, const Ref<ClWearData>& wear, Card::DisplayMode mode) {
    card.PopulateData(wear, mode);
    if (!CanEquip(wear)) return;  // the card itself says that the player can't wear it
    // The player's own gear comes first, so it never gets the cover with a name.
    if (wear->isEquippedOwn) card.SetEquipCover();
    else if (wear->isEquipped && !wear->equippedPlayer.empty()) card.SetNameCover(wear->equippedPlayer, wear->equippedPlayerPos);
}

void WearIconPart::SetPartIcon(int part) {
    SetText(PartName(part));
    SetColor(palette::kWhite);
}

void WearList::Fill(Card& card, const Item& wear) {
    ShowWear(card, wear, mDispMode);
    // Stands outside ShowWear, which returns early for gear that can't be worn: such a card gets
    // this cover too.
    if (mIsRemoveMode && !wear->isEquipped) card.SetRemoveCover();
}

void WearList::SetDispMode(Card::DisplayMode mode) {
    mDispMode = mode;
    Refresh();
}

// Adds 1 to the mode's number, so the modes must be numbered without gaps up to PlayStyle, after
// which WearType follows.
void WearList::NextDispMode() {
    DaskExtensions::DissolveScreen();
    // PlayStyle is the last mode.
    SetDispMode(mDispMode == Card::PlayStyle ? Card::WearType : Card::DisplayMode(mDispMode + 1));
}

void WearList::SetRemoveMode(bool isOn) {
    mIsRemoveMode = isOn;
    Refresh();
}

// Any other term leaves the display mode as it is.
void WearList::FollowSortTerm(SortFilterWear::SortTerm term) {
    if (term == SortFilterWear::SortTerm::StatusUp) SetDispMode(Card::Buff);
    if (term == SortFilterWear::SortTerm::PlayingStyle) SetDispMode(Card::PlayStyle);
}

void WearList::SetControls(ToggleNoReactIsOn& sortBtn, Button& switchBtn, SortFilterWear::Mode mode, const Callback<>& sorted) {
    Callback<const SortWindow::CloseBuilder&> applied =
        bind(this, [this, toggle = Handle(&sortBtn), mode, sorted](const SortWindow::CloseBuilder& chosen) {
            // The button shows whether a filter is set, not whether it was tapped, so its state is
            // read anew once the window reports a choice.
            toggle->SetIsOnWithoutNotify(WasSetFilter(mode));
            sorted();
            if (mFollowsSorting) FollowSortTerm(SortFilterWear::SortTerm(chosen.mSortTerm));
        });
    sortBtn.SetIsOnWithoutNotify(WasSetFilter(mode));
    sortBtn.SetOnClick(unbound([mode, applied] {
        auto window = New<SortWindow::Builder>();
        window->mList = mode;
        window->mCloseCb = applied;
        window->AddScene();
    }));
    switchBtn.onClick = bind(this, &WearList::NextDispMode);
}

}  // namespace Palvo::Scenes::Wear
