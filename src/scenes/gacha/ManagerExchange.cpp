// Exchanges tickets for managers: the list, the question before an exchange, and what has come of it.
#include "api/ColorDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/ext/Formations.h"
#include "model/ext/Numbers.h"
#include "model/ext/Records.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/Exchanges.h"
#include "scenes/gacha/ResultWidgets.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Buttons.h"
#include "widgets/Icons.h"
#include "widgets/Price.h"
#include "widgets/TeamInfos.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace Palvo::Scenes::Gacha::TicketExchangeManager {
namespace {

// Lets the user trade tickets for a manager in three screens that hand over to one another. The
// list fetches the offers once into its builder and sorts them, and a tap on a price opens the
// question. The question sends the exchange, passes the reply back to the list through a callback,
// and opens the result if a manager came with it. List and question share one response object, so
// the reply merged into it by the list is what both read afterwards. The chosen entry is also kept
// in the list's builder, so that Show() can open the question again.
struct TicketExchangeManagerCell : Component, OwnLook {
    ELEMENT(ManagerDetailShield, mShield);
    ELEMENT(Label, mNameTxt);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticTxt);
    ELEMENT(FormationCombo::FormationComboIcon, mFComboIcon);
    ELEMENT(Label, mFComboTxt);
    ELEMENT(Label, mHeldTxt);
    ELEMENT(PriceButton, mPrice);

    void Dress() override;

