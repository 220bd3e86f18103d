// The events for the fans: one is chosen, and runs for some hours.
#include "scenes/town/FanServices.h"

#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Shop.h"
#include "ui/Moves.h"
#include "widgets/CardGrid.h"
#include "widgets/CountDownTimer.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::FanService {
namespace {

using namespace Town;
using namespace engine::kit;

// Lists the events for the fans on three tabs, lets the user pay for one, and leads through its
// run. Two grids serve the three tabs: one for the normal events, and one shared by the other two.
// A choice in a grid shows the details, and its menu starts OnClickedExec, which asks, checks the
// funds and sends the request. From then on SetState is the hub: it opens the window for a running
// or completed event, and those windows call it back to show the prizes or to close this screen.
// The enum's order must match that of the tab buttons in ShowView.
enum TabIndex { NORMAL, CP, LIMITED };

struct Cell : Component {
    ELEMENT(FanServiceIcon, mIcon);
    ELEMENT(Label, mNameText);
    // Has to be assigned before Set, which hands it on to the icon so that a tap there counts like
    // one on the rest of the cell.
    Callback<> mOnClick;

    void OnPointerClick(PointerEvent&) override { mOnClick(); }
    void SetCursor(bool isChosen) { mIcon->SetCursor(isChosen); }
    void Set(const Service& service) {
        mIcon->UpdateContents(service.fan_service_id);
        mIcon->mOnClick = mOnClick;
        mNameText->SetText(service.name);
    }
};

// On the first tab: an event may need a higher level of the club.
struct FanServiceItemSetListCell : Cell, OwnLook {
    ELEMENT(Label, mLockedText);

    void Dress() override;

    void UpdateContents(const Service& service) {
        Set(service);
        // Reaching the level is enough: with club_lv 8, a club at level 7 sees the event locked,
        // and one at level 8 sees it open.
        bool isLocked = Context::GetClubInfo()->club_level < service.club_lv;
        mIcon->SetEnableDraw(!isLocked);
        mLockedText->SetText(isLocked ? T("fan_service_locked_msg", service.club_lv) : String(""));
    }
};

// On the other tabs: an event may be there only for a while.
struct FanServiceListCell : Cell, OwnLook {
    ELEMENT(Label, mPeriodText, text("fan_service_limited"));
    ELEMENT(Shared::CountDownTimer, mRemainTimer, say(""));

    void Dress() override;

    void UpdateContents(const Service& service) {
        Set(service);
        // An end_tm below 1 means that the event has no end, so both the label and the timer are
        // hidden.
        mPeriodText->SetActive(service.end_tm >= 1);
        mRemainTimer->SetActive(service.end_tm >= 1);
        mRemainTimer->StartTimer(
            int64_t(service.end_tm), T("fan_service_limited_remain") + "[time]", T("fan_service_limited_finished"));
    }
};

// One grid for both kinds of cell. The call in Fill is resolved at compile time, so a Card needs
// an UpdateContents that takes a Service.
template <class Card>
class ServiceGrid : public Shared::CardGrid<Card, Service> {
    using Shared::CardGrid<Card, Service>::CardGrid;
    void Fill(Card& card, const Ref<Service>& service) override { card.UpdateContents(*service); }
    // Events are told apart by this id.
    int64_t IdOf(const Service& service) const override { return service.fan_service_id; }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("fan_service_title"));
    ELEMENT(Label, mPointLbl, text("common_fan_service_point"));
    ELEMENT(Label, mFanServicePtText);
    ELEMENT(Shared::RadioBtn, mTab);
    ELEMENT(List<FanServiceItemSetListCell>, mItemSetList, columns(3), text("fan_service_no_item"), icon("cube"));
    ELEMENT(List<FanServiceListCell>, mServiceList, text("fan_service_no_item"), icon("cube"));
    ELEMENT(Summary, mDetail);
    ELEMENT(Shared::ContextMenu, mContextMenu);
};

