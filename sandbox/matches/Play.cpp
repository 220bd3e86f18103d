#include "sandbox/matches/Play.h"

#include "matchcore/Pitch.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace sandbox::matches {

constexpr float kFresh = 10000;  // the stamina of somebody who has not run yet

// Lineup.h has no .cpp of its own. A player's worth at a place: the further back it is, the more his defence counts.
float Lineup::fit(int player, int slot) const {
    const Strength& s = players[player];
    float depth = formation.depth(slot);
    return s.attack * depth + s.defence * (1 - depth) + s.technique * .5f;
}

Play::Play(const Lineup& home, const Lineup& away, Kind kind, uint64_t seed)
    : stage(home.formation, away.formation), mLineups{&home, &away}, mKind(kind), mDice(seed), mAccidents(~seed) {
    for (int team : {0, 1}) {
        std::iota(mPlayers[team], mPlayers[team] + kPlaces, 0);
        std::fill_n(mStamina[team], kPlaces, kFresh);
        std::fill_n(mRating[team], kPlaces, 60.f);  // ten times the mark with which everybody begins
        std::fill_n(mPlayed[team], kBench, true);
    }
}

void Play::run(int homeFirstLeg, int awayFirstLeg) {
    // Away goals decide a tie of two legs: it is level only when each team now has as many goals as the other one in the first.
    auto level = [&] {
        if (homeFirstLeg == kNoFirstLeg) return tallies[0].goals == tallies[1].goals;
        return tallies[0].goals == awayFirstLeg && tallies[1].goals == homeFirstLeg;
    };
    playPeriod(MTC_MATCH_PHASE_1ST_HALF);
    playPeriod(MTC_MATCH_PHASE_2ND_HALF);
    if (mKind != Kind::League && level()) {
        playPeriod(MTC_MATCH_PHASE_EX_1ST_HALF);
        playPeriod(MTC_MATCH_PHASE_EX_2ND_HALF);
        if (level()) shootOut();
    }
    rewardCleanSheets();
}

std::vector<Who> Play::defendersOf(int team) const {
    constexpr float kDefence = .2f;  // a line that is less deep belongs to the defence
    std::vector<Who> defenders;
    for (int slot = 1; slot < 11; ++slot)
        if (stage.plays({team, slot}) && mLineups[team]->formation.depth(slot) < kDefence) defenders.push_back({team, slot});
    return defenders;
}

void Play::rewardCleanSheets() {
    constexpr float kForCleanSheet = 6;  // points that are added to a defender's mark
    for (int team : {0, 1}) {
        if (tallies[1 - team].goals) continue;
        for (Who who : defendersOf(team)) {
            bool isStarter = playerOf(who) == who.slot;  // the eleven are numbered by the places at which they start
            if (!isStarter) continue;
            rate(who, kForCleanSheet);
            ++deedsOf(who).cleanSheets;
        }
    }
}

void Play::playPeriod(int phase) {
    constexpr float kRefreshed = 600;  // the stamina that a break gives back
    bool isExtra = phase >= MTC_MATCH_PHASE_EX_1ST_HALF;
    bool isSecond = phase == MTC_MATCH_PHASE_2ND_HALF || phase == MTC_MATCH_PHASE_EX_2ND_HALF;
    stage.startPhase(phase);

    float addedMinutes = mDice.between(0, isSecond ? 4 : 2);
    mEnd = ((isExtra ? 15 : 45) + addedMinutes) * kClockOfMinute;
    constexpr Vec3 kCentreSpot = {0, 0, 0};
    mNext = {MTC_RESTART_KICKOFF, isSecond ? 1 : 0, kCentreSpot};
    mEnded = false;
    for (auto& team : mStamina)
        for (float& stamina : team) stamina = std::min(kFresh, stamina + kRefreshed);

    while (!mEnded) playUntilRest();
    std::copy_n(tallies, 2, atBreak[breaks]);
    ++breaks;
}

void Play::playUntilRest() {
    mStopped = false;
    mTouched = mAssist = {};

    // The last half may have ended while the ball was on its way to somebody.
    mMeetsAt.reset();
    mArrived = mTakesBall = false;

    takeRestart();
    while (!mStopped) decide();
}

// Nobody whistles in the middle of an attack, unless it goes on and on.
bool Play::isOver() const {
    constexpr float kAttack = 18;  // metres to the goal
    constexpr float kPatience = 2 * kClockOfMinute;
    float late = stage.clock() - mEnd;
    return late >= (toGoal(mHolder) > kAttack ? 0 : kPatience);
}

