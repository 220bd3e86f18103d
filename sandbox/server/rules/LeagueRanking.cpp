#include "sandbox/server/rules/LeagueRanking.h"

#include "api/SavedEvent.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/TermRecord.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;

namespace {

constexpr TermEvent kEvent = {.type = GameDef::BATTLE_EVENT_TYPE_LEAGUE_RANKING,
    .banner = "banner_league_ranking",
    .slogan = "1シーズンのスコアを競おう！",
    .page = "leagues"};
constexpr int kFirstEventId = 8'000'000;  // each league's ranking is an event of its own

// Points for a match, for each goal of the lead, and for a victory over a stronger team.
constexpr int kWin = 100, kDraw = 40, kLoss = 10, kGoalAhead = 10, kGiantKilling = 50;
constexpr int kRivalsBestSeason = 3600;  // points of the best rival, like those of a champion who wins nearly all matches

constexpr int kCp = GameDef::PRIZE_TYPE_CP;
// Each row: up to which rank; then the prize's type, id and number.
constexpr EventPrize kPrizes[] = {{1, kCp, 0, 150}, {3, kCp, 0, 100}, {10, kCp, 0, 60}, {50, kCp, 0, 30}, {150, kCp, 0, 10}};

Ref<LeagueBest> bestIn(const SavedLeagueRanking& saved, int league) {
    return saved.bests.where([league](auto& best) { return best->league_id == league; }).get(0);
}

ClubRanking rankingOf(const SavedLeagueRanking& saved, int league) {
    uint64_t seed = uint64_t(saved.term) * kFirstEventId + uint64_t(league);  // another for each league of each term
    auto best = bestIn(saved, league);
    return ranked(rivalPoints(seed, kRivalsBestSeason), best ? best->score : 0);
}

void beginTerm(World&, SavedLeagueRanking& saved) {
    saved.has_joined = 0;
    saved.score = 0;
    saved.bests = nullptr;
}

void endTerm(World& world, SavedLeagueRanking& saved) {
    for (auto& best : saved.bests) {
        int rank = ownRank(rankingOf(saved, best->league_id));
        // presentForRank() pays only once for each term. With the league in this number, every league pays.
        int termAndLeague = eventIdOf(saved.term, best->league_id);
        presentForRank(world, kPrizes, rank, "リーグランキングの順位：{0}位", "リーグランキングの順位報酬", termAndLeague);
    }
}

constexpr TermRecord<SavedLeagueRanking> kRecord = {"league ranking", &SavedLeagueRanking::term, beginTerm, endTerm};

// Ends the last term and begins a new one first, if that has come due.
SavedLeagueRanking& savedOf(World& world) {
    auto& saved = world.ofAccount<SavedLeagueRanking>();
    enterTerm(world, saved, eventTermOf(world).number, kRecord);
    return saved;
}

Ref<Match::SSvEventLeagueRankingResult> gainOf(const Played& played) {
    auto& result = *played.result;
    int lead = played.match.goals[played.own] - played.match.goals[1 - played.own];
    int grades[] = {result.team_info_home->grade, result.team_info_away->grade};
    bool isRivalStronger = grades[1 - played.own] > grades[played.own];

    auto gain = New<Match::SSvEventLeagueRankingResult>();
    gain->gain_score_result = lead > 0 ? kWin : lead == 0 ? kDraw : kLoss;
    gain->gain_score_diff = std::max(lead, 0) * kGoalAhead;
    gain->gain_score_giant_kill = lead > 0 && isRivalStronger ? kGiantKilling : 0;
    gain->gain_score_total = gain->gain_score_result + gain->gain_score_diff + gain->gain_score_giant_kill;
    return gain;
}

void onDeed(World& world, Deed deed, int) {
    if (deed != Deed::PlayedLeagueMatch || world.mode() != Mode::Main || !world.played) return;

    auto& saved = savedOf(world);
    auto& club = *world.career().club;
    if (saved.year != club.year) saved.score = 0;  // a new season
    saved.year = club.year;

    auto gain = gainOf(*world.played);
    saved.score += gain->gain_score_total;
    gain->total_score = saved.score;

    auto best = bestIn(saved, club.league_id);
    if (!best) {
        best = New<LeagueBest>();
        best->league_id = club.league_id;
        saved.bests.add(best);
    }

    gain->is_update_best = saved.score > best->score;
    best->score = std::max(best->score, saved.score);
    gain->ranking_score = best->score;
    gain->ranking_rank = ownRank(rankingOf(saved, club.league_id));

    // Every match counts, but the ranking is only shown after it if the user has opened the ranking this week.
    if (saved.has_joined) world.played->result->event_league_ranking_result = gain;
}

void catchUp(World& world) { savedOf(world); }
void addEvents(World& world, EventMenus& events) { events.add(kEvent.menu(world)); }

}  // namespace

void joinLeagueRanking(World& world, EventLeagueRankingMenuResponse& menu) {
    auto& saved = savedOf(world);
    saved.has_joined = 1;

    menu.caption = "終了まで ";
    menu.fin_ts = eventTermOf(world).end;
    menu.banner = kEvent.shownBanner();
    menu.league_id_in_participate = world.career().club->league_id;

    auto category = New<SSvEventLeagueRankingCategoryInfo>();
    category->category_name = "リーグ戦";

    for (auto& base : world.master().c4->MatchLeague) {
        auto league = New<SSvEventLeagueRanking>();
        league->league_id = base->league_id;
        league->event_id = kFirstEventId + base->league_id;
        if (auto best = bestIn(saved, base->league_id)) league->score = best->score;
        league->is_played = league->score > 0;
        category->league_list.add(league);
    }
    menu.league_category_list = {category};
}

bool showLeagueRanking(World& world, int eventId, EventResultViewResponse& reply) {
    if (eventId < kFirstEventId) return false;
    auto& league = world.master().league(eventId - kFirstEventId);
    ClubRanking ranking = rankingOf(savedOf(world), league.league_id);
    reply.event_name = league.name;
    showResultTabs(world, ranking, rankPrizeTab(kPrizes, ownRank(ranking)), reply);
    return true;
}

FEATURE(.catchUp = catchUp, .onDeed = onDeed, .addEvents = addEvents)

}  // namespace sandbox
