// The missions in four tabs, and claiming their rewards.
#include "model/open/Mission.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/features/Models.h"
#include "model/open/Development.h"
#include "model/open/HumanResource.h"
#include "scenes/mission/Progress.h"
#include "scenes/mission/Rewards.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/Words.h"
#include "widgets/PrizeCell.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::Mission {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Home;

constexpr const char* kRewardTitle = "home_mission_reward_recipt_dialog_context";
// A tab's number is its index here. The buttons, their badges, the stored mTabIndex and the
// category sent when all rewards are claimed go by it, so a row that moves takes all of them
// along.
constexpr struct {
    const char* label;
    int category, badge;
} kTabs[] = {
    {"mission_title_main", GameDef::MISSION_CATEGORY_MAIN, GameDef::MENU_BADGE_TYPE_MISSION_TAB_MAIN},
    {"mission_title_daily", GameDef::MISSION_CATEGORY_DAILY, GameDef::MENU_BADGE_TYPE_MISSION_TAB_DAILY},
    {"mission_title_achieve", GameDef::MISSION_CATEGORY_ACHIEVE, GameDef::MENU_BADGE_TYPE_MISSION_TAB_ACHIEVE},
    {"mission_title_event", GameDef::MISSION_CATEGORY_EVENT, GameDef::MENU_BADGE_TYPE_MISSION_TAB_EVENT},
};

// Cleared but not yet paid out. A mission whose prize has been received has another status and
// doesn't count.
bool isClaimable(const Ref<SSvMission>& mission) { return mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR; }

struct MissionItemListCell : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mAchievementCondition);
    ELEMENT(Progress, mGauge);
    ELEMENT(Label, mTimeLimit);
    ELEMENT(Button, mButton, text("mission_status_details"));
    ELEMENT(Button, mReceiptButton, filled);

    void Dress() override;

    // The status picks the button. PLAYING shows the one for details, CLEAR the one that claims,
    // and PRIZE_RECEIVED the same one disabled, with another text and the cell faded. Any other
    // status shows neither. Whatever depends on the mission is set in both directions, so a cell
    // can be set up again for another mission.
    void Setup(const SSvMission& mission) {
        using namespace TimeSpanExtentions;
        bool isReceived = mission.status == GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
        int64_t left = Context::GetTimeEstimate(int64_t(mission.limit_tm));
        mIcon->SetActive(!mission.prize_list.empty());
        // Only the first reward gets an icon. The check comes first because an empty list has no
        // element 0.
        if (!mission.prize_list.empty()) mIcon->SetUp(Shared::IconsOf(mission.prize_list, mission.wear_list)[0]);
        mAchievementCondition->SetText(mission.name);
        mGauge->Show(mission);
        mTimeLimit->SetText(mission.flag_limit_tm == 1 ? ToDisplayFormat(left, REMAIN_TIME) : String(""));
        mButton->SetActive(mission.status == GameDef::MISSION_VIEW_STATUS_PLAYING);
        mReceiptButton->SetActive(isReceived || mission.status == GameDef::MISSION_VIEW_STATUS_CLEAR);
        mReceiptButton->SetInteractable(!isReceived);
        mReceiptButton->SetText(T(isReceived ? "mission_status_complete" : "mission_status_receipt"));
        // Dress() adds the GroupAlpha, so it must have run before the first Setup().
        node().GetComponent<GroupAlpha>()->SetAlpha(isReceived ? .6f : 1);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("mission_title"));
    ELEMENT(Shared::RadioBtn, mRadioBtnPi, top);
    ELEMENT(List<MissionItemListCell>, mItemList, text("mission_no_item"), icon("check-square-o"));
    ELEMENT(Button, mReceiptAllBtnPi, text("mission_accept_all_btn"), filled);
};

