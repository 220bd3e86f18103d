#pragma once

#include "ui/Buttons.h"

class BadgeObj;
class Postit;

// One of the tabs in the footer. Its node is named after the facility to which it leads, such as "Scout".
class BtmTab : public LockableButton {
public:
    void OnSelect(bool isSelected);
    void SetBadge(int badgeKey);  // shows the badge of that key, as the server has last told it
    void SetFree(bool isFree);    // says that something is free there, also by the tab's colour while it isn't selected

    // Notes over the tab: a few words, or a countdown with the mark of a sale. Each ends at a second of the server's clock; 0 shows
    // none.
    void SetNote(int64_t until, const String& words);
    void SetOffers(int64_t until, int64_t saleUntil);

    void OnCreate() override;
    void OnFrame() override;

private:
    void paint();

    Handle<BadgeObj> mBadge;
    Handle<Postit> mNote, mSale;
    bool mIsSelected = false, mIsFree = false;
    String mWords;
    int64_t mNoteEnd = 0, mOffersEnd = 0, mSaleEnd = 0;
};
