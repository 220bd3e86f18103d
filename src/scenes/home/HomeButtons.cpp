// The buttons of the home screen, and where they lead.
#include "api/ByMode.h"
#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/User.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Mission.h"
#include "model/open/Pvp.h"
#include "model/open/SecondCareer.h"
#include "model/open/Shop.h"
#include "scenes/home/EventMenu.h"
#include "scenes/home/HomeTop.h"
#include "shell/Webview.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

namespace {

// Each career has a mission screen of its own. The scene is not used, but the table of buttons
// needs this signature.
void openMissions(Scene&) {
    if (GameMode::isMainCareer()) New<Mission::Builder>()->ChangeScene();
    else New<ZIzavMissionList::Builder>()->ChangeScene();
}

void changeCareer(Scene&) {
    using enum GameMode::Mode;
    // A switch between two modes: from the main career to DEvazad, and from anything else back to
    // KLD.
    Scene::SetGameMode(GameMode::isMainCareer() ? DEvazad : KLD);
}

void showNotices() { Webview::Show(Base::ConstUrl::s_NOTICE_URL()); }

// What is new counts as seen from now on.
void openInfo(Scene& home) {
    auto news = Context::GetBadgeInfo(GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS);
    // News is new if it has a count or is picked up. If the badge or its info is absent, nothing
    // is new, and the page opens at once without a request.
    bool isAnyNew = news && news->info && (news->info->num || news->info->is_pickup);
    if (!isAnyNew) return showNotices();
    // Here the page waits for the reply, so that the badge is already up to date behind it.
    home.AddIndependentJob(User::UserBadgeViewedSetRequest::Create(), [&home](auto reply) {
        Context::SetBadgeInfo(reply->menu_badge_list.where(
            [](auto& badge) { return badge->menu_badge_type == GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS; }));
        home.UpdateBadges();
        showNotices();
    });
}

// Without any event, the buttons that use this are off.
Ref<HttpRequest::Common::SSvEventMenu> firstEvent(Scene& home) { return home.GetResponseCache().battle_event_menu_list.get(0); }

void openEvents(Scene& home) {
    // The tag of an open event has a colour. It is grey for one that has ended, or is yet to come.
    int topic = firstEvent(home)->topic_type;
    // The range holds only as long as red is the lowest of the three colours and blue the highest.
    // Just the first event is asked: if it is grey, the list does not open, even if a later event
    // is open.
    bool isOpen = topic >= GameDef::EVENT_MENU_TOPIC_COLOR_RED && topic <= GameDef::EVENT_MENU_TOPIC_COLOR_BLUE;
    if (!isOpen) return;
    auto events = New<Home::EventSelect::Builder>();
    // The list makes its own request, but takes this flag from home. It decides whether a tap on
    // the arena shows the change of division first.
    events->mDivisionResultFlg = home.GetResponseCache().division_result_flg;
    events->ChangeScene();
}

// Used for both kinds of panels. ShowButtons hides their buttons while the id is 0, so a tap
// brings a real id.
void openPanels(int eventId) {
    auto panels = New<PanelMission::Builder>();
    panels->eventId = eventId;
    panels->ChangeScene();
}

// Gives a screen that needs no data the signature of a tap in the table.
template <class Builder>
void open(Scene&) {
    New<Builder>()->ChangeScene();
}

// `info` is the index of a button in btn_info_list, by which the server adds words and a picture to some of them.
constexpr int kNoInfo = -1, kNoBadge = 0, kNoLock = 0;
// A button is named by a pointer to a member, so the table can be constant and is joined with a
// view only when it is read. A tap is a plain function pointer: its lambda can capture nothing and
// gets the scene as an argument. The row of mEventIcon, for example, has info 2 and so takes the
// third entry of btn_info_list.
constexpr struct Row {
    engine::Element<HomeBtnView> View::*button;
    void (*tap)(Scene& home);
    int badge, lock, info;
} kButtons[] = {
    {&View::mBtnMission, openMissions, GameDef::MENU_BADGE_TYPE_HOME_MISSION, kNoLock, kNoInfo},
    {&View::mBtnInfo, openInfo, GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS, kNoLock, kNoInfo},
    {&View::mBtnPresent, open<PresentBox::Builder>, GameDef::MENU_BADGE_TYPE_HOME_PRESENT, kNoLock, kNoInfo},
    {&View::mBtnExchange, open<Shop::Builder>, GameDef::MENU_BADGE_TYPE_HOME_MARKET, kNoLock, kNoInfo},
    {&View::mBtnPanelMission, [](Scene& home) { openPanels(home.GetResponseCache().panel_mission_event_id); },
        GameDef::MENU_BADGE_TYPE_HOME_EVENT_PANEL_MISSION, kNoLock, kNoInfo},
    {&View::mBtnBeginnerMission, [](Scene& home) { openPanels(home.GetResponseCache().beginner_panel_mission_event_id); },
        GameDef::MENU_BADGE_TYPE_HOME_EVENT_PANEL_MISSION_FOR_BEGINNER, kNoLock, kNoInfo},
    {&View::mBtnBonus, open<CampaignBonusInfo::Builder>, kNoBadge, kNoLock, kNoInfo},
    {&View::mCalendarIcon, [](Scene& home) { home.OpenCalendar(); }, kNoBadge, kNoLock, 0},
    {&View::mBtnModeChange, changeCareer, kNoBadge, GameDef::MENU_LOCK_TYPE_ZIZAV, kNoInfo},
    {&View::mPvPIcon, [](Scene& home) { home.versus().Enter(); }, kNoBadge, GameDef::MENU_LOCK_TYPE_PVP, 1},
    {&View::mEventIcon, openEvents, kNoBadge, kNoLock, 2},
    {&View::mRoomIcon, open<RoomMatch::Top::Builder>, GameDef::MENU_BADGE_TYPE_HOME_PRIVATE_TOURNAMENT,
        GameDef::MENU_LOCK_TYPE_PRIVATE_TOURNAMENT, 3},
    {&View::mPicUpIcon, [](Scene& home) { Home::EventSelect::OnClickEvent(firstEvent(home), home.versus()); }, kNoBadge, kNoLock,
        4},
};

}  // namespace

