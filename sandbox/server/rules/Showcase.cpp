#include "sandbox/server/rules/Showcase.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MatchTeam.h"
#include "api/Replay.h"
#include "engine/Format.h"
#include "matchcore/Predicates.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using matches::Effect;

namespace {

constexpr int kCombo = 2;         // a formation combination of the master data
constexpr int kHighlight = 1003;  // the staged scene that shows a goal
constexpr int kTries = 100;       // matches among which the best one is looked for
constexpr int kManyTries = 200;   // for a developer's wishes: penalties are rare
constexpr int kRivalEmblem = 2;
constexpr int kOtherEmblem = 7;  // for the rival, if the user's club has kRivalEmblem itself
constexpr int kTrophy = 1;
constexpr int kStrongestTeam = 20;  // the highest id of a team for developers, which is its grade as well
constexpr int kFirstLesson = 5;     // the step at which the tutorial begins to teach

// With these seeds, the grown club's showcase and the first match of every newcomer have all that is wished for, so that nobody
// waits for a search. Once matches go another way, `./test --bench seeds` finds new ones.
constexpr uint64_t kSeedOfShowcase = 23, kSeedOfFirstMatch = 69;

struct Teams {
    matches::Side home, away;
};

Teams teamsOf(World& world, const char* rivalName, int gradesWeaker) {
    auto deck = deckOf(world.career(), kActiveDeck);
    auto rival = newRival(world.master(), rivalName, kRivalEmblem, deck->team_grade - gradesWeaker);
    Teams teams = {sideOf(world.master(), world.career(), *deck), sideOf(world.master(), *rival, *rival->decks[0])};
    auto& own = *teams.home.info->team_edit;
    auto& other = *teams.away.info->team_edit;
    changeAlikeKits(own, other);
    if (own.emblem_id == other.emblem_id) other.emblem_id = kOtherEmblem;
    return teams;
}

using Wishes = std::vector<bool>;  // whether a match meets each of them

matches::Match playWithScenes(const Teams& teams, matches::Kind kind, uint64_t seed) {
    const matches::Staging everyGoalStaged = {.scenes = {kHighlight}, .share = 1};
    return matches::simulateMatch(teams.home, teams.away, kind, seed, everyGoalStaged);
}

bool meetsAll(const Wishes& met) { return std::ranges::count(met, false) == 0; }

// The first match that meets all wishes. If there is none, an early wish counts more than all that follow it.
matches::Match pick(const Teams& teams, matches::Kind kind, const std::function<Wishes(const matches::Match&)>& wishesOf,
    uint64_t firstSeed = 1, uint64_t tries = kTries) {
    matches::Match best;
    Wishes bestMet;
    for (uint64_t tried = 0; tried < tries; ++tried) {
        matches::Match match = playWithScenes(teams, kind, firstSeed + tried);
        Wishes met = wishesOf(match);
        if (met <= bestMet) continue;  // compares them wish by wish, from the first one on

        best = match;
        bestMet = met;
        if (meetsAll(met)) break;
    }
    return best;
}

void fillReplay(const matches::Match& match, const char* title, Match::MatchExecResponseBase& replay) {
    constexpr int kHome = 1;  // 2 is the away side
    match.header->match_info = title;
    match.header->trophy_title = title;
    replay.viewer_side = kHome;
    replay.header = match.header;
    replay.work = match.work;
}

template <class Test>
bool hasStep(const matches::Match& match, Test test) {
    return match.work->history.find([&](auto& step) { return test(*step); });
}

bool hasRestart(const matches::Match& match, MTC_RESTART_ID kind) {
    return hasStep(
        match, [&](auto& step) { return step.matchContext->restartInfo && step.matchContext->restartInfo->restartID == kind; });
}

Wishes wishesOfShowcase(const matches::Match& match) {
    constexpr int kOpening = 20;  // steps, to see the players before a scene takes their place
    constexpr int kFouls = 5;     // the first ones bring an injury and a card of each colour
    constexpr int kAway = 1, kKeeper = 0;
    const SSvMatchResultTeamStats& home = *match.stats[0];
    const SSvMatchResultTeamStats& away = *match.stats[1];
    auto isLaterHighlight = [](auto& one) { return one->team_side == 0 && one->st > kOpening; };
    auto isKeepersInjury = [](const matches::Knock& knock) {  // a field player then goes in goal
        return knock.kind == matches::Knock::Hurt && knock.team == kAway && knock.player == kKeeper;
    };

    auto hasChainedSkill = [](auto& step) { return step.playsetResult->chainPSkill > 0; };
    auto isAgainstKeeper = [](auto& step) {
        return step.matchContext->mainContext->subActor->type == int(PLAYSET_ACTORTYPE_ID::GKP);
    };
    auto hitsPost = [](auto& step) {  // only then a step has neither a move nor the end of play
        return step.playsetResult->playsetInfo->playsetID < 0 && step.matchContext->outofplayInfo->outofplayID < 0;
    };

    return {
        match.shootOut[0] > match.shootOut[1],
        match.goals[0] > 0,
        match.work->zevori.find(isLaterHighlight) != nullptr,
        std::ranges::any_of(match.knocks, isKeepersInjury),
        home.offside + away.offside > 0,
        home.foul + away.foul >= kFouls,
        hasRestart(match, MTC_RESTART_THROWIN),
        hasRestart(match, MTC_RESTART_CORNERKICK),
        hasRestart(match, MTC_RESTART_GOALKICK),
        hasStep(match, hasChainedSkill),
        hasStep(match, isAgainstKeeper),
        hasStep(match, hitsPost),
    };
}

// It is won, and teaches what a skill and a highlight are, in this order and without a long wait for either.
Wishes wishesOfFirstMatch(const matches::Match& match) {
    constexpr int kSoon = 30, kBetweenLessons = 3;  // steps

    // The first lesson is about the speed of the match. The skill comes at least two steps after it.
    auto highlight = match.work->zevori.get(0);
    auto skill = match.work->history.find(
        [](auto& step) { return step->playsetResult->execPSkill > 0 && step->matchContext->step > kFirstLesson + 1; });
    int stepOfHighlight = highlight ? highlight->st : 0;
    int stepOfSkill = skill ? (*skill)->matchContext->step : stepOfHighlight;  // without a skill, the two aren't apart
    bool areApart = stepOfSkill + kBetweenLessons < stepOfHighlight;
    bool comeSoon = stepOfSkill < kFirstLesson + kSoon && stepOfHighlight - stepOfSkill < kSoon;
    bool endsTwoNil = match.goals[0] == 2 && match.goals[1] == 0;
    return {match.goals[0] > match.goals[1], areApart, comeSoon, highlight && highlight->team_side == 0, !match.stats[0]->red,
        endsTwoNil};
}

// Every player gets all the skills there are, each in another order: he uses the first that suits.
void teachEverything(const Master& master, std::vector<matches::Strength>& players) {
    size_t learnt = 0;
    for (auto& skill : master.c3->PlayerSkill) {
        bool isSeen = skill->eff_own > 0;       // in a match
        bool isFirstLevel = skill->level == 1;  // each further level has a row of its own
        if (!isFirstLevel || !isSeen) continue;

        bool opensChain = skill->chain_skill_activate_type_1 > 0;
        for (matches::Strength& player : players) {
            ++learnt;
            bool comesFirst = learnt % 3 == 0;  // every third time, which mixes the orders
            auto place = comesFirst ? player.skills.begin() : player.skills.end();
            player.skills.insert(place, {.id = skill->skill_id, .param = skill->eff_val11, .opensChain = opensChain});
        }
    }
}

matches::Side debugSide(World& world, const String& teamId, int combo) {
    int id = int(std::clamp<int64_t>(Format::toWhole(teamId).value_or(1), 1, kStrongestTeam));
    int grade = id;
    auto club = newRival(world.master(), Format::text("Team {0}", id), id, grade);
    matches::Side side = sideOf(world.master(), *club, *club->decks[0]);
    if (combo > 0) side.effects.push_back({Effect::Combo, combo});
    return side;
}

Wishes wishesOfDeveloper(const Dbg::DebugMatchExecRequest& wish, const matches::Match& match) {
    auto stopAt = [](auto& step) {  // how play stops at this step, if it does
        auto& out = step.matchContext->outofplayInfo;
        return out ? MTC_OUTOFPLAY_ID(out->outofplayID) : MTC_OUTOFPLAY_INVALID;
    };

    auto isPenaltyGiven = [&](auto& step) { return stopAt(step) == MTC_OUTOFPLAY_FOUL_PK; };
    auto stops = match.work->history.where([&](auto& step) { return stopAt(*step) != MTC_OUTOFPLAY_INVALID; });

    auto goesIn = [&](auto& foul, auto& next) {
        constexpr int kStepsOfPenalty = 3;
        bool isGoal = IS_OUTOFPLAY_NONPK_GOAL(stopAt(*next));  // PK stands for the shoot-out here, not for a penalty
        return isPenaltyGiven(*foul) && isGoal && next->matchContext->step - foul->matchContext->step <= kStepsOfPenalty;
    };
    bool hasPenaltyGoal = std::ranges::adjacent_find(stops, goesIn) != stops.end();

    auto isInjury = [](auto& step) {
        auto& out = step.matchContext->outofplayInfo;
        return out && IS_FOUL_INJURY(MTC_FOUL_DEGREE(out->foulDegree));
    };
    auto isWantedScorer = [&](auto& goal) { return goal.team == 0 && goal.scorer == wish.goal_ridx; };

    auto hasSkill = [](auto& step) { return step.playsetResult->execPSkill > 0; };

    // What isn't wished for counts as met. `pk_mode` wishes for a shoot-out, `is_pk` for a penalty.
    return {
        !wish.pk_mode || match.shootOut[0] + match.shootOut[1] > 0,
        !wish.is_pk || hasStep(match, isPenaltyGiven),
        !wish.is_pk_goal || hasPenaltyGoal,
        !wish.is_kega || hasStep(match, isInjury),
        wish.goal_ridx < 0 || std::ranges::any_of(match.scorers, isWantedScorer),
        !wish.is_goal || match.goals[0] > 0,
        !wish.is_foul || match.stats[0]->foul + match.stats[1]->foul > 0,
        !wish.is_skill || hasStep(match, hasSkill),
    };
}

Teams teamsOfShowcase(World& world) {
    constexpr int kMidfield = 2, kGradesWeaker = 0;
    Teams teams = teamsOf(world, "FC Showcase", kGradesWeaker);
    // Who weakens each starter of the other side, with a bit for each player: nobody the first, one the second, two the third.
    Array<int> weakened = {0, 0b1, 0b11};
    teams.home.plans = {{.style = GameDef::GAMEPLAN_TYPE_MATCH_ALL, .minute = 50}};

    // clang-format off
    teams.home.effects = {
        {Effect::Combo, kCombo},
        // kind               ability  whose  who weakens whom  area
        {Effect::Captain,     101,     5},
        {Effect::Lane,        112,     6,     weakened},
        {Effect::AttackKey,   131,     9},
        {Effect::Bandiera,    141,     7},
        {Effect::Combination, 151,     8},
    };
    teams.away.effects = {
        {Effect::Support,     103,     3},
        {Effect::BandieraCount, 2},  // two players have one
        {Effect::DefenceKey,  132,     2},
        {Effect::Policy, 3},  // three players have one
        {Effect::Own,         182,     10,    weakened},
        {Effect::Area,        171,     4,     {},               kMidfield},
    };
    // clang-format on

    teachEverything(world.master(), teams.home.players);
    teams.away.players = teams.home.players;  // so that it may end level
    return teams;
}

Teams teamsOfFirstMatch(World& world) {
    constexpr int kGradesWeaker = 2;
    Teams teams = teamsOf(world, "港町FC", kGradesWeaker);
    teachEverything(world.master(), teams.home.players);
    return teams;
}

}  // namespace

