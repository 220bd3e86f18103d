/*
 * Plays whole matches from fixed seeds and checks what comes out: averages over many matches, the
 * rules of football at single steps, and the replays built from them. Most tests build a Lineup,
 * run a Play and walk through its steps, events, changes or tallies. Others go through
 * simulateMatch or simulate, which give the finished match data, and some of these let a
 * NotingCore play the replay to its end. Limits on averages and rare cases hold for the chosen
 * seeds, so a change to the engine's use of chance can shift them. Nearly every test also counts
 * its cases, so that it can't pass by finding none.
 */
#include "sandbox/matches/Match.h"

#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "common/RecordBinary.h"
#include "engine/engine.h"
#include "engine/space/Vectors.h"
#include "matchcore/Check.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Play.h"
#include "sandbox/matches/Playsets.h"
#include "sandbox/matches/Results.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>

#include <map>
#include <set>
#include <utility>

using namespace sandbox::matches;
using namespace Palvo::HttpRequest;

// Twenty players of one strength. Indexes 0 to 10 start and 11 to 19 sit on the bench, so the two
// keepers are the one in goal and the first substitute. Tests rely on these numbers when they name
// 9 as a starter or 15 as a substitute. Fields that aren't set here keep their defaults.
static std::vector<Strength> playersOf(float strength) {
    std::vector<Strength> players(20, {.attack = strength, .defence = strength, .technique = strength});
    players[0].keeper = players[11].keeper = true;
    return players;
}

// Takes all but the players from sideOf(1), for tests that need a whole Side and not just a
// Lineup.
static Side teamOf(float strength) {
    Side side = sideOf(1);
    side.players = playersOf(strength);
    return side;
}

// Runs the match to its end before it returns, so callers see final tallies and the full list of
// steps and events. Team 0 is home and team 1 is away throughout. Cup matches need a Play of their
// own, since the kind is fixed here.
static Play played(const Lineup& home, const Lineup& away, int seed) {
    Play play(home, away, Kind::League, uint64_t(seed));
    play.run();
    return play;
}

// A league match between equal teams as its result tells it. To make its replay as well would take four times as long.
static Match resultOf(int seed) {
    // Both sides are named variables because tellResult gets their addresses and they have to live
    // until it is done.
    Side home = teamOf(50);
    Side away = teamOf(50);
    Match match;
    tellResult(match, played(lineupOf(home), lineupOf(away), seed), {&home, &away});
    return match;
}

// Per team and match, over a hundred matches.
TEST(Matches, lookLikeRealOnesBetweenEqualTeams) {
    // The same lineup serves both teams, so neither has an edge but that of playing at home.
    Lineup team{.players = playersOf(50)};
    struct {
        const char* what;
        // A pointer to member lets one loop add up every row of the table. A new row needs nothing
        // but its name, its count and its range.
        int Tally::*count;
        double low, high;
    } rows[] = {
        {"goals", &Tally::goals, 1.4, 2.1},
        {"shots", &Tally::shots, 8, 15},
        {"shots on target", &Tally::onTarget, 3, 6},
        {"corners", &Tally::corners, 3, 7},
        {"fouls", &Tally::fouls, 3.5, 8},
        {"offsides", &Tally::offsides, 1, 3.5},
        {"yellow cards", &Tally::yellow, 1, 2.5},
        {"red cards", &Tally::red, .01, .2},
        {"passes", &Tally::passes, 70, 130},
    };

    double sums[std::size(rows)] = {}, arrived = 0, passes = 0, atHome = 0, frames = 0;
    int drawn = 0;

    for (int seed = 1; seed <= 100; ++seed) {
        Play play = played(team, team, seed);
        for (const Tally& tally : play.tallies) {
            // A hundred matches with two teams make 200 tallies, so dividing each by 200 leaves
            // the average per team and match. With 340 goals in all, the sum ends at 1.7, which
            // lies between 1.4 and 2.1.
            for (size_t i = 0; i < std::size(rows); ++i) sums[i] += tally.*rows[i].count / 200.;
            arrived += tally.arrived;
            passes += tally.passes;
            frames += tally.frames;
        }
        // The frames of the home team alone, to be set against those of both teams below: its
        // share of possession should be near a half.
        atHome += play.tallies[0].frames;
        drawn += play.tallies[0].goals == play.tallies[1].goals;
    }

    for (size_t i = 0; i < std::size(rows); ++i) {
        EXPECT_GE(sums[i], rows[i].low) << rows[i].what;
        EXPECT_LE(sums[i], rows[i].high) << rows[i].what;
    }
    // Sums are divided by sums, so a match with many passes weighs more than one with few, and a
    // tally without passes can't cause a division by zero.
    EXPECT_NEAR(arrived / passes, .8, .1);
    EXPECT_NEAR(atHome / frames, .5, .05);
    // Anything from 10 to 36 draws in a hundred matches will do.
    EXPECT_NEAR(drawn, 23, 13);
}

TEST(Matches, areMostlyWonByTheBetterTeam) {
    Lineup home{.players = playersOf(50)};
    // The better team plays away, so an advantage of playing at home couldn't be what wins these
    // matches.
    Lineup away{.players = playersOf(60)};
    int won = 0, lost = 0;
    for (int seed = 1; seed <= 200; ++seed) {
        Play play = played(home, away, seed);
        // Draws add to neither count. Of 200 matches, the better team has to win at least 111 and
        // lose at least 5, so that an upset stays possible.
        won += play.tallies[1].goals > play.tallies[0].goals;
        lost += play.tallies[1].goals < play.tallies[0].goals;
    }
    EXPECT_GT(won, 110);
    EXPECT_GT(lost, 4);
}

TEST(Matches, followTheKeyMenWhileTheyPlay) {
    // Adds up one count of one team over sixty matches. The seeds are the same on each call, so
    // two totals differ by nothing but the key man whom the home team has.
    auto total = [](KeyMan key, int team, int Tally::*count) {
        Lineup home{.players = playersOf(50), .keyMen = {key}};
        Lineup away{.players = playersOf(50)};
        int sum = 0;
        for (int seed = 1; seed <= 60; ++seed) sum += played(home, away, seed).tallies[team].*count;
        return sum;
    };
    int shots = total({}, 0, &Tally::shots);
    EXPECT_GT(total({9, {.shooting = 40}}, 0, &Tally::shots), shots * 1.05);
    // Nobody on the bench may change anything, so the totals have to be equal and not just close.
    // That works because both run over the same seeds.
    EXPECT_EQ(total({15, {.shooting = 40}}, 0, &Tally::shots), shots) << "from the bench";
    // A defender's higher line shows in the offsides of the other team, hence team 1 here although
    // the key man belongs to team 0.
    EXPECT_GT(total({2, {.lineHeight = 6}}, 1, &Tally::offsides), total({}, 1, &Tally::offsides) * 1.2);
}

TEST(Matches, leaveTheHurtAndSuspendedOnTheBench) {
    Lineup team{.players = playersOf(50)};
    // Everybody on the bench is out except 13, the substitute keeper among them.
    for (int i = 11; i < 20; ++i) team.players[size_t(i)].isOut = i != 13;
    // The first swap names 12, who is out, and the second names 13, who isn't. One plan thus tests
    // both that a swap is refused and that the rest of the plan is still carried out.
    team.plans = {{.style = 1, .minute = 45, .swaps = {{5, 12}, {6, 13}}}};
    for (int seed = 0; seed < 5; ++seed) {
        Play play = played(team, team, seed);
        // Holds both ways: 13 has to have played in each of the matches, and no other substitute
        // in any.
        for (int i = 11; i < 20; ++i) EXPECT_EQ(play.hasPlayed(0, i), i == 13);
    }
}

