#pragma once

#include "api/Event.h"
#include "engine/ui.h"
#include "scenes/event/RankingRow.h"
#include "scenes/match/RewardList.h"
#include "ui/ViewBase.h"
#include "widgets/RadioBtn.h"
#include "widgets/TwoWaySwitch.h"

// What an event with a ranking pays, and who stands where.
namespace Palvo::Scenes::ArenaEventRankingInfo {

// The rows of a list of RewardCell: the prizes of the user's rank, of the next one, and of all.
Array<Ref<MatchOverallInfo::Reward>> RewardsOf(const Ref<HttpRequest::Event::SSvEventResTabPrizeRank>& prizes);

// The user's own row, and below it either the top of the ranking or the clubs around him.
class ArenaEventRanking : public Component, public OwnLook {
public:
    enum ViewType { Top, MyRank };
    void Init(const Ref<HttpRequest::Event::SSvEventResTabRanking>& ranking);
    void SetHeaders(const char* rankKey, const char* nameKey, const char* pointsKey);  // until then, those of an event
    void UpdateRankingInfo(int type);                                                  // shows the clubs of this ViewType
    void Dress() override;
    ViewType mViewType = Top;

protected:
    ELEMENT(Label, mMyRankingTxt, text("event_title_current_rank"));
    ELEMENT(Shared::RankingRow, mMyCell);
    ELEMENT(Label, mAllRankingTxt, text("event_title_ranking"));
    ELEMENT(Shared::RankingRow, mRankingHeaders);
    ELEMENT(List<Shared::RankingRow>, mScrollRect, text("event_ranking_empty"), icon("calendar"));
    ELEMENT(Shared::TwoWaySwitch, mViewTypeBtns);

private:
    Ref<HttpRequest::Event::SSvEventResTabRanking> mRanking;
};

// The prizes and the ranking, a tab each.
class EventResultView : public DaskExtensions::ViewBase {
public:
    // Opens a tab, which is counted from the left.
    void ShowResult(const HttpRequest::Event::EventResultViewResponse& result, int tab = 0);
    bool mHasOtherTab = true;  // whether a tab that is neither prizes nor ranking gets a button too

    ELEMENT(Label, mEventTitle);
    ELEMENT(Shared::RadioBtn, mTabBtnPi, top);
    ELEMENT(List<MatchOverallInfo::RewardCell>, mRewardTab, icon("gift"));
    ELEMENT(ArenaEventRanking, mRankingTab);

private:
    void OnClickedTab(int tab);
};

}  // namespace Palvo::Scenes::ArenaEventRankingInfo
