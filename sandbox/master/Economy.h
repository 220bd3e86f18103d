#pragma once

// What money means in the main career. The leagues' prizes, their crowds and the price of a stadium follow from here.
//
// Whoever only lets his club play is never short of money, but gets no further than the third league. Whoever spends what he earns
// comes to the fourth in about the sixth year and wins it after about ten; there is always an awakening that he can't pay yet. A
// home win is worth more than the best login bonus. `./test --bench TenSeasons` plays it through, with other luck each time.
namespace sandbox {

struct LeagueEconomy {
    int league;
    int supporters;  // how many come to see a club in the middle of the table
    int win;         // a draw pays a third of it, a defeat nothing
    int title;       // for the first place: the next two get half of it, all others a fifth
};
// A season in the middle of the table is fifteen home matches, eleven wins and eight draws.
// clang-format off
constexpr LeagueEconomy kEconomy[] = {
    // league  supporters     win      title       such a season   what that buys
    {1,         3'000,     10'000,    150'000},  //     710,000   four extensions of the stadium, and 25 new players
    {2,         3'500,     20'000,    300'000},  //     960,000   five extensions, and the first awakening of the whole team
    {3,         6'000,     30'000,    500'000},  //   1,590,000   the next stadium, and the second awakening of two stars
    {4,        10'000,     50'000,    900'000},  //   2,660,000   nearly the dome, or the second awakening of five stars
    {5,        20'000,    100'000,  2'000'000},  //   5,370,000   the last awakening of one star
};
// clang-format on

constexpr int kTicket = 12;        // what a spectator pays
constexpr int kPriceOfSeat = 150;  // pays for itself in a season of full stands

// What a match beside the season pays for each point of its energy: less than a match of the first league.
constexpr int kCoinsOfEnergy = 1'000;

}  // namespace sandbox
