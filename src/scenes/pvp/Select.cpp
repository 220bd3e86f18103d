// The hub of the matches against other users: the two championships and the arena, a tab each.
#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "engine/device/Device.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/ext/Numbers.h"
#include "model/features/Models.h"
#include "model/open/Championship.h"
#include "model/open/Pvp.h"
#include "model/open/Shop.h"
#include "scenes/championship/Sections.h"
#include "scenes/pvp/Panels.h"
#include "scenes/pvp/Refill.h"
#include "scenes/pvp/TimedScreen.h"
#include "shell/Context.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "widgets/ItemIcon.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::MatchPvP::Select {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::PvPArena;
using PALVO::Server::Define::GameDef;

// The trophies or rings that the user owns, and the way to the shop where he can exchange them.
struct ArenaShop : Component, OwnLook {
    // Four slots, enough for the four trophies of a championship. The arena fills one of them with
    // its rings. Icons and counts are separate arrays, and the same index belongs to the same
    // item.
    ELEMENT(ItemIcon[4], mResourceIcons);
    ELEMENT(Label[4], mResourceTxts);
    ELEMENT(Button, mShopBtn);

    void Dress() override;

    struct Owned {
        int item, count;
    };
    // Called anew whenever a tab with a shop is drawn, so label, items and handler change
    // together. Both FillSlots() calls take the same list; otherwise a count could stand beside
    // the wrong icon.
    void Init(const Array<Owned>& owned, const char* shopLabel, const Callback<>& onClickShop) {
        FillSlots(mResourceIcons, owned, unbound([](ItemIcon& icon, Owned& one) {
            icon.UpdateContents(
                {.mType = GameDef::PRIZE_TYPE_ITEM, .mId = one.item, .mFormatType = ItemIcon::NumFormatType::NoDisp});
        }));
        FillSlots(
            mResourceTxts, owned, unbound([](Label& count, Owned& one) { count.SetText(LocalizedNumberFormat(one.count)); }));
        mShopBtn->SetText(T(shopLabel));
        mShopBtn->onClick = onClickShop;
    }
};

// One view for all three tabs. InitTab() decides which parts are seen, and ShowArena() or
// ShowChampionship() then fills those that differ.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mTabBtn, top);
    ELEMENT(EventBanner[3], mEvents, top);  // by tab: each counts down by itself
    ELEMENT(Standing, mStanding);
    ELEMENT(BattlePoint, mBpInfoPi);
    ELEMENT(ArenaShop, mArenaShop);
    ELEMENT(Node, mChangeNoticeGo);
    ELEMENT(Label, mChangeNoticeTxt, text("trovex_entry_change_notice"), note, in(mChangeNoticeGo));
    ELEMENT(Button, mChangeBtnPi, text("trovex_entry_btn_change"), icon("exchange"), entry, body);
    ELEMENT(Button, mSupportBtnPi, icon("bullhorn"), entry, body);
    ELEMENT(Button, mWatchBtnPi, text("pvp_event_watch_btn"), icon("eye"), entry, body);
    ELEMENT(Button, mRewardBtnPi, text("trovex_top_btn_extend_reward"), icon("gift"), entry, body);
    ELEMENT(Button, mWatchTROVEXHistoryBtnPi, text("trovex_top_btn_history_site"), icon("history"), entry, body);
    ELEMENT(Button, mNextBtnPi, bottom, span(1), filled);
};

