/*
 * Sorts playsets into kinds by their number, using constant tables of id ranges that isIn()
 * searches. The tables are independent, so one playset may be of several kinds: 170 is both a
 * dribble breakthrough and a super action. Whether the keeper catches the ball can depend on the
 * result too.
 */
#include "matchcore/Predicates.h"

#include <algorithm>
#include <iterator>

namespace {

// Both ends belong to the range, so a single playset is written with first equal to last. Within a
// table, ranges may touch but must not overlap, since isIn() looks at one candidate.
struct Range {
    int first, last;  // ids of playsets
};

// clang-format off
constexpr Range kFouls[] = {
    {176, 176}, {207, 207}, {233, 233}, {259, 259}, {266, 266}, {295, 295}, {333, 333}, {349, 349}, {353, 353}, {379, 379},
    {616, 616}, {654, 654}, {690, 690}, {714, 714}, {738, 738}, {761, 761}, {762, 762}, {818, 818}, {874, 874}, {925, 925},
};

constexpr Range kClears[] = {
    {36, 38}, {66, 66}, {91, 91}, {108, 108}, {125, 125}, {166, 166}, {192, 192}, {286, 288}, {315, 317}, {332, 332},
    {348, 348}, {373, 375}, {399, 401}, {429, 432}, {465, 472}, {613, 615}, {651, 653}, {687, 689}, {811, 817}, {867, 873},
    {918, 924}, {949, 951}, {975, 977}, {1004, 1009}, {1036, 1041}, {1064, 1066}, {1089, 1091}, {1114, 1119}, {1142, 1147},
};

constexpr Range kBreakthroughs[] = {
    {167, 175}, {193, 193}, {208, 224}, {234, 250}, {260, 265}, {289, 294}, {318, 318}, {334, 334}, {350, 352}, {376, 378},
};

constexpr Range kSuperActions[] = {
    {22, 24}, {49, 57}, {59, 59}, {62, 62}, {64, 64}, {65, 65}, {74, 82}, {84, 84}, {87, 87}, {99, 107}, {116, 124},
    {129, 129}, {130, 130}, {132, 132}, {133, 133}, {135, 135}, {136, 136}, {160, 160}, {163, 163}, {168, 170}, {172, 175},
    {184, 186}, {199, 199}, {200, 200}, {210, 215}, {218, 224}, {231, 231}, {232, 232}, {236, 241}, {244, 250}, {257, 257},
    {258, 258}, {261, 263}, {265, 265}, {274, 276}, {290, 292}, {294, 294}, {303, 305}, {325, 325}, {326, 326}, {341, 341},
    {342, 342}, {352, 352}, {361, 363}, {378, 378}, {387, 389}, {427, 427}, {428, 428}, {451, 454}, {459, 464}, {581, 581},
    {583, 583}, {585, 585}, {587, 587}, {612, 612}, {625, 625}, {650, 650}, {658, 658}, {659, 659}, {661, 661}, {662, 662},
    {670, 672}, {685, 685}, {686, 686}, {704, 707}, {711, 713}, {728, 731}, {735, 737}, {765, 765}, {767, 767}, {769, 769},
    {770, 770}, {785, 796}, {801, 810}, {821, 821}, {823, 823}, {825, 825}, {826, 826}, {841, 852}, {857, 866}, {878, 878},
    {879, 879}, {881, 881}, {882, 882}, {894, 905}, {910, 917}, {936, 938}, {948, 948}, {962, 964}, {974, 974}, {995, 998},
    {1002, 1002}, {1003, 1003}, {1027, 1030}, {1034, 1034}, {1035, 1035}, {1051, 1053}, {1063, 1063}, {1076, 1078},
    {1105, 1108}, {1112, 1112}, {1113, 1113}, {1133, 1136}, {1140, 1140}, {1141, 1141},
};
// clang-format on

// The ranges must be sorted.
template <size_t n>
bool isIn(const Range (&ranges)[n], int playset) {
    // Finds the first range that ends at or after the id. Those before it end too soon and those
    // after it begin too late, so its start decides. Among the clears, 37 lands on {36, 38} and is
    // in, while 40 lands on {66, 66} and is out.
    auto range = std::lower_bound(ranges, ranges + n, playset, [](const Range& r, int id) { return r.last < id; });
    // An id beyond the last range, such as 1150 among the clears, has no candidate to read, so the
    // end must be tested first.
    return range != ranges + n && range->first <= playset;
}

}  // namespace

bool IS_PLAYSET_FOUL(int playset) { return isIn(kFouls, playset); }
bool IS_PLAYSET_CLEAR_ACTION(int playset) { return isIn(kClears, playset); }
bool IS_PLAYSET_DRIBBLE_BREAKTHROUGH(int playset) { return isIn(kBreakthroughs, playset); }
bool IS_PLAYSET_SUPER_ACTION(int playset) { return isIn(kSuperActions, playset); }

bool IS_PLAYSET_GK_CATCH(int playset, PLAYSET_RESULT_ID result) {
    // `result` is the keeper's in a catch, and that of the player who crosses in a cross.
    constexpr Range catches[] = {{473, 484}}, safeBalls[] = {{485, 486}}, crosses[] = {{691, 712}, {715, 736}, {739, 760}};
    // The result to look for is reversed in a cross, as it is the crosser's: 480 counts with
    // BIG_SUCCESS, 700 with BIG_FAILURE, and 486 with any result.
    return isIn(safeBalls, playset) || (isIn(catches, playset) && result == PLAYSET_RESULT_ID::BIG_SUCCESS) ||
           (isIn(crosses, playset) && result == PLAYSET_RESULT_ID::BIG_FAILURE);
}
