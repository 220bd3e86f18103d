#pragma once

#include "engine/ui.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"

namespace Palvo::Scenes::Shared {

// A large, coloured button for one of the features of a hub, with the feature's badge and lock.
class HubEntry : public Component, public OwnLook {
public:
    struct Menu {
        const char* title;           // the key of its text
        const char* info = nullptr;  // the key of the text below it
        const char* icon;
        Color color;
        Callback<> click;
        int badge = 0;  // the type of the badge that it shows; 0 for none
        int lock = 0;   // the type of the lock that may close it; 0 for none
    };
    void Set(const Menu& menu);
    LockableButton& button() const { return *mBtn; }
    void Dress() override;
    void PlaceIconAbove();  // for an entry of half the width; to be called in the Dress() of its view

protected:
    ELEMENT(LockableButton, mBtn, say(""));  // without any words, a button would show its name
    ELEMENT(Image, mIcon);
    ELEMENT(Node, mWords);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(BadgeObj, mBadge);
};

}  // namespace Palvo::Scenes::Shared
