// Samples: what each screen around a match needs to be opened on its own, from the fixture to the result.
#include "model/open/Match.h"
#include "api/Club.h"
#include "api/Event.h"
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "api/MasterTown.h"
#include "api/Match.h"
#include "api/MatchTeam.h"
#include "api/Skit.h"
#include "match/Commentary.h"
#include "match/MatchConnection.h"
#include "match/ResultMatchCalculator.h"
#include "model/BaseData.h"
#include "model/features/MatchModels.h"
#include "model/squad/OrganizationModel.h"
#include "tools/Unattended.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

using PALVO::Server::Define::GameDef;

// Prepares the screens before and after a league match. The samples before it work on a new
// fixture model or on base data, while those after it mostly share one match: playedMatch() has
// the server play it on first use and keeps the menu and the replies in statics. Later calls wrap
// the same replies in a new package and a new result model, and result() passes on just that
// model. Rankings and outcomes that one match can't be relied on to bring are filled in by hand.
static Ref<MatchTopModel> fixture() {
    return New<MatchTopModel>(fetch(Match::MatchLeagueMenuRequest::Create()), SceneMode::Normal);
}

// Plays the next league match, once for all samples.
static Ref<MatchTop::MatchRepeatPackage> playedMatch() {
    static Ref<MatchTopModel> menu;
    static Ref<Match::MatchLeagueMatchExecResponse> played;
    static Ref<Match::MatchLeagueMatchResultResponse> result;
    // The result is the last of the three statics to be set, so once it is there, the menu and the
    // played match are too.
    if (!result) {
        menu = fixture();
        auto play = Match::MatchLeagueMatchExecRequest::Create();
        // Plays with the deck that is active in the menu, so that the match and the model speak of
        // the same team.
        play->idx = menu->activeDeckIdx;
        play->auto_recovery = play->auto_order = 1;
        played = fetch(play);
        // The match is looked up by the year and schedule index of the menu, which was fetched
        // before playing and therefore still names this fixture.
        result = fetch(Match::MatchLeagueMatchResultRequest::Create(menu->leagueYear, menu->leagueScheduleIdx));
    }

    // The package is new for each caller, but the menu model in it is shared, so a change to that
    // model would show in later samples.
    auto match = New<MatchTop::MatchRepeatPackage>();
    match->mModel = menu;
    match->m_category = played->match_category;
    match->m_log_uid = played->match_log_uid;
    match->mResultModel = New<MatchResultModel>(result, SceneMode::Normal, *menu);
    return match;
}

static Ref<MatchResultModel> result() { return playedMatch()->mResultModel; }
// Takes whichever league comes first in the base data; the table must not be empty, as its first
// entry is read unchecked.
static int firstLeague() { return (*BaseData::MatchLeague().begin()).id; }

// ---- Before a match

SAMPLE(MatchTop::Builder) { builder.mGameEvent = GameEvent::League; }
SAMPLE(MatchOverallInfo::Builder) { builder.mTopModel = fixture(); }
SAMPLE(DetailSetting::Builder) { builder.mModel = team(); }

SAMPLE(MatchTop::FeatureActivationListDialog::Builder) {
    auto buff = New<SSvClubBuff>();
    buff->val = 3;
    // The first ability of the base data serves as the example, so the id exists whatever the
    // table holds.
    buff->ability_list = {(*BaseData::PlayerAbility().begin()).id};
    builder.mMatchTeam = fixture()->teamInfoHome;
    builder.mMatchTeam->club_buff = buff;
}

SAMPLE(SponsorSelect::Builder) {
    builder.mSelectedLeagueInfo = New<Match::SSvLeagueInfo>();
    // The builder and the league record get the same id, so that they can't disagree about the
    // league.
    builder.mLeagueID = builder.mSelectedLeagueInfo->league_id = firstLeague();
    // Offers all sponsors of the base data, not just those that a league would have.
    for (auto sponsor : BaseData::Sponser()) builder.mSelectedLeagueInfo->sponser_id_list.add(sponsor.id);
}

SAMPLE(SponsorSelectDetail::Builder) {
    builder.mLeagueID = firstLeague();
    int firstSponsor = (*BaseData::Sponser().begin()).id;
    builder.mSponsporBase = BaseData::Sponser().get(firstSponsor);
}

// ---- After it

SAMPLE(MatchResult::Builder) { builder.mMatch = playedMatch(); }
SAMPLE(MatchResultRanking::Builder) { builder.mResultModel = result(); }
SAMPLE(MatchDetail::Builder) { builder.mModel = result(); }
SAMPLE(MatchExp::Builder) { builder.mModel = result(); }
SAMPLE(MatchReward::Builder) { builder.mModel = result(); }

SAMPLE(MatchResultCommentarySummary::Builder) {
    auto match = playedMatch();
    builder.mModel = match->mResultModel;

    // The commentary comes about while the match is played again, unseen.
    auto replay = fetch(Match::MatchGetAnimRequest::Create(
        {.category = match->m_category, .exec_type = MatchTop::MatchRepeatPackage::Digest, .match_log_uid = match->m_log_uid}));
    auto calculator = New<ResultMatchCalculator>();
    // The calculator gives the commentary to a callback, which puts the pages into the static list
    // of MatchConnection.
    calculator->InitMatchLoad(
        replay->header, replay->work, unbound([](Array<Ref<CommentaryData>> pages) { MatchConnection::s_commentaries = pages; }));
    // The pages come later through the callback, so the sample has to wait for them; the
    // calculator stays in scope meanwhile.
    Unattended::runUntil([] { return !MatchConnection::s_commentaries.empty(); });
    builder.match_title_text = T("looks_result");
}

SAMPLE(MatchPoint::Builder) {
    auto points = New<Match::SSvEventLeagueRankingResult>();
    points->gain_score_result = 300;
    points->gain_score_diff = 40;
    // Must remain the sum of the two gains above: 300 for the result and 40 for the goal
    // difference make 340.
    points->gain_score_total = 340;
    points->total_score = points->ranking_score = 12340;
    points->ranking_rank = 21;
    points->is_update_best = 1;
    builder.mModel = result();
    // The result model was made for this call alone, so the ranking does not turn up in the other
    // samples.
    builder.mModel->leagueRankingResult = points;
}

SAMPLE(MatchLeagueRankingInfo::Builder) {
    auto rankings = fetch(Event::EventLeagueRankingMenuRequest::Create());
    // Shows the first league of the first category; both lists need at least one entry.
    builder.mData = rankings->league_category_list[0]->league_list[0];
}

SAMPLE(MatchResultChampionship::Builder) {
    auto club = fixture()->teamInfoHome;
    builder.m_match_info = BaseData::MatchLeague().get(firstLeague())->name;
    builder.m_team_info = club->name;
    builder.m_team_emblem_id = builder.m_team_color = 1;
}

SAMPLE(MatchConfirmResult::Builder) {
    constexpr int kChampion = 1;
    builder.mSkitRanking = New<SSvSkitRanking>();
    builder.mSkitRanking->cat = GameDef::MATCH_CATEGORY_SCHE_LEAGUE;
    // The category above says that this is a league, so the id has to be one from the league
    // table.
    builder.mSkitRanking->id = firstLeague();
    builder.mSkitRanking->result = kChampion;
}

SAMPLE(MatchDialog::Builder) {
    builder.mBasePt = 1000;
    builder.mItemList = prizes();
}

}  // namespace Palvo::Samples
