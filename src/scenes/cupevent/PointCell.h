#pragma once

#include "engine/ui.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Signs.h"

namespace Palvo::HttpRequest::EventPvpCup {
struct SSvEventPvpCupRankPointInfo;
struct SSvEventPvpCupUserPointInfo;
}  // namespace Palvo::HttpRequest::EventPvpCup

// Where the user stands in the cup event.
namespace Palvo::Scenes::EventCCT {

// Points, rank, medal and trend of one ranking.
class PointCell : public Component, public OwnLook {
public:
    void Set(const Ref<HttpRequest::EventPvpCup::SSvEventPvpCupRankPointInfo>& standing);  // without a standing, as PointHide()
    void PointHide();  // shows dashes in place of points and rank
    void Dress() override;

protected:
    ELEMENT(Label, mPointTxt);
    ELEMENT(Image, mMedalIconGo);
    ELEMENT(Label, mRankTxt);
    ELEMENT(Shared::UpDownSp, mUpDownIconGo);
};

// All three rankings.
class Standings : public Component, public OwnLook {
public:
    struct Day {
        int id = 0;  // 0 when none is running
        int64_t end = 0;
        bool isEventOver = false;
    };
    void Show(const Ref<HttpRequest::EventPvpCup::SSvEventPvpCupUserPointInfo>& points, const Day& day);
    void SetSeasonTitle(const String& title) { mSeasonTitleTxt->SetText(title); }
    void Dress() override;

protected:
    ELEMENT(Label, mMaxPointTitleTxt, text("event_cct_top_maxpoint_title"));
    ELEMENT(Label, mSeasonTitleTxt, text("event_cct_top_maxpoint_sub_title"));
    ELEMENT(PointCell, mSeasonPointCell);  // the user's best day of the event
    ELEMENT(Shared::CountDownTimer, mDailyTitleTxt);
    ELEMENT(PointCell, mDailyPointCell);
    ELEMENT(Label, mTotalPointTitleTxt, text("event_cct_top_totalpoint_title"));
    ELEMENT(PointCell, mTotalPointCell);
};

}  // namespace Palvo::Scenes::EventCCT
