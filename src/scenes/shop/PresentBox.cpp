// What the server holds for the user, and what he has received of it.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "common/Time.h"
#include "model/ApplyReply.h"
#include "model/ClWearData.h"
#include "model/ext/Countdown.h"
#include "model/ext/Records.h"
#include "model/open/Gacha.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "widgets/MultiIcon.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::PresentBox {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Home;
using namespace RORUR::Common::Time;
using Presents = Array<Ref<SSvPresent>>;
using Coaches = Array<Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>>;

constexpr int kCoachesAtOnce = 10;
constexpr struct {
    const char *label, *notice, *nothing;
    int serverTab;  // its number in the main career; PresentTabToSend() gives that in the current one
    int badge;
} kTabs[] = {
    {"present_box_tab_item", "present_box_over200_item_notice", "present_box_no_item_notice", GameDef::PRESENT_TAB_TYPE_OTHER,
        GameDef::MENU_BADGE_TYPE_HOME_PRESENT_ITEM},
    {"present_box_tab_player", "present_box_over200_player_notice", "present_box_no_player_notice",
        GameDef::PRESENT_TAB_TYPE_GACHA_PLAYER, GameDef::MENU_BADGE_TYPE_HOME_PRESENT_PLAYER},
    // The history has a call of its own, and no badge.
    {"present_box_tab_history", "present_box_history_notice", "present_box_no_history_notice", 0, 0},
};

String dateOf(double seconds) { return UnixTime::ConvertDateTime(int64_t(seconds * 1000)).text("yyyy/MM/dd"); }

struct Cell : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mExplanationTxt);
    ELEMENT(Label, mTimeLimitTxt);
    ELEMENT(Button, mAcceptBtnPi, text("present_box_accept_btn"), filled);
    ELEMENT(Node, mHistoryRoot);
    ELEMENT(Fact, mObtained);
    ELEMENT(Fact, mAccepted);

    void Dress() override;

    void Setup(SSvPresent& present, const Ref<SSvTeamEditDispUniform>& uniform) {
        mPresent = &present;
        bool isAccepted = ExtIsAccepted(mPresent);
        mIcon->SetUp({.mPrize = present.prize,
            .mPlayer = present.player,
            .mWearData = present.wear.empty() ? nullptr : New<ClWearData>(present.wear),
            .mUniform = uniform});
        mTitleTxt->SetText(present.msg_prize);
        mExplanationTxt->SetText(present.msg_cause);
        mAcceptBtnPi->SetActive(!isAccepted);
        mTimeLimitTxt->SetActive(!isAccepted);
        mHistoryRoot->SetActive(isAccepted);
        mObtained->Set(T("present_box_obtained_date"), dateOf(present.create_ts));
        mAccepted->Set(T("present_box_received_date"), dateOf(present.limit_ts));  // no limit here, but the day when he took it
        OnFrame();
    }

    void OnFrame() override {
        if (!mPresent) return;
        CountdownText left{T("present_box_no_deadline")};
        if (mPresent->limit_ts && !ExtIsAccepted(mPresent))
            left = TimeSpan2Countdown("present_box_available_time", ExtGetRemainingTime(mPresent));
        mTimeLimitTxt->SetText(T("present_box_available_title") + left.text);
        mTimeLimitTxt->SetColor(mPresent->limit_ts ? palette::kWarning : palette::kFaint);
        mAcceptBtnPi->SetInteractable(!left.isOver);
        node().GetComponent<GroupAlpha>()->SetAlpha(left.isOver ? .5f : 1);
    }

    Ref<SSvPresent> mPresent;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("present_box_title"));
    ELEMENT(Shared::RadioBtn, mRadioBtnPi, top);
    ELEMENT(Label, m200ItemLimitTxt, note, top);
    ELEMENT(List<Cell>, mScrollRect, icon("gift"));
    ELEMENT(Button, mAcceptAllBtnPi, text("present_box_accept_all_btn"), filled);

    // No tab can be tapped while a row slides away: until then, the list can't take other rows.
    void OnFrame() override { mRadioBtnPi->node().GetOrAddComponent<GroupAlpha>()->SetBlocksRays(!mScrollRect->busy()); }
};

