/*
 * Plays large numbers of simulated football matches between chosen line-ups and prints figures
 * about them, each beside the range it should lie in. The play functions build line-ups, either
 * from the clubs of a world or from players of equal strength, and hand them to the threaded
 * `play`, often through `compare`. Each finished match is reduced to two `Count`s, one per team,
 * and `Results` turns the list of them into sums, means and shares for `tell`. The place in that
 * pair carries the meaning: index 0 is the home team, or after `compare` the team under test. A
 * figure outside its range is only marked in the printed line and fails nothing.
 */
#include "api/Common.h"
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/League.h"
#include "api/MasterIds.h"
#include "api/MatchCoachingDef.h"
#include "api/NpcArena.h"
#include "api/Player.h"
#include "api/SavedNpcArena.h"
#include "engine/Files.h"
#include "matchcore/Pitch.h"
#include "sandbox/matches/Play.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/FreshHome.h"
#include "tests/sandbox/Ask.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdio>
#include <thread>

using namespace Palvo::HttpRequest;
using namespace sandbox;
using namespace sandbox::matches;

namespace {

struct Range {
    double low, high;
};
// A tenth of the value to each side, so the room grows with the figure: about(2.6) is 2.34 to
// 2.86, about(70) is 63 to 77. The value must be positive, as a negative one would swap the two
// bounds and leave nothing inside.
constexpr Range about(double value) { return {value * .9, value * 1.1}; }

// Shares of matches that are won or lost, in percent. With other seeds, such a share of 2,000 matches differs by up to two points: every
// range leaves room for that.
constexpr Range shareFrom(double least, double most) {
    constexpr double kChance = 2;
    return {least - kChance, most + kChance};
}
// Two points for the wanted value itself, and two more for chance from shareFrom: aboutShare(44)
// becomes shareFrom(42, 46), which is 40 to 48.
constexpr Range aboutShare(double percent) { return shareFrom(percent - 2, percent + 2); }

void tell(const std::string& what, double figure, Range wanted) {
    // Both bounds belong to the range. A figure that is not a number, such as 0 / 0, fails both
    // comparisons and is marked too.
    bool isWanted = figure >= wanted.low && figure <= wanted.high;
    std::printf("%s %-55s %6.2f   %6.2f to %.2f\n", isWanted ? " " : "!", what.c_str(), figure, wanted.low, wanted.high);
}

// ---- What is counted in a match, for each team

struct Count {
    // All fields are doubles, so that conditions can be added as 0 or 1 and `Results` can reach
    // each field through the same kind of member pointer. Goals from free kicks have no field of
    // their own, which is why the shares wanted in the league, 70, 13 and 8, do not add up to 100.
    double goals = 0, fromOpenPlay = 0, fromCorners = 0, fromPenalties = 0, ofStrikers = 0;
    double wins = 0;  // 1 or 0
    double passes = 0, arrived = 0, shortPasses = 0, crosses = 0, throwIns = 0, corners = 0;
    double frames = 0;  // with the ball
    // The numbers of centre-backs and strikers are taken once a match from the formation. They are
    // what the touches are divided by to get the figure for a single player.
    double centreBacks = 0, touchesOfCentreBacks = 0, strikers = 0, touchesOfStrikers = 0;
    // `backs` grows by one for each back in each defending step: four backs over 100 such steps
    // make 400. Dividing the metres by it gives the mean distance of one back.
    double backs = 0, metresOfBacks = 0;  // before their goal, summed over all steps in which they defend
};
using Counts = std::array<Count, 2>;

// An exact comparison: a slot just short of depth 1 does not count as a striker.
bool isStriker(const Formation& formation, int slot) { return formation.depth(slot) == 1; }
// Slot 0 is the keeper, who would otherwise pass for a back by his depth alone.
bool isBack(const Formation& formation, int slot) { return slot > 0 && formation.depth(slot) < .2f; }

bool isCentreBack(const Formation& formation, int slot) {
    constexpr float kMiddle = 6;  // metres to each side
    return isBack(formation, slot) && std::abs(formation.defend(slot, {}).x) < kMiddle;
}

// The set piece that a goal came from. Throw-ins count as open play.
int originOf(const Steps& steps, const matches::Event& goal) {
    constexpr int kSetPieces[] = {MTC_RESTART_CORNERKICK, MTC_RESTART_PENALTYKICK, MTC_RESTART_FREEKICK};
    constexpr int kAfterIt = 6;  // steps
    // Walks backwards from the step of the goal, so the latest set piece wins if there are two. A
    // goal in step 40 looks at steps 40 down to 34, and one in step 3 stops at step 0. A restart
    // counts only if the scoring team had the ball in that step, so a corner of the other team
    // before a counter-attack is passed over.
    for (int i = goal.step; i >= std::max(0, goal.step - kAfterIt); --i) {
        const Step& step = steps[size_t(i)];
        if (step.offence == goal.team && std::ranges::count(kSetPieces, step.restart)) return step.restart;
    }
    return MTC_RESTART_INVALID;
}

void countGoals(const Play& play, const Formation& formation, int team, Count& count) {
    for (const matches::Event& event : play.events) {
        if (event.type != matches::Event::Goal || event.team != team) continue;
        // MTC_RESTART_INVALID stands for open play here. A goal from a free kick adds to none of
        // the three origins, though it is part of the goals in the tally.
        int origin = originOf(play.stage.steps, event);
        count.fromOpenPlay += origin == MTC_RESTART_INVALID;
        count.fromCorners += origin == MTC_RESTART_CORNERKICK;
        count.fromPenalties += origin == MTC_RESTART_PENALTYKICK;
        count.ofStrikers += isStriker(formation, play.stage.steps[size_t(event.step)].touched.slot);
    }
}

void countAttack(const Step& step, const Formation& formation, Count& count) {
    count.throwIns += step.restart == MTC_RESTART_THROWIN;
    // Steps without a playset have a negative number, which must not reach kindOf.
    count.shortPasses += step.playset >= 0 && kindOf(step.playset).family == Family::ShortPass;
    count.crosses += step.kick == Kick::PASS_LOBBING_CROSS_LEFT || step.kick == Kick::PASS_LOBBING_CROSS_RIGHT;
    // Restarts, passes and crosses are counted before this line because they need no actor. The
    // touches below read the actor's slot and do.
    if (!step.actor) return;
    count.touchesOfCentreBacks += isCentreBack(formation, step.actor.slot);
    count.touchesOfStrikers += isStriker(formation, step.actor.slot);
}

void countDefence(const Step& step, const Formation& formation, int team, Count& count) {
    // In even phases team 0 has its own goal at negative z and team 1 at positive z; in odd phases
    // it is the other way round. The sign turns z into metres towards the opponent, so
    // PALVO_PITCH_Z + z * ahead is the distance from the own goal line in both halves. A back of
    // team 1 at z = 30 in phase 0 stands 30 metres nearer his goal than the middle of the pitch.
    float ahead = (team == 0) == (step.phase % 2 == 0) ? 1 : -1;  // they change ends
    for (int slot = 1; slot < 11; ++slot) {
        if (!isBack(formation, slot)) continue;
        ++count.backs;
        count.metresOfBacks += Pitch::PALVO_PITCH_Z + step.end[team][slot].at.z * ahead;
    }
}

// Takes what the match has already tallied and derives the rest from its steps and events. It must
// be called after `run`, with the formation that this team played in, since slots only have a
// meaning within their formation.
Count countOf(const Play& play, const Formation& formation, int team) {
    const Tally& tally = play.tallies[team];
    Count count = {.goals = double(tally.goals),
        .wins = double(tally.goals > play.tallies[1 - team].goals),
        .passes = double(tally.passes),
        .arrived = double(tally.arrived),
        .corners = double(tally.corners),
        .frames = tally.frames};

    for (int slot = 1; slot < 11; ++slot) {
        count.centreBacks += isCentreBack(formation, slot);
        count.strikers += isStriker(formation, slot);
    }
    // Each step goes to exactly one of the two: whenever this team is not the offence, the step
    // counts as defending.
    for (const Step& step : play.stage.steps)
        if (step.offence == team) countAttack(step, formation, count);
        else countDefence(step, formation, team, count);

    countGoals(play, formation, team, count);
    return count;
}

// ---- Many matches

struct Results : std::vector<Counts> {
    using std::vector<Counts>::vector;