class Scene : public Screen<Builder, View> {
    TownModel& model() const { return *mBuilder->mModel; }
    Ref<Api::SSvFanServiceDisp> offers() const {
        // When the data has no offers, an empty record takes their place, so callers can read its
        // lists without a check.
        return model().Data->disp_fan_service_list ? model().Data->disp_fan_service_list : New<Api::SSvFanServiceDisp>();
    }

    void Show() override {
        // Both grids must exist before ShowView, because SelectTab uses the two of them whichever
        // tab is chosen.
        MakeGrid(mFirstTab, mView->mItemSetList);
        MakeGrid(mOtherTabs, mView->mServiceList);
        mView->mDetail->SetActive(false);
        // A change in the model runs ShowView again, which picks the tab anew and rereads the
        // points.
        model().Observers += bind(this, &Scene::ShowView);
        ShowView();
        // If an event is already under way, its window opens on top at once. The guide is
        // explained only when none is.
        if (model().IsFanServiceRunning())
            SetState(model().IsFanServiceCompleted() ? FanService::State::Complete : FanService::State::Running);
        else {
            // The texts of this guide stand alone, so no flag gets a node to point at.
            auto pointsAtNothing = [](int) { return nullptr; };
            Explain(model().Data->guide_fanservice, ReportSeen::Always, *mView, pointsAtNothing);
        }
    }

    template <class Grid>
    void MakeGrid(Ref<Grid>& grid, ListView* list) {
        grid = New<Grid>(list, mView->mContextMenu);
        // The entries hold their own reference to the event, so it stays alive while the menu is
        // open or the routine waits.
        grid->mMenuOf = [this](const Ref<Service>& service) -> typename Grid::Menu {
            return {{T("fan_service_context_exec"), bind(this, [this, service] { mView->StartRoutine(OnClickedExec(service)); })},
                {T("fan_service_context_detail"), unbound([service] { OpenDetail(service); })}};
        };
        grid->mOnSelect = bind(this, [this](const Ref<Service>& service) {
            // A null service means that nothing is chosen any more, and the details fade out.
            if (!service) return DaskExtensions::AlphaOut(*mView->mDetail.node());
            mView->mDetail->UpdateView(*service);
            DaskExtensions::AlphaIn(*mView->mDetail.node());
        });
    }

    void ShowView() {
        // Limited events come first when there are any; otherwise the normal tab opens.
        int tab = offers()->limited_list.empty() ? NORMAL : LIMITED;
        mView->mTab->SetBtns({T("fan_service_tab_normal"), T("fan_service_tab_cp"), T("fan_service_tab_limited")},
            bind(this, &Scene::SelectTab), tab);
        SelectTab(tab);
        ShowPoints();
    }

    void ShowPoints() { mView->mFanServicePtText->SetText(LocalizedNumberFormat(Context::GetResourceInfo()->fan_service_pt)); }

    void SelectTab(int tab) {
        mView->mItemSetList->SetActive(tab == NORMAL);
        mView->mServiceList->SetActive(tab != NORMAL);
        if (tab == NORMAL) {
            // The choice in the grid that is being hidden is dropped before the other one is
            // filled, so it doesn't outlast its tab.
            mOtherTabs->Deselect();
            mFirstTab->Show(offers()->nomal_list);
        } else {
            mFirstTab->Deselect();
            mOtherTabs->Show(tab == CP ? offers()->cp_list : offers()->limited_list);
        }
    }

