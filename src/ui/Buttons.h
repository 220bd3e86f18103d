#pragma once

#include "engine/ui/Selectable.h"

// A button that may be locked: a lock lies on it, and a tap says why.
class LockableButton : public Button {
public:
    void Open(const Callback<>& click);
    void Lock(const String& message);
    void DisableLock() { mLocked = false; }                       // takes the lock away; the button stays on or off as it is
    bool isLocked() const { return mLocked && !interactable(); }  // switching the button on unlocks it, too
    static void OpenLockDialog(const String& message);

    void OnPointerClick(PointerEvent& event) override;
    void End(engine::DrawList& list) const override;  // draws the lock, over all else

private:
    String mLockMes;
    bool mLocked = false;
};

// A toggle that only shows a state: a tap asks its owner, who may change it.
class ToggleNoReactIsOn : public Toggle {
public:
    void SetOnClick(const Callback<>& click) { mOnClick = click; }
    void SetLongPress(const Callback<>& longPress);
    void OnPointerClick(PointerEvent& event) override;

private:
    Callback<> mOnClick;
};

// A button with a second, smaller line of words.
class ButtonTextMulti : public Button {
public:
    void SetText(const String& text1, const String& text2);
};

// Colours the picture or text of its node by a toggle: the one that it lies in, unless it is given another.
class ToggleColorUpdator : public Component {
public:
    Color mOnColor, mOffColor;
    Handle<Toggle> mToggle;
    void UpdateState(bool isOn);
    void OnStart() override;
    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    bool mIsOn = false;
};

// One of two pictures; without them a dot that is lit or dim, as for the pages of a window.
class ImageToggle : public RawImage {
public:
    Ref<engine::Texture> mOnTtex, mOffTtex;
    bool toggle() const { return mToggle; }
    void SetToggle(bool on);
    void Draw(engine::DrawList& list) const override;
    engine::Extent Height(float width) const override;

private:
    bool mToggle = true;
};