void Play::decide() {
    if (isOver()) return whistle();
    if (mHolder.slot == 0) return keeperPass();

    // How often he chooses each way to go on, by the metres that are left to the goal.
    struct Zone {
        float within, shortPass, longPass, through, cross, run, shoot;
    };
    // clang-format off
    static constexpr Zone zones[] = {
        // within  short  long  through  cross  run  shoot
        {8,        5,     0,    0,       0,     5,   90},
        {12,       16,    0,    6,       10,    16,  52},
        {18,       24,    0,    14,      50,    28,  30},
        {27,       36,    10,   20,      34,    36,  0},
        {36,       42,    22,   12,      0,     36,  0},
        {99,       52,    34,   0,       0,     18,  0},
    };

    static constexpr Pass
        //    near  far  forward  move             kick                                 arrives
        kShort{3,   11,  .11f,    Move::ShortPass, Kick::PASS_GROUNDER_NORMAL,          .92f},
        kLong{12,   26,  .11f,    Move::LongPass,  Kick::PASS_LOBBING_CURVE_SOMETIMES,  .6f};
    // clang-format on

    // An opponent who is close to him may foul him, whatever he is about to do.
    constexpr float kClose = 2.5f;                          // metres
    float foulRate = mKind == Kind::Showcase ? .1f : .05f;  // the showcase needs several
    Vec3 at = stage.placeOf(mHolder);
    Who rival = stage.nearestFieldPlayer(1 - mHolder.team, at);
    if (stage.distance(rival, at) < kClose && mDice.happens(foulRate)) {
        control();  // only somebody who has the ball at his feet can be fouled
        if (canChallenge(rival)) return foul(rival);
    }

    if (isPastDefence(mHolder)) return breakAway();

    const Zone* zone = zones;
    while (zone->within < toGoal(mHolder)) ++zone;

    constexpr float kWing = 7;  // metres from the middle of the pitch
    bool isWide = std::abs(at.x) > kWing;
    auto likes = [this](float Mindset::*what) { return mindsetFactor(mHolder.team, what); };
    float shortPasses = zone->shortPass * likes(&Mindset::passing);
    float throughPasses = zone->through * likes(&Mindset::runsBehind);
    float crosses = isWide ? zone->cross * likes(&Mindset::crossing) : 0;
    float runs = zone->run * likes(&Mindset::dribbling);
    float shots = (isWide ? zone->shoot / 3 : zone->shoot) * likes(&Mindset::shooting);
    if (zone->within > kLongShot) shots *= likes(&Mindset::longShots);

    switch (mDice.pick({shortPasses, zone->longPass, throughPasses, crosses, runs, shots})) {
        case 0: return pass(kShort);
        case 1: return pass(kLong);
        case 2: return playThroughPass();
        case 3: return cross();
        case 4: return carry();
        default: return shoot(Move::Shot, Kick::SHOOT_LINER_CURVE_SOMETIMES);
    }
}

void Play::whistle() {
    mEnded = true;
    out(MTC_OUTOFPLAY_TIMEUP, mMeetsAt.value_or(stage.placeOf(mHolder)));  // a ball that is on its way to him still arrives
}

int Play::playerAt(int step, Who who) const {
    int player = who.slot;
    for (const Change& change : changes)
        if (change.step < step && change.team == who.team && change.slot == who.slot) player = change.player;
    return player;
}

int Play::ratingOf(int team, int player) const {
    constexpr float kWorst = 30, kBest = 100;
    return int(std::clamp(mRating[team][player], kWorst, kBest));
}

float Play::toGoal(Who who) const { return (stage.placeOf(who) - stage.goalOf(1 - who.team)).length(); }

bool Play::isPastDefence(Who who) const {
    Vec3 goal = stage.goalOf(1 - who.team);
    Who last = stage.nearestFieldPlayer(1 - who.team, goal);
    return toGoal(who) < stage.distance(last, goal);
}

// Tired legs are worth less, and so is a field player in goal. Whoever plays with ten men has to run for the eleventh.
float Play::strengthNow(Who who, float Strength::*what) const {
    float keeping = who.slot == 0 && what == &Strength::defence && !strengthOf(who).keeper ? .5f : 1;
    float spirit = tallies[who.team].goals < tallies[1 - who.team].goals ? 1 + mLineups[who.team]->comeback : 1;
    float shorthanded = 1 - .1f * float(tallies[who.team].red);
    float legs = .8f + .2f * mStamina[who.team][playerOf(who)] / kFresh;
    return strengthOf(who).*what * keeping * spirit * shorthanded * legs;
}

float Play::mindsetPoints(int team, float Mindset::*what) const {
    float points = mLineups[team]->tactics.*what;
    for (const KeyMan& key : mLineups[team]->keyMen) {
        if (key.player < 0 || key.player >= 11) continue;
        Who who{team, key.player};
        bool isPlaying = playerOf(who) == key.player && stage.plays(who);
        if (isPlaying) points += key.mindset.*what;
    }
    return points;
}

