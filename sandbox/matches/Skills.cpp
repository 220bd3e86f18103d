#include "sandbox/matches/Skills.h"

#include "api/GameDef.h"
#include "matchcore/Predicates.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

constexpr float kSkillsAMatch = 8;
constexpr int kChainSteps = 4;  // at most, from the skill that opens a chain to the one that ends it

// Which parameter's skills suit a move, and how much they are worth seeing there.
struct Fit {
    Family family;
    int param;
    float weight;
};

// clang-format off
constexpr Fit kFits[] = {
    {Family::Block,     GameDef::PLAYER_PARAM_TYPE_TACKLE,    2},
    {Family::Block,     GameDef::PLAYER_PARAM_TYPE_PASSCUT,   2},
    {Family::Dribble,   GameDef::PLAYER_PARAM_TYPE_DRIBBLE,   .5f},
    {Family::Duel,      GameDef::PLAYER_PARAM_TYPE_DRIBBLE,   2},
    {Family::FreeKick,  GameDef::PLAYER_PARAM_TYPE_PLACEKICK, 6},
    {Family::Header,    GameDef::PLAYER_PARAM_TYPE_HIGHBALL,  4},
    {Family::LongPass,  GameDef::PLAYER_PARAM_TYPE_PASS,      1},
    {Family::Save,      GameDef::PLAYER_PARAM_TYPE_SAVING,    2},
    {Family::ShortPass, GameDef::PLAYER_PARAM_TYPE_PASS,      .5f},
    {Family::Shot,      GameDef::PLAYER_PARAM_TYPE_SHOOT,     4},
    {Family::Trap,      GameDef::PLAYER_PARAM_TYPE_TRAP,      .3f},
};
// clang-format on

// A step in which a skill could be seen.
struct Chance {
    int step;
    Skill own, rival;  // id 0: he has none for it
    float weight;
};

Skill skillFor(const Strength& player, int param) {
    auto found = std::ranges::find(player.skills, param, &Skill::param);
    return found == player.skills.end() ? Skill() : *found;
}

std::vector<Chance> chancesOf(const Play& play, const Lineup (&lineups)[2]) {
    constexpr float kOnlyRivals = 2;  // the weight of a step in which the actor has no skill, but his rival does
    std::vector<Chance> chances;
    for (int i = 0; i < int(play.stage.steps.size()); ++i) {
        const Step& step = play.stage.steps[size_t(i)];
        if (step.playset < 0 || isShootOut(step.phase)) continue;

        auto strengthOf = [&](Who who) { return lineups[who.team].players[size_t(play.playerAt(i, who))]; };
        Family family = kindOf(step.playset).family;
        bool cameOff = IS_RESULT_SUCCESS(step.result);
        Chance chance{.step = i, .weight = kOnlyRivals};

        if (family == Family::Duel && step.rival)
            chance.rival = skillFor(strengthOf(step.rival), GameDef::PLAYER_PARAM_TYPE_TACKLE);

        // If he has two skills that fit, the later row's counts.
        for (const Fit& fit : kFits) {
            if (fit.family != family) continue;
            Skill skill = skillFor(strengthOf(step.actor), fit.param);
            if (!skill.id) continue;
            chance.own = skill;
            chance.weight = fit.weight;
        }

        // Whoever wins must do so by a skill. The loser may have used one, too.
        if (cameOff ? chance.own.id : chance.rival.id) chances.push_back(chance);
    }
    return chances;
}

// Whether the second step soon follows the first, and play has not rested between them.
bool isOneMove(const Steps& steps, int from, int to) {
    if (to - from > kChainSteps) return false;
    auto next = steps.begin() + from + 1;
    return std::all_of(next, steps.begin() + to + 1, [](const Step& step) { return step.restart < 0; });
}

}  // namespace

void castSkills(Play& play, const Lineup (&lineups)[2], Dice dice) {
    Steps& steps = play.stage.steps;

    std::vector<Chance> chances = chancesOf(play, lineups);
    float allWeights = 0;
    for (const Chance& chance : chances) allWeights += chance.weight;

    const Chance* openers[2] = {};  // what has opened the chain that each team may end
    for (const Chance& chance : chances) {
        Step& step = steps[size_t(chance.step)];
        auto openerFor = [&](Who who, const Skill& skill) {
            const Chance* opener = skill.id ? openers[who.team] : nullptr;
            return opener && isOneMove(steps, opener->step, chance.step) ? opener : nullptr;
        };

        // At most one of the two ends a chain.
        const Chance* actorsOpener = openerFor(step.actor, chance.own);
        const Chance* rivalsOpener = actorsOpener ? nullptr : openerFor(step.rival, chance.rival);
        const Chance* opener = actorsOpener ? actorsOpener : rivalsOpener;
        // The end of a chain is always seen. Of the other chances, the dice choose some.
        if (!opener && !dice.happens(kSkillsAMatch * chance.weight / allWeights)) continue;

        step.skill = chance.own.id;
        step.rivalSkill = chance.rival.id;

        // Which of the two skills opens or ends a chain. The rival's is the second one that is seen, unless the actor uses none.
        bool isSecondChained = rivalsOpener && chance.own.id;
        bool isFirstChained = !isSecondChained && (opener || chance.own.opensChain);
        step.chained = isSecondChained ? 2 : isFirstChained ? 1 : 0;
        step.chainedFrom = opener ? opener->own.id : 0;

        // A skill that ends a chain opens no other, and no earlier chain of the team stays open.
        bool opens = !opener && chance.own.opensChain;
        int team = (rivalsOpener ? step.rival : step.actor).team;
        openers[team] = opens ? &chance : nullptr;
    }
}

}  // namespace sandbox::matches