TEST(Matches, takeOffOnlyTheHurtAndThoseWhomAPlanNames) {
    constexpr int kOff = 5, kOn = 12;
    Lineup home{.players = playersOf(50), .plans = {{.style = 1, .minute = 75, .swaps = {{kOff, kOn}}}}};
    Lineup away{.players = playersOf(50)};
    int followed = 0;
    for (int seed = 1; seed <= 60; ++seed) {
        Play play = played(home, away, seed);
        for (const Event& event : play.events) {
            if (event.type != Event::Off || event.team != 0) continue;
            // Looks for an injury of the same player anywhere in the match, whatever the order in
            // which the two events are listed.
            auto isHisInjury = [&](const Event& other) {
                return other.type == Event::Injury && other.team == 0 && other.player == event.player;
            };
            bool isHurt = std::ranges::any_of(play.events, isHisInjury);
            // Whoever goes off unhurt must be the one whom the plan names. If player 5 himself is
            // hurt, his going off is allowed but doesn't count as following the plan, which is why
            // 41 of 60 matches are enough below.
            EXPECT_TRUE(isHurt || event.player == kOff) << "seed " << seed;
            followed += !isHurt;
        }
    }
    EXPECT_GT(followed, 40);
}

TEST(Matches, bringOnFiveByAPlanAndThreeWithoutAnyWhoCouldComeOn) {
    Lineup home{.players = playersOf(50), .plans = {{.minute = 45, .swaps = {{5, 12}, {6, 13}, {7, 14}, {8, 15}, {9, 16}}}}};
    Lineup away{.players = playersOf(50), .plans = {{.minute = 45, .swaps = {{5, 12}}}}};
    // The only swap of the away team asks for a man who is out, so its plan brings on nobody and
    // its changes must come about without one.
    away.players[12].isOut = true;

    size_t most[2] = {};
    for (int seed = 1; seed <= 60; ++seed) {
        Play play = played(home, away, seed);
        for (int team : {0, 1}) {
            auto isChange = [&](const Event& event) { return event.type == Event::On && event.team == team; };
            // The most changes in any one match, not their sum.
            most[team] = std::max(most[team], size_t(std::ranges::count_if(play.events, isChange)));
        }
    }
    // Equality of the maximum says two things: no match goes beyond the number, and at least one
    // reaches it. Five is the number of swaps in the home team's plan.
    EXPECT_EQ(most[0], 5);
    EXPECT_EQ(most[1], 3);
}

TEST(Matches, leaveRoomAroundTheBallWhenPlayStartsAnew) {
    // Each kind of restart with the distance that opponents have to keep from the ball.
    constexpr std::pair<int, float> kRooms[] = {
        {MTC_RESTART_KICKOFF, Pitch::kCircleRadius}, {MTC_RESTART_FREEKICK, 3.5f}, {MTC_RESTART_THROWIN, 1.5f}};  // metres
    Lineup team{.players = playersOf(50)};
    for (int seed = 1; seed <= 20; ++seed)
        for (const Step& step : played(team, team, seed).stage.steps)
            for (auto [restart, room] : kRooms) {
                if (step.restart != restart) continue;
                // Checked at the start and at the end of the step, so nobody may walk into the
                // room before the ball is played. 1 - offence is the team without the ball: with
                // offence 0 it is team 1.
                for (auto& places : {step.start, step.end})
                    for (auto& place : places[1 - step.offence])
                        EXPECT_GT((place.at - flat(step.ballStart)).length(), room) << "restart " << restart << ", seed " << seed;
            }
}

TEST(Matches, haveNoWhistleInTheMiddleOfAnAttack) {
    constexpr float kAttack = 15, kPatience = 47 * kClockOfMinute;  // an attack that goes on and on is ended after all
    constexpr float kLongest = 60 * kClockOfMinute;                 // one corner may follow another
    Lineup team{.players = playersOf(50)};
    int halves = 0;
    for (int seed = 1; seed <= 50; ++seed) {
        // The steps are copied because the Play is a temporary that is gone after this line, while
        // the loop needs each step together with the one before it.
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            const Step& step = steps[i];
            if (step.out != MTC_OUTOFPLAY_TIMEUP) continue;
            ++halves;

            // Which way the team with the ball attacks along z. Teams change ends with each phase:
            // team 0 attacks towards positive z in phase 0 and towards negative z in phase 1, team
            // 1 the other way round. Several tests below derive the direction in this way.
            float ahead = step.offence == step.phase % 2 ? 1 : -1;
            Vec3 goal{0, 0, Pitch::PALVO_PITCH_Z * ahead};
            bool isNear = (flat(step.ballEnd) - goal).length() < kAttack;
            // The ball goes to the other team, as when a keeper or a post has stopped it.
            bool isLost = !IS_RESULT_SUCCESS(steps[i - 1].result);
            // A whistle close to goal is accepted in two cases: the last action failed, so the
            // attack was over anyway, or the clock has run past the time for which an attack is
            // waited for.
            EXPECT_TRUE(!isNear || isLost || step.clock > kPatience) << seed;
            EXPECT_LT(step.clock, kLongest) << seed;
        }
    }
    // Two halves in each of fifty matches. If one ended without the time-up code, the checks above
    // would have passed it over unseen.
    EXPECT_EQ(halves, 100);
}

// Each of these raises a team above its equal.
TEST(Matches, areDecidedByEveryAttributeThatCanBeTrained) {
    Lineup usual{.players = playersOf(50)};
    // One attribute at a time goes to 100 while the two others stay as playersOf left them, so
    // each has to bring an advantage by itself.
    for (float Strength::*what : {&Strength::speed, &Strength::power, &Strength::mental}) {
        Lineup better = usual;
        for (Strength& player : better.players) player.*what = 100;
        int lead = 0;
        for (int seed = 1; seed <= 200; ++seed) {
            Play play = played(better, usual, seed);
            // The goal difference over all 200 matches. Single matches may well be lost.
            lead += play.tallies[0].goals - play.tallies[1].goals;
        }
        EXPECT_GT(lead, 20);
    }
}

TEST(Matches, haveEverybodyInTheBoxWhenACornerComesDown) {
    Lineup team{.players = playersOf(50)};
    int corners = 0, there = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            // The corner is taken in the step before, so the places at the end of this one are
            // those at which the ball comes down.
            if (steps[i - 1].restart != MTC_RESTART_CORNERKICK) continue;
            ++corners;
            // Counts men of both teams by their depth alone. The absolute value spares asking at
            // which end the corner is, and how far to the side they stand isn't looked at.
            for (auto& places : steps[i].end)
                for (auto& place : places) there += std::abs(place.at.z) > Pitch::PALVO_PENALTY_AREA_Z;
        }
    }
    // On average more than 14 of the 22 men have to be there.
    EXPECT_GT(there, corners * 14);
}

TEST(Matches, giveACornerOnlyAfterADefenderIsSeenToPlayTheBall) {
    Lineup team{.players = playersOf(50)};
    int corners = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            if (steps[i].out != MTC_OUTOFPLAY_GOALLINE_CK_L && steps[i].out != MTC_OUTOFPLAY_GOALLINE_CK_R) continue;
            ++corners;
            // The step after the ball went out belongs to the team that takes the corner, so the
            // other one was defending.
            int defending = steps[i + 1].offence == 0 ? 1 : 0;
            const Step& last = steps[i - 1];
            // The defender may be the one who acts in the step before or the rival in the same
            // scene, for instance in a duel. Either way the viewer sees him near the ball.
            EXPECT_TRUE(last.actor.team == defending || last.rival.team == defending) << "seed " << seed << ", step " << i;
        }
    }
    EXPECT_GT(corners, 150);
}

