// The shop's first page: limited offers, the paid currency, passes and the offer wall.
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Shop.h"
#include "common/AppSettings.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/open/Shop.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/header/BtmTab.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::ShopTop {
namespace {

// A large picture that leads to one kind of products.
struct Entry : Component, OwnLook {
    ELEMENT(RawImage, mImg);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mInfoTxt);
    // Dress() places mLimitTimer inside this node, so hiding it hides the countdown and its plate
    // together.
    ELEMENT(Node, mLimitGo);
    ELEMENT(Shared::CountDownTimer, mLimitTimer);
    ELEMENT(Button, mBtn, say(""));
    ELEMENT(BadgeObj, mBadgePi);

    void Dress() override;

    // Stands both for an offer without an end and for an offer that is missing: Show() passes it
    // when the builder has no such object. Set() takes it as the sign to hide the time plate.
    static constexpr double kNoEnd = 0;
    // `end` is when the offer ends, in the server's time.
    void Set(const String& picture, const String& key, double end, const Callback<>& open) {
        using namespace TimeSpanExtentions;
        LoadAsync(*mImg, picture);
        mNameTxt->SetText(T(key));
        // The second text is found through the first one's key: "shop_title_pass" leads to
        // "shop_title_pass_info". A new entry therefore needs both keys in the texts.
        mInfoTxt->SetText(T(key + "_info"));
        mBtn->onClick = open;
        // Only the plate depends on the end time. The timer below is started in either case, with
        // 0 when there is no end, but then it sits in a hidden node.
        mLimitGo->SetActive(end != kNoEnd);

        constexpr int kNoTimeLeft = 0;
        String title = T("shop_limit_time_title") + "  ";
        String finished = title + ToDisplayFormat(kNoTimeLeft, REMAIN_TIME_SHOP);  // as a clock: "00:00:00 left"
        mLimitTimer->mFormat = REMAIN_TIME_ALL;                                    // in a single unit: "3d"
        // The fraction of a second is cut off here, since the end arrives as a double.
        mLimitTimer->StartTimer(int64_t(end), title + "[time]", finished);
    }

    // Works on the button and the picture's tint only, and Set() touches neither, so the two can
    // be called in any order. Both states are written out, so an entry can also be unlocked again.
    void SetLocked(bool isLocked) {
        mBtn->SetInteractable(!isLocked);
        mImg->SetTint(isLocked ? palette::kOff : palette::kWhite);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("shop_top_title"));
    ELEMENT(Entry, mLimitedOffer);
    ELEMENT(Entry, mCpShop);
    ELEMENT(Entry, mPassShop);
    ELEMENT(Button, mPellaBtnPi, text("shop_pella_offer"));
};