void playDebugMatch(World& world, const Dbg::DebugMatchExecRequest& wish, HomeTeam home, Match::MatchExecResponseBase& replay) {
    Teams teams = {debugSide(world, wish.htid, wish.h_combo), debugSide(world, wish.atid, wish.a_combo)};
    if (home == HomeTeam::Own) teams.home = sideOf(world.master(), world.career(), *deckOf(world.career(), kActiveDeck));
    changeAlikeKits(*teams.home.info->team_edit, *teams.away.info->team_edit);

    if (wish.is_skill || wish.force_skill) teachEverything(world.master(), teams.home.players);
    if (wish.force_skill)
        for (auto& player : teams.home.players)
            std::erase_if(player.skills, [&](auto& skill) { return skill.id != wish.force_skill; });

    // In the league there is no shoot-out, and an injury is rare.
    bool isEventful = wish.pk_mode || wish.is_kega;
    auto kind = isEventful ? matches::Kind::Showcase : matches::Kind::League;
    auto wishes = [&](const matches::Match& match) { return wishesOfDeveloper(wish, match); };
    fillReplay(pick(teams, kind, wishes, uint64_t(wish.seed), kManyTries), "", replay);
}

void playShowcase(World& world, int stadium, Match::MatchExecResponseBase& replay) {
    constexpr int kLargeStadium = 900, kPresenter = 2;
    matches::Match match = pick(teamsOfShowcase(world), matches::Kind::Showcase, wishesOfShowcase, kSeedOfShowcase);

    // One highlight is left: the home side's last one, if it has any. The other goals get their replays.
    auto& highlights = match.work->zevori;
    while (highlights.size() > 1) {
        int last = highlights.size() - 1;
        bool isLastOfHome = highlights[last]->team_side == 0;
        highlights.removeAt(isLastOfHome ? 0 : last);
    }

    awardTrophy(*match.header, match.winner(), kTrophy);
    match.header->stadium_id = stadium > 0 ? stadium : kLargeStadium;
    match.header->audience_density = 100;
    match.header->collabo_sponsor = kPresenter;
    fillReplay(match, "Showcase Cup", replay);
}

void playFirstMatch(World& world, Match::MatchExecResponseBase& replay) {
    matches::Match match = pick(teamsOfFirstMatch(world), matches::Kind::League, wishesOfFirstMatch, kSeedOfFirstMatch);

    // Only the first highlight is left, with which the tutorial explains what one is.
    auto& highlights = match.work->zevori;
    while (highlights.size() > 1) highlights.removeAt(1);
    fillReplay(match, "", replay);
}

bool isFullShowcase(World& world, uint64_t seed) {
    return meetsAll(wishesOfShowcase(playWithScenes(teamsOfShowcase(world), matches::Kind::Showcase, seed)));
}

bool isFullFirstMatch(World& world, uint64_t seed) {
    return meetsAll(wishesOfFirstMatch(playWithScenes(teamsOfFirstMatch(world), matches::Kind::League, seed)));
}

}  // namespace sandbox