// Built anew from the reply at each call, so a caller may change its copy, as OnClickEvent does
// with the id of the championship. The reply must have been loaded.
Versus Scene::versus() const {
    auto& home = *mResponseCache;
    return {
        .pvpcs_view_event_id = home.pvpcs_view_event_id,
        .isDivisionDue = home.division_result_flg == 1,
        .mWatchInfo = home.pvpcs_result_watch_info,
        .mTitle = home.pvpcs_result_dialog_title,
        .mMessage = home.pvpcs_result_dialog_msg,
    };
}

void Scene::OpenCalendar() {
    auto calendar = New<ScheduleProgressCalendar::Builder>();
    calendar->mHome = mResponseCache;
    // The calendar is added to the home screen and does not replace it. Both share one reply.
    calendar->AddScene();
}

// First the table fills all buttons alike, then the exceptions follow. They must come last,
// because SettingPanel sets the text and opens or locks the button. Run this once for a view: each
// call of SetLimit with an end time adds another countdown.
void Scene::ShowButtons() {
    auto& home = *mResponseCache;
    View& view = *mView;
    bool isMain = GameMode::isMainCareer();
    bool isTutorial = Palvo::Base::Tutorial::Manager::IsTutorial();

    for (auto& row : kButtons) {
        auto info = row.info == kNoInfo ? nullptr : home.btn_info_list.get(row.info);
        (view.*row.button)->SettingPanel(info, bind(this, [this, tap = row.tap] { tap(*this); }), row.badge, row.lock);
    }

    if (isTutorial) view.mBtnModeChange->SetInteractable(false);
    if (!isMain) view.mBtnModeChange->SetText(T("home_main_career"));  // its own text names the second career

    view.mBtnPanelMission->SetActive(!isTutorial && home.panel_mission_event_id);
    view.mBtnBeginnerMission->SetActive(!isTutorial && home.beginner_panel_mission_event_id);
    // An end time below 1 adds no countdown, so this needs no check of its own.
    view.mBtnBeginnerMission->SetLimit(home.beginner_panel_mission_end_tm, T("common_timer_finished"));
    view.mBtnBonus->SetActive(isMain && home.campaign_bonus_end_tm > 0);
    view.mBtnBonus->SetLimit(home.campaign_bonus_end_tm, T("bonus_info_end"));

    for (auto* button : {view.mBtnPresent.get(), view.mBtnExchange.get()}) button->SetInteractable(!isTutorial);
    // Both taps read the first event without asking whether there is one, so an empty list must
    // switch them off.
    for (auto* button : {view.mEventIcon.get(), view.mPicUpIcon.get()})
        button->SetInteractable(!home.battle_event_menu_list.empty());
}

// To be called after ShowButtons, which writes the plain name on the mission button and would wipe
// out the lines added here.
void Scene::UpdateBadges() {
    for (auto& row : kButtons) ((*mView).*row.button)->SetBadge(row.badge);

    String missions = T("home_mission");
    // The text is put together from the start each time, so nothing is added twice. In the second
    // career with a ticket to win it has three lines: the name, the number of missions done, and
    // the ticket in smaller letters. In the main career without a ticket only the name is left.
    if (!GameMode::isMainCareer()) missions += "\n" + T("home_mission_comp_num", mResponseCache->mission_comp_num);
    auto ticket = Context::GetBadgeInfo(GameDef::MENU_BADGE_TYPE_HOME_MISSION_IMG_PRIZE_GACHA_TICKET);
    bool bringsTicket = ticket && ticket->info && (ticket->info->is_pickup == 1 || ticket->info->num > 0);
    if (bringsTicket) missions += "\n<size=18>" + T("home_mission_ticket") + "</size>";
    mView->mBtnMission->SetText(missions);
}

}  // namespace Palvo::Scenes::HomeTop
