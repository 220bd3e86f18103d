#include "sandbox/matches/Kicks.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

namespace {

constexpr KickRow kRows[] = {
    {int(Kick::PASS_GROUNDER_CROSS_RIGHT), 3, 12},
    {int(Kick::PASS_LOBBING_CROSS_RIGHT), 0, 12},
    {int(Kick::PASS_BANANA), 0, 10},
    {int(Kick::SHOOT_GROUNDER_NORMAL), 3, 19},
    {int(Kick::SHOOT_LINER_CURVE_SOMETIMES), 0, 21},
    {int(Kick::SHOOT_LINER_CURVE_ALMOST), 0, 10},  // a free kick, slow enough to clear the wall
    {int(Kick::SHOOT_LINER_BURE), 0, 21},
    {int(Kick::SHOOT_LOOP_NORMAL), 0, 12},
    {int(Kick::SHOOT_HEADING_NORMAL), 0, 14},
    {int(Kick::SHOOT_CONTROL_RIGHT), 0, 20},
    {int(Kick::CLEAR_HEADING_MANY_BOUND), 0, 13},
    {int(Kick::GK_PUNCHING_SLOW_MANY_BOUND), 0, 10},
    {int(Kick::DF_CUT_HEADING_MANY_BOUND), 0, 10},
    {int(Kick::GK_THROW), 0, 12},
    {int(Kick::THROWIN_LONG_MANY_BOUND), 0, 10},
};

}  // namespace

const KickRow& rowOf(Kick kick) {
    const KickRow* row = kRows;
    while (row->last < int(kick)) ++row;
    return *row;
}

float flightOf(Kick kick, float metres) { return std::max(5.f, std::round(metres / rowOf(kick).speed * 30)); }

}  // namespace sandbox::matches
