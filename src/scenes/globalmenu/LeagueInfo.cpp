// The table of the club's league.
#include "api/ByMode.h"
#include "api/League.h"
#include "api/TeamInfo.h"
#include "engine/ui/Table.h"
#include "model/open/GlobalMenu.h"
#include "scenes/globalmenu/ClubViews.h"
#include "scenes/match/RankTeamCell.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::LeagueInfo {
namespace {

using MatchOverallInfo::RankTeam, MatchOverallInfo::RankTeamCell, MatchOverallInfo::RankTitles;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTtlTXt, text("ci_match_info_win_ttl"));
    ELEMENT(ClubInfoLeagueTitle, mClubInfoLeagueTitle, top);
    ELEMENT(RankTitles, mRankTitles, top);
    ELEMENT(List<RankTeamCell>, mScrollRect, text("ci_match_info_noItem"), icon("trophy"));
};

// The titles and the rows have to show the same set of columns. The titles report a change to
// ShowColumns(), which stores it in mColumns and has the rows filled again.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<HttpRequest::TeamInfo::TeamInfoLeagueTeamRankingRequest>::Create(), [this](auto reply) {
            mRankCache = Array<RankTeam>(0);
            auto& teams = reply->team_ranking_list;
            // The place is the index in the reply, counted from 0, so the first team sent gets 0
            // and the fourth gets 3. Nothing is sorted here; the order is the server's.
            for (int place = 0; place < teams.size(); ++place) mRankCache.add({.team = teams[place], .place = place});
        });
        SetSceneBG(AbName::Home::Bg());
    }

    void Show() override {
        mView->mClubInfoLeagueTitle->PopulateData();
        engine::kit::asTable(*mView->mScrollRect);
        constexpr bool kIsNational = true;
        // The callback reads mColumns when a row is filled, not when the list is set up. That is
        // why a refresh is enough to switch the columns.
        mView->mScrollRect.Show(
            mRankCache, bind(this, [this](RankTeamCell& cell, RankTeam& team) { cell.Setup(team, mColumns, !kIsNational); }));
        mView->mRankTitles->mRankLabelTxt->SetText(T("ci_match_info_field_rank"));
        mView->mRankTitles->mTeamNameLabelTxt->SetText(T("ci_match_info_field_team_name"));
        // Comes after the list has been shown, because ShowColumns() refreshes that list.
        mView->mRankTitles->Begin(bind(this, &Scene::ShowColumns));
    }

    // `columns` is 0 for points and results, 1 for goals. The titles name the columns themselves, but this page has its own words
    // for the results.
    void ShowColumns(int columns) {
        // Read by the index of the value column, so the order counts, and there must be a text for
        // each index below kValues.
        constexpr const char* kResults[] = {
            "ci_match_info_field_point", "ci_match_info_field_wins", "ci_match_info_field_draws", "ci_match_info_field_loses"};

        mColumns = columns;
        if (columns == 0)
            for (int i = 0; i < MatchOverallInfo::kValues; ++i) mView->mRankTitles->mValueLabelTxt[i]->SetText(T(kResults[i]));
        mView->mScrollRect->Refresh();
    }

    Array<RankTeam> mRankCache;
    // Starts with points and results, so rows filled before any change of columns already have a
    // valid set.
    int mColumns = 0;  // which of the two sets is shown
};

SCREEN("Prefabs/Home/ClubInfo/club_info_league_match_info", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::LeagueInfo
