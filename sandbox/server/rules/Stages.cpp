/*
 * Turns stage events into ordinary matches against computer-run clubs. A rival is never stored
 * here: stageTeamId() packs club and grade into one number, and stageTeam() builds the rival anew
 * from it whenever a fixture or a story needs him. Menu and match both go through fixtureOf(), so
 * they name the same opponent, category and title. playStage() then pays, plays, trains and awards
 * in that order, since the win prizes depend on the finished result.
 */
#include "sandbox/server/rules/Stages.h"

#include "api/Views.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Rewards.h"
#include "sandbox/server/rules/Skits.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

// ---- Prizes

StageCells prizeCells(World& world, const StagePrizes& prizes) {
    StageCells cells(0);
    for (auto& prize : prizes) {
        cells.add(New<SSvPrizeDialogCell>());
        cells.last()->prize = prize;
        // Only a prize that is a player gets a card to display; for the others the id means
        // something else.
        if (prize->type == GameDef::PRIZE_TYPE_PLAYER) cells.last()->player = displayOf(world, prize->id);
    }
    return cells;
}

void award(World& world, const StagePrizes& prizes) {
    for (auto& prize : prizes) {
        if (isPerson(*prize)) present(world, prize, nameOf(world, *prize), "イベントの報酬");
        else world.give(*prize);
    }
}

// The pick wraps around the catalogue of that rarity: with 8 ids, pick 10 takes index 2. It must
// not be negative, and the rarity needs at least one id.
Ref<SSvPrize> starPlayer(int rarity, int pick) {
    auto ids = catalogue(rarity);
    return prizeOf(GameDef::PRIZE_TYPE_PLAYER, ids[pick % ids.size()], 1);
}

// ---- Opponents

// The id of a team tells its grade and its club: it is the first id, plus a thousand for each grade, plus the club's row.
constexpr int kFirstStageTeam = 47'000'000, kClubsOfGrade = 1000;

// With pick 5, grade 3 and at least 7 rows, the club is 6 and the id 47,003,006. The cap on the
// rows keeps the club below 1000, so that it can't spill into the grade. A grade below 1 counts as
// 1. The table needs a row besides row 0.
int stageTeamId(World& world, int pick, int grade) {
    int rows = std::min(world.master().c1->ClubTeam.size(), kClubsOfGrade);
    int club = 1 + pick % (rows - 1);  // row 0 stands for "no club"
    return kFirstStageTeam + std::max(grade, 1) * kClubsOfGrade + club;
}

// Holds for grades up to 999; grade 1000 would already reach 48,000,000.
bool isStageTeam(int teamId) { return teamId / 1'000'000 == kFirstStageTeam / 1'000'000; }

std::pair<String, int> nameAndEmblem(World& world, int teamId) {
    auto club = world.master().c1->ClubTeam.get(teamId % kClubsOfGrade);
    if (!club) refuseUnknown();
    return {club->name, club->emblem};
}

Ref<Career> stageTeam(World& world, int teamId) {
    auto [name, emblem] = nameAndEmblem(world, teamId);
    // The division drops the club: 47,003,006 leaves 3006, which gives grade 3.
    int grade = (teamId - kFirstStageTeam) / kClubsOfGrade;
    return newRival(world.master(), name, emblem, grade);
}

// ---- Tasks

using Stats = const SSvMatchResultTeamStats&;
// In the order of Task.
constexpr std::pair<const char*, bool (*)(Stats own, Stats other)> kTasks[] = {
    {"試合に勝利する", [](Stats, Stats) { return true; }},
    {"2得点以上で勝利する", [](Stats own, Stats) { return own.goal >= 2; }},
    {"無失点で勝利する", [](Stats, Stats other) { return other.goal == 0; }},
    {"2点差以上で勝利する", [](Stats own, Stats other) { return own.goal - other.goal >= 2; }},
    {"シュート7本以上で勝利する", [](Stats own, Stats) { return own.shoot >= 7; }},
    {"カードを受けずに勝利する", [](Stats own, Stats) { return own.yellow + own.red == 0; }},
};

String textOf(Task task) { return kTasks[int(task)].first; }

// The win is checked first, so the tests in kTasks look only at what they ask besides. The two
// sides have indices 0 and 1, hence 1 - own is the opponent.
bool isDone(Task task, const Played& played) {
    return played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN &&
           kTasks[int(task)].second(*played.match.stats[played.own], *played.match.stats[1 - played.own]);
}

// ---- Matches

Ref<SSvSkitInfo> storyBeforeFinal(World& world, int teamId) {
    auto story = skit(world, "tower_final");
    castRival(*story, *stageTeam(world, teamId));
    return story;
}

static Fixture fixtureOf(World& world, const Stage& stage) {
    return {stageTeam(world, stage.teamId), stage.category, stage.title};
}

void announceStage(World& world, const Stage& stage, const DeckChoice& choice, wire::Record& menu) {
    // The menus of events have only some of a league's fields, and take over those.
    Match::MatchLeagueMenuResponse all;
    announce(world, fixtureOf(world, stage), choice, all);
    for (auto& team : all.team_info_a_list) {
        team->is_npc = 1;
        team->npc_team_id = stage.teamId;
    }
    SSvGameChanges money;
    money.resource = world.resource();
    copySameFields(money, menu);
    copySameFields(all, menu);
}

Played& playStage(World& world, const Stage& stage, const DeckChoice& choice, wire::Record& reply) {
    payEnergy(world, stage.energy);
    Played& played = play(world, fixtureOf(world, stage), choice, reply);
    trainPlayers(world, played, stage.exp);
    auto prize = New<SSvMatchResultPrize>();
    played.result->match_prize = prize;
    prize->prize_list = stage.prizes;
    // Without a win the list is empty, so the reply shows no win prizes and the second award()
    // gives nothing.
    prize->win_prize_list = isDone(Task::Win, played) ? stage.winPrizes : StagePrizes(0);
    award(world, prize->prize_list);
    award(world, prize->win_prize_list);
    return played;
}

Ref<SSvScheEnRecoveryInfo> energyOffer(World& world, int needed) {
    auto offer = energyOffer(world);
    offer->need_sche_en = needed;
    return offer;
}

}  // namespace sandbox