TEST(Matches, kickClearancesTheWayThatTheyGo) {
    constexpr float kUnseen = 45;  // degrees
    Lineup team{.players = playersOf(50)};
    int clearances = 0, astray = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            const Step& kick = steps[i - 1];
            // Steps without a scene have a negative playset, which must be ruled out before kindOf
            // is asked.
            bool isClearance = kick.playset >= 0 && kindOf(kick.playset).family == Family::Clear;
            // Only balls that go out or are stopped by the end of a half, since nobody meets these
            // and bends their way.
            if (!isClearance || steps[i].out < 0) continue;
            ++clearances;
            // When time runs out during the flight, the ball has to end within a metre of where it
            // was kicked to.
            if (steps[i].out == MTC_OUTOFPLAY_TIMEUP) EXPECT_LT((steps[i].ballEnd - kick.kickedTo).length(), 1) << seed;
            // The direction that the viewer sees: where the scene faces at its end, turned by the
            // angle at which its take kicks. That angle is in degrees and the facing in radians.
            float kicked = kick.sceneAt[1].facing + MTC_DEG_TO_RAD(takeOf(kick.playset, kick.result).aim);
            float flies = headingOf(kick.ballEnd, steps[i].ballEnd, 0);
            // The remainder brings the difference into half a turn either way. A kick at 175
            // degrees that flies at -175 differs by -350, which becomes 10 and isn't astray.
            astray += std::abs(std::remainder(flies - kicked, 2 * kPi)) > MTC_DEG_TO_RAD(kUnseen);
        }
    }
    EXPECT_GT(clearances, 100);
    EXPECT_LT(astray, clearances / 6);
}

// Somebody who is too far away to be there in time meets a ball on its way, and one sees it turn towards him.
TEST(Matches, haveClearedBallsMetWhereTheyComeDown) {
    constexpr float kNear = 3;  // metres
    Lineup team{.players = playersOf(50)};
    int clearances = 0, elsewhere = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            const Step& kick = steps[i - 1];
            bool isClearance = kick.playset >= 0 && kindOf(kick.playset).family == Family::Clear;
            // Here somebody has to meet the ball, unlike in the test above, which takes those that
            // go out.
            if (!isClearance || !steps[i].hasBall) continue;
            ++clearances;
            // Compares where the next scene first has the ball with where the clearance was kicked
            // to.
            elsewhere += flat(steps[i].ballPart.from.at - kick.kickedTo).length() > kNear;
        }
    }
    EXPECT_GT(clearances, 100);
    EXPECT_LT(elsewhere, clearances / 10);
}

TEST(Matches, haveHardlyAnyPassThatFliesBackBehindWhoeverKicksIt) {
    constexpr float kSeen = 1.5f;  // metres
    constexpr int kMatches = 40;
    Lineup team{.players = playersOf(50)};
    int back = 0;
    for (int seed = 1; seed <= kMatches; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            const Step& kick = steps[i - 1];
            Family family = kindOf(kick.playset).family;
            bool isPass = kick.kick != Kick::INVALID && (family == Family::ShortPass || family == Family::LongPass);
            if (!isPass) continue;
            // If the next step has a scene with the ball, the pass goes to where that scene takes
            // it up, otherwise to where the ball ends.
            Vec3 goesTo = steps[i].hasBall ? steps[i].ballPart.from.at : steps[i].ballEnd;
            Vec3 flight = flat(goesTo - kick.ballEnd);
            // A negative dot product means that the ball leaves by more than a quarter turn from
            // its aim. Aimed at (0, 10) and flying (1, -2), it gives -20 over a length of about
            // 2.2, which counts. Very short flights are left out because nobody would notice.
            back += flight.length() > kSeen && engine::dot(flight, flat(kick.kickedTo - kick.ballEnd)) < 0;
        }
    }
    EXPECT_LT(back, kMatches / 2);
}

TEST(Matches, haveKeepersGuessTheCornerOfAPenalty) {
    Lineup team{.players = playersOf(50)};
    int right = 0, wrong = 0;
    for (int seed = 1; seed <= 200; ++seed) {
        // Cup matches can end in a shoot-out, which yields far more penalties than league matches
        // do.
        Play play(team, team, Kind::Cup, uint64_t(seed));
        play.run();
        const Steps& steps = play.stage.steps;
        for (size_t i = 2; i < steps.size(); ++i) {
            // Three steps in a row make a case: the penalty is kicked, the keeper dives, and the
            // ball is in the net. Penalties that are saved or missed don't enter, so the share
            // below is that among goals.
            if (steps[i - 2].restart != MTC_RESTART_PENALTYKICK || !IS_OUTOFPLAY_GOAL(MTC_OUTOFPLAY_ID(steps[i].out))) continue;
            const Span& dive = steps[i - 1].actorPart;
            // Both values have the same sign if the keeper goes to the side of the ball. A dive by
            // -1.2 and a ball at -2 give 2.4, a right guess.
            bool isRight = (dive.to.at.x - dive.from.at.x) * steps[i].ballEnd.x > 0;
            ++(isRight ? right : wrong);
        }
    }
    EXPECT_GT(right + wrong, 100);
    EXPECT_NEAR(double(right) / (right + wrong), .5, .12);
}

TEST(Matches, putAFieldPlayerInGoalOnlyWhenNoKeeperIsLeft) {
    // Replaced keepers are rare, so the loop stops after 600 matches if both teams have had one
    // and goes on to 3000 otherwise.
    constexpr int kUsuallyEnough = 600, kMost = 3000;  // matches; a team replaces its keeper in about one of 150
    Lineup home{.players = playersOf(50)};
    Lineup away = home;
    // The away team has no keeper on its bench, so each of its changes in goal puts a field player
    // there.
    away.players[11].keeper = false;
    int changes[2] = {};
    for (int seed = 1; seed <= kMost; ++seed) {
        if (seed > kUsuallyEnough && std::min(changes[0], changes[1]) > 0) break;

        bool isKeeperLeft = true;  // on the bench of the home team
        for (const Change& change : played(home, away, seed).changes) {
            if (change.slot != 0) continue;
            ++changes[change.team];
            if (change.team != 0) continue;
            // The first change in goal has to bring on 11, the home team's substitute keeper. Any
            // later one must bring somebody else, as he has been used.
            EXPECT_EQ(change.player == 11, isKeeperLeft) << "seed " << seed;
            isKeeperLeft = false;
        }
    }
    EXPECT_GT(changes[0], 0);
    EXPECT_GT(changes[1], 0);
}

TEST(Matches, replaceAPlayerBySomebodyWhomThePlaceSuits) {
    Lineup team{.players = playersOf(50)};
    for (size_t i = 12; i < 20; ++i) {
        // Player 15 is the weakest on the bench but the one whom place 1 suits fully. Strength
        // times suitability would speak for the others, 60 * .65 = 39 against 30, and still he has
        // to be chosen.
        team.players[i].attack = team.players[i].defence = i == 15 ? 30 : 60;
        team.players[i].suits[1] = i == 15 ? 1 : .65f;
    }
    team.players[1].stamina = 0;  // so that he is the first to go off

    int changes = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        // True as long as 15 is on the bench and nobody has been replaced in place 1.
        bool isBackLeft = true;
        for (const Change& change : played(team, team, seed).changes) {
            if (change.team == 0 && change.slot == 1 && isBackLeft) {
                EXPECT_EQ(change.player, 15) << "seed " << seed;
                ++changes;
            }
            // This comes after the check, since the change that is being checked ends the case
            // itself. If 15 has already come on elsewhere, somebody else may rightly fill place 1
            // later.
            if (change.team == 0 && (change.player == 15 || change.slot == 1)) isBackLeft = false;
        }
    }
    EXPECT_GT(changes, 5);
}

