/*
 * Turns the numbers of match sounds and chants into names, and lays out a list of sounds as
 * coloured text. Match sounds are looked up in a fixed table that may also give a length; chants
 * are two cases handled in code. The lookups and the list don't call each other: the list shows
 * whatever names and end flags the caller has put into its entries. Nothing is kept between calls.
 */
#include "matchcore/DebugSeExtensions.h"

#include "engine/Format.h"

#include <algorithm>
#include <iterator>

namespace {

// The default length lets an entry leave it out: those from 151 on give only a number and a name,
// and so count as unknown.
struct Row {
    int id;
    const char* name;
    float length = -1;  // seconds; -1 if it isn't known, 0 if the sound counts as over at once, 999 if it goes on
};

// clang-format off
constexpr Row kSounds[] = {
    {17, "START", 1}, {18, "BALL_KICK1", 0.7f}, {19, "BALL_KICK2", 0.7f}, {20, "BALL_KICK3", 1}, {21, "BALL_HEAD1", 0.3f},
    {22, "BALL_HEAD2", 0.6f}, {23, "BALL_TRAP_BODY", 0.6f}, {24, "BALL_TRAP_FOOT", 0.7f}, {25, "BALL_PUNCHING", 0.6f},
    {26, "BALL_CATCH", 0.6f}, {27, "BALL_POST", 1.3f}, {28, "BALL_NET", 1.1f}, {29, "BALL_SIGNBOARD", 0.8f},
    {30, "BALL_BOUND", 0.25f}, {31, "REFEREE_1", 1.1f}, {32, "REFEREE_2", 2.8f}, {33, "REFEREE_3", 4}, {34, "REFEREE_4", 1},
    {35, "SKILL", 2}, {36, "SKILL_S", 1.3f}, {37, "SKILL_M", 1.2f}, {38, "SKILL_L", 1.9f}, {50, "CHEER_IDLE", 999},
    {51, "CHEER_IDLE2", 999}, {52, "CHEER_GOAL", 999}, {53, "CHEER_GOAL_AWAY", 10.9f}, {54, "CHEER_GOAL_FAIL", 5.3f},
    {55, "CHEER_GOAL_FAIL_AWAY", 5.8f}, {56, "CHEER_WIN", 999}, {57, "CHEER_DRAW", 999}, {58, "CHEER_LOSE", 999},
    {59, "CHEER_DRIBBLE", 15}, {60, "CHEER_DRIBBLE_AWAY", 6}, {61, "CHEER_P_AREA", 3.8f}, {62, "CHEER_P_AREA_AWAY", 5},
    {63, "CHEER_CENTER", 6.7f}, {64, "CHEER_CENTER_AWAY", 3.2f}, {65, "CHEER_APPLAUSE", 6.6f}, {66, "CHEER_FOUL", 17},
    {67, "CHEER_FOUL_AWAY", 17}, {68, "CHEER_CARD", 999}, {69, "CHEER_CARD_AWAY", 6.6f}, {70, "CHEER_SUPER", 5.3f},
    {71, "CHEER_BEAT", 999}, {72, "STADIUM_OPENING", 10}, {73, "STADIUM_GOAL", 10}, {74, "CHEER_GOAL_NEU", 999},
    {75, "CHEER_GOAL_FAIL_NEU", 5.8f}, {76, "CHEER_DRIBBLE_NEU", 15}, {77, "CHEER_P_AREA_NEU", 5},
    {78, "CHEER_CENTER_NEU", 6.6f}, {79, "CHEER_FOUL_NEU", 17}, {80, "CHEER_CARD_NEU", 999},
    {81, "JIN_MATCH_STADIUM_VICTORY_CLUB", 0}, {82, "JIN_MATCH_STADIUM_VICTORY_NATIONAL", 0},
    {83, "SE_MATCH_REFEREE_5_1", 0}, {84, "SE_MATCH_REFEREE_5_2", 0}, {101, "CTRL_CAMERA_MODE1", 0},
    {102, "CTRL_CAMERA_MODE2", 0}, {103, "CTRL_CAMERA_MODE3", 0}, {104, "CTRLL_CAMERA_ZOOM", 0},
    {105, "CTRL_CAMERA_HALFTIME", 0}, {106, "CTRLL_CAMERA_LOAD", 0}, {107, "CTRL_CAMERA_MATCH_2D", 0},
    {108, "CTRLL_CAMERA_MATCH_DIGEST", 0}, {151, "SE_MATCH_ZEVORI_BALL_1"}, {152, "SE_MATCH_ZEVORI_BALL_2"},
    {153, "SE_MATCH_ZEVORI_BALL_3"}, {154, "SE_MATCH_ZEVORI_BALL_4"}, {155, "SE_MATCH_ZEVORI_BALL_5"},
    {156, "SE_MATCH_ZEVORI_BALL_6"}, {157, "SE_MATCH_ZEVORI_BALL_7"}, {158, "SE_MATCH_ZEVORI_BALL_8"},
    {159, "SE_MATCH_ZEVORI_BALL_9"}, {160, "SE_MATCH_ZEVORI_BALL_10"}, {161, "SE_MATCH_ZEVORI_BALL_11"},
    {162, "SE_MATCH_ZEVORI_BALL_12"}, {163, "SE_MATCH_ZEVORI_BODY_1"}, {164, "SE_MATCH_ZEVORI_BODY_2"},
    {165, "SE_MATCH_ZEVORI_BODY_3"}, {166, "SE_MATCH_ZEVORI_EFFECTIVE_1"}, {167, "SE_MATCH_ZEVORI_EFFECTIVE_2"},
    {168, "SE_MATCH_ZEVORI_EFFECTIVE_3"}, {169, "SE_MATCH_ZEVORI_EFFECTIVE_4"}, {170, "SE_MATCH_ZEVORI_EFFECTIVE_5"},
    {171, "SE_MATCH_ZEVORI_EFFECTIVE_6"}, {172, "SE_MATCH_ZEVORI_EFFECTIVE_7"}, {173, "SE_MATCH_ZEVORI_EFFECTIVE_8"},
    {174, "SE_MATCH_ZEVORI_WIND_1"}, {175, "SE_MATCH_ZEVORI_WIND_2"}, {176, "SE_MATCH_ZEVORI_WIND_3"},
    {177, "SE_MATCH_ZEVORI_WIND_4"}, {178, "SE_MATCH_ZEVORI_WIND_5"}, {179, "SE_MATCH_ZEVORI_WIND_6"},
    {180, "SE_MATCH_ZEVORI_WIND_7"}, {181, "SE_MATCH_ZEVORI_WIND_8"}, {182, "SE_MATCH_ZEVORI_WIND_9"},
    {183, "SE_MATCH_ZEVORI_WIND_10"}, {184, "SE_MATCH_TRANSITION"}, {185, "SE_MATCH_ZEVORI_HEARTBEAT1"},
    {186, "SE_MATCH_ZEVORI_HEARTBEAT2"}, {187, "SE_MATCH_ZEVORI_HEARTBEAT3"}, {188, "SE_MATCH_BALL_KICK1_H"},
    {189, "SE_MATCH_BALL_KICK2_H"}, {190, "SE_MATCH_BALL_KICK3_H"}, {191, "SE_MATCH_BALL_HEAD1_H"},
    {192, "SE_MATCH_BALL_HEAD2_H"}, {193, "SE_MATCH_BALL_TRAP_BODY_H"}, {194, "SE_MATCH_BALL_TRAP_FOOT_H"},
    {195, "SE_MATCH_BALL_PUNCHING_H"}, {196, "SE_MATCH_BALL_CATCH_H"}, {197, "SE_MATCH_BALL_POST_H"},
    {198, "SE_MATCH_BALL_BOUND_H"}, {199, "SE_MATCH_REFEREE_1_H"}, {200, "SE_MATCH_REFEREE_4_H"},
    {201, "SE_MATCH_REFEREE_5_1_H"}, {202, "SE_MATCH_REFEREE_5_2_H"}, {203, "SE_MATCH_ZEVORI_BALL_3_DRY"},
    {204, "SE_MATCH_ZEVORI_BALL_5_DRY"},
};
// clang-format on

}  // namespace

