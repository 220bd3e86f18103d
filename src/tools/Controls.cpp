// The smaller controls, side by side.
#include "tools/Screens.h"

#include "api/Menu.h"
#include "api/Shop.h"
#include "engine/ui.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"
#include "ui/CellParts2Steps.h"
#include "ui/LimitTimeCounter.h"
#include "ui/PageControl.h"
#include "ui/PressAndHold.h"
#include "ui/TextWithDisplaySpeed.h"
#include "widgets/BannerView.h"
#include "widgets/CursorSet.h"
#include "widgets/Icons.h"
#include "widgets/ItemIcon.h"
#include "widgets/Postit.h"
#include "widgets/VipLevelGauge.h"

namespace {

// Shows one or more samples of each small control, filled with fixed values, so that their looks
// and reactions can be tried without a server. Show() fills them all once and ties some together:
// the page control moves the dots through OnPage(), one button switches another on and off, and
// three buttons change the number on a badge through Count(). Apart from that number, the state
// lives in the controls themselves.
struct ControlsView : Component {
    ELEMENT(Label, mTitleTxt, text("controls_title"));
    ELEMENT(TextWithDisplaySpeed, mMessageTxt);
    ELEMENT(Label, mTimeTtlTxt, text("controls_time"));
    ELEMENT(LimitTimeCounter, mTimeTxt);
    ELEMENT(CellParts2Steps[4], mParts, span(.5f));
    ELEMENT(PageControl, mPages);
    ELEMENT(Palvo::Scenes::Shared::CursorSet, mDots);
    ELEMENT(ItemIcon[4], mItems);
    ELEMENT(TacticIcon[5], mTactics);
    ELEMENT(BannerView, mBanners);
    ELEMENT(VipLevelGauge, mVip);
    ELEMENT(Postit, mPostit);
    ELEMENT(LiftInfomation, mLift);
    ELEMENT(LockableButton, mOpenBtn, text("controls_open"));
    ELEMENT(LockableButton, mLockedBtn, text("controls_locked"));
    ELEMENT(ToggleNoReactIsOn, mAskTgl, text("controls_ask"));
    ELEMENT(Button, mBadgeBtn, text("controls_badge"));
    ELEMENT(BadgeObj, mBadge, in(mBadgeBtn));
    ELEMENT(Button, mMinusBtn, say("-"));
    ELEMENT(Button, mPlusBtn, say("+"));

    void Show() {
        mMessageTxt->SetText(T("controls_message"));
        mTimeTxt->TimeFormatter = "00";
        // At the end of the countdown the callback writes a plain zero in place of the formatted
        // time.
        mTimeTxt->SetRemainTime(10, bind(this, [this] { mTimeTxt->SetText("0"); }));

        mParts[0]->UpdateView(T("looks_money"), "12,800");
        // The parts are filled in different ways: this one gets its label and its value
        // separately, the last one fades in.
        mParts[1]->UpdateLabel(T("sample_count"));
        mParts[1]->UpdateValueOf("12", "50");
        mParts[2]->UpdateView(T("looks_rank"), "A");
        constexpr bool kFadesIn = true;
        mParts[3]->UpdateView(T("looks_exp"), "+250", kFadesIn);

        // A dot for each page.
        constexpr int kPages = 5, kFirstShown = 1;
        // The dots are made before the page control is set up, because OnPage() moves their
        // cursor. They take the number of pages, 5, while the control takes the last index, 4;
        // pages count from 0, so the second is shown first.
        mDots->CreateCursor(kPages);
        mPages->Setup(bind(this, &ControlsView::OnPage), T("controls_page"), kPages - 1, kFirstShown);

        // An item, CP, money and a building of the town: the prize types from 2 on.
        constexpr int kTooFew = 1, kDim = 3;
        // The items have the types 2 to 5. The one at index 1, of type 3, is short of its number,
        // and the one at index 3, of type 5, can't be used.
        for (int i = 0; i < 4; ++i)
            mItems[i]->UpdateContents(
                {.mType = i + 2, .mId = 1, .mNum = 12345, .mEnoughNum = i != kTooFew, .mInteractable = i != kDim});
        mItems[2]->SetCursor(true);

        // Relies on the five icon types from Balance on having consecutive numbers.
        for (int i = 0; i < 5; ++i) mTactics[i]->UpdateIcon(TacticIcon::Balance + i);
        mPostit->ShowRare(T("controls_ask"));
        constexpr int kGoesUp = 1;
        mLift->Show(kGoesUp);

        // Taps on the banners and on the gauge below lead nowhere.
        Array<Ref<Palvo::HttpRequest::SSvBanner>> banners(0);
        for (int i = 0; i < 3; ++i) banners.add(New<Palvo::HttpRequest::SSvBanner>());
        mBanners->Show(banners, {});

        // A reply filled in by hand stands for the server's, with the gauge at 30 of 70.
        auto shop = New<Palvo::HttpRequest::Shop::ShopCpResponse>();
        shop->level = 3;
        shop->level_up_gauge_now = 30;
        shop->level_up_gauge_max = 70;
        shop->next_level_cp = 100;
        mVip->Init(T("looks_shop"), {});
        mVip->Set(shop);

        // Each tap turns the other button's interactable state round, so its locked look can be
        // compared in both.
        mOpenBtn->Open(bind(this, [this] { mLockedBtn->SetInteractable(!mLockedBtn->interactable()); }));
        mLockedBtn->Lock(T("controls_why"));
        // The handler flips the toggle itself, reading the present state at each tap.
        mAskTgl->SetOnClick(bind(this, [this] { mAskTgl->SetIsOn(!mAskTgl->isOn()); }));

        mBadgeBtn->onClick = bind(this, [this] { Count(1); });
        // Goes through Count() rather than setting mCount, so the badge shows the 3 from the
        // start.
        Count(3);
        auto* holder = node().AddComponent<PressAndHold>();
        holder->Repeat(*mMinusBtn, bind(this, [this] { Count(-1); }));
        holder->Repeat(*mPlusBtn, bind(this, [this] { Count(1); }));
    }

    // A page has nothing to load here, so it reports itself done at once, after the dot has moved.
    void OnPage(int page, const Callback<>& done) {
        mDots->SetCursor(page);
        done();
    }

    // All changes of the number pass through here, which keeps the badge equal to mCount. A
    // negative step counts down: from 3, a step of -1 shows 2.
    void Count(int by) {
        mCount += by;
        constexpr bool kIsMark = true;
        mBadge->Set(!kIsMark, mCount);  // the badge shows the number
    }

    int mCount = 0;
};

}  // namespace

void openControls() { CreateFromTemplate<ControlsView>("Tools/controls", Look::Page)->Show(); }