TEST(Matches, tellOfEachPlayerWhatHeDid) {
    std::map<std::string, int> remarks;
    int all = 0;
    for (int seed = 1; seed <= 30; ++seed) {
        Match match = resultOf(seed);
        for (auto& scores : match.scores)
            for (auto& score : scores) {
                // Counts how often each text occurs over all players and matches. No single one
                // may make up a third of them, or the remarks would say nothing about the player.
                ++remarks[std::string(score->comment)];
                ++all;
            }
    }
    for (auto& [text, count] : remarks) EXPECT_LT(count, all / 3) << text;
}

TEST(Matches, markDefendersByTheGoalsAgainstThemAndPraiseNobodyWhoWasBad) {
    constexpr int kSolid = 58;
    // These have to be the exact texts that the result uses. One that is reworded there would no
    // longer be found, and the check below would pass without testing it.
    const std::set<std::string> mildPraise = {"ゴール前でシュートを防いだ", "積極的にゴールを狙った", "ドリブルで相手をかわした",
        "何度もボールを奪った", "正確なパスで組み立てた", "堅実に役割を果たした"};
    double marks[2] = {}, defenders[2] = {};  // with no goal against them, and with three

    for (int seed = 1; seed <= 80; ++seed) {
        Match match = resultOf(seed);
        for (int team : {0, 1})
            for (auto& score : match.scores[team]) {
                int against = match.goals[1 - team];
                // Positions 2 to 5 are the back line.
                bool isDefender = score->pos_idx >= 2 && score->pos_idx <= 5;
                // Only matches with no goal or three against the team count. Dividing by 3 then
                // gives the index 0 or 1. Without this condition, one or two goals would land
                // among the matches with none.
                if (isDefender && (against == 0 || against == 3)) {
                    marks[against / 3] += score->score;
                    ++defenders[against / 3];
                }

                bool isPraised = mildPraise.contains(std::string(score->comment));
                EXPECT_FALSE(isPraised && score->score < kSolid) << score->score << " " << score->comment.view();
            }
    }
    // Compares averages, since there are far from equally many cases of both. More than 7 marks
    // have to lie between them.
    EXPECT_GT(marks[0] / defenders[0], marks[1] / defenders[1] + 7);
}

TEST(Matches, countEachSaveOfTheCommentaryAsAShotOnTarget) {
    for (int seed = 1; seed <= 20; ++seed) {
        MatchToShow shown = simulate(seed);
        NotingCore core(shown);
        core.playToTheEnd();
        for (int phase : {0, 1})
            for (int team : {0, 1}) {
                // A save is told of the keeper's team, so it counts as a shot of the other one.
                // Lines up to and including the phase count, as the statistics at each interval
                // run from the start of the match.
                auto isSave = [&](const BroadcastingData& line) {
                    using enum BROAD_CATEGORY_ID;
                    bool isShot = line.cate_id == GK_SAVE || line.cate_id == GK_SAVE_SERIAI_SHOOT;
                    return isShot && line.team_side != team && line.clock.phase <= phase;
                };
                // The history numbers teams and phases from 1, the commentary from 0, hence the
                // two additions.
                auto isGoal = [&](auto& event) {
                    return event->type == Event::Goal && event->team_side == team + 1 && event->phase <= phase + 1;
                };

                auto saves = std::ranges::count_if(core.m_broadcasting.lines(), isSave);
                int goals = shown.match.history.where(isGoal).size();
                // With one goal and two saves in the first half, and one more save in the second,
                // the shots on target have to be 3 at the first interval and 4 at the second.
                EXPECT_EQ(shown.match.work->interval[phase]->team_info[team]->sht_on_tgt, goals + saves)
                    << "seed " << seed << ", phase " << phase << ", team " << team;
            }
    }
}

TEST(Matches, countNoPenaltyAsAFreeKick) {
    Lineup team{.players = playersOf(50)};
    int penalties = 0;
    for (int seed = 1; seed <= 50; ++seed) {
        Play play = played(team, team, seed);
        int freeKicks = 0;
        for (const Step& step : play.stage.steps) {
            penalties += step.out == MTC_OUTOFPLAY_FOUL_PK;
            // An offside leads to a free kick as well. With ten fouls that give free kicks, four
            // offsides and one penalty, both tallies together have to show 14.
            freeKicks += step.out == MTC_OUTOFPLAY_FOUL_FK || step.out == MTC_OUTOFPLAY_OFFSIDE;
        }
        EXPECT_EQ(play.tallies[0].freeKicks + play.tallies[1].freeKicks, freeKicks) << "seed " << seed;
    }
    EXPECT_GT(penalties, 5);
}

TEST(Matches, keepTheRulesOfThePenaltyArea) {
    Lineup team{.players = playersOf(50)};
    // Multiplying by the end, 1 or -1, turns both penalty areas into one case.
    auto isInBox = [](Vec3 at, float end) {
        return at.z * end > Pitch::PALVO_PENALTY_AREA_Z && std::abs(at.x) < Pitch::PALVO_PENALTY_AREA_X;
    };

    int goalKicks = 0;
    for (int seed = 1; seed <= 20; ++seed)
        for (const Step& step : played(team, team, seed).stage.steps) {
            float attacked = step.offence == step.phase % 2 ? 1 : -1;  // the end at which the other team's goal is
            // A foul in the area that is attacked would have to be a penalty, so no free kick of
            // the attackers may start there.
            if (step.restart == MTC_RESTART_FREEKICK) EXPECT_FALSE(isInBox(step.ballStart, attacked)) << "no penalty";
            if (step.restart != MTC_RESTART_GOALKICK) continue;
            ++goalKicks;
            // At a goal kick, the opponents have to stay out of the area from which it is taken.
            // It lies at the kicking team's own end, hence the minus sign.
            for (auto& places : {step.start, step.end})
                for (auto& place : places[1 - step.offence]) EXPECT_FALSE(isInBox(place.at, -attacked)) << "before a goal kick";
        }

    EXPECT_GT(goalKicks, 50);
}

TEST(Matches, leaveTheKickerAndTheKeeperAloneAtAPenalty) {
    constexpr float kArc = Pitch::kCircleRadius, kEdge = Pitch::PALVO_PENALTY_AREA_Z;
    Lineup team{.players = playersOf(50)};
    int penalties = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        Play play = played(team, team, seed);
        for (const Step& step : play.stage.steps) {
            if (step.restart != MTC_RESTART_PENALTYKICK) continue;
            ++penalties;
            // The penalty spot lies at the end that is attacked, so the place of the ball tells
            // the end without the phase.
            float end = step.ballStart.z > 0 ? 1 : -1;
            for (int i = 0; i < 22; ++i) {
                // Numbers 0 to 21 run through both teams: 13 is team 1, slot 2.
                Who who{i / 11, i % 11};
                // The taker and both keepers may stand elsewhere. The question of who plays is put
                // after the match has ended, so whoever was sent off later is passed over at
                // earlier penalties too.
                if (who == step.actor || who.slot == 0 || !play.stage.plays(who)) continue;
                for (auto& places : {step.start, step.end}) {
                    Vec3 at = places[who.team][who.slot].at;
                    // Everybody else stays outside both the arc around the spot and the area
                    // itself. The arc has the radius of the centre circle.
                    EXPECT_GT((at - flat(step.ballStart)).length(), kArc) << "seed " << seed;
                    EXPECT_LT(at.z * end, kEdge) << "seed " << seed;
                }
            }
        }
    }
    EXPECT_GT(penalties, 10);
}

