// The championship up to its tournaments: entry, qualifying matches, rankings, and the deck for the final.
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

#include <algorithm>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::PvPChampionship;

namespace sandbox {

constexpr int kFightMoney = 5000;                   // coins for each qualifying match
constexpr int kNoId = 0;                            // coins have none
constexpr int kPlacesNearOwn = 10;                  // how many the ranking shows above and below the user
constexpr int kDeckGuide = 501, kSquadGuide = 245;  // ids of guides

static void answer(World& world, const PvpCsEntryRequest& request, PvpCsEntryResponse& reply) {
    Championship cup = Championship::of(world, request.event_id);
    if (cup.section() != EntryPeriod) refuse("PVPCS_OUT_OF_TERM", "エントリーの受付は終了しました。");
    const Division& division = cup.division(request.division);
    cup.require(division, world.career(), *deckOf(world.career(), kActiveDeck));  // refuses a deck that is over the limits
    cup.saved.division = division.id;
    reply.cs_info = cup.info();
    showTrophies(world, reply);
}

// ---- The pages of the sections

template <class Reply>
static void showRecord(const QualifyingRow& row, Reply& reply) {
    reply.points = pointsOf(row);
    reply.win = row.win;
    reply.draw = row.draw;
    reply.lose = row.lose;
    reply.total_diff = row.goals - row.conceded;
    reply.total_goal = row.goals;
}

// Shows the page of a section. If another section is on, the user is sent home. Championship::of() would refuse the call instead.
template <class Reply>
static Championship showTop(World& world, int eventId, Section section, Reply& reply) {
    Championship cup(world, Championship::isExtendedEvent(eventId));
    reply.cs_info = cup.info();
    reply.home_flg = !cup.isOf(eventId) || cup.section() != section;
    showRecord(cup.own(cup.qualifyingSection()), reply);
    showTrophies(world, reply);
    return cup;
}

static void answer(World& world, const PvPCSQualifyPreTopRequest& request, PvPCSQualifyPreTopResponse& reply) {
    showTop(world, request.event_id, QualifyPre, reply);
}

static void answer(World& world, const PvPCSQualifyLastTopRequest& request, PvPCSQualifyLastTopResponse& reply) {
    Championship cup = showTop(world, request.event_id, QualifyLast, reply);
    reply.is_edited_deck = world.ofAccount<SavedFinalSquad>().edited_for == cup.eventId();
    // Only the weekly championship has a deck of its own for its tournaments.
    if (cup.isUserIn() && !cup.isExtended) reply.guide_regist_deck = guideOf(world, kDeckGuide, "guide_final_deck");
    reply.attention_wording = "登録しない場合は、使用中の編成で出場します。";
}

template <class Request, class Reply>
static void showTournamentTop(World& world, const Request& request, Section section, Reply& reply) {
    Championship cup = showTop(world, request.event_id, section, reply);
    if (reply.home_flg) return;

    // What the page of the tournament shows. Its `cs_info` and `home_flg` replace those of showTop().
    answerAs<PvPCSFinalTournamentRequest>(world, request, reply);
    reply.is_tournament_team = bool(reply.join_team_list.find([](auto& team) { return team->is_own; }));
}

static void answer(World& world, const PvPCSPlayoffTopRequest& request, PvPCSPlayoffTopResponse& reply) {
    showTournamentTop(world, request, Playoff, reply);
}

static void answer(World& world, const PvPCSFinalTopRequest& request, PvPCSFinalTopResponse& reply) {
    showTournamentTop(world, request, Final, reply);
}

// ---- Qualifying matches

// A match is filed under this category, by which the page of its result finds it.
static int matchCategoryOf(Section section) { return section == QualifyPre ? kQualifyPreCategory : kQualifyLastCategory; }
static int opponentOf(World& world) { return world.ofAccount<SavedChampionship>().opponent; }  // the last that nextMatch() chose

// Also chooses the opponent. He follows from the matches that have been played, so that the menu and then the match itself get the
// same one.
static Fixture nextMatch(Championship& cup, Section section) {
    if (cup.section() != section) refuse("PVPCS_QUALIFY_FIN", "この予選は終了しました。");
    if (!cup.saved.division) refuse("PVPCS_NO_ENTRY", "この大会にはエントリーしていません。次の大会の初日に受け付けます。");
    if (cup.saved.lost_in) refuse("EVENT_PVPCS_ELIMINATED", "すでに敗退しています。");

    int played = matchesOf(cup.own(section));
    if (played >= Championship::kMatches) refuse("PVPCS_QUALIFY_MATCH_LIMIT_NUM", "予選の試合はすべて終わりました。");

    // The clubs are sorted by their numbers, since their ranks change from hour to hour. The user's comes first.
    auto clubs = cup.table(section, cup.division()).map([](auto& row) { return row->club; }).sorted();
    int others = clubs.size() - 1;

    Array<Ref<QualifyingMatch>> met = cup.own(QualifyPre).matches.copy();
    met.addAll(cup.own(QualifyLast).matches);

    // Nobody is met twice; there are more clubs than matches. Each match begins the search further on, or all opponents would be from
    // the beginning of the list.
    int place = played * others / Championship::kMatches;
    Array<int> unmet(0);
    for (int i = 0; i < others; ++i) {
        int club = clubs[1 + (place + i) % others];
        if (!met.find([club](auto& match) { return match->club == club; })) unmet.add(club);
    }

    // Many clubs have the same players: there are only nine squads, and the emblem tells which one a club has. The user meets
    // the squad that he hasn't met for longest.
    auto emblemOf = [&](int club) { return profileOf(cup.world, club)->emblem_id; };
    Array<int> emblems = met.map([&](auto& match) { return emblemOf(match->club); });
    auto lastMeeting = [&](int club) {
        int emblem = emblemOf(club);
        for (int match = emblems.size(); match > 0; --match)
            if (haveSamePlayers(emblems[match - 1], emblem)) return match;
        constexpr int kNever = 0;
        return kNever;
    };
    int opponent = *std::ranges::min_element(unmet, {}, lastMeeting);
    cup.world.ofAccount<SavedChampionship>().opponent = opponent;

    return {rivalClub(cup.world, opponent), matchCategoryOf(section), Championship::nameOf(section)};
}

template <class Reply>
static void showMenu(World& world, int eventId, Section section, Reply& reply) {
    Championship cup = Championship::of(world, eventId);
    announce(world, nextMatch(cup, section), kActiveDeck, reply);
    reply.division_info = cup.describe(cup.division());

    auto opponent = profileOf(world, opponentOf(world));
    reply.title_name_home = world.master().title(world->title_id).name;
    reply.title_name_away = opponent->award_name;
    reply.country_home = profileOf(world, kOwnClub)->country_id;
    reply.country_away = opponent->country_id;

    reply.limit_over_deck_info_list = world.career().decks.map([&](auto& deck) {
        auto limits = New<SSvPvPCSLimitOverDeckInfo>();
        limits->idx = deck->deck_idx;
        limits->info = cup.check(cup.division(), world.career(), *deck);
        return limits;
    });
}

static Prizes prizesOfMatch() { return {prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::TROPHY_BRONZE, 2)}; }
static Prizes prizesOfWin(const Division& division) { return {prizeOf(GameDef::PRIZE_TYPE_ITEM, division.trophy, 2)}; }

