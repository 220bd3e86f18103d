#include "sandbox/server/rules/CupStage.h"

#include "api/ZIzavMatch.h"
#include "engine/Format.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Standings.h"

#include <bit>

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

constexpr int kNobody = -1;
constexpr int kExtraTime = 4;   // as the last phase of a match
constexpr int kLastRounds = 3;  // from the quarter-finals on, all matches of a large bracket are shown together
constexpr int kLastBlock = 9;   // the number of the block that shows them
constexpr int kPairs[kGroupSize - 1][kGroupSize] = {{0, 1, 2, 3}, {2, 0, 3, 1}, {0, 3, 1, 2}};  // day by day, hosts first

Ref<CupStage> newStage(const Array<Ref<LeagueClub>>& teams) {
    auto stage = New<CupStage>();
    for (auto& team : teams) {
        auto fresh = clone(team);
        auto& row = *fresh->standing;
        row.point = row.match_num = row.win_num = row.draw_num = row.lose_num = 0;
        row.goal_score = row.lost_score = row.diff_score = 0;
        fresh->rank_old = row.rank = 0;
        stage->teams.add(fresh);
    }
    return stage;
}

int groupsOf(const CupStage& stage) { return stage.teams.size() / kGroupSize; }

Array<Ref<LeagueClub>> groupOf(const CupStage& stage, int group) {
    Array<Ref<LeagueClub>> teams(0);
    for (int i = 0; i < kGroupSize; ++i) teams.add(stage.teams[group * kGroupSize + i]);
    return teams;
}

Ref<SSvMatchTournamentResult> tieOf(const CupStage& stage, int round, int team) {
    auto* tie = stage.bracket.find(
        [&](auto& one) { return one->round == round && (one->team_idx_left == team || one->team_idx_right == team); });
    return tie ? *tie : nullptr;
}

void advance(CupStage& stage, SSvMatchTournamentResult& tie, int winner) {
    tie.team_idx_win = winner;
    tie.is_draw_red_line = 1;  // the line from this match to the next one

    // Ties 1 and 2 lead to the first one of the next round, 3 and 4 to the second.
    int nextMatch = (tie.match_idx + 1) / 2;
    bool isLeft = tie.match_idx % 2 == 1;
    for (auto& next : stage.bracket) {
        if (next->round != tie.round - 1 || next->match_idx != nextMatch) continue;
        if (isLeft) next->team_idx_left = winner;
        else next->team_idx_right = winner;
    }
}

// A draw goes into extra time, and then to penalties.
void breakTie(SSvMatchTeamMatching& match, matches::Dice& dice) {
    bool hostsWin = dice.happens(.5f);
    bool endsInExtraTime = dice.happens(.5f);
    if (endsInExtraTime) {
        int& goalsOfWinner = hostsWin ? match.goal_h : match.goal_a;
        ++goalsOfWinner;
        match.last_phase = kExtraTime;
    } else {
        match.goal_pk_h = hostsWin ? 4 : 3;
        match.goal_pk_a = hostsWin ? 3 : 4;
        match.last_phase = GameDef::MATCH_PLAYHISTORY_PHASE_PKMATCH;
    }
    match.result = hostsWin ? GameDef::MATCH_RESULT_SINGLE_WIN : GameDef::MATCH_RESULT_SINGLE_LOSE;
}

// A large bracket is shown in blocks. Each sends one team to the last rounds, which are a block of their own.
int blockOf(const SSvMatchTournamentResult& tie) {
    if (tie.round <= kLastRounds) return kLastBlock;
    constexpr int kFinalOfBlock = kLastRounds + 1;          // the round in which a block has one match left
    int matchesInBlock = 1 << (tie.round - kFinalOfBlock);  // each round before has twice as many
    return 1 + (tie.match_idx - 1) / matchesInBlock;
}

void showBracket(const CupStage& stage, int round, StageView& view) {
    view.tournament_result_list = stage.bracket.map([](auto& tie) { return clone(tie); });
    view.tournament_block_list = stage.bracket.map([](auto& tie) {
        auto info = New<ZIzavMatch::SSvZMTournamentBlockInfo>();
        info->round_idx = tie->round;
        info->match_idx = tie->match_idx;
        info->view_block = blockOf(*tie);
        return info;
    });
    auto own = tieOf(stage, round, ownTeamIn(stage));
    if (!own) return;
    view.round_idx = round;
    view.match_idx = own->match_idx;
    view.view_block = blockOf(*own);
    view.block_name = view.view_block == kLastBlock ? String("決勝ブロック") : Format::text("第{0}ブロック", view.view_block);
}

}  // namespace

Ref<CupStage> newGroups(const Array<Ref<LeagueClub>>& teams) { return newStage(teams); }

