// Fouls, cards, injuries, and who is on the pitch.
#include "matchcore/Pitch.h"
#include "sandbox/matches/Play.h"

#include <algorithm>
#include <utility>

namespace sandbox::matches {

bool Play::inBox(int attackingTeam, Vec3 at) const {
    return at.z * stage.ahead(attackingTeam) > Pitch::PALVO_PENALTY_AREA_Z && std::abs(at.x) < Pitch::PALVO_PENALTY_AREA_X;
}

void Play::foul(Who rival) {
    constexpr float kRunsOn = 2;  // metres towards the goal, until he is brought down
    Who who = mHolder;
    Vec3 whereHeWillFall = stage.placeOf(who) + Vec3{0, 0, kRunsOn * stage.ahead(who.team)};
    bool defendersTakeCare = inBox(who.team, whereHeWillFall) && mDice.happens(.5f);
    if (defendersTakeCare) return shoot(Move::Shot, Kick::SHOOT_LINER_NORMAL);  // rather a shot than a penalty

    Step& step = act({.move = Move::Foul, .actor = who, .rival = rival});
    Vec3 whereHeFell = onPitch(stage.placeOf(who));
    bool isPenalty = inBox(who.team, whereHeFell);
    step.out = isPenalty ? MTC_OUTOFPLAY_FOUL_PK : MTC_OUTOFPLAY_FOUL_FK;
    step.fouler = rival;
    mStopped = true;

    ++tallies[rival.team].fouls;
    if (isPenalty) {
        Vec3 spot{0, 0, Pitch::PALVO_PENALTY_SPOT_Z * stage.ahead(who.team)};
        mNext = {MTC_RESTART_PENALTYKICK, who.team, spot};
    } else {
        ++tallies[who.team].freeKicks;
        mNext = {MTC_RESTART_FREEKICK, who.team, whereHeFell};
    }

    punish(step, who, rival);
    makeSubstitutions();
}

// The harder the foul, the likelier the card.
void Play::punish(Step& step, Who victim, Who fouler) {
    constexpr int kLightly = 1, kBadly = 2;  // who is hurt badly, or still worse, goes off
    int hurt = mDice.pick({.84f, .12f, .028f, .012f});
    bool& booked = mBooked[fouler.team][playerOf(fouler)];
    float temper = booked ? .25f : 1;  // he has been warned
    constexpr int kNoCard = 0, kYellow = 1, kRed = 2;
    int card = mDice.pick({1, (hurt ? .9f : .5f) * temper, hurt ? .04f : .006f});

    if (mKind == Kind::Showcase) {
        // The second foul hurts somebody, the third is a red card. Each other one is a yellow card until two have been sent off.
        int earlier = tallies[0].fouls + tallies[1].fouls - 1;  // this foul has been counted already
        bool areTwoOff = tallies[0].red + tallies[1].red > 1;
        card = areTwoOff ? kNoCard : kYellow;
        if (earlier == 1) card = kNoCard;
        if (earlier == 2) card = kRed;
        hurt = earlier == 1 ? kBadly : 0;
    }

    // No keeper is sent off, and no third man of a team: they get one yellow card, and nothing after it.
    bool mayGo = fouler.slot > 0 && tallies[fouler.team].red < 2;
    if (!mayGo && card != kNoCard) card = booked ? kNoCard : kYellow;
    if (hurt >= kBadly && !canReplace(victim)) hurt = kLightly;
    step.degree = FoulDegree(hurt * 3 + card);  // the enumeration has the three cards for each injury in turn

    bool isYellow = card == kYellow;
    bool isSecondYellow = isYellow && booked;
    if (card != kNoCard) rate(fouler, -4);
    if (card != kNoCard) log(isYellow ? Event::Yellow : Event::Red, fouler.team, playerOf(fouler));
    if (isYellow) ++tallies[fouler.team].yellow;
    if (card == kRed || isSecondYellow) {
        if (isSecondYellow) log(Event::Red, fouler.team, playerOf(fouler));
        ++tallies[fouler.team].red;
        ++deedsOf(fouler).redCards;
        rate(fouler, -15);
        stage.sendOff(fouler);
    }
    if (isYellow) booked = true;

    if (hurt < kBadly) return;
    mHurt.push_back(victim);
    log(Event::Injury, victim.team, playerOf(victim));
}

// A save may hurt the keeper: he holds out until play rests. In the showcase the away team's first save does.
// Accidents have dice of their own, so that they change nothing else in the match.
void Play::riskInjury(Who keeper) {
    constexpr float kRisk = .004f;
    bool isFirstKeeper = playerOf(keeper) == 0;  // not the man who has come on for him
    bool isDue = mKind == Kind::Showcase ? keeper.team == 1 && isFirstKeeper : mAccidents.happens(kRisk);
    if (!isDue || !canReplace(keeper) || std::ranges::count(mHurt, keeper)) return;
    mHurt.push_back(keeper);
    log(Event::Injury, keeper.team, playerOf(keeper));
}

// The place of the man who comes on for him, counted on from those of the eleven; -1 for nobody. A keeper is replaced by a keeper.
// If there is none, a field player goes in goal, as he always does in the showcase.
int Play::benchFor(Who who) const {
    constexpr bool kKeeper = true, kFieldPlayer = false;
    int keeper = who.slot == 0 && mKind != Kind::Showcase ? bestOnBench(who, kKeeper) : -1;
    return keeper >= 0 ? keeper : bestOnBench(who, kFieldPlayer);
}

// Of those who have not played yet, the one whom the place suits best. Where it suits several alike, the strongest of them.
int Play::bestOnBench(Who who, bool keeper) const {
    int best = -1;
    const Lineup& lineup = *mLineups[who.team];
    auto rank = [&](int player) { return std::pair(lineup.players[player].suits[who.slot], lineup.fit(player, who.slot)); };
    for (int i = kBench; i < std::min(kPlaces, int(lineup.players.size())); ++i) {
        int player = mPlayers[who.team][i];
        if (!mayComeOn(who.team, player) || lineup.players[player].keeper != keeper) continue;
        if (best < 0 || rank(player) > rank(mPlayers[who.team][best])) best = i;
    }
    return best;
}

bool Play::canReplace(Who who, int mostChanges) const { return mChanges[who.team] < mostChanges && benchFor(who) >= 0; }

void Play::replace(Who who, int place) {
    int off = playerOf(who);
    int& on = mPlayers[who.team][place];  // a reference, since the two change places below
    ++mChanges[who.team];
    mPlayed[who.team][on] = true;
    changes.push_back(
        {.step = int(stage.steps.size()) - 1, .team = who.team, .slot = who.slot, .bench = place - kBench, .player = on});
    log(Event::Off, who.team, off);
    log(Event::On, who.team, on);
    std::swap(mPlayers[who.team][who.slot], on);
}

// While play rests: the hurt go off, and after the first half teams follow their plans. Without a plan the tired go off.
void Play::makeSubstitutions() {
    for (Who hurt : std::exchange(mHurt, {}))
        if (canReplace(hurt)) replace(hurt, benchFor(hurt));
    if (stage.phase() == MTC_MATCH_PHASE_1ST_HALF) return;

    constexpr int kFirstChange = 55;  // the minute after which a tired man may go off
    constexpr int kNextChange = 9;    // how many minutes later the next one may

    // For both halves of extra time 90 will do: every change is due by then.
    float halfBegan = stage.phase() == MTC_MATCH_PHASE_2ND_HALF ? 45 : 90;
    float minute = stage.clock() / kClockOfMinute + halfBegan;
    for (int team : {0, 1}) {
        followPlans(team, minute);
        Who tired = mostTired(team);
        bool isDue = minute > kFirstChange + kNextChange * mChanges[team] && !hasPlannedChanges(team, minute);
        if (isDue && tired && canReplace(tired) && mDice.happens(.25f)) replace(tired, benchFor(tired));
    }
}

// Whether a plan changes players: one that the team follows already, or whose minute is still to come. Changes for which the man on
// the bench is hurt don't count.
bool Play::hasPlannedChanges(int team, float minute) const {
    const std::vector<GamePlan>& plans = mLineups[team]->plans;
    auto isPossible = [&](const GamePlan::Swap& swap) {
        return swap.off < kBench && swap.on >= kBench && !mLineups[team]->players[swap.on].isOut;
    };

    for (size_t i = 0; i < plans.size(); ++i) {
        bool changesPlayers = std::ranges::any_of(plans[i].swaps, isPossible) || plans[i].tiredSwaps > 0;
        bool hasBegun = mPlansFollowed[team] & 1u << i;
        if (changesPlayers && (hasBegun || minute < float(plans[i].minute))) return true;
    }
    return false;
}

void Play::followPlans(int team, float minute) {
    const std::vector<GamePlan>& plans = mLineups[team]->plans;
    int lead = tallies[team].goals - tallies[1 - team].goals;
    for (size_t i = 0; i < plans.size(); ++i) {
        const GamePlan& plan = plans[i];
        int margin = plan.alsoWhenBehind ? std::abs(lead) : lead;
        bool hasBegun = mPlansFollowed[team] & 1u << i;
        bool isDue = minute >= float(plan.minute) && margin >= plan.leastLead && margin <= plan.mostLead;
        if (hasBegun || !isDue) continue;

        mPlansFollowed[team] |= 1u << i;
        changes.push_back({.step = int(stage.steps.size()) - 1, .team = team, .plan = plan.style});

        for (auto [off, on] : plan.swaps) {
            auto placeOf = [&](int player) { return int(std::ranges::find(mPlayers[team], player) - mPlayers[team]); };
            Who who{team, placeOf(off)};
            int bench = placeOf(on);
            bool isOnPitch = who.slot < kBench && stage.plays(who);
            bool isOnBench = bench < kPlaces && mayComeOn(team, on);
            if (isOnPitch && isOnBench && mChanges[team] < kPlannedChanges) replace(who, bench);
        }

        for (int left = plan.tiredSwaps; left > 0; --left)
            if (Who tired = mostTired(team); tired && canReplace(tired, kPlannedChanges)) replace(tired, benchFor(tired));
        if (plan.formation) stage.setFormation(team, *plan.formation);
    }
}

// Of the field players: no keeper goes off because he is tired.
Who Play::mostTired(int team) const {
    Who worst;
    auto left = [this](Who who) { return mStamina[who.team][playerOf(who)]; };
    for (int i = 1; i < kBench; ++i) {
        Who who{team, i};
        if (stage.plays(who) && (!worst || left(who) < left(worst))) worst = who;
    }
    return worst;
}

}  // namespace sandbox::matches
