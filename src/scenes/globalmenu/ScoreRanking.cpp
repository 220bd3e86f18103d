// The league's best players by goals, assists and rating.
#include "api/ByMode.h"
#include "api/League.h"
#include "api/TeamInfo.h"
#include "model/open/GlobalMenu.h"
#include "scenes/globalmenu/ClubViews.h"
#include "scenes/match/RankingList.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::ScoreRanking {
namespace {

using namespace HttpRequest::TeamInfo;
using MatchResultRanking::Ranking, MatchResultRanking::RankingCell, MatchResultRanking::RankingTitles;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle);
    ELEMENT(ClubInfoLeagueTitle, mClubInfoLeagueTitle, top);
    ELEMENT(Shared::RadioBtn, mRadioBtns, top);
    ELEMENT(RankingTitles, mTitles, top);
    ELEMENT(List<RankingCell>, mRankingList, icon("trophy"));
};

// One request brings all three rankings, so a change of tab only picks another list and asks the
// server for nothing.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<TeamInfoLeaguePlayerRankingRequest>::Create(), [this](auto reply) {
            // The order must be that of the Ranking values, because OnTabClick() uses the same
            // number as an index here and as a Ranking.
            mLists = {reply->player_ranking_list_goal, reply->player_ranking_list_assist, reply->player_ranking_list_score};
        });
    }

    void Show() override {
        mView->mClubInfoLeagueTitle->PopulateData();
        // The tabs need this order too: the number of the tab pressed goes to OnTabClick() as it
        // is.
        mView->mRadioBtns->SetBtns(
            {T("ci_score_ranking_tab_goal"), T("ci_score_ranking_tab_assist"), T("ci_score_ranking_tab_score")},
            bind(this, &Scene::OnTabClick));
        // Fills the page for the first time, by the same path as a press on the goals tab.
        OnTabClick(Ranking::Goal);
    }

    // Title, column titles and rows change together here. `tab` must be 0, 1 or 2, as the access
    // to mLists isn't checked.
    void OnTabClick(int tab) {
        mView->mTitle->SetText(TitleOf(Ranking(tab)));
        mView->mTitles->Set(Ranking(tab));
        RankingCell::ShowAll(mView->mRankingList, mLists[tab], Ranking(tab));
    }

    std::array<MatchResultRanking::Rankings, 3> mLists;  // by Ranking
};

SCREEN("Prefabs/Home/ClubInfo/club_info_personal_ranking", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ScoreRanking
