#pragma once

#include "ui/Buttons.h"

class BadgeObj;
class Postit;

// One of the facilities in the footer. Its node has the facility's name.
class BtmTab : public LockableButton {
public:
    void OnSelect(bool isSelected);
    void SetBadge(int badgeKey);  // as the server's last reply has it
    // A few words over it until then, in seconds of the server; without words, that an offer ends, and when.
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