TEST(Matches, neverHaveAKeeperTakeAPassOfHisOwnSideIntoHisHands) {
    Lineup team{.players = playersOf(50)};
    // Slot 0 is the keeper's place. No step may have him as the one with whom a pass arrives.
    for (int seed = 1; seed <= 100; ++seed)
        for (const Step& step : played(team, team, seed).stage.steps)
            EXPECT_FALSE(step.passArrived && step.actor.slot == 0) << seed;
}

TEST(Matches, haveHardlyAnyKeeperGiveTheBallToAnOpponentRightBeforeHim) {
    constexpr float kClose = 6;  // metres
    Lineup team{.players = playersOf(50)};
    int given = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            const Step& kick = steps[i - 1];
            Family family = kindOf(kick.playset).family;
            bool isFromHands = family == Family::KeeperThrow || family == Family::KeeperKick;
            // What remains are balls from the keeper's hands that an opponent is the next to play.
            if (!isFromHands || !steps[i].hasBall || steps[i].actor.team == kick.actor.team) continue;
            // From where the ball leaves the keeper to where the opponent has it. Up to four such
            // cases in a hundred matches are accepted.
            given += (steps[i].ballPart.from.at - kick.ballEnd).length() < kClose;
        }
    }
    EXPECT_LT(given, 5);
}

// Metres from the halfway line, towards the goal that is attacked.
static float offsideLineOf(const std::array<Place, 11>& defenders, Vec3 ball, float ahead) {
    // The line is the second deepest defender, the ball or halfway, whichever is nearest to the
    // goal. With defenders at 40, 30 and less and the ball at 20, it is 30. With the ball at 35,
    // it is 35. A team pressed into its own half can't push it below 0.
    std::vector<float> depths;
    for (const Place& place : defenders) depths.push_back(place.at.z * ahead);
    std::ranges::sort(depths, std::greater());
    return std::max({depths[1], ball.z * ahead, 0.f});
}

TEST(Matches, haveNobodyWaitOffsideForAFreeKick) {
    constexpr float kUnseen = .1f;  // metres
    Lineup team{.players = playersOf(50)};
    for (int seed = 1; seed <= 20; ++seed)
        for (const Step& step : played(team, team, seed).stage.steps) {
            if (step.restart != MTC_RESTART_FREEKICK) continue;
            float ahead = step.offence == step.phase % 2 ? 1 : -1;
            // Uses the places at the start of the step, while everybody is waiting for the kick.
            float line = offsideLineOf(step.start[1 - step.offence], step.ballStart, ahead);
            for (Who who : kEverybody) {
                bool waits = who.team == step.offence && who != step.actor;  // the taker may stand beyond the ball
                if (waits) EXPECT_LT(step.start[who].at.z * ahead, line + kUnseen) << seed;
            }
        }
}

TEST(Matches, tireNobodyWhoHasBeenSentOff) {
    Lineup team{.players = playersOf(50)};
    int sentOff = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        Play play = played(team, team, seed);
        int lastRed[2] = {-1, -1};  // the step of each team's last red card
        // Later events overwrite earlier ones, which leaves the last red card of each team.
        for (const Event& event : play.events)
            if (event.type == Event::Red) lastRed[event.team] = event.step;

        for (int i = 0; i < 22; ++i) {
            Who who{i / 11, i % 11};
            // Men who are no longer on the pitch at the end, in a team that has had a red card.
            if (play.stage.plays(who) || lastRed[who.team] < 0) continue;
            ++sentOff;
            auto staminaAt = [&](const Step& step) { return step.stamina[who.team][who.slot]; };
            // Stamina must not fall between the step after the team's last red card and the final
            // step. Reds at steps 40 and 90 mean that both men are compared from step 91, by when
            // both are gone.
            EXPECT_GE(staminaAt(play.stage.steps.back()), staminaAt(play.stage.steps[lastRed[who.team] + 1])) << seed;
        }
    }
    EXPECT_GT(sentOff, 5);
}

// The replay shows the receiver and the line at the moment of the pass.
TEST(Matches, haveOffsideWhistledWheneverAPassGoesToSomebodyBeyondTheLine) {
    constexpr float kUnseen = .31f, kWaits = 7;  // metres beyond the line
    // By the laws of the game, nobody is offside who gets the ball straight from one of these.
    constexpr int kWithoutOffside[] = {MTC_RESTART_THROWIN, MTC_RESTART_GOALKICK, MTC_RESTART_CORNERKICK};
    Lineup team{.players = playersOf(50)};
    int offsides = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        Play play = played(team, team, seed);
        for (size_t i = 1; i < play.stage.steps.size(); ++i) {
            const Step& step = play.stage.steps[i];
            const Step& pass = play.stage.steps[i - 1];
            bool isWhistled = step.out == MTC_OUTOFPLAY_OFFSIDE;
            bool isReceived = step.passArrived && !std::ranges::count(kWithoutOffside, pass.restart);
            if (!isWhistled && !isReceived) continue;
            // With a whistle, it is the man who was caught. Without one, it is the man whom the
            // pass has reached.
            Who who = isWhistled ? step.fouler : step.actor;

            // Whoever has been sent off still has a place in the replay, but makes no line.
            auto isSentOff = [&](const Event& event) {
                return event.type == Event::Red && event.team != who.team && event.step < int(i);
            };
            // Passed over because offsideLineOf would count the place of a man who is gone.
            if (std::ranges::any_of(play.events, isSentOff)) continue;

            offsides += isWhistled;
            float ahead = who.team == step.phase % 2 ? 1 : -1;
            // Measured in the step of the pass, at its end, since the receiver may run beyond the
            // line while the ball is on its way.
            float beyond = pass.end[who].at.z * ahead - offsideLineOf(pass.end[1 - who.team], pass.ballEnd, ahead);
            // The two limits differ on purpose: a whistle needs a man who is really beyond the
            // line, while play may go on if he is less than 31 centimetres ahead of it, which
            // nobody would see.
            if (isWhistled) EXPECT_GT(beyond, 0) << "seed " << seed << ", step " << i;
            else EXPECT_LT(beyond, kUnseen) << "nobody has whistled, seed " << seed << ", step " << i;
            EXPECT_LT(beyond, kWaits) << "he has stayed before the goal while all others came out, seed " << seed << ", step "
                                      << i;
        }
    }
    EXPECT_GT(offsides, 40);
}

TEST(Matches, haveHardlyAnyOffsideAfterAPassAwayFromTheGoalThatIsRightBeforeThePasser) {
    constexpr float kRightBefore = 9;  // metres
    Lineup team{.players = playersOf(50)};
    int passes = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 1; i < steps.size(); ++i) {
            if (steps[i].out != MTC_OUTOFPLAY_OFFSIDE) continue;
            const Step& pass = steps[i - 1];
            float ahead = pass.offence == pass.phase % 2 ? 1 : -1;
            Vec3 goal{0, 0, Pitch::PALVO_PITCH_Z * ahead};
            float passer = (flat(pass.ballEnd) - goal).length();
            float offender = (pass.end[steps[i].fouler].at - goal).length();
            // The passer stands right before the goal and nearer to it than the man who is
            // offside, so the ball goes backwards.
            passes += passer < kRightBefore && passer < offender;
        }
    }
    EXPECT_LT(passes, 5);
}