    void PopulateData(const SSvGachaExchangeLineup& entry) {
        auto manager = New<ClManagerData>(entry.headcoach);
        // Only the first tactic is shown. Without base data there is none, and the lines below
        // then fall back to TacticIcon::None and an empty text.
        auto tactics = manager->ManagerBase ? manager->ManagerBase->tactics_list.get(0) : nullptr;
        auto& assistant = entry.headcoach->assistant;
        mShield->PopulateData(manager);
        mNameTxt->SetText(entry.name);
        mTacticIcon->UpdateIcon(tactics ? tactics->id : TacticIcon::None);
        String nameOfTactics = tactics ? FormationComboTxt(tactics->id) : String("");
        if (tactics) nameOfTactics = ColorExt::color(nameOfTactics, ColorDef::GetTacticColor(tactics->id));
        mTacticTxt->SetText(nameOfTactics);
        mFComboIcon->UpdateContents(manager->FComboBase, manager->ManagerId);
        mFComboTxt->SetText(manager->FComboBase ? manager->FComboBase->name : String(""));
        // Both conditions are needed, since the level is read from the assistant. With a count of
        // 1 and ac_lv 3 the label ends in "3"; with a count of 0, or with no assistant, it is the
        // held title and a dash.
        bool isHeld = entry.now_item_count == 1 && assistant;  // nobody has the same manager twice
        mHeldTxt->SetText(
            isHeld ? Format::text("{0}  {1}", T("manager_detail_coach_lv"), assistant->ac_lv) : T("shop_held_title") + "  -");
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("ticket_exchange_manager_title"));
    ELEMENT(TickerAtHand, mTickerAtHand);
    ELEMENT(ToggleNoReactIsOn, mSortToggle, text("ticket_exchange_sort"), heading);
    ELEMENT(List<TicketExchangeManagerCell>, mManagerScrollList, text("shop_noItem"), icon("user"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // A response that is already in the builder is used again, with what earlier exchanges
        // have changed in it, so the request goes out only when there is none.
        if (!mBuilder->mExchangedResp)
            AddJob(GachaExchangeListRequest::Create(mBuilder->mExchangeId),
                [this](auto reply) { mBuilder->mExchangedResp = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        mView->mSortToggle->SetOnClick(bind(this, &Scene::OnSortBtnClick));
        UpdateContent();
        mView->mManagerScrollList->Keep(mBuilder->mScrollerSnapshot);
        if (auto entry = mBuilder->mSelectedLineupSnapshot) OnExchangeClicked(entry);  // its window was open when the user left
    }

    // The managers on offer, in the order that the user has chosen.
    Array<ExchangeEntry> entries() const {
        // Entries without a headcoach are dropped here, because the cells and the sort read that
        // field unchecked.
        auto isManager = [](auto& entry) { return bool(entry->headcoach); };
        auto all = mBuilder->mExchangedResp->exchange_lineup_list.where(isManager);
        // The sort works on managers, not on entries, so managers[i] is made from all[i] and the
        // shared index leads back. If the sort puts managers[2] before managers[0], the result is
        // all[2], then all[0]. Nothing may be added to or removed from one array alone between
        // these lines.
        auto managers = all.map([](auto& entry) { return New<ClManagerData>(entry->headcoach); });
        auto sorted = GetSortList(managers, mBuilder->mSortFilterMode);
        return sorted.map([&](auto& manager) { return all[managers.indexOf(manager)]; });
    }

    void UpdateContent() {
        // This is a new array, handed to the list anew. It suits the first display and a changed
        // sort; after an exchange UpdateView() refills the old array instead.
        mEntries = entries();
        mView->mManagerScrollList.Show(mEntries, bind(this, &Scene::Fill));
        mView->mTickerAtHand->Set(mBuilder->mExchangedResp->hold_ticket);
        // The toggle shows whether a filter is set, not whether it was tapped, so its state is put
        // right each time the content is built.
        mView->mSortToggle->SetIsOnWithoutNotify(WasSetFilter(mBuilder->mSortFilterMode));
    }

    void Fill(TicketExchangeManagerCell& cell, SSvGachaExchangeLineup& entry) {
        cell.PopulateData(entry);
        // The click captures the entry itself, not the cell or its index, so it still means the
        // same offer after the list has been sorted anew. The cost is dereferenced, so each entry
        // needs one.
        cell.mPrice->Set(*entry.cost, bind(this, [this, entry = Ref(&entry)] { OnExchangeClicked(entry); }));
    }

    void OnSortBtnClick() {
        auto window = New<SortWindow::Builder>();
        window->mList = mBuilder->mSortFilterMode;
        // Closing the window runs UpdateContent(), which reads the sort mode again and rebuilds
        // the list in that order.
        window->mCloseCb = bind(this, &Scene::UpdateContent);
        window->AddScene();
    }

    void OnExchangeClicked(const ExchangeEntry& entry) {
        // Noted before the question opens, so that Show() can bring the question back if this
        // scene is built again meanwhile. UpdateView() and OnResumeScene() clear it.
        mBuilder->mSelectedLineupSnapshot = entry;
        auto question = New<TicketExchangeManagerConfirmation::Builder>();
        question->mExchangeId = mBuilder->mExchangeId;
        // The same object, not a copy: the question reads the tickets held from it, and
        // UpdateView() writes the reply into it.
        question->mExchangedResp = mBuilder->mExchangedResp;
        question->mExchangedLineup = entry;
        question->mExchangeCompleteCb = bind(this, &Scene::UpdateView);
        question->AddScene();
    }

    void UpdateView(const Ref<GachaExchangeExecResponse>& reply) {
        // The exchange is done. If the entry stayed here, the next Show() would ask about it
        // again.
        mBuilder->mSelectedLineupSnapshot = nullptr;
        // This has to come first, since both the ticket count and entries() below read the merged
        // response.
        copySameFields(*reply, *mBuilder->mExchangedResp);
        mView->mTickerAtHand->Set(mBuilder->mExchangedResp->hold_ticket);

        // The list holds this array, which is filled anew. With another one it would fade in again, though hardly anything in it
        // has changed.
        mEntries.clear();
        // entries() builds its array from the response and not from mEntries, so nothing is lost
        // by clearing that beforehand.
        mEntries.addAll(entries());
        mView->mManagerScrollList->Refresh();
        mView->mManagerScrollList->LerpToIndex(0);
    }

    // This also covers a cancelled question, after which UpdateView() is never called.
    void OnResumeScene() override { mBuilder->mSelectedLineupSnapshot = nullptr; }  // the confirmation has closed
    void OnBack2PreviousScene() override {
        // The usual way back is passed on as a callback, so LeaveExchange() decides when it runs.
        LeaveExchange(bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    // Shared with the scroll list, which is why UpdateView() changes it in place and then calls
    // Refresh().
    Array<ExchangeEntry> mEntries;
};

// ---- Looks

void TicketExchangeManagerCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 14, .y = 12}, 14, kLeft);
    room(node(), {.width = 660, .height = 200, .growX = 1});
    sized(mShield, 129, 172);

    // The texts and the two small icons go into this column, while the shield and the price stay
    // in the outer row.
    Node& texts = column(box(node()), {}, 4, kLeft);
    texts.SetSiblingIndex(1);  // between the shield and the price
    room(texts, {.width = 200, .growX = 1});
    put(texts, mNameTxt);
    Node& tactics = row(box(texts), {}, 8, kLeft);
    put(tactics, mTacticIcon, mTacticTxt);
    Node& combo = row(box(texts), {}, 8, kLeft);
    put(combo, mFComboIcon, mFComboTxt);
    put(texts, mHeldTxt);

    sized(mTacticIcon, 44, 44);
    sized(mFComboIcon, 44, 50);
    say(mNameTxt, 30, kInk, kLeft);
    for (auto* label : {&mTacticTxt, &mFComboTxt, &mHeldTxt}) say(*label, 22, kInk, kLeft, kRegular);
}

SCREEN("Prefabs/HumanResources/event_toweroftrials_choicemanage_list", .tab = Header::Scout, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Gacha::TicketExchangeManager

namespace Palvo::Scenes::Gacha::TicketExchangeManagerConfirmation {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("ticket_exchange_manager_title"));
    ELEMENT(ManagerDetailShield, mShield, span(.34f), tall(270));
    ELEMENT(Label, mExchangeTxt);
    ELEMENT(Label, mCautionTxt, text("gacha_assist_manager_confirmation_warning"), note);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mOkBtn, text("common_ok"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& entry = *mBuilder->mExchangedLineup;
        mView->mShield->PopulateData(entry.headcoach);
        mView->mExchangeTxt->SetText(T("ticket_exchange_manager_confirm_dialog", entry.name));
        // There may be no ticket record at all, which counts as 0 held.
        auto& held = mBuilder->mExchangedResp->hold_ticket;
        mView->mPrice->Set(
            entry.cost, Format::number(int64_t(held ? held->num : 0)), LocalizedNumberFormat4Cost(entry.cost->num));
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        mView->mOkBtn->onClick = bind(this, [this] { Exchange(); });
    }

    // Runs from the OK button. If no request can be made, it ends early and the question stays
    // open, with the list untouched.
    Routine Exchange() {
        constexpr int kTimes = 1;
        auto request = ExchangeRequest(mBuilder->mExchangeId, mBuilder->mExchangedLineup, kTimes);
        if (!request) co_return;  // the user has been told why
        auto reply = co_await Job(request, {.stays = true});
        // The list is brought up to date before the result opens, and whether or not a manager
        // came back.
        mBuilder->mExchangeCompleteCb(reply);
        auto& result = reply->headcoach;
        auto done = New<TicketExchangeManagerComplete::Builder>();
        done->mResultManagerData = result;
        done->mExchangedLineup = mBuilder->mExchangedLineup;
        // The result screen reads its data unchecked, so it is opened only when both the result
        // and its headcoach are there. The question closes in either case.
        bool hasManager = result && result->headcoach;
        if (hasManager) done->AddScene();
        Close();
    }
};

SCREEN("Prefabs/HumanResources/event_toweroftrials_win_managerchoice")

}  // namespace
}  // namespace Palvo::Scenes::Gacha::TicketExchangeManagerConfirmation

