// One ranking of the cup event, from its top or around the user; the daily one has a page a day.
#include "api/EventPvpCup.h"
#include "api/GameDef.h"
#include "model/ext/Numbers.h"
#include "model/open/CupEvent.h"
#include "scenes/event/RankingRow.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "widgets/CursorSet.h"
#include "widgets/RadioBtn.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::EventCCT::Ranking::Detail {
namespace {

using namespace HttpRequest::EventPvpCup;
using PALVO::Server::Define::GameDef;
using Shared::RankingRow;

enum ViewType { Top, MyRank };

struct Pager : Component, OwnLook {
    ELEMENT(Button, mLeftArrowBtnPi);
    ELEMENT(Label, mBaseTitle);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::CursorSet, mCursorSet);
    ELEMENT(Button, mRightArrowBtnPi);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mTab3BtnPi, top);
    ELEMENT(Pager, mPager, top);
    ELEMENT(RankingRow, mCellTitle, top);
    ELEMENT(List<RankingRow>, mList, text("event_ranking_empty"), icon("calendar"));
    ELEMENT(Shared::TwoWaySwitch, mViewTypeBtns, bottom, span(1));
};

// A single reply brings the rankings of the three tabs, so changing the tab, the day or the view
// makes no new request. These inputs meet in UpdateList(), which redraws the page from mTab,
// mViewType and mDailyPageIndex.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventPvpCupRankingRequest::Create(), [this](auto reply) { mResponse = reply; });
    }

    Array<Ref<SSvEventPvpCupRank>> pagesOf(TabType tab) const {
        // A tab of value 2 looks for the type two above TOATL. Changing the order of TabType or of
        // the types would put rankings under the wrong tab.
        int type = GameDef::MATCH_PVP_CUP_RANKING_TYPE_TOATL + int(tab);  // the types have the order of the tabs
        return mResponse->rank_list.where([type](auto& one) { return one->rank_type == type; });
    }

    void Show() override {
        mTab = mBuilder->mTabType;
        int days = pagesOf(TabType::Daily).size();
        // The last page is the latest day: with 5 days it is 4. Without days the maximum keeps it
        // at 0 instead of -1.
        int latest = std::max(days - 1, 0);
        bool isDayChosen = days > 0 && mTab == TabType::Daily;
        // The builder's index counts just when the screen opens on the daily tab. With 5 days and
        // index 1 it starts on page 1 there; opened on another tab it prepares page 4, which the
        // user sees on changing to the daily one.
        mDailyPageIndex = isDayChosen ? mBuilder->mDailyIndex : latest;

        mView->mTab3BtnPi->SetBtns(
            {T("event_cct_point_detail_tab_total"), T("event_cct_point_detail_tab_all"), T("event_cct_point_detail_tab_daily")},
            bind(this, [this](int tab) { UpdateList(TabType(tab), mViewType); }), int(mTab));

        mView->mViewTypeBtns->SetTexts(T("event_cct_point_detail_btn_top"), T("event_cct_point_detail_btn_rank"));
        // The switch changes the view and keeps the tab, as the tabs above change the tab and keep
        // the view.
        mView->mViewTypeBtns->mOnChosen = bind(this, [this](int type) { UpdateList(mTab, ViewType(type)); });
        mView->mCellTitle->SetHeadings(
            "event_cct_point_detail_label_rank", "event_cct_point_detail_label_teame", "event_cct_point_detail_label_point");

        mView->mPager->mCursorSet->CreateCursor(days);
        mView->mPager->mLeftArrowBtnPi->onClick = bind(this, [this] { PageBtn(-1); });
        mView->mPager->mRightArrowBtnPi->onClick = bind(this, [this] { PageBtn(1); });
        // Also the first filling of the list. It starts around the user, whichever tab was asked
        // for.
        UpdateList(mTab, MyRank);
    }

    // Doesn't check the range itself. UpdateList() hides the left arrow on the first page and the
    // right one on the last, which keeps the index within the pages.
    void PageBtn(int step) {
        // Comes before the list is refilled, so that the change starts from the page still on the
        // screen.
        DaskExtensions::DissolveScreen();
        mDailyPageIndex += step;
        UpdateList(mTab, mViewType);
    }

    void UpdateList(TabType tab, ViewType viewType) {
        mTab = tab;
        mViewType = viewType;

        bool isDaily = tab == TabType::Daily;
        auto pages = pagesOf(tab);
        // Only the daily tab has several pages; the others use the first. A page that doesn't
        // exist comes back as null, and then the caption and the list are empty.
        auto ranking = pages.get(isDaily ? mDailyPageIndex : 0);

        Pager& pager = *mView->mPager;
        pager.mBaseTitle->SetText(ranking ? ranking->caption : String(""));
        pager.mTitleTxt->SetText(T(viewType == MyRank ? "event_cct_point_detail_btn_rank" : "event_cct_point_detail_label_top"));
        pager.mLeftArrowBtnPi->SetActive(isDaily && mDailyPageIndex > 0);
        // With 5 pages the right arrow shows on pages 0 to 3 and is gone on page 4.
        pager.mRightArrowBtnPi->SetActive(isDaily && mDailyPageIndex < pages.size() - 1);
        pager.mCursorSet->SetActive(isDaily);
        // The index survives a visit to the other tabs, so the daily tab comes back on the day
        // that was left.
        pager.mCursorSet->SetCursor(mDailyPageIndex);
        mView->mViewTypeBtns->SetSide(viewType);

        Array<Ref<SSvEventPvpCupRankInfo>> users;
        if (ranking) users = viewType == MyRank ? ranking->near : ranking->top;
        auto rows = users.map([](auto& user) {
            // A user without points has no rank to show: the dashes take its place, while name and
            // points still appear.
            bool isRanked = user->point != 0;
            return RankingRow::Entry{.rank = isRanked ? Format::text("{0}", user->rank) : T("event_cct_common_hide"),
                .name = user->name,
                .points = T("event_cct_point_detail_point", LocalizedNumberFormat(user->point)),
                .emblem = user->emblem_id,
                .isOwn = user->is_own >= 1};
        });
        constexpr bool kSeeksOwn = true;  // among the best, too, if he is one of them
        RankingRow::ShowAll(mView->mList, rows, kSeeksOwn);
    }

    Ref<EventPvpCupRankingResponse> mResponse;
    TabType mTab = TabType::Point;
    ViewType mViewType = MyRank;
    int mDailyPageIndex = 0;
};

// ---- Looks

void Pager::Dress() {
    using namespace engine::kit;
    plate(node());
    room(node(), {.width = 0, .height = 112, .growX = 1, .growY = 0});
    face(mLeftArrowBtnPi, "chevron-left");
    face(mRightArrowBtnPi, "chevron-right");
    say(mBaseTitle, 30);
    say(mTitleTxt, 22, kSoft);
    pin(*mLeftArrowBtnPi.node(), {.08f, .5f}, {76, 76});
    pin(*mRightArrowBtnPi.node(), {.92f, .5f}, {76, 76});
    // The first pair gives the middle as shares of the plate, the second the size. At a height of
    // 112 the title has its middle at 84 and covers 64 to 104, the line at .43 covers about 33 to
    // 63, and the cursor at .16 about 6 to 30, so the three don't overlap.
    pin(*mBaseTitle.node(), {.5f, .75f}, {500, 40});
    pin(*mTitleTxt.node(), {.5f, .43f}, {500, 30});
    pin(*mCursorSet.node(), {.5f, .16f}, {300, 24});
}

SCREEN("Prefabs/Match/match_former_information_PvP_trovex", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::Ranking::Detail
