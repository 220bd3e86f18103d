/*
 * Keeps the current page between 0 and mLast, and has mOnPage bring its content. Buttons go
 * through press(), which ignores them from one press until mOnPage's second argument is called.
 */
#include "ui/PageControl.h"

#include "engine/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "ui/Afterimage.h"

#include <algorithm>

WIDGET(PageControl)

void PageControl::Setup(const PageCallback& onPage, const String& text, int last, int current) {
    mOnPage = onPage;
    mText = text;
    mLast = std::max(last, 0);
    TextStyle style = mTxtPage->style();
    style.align = TextAlign::MiddleCenter;
    mTxtPage->SetStyle(style);
    mBtnPageFirst->onClick = bind(this, [this] { press(0); });
    mBtnPagePrev->onClick = bind(this, [this] { press(mCurrent - 1); });
    mBtnPageNext->onClick = bind(this, [this] { press(mCurrent + 1); });
    mBtnPageLast->onClick = bind(this, [this] { press(mLast); });
    // Clamped here already, so that -1 means the first page and not, as in ShowPage(), the last.
    ShowPage(std::clamp(current, 0, mLast));
    mBlocked = false;  // though the last page that was asked for may not be there yet
}

void PageControl::press(int page) {
    if (mBlocked) return;
    DaskExtensions::DissolveScreen();
    ShowPage(page, kBlock);
}

void PageControl::ShowPage(int page, bool block) {
    mCurrent = page == -1 ? mLast : std::clamp(page, 0, mLast);
    mTxtPage->SetText(mText.replace("[num]", Format::number(int64_t(mCurrent + 1))));
    // This also keeps press(mCurrent - 1) from passing -1 on page 0, which would jump to the last
    // page.
    for (Button* button : {mBtnPageFirst.get(), mBtnPagePrev.get()}) button->SetInteractable(mCurrent > 0);
    for (Button* button : {mBtnPageNext.get(), mBtnPageLast.get()}) button->SetInteractable(mCurrent < mLast);
    // Set before mOnPage, which may report the page at once. A call without `block` doesn't lift
    // an earlier block.
    mBlocked = mBlocked || block;
    mOnPage(mCurrent, bind(this, [this] { mBlocked = false; }));
}
