// Samples: what each screen of leagues, cups and the national team needs to be opened on its own.
#include "model/open/Season.h"
#include "api/Match.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpNational.h"
#include "api/MatchTeam.h"
#include "common/RecordJson.h"
#include "engine/T.h"
#include "model/ext/Clubs.h"
#include "model/features/MatchModels.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;
using Shared::Match::SceneMode;

// The whole answer of the league list request goes into the builder, as the screen reads its
// leagues from this cached response. The event has to be set to League as well, to fit that list.
SAMPLE(LeagueAndCupSelect::Builder) {
    builder.mGameEvent = GameEvent::League;
    builder.mCachedLeagueResponse = fetch(Match::MatchLeagueListRequest::Create());
    builder.mCachedLeagueResponse->guide_league = nullptr;  // or it would lie over the list
}

// Takes the first cup that the server lists, so at least one cup has to be there for this account.
SAMPLE(LeagueAndCupDetail::Builder) { builder.mSelectedCupInfo = fetch(Match::MatchCupListRequest::Create())->cup_info_list[0]; }
SAMPLE(SpMatchSelect::Builder) { builder.mSceneMode = SceneMode::SpClubLeague; }
SAMPLE(SpMatchSelectDetail::Builder) { builder.mSceneMode = SceneMode::LoserLeague; }

SAMPLE(SpMatchNationalExp::Builder) {
    // Written out by hand, so that no match has to be played first. The numbers have to agree: 80
    // points at the start plus gains of 60 and 80 make the 220 at the end.
    auto result = wire::fromJson<MatchSpNational::MatchSpNationalQualifyMatchResultResponse>(R"({"match_prize": {},
        "team_info_home": {"is_own": 1, "emblem_country_id": 1}, "team_info_away": {"name": "Spain"},
        "national_exp_info": {"cur_level": 1, "cur_exp": 80, "new_level": 2, "new_exp": 220, "level_up_result_list": ["Level 2"],
            "gain_detail_list": [{"add_exp": 60}, {"add_exp": 80}]}})");
    // The text above gives the user's team just a country id, so its name is looked up here; the
    // other team brings its own name.
    result->team_info_home->name = GetCountryName(result->team_info_home->emblem_country_id);
    // A reference, so that the texts reach the result itself. Indexes 0 and 1 are the two gains in
    // the text above, which cannot call T.
    auto& gains = result->national_exp_info->gain_detail_list;
    gains[0]->msg_cause = T("stats_match");
    gains[1]->msg_cause = T("event_starchallenge_match_win_pt_title");
    builder.mModel = New<MatchResultModel>(result, SceneMode::SpNationalLeague);
}

}  // namespace Palvo::Samples
