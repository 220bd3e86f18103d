// All scouts, boxes and exchanges, by what they cost.
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Tutorial.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/ext/Numbers.h"
#include "model/ext/Records.h"
#include "model/features/GachaModel.h"
#include "model/open/HumanResource.h"
#include "scenes/gacha/DetailWidgets.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/Tutorial.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/Sound.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GachaHome {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;
namespace Lesson = Base::Tutorial::Manager;

// One entry of the list: a gacha, an exchange or a banner.
struct DataObj {
    GachaRef mGachaContents;
    Ref<SSvGachaExchange> mExchangeContents;
    Ref<SSvScoutBannerInfo> mScoutBanner;
    bool mIsOfHeadcoaches = false;
};

// A row of the list. The band is a strip with a few words over the picture.
struct MixBanner : Component, OwnLook {
    ELEMENT(Gacha::Detail::TitledBanner, mBanner);
    ELEMENT(Tag, mBandTxt);
    ELEMENT(Tag, mTicketTxt);
    ELEMENT(Shared::TicketSmallIcon, mSmallTicketIcon);
    ELEMENT(Button, mBoxCounterBtn, say(""));  // how many prizes are left in a box; a tap lists them
    ELEMENT(BadgeObj, mBadge);
    ELEMENT(Node, mLockCover);
    ELEMENT(Label, mLockTxt, text("gacha_assist_manager_unlock"));

    void Dress() override;

    void SetBand(int type, const String& text) {
        mBandTxt->SetActive(type != GameDef::GACHA_BAND_TYPE_NONE);
        mBandTxt->SetText(text);
        mBandTxt->SetPlate(type == GameDef::GACHA_BAND_TYPE_NORMAL ? palette::kTrough : palette::kGold);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mTabs, top);
    ELEMENT(List<MixBanner>, mList, text("gacha_home_none"), icon("user-plus"));
    ELEMENT(Label, mWarningTxt, text("gacha_warning_text"), note);
};

// Only gachas of managers are locked at first. An entry without a gacha never is.
bool isLocked(const GachaRef& gacha) {
    return IsHeadcoachGacha(gacha) && !Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT).empty();
}

// Boxes, then exchanges, then all others.
Array<DataObj> CreateDataObj(const Array<GachaRef>& gachas, const Array<Ref<SSvGachaExchange>>& exchanges = {}) {
    Array<DataObj> entries(0);
    for (auto& gacha : gachas)
        if (gacha->is_box == 1) entries.add({gacha});
    for (auto& exchange : exchanges) entries.add({.mExchangeContents = exchange});
    for (auto& gacha : gachas)
        if (gacha->is_box != 1) entries.add({gacha});
    return entries;
}

