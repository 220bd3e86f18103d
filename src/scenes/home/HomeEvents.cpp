// What may be due when one comes home. It is shown one after the other, and meanwhile nobody can tap the home screen.
// A refused request ends the series: what is due comes again next time.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "api/User.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/ApplyReply.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/LoginStamps.h"
#include "model/ext/Prizes.h"
#include "model/ext/Records.h"
#include "model/ext/Wear.h"
#include "model/open/Dialog.h"
#include "model/open/Event.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Mission.h"
#include "model/open/SecondCareer.h"
#include "model/open/Shop.h"
#include "model/open/Start.h"
#include "scenes/home/EventMenu.h"
#include "scenes/home/HomeTop.h"
#include "shell/Destination.h"
#include "shell/StepFlow.h"
#include "shell/Webview.h"
#include "shell/auto/Flow.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using namespace HttpRequest::Home;
using Context::Flag, DaskExtensions::Answered, PALVO::Server::Define::GameDef;
using Closed = const Callback<>&;

namespace {

// Seconds of waiting before something is shown.
constexpr float kBetweenDialogs = .5f, kAtOnce = 0, kBetweenBonuses = .25f, kGuideWait = .7f;

constexpr int kDone = 0;  // for a Flag: the home screen has shown this

Routine showMessage(String text) {
    co_await Answered([&](Closed closed) { Scene::QuickDialog(text, closed); });
}

// ---- Login bonuses

Routine ExecLoginBonus(Scene& home) {
    auto stamps = co_await home.Job(LoginStampRequest::Create(), {.stays = true});
    Context::SetBadgeInfo(stamps->menu_badge_list);
    home.UpdateBadges();
    if (stamps->skit) co_await home.PlayHomeDrama(stamps->skit);

    for (auto& cards : LoginStampScreens(stamps->stamp_result_list)) {
        home.getView().mSecretary->SetStill(true);  // nobody sees her: the bonus fills the screen
        co_await Answered([&](Closed closed) {
            auto bonus = New<LoginBonus::New_::Builder>();
            bonus->mStampResultList = cards;
            bonus->mIsSkipLoginRewardDetail = home.IsSkipLoginRewardDetail();
            bonus->mOnCloseClickedCb = closed;
            bonus->AddScene();
        });
        home.getView().mSecretary->SetStill(false);
        co_await seconds(kBetweenBonuses);
    }
    Context::SetFlag(Flag::LoginBonus, kDone);
}

Routine ExecNews(Scene&) {
    co_await Answered([](Closed closed) { Webview::Show(Base::ConstUrl::s_NOTICE_URL(), closed); });
    Context::SetFlag(Flag::Notification, kDone);
}

// ---- Missions

constexpr int kShownMission = 0;  // the home screen shows the first mission of the list

void showReward(const SSvMission& mission, const MissionGetPrizeResponse& prize, Closed closed) {
    String title = prize.dialog_title.empty() ? T("home_mission_reward_recipt_dialog_context") : prize.dialog_title;

    if (prize.dialog_type == GameDef::MISSION_PRIZE_DIALOG_TYPE_ONLY_ITEM_WITH_TUTO_MSG) {
        auto reward = New<TutorialReward::Builder>();
        reward->mType = TutorialReward::Type::Drama;
        reward->mPrizeDialog_list = mission.prize_list;
        reward->mOrigenItemInfoText = GetTutorialInfo(mission.prize_list);
        reward->mUpdateTitle = title;
        reward->mBtnEndCb = closed;
        return reward->AddScene();
    }

    auto reward = New<ItemGetMulti::Builder>();
    reward->mPrizeDialog = New<SSvPrizeDialog>();
    reward->mPrizeDialog->name = title;
    reward->mPrizeDialog->cell_list = mission.prize_list;
    reward->mWearDataList = parts_cl_wear_data_singlelist(mission.wear_list);
    reward->mOnCloseClickedCb = closed;
    reward->AddScene();
}

// Hands over the prizes of all missions that are done, one after the other.
Routine ExecMissionClear(Scene& home) {
    auto& missions = home.GetResponseCache().mission_list;
    while (IsCleard(missions, kShownMission)) {
        Ref<SSvMission> mission = missions[kShownMission];  // not a reference: the reply brings other missions
        home.getView().mSpeech->AnimOut();
        if (mission->skit_clear) co_await home.PlayHomeDrama(mission->skit_clear);
        auto prize = co_await home.Job(MissionGetPrizeRequest::Create(mission->id), {.stays = true});
        co_await Answered([&](Closed closed) { showReward(*mission, *prize, closed); });
        ApplyReply(*prize, Money::CountedUp);
        copySameFields(*prize, home.GetResponseCache());  // the missions, and whether one still holds up the schedule
        home.UpdateBadges();
        home.UpdateSpeech();
    }
}

// ---- Notices, and where their buttons lead

// A piece of news, as the server knows it.
struct News {
    static constexpr int kNotice = 0;  // those of events and campaigns have other types
    int type, id;

