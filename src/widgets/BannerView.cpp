#include "widgets/BannerView.h"

#include "api/Menu.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ListView.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/CursorSet.h"

WIDGET(BannerView)

void BannerView::Show(const Array<Ref<Banner>>& banners, const Callback<Banner&>& onTap) {
    mOnTap = onTap;
    mScrollRect->stop = ListView::Stop::Start;
    mScrollRect->loops = true;
    mScrollRect->autoScroll = banners.size() > 1 ? mInterval : 0;
    mScrollRect->glide.speed = .3f;
    mScrollRect.Show(banners, bind(this, &BannerView::fill));
    mCursorRoot->CreateCursor(banners.size());
}

void BannerView::fill(Cell& cell, Banner& banner) {
    LoadAsync(*cell.mBannerImg, banner.image + ".png");
    EventListener::Get(cell.node()).mOnClick = bind(this, [this, shown = Ref<Banner>(&banner)] { mOnTap(*shown); });
}

void BannerView::OnFrame() { mCursorRoot->SetCursor(mScrollRect->currIdx()); }