class Scene : public Screen<Builder, View> {
    // What the tutorial offers is asked for only once, however often the user comes here.
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        if (!Lesson::IsTutorial()) AddJob(GachaRequest::Create(), [this](auto reply) { Take(reply); });
        else if (GachaModel::tutorialOffer) Take(GachaModel::tutorialOffer);
        else AddJob(Tutorial::TutorialV3GachaRequest::Create(), [this](auto reply) { TakeTutorialOffer(reply); });
    }

    void TakeTutorialOffer(const Ref<wire::Record>& reply) {
        GachaModel::tutorialOffer = reply;
        Take(reply);
    }

    void Take(const Ref<wire::Record>& reply) {
        mModel = New<GachaModel>(reply);  // also takes over money and badges, whichever page opens
        if (mBuilder->mRedirectScene == RedirectScene::ScoutList) return New<ScoutSelection::Builder>()->ChangeSceneNoReturn();
        if (mBuilder->mRedirectScene == RedirectScene::ManagerList)
            return New<ManagerContract20::Builder>()->ChangeSceneNoReturn();
        for (auto& gachas : {mModel->Data->gacha_list, mModel->Data->ticket_gacha_list})
            for (auto& gacha : gachas) AddJob(AbName::HumanResource::GachaBanner(gacha->gacha_top_banner_name));
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !Lesson::IsTutorial(); }

    // The header has no back button here, but the phone's back key leads home.
    bool OnPhysicalBackKeyPressed(BackKeyType type) override {
        if (type == Disable) return false;
        Context::GoHome();
        return true;
    }

    void Show() override {
        // Take() has opened another page in place of this one.
        if (mBuilder->mRedirectScene != RedirectScene::None) return mView->SetActive(false);

        TabIndex tab = mBuilder->mLastSelectedTabIndex;
        if (tab == TabIndex::NON) tab = mBuilder->mInitTabIndex;
        if (tab == TabIndex::NON) tab = TabIndex::PREMIER;
        auto& tabs = *mView->mTabs;
        tabs.SetBtns(
            {T("gacha_tab_rarity"), T("gacha_tab_ticket"), T("gacha_tab_scout")}, bind(this, &Scene::SelectTab), int(tab));
        tabs.Badge(int(TabIndex::PREMIER)).SetKey(GameDef::MENU_BADGE_TYPE_HR_GACHA);
        tabs.Badge(int(TabIndex::TICKET)).SetKey(GameDef::MENU_BADGE_TYPE_HR_GACHA_TICKET);
        tabs.Badge(int(TabIndex::MONEY)).SetAttention({kScoutBadge, kHeadcoachBadge});  // marked if either has news
        SelectTab(int(tab));

        mView->mList->Keep(mBuilder->mTopScrollPosSnapshot);
        if (mBuilder->mBoxLineupBuilder) mBuilder->mBoxLineupBuilder->AddScene();  // it was open when the user left this page

        if (!Lesson::IsTutorial()) return;
        mView->mList->scroll()->SetEnabled(false);  // so the first banner stays where TutorialFlow() points
        bool isBeforeFirstDraw = Lesson::CurrentStep() == 0;
        if (isBeforeFirstDraw) TutorialFlow();
    }

    void SelectTab(int index) {
        auto& data = *mModel->Data;
        mBuilder->mLastSelectedTabIndex = TabIndex(index);
        Array<DataObj> entries(0);
        if (TabIndex(index) == TabIndex::PREMIER) entries = CreateDataObj(data.gacha_list);
        else if (TabIndex(index) == TabIndex::TICKET) entries = CreateDataObj(data.ticket_gacha_list, data.ticket_exchange_list);
        else if (data.banner_player || data.banner_headcoach)
            entries = {{.mScoutBanner = data.banner_player}, {.mScoutBanner = data.banner_headcoach, .mIsOfHeadcoaches = true}};
        mView->mList.Show(entries, bind(this, &Scene::Fill));
    }

    // ---- Banners

    void Fill(MixBanner& cell, DataObj& entry) {
        for (Node* part :
            {cell.mBandTxt.node(), cell.mTicketTxt.node(), cell.mSmallTicketIcon.node(), cell.mBoxCounterBtn.node()})
            part->SetActive(false);

        cell.mLockCover->SetActive(isLocked(entry.mGachaContents));
        cell.mBadge->SetKey(GameDef::MENU_BADGE_TYPE_NONE);  // only the scouts for money have one, which is set below

        Callback<> tap = bind(this, [this, entry] { BtnBanner(entry); });
        if (auto& gacha = entry.mGachaContents) {
            cell.mBanner->Set(gacha->gacha_top_banner_name, gacha->name, gacha->term_message, tap);
            cell.SetBand(gacha->gacha_band_type, gacha->gacha_band_text);
            if (Gacha::Detail::IsTicketGacha(gacha)) FillTicketGacha(cell, gacha);
        } else if (auto& exchange = entry.mExchangeContents) {
            cell.mBanner->Set(pictureOf(exchange->banner), exchange->name, exchange->term_message, tap);
            cell.SetBand(exchange->gacha_band_type, exchange->gacha_band_text);
            SetTickets(cell, LocalizedNumberFormat(exchange->ticket ? exchange->ticket->num : 0));
            if (exchange->ticket) cell.mSmallTicketIcon->SetInfo(exchange->ticket->id);
        } else {
            // Without a banner from the server, the entry has only its name.
            auto scout = entry.mScoutBanner ? entry.mScoutBanner : New<SSvScoutBannerInfo>();
            String name = T(entry.mIsOfHeadcoaches ? "gacha_home_headcoaches" : "gacha_home_players");
            cell.mBanner->Set(pictureOf(scout->scout_banner), name, scout->scout_message, tap);
            cell.mBadge->SetKey(entry.mIsOfHeadcoaches ? kHeadcoachBadge : kScoutBadge);
        }
    }

    static String pictureOf(const Ref<SSvBanner>& banner) { return banner ? banner->image + ".png" : String(); }

    static void SetTickets(MixBanner& cell, const String& amount) {
        cell.mTicketTxt->SetText(T("gacha_ticket_text") + "  " + amount);
        cell.mTicketTxt->SetActive(true);
    }

    void FillTicketGacha(MixBanner& cell, const GachaRef& gacha) {
        auto& button = *gacha->button_list[0];
        String held = LocalizedNumberFormat(Gacha::HeldCount(button.point_id, mModel->Data->item_list));
        auto& boxInfo = gacha->box_info;  // only boxes have one
        bool isBox = bool(boxInfo);
        SetTickets(cell, Gacha::AmountText(button.point_type, isBox, IsHeadcoachGacha(gacha), held));
        if (!isBox) return;
        cell.mBoxCounterBtn->SetActive(true);
        cell.mBoxCounterBtn->SetText(Format::text("{0}/ {1}", boxInfo->remain_item, boxInfo->max_item));
        cell.mBoxCounterBtn->onClick = bind(this, [this, id = button.gacha_id] { OpenBoxGachaLineup(id); });
    }

    void BtnBanner(const DataObj& entry) {
        if (isLocked(entry.mGachaContents)) return QuickDialog(T("gacha_assist_manager_unlock_dialog"));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
        if (entry.mGachaContents) OpenGacha(entry.mGachaContents);
        else if (entry.mExchangeContents) OpenExchange(*entry.mExchangeContents);
        else if (entry.mIsOfHeadcoaches) New<ManagerContract20::Builder>()->ChangeScene();
        else New<ScoutSelection::Builder>()->ChangeScene();
    }

    void OpenGacha(const GachaRef& gacha) {
        if (gacha->is_box == 1) {
            auto box = New<BoxTop::Builder>();
            box->mGachaData = gacha;
            box->mItemList = mModel->Data->item_list;
            box->mUniformSettingGroup = mModel->mUniformSettingGroup;
            return box->ChangeScene();
        }

        bool isOfManagers = IsHeadcoachGacha(gacha);
        Ref<Gacha::Detail::Builder> detail;
        if (!isOfManagers && gacha->disp_player_list) detail = New<Gacha::Detail::PlayerBuilder>();
        else if (isOfManagers || gacha->disp_headcoach_list) detail = New<Gacha::Detail::ManagerBuilder>();
        else return;  // it has nobody to show
        detail->mGacha = gacha;
        detail->mModel = mModel;
        detail->ChangeScene();
    }

    static void OpenExchange(const SSvGachaExchange& exchange) {
        enum { Players = 1, Managers };
        if (exchange.type == Players) {
            auto list = New<Gacha::TicketExchange::Builder>();
            list->mTicketId = exchange.exchange_id;  // a TicketId names an exchange
            list->ChangeScene();
        } else if (exchange.type == Managers) {
            auto list = New<Gacha::TicketExchangeManager::Builder>();
            list->mExchangeId = exchange.exchange_id;
            list->ChangeScene();
        }
    }

    Routine OpenBoxGachaLineup(int gachaId) {
        auto reply = co_await Job(GachaBoxLineupRequest::Create(gachaId));
        auto lineup = New<BoxGacha::Lineup::Builder>();
        mBuilder->mBoxLineupBuilder = lineup;
        lineup->mLineupList = reply->lineup_list;
        lineup->mNote = reply->note;
        if (auto gacha = mModel->GetBoxGacha(gachaId)) lineup->mSSvBanner = gacha->banner;
        // Once the user has closed the line-up, this page no longer opens it again. The callback has only a plain pointer to our
        // builder, which keeps the line-up's: with a Ref, the two would keep each other for ever.
        Builder* ours = mBuilder.get();
        lineup->mOnClearCache = bind(ours, [ours] { ours->mBoxLineupBuilder = nullptr; });
        lineup->AddScene();
    }

    Routine TutorialFlow() {
        constexpr int kStoryNumber = 9;
        co_await StepFlow::WaitTap(Gacha::kTutorialTapWait);
        co_await TellStory(Lesson::GetSkit(kStoryNumber));
        if (auto* first = mView->mList.row(0)) co_await Gacha::LeadTo(first->mBanner.node(), &first->mBanner->onClick());
    }

    static constexpr int kScoutBadge = GameDef::MENU_BADGE_TYPE_HR_SCOUT, kHeadcoachBadge = GameDef::MENU_BADGE_TYPE_HR_HEADCOACH;
    Ref<GachaModel> mModel;
};