TEST(Matches, nameOnlyATeamMateAsThePasserBeforeAShot) {
    Lineup team{.players = playersOf(50)};
    int passers = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (const Step& step : steps) {
            // Many shots have no passer, and then there is nobody to check.
            if (!step.shotAssist) continue;
            ++passers;
            EXPECT_EQ(step.shotAssist.team, step.shooter.team) << "seed " << seed;
            EXPECT_NE(step.shotAssist.slot, step.shooter.slot) << "seed " << seed;
        }
    }
    EXPECT_GT(passers, 0);
}

// The keeper dives but doesn't get to the ball, which flies on. Such a step lies between the shot
// and the step in which the ball goes out.
static bool isDiveInVain(const Step& step) {
    return step.playset >= 0 && kindOf(step.playset).family == Family::Save && step.result == Result::BIG_FAILURE;
}

// The shot that misses the goal in this step, if one does. The keeper may have dived for it meanwhile.
static const Step* missedShotOf(const Steps& steps, size_t out) {
    // Only a ball that goes out for a goal kick can be a missed shot. This has to be asked first,
    // since the lines below look at earlier steps, which the first step of a match doesn't have.
    if (!IS_OUTOFPLAY_GK_KICK(MTC_OUTOFPLAY_ID(steps[out].out))) return nullptr;
    // If the shot is step 7 and the keeper dives in vain in step 8, the ball is out in step 9 and
    // the kick is found two steps back. Without a dive it is one step back.
    const Step& kick = steps[isDiveInVain(steps[out - 1]) ? out - 2 : out - 1];
    Family family = kindOf(kick.playset).family;
    // Other kicks can lead to a goal kick as well and give null. The pointer leads into the
    // caller's steps and is valid no longer than they are.
    return family == Family::Shot || family == Family::Header ? &kick : nullptr;
}

TEST(Matches, haveNoShotThatMissesFarAsideOfWhereItIsAimed) {
    constexpr float kSeen = 30;  // degrees
    Lineup team{.players = playersOf(50)};
    int misses = 0, aside = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 0; i < steps.size(); ++i) {
            const Step* shot = missedShotOf(steps, i);
            if (!shot) continue;
            ++misses;
            float aimed = headingOf(shot->ballEnd, shot->kickedTo);
            float flies = headingOf(shot->ballEnd, steps[i].ballEnd);
            // The angle between aim and flight, wrapped into half a turn as for the clearances.
            // Fewer than one miss in twenty may be visibly off.
            aside += std::abs(std::remainder(flies - aimed, 2 * kPi)) > MTC_DEG_TO_RAD(kSeen);
        }
    }
    EXPECT_GT(misses, 100);
    EXPECT_LT(aside, misses / 20);
}

TEST(Matches, haveKeepersDiveTowardsShotsThatMissByLittle) {
    constexpr float kByLittle = 3.6f;  // metres from the middle of the goal, whose posts stand at 2.7
    Lineup team{.players = playersOf(50)};
    int misses = 0, dives = 0, wrongWay = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const Steps steps = played(team, team, seed).stage.steps;
        for (size_t i = 0; i < steps.size(); ++i) {
            // Where the ball crosses to the side of the goal's middle, with its sign telling the
            // side.
            float aside = steps[i].ballEnd.x;
            if (!missedShotOf(steps, i) || std::abs(aside) > kByLittle) continue;
            ++misses;
            if (!isDiveInVain(steps[i - 1])) continue;
            ++dives;
            const Span& dive = steps[i - 1].actorPart;
            // Opposite signs of dive and ball mean that the keeper went the wrong way.
            wrongWay += (dive.to.at.x - dive.from.at.x) * aside < 0;
        }
    }
    // At least nine in ten near misses need a dive, and fewer than a tenth of the dives may go to
    // the other side.
    EXPECT_GT(dives, misses * .9);
    EXPECT_LT(wrongWay, dives / 10);
}

TEST(Matches, haveNoShotBlockedBehindWhoeverShoots) {
    constexpr float kBesideHim = 1.5f;  // metres
    Lineup team{.players = playersOf(50)};
    int blocks = 0;
    for (int seed = 1; seed <= 40; ++seed)
        for (const Step& step : played(team, team, seed).stage.steps) {
            if (step.playset < 0 || kindOf(step.playset).family != Family::Block) continue;
            ++blocks;
            // The actor is the one who blocks, so the signs are the reverse of those for the team
            // with the ball: the goal in question is his own.
            float towardsGoal = step.actor.team == step.phase % 2 ? -1 : 1;
            // The ball may come back by up to 1.5 metres, as from a man beside the shooter, but
            // not from further behind him.
            EXPECT_GT((step.ballEnd.z - step.ballStart.z) * towardsGoal, -kBesideHim) << seed;
            EXPECT_GE((step.start[step.actor].at.z - step.ballStart.z) * towardsGoal, 0)
                << "whoever blocks it stood behind the ball, seed " << seed;
        }
    EXPECT_GT(blocks, 20);
}

TEST(Matches, haveRoomForEverybodyAtARestart) {
    Lineup team{.players = playersOf(50)};
    constexpr float kRoom = .4f;  // metres; men in a wall stand a little further apart

    for (int seed = 1; seed <= 20; ++seed) {
        Play play = played(team, team, seed);
        for (const Step& step : play.stage.steps) {
            // Zero and above are the kinds of restart. A negative number means that play is going
            // on.
            if (step.restart < 0) continue;
            auto waits = [&](Who who) { return play.stage.plays(who) && who != step.actor; };

            for (int i = 0; i < 22; ++i)
                for (int j = 0; j < i; ++j) {
                    Who one{i / 11, i % 11}, other{j / 11, j % 11};
                    float apart = (step.start[one.team][one.slot].at - step.start[other.team][other.slot].at).length();
                    if (waits(one) && waits(other)) EXPECT_GT(apart, kRoom) << "seed " << seed;
                }
        }
    }
}

