#pragma once

#include "sandbox/matches/Movement.h"

namespace sandbox::matches {

// clang-format off
enum class Family : uint8_t {
    Dribble, Trap, ShortPass, LongPass, Clear, Shot, Header, Duel, Foul, Block, Save,
    KeeperThrow, KeeperKick, GoalKick, FreeKick, Penalty, ThrowIn, OneOnOne,
};
// clang-format on

// Where the ball is between two scenes. One that arrives comes from ahead.
enum class BallIs : uint8_t { AtFoot, InHands, Dead, Arriving };

// The results that a scene shows, a bit each.
inline constexpr uint8_t kAnyResult = 15, kWon = 3, kLost = 12, kCaught = 1, kPunched = 6, kBeaten = 8, kSmothered = 4,
                         kSpread = 8;

// One move of the table from which logic tables, simulation and clips are made. The first actor starts at its origin.
// A scene is written for the right foot, and played mirrored for the left.
struct Scene : Action {
    const char* name;
    Family family;
    BallIs start;
    uint8_t results = kAnyResult;

    bool hasBall() const { return family != Family::Save || results != kBeaten; }  // who is beaten only reaches for it
    float ballBegins() const { return contacts.front().frame; }
    float ballEnds() const { return contacts.back().frame; }  // and with it the step; the actors follow through
};

inline constexpr float kFramesOfAGoal = 24;  // from passing the keeper until play stops

const std::vector<Scene>& scenes();

}  // namespace sandbox::matches
