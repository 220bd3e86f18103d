/*
 * Buttons and toggles that differ from the plain ones in how they take a tap or show their state.
 * A lock needs both its own flag and a button that is off, so Lock() and Open() set the two
 * together. ToggleColorUpdator compares the toggle with the state it last coloured for, and fades
 * when they differ. ImageToggle changes its texture when it is set, and draws a dot when it has
 * none.
 */
#include "ui/Buttons.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Palette.h"
#include "model/open/Dialog.h"
#include "ui/EventListener.h"
#include "ui/Tween.h"

WIDGET(LockableButton)
WIDGET(ToggleNoReactIsOn)
WIDGET(ButtonTextMulti)
WIDGET(ImageToggle)

void LockableButton::Open(const Callback<>& click) {
    onClick = click;
    mLocked = false;
    SetInteractable(true);
}

void LockableButton::Lock(const String& message) {
    mLockMes = message;
    mLocked = true;
    SetInteractable(false);
}

void LockableButton::OpenLockDialog(const String& message) { Palvo::Scenes::Dialog::ArgumentType4(message)->AddScene(); }

void LockableButton::OnPointerClick(PointerEvent& event) {
    // A locked button is off, yet the tap still opens the message, unless a group around it blocks
    // input.
    if (!isLocked()) Button::OnPointerClick(event);
    else if (groupsAllowInput()) OpenLockDialog(mLockMes);
}

void LockableButton::End(engine::DrawList& list) const {
    Button::End(list);
    if (!isLocked()) return;
    constexpr float kPlate = 30, kIcon = 16;  // how wide and high they are
    constexpr float kFromEdge = 4;
    // (30 - 16) / 2 = 7 on each side, which centres the icon on the plate.
    constexpr float kInset = (kPlate - kIcon) / 2;

    Rect area = node().rect();
    // The icon lies on a dark plate, since tiles are of any colour.
    Rect plate = {area.right() - kPlate - kFromEdge, area.top() - kPlate - kFromEdge, kPlate, kPlate};
    list.fill(plate, palette::kPlate, kPlate / 2);
    list.icon("lock", {plate.x + kInset, plate.y + kInset, kIcon, kIcon}, palette::kWhite);
}

// Doesn't pass the tap on to Toggle, so the state stays until the owner sets it.
void ToggleNoReactIsOn::OnPointerClick(PointerEvent&) {
    if (usable()) mOnClick();
}

void ToggleNoReactIsOn::SetLongPress(const Callback<>& longPress) { EventListener::Get(node()).mOnLongPress = longPress; }

void ButtonTextMulti::SetText(const String& text1, const String& text2) {
    Button::SetText(text2.empty() ? text1 : text1 + "\n<size=24>" + text2 + "</size>");
}

void ToggleColorUpdator::OnStart() {
    // A toggle given before the start is kept. Otherwise there must be one around this node, as
    // the next line reads it.
    if (!mToggle) mToggle = node().GetComponentInParent<Toggle>();
    mIsOn = mToggle->isOn();
    Color color = mIsOn ? mOnColor : mOffColor;
    TweenColor& fade = TweenColor::Get(node(), "ToggleColor", color, color);
    fade.Init(color);  // shows it at once
}

// Asked each frame: a toggle's owner replaces its callback, and may switch it without one.
void ToggleColorUpdator::OnFrame() {
    if (mToggle && mToggle->isOn() != mIsOn) UpdateState(!mIsOn);
}

void ToggleColorUpdator::UpdateState(bool isOn) {
    // Starts from the colour on screen, so a switch in the middle of a fade doesn't jump.
    Color now = node().GetComponent<Graphic>()->color();
    Color color = isOn ? mOnColor : mOffColor;
    // Without this, OnFrame() would begin the fade anew each frame.
    mIsOn = isOn;
    TweenColor::Get(node(), "ToggleColor", now, color).To(color);
}

// All but the toggle: OnStart() finds the one in which the copy lies.
void ToggleColorUpdator::CopyFrom(const Component& other) {
    auto& from = static_cast<const ToggleColorUpdator&>(other);
    mOnColor = from.mOnColor;
    mOffColor = from.mOffColor;
}

static constexpr float kDot = 16;

// New textures show only from the next call on, since the choice is made here.
void ImageToggle::SetToggle(bool on) {
    mToggle = on;
    SetTexture(on ? mOnTtex : mOffTtex);
}

void ImageToggle::Draw(engine::DrawList& list) const {
    if (texture()) return RawImage::Draw(list);
    Vec2 middle = node().rect().center();
    list.fill({middle.x - kDot / 2, middle.y - kDot / 2, kDot, kDot}, mToggle ? palette::kAccent : palette::kLine, kDot / 2);
}

engine::Extent ImageToggle::Height(float) const { return {.preferred = kDot}; }