// Load() fetches the model, Show() wires the tabs and buttons, and RefleshView() fills the page
// for the chosen tab. The builder holds the tab and the window that lies over the page. Both
// claims end by handing their reply to the model, which RefleshView() observes.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // The window that lay over this page opens again if the user comes back from a person whom he has looked at in it.
        auto* previous = RORUR::Scene::Manager::CurrentScene();  // this page becomes the current one later
        String from = previous ? String(previous->sceneId->name) : String("");
        if (from != ManagerDetail::Builder::kSceneId && from != AthleteDevelopmentTop2pt2::Builder::kSceneId)
            mBuilder->mOpenWindow = nullptr;
        // The model exists only once the reply is here. Show() and MissionsOf() use it without a
        // check.
        AddJob(MissionListViewRequest::Create(), [this](auto reply) { mModel = New<MissionModel>(reply); });
        SetSceneBG(AbName::Home::Bg());
    }

    // None when the server has no such tab.
    Array<Ref<SSvMission>> MissionsOf(int tab) const {
        // Looked up by category, so the server may send its lists in any order.
        auto* found = mModel->Data->category_list.find([&](auto& one) { return one->category == kTabs[tab].category; });
        return found ? (*found)->mission_list : nullptr;
    }

    void Show() override {
        Array<String> labels(0);
        for (auto& tab : kTabs) labels.add(T(tab.label));
        auto select = bind(this, [this](int tab) {
            // Stored before the refresh, which reads the tab from the builder, as claiming and
            // RenewDetail() do.
            mBuilder->mTabIndex = tab;
            RefleshView();
        });
        mView->mRadioBtnPi->SetBtns(labels, select, mBuilder->mTabIndex);
        // A tab without a list is disabled rather than left out, so that the numbers of the others
        // still fit kTabs.
        for (int tab = 0; tab < labels.size(); ++tab) mView->mRadioBtnPi->SetEnable(tab, !MissionsOf(tab).isNone());
        mView->mReceiptAllBtnPi->onClick = bind(this, &Scene::OnReceiptAllCb);
        mModel->Observers += bind(this, &Scene::RefleshView);
        RefleshView();
        // Must come before the check below, since it may drop the window that would be opened.
        RenewDetail();
        if (mBuilder->mOpenWindow) mView->StartRoutine(SceneRestart(mBuilder->mOpenWindow));
    }

    void RefleshView() {
        auto missions = MissionsOf(mBuilder->mTabIndex);

        // Of an achievement in several steps, the later ones are masked.
        mView->mItemList.Show(missions.where([](auto& mission) { return !mission->mask_flag; }), bind(this, &Scene::Fill));
        // Searches the unfiltered list, so a masked mission that can be claimed enables the button
        // too. OnReceiptAllCb() gathers from the same list.
        mView->mReceiptAllBtnPi->SetInteractable(missions.find(isClaimable));
        for (int tab = 0; tab < int(std::size(kTabs)); ++tab) mView->mRadioBtnPi->Badge(tab).SetKey(kTabs[tab].badge);
    }

    void Fill(MissionItemListCell& cell, SSvMission& shown) {
        // The callbacks run after this call has ended, so they hold a Ref instead of the
        // parameter. They are assigned, not added, so filling a cell again replaces its old ones.
        Ref<SSvMission> mission(&shown);
        cell.Setup(shown);
        cell.mReceiptButton->onClick = bind(this, [this, mission] { ReceiptClick(mission); });
        cell.mButton->onClick = bind(this, [this, mission] {
            auto detail = New<MissionDetail::Builder>();
            detail->mMission = mission;
            OpenWindow(detail);
        });
    }

    void ReceiptClick(const Ref<SSvMission>& mission) {
        AddIndependentJob(MissionGetPrizeRequest::Create(mission->id),
            [this, mission](auto reply) {
                auto window = New<ItemGetMulti::Builder>();
                // The rewards come from the mission that was tapped, not from the reply. The
                // capture keeps it at hand until the reply arrives.
                ListRewards(*window, kRewardTitle, mission->prize_list, mission->wear_list);
                OpenWindow(window);
                mModel->SetResponse(reply);
            },
            {.stays = true});
    }

    void OnReceiptAllCb() {
        // The reply lists the prizes, but not what the gear among them is like. The missions know that.
        WearList wears(0);
        // Gathered before the request and captured by value. With the category in the next line,
        // also fixed at the tap, a change of tab during the request mixes nothing up.
        for (auto& mission : MissionsOf(mBuilder->mTabIndex).where(isClaimable)) wears.addAll(mission->wear_list);
        AddIndependentJob(MissionGetAllPrizeRequest::Create(kTabs[mBuilder->mTabIndex].category),
            [this, wears](auto reply) {
                auto window = New<ItemGetMultiAll::Builder>();
                ListRewards(*window, kRewardTitle, reply->prize_list, wears);
                window->mPrizeDialog->info = reply->info;
                OpenWindow(window);
                mModel->SetResponse(reply);
            },
            {.stays = true});
    }

    // ---- Windows, which open again after a look at a person in them

    void OpenWindow(const Ref<Open::Builder>& window) {
        // Remembered for every window, those with rewards too. OnResumeScene() forgets it again.
        mBuilder->mOpenWindow = window;
        window->AddScene();
    }

    // The window shows the mission as it is now. If it has been fulfilled, the window stays away: the list hands out the reward.
    void RenewDetail() {
        // Null for a window of another kind, or when there is none. Windows with rewards therefore
        // open again unchanged.
        auto detail = mBuilder->mOpenWindow.as<MissionDetail::Builder>();
        if (!detail) return;
        // Compared by id, because Load() has built a new model and the window still holds a
        // mission of the earlier one.
        auto* mission = MissionsOf(mBuilder->mTabIndex).find([&](auto& one) { return one->id == detail->mMission->id; });
        // A mission that is no longer in this tab's list drops the window as well. One whose
        // reward has been received keeps it.
        if (mission && !isClaimable(*mission)) detail->mMission = *mission;
        else mBuilder->mOpenWindow = nullptr;
    }

    // Opens the window again.
    Routine SceneRestart(Ref<Open::Builder> window) {
        co_await nextFrame();  // the page begins to fade in, and takes no taps until it is there
        co_await until([view = mView] { return !view->isBlockerActive(); });
        // The routine goes on after Show() has returned, so it takes its Ref by value.
        OpenWindow(window);
    }

    void OnResumeScene() override { mBuilder->mOpenWindow = nullptr; }  // the window has been closed

    Ref<MissionModel> mModel;
};

// ---- Looks

void MissionItemListCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 16, .y = 12}, 14, kLeft).AddComponent<GroupAlpha>();
    sized(mIcon, 110, 130);
    Node& texts = put(column(box(node(), "Texts"), {}, 6, kLeft), mAchievementCondition, mGauge, mTimeLimit);
    room(texts, {.width = 1, .growX = 1});
    texts.SetSiblingIndex(1);  // between the icon and the buttons
    mAchievementCondition->SetStyle(text(26, kInk, kLeft, kBold));
    say(mTimeLimit, 20, kWarning, kLeft);
    // At most one of the two buttons is active, and equal widths keep the texts in place when one
    // replaces the other.
    sized(mButton, 160, kControl);
    sized(mReceiptButton, 160, kControl);
}

SCREEN("Prefabs/Home/mission_screen", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::Mission
