#include "widgets/BannerView.h"

#include "api/Menu.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ListView.h"
#include "ui/EventListener.h"
#include "widgets/CursorSet.h"

WIDGET(BannerView)

void BannerView::Show(const Array<Ref<Banner>>& banners, const Callback<Banner&>& onTap) {
    mOnTap = onTap;
    mScrollRect->stop = ListView::Stop::Start;  // never between two banners
    mScrollRect->loops = true;
    mScrollRect->autoScroll = banners.size() > 1 ? mInterval : 0;
    mScrollRect.Show(banners, bind(this, &BannerView::fill));
    mCursorRoot->CreateCursor(banners.size());
}

void BannerView::fill(Cell& cell, Banner& banner) {
    cell.Set(Ref<Banner>(&banner));
    // In place of the action that Set has given the banner.
    EventListener::Get(cell.node()).mOnClick = bind(this, [this, shown = Ref<Banner>(&banner)] { mOnTap(*shown); });
}

void BannerView::OnFrame() { mCursorRoot->SetCursor(mScrollRect->currIdx()); }

// ---- Looks

// The dots lie on the banner, under its words. Its neighbours are not seen until they slide in.
void BannerView::Dress() {
    engine::kit::arrange<VerticalLayoutGroup>(node());
    mScrollRect->node().GetComponent<Image>()->SetColor(palette::kNothing);
    mScrollRect->node().GetComponent<ScrollRect>()->viewport()->GetComponent<Mask>()->SetBleed(0);
    Node& dots = *mCursorRoot.node();
    dots.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    dots.SetAnchorMin({0, 0});
    dots.SetAnchorMax({1, 0});
    dots.SetOffsetMin({});
    dots.SetOffsetMax({0, 15});
}