namespace Palvo::Scenes::Gacha::TicketExchangeManagerComplete {
namespace {

// The card of the manager. The band that says what he adds as an assistant juts out above it, so there is room for it.
struct NewManager : Component, OwnLook {
    ELEMENT(GachaResult::ResultCard, mCard);
    void Dress() override { engine::kit::put(engine::kit::row(node(), {.top = 20}), mCard); }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("ticket_exchange_manager_title"));
    ELEMENT(NewManager, mNewManager);
    ELEMENT(Label, mConfirmTxt);
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& result = mBuilder->mResultManagerData;
        auto& card = *mView->mNewManager->mCard;
        card.PopulateData(result);
        card.mManagerShield->SetTouchable(false);
        // The order of the tests matters: is_new == 1 wins, and only then is a sale considered.
        // What remains, a manager who is neither new nor sold, is reported as a level gained.
        mView->mConfirmTxt->SetText(result->is_new == 1 ? T("ticket_exchange_obtain_dialog", mBuilder->mExchangedLineup->name)
                                    : ExtIsSold(result) ? T("gacha_assist_manager_gets_sold")
                                                        : T("gacha_assist_manager_lv_up"));
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/HumanResources/event_toweroftrials_dialog_win_managerchoice")

}  // namespace
}  // namespace Palvo::Scenes::Gacha::TicketExchangeManagerComplete
