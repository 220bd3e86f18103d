/*
 * Gives each category of the commentary its row of texts and icon, from a constant table that is
 * searched by the category's number. BroadcastingData looks up its row here and lets textOf() pick
 * a text by the step. SHOOT is 23 and names no first text, so its five texts start at 2300, and
 * step 7 gets 2300 + 7 % 5 = 2302.
 */
#include "matchcore/BroadCategory.h"

#include <algorithm>
#include <iterator>

namespace {

using enum BROAD_CATEGORY_ID;
using Icon = BROAD_ICON_TYPE;

// Category, number of its texts, icon, and the number of the first text where that isn't a hundred times the category. headerOf()
// needs the rows in the order of the categories.
// clang-format off
constexpr BroadcastingHeader kHeaders[] = {
    {NONE, 1},
    {KICKOFF_1ST, 3}, {KICKOFF_2ND, 3}, {KICKOFF_EX_1ST, 3}, {KICKOFF_EX_2ND, 3},
    {THROWIN, 3}, {CORNER_KICK, 3}, {FREE_KICK, 3}, {PENALTY_KICK, 3},
    {MATCH_END_1ST, 3}, {MATCH_END_2ND, 3}, {MATCH_END_EX_1ST, 3}, {MATCH_END_EX_2ND, 3}, {MATCH_END, 3},
    {GOAL, 3}, {GOAL_ZEVORI, 1}, {FOUL_FK, 3}, {FOUL_PK, 3}, {OFFSIDE, 1},
    {SHOOT, 5}, {SHOOT_CUT, 5}, {GK_SAVE, 5}, {GK_SAVE_SERIAI_SHOOT, 5}, {GK_SAVE_SERIAI_DRIBBLE, 5}, {GK_SAVE_SERIAI_PASS, 5},
    {DF_CUT, 5}, {SHOOT_SHORT_PASS, 3}, {SHOOT_LONG_PASS, 3},
    {TENSA_KATIKOSHI, 3}, {TENSA_DOUTEN, 3}, {TENSA_GYAKUTEN, 3}, {TENSA_SENSEI, 3}, {TENSA_TSUIKA, 3}, {HATTRICK, 3},
    {ICON_KOUTAI_IN, 1, Icon::IN},
    {ICON_KOUTAI_OUT, 1, Icon::OUT},
    {ICON_GOAL, 1, Icon::GOAL},
    {ICON_YELLOW, 1, Icon::YELLOW},
    {ICON_RED, 1, Icon::RED},
    {ICON_INJ_LIGHT, 1, Icon::INJ_LIGHT},
    {ICON_INJ_HEAVY, 1, Icon::INJ_HEAVY},
    {SKILL_PLAY, 1, Icon::NONE, 90000},
    {SKILL_NAME, 1, Icon::NONE, 91000},
    {FORMATION_COMBO_ST, 1, Icon::NONE, 100000},
    {FORMATION_COMBO_EN, 1, Icon::NONE, 101000},
    {GAME_PLAN, 1, Icon::NONE, 102000},
    {CAPTAIN_ABILITY_ST, 1, Icon::NONE, 103000},
    {CAPTAIN_ABILITY_EN, 1, Icon::NONE, 104000},
    {FATIGUE, 1, Icon::NONE, 105000},
    {SKILL_BUFF, 1, Icon::BUFF_ICON, 106000},
    {SKILL_BUFF_ALL, 1, Icon::BUFF_ICON, 106100},
    {SKILL_BUFF_FW, 1, Icon::BUFF_ICON, 106200},
    {SKILL_BUFF_MF, 1, Icon::BUFF_ICON, 106300},
    {SKILL_BUFF_DF, 1, Icon::BUFF_ICON, 106400},
    {SKILL_BUFF_HP, 1, Icon::NONE, 106500},
    {SKILL_DEBUFF, 1, Icon::DEBUFF_ICON, 107000},
    {SKILL_DEBUFF_ALL, 1, Icon::DEBUFF_ICON, 108000},
    {SKILL_DEBUFF_FW, 1, Icon::DEBUFF_ICON, 109000},
    {SKILL_DEBUFF_MF, 1, Icon::DEBUFF_ICON, 110000},
    {SKILL_DEBUFF_DF, 1, Icon::DEBUFF_ICON, 111000},
    {BANDIERA_SINGLE, 1, Icon::NONE, 114000},
    {BANDIERA_MULTI, 1, Icon::NONE, 114000},  // the number of the row above: the two are told apart by their category
    {COMBINATION_SINGLE, 1, Icon::NONE, 115000},
    {COMBINATION_MULTI, 1, Icon::NONE, 116000},
    {COMBINATION_ABILITY_EN, 1, Icon::NONE, 117000},
    {COMBINATION_ABILITY_EN_MULTI, 1, Icon::NONE, 118000},
    {SKILL_NAME_CHAIN, 1, Icon::NONE, 119000},
    {POLICY_SINGLE_ST, 1, Icon::NONE, 120000},
    {POLICY_MULTI_ST, 1, Icon::NONE, 121000},
    {POLICY_SINGLE_EN, 1, Icon::NONE, 122000},
    {POLICY_MULTI_EN, 1, Icon::NONE, 123000},
    {AREA_SINGLE, 1, Icon::NONE, 124000},
    {AREA_MULTI, 1, Icon::NONE, 125000},
    {AREA_ABILITY_EN, 1, Icon::NONE, 126000},
    {AREA_ABILITY_EN_MULTI, 1, Icon::NONE, 127000},
};
// clang-format on

}  // namespace

// The reference points into the constant table, so it stays valid and callers needn't check for a
// missing row.
const BroadcastingHeader& headerOf(BROAD_CATEGORY_ID category) {
    // Halves the table by the numeric order of the enum and stops at the first row that isn't
    // below the category. A new row put in the wrong place may not be found, with no error to show
    // it.
    auto* row = std::lower_bound(
        std::begin(kHeaders), std::end(kHeaders), category, [](auto& row, auto id) { return row.category < id; });
    // The numbers have gaps, so the row found can belong to a later category: 18 would stop at
    // OFFSIDE, which is 22, and gets the row of NONE instead. A number above the last row gives
    // the end of the table, which must be ruled out before the row is read.
    return row != std::end(kHeaders) && row->category == category ? *row : kHeaders[0];
}
