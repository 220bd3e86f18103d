#include "sandbox/matches/Match.h"

#include "api/Replay.h"
#include "matchcore/TeamData.h"
#include "sandbox/matches/Play.h"
#include "sandbox/matches/Records.h"
#include "sandbox/matches/Results.h"
#include "sandbox/matches/Skills.h"

#include <algorithm>

namespace sandbox::matches {

using namespace Palvo::HttpRequest;

namespace {

constexpr int kSameKeeper = 11;  // in gk_index; any smaller number is the slot of a new keeper

Formation formationOf(const SMpTeamInfo& team) {
    Formation::Cell cells[11];
    bool isSet = false;  // a list of nothing but zeros says nothing
    for (int i = 0; i < 11; ++i) {
        Ref<SMpFieldPos> cell = team.pos_list.get(i);
        if (!cell) return Formation();
        cells[i] = {cell->x, cell->z};
        isSet |= cell->x || cell->z;
    }
    return isSet ? Formation(cells) : Formation();
}

// The eleven's strengths, on average.
Ref<SMpEvaluateGraph> chartOf(const Lineup& lineup) {
    auto mean = [&](float Strength::*what) {
        float sum = 0;
        for (int i = 0; i < 11; ++i) sum += lineup.players[i].*what;
        return int(sum / 11);
    };
    auto chart = New<SMpEvaluateGraph>();
    chart->off = mean(&Strength::attack);
    chart->def = mean(&Strength::defence);
    chart->tec = mean(&Strength::technique);
    chart->sta = mean(&Strength::stamina);
    chart->pys = mean(&Strength::power);
    chart->men = mean(&Strength::mental);
    return chart;
}

Ref<SMpTeamInfo> teamOf(const Side& side, const Lineup& lineup) {
    Ref<SMpTeamInfo> team = shallowCopy(side.info);  // a copy: the caller's own gets no chart
    if (!team->eval_graph) team->eval_graph = chartOf(lineup);
    return team;
}

Ref<SMpMatchHeader> headerOf(const Side* const (&sides)[2], const Lineup (&lineups)[2], uint64_t seed) {
    constexpr int kUsualStadium = 100, kUsualTrophy = 1;
    constexpr int kUsualCrowd = 80;  // percent of the seats
    auto header = New<SMpMatchHeader>();
    header->rand_seed = int64_t(seed);
    header->stadium_id = kUsualStadium;
    header->trophy_mdl = kUsualTrophy;
    header->team_home = teamOf(*sides[0], lineups[0]);
    header->team_away = teamOf(*sides[1], lineups[1]);
    header->audience_density = kUsualCrowd;
    return header;
}

// To a replay, each change of a team is a game plan, also when a player is only replaced.
Array<Ref<SMpMatchGamePlan>> plansOf(const Play& play) {
    Array<Ref<SMpMatchGamePlan>> plans(0);
    for (const Change& change : play.changes) {
        auto made = New<SMpMatchGamePlan>();
        made->time = play.stage.steps[change.step].clock;
        made->step = change.step;
        made->team_side = change.team;
        made->style = change.plan;
        made->koutai_out = change.slot;
        made->koutai_in = change.bench;
        constexpr int kKeeperSlot = 0;
        made->gk_index = change.slot == kKeeperSlot ? kKeeperSlot : kSameKeeper;
        plans.add(made);
    }
    return plans;
}

Array<Ref<SMpMatchInterval>> intervalsOf(const Play& play) {
    Array<Ref<SMpMatchInterval>> intervals(0);
    for (int phase = 0; phase < play.breaks; ++phase) {
        auto made = New<SMpMatchInterval>();
        made->last_phase = int8_t(phase);
        for (int team : {0, 1}) made->team_info.add(detailOf(play.atBreak[phase], team));
        intervals.add(made);
    }
    return intervals;
}

// The first step of the attack that led to a shot: its side has the ball from there on.
int attackBefore(const Steps& steps, int shot) {
    constexpr int kMost = 8;  // steps before the shot
    int first = shot;
    while (first > 0 && shot - first < kMost) {
        bool isRestart = steps[first].restart >= 0;
        bool wasTheirs = steps[first - 1].offence != steps[shot].offence;
        if (isRestart || wasTheirs) break;
        --first;
    }
    return first;
}

// Where the highlights begin to show a shot. Also after a ball that is won near the goal, one sees how the chance comes about.
int firstToShow(const Steps& steps, int shot) {
    constexpr int kFewest = 4;  // steps before the shot
    int first = attackBefore(steps, shot);
    while (first > 0 && shot - first < kFewest && steps[first].restart < 0) --first;
    return first;
}

// Where the scene of a shot begins. An earlier shot that falls into the scene is shown from its own run-up on.
int firstOfScene(const Play& play, int shot) {
    int first = firstToShow(play.stage.steps, shot);
    for (auto earlier = play.attempts.rbegin(); earlier != play.attempts.rend(); ++earlier) {
        bool fallsIntoScene = earlier->shot < shot && earlier->last >= first;
        if (fallsIntoScene) first = std::min(first, firstToShow(play.stage.steps, earlier->shot));
    }
    return first;
}

// Where the scene of a shot ends. A ball that comes off somebody is followed to whoever gets it, but a keeper who has caught it
// isn't seen playing on.
int lastOfScene(const Steps& steps, const Attempt& attempt) {
    int next = attempt.last + 1;
    if (steps[attempt.last].out >= 0 || next == int(steps.size()) || steps[next].restart >= 0) return attempt.last;

    int playset = steps[next].playset;
    auto isA = [&](Family family) { return playset >= 0 && kindOf(playset).family == family; };
    return isA(Family::KeeperThrow) || isA(Family::KeeperKick) ? attempt.last : next;
}

// What the highlights show: the goals, the great chances, as many other shots as each half needs to have two scenes, and every
// rebound of these.
Array<Ref<SMpMatchHistoryDigest>> digestOf(const Play& play) {
    constexpr size_t kFewestOfHalf = 2;
    constexpr int kWorthSkipping = 4;  // steps between two scenes; over fewer, the picture would only flicker
    const Steps& steps = play.stage.steps;

    std::vector<Attempt> byAppeal = play.attempts;
    std::ranges::stable_sort(byAppeal, std::greater(), &Attempt::appeal);
    std::vector<Attempt> picked;
    for (const Attempt& attempt : byAppeal) {
        auto isOfSameHalf = [&](const Attempt& other) { return steps[other.shot].phase == steps[attempt.shot].phase; };
        bool isNeeded = std::ranges::count_if(picked, isOfSameHalf) < kFewestOfHalf;
        if (isNeeded || attempt.appeal >= Attempt::kMustSee) picked.push_back(attempt);
    }

    // A shot is a rebound when play has not stopped since the one before, and this attack follows its scene at once.
    std::vector<Attempt> shown;
    auto isRebound = [&](const Attempt& attempt) {
        if (shown.empty()) return false;
        int last = lastOfScene(steps, shown.back());
        return steps[last].out < 0 && attackBefore(steps, attempt.shot) <= last + 1;
    };
    for (const Attempt& attempt : play.attempts) {
        bool isPicked = std::ranges::count(picked, attempt.shot, &Attempt::shot) > 0;
        if (isPicked || isRebound(attempt)) shown.push_back(attempt);
    }

    Array<Ref<SMpMatchHistoryDigest>> digest(0);
    int last = -1;
    for (const Attempt& attempt : shown) {
        int next = last + 1;
        int first = firstOfScene(play, attempt.shot);

        // What lies between this scene and the last one is shown, too, if it is short. A scene can't begin before a restart, which
        // would end it.
        if (first - next < kWorthSkipping)
            while (first > next && steps[first].restart < 0) --first;

        last = lastOfScene(steps, attempt);

        auto made = New<SMpMatchHistoryDigest>();
        made->st = std::max(first, next);
        made->en = last;
        made->team_side = attempt.team;
        digest.add(made);
    }
    return digest;
}

// A staged scene takes the place of a goal and the steps that led to it.
Array<Ref<SMpMatchZevoriPlay>> stagedGoalsOf(const Play& play, const Staging& staging, Dice dice) {
    constexpr int kStepsBefore = 3;  // so many steps before the goal are replaced
    constexpr int kStepsAfter = 4;   // so many steps must follow the goal, since the match goes on behind the scene
    const std::vector<int>& scenes = staging.scenes;
    Array<Ref<SMpMatchZevoriPlay>> staged(0);
    for (const Event& event : play.events) {
        if (scenes.empty() || event.type != Event::Goal) continue;

        // The attack must have begun before the scene does, or the scene would seem to cut off an attack of the others.
        int first = attackBefore(play.stage.steps, event.step);
        if (event.step - first <= kStepsBefore) continue;
        if (event.step + kStepsAfter >= int(play.stage.steps.size())) continue;
        if (!dice.happens(staging.share)) continue;

        const Step& goal = play.stage.steps[event.step];
        auto made = New<SMpMatchZevoriPlay>();
        made->team_side = event.team;
        made->st = event.step - kStepsBefore;
        made->en = event.step;
        made->id = scenes[event.step % scenes.size()];
        made->player = playerIndex(goal, goal.touched);
        made->assist = playerIndex(goal, goal.assist);

        staged.add(made);
    }
    return staged;
}

// Tells the replay how strong, fast and enduring the player at this place is: these values decide how he moves there.
void addParams(Array<Ref<SMpMatchUpdateParam>>& params, int step, Who who, const Strength& player) {
    const float values[] = {player.power, player.speed, player.stamina};  // in the order of a replay's types
    for (int type = 0; type < 3; ++type) {
        auto made = New<SMpMatchUpdateParam>();
        made->step = step;
        made->team_side = who.team;
        made->ridx = who.slot;
        made->type = type;
        made->val = int(values[type]);
        params.add(made);
    }
}

Array<Ref<SMpMatchUpdateParam>> paramsOf(const Play& play, const Lineup (&lineups)[2]) {
    Array<Ref<SMpMatchUpdateParam>> params(0);
    for (int team : {0, 1})
        for (int slot = 0; slot < 11; ++slot) addParams(params, 0, {team, slot}, lineups[team].players[slot]);
    for (const Change& change : play.changes)
        if (change.player >= 0)  // he comes on during the next step, so his values hold from the one after it
            addParams(params, change.step + 2, {change.team, change.slot}, lineups[change.team].players[change.player]);
    return params;
}

// Tells the replay that an effect goes on or off, or stays on. Effect::Code explains the codes.
void addSwitch(Array<Ref<SMpMatchFormCombo>>& switches, int step, int team, const Effect& effect, int code) {
    auto made = New<SMpMatchFormCombo>();
    made->step = step;
    made->team_side = team;
    made->id = effect.id;
    made->onoff = code;
    made->pidx = effect.player;
    made->view_type_list = effect.weakened;
    made->val = effect.area;
    switches.add(made);
}

// The step after which he is no longer on the pitch; -1 when he stays.
int leavesAt(const Play& play, int team, int player) {
    for (const Event& event : play.events)
        if (event.team == team && event.player == player && (event.type == Event::Off || event.type == Event::Red))
            return event.step;
    return -1;
}

// When one of several effects of a kind goes off, those that stay on are told again.
void addContinued(Array<Ref<SMpMatchFormCombo>>& switches, const Play& play, const Side& side, int team, int code, int step) {
    for (const Effect& other : side.effects) {
        int off = leavesAt(play, team, other.player);
        bool staysOn = off < 0 || off > step;
        if (staysOn && other.code == code) addSwitch(switches, step, team, other, code + 2);
    }
}

Array<Ref<SMpMatchFormCombo>> switchesOf(const Play& play, const Side* const (&sides)[2], Dice dice) {
    Array<Ref<SMpMatchFormCombo>> switches(0);
    std::vector<int> rests;  // the steps after which play rests: at least the last one of each half
    for (int i = 0; i < int(play.stage.steps.size()); ++i)
        if (play.stage.steps[i].out >= 0 && !isShootOut(play.stage.steps[i].phase)) rests.push_back(i);

    for (int team : {0, 1})
        for (const Effect& effect : sides[team]->effects) {
            int on = 0;
            int off = leavesAt(play, team, effect.player);

            // An `Own` effect is on from one rest of play to a later one, or until its owner leaves.
            if (effect.code == Effect::Own) {
                size_t first = size_t(dice.between(0, .6f) * rests.size());
                size_t length = 1 + size_t(dice.between(.1f, .3f) * rests.size());
                on = rests[first];
                int ends = rests[std::min(first + length, rests.size() - 1)];

                bool hasLeftBefore = off >= 0 && off <= on;
                if (hasLeftBefore) continue;
                off = off < 0 ? ends : std::min(off, ends);
            }

            addSwitch(switches, on, team, effect, effect.code);
            // A replay can't tell that a Bandiera goes off.
            bool hasOffCode = effect.code != Effect::Bandiera && effect.code != Effect::BandieraCount;
            if (off < 0 || !hasOffCode) continue;

            addSwitch(switches, off, team, effect, effect.code + 1);
            if (effect.code == Effect::Combination || effect.code == Effect::Area)
                addContinued(switches, play, *sides[team], team, effect.code, off);
        }
    return switches;
}

// Key men stand among the game plans, too: one for each at the kick-off and, when he leaves, one that says that there is none.
void addKeyPlayers(Array<Ref<SMpMatchGamePlan>>& plans, const Play& play, const Side& side, int team) {
    constexpr int kNobody = -1;
    auto tell = [&](int step, int style, int slot) {
        auto made = New<SMpMatchGamePlan>();
        made->step = step;
        made->team_side = team;
        made->style = style;
        made->koutai_in = slot;
        made->koutai_out = kNobody;
        made->gk_index = kSameKeeper;
        plans.add(made);
    };

    for (int style : {KEYMAN_OF, KEYMAN_DF}) {
        int player = side.keyMen[size_t(style - KEYMAN_OF)].player;
        if (player < 0 || player >= TEAM_DATA::kRegulars) continue;
        tell(0, style, player);
        if (int gone = leavesAt(play, team, player); gone >= 0) tell(gone, style, kNobody);
    }
}

}  // namespace

Lineup lineupOf(const Side& side) {
    Lineup lineup{side.players, formationOf(*side.info), side.plans, side.takers, side.keyMen, side.tactics, side.comeback};
    lineup.players.resize(std::clamp(side.info->player_list.size(), 11, 20));  // the eleven, and a bench of up to nine

    // Somebody must stand in goal.
    if (std::ranges::none_of(lineup.players, &Strength::keeper)) lineup.players[0].keeper = true;
    return lineup;
}

Match simulateMatch(const Side& home, const Side& away, Kind kind, uint64_t seed, const Staging& staging) {
    Lineup lineups[] = {lineupOf(home), lineupOf(away)};
    Play play(lineups[0], lineups[1], kind, seed);
    play.run(home.firstLeg, away.firstLeg);

    // Whatever is added to the match gets dice of its own, so that a change to one thing leaves the others as they were.
    castSkills(play, lineups, Dice(seed));

    const Side* const sides[2] = {&home, &away};
    Match match;
    match.header = headerOf(sides, lineups, seed);

    auto work = match.work = New<SMpMatchWork>();
    work->history = historyOf(play.stage.steps);
    work->f_combo = switchesOf(play, sides, Dice(seed));
    work->interval = intervalsOf(play);
    work->zevori = stagedGoalsOf(play, staging, Dice(seed));
    work->digest = digestOf(play);
    work->plan = plansOf(play);
    for (int team : {0, 1}) addKeyPlayers(work->plan, play, *sides[team], team);
    work->param = paramsOf(play, lineups);

    tellResult(match, play, sides);
    return match;
}

}  // namespace sandbox::matches
