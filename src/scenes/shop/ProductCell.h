/*
 * Declares one cell for three kinds of products, told apart by the type of the record that is
 * passed to Init(). The overloads share the same elements, so that call decides which of them can
 * be seen and what they say.
 */
#pragma once

#include "scenes/shop/Looks.h"
#include "shell/iap/Manager.h"
#include "widgets/Tag.h"

namespace Palvo::HttpRequest::Shop {
struct SSvShopCpItem;
struct SSvShopLimitedOfferItem;
struct SSvShopPremiumPassItem;
}  // namespace Palvo::HttpRequest::Shop

namespace Palvo::Scenes::CpShop {

struct FactColors;

// Something that is sold for real money: a pack of the paid currency, a limited offer or a pass.
class ProductCell : public Component, public OwnLook {
public:
    using ProductInfo = RORUR::InAppPurchase::ProductInfo;

    void Init(const ProductInfo& product, HttpRequest::Shop::SSvShopCpItem& pack);
    void Init(const ProductInfo& product, HttpRequest::Shop::SSvShopLimitedOfferItem& offer);
    void Init(const ProductInfo& product, HttpRequest::Shop::SSvShopPremiumPassItem& pass);
    void Dress() override;

    // Public, since the cell sets no onClick on it: the owner has to do that.
    ELEMENT(Button, mPurchaseBtn, filled);

private:
    void InitCommon(const ProductInfo& product, const String& detail, bool canPurchase, const Callback<>& showDetail);
    void InitLimits(const HttpRequest::Shop::SSvShopCpItem& item, const FactColors& colors);

    ELEMENT(RawImage, mPassBannerImg);
    ELEMENT(ItemIcon, mItemIconPi);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDetailTxt);
    ELEMENT(Tag, mPriceTxt);
    ELEMENT(Tag, mCpSaleGo, text("shop_sale"));
    ELEMENT(Label, mPassStatusTxt);
    // For a pack or an offer, this holds the purchases left; for a pass, its period.
    ELEMENT(Fact, mLeft);
    ELEMENT(Fact, mRight);
    ELEMENT(Button, mDetailBtn, text("shop_detail"));
};

}  // namespace Palvo::Scenes::CpShop
