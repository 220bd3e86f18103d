// The events that are open now, and the arenas of the day.
#include "api/Common.h"
#include "api/GameDef.h"
#include "engine/ui/Kit.h"
#include "framework/ab/Manager.h"
#include "model/open/Home.h"
#include "scenes/home/EventMenu.h"
#include "shell/StaminaRecovery.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Postit.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::Home::EventSelect {
namespace {

using namespace HttpRequest::Common;
using PALVO::Server::Define::GameDef;

// The server gives the tag of an open event one of these colours. The tag of one that has ended, or is yet to come, is grey.
constexpr std::pair<int, Color> kOpenTags[] = {
    {GameDef::EVENT_MENU_TOPIC_COLOR_RED, Color::hex(0xDF2626)},
    {GameDef::EVENT_MENU_TOPIC_COLOR_GREEN, Color::hex(0x008E32)},
    {GameDef::EVENT_MENU_TOPIC_COLOR_BLUE, Color::hex(0x375DCD)},
};
constexpr Color kClosedTag = Color::hex(0x828282);
constexpr Color kOpenBanner = {1, 1, 1, 1};          // leaves the picture as it is
constexpr Color kClosedBanner = {.6f, .6f, .6f, 1};  // darkens the picture

// One row of the list. Rows are reused for other events, so Fill has to set every part again,
// including what an event lacks.
struct EventCell : Component, OwnLook {
    ELEMENT(Shared::Banner, mBannerImg, banner);
    ELEMENT(Tag, mTopicText);
    ELEMENT(Label, mTermText);
    ELEMENT(Image, mClock, icon("clock-o"));
    ELEMENT(Shared::CountDownTimer, mTermEndTsText);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mRadio2Btn, top);
    ELEMENT(List<EventCell>, mEventList, text("event_select_no_event"), icon("calendar"));
};