Ref<CupStage> newKnockout(const Array<Ref<LeagueClub>>& teams) {
    auto stage = newStage(teams);

    int places = int(std::bit_ceil(unsigned(teams.size())));
    int rounds = std::countr_zero(unsigned(places));

    for (int round = rounds; round >= 1; --round)
        for (int match = 0; match < 1 << (round - 1); ++match) {
            auto tie = New<SSvMatchTournamentResult>();
            tie->round = round;
            tie->match_idx = match + 1;
            tie->team_idx_win = tie->team_idx_left = tie->team_idx_right = kNobody;
            stage->bracket.add(tie);
        }

    for (int seed = 0; seed < places / 2; ++seed) {
        // The seeds take turns between the halves of the bracket, which begins with the ties of the first round.
        int firstOfHalf = seed % 2 == 0 ? 0 : places / 4;
        auto& tie = *stage->bracket[firstOfHalf + seed / 2];
        tie.team_idx_left = seed;

        int other = places - 1 - seed;
        if (other < teams.size()) tie.team_idx_right = other;
        else advance(*stage, tie, seed);
    }

    return stage;
}

// A knock-out has a day for each round. Its bracket begins with the first round, whose number is therefore that of the days.
int daysOf(const CupStage& stage) { return isKnockout(stage) ? stage.bracket[0]->round : kGroupSize - 1; }

static int roundOn(const CupStage& knockout, int day) { return daysOf(knockout) - day; }

int ownTeamIn(const CupStage& stage) {
    auto* own = stage.teams.find([](auto& team) { return !team->standing->is_npc; });
    return int(own - stage.teams.begin());
}

Round matchesOf(const CupStage& stage, int day) {
    Round own(0), others(0);
    int ownTeam = ownTeamIn(stage);

    auto add = [&](int home, int away) {
        auto match = New<SSvMatchTeamMatching>();
        match->team_idx_h = home;
        match->team_idx_a = away;
        bool isOwn = home == ownTeam || away == ownTeam;
        if (isOwn) own.add(match);
        else others.add(match);
    };

    if (isKnockout(stage)) {
        for (auto& tie : stage.bracket) {
            bool areBothKnown = tie->team_idx_left != kNobody && tie->team_idx_right != kNobody;
            if (areBothKnown && tie->round == roundOn(stage, day)) add(tie->team_idx_left, tie->team_idx_right);
        }
    } else if (day < daysOf(stage)) {
        for (int group = 0; group < groupsOf(stage); ++group) {
            int first = group * kGroupSize;
            for (int i = 0; i < kGroupSize; i += 2) add(first + kPairs[day][i], first + kPairs[day][i + 1]);
        }
    }

    own.addAll(others);
    return own;
}

Ref<SSvMatchTeamMatching> ownMatchIn(const CupStage& stage, const Round& round) {
    auto first = round.get(0);
    if (!first) return nullptr;
    int own = ownTeamIn(stage);
    return first->team_idx_h == own || first->team_idx_a == own ? first : nullptr;
}

int winnerOf(const SSvMatchTeamMatching& match) {
    return match.result == GameDef::MATCH_RESULT_SINGLE_WIN ? match.team_idx_h : match.team_idx_a;
}

void playDay(CupStage& stage, const Round& round, uint64_t seed) {
    matches::Dice dice(seed * 100 + uint64_t(stage.day));
    bool isFinal = isKnockout(stage) && stage.day == daysOf(stage) - 1;
    for (auto& match : round) {
        // Leaves the result as it is if the user has played this match.
        playUnseen(stage.teams, *match, dice, isFinal ? Ground::Neutral : Ground::OfHosts);
        if (!isKnockout(stage)) continue;
        if (match->result == GameDef::MATCH_RESULT_SINGLE_DRAW) breakTie(*match, dice);
        auto tie = tieOf(stage, roundOn(stage, stage.day), match->team_idx_h);
        advance(stage, *tie, winnerOf(*match));
    }
    if (!isKnockout(stage))
        for (int group = 0; group < groupsOf(stage); ++group) rank(groupOf(stage, group));
    ++stage.day;
}

Array<Ref<LeagueClub>> passersOf(const CupStage& groups) {
    Array<Ref<LeagueClub>> passers(0);
    for (int place = 1; place <= kPassing; ++place)
        passers.addAll(groups.teams.where([&](auto& team) { return team->standing->rank == place; }));
    return passers;
}

void showStage(const CupStage& stage, int day, const Round& round, StageView& view) {
    // Each kind of competition has its own fields for the id and the day, which counts from 1. All are filled, as a stage doesn't
    // know its kind.
    view.cup_id = view.league_id = view.sp_club_cup_id = view.sp_loser_cup_id = view.sp_national_cup_id = stage.id;
    view.cup_sche_idx = view.league_sche_idx = view.spmatch_sche_idx = day + 1;
    view.matching_list = round;
    if (isKnockout(stage)) return showBracket(stage, roundOn(stage, day), view);
    for (int group = 0; group < groupsOf(stage); ++group) {
        auto table = New<SSvMultiLeagueTeamRanking>();
        table->league_idx = group + 1;
        table->team_ranking_list = tableOf(groupOf(stage, group));
        view.ranking_league_list.add(table);
    }
    // The first table once more, for screens that show a single one.
    view.team_ranking_list = view.ranking_league_list[0]->team_ranking_list;
}

}  // namespace sandbox
