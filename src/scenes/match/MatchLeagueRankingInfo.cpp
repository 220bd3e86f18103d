// The ranking of an event in one league, and what it pays.
#include "api/Event.h"
#include "model/open/Match.h"
#include "scenes/match/ArenaEventPanels.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchLeagueRankingInfo {
namespace {

using namespace HttpRequest::Event;

class Scene : public Screen<Builder, ArenaEventRankingInfo::EventResultView> {
    void Load() override {
        AddJob(EventResultViewRequest::Create(mBuilder->mData->event_id), [this](auto reply) { mRespCache = reply; });
    }

    void Show() override {
        mView->mRankingTab->mViewType = ArenaEventRankingInfo::ArenaEventRanking::MyRank;
        mView->mHasOtherTab = false;
        mView->ShowResult(*mRespCache, int(mBuilder->mTab));
        // Replaces the headings that ShowResult() has set: they are those of an event between users.
        mView->mRankingTab->SetHeaders("league_info_ranking", "league_info_team_name", "league_info_leaque_pt");
    }

    Ref<EventResultViewResponse> mRespCache;
};

SCREEN("Prefabs/Match/match_leagueranking_information")

}  // namespace
}  // namespace Palvo::Scenes::MatchLeagueRankingInfo