// Draws the three tabs from a single reply, mResponseCache. ShowUI() fills what is common to them
// and calls InitTab(), which turns parts on and off and hands over to ShowArena() or
// ShowChampionship(). Switching tabs needs no request, just InitTab() again. The chosen tab is
// kept in mBuilder. CheckEntry() comes after the drawing, because it may put the entry window on
// top.
class Scene : public TimedScreen<Builder, View> {
    void Load() override {
        if (mBuilder->mSkipTROVEX) return;  // nothing is shown: _OnStartScene() passes the user on
        AddJobLoadBgmNPlay(AbName::BGM::PvP);
        AddJob(PvPTopRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    // On the way to the result of a championship, the hub only leads on. It is shown when the user comes back from there.
    void _OnStartScene() override {
        if (!mBuilder->mSkipTROVEX) return Screen::_OnStartScene();
        // Cleared before the user is led on. If it stayed set, coming back would send him straight
        // to the result again, and Load() would never fetch the hub.
        mBuilder->mSkipTROVEX = false;
        auto& watch = *mBuilder->mWatchInfo;
        TROVEX::OpenSection(
            {.eventId = watch.event_id, .section = TROVEX::Final, .isExtend = watch.is_extend != 0, .opensBracket = true});
    }

    void Show() override {
        // The first tab is worked out once. When the user comes back later, he finds the tab he
        // chose himself.
        if (!mBuilder->mIsTabInited) mBuilder->mSelectTab = firstTab();
        mBuilder->mIsTabInited = true;
        ShowUI();  // the hub is seen even behind the message that leads the user home
        if (ValidateHomeFlg(mResponseCache->home_flg)) CheckEntry();
    }

    // Fetches the reply again and redraws. If ValidateHomeFlg() refuses it, the old reply stays on
    // screen and the entry isn't checked.
    Routine Reload() override {
        auto reply = co_await Job(PvPTopRequest::Create(), {.stays = true});
        if (!ValidateHomeFlg(reply->home_flg)) co_return;
        mResponseCache = reply;
        ShowUI();
        CheckEntry();
    }

    void OnBack2PreviousScene() override {
        // If the screen can't go back, the user goes home instead, so the back button leads
        // somewhere in either case.
        bool isWayBackOpen = attr->backable;
        if (isWayBackOpen) Screen::OnBack2PreviousScene();
        else Context::GoHome();
    }

    // ---- Tabs

    TabType tab() const { return mBuilder->mSelectTab; }
    bool isMain() const { return tab() == TabType::TROVEX; }
    bool isExtend() const { return tab() == TabType::Event; }  // the second championship
    // Null means the arena, or a championship that the reply doesn't contain. InitTab() relies on
    // this and treats a tab without a record as the arena.
    Ref<SSvPvPCSInfo> championshipOf(TabType tab) const {
        if (tab == TabType::TROVEX) return mResponseCache->cs_info;
        if (tab == TabType::Event) return mResponseCache->cs_extend_info;
        return nullptr;
    }

    // The server can force the arena with its flag. Otherwise the first championship with
    // section_fin_tm of 1 or more wins, TROVEX before Event: if TROVEX has 0 and Event has a later
    // time, Event opens. With neither under way, it is the arena.
    TabType firstTab() const {
        if (mResponseCache->flag_force_to_arena_tab == 1) return TabType::Arena;
        for (TabType tab : {TabType::TROVEX, TabType::Event}) {
            auto info = championshipOf(tab);
            bool isUnderWay = info && info->section_fin_tm >= 1;
            if (isUnderWay) return tab;
        }
        return TabType::Arena;
    }

    void ShowUI() {
        // The remembered tab can belong to a championship that a newer reply no longer has. This
        // must come before InitTab(), which reads the record on the main tab without a check for
        // null.
        if (!championshipOf(tab())) mBuilder->mSelectTab = TabType::Arena;
        // The order of the labels must match the values of TabType, because int(tab()) selects a
        // button here and OnClickTab() turns the index back into a tab.
        mView->mTabBtn->SetBtns({T("pvp_top_tab_trovex"), T("pvp_top_tab_event"), T("pvp_top_tab_arena")},
            bind(this, &Scene::OnClickTab), int(tab()));
        for (TabType tab : {TabType::TROVEX, TabType::Event}) {
            auto info = championshipOf(tab);
            mView->mTabBtn->SetEnable(int(tab), bool(info));
            // The banner is filled even if its tab is hidden, so that InitTab() has only to switch
            // it on.
            if (info) mView->mEvents[int(tab)]->Show(*info, RefreshCallback());
        }
        if (auto& arena = mResponseCache->arena_info) mView->mEvents[int(TabType::Arena)]->Show(*arena, RefreshCallback());
        InitTab();
    }

    void InitTab() {
        for (int i = 0; i < mView->mEvents.size(); ++i) mView->mEvents[i]->SetActive(i == int(tab()));
        auto info = championshipOf(tab());

        // The comparisons below rely on 0 being none of the sections. Then the arena shows no
        // button that belongs to one.
        int section = info ? info->section_type : 0;  // the arena has no sections
        // A first setting for the arena tab. ShowArena() hides the battle points again if the
        // reply has no arena_info.
        mView->mBpInfoPi->SetActive(!info);
        mView->mArenaShop->SetActive(!isExtend());  // the second championship has no shop

        mView->mChangeNoticeGo->SetActive(section == TROVEX::EntryPeriod);
        mView->mChangeBtnPi->SetActive(section == TROVEX::EntryPeriod);
        // isMain() has to stand first: on the arena tab info is null, and the condition must end
        // before it is read.
        mView->mSupportBtnPi->SetActive(isMain() && info->is_visible_vote_button == 1 && section != TROVEX::Playoff);
        bool isPlayoff = isMain() && section == TROVEX::Playoff;  // the second championship has none, whatever its record says
        // Final counts for both championships, Playoff just for the main one. A playoff section in
        // the record of the second one therefore shows no button.
        mView->mWatchBtnPi->SetActive(section == TROVEX::Final || isPlayoff);
        mView->mRewardBtnPi->SetActive(isExtend() && section != TROVEX::EntryPeriod);
        // Leads to the past champions. It is hidden from a user whose rank has taken him to the next section.
        mView->mWatchTROVEXHistoryBtnPi->SetActive(isMain() && info->flag_rank_pass == 0);

        if (info) ShowChampionship(info);
        else ShowArena();
    }

    void OnClickTab(int chosen) {
        // A tap on the open tab does nothing. Otherwise it would bring up the entry window again
        // for a user who has just closed it.
        if (TabType(chosen) == tab()) return;
        ChangeTab(TabType(chosen));
        CheckEntry();
    }

    // Also used by the entry window to send the user to the arena, and then no button was tapped;
    // hence SetCurrentTab(). The entry is checked by OnClickTab(), not here.
    void ChangeTab(TabType tab) {
        mBuilder->mSelectTab = tab;
        mView->mTabBtn->SetCurrentTab(int(tab));
        InitTab();
    }

    // ---- The arena

    void ShowArena() {
        mView->mNextBtnPi->SetText(T("pvp_top_tab_arena"));
        mView->mNextBtnPi->onClick = opens<Arena::Top::Builder>();
        mView->mArenaShop->Init({{ItemDef::RING_ARENA, mResponseCache->cur_pvp_ring_num}}, "arena_top_shop", [] {
            auto shop = New<Shop::Builder>();
            shop->mIsFromArena = true;
            shop->ChangeScene();
        });

        auto& arena = mResponseCache->arena_info;
        mView->mStanding->SetActive(bool(arena));
        mView->mBpInfoPi->SetActive(bool(arena));
        // Without arena_info there is no standing and there are no points to show. The button to
        // the arena and the shop are set up before this line, so they work all the same.
        if (!arena) return;
        mView->mStanding->Show(*arena);
        // ShowUI() runs after the refill and draws from the reply that is already here, without a
        // new request. The lambda holds arena itself, so the record lives as long as the handler.
        Callback<> recover = bind(this, [this, arena] { RecoverBp(*this, arena, bind(this, &Scene::ShowUI)); });
        mView->mBpInfoPi->Show(*arena, recover, RefreshCallback());
    }

    // ---- The championships

    void ShowChampionship(const Ref<SSvPvPCSInfo>& info) {
        // The trophy counts belong to the user and are the same on both championship tabs. They
        // come from the whole reply, while the rest comes from info.
        auto& top = *mResponseCache;
        mView->mStanding->SetActive(true);
        mView->mStanding->Show(*info);
        mView->mArenaShop->Init(
            {{ItemDef::TROPHY_PLATINUM, top.cur_trophy_platinum_num}, {ItemDef::TROPHY_GOLD, top.cur_trophy_gold_num},
                {ItemDef::TROPHY_SILVER, top.cur_trophy_silver_num}, {ItemDef::TROPHY_BRONZE, top.cur_trophy_bronze_num}},
            "trovex_top_btn_shop", unbound([info] { TROVEX::OpenShop(info->event_id); }));

        // This button and the ones below are shared by the tabs, so their texts and handlers are
        // set anew with the record of the tab that opens. A handler left over from the other tab
        // would act on the wrong event.
        mView->mNextBtnPi->SetText(info->cs_name_short);
        mView->mNextBtnPi->onClick = bind(this, [this, info] { OnClickTROVEX(info); });
        mView->mChangeBtnPi->onClick = bind(this, &Scene::TrovexEntryCallback);

        mView->mSupportBtnPi->SetText(info->str_vote_button);
        mView->mSupportBtnPi->onClick = bind(this, [this, info] { OnClickSupport(info->event_id); });
        mView->mWatchBtnPi->onClick = bind(this, [this, info] { TROVEX::ChooseToWatch(*this, info->event_id, isExtend()); });
        mView->mRewardBtnPi->onClick = bind(this, [this, info] { OnClickReward(*info); });
        mView->mWatchTROVEXHistoryBtnPi->onClick = [] { engine::openUrl(Palvo::Base::ConstUrl::s_TROVEX_HISTORY_URL); };
    }

    // Asks a user who hasn't entered the championship yet to choose his division.
    void CheckEntry() {
        // First the user shall see how the last vote for a team has ended. mSupportBtnPi leads there.
        if (isMain() && mResponseCache->flag_view_vote_result == 1) return;

        auto info = championshipOf(tab());
        // Asks only during the entry period and only if no division is chosen yet. On the arena
        // tab info is null and nothing happens.
        if (info && info->section_type == TROVEX::EntryPeriod && !HasDivision(*info)) TrovexEntryCallback();
    }

    // Opens the window in which the user enters a championship: there he chooses his division.
    void TrovexEntryCallback() {
        auto entry = New<TROVEX::Entry::DivisionSelectDialog::Builder>();
        entry->mIsTrovexExtend = isExtend();
        entry->mTrovexInfo = championshipOf(tab());
        // The entry window can send the user to the arena instead. The open window is dissolved
        // first, then the tab below it changes.
        entry->mChangeTabCb = bind(this, [this] {
            DaskExtensions::DissolveScreen();
            ChangeTab(TabType::Arena);
        });
        // Reload() fetches the record anew and ends in CheckEntry(). Once the new record has a
        // division, the window isn't opened a second time.
        entry->mRefreshCb = bind(this, [this] { Reload(); });
        entry->AddScene();
    }

    // Outside the entry period the button opens the running section. Within it, a user without a
    // division gets the entry window, and one who has entered sees the result of his entry.
    void OnClickTROVEX(const Ref<SSvPvPCSInfo>& info) {
        if (info->section_type != TROVEX::EntryPeriod)
            return TROVEX::OpenSection({.eventId = info->event_id, .section = info->section_type, .isExtend = isExtend()});
        if (!HasDivision(*info)) return TrovexEntryCallback();
        auto entered = New<TROVEX::Entry::ResultDialog::Builder>();
        entered->mTrovexInfo = info;
        entered->AddScene();
    }

    // With the flag at 1, the outcome of the last vote comes first; with another value the support
    // page opens directly. CheckEntry() holds back its window on the same flag, so that it doesn't
    // cover the way here.
    void OnClickSupport(int eventId) {
        if (mResponseCache->flag_view_vote_result != 1) return TROVEX::SupportTopOf(eventId)->ChangeScene();
        auto story = New<TROVEX::Support::ResultDrama::Builder>();
        story->mEventId = eventId;
        story->ChangeScene();
    }

    void OnClickReward(const SSvPvPCSInfo& info) {
        auto request = TROVEX::AskForTop(info.section_type, info.event_id);
        if (!request) return;  // this section has no page with rewards

        // Event id and grade are copied into the handler. info is a plain reference, and the
        // record behind it may be replaced by a reload before the reply arrives.
        AddIndependentJob(request, [eventId = info.event_id, grade = TROVEX::GradeOf(info.section_type)](auto top) {
            using namespace TROVEX::OverallInfo;
            auto rewards = New<TROVEX::OverallInfo::Builder>();
            rewards->mModel = New<TROVEXModel>(top);
            rewards->mType = grade;
            rewards->mEventId = eventId;
            rewards->mIsTrovexExtend = true;  // only the second championship has the button for this
            // Set for all three stages, so the page opens on the rewards whichever stage it shows
            // first.
            rewards->mInitTabPre = rewards->mInitTabLast = rewards->mInitTabFinal = Tab::Reward;
            rewards->ChangeScene();
        });
    }

    Ref<PvPTopResponse> mResponseCache;
};

// ---- Looks

void ArenaShop::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = kGap, .y = kGap}, 6, kLeft);
    for (int i = 0; i < mResourceIcons.size(); ++i) {
        Node& resource = row(box(node()), {}, 4, kLeft);
        put(resource, mResourceIcons[i], mResourceTxts[i]);
        // The four slots get the same values, width 0 and growth 1, so a long count doesn't claim
        // more of the row than a short one.
        room(resource, {.width = 0, .growX = 1});
        sized(mResourceIcons[i], 56, 56);
        say(mResourceTxts[i], 26, kWhite, kLeft);
        // The height equals that of the icon, 56, which keeps number and icon on one line.
        room(*mResourceTxts[i].node(), {.width = 0, .height = 56, .minWidth = 30, .growX = 1});
    }

    // The shop button gets a box of its own after the slots and thus stands at the end of the row.
    // Its size is fixed, while the slots share the space that is left.
    Node& shop = row(box(node()));
    put(shop, mShopBtn);
    sized(mShopBtn, 170, 68);
}

SCREEN("Prefabs/MatchPvP/pvp_top", .leadsHome = true)

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::Select
