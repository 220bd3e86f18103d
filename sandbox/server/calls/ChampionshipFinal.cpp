// The play-off and the final of a championship: brackets, watching, votes, and the stories that tell results.
#include "api/Dbg.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Dbg;
using namespace Palvo::HttpRequest::PvPChampionship;

namespace sandbox {

namespace {

// One group of a division, in the play-off or in the final.
struct Group {
    Championship cup;
    const Division& division;
    int index;
    bool isPlayoff;

    Knockout knockout() const { return isPlayoff ? cup.playoff(division, index) : cup.final(division, index); }
    // Votes are only taken for the final in the first group of the best division.
    bool takesVotes() const { return &division == &cup.divisions()[0] && index == 0 && !isPlayoff; }
    // In the final, every club has votes of others, also where the user can't vote: the better the club, the more.
    int votesFor(int club) const {
        if (isPlayoff) return 0;
        int votesOfOthers = Luck(uint64_t(cup.eventId() + club)).between(5, 60) * std::max(gradeOfRival(club), 1);
        return votesOfOthers + (isVoted(club) ? 1 : 0);
    }
    bool isVoted(int club) const { return takesVotes() && cup.saved.vote == club; }
    Array<Ref<PvPCSFinalVoteInfo>> voteInfos() const;  // for each club, its votes and how it has qualified
};

Array<Ref<PvPCSFinalVoteInfo>> Group::voteInfos() const {
    auto table = cup.table(QualifyLast, division, index);
    auto ranked = table.map([](auto& row) { return row->club; });
    Knockout playoff = cup.playoff(division, index);
    int team = 0;

    return knockout().clubs.map([&](int club) {
        auto info = New<PvPCSFinalVoteInfo>();
        int place = ranked.indexOf(club);
        const QualifyingRow& row = *table[place];

        info->team_idx = team;
        ++team;
        info->is_vote = isVoted(club);
        info->total_vote_num = votesFor(club);

        info->rank = place + 1;
        info->playoff = !isPlayoff && info->rank > cup.directPlaces();  // whether the club has come through the play-off
        if (info->playoff) info->rank = playoff.rankOf(playoff.clubs.indexOf(club));  // the rank there

        info->points = pointsOf(row);
        info->win_num = row.win;
        info->draw_num = row.draw;
        info->lose_num = row.lose;
        info->total_goal = row.goals;
        info->total_diff = row.goals - row.conceded;
        return info;
    });
}

}  // namespace

static Group groupOf(World& world, int eventId, int division, int index) {
    Championship cup = Championship::of(world, eventId);
    if (index == Championship::kNoGroup) index = 0;  // whoever is in no group can watch the first one
    if (cup.elapsed < Championship::kPlayoffBegins || index < 0 || index >= Championship::kGroups)
        refuse("PVPCS_FINAL_TOURNAMENT_NOT_FOUND", "トーナメントはまだ始まっていません。");

    // While the play-off is on, both ids of the event stand for it. The extended championship has no play-off.
    bool isPlayoff = !cup.isExtended && (eventId == cup.playoffEventId() || cup.section() == Playoff);
    return {cup, cup.division(division), index, isPlayoff};
}

template <class Request>
static Group groupOf(World& world, const Request& request) {
    return groupOf(world, request.event_id, request.division, request.group_idx);
}

static String titleOf(int group) { return Format::text("第{0}トーナメント", group + 1); }

// ---- Brackets

static void answer(World& world, const PvPCSFinalTournamentRequest& request, PvPCSFinalTournamentResponse& reply) {
    // The championship that is on now. If the call is about another one, which groupOf() would refuse, the client goes home.
    Championship current(world, Championship::isExtendedEvent(request.event_id));
    reply.cs_info = current.info();
    // A page that was opened during the play-off asks by the play-off's id, and is out of date once that is over.
    bool isPastPlayoff = request.event_id == current.playoffEventId() && current.section() != Playoff;
    reply.home_flg = !current.isOf(request.event_id) || isPastPlayoff;
    if (reply.home_flg) return;

    Group group = groupOf(world, request);
    const Championship& cup = group.cup;
    Knockout knockout = group.knockout();

    reply.join_team_list = knockout.teams(world);
    reply.tournament_result_list = knockout.results(cup.saved.seen);
    reply.vote_info_list = group.voteInfos();
    reply.result_open_flag = !knockout.unseen(cup.saved.seen).empty();
    reply.cs_info->division_info = cup.describe(group.division);
    reply.fin_prize_info_list = shownPrizes(world, prizesByRank(cup, Final, group.division));
    bool hasEntered = cup.saved.division != 0;
    // The team can be changed until the first round, which also ends the vote. The extended championship takes the club's deck.
    reply.deck_edit_flag = !cup.isExtended && cup.isVoteTerm() && hasEntered;
    reply.opponent_deck_info = "大会に登録された編成です。";

    reply.banner = New<SSvBanner>();
    reply.banner->image = reply.cs_info->banner_img_name;
    reply.banner->action_type = GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    reply.banner->action_param = reply.cs_info->notice_url;
    if (cup.isExtended) return;

    // The same group as it is, or was, in the play-off.
    group.isPlayoff = true;
    Knockout playoff = group.knockout();
    reply.playoff_join_team_list = playoff.teams(world);

    // The final shows who has come through the play-off. From then on, all results of the play-off are shown.
    auto allPlayed = playoff.unseen({});
    reply.playoff_tournament_result_list = playoff.results(cup.section() == Playoff ? cup.saved.seen : allPlayed);
    reply.playoff_vote_info_list = group.voteInfos();
    reply.playoff_event_id = cup.playoffEventId();
    reply.playoff_pass_number = Championship::kPassPlayoff;
}

static void answer(World& world, const PvPCSFinalTournamentListRequest& request, PvPCSFinalTournamentListResponse& reply) {
    constexpr int kAnyDivision = 0, kAnyGroup = 0;
    Championship cup = groupOf(world, request.event_id, kAnyDivision, kAnyGroup).cup;  // refuses while there are no groups yet
    reply.cs_info = cup.info();

    for (auto& division : cup.divisions()) {
        auto groups = New<SSvPvpTournamentDivInfo>();
        groups->division_info = cup.describe(division);
        for (int index = 0; index < Championship::kGroups; ++index) {
            auto group = New<SSvPvpTournamentInfo>();

            auto first = profileOf(world, cup.table(QualifyLast, division, index)[0]->club);
            group->group_idx = index;
            group->tournament_title = titleOf(index);
            group->emblem_id = first->emblem_id;
            group->team_name = first->team_name;

            groups->tournament_info_list.add(group);
        }
        reply.tournament_divinfo_list.add(groups);
    }
}

static void answer(World& world, const PvPCSFinalVoteTournamentRequest& request, PvPCSFinalVoteTournamentResponse& reply) {
    answerAs<PvPCSFinalTournamentRequest>(world, request, reply);
    if (reply.home_flg) return;
    Group group = groupOf(world, request);
    reply.champ_prize_list = {votePrize()};
    reply.is_vote_term = group.cup.isVoteTerm();
    reply.flag_invalid_vote = !group.takesVotes() || group.cup.saved.vote;
    reply.info = group.division.name;
}

static void answer(World& world, const PvPCSFinalTournamentAllReadRequest& request, PvPCSFinalTournamentAllReadResponse& reply) {
    Group group = groupOf(world, request);
    group.cup.saved.seen.addAll(group.knockout().unseen(group.cup.saved.seen));
    answerAs<PvPCSFinalVoteTournamentRequest>(world, request, reply);  // both replies have the same fields
}

// For developers who haven't logged in: a final that no user has entered, as it stands at the end of its week.
static void answer(
    World& world, const DbgPvPCSFinalTournamentNoLoginRequest& request, DbgPvPCSFinalTournamentNoLoginResponse& reply) {
    constexpr int kLastNumber = 9'999'999;  // of a championship: the ids of its events still fit into an int
    auto edition = newEdition(std::clamp(request.event_group_id, 0, kLastNumber));
    Championship cup(world, Championship::kWeekly, *edition, Championship::kWeek);
    Group group = {.cup = cup, .division = cup.division(), .index = 0, .isPlayoff = false};

    Knockout knockout = group.knockout();
    reply.join_team_list = knockout.teams(world);
    for (auto& team : reply.join_team_list) team->is_npc = 1;  // or their names would be marked as the user's own

    auto allPlayed = knockout.unseen({});
    reply.tournament_result_list = knockout.results(allPlayed);
    reply.vote_info_list = group.voteInfos();

    reply.cs_info = New<SSvPvPCSInfo>();
    reply.cs_info->cs_name_short = cup.name();
    reply.cs_info->division_info = cup.describe(group.division);
}

// ---- Matches and teams

static void answer(
    World& world, const PvPCSFinalTournamentWatchMenuRequest& request, PvPCSFinalTournamentWatchMenuResponse& reply) {
    Group group = groupOf(world, request);
    String title = Championship::nameOf(group.isPlayoff ? Playoff : Final);
    group.knockout().watch(world, request.round, request.match_idx, kFinalCategory, title, reply);
    reply.home_vote_num = group.votesFor(reply.home_team_info);  // this "info" is the number of the club
    reply.away_vote_num = group.votesFor(reply.away_team_info);
}

static void answer(
    World& world, const PvPCSFinalTournamentWatchResultRequest& request, PvPCSFinalTournamentWatchResultResponse& reply) {
    Group group = groupOf(world, request);
    Edition& saved = group.cup.saved;
    reportMatch(world, kFinalCategory, reply);
    if (!saved.seen.contains(request.match_log_uid)) saved.seen.add(request.match_log_uid);

    reply.event_id = request.event_id;
    reply.division_info = group.cup.describe(group.division);
    reply.group_idx = group.index;
    reply.tournament_title = Championship::nameOf(group.isPlayoff ? Playoff : Final);

    // The story of the final is told once the user has seen his last match: one that he has lost, or the final itself.
    constexpr int kFinalRound = 1, kOnlyMatch = 1;
    const Played& played = *world.played;
    bool isOwn = reply.team_info_home->is_own || reply.team_info_away->is_own;
    bool isLast = played.match.winner() != played.own || request.match_log_uid == group.knockout().idOf(kFinalRound, kOnlyMatch);
    bool isStoryDue = saved.news && group.cup.isOver() && !group.isPlayoff;  // `news` is what it has to tell
    if (isStoryDue && isOwn && isLast) reply.pvpcs_view_event_id = group.cup.eventId();
}

static void showTeam(const Championship& cup, int club, wire::Record& reply) {
    World& world = cup.world;
    if (club != kOwnClub) return showSquad(world.master(), *rivalClub(world, club), kFirstDeck, reply);

    // Once a tournament has begun, the team plays as it was registered, whatever the user changes. It has a grade from then on.
    Section section = cup.section();
    bool isFixed = (section == Playoff && cup.saved.playoff_grade) || (section == Final && cup.saved.final_grade);
    Ref<Career> team = isFixed ? lineUp(world, cup.lineUpName(section)) : cup.ownClub();
    showSquad(world.master(), *team, kActiveDeck, reply);
}

static void answer(World& world, const PvPCSFinalTeamCopyViewRequest& request, PvPCSFinalTeamCopyViewResponse& reply) {
    // The call doesn't say which championship it is about.
    Championship main(world, Championship::kWeekly);
    bool isInMain = main.saved.division && main.elapsed >= Championship::kPlayoffBegins;
    showTeam(isInMain ? main : Championship(world, Championship::kExtended), request.user_id, reply);
}

static void answer(World& world, const PvPCSFinalVoteTeamInfoRequest& request, PvPCSFinalVoteTeamInfoResponse& reply) {
    showTeam(Championship::of(world, request.event_id), request.team_info, reply);
}

// ---- The vote

static void answer(World& world, const PvPCSFinalVoteTopRequest& request, PvPCSFinalVoteTopResponse& reply) {
    enum VoteType { NoVote, Open, Voted, Over, OverWithVote };
    Championship cup(world, Championship::isExtendedEvent(request.event_id));

    auto vote = reply.platinum_info = New<SSvPvPCSFinalVotePlatinumDivisionInfo>();
    reply.cs_info = cup.info();

    // The story of last week's vote leads here, too. If the next championship has begun by then, it has no clubs to support yet.
    reply.home_flg = !cup.isOf(request.event_id) || cup.elapsed < Championship::kPlayoffBegins;
    reply.is_vote_term = cup.isVoteTerm();

    vote->division_info = cup.describe(cup.divisions()[0]);
    vote->tournament_title = titleOf(0);
    vote->prize = votePrize()->num;
    bool isBeforeRounds = cup.elapsed < Championship::kFinalRoundsBegin;
    bool hasVoted = cup.saved.vote != 0;
    if (isBeforeRounds) vote->vote_type = hasVoted ? Voted : Open;
    else vote->vote_type = hasVoted ? OverWithVote : Over;
    vote->message = hasVoted && cup.isOver() ? "このクラブを応援しました。"
                    : hasVoted               ? "このクラブを応援しています。"
                    : cup.isVoteTerm()       ? "優勝すると思うクラブを1つ選んでください。"
                                             : "現在は応援を受け付けていません。";

    for (auto& division : cup.divisions().subspan(1)) {  // these take no votes
        auto other = New<SSvPvPCSFinalVoteOtherDivisionInfo>();
        other->division_info = cup.describe(division);
        other->tournament_title = titleOf(0);
        other->vote_type = isBeforeRounds ? NoVote : Over;
        reply.other_info_list.add(other);
    }

    if (!hasVoted) return;
    auto supported = profileOf(world, cup.saved.vote);
    vote->emblem_id = supported->emblem_id;
    vote->team_name = supported->team_name;
}

static void answer(World& world, const PvPCSFinalVoteExecRequest& request, PvPCSFinalVoteExecResponse&) {
    Group group = groupOf(world, request);
    if (!group.cup.isVoteTerm() || !group.takesVotes())
        refuse("PVPCS_FINAL_VOTE_DEADLINE_OVER", "現在は応援を受け付けていません。");
    if (group.cup.saved.vote) refuse("PVPCS_FINAL_VOTE_ALREADY", "応援できるクラブは1つだけです。");

    int club = group.knockout().clubs.get(request.team_idx);  // 0 when there is no such place
    if (!club) refuse("DATA_NOT_EXIST", "この編成は見つかりませんでした。");
    group.cup.saved.vote = club;
}

// ---- Stories that tell news. When there is no news, the reply has no story, and the client goes straight on.

static void answer(World& world, const PvPCSFinalVoteResultRequest& request, PvPCSFinalVoteResultResponse& reply) {
    Championship cup = Championship::of(world, request.event_id);
    auto news = std::exchange(cup.saved.vote_news, nullptr);
    if (!news) return;
    if (cup.isOver()) payForVote(cup);  // otherwise it is old news, of a championship that has been paid for
    reply.skit = skit(world, news->prize_cell_list.empty() ? "vote_missed" : "vote_won");
    reply.skit->pvp_cs_vote_result = news;
}

static void answer(World& world, const PvPCSSectionResultRequest& request, PvPCSSectionResultResponse& reply) {
    // In the order of `Section`.
    constexpr int kTops[] = {GameDef::DESTINATION_TYPE_PVP_CS_QUALIFY_PRE_TOP, GameDef::DESTINATION_TYPE_PVP_CS_QUALIFY_LAST_TOP,
        GameDef::DESTINATION_TYPE_PVP_CS_FINAL_TOP, GameDef::DESTINATION_TYPE_PVP_TOP, GameDef::DESTINATION_TYPE_PVP_CS_PLAYOFF};
    constexpr int kOut = 1;  // a result_type

    Championship cup(world, Championship::isExtendedEvent(request.event_id));
    reply.dest_type = kTops[cup.section() - QualifyPre];
    reply.dest_val1 = cup.info()->event_id;
    reply.dest_val2 = cup.isExtended;

    auto news = std::exchange(cup.saved.news, nullptr);
    if (!news) return;

    if (request.open_all_result_flag && cup.isOver()) cup.saved.seen.addAll(cup.final(cup.division()).unseen(cup.saved.seen));
    if (cup.isOver()) payForFinal(cup);

    reply.skit = skit(world, news->result_type == kOut ? "championship_out" : "championship_through");
    reply.skit->pvp_cs_info = news;
}

ANSWERS(PvPChampionshipCalls, DbgCalls)

}  // namespace sandbox
