/*
 * Ties the cursor on a player's icon to the menu opened beside it. The icon is remembered even
 * after the menu has closed, so Open and SelectUniqId ask IsOpened as well.
 */
#include "widgets/pitch/SelectMenu.h"

#include "api/Player.h"
#include "widgets/pitch/Field.h"

WIDGET(Palvo::Scenes::Organization::SelectMenu)

namespace Palvo::Scenes::Organization {

void SelectMenu::Open(FieldPlayerIcon& icon, const Array<Entry>& entries, const Callback<>& closed) {
    if (IsOpened() && mSelectedIcon == &icon) return Hide();
    // Entries are switched off in a copy, which leaves the caller's array as it was.
    auto shown = entries.copy();
    for (Entry& entry : shown) entry.isOpen = entry.isOpen && entry.click;
    Show(icon.node(), shown, bind(this, [this, closed] {
        if (mSelectedIcon) mSelectedIcon->SetCursor(false);
        closed();
    }));
    mSelectedIcon = &icon;  // only now: Show has closed the last menu, which takes the cursor off its icon
    icon.SetCursor(true);
}

bool SelectMenu::closesAt(Vec2 point) const {
    auto* pitch = mSelectedIcon ? mSelectedIcon->node().GetComponentInParent<Field>() : nullptr;
    if (!pitch) return true;
    // The rect is in the pitch's own coordinates, so the point is converted to them first.
    Vec3 inPitch = pitch->node().world().inverse() * Vec3(point);
    return pitch->node().rect().contains(inPitch.xy());
}

int64_t SelectMenu::SelectUniqId() const { return IsOpened() && mSelectedIcon ? mSelectedIcon->GetDetailData()->uniq_id : 0; }

}  // namespace Palvo::Scenes::Organization
