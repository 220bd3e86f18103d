#include "scenes/globalmenu/ClubViews.h"

#include "api/Club.h"
#include "api/MasterMatch.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu {

using namespace HttpRequest;

void ClubInfoLeagueTitle::PopulateData() {
    auto& club = Context::GetClubInfo();
    auto league = club ? GetMatchLeague(club->league_id) : nullptr;
    SetActive(bool(league));
    if (!league) return;
    mLeagueNameTxt->SetText(league->name);
    LoadAsync(*mLogoPi, league->emblem_name + ".png");
}

void ScoreView::PopulateData(
    const String& clubName, const Ref<SSvTeamInfoLeagueResult>& league, const Array<Ref<SSvTeamInfoCupResult>>& cups) {
    mClubName->UpdateView(T("ci_club_score_rslt_sec_club_name"), clubName);
    mScoreViewBody->PopulateData(league, cups);
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
