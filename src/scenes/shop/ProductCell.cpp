/*
 * Fills and lays out the cell of one product. Each Init() first calls InitCommon(), which sets the
 * texts, the price and the buttons and hides what only some products show; then it adds its own
 * extras. Packs and offers go on to InitLimits() for the icon, the purchases left and the time
 * left, while a pass uses the same two facts for its period and term. The cell itself starts no
 * purchase: it only labels the button and enables or disables it.
 */
#include "scenes/shop/ProductCell.h"

#include "api/ColorDef.h"
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/open/Shop.h"
#include "shell/Webview.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::CpShop {

using namespace HttpRequest::Shop;
using namespace engine::kit;

struct FactColors {
    Color title, value;
};

namespace {

constexpr FactColors kOrdinary = {ColorDef::TextColor_Gray, ColorDef::TextColor_Black};
constexpr FactColors kFeatured = {ColorDef::TextColor_Red, ColorDef::TextColor_Red};

// Set() is given the colour of the value; that of the caption has to be set on its own label.
void show(Fact& fact, const String& title, const String& value, const FactColors& colors) {
    fact.Set(title, value, colors.value);
    fact.mTitle->SetColor(colors.title);
}

}  // namespace

void ProductCell::InitCommon(const ProductInfo& product, const String& detail, bool canPurchase, const Callback<>& showDetail) {
    mTitleTxt->SetText(product.name);
    mDetailTxt->SetText(detail.replace("<BR>", "\n"));
    mPriceTxt->SetText(canPurchase ? product.store_view_price : T("shop_price_purchased"));
    mPurchaseBtn->SetText(T("shop_purchase"));
    mPurchaseBtn->SetInteractable(canPurchase);
    mDetailBtn->SetActive(bool(showDetail));
    mDetailBtn->onClick = showDetail;
    // Off until an Init() turns them on or fills them, so this method has to run before those
    // steps.
    mPassBannerImg->SetActive(false);
    mPassStatusTxt->SetText("");
    mCpSaleGo->SetActive(false);
}

void ProductCell::InitLimits(const SSvShopCpItem& item, const FactColors& colors) {
    using namespace TimeSpanExtentions;
    mItemIconPi->UpdateContents({.mType = item.item->type,
        .mId = item.item->id,
        .mSpesialImage = item.icon_image,
        .mTouchable = false,
        .mFormatType = ItemIcon::NumFormatType::NoDisp});

    String none = T("shop_limit_none");
    String purchases = T("shop_limit_purchase_num", item.purchase_max - item.purchase_cur, item.purchase_max);
    // With a maximum of 5 and 2 bought already, the text gets 3 and 5. A maximum below 1 means
    // that there is no limit.
    show(*mLeft, T("shop_limit_purchase_title"), item.purchase_max < 1 ? none : purchases, colors);

    constexpr int kNoTimeLeft = 0;
    String over = ToDisplayFormat(kNoTimeLeft, REMAIN_TIME_SHOP);
    // These words stay for a product without an end. Otherwise the timer writes over them, so this
    // has to come before StartTimer().
    show(*mRight, T("shop_limit_time_title"), none, colors);
    const String noWords;  // only the time is shown
    // For a product without an end, this does nothing.
    mRight->mValue->StartTimer(int64_t(item.end_tm), noWords, over, bind(this, [this] { mPurchaseBtn->SetInteractable(false); }));
}

void ProductCell::Init(const ProductInfo& product, SSvShopCpItem& pack) {
    constexpr bool kCanPurchase = true;
    Callback<> noDetails;
    InitCommon(product, pack.detail_text, kCanPurchase, noDetails);
    InitLimits(pack, pack.is_pickup == 1 ? kFeatured : kOrdinary);
    mCpSaleGo->SetActive(pack.is_pickup == 1);
}

void ProductCell::Init(const ProductInfo& product, SSvShopLimitedOfferItem& offer) {
    auto benefits = New<LimitedOfferBenefitInfo::Builder>();
    benefits->mProductName = product.name;
    benefits->mLimitedOfferItem = &offer;
    // The builder is made once per Init(), and each tap on the details opens the window from that
    // same one.
    InitCommon(product, offer.detail_text, offer.can_buy == 1, unbound([benefits] { benefits->AddScene(); }));
    // An offer is passed as a pack here, and its facts are red whether or not it is picked up.
    InitLimits(offer, kFeatured);
}

void ProductCell::Init(const ProductInfo& product, SSvShopPremiumPassItem& pass) {
    // A pass without a privilege, or with an empty address in it, gets no button for details.
    String url = pass.privilege ? pass.privilege->info_url : String();
    bool canPurchase = pass.can_buy == 1;
    bool canExtend = pass.can_extend == 1;
    InitCommon(product, pass.detail_text, canPurchase, url.empty() ? Callback<>() : unbound([url] { Webview::Show(url); }));

    mItemIconPi->SetActive(false);
    mTitleTxt->SetActive(false);  // the banner shows the name
    mPassBannerImg->SetActive(true);
    LoadAsync(*mPassBannerImg, pass.banner_img);
    if (canExtend) mPurchaseBtn->SetText(T("shop_extend"));
    // A count of 3 is put behind the text; with 0 the text stands alone.
    mPassStatusTxt->SetText(
        pass.continue_count > 0 ? String(Format::text("{0} {1}", pass.continue_text, pass.continue_count)) : pass.continue_text);

    show(*mLeft, T("shop_limit_period_title"), pass.period_text, kOrdinary);
    // The term stands out while the pass can be extended.
    show(*mRight, T("shop_limit_term_title"), pass.term_text.empty() ? T("shop_limit_none") : pass.term_text,
        canExtend && canPurchase ? kFeatured : kOrdinary);
}

// ---- Looks

void ProductCell::Dress() {
    Node& head = dressHead(node(), mItemIconPi, mTitleTxt, mDetailTxt);
    room(*mPassBannerImg.node(), {.width = 1, .height = 200, .growX = 1});
    mPassBannerImg->SetShape({.radius = kRound});
    sized(mItemIconPi, 110, 110);
    dressBuy(head, mPurchaseBtn, mPriceTxt);

    // The corner is made inside the icon's node, so the sale tag goes with the icon and takes no
    // room beside the texts.
    Node& corner = put(box(*mItemIconPi.node(), "Corner"), mCpSaleGo);
    dock(corner, {0, 1}, {-6, 6}, {80, 30});
    mCpSaleGo.node()->Fill();
    mCpSaleGo->SetPlate(kBad);
    mCpSaleGo->SetStyle(text(20, kWhite, kCenter, kBold));

    put(*mDetailTxt.node()->parent(), mPassStatusTxt);
    say(mPassStatusTxt, 22, kFaint, kLeft);

    Node& facts = row(box(node(), "Facts"));
    put(facts, mLeft, mRight, mDetailBtn);
    sized(mDetailBtn, 180, 62);
    for (auto* fact : {&mLeft, &mRight}) plate(*fact->node(), kWhite);  // on grey the pale captions can hardly be read
}

}  // namespace Palvo::Scenes::CpShop