    bool operator==(const News&) const = default;
    Ref<RORUR::Http::Request> readRequest() const {  // tells the server that the user has read it
        if (type == kNotice) return UserNoticeDialogReadRequest::Create(id);
        return HttpRequest::Common::EventCommonNoticeDialogReadRequest::Create(type, id);
    }
};

// The news that the server has refused to mark as read. They are not shown again, or each login would end at the title.
std::vector<News> gRefused;
bool isRefused(const News& news) { return std::ranges::count(gRefused, news) > 0; }

void toTitleAfter(const News& refused) {
    gRefused.push_back(refused);
    New<Title::Builder>()->ChangeSceneNoReturn();
}

// Opens a window with news. However the user leaves the window, the server hears once that he has read the news.
template <class Window>
Routine showNews(Scene& home, Ref<Window> window, News news, Callback<> destination, float delay = kBetweenDialogs) {
    if (isRefused(news)) co_return;
    auto isRead = std::make_shared<bool>();
    auto tellServer = [&home, news, isRead](const Callback<>& then) {
        if (std::exchange(*isRead, true)) return then();
        home.AddIndependentJob(news.readRequest(), [then] { then(); }, {.onLogicError = [news](int) { toTitleAfter(news); }});
    };

    co_await seconds(delay);
    if (destination)
        window->mOnOkClickedNextSceneCb = bind(&home, [&home, tellServer, destination] {
            home.StopEvents();
            tellServer(destination);
        });

    co_await Answered([&](Closed closed) {
        window->mOnCloseClickedCb = closed;
        window->AddScene();
    });
    co_await Answered([&](Closed told) { tellServer(told); });
}

Routine ExecNoticeDialog(Scene& home) {
    for (auto& dialog : home.GetResponseCache().notice_dialog_list) {
        News news = {News::kNotice, dialog->notice_dialog_id};
        // Of the places to which notices lead, only the tower begins with a story.
        auto story = dialog->dest_type == GameDef::DESTINATION_TYPE_EVENT_TOWER ? dialog->intro_skit : nullptr;
        auto destination = home.destination(dialog->dest_type, dialog->dest_val1, dialog->dest_web_url, story);

        // The server names the button, unless the notice leads to no place that the game knows. Then the button leads home.
        bool isPlace = dialog->dest_type > GameDef::DESTINATION_TYPE_NONE &&
                       dialog->dest_type <= GameDef::DESTINATION_TYPE_EVENT_TRIAL_TOWER;
        String label = isPlace ? String("") : T("common_dest_type_home");

        bool isPicture = dialog->text.empty();
        if (isPicture) {
            auto window = New<NoticeDialog::Builder>();
            window->mNoticeDialog = dialog;
            window->mDestLabel = label;
            co_await showNews(home, window, news, destination);
        } else {
            auto window = New<EventNoticeDialog::Builder>();
            window->mEventDialog = dialog;
            window->mDestLabel = label;
            co_await showNews(home, window, news, destination);
        }
    }
}

Callback<> destinationOf(Scene& home, const HttpRequest::Common::SSvEventNoticeDialog& event) {
    // The notice of a championship leads to the story of its result, after which only this result counts as seen.
    if (Home::EventSelect::IsChampionship(event.event_type)) {
        Versus versus = home.versus();
        versus.pvpcs_view_event_id = event.pvpcs_view_event_id;
        return unbound([versus] { versus.NextScene(Versus::Seen::ThisResult); });
    }

    bool hasStory =
        event.dest_type == GameDef::DESTINATION_TYPE_EVENT_TOWER || event.dest_type == GameDef::DESTINATION_TYPE_NPC_ARENA_EVENT;
    return home.destination(event.dest_type, event.dest_val1, {}, hasStory ? event.intro_skit : nullptr);
}

using Events = Array<Ref<HttpRequest::Common::SSvEventNoticeDialog>>;
Routine showEvents(Scene& home, Events events, int phase) {
    for (auto& event : events) {
        if (event->view_phase != phase) continue;
        auto window = New<NewEventDialog::Builder>();
        window->mEventDialog = event;
        co_await showNews(home, window, {event->notice_type, event->notice_val}, destinationOf(home, *event));
    }
}

template <int phase>
Routine ExecEventDialog(Scene& home) {
    return showEvents(home, home.GetResponseCache().event_notice_dialog_list, phase);
}
template <int phase>
Routine ExecCampaignDialog(Scene& home) {
    return showEvents(home, home.GetResponseCache().campaign_notice_dialog_list, phase);
}

template <class Builder>
Ref<Builder> rankingWindow(Scene& home) {
    auto window = New<Builder>();
    window->mEventDialog = home.GetResponseCache().group_ranking_entry_dialog;
    return window;
}

// Two windows for one piece of news: a group ranking has begun, and this is the user's group.
Routine ExecEventEverybodyPlaysEntryDialog(Scene& home) {
    auto& ranking = home.GetResponseCache().group_ranking_entry_dialog;
    News news = {ranking->notice_type, ranking->notice_val};
    if (isRefused(news)) co_return;

    co_await Answered([&](Closed closed) {
        auto entry = rankingWindow<EverybodyPlays::EntryDialog::Builder>(home);
        entry->mOnCloseClickedCb = closed;
        entry->AddScene();
    });
    co_await showNews(home, rankingWindow<EverybodyPlays::EntryDetailDialog::Builder>(home), news,
        home.destination(ranking->dest_type, ranking->dest_val1), kAtOnce);
}

// ---- Messages

// Tells the titles that the user has been awarded.
Routine ExecUserTitleGetDialog(Scene&) {
    for (auto& title : m_UserTitleList) {
        co_await seconds(kBetweenDialogs);
        co_await showMessage(T("user_title_get_dialog_context", title->name, title->info));
    }
    m_UserTitleList = nullptr;
}

// Shows what a reward service has said, and forgets it. A game that goes on by itself stops, so that the user reads it.
Routine showServiceMessage(String& info) {
    AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::AUTO_STOP);
    String text = std::exchange(info, nullptr);
    return showMessage(text);
}
Routine ExecNorrowDialog(Scene&) { return showServiceMessage(Context2::m_NorrowInfo); }
Routine ExecBreloDialog(Scene&) { return showServiceMessage(Context2::m_BreloInfo); }

