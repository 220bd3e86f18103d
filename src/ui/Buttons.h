#pragma once

#include "engine/ui/Selectable.h"

// A button that may be locked: a lock lies on it, and a tap says why.
class LockableButton : public Button {
public:
    void Open(const Callback<>& click);
    void Lock(const String& message);
    void DisableLock() { mLocked = false; }  // it may be switched off without a lock
    bool isLocked() const { return mLocked && !interactable(); }
    static void OpenLockDialog(const String& message);

    void OnPointerClick(PointerEvent& event) override;
    void End(engine::DrawList& list) const override;

private:
    String mLockMes;
    bool mLocked = false;
};

// A toggle that only shows a state: a tap asks its owner, who may change it.
class ToggleNoReactIsOn : public Toggle {
public:
    void SetOnClick(const Callback<>& click) { mOnClick = click; }
    void OnPointerClick(PointerEvent& event) override;

private:
    Callback<> mOnClick;
};