    // `what` points to a field of `Count`, so one function serves them all: sum(&Count::goals, 0)
    // adds up the goals of the first team.
    double sum(double Count::*what, int team) const {
        double sum = 0;
        for (const Counts& counts : *this) sum += counts[size_t(team)].*what;
        return sum;
    }
    double sum(double Count::*what) const { return sum(what, 0) + sum(what, 1); }
    double mean(double Count::*what, int team) const { return sum(what, team) / double(size()); }
    // Divides by matches and not by teams, so two goals each in a single match make a mean of 4.
    // The overload with a team gives 2.
    double mean(double Count::*what) const { return sum(what) / double(size()); }
    double wins(int team) const { return 100 * mean(&Count::wins, team); }  // percent
};

// Holds references only, so the line-ups must outlive the match that is played with them.
struct Pair {
    const Lineup &home, &away;
};

// `pairOf` says who meets in a match, by its number. All cores play.
template <class PairOf>
Results play(int matches, const PairOf& pairOf) {
    // Filled to its full size beforehand, so that each thread writes to elements of its own,
    // without a lock and without the vector moving in memory.
    Results results(size_t(matches), Counts{});
    std::atomic<int> next = 0;

    auto work = [&] {
        // Each thread takes the next free number in one atomic step, so no match is played twice
        // and a thread with short matches simply takes more of them. The counter ends above
        // `matches`, as each thread has to draw one number too many before it stops.
        for (int match = next++; match < matches; match = next++) {
            Pair pair = pairOf(match);
            // The seed depends on the match number alone and not on the thread. Two comparisons
            // therefore run over the same seeds, 1 to 2000.
            Play play(pair.home, pair.away, Kind::League, uint64_t(match + 1));
            play.run();
            results[size_t(match)] = {countOf(play, pair.home.formation, 0), countOf(play, pair.away.formation, 1)};
        }
    };

    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::thread::hardware_concurrency(); ++i) workers.emplace_back(work);
    // The destructor of a jthread joins it. Without this line, `results` could be returned while
    // matches are still being written into it.
    workers.clear();  // waits for them
    return results;
}