// Searches by number instead of indexing, since the numbers have gaps, such as from 38 to 50 and
// from 84 to 101. A number that isn't in the table gives a fixed sentence, not an empty string,
// and leaves `length` alone, so a caller can't tell a miss by an empty result.
String DebugSeExtensions::GetMatchSeNameFromId(int id, float& length) {
    const Row* row = std::find_if(std::begin(kSounds), std::end(kSounds), [&](const Row& sound) { return sound.id == id; });
    if (row == std::end(kSounds)) return "まだ登録されていないSEです。";
    // 0 is a real length and must get through, so only the negative default is held back: 81 sets
    // `length` to 0, while 151 leaves the caller's value as it was.
    if (row->length >= 0) length = row->length;
    return row->name;
}

// Chants have their own numbers, apart from those in kSounds: 101 is a chant here but
// CTRL_CAMERA_MODE1 there. Unlike the other lookup, this one answers an unknown number with an
// empty string.
String DebugSeExtensions::GetChantSeNameFromId(int id) {
    return id == 1 ? "chant.CHANT_REPEAT" : id == 101 ? "chant.CHANT_GOAL" : "";
}

// The number in brackets comes from the entry's own index, not from its place in the list. With a
// firstNumber of 1, entries of index 0 and 1 give "[2] ..." and then "[1] ...". An empty list
// gives an empty text.
String DebugSeExtensions::GetSeListInfo(const std::vector<SePlayInfo>& sounds, int firstNumber) {
    String text = "";
    // Walking from the back puts the newest on top only if the caller appends sounds in the order
    // in which they were played.
    for (auto sound = sounds.rbegin(); sound != sounds.rend(); ++sound) {
        String line = Format::text("[{0}] {1}", firstNumber + sound->index, sound->se_name);
        // The brackets around the choice matter: without them, the line break would belong to the
        // uncoloured case alone, and a sound that is over would run into the next line.
        text += (sound->is_end ? "<color=#888888>" + line + "</color>" : line) + "\n";
    }
    return text;
}