TEST(Matches, haveTwoHighlightsInEachHalfAndAllKicksOfAShootOut) {
    constexpr int kUsuallyEnough = 30, kMost = 100;  // matches
    int shootOuts = 0;
    for (int seed = 1; seed <= kMost; ++seed) {
        if (seed > kUsuallyEnough && shootOuts > 0) break;

        Match match = simulateMatch(teamOf(50), teamOf(50), Kind::Cup, seed);
        // Asks the finished match data, where every step has its own context, rather than a Play.
        auto contextOf = [&](int step) { return match.work->history[step]->matchContext; };
        auto isShot = [&](int step) {
            int playset = match.work->history[step]->playsetResult->playsetInfo->playsetID;
            constexpr Family kShots[] = {Family::Shot, Family::Header, Family::OneOnOne};
            return playset >= 0 && std::ranges::count(kShots, kindOf(playset).family);
        };

        // Indexed by phase up to the end of extra time. Shoot-out phases leave the loop body
        // before they would be used as an index.
        int shown[MTC_MATCH_PHASE_EX_2ND_HALF + 1] = {};
        int last = -1;
        for (auto& scene : match.work->digest) {
            // Puts the end of this scene into last and compares with the one before. After a scene
            // of steps 10 to 20, one that starts at 21 goes on from it.
            bool goesOn = scene->st == std::exchange(last, scene->en) + 1;  // from the scene before
            int phase = contextOf(scene->st)->clock->phase;
            if (isShootOut(phase)) {
                ++shootOuts;
                // The step before the scene must not belong to the shoot-out, and the scene has to
                // run to the very last step, so that every kick is seen.
                EXPECT_FALSE(isShootOut(contextOf(scene->st - 1)->clock->phase)) << "the first kick is missing, seed " << seed;
                EXPECT_EQ(scene->en, match.work->history.size() - 1) << "the last kick is missing, seed " << seed;
                continue;
            }
            ++shown[phase];
            // Searches for the first shot of the scene and stops at its last step if there is
            // none.
            int shot = scene->st;
            while (shot < scene->en && !isShot(shot)) ++shot;
            // A scene needs at least three steps before its shot, unless it begins with a restart
            // or follows on from the one before.
            EXPECT_TRUE(goesOn || contextOf(scene->st)->restartInfo->restartID >= 0 || shot - scene->st > 2)
                << "it begins with the shot, seed " << seed;
        }
        EXPECT_GE(std::min(shown[MTC_MATCH_PHASE_1ST_HALF], shown[MTC_MATCH_PHASE_2ND_HALF]), 2) << seed;
    }
    EXPECT_GT(shootOuts, 0);
}

TEST(Matches, haveHighlightsThatStayForTheRebound) {
    constexpr int kSoon = 7;                         // steps
    constexpr int kUsuallyEnough = 60, kMost = 300;  // matches; about one in twenty has a rebound
    int rebounds = 0;
    for (int seed = 1; seed <= kMost; ++seed) {
        if (seed > kUsuallyEnough && rebounds > 0) break;

        Match match = simulateMatch(teamOf(50), teamOf(50), Kind::League, uint64_t(seed));
        auto& history = match.work->history;
        auto sideWithBall = [&](int step) { return history[step]->matchContext->offensePosSide; };
        auto isShown = [&](int step) {
            return match.work->digest.find([&](auto& scene) { return scene->st <= step && step <= scene->en; }) != nullptr;
        };
        auto isA = [&](Family family, int step) {
            int playset = history[step]->playsetResult->playsetInfo->playsetID;
            return playset >= 0 && kindOf(playset).family == family;
        };
        auto isShot = [&](int step) { return isA(Family::Shot, step) || isA(Family::Header, step); };

        for (auto& scene : match.work->digest) {
            // A scene may end with a block only if the ball goes out in that same step.
            bool isOut = history[scene->en]->matchContext->outofplayInfo->outofplayID >= 0;
            EXPECT_TRUE(isOut || !isA(Family::Block, scene->en)) << "it doesn't show where the ball goes, seed " << seed;
        }

        // As long as one team keeps the ball after a scene.
        for (auto& scene : match.work->digest)
            for (int step = scene->en + 1; step < std::min(scene->en + kSoon, history.size()); ++step) {
                // The search ends once the ball has gone out or the other team has it. A shot
                // after that would be a new attack and no rebound.
                bool isOver = history[step - 1]->matchContext->outofplayInfo->outofplayID >= 0;
                if (isOver || sideWithBall(step) != sideWithBall(scene->en + 1)) break;
                if (!isShot(step)) continue;
                ++rebounds;
                // A shot soon after a scene has to be in some scene itself, be it this one's
                // successor or another.
                EXPECT_TRUE(isShown(step)) << "seed " << seed << ", step " << step;
            }
    }
    EXPECT_GT(rebounds, 0);
}

TEST(Matches, areSummedUpInManyWays) {
    constexpr int kMatches = 200;
    std::map<std::string, int> sentences;
    for (int seed = 1; seed <= kMatches; ++seed) {
        Match match = resultOf(seed);
        for (auto& stats : match.stats) ++sentences[std::string(stats->comment)];
    }
    EXPECT_GT(sentences.size(), 10);
    // The limit is 2 * 200 / 5, so every sentence has to occur fewer than 80 times.
    for (auto& [text, count] : sentences) EXPECT_LT(count, 2 * kMatches / 5) << text;
}

// Cup matches, with everything that a replay may hold.
TEST(Matches, makeReplaysWithoutAFault) {
    Side home = teamOf(50);
    Side away = teamOf(50);
    // Every player gets the same four skills, so that each has many chances to be used. The counts
    // below refer to them by their numbers 1 to 4.
    for (Side* side : {&home, &away})
        for (Strength& player : side->players)
            player.skills = {{1, GameDef::PLAYER_PARAM_TYPE_SHOOT}, {2, GameDef::PLAYER_PARAM_TYPE_PASS, true},
                {3, GameDef::PLAYER_PARAM_TYPE_TACKLE}, {4, GameDef::PLAYER_PARAM_TYPE_DRIBBLE}};

    home.keyMen[0].player = 9;
    home.plans = {{.style = 12, .minute = 60}};
    home.effects = {{.code = 0, .id = 5}, {.code = 40, .id = 6, .player = 3}};
    HistoryDataLoader::SetLogicTables(logicTables());

    int highlights = 0, plans = 0, skills = 0, chains = 0, answers = 0, blocks = 0, chances = 0;
    for (int seed = 1; seed <= 30; ++seed) {
        Match match = simulateMatch(home, away, Kind::Cup, seed, {{3, 4}});
        // Null means that the check has found nothing. It is an ASSERT because the lines below
        // follow many pointers into the replay, which makes no sense for a broken one.
        ASSERT_EQ(CheckReplay(match.header.get(), match.work.get(), CheckFor::Making), nullptr) << "seed " << seed;
        // A cup match must have a winner once the goals of the shoot-out are added.
        EXPECT_NE(match.goals[0] + match.shootOut[0], match.goals[1] + match.shootOut[1]);

        int scored = int(match.history.where([](auto& event) { return event->type == Event::Goal; }).size());
        EXPECT_EQ(scored, match.goals[0] + match.goals[1]);
        // Every goal needs a scene, so there are at least as many scenes as goals. What goes
        // beyond that is counted as chances.
        EXPECT_GE(match.work->digest.size(), scored);
        chances += match.work->digest.size() - scored;

        EXPECT_GE(match.work->f_combo.size(), 2);
        EXPECT_EQ(match.work->interval.last()->team_info[1]->score, match.goals[1]);
        highlights += match.work->zevori.size();
        for (auto& plan : match.work->plan) plans += plan->style == 12;

        for (auto& step : match.work->history) {
            auto& result = *step->playsetResult;
            skills += result.execPSkill > 0;
            chains += result.chainPSkill == 2;
            answers += result.execPSkill2 == 3;
            // A shot that a defender turns round has to be shown by a scene of a block.
            if (step->playAimCategoryId == int(Aim::SHOOT) && step->matchContext->mainContext->forceRevOfDf) {
                ++blocks;
                EXPECT_EQ(kindOf(result.playsetInfo->playsetID).family, Family::Block);
            }
            // Skill 1 is one for shooting, so it may be used in shots alone.
            if (result.execPSkill == 1) EXPECT_EQ(kindOf(result.playsetInfo->playsetID).family, Family::Shot);
        }
    }

    EXPECT_GT(highlights, 5);
    EXPECT_NEAR(chances / 30., 5, 2) << "that are shown besides the goals";
    // The plan has no condition but its minute, so it has to come into force exactly once in each
    // of the 30 matches.
    EXPECT_EQ(plans, 30);
    EXPECT_NEAR(skills, 30 * 10.5, 70);
    EXPECT_GT(blocks, 30);
    EXPECT_GT(chains, 5);
    EXPECT_GT(answers, 5);
}

