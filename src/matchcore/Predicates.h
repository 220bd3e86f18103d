#pragma once

#include "matchcore/Codes.h"

// What the codes of a match mean.

template <class Code>
constexpr bool isValid(Code code) {
    return uint32_t(code) < uint32_t(Code::NUM);
}

// Whether somebody stays where he is and shows nothing else: in a wall, and while he is glad or sad after a kick of the shoot-out.
constexpr bool isFixed(PLAYSET_ACTORPOSE_ID pose) {
    constexpr auto kFirstAfterKick = PLAYSET_ACTORPOSE_ID::PKMATCH_KICKER_SUCCESS;  // all poses from here on belong to it
    return pose == PLAYSET_ACTORPOSE_ID::FKWALL || pose >= kFirstAfterKick;
}

constexpr MTC_POSITION_SIDE GET_OPPOSITE_POSITION_SIDE(MTC_POSITION_SIDE side) {
    return uint32_t(side) < 2 ? MTC_POSITION_SIDE(1 - side) : MTC_POSITION_SIDE_INVALID;
}

constexpr bool IS_PKMATCH_MATCH_PHASE(MTC_MATCH_PHASE phase) {
    return phase == MTC_MATCH_PHASE_PKMATCH_HOME || phase == MTC_MATCH_PHASE_PKMATCH_AWAY;
}

constexpr bool IS_OUTOFPLAY_NONPK_GOAL(MTC_OUTOFPLAY_ID id) {
    return id == MTC_OUTOFPLAY_GOAL_HOME || id == MTC_OUTOFPLAY_GOAL_AWAY;
}
constexpr bool IS_OUTOFPLAY_GOAL(MTC_OUTOFPLAY_ID id) { return IS_OUTOFPLAY_NONPK_GOAL(id) || id == MTC_OUTOFPLAY_PKMATCH_GOAL; }
constexpr bool IS_OUTOFPLAY_CORNER_KICK(MTC_OUTOFPLAY_ID id) {
    return id == MTC_OUTOFPLAY_GOALLINE_CK_L || id == MTC_OUTOFPLAY_GOALLINE_CK_R;
}
constexpr bool IS_OUTOFPLAY_GK_KICK(MTC_OUTOFPLAY_ID id) {
    return id == MTC_OUTOFPLAY_GOALLINE_GK_L || id == MTC_OUTOFPLAY_GOALLINE_GK_R;
}
constexpr bool IS_OUTOFPLAY_FOUL(MTC_OUTOFPLAY_ID id) { return id == MTC_OUTOFPLAY_FOUL_FK || id == MTC_OUTOFPLAY_FOUL_PK; }

// A foul's degree tells the injury, from none to heavy, and for each injury the card.
enum class FoulCard { None, Yellow, Red };
constexpr bool isFoulWith(FoulCard card, MTC_FOUL_DEGREE degree) {
    return uint32_t(degree) < uint32_t(MTC_FOUL_DEGREE::SIMULATION) && int(degree) % 3 == int(card);
}
constexpr bool IS_FOUL_NO_CARD(MTC_FOUL_DEGREE degree) { return isFoulWith(FoulCard::None, degree); }
constexpr bool IS_FOUL_YELLOW_CARD(MTC_FOUL_DEGREE degree) { return isFoulWith(FoulCard::Yellow, degree); }
constexpr bool IS_FOUL_RED_CARD(MTC_FOUL_DEGREE degree) { return isFoulWith(FoulCard::Red, degree); }
constexpr bool IS_FOUL_INJURY(MTC_FOUL_DEGREE degree) {
    return degree >= MTC_FOUL_DEGREE::MEDIUM_NOCARD && degree <= MTC_FOUL_DEGREE::HEAVY_RED;
}

constexpr bool IS_RESULT_SUCCESS(PLAYSET_RESULT_ID result) {
    return result == PLAYSET_RESULT_ID::BIG_SUCCESS || result == PLAYSET_RESULT_ID::SUCCESS;
}
// Whether the keeper punches the ball; a throw of his does not count.
constexpr bool IS_KICKTYPE_GK(MTC_KICK_TYPE kick) {
    return kick >= MTC_KICK_TYPE::GK_PUNCHING_HIGH_BALL && kick <= MTC_KICK_TYPE::GK_PUNCHING_SLOW_MANY_BOUND;
}
constexpr bool IS_SCENEFILE_THROWIN(int file) { return file == 864 || file == 865; }

// A scene has two skills, 1 and 2. `isChainFlag` says which of them belongs to a chain of skills, if any. `chainPSkill` is the
// chain that it completes, or 0 when it opens one.

// Whether `skill` opens a chain.
constexpr bool GetIs1stChainSkill(int skill, int isChainFlag, int chainPSkill) {
    return (skill == 1 || skill == 2) && skill == isChainFlag && !chainPSkill;
}
// Whether `skill` completes one.
constexpr bool GetIs2ndChainSkill(int skill, int isChainFlag, int chainPSkill) {
    return (skill == 1 || skill == 2) && skill == isChainFlag && chainPSkill;
}

bool IS_PLAYSET_FOUL(int playset);
bool IS_PLAYSET_CLEAR_ACTION(int playset);
bool IS_PLAYSET_DRIBBLE_BREAKTHROUGH(int playset);
bool IS_PLAYSET_SUPER_ACTION(int playset);                        // the showpieces: they earn the super cheer
bool IS_PLAYSET_GK_CATCH(int playset, PLAYSET_RESULT_ID result);  // the keeper holds the ball