// Each is at home in every other match. In the results, `one` comes first.
Results compare(const Lineup& one, const Lineup& other) {
    constexpr int kMatches = 2000;
    Results results = play(kMatches, [&](int match) { return match % 2 ? Pair{other, one} : Pair{one, other}; });
    // `other` was at home in the odd matches, so its count stands first there. The swap puts `one`
    // at index 0 throughout, which wins(0) and mean(..., 0) rely on.
    for (size_t i = 1; i < results.size(); i += 2) std::swap(results[i][0], results[i][1]);
    return results;
}

void tellWins(const std::string& who, const Results& results, Range wins, Range losses) {
    // The wins of team 1 are the defeats of team 0. Draws are not printed, but are what remains:
    // 43 and 33 leave 24.
    tell(who + ": wins, %", results.wins(0), wins);
    tell(who + ": defeats, %", results.wins(1), losses);
}

// As two clubs would meet.
constexpr bool kAtHome = true;
std::array<Lineup, 2> lineupsOf(const Master& master, const Career& one, const Career& other, bool isAtHome = false) {
    // Both decks and both sides have to exist before useTactics, which takes the two teams
    // together. Only then are the sides turned into line-ups.
    Ref<SSvTeamDeckData> decks[] = {deckOf(one, 0), deckOf(other, 0)};
    Side sides[] = {sideOf(master, one, *decks[0]), sideOf(master, other, *decks[1])};
    // Only the first club is cheered on, and only if asked for. Line-ups for `compare` are made
    // without it, since there the teams change places and the support would travel with one of
    // them.
    if (isAtHome) cheerOn(sides[0]);
    useTactics(master, sides, decks);
    return {lineupOf(sides[0]), lineupOf(sides[1])};
}

// ---- The league

