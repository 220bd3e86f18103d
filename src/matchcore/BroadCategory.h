#pragma once

// What the live commentary can speak of. TENSA_… is what a goal makes of the score; Broadcasting::scoreSituation explains each.
// _ST stands for the start of an effect, _EN for its end. The numbers of the texts follow from these numbers.
// clang-format off
enum class BROAD_CATEGORY_ID : int {
    NONE = 0,
    KICKOFF_1ST, KICKOFF_2ND, KICKOFF_EX_1ST, KICKOFF_EX_2ND, THROWIN, CORNER_KICK, FREE_KICK, PENALTY_KICK,
    MATCH_END_1ST, MATCH_END_2ND, MATCH_END_EX_1ST, MATCH_END_EX_2ND, MATCH_END,
    GOAL, GOAL_ZEVORI, FOUL_FK, FOUL_PK,
    OFFSIDE = 22, SHOOT,
    SHOOT_CUT = 28,
    GK_SAVE = 31, GK_SAVE_SERIAI_SHOOT, GK_SAVE_SERIAI_DRIBBLE, GK_SAVE_SERIAI_PASS,
    DF_CUT = 37, SHOOT_SHORT_PASS, SHOOT_LONG_PASS,
    TENSA_KATIKOSHI, TENSA_DOUTEN, TENSA_GYAKUTEN, TENSA_SENSEI, TENSA_TSUIKA, HATTRICK,
    ICON_KOUTAI_IN, ICON_KOUTAI_OUT, ICON_GOAL, ICON_YELLOW, ICON_RED, ICON_INJ_LIGHT, ICON_INJ_HEAVY,
    SKILL_PLAY = 129, SKILL_NAME, FORMATION_COMBO_ST, FORMATION_COMBO_EN, GAME_PLAN, CAPTAIN_ABILITY_ST, CAPTAIN_ABILITY_EN,
    FATIGUE,
    SKILL_BUFF, SKILL_BUFF_ALL, SKILL_BUFF_FW, SKILL_BUFF_MF, SKILL_BUFF_DF, SKILL_BUFF_HP,
    SKILL_DEBUFF, SKILL_DEBUFF_ALL, SKILL_DEBUFF_FW, SKILL_DEBUFF_MF, SKILL_DEBUFF_DF,
    BANDIERA_SINGLE = 150, BANDIERA_MULTI,
    COMBINATION_SINGLE, COMBINATION_MULTI, COMBINATION_ABILITY_EN, COMBINATION_ABILITY_EN_MULTI, SKILL_NAME_CHAIN,
    POLICY_SINGLE_ST, POLICY_MULTI_ST, POLICY_SINGLE_EN, POLICY_MULTI_EN,
    AREA_SINGLE, AREA_MULTI, AREA_ABILITY_EN, AREA_ABILITY_EN_MULTI,
};
// clang-format on

enum class BROAD_ICON_TYPE : int { NONE, IN, OUT, GOAL, YELLOW, RED, INJ_LIGHT, INJ_HEAVY, BUFF_ICON, DEBUFF_ICON, NUM };

struct BroadcastingHeader {
    BROAD_CATEGORY_ID category;
    int variants;  // how many texts it has
    BROAD_ICON_TYPE icon = BROAD_ICON_TYPE::NONE;
    int header = int(category) * 100;  // the number of its first text

    // The texts take turns from step to step.
    int textOf(int step) const { return header + (step > 0 ? step % variants : 0); }
};
const BroadcastingHeader& headerOf(BROAD_CATEGORY_ID category);