// The callback keeps just the two enum values and builds a new builder on each click. It holds
// nothing of this scene, which is why it can be unbound.
Callback<> opensShop(CpShop::ShopKind kind, CpShop::TabType tab) {
    return unbound([kind, tab] {
        auto shop = New<CpShop::Builder>();
        shop->mShopKind = kind;
        shop->mTabType = tab;
        shop->ChangeScene();
    });
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        for (auto& picture : {AbName::Shop::GbImg(), AbName::Shop::PassImg(), AbName::Shop::LimitedImg()}) AddJob(picture);

        // The home screen knows these three, and passes on those that there are. Without any, this page asks for itself.
        bool isKnown = mBuilder->mGuide || mBuilder->mLimitedOffer || mBuilder->mSaleCpShop;
        // One of the three is enough to skip the request, and the others then stay null. With only
        // a guide passed on, for example, the limited entry is hidden and the currency entry has
        // no time plate.
        if (isKnown) return;
        AddJob(HttpRequest::Shop::ShopTopRequest::Create(), [this](auto reply) {
            // The reply goes into the same builder fields that the home screen would have filled,
            // so Show() reads them in one way for both cases.
            mBuilder->mGuide = reply->guide_shop;
            mBuilder->mLimitedOffer = reply->limited_offer;
            mBuilder->mSaleCpShop = reply->sale_cp_shop;
        });
    }

    void Show() override {
        using namespace CpShop;
        using Build = Palvo::Base::AppSettings::Manager;
        auto& offer = mBuilder->mLimitedOffer;
        auto& sale = mBuilder->mSaleCpShop;

        // Both objects may be null here, and a null one becomes kNoEnd, so the calls below need no
        // checks of their own.
        double offerEnd = offer ? offer->end_tm : Entry::kNoEnd;
        double saleEnd = sale ? sale->end_tm : Entry::kNoEnd;
        // The limited entry disappears altogether without an end time. The currency entry stays in
        // the same case and loses only its time plate, because its products are sold outside a
        // sale too.
        mView->mLimitedOffer->SetActive(offerEnd != Entry::kNoEnd);
        mView->mLimitedOffer->Set(
            AbName::Shop::LimitedImg(), "shop_title_limited", offerEnd, opensShop(ShopKind::Limited, TabType::Cp));
        mView->mCpShop->Set(AbName::Shop::GbImg(), "shop_title_gb", saleEnd, opensShop(ShopKind::Normal, TabType::Cp));
        // Passes have no end time on this page, so their plate is hidden every time.
        mView->mPassShop->Set(
            AbName::Shop::PassImg(), "shop_title_pass", Entry::kNoEnd, opensShop(ShopKind::Normal, TabType::Pass));

        // The two permanent entries have separate locks: the passes follow the lock of the market,
        // not that of the paid currency. The limited entry gets neither a lock nor a badge key.
        mView->mCpShop->SetLocked(Context::IsLock(GameDef::MENU_LOCK_TYPE_CP_SHOP));
        mView->mPassShop->SetLocked(Context::IsLock(GameDef::MENU_LOCK_TYPE_MARKET));
        mView->mCpShop->mBadgePi->SetKey(GameDef::MENU_BADGE_TYPE_SHOP_TAB_GB);
        mView->mPassShop->mBadgePi->SetKey(GameDef::MENU_BADGE_TYPE_SHOP_TAB_PREMIER_PASS);

        // Both conditions must hold: the build is for Japan and an address for the offer wall is
        // set. Otherwise the button is hidden, though its handler is still assigned.
        mView->mPellaBtnPi->SetActive(
            Build::Instance()->destination() == Build::JAPAN && !Palvo::Base::ConstUrl::s_PELLAWEB_URL.empty());
        mView->mPellaBtnPi->onClick = opens<PellaWeb::Builder>();

        // The header gets the same two objects as the entries, nulls included, so a missing offer
        // is passed on as missing.
        Header::instance().SetShopLimitedOffer(offer, sale);
        // Takes the guide out of the builder and leaves null there, so that showing the page again
        // with this builder does not play the same guide a second time.
        auto guide = std::exchange(mBuilder->mGuide, nullptr);
        mView->StartRoutine(PlayGuide(guide));
    }

    void OnBack2PreviousScene() override { Context::GoHome(); }
};

// ---- Looks

void Entry::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 1, .height = 300, .growX = 1, .growY = 0});
    mImg.node()->Fill();
    mImg->SetShape({.radius = 20});

    shout(mNameTxt, 54);
    dock(*mNameTxt.node(), {0, .5f}, {20, 50}, {400, 76});
    mInfoTxt->SetStyle(text(24, kWhite, kCenter, kBold));
    outline(mInfoTxt);
    dock(*mInfoTxt.node(), {0, .5f}, {20, -26}, {400, 72});
    put(plate(dock(*mLimitGo.node(), {0, 0}, {20, 16}, {400, 44}), kBad, 22), mLimitTimer);
    mLimitTimer.node()->Fill(4);
    say(mLimitTimer, 24);

    // The button has no look of its own and is stretched over the whole entry, so a touch anywhere
    // on the picture opens the shop.
    plate(*mBtn.node(), kNothing).Fill();
    mBtn.node()->GetComponent<Image>()->SetCatchesRays(true);  // fingers would reach through a plate
    dock(*mBadgePi.node(), {1, 1}, {-6, -6}, {44, 44});
}

SCREEN("Prefabs/Home/shop_top", .tab = Header::Shop)

}  // namespace
}  // namespace Palvo::Scenes::ShopTop
