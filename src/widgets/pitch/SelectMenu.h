#pragma once

#include "widgets/ContextMenu.h"

namespace Palvo::Scenes::Organization {

class FieldPlayerIcon;

// What can be done with a player on the pitch, beside his icon. Only a tap on the pitch closes it: the rest of the screen is off.
class SelectMenu : public Shared::ContextMenu {
public:
    // Opens the menu of an icon, or closes it when it is open for that icon. An entry without a click is switched off.
    void Open(FieldPlayerIcon& icon, const Array<Entry>& entries, const Callback<>& closed = {});
    int64_t SelectUniqId() const;  // 0 while it is closed

protected:
    bool closesAt(Vec2 point) const override;

private:
    Handle<FieldPlayerIcon> mSelectedIcon;
};

}  // namespace Palvo::Scenes::Organization
