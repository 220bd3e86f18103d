#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"
#include "model/open/Dialog.h"

class BadgeObj;
class Toggle;

namespace Palvo::Scenes::Shared {

// A row of tabs, of which one is chosen.
class RadioBtn : public Component, public OwnLook {
public:
    bool mDissolves = true;  // whether the old content fades into that of the new tab; false where the owner does this itself
    // `chosen` is called when the user taps a tab that isn't the current one.
    void SetBtns(const Array<String>& labels, const Callback<int>& chosen, int current = 0);
    // A tab for each thing that one can pay with.
    void SetBtnsWithIcon(const Array<Dialog::Resource>& types, const Callback<int>& chosen, int current = 0);
    int CurrentTab() const { return mCurrent; }
    void SetCurrentTab(int tab);  // no callback is called
    void SetEnable(int tab, bool enabled);
    void SetLock(int tab, const String& message);  // a tap on a locked tab shows the message; without one, the tab opens
    BadgeObj& Badge(int tab);
    void Dress() override;

protected:
    ELEMENT(Toggle[6], mBtns);

private:
    void Choose(int tab);
    Callback<int> mChosen;
    Array<String> mIconLabels;  // the words of tabs that have icons
    int mCurrent = 0;
};

}  // namespace Palvo::Scenes::Shared