// Whatever is not a daily arena counts as Main, so an event of an unknown view type is still
// listed, and none stands in both tabs.
TabType tabOf(const Ref<SSvEventMenu>& event) {
    return event->view_type == GameDef::EVENT_MENU_VIEW_TYPE_NPC_ARENA_DAILY ? TabType::Daily : TabType::Main;
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventCommonMenuRequest::Create(), [this](auto reply) {
            mResponseCache = reply;
            // The names of the banners come with the reply, so their jobs can be added only from
            // here.
            for (auto& event : reply->battle_event_menu_list) AddJob(event->banner_img + ".png");
        });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        bool hasNoTab = mBuilder->mInitTab == TabType::Num;  // neither the opener nor the user has chosen one
        // The tab has to be settled before the buttons and the list, which both read it. With no
        // main event and two daily ones it is Daily. With no event at all it is Daily too, and the
        // list is empty.
        if (hasNoTab) mBuilder->mInitTab = EventsOf(TabType::Main).empty() ? TabType::Daily : TabType::Main;
        // The labels must stand in the order of the values of TabType: the number of the chosen
        // tab picks the button, and the index of a tapped button is cast back to a TabType.
        mView->mRadio2Btn->SetBtns({T("event_select_tab_main"), T("event_select_tab_daily")},
            bind(this, [this](int tab) { OnClickTab(TabType(tab)); }), int(mBuilder->mInitTab));
        UpdateList();
        mView->mEventList->Keep(mBuilder->mScrollSnapshot);
    }

    void OnStartControl() override {
        Screen::OnStartControl();
        if (!mResponseCache) return;  // it could not be loaded, and home comes next
        // The callback holds the offer itself and not the scene, so it needs nothing of this
        // screen when it runs.
        Header::instance().SetRecovery(
            unbound([offer = mResponseCache->sche_en_recovery_info] { Shared::RecoverStamina(offer); }));
    }

    // Needs the reply, which is not checked here: call it only after loading has succeeded.
    Array<Ref<SSvEventMenu>> EventsOf(TabType tab) const {
        return mResponseCache->battle_event_menu_list.where([tab](auto& event) { return tabOf(event) == tab; });
    }

    void OnClickTab(TabType tab) {
        // The choice is kept in the builder, where Show looks for it, so a later Show with the
        // same builder does not choose again.
        mBuilder->mInitTab = tab;
        UpdateList();
    }

    void UpdateList() { mView->mEventList.Show(EventsOf(mBuilder->mInitTab), bind(this, &Scene::Fill)); }

    void Fill(EventCell& cell, SSvEventMenu& event) {
        auto* tag = std::ranges::find(kOpenTags, event.topic_type, &std::pair<int, Color>::first);
        // A topic that is not in the table makes the row closed in three ways: a grey tag, a
        // darkened banner and no reaction to a tap. The tag may be read only if it was found.
        bool isOpen = tag != std::end(kOpenTags);
        cell.mTopicText->SetText(event.topic_text);
        cell.mTopicText->SetPlate(isOpen ? tag->second : kClosedTag);
        cell.mTermText->SetText(event.info_text);

        // The row may still count down for another event. One without an end keeps the text that is set here.
        cell.mTermEndTsText->AbortCountDown();
        cell.mTermEndTsText->SetText(event.term_text);
        constexpr int kNoTimeLeft = 0;
        String atTheEnd = TimeSpanExtentions::ToDisplayFormat(kNoTimeLeft, TimeSpanExtentions::HHMMSS_LIMITED_SHOP);
        const String timeAlone;  // no words stand around it
        cell.mTermEndTsText->StartTimer(int64_t(event.term_end_ts), timeAlone, atTheEnd);
        // An end of 0 means that there is none, and then no clock stands beside the text.
        cell.mClock->SetActive(event.term_end_ts > 0);

        LoadAsync(*cell.mBannerImg, event.banner_img + ".png");
        cell.mBannerImg->SetTint(isOpen ? kOpenBanner : kClosedBanner);
        // A closed row gets an empty callback, or it would still open the event that it showed
        // before. The callback of an open row holds its own reference to the event, so it does not
        // depend on what the row shows later.
        EventListener::Get(cell.node()).mOnClick =
            isOpen ? bind(this, [this, tapped = Ref<SSvEventMenu>(&event)] { OnTap(tapped); }) : Callback<>();
    }

    void OnTap(const Ref<SSvEventMenu>& event) {
        auto& reply = *mResponseCache;
        // The id of the championship is left out, since OnClickEvent takes it from the event. The
        // division flag comes from the builder, where the home screen has put it, and only the
        // value 1 means that an update is due.
        OnClickEvent(event, {
                                .isDivisionDue = mBuilder->mDivisionResultFlg == 1,
                                .mWatchInfo = reply.pvpcs_result_watch_info,
                                .mTitle = reply.pvpcs_result_dialog_title,
                                .mMessage = reply.pvpcs_result_dialog_msg,
                            });
    }

    // Null until the reply has come, and still null if loading fails.
    Ref<EventCommonMenuResponse> mResponseCache;
};

// ---- Looks

void EventCell::Dress() {
    using namespace engine::kit;
    column(card(node()), {.x = 8, .y = 8}, 6);
    room(*mBannerImg.node(), {.width = 0, .growX = 1});
    Node& line = row(box(node()), {.x = 6});
    put(line, mTopicText, mTermText, mClock, mTermEndTsText);
    room(line, {.width = 0, .height = 40, .growX = 1});
    mTopicText->SetStyle(text(22, kWhite, kCenter, kBold));
    say(mTermText, 22, kInk, kLeft);
    // Of the parts beside the tag, only this text grows. It takes the width that the others leave,
    // but asks for at least 60.
    room(*mTermText.node(), {.width = 0, .height = 40, .minWidth = 60, .growX = 1});
    say(mTermEndTsText, 22, kFaint, kRight);
    room(*mTermEndTsText.node(), {.height = 40, .growX = 0});
    sized(mClock, 26, 26);
    mClock->SetShape({.icon = "clock-o", .iconShare = .95f, .iconColor = kFaint});
    mClock->SetColor(kNothing);
}

SCREEN("Prefabs/EventMatch/event_top_portal", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::Home::EventSelect
