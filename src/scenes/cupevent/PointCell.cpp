/*
 * Fills and lays out the panel with the user's standings in the cup event. Standings::Show()
 * splits the points into best day, current day and total, and hands each part to a PointCell,
 * which shows points, rank, medal and trend. A cell first goes back to its hidden state and then
 * shows what the standing provides, so nothing of an earlier one remains. Missing data therefore
 * needs no special care from the caller. The Dress() methods set places, sizes and colours and
 * touch no data.
 */
#include "scenes/cupevent/PointCell.h"

#include "api/EventPvpCup.h"
#include "api/GameDef.h"
#include "model/ext/Numbers.h"
#include "scenes/event/RankingRow.h"

namespace Palvo::Scenes::EventCCT {

using namespace engine::kit;
using namespace HttpRequest::EventPvpCup;
using PALVO::Server::Define::GameDef;

void PointCell::Set(const Ref<SSvEventPvpCupRankPointInfo>& standing) {
    PointHide();
    if (!standing) return;
    mPointTxt->SetText(T("event_cct_common_size_pt", LocalizedNumberFormat(standing->point)));
    // Both must be at least 1 for a rank to show. With 120 points and rank 0 the cell shows the
    // points, but the rank keeps its dashes and the medal stays hidden.
    if (standing->point >= 1 && standing->rank >= 1) {
        mRankTxt->SetText(T("event_cct_common_rank", LocalizedNumberFormat(standing->rank)));
        Shared::ShowMedal(*mMedalIconGo, standing->medal);
    }

    constexpr int kUp = GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_UP;
    constexpr int kStay = GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_STAY;
    constexpr int kDown = GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_DOWN;
    int trend = standing->fluctuation_type;
    // The range test relies on kUp being the smallest of the three and kDown the largest. For a
    // value outside it, the icon stays hidden as PointHide() left it.
    if (trend < kUp || trend > kDown) return;  // there is none yet

    // The icon compares two ranks, of which the lower is the better. The numbers of the trends are in the same order: compared
    // with kStay, kUp looks like a better rank and kDown like a worse one.
    mUpDownIconGo->SetActive(true);
    mUpDownIconGo->Set(trend, kStay);
}

void PointCell::PointHide() {
    mPointTxt->SetText(T("event_cct_common_size_pt", T("event_cct_common_hide")));
    mRankTxt->SetText(T("event_cct_common_rank", T("event_cct_common_hide")));
    mMedalIconGo->SetActive(false);
    mUpDownIconGo->SetActive(false);
}

void Standings::Show(const Ref<SSvEventPvpCupUserPointInfo>& points, const Day& day) {
    mSeasonPointCell->Set(points ? points->max_daily : nullptr);
    mTotalPointCell->Set(points ? points->total : nullptr);
    // The end of the event is looked at first and wins over the id. The return keeps the countdown
    // from starting, so the title just says why there are no daily points.
    if (day.isEventOver || day.id == 0) {
        mDailyTitleTxt->SetText(T(day.isEventOver ? "event_cct_common_ending" : "event_cct_common_opening"));
        return mDailyPointCell->PointHide();
    }
    mDailyPointCell->Set(points ? points->daily : nullptr);
    // "[time]" marks the spot in the text where the timer puts the remaining time.
    mDailyTitleTxt->StartTimer(day.end, T("event_cct_top_daily_time_header") + "[time]" + T("event_cct_top_daily_time_footer"),
        T("event_cct_top_end_time"));
}

// ---- Looks

void PointCell::Dress() {
    column(plate(node(), kRaised), {.x = 12, .y = 8}, 0);
    // The height has to hold both lines: 54 for the points, 40 for the rank and twice 8 for the
    // margins make 110 of the 112.
    room(node(), {.width = 0, .height = 112, .growX = 1, .growY = 0});
    say(mPointTxt, 42, kGold);
    room(*mPointTxt.node(), {.width = 0, .height = 54, .growX = 1});

    Node& rank = row(box(node()));
    put(rank, mMedalIconGo, mRankTxt, mUpDownIconGo);
    room(rank, {.width = 0, .height = 40, .growX = 1});
    sized(mMedalIconGo, 36, 36);
    say(mRankTxt, 28);
    sized(mUpDownIconGo, 32, 32);
}

void Standings::Dress() {
    column(plate(node()), {.top = 12, .bottom = 16, .x = 16}, 6);

    Node& best = row(box(node()), {}, kGap);
    Node& season = column(box(best), {}, 4);
    put(season, mSeasonTitleTxt, mSeasonPointCell);
    Node& daily = column(box(best), {}, 4);
    put(daily, mDailyTitleTxt, mDailyPointCell);
    Node& total = column(box(node()), {.top = 6}, 4);
    put(total, mTotalPointTitleTxt, mTotalPointCell);
    for (Node* part : {&best, &season, &daily, &total}) room(*part, {.width = 0, .growX = 1});

    say(mMaxPointTitleTxt, 28);
    say(mTotalPointTitleTxt, 28);
    say(mSeasonTitleTxt, 22, kSoft);
    say(mDailyTitleTxt, 22, kSoft);
    for (Node* title : {mSeasonTitleTxt.node(), mDailyTitleTxt.node()}) room(*title, {.width = 0, .height = 32, .growX = 1});
}

}  // namespace Palvo::Scenes::EventCCT
