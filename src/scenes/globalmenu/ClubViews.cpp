/*
 * Fills the pieces that the club's record pages share. The league title looks up its own data from
 * the club info in Context, while the club name and the season's results are handed in by the page
 * that shows them.
 */
#include "scenes/globalmenu/ClubViews.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/MasterMatch.h"
#include "api/ZIzavCommon.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu {

using namespace HttpRequest;

void ClubInfoLeagueTitle::PopulateData() {
    auto& club = Context::GetClubInfo();
    bool isMain = GameMode::isMainCareer();
    // At most one of the two lookups runs, depending on the career. Without club info both stay
    // null, so the title is hidden, and past the return below `club` is known to be set.
    auto league = club && isMain ? GetMatchLeague(club->league_id) : nullptr;
    auto secondLeague = club && !isMain ? ZIzavGetMatchLeague(club->league_id) : nullptr;
    SetActive(league || secondLeague);
    if (!league && !secondLeague) return;
    mLeagueNameTxt->SetText(league ? league->name : secondLeague->name);
    LoadAsync(*mLogoPi, league ? league->emblem_name + ".png" : AbName::Icon::DEvazad(club->league_id));
}

void ClubNameLine::Show(const String& name) { UpdateView(T("ci_club_score_rslt_sec_club_name"), name); }

void ScoreView::PopulateData(
    const ClubInfo::ResultSection::Season& season, const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups) {
    mResultSection->Show(season);
    mEventScoreSection->PopulateData(cups);
}

void ScoreView::ShowScore(bool isShown) {
    mResultSection->SetActive(isShown);
    mEventScoreSection->SetActive(isShown);
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
