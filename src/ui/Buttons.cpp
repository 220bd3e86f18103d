#include "ui/Buttons.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Palette.h"
#include "model/open/Dialog.h"

WIDGET(LockableButton)
WIDGET(ToggleNoReactIsOn)

void LockableButton::Open(const Callback<>& click) {
    onClick = click;
    SetInteractable(true);
}

void LockableButton::Lock(const String& message) {
    mLockMes = message;
    mLocked = true;
    SetInteractable(false);
}

void LockableButton::OpenLockDialog(const String& message) { Palvo::Scenes::Dialog::ArgumentType4(message)->AddScene(); }

void LockableButton::OnPointerClick(PointerEvent& event) {
    if (!isLocked()) Button::OnPointerClick(event);
    else if (groupsAllowInput()) OpenLockDialog(mLockMes);
}

void LockableButton::End(engine::DrawList& list) const {
    Button::End(list);
    if (!isLocked()) return;
    Rect area = node().rect();
    list.icon("lock", {area.right() - 40, area.top() - 40, 26, 26}, palette::kFaint);
}

void ToggleNoReactIsOn::OnPointerClick(PointerEvent&) {
    if (usable()) mOnClick();
}