template <class Request, class Reply>
static void playMatch(World& world, const Request& request, Section section, Reply& reply) {
    reply.event_id = request.event_id;
    Championship cup = Championship::of(world, request.event_id);
    Fixture fixture = nextMatch(cup, section);
    cup.require(cup.division(), world.career(), *deckOf(world.career(), request.idx));

    Played& played = play(world, fixture, request, reply);
    int goals = played.match.goals[0];  // the user is always at home
    int conceded = played.match.goals[1];

    QualifyingRow& own = cup.own(section);
    count(own, goals, conceded);
    own.played_at = world.now();

    auto match = New<QualifyingMatch>();
    match->club = opponentOf(world);
    match->goals = goals;
    match->conceded = conceded;
    own.matches.add(match);

    world.give(*prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, kFightMoney));
    world.give(prizesOfMatch());
    if (goals > conceded) world.give(prizesOfWin(cup.division()));
}

template <class Reply>
static void showResult(World& world, int eventId, Section section, Reply& reply) {
    Championship cup = Championship::of(world, eventId);
    reportMatch(world, matchCategoryOf(section), reply);
    copySameFields(*cup.info(), reply);
    showRecord(cup.own(section), reply);
    reply.prize_coin = kFightMoney;
    reply.prize_list = prizesOfMatch();
    if (reply.match_result == GameDef::MATCH_RESULT_SINGLE_WIN) reply.win_prize_list = prizesOfWin(cup.division());
    reply.opponent_follow_info = profileToFollow(world, opponentOf(world));
}

