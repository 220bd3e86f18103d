#pragma once

#include "sandbox/matches/Dice.h"
#include "sandbox/matches/Lineup.h"
#include "sandbox/matches/Stage.h"

namespace sandbox::matches {

// What a team has done in a match.
struct Tally {
    int goals = 0, shots = 0, onTarget = 0, corners = 0, freeKicks = 0, fouls = 0, offsides = 0, yellow = 0, red = 0;
    int shootOut = 0;             // goals in the shoot-out
    int passes = 0, arrived = 0;  // how many passes it has played, and how many of them have arrived
    float frames = 0;             // how long the team had the ball
};

// What the result tells of a match, minute by minute.
struct Event {
    enum Type { Goal = 1, Yellow, Red, Off, On, Injury } type;
    int team, player;
    int phase;
    float clock;
    int step;
    int assist = -1;  // the player behind a goal
};

// A shot, with what came of it.
struct Attempt {
    int shot;  // its step
    int last;  // the step in which it is a goal, or the ball is saved, cleared or out
    int team;
    float appeal;  // the highlights show the best ones of each half, and all that have `kMustSee`
    static constexpr float kMustSee = 2;
};

// After this step a player is replaced, or the team follows a plan.
struct Change {
    int step, team;
    int slot = -1, bench = -1;  // the places of the player who leaves and of the one who comes
    int player = -1;            // the player who comes
    int plan = 0;               // the style of the plan; 0 when a player is replaced
};

// What a player has done in a match. A ball is won in a duel, in a pass's way or before a shot.
struct Deeds {
    int goals = 0, assists = 0, saves = 0, shots = 0, passes = 0, ballsWon = 0, dribbles = 0, redCards = 0;
    int cleanSheets = 0;  // 1 for a defender who has played the whole match and seen no goal against him
};

inline constexpr float kLongShot = 12;         // metres to the goal: a shot from further away is a long one
inline constexpr float kClockOfMinute = 1800;  // a minute on the clock of a period, which counts frames

// A kind of pass that the team with the ball may try.
struct Pass {
    float near, far;  // metres to whoever may get it
    float forward;    // how much it seeks men further forward; below 0 those who are behind
    Move move;
    Kick kick;
    float arrives;  // how often, between equals
};

// One match from the first whistle to the last. Whoever has the ball decides what to do with it, again and again.
class Play {
public:
    Play(const Lineup& home, const Lineup& away, Kind kind, uint64_t seed);
    static constexpr int kNoFirstLeg = -1;
    void run(int homeFirstLeg = kNoFirstLeg, int awayFirstLeg = kNoFirstLeg);  // the goals of both teams in the first leg

    Stage stage;
    Tally tallies[2];
    Tally atBreak[4][2];  // the tallies as they stood at the end of each period
    int breaks = 0;       // how many periods are over
    std::vector<Event> events;
    std::vector<Attempt> attempts;
    std::vector<Change> changes;
    int playerOf(Who who) const { return mPlayers[who.team][who.slot]; }  // the player who has this place now
    int playerAt(int step, Who who) const;                                // the one who had it in that step
    bool hasPlayed(int team, int player) const { return mPlayed[team][player]; }
    const Deeds& deedsOf(int team, int player) const { return mDeeds[team][player]; }
    int ratingOf(int team, int player) const;  // ten times the mark that the papers give him, which is 10 at most

private:
    // How play will start anew.
    struct Next {
        MTC_RESTART_ID kind;
        int team;
        Vec3 ball;
    };

    // ---- Play.cpp: halves, decisions, and what each step tells
    void playPeriod(int phase);
    void rewardCleanSheets();
    void playUntilRest();  // from a restart until play stops
    void decide();         // lets the player with the ball do something
    bool isOver() const;
    void whistle();
    void leaveByGoalLine(Vec3 at);
    void ballOut(MTC_OUTOFPLAY_ID kind, Vec3 to, Next next);  // ends play there, and says how it goes on
    Step& act(Act wanted);                                    // before it, the actor stops the ball or turns, if he must
    Step& out(MTC_OUTOFPLAY_ID kind, Vec3 to);                // the step in which play stops
    void note(Step& step);                                    // adds what every step tells besides its scene
    void touch(Who who);
    // `points` are tenths of the mark that he gets in the end.
    void rate(Who who, float points) { mRating[who.team][playerOf(who)] += points; }
    Deeds& deedsOf(Who who) { return mDeeds[who.team][playerOf(who)]; }
    void tire(Step& step);
    void log(Event::Type type, int team, int player);  // adds to `events`
    void noteAttempt(int shot, int team, float appeal = Attempt::kMustSee) {
        attempts.push_back({shot, lastStep(), team, appeal});
    }
    int lastStep() const { return int(stage.steps.size()) - 1; }
    Who keeperOf(int team) const { return {team, 0}; }
    std::vector<Who> defendersOf(int team) const;
    const Strength& strengthOf(Who who) const { return mLineups[who.team]->players[playerOf(who)]; }
    float strengthNow(Who who, float Strength::*what) const;    // as he is now: tired, and as keen as the score makes him
    float mindsetPoints(int team, float Mindset::*what) const;  // by its tactics, and the key men who play
    float mindsetFactor(int team, float Mindset::*what) const;  // how many times as often the team tries it
    float toGoal(Who who) const;                                // metres
    Who passerTo(Who who) const;                                // the team mate from whom he has got the ball, or nobody
    bool isPastDefence(Who who) const;                          // only the keeper is nearer to the goal
    bool isInOwnHalf(Who who) const { return stage.placeOf(who).z * stage.ahead(who.team) < 0; }