    Routine OnClickedExec(Ref<Service> service) {
        // CP go before points. An event with cost_cp 50 and cost_pt 300 asks for 50 CP, and only
        // those are checked below.
        bool costsCp = service->cost_cp >= 1;
        String question =
            costsCp ? T("fan_service_confirm_msg_cp", service->cost_cp) : T("fan_service_confirm_msg_fspt", service->cost_pt);
        if (!co_await Confirm(Dialog::ArgumentType6(question))) co_return;

        // An event without a price can't be held: the user is asked all the same, but "OK" does nothing.
        bool hasPrice = costsCp || service->cost_pt > 0;
        if (!hasPrice) co_return;

        bool canPay = costsCp ? HasEnufCp(service->cost_cp) : HasEnufFanServicePt(service->cost_pt);
        if (!canPay) co_return;

        // The reply makes this the model's running event, which Open looks up later. So it has to
        // be stored before the dialog leads on to SetState.
        model().SetRunningFanService(co_await Job(Api::FanServiceExecRequest::Create(service->fan_service_id), {.stays = true}));
        ShowPoints();
        Dialog::ArgumentType4(T("fan_service_execte_msg"), bind(this, [this] {
            SetState(FanService::State::Running);
        }))->AddScene();
    }

    template <class Window>
    void Open() {
        auto window = With<Window>(mBuilder->mModel);
        window->mMode = bind(this, &Scene::SetState);  // tells this screen how to go on, once the window has closed
        // Taken before the window opens, while the model still knows the event; ShowPrizes relies
        // on it.
        mService = RunningIn(model());
        window->AddScene();
    }

    // Called by this screen for Running and Complete, and by the opened windows through mMode.
    void SetState(FanService::State state) {
        if (state == FanService::State::Running) Open<FanServiceRunning::Builder>();
        else if (state == FanService::State::Complete) Open<FanServiceComplete::Builder>();
        else if (state == FanService::State::ItemGet) ShowPrizes();
        else if (state == FanService::State::Back) Close();  // while one event runs, no other can be chosen here
    }

    // Needs mService, so Open must have run before. Each prize of the event becomes one line in
    // the window.
    void ShowPrizes() {
        auto got = New<ItemGet::Builder>();
        got->mIconFactoryArgument = {
            .mType = ItemGet::Builder::IconArgument::FanService, .mFanServiceId = mService->fan_service_id};
        got->mMessage = T("fan_service_prize_get_msg");
        got->mItems = mService->prize_list.map([](auto& prize) { return PrizeLine(*prize); });
        got->AddScene();
    }

    Ref<ServiceGrid<FanServiceItemSetListCell>> mFirstTab;
    Ref<ServiceGrid<FanServiceListCell>> mOtherTabs;
    Ref<Service> mService;  // the one that ran last, kept to show its prizes: the model has forgotten it by then
};

// ---- Looks

void FanServiceItemSetListCell::Dress() {
    room(card(node()), {.width = 1, .height = 220, .growX = 1});
    dock(*mIcon.node(), {.5f, 1}, {0, -12}, {150, 150});
    dock(*mNameText.node(), {.5f, 0}, {0, 10}, {200, 40});
    say(mNameText, 26, kInk);
    // This lies over the middle of the icon: 0.6 of the height of 220 is 132, and the icon reaches
    // from 58 to 208, with its middle at 133. The outline keeps the words readable on the picture.
    pin(*mLockedText.node(), {.5f, .6f}, {200, 40});
    say(mLockedText, 26);
    outline(mLockedText);
}

void FanServiceListCell::Dress() {
    row(card(node()), {.left = 12, .right = 20, .y = 12}, 20);
    sized(mIcon, 130, 130);
    Node& texts = column(box(node()), {}, 4, kLeft);
    // The texts take the width that the icon of 130 leaves.
    room(texts, {.width = 1, .growX = 1});
    // The label and the timer frame the name; for an event without an end both are hidden, and the
    // name stands alone.
    put(texts, mPeriodText, mNameText, mRemainTimer);
    say(mPeriodText, 22, kBonus, kLeft);
    say(mNameText, 32, kInk, kLeft);
    say(mRemainTimer, 24, kFaint, kLeft);
}

SCREEN("Prefabs/Town/town_fanservice", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::FanService