static void answer(World& world, const PvPCSQualifyPreMatchMenuRequest& request, PvPCSQualifyPreMatchMenuResponse& reply) {
    showMenu(world, request.event_id, QualifyPre, reply);
}
static void answer(World& world, const PvPCSQualifyLastMatchMenuRequest& request, PvPCSQualifyLastMatchMenuResponse& reply) {
    showMenu(world, request.event_id, QualifyLast, reply);
}
static void answer(World& world, const PvPCSQualifyPreMatchExecRequest& request, PvPCSQualifyPreMatchExecResponse& reply) {
    playMatch(world, request, QualifyPre, reply);
}
static void answer(World& world, const PvPCSQualifyLastMatchExecRequest& request, PvPCSQualifyLastMatchExecResponse& reply) {
    playMatch(world, request, QualifyLast, reply);
}
static void answer(World& world, const PvPCSQualifyPreMatchResultRequest& request, PvPCSQualifyPreMatchResultResponse& reply) {
    showResult(world, request.event_id, QualifyPre, reply);
}
static void answer(World& world, const PvPCSQualifyLastMatchResultRequest& request, PvPCSQualifyLastMatchResultResponse& reply) {
    showResult(world, request.event_id, QualifyLast, reply);
}

// The call names no event: it means the opponent of the last menu.
static void answer(World& world, const PvPCSQualifyOpponentTeamInfoRequest&, PvPCSQualifyOpponentTeamInfoResponse& reply) {
    showSquad(world.master(), *rivalClub(world, opponentOf(world)), kFirstDeck, reply);
}

// ---- Rankings

static Array<Ref<SSvPvPCSTeamRanking>> rankingOf(const Championship& cup, Section section) {
    int rank = 0;
    return cup.table(section, cup.division()).map([&](auto& row) {
        auto user = profileOf(cup.world, row->club);
        auto team = New<SSvPvPCSTeamRanking>();

        team->is_own = row->club == kOwnClub;
        team->emblem_country_id = user->emblem_id;
        team->team_name = user->team_name;
        team->country_id = user->country_id;

        team->rank = ++rank;
        team->point = pointsOf(*row);
        team->win_num = row->win;
        team->draw_num = row->draw;
        team->lose_num = row->lose;

        team->goal_score = row->goals;
        team->diff_score = row->goals - row->conceded;
        team->compeletion_time = localDateText(row->played_at, "yyyy/MM/dd HH:mm:ss");
        return team;
    });
}

template <class Reply>
static void showPrizes(const Championship& cup, Section section, Reply& reply) {
    Prizes always = prizesOfMatch();
    always.add(prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, kFightMoney));
    reply.fin_prize_info_list = shownPrizes(cup.world, prizesByRank(cup, section, cup.division()));
    constexpr int kAnyRank = 0;
    reply.fight_money_prize_list =
        shownPrizes(cup.world, {{kAnyRank, "毎試合", always}, {kAnyRank, "勝利時", prizesOfWin(cup.division())}});
    reply.note = "試合のたびに受け取れます。";
}

static void answer(World& world, const PvPCSQualifyPreRankingRequest& request, PvPCSQualifyPreRankingResponse& reply) {
    Championship cup = Championship::of(world, request.event_id);
    reply.team_ranking_list = rankingOf(cup, QualifyPre);
    reply.rank_border = Championship::kPassPre;
    showPrizes(cup, QualifyPre, reply);
}