// All clubs of the grown club's league against each other, home and away.
void playLeague() {
    constexpr int kSeasons = 12;
    FreshHome home;
    World world(files::dataFolder() + "/worlds");
    world.create();
    const Master& master = world.master();

    // The user's club is put in by hand and the loop adds only entrants marked as NPCs.
    Array<Ref<Career>> clubs = {Ref<Career>(&world.career())};
    for (auto& entrant : world.career().league)
        if (entrant->standing->is_npc) clubs.add(rivalOf(master, *entrant));

    std::vector<std::array<Lineup, 2>> pairs;
    // Runs over ordered pairs, so each two clubs meet twice, once on either ground. Ten clubs
    // would give 90 pairs and, over 12 seasons, 1,080 matches.
    for (auto& home : clubs)
        for (auto& away : clubs)
            if (home != away) pairs.push_back(lineupsOf(master, *home, *away, kAtHome));

    Results all = play(int(pairs.size()) * kSeasons, [&](int match) {
        // Goes round the list of pairs once per season: with 90 pairs, match 95 is pair 5 again,
        // but with another seed.
        auto& [home, away] = pairs[size_t(match) % pairs.size()];
        return Pair{home, away};
    });
    // Divides the totals of all matches instead of averaging a share for each match, so a match
    // without goals neither divides by zero nor weighs as much as one with six.
    auto share = [&](double Count::*part, double Count::*whole) { return 100 * all.sum(part) / all.sum(whole); };

    tell("goals a match", all.mean(&Count::goals), about(2.6));
    tell("goals from open play, %", share(&Count::fromOpenPlay, &Count::goals), about(70));
    tell("goals from corners, %", share(&Count::fromCorners, &Count::goals), about(13));
    tell("goals from penalties, %", share(&Count::fromPenalties, &Count::goals), about(8));
    tell("goals of strikers, %", share(&Count::ofStrikers, &Count::goals), about(55));
    tell("passes that arrive, %", share(&Count::arrived, &Count::passes), about(78));
    // `share` multiplies by 100, which is taken back here, as this is a number of touches and no
    // percentage: 38 touches by two centre-backs make 19.
    tell("touches of a centre-back", share(&Count::touchesOfCentreBacks, &Count::centreBacks) / 100, about(19));
    tell("touches of a striker", share(&Count::touchesOfStrikers, &Count::strikers) / 100, about(20));
    tell("throw-ins", all.mean(&Count::throwIns), about(14.5));
    tell("corners", all.mean(&Count::corners), about(7.5));
    tell("home wins, %", all.wins(0), aboutShare(44));
    tell("draws, %", 100 - all.wins(0) - all.wins(1), aboutShare(24));
    tell("away wins, %", all.wins(1), aboutShare(32));
}

// ---- Teams that are equal but for one thing

enum { k343 = 1, k442 = 10, k541 = 18 };  // formations of the master data

// All players keep the default strength, so two such teams differ only in their formation. The
// keepers are the first starter and the first on the bench.
Lineup equals(int formation = k442) {
    static const Master master;
    Formation::Cell cells[kStarters];
    auto places = placesOf(master.formation(formation));
    for (int i = 0; i < kStarters; ++i) cells[i] = {places[i]->pos_x, places[i]->pos_y};

    Lineup lineup{.players = std::vector<Strength>(kStarters + kBench), .formation = Formation(cells)};
    lineup.players[0].keeper = lineup.players[kStarters].keeper = true;
    return lineup;
}

// Gives the players of `formation` what useAffinity grants them against `other`. Both decks share
// one head coach and the balanced tactics, so the formations are all that differs between them.
// The opponent in the comparison is a plain `equals` and gets nothing.
Lineup withAdvantage(int formation, int other) {
    static const Master master;
    SSvTeamDeckData decks[2];
    for (auto& deck : decks) {
        deck.hc_id = master.c2->Headcoach[0]->headcoach_id;
        deck.tactics_id = TacticsDef::BALANCE;
    }
    decks[0].formation_id = formation;
    decks[1].formation_id = other;

    Lineup lineup = equals(formation);
    Side side{.players = lineup.players};
    useAffinity(master, side, decks[0], decks[1]);
    // `side` works on its own players, so the result has to be copied back into the line-up.
    lineup.players = side.players;
    return lineup;
}