Routine ExecSpecialBgExpire(Scene&) {
    co_await showMessage(T("special_backgrond_limit_dialog_text"));
    Context::SetFlag(Flag::SpecialBgExpire, kDone);
}

// ---- Screens and stories

// Waits while the next screen opens. Then the home screen ends, and this series with it.
engine::WaitFor whileLeaving() {
    return until([] { return !RORUR::Scene::Manager::NextScene(); });
}

Routine ExecNewBg(Scene&) {
    auto choose = [] { New<GlobalMenu::ClubhouseBgChange::Builder>()->ChangeScene(); };
    co_await Answered([&](Closed closed) {
        Callback<> ok = closed;
        ok += Callback<>(choose);
        Scene::QuickDialog2Btn(T("special_backgrond_add_dialog_text"), T("common_ok"), T("common_cancel"), ok, closed);
    });
    Context::SetFlag(Flag::NewBg, kDone);
    co_await whileLeaving();  // after "OK"
}

Routine ExecZMAgentSwitchDialog(Scene& home) {
    co_await Answered([&](Closed closed) {
        auto window = New<AgentAutoChange::Builder>();
        window->mOldAgentInfo = home.GetResponseCache().old_agent_info;
        window->mNewAgentInfo = home.GetResponseCache().new_agent_info;
        window->mCloseStepNext = closed;
        window->AddScene();
    });
}