static void answer(World& world, const PvPCSQualifyLastRankingRequest& request, PvPCSQualifyLastRankingResponse& reply) {
    Championship cup = Championship::of(world, request.event_id);
    auto all = rankingOf(cup, QualifyLast);
    auto ranking = New<SSvPvPCSQualifyLastRanking>();
    reply.info_ranking = ranking;
    ranking->rank_info_list_top = all;  // the whole ranking, which the page shows from its top
    ranking->own_rank_info = all.where([](auto& team) { return team->is_own; }).get(0);

    // Who isn't in the ranking is shown its end.
    int ownRank = ranking->own_rank_info ? ranking->own_rank_info->rank : all.size();
    ranking->rank_info_list_near_own =
        all.where([ownRank](auto& team) { return std::abs(team->rank - ownRank) <= kPlacesNearOwn; });

    reply.rank_border = cup.directPlaces();
    reply.playoff_border = cup.playoffPlaces();
    showPrizes(cup, QualifyLast, reply);

    auto bands = prizesByRank(cup, QualifyLast, cup.division());  // the best comes first
    auto shown = New<SSvPvPCSQualifyLastPrizeRankInfo>();
    reply.info_prize_rank = shown;
    shown->all_rank_prize_list = bands.map([](auto& band) {
        auto prizes = New<SSvPvPCSQualifyLastPrizeRank>();
        prizes->rank_info = band.name;
        prizes->prize_list = band.prizes;
        return prizes;
    });

    // The user's own band, and the one above it, which he can reach next.
    if (!ranking->own_rank_info) return;
    int own = bands.where([ownRank](auto& band) { return band.lastRank < ownRank; }).size();
    shown->own_cur_rank_prize = shown->all_rank_prize_list.get(own);
    shown->own_next_rank_prize = shown->all_rank_prize_list.get(own - 1);
}

// ---- The deck for the play-off and the final

// Until the user has arranged this squad for the championship, it is the deck that the club uses.
static SideSquad& finalSquad(World& world) {
    auto& saved = world.ofAccount<SavedFinalSquad>();
    if (saved.edited_for != Championship(world, Championship::kWeekly).eventId())
        saved.squad = squadFromClub(world, world.career().active_deck_idx);
    return *saved.squad;
}

// Refuses a squad that is over the limits. If it was so `before`, it only must not get worse, so that it can be mended in steps.
static void registerSquad(World& world, const Career& squad, const SSvTeamDeckData& before) {
    Championship cup(world, Championship::kWeekly);
    bool isLastQualifying = cup.section() == QualifyLast;
    bool isBeforeFinal = cup.isVoteTerm();  // users vote until the first round of the final
    if (!cup.isUserIn() || (!isLastQualifying && !isBeforeFinal))
        refuse("PVPCS_FINAL_TEAM_EDIT_FIN", "現在は出場チームを変更できません。");
    cup.require(cup.division(), squad, *squad.decks[0], &before);
    world.ofAccount<SavedFinalSquad>().edited_for = cup.eventId();
}

static void answer(World& world, const PvPCSFinalTeamTopRequest& request, PvPCSFinalTeamTopResponse& reply) {
    Championship cup(world, Championship::kWeekly);
    answerForSquad(world, request, reply);
    // registerSquad() accepts changes until the play-off begins, and then between its end and the first round of the final.
    bool isBeforePlayoff = cup.elapsed < Championship::kPlayoffBegins;
    reply.edit_fin_tm = cup.timeOf(isBeforePlayoff ? Championship::kPlayoffBegins : Championship::kFinalRoundsBegin);
    reply.division_info = cup.describe(cup.division());
    reply.guide = guideOf(world, kSquadGuide, "guide_final_squad");
}

static void answer(
    World& world, const PvPCSFinalTeamOrderCopyFromDeckRequest& request, PvPCSFinalTeamOrderCopyFromDeckResponse& reply) {
    auto before = asClub(world, finalSquad(world))->decks[0];

    // The active deck may come as 0, which would mean all decks to squadFromClub(). So it gets its own number here.
    int deck = deckOf(world.career(), request.deck_idx)->deck_idx;
    auto squad = squadFromClub(world, deck);
    world.ofAccount<SavedFinalSquad>().squad = squad;

    auto club = asClub(world, *squad);
    registerSquad(world, *club, *before);
    reply.deck = withCoachedCards(*club, *club->decks[0], world.master());
}

// All other calls of the final's deck, such as PvPCSFinalTeamFormationSet, are answered as the club's own are.
SQUAD(.prefix = "PvPCSFinal", .of = finalSquad, .check = registerSquad)
ANSWERS(PvPChampionshipCalls)

}  // namespace sandbox