void playFormations() {
    tellWins("3-4-3 against 4-4-2", compare(equals(k343), equals(k442)), aboutShare(43), aboutShare(33));
    tellWins("4-4-2 against 5-4-1", compare(equals(k442), equals(k541)), aboutShare(45), aboutShare(31));
    tellWins("3-4-3 against 5-4-1", compare(equals(k343), equals(k541)), aboutShare(48), aboutShare(30));

    // Four beat three, three beat five, and five beat four.
    tellWins(
        "3-4-3 with its advantage over 5-4-1", compare(withAdvantage(k343, k541), equals(k541)), aboutShare(50), aboutShare(26));
    // The advantage has to turn the result round: without it, 4-4-2 wins 33 and loses 43 against
    // 3-4-3, as the first comparison says from the other side. With it, 39 and 35 are wanted. The
    // same holds for 5-4-1 against 4-4-2, from 31 and 45 to 39 and 35.
    tellWins(
        "4-4-2 with its advantage over 3-4-3", compare(withAdvantage(k442, k343), equals(k343)), aboutShare(39), aboutShare(35));
    tellWins(
        "5-4-1 with its advantage over 4-4-2", compare(withAdvantage(k541, k442), equals(k442)), aboutShare(39), aboutShare(35));

    constexpr float kShifted = 8;  // points
    Lineup defensive = equals();
    for (Strength& player : defensive.players) {
        if (player.keeper) continue;
        // What is added to the defence is taken from the attack, so the sum of the two stays the
        // same for each player.
        player.defence += kShifted;
        player.attack -= kShifted;
    }
    tellWins("defence in place of attack", compare(defensive, equals()), aboutShare(40), aboutShare(34));
}

// As the deck of a club would play with these tactics and this instruction.
Lineup equalsWith(World& world, int tactics, int instruction = 0) {
    const Career& club = world.career();
    // A clone, so that the tactics and the instruction do not stay in the deck of the world's
    // club, from which the next team is made.
    auto deck = clone(deckOf(club, 0));
    deck->tactics_id = tactics;
    giveInstruction(world, instruction, club, *deck);

    Lineup lineup = equals();
    Side side = sideOf(world.master(), club, *deck);
    // The club's own players give way to the equal ones before the instruction is followed, so
    // that its effect lands on the equal team. Players and tactics then go back into the line-up,
    // while the formation stays that of `equals`.
    side.players = lineup.players;
    followInstruction(world, side, club, *deck);
    lineup.players = side.players;
    lineup.tactics = side.tactics;
    return lineup;
}

struct Style {
    const char* name;
    int tactics;
    double shortPasses, arrive, ball, crosses, backs;  // what is wanted against a balanced team
};
constexpr Style kStyles[] = {
    {"Balanced", TacticsDef::BALANCE, 59, 80, 50, 8.7, 17.6},
    {"Central Play", TacticsDef::CENTER_ATTACK, 71, 81, 50, 5.5, 17.7},
    {"Possession", TacticsDef::POSESSION, 113, 87, 55, 7.9, 18},
    {"Wing Play", TacticsDef::SIDE_ATTACK, 61, 79, 49, 12.5, 17.4},
    {"Counter", TacticsDef::COUNTER, 53, 75, 51, 8.1, 16.1},
};

void tellStyle(const Style& style, const Results& all) {
    std::string name = std::string(style.name) + ": ";
    auto own = [&](double Count::*what) { return all.sum(what, 0); };
    tell(name + "short passes", all.mean(&Count::shortPasses, 0), about(style.shortPasses));
    tell(name + "passes that arrive, %", 100 * own(&Count::arrived) / own(&Count::passes), about(style.arrive));
    // The frames of both teams are the whole, so the shares of the two add up to 100.
    tell(name + "share of the ball, %", 100 * own(&Count::frames) / all.sum(&Count::frames), about(style.ball));
    tell(name + "crosses and corners", all.mean(&Count::crosses, 0), about(style.crosses));
    tell(name + "back line, metres before its goal", own(&Count::metresOfBacks) / own(&Count::backs), about(style.backs));
}

void playTactics() {
    // One range for wins and for defeats, 32 to 43 with the room for chance: no style may be
    // clearly better than another.
    constexpr Range kEven = shareFrom(34, 41);
    World world(files::dataFolder() + "/worlds");
    world.create();
    std::vector<Lineup> teams;
    for (const Style& style : kStyles) teams.push_back(equalsWith(world, style.tactics));

    // The balanced team plays against itself, which gives the figures that the other styles are
    // measured by.
    tellStyle(kStyles[0], compare(teams[0], teams[0]));
    // Each pair of different styles meets once: five styles make ten comparisons. `teams` has the
    // order of `kStyles`, so one index serves both, and index 0 must stay the balanced style, as
    // the others are described by their matches against it.
    for (size_t one = 1; one < teams.size(); ++one)
        for (size_t other = 0; other < one; ++other) {
            Results all = compare(teams[one], teams[other]);
            tellWins(std::string(kStyles[one].name) + " against " + kStyles[other].name, all, kEven, kEven);
            if (other == 0) tellStyle(kStyles[one], all);
        }
}

