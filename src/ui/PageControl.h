#pragma once

#include "engine/ui/Element.h"

class Button;
class Label;

// The buttons and the number under something that has pages.
class PageControl : public Component {
public:
    // Gets the page to show, and what to call when it is there.
    using PageCallback = Callback<int, const Callback<>&>;
    // `text` has the place of the number in "[num]". The page is shown at once.
    void Setup(const PageCallback& onPage, const String& text, int last, int current);
    static constexpr bool kBlock = true;          // no button works until the page is there
    void ShowPage(int page, bool block = false);  // -1 is the last one
    int CurrentPageIndex() const { return mCurrent; }
    int LastPageIndex() const { return mLast; }

protected:
    ELEMENT(Button, mBtnPageFirst, say(""), tile, span(.17f), tall(84), icon("angle-double-left"));
    ELEMENT(Button, mBtnPagePrev, say(""), tile, span(.17f), tall(84), icon("chevron-left"));
    ELEMENT(Label, mTxtPage, span(.32f));
    ELEMENT(Button, mBtnPageNext, say(""), tile, span(.17f), tall(84), icon("chevron-right"));
    ELEMENT(Button, mBtnPageLast, say(""), tile, span(.17f), tall(84), icon("angle-double-right"));

private:
    void press(int page);
    PageCallback mOnPage;
    String mText;
    int mCurrent = 0, mLast = 0;
    bool mBlocked = false;
};
