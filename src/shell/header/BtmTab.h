#pragma once

#include "ui/Buttons.h"

class BadgeObj;
class Postit;

// One of the facilities in the footer. Its node has the facility's name.
class BtmTab : public LockableButton {
public:
    void OnSelect(bool isSelected);
    void SetBadge(int badgeKey);  // shows the badge of that key, as the server has last told it
    // A few words over the tab, until that second of the server's clock. Without words, they say when an offer ends.
    void SetNote(int64_t until, const String& words = {});
    void SetSale(int64_t until) { mSaleUntil = until; }  // marks the note as that of a sale

    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<BadgeObj> mBadge;
    Handle<Postit> mNote;
    String mWords;
    int64_t mUntil = 0, mSaleUntil = 0;
};