TEST(Matches, followAPlanWhenItsScoreHasCome) {
    Side home = teamOf(50);
    Side away = teamOf(50);
    // With a lead of at most -1, the plan waits until the home team is behind.
    home.plans = {{.style = 2, .minute = 46, .mostLead = -1, .swaps = {{.off = 4, .on = 15}}}};
    int followed = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        Match match = simulateMatch(home, away, Kind::League, seed);
        auto* plan = match.work->plan.find([](auto& one) { return one->style == 2; });
        // If the team isn't behind from that minute on, the plan never comes into force and the
        // match says nothing.
        if (!plan) continue;
        auto& score = match.work->history[(*plan)->step]->matchContext->statsInfo->score;
        EXPECT_LT(score[0], score[1]);
        // The substitution is an entry of its own at the same step. It counts the bench from 0, so
        // player 15 appears as 15 - 11 = 4, by chance the same number as the man who goes off.
        followed += bool(match.work->plan.find(
            [&](auto& one) { return one->step == (*plan)->step && one->koutai_out == 4 && one->koutai_in == 4; }));
    }
    EXPECT_GT(followed, 2);
}

TEST(Matches, haveTheirGoalsAndSubstitutionsInTheMinuteOfTheCommentary) {
    Lineup team{.players = playersOf(50)};
    for (int seed = 1; seed <= 10; ++seed) {
        Play play = played(team, team, seed);
        for (auto& event : play.events) {
            // A substitution is told when play goes on.
            if (event.type == Event::Goal) EXPECT_EQ(event.clock, play.stage.steps[event.step].clock) << "seed " << seed;
            if (event.type == Event::On) EXPECT_EQ(event.clock, play.stage.steps[event.step + 1].clock) << "seed " << seed;
        }
    }
}

TEST(Matches, areTheSameForTheSameSeed) {
    // Turns the whole replay into bytes, so a difference in any field that is written shows.
    auto bytes = [](uint64_t seed) { return wire::toBinary(*simulateMatch(teamOf(50), teamOf(50), Kind::League, seed).work); };
    EXPECT_EQ(bytes(5), bytes(5));
    // Guards against a seed that is ignored, with which the line above would pass as well.
    EXPECT_NE(bytes(5), bytes(6));
}

// What no clip could show: a scene dragged out of shape, or a man who has to be faster than anybody runs.
TEST(Matches, keepToWhatTheirScenesCanShow) {
    Lineup team{.players = playersOf(50)};

    // Collects scenes by their address, so each counts once however often it is played.
    std::set<const Scene*> shown;
    int scenesPlayed = 0, hurried = 0;
    for (int seed = 1; seed <= 30; ++seed) {
        Play play = played(team, team, seed);
        const Steps& steps = play.stage.steps;
        for (size_t i = 0; i < steps.size(); ++i) {
            const Step& step = steps[i];
            if (step.playset < 0) continue;
            const Scene& scene = *takeOf(step.playset, step.result).scene;
            shown.insert(&scene);
            ++scenesPlayed;

            // A scene may be turned by about 20 degrees at most between its start and its end to
            // fit the match.
            EXPECT_LE(std::abs(std::remainder(step.sceneAt[1].facing - step.sceneAt[0].facing, 2 * kPi)), MTC_DEG_TO_RAD(20.1f));
            // Within open play, a scene has to take up the ball where the step starts, or the ball
            // would jump. Scenes in which it is still arriving and restarts are left out.
            if (step.restart < 0 && scene.start != BallIs::Arriving)
                ASSERT_LT((step.ballPart.from.at - step.ballStart).length(), .01f)
                    << scene.name << ", seed " << seed << ", step " << i;
            // The rival may be missing, hence the test before his place is read.
            for (auto [who, part] : {std::pair{step.actor, step.actorPart}, {step.rival, step.rivalPart}})
                if (who) hurried += (part.from.at - step.start[who.team][who.slot].at).length() > .25f * part.begins + .3f;
        }
    }

    EXPECT_LT(hurried, scenesPlayed / 200);
    // At most three scenes may go unused in these matches.
    EXPECT_GT(shown.size(), scenes().size() - 4);
}

TEST(Matches, leaveTheBallInTheNetAfterEveryGoal) {
    // The checks sit in a callback that the core calls while it plays the replay, so they see the
    // ball as it is at that moment.
    struct Core : NotingCore {
        using NotingCore::NotingCore;
        void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override {
            Vec3 ball = getWorkBall().position;
            if (!IS_OUTOFPLAY_GOAL(info.outofplayID)) return;
            EXPECT_TRUE(Pitch::IsPosGoalArea_XZ(ball) && ball.y < Pitch::PALVO_GOAL_MOUTH_Y)
                << ball.x << " " << ball.y << " " << ball.z;
        }
    };
    // In match 381, a goal is shot from far beside.
    for (int seed = 371; seed <= 390; ++seed) Core(simulate(seed, Kind::Cup)).playToTheEnd();
}

TEST(Matches, haveSavesOnlyInThePenaltyArea) {
    constexpr float kUnseen = .5f;  // metres before its front line
    Lineup team{.players = playersOf(50)};
    for (int seed = 1; seed <= 300; ++seed) {
        Play play = played(team, team, seed);
        for (const Step& step : play.stage.steps) {
            // Dives in vain are left out, since there the ball isn't stopped.
            bool isSave = step.playset >= 0 && kindOf(step.playset).family == Family::Save && step.result != Result::BIG_FAILURE;
            if (!isSave) continue;
            // The ball has to be stopped before the goal line and not further out than half a
            // metre before the area.
            EXPECT_LT(std::abs(step.ballEnd.z), Pitch::PALVO_PITCH_Z) << "seed " << seed;
            EXPECT_GT(std::abs(step.ballEnd.z), Pitch::PALVO_PENALTY_AREA_Z - kUnseen) << "seed " << seed;
        }
    }
}

TEST(Matches, bringTheBallBackFromPostsAndBars) {
    struct Core : NotingCore {
        using NotingCore::NotingCore;
        int hits = 0;
        void OnBallPost() override {
            ++hits;
            EXPECT_TRUE(Pitch::touchesGoalFrame(getWorkBall().position));
        }
        void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override {
            Vec3 ball = getWorkBall().position;
            bool isIn = Pitch::IsPosGoalArea_XZ(ball) && ball.y < Pitch::PALVO_GOAL_MOUTH_Y;
            // Checked in both directions: a goal needs the ball inside, and a ball inside needs a
            // goal.
            EXPECT_EQ(isIn, IS_OUTOFPLAY_GOAL(info.outofplayID)) << ball.x << " " << ball.y << " " << ball.z;
        }
    };

    int hits = 0;
    for (int seed = 1; seed <= 100 && hits < 3; ++seed) {
        MatchToShow shown = simulate(seed);
        // A step without a scene in which the ball doesn't go out either is one in which it comes
        // back from the frame.
        auto isHit = [](auto& step) {
            return step->playsetResult->playsetInfo->playsetID < 0 && step->matchContext->outofplayInfo->outofplayID < 0;
        };
        Core core(shown);
        core.playToTheEnd();
        // Every such step has to be played as one hit, and no hit may occur without such a step.
        EXPECT_EQ(core.hits, shown.match.work->history.where(isHit).size());
        hits += core.hits;
    }

    EXPECT_GT(hits, 2);
}