// ---- Looks

void MixBanner::Dress() {
    using namespace engine::kit;
    constexpr Vec2 kUpperLeft = {0, 1}, kLowerLeft = {0, 0}, kUpperRight = {1, 1}, kLowerRight = {1, 0};
    constexpr float kAsWideAsItsText = 0;
    constexpr float kHeight = 200;  // leaves a part of the fifth banner in sight, so that the user sees that the list goes on
    room(node(), {.width = 686, .height = kHeight, .minHeight = kHeight, .growX = 1});
    mBanner.node()->Fill();
    mBanner->mBannerImg->CutToPlace();
    dock(*mBandTxt.node(), kUpperLeft, {20, -10}, {kAsWideAsItsText, 36});

    Node& tickets = row(box(node()), {}, 6, kLeft);
    dock(tickets, kLowerLeft, {20, 8}, {400, 36});
    put(tickets, mTicketTxt, mSmallTicketIcon);
    sized(mSmallTicketIcon, 36, 36);
    say(mBandTxt, 22, kInk);
    say(mTicketTxt, 22);

    dock(*mBoxCounterBtn.node(), kLowerRight, {-10, 10}, {170, 56});
    dock(*mBadge.node(), kUpperRight, {-6, -6});

    mLockCover.node()->Fill();
    put(plate(row(*mLockCover.node()), faded(kNavy, .85f)), mLockTxt);
    say(mLockTxt, 28);
}

SCREEN("Prefabs/HumanResources/gacha_selection_v20", .tab = Header::Scout, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::GachaHome
