/*
 * Shows a single banner in a view that spans .55 of the page and checks that the view is still
 * wider than 300 afterwards.
 */
#include "api/Menu.h"
#include "engine/ui.h"
#include "tests/Hand.h"
#include "widgets/BannerView.h"

#include <gtest/gtest.h>

namespace {

struct Billboard : Component {
    ELEMENT(Node, mSpace, bottom, span(.45f), tall(122));
    ELEMENT(BannerView, mBanners, bottom, span(.55f));
};

}  // namespace

TEST(Banners, oneAloneHasItsPlaceToo) {
    auto* page = CreateFromTemplate<Billboard>("billboard", Look::Page);
    auto banner = New<Palvo::HttpRequest::SSvBanner>();
    banner->image = "banner_news_01";
    page->mBanners->Show({banner}, {});
    // The width is read after the layout has had these frames.
    settle(20);
    EXPECT_GT(page->mBanners->node().rect().width, 300);
}
