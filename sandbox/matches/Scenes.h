#pragma once

#include "sandbox/matches/Movement.h"

namespace sandbox::matches {

// What a scene shows.
// clang-format off
enum class Family : uint8_t {
    Dribble, Trap, ShortPass, LongPass, Clear, Shot, Header, Duel, Foul, Block, Save,
    KeeperThrow, KeeperKick, GoalKick, FreeKick, Penalty, ThrowIn, OneOnOne,
};
// clang-format on

// Where the ball is when a scene begins. An arriving ball comes from the front.
enum class BallIs : uint8_t { AtFoot, InHands, Dead, Arriving };

// The results that a scene shows. Each has a bit: the last digit is the actor's best result, and the first one his worst.
inline constexpr uint8_t kAnyResult = 0b1111, kWon = 0b0011, kLost = 0b1100;
inline constexpr uint8_t kCaught = 0b0001, kPunched = 0b0110, kBeaten = 0b1000;  // for a keeper who dives
inline constexpr uint8_t kSmothered = 0b0100;  // a keeper who comes out takes the ball off the actor's feet
inline constexpr uint8_t kStopped = 0b1000;    // a keeper who comes out stops the actor's shot

// One move of the table from which logic tables, simulation and clips are made. The first actor starts at its origin.
// A scene is written for the right foot, and played mirrored for the left.
struct Scene : Action {
    const char* name;
    Family family;
    BallIs start;
    uint8_t results = kAnyResult;

    // A keeper who is beaten never touches the ball.
    bool hasBall() const { return family != Family::Save || results != kBeaten; }
    float ballBegins() const { return contacts.front().frame; }
    float ballEnds() const { return contacts.back().frame; }  // the step ends then, but the actors finish their motions
};

// How long a goal is shown at least, from the moment when the ball passes the keeper until play stops. His scene lasts as long.
inline constexpr float kFramesOfAGoal = 24;

const std::vector<Scene>& scenes();

}  // namespace sandbox::matches