float Play::mindsetFactor(int team, float Mindset::*what) const { return std::max(1 + .1f * mindsetPoints(team, what), 0.f); }

Who Play::passerTo(Who who) const {
    if (mTouched == who) return mAssist;
    return mTouched.team == who.team ? mTouched : Who();
}

void Play::touch(Who who) {
    if (who == mTouched) return;
    mAssist = who.team == mTouched.team ? mTouched : Who();
    mTouched = who;
}

// What every step tells besides its scene.
void Play::note(Step& step) {
    step.touched = mTouched;
    step.assist = mAssist;
    step.shooter = mShooter;
    step.shotAssist = mShotAssist;
    for (int team : {0, 1}) step.score[team] = tallies[team].goals;
    tallies[stage.offence()].frames += step.time;
    tire(step);
}

void Play::tire(Step& step) {
    constexpr float kExhausted = 500;  // no stamina is lower
    constexpr float kPerFrame = .05f;  // what playing costs, besides running
    for (Who who : kEverybody) {
        float& stamina = mStamina[who.team][playerOf(who)];
        step.stamina[who] = int(stamina);
        if (!stage.plays(who)) continue;  // or one would hear that somebody who was sent off is tiring

        float ran = (step.end[who].at - step.start[who].at).length();
        float perMetre = std::max(10 - .05f * strengthOf(who).stamina, 1.f);  // running refreshes nobody
        stamina = std::max(kExhausted, stamina - ran * perMetre - step.time * kPerFrame);
    }
}

Step& Play::act(Act wanted) {
    stage.setOffence(wanted.actor.team);
    wanted.meetsAt = mMeetsAt;

    // He may have to stop the ball first, and then to turn with it.
    for (int i = 0; i < 2; ++i)
        if (auto first = stage.leadIn(wanted)) act(*first);

    touch(wanted.actor);
    Step& step = stage.act(wanted);
    step.passArrived = mArrived;

    // In a step with a shot, wonByDefence says that the defence has stopped it. That is true of a block, but not when somebody
    // wins the ball and shoots at once.
    bool isOwnShot = aimOf(wanted.move) == Aim::SHOOT && wanted.move != Move::Block;
    step.wonByDefence = mTakesBall && !isOwnShot;

    mMeetsAt.reset();
    mArrived = mTakesBall = false;
    note(step);
    return step;
}

Step& Play::out(MTC_OUTOFPLAY_ID kind, Vec3 to) {
    mStopped = true;
    Step& step = stage.out(kind, to);
    note(step);
    return step;
}

void Play::ballOut(MTC_OUTOFPLAY_ID kind, Vec3 to, Next next) {
    out(kind, to);
    mNext = next;
    makeSubstitutions();
}

// The ball leaves the pitch near `at`. That makes a corner or a goal kick, by who has touched it last. Play stops right behind
// the line: further on, the ball might be in the net.
void Play::leaveByGoalLine(Vec3 at) {
    at.z = std::copysign(Pitch::PALVO_PITCH_Z + .1f, at.z);
    int team = at.z * stage.ahead(0) > 0 ? 1 : 0;  // the one that defends this goal
    float end = at.z > 0 ? 1 : -1;
    bool corner = mTouched.team == team;
    bool isLeftEnd = at.z < 0;  // so the replay calls this end
    if (corner) ++tallies[1 - team].corners;
    auto cornerKick = isLeftEnd ? MTC_OUTOFPLAY_GOALLINE_CK_L : MTC_OUTOFPLAY_GOALLINE_CK_R;
    auto goalKick = isLeftEnd ? MTC_OUTOFPLAY_GOALLINE_GK_L : MTC_OUTOFPLAY_GOALLINE_GK_R;

    // The ball is put down just inside the lines: of the pitch at the corner flag, of the goal area for the keeper.
    float side = at.x < 0 ? -1 : 1;
    Vec3 atFlag{16.2f * side, 0, 26.2f * end};
    Vec3 inGoalArea{2.5f * side, 0, 23.7f * end};
    if (corner) ballOut(cornerKick, at, {MTC_RESTART_CORNERKICK, 1 - team, atFlag});
    else ballOut(goalKick, at, {MTC_RESTART_GOALKICK, team, inGoalArea});
}

void Play::log(Event::Type type, int team, int player) {
    // The commentary tells of a change when play goes on, and of all else when its step begins.
    const Step& step = stage.steps.back();
    bool isChange = type == Event::Off || type == Event::On;
    float clock = isChange ? stage.clock() : step.clock;
    events.push_back({type, team, player, stage.phase(), clock, int(stage.steps.size()) - 1});
}

}  // namespace sandbox::matches