void playInstructions() {
    World world(files::dataFolder() + "/worlds");
    world.create();
    Lineup usual = equalsWith(world, TacticsDef::BALANCE);
    // The team with the instruction is team 0, so goals scored are read from team 0 below and
    // goals conceded from team 1.
    auto follow = [&](int instruction) { return compare(equalsWith(world, TacticsDef::BALANCE, instruction), usual); };

    Results attack = follow(MatchCoachingDef::GO_GET_GOAL);
    tellWins("Attack!", attack, aboutShare(40), aboutShare(35));
    tell("Attack!: goals scored", attack.mean(&Count::goals, 0), about(1.49));

    Results hold = follow(MatchCoachingDef::DEFEND_WITH_FULL_POWER);
    tellWins("Hold on!", hold, aboutShare(43), aboutShare(32));
    tell("Hold on!: goals conceded", hold.mean(&Count::goals, 1), about(1.2));

    Results run = follow(MatchCoachingDef::FULL_POWER_FROM_FIRST_HALF);
    tellWins("All out from the start!", run, aboutShare(41), aboutShare(33));
    tell("All out from the start!: goals conceded", run.mean(&Count::goals, 1), about(1.31));

    Results form = follow(MatchCoachingDef::CONDITION_UP);
    tellWins("Play into form!", form, aboutShare(41), aboutShare(34));
    tell("Play into form!: passes that arrive, %", 100 * form.sum(&Count::arrived, 0) / form.sum(&Count::passes, 0), about(82));
}

// ---- What the user trains

// The grown club against its twin, in which each player is changed.
template <class Change>
Results playAgainstTwin(World& world, const Change& change) {
    auto usual = clone(world->main_career);
    // Form is levelled before the second clone is taken, so that both teams start alike and only
    // `change` sets them apart.
    for (auto& player : usual->players) player->cond = kUsualForm;
    auto changed = clone(usual);
    for (auto& player : changed->players) change(*player);
    // Has to follow the changes, so that the evaluation sees the new values of the players. The
    // twin is left as it was cloned.
    evaluate(*changed, world.master());

    auto [one, other] = lineupsOf(world.master(), *changed, *usual);
    return compare(one, other);
}

void playTraining() {
    FreshHome home;
    World world(files::dataFolder() + "/worlds");
    world.create();

    auto learn = [](SSvPlayerDetail& player) {
        for (auto& skill : player.ps_skls) {
            // Moves the id up by as many steps as the level still lacks, as the ids of a skill's
            // levels follow one another. If the highest level were 5, a skill of level 2 with id
            // 102 would become 105. The id must be changed first: once the level is overwritten,
            // the difference is 0.
            skill->ids[0] += kMostLevel - skill->lvs[0];
            skill->lvs[0] = kMostLevel;
        }
    };
    tellWins("all skills at their highest level", playAgainstTwin(world, learn), aboutShare(39), aboutShare(31));
    tellWins("play styles mastered", playAgainstTwin(world, [](SSvPlayerDetail& player) { player.ps_m_lv = 9; }),
        aboutShare(42.5), aboutShare(28.5));

    auto playIn = [&](int form) { return playAgainstTwin(world, [=](SSvPlayerDetail& player) { player.cond = form; }); };
    tellWins("all in their best form", playIn(kBestForm), aboutShare(42), aboutShare(29));
    // A lower number is a better form, so one step up is minus one.
    tellWins("all one step up", playIn(kUsualForm - 1), aboutShare(38.5), aboutShare(32.5));
    tellWins("all one step down", playIn(kUsualForm + 1), aboutShare(31.5), aboutShare(40));
    tellWins("all in their worst form", playIn(kWorstForm), aboutShare(28), aboutShare(44));
}

// ---- Opponents whose strength follows the user's

