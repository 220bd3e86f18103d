// The hub of the second career's staff: three ways to find new players, the squad, and the sum of its salaries.
#include "api/GameDef.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/Tutorial.h"
#include "model/ext/Numbers.h"
#include "model/open/Players.h"
#include "model/open/SecondCareer.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "ui/PickUp.h"
#include "widgets/HubEntry.h"

namespace Palvo::Scenes::ZizavHumanResourceTop {
namespace {

using namespace engine::kit;
using PALVO::Server::Define::GameDef;
namespace Tutorial = Base::Tutorial::ZIzav::Manager;

constexpr int kTutorialPhase = 6;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::HubEntry, mJScoutBtn);
    ELEMENT(Shared::HubEntry, mAgentScoutBtn);
    ELEMENT(Shared::HubEntry, mKLDScoutBtn);
    ELEMENT(Shared::HubEntry, mBtnPlayerList);
    ELEMENT(Label, mTotalSalaryTitle, text("human_rsrc_total_salary"));
    ELEMENT(Label, mTotalSalary);
    void Dress() override;
};

// The page runs in one of three ways. Normally Load fetches the salary total and Show fills the
// entries. With a redirect set in the builder, Show hides everything and moves on. In the tutorial
// nothing is fetched, and a routine tells a story and then points at the scout entry.
class Scene : public Screen<Builder, View> {
    // During the tutorial the tabs and the menu are off, so the user can't wander away through
    // them.
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        bool canLeave = !Tutorial::IsTutorial();
        settings.tabs = canLeave;
        settings.menu = canLeave;
    }

    void Load() override {
        // Without a request mTotalSalary keeps whatever the builder holds, and Show prints that.
        if (Tutorial::IsTutorial()) return;
        AddJob(HttpRequest::ZIzavHumanRsrc::ZIzavHRTopRequest::Create(), [this](auto reply) {
            ApplyReply(*reply);
            mBuilder->mTotalSalary = reply->total_salary;
        });
    }

    void Show() override {
        // Comes first, so that neither the entries nor the tutorial are set up on a page that is
        // about to be replaced.
        if (mBuilder->mRedirectScene != RedirectScene::None) return Redirect();
        // Must precede the tutorial routine, which adds its own handler to the click of the scout
        // entry.
        ShowEntries();
        mView->mTotalSalary->SetText(Staff::CoinTag() + LocalizedNumberFormat(mBuilder->mTotalSalary));
        if (Tutorial::IsTutorial()) mView->StartRoutine(ZIzavTutorialFlow());
        else SetBackKeyType(Normal);  // the device's back key works, though the header has no button for it
    }

    // Each entry gets text keys, a look and the page its click opens. The badge is optional, as
    // the agents have none, and so is the info line, which the player list lacks.
    void ShowEntries() {
        mView->mJScoutBtn->Set({.title = "human_rsrc_zizav_scout_title",
            .info = "human_rsrc_zizav_scout_comment",
            .icon = "search",
            .color = kAccent,
            .click = opens<ScoutSelection::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_HR_SCOUT});

        mView->mAgentScoutBtn->Set({.title = "human_rsrc_zizav_agent_title",
            .info = "human_rsrc_zizav_agent_comment",
            .icon = "black-tie",
            .color = kSpecial,
            .click = opens<ZModAgentContract::Builder>()});

        mView->mKLDScoutBtn->Set({.title = "human_rsrc_zizav_kld_title",
            .info = "human_rsrc_zizav_kld_comment",
            .icon = "exchange",
            .color = kBoost,
            .click = opens<ZIzavTeamPlayerSlot::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_ZIZAV_KLD_PLAYER});

        mView->mBtnPlayerList->Set({.title = "human_rsrc_player_list_btn",
            .icon = "users",
            .color = kGood,
            .click = opens<PlayerList::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST});
    }

    // Goes on to another page, with nothing to be seen here meanwhile.
    void Redirect() {
        for (auto& child : mView->node().children()) child->SetActive(false);
        // Any redirect other than AgentList goes to the scouts; None doesn't get here, since Show
        // tests for it. The change is made without return, so that going back doesn't land on this
        // emptied page.
        if (mBuilder->mRedirectScene == RedirectScene::AgentList) New<ZModAgentContract::Builder>()->ChangeSceneNoReturn();
        else New<ScoutSelection::Builder>()->ChangeSceneNoReturn();
    }

    // Waits for a tap, but no longer than .7 seconds, then plays the skit to its end before the
    // pointer appears on the scout entry.
    Routine ZIzavTutorialFlow() {
        constexpr float kLongestWait = .7f;  // seconds
        co_await StepFlow::WaitTap(kLongestWait);
        co_await TellStory(Tutorial::GetSkit(kTutorialPhase));
        Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(*mView->mJScoutBtn.node());
        // Added to the existing click handler and not put in its place, so the tap still opens the
        // scouts while it also releases the pointer.
        mView->mJScoutBtn->button().onClick += bind(pointer.get(), &Util::UI::Pointer::Release);
    }
};

// ---- Looks

void View::Dress() {
    veil(node());
    // The result is the page's own container, to which the salary plate is added afterwards; it
    // therefore comes after the four entries.
    Node& all = put(page(node()), mJScoutBtn, mAgentScoutBtn, mKLDScoutBtn, mBtnPlayerList);
    for (auto* entry : {&mJScoutBtn, &mAgentScoutBtn, &mKLDScoutBtn, &mBtnPlayerList})
        room(*entry->node(), {.width = 700, .height = 160, .growX = 1, .growY = 1});

    Node& salary = plate(row(box(all), {.x = 24, .y = 8}));
    put(salary, mTotalSalaryTitle, mTotalSalary);
    // Unlike the entries, which share the spare height, the plate doesn't grow and keeps its 72.
    room(salary, {.width = 700, .height = 72, .growX = 1, .growY = 0});
    say(mTotalSalaryTitle, 26, kSoft, kLeft);
    say(mTotalSalary, 32, kGold, kRight);
    // The number takes up the spare width, which pushes it to the right edge, away from its title.
    room(*mTotalSalary.node(), {.width = 300, .growX = 1});
}

SCREEN("Prefabs/HumanResources/zizav_human_resources_top", .tab = Header::HumanAffair, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::ZizavHumanResourceTop
