// Tickets for players and items: the list, and its confirmation.
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/Development.h"
#include "scenes/gacha/DetailWidgets.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/Exchanges.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/CountDownTimer.h"
#include "widgets/MultiIcon.h"
#include "widgets/Price.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace Palvo::Scenes::Gacha::TicketExchange {
namespace {

// Lists what a ticket can be exchanged for and, in a second window, asks before the exchange is
// made. The list screen keeps the server's reply in mRespCache and draws from it; a tap hands the
// chosen entry, the list's builder and that same reply to the confirmation. The confirmation
// copies the server's answer into the shared reply and leaves it in the list builder's
// mExchangedResp, where OnResumeScene finds it and redraws without another request. The builder
// also carries the scroll position and the entry whose window was open, so that the list can be
// set up again after a visit to a player's page.
struct TicketExchangeListCell : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Fact, mReplace);  // how many are in stock
    ELEMENT(Fact, mArrival);  // when the stock is filled up
    ELEMENT(Fact, mHeld);
    ELEMENT(PriceButton, mPrice);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Detail::TitledBanner, mBanner, tall(200));
    ELEMENT(TickerAtHand, mTickerAtHand);
    ELEMENT(List<TicketExchangeListCell>, mScrollRect, text("shop_noItem"), icon("cube"));
    ELEMENT(Shared::CountDownTimer, mNextUpdate);
};

class Scene : public Screen<Builder, View> {
    // Show and UpdateContent read mRespCache without a check, so they rely on this job having
    // stored the reply.
    void Load() override {
        AddJob(GachaExchangeListRequest::Create(mBuilder->mTicketId), [this](auto reply) { mRespCache = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        // The list gets mEntries while it is still empty, and UpdateContent then fills that array.
        // Keep follows, so that the old scroll position is applied to a list that has its rows.
        mView->mScrollRect.Show(mEntries, bind(this, &Scene::SetCell));
        UpdateContent();
        mView->mScrollRect->Keep(mBuilder->mScrollerSnapshot);
        // Taking the entry out of the builder also clears it there, so the window opens again once
        // and not on each later visit.
        auto chosen = std::exchange(mBuilder->mSelectedInfoSnapshot, nullptr);
        if (chosen) OnExchangeClicked(chosen);  // its window was open when the user left
    }

    // A set mIsDirty goes first and costs a request; otherwise a reply left by the confirmation is
    // taken over as it is. With neither, nothing is redrawn and the list keeps its place.
    void OnResumeScene() override {
        bool mustAskAgain = std::exchange(mBuilder->mIsDirty, false);
        if (mustAskAgain) return ResetList();
        if (!mBuilder->mExchangedResp) return;
        mRespCache = std::exchange(mBuilder->mExchangedResp, nullptr);
        Renew();
    }

    // Runs when the builder is marked dirty and when the countdown ends. The old reply stays in
    // use until the new one is there, so the cells have something to read in between.
    void ResetList() {
        AddIndependentJob(GachaExchangeListRequest::Create(mBuilder->mTicketId), [this](auto reply) {
            mRespCache = reply;
            Renew();
        });
    }

    // For a list that has changed while on screen: it goes back to its first row. Show calls
    // UpdateContent directly instead, since it restores the kept position.
    void Renew() {
        UpdateContent();
        mView->mScrollRect->LerpToIndex(0);
    }

    void UpdateContent() {
        auto& banner = mRespCache->small_banner;
        // A reply may have no banner. The name is then left empty, rather than being a bare
        // ".png".
        mView->mBanner->Set(banner ? banner->image + ".png" : String(), T("ticket_exchange_title"), "", {});
        mView->mTickerAtHand->Set(mRespCache->hold_ticket);

        // The same array as before: given another one, the list would fade in anew, though only its numbers have changed.
        mEntries.clear();
        mEntries.addAll(mRespCache->exchange_lineup_list);
        mView->mScrollRect->Refresh();

        // Only a time still ahead gets a countdown: at server time 1000, a reset_tm of 1001 shows
        // it, while 1000 or 0 hides it and returns before a timer is started.
        bool willBeRenewed = mRespCache->reset_tm > Context::serverTm();
        mView->mNextUpdate->mFormat = TimeSpanExtentions::D_OR_HHMM;
        mView->mNextUpdate->SetActive(willBeRenewed);
        if (!willBeRenewed) return;
        String form = T("npc_arena_stage_time_limit") + " [time]";  // "Renewed in" and the time
        constexpr const char* kNoFinishText = "";
        // At its end the timer calls ResetList, which comes back here through Renew and starts the
        // next countdown from the new reset_tm.
        mView->mNextUpdate->StartTimer(mRespCache->reset_tm, form, kNoFinishText, bind(this, &Scene::ResetList));
    }

    void SetCell(TicketExchangeListCell& cell, SSvGachaExchangeLineup& entry) {
        // The kit comes from the reply and not from the entry: one uniform serves the whole list.
        cell.mIcon->SetUp({.mPrize = entry.item, .mPlayer = entry.player, .mUniform = mRespCache->uniform});
        cell.mNameTxt->SetText(entry.name);
        cell.mInfoTxt->SetText(entry.info);
        // The server counts no stock of what is exchanged.
        cell.mReplace->Set(T("shop_replace_title"), "-");
        cell.mArrival->Set(T("shop_arrival_title"), "-");
        cell.mHeld->Set(T("shop_held_title"), LocalizedNumberFormat(entry.now_item_count));
        // The handler holds its own Ref to the entry, so it doesn't depend on mEntries, which
        // UpdateContent clears and fills again.
        cell.mPrice->Set(*entry.cost, bind(this, [this, entry = Ref(&entry)] { OnExchangeClicked(entry); }));
    }

    void OnExchangeClicked(const ExchangeEntry& entry) {
        auto question = New<TicketExchangeConfirmation::Builder>();
        question->mExchangeTopBuilder = mBuilder;
        question->mSelectedExchangeInfo = entry;
        question->mExchangedResp = mRespCache;  // the reply to an exchange is copied into it
        question->AddScene();
    }

    void OnBack2PreviousScene() override {
        // Screen:: has to be named here. A plain call would be virtual and come back to this
        // override without end.
        Callback<> goBack = bind(this, [this] { Screen::OnBack2PreviousScene(); });
        LeaveExchange(goBack);  // if the list of gachas isn't the page below, opens it instead
    }

    // The confirmation gets this same object and writes to it, so its numbers can change before
    // OnResumeScene runs.
    ExchangeList mRespCache;
    // Separate from the array in the reply, since mRespCache is replaced by each new reply while
    // the list goes on looking at this one.
    Array<ExchangeEntry> mEntries = Array<ExchangeEntry>(0);
};

// ---- Looks

void TicketExchangeListCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 14, .y = 12}, 14, kLeft);
    room(node(), {.width = 660, .height = 196, .growX = 1});
    sized(mIcon, 129, 172);

    Node& texts = column(box(node()), {}, 4, kLeft);
    put(texts, mNameTxt, mInfoTxt);
    put(row(box(texts, "Facts"), {}, 6), mReplace, mArrival, mHeld);
    texts.SetSiblingIndex(1);  // between the icon and the price
    room(texts, {.width = 200, .growX = 1});
    say(mNameTxt, 30, kInk, kLeft);
    mInfoTxt->SetStyle(text(22, kFaint, kLeft));
}