    // ---- Restarts.cpp: how play starts anew, and the shoot-out
    void takeRestart();
    Who takerOf(const Next& next) const;
    static constexpr float kPlaysShort = .6f;  // how often a keeper passes to somebody near
    void keeperPass();
    void freeKick();
    void penalty();
    void shootOut();
    void shootOutKick(int round, int team);

    // ---- Attack.cpp: what the team with the ball tries
    static constexpr float kFreeHeader = .62f;  // the quality of a header, when that of a usual shot is 1
    void pass(const Pass& pass) { passTo(receiver(pass), pass); }
    Who receiver(const Pass& pass);
    void passTo(Who to, const Pass& pass);
    void completePass(Who to);
    void playThroughPass();
    void passLate(Who to);  // he may be offside by then
    bool isOffside(Who who) const;
    void giveOffside(Who who);
    void cross(float headerQuality = kFreeHeader);
    void carry();
    void breakAway();
    void control();  // stops a ball that is still on its way to the holder
    bool canChallenge(Who rival) const;
    void duel(Who rival);
    void clear();
    void shoot(Move move, Kick kick, float quality = 1);

    // ---- Attack.cpp: how passes, duels and shots end
    enum Fate { In, Saved, Blocked, Wide };  // what becomes of a shot
    static Result shownAs(Fate fate);
    void losePass(Who to);
    Who inTheWay(int team, Vec3 from, Vec3 to) const;
    void intercept(Who by, Vec3 at);
    void bounceOff(Vec3 at, float cornerChance);
    bool isWayFree(Who who) const;
    Step* meetKeeper(Move move, Result result, Kick kick = Kick::INVALID);  // none when the two don't come together
    bool loseToKeeper();                                                    // false when the two don't come together
    void missGoal();
    void hitWood();
    Vec3 whereItPasses(Who keeper, Vec3 aim) const;
    void dive(Who keeper, Vec3 aim);
    void score(Vec3 at);
    void saveShot(Vec3 aim);
    Vec3 whereBlocked(int team, Vec3 shot) const { return shot + (stage.goalOf(team) - shot) * .5f; }
    Who blockerOf(int team, Vec3 shot) const;
    bool canBlock(int team, Vec3 from) const;
    void blockShot();
    void leaveByTouchLine(Vec3 at);

    // ---- Referee.cpp: fouls, cards, injuries and substitutions
    static constexpr int kChanges = 3, kPlannedChanges = 5;  // how many a team makes at most: of itself, and by its plans
    bool inBox(int attackingTeam, Vec3 at) const;
    void foul(Who rival);
    void punish(Step& step, Who victim, Who fouler);
    void riskInjury(Who keeper);  // a save may hurt him
    void makeSubstitutions();
    bool hasPlannedChanges(int team, float minute) const;
    void followPlans(int team, float minute);
    void replace(Who who, int place);  // by the man at this place, who is on the bench
    bool canReplace(Who who, int mostChanges = kChanges) const;
    bool mayComeOn(int team, int player) const { return !mPlayed[team][player] && !mLineups[team]->players[player].isOut; }
    int benchFor(Who who) const;
    int bestOnBench(Who who, bool keeper) const;
    Who mostTired(int team) const;

    static constexpr int kBench = 11;   // the first place of the bench, behind the eleven
    static constexpr int kPlaces = 20;  // the eleven and the bench together

    const Lineup* mLineups[2];
    Kind mKind;
    Dice mDice;
    Dice mAccidents;           // decide only who gets hurt at a save, so that this changes nothing else
    int mPlayers[2][kPlaces];  // the player at each place
    float mStamina[2][kPlaces];
    float mRating[2][kPlaces];
    Deeds mDeeds[2][kPlaces];
    bool mBooked[2][kPlaces] = {}, mPlayed[2][kPlaces] = {};
    int mChanges[2] = {};
    uint32_t mPlansFollowed[2] = {};  // a bit for each plan
    float mEnd = 0;                   // when the period ends, on its clock
    Next mNext{};
    bool mStopped = false;         // play rests
    bool mEnded = false;           // the period is over
    Who mHolder;                   // has the ball, or is the one to whom it is on its way
    Who mTouched;                  // touched the ball last
    Who mAssist;                   // the team mate who touched it before him
    Who mShooter, mShotAssist;     // of the last shot
    std::vector<Who> mHurt;        // players who go off when play rests
    std::optional<Vec3> mMeetsAt;  // of the next act: where the holder meets a ball that is on its way
    bool mArrived = false;         // whether the pass that is on its way finds its man
    bool mTakesBall = false;       // whether the next act takes the ball from the other team
};

}  // namespace sandbox::matches
