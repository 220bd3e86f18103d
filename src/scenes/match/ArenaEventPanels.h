#pragma once

#include "api/Event.h"
#include "engine/ui.h"
#include "scenes/match/RewardList.h"
#include "ui/ViewBase.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::Shared {
class Emblem;
}

// What an event with a ranking pays, and who stands where.
namespace Palvo::Scenes::ArenaEventRankingInfo {

// The rows of a list of RewardCell: the prizes of the user's rank, of the next one, and of all.
Array<Ref<MatchOverallInfo::Reward>> RewardsOf(const Ref<HttpRequest::Event::SSvEventResTabPrizeRank>& prizes);

struct ArenaEventRankingCell : Component {
    ELEMENT(Label, mRankText, span(.14f));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.1f));
    ELEMENT(Label, mNameText, span(.5f));
    ELEMENT(Label, mPointText, span(.2f));
    void Setup(const HttpRequest::Event::SSvEventUserRank& user, bool isOwn);
};

struct ArenaEventRankingIndex : Component {
    ELEMENT(Label, mRankingTxt, text("league_info_ranking"), span(.18f));
    ELEMENT(Label, mTeamTxt, text("league_info_team_name"), span(.56f));
    ELEMENT(Label, mPointTxt, text("league_info_leaque_pt"), span(.24f));
};

// The user's own row over the top of the ranking, or over those around him.
class ArenaEventRanking : public Component {
public:
    enum ViewType { Top, MyRank };
    void Init(const Ref<HttpRequest::Event::SSvEventResTabRanking>& ranking);
    void UpdateRankingInfo(int type);
    ViewType mViewType = Top;

protected:
    ELEMENT(Label, mMyRankingTxt, text("event_title_current_rank"), heading);
    ELEMENT(ArenaEventRankingCell, mMyCell);
    ELEMENT(Label, mAllRankingTxt, text("event_title_ranking"), heading, span(.34f));
    ELEMENT(Shared::RadioBtn, mViewTypeBtns, span(.64f));
    ELEMENT(ArenaEventRankingIndex, mAllInfoIndex);
    ELEMENT(List<ArenaEventRankingCell>, mScrollRect, tall(560));

private:
    Ref<HttpRequest::Event::SSvEventResTabRanking> mRanking;
};

// Both, a tab each.
class EventResultView : public DaskExtensions::ViewBase {
public:
    void ShowResult(const HttpRequest::Event::EventResultViewResponse& result, int tab = 0);

    ELEMENT(Label, mEventTitle);
    ELEMENT(Shared::RadioBtn, mRatio2BtnPi, top);
    ELEMENT(List<MatchOverallInfo::RewardCell>, mRewardTab);
    ELEMENT(ArenaEventRanking, mRankingTab);

private:
    void OnClickedTab(int tab);
};

}  // namespace Palvo::Scenes::ArenaEventRankingInfo