SCREEN("Prefabs/HumanResources/win_ticket_exchange", .tab = Header::Scout, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Gacha::TicketExchange

namespace Palvo::Scenes::Gacha::TicketExchangeConfirmation {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("ticket_exchange_title"));
    ELEMENT(Shared::MultiIcon2, mObtainIcon, span(.34f), tall(270));
    ELEMENT(Label, mDescriptionTxt);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mOkBtn, say("OK"));
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), wayOut);
};

// Needs a builder that the list has filled: the entry, the reply and the list's builder are all
// dereferenced without a check.
class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& entry = *mBuilder->mSelectedExchangeInfo;
        mView->mObtainIcon->SetActive(bool(entry.player));  // an item is only named
        if (entry.player) {
            Callback<> usualTap;  // none: the card does what it always does
            Callback<> longPress = bind(this, &Scene::OpenPlayer);
            mView->mObtainIcon->SetUp(
                {.mPrize = entry.item, .mPlayer = entry.player, .mUniform = mBuilder->mExchangedResp->uniform});
            mView->mObtainIcon->SetClickEvent(usualTap, longPress);
        }
        mView->mDescriptionTxt->SetText(T("ticket_exchange_confirm_dialog", entry.name));
        // No hold_ticket in the reply counts as 0 tickets held.
        auto& held = mBuilder->mExchangedResp->hold_ticket;
        // The cost is widened to 64 bits before it is multiplied, so the product can't overflow an
        // int. A cost of 5 with a quantity of 3 shows 15.
        mView->mPrice->Set(entry.cost, Format::number(int64_t(held ? held->num : 0)),
            Format::number(int64_t(entry.cost->num) * mBuilder->mExchangeQuantity));
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        // OnExchangeClicked returns a Routine; the lambda drops it, to fit a callback that returns
        // nothing.
        mView->mOkBtn->onClick = bind(this, [this] { OnExchangeClicked(); });
    }

    void OpenPlayer() {
        // On the way back, the list opens this window again.
        mBuilder->mExchangeTopBuilder->mSelectedInfoSnapshot = mBuilder->mSelectedExchangeInfo;
        auto detail = New<AthleteDevelopmentTop2pt2::DetailDisplayBuilder>();
        detail->mPlayerDetailDisp = mBuilder->mSelectedExchangeInfo->player;
        detail->mUniformSettingGroup = UniformSettingGroup(mBuilder->mExchangedResp->uniform);
        detail->ChangeScene();
    }

    Routine OnExchangeClicked() {
        // Its own Ref, which is still needed after the wait, for the name in the dialog.
        auto entry = mBuilder->mSelectedExchangeInfo;
        auto request = ExchangeRequest(mBuilder->mExchangeTopBuilder->mTicketId, entry, mBuilder->mExchangeQuantity);
        if (!request) co_return;  // it can't be exchanged, and the user has been told so
        auto reply = co_await Job(request, {.stays = true});
        copySameFields(*reply, *mBuilder->mExchangedResp);
        // This is what tells the list to redraw. It is set only after a reply, so a refused or
        // cancelled exchange leaves the list alone.
        mBuilder->mExchangeTopBuilder->mExchangedResp = mBuilder->mExchangedResp;
        QuickDialog(T("ticket_exchange_obtain_dialog", entry->name));
        CloseWith(kNoResult, mBuilder->Confirmation_Back2PrvSceneCb);  // last, since no new dialog could open after it
    }
};

SCREEN("Prefabs/HumanResources/win_ticket_exchange_confirm")

}  // namespace
}  // namespace Palvo::Scenes::Gacha::TicketExchangeConfirmation
