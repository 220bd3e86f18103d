#include "widgets/pitch/SelectMenu.h"

#include "api/Player.h"
#include "widgets/pitch/FieldPlayerIcon.h"

WIDGET(Palvo::Scenes::Organization::SelectMenu)

namespace Palvo::Scenes::Organization {

void SelectMenu::Open(FieldPlayerIcon& icon, const Array<Entry>& entries, const Callback<>& closed) {
    if (IsOpened() && mSelectedIcon == &icon) return Hide();
    auto shown = entries.copy();
    for (Entry& entry : shown) entry.isOpen = entry.isOpen && entry.click;
    Show(icon.node(), shown, bind(this, [this, closed] {
        if (mSelectedIcon) mSelectedIcon->SetCursor(false);
        closed();
    }));
    mSelectedIcon = &icon;
    icon.SetCursor(true);
}

int64_t SelectMenu::SelectUniqId() const { return IsOpened() && mSelectedIcon ? mSelectedIcon->GetDetailData()->uniq_id : 0; }

}  // namespace Palvo::Scenes::Organization
