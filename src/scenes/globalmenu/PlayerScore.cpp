// What each of the club's players has done this season.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/TeamInfo.h"
#include "engine/ui/Table.h"
#include "model/open/GlobalMenu.h"
#include "scenes/globalmenu/ClubViews.h"
#include "shell/scene/Screen.h"
#include "widgets/PlayerRecordCell.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTitleTxt, text("ci_athlete_achievement_title"));
    ELEMENT(ClubInfoLeagueTitle, mClubInfoLeagueTitle, top);
    ELEMENT(PlayerRecordTitles, mTitles, top);
    ELEMENT(List<PlayerRecordCell>, mScrollRect, text("ci_athlete_achievement_noItem"), icon("user"));
};

// Load() keeps the players' records and Show() makes a table row of each. The rows stand in the
// order of the reply, as nothing is sorted on the way.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<HttpRequest::TeamInfo::TeamInfoStatsPlayerRequest>::Create(),
            [this](auto reply) { mPlayerStatsList = reply->player_stats_list; });
    }

    void Show() override {
        mView->mClubInfoLeagueTitle->PopulateData();
        engine::kit::asTable(*mView->mScrollRect);
        // The callback works only with what it is given and needs nothing of the scene, hence
        // unbound. Each row also gets its index in the list, which PopulateData() takes first.
        mView->mScrollRect.Show(
            mPlayerStatsList, unbound([](auto& row, auto& player, int index) { row.PopulateData(index, player); }));
    }

    // Set by the job in Load(); Show() counts on that job being done.
    Array<Ref<HttpRequest::SSvTeamInfoStatsPlayer>> mPlayerStatsList;
};

SCREEN("Prefabs/Home/ClubInfo/club_info_athlete_achievement", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::PlayerScore