Routine ExecPanelMissionClear(Scene& home) {
    auto panels = New<PanelMission::Builder>();
    panels->eventId = home.GetResponseCache().panel_mission_event_id;
    panels->ChangeScene();
    co_await whileLeaving();
}

// The story leads to the shop. What is due after it waits for the next visit.
Routine ExecLimShopSkit(Scene& home) {
    co_await home.PlayHomeDrama(home.GetResponseCache().limited_offer->skit);
    auto shop = New<CpShop::Builder>();
    shop->mShopKind = CpShop::ShopKind::Limited;
    shop->ChangeScene();
    co_await whileLeaving();
}

Routine ExecGuide(Scene& home) {
    co_await StepFlow::WaitTap(kGuideWait);
    co_await home.PlayHomeDrama(home.mGuide->skit);
    co_await home.Job(User::UserGuideViewedSetRequest::Create(home.mGuide->guide_id), {.stays = true});
    home.mGuide = nullptr;
}

// ---- The order

// Events and campaigns are told before the notices, which the server calls gacha dialogs, or after them.
constexpr int kBefore = GameDef::EVENT_NOTICE_DIALOG_PHASE_GACHA_DIALOG_BEFORE,
              kAfter = GameDef::EVENT_NOTICE_DIALOG_PHASE_GACHA_DIALOG_AFTER;

template <Flag flag>
bool isFlag(Scene&) {
    return Context::IsFlag(flag);
}
template <int phase>
bool hasEvent(Scene& home) {
    return home.GetResponseCache().event_notice_dialog_list.find([](auto& event) { return event->view_phase == phase; });
}
template <int phase>
bool hasCampaign(Scene& home) {
    return home.GetResponseCache().campaign_notice_dialog_list.find([](auto& event) { return event->view_phase == phase; });
}

// In the order in which they are shown. Whether one is due is asked only when those before it are over.
constexpr struct Event {
    bool (*isDue)(Scene& home);
    Routine (*exec)(Scene& home);
} kEvents[] = {
    {isFlag<Flag::LoginBonus>, ExecLoginBonus},
    {isFlag<Flag::Notification>, ExecNews},
    {[](Scene& home) { return IsCleard(home.GetResponseCache().mission_list, kShownMission); }, ExecMissionClear},
    {[](Scene& home) { return bool(home.GetResponseCache().group_ranking_entry_dialog); }, ExecEventEverybodyPlaysEntryDialog},
    {hasEvent<kBefore>, ExecEventDialog<kBefore>},
    {hasCampaign<kBefore>, ExecCampaignDialog<kBefore>},
    {[](Scene& home) { return !home.GetResponseCache().notice_dialog_list.empty(); }, ExecNoticeDialog},
    {hasEvent<kAfter>, ExecEventDialog<kAfter>},
    {hasCampaign<kAfter>, ExecCampaignDialog<kAfter>},
    {[](Scene&) { return !m_UserTitleList.empty(); }, ExecUserTitleGetDialog},
    {[](Scene&) { return bool(Context2::m_NorrowInfo); }, ExecNorrowDialog},
    {[](Scene&) { return bool(Context2::m_BreloInfo); }, ExecBreloDialog},
    {[](Scene& home) { return !GameMode::isMainCareer() && home.GetResponseCache().switch_agent == 1; }, ExecZMAgentSwitchDialog},
    {[](Scene& home) { return home.GetResponseCache().flag_panel_mission_clear == 1; }, ExecPanelMissionClear},
    {[](Scene& home) { return home.GetResponseCache().limited_offer && home.GetResponseCache().limited_offer->skit; },
        ExecLimShopSkit},
    {[](Scene& home) { return bool(home.mGuide); }, ExecGuide},
    {isFlag<Flag::NewBg>, ExecNewBg},
    {isFlag<Flag::SpecialBgExpire>, ExecSpecialBgExpire},
};

}  // namespace

Routine Scene::EventManager() {
    for (auto& event : kEvents)
        if (event.isDue(*this)) co_await event.exec(*this);
}

}  // namespace Palvo::Scenes::HomeTop
