/*
 * Shows managers as cards in a scrolling list and keeps the state from which the cards are filled.
 * PopulateList stores the managers and callbacks, and Fill combines them with the display mode,
 * the manager in charge and the one whose menu is open. The methods for the mode, the combos and
 * the open menu change the state first and call Refresh after it, so that the cards are filled
 * from the new values.
 */
#include "widgets/ManagerList.h"

#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/ClManagerData.h"
#include "ui/Afterimage.h"
#include "ui/Moves.h"

#include <algorithm>

WIDGET(Palvo::Scenes::PlayerList::ManagerList)

namespace Palvo::Scenes::PlayerList {

void ManagerList::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 700, .height = 240, .growX = 1, .growY = 1});
    mScrollRect.node()->Fill();
}

void ManagerList::Keep(const Ref<ListPlace>& place) { mScrollRect->Keep(place); }

Node* ManagerList::CardOf(const Manager& manager) const {
    auto* card = mScrollRect.row(mManagers.indexOf(manager));
    return card ? &card->node() : nullptr;
}

void ManagerList::PopulateList(const Array<Manager>& managers, int activeHcId, const Callback<const Manager&>& onTap,
    const Callback<const Manager&>& onLongPress) {
    // This has to be compared before mManagers is replaced below, or the two would be equal each
    // time. An empty list counts as new.
    bool areSame = !managers.empty() && std::ranges::equal(managers, mManagers);
    mManagers = managers;
    mActiveHcId = activeHcId;
    mOnTap = onTap;
    mToDetail = onLongPress;
    mLastDitem = nullptr;

    // The same managers stay where they are, and don't fade in anew.
    if (areSame) mScrollRect->Refresh();
    else mScrollRect.Show(managers, bind(this, &ManagerList::Fill));
}

void ManagerList::Fill(ManagerDetailShield& card, ClManagerData& data) {
    Manager manager(&data);
    card.PopulateData(manager, mDispMode, mHideBonus);
    bool isInCharge = data.ManagerId == mActiveHcId;
    card.SetCursor(isInCharge || manager == mLastDitem, isInCharge ? palette::kAccent : palette::kGold);
    card.mOnClick = bind(this, [this, manager] { mOnTap(manager); });
    // A card that is filled again may still hold the long press of an earlier fill.
    card.mOnLongPress = {};
    if (mToDetail) card.mOnLongPress = bind(this, [this, manager] { mToDetail(manager); });
}

void ManagerList::NextDispMode(bool hasAssistant) {
    DaskExtensions::DissolveScreen();
    DispModeSet(ManagerDetailShield::GetNextDispMode(mDispMode, hasAssistant));
}

void ManagerList::DispModeSet(ManagerDetailShield::DisplayMode mode) {
    mDispMode = mode;
    mScrollRect->Refresh();
}

int ManagerList::GetComboList(int managerId, const Headcoaches& headcoaches) {
    // The 0 stays when no coach has this id; if several have it, the last one counts.
    int type = 0;
    for (auto& coach : headcoaches)
        if (coach->id == managerId) type = coach->combo_type;
    return type;
}

void ManagerList::UpdateComboFrame(const Headcoaches& headcoaches) {
    // Managers without an entry get 0, which clears a combo they had before. The type is written
    // into the shared ClManagerData, so others who hold the same manager see it too.
    for (auto& manager : mManagers) manager->ComboType = GetComboList(manager->ManagerId, headcoaches);
    mScrollRect->Refresh();
}

void ManagerList::SetContextDitem(const Manager& manager) {
    mLastDitem = manager;
    mScrollRect->Refresh();
}

void ManagerList::AlphaIn() { DaskExtensions::AlphaIn01(mScrollRect->node()); }

}  // namespace Palvo::Scenes::PlayerList