class Scene : public Screen<Builder, View> {
    ListType tab() const { return mBuilder->mInitTabType; }
    Ref<PresentListResponse>& cacheOf(ListType type) const {
        return type == ListType::Player ? mBuilder->mPlayerRespCache : mBuilder->mItemRespCache;
    }

    void Load() override {
        // Presents show the device's local time. This is a setting of the whole game: from now on, all dates do.
        UnixTime::defaultLocale = TimeLocale::Local;
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());

        // Every tab needs the reply with the items, which has the kit that the players wear.
        if (!mBuilder->mItemRespCache) RequestList(ListType::Item);
        if (tab() != ListType::Item) RequestTab();
    }

    // False when what the tab shows is there already.
    bool RequestTab() {
        if (tab() == ListType::History) {
            if (mBuilder->mLogRespCache) return false;
            AddJob(ByMode<PresentRecvLogListRequest>::Create(), [this](auto reply) {
                mBuilder->mLogRespCache = reply;
                ShowTab();
            });
            return true;
        }

        bool isDirty = tab() == ListType::Player && mBuilder->mIsPlayerRespDirty;
        if (isDirty) mBuilder->mIsPlayerRespDirty = false;
        if (cacheOf(tab()) && !isDirty) return false;
        RequestList(tab());
        return true;
    }

    void RequestList(ListType type) {
        AddJob(ByMode<PresentListRequest>::Create({
                   .tab = PresentTabToSend(kTabs[int(type)].serverTab),
                   .filter = GameDef::PRESENT_VIEW_OTHERTAB_FILTER_ALL,
                   .sort = GameDef::PRESENT_VIEW_OTHERTAB_SORT_ADD_TS,
               }),
            [this, type](auto reply) {
                ApplyReply(*reply);
                cacheOf(type) = reply;
                ShowTab();
            });
    }

    void Show() override {
        Array<String> labels(0);
        for (auto& one : kTabs) labels.add(T(one.label));
        mView->mRadioBtnPi->SetBtns(labels, bind(this, &Scene::OnTabClick), int(tab()));
        mView->mAcceptAllBtnPi->onClick = bind(this, &Scene::OnAcceptAllBtnClick);
        UpdateList();
    }

    void OnTabClick(int index) {
        mBuilder->mInitTabType = ListType(index);
        mBuilder->mScrollPosSnapshot = New<ListPlace>();
        if (!RequestTab()) UpdateList();
    }

    void ShowTab() {
        if (!mView) return;  // the screen isn't open yet, and Show() will fill the list
        DaskExtensions::DissolveScreen();
        UpdateList();
    }

    Presents RowsOfTab() const {
        if (tab() == ListType::History) return mBuilder->mLogRespCache->history_list.where(ExtIsAccepted);

        // The tab of players has only people on it; that of items has whatever the server puts there.
        return cacheOf(tab())->present_list.where([this](auto& present) {
            return !ExtIsAccepted(present) && (tab() == ListType::Item || ExtIsPlayer(present) || ExtIsManger(present));
        });
    }

    void UpdateList() {
        mRows = RowsOfTab();
        mView->m200ItemLimitTxt->SetText(T(kTabs[int(tab())].notice));
        mView->mScrollRect.Show(mRows, bind(this, &Scene::Fill));
        mView->mScrollRect->Keep(mBuilder->mScrollPosSnapshot);
        mView->mScrollRect->SetEmptyText(T(kTabs[int(tab())].nothing));
        mView->mAcceptAllBtnPi->SetActive(tab() != ListType::History);
        mView->mAcceptAllBtnPi->SetInteractable(!mRows.empty());
        UpdateBadge();
    }

    void UpdateBadge() {
        constexpr int kTabsWithBadge = int(ListType::History);
        for (int i = 0; i < kTabsWithBadge; ++i) mView->mRadioBtnPi->Badge(i).SetKey(kTabs[i].badge);
    }

    void Fill(Cell& cell, SSvPresent& present) {
        cell.Setup(present, mBuilder->mItemRespCache->uniform);
        cell.mAcceptBtnPi->onClick = bind(this, [this, id = present.uniq_id] { OnAcceptBtnClick(id); });
    }

    // ---- Receiving

    void OnAcceptBtnClick(int64_t id) {
        auto& list = *cacheOf(tab());
        AddIndependentJob(
            ByMode<PresentRecvRequest>::Create(
                {.tab = PresentTabToSend(list.tab), .filter = list.filter, .sort = list.sort, .desc = list.desc, .uniq_id = id}),
            [this](auto reply) { Take(*reply); });
    }

    void OnAcceptAllBtnClick() {
        auto& list = *cacheOf(tab());
        AddIndependentJob(ByMode<Home::PresentRecvAllRequest>::Create(
                              {.tab = PresentTabToSend(list.tab), .filter = list.filter, .sort = list.sort, .desc = list.desc}),
            [this](auto reply) { Take(*reply); });
    }

    template <class Reply>
    void Take(const Reply& reply) {
        PopulateAcceptResponse(reply);
        DealWzManagerList();
    }

    template <class Reply>
    void PopulateAcceptResponse(const Reply& reply) {
        ApplyReply(reply, Money::CountedUp);
        mBuilder->mLogRespCache = nullptr;  // the history has grown
        auto isLeft = [&](int64_t id) {
            return reply.present_list.find([id](auto& present) { return present->uniq_id == id; }) != nullptr;
        };
        auto gone = mRows.where([&](auto& row) { return !isLeft(row->uniq_id); });
        copySameFields(reply, *cacheOf(tab()));

        // If a single present has gone, its row slides away. If it was the last one, the list has to say that it is empty.
        if (gone.size() == 1 && mRows.size() > 1) {
            int index = mRows.indexOf(gone[0]);
            mRows.remove(gone[0]);
            mView->mScrollRect->ItemRemoved(index);
        } else if (!gone.empty()) UpdateList();
        UpdateBadge();

        if (reply.headcoach_result.empty()) return;
        mBuilder->mIsPlayerRespDirty = true;  // the tab of players lists managers, too

        // Copied one by one, since the records of the reply are of a derived type.
        NxtManagerBatch = Coaches(0);
        for (auto& coach : reply.headcoach_result) NxtManagerBatch.add(coach);
    }

    // Shows the next batch in which a coach was enhanced or turned into prizes. Once its window closes, OnResumeScene() goes on.
    void DealWzManagerList() {
        while (!NxtManagerBatch.empty()) {
            Coaches batch(0), rest(0);
            for (auto& coach : NxtManagerBatch) {
                if (batch.size() < kCoachesAtOnce) batch.add(coach);
                else rest.add(coach);
            }
            NxtManagerBatch = rest;
            if (!batch.find([](auto& coach) { return ExtIsEnhanced(coach) || ExtIsSold(coach); })) continue;
            auto result = New<GachaResult::PresentBoxBuilder>();
            result->mResults = batch;
            return result->AddScene();
        }
    }

    void OnResumeScene() override { DealWzManagerList(); }

    Presents mRows;
    Coaches NxtManagerBatch;  // all who have been received and not been shown yet
};

// ---- Looks

void Cell::Dress() {
    using namespace engine::kit;
    Node& head = put(dressHead(node(), mIcon, mTitleTxt, mExplanationTxt), mAcceptBtnPi);
    sized(mAcceptBtnPi, 170, kControl);
    put(*mTitleTxt.node()->parent(), mTimeLimitTxt);
    say(mTimeLimitTxt, 21, kWarning, kLeft);
    put(head, mHistoryRoot);
    Node& history = column(*mHistoryRoot.node(), {}, 4);
    room(history, {.width = 170, .minWidth = 170, .growX = 0});
    put(history, mObtained, mAccepted);
    node().AddComponent<GroupAlpha>();
}

SCREEN("Prefabs/Home/present_box")

}  // namespace
}  // namespace Palvo::Scenes::PresentBox
