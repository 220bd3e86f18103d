#include "sandbox/matches/Kicks.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

namespace {

constexpr auto kFlies = MTC_KICK_FUNCTION::HIGH_BALL;
constexpr auto kHops = MTC_KICK_FUNCTION::MANY_BOUND;
constexpr auto kBouncesTwice = MTC_KICK_FUNCTION::TWO_BOUND;

constexpr KickRow kRows[] = {
    // up to this kick, what the ball does, metres a second
    {int(Kick::PASS_GROUNDER_CROSS_RIGHT), kHops, 12},
    {int(Kick::PASS_LOBBING_CROSS_RIGHT), kFlies, 12},
    {int(Kick::PASS_BANANA), kFlies, 10},
    {int(Kick::SHOOT_GROUNDER_NORMAL), kHops, 19},
    {int(Kick::SHOOT_LINER_CURVE_SOMETIMES), kFlies, 21},
    {int(Kick::SHOOT_LINER_CURVE_ALMOST), kFlies, 10},  // a free kick, slow enough to clear the wall
    {int(Kick::SHOOT_LINER_BURE), kFlies, 21},
    {int(Kick::SHOOT_LOOP_NORMAL), kFlies, 12},
    {int(Kick::SHOOT_HEADING_NORMAL), kFlies, 14},
    {int(Kick::SHOOT_CONTROL_RIGHT), kFlies, 20},
    {int(Kick::CLEAR_HEADING_MANY_BOUND), kFlies, 13},
    {int(Kick::GK_PUNCHING_SLOW_MANY_BOUND), kFlies, 10},
    {int(Kick::DF_CUT_HEADING_MANY_BOUND), kFlies, 10},
    {int(Kick::GK_THROW), kFlies, 12},
    {int(Kick::THROWIN_LONG_MANY_BOUND), kFlies, 10},
};

// These bounce twice, whatever their row says.
constexpr Kick kTwoBounds[] = {Kick::PASS_LOBBING_TWO_BOUND, Kick::PASS_HEADING_TWO_BOUND, Kick::CLEAR_TWO_BOUND,
    Kick::CLEAR_HEADING_TWO_BOUND, Kick::GK_PUNCHING_TWO_BOUND, Kick::GK_PUNCHING_SLOW_TWO_BOUND, Kick::DF_CUT_HEADING_TWO_BOUND,
    Kick::THROWIN_LONG_TWO_BOUND};

// How the ball bends to the left of its way, in thousandths of a metre per frame squared, and how often it does.
struct Bend {
    Kick kick;
    int sideways, percent;
};
constexpr Bend kBends[] = {
    {Kick::PASS_GROUNDER_CURVE, 4, 100},
    {Kick::PASS_LOBBING_CURVE_SOMETIMES, 4, 50},
    {Kick::PASS_LOBBING_CURVE_ALMOST, 4, 85},
    {Kick::PASS_LOBBING_CROSS_LEFT, 6, 100},  // both bend towards the goal
    {Kick::PASS_LOBBING_CROSS_RIGHT, -6, 100},
    {Kick::PASS_BANANA, 7, 100},
    {Kick::SHOOT_LINER_CURVE_SOMETIMES, 15, 50},
    {Kick::SHOOT_LINER_CURVE_ALMOST, 8, 85},
    {Kick::SHOOT_LINER_OUTSIDE_CURVE, -15, 100},
    {Kick::SHOOT_BANANA, 18, 100},
};

}  // namespace

const KickRow& rowOf(Kick kick) {
    static const auto rows = [] {
        std::array<KickRow, size_t(Kick::NUM)> all;
        const KickRow* row = kRows;
        for (int i = 0; i < int(Kick::NUM); ++i) {
            if (row->last < i) ++row;
            all[size_t(i)] = *row;
            if (std::ranges::count(kTwoBounds, Kick(i))) all[size_t(i)].function = kBouncesTwice;
        }
        return all;
    }();
    return rows[size_t(kick)];
}

KickTypeData kickData(Kick kick) {
    const KickRow& from = rowOf(kick);
    KickTypeData row;
    row.function = from.function;
    row.speed_min = row.speed_mid = row.speed_max = row.speed_limit_min = int(from.speed);
    row.bound_rate = 42;  // percent. A ground pass hops all its way: rolling would slow it, and it would come late
    row.distance_min = 5;
    row.distance_mid = 15;
    row.distance_max = 30;
    for (const Bend& bend : kBends) {
        if (bend.kick != kick) continue;
        row.acc_x = bend.sideways;
        row.curve_prob = bend.percent;
    }
    return row;
}

float flightOf(Kick kick, float metres) {
    constexpr float kFramesOfSecond = 30, kShortest = 5;  // frames
    return std::max(kShortest, std::round(metres / rowOf(kick).speed * kFramesOfSecond));
}

}  // namespace sandbox::matches