void playOpponents() {
    constexpr int kOpponents = 40;
    FreshHome home;
    World world(files::dataFolder() + "/worlds");
    world.create();
    const Master& master = world.master();

    auto tellClub = [&](const std::string& where, const Array<Ref<Career>>& opponents, const Career& own, double wins) {
        std::vector<std::array<Lineup, 2>> pairs;
        // The user's club always stands first and is not cheered on. Since the places are never
        // swapped, wins(0) can be read directly.
        for (auto& opponent : opponents) pairs.push_back(lineupsOf(master, own, *opponent));
        constexpr int kMatches = 2000;
        Results all = play(kMatches, [&](int match) {
            // The opponents take turns: with 40 of them, each plays 50 of the 2,000 matches.
            auto& [one, other] = pairs[size_t(match) % pairs.size()];
            return Pair{one, other};
        });
        tell(where + ": wins, %", all.wins(0), aboutShare(wins));
    };

    Array<Ref<Career>> inArena(0);
    for (int pick = 0; pick < kOpponents; ++pick) {
        constexpr int kElite = 3;
        world.advance(kDay);
        world.ofAccount<SavedNpcArena>().daily = nullptr;  // yesterday's opponents would stay until the arenas are entered
        inArena.add(stageTeam(world, ask(world, NpcArena::NpcArenaDailyDetailRequest(kElite))->daily_arena->npc_team_id));
    }
    tellClub("Elite Arena", inArena, *world->main_career, 34);

    auto tellStarChallenge = [&](const std::string& companions, double practice, double hard) {
        // Begins a run with the companions chosen at that moment. It has to come first, as the
        // squad is read from that run.
        ask(world, EventNurture::EventNurtureBeginRequest());
        auto own = asClub(world, *nurture::runOf(world).squad);
        auto onCards = [&](int type) {
            Array<Ref<Career>> opponents(0);
            for (int place = 0; place < kOpponents; ++place) {
                auto opponent = nurture::opponentOf(world, type, 1, place);
                opponents.add(newRival(master, opponent.name, opponent.emblem, opponent.grade));
                // The rival is made from name, emblem and grade alone, so the tactics of the card
                // are set afterwards.
                opponents.last()->decks[0]->tactics_id = opponent.tactics;
            }
            return opponents;
        };
        tellClub("practice with " + companions, onCards(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL), *own, practice);
        tellClub("hard match with " + companions, onCards(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD), *own, hard);
    };

    ask(world, EventNurture::EventNurtureIntroPlayerAutoSetRequest(1, 0));
    tellStarChallenge("the best companions", 72, 30);

    auto& event = nurture::saved(world);
    // The first run and its companions are cleared, so that the next request begins anew with the
    // weaker ones.
    event.run = nullptr;
    event.companions = Array<int64_t>(0);
    auto isWeaker = [](auto& one, auto& other) { return one->pl_gr_sc < other->pl_gr_sc; };
    // Goes from the lowest score upwards and asks canJoin before each addition, with those already
    // chosen in the list.
    for (auto& player : nurture::candidatesOf(world).sorted(isWeaker))
        if (nurture::canJoin(world, *player)) event.companions.add(player->uniq_id);
    tellStarChallenge("the weakest companions", 33, 7);

    // Must come before the loop, which reads the league of the second career.
    secondCareer(world);
    Array<Ref<Career>> inSecondLeague(0);
    for (auto& entrant : world->second_career->league)
        if (entrant->standing->is_npc) inSecondLeague.add(rivalOf(master, *entrant));
    tellClub("second club's league", inSecondLeague, *world->second_career, 46);
}

}  // namespace

// Whether the matches look like football: each line has a figure and its wanted range, and begins with "!" when it lies outside.
static void matchesInNumbers(benchmark::State& state, void (*tellPart)()) {
    // With one iteration set below, each part runs and prints once. The flush brings its lines out
    // before the benchmark goes on.
    for (auto _ : state) tellPart();
    std::fflush(stdout);
}
BENCHMARK_CAPTURE(matchesInNumbers, league, playLeague)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(matchesInNumbers, formations, playFormations)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(matchesInNumbers, tactics, playTactics)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(matchesInNumbers, instructions, playInstructions)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(matchesInNumbers, training, playTraining)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(matchesInNumbers, opponents, playOpponents)->Iterations(1)->Unit(benchmark::kSecond);
